#!/usr/bin/env bash
# Makes the film "how to play": a hand closes a ring of track, puts an engine on it, which wins a gear, and rides along. Also needs the
# package python3-pil.
set -euo pipefail
here=$(dirname "$(readlink -f "$0")")
data=$(mktemp -d)
trap 'rm -rf "$data"' EXIT
mkdir "$data/files"
/usr/bin/python3 - "$here/../../resources/Configs" "$data" <<'END'
"""A child who knows the game, and has built a ring but for one piece. On it lies a gear."""
import json
import sys

GAP, GEAR, GROUND = 5, 7, 15
with open(sys.argv[1] + "/BlueprintMaps/IphoneMode/COUNTRYSIDE_Blueprint2.json", encoding="utf-8") as file:
    layout = json.load(file)
# So that no rays stand behind what lies in the tray: ROUND_TREE is RoundTree there.
with open(sys.argv[1] + "/FreeAndEarnableItems.json", encoding="utf-8") as file:
    tried = {item.title().replace("_", "") + "BuilderItemTried": 1 for items in json.load(file)["COUNTRYSIDE"].values() for item in items}
layout |= {f"TileIndex{GAP}": layout[f"TileIndex{GROUND}"], "GearSpawnedNumber": 1, "GearSpawnedTileNumber0": GEAR}
with open(sys.argv[2] + "/files/Film.json", "w", encoding="utf-8") as file:
    json.dump(layout, file)
with open(sys.argv[2] + "/preferences.json", "w", encoding="utf-8") as file:
    json.dump({"FTUX_COMPLETED": 1, "WhistleActivated": 1, "LastSavedBuilderId": "Film", "SavedBuilderModeData": "Film,", **tried}, file)
END
CHANGE="/usr/bin/python3 $here/hand.py $here/HowToPlay.txt" DATA="$data" CRF=39 \
  "$here/film.sh" "$here/../../resources/NativeMoviePlayer/Intro.mp4" 6 22 --screen GAME_SCENE --touches "$here/HowToPlay.txt"
