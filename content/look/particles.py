"""What flies: steam, dust, sparks, snow, leaves, confetti. Small solid things, as from the same box as the toys, and some light.

Each row of EFFECTS is a template in resources/Prefabs; its words are the fields of the particle system. An effect of several
layers has the others below it. Things shrink to nothing at their end, light fades.

Run:  blender -b --python-exit-code 1 -P content/look/particles.py
"""
import math
import os
import sys

import numpy
from PIL import Image

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.append(HERE)
import bpy  # noqa: E402
from parts import PALETTE, ball, bent, box, egg, heart, sawn, solid, star, taper, turned  # noqa: E402
from shapes import clear, save  # noqa: E402
from templates import write  # noqa: E402

RESOURCES = os.path.join(HERE, "../../resources")


# Shapes, white and about one unit large; the particle brings colour and size.

def puff():
    for x, y, z, r in ((0, 0, 0, 0.4), (0.22, 0.1, -0.08, 0.27), (-0.2, 0.16, 0.05, 0.28), (0.02, -0.24, 0.04, 0.27), (0.04, 0.06, 0.24, 0.24)):
        ball("foam", r, (x, y, z), sides=8)


def drop():
    turned("foam", [(0, -0.3), (0.22, -0.2), (0.26, 0), (0.14, 0.24), (0, 0.5)], sides=8, rounding=0)


def leaf():
    sawn("foam", [(0, -0.5), (0.26, -0.1), (0.2, 0.22), (0, 0.5), (-0.2, 0.22), (-0.26, -0.1)], 0.08, bevel=0, rounding=0)


def chip():
    box("foam", (0.1, 0.6, 0.9), (0, 0, 0), 0)


def starlet():
    sawn("foam", star(5, 0.5, 0.52), 0.2, bevel=0.03, rounding=0)


def flake():
    for k in range(3):
        box("foam", (0.12, 0.16, 1), (0, 0, 0), 0).rotation_euler = (k * math.pi / 3, 0, 0)


def blade():
    bent("foam", [(0, 0, -0.5), (0, 0.08, 0), (0, 0.3, 0.45)], (0.11, 0.1, 0.02), sides=4, steps=1)


def pebble():
    taper("foam", (0.8, 0.7, 0.6), (0, 0, -0.3), 0.65, 0)


def bead():
    ball("foam", 0.5, (0, 0, 0), sides=8)


def love():
    sawn("foam", heart(0.5), 0.25, bevel=0.04, rounding=0.05)


def note():
    egg("foam", (0.24, 0.12, 0.17), (-0.14, 0, -0.32), 8)
    box("foam", (0.08, 0.1, 0.8), (0.05, 0, 0.08), 0)
    bent("foam", [(0.05, 0, 0.46), (0.2, 0, 0.3), (0.28, 0, 0.08)], (0.07, 0.06, 0.03), sides=4, steps=1)


def streak():
    egg("foam", (0.5, 0.06, 0.06), (0, 0, 0), 6)


def sky():
    """From which weather falls: a square of a tile."""
    solid("foam", [(-0.5, -0.5, 0), (0.5, -0.5, 0), (0.5, 0.5, 0), (-0.5, 0.5, 0)], [[3, 2, 1, 0]], (0, 0, 0), outwards=False)


SHAPES = {"Sky": sky, "Puff": puff, "Drop": drop, "Leaf": leaf, "Chip": chip, "Star": starlet, "Flake": flake, "Blade": blade, "Pebble": pebble,
          "Bead": bead, "Heart": love, "Note": note, "Streak": streak}


# Light, on black: it is added to what is behind it.

def light(path, shape, size=64):
    x, y = numpy.meshgrid(*[(numpy.arange(size) + 0.5) / size * 2 - 1] * 2)
    bright = numpy.clip(shape(x, y, numpy.hypot(x, y)), 0, 1)
    os.makedirs(os.path.dirname(path), exist_ok=True)
    Image.fromarray(numpy.round(bright[..., None].repeat(3, 2) * 255).astype(numpy.uint8)).save(path, optimize=True)


