"""The grounds that a child paints: a tile each, in one colour, with a few marks. The child sees +x far away and +y at the left.

Every second tile is a little darker, by its place on the board. What stands up from a tile stays in its corners, because
track lies across the rest; what lies flat may lie anywhere. Liquids lie a little lower, and their shine is a model of its
own that moves.

Run:  blender -b --python-exit-code 1 -P content/look/grounds.py
"""
import math
import os
import sys

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.append(HERE)
from parts import PALETTE, ball, bent, box, drum, egg, sawn, star  # noqa: E402
from shapes import LAMP, PAINT, clear, save  # noqa: E402

LOW = -0.045


def tile(top=0.0):
    """Overlaps its neighbours by a hair: through a gap the sea would shine. Their round edges make the joint."""
    box(PAINT, (1.002, 1.002, 0.16 + top), (0, 0, top / 2 - 0.08), 0.035)


def flat(colour, outline, at, turn=0.0, high=0.012, rounding=0.03):
    """Lies on the ground like a piece of felt."""
    x, y, z = (*at, 0)[:3]
    sawn(colour, outline, high, (x, y, z + high / 2 - 0.002), "Z", bevel=0, rounding=rounding, turn=math.radians(turn))


def tuft(colour, at, high=0.1, thick=0.035):
    for k, (x, y) in enumerate(((0, 0), (0.01, 0.065), (-0.05, 0.03))):
        drum(colour, thick, high * (1, 0.75, 0.85)[k], (at[0] + x, at[1] + y, high * 0.4), bevel=0, top=0, sides=6)


def wave(colour, at, length=0.27, thick=0.02):
    """Two soft humps."""
    x, y = at
    points = [(x + 0.035 * abs(math.sin(math.pi * k / 3)), y + length * (k / 6 - 0.5), LOW) for k in range(7)]
    bent(colour, points, thick, sides=5, steps=1, flat=0.6)


def short_green_grass():
    tile()
    tuft("grass_dark", (0.35, 0.33), 0.12, 0.042)
    tuft("grass_dark", (-0.36, -0.38), 0.1, 0.038)


def long_dark_grass():
    tile()
    for at in ((0.37, 0.34), (0.34, -0.37), (-0.35, 0.36), (-0.36, -0.37)):
        tuft("grass", at, 0.19, 0.042)


def water():
    tile(LOW)


def water_shine(colour="white"):
    wave(colour, (0.26, 0.2))
    wave(colour, (-0.02, -0.2))
    wave(colour, (-0.3, 0.16))


def white_snow():
    tile()
    for x, y, r in ((0.34, 0.33, 0.14), (-0.35, -0.35, 0.12), (0.36, 0.14, 0.07), (-0.38, -0.16, 0.06)):
        egg("white", (r, r, r * 0.5), (x, y, 0), 9)


def ice():
    tile()
    for x, long in ((-0.14, 0.4), (0.0, 0.66)):
        flat("white", [(-0.04, -long / 2), (0.04, -long / 2), (0.04, long / 2), (-0.04, long / 2)], (x, x * 0.6), 45, 0.008, 0.03)


def dead_leaves():
    tile()
    # Few and small, so that toys stand out from them.
    leaf = [(0, -0.08), (0.044, -0.032), (0.044, 0.032), (0, 0.088), (-0.044, 0.032), (-0.044, -0.032)]
    places = ((-0.33, 0.34), (0.34, 0.28), (0.0, 0.14), (-0.37, -0.16), (0.36, -0.2), (-0.04, -0.36))
    for k, (x, y) in enumerate(places):
        flat(("pumpkin", "yellow", "red")[k % 3], leaf, (x, y), 67 * k, 0.014, 0)


def green_swamp():
    tile(LOW)
    pad = [(0.16 * math.cos(a), 0.16 * math.sin(a)) for a in (math.radians(30 * k + 20) for k in range(11))] + [(0.01, 0)]
    flat("leaf", pad, (-0.26, 0.24, LOW), 40, 0.02, 0)
    flat("leaf", [(x * 0.7, y * 0.7) for x, y in pad], (0.31, -0.3, LOW), 200, 0.02, 0)
    ball("candy", 0.05, (-0.22, 0.26, LOW + 0.03), sides=8)


