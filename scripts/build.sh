#!/usr/bin/env bash
# build.sh PRESET [TARGET ...]: configures when needed and builds, quietly unless something is wrong.
set -euo pipefail
cd "$(dirname "$0")/.."
scripts/install.sh
export CCACHE_BASEDIR="$PWD" CCACHE_NOHASHDIR=1
preset=$1
shift
jobs=()
[ -z "${BUILD_JOBS:-}" ] || jobs=(-j "$BUILD_JOBS")
[ -f "build/$preset/build.ninja" ] || cmake --preset "$preset" >/dev/null
cmake --build "build/$preset" "${jobs[@]}" ${1:+--target "$@"} -- --quiet | sed '/no work to do/d' >&2
