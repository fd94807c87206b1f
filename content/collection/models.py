"""Makes the collection's cabinet, the surprise bag in all its stages, and the booklets: as models, and as pictures where they stand
on a shelf.

Run:  nice blender -b --python-exit-code 1 -P content/collection/models.py [-- cabinet bag booklet light pictures]
Needs the packages blender, python3-numpy and python3-pil.
"""
import math
import os
import sys

import bpy
import numpy
from mathutils import Matrix
from PIL import Image

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path += [os.path.join(HERE, "../look"), os.path.join(HERE, "../atlases")]
import controls  # noqa: E402
from atlas import Sprite, framed, with_patch, write  # noqa: E402
from kit import circle, moved, panel, photograph, plate, rounded, set_up  # noqa: E402
from shapes import PAINT, PALETTE, ball, box, clear, drum, finish, save, tube  # noqa: E402

RESOURCES = os.path.join(HERE, "../../resources")
MODELS = f"{RESOURCES}/Models/Collection"

PALETTE.update({"bag_light": "FFF0B0", "orange": "F7923B", "shade": "7D7CB8", "shade_light": "9C9BCE", "shade_dark": "6766A3"})
BEADS = ("red", "blue", "leaf_light", "orange")
# Of each world's booklets: the covers, the band, the plate of the title.
WORLDS = {"Country": ("E5493A", "FFC93C", "FFF3DC"), "Winter": ("3E8EDE", "D0E8F5", "FFF3DC"), "Spooky": ("7350B8", "FF8F2E", "F3E6FF"),
          "Aqua": ("2FB9C4", "FFE08A", "FFF3DC"), "Jurassic": ("E0783C", "B9D65A", "FFEFD0"), "City": ("5672B8", "FFC62E", "EFF3FC"),
          "Magical": ("D86BB0", "FFE08A", "FFF0FA"), "Coaster": ("EF4B4B", "5FD6B0", "FFF3DC")}


def star_outline(radius):
    return rounded([(r * math.sin(math.pi * i / 5), r * math.cos(math.pi * i / 5)) for i, r in enumerate((radius, radius * 0.56) * 5)][::-1], radius * 0.17, 2)


def added(colour, data, where=Matrix()):
    obj = bpy.data.objects.new(data.name, data)
    bpy.context.scene.collection.objects.link(obj)
    obj.matrix_world = where
    return finish(obj, colour)


def cloth(colour, rings, where=Matrix()):
    """A closed surface over rings of points."""
    count = len(rings[0])
    faces = [(i * count + j, i * count + (j + 1) % count, (i + 1) * count + (j + 1) % count, (i + 1) * count + j)
             for i in range(len(rings) - 1) for j in range(count)]
    data = bpy.data.meshes.new("cloth")
    data.from_pydata([point for ring in rings for point in ring], [], faces + [tuple(reversed(range(count)))])
    return added(colour, data, where)


def saved(name, **settings):
    bpy.context.view_layer.update()
    save(f"{MODELS}/{name}.glb", **settings)


# ---- The cabinet: a row of it at a time, open towards the child. A board's upper side is the height of 0. ----

WIDTH, STEP = 11.6, 1.78


def cabinet():
    box(PAINT, (1.55, WIDTH, 0.2), (-0.05, 0, -0.1), 0.08, segments=4)
    saved("Board", stands=False)
    box(PAINT, (0.2, WIDTH, STEP), (0.78, 0, STEP / 2), 0)
    for side in (-1, 1):
        box("wood_dark", (1.5, 0.3, STEP), (0, side * (WIDTH / 2 + 0.05), STEP / 2), 0, segments=1)
    saved("Back", stands=False)
    drum(PAINT, 0.56, 0.07, (0, 0, 0.035), bevel=0.03, sides=32)
    saved("Stand", stands=False)


# ---- The bag: 2.45 high, its origin in its middle, its star towards the child ----

MIDDLE = Matrix.Translation((0, 0, -1.225))


