#!/usr/bin/env bash
# same_state_test.sh GAME: tests that equal seeds and scripts give equal fights, even if only one build has
# sanitizers.
set -euo pipefail
state() { scripts/play_test.sh "$1" tests/play/battle/same_state.play | grep '^state: '; }
first=$(state "$1")
other=build/play/game
[ -x "$other" ] || other=$1
second=$(state "$other")
[ "$first" = "$second" ] && exit
echo "The fights went different ways:"
paste <(echo "$first") <(echo "$second")
exit 1
