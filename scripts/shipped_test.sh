#!/usr/bin/env bash
# shipped_test.sh SHIPPED_GAME GAME: tests that the game as players get it starts, contains none of the developers'
# tools, and does not offer them in its help. Also tests that the help of the developers' game fits a terminal.
set -euo pipefail
shipped=$1
game=$2
data=$(mktemp -d)
trap 'rm -rf "$data"' EXIT
fail() { echo "$*" >&2; exit 1; }

for words in "Toogle Dev tools" "Get User Save File" "Reset Daily Content" "Count extra on current Mission" \
    "Please, insert coin to play" "expect playable"; do
    grep -qF "$words" "$game" || fail "\"$words\" no longer shows whether the developers' tools are built in"
    ! grep -qF "$words" "$shipped" || fail "the shipped game holds \"$words\""
done

help=$("$game" --help)
[ "$(wc -l <<<"$help")" -le 24 ] && [ "$(wc -L <<<"$help")" -le 100 ] || fail "--help does not fit a terminal"
[ "$("$game" -h)" = "$help" ] || fail "-h does not do the same as --help"
version=$("$shipped" --version)
grep -qF "version = \"$version\"" src/platform/application.h || fail "--version prints \"$version\""
[[ $("$game" --help commands) == *"expect playable"* ]] || fail "--help commands does not list the commands"
! "$shipped" --help | grep -E -e "--(script|developer|content|help commands)" || fail "the shipped game has no such option"

export SDL_VIDEODRIVER=dummy SDL_AUDIODRIVER=dummy
! "$shipped" --developer --data "$data" --frames 1 2>/dev/null || fail "the shipped game takes --developer"
"$shipped" --data "$data" --size 270x480 --frames 90
! grep "^error" "$data/log.txt" || fail "the shipped game logs errors"