def green_swamp_shine():
    for x, y, r in ((0.22, 0.22, 0.07), (0.33, 0.12, 0.04), (-0.12, -0.2, 0.06), (-0.3, -0.3, 0.045), (0.05, -0.02, 0.035)):
        egg("ooze", (r, r, r * 0.6), (x, y, LOW), 10)


def wasteland():
    tile()
    for points in (((-0.49, 0.1), (-0.2, 0.16), (0.0, 0.0), (0.16, -0.26), (0.12, -0.49)),
                   ((0.0, 0.0), (0.26, 0.1), (0.49, 0.06)), ((-0.2, 0.16), (-0.14, 0.49))):
        bent("crack", [(x, y, -0.004) for x, y in points], 0.02, sides=6, steps=1, flat=0.6)
    for x, y, r in ((-0.35, -0.35, 0.085), (-0.36, -0.2, 0.05), (0.36, 0.36, 0.07)):
        egg("bone", (r, r * 0.85, r * 0.6), (x, y, 0.01), 8)


def lava():
    tile(LOW)
    for at, outline in (((-0.24, 0.27), [(-0.2, -0.12), (0.08, -0.16), (0.2, 0.02), (0.06, 0.15), (-0.16, 0.12)]),
                        ((0.27, 0.3), [(-0.15, -0.1), (0.13, -0.12), (0.15, 0.1), (-0.08, 0.13)]),
                        ((-0.3, -0.25), [(-0.14, -0.14), (0.14, -0.1), (0.1, 0.14), (-0.12, 0.1)]),
                        ((0.2, -0.22), [(-0.2, -0.1), (0.12, -0.15), (0.2, 0.08), (-0.06, 0.15)])):
        flat("crust", outline, (*at, LOW), 0, 0.028, 0.05)


def lava_shine():
    """Bubbles that glow at night."""
    for x, y, r in ((0.03, 0.08, 0.075), (-0.05, -0.34, 0.05), (0.42, 0.07, 0.04), (-0.43, 0.02, 0.04)):
        egg(LAMP, (r, r, r * 0.5), (x, y, LOW), 10)


def cobblestone():
    tile(-0.006)
    whole, halved = ((-0.33, 0.3), (0, 0.3), (0.33, 0.3)), ((-0.41, 0.14), (-0.165, 0.3), (0.165, 0.3), (0.41, 0.14))
    for row in range(4):
        for k, (y, wide) in enumerate(whole if row % 2 else halved):
            colour = ("cobble", "pebble")[(row + k) % 2]
            box(colour, (0.225, wide + 0.012, 0.02), (0.3675 - row * 0.245, y, -0.006), 0.008, segments=1)


def asphalt():
    tile()
    flat("cream", [(-0.04, -0.19), (0.04, -0.19), (0.04, 0.19), (-0.04, 0.19)], (0, 0), 0, 0.008, 0.035)


def sand():
    tile()
    for x, side in ((0.33, -1), (-0.02, 1), (-0.34, -1)):
        points = [(x + 0.035 * math.sin(math.pi * k / 3), side * 0.1 + 0.42 * (k / 6 - 0.5), -0.004) for k in range(7)]
        bent("dune", points, 0.026, sides=5, steps=1, flat=0.6)
    sawn("coral", star(5, 0.09), 0.03, (0.35, 0.34, 0.01), "Z", bevel=0, rounding=0.015)


def beach_water():
    tile(LOW)
    angles = [k * math.pi / 7 for k in range(14)]
    flat("shallow", [(0.2 * math.cos(a) * (1 + 0.2 * math.sin(3 * a)), 0.17 * math.sin(a)) for a in angles], (0.14, 0.16, LOW),
         20, 0.006, 0)


def beach_water_shine():
    for x, y, r, start in ((-0.26, -0.18, 0.15, 20), (0.2, -0.3, 0.1, 200), (-0.26, 0.33, 0.09, 150)):
        points = [(x + r * math.cos(a), y + r * 0.8 * math.sin(a), LOW) for a in (math.radians(start + 30 * k) for k in range(8))]
        bent("white", points, 0.018, sides=6, steps=1, flat=0.6)


