#!/usr/bin/env bash
# The precompiled headers hide a forgotten include, which fails the build without them. So whoever uses one of
# these names includes its header, or a header of ours that does.
set -euo pipefail
cd "$(dirname "$0")/.."

grep -rnE '^#include|std::|fmt::' src tests benchmarks fuzz --include='*.h' --include='*.cpp' | awk -F: '
BEGIN {
    names["algorithm"] = "std::(clamp|max|min|sort|ranges::)"
    names["array"] = "std::array<"
    names["charconv"] = "std::(from|to)_chars"
    names["chrono"] = "std::chrono"
    names["cmath"] = "std::(abs|ceil|cos|exp|floor|fmod|hypot|lerp|l*round|log|pow|sin|sqrt)[(]"
    names["coroutine"] = "std::(coroutine_handle|suspend_)"
    names["cstring"] = "std::(mem(cmp|cpy|set)|str(error|len))[(]"
    names["deque"] = "std::deque<"
    names["filesystem"] = "std::filesystem"
    names["fmt/format.h"] = "fmt::"
    names["fstream"] = "std::[io]?fstream"
    names["functional"] = "std::function<"
    names["map"] = "std::(multi)?map<"
    names["memory"] = "std::(make_(shared|unique)|(shared|unique|weak)_ptr)"
    names["optional"] = "std::(nullopt|optional<)"
    names["random"] = "std::(mt19937|random_device)"
    names["set"] = "std::(multi)?set<"
    names["span"] = "std::span<"
    names["sstream"] = "std::[io]?stringstream"
    names["string"] = "std::(string[^_a-z]|to_string)"
    names["unordered_map"] = "std::unordered_map<"
    names["variant"] = "std::(variant<|visit)"
    names["vector"] = "std::vector<"
}
{
    file = $1; line = $2
    sub(/^[^:]*:[^:]*:/, "")
    sub(/fmt\/core.h/, "fmt/format.h")  # the smaller half of it
    if (match($0, /^#include [<"][^>"]*/)) {
        includes[file] = includes[file] " " substr($0, 11, RLENGTH - 10)
        next
    }
    gsub(/"([^"\\]|\\.)*"/, "")  # texts, and then comments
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