def sack(loose):
    """The further the cord has come loose, the wider are neck and mouth."""
    # Radius, height, and how deep the folds are there.
    body = [(0.6, 0, 0), (0.76, 0.02, 0), (0.87, 0.07, 0), (0.96, 0.14, 0), (1.03, 0.25, 0), (1.08, 0.38, 0), (1.1, 0.55, 0), (1.09, 0.72, 0.004), (1.05, 0.92, 0.008),
            (0.97, 1.13, 0.014), (0.87, 1.3, 0.022), (0.75, 1.46, 0.032), (0.61, 1.61, 0.047), (0.5, 1.77, 0.06)]
    mouth = [(0.5, 1.9, 0.07), (0.6, 2.05, 0.09), (0.74, 2.22, 0.1), (0.83, 2.35, 0.1), (0.86, 2.42, 0.1), (0.82, 2.45, 0.1), (0.74, 2.38, 0.1), (0.56, 2.14, 0.09),
             (0.4, 1.95, 0.07)]
    sides, folds = 54, 9
    angles = [math.tau * i / sides for i in range(sides)]

    def wide(radius, height):
        return radius * (1 + loose * 0.16 * max(0, min(1, (height - 1.2) / 0.6)))

    def high(height, a):
        """The rim rises with its folds, and dips before the child, who sees into the bag."""
        return height + max(0, (height - 1.9) / 0.55) * (0.07 * math.cos(folds * a) + 0.16 * math.cos(a) - 0.08)
    cloth(PAINT, [[(wide(r, z) * (1 + deep * math.cos(folds * a)) * math.cos(a), wide(r, z) * (1 + deep * math.cos(folds * a)) * math.sin(a), high(z, a)) for a in angles]
                  for r, z, deep in body + mouth], MIDDLE)
    drum("bag_light", wide(0.42, 2), 0.04, MIDDLE @ bpy_vector(0, 0, 1.97), bevel=0, sides=20)
    cord = wide(0.53, 1.79)
    tube("yellow", [MIDDLE @ bpy_vector(cord * math.cos(a), cord * math.sin(a), 1.79) for a in (math.tau * i / 36 for i in range(36))], 0.085, closed=True)
    return wide(0.66, 1.76)


def bpy_vector(x, y, z):
    return Matrix.Translation((x, y, z)).translation


# Where the four beads sit on the cord, from the child's left to the right.
def bead_place(i, radius=0.66):
    a = math.radians(180 + 51 - 34 * i)
    return radius * math.cos(a), radius * math.sin(a), 1.76 - 1.225


def bag():
    for stage in range(4):
        reach = sack(stage / 3)
        for i in range(stage, 4):
            ball(BEADS[i], 0.185, bead_place(i, reach), sides=14)
        shown = plate("yellow", star_outline(0.54), 0.24, 0.085, at=(-0.97, 0, 0.72 - 1.225))
        shown.matrix_world = Matrix.Translation((-0.97, 0, -0.505)) @ Matrix.Rotation(math.radians(3), 4, "Y") @ Matrix.Translation((0.97, 0, 0.505)) @ shown.matrix_world
        saved(f"Bag{stage}", stands=False)
    ball(PAINT, 0.185, (0, 0, 0), sides=14)
    saved("Bead", stands=False)
    # What the bag bursts into: soft rags, slightly bent, and its star.
    rag = rounded([(-0.34, -0.3), (0.1, -0.42), (0.38, -0.12), (0.26, 0.34), (-0.16, 0.4), (-0.42, 0.08)], 0.12, 4)
    plate(PAINT, rag, 0.08, 0.035, back=True)
    saved("Rag", stands=False)
    plate("yellow", star_outline(0.5), 0.2, 0.07, back=True)
    saved("Star", stands=False)
    # It comes so near that it fills the picture: flat, one unit across.
    plate(PAINT, circle(0.5, steps=28), 0.02, 0.004)
    saved("InYourFace", stands=False)


# ---- Booklets: 6.3 wide, 8.5 long and 1.23 thick. Both halves turn about the spine. ----
# A half is built lying open: its pages at the height of 0, the spine along y through the origin, the rest at +x.