def fantasy_grass():
    tile()
    for x, y, colour in ((-0.36, 0.34, "blossom"), (0.36, -0.33, "white"), (0.33, 0.38, "gold")):
        for k in range(5):
            a = 2 * math.pi * k / 5
            drum(colour, 0.045, 0.02, (x + 0.053 * math.cos(a), y + 0.053 * math.sin(a), 0.01), bevel=0, sides=7)
        drum("dream" if colour == "gold" else "yellow", 0.036, 0.03, (x, y, 0.015), bevel=0, sides=7)


def magical_water():
    tile(LOW)


def magical_water_shine():
    for x, y, r in ((-0.24, 0.22, 0.12), (0.25, -0.2, 0.15), (0.3, 0.32, 0.06), (-0.28, -0.3, 0.07)):
        flat("white" if r > 0.1 else "gold", star(4, r, 0.36), (x, y, LOW), 12, 0.016, 0.012)


def confetti_asphalt():
    tile()
    spots = ((-0.36, 0.35), (-0.1, 0.4), (0.2, 0.3), (0.4, 0.12), (-0.25, 0.12), (0.06, 0.08), (-0.41, -0.12), (-0.14, -0.18),
             (0.24, -0.14), (0.4, -0.38), (0.05, -0.39), (-0.3, -0.37))
    for k, (x, y) in enumerate(spots):
        colour = ("lemon", "candy", "glass", "mint", "white")[k % 5]
        if k % 3:
            drum(colour, 0.04, 0.014, (x, y, 0.004), bevel=0, sides=10)
        else:
            flat(colour, [(-0.065, -0.024), (0.065, -0.024), (0.065, 0.024), (-0.065, 0.024)], (x, y), 50 * k, 0.011, 0.02)


def boardwalk():
    """Planks with a dark gap, a nail at each end."""
    tile(-0.03)
    for k in range(4):
        x = -0.3695 + k * 0.2463
        box(("plank", "planks")[k % 2], (0.226, 0.985, 0.05), (x, 0, -0.025), 0.016, segments=1)
        for y in (-0.42, 0.42):
            drum("wood_dark", 0.022, 0.01, (x, y, 0.002), bevel=0, sides=6)


# Name in the game: its colour, the tile, and what moves on it.
TERRAINS = {
    "ShortGreenGrass": ("grass", short_green_grass, None),
    "LongDarkGrass": ("thicket", long_dark_grass, None),
    "Water": ("pond", water, water_shine),
    "WhiteSnow": ("snow", white_snow, None),
    "Ice": ("ice", ice, None),
    "DeadLeaves": ("fall", dead_leaves, None),
    "GreenSwamp": ("swamp", green_swamp, green_swamp_shine),
    "Sand": ("sand", sand, None),
    "BeachWater": ("lagoon", beach_water, beach_water_shine),
    "Wasteland": ("clay", wasteland, None),
    "Lava": ("lava", lava, lava_shine),
    "Asphalt": ("asphalt", asphalt, None),
    "Cobblestone": ("joint", cobblestone, None),
    "FantasyGrass": ("meadow", fantasy_grass, None),
    "MagicalWater": ("dream", magical_water, magical_water_shine),
    "ConfettiAsphalt": ("confetti", confetti_asphalt, None),
    "Boardwalk": ("gap", boardwalk, None),
}


def shade(name, is_dark):
    """Every second tile has a little less of each colour, which leaves it as fresh."""
    text = PALETTE[TERRAINS[name][0]]
    return "".join(f"{int(text[i:i + 2], 16) - 16 * is_dark:02X}" for i in (0, 2, 4))


def paint(name, is_dark=False):
    """Builds a tile in its own colour. The game's models leave that to the material."""
    PALETTE[PAINT] = shade(name, is_dark)
    TERRAINS[name][1]()


def write_models(folder):
    for name, (_, build, shine) in TERRAINS.items():
        build()
        # Joints between stones never grow black, not even in a shadow.
        save(f"{folder}/Terrain/{name}.glb", reach=0.25, stands=False, least=0.4)
        if shine:
            shine()
            save(f"{folder}/Terrain/{name}Shine.glb", reach=0.1, stands=False)


if __name__ == "__main__":
    clear()
    write_models(os.path.join(HERE, "../../resources/Models"))