LIGHTS = {
    # Four rays around a bright middle.
    "Glint": lambda x, y, r: numpy.clip(1 - r, 0, 1) ** 2 * (0.045 / (numpy.abs(x * y) ** 0.75 + 0.03) + numpy.exp(-r * r * 22)),
    "Ring": lambda x, y, r: numpy.exp(-((r - 0.8) / 0.085) ** 2),
    "Glow": lambda x, y, r: numpy.clip(1 - r, 0, 1) ** 2,
}


PALETTE["foam"] = "FFFFFF"


# What stays on an engine for a while after a crash wall: spots that fit together at all four edges of their picture.

def decal(path, colours, count, size, seed, pixels=128):
    dice = numpy.random.RandomState(seed)
    y, x = numpy.mgrid[0:pixels, 0:pixels] / pixels
    picture = numpy.zeros((pixels, pixels, 4))
    for number in range(count):
        at, radius, turn = dice.rand(2), size * dice.uniform(0.5, 1), dice.uniform(0, 6)
        dx, dy = [(a - b + 0.5) % 1 - 0.5 for a, b in zip((x, y), at)]
        edge = radius * (1 + 0.2 * numpy.cos(5 * numpy.arctan2(dy, dx) + turn)) - numpy.hypot(dx, dy)
        cover = numpy.clip(edge * pixels / 2 + 0.5, 0, 1)[..., None]
        text = PALETTE[colours[number % len(colours)]]
        spot = numpy.array([int(text[i:i + 2], 16) for i in (0, 2, 4)] + [255.0])
        picture = picture * (1 - cover) + spot * cover
    # Where nothing covers, the colour of a neighbour does no harm.
    picture[..., :3] /= numpy.maximum(picture[..., 3:] / 255, 1 / 255)
    os.makedirs(os.path.dirname(path), exist_ok=True)
    Image.fromarray(numpy.clip(numpy.round(picture), 0, 255).astype(numpy.uint8)).save(path, optimize=True)


DECALS = {
    "Paint": (("red", "yellow", "blue", "leaf", "pumpkin"), 13, 0.17), "Flour": (("foam", "cream"), 22, 0.16), "Snow": (("foam", "snow"), 12, 0.13),
    "Drops": (("ice", "pond"), 14, 0.07), "Spores": (("blossom", "gold", "dream"), 18, 0.07),
}


# Effects.

def things(shape, colours, size, life, speed, **more):
    """Solid bits that turn as they fly, in the colours of the box."""
    palette = [PALETTE.get(name, name) for name in colours.split()]
    looks = {"m_Colour": palette[0]} if len(palette) == 1 else {"m_Palette": palette}
    turning = {} if shape in ("Puff", "Bead") else {"m_AnglesTo": [360, 360, 360], "m_SpinFrom": [-200] * 3, "m_SpinTo": [200] * 3}
    # Water and snow let light through: in the shade of plastic they would be stones.
    material = "Effects/Water" if shape in ("Drop", "Flake") else "Toys/Plain"
    return {"m_Shape": "Models/Particles/" + shape, "m_Materials": ["Materials/" + material], "m_CastsShadow": False, **looks, "m_Size": size,
            "m_Lifetime": life, "m_Speed": speed, "m_Growth": 0, "m_Emitter": "FOUNTAIN", **turning, **more}


def shine(picture, colours, size, life, speed=0, **more):
    """Light that comes and goes."""
    palette = [PALETTE.get(name, name) for name in colours.split()]
    looks = {"m_Colour": palette[0]} if len(palette) == 1 else {"m_Palette": palette}
    return {"m_Texture": "Textures/Particles/" + picture, "m_Materials": ["Materials/Effects/Light"], "m_CastsShadow": False, **looks,
            "m_Size": size, "m_Lifetime": life, "m_Speed": speed, "m_Colours": [[0, "000000"], [0.25, "FFFFFF"], [1, "000000"]], **more}


def burst(count, **more):
    """All at once, and once."""
    return {"m_Rate": 0, "m_Bursts": [{"m_Count": count}], "m_PlaysAtOnce": False, **more}


def stream(rate, **more):
    """As long as it is switched on."""
    return {"m_Rate": rate, "m_IsLooping": True, **more}


