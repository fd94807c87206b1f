# Sourced by content/toy, content/piece, content/ground and content/skin: installs what they need on Debian 12, and makes what follows from
# a model and a row.
set -euo pipefail
cd "$(dirname "$(readlink -f "$0")")/.."
source cmake/prepare.sh
# Debian's npm can't stand beside a Node.js from elsewhere, which has its own.
packages="blender python3-numpy python3-pil python3-pip vorbis-tools $(command -v npm >/dev/null || echo npm)" install_missing

# Runs scripts of content/look in Blender, which talks a lot: only what is gone, or went wrong, is told.
build() {
  local script log
  for script in "$@"; do
    log=$(blender -b --python-exit-code 1 -P "content/look/$script.py" 2>&1) || { echo "$log"; exit 1; }
    grep ' is gone$' <<<"$log" || true
  done
}

# finish TRAY…: lists, templates, the pictures in these trays, the places on the shelves, and what the narrator says.
finish() {
  /usr/bin/python3 content/look/toybox.py
  build items
  /usr/bin/python3 content/atlases/items.py "$@"
  /usr/bin/python3 content/collection/screens.py >/dev/null
  content/sounds/make.py --new
  git status --short resources
}
