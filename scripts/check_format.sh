#!/usr/bin/env bash
# Reports code that is not formatted as .clang-format says.
set -euo pipefail
cd "$(dirname "$0")/.."
find src tests benchmarks fuzz -name '*.cpp' -o -name '*.h' |
    xargs -P "$(nproc)" -n 40 clang-format-19 --dry-run --Werror || {
    echo "To format a file, type: clang-format-19 -i FILE" >&2
    exit 1
}
