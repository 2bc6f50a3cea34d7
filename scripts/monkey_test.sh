#!/usr/bin/env bash
# monkey_test.sh GAME SEED ...: touches the screen at random for ten minutes per seed, with mishaps in
# between. The seed also chooses the kind of player. For many seeds:
# seq 200 | xargs -P 8 -n 1 scripts/monkey_test.sh build/play/game
set -euo pipefail
game=$1
shift
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT

# Lines of a script, separated by ";".
mishaps=(
    "away 3m" "away 9h" "away 2d" "away 40d" "turnback 5h" "key Back" "restart" "kill" "kill" "kill"
    "server down" "server offline" "server answer 500 *" "server answer cut *" "server answer empty *"
    "server answer page *" "server answer late *" "server answer twice *" "server down;away 1d" "server down;run 5;kill"
    "service videos fails" "service videos cancels" "service videos late" "service store fails"
    "service store cancels" "service store late" "service remote_configuration fails;restart"
)
# The monkey rarely finds these places by itself. So the rich player starts each round in one of them.
doors=(
    "enter boss_rush" "enter gold_rush" "enter zombie_king" "giant" "ops IM1_Z1_L6" "open Mine"
    "press Tabs/Camp;run 1;press Camp/Grenades;run 1;press Grenades/Play"
    "open Research" "open Heroes" "open Gear weapon" "open Shop Special" "open Shop Periodic" "open Blessings"
)
# The monkey hardly ever finds these windows by itself. So the rich player starts with one of them open, and a
# mishap happens there.
grenades="open Grenades;run 1;press Grenades/Play;until grenades phase holding max 20"
corners=(
    'giant;press Party/rook;press Party/Fight;until screen "Boss result" max 300'
    "$grenades;range 20;lobs;until screen \"Grenades won\" max 20"
    "$grenades;range 12;press Controls/Down;every 2 drag 390 1290 600 1290;until grenades phase lost max 15m;stop"
    "enter zombie_king;until screen \"King's ransom\" max 90"
    'card pistol 100 50;open Gear weapon;run 1;press "Upgrade all";until screen Fused max 2'
    'hero rook 100;give gold 11000000;give assault_manuals 5;open "Hero promotion";run 1'
    'hero rook 99;give shards 100;press Tabs/Hero;run 1;hold "Hero page/Upgrade" 4;until screen "New bonus" max 2'
    'away 26d;expect playable;run 3;expect playable;open "Late season";run 1'
    'open Shop Special;run 1;press gems_2/Buy;until pressable Store/Pay max 2'
)
recovery="server up;service videos works;service store works;service remote_configuration works"

write_script() {
    RANDOM=$1
    case $(($1 % 4)) in
        0) echo "# a new player" ;;
        1) echo "play $((150 + RANDOM % 900))  # in the midst of his lessons" ;;
        2)
            echo "rich;run 2;expect playable;${corners[$1 / 4 % ${#corners[@]}]}"
            echo "${mishaps[RANDOM % ${#mishaps[@]}]};monkey 20 $1;$recovery"
            ;;
        3) echo "bringsave tests/savecodec/saves/late.txt" ;;
    esac
    for round in 1 2 3 4 5; do
        (($1 % 4 != 2)) || echo "expect playable;run 2;expect playable;${doors[RANDOM % ${#doors[@]}]}"
        echo "monkey 90 $1${round}0;${mishaps[RANDOM % ${#mishaps[@]}]};monkey 30 $1${round}1;tell visited;$recovery"
    done
    echo 'expect playable;expect absurd = "";expect no errors'
}

for seed in "$@"; do
    write_script "$seed" | tr ';' '\n' >"$folder/monkey.play"
    "$(dirname "$0")/play_test.sh" "$game" "$folder/monkey.play" || {
        echo "Seed $seed fails. Its script:"
        cat -n "$folder/monkey.play"
        exit 1
    } >&2
done
