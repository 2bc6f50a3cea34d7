#!/usr/bin/env bash
# Tells of code that is not laid out as .clang-format says. To mend a file: clang-format-19 -i FILE
set -euo pipefail
cd "$(dirname "$0")/.."
find src tests benchmarks fuzz -name '*.cpp' -o -name '*.h' |
    xargs -P "$(nproc)" -n 40 clang-format-19 --dry-run --Werror
