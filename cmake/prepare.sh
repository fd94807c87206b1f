# Sourced by ./play, ./check and bench/run: installs what is missing on Debian 12 and configures a preset.
# What can't be built must not be taken for done, whoever sources this.
set -o pipefail

packages="clang-19 lld-19 libclang-rt-19-dev cmake ninja-build ccache pkg-config libsdl2-dev libepoxy-dev libgl1-mesa-dri
  libegl1 libtinygltf-dev libstb-dev libfreetype-dev libharfbuzz-dev libsndfile1-dev libavformat-dev libswscale-dev libcurl4-openssl-dev ca-certificates libpng-dev libturbojpeg0-dev libpugixml-dev
  libzip-dev nlohmann-json3-dev libssl-dev libicu-dev libbullet-dev libapriltag-dev libgmock-dev libbenchmark-dev
  fonts-noto-core fonts-noto-cjk fonts-sil-andika"

install_missing() {
  # All are asked about at once, which takes no time.
  local missing installed
  installed=$(dpkg-query -W -f '${Package}=${db:Status-Status}\n' $packages 2>/dev/null | sed -n 's/=installed$//p' || true)
  missing=($(tr -s ' \n' '\n' <<<"$packages" | grep -vxF "$installed" || true))
  [ ${#missing[@]} -eq 0 ] && return
  echo "Installing: ${missing[*]}"
  local root=()
  [ "$(id -u)" -eq 0 ] || root=(sudo)
  "${root[@]}" apt-get update -qq
  "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null
}

# prepare PRESET TARGET: quiet unless something goes wrong.
prepare() {
  # Pages, letters and the family's pictures, for whoever plays.
  [ "$2" != railtots ] || packages+=" libwebkit2gtk-4.1-dev xdg-utils"
  # Tests leave out what these are for where they are missing, which must not happen to a submission.
  [ "$2" != tests ] || [ -z "${CI:-}" ] || packages+=" libwebkit2gtk-4.1-dev xvfb aapt android-framework-res nginx-light
    blender python3-numpy python3-pil"
  install_missing
  local log
  # Also when the library of the windows beside the game has come since the last time.
  if ! grep -qs railtots-helper "build/$1/build.ninja" && { [ ! -f "build/$1/build.ninja" ] || pkg-config --exists webkit2gtk-4.1; }; then
    log=$(cmake --preset "$1" 2>&1) || { echo "$log"; exit 1; }
  fi
  # The first time takes some minutes, so a terminal shows how far it is.
  local quiet=()
  [ -t 1 ] || quiet=(--quiet)
  # Files that came or went make ninja look again, which it says at length.
  ninja -C "build/$1" ${JOBS:+-j "$JOBS" -l 10} "${quiet[@]}" "$2" 2> >(grep -v 'GLOB mismatch' >&2) | { grep -vE '^ninja: (no work|Entering)' || true; }
}
