#!/usr/bin/env bash
# build.sh PRESET [TARGET ...]: configures when needed and builds. Shows its progress only at a terminal.
set -euo pipefail
cd -P "$(dirname "$0")/.."
if grep -q '[]["$;|\]' <<<"$PWD"; then
    echo "CMake cannot build in a folder with one of \" \$ ; | \\ [ ] in its name: $PWD" >&2
    exit 1
fi
scripts/install.sh
# If somebody has once started the game as root, the build belongs to root. (`test -e` skips files that a
# running test has just deleted.)
if ! mkdir -p build || [ -n "$(find build ! -writable -exec test -e {} \; -print -quit)" ]; then
    echo "Some files in $PWD belong to another user. As root, type: chown -R $(id -un) ${PWD@Q}" >&2
    exit 1
fi
# Lets all checkouts share what one of them has compiled, even the precompiled headers.
export CCACHE_BASEDIR="$PWD" CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1
export CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_ctime,include_file_mtime
# Gives the compiler its memory in large pages, which makes it a third faster in a virtual machine.
export GLIBC_TUNABLES=glibc.malloc.hugetlb=1:glibc.malloc.top_pad=33554432:glibc.malloc.mmap_threshold=33554432
cache=$(ccache --get-config cache_dir)
if ! mkdir -p "$cache" 2>/dev/null || [ ! -w "$cache" ]; then
    export CCACHE_DISABLE=1  # as for a user without a home folder
fi
preset=$1
shift
jobs=()
[ -z "${BUILD_JOBS:-}" ] || jobs=(-j "$BUILD_JOBS")
# Without this, a checkout that was moved or copied would still build the sources in the old place.
if [ ! -f "build/$preset/build.ninja" ] ||
    ! grep -qxF "CMAKE_HOME_DIRECTORY:INTERNAL=$PWD" "build/$preset/CMakeCache.txt"; then
    [ ! -t 2 ] || echo "Building everything, which may take some minutes." >&2
    cmake --fresh --preset "$preset" >/dev/null
fi
quiet=(--quiet)
[ ! -t 2 ] || quiet=()  # the loop below shows ninja's count on one line: "Building [134/735]"
cmake --build "build/$preset" "${jobs[@]}" ${1:+--target "$@"} -- "${quiet[@]}" 2>&1 | {
    end=
    while IFS= read -r line; do
        case $line in
            '-- '* | '[0/'* | *'no work to do'*) ;;
            '['*/*'] '*) printf '\rBuilding %s' "${line%% *}"; end=$'\n' ;;
            *) printf '%s%s\n' "$end" "$line"; end= ;;
        esac
    done
    printf %s "$end"
} >&2
