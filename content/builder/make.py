"""Makes what lies around and below a layout: the surface of the empty board with its dots, table, carpet and room, sky and sea,
and the colours that they wear in each world.

Run:  blender -b --python-exit-code 1 -P content/builder/make.py
"""
import math
import os
import sys

import bmesh
import bpy
import numpy
from mathutils import Vector

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.append(os.path.join(HERE, "../look"))
from meshes import write_mesh  # noqa: E402
from shapes import PAINT, PALETTE, TRIM, box, clear, corners, drum, finish, save, write_model  # noqa: E402

RESOURCES = os.path.join(HERE, "../../resources")
MODELS, TEXTURES = f"{RESOURCES}/Models", f"{RESOURCES}/Textures"

PALETTE.update({"wall": "FFE9C9", "wall_low": "FFE0B4", "skirting": "FFF7E8", "floor": "F5D4A6", "floor_dark": "F3CF9F"})

# Tiles from left to right and from near to far.
BOARDS = ((9, 6), (8, 5))

# Of each world: the empty board, and the two rings of the carpet.
WORLDS = {
    "Country": ("D3E79B", "B5DE8E", "DDF0C8"), "Winter": ("E3EEFB", "9ACBEB", "D0E8F5"), "Spooky": ("E6C6A2", "C3A6E6", "E5D6F5"),
    "Aqua": ("F9E6B4", "8FD9DA", "CFF1F0"), "Jurassic": ("F3CBA9", "EE9A6C", "FBDCC4"), "City": ("C6CFE2", "A9B8D8", "DAE2F0"),
    "Magical": ("C9F2DA", "FFB5D5", "FFE0EE"), "Coaster": ("CFC8EE", "F57F86", "FFE7C4"),
}
DOTS = "FFFDF6"


def colour(text):
    return [int(text[i:i + 2], 16) / 255 for i in (0, 2, 4)]


def picture(path, pixels):
    """Rows from the top, with red, green, blue and alpha from 0 to 1, as the screen takes them."""
    height, width, _ = pixels.shape
    image = bpy.data.images.new("picture", width, height, alpha=True)
    image.pixels.foreach_set(pixels[::-1].astype(numpy.float32).ravel())
    image.filepath_raw, image.file_format = f"{TEXTURES}/{path}.png", "PNG"
    os.makedirs(os.path.dirname(image.filepath_raw), exist_ok=True)
    image.save()
    bpy.data.images.remove(image)


# ---- Colours of the worlds ----
# Each model has up to four regions, by its texture coordinate: 0 keeps the colours of the model, 1 and 2 take the first and second
# colour of the ramp. "Regions" leads from the region to its place in a ramp.

def ramps():
    places = [(i + 0.5) / 4 for i in range(4)]
    encoded = [12.92 * p if p <= 0.0031308 else 1.055 * p ** (1 / 2.4) - 0.055 for p in places]
    picture("NewColorRamps/Regions", numpy.array([[[e, e, e, 1] for e in encoded]]))
    for name, (board, rim, middle) in WORLDS.items():
        for path, first, second in ((f"Ramp_Grid_{name}", board, DOTS), (f"CarpetColorRamps/Ramp_Carpet_{name}", rim, middle)):
            picture(f"NewColorRamps/{path}", numpy.array([[[*colour(c), 1] for c in ("FFFFFF", first, second, "FFFFFF")]]))


# ---- The empty board ----

def surface(columns, rows):
    """A flat field with dots where tiles meet. The second texture coordinates hide the dots."""
    corners, triangles = [], []

    def polygon(points, height, region):
        start = len(corners)
        corners.extend((x, height, z, region) for x, z in points)
        triangles.extend((start, start + i, start + i + 1) for i in range(1, len(points) - 1))

    half = columns / 2 + 0.03, rows / 2 + 0.03
    polygon([(-half[0], -half[1]), (half[0], -half[1]), (half[0], half[1]), (-half[0], half[1])], 0, 1)
    for i in range(columns * 4 + 1):
        for j in range(rows * 4 + 1):
            if i % 4 and j % 4:
                continue
            radius = 0.046 if i % 4 == j % 4 == 0 else 0.027
            middle = i / 4 - columns / 2, j / 4 - rows / 2
            polygon([(middle[0] + radius * math.cos(a), middle[1] + radius * math.sin(a)) for a in (math.tau * k / 8 for k in range(8))], 0.004, 2)

    table = numpy.zeros(len(corners), [("position", "<f4", 3), ("normal", "<f4", 3), ("uv", "<f4", 2), ("uv2", "<f4", 2)])
    # A model file is right-handed: its x looks the other way.
    table["position"] = [(-x, y, z) for x, y, z, _ in corners]
    table["normal"][:, 1] = 1
    table["uv"][:, 0] = [region for *_, region in corners]
    table["uv2"][:, 0] = 1
    write_mesh(f"{MODELS}/Board/Surface{columns}x{rows}.glb", table, triangles)


