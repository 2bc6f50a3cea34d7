#!/usr/bin/env bash
# Reports code that is not formatted as .clang-format says. To fix a file: clang-format-19 -i FILE
set -euo pipefail
cd "$(dirname "$0")/.."
find src tests benchmarks fuzz -name '*.cpp' -o -name '*.h' |
    xargs -P "$(nproc)" -n 40 clang-format-19 --dry-run --Werror
