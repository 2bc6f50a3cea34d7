#!/usr/bin/env bash
# play_test.sh GAME SCRIPT: plays the script on a new player's empty folder. A line "# options: --scene Parade" in
# it starts the game so.
set -euo pipefail
data=$(mktemp -d)
trap 'rm -rf "$data"' EXIT
read -ra options < <(sed -n 's/^# options: //p' "$2"; echo)
"$1" --headless --script "$2" --data "$data" "${options[@]}"