def frame(columns, rows):
    """The wooden tray in which the board lies."""
    box("wood", (rows + 0.46, columns + 0.46, 0.36), (0, 0, -0.25), 0.13, segments=5)
    save(f"{MODELS}/Board/Tray{columns}x{rows}.glb", stands=False)


# ---- Table and room ----

def leg(x, y, height):
    """Wears a sock in the colour of the carpet."""
    drum("wood", 0.26, height, (x, y, -0.3 - height / 2), bevel=0, top=0.34, sides=18)
    drum(PAINT, 0.29, 0.4, (x, y, -0.1 - height), bevel=0.07, sides=18)


def table(width=9.85, depth=6.85, height=1.2):
    for x in (-1, 1):
        for y in (-1, 1):
            leg(x * (depth / 2 - 0.55), y * (width / 2 - 0.55), height)
    box("wood_dark", (depth - 0.5, width - 0.5, 0.24), (0, 0, -0.42), 0.06)
    box("wood", (depth, width, 0.3), (0, 0, -0.25), 0.12, segments=5)
    save(f"{MODELS}/Places/Table.glb", stands=False)


def carpet(radius=6.2):
    """Soft rings with a scalloped rim."""
    rim = [(a, radius + 0.14 * abs(math.sin(a * 16)) ** 0.7) for a in (math.tau * i / 128 for i in range(128))]
    rings = [[(r * share * math.cos(a), r * share * math.sin(a), z) for a, r in rim] for share, z in ((0.985, 0), (1, 0.06), (0.985, 0.12), (0.9, 0.14))]
    count = len(rim)
    faces = [(i * count + j, i * count + (j + 1) % count, (i + 1) * count + (j + 1) % count, (i + 1) * count + j)
             for i in range(len(rings) - 1) for j in range(count)]
    data = bpy.data.meshes.new("cloth")
    data.from_pydata([point for ring in rings for point in ring], [], faces)
    cloth = bpy.data.objects.new("cloth", data)
    bpy.context.scene.collection.objects.link(cloth)
    finish(cloth, PAINT)
    drum("cream", radius * 0.9, 0.1, (0, 0, 0.11), bevel=0.03, sides=64)
    drum(TRIM, radius * 0.82, 0.1, (0, 0, 0.13), bevel=0.03, sides=64)
    save(f"{MODELS}/Places/Carpet.glb", stands=False)


def room():
    """A floor of wide boards around the origin, and four walls, open above. The name of the game hangs on the nearest."""
    for i in range(-15, 16):
        box("floor" if i % 2 else "floor_dark", (40, 1.985, 0.2), (-9.5, i * 2, -0.1), 0.015, segments=1)
    for turn, away, width in ((0, 10.5, 49), (1, 24, 40), (2, 25, 49), (3, 24, 40)):
        for name, thick, high, up, bevel in (("wall", 0.4, 16, 8, 0), ("wall_low", 0.1, 3.6, 1.8, 0), ("skirting", 0.22, 0.24, 3.6, 0.07),
                                             ("skirting", 0.3, 0.7, 0.35, 0.1)):
            side = box(name, (thick, width, high), (0, 0, 0), bevel, turn * math.pi / 2)
            at = away + (0.2 if name == "wall" else 0.02 - thick / 2)
            # Those on the left and on the right stand around the middle of the floor.
            side.location = ((at, 0, up), (-7.25, at, up), (-at, 0, up), (-7.25, -at, up))[turn]
            # The show flies around behind the walls, and looks through them.
            inside = bmesh.new()
            inside.from_mesh(side.data)
            bmesh.ops.delete(inside, geom=[face for face in inside.faces if face.normal.x > 0.5], context="FACES_ONLY")
            inside.to_mesh(side.data)
            inside.free()
    # All of it is light, so that tables and toys stand out, and all walls are lit like the first, down to the floor.
    positions, normals, colours, regions = corners()
    normals = [Vector((-math.hypot(normal.x, normal.y), 0, normal.z)) if place.z > -0.01 else normal for place, normal in zip(positions, normals)]
    regions = numpy.pad(numpy.array(regions, numpy.uint8), ((0, 0), (0, 2)))
    write_model(f"{MODELS}/Places/Room.glb", positions, normals, numpy.column_stack([colours, numpy.ones(len(colours))]), regions)
    clear()


