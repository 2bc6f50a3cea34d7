#!/usr/bin/env bash
# Installs what the build needs and this machine lacks. Prints nothing when all is there.
set -euo pipefail
packages=(
    clang-19 lld-19 llvm-19 libclang-rt-19-dev clang-format-19 cmake ninja-build ccache pkg-config
    libsdl2-dev libsdl2-ttf-dev libpng-dev libsimde-dev
    libcurl4-openssl-dev libcpp-httplib-dev libsqlite3-dev nlohmann-json3-dev libfmt-dev
    xvfb libgl1 libgl1-mesa-dri
    libgtest-dev libgmock-dev fonts-league-spartan fonts-gemunu-libre fonts-dejavu-core
)
missing=()
for package in "${packages[@]}"; do
    dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || missing+=("$package")
done
[ ${#missing[@]} -eq 0 ] && exit 0

echo "Installing: ${missing[*]}" >&2
as_root=()
[ "$(id -u)" -eq 0 ] || as_root=(sudo)
export DEBIAN_FRONTEND=noninteractive
"${as_root[@]}" apt-get update -qq >&2 &&
    "${as_root[@]}" apt-get install -y -qq --no-install-recommends "${missing[@]}" >&2 && exit 0
echo "Nothing can be built without them. As root, type: apt-get install ${missing[*]}" >&2
exit 1
