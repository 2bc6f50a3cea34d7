#!/usr/bin/env bash
# play_test.sh GAME SCRIPT: plays the script on a new player's empty folder.
set -euo pipefail
data=$(mktemp -d)
trap 'rm -rf "$data"' EXIT
"$1" --headless --script "$2" --data "$data"