# ---- Sky and sea ----

def clouds(height, width, seed, count):
    """How much cloud there is, and how far down in it one is."""
    dice = numpy.random.RandomState(seed)
    y, x = numpy.mgrid[0:height, 0:width].astype(float)
    cover, shade = numpy.zeros((height, width)), numpy.zeros((height, width))
    for _ in range(count):
        size, at, up = dice.uniform(0.03, 0.07) * height, dice.uniform(0, width), dice.uniform(0.68, 0.88) * height
        for puff in numpy.linspace(-1, 1, 7):
            r = size * (1.15 - 0.65 * abs(puff)) * dice.uniform(0.85, 1.15)
            across = (x - at - puff * size * 2.6 + width / 2) % width - width / 2
            inside = numpy.clip((r - numpy.hypot(across, (y - up + r * 0.5) * 1.15)) / 1.6 + 0.5, 0, 1) * (y < up)
            shade = numpy.where(inside > cover, numpy.clip((y - up + r) / r, 0, 1), shade)
            cover = numpy.maximum(cover, inside)
    return cover, shade


def sky_pictures(height=1024, width=4096):
    """From the zenith above to the horizon below."""
    down = numpy.linspace(0, 1, height)[:, None, None]
    cover, shade = clouds(height, width, 7, 20)
    day = numpy.array(colour("6FC3F2")) * (1 - down) ** 0.8 + numpy.array(colour("EAF7FD")) * (1 - (1 - down) ** 0.8)
    white = numpy.array(colour("FFFFFF")) * (1 - shade[..., None] * 0.45) + numpy.array(colour("CFE6F6")) * shade[..., None] * 0.45
    day = day + (white - day) * cover[..., None]
    night = numpy.array(colour("1F2C63")) * (1 - down) + numpy.array(colour("5A68B8")) * down + numpy.zeros((height, width, 3))
    dice = numpy.random.RandomState(3)
    y, x = numpy.mgrid[0:height, 0:width].astype(float)
    for _ in range(260):
        at, up, size = dice.uniform(0, width), dice.uniform(0.1, 0.92) * height, dice.uniform(0.8, 2.3)
        box_ = slice(max(int(up) - 6, 0), int(up) + 7), slice(max(int(at) - 6, 0), int(at) + 7)
        glow = numpy.clip(size - numpy.hypot(x[box_] - at, y[box_] - up), 0, 1)[..., None]
        night[box_] += (numpy.array(colour("FFF3C4")) - night[box_]) * glow
    dim = night + (numpy.array(colour("7D8AD0")) - night) * cover[..., None] * 0.55
    for name, pixels in (("Day", day), ("Night", dim)):
        picture(f"Sky/{name}", numpy.concatenate([pixels + numpy.zeros((height, width, 3)), numpy.ones((height, width, 1))], 2))


def sky_dome(radius=36, around=48, up=12, below=-6):
    """Seen from within, from a little below the horizon to the zenith. Its lowest colour goes on below the sea, which is clear far out."""
    positions, uvs, triangles = [], [], []
    for j in range(-1, up + 1):
        angle = math.radians(below + (90 - below) * j / up if j >= 0 else -89)
        for i in range(around + 1):
            turn = math.tau * i / around
            positions.append((-radius * math.cos(angle) * math.sin(turn), radius * math.sin(angle), radius * math.cos(angle) * math.cos(turn)))
            uvs.append((i / around, 1 - min(max(j, 0) / up, 0.998)))
    for j in range(up + 1):
        for i in range(around):
            a, b = j * (around + 1) + i, (j + 1) * (around + 1) + i
            triangles += [(a, a + 1, b), (a + 1, b + 1, b)]
    table = numpy.zeros(len(positions), [("position", "<f4", 3), ("normal", "<f4", 3), ("uv", "<f4", 2)])
    table["position"], table["uv"] = positions, uvs
    table["normal"] = -table["position"] / radius
    write_mesh(f"{MODELS}/Places/Sky.glb", table, triangles)


def sea(radius=36, around=48):
    """A disc that fades into the sky. Its pictures repeat every two tiles."""
    rings = (0, 1), (0.25, 1), (0.5, 0.86), (0.75, 0.6), (1, 0.25)
    points = [(radius * share * math.sin(math.tau * i / around), radius * share * math.cos(math.tau * i / around), strength)
              for share, strength in rings for i in range(around)]
    table = numpy.zeros(len(points), [("position", "<f4", 3), ("normal", "<f4", 3), ("uv", "<f4", 2), ("colour", "<f4", 4)])
    table["position"] = [(-x, 0, z) for x, z, _ in points]
    table["normal"][:, 1] = 1
    table["uv"] = [(x / 2, z / 2) for x, z, _ in points]
    table["colour"] = [(1, 1, 1, strength) for *_, strength in points]
    corners = [(j * around + i, j * around + (i + 1) % around) for j in range(len(rings) - 1) for i in range(around)]
    write_mesh(f"{MODELS}/Places/Sea.glb", table, [t for a, b in corners for t in ((a, b + around, a + around), (a, b, b + around))])


