#!/usr/bin/env bash
# Installs the Debian packages that the build and the game need, if any is missing.
set -euo pipefail

packages=(
  clang-19 lld-19 libclang-rt-19-dev cmake ninja-build pkg-config
  libsdl2-dev libsdl2-image-dev libepoxy-dev libgl1-mesa-dri libegl1
  libfreetype-dev libharfbuzz-dev libopenal-dev libvorbis-dev libglm-dev libxml2-dev libyaml-cpp-dev nettle-dev zlib1g-dev libbz2-dev
  libcurl4-openssl-dev nlohmann-json3-dev libimgui-dev
  libnotify-bin
  libgtest-dev libbenchmark-dev
)

missing=()
for package in "${packages[@]}"; do
  dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || missing+=("$package")
done
[ ${#missing[@]} -eq 0 ] && exit 0

root=()
if [ "$(id -u)" -ne 0 ]; then
  command -v sudo >/dev/null || {
    echo "Some packages are missing, and only an administrator of this machine can install them:" >&2
    echo "  apt-get install ${missing[*]}" >&2
    exit 1
  }
  root=(sudo)
fi
echo "Installing: ${missing[*]}"
"${root[@]}" apt-get update -qq
DEBIAN_FRONTEND=noninteractive "${root[@]}" apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null
