#!/usr/bin/env bash
# Tests that no lesson locks a player out. Plays each tests/play/onboarding/lesson_*.play up to its "follow".
# Then it kills the game at each step in turn, or lets the monkey touch the screen at random. The lines below
# "Whatever happened" must still succeed.
#   scripts/broken_lessons_test.sh GAME [SCRIPT ...]
set -uo pipefail
game=$1
shift
if (($# == 0)); then
    printf '%s\n' tests/play/onboarding/lesson_*.play | xargs -P 4 -n 1 "$0" "$game"
    exit
fi
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT
failed=0

# Plays the script with these lines in place of its lesson.
play_with() {
    { sed '/^follow$/,$d' "$script"; printf '%s\n' "$@"; sed '1,/^# Whatever happened/d' "$script"; } >"$folder/broken.play"
    scripts/play_test.sh "$game" "$folder/broken.play" >"$folder/told" 2>&1 && return
    echo "$script, with: $*"
    cat "$folder/told"
    failed=1
    return 1
}

for script; do
    lesson=$(sed -n 's/^until lesson \([^ ]*\).*/\1/p' "$script")
    for ((steps = 0; ; ++steps)); do
        play_with "follow $steps" "tell lesson" "kill" "until scenes MainGameplay max 30" "run 3" || break
        grep -qx "lesson: $lesson" "$folder/told" || break
    done
    play_with "monkey 15 $steps"
    echo "$lesson: killed at $((steps + 1)) places"
done
exit $failed