def quad():
    """One unit wide and high, to be seen along +z. Its pictures stand upright."""
    table = numpy.zeros(4, [("position", "<f4", 3), ("normal", "<f4", 3), ("uv", "<f4", 2)])
    table["position"] = [(0.5, -0.5, 0), (-0.5, -0.5, 0), (-0.5, 0.5, 0), (0.5, 0.5, 0)]
    table["normal"][:, 2] = -1
    table["uv"] = [(0, 1), (1, 1), (1, 0), (0, 0)]
    write_mesh(f"{MODELS}/Shapes/Quad.glb", table, [(0, 1, 2), (0, 2, 3)])


def foam(around=14):
    """A flat flake of one unit."""
    points = [(0.5 * math.sin(math.tau * i / around), 0.5 * math.cos(math.tau * i / around)) for i in range(around)]
    table = numpy.zeros(around, [("position", "<f4", 3), ("normal", "<f4", 3)])
    table["position"] = [(-x, 0, z) for x, z in points]
    table["normal"][:, 1] = 1
    write_mesh(f"{MODELS}/Places/Foam.glb", table, [(0, i + 1, i) for i in range(1, around - 1)])


def shore(columns, rows, wide=0.25):
    """The strip of sea around a board, from which foam comes."""
    inner = columns / 2 + 0.3, rows / 2 + 0.3
    outer = inner[0] + wide, inner[1] + wide
    sides = (-1, -1), (1, -1), (1, 1), (-1, 1)
    points = [(x * size[0], y * size[1]) for size in (inner, outer) for x, y in sides]
    table = numpy.zeros(8, [("position", "<f4", 3), ("normal", "<f4", 3)])
    table["position"] = [(-x, 0, z) for x, z in points]
    table["normal"][:, 1] = 1
    faces = [triangle for i in range(4) for triangle in ((i, 4 + i, (i + 1) % 4), ((i + 1) % 4, 4 + i, 4 + (i + 1) % 4))]
    write_mesh(f"{MODELS}/Places/Shore{columns}x{rows}.glb", table, faces)


def sea_pictures(size=256):
    y, x = numpy.mgrid[0:size, 0:size] / size
    waves = numpy.zeros((size, size))
    for at, up, length in ((0.2, 0.2, 0.14), (0.72, 0.4, 0.11), (0.4, 0.62, 0.09), (0.85, 0.85, 0.1)):
        across = (x - at + 0.5) % 1 - 0.5
        height = (y - up - 0.018 * numpy.cos(across / length * math.pi * 2) + 0.5) % 1 - 0.5
        thick = 0.011 * numpy.clip(1 - (across / length) ** 2, 0, 1) ** 0.5
        waves = numpy.maximum(waves, numpy.clip((thick - abs(height)) * size * 0.8 + 0.5, 0, 1) * (thick > 0))
    shine = numpy.zeros((size, size))
    dice = numpy.random.RandomState(5)
    for _ in range(26):
        at, up, r = dice.rand(), dice.rand(), dice.uniform(0.004, 0.012)
        away = numpy.hypot((x - at + 0.5) % 1 - 0.5, ((y - up + 0.5) % 1 - 0.5) * 2.2)
        shine = numpy.maximum(shine, numpy.clip((r - away) * size * 0.8 + 0.5, 0, 1))
    for name, alpha in (("Waves", waves), ("Glitter", shine)):
        picture(f"Sky/{name}", numpy.dstack([numpy.ones((size, size, 3)), alpha]))


def edge_pictures(size=64):
    """The glow at the edges of the screen, strongest at the top of the picture; and that of a corner."""
    down = numpy.linspace(1, 0, size)
    smooth = down ** 2.2 * 0.85
    picture("Hints/ScreenEdge", numpy.dstack([numpy.ones((size, 4, 3)), numpy.repeat(smooth[:, None], 4, 1)]))


ramps()
sky_pictures()
sea_pictures()
edge_pictures()
for size in BOARDS:
    surface(*size)
    shore(*size)
quad()
foam()
sky_dome()
sea()
clear()
for size in BOARDS:
    frame(*size)
table()
carpet()
room()
