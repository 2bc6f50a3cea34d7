#!/usr/bin/env bash
# hosting_test.sh GAME: tests a game server as docs/server.md sets it up. Typing errors in the live settings are
# logged, but never keep it from starting. Its data folder belongs to one server at a time, even after a crash. A
# game that is packed with the guide's own commands plays there, with the live settings from there, and holds no
# other files. The guide's upgrade keeps the live settings, and the old server if a file is missing.
set -euo pipefail
game=$(realpath "$1")
place=$(mktemp -d)
server=
trap '[ -z "$server" ] || kill "$server"; rm -rf "$place"' EXIT
fail() { echo "$*" >&2; exit 1; }

mkdir -p "$place/server" "$place/checkout/build/play"
cp -r "$game" settings "$place/server"
ln -s "$PWD/content" "$place/server"
cp -r art content settings "$place/checkout"
ln "$place/server/game" "$place/checkout/build/play/shipped_game"
sed -n '/^    name=rotvane-/,/^$/p' docs/server.md >"$place/pack"
sed -n '/^    rm -rf .srv/,/^$/s|/srv/rotvane|../server|gp' docs/server.md >"$place/upgrade"
cd "$place"
version=$(server/game --version)
mkdir -p "checkout/build/rotvane-$version/server"  # as after an earlier try
(cd checkout && bash -e ../pack)
tar -xzf "checkout/build/rotvane-$version.tar.gz"
mv "rotvane-$version" player
[ "$(cd player && echo *)" = "art content settings shipped_game" ] || fail "players get these files: $(ls player)"
sed -i -e 's/"Mine"/"Mien"/' -e 's/"Game_Version": "[0-9]*"/"Game_Version": "6"/' server/settings/remote_configuration.json

systemctl() { :; }
export -f systemctl
(cd checkout && bash ../upgrade 2>/dev/null) || true  # fails: there is no new game yet
[ -e server/game ] || fail "an upgrade that fails leaves no server"
ln server/game checkout/build/play/game
(cd checkout && bash ../upgrade)
[ -e server.old/game ] || fail "an upgrade leaves no old server to go back to"

start_server() {
    rm -f told
    (cd server && exec ./game --server-only 0 --data ../data 2>../told) &
    server=$!
    until url=$(grep -o 'http://.*' told); do
        kill -0 "$server" || fail "the server does not start: $(cat told)"
        sleep 0.05
    done
}
expect_refused() {
    ! timeout 60 "$@" --data data 2>refused || fail "$* shares the data of a server that runs"
    grep -q "already running with the data in data" refused || fail "$* does not say why it ends: $(cat refused)"
}

start_server
grep -q 'there is no setting "Mien"' told || fail "nothing says that a switch is misspelt: $(cat told)"
echo ready >notes.play
expect_refused server/game --server-only 0
expect_refused checkout/build/play/shipped_game --headless --script notes.play
{ kill -KILL "$server"; wait "$server"; } 2>/dev/null || true  # a crash
start_server

sed -i "s|https://game.example|$url/|" player/settings/remote_configuration.json
player/shipped_game --headless --script notes.play --data data
grep -q '"Game_Version":"6"' data/services/remote_configuration.json || fail "the game does not use the live settings"