def waits(**more):
    """Until somebody plays it."""
    return {"m_PlaysAtOnce": False, **more}


ALL = {"m_Emitter": "SPHERE"}
FLAT = {"m_Emitter": "DISC"}
JOY = "red yellow blue leaf blossom pumpkin"

EFFECTS = {
    # Everywhere in the game.
    "VFX/Dust": [things("Puff", "cream", [0.1, 0.17], [0.35, 0.55], [0.7, 1.1], **burst(8), **ALL, m_Radius=0.3, m_Drag=4, m_Gravity=-0.3)],
    "VFX/Sparkles": [shine("Glint", "yellow cream white", [0.12, 0.26], [0.5, 0.9], 0.1, **stream(9, **waits()), **ALL, m_Radius=0.35)],
    "VFX/Splash": [things("Drop", "pond white lagoon", [0.07, 0.13], [0.5, 0.8], [1.5, 2.6], **burst(22), m_Angle=38, m_Radius=0.2, m_Gravity=6)],
    "VFX/Stars": [things("Star", "yellow gold cream", [0.09, 0.16], [0.6, 1.0], [1.2, 2.0], **burst(12), **ALL, m_Radius=0.12, m_Gravity=1.5, m_Drag=1)],
    "VFX/Hearts": [things("Heart", "candy berry blossom", [0.08, 0.14], [0.9, 1.3], [0.5, 0.9], **burst(7), m_Angle=30, m_Radius=0.1, m_Drag=1)],
    "VFX/OverLimitEffect": [things("Puff", "white cream", [0.12, 0.2], [0.4, 0.7], [0.7, 1.3], **burst(12), **ALL, m_Radius=0.12, m_Drag=3),
                            things("Star", "yellow coral", [0.08, 0.12], [0.5, 0.8], [1, 1.8], **burst(6), **ALL, m_Gravity=2)],
    "VFX/Fireworks": [things("Bead", "cherry lemon mint candy glass", [0.07, 0.11], [0.9, 1.5], [1.4, 1.9], **burst(46), **ALL, m_Radius=0.05,
                             m_Gravity=0.9, m_Drag=1.1),
                      shine("Glow", "lemon candy mint", 2.2, 0.5, 0, **burst(1))],
    "Blueprint/GridObjectPlacementPayoff": [
        things("Star", "yellow gold white", [0.1, 0.17], [0.5, 0.9], [1.2, 2.1], **burst(14), m_AnglesFrom=[0, 0, 0], m_Angle=70, m_Gravity=3.5),
        shine("Ring", "yellow", 0.5, 0.4, 0, **burst(1), m_Growth=3)],

    # What trains throw up.
    "VFX/Train/Boost": [things("Star", "yellow taxi white", [0.05, 0.09], [0.3, 0.5], [0.8, 1.4], **stream(26), m_Angle=16, m_Radius=0.1),
                        things("Streak", "white cream", [0.14, 0.24], [0.18, 0.3], [1.2, 1.8], **stream(22), m_Angle=4, m_Radius=0.2,
                               m_AnglesTo=[0, 90, 0], m_AnglesFrom=[0, 90, 0], m_SpinFrom=[0, 0, 0], m_SpinTo=[0, 0, 0])],
    "VFX/Train/SkidSparks": [things("Streak", "yellow cream pumpkin", [0.06, 0.11], [0.2, 0.4], [1.2, 2.2], **stream(42), m_Angle=26, m_Radius=0.02,
                                    m_Gravity=5)],
    "VFX/Train/LandingSparks": [things("Streak", "yellow cream", [0.07, 0.12], [0.25, 0.4], [1.3, 2.2], **burst(14, m_PlaysAtOnce=True), m_Angle=45,
                                       m_Radius=0.04, m_Gravity=5)],
    "VFX/Train/Snow": [things("Bead", "white snow ice", [0.04, 0.08], [0.35, 0.6], [1.0, 1.8], **stream(34), m_Angle=30, m_Radius=0.03, m_Gravity=4, m_Materials=["Materials/Effects/Water"])],
    "VFX/Train/Water": [things("Drop", "lagoon pond white", [0.05, 0.1], [0.35, 0.6], [1.1, 2.0], **stream(34), m_Angle=28, m_Radius=0.03, m_Gravity=5)],
    "VFX/Train/Whistle": [things("Puff", "foam white", [0.1, 0.17], [0.5, 0.8], [1.4, 2.0], m_Duration=0.7, m_Rate=24, m_PlaysAtOnce=False, m_Angle=9,
                                 m_Radius=0.02, m_Growth=0.3, m_Drag=2)],
    "VFX/Train/WhistleMoving": [things("Puff", "foam white", [0.08, 0.13], [0.6, 1.0], [0.8, 1.2], m_Duration=0.7, m_Rate=32, m_PlaysAtOnce=False, m_Angle=12,
                                       m_Radius=0.02, m_Growth=0.3, m_Drag=1.5)],
    "VFX/Train/Notes": [things("Note", "red yellow blue leaf", [0.14, 0.2], [1.1, 1.5], [0.6, 0.9], m_Duration=0.6, m_Rate=7, m_PlaysAtOnce=False, m_Angle=32,
                               m_Radius=0.06, m_Drag=0.8, m_AnglesFrom=[0, -50, -15], m_AnglesTo=[0, 50, 15], m_SpinFrom=[0, -60, -25], m_SpinTo=[0, 60, 25])],
    "VFX/Train/Crash": [things("Puff", "cream white", [0.12, 0.2], [0.4, 0.7], [0.8, 1.4], **burst(9, m_PlaysAtOnce=True), **ALL, m_Radius=0.2, m_Drag=3),
                        things("Star", "yellow coral glass", [0.09, 0.15], [0.7, 1.1], [1.3, 2.2], **burst(9, m_PlaysAtOnce=True), **ALL, m_Gravity=3)],
    "VFX/Train/FaceCollision": [things("Star", "yellow white", [0.08, 0.14], [0.5, 0.8], [0.9, 1.5], **burst(7, m_PlaysAtOnce=True), m_Angle=70, m_Gravity=2)],
    "VFX/Train/Appear": [things("Puff", "white foam", [0.1, 0.18], [0.35, 0.55], [0.6, 1.2], **burst(10, m_PlaysAtOnce=True), **ALL, m_Radius=0.2, m_Drag=3)],
    "VFX/Train/Disappear": [things("Puff", "white stone", [0.12, 0.2], [0.4, 0.7], [0.5, 1.0], **burst(12, m_PlaysAtOnce=True), **ALL, m_Radius=0.15, m_Drag=2),
                            shine("Glint", "yellow white", [0.15, 0.3], [0.4, 0.8], 0.3, **burst(6, m_PlaysAtOnce=True), **ALL, m_Radius=0.2)],
    "VFX/Train/CleanSparkles": [shine("Glint", "white cream pond", [0.16, 0.32], [0.4, 0.9], 0.1, m_Duration=2.5, m_Rate=11, **ALL, m_Radius=0.3),
                                things("Bead", "white foam", [0.03, 0.06], [0.6, 1.0], [0.2, 0.5], m_Duration=2, m_Rate=9, **ALL, m_Radius=0.25, m_Gravity=-0.4)],
    "VFX/Train/Lightning": [shine("Glint", "yellow glass white", [0.2, 0.42], [0.12, 0.25], 0.3, **stream(26), **ALL, m_Radius=0.28),
                            things("Streak", "lemon white", [0.08, 0.14], [0.15, 0.25], [1.2, 2.4], **stream(22), **ALL, m_Radius=0.2)],
    "VFX/Train/Warpspace": [shine("Glow", "dream dusk blossom", [0.3, 0.5], [0.4, 0.7], 0.1, **stream(14), **ALL, m_Radius=0.2),
                            things("Star", "gold white blossom", [0.05, 0.1], [0.5, 0.8], [0.2, 0.5], **stream(22), **ALL, m_Radius=0.2)],
    "VFX/Train/WarpspaceTrails": [things("Star", "gold dream blossom white", [0.05, 0.1], [0.5, 0.9], [0.1, 0.4], **stream(26), **ALL, m_Radius=0.16)],

    # What bursts, and what stations and pieces do.
    "VFX/Piece/Foam": [things("Bead", "foam white pond", [0.06, 0.14], [0.6, 1.1], [0.8, 1.7], **burst(36), **ALL, m_Radius=0.25, m_Drag=1.5, m_Gravity=-0.2)],
    "VFX/Piece/Paint": [things("Drop", "red yellow blue leaf pumpkin", [0.08, 0.16], [0.5, 0.8], [1.4, 2.6], **burst(36), **ALL, m_Radius=0.2, m_Gravity=5)],
    "VFX/Piece/Flour": [things("Puff", "white cream", [0.16, 0.28], [0.6, 1.1], [0.8, 1.6], **burst(18), **ALL, m_Radius=0.2, m_Drag=2.5)],
    "VFX/Piece/Ice": [things("Pebble", "ice snow frost white", [0.05, 0.11], [0.5, 0.9], [1.3, 2.5], **burst(30), **ALL, m_Radius=0.25, m_Gravity=5)],
    "VFX/Piece/Leaves": [things("Leaf", "pumpkin yellow red", [0.1, 0.17], [0.9, 1.6], [1.0, 2.2], **burst(34), **ALL, m_Radius=0.25, m_Gravity=1.4, m_Drag=1.6)],
    "VFX/Piece/Drops": [things("Drop", "lagoon pond white", [0.07, 0.14], [0.5, 0.9], [1.4, 2.7], **burst(38), **ALL, m_Radius=0.25, m_Gravity=6)],
    "VFX/Piece/Blocks": [things("Pebble", "hide bone serpent", [0.05, 0.1], [0.5, 0.9], [1.2, 2.2], **burst(18), **ALL, m_Radius=0.25, m_Gravity=5),
                         things("Puff", "cream", [0.12, 0.2], [0.4, 0.7], [0.6, 1.1], **burst(6), **ALL, m_Radius=0.25, m_Drag=3)],
    "VFX/Piece/Parcels": [things("Chip", "planks cream taxi candy", [0.05, 0.1], [0.8, 1.4], [1.2, 2.4], **burst(26), **ALL, m_Radius=0.25, m_Gravity=2, m_Drag=1)],
    "VFX/Piece/Spores": [things("Bead", "blossom white dream gold", [0.05, 0.1], [0.9, 1.5], [0.7, 1.5], **burst(34), **ALL, m_Radius=0.25, m_Drag=1.4, m_Gravity=-0.2)],
    "VFX/Piece/NewWagon": [things("Star", "yellow white blue", [0.08, 0.14], [0.5, 0.9], [0.9, 1.6], **burst(10), m_Angle=60, m_Gravity=2.5),
                           things("Puff", "white", [0.1, 0.17], [0.35, 0.55], [0.5, 0.9], **burst(7), **ALL, m_Radius=0.15, m_Drag=3)],
    "VFX/Piece/Transformation": [things("Star", "taxi red white", [0.1, 0.16], [0.6, 1.0], [1.0, 1.9], **burst(16), **ALL, m_Radius=0.2, m_Gravity=1.5),
                                 shine("Ring", "taxi", 0.6, 0.45, 0, **burst(1), m_Growth=3)],
    "VFX/Piece/WarpGate": [shine("Ring", "dream blossom gold", [0.5, 0.8], [0.4, 0.6], 0, **burst(3), m_Growth=2),
                           things("Star", "gold blossom white", [0.07, 0.12], [0.5, 0.9], [0.8, 1.6], **burst(16), **ALL, m_Radius=0.2)],
    "VFX/Piece/Fire": [things("Puff", "pumpkin cherry lemon", [0.08, 0.15], [0.4, 0.7], [0.5, 0.9], **stream(26), m_Radius=0.55, m_Angle=4, m_Gravity=-1)],
    "VFX/Piece/VolcanoSmoke": [things("Puff", "crust stone", [0.2, 0.36], [1.2, 1.9], [0.6, 1.0], **stream(9, **waits()), m_Angle=14, m_Radius=0.12, m_Gravity=-0.3)],
    "VFX/Piece/VolcanoEruption": [things("Bead", "lava yellow pumpkin", [0.1, 0.2], [0.9, 1.5], [2.4, 4.0], **stream(32, **waits()), m_Angle=26, m_Radius=0.1, m_Gravity=5),
                                  things("Puff", "lava crust", [0.2, 0.34], [0.8, 1.3], [0.9, 1.6], **stream(9, **waits()), m_Angle=18, m_Radius=0.1)],
    "VFX/Piece/GeyserMist": [things("Puff", "foam white", [0.1, 0.18], [0.8, 1.3], [0.3, 0.6], **stream(6, **waits()), m_Angle=15, m_Radius=0.1, m_Gravity=-0.2)],
    "VFX/Piece/GeyserEruption": [things("Drop", "lagoon pond white", [0.1, 0.2], [0.8, 1.2], [3.0, 4.6], **stream(60, **waits()), m_Angle=9, m_Radius=0.08, m_Gravity=6),
                                 things("Puff", "white foam", [0.16, 0.28], [0.6, 1.0], [1.4, 2.4], **stream(12, **waits()), m_Angle=12, m_Radius=0.1)],
    "VFX/Piece/CauldronBubbles": [things("Bead", "ooze swamp", [0.05, 0.11], [0.6, 1.1], [0.25, 0.5], **stream(7, **waits()), m_Radius=0.14, m_Angle=10)],
    "VFX/Piece/ChimneySmoke": [things("Puff", "white stone", [0.08, 0.15], [1.2, 1.8], [0.25, 0.45], **stream(3), m_Angle=10, m_Radius=0.02, m_Growth=0.3)],

    # Gears.
    "VFX/Gear/Idle": [shine("Glint", "yellow white", [0.12, 0.24], [0.5, 0.9], 0, **stream(5, **waits()), **ALL, m_Radius=0.34)],
    "VFX/Gear/Smoke": [things("Puff", "white cream", [0.09, 0.16], [0.35, 0.6], [0.7, 1.2], **burst(9), **ALL, m_Radius=0.25, m_Drag=4)],
    "VFX/Gear/Burst": [things("Star", "yellow gold white", [0.1, 0.17], [0.6, 1.0], [1.4, 2.4], **burst(18), **ALL, m_Radius=0.15, m_Gravity=2, m_Drag=1),
                       shine("Ring", "yellow", 0.6, 0.4, 0, **burst(1), m_Growth=3)],
}


