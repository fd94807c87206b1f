"""Makes the title of the game, a train of letters: as a model that stands on the wall of the main menu, and as a picture for the
first screens. Then the booklets that lie on the menu's tables, the wick of the bomb, and the light on the wall.

Run:  nice blender -b --python-exit-code 1 -P content/menu/make.py
Needs the packages blender, fonts-dosis, python3-numpy and python3-pil.
"""
import math
import os
import sys

import bpy
import numpy
from mathutils import Matrix
from PIL import Image, ImageDraw

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path += [os.path.join(HERE, "../look"), os.path.join(HERE, "../atlases")]
from atlas import framed, with_patch, write  # noqa: E402
from kit import photograph, set_up  # noqa: E402
from templates import write as write_template  # noqa: E402
from shapes import PAINT, PALETTE, TRIM, box, clear, drum, finish, save, tube  # noqa: E402

RESOURCES = os.path.join(HERE, "../../resources")
MODELS, TEXTURES = f"{RESOURCES}/Models/Menu", f"{RESOURCES}/Textures"
FONT = "/usr/share/fonts/opentype/dosis/Dosis-ExtraBold.otf"
TITLE = "Railtots"
COLOURS = ("red", "blue", "yellow", "leaf", "orange", "red", "blue", "leaf")
# From right, up and ahead of a flat shape to x, y and z.
AHEAD = Matrix(((0, 0, 1, 0), (1, 0, 0, 0), (0, 1, 0, 0), (0, 0, 0, 1)))


def letter(text, colour, y, is_coarse, size=1.72):
    """Stands on its own little wagon and looks along +x."""
    data = bpy.data.curves.new("letter", "FONT")
    data.font = bpy.data.fonts.load(FONT, check_existing=True)
    data.body, data.align_x, data.size = text, "CENTER", 1.25 * size
    # The rounding grows outwards, so the outline makes room for it.
    data.extrude, data.bevel_depth, data.offset = 0.09 * size, 0.05 * size, -0.026 * size
    data.bevel_resolution, data.resolution_u = (2, 6) if is_coarse else (3, 10)
    shape = bpy.data.objects.new("letter", data)
    bpy.context.scene.collection.objects.link(shape)
    shape.matrix_world = Matrix.Translation((0, y, 0.274 * size)) @ AHEAD
    bpy.context.view_layer.update()
    mesh = bpy.data.meshes.new_from_object(shape.evaluated_get(bpy.context.evaluated_depsgraph_get()))
    solid = bpy.data.objects.new("letter", mesh)
    bpy.context.scene.collection.objects.link(solid)
    solid.matrix_world = shape.matrix_world
    bpy.data.objects.remove(shape)
    finish(solid, colour)

    width = (0.36 if text in "Iil" else 0.62) * size
    box("navy", (0.36 * size, width, 0.1 * size), (0, y, 0.2 * size), 0.04 * size, segments=2)
    for side in (-1, 1):
        # The far wheels are never seen.
        at = 0.2 * size, y + side * width * 0.32, 0.12 * size
        drum("navy", 0.12 * size, 0.07 * size, at, "X", 0.02 * size, sides=14)
        drum("yellow", 0.055 * size, 0.09 * size, at, "X", 0, sides=10)


def letters():
    """Each letter with its colour and its place in the train."""
    widths = [0.88 if c in "il" else 1.34 for c in TITLE]
    y = -sum(widths) / 2
    for text, width, colour in zip(TITLE, widths, COLOURS):
        yield text, colour, y + width / 2
        y += width


def ledge(width=13.6):
    """On the wall, with a track along it."""
    box("wood", (1.0, width, 0.22), (0, 0, -0.15), 0.09, segments=3)
    for side in (-1, 1):
        box("wood_dark", (0.6, 0.26, 0.36), (-0.1, side * width * 0.36, -0.38), 0.1)
        tube("rail", [(side * 0.3, -width / 2 + 0.2, 0), (side * 0.3, width / 2 - 0.2, 0)], 0.05)


