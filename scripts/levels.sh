#!/usr/bin/env bash
# levels.sh GAME [TRIES]: lets an ordinary player try the levels of Special Ops that he would be playing on six days
# between the first and the 56th, and prints how often he wins each of them. Fails if a hard level lies between easy
# ones. The random seeds are always the same, so the same game gives the same result. JOBS limits how many tries run
# at once.
set -euo pipefail
export game=$1
tries=${2:-20}
easy=80 hard=40  # percent of the tries
lag=5            # the players of the saves steer better, and so have won more levels by that day
patience=3       # the player gets no further after this many hard levels in a row
mapfile -t levels < <(grep -Eoh 'IM1_Z[0-9]+_L[0-9]+": ' content/specialops/zone_*.json | cut -d '"' -f 1)
data=$(mktemp -d)
trap 'rm -rf "$data"' EXIT
export data

# Starts the game with a save, and prints what the commands tell.
play() {
    local player
    player=$(mktemp -d "$data/XXXXXX")
    printf '%s\n' "bringsave tests/savecodec/saves/$1.txt" ready "${@:2}" >"$player.play"
    "$game" --headless --script "$player.play" --data "$player" && rm -r "$player"
}
export -f play

# Prints the percentage of wins.
try() {
    local save=$1 level=$2 tries=$3 results
    results=$(seq "$tries" | xargs -P "${JOBS:-$(nproc)}" -I LUCK \
        bash -c 'play "$@"' play "$save" 'luck LUCK' "ops $level" 'opsplay 20m' 'tell ops') || exit 1
    echo $((100 * $(grep -c won <<<"$results") / tries))
}

walls=0
for save in early day_10 day_19 day_28 day_42 day_56; do
    won=$(play "$save" 'tell opswon')
    next=$((${won##* } - lag))
    isAfterEasy=0 hardLevels=()
    for level in "${levels[@]:$((next < 0 ? 0 : next))}"; do
        wins=$(try "$save" "$level" "$tries")
        printf '%-6s  %-10s  %3d %%\n' "$save" "$level" "$wins"
        if ((wins < hard)); then
            hardLevels+=("$level")
            ((${#hardLevels[@]} < patience)) || break
            continue
        fi
        if ((wins >= easy && isAfterEasy)); then
            for wall in "${hardLevels[@]}"; do
                wins=$(try "$save" "$wall" $((5 * tries)))  # the first result may have been bad luck
                ((wins < hard)) || continue
                echo "TOO HARD: $wall lies between easy levels, but is won in only $wins % of $((5 * tries)) tries"
                walls=1
            done
        fi
        isAfterEasy=$((wins >= easy)) hardLevels=()
    done
done
exit "$walls"
