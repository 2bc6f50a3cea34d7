#!/usr/bin/env bash
# elsewhere_test.sh GAME: started from any folder, the game finds its files, prints nothing, and leaves
# nothing there. If it cannot save, it tells the player, and goes on even if nobody reads its errors any more.
# Files that cannot be read stay as they are. A user without a home folder to write to, or without fonts, is
# told what to do. A game server runs without drawings.
set -euo pipefail
game=$(realpath "$1")
own_data=$(dirname "$(realpath "$0")")/../data
place=$(mktemp -d)
trap 'rm -rf "$place"' EXIT
mkdir "$place/elsewhere"
cd "$place/elsewhere"

data=$place/rotvane
options=()
[ ! -d "$own_data" ] || options=(--data "$data")  # somebody plays in this checkout: leave their files alone
play() {
    printf '%s\n' "$@" >"$place/notes.play"
    XDG_DATA_HOME=$place "$game" --headless --script ../notes.play "${options[@]}" 2>&1
}

printed=$(play ready "run 10" "expect no errors") || { echo "$printed"; exit 1; }
[ -z "$printed" ] || { echo "A healthy start printed: $printed"; exit 1; }
[ -z "$(ls -A)" ] || { echo "Left behind: $(ls -A)"; exit 1; }
[ -s "$data/save.txt" ] && [ -s "$data/log.txt" ] || { echo "No save or no log among the user's data"; exit 1; }

mkdir "$data/save.txt.new"  # a folder with this name makes every save fail
play ready 'until text Notices/Notice = "Your progress cannot be saved! Is the storage full?" max 20'
play ready "run 60" | head -c 1 >/dev/null

ln -sf "$place/unmounted/preferences.json" "$data/preferences.json"
! play ready >"$place/told" || { echo "Started without files that it cannot read"; exit 1; }
grep -q "$data cannot be read" "$place/told"
[ -L "$data/preferences.json" ]

! "$game" --headless --script ../notes.play --data /dev/null/rotvane 2>"$place/told" ||
    { echo "Started without a folder to write to"; exit 1; }
grep -q -- "--data FOLDER" "$place/told"

# Some containers allow nobody to hide a folder.
hide() { unshare --mount --map-root-user sh -c 'mount --bind "$0" "$1" && shift && exec "$@"' "$@"; }
if hide "$place/elsewhere" /usr/share/fonts true 2>/dev/null; then
    ! hide "$place/elsewhere" /usr/share/fonts "$game" --headless --script ../notes.play --data "$place/fontless" \
        2>"$place/told" || { echo "Started without a single letter"; exit 1; }
    grep -q "Install the packages fonts-" "$place/told"
fi

cd -P "$(dirname "$own_data")"
mkdir "$place/server"
cp -r "$game" content settings "$place/server"
cd "$place/server"
./game --server-only 0 --data data 2>told &
server=$!
until grep -q 'http://' told; do
    kill -0 "$server" || { cat told; exit 1; }
    sleep 0.05
done
kill "$server"
