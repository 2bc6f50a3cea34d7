#!/usr/bin/env bash
# broken_content_test.sh GAME: if the content has a fault, the game reports where it is, in a dialog too, ends, and
# writes no save. A server does not start either, because it would pay nothing. If the content is valid but has
# gaps, the developers' commands still work.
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

# Without a display, SDL shows its dialogs with the program "zenity".
cat >"$folder/zenity" <<'END'
#!/bin/sh
[ "$1" != --version ] || exec echo 3.44.0
echo "$*" >>"$DIALOGS"
END
chmod +x "$folder/zenity"
! env -u DISPLAY -u WAYLAND_DISPLAY DIALOGS="$folder/dialogs" PATH="$folder:$PATH" \
    timeout 60 "$1" --content "$folder/content" --data "$folder/player" 2>/dev/null || exit 1
grep -q 'battle/campaign_pace.json' "$folder/dialogs"

status=0
timeout 300 "$1" --server-only 0 --content "$folder/content" --data "$folder/server" 2>"$folder/errors" || status=$?
[ "$status" -eq 1 ] || { echo "the server ended with $status"; exit 1; }
grep -q 'battle/campaign_pace.json' "$folder/errors"

cp content/battle/campaign_pace.json "$folder/content/battle"
cat >"$folder/content/poor.json" <<'END'
{
  "LevelAttributeSO": {"no_levels": {"maxLevel": 0}},
  "ShopSectionSO": {"poor": {"like": "gear", "title": "", "sectionLevel": "no_levels"}},
  "CharacterUnitSO": {"poor": {"like": "rook", "ownedCharacterEffects": []}}
}
END
printf '%s\n' rich "hero poor 1" survey >"$folder/notes.play"
timeout 300 "$1" --headless --script "$folder/notes.play" --content "$folder/content" --data "$folder/player"
