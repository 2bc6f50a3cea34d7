#!/usr/bin/env bash
# play_test.sh GAME SCRIPT: plays the script on a new player's empty folder. A line "# options: --scene Parade" in
# it starts the game so. Scripts named http_... play with a game server of their own, over real connections.
set -euo pipefail
game=$1
script=$2
data=$(mktemp -d)
server=
trap '[ -z "$server" ] || kill "$server"; rm -rf "$data"' EXIT
read -ra options < <(sed -n 's/^# options: //p' "$script"; echo)

if [[ $(basename "$script") == http_* ]]; then
    port=$((20000 + $$ % 20000))
    "$game" --server-only "$port" --data "$data" &
    server=$!
    until (exec 3<>"/dev/tcp/127.0.0.1/$port") 2>/dev/null; do kill -0 "$server"; sleep 0.05; done
    options+=(--server "http://127.0.0.1:$port")
fi
"$game" --headless --script "$script" --data "$data/player" "${options[@]}"