# The brush that paints a ground throws up what it is made of. Sizes are those of the board; the brush stays in motion.
BRUSHES = {
    "Water": ("Drop", "pond white"), "GreenGrass": ("Blade", "grass leaf_light"), "LongGrass": ("Blade", "leaf thicket"), "WhiteSnow": ("Bead", "white snow"),
    "Ice": ("Pebble", "ice white"), "DeadLeaves": ("Leaf", "pumpkin yellow fall"), "GreenSwamp": ("Bead", "swamp ooze"), "Wasteland": ("Pebble", "clay hide"),
    "Lava": ("Bead", "lava yellow"), "CobbleStone": ("Pebble", "cobble joint"), "Asphalt": ("Pebble", "asphalt pebble"), "Sand": ("Bead", "sand dune"),
    "BeachWater": ("Drop", "lagoon white"), "FantasyGrass": ("Star", "meadow blossom gold"), "MagicalWater": ("Star", "dream white"),
    "ConfettiAsphalt": ("Chip", JOY), "Boardwalk": ("Chip", "planks wood plank"),
}
for ground, (shape, colours) in BRUSHES.items():
    EFFECTS[f"GridPainter/{ground}Particles"] = [things(shape, colours, [0.07, 0.13], [0.4, 0.7], [1.0, 1.9], **stream(34, **waits()), m_Angle=42,
                                                        m_Radius=0.22, m_Gravity=4.5)]

