#!/usr/bin/env bash
# Keeps the arrows between the rooms of src/ one-way.
#   platform < engine < framework < records < widgets < features < server < scenes
# A feature opens another feature's door.h only, and only in its source files: headers never lean on a neighbour.
set -euo pipefail
cd "$(dirname "$0")/.."

grep -rnE '^#include "[a-z]+/' src --include='*.h' --include='*.cpp' | awk -F: '
BEGIN {
    level["platform"] = 1; level["engine"] = 2; level["framework"] = 3; level["records"] = 4; level["widgets"] = 5
    count = split("battle cards skills characters stats modes specialops liveops onboarding visuals startup savecodec devtools", names, " ")
    for (i = 1; i <= count; i++) level[names[i]] = 6
    level["server"] = 7; level["scenes"] = 8
}
{
    split($1, path, "/"); room = path[2]
    match($3, /"[^"]+"/); target = substr($3, RSTART + 1, RLENGTH - 2)
    split(target, parts, "/"); other = parts[1]
    fault = ""
    if (!(room in level)) fault = "the room " room " has no place in the order (scripts/check_rooms.sh)"
    else if (!(other in level)) fault = "there is no room " other
    else if (level[other] > level[room]) fault = room " stands below " other
    else if (level[other] == 6 && room != other && target != other "/door.h") fault = "only door.h of " other " is open"
    else if (level[room] == 6 && level[other] == 6 && room != other && $1 ~ /\.h$/) fault = "a header of " room " leans on its neighbour " other
    if (fault != "") { print $1 ":" $2 ": " fault; faults++ }
}
END { if (faults) exit 1; print "The rooms are in order." }'