def on_the_wall():
    """An engine pulls the letters."""
    engine, behind_engine = 2.5, 1.05
    train = [{"name": "Engine", "template": "Templates/Places/Engine", "position": [5.25, 0, 0],
              "angles": [0, 90, 0], "scale": [engine] * 3, "override": {
                  "./Body:MeshRenderer": {"m_Materials": ["Materials/Trains/ChuffoHero"], "m_CastsShadow": False}}}]
    for number, (text, colour, y) in enumerate(letters(), 1):
        letter(text, colour, 0, True)
        save(f"{MODELS}/Letter{number}.glb", stands=False)
        train.append({"name": f"Letter{number}", "position": [-y - behind_engine, 0, 0], "components": [
            {"type": "MeshRenderer", "m_Mesh": f"Models/Menu/Letter{number}", "m_Materials": ["Materials/Toys/Plain"], "m_CastsShadow": False}]})
    ledge()
    save(f"{MODELS}/Ledge.glb", stands=False)
    write_template("Prefabs/Menu/Title", {"children": [
        {"name": "Ledge", "components": [{"type": "MeshRenderer", "m_Mesh": "Models/Menu/Ledge", "m_Materials": ["Materials/Toys/Plain"], "m_CastsShadow": False}]},
        # The wall lies behind it.
        {"name": "Shade", "position": [0, -1.1, -0.5], "angles": [0, 180, 0], "scale": [14.6, 2.4, 1],
         "components": [{"type": "MeshRenderer", "m_Mesh": "Models/Shapes/Quad", "m_Materials": ["Materials/Menu/Shade"], "m_CastsShadow": False}]},
        *train]}, "The name of the game: a train of letters on a shelf. Made by content/menu/make.py.")


def wallpaper(size=128):
    """Broad soft stripes with a small star on every other one. It repeats to all sides."""
    image = Image.new("L", (size * 4, size * 4), 0)
    draw = ImageDraw.Draw(image)
    draw.rectangle((0, 0, size * 2 - 1, size * 4), 90)
    for at, light in (((1, 1), 200), ((3, 3), 110)):
        points = [(size * at[0] + r * math.sin(math.pi * i / 5), size * at[1] - r * math.cos(math.pi * i / 5)) for i, r in enumerate((44, 22) * 5)]
        draw.polygon(points, light)
    picture = Image.new("RGBA", (size, size), "white")
    picture.putalpha(image.resize((size, size), Image.LANCZOS))
    picture.save(f"{TEXTURES}/Menu/Wallpaper.png", optimize=True)
    write_template("Materials/Menu/Wallpaper", {"type": "Material", "m_Shader": "Shaders/Transparent/Diffuse", "m_Colours": [{"m_Name": "_Color", "m_Colour": "F2CF9EE0"}],
                                                "m_Textures": [{"m_Name": "_MainTex", "m_Texture": "Textures/Menu/Wallpaper", "m_Scale": [24, 3], "m_IsRepeated": True}]},
                   "The upper part of the room's wall. It goes with the tables.", "asset")


def shade(width=256, height=64):
    """What the shelf leaves in the dark, most of it right below. Lit things are seen from the front only, as the wall is."""
    y, x = numpy.mgrid[0:height, 0:width].astype(float)
    x, y = numpy.abs(x / (width - 1) * 2 - 1), y / (height - 1)
    sides = numpy.clip((1 - x) / 0.1, 0, 1)
    picture = numpy.full((height, width, 4), 255, numpy.uint8)
    picture[..., 3] = numpy.round(255 * sides * sides * (3 - 2 * sides) * (1 - y) ** 1.4 * numpy.clip(y / 0.04, 0, 1))
    Image.fromarray(picture).save(f"{TEXTURES}/Menu/Shade.png", optimize=True)
    write_template("Materials/Menu/Shade", {"type": "Material", "m_Shader": "Shaders/Transparent/Diffuse", "m_Colours": [{"m_Name": "_Color", "m_Colour": "B4763CB0"}],
                                            "m_Textures": [{"m_Name": "_MainTex", "m_Texture": "Textures/Menu/Shade"}]}, "Below the shelf on the room's wall.", "asset")


