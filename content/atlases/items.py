"""Makes the atlases of what the tray holds: each thing as the game itself draws it, by its id.

Run:  /usr/bin/python3 content/atlases/items.py [TOYS]
Of the trays that are named, or of all. What is new gets a place behind all others, so that their pages stay as they are.
Needs the packages python3-numpy and python3-pil.
"""
import os
import re
import subprocess
import sys
import tempfile

import numpy
from PIL import Image

from atlas import RESOURCES, Sprite, framed, with_patch, write

sys.path.append(os.path.join(os.path.dirname(os.path.abspath(__file__)), "../look"))
from toybox import ITEMS, TRAYS, asset_name, engines  # noqa: E402

ATLASES = {"ENGINES": "Trains", "TRACK_TRAY": "Tracks", "STUNT_TRAY": "Stunts", "TOYS": "Toys", "TERRAINS": "Terrain"}
# Things stand a little above the lower edge of their place in the tray, which is at least this wide.
LOWEST, HIGHEST, NARROWEST, SOLE = -75, 75, 100, 7
# Phones make the icons larger, and some of them much larger: those are drawn smaller, or leave room above.
SMALLER = {"StandardHouse": 100, "ShipWreckFront": 100, "GingerbreadChurch": 125, "PirateShip": 125, "CityApartmentComplex1": 136}
LOWER = {"RockFormation1": 19}
GROUND_WIDTH = 150


def light(file):
    """What the photographer saw, at two pixels a unit instead of four."""
    pixels = numpy.asarray(Image.open(file).convert("RGBA"), numpy.float32) / 255
    colour = numpy.where(pixels[..., :3] <= 0.04045, pixels[..., :3] / 12.92, ((pixels[..., :3] + 0.055) / 1.055) ** 2.4)
    pixels = numpy.concatenate([colour, pixels[..., 3:]], -1)
    pixels = numpy.pad(pixels, ((0, pixels.shape[0] % 2), (0, pixels.shape[1] % 2), (0, 0)))
    return pixels.reshape(pixels.shape[0] // 2, 2, pixels.shape[1] // 2, 2, 4).mean((1, 3))


def resized(picture, share):
    height, width = (max(1, round(side * share)) for side in picture.shape[:2])
    bands = [numpy.asarray(Image.fromarray(picture[..., i]).resize((width, height), Image.LANCZOS)) for i in range(4)]
    return numpy.clip(numpy.stack(bands, -1), 0, 1)


def in_place(item, picture, tray):
    """On its place in the tray, whose clear part counts."""
    picture = framed(picture).picture
    top = LOWER.get(item, HIGHEST)
    high = SMALLER.get(item, top - LOWEST - SOLE)
    if picture.shape[0] > 2 * high:
        picture = resized(picture, 2 * high / picture.shape[0])
    width = GROUND_WIDTH if tray == "TERRAINS" else max(NARROWEST, picture.shape[1] // 2 + 20)
    page = numpy.zeros((2 * (top - LOWEST), 2 * width, 4), numpy.float32)
    row = page.shape[0] - 2 * SOLE - picture.shape[0]
    column = (page.shape[1] - picture.shape[1]) // 2
    page[row:row + picture.shape[0], column:column + picture.shape[1]] = picture
    return Sprite(with_patch(page, 2, 3), (-width / 2, LOWEST, width / 2, top))


def cargo(tray, item):
    """What lies on the platform of a station."""
    if tray != "STUNT_TRAY":
        return "-"
    with open(f"{RESOURCES}/Prefabs/GridObjects/Stunts/{item}.template") as file:
        load = re.search(r'"m_Wagons": \{ "(\w+)"', file.read())
    return asset_name(load[1]) if load else "-"


if __name__ == "__main__":
    atlases = {tray: name for tray, name in ATLASES.items() if tray in sys.argv[1:] or len(sys.argv) == 1}
    project = os.path.join(RESOURCES, "..")
    subprocess.run(["bash", "-c", "source cmake/prepare.sh; prepare play photographer"], cwd=project, check=True)
    trays = {tray: [item.name for item in (*engines(), *ITEMS) if item.kind == kind] for kind, tray in TRAYS.items()}
    with tempfile.TemporaryDirectory() as folder:
        wanted = "".join(f"{tray} {item} {cargo(tray, item)}\n" for tray in atlases for item in trays[tray])
        subprocess.run([f"{project}/build/play/content/atlases/photographer", folder], input=wanted, text=True, check=True)
        for tray, name in atlases.items():
            write(f"GridObjects/{name}/{name}Atlas", {item: in_place(item, light(f"{folder}/{item}.png"), tray) for item in trays[tray]}, "What the tray holds.")
