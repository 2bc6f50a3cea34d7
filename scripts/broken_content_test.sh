#!/usr/bin/env bash
# broken_content_test.sh GAME: on content with a fault the game says where it is, ends, and writes no save. A
# server, which would pay nothing, does not start either.
set -euo pipefail
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT
cp -r content "$folder/content"
echo '{"CampaignPaceSO": ' >"$folder/content/battle/campaign_pace.json"
echo ready >"$folder/notes.play"

status=0
"$1" --headless --script "$folder/notes.play" --content "$folder/content" --data "$folder/player" 2>"$folder/errors" || status=$?
[ "$status" -eq 1 ] || { echo "it ended with $status"; exit 1; }
grep -q 'battle/campaign_pace.json' "$folder/errors"
[ ! -e "$folder/player/save.txt" ]

status=0
timeout 300 "$1" --server-only 0 --content "$folder/content" --data "$folder/server" 2>"$folder/errors" || status=$?
[ "$status" -eq 1 ] || { echo "the server ended with $status"; exit 1; }
grep -q 'battle/campaign_pace.json' "$folder/errors"