def logo():
    """The first screens show it flat."""
    def build():
        before = set(bpy.context.scene.objects)
        for text, colour, y in letters():
            letter(text, colour, y, False)
        # The photographer looks from the other side, at 95 units of the screen for one of ours.
        turn = Matrix.Scale(95, 4) @ Matrix.Rotation(math.pi, 4, "Z")
        for obj in set(bpy.context.scene.objects) - before:
            obj.matrix_world = turn @ obj.matrix_world
    set_up()
    picture = photograph(build, 1000, 300, (0, 100))
    write("Menu/TitleAtlas", {"Title": framed(with_patch(picture))}, "The name of the game.")


def wick(width=170, height=110, scale=3):
    """From the lower left on, the way that the flame goes in the menu's scene."""
    points = (0, 0), (60, 60), (110, -50), (170, 10)
    def at(t):
        weights = (1 - t) ** 3, 3 * t * (1 - t) ** 2, 3 * t * t * (1 - t), t ** 3
        x, y = (sum(w * p[axis] for w, p in zip(weights, points)) for axis in (0, 1))
        return x * scale, (height / 2 - y) * scale
    image = Image.new("RGBA", (width * scale, height * scale), (168, 106, 60, 0))
    draw = ImageDraw.Draw(image)
    for radius, paint in ((6 * scale, (142, 82, 48, 255)), (4.4 * scale, (217, 160, 102, 255))):
        for i in range(400):
            x, y = at(i / 399)
            draw.ellipse((x - radius, y - radius, x + radius, y + radius), fill=paint)
    for i in range(24):
        (x, y), radius = at((i + 0.5) / 24), 1.6 * scale
        draw.ellipse((x - radius, y - radius * 1.8, x + radius, y + radius * 1.8), fill=(185, 120, 63, 255))
    os.makedirs(f"{TEXTURES}/Menu", exist_ok=True)
    image.save(f"{TEXTURES}/Menu/Wick.png", optimize=True)


# What the wall takes on from each world, from left to right.
WORLDS = {"Country": ("DDF0C8", "B5DE8E"), "Winter": ("D0E8F5", "9ACBEB"), "Spooky": ("E5D6F5", "C3A6E6"), "Aqua": ("CFF1F0", "8FD9DA"),
          "Jurassic": ("FBDCC4", "EE9A6C"), "City": ("DAE2F0", "A9B8D8"), "Kingdom": ("FFE0EE", "FFB5D5"), "Coaster": ("FFE7C4", "F57F86")}


def wall_light(size=128):
    y, x = numpy.mgrid[0:size, 0:size] / (size - 1) * 2 - 1
    soft = numpy.clip(1 - numpy.hypot(x, y), 0, 1) ** 1.5
    picture = numpy.full((size, size, 4), 255, numpy.uint8)
    picture[..., 3] = numpy.round(soft * 255)
    Image.fromarray(picture).save(f"{TEXTURES}/Menu/WallLight.png", optimize=True)
    for name, colours in WORLDS.items():
        first, second = (numpy.array([int(c[i:i + 2], 16) for i in (0, 2, 4)]) for c in colours)
        ramp = [first + (second - first) * share for share in (0, 0.7, 1, 0.7)]
        Image.fromarray(numpy.round(ramp).astype(numpy.uint8)[None]).save(f"{TEXTURES}/NewColorRamps/Ramp_BG_{name}.png")


PALETTE["orange"] = "F7923B"
wick()
wall_light()
shade()
wallpaper()
clear()
on_the_wall()
logo()
