#!/usr/bin/env bash
# Checks that the rooms in src/ only include headers of rooms below them, in the order of src/rooms.txt.
set -euo pipefail
cd "$(dirname "$0")/.."

grep -rnE '^#include "[a-z]+/' src --include='*.h' --include='*.cpp' | awk -F: '
BEGIN {
    while ((getline line < "src/rooms.txt") > 0) {
        if (line ~ /^#/) continue
        floors++
        for (i = split(line, names, " "); i > 0; i--) level[names[i]] = floors
    }
}
{
    split($1, path, "/"); room = path[2]
    match($3, /"[a-z]+/); other = substr($3, RSTART + 1, RLENGTH - 1)
    fault = ""
    if (!(room in level)) fault = "the room " room " is missing from src/rooms.txt"
    else if (!(other in level)) fault = "there is no room " other
    else if (other != room && level[other] >= level[room]) fault = other " is not below " room
    else if (other == "server" && room != "server" && room != "scenes") fault = "only the scenes may include the server: the game reaches it over HTTP"
    if (fault != "") { print $1 ":" $2 ": " fault; faults++ }
}
END { if (faults) exit 1; print "The rooms are in order." }'