WIDE, LONG, THICK = 6.3, 8.5, 1.23


def lying(colour, outline, thick, height, bevel=0.06, back=False):
    """With its upper side at a height."""
    return plate(colour, outline, thick, bevel, (0, 0, height - thick), Matrix(), back=back)


def laid(name, **settings):
    """In the game the spine runs away from the child, and the pages lie to the right."""
    bpy.context.view_layer.update()
    for part in bpy.context.scene.objects:
        part.matrix_world = Matrix.Rotation(-math.pi / 2, 4, "Z") @ part.matrix_world
    saved(name, stands=False, **settings)


def booklet():
    PALETTE["page_square"] = "5B99CF"
    cover, sheet = panel(WIDE, LONG, 0.35, (WIDE / 2, 0)), panel(WIDE - 0.3, LONG - 0.4, 0.2, (WIDE / 2 - 0.1, 0))
    lying("cream", sheet, 0.1, -0.02, 0.03)
    lying(PAINT, cover, 0.2, -0.05, back=True)
    laid("BookletFront")
    lying("cream", sheet, THICK - 0.15, -0.02, 0.05)
    lying(PAINT, cover, 0.2, 0.2 - THICK, back=True)
    laid("BookletBack")
    # The spine goes with the back.
    box(PAINT, (0.3, LONG, THICK + 0.08), (0, 0, -0.07 - THICK / 2), 0.1, segments=3)
    laid("BookletSpine")
    # Lies on the pages and stands up when the booklet opens.
    lying(PAINT, panel(1.25, 5.3, 0.3, (-0.63, 0)), 0.1, 0.05, 0.04, True)
    lying("cream", panel(0.95, 4.9, 0.2, (-0.63, 0)), 0.16, 0.08, 0.015, True)
    laid("Sign")
    for columns, rows in ((9, 6), (8, 5)):
        for i in range(math.ceil(columns / 2)):
            wide = min(1, columns / 2 - i)
            for j in range(rows):
                lying("page_square", panel(wide - 0.05, 0.95, 0.02, (i + wide / 2, j - (rows - 1) / 2), 1), 0.02, 0.012, 0.004)
        # The lines between them are in the colour of the world.
        lying(PAINT, panel(columns / 2, rows + 0.06, 0.02, (columns / 4, 0), 1), 0.02, 0.004, 0.004)
        # Solid, whatever light falls on it.
        laid(f"Page{columns}x{rows}", least=1)


# ---- Pictures ----

def small_booklet(cover, band, title, open_=True):
    """Standing on its shelf, towards a viewer at -x, with a star: there is something to win. 120 high."""
    def build():
        plate(cover, panel(88, 116, 10), 14, 5, (4, 0, 0))
        plate("cream", panel(80, 108, 6, (3, 0)), 18, 3, (0, 0, 0))
        plate(cover, panel(88, 116, 10), 9, 4, (-18, 0, 0))
        plate(band, panel(86, 24, 4, (0, -26)), 5, 2, (-27, 0, 0))
        plate(title, panel(66, 46, 6, (0, 22)), 5, 2, (-27, 0, 0))
        plate("yellow" if open_ else band, moved(star_outline(17), v=22), 6, 2.5, (-33, 0, 0))
    return build


def shine(name, width, height, light):
    """A white picture that is as clear as there is no light, for what makes things brighter. x runs from -1 to 1, y up from 0 to 1."""
    y, x = numpy.mgrid[0:height, 0:width]
    alpha = numpy.clip(light((x + 0.5) / width * 2 - 1, 1 - (y + 0.5) / height), 0, 1)
    folder = f"{RESOURCES}/Textures/SurpriseBag"
    os.makedirs(folder, exist_ok=True)
    Image.fromarray(numpy.dstack([numpy.full((height, width, 3), 255.0), alpha * 255]).round().astype(numpy.uint8)).save(f"{folder}/{name}.png", optimize=True)