# Weather falls from 3 above each tile that asks for it, or rises from it. Speed times lifetime is the way. It goes along when the layout slides by.
WEATHER = {
    "Snow": things("Flake", "FFFFFF", [0.05, 0.09], 4.3, 0.7, m_Growth=0.7), "Bubble": things("Bead", "shallow white lagoon", [0.05, 0.11], 2.5, 1.2),
    "Wasteland": things("Bead", "clay hide", [0.03, 0.05], 2.5, 1.2, m_Growth=0.5), "Lava": things("Bead", "lava yellow", [0.03, 0.07], 3, 1, m_Growth=0.4),
    "Confetti": things("Chip", JOY, [0.05, 0.08], 3, 1, m_Growth=0.8), "DeadLeaves": things("Leaf", "pumpkin yellow red", [0.09, 0.14], 3.75, 0.8, m_Growth=0.8),
    "GreenSwamp": things("Bead", "ooze swamp", [0.04, 0.08], 3, 1), "BeachWater": things("Drop", "lagoon white", [0.05, 0.08], 2, 1.5),
    "Clover": things("Leaf", "leaf grass", [0.06, 0.09], 3.75, 0.8, m_Growth=0.8), "Fantasy": things("Star", "gold blossom white", [0.05, 0.09], 3.75, 0.8, m_Growth=0.4),
    "Coaster": things("Bead", "cherry lemon mint candy", [0.06, 0.1], 3, 1, m_Growth=0.8),
}
for kind, looks in WEATHER.items():
    EFFECTS[f"Weather/Particles/{kind}"] = [{**looks, **stream(10, **waits()), "m_Emitter": "MESH", "m_IsInWorld": False}]

