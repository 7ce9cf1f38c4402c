#!/usr/bin/env bash
# build.sh FOLDER CHECKED TARGET...: configures when needed and builds.
set -euo pipefail
folder=$1 checked=$2
shift 2

cache=()
command -v ccache >/dev/null && cache=(-DCMAKE_CXX_COMPILER_LAUNCHER=ccache -DPRECOMPILED=OFF)
[ -f "$folder/build.ninja" ] || {
  echo "Building for the first time, which takes ten minutes or more."
  cmake -S . -B "$folder" -G Ninja -DCMAKE_CXX_COMPILER=clang++-19 -DCHECKED="$checked" "${cache[@]}" >/dev/null
}
cmake --build "$folder" --target "$@"
