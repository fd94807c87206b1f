#!/usr/bin/env bash
# Makes the film "how to play": a world is built, an engine drives through it, and what was won stands on its shelf.
set -euo pipefail
here=$(dirname "$(readlink -f "$0")")
work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT
"$here/film.sh" "$work/drive.webm" 2 13 --screen INTRO_BUILDER_SHOW_CASE
"$here/film.sh" "$work/win.webm" 1 5 --screen COLLECTION --touches "$here/Collection.txt"
# One fades into the other within half a second.
ffmpeg -loglevel error -y -i "$work/drive.webm" -i "$work/win.webm" \
  -filter_complex "[0:v][1:v]xfade=duration=0.5:offset=12.4,format=yuv420p[v];[0:a][1:a]acrossfade=d=0.5,afade=t=out:st=16.5:d=1[a]" -map "[v]" -map "[a]" \
  -metadata:s:a:0 language=eng -c:v libvpx-vp9 -crf 34 -b:v 0 -g 60 -row-mt 1 -tile-columns 2 -deadline good -cpu-used 3 \
  -colorspace bt709 -color_primaries bt709 -color_trc bt709 -c:a libopus -b:a 96k "$here/../../resources/NativeMoviePlayer/Intro.mp4"
