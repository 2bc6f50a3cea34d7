#!/usr/bin/env bash
# pace.sh GAME [DAYS]: plays the game with many simulated players, each with another random seed. All of them
# play for three days, some for a hundred, and the first few for DAYS days; nobody plays longer than DAYS. Every
# second one of those who play longer has an ordinary thumb, the others a practised one. Fails if their median
# misses a goal. JOBS limits how many play at once. LOGS names a folder in which to keep each player's output.
set -euo pipefail
export game=$1
days=${2:-150}
players=161 regulars=21 stayers=5  # with fewer players, bad luck alone could miss a goal
data=$(mktemp -d)
trap 'rm -rf "$data"' EXIT
export data logs=${LOGS:-$data}
mkdir -p "$logs"

play() {
    local luck=$1
    printf 'luck %s\npace %s\n' "$luck" "${*:2}" >"$data/$luck.play"
    "$game" --headless --script "$data/$luck.play" --data "$data/$luck" >"$logs/$luck.txt" 2>&1 && return
    echo "luck $luck: $(tail -n 3 "$logs/$luck.txt")" >&2
    return 1
}
export -f play

told=()
for luck in $(seq "$players"); do told+=("$logs/$luck.txt"); done
for luck in $(seq "$players"); do
    longest=$((luck <= stayers ? days : luck <= regulars ? 100 : 3))
    thumb=
    ((luck > regulars || luck % 2)) || thumb=ordinary
    echo "$luck" $((longest < days ? longest : days)) $thumb
done | xargs -P "${JOBS:-$(nproc)}" -L 1 bash -c 'play "$@"' play
awk -v stayers="$stayers" -f "$(dirname "$0")/pace.awk" "${told[@]}"
