#!/usr/bin/env bash
# hosting_test.sh GAME: tests a game server as docs/server.md sets it up. Typing errors in the live settings are
# logged, but never keep it from starting. Its data folder belongs to one server at a time, even after a crash. A
# game whose own settings name this server plays there, with the live settings from there.
set -euo pipefail
game=$(realpath "$1")
place=$(mktemp -d)
server=
trap '[ -z "$server" ] || kill "$server"; rm -rf "$place"' EXIT
fail() { echo "$*" >&2; exit 1; }

for folder in server player; do
    mkdir "$place/$folder"
    cp -r "$game" settings "$place/$folder"
    ln -s "$PWD/content" "$PWD/art" "$place/$folder"
done
cd "$place"
sed -i -e 's/"Mine"/"Mien"/' -e 's/"Game_Version": "7"/"Game_Version": "6"/' server/settings/remote_configuration.json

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
expect_refused player/game --headless --script notes.play
{ kill -KILL "$server"; wait "$server"; } 2>/dev/null || true  # a crash
start_server

sed -i "s|\"Server_Url\": \"\"|\"Server_Url\": \"$url/\"|" player/settings/remote_configuration.json
player/game --headless --script notes.play --data data
grep -q '"Game_Version":"6"' data/services/remote_configuration.json || fail "the game does not use the live settings"
