#!/usr/bin/env bash
# Installs the packages that the project needs and this machine lacks. Prints nothing if there are none.
set -euo pipefail
packages=(
    clang-19 lld-19 llvm-19 libclang-rt-19-dev clang-format-19 cmake ninja-build ccache pkg-config
    libsdl2-dev libsdl2-ttf-dev libpng-dev libsimde-dev
    libcurl4-openssl-dev libcpp-httplib-dev libssl-dev libsqlite3-dev nlohmann-json3-dev libfmt-dev
    xvfb libgl1 libgl1-mesa-dri
    libgtest-dev libgmock-dev fonts-league-spartan fonts-gemunu-libre fonts-dejavu-core
    fonts-wqy-microhei fonts-symbola
)
known=$(dpkg-query -W -f='[${Package} ${db:Status-Status}]' "${packages[@]}" 2>/dev/null || true)
missing=()
for package in "${packages[@]}"; do
    [[ $known == *"[$package installed]"* ]] || missing+=("$package")
done
[ ${#missing[@]} -eq 0 ] && exit 0
if ! command -v apt-get >/dev/null; then
    echo "The game is built on Debian 12 or 13. Install these packages by hand, because there is no apt-get: ${missing[*]}" >&2
    exit 1
fi

echo "Installing: ${missing[*]}" >&2
# `env` has to come after sudo, which would drop an exported variable.
apt=(env DEBIAN_FRONTEND=noninteractive apt-get)
[ -t 2 ] || apt+=(-qq)  # at a terminal, apt-get shows its progress
[ "$(id -u)" -eq 0 ] || apt=(sudo "${apt[@]}")
"${apt[@]}" update >&2 && "${apt[@]}" install -y --no-install-recommends "${missing[@]}" >&2 && exit
script=$(realpath "$0")
echo "The game cannot be built without these packages. As root, type: ${script@Q}" >&2
exit 1