# On the icons of grounds in the tray, where a tile is 150 wide, it is tossed up as in a shaken snow globe.
IN_TRAY = {"Snow": ("Flake", "FFFFFF", 22), "Ice": ("Star", "white ice", 8), "Lava": ("Bead", "lava yellow", 12), "BeachWater": ("Drop", "lagoon white", 14),
           "DeadLeaves": ("Leaf", "pumpkin yellow red", 12), "GreenSwamp": ("Bead", "ooze swamp", 10), "FantasyGrass": ("Star", "gold blossom white", 10),
           "ConfettiAsphalt": ("Chip", JOY, 18)}
for name, (shape, colours, rate) in IN_TRAY.items():
    EFFECTS[f"BuilderTrayWeathers/{name}InTray"] = [things(shape, colours, [5, 9], [1.2, 1.5], [40, 70], **stream(rate), m_Angle=25, m_Radius=52, m_IsInWorld=False,
                                                          m_Gravity=82)]


# On the board they are seen from far away; the whistle only by the driver.
BOLD, NEAR = 1.5, ("VFX/Train/Whistle", "VFX/Train/Notes")
for name, layers in EFFECTS.items():
    if name.startswith(("VFX/", "GridPainter/", "Blueprint/")) and not name.startswith(NEAR):
        for layer in layers:
            size = layer["m_Size"]
            layer["m_Size"] = [round(one * BOLD, 3) for one in size] if isinstance(size, list) else round(size * BOLD, 3)


# What bursts on the track never hides the engine from its driver.
for name, layers in EFFECTS.items():
    if name.startswith("VFX/Piece/"):
        for layer in layers:
            if layer["m_Materials"] == ["Materials/Toys/Plain"]:
                layer["m_Materials"] = ["Materials/Toys/Wall"]


def template(layers):
    systems = [{"components": [{"type": "ParticleSystem", **layer}]} for layer in layers]
    if len(systems) > 1:
        systems[0]["children"] = [{"name": f"Layer{number}", **system} for number, system in enumerate(systems[1:], 2)]
    return systems[0]


if __name__ == "__main__":
    clear()
    for name, build in SHAPES.items():
        build()
        save(f"{RESOURCES}/Models/Particles/{name}.glb", reach=0.3, stands=False)
    for name, shape in LIGHTS.items():
        light(f"{RESOURCES}/Textures/Particles/{name}.png", shape)
    for number, (name, looks) in enumerate(DECALS.items()):
        decal(f"{RESOURCES}/Textures/Decals/{name}.png", *looks, seed=number)
    for name, layers in EFFECTS.items():
        write("Prefabs/" + name, template(layers))
