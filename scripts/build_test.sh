#!/usr/bin/env bash
# build_test.sh: tests scripts/build.sh with a small program. A folder that was moved or copied must build its
# own sources, and one that cannot be built must say in one line what to do. A mere link to the folder must not
# build anything again. A misspelt order to ./test or ./bench must build nothing, either.
set -euo pipefail
place=$(mktemp -d)
trap 'chmod -R u+w "$place"; rm -rf "$place"' EXIT
chmod 755 "$place"
fail() { echo "$*" >&2; exit 1; }

mkdir -p "$place/it's old/scripts"
cp scripts/{build,install}.sh "$place/it's old/scripts"
cp CMakePresets.json "$place/it's old"
cp -r test bench benchmarks "$place"
cd "$place"
cat >"it's old/CMakeLists.txt" <<'END'
cmake_minimum_required(VERSION 3.25)
project(small CXX)
file(GLOB sources CONFIGURE_DEPENDS *.cpp)
add_executable(game ${sources})
END

# Nothing can be built here, so only the explanation succeeds.
for script in test bench; do
    ./$script --help | grep -q "^./$script " || fail "./$script --help explains nothing"
    status=0
    ./$script quik 2>told || status=$?
    [ "$status" -eq 2 ] && grep -q "^./$script " told || fail "./$script quik does not say what there is: $(cat told)"
done

# write FOLDER WORD: makes a program in this folder that prints the word.
write() { printf '#include <cstdio>\nint main() { std::puts("%s"); }\n' "$2" >"$1/main.cpp"; }
expect_built() {
    "$1/scripts/build.sh" play >told 2>&1 || fail "$1 does not build: $(cat told)"
    [ ! -s told ] || fail "$1 builds, but prints something: $(cat told)"
    "$1/build/play/game" >told
    grep -qx "$2" told || fail "$1 has built another program: $(cat told)"
}
write "it's old" first
expect_built "it's old" first
touch "it's old/new.cpp"
expect_built "it's old" first
cp -r "it's old" copy
write copy second
HOME=/dev/null expect_built copy second
mv "it's old" moved
expect_built moved first

ln -s moved link
touch marker
expect_built link first
[ moved/build/play/build.ninja -ot marker ] || fail "a link was taken for another folder"

# At a terminal, the build immediately shows what it is doing, its progress, and the compiler's errors in
# full.
export CCACHE_DISABLE=1  # the cache may contain the first folder's paths, and then something is built again
build_at_terminal() { script -qec "moved/scripts/build.sh play" /dev/null >told </dev/null; }
expect_told() { grep -q "$1" told || fail "\"$1\" is not printed at a terminal: $(cat told)"; }
rm -r moved/build
build_at_terminal || fail "nothing is built at a terminal: $(cat told)"
expect_told "Building everything"
expect_told "Building .2/[0-9]*."  # some versions count one step more
build_at_terminal
[ ! -s told ] || fail "a build with nothing to do prints something at a terminal: $(cat -A told)"
echo "int broken = ;" >moved/new.cpp
! build_at_terminal || fail "a terminal hides that a build has failed"
expect_told "^FAILED: "
expect_told "int broken = ;"
true >moved/new.cpp

# expect_advice ADVICE BUILD ...: this build must fail, and its last line must contain the advice.
expect_advice() {
    local advice=$1
    shift
    ! "$@" play >told 2>&1 || fail "$* builds"
    [[ $(tail -n 1 told) == *"$advice"* ]] || fail "$* does not end with clear advice: $(cat told)"
}
cp -r copy 'a "game"'
expect_advice "in its name" 'a "game"/scripts/build.sh'

chmod a-w copy/build/play
somebody=()
# Root may write everywhere, so run these builds as another user.
[ "$(id -u)" -ne 0 ] || somebody=(setpriv --reuid 65534 --clear-groups)
expect_advice "As root, type: chown " "${somebody[@]}" copy/scripts/build.sh
chmod -R u+w copy
rm -r copy/build
chmod a-w copy
expect_advice "As root, type: chown " "${somebody[@]}" copy/scripts/build.sh

mkdir tools
printf '#!/bin/sh\nexit 1\n' >tools/dpkg-query
printf '#!/bin/sh\nexec "$@"\n' >tools/sudo
printf '#!/bin/sh\n[ "$1" = -qq ] || echo "7%% [Working]"\nexit 1\n' >tools/apt-get
chmod +x tools/*
export PATH=$place/tools:$PATH
! build_at_terminal || fail "a terminal hides that nothing could be installed"
expect_told "7% .Working."
expect_advice "As root, type: '$place/moved/scripts/install.sh'" moved/scripts/build.sh

mkdir bare
ln -s "$(command -v bash)" "$(command -v dirname)" "$(command -v grep)" bare
expect_advice "because there is no apt-get: clang-19 " env PATH="$place/bare" moved/scripts/build.sh
