#!/usr/bin/env bash
# build.sh PRESET [TARGET ...]: configures when needed and builds, quietly unless something is wrong.
set -euo pipefail
cd "$(dirname "$0")/.."
scripts/install.sh
# What one checkout has compiled serves all others, precompiled headers and all.
export CCACHE_BASEDIR="$PWD" CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1
export CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_ctime,include_file_mtime
# The compiler gets its memory in large pages: a third faster in a virtual machine.
export GLIBC_TUNABLES=glibc.malloc.hugetlb=1:glibc.malloc.top_pad=33554432:glibc.malloc.mmap_threshold=33554432
preset=$1
shift
jobs=()
[ -z "${BUILD_JOBS:-}" ] || jobs=(-j "$BUILD_JOBS")
[ -f "build/$preset/build.ninja" ] || cmake --preset "$preset" >/dev/null
cmake --build "build/$preset" "${jobs[@]}" ${1:+--target "$@"} -- --quiet | sed '/no work to do/d' >&2
