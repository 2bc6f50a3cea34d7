#!/usr/bin/env bash
# play_test.sh GAME SCRIPT: plays the script as a new player, with an empty folder. A line "# options: --scene
# Parade" in the script starts the game with these options. Scripts named http_... get a game server of their
# own, over real connections.
set -euo pipefail
game=$1
script=$2
data=$(mktemp -d)
server=
trap '[ -z "$server" ] || kill "$server"; rm -rf "$data"' EXIT
read -ra options < <(sed -n 's/^# options: //p' "$script"; echo)

if [[ $(basename "$script") == http_* ]]; then
    "$game" --server-only 0 --data "$data" 2>"$data/server.log" &
    server=$!
    until url=$(grep -so 'http://.*' "$data/server.log"); do
        kill -0 "$server" || { cat "$data/server.log" >&2; exit 1; }
        sleep 0.05
    done
    options+=(--server "$url/")  # as a browser shows it
fi
"$game" --headless --script "$script" --data "$data/player" "${options[@]}" || {
    status=$?
    # The cause may be a warning, for example that a lesson has not found its control.
    grep -s '^warning' "$data/player/log.txt" | tail -n 5 >&2 || true
    exit "$status"
}
