#!/usr/bin/env bash
# Installs the Debian packages that the build and the game need, if any is missing.
set -euo pipefail

packages=(
  clang-19 lld-19 libclang-rt-19-dev cmake ninja-build pkg-config
  libsdl2-dev libsdl2-image-dev libepoxy-dev libgl1-mesa-dri libegl1
  libfreetype-dev libharfbuzz-dev libopenal-dev libvorbis-dev libglm-dev libxml2-dev libyaml-cpp-dev nettle-dev zlib1g-dev libbz2-dev
  libcurl4-openssl-dev nlohmann-json3-dev libimgui-dev
  libdecor-0-plugin-1-cairo libnotify-bin fonts-dejavu-core
  libgtest-dev libgmock-dev libbenchmark-dev
)

missing=()
for package in "${packages[@]}"; do
  dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || missing+=("$package")
done
[ ${#missing[@]} -eq 0 ] && exit 0

give_up() {
  printf '%s\n  apt-get install --no-install-recommends %s\n' "$1" "${missing[*]}" >&2
  exit 1
}

root=()
if [ "$(id -u)" -ne 0 ]; then
  command -v sudo >/dev/null || give_up "Some packages are missing, and only an administrator of this machine can install them:"
  echo "Some packages are missing. Installing them may take your password."
  sudo -l apt-get >/dev/null || give_up "Nothing was installed. Start again to try another password, or ask an administrator of this machine for:"
  root=(sudo)
fi

# Shows how far apt-get is, where somebody is looking.
progress() {
  while IFS=: read -r kind _ percent doing; do
    [ -t 1 ] && case $kind in
      dlstatus) printf '\r\033[KFetching: %s %%, %s' "${percent%.*}" "$doing" ;;
      pmstatus) printf '\r\033[KInstalling: %s %%' "${percent%.*}" ;;
    esac
  done
  [ ! -t 1 ] || echo
}

echo "Installing: ${missing[*]}"
"${root[@]}" apt-get update -qq
"${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends -o APT::Status-Fd=1 "${missing[@]}" | progress
