#!/usr/bin/env bash
# Reports missing includes of standard headers, which only a build without precompiled headers would notice. A
# file that uses a name from scripts/standard_headers.txt has to include its header, or a header of ours that
# does.
set -euo pipefail
cd "$(dirname "$0")/.."

grep -rnE '^#include|std::|fmt::' src tests benchmarks fuzz --include='*.h' --include='*.cpp' | awk -F: '
BEGIN {
    while ((getline line < "scripts/standard_headers.txt") > 0) {
        if (split(line, words, " ") == 2) names[words[1]] = words[2]
    }
}
{
    file = $1; line = $2
    sub(/^[^:]*:[^:]*:/, "")
    sub(/fmt\/core.h/, "fmt/format.h")  # either header will do
    if (match($0, /^#include [<"][^>"]*/)) {
        includes[file] = includes[file] " " substr($0, 11, RLENGTH - 10)
        next
    }
    gsub(/"([^"\\]|\\.)*"/, "")  # removes texts, and then comments
    sub(/\/\/.*/, "")
    for (header in names) {
        if (!((file, header) in used) && $0 ~ names[header]) used[file, header] = line
    }
}
function brings(file, header,    i, count, list, folder) {
    if ((file, header) in known) return known[file, header]
    if (index(includes[file] " ", " " header " ")) return known[file, header] = 1
    known[file, header] = 0
    folder = file
    sub(/[^\/]*$/, "", folder)
    count = split(includes[file], list, " ")
    for (i = 1; i <= count; i++) {
        if (brings(folder list[i], header) || brings("src/" list[i], header) || brings("tests/" list[i], header))
            return known[file, header] = 1
    }
    return 0
}
END {
    for (use in used) {
        split(use, part, SUBSEP)
        if (brings(part[1], part[2])) continue
        print part[1] ":" used[use] ": needs #include <" part[2] ">"
        faults++
    }
    if (faults) exit 1
}'