def bands():
    """From one colour to the other and back."""
    folder = f"{RESOURCES}/Textures/BookletColorRamp"
    os.makedirs(folder, exist_ok=True)
    names = {"Magical": "MagicalKingdom", "Coaster": "CoasterCity"}
    for name, colours in WORLDS.items():
        ends = [numpy.array([int(colour[i:i + 2], 16) for i in (0, 2, 4)], float) for colour in colours[1:]]
        share = (0.5 - 0.5 * numpy.cos(numpy.linspace(0, 2 * math.pi, 64)))[None, :, None] * 0.6
        Image.fromarray((ends[0] * (1 - share) + ends[1] * share).round().astype(numpy.uint8)).save(f"{folder}/{names.get(name, name)}Gradient.png", optimize=True)


def corners(x, y):
    """Hardly anything of the screen but its corners, for a dusk that leaves the toys bright."""
    share = numpy.clip((numpy.hypot(x * 1.25, y * 2 - 1) - 0.75) / 0.55, 0, 1)
    return 0.16 * share * share * (3 - 2 * share)


def light():
    bands()
    shine("Dusk", 128, 64, corners)
    # What isn't cloth keeps its colour.
    Image.fromarray(numpy.array([[[255, 255, 255], [0xF2, 0x79, 0x9B]]], numpy.uint8)).save(f"{RESOURCES}/Textures/SurpriseBag/texBag.png", optimize=True)
    # From its narrow end upwards, paler and wider.
    shine("Ray", 128, 256, lambda x, y: numpy.clip(1 - (x / (0.16 + 0.84 * y)) ** 2, 0, 1) ** 1.5 * (1 - y) ** 1.3 * numpy.clip(y / 0.04, 0, 1))

    def burst(x, y):
        y = y * 2 - 1
        far, turn = numpy.hypot(x, y), numpy.arctan2(y, x)
        rays = 0.5 + 0.5 * numpy.cos(turn * 12)
        return numpy.clip(1 - far, 0, 1) ** 1.2 * (0.35 + 0.65 * rays ** 1.5)
    shine("Burst", 256, 256, burst)


def pictures():
    set_up()

    def shown(build, width, height, up=0, has_patch=True):
        picture = photograph(build, width, height)
        sprite = framed(with_patch(picture, 2, 3) if has_patch else picture)
        left, bottom, right, top = sprite.place
        return Sprite(sprite.picture, (left, bottom + up, right, top + up))
    sprites, plates = {}, {}
    for name, colours in WORLDS.items():
        for i, colour in enumerate(colours):
            PALETTE[f"{name}{i}"] = colour
        # Its foot stands where those of the toys do.
        sprites[f"Booklet{name}"] = shown(small_booklet(f"{name}0", f"{name}1", f"{name}2"), 120, 140, -10)
        plates[f"{name}Banner"] = shown(lambda: plate(f"{name}2", panel(300, 90, 24), 10, 5), 340, 130, has_patch=False)
    sprites["BookletLocked"] = shown(small_booklet("shade", "shade_light", "shade_dark", False), 120, 140, -10)

    def sticker():
        plate("cream", circle(76, steps=48), 6, 3, (10, 0, 0))
        controls.bag()
    # There is still a bag to be won.
    plates["StickerEmpty"] = shown(sticker, 170, 170, has_patch=False)
    write("Collection/BookletsAtlas", sprites, "Booklets on their shelf.")
    plates["Ring"] = shown(lambda: plate("milk", [circle(150, steps=64), circle(128, steps=64)], 6, 2), 320, 320, has_patch=False)
    write("Collection/TitlesAtlas", plates, "What stands behind the titles of booklets.")


if __name__ == "__main__":
    parts = {"cabinet": cabinet, "bag": bag, "booklet": booklet, "light": light, "pictures": pictures}
    wanted = sys.argv[sys.argv.index("--") + 1:] if "--" in sys.argv else []
    clear()
    for name, build in parts.items():
        if not wanted or name in wanted:
            build()
