"""The toys of the eight worlds. Each function builds one around the middle of its tile, looking along +x.

Run:  blender -b --python-exit-code 1 -P content/look/toys.py
"""
import math
import os
import sys

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.append(HERE)
from parts import (LAMP, arch, ball, bent, boulder, box, bush, door, drum, egg, eye, flag, gable, heart, hull,  # noqa: E402
                         lean, pumpkin, sawn, spire, star, taper, trunk, turned, wheels, windows)
from shapes import PAINT, clear, remove_others, save  # noqa: E402
from toybox import ITEMS  # noqa: E402


def sideways(build):
    """Shows its side first. All others look at the child."""
    build.is_sideways = True
    return build


def around(count, radius, start=0.0):
    """Places on a circle, with their angle."""
    for k in range(count):
        a = 2 * math.pi * k / count + math.radians(start)
        yield radius * math.cos(a), radius * math.sin(a), a


# Countryside

def cottage_1():
    box("cream", (0.54, 0.6, 0.36), (0, 0, 0.18))
    gable("red", 0.68, 0.8, 0.33, (0, 0, 0.34))
    drum("white", 0.085, 0.7, (0, 0, 0.47), "X", 0.01, sides=16)
    drum(LAMP, 0.06, 0.73, (0, 0, 0.47), "X", 0.01, sides=16)
    windows(0.54, [(-0.19, 0.2), (0.19, 0.2)])
    door("blue", 0.27)
    box("wood", (0.11, 0.11, 0.22), (-0.14, 0.2, 0.6), 0.02, segments=2)
    for y in (-0.34, 0.34):
        bush("leaf", (0.33, y), 0.09)


def standard_house():
    box("yellow", (0.5, 0.66, 0.56), (0, 0, 0.28))
    gable("blue", 0.82, 0.66, 0.28, (0, 0, 0.54), math.pi / 2)
    windows(0.5, [(-0.19, 0.42), (0, 0.42), (0.19, 0.42), (-0.2, 0.17), (0.2, 0.17)])
    windows(0.66, [(0, 0.4)], axis="Y")
    door("red", 0.25)
    box("blue", (0.14, 0.28, 0.04), (0.3, 0, 0.3), 0.015, segments=2)
    box("cream", (0.11, 0.11, 0.2), (0, -0.22, 0.76), 0.02, segments=2)
    box("red", (0.14, 0.14, 0.04), (0, -0.22, 0.86), 0.015, segments=1)


def train_station():
    box("stone", (0.66, 0.94, 0.07), (0, 0, 0.035), 0.02)
    box("cream", (0.34, 0.8, 0.32), (-0.06, 0, 0.23), 0.03)
    gable("red", 0.92, 0.5, 0.2, (-0.06, 0, 0.38), math.pi / 2)
    windows(0.34, [(-0.28, 0.25), (0.28, 0.25)], (0.12, 0.14), at=(-0.06, 0))
    box("cream", (0.3, 0.28, 0.78), (0.0, 0, 0.45), 0.03)
    lean(spire("red", 0.24, 0.26, (0, 0, 0.82), 4, 0.05), z=45)
    for axis, far in (("X", 0.32), ("Y", 0.3)):
        drum("white", 0.1, far, (0, 0, 0.67), axis, 0.01, sides=20)
    for hand in ((0.0, 0.07), (0.05, -0.02)):
        bent("navy", [(0.165, 0, 0.67), (0.165, hand[0], 0.67 + hand[1])], 0.012, sides=6)
    door("blue", 0.15)
    for y in (-0.36, 0.36):
        drum("navy", 0.016, 0.22, (0.24, y, 0.17), bevel=0, sides=8)
        ball(LAMP, 0.04, (0.24, y, 0.3), sides=10)


def water_tower():
    for x, y, _ in around(4, 0.27, 45):
        bent("wood_dark", [(x, y, 0.02), (x * 0.72, y * 0.72, 0.52)], 0.035)
    drum("wood", 0.27, 0.05, (0, 0, 0.52), bevel=0.015)
    turned("pond", [(0, 0.54), (0.25, 0.54), (0.27, 0.7), (0.25, 0.9), (0, 0.9)], sides=24)
    for height in (0.62, 0.82):
        drum("white", 0.272, 0.035, (0, 0, height), bevel=0.01, sides=24)
    spire("red", 0.31, 0.24, (0, 0, 0.89), 24)
    ball("yellow", 0.035, (0, 0, 1.13), sides=10)
    bent("navy", [(0.2, 0, 0.6), (0.36, 0, 0.62), (0.4, 0, 0.48)], 0.035)


def round_tree():
    trunk(0.4)
    ball("leaf", 0.29, (0, 0, 0.6), sides=18)
    for x, y, z, r in ((0.14, 0.15, 0.5, 0.17), (0.1, -0.18, 0.52, 0.16), (-0.18, 0.03, 0.52, 0.17)):
        ball("leaf", r, (x, y, z), sides=12)
    for a, up in ((10, 20), (-35, 45), (50, 40), (-75, 5), (85, 0), (180, 30)):
        a, up = math.radians(a), math.radians(up)
        ball("red", 0.045, (0.29 * math.cos(a) * math.cos(up), 0.31 * math.sin(a) * math.cos(up), 0.6 + 0.29 * math.sin(up)),
             sides=8)


def cedar_tree():
    trunk(0.7, 0.06)
    for x, y, z, r in ((0.06, -0.03, 0.34, 0.32), (-0.05, 0.05, 0.52, 0.27), (0.04, 0.03, 0.69, 0.2), (0, 0, 0.84, 0.12)):
        egg("pine", (r, r, 0.095), (x, y, z), 16)


def long_tree():
    trunk(0.25)
    turned("leaf", [(0, 0.16), (0.13, 0.2), (0.19, 0.42), (0.13, 0.8), (0, 1.05)], sides=16, rounding=0.12)


def rock_formation_1():
    boulder("stone", (0.46, 0.42, 0.36), (-0.06, 0.08, 0), 12)
    boulder("stone", (0.32, 0.3, 0.22), (0.16, -0.2, 0), 40)
    boulder("stone", (0.2, 0.2, 0.13), (0.27, 0.12, 0), 20)
    egg("leaf", (0.14, 0.13, 0.05), (-0.06, 0.08, 0.36), 12)
    bush("leaf", (-0.1, -0.3), 0.08)


def rock_formation_2():
    boulder("stone", (0.5, 0.5, 0.24), (0, 0, 0), 8, 0.85)
    boulder("stone", (0.38, 0.4, 0.24), (0.02, 0.03, 0.22), 35, 0.85)
    boulder("stone", (0.3, 0.28, 0.22), (-0.02, 0, 0.44), 10, 0.8)
    egg("leaf", (0.15, 0.14, 0.06), (-0.02, 0, 0.66), 12)
    ball("red", 0.035, (0.04, -0.05, 0.73), sides=8)


# Winter

def cottage_3():
    box("ginger", (0.5, 0.54, 0.34), (0, -0.05, 0.17))
    gable("berry", 0.6, 0.68, 0.3, (0, -0.05, 0.3))
    gable("snow", 0.66, 0.74, 0.34, (0, -0.05, 0.36))
    windows(0.5, [(-0.21, 0.19), (0.11, 0.19)], (0.09, 0.11))
    door("berry", 0.25, -0.05)
    box("ginger", (0.1, 0.1, 0.2), (-0.12, 0.12, 0.62), 0.02, segments=2)
    egg("snow", (0.075, 0.075, 0.045), (-0.12, 0.12, 0.72), 10)
    ball("white", 0.11, (0.3, 0.34, 0.09), sides=12)
    ball("white", 0.08, (0.3, 0.34, 0.24), sides=12)
    drum("navy", 0.055, 0.07, (0.3, 0.34, 0.34), bevel=0.01, sides=12)
    drum("pumpkin", 0.016, 0.08, (0.4, 0.34, 0.24), "X", 0, top=0.003, sides=8)
    for y in (0.31, 0.37):
        ball("navy", 0.013, (0.37, y, 0.27), sides=8)


def pine_tree():
    trunk(0.2)
    for z, r, h in ((0.14, 0.31, 0.36), (0.36, 0.25, 0.34), (0.58, 0.18, 0.32)):
        turned("pine", [(0, z), (r, z), (r, z + 0.03), (0.03, z + h), (0, z + h)], sides=18)
        turned("snow", [(0, z + 0.1), (r * 0.74, z + 0.115), (r * 0.7, z + 0.15), (0.035, z + h + 0.02), (0, z + h + 0.02)],
               sides=18)


def cone_tree():
    trunk(0.14)
    turned("pine", [(0, 0.1), (0.27, 0.1), (0.3, 0.15), (0.03, 0.9), (0, 0.9)], sides=20, rounding=0.05)
    spiral = [(math.cos(a) * r, math.sin(a) * r, 0.95 - r * 2.62) for a, r in ((k * 0.62, 0.07 + k * 0.0086) for k in range(26))]
    bent("snow", spiral, 0.024, sides=6, steps=1)
    for k, (a, r) in enumerate((2.1 + i * 1.9, 0.08 + i * 0.024) for i in range(8)):
        ball(("berry", "yellow")[k % 2], 0.04, (math.cos(a) * (r + 0.015), math.sin(a) * (r + 0.015), 0.92 - r * 2.5), sides=8)
    sawn("yellow", star(5, 0.11), 0.05, (0, 0, 0.97), rounding=0.012)


def lighthouse():
    boulder("stone", (0.66, 0.62, 0.16), (0, 0, 0), 20, 0.8)
    egg("snow", (0.25, 0.25, 0.05), (0, 0, 0.15), 16)
    for k, colour in enumerate(("berry", "white", "berry", "white")):
        drum(colour, 0.2 - k * 0.017, 0.18, (0, 0, 0.25 + k * 0.18), bevel=0.008, top=0.183 - k * 0.017, sides=22)
    drum("navy", 0.19, 0.04, (0, 0, 0.9), bevel=0.012, sides=22)
    drum(LAMP, 0.1, 0.16, (0, 0, 0.99), bevel=0.01, sides=16)
    spire("berry", 0.155, 0.16, (0, 0, 1.06), 20)
    ball("yellow", 0.03, (0, 0, 1.22), sides=10)
    door("navy", 0.185, z=0.17, width=0.11, height=0.18)


def gingerbread_church():
    box("ginger", (0.56, 0.44, 0.36), (-0.14, 0, 0.18), 0.03)
    gable("white", 0.62, 0.56, 0.3, (-0.14, 0, 0.32))
    gable("berry", 0.54, 0.56, 0.3, (-0.14, 0, 0.36))
    box("ginger", (0.28, 0.3, 0.64), (0.2, 0, 0.32), 0.03)
    taper("white", (0.36, 0.38, 0.07), (0.2, 0, 0.62), 1)
    taper("berry", (0.3, 0.32, 0.5), (0.2, 0, 0.67), 0.1, 0.03)
    sawn("yellow", star(5, 0.085), 0.05, (0.2, 0, 1.22), rounding=0.012)
    drum("white", 0.08, 0.3, (0.2, 0, 0.48), "X", 0.01, sides=16)
    drum(LAMP, 0.056, 0.32, (0.2, 0, 0.48), "X", 0.01, sides=16)
    windows(0.44, [(-0.3, 0.2), (-0.12, 0.2)], (0.09, 0.13), "Y")
    door("berry", 0.34)
    for k, y in enumerate((-0.19, 0.19)):
        ball(("yellow", "frost")[k], 0.05, (0.33, y, 0.05), sides=10)
        ball(("frost", "yellow")[k], 0.05, (0.13, y * 1.25, 0.05), sides=10)


@sideways
def titanic_ship():
    hull("berry", 0.94, 0.34, 0.09, (0, 0, 0), 0.85)
    hull("navy", 0.97, 0.37, 0.14, (0, 0, 0.08), 0.95)
    hull("white", 0.9, 0.31, 0.05, (0, 0, 0.21), 1)
    box("white", (0.54, 0.23, 0.1), (-0.05, 0, 0.29), 0.02, segments=2)
    box("white", (0.4, 0.17, 0.08), (-0.04, 0, 0.37), 0.02, segments=2)
    for x in (-0.18, -0.03, 0.12):
        lean(drum("yellow", 0.052, 0.24, (x, 0, 0.5), bevel=0.01, sides=14), y=-8)
        lean(drum("navy", 0.056, 0.06, (x - 0.016, 0, 0.61), bevel=0.01, sides=14), y=-8)
    for x in (-0.28, -0.16, -0.04, 0.08):
        drum(LAMP, 0.026, 0.378, (x, 0, 0.155), "Y", 0.004, sides=10)
    box(LAMP, (0.02, 0.14, 0.045), (0.225, 0, 0.3), 0.008, segments=1)


# Spooky forest

def cottage_2():
    taper("lilac", (0.44, 0.46, 0.42), (0, 0, 0), 1.18)
    lean(gable("violet", 0.66, 0.76, 0.5, (0, 0, 0.4)), x=5)
    drum("bark", 0.1, 0.6, (0, 0, 0.53), "X", 0.01, sides=16)
    drum(LAMP, 0.072, 0.69, (0, 0, 0.53), "X", 0.01, sides=16)
    door("pumpkin", 0.235, -0.07, frame="bark")
    windows(0.5, [(0.13, 0.22)], (0.1, 0.12), frame="bark")
    bent("bark", [(-0.1, 0.2, 0.6), (-0.1, 0.22, 0.82), (-0.1, 0.3, 0.94)], 0.05)
    pumpkin((0.34, 0.24, 0), 0.085)


def witch_hat_tower():
    turned("lilac", [(0, 0), (0.28, 0), (0.2, 0.32), (0.21, 0.76), (0, 0.76)], sides=22, rounding=0.1)
    turned("violet", [(0, 0.74), (0.37, 0.71), (0.38, 0.75), (0.22, 0.8), (0, 0.82)], sides=26, rounding=0.02)
    bent("violet", [(0, 0, 0.78), (0, 0, 0.94), (0, -0.03, 1.12), (0, -0.13, 1.25), (0, -0.26, 1.26)],
         [0.22, 0.155, 0.1, 0.06, 0.03], sides=18)
    turned("pumpkin", [(0.205, 0.81), (0.235, 0.81), (0.21, 0.89), (0.17, 0.89)], sides=22, rounding=0.01)
    box("yellow", (0.04, 0.1, 0.1), (0.22, 0, 0.85), 0.012, segments=1)
    door("bark", 0.24, height=0.24, frame="stone")
    for y, z in ((-0.09, 0.46), (0.09, 0.55)):
        drum("bark", 0.062, 0.4, (0, y, z), "X", 0.006, sides=12)
        drum(LAMP, 0.044, 0.43, (0, y, z), "X", 0.006, sides=12)


def witch_cauldron():
    for k, (x, y, a) in enumerate(around(6, 0.2)):
        bent("wood_dark", [(x * 0.4, y * 0.4, 0.05), (x * 1.5, y * 1.5, 0.04)], 0.04)
        x, y = x * 1.05, y * 1.05
        turned(("pumpkin", "yellow")[k % 2], [(0, 0.02), (0.06, 0.07), (0, 0.24)], (x, y, 0), 8, 0.04)
    turned("navy", [(0, 0.14), (0.18, 0.16), (0.31, 0.32), (0.24, 0.54), (0.28, 0.58), (0.28, 0.62), (0.22, 0.62), (0.2, 0.56)],
           sides=24, rounding=0.07)
    drum("swamp", 0.22, 0.04, (0, 0, 0.57), bevel=0, sides=20)
    for side in (-1, 1):
        ball("stone", 0.045, (0, side * 0.3, 0.42), sides=10)
    bent("wood", [(-0.06, 0.04, 0.5), (-0.2, 0.14, 0.86)], 0.026)


def witch_cauldron_bubbles():
    """They swell and burst over the brew."""
    for x, y, r in ((0.08, -0.07, 0.08), (-0.03, 0.08, 0.06), (0.12, 0.08, 0.045), (-0.1, -0.06, 0.05)):
        ball("swamp", r, (x, y, 0.6), sides=10)


def spider_tree():
    bent("bark", [(0, 0, 0), (0.04, 0, 0.22), (-0.04, 0, 0.42), (0, 0, 0.56)], [0.14, 0.085, 0.08, 0.075], sides=10)
    for k, (x, y, a) in enumerate(around(5, 1, 90)):
        high = (1.0, 0.86, 0.94, 0.8, 0.92)[k]
        bent("bark", [(0, 0, 0.5), (x * 0.19, y * 0.19, 0.64), (x * 0.19, y * 0.19, high - 0.14), (x * 0.3, y * 0.3, high)],
             [0.06, 0.05, 0.04, 0.026], sides=7, steps=2)
        ball("pumpkin", 0.065, (x * 0.32, y * 0.32, high + 0.02), sides=9)
        ball("pumpkin", 0.05, (x * 0.16, y * 0.16, high - 0.1), sides=8)
    drum("white", 0.008, 0.6, (0.0, 0.31, 0.7), bevel=0, sides=6)
    ball("violet", 0.1, (0, 0.31, 0.36), sides=12)
    for y in (0.27, 0.35):
        eye((0.08, y, 0.39), 0.036)
    for side in (-1, 1):
        for x in (-0.06, 0.0, 0.06):
            leg = [(x * wide, 0.31 + side * far, z) for wide, far, z in ((1, 0.07, 0.36), (1.6, 0.15, 0.41), (1.9, 0.17, 0.31))]
            bent("violet", leg, 0.014, sides=5, steps=2)


def scarecrow():
    drum("wood_dark", 0.03, 0.66, (0, 0, 0.33), bevel=0, sides=10)
    bent("wood_dark", [(0, -0.3, 0.47), (0, 0.3, 0.47)], 0.026)
    taper("violet", (0.15, 0.24, 0.28), (0, 0, 0.25), 0.85, 0.04)
    for side in (-1, 1):
        bent("violet", [(0, side * 0.06, 0.48), (0, side * 0.2, 0.47)], [0.06, 0.065])
        for k in (-1, 0, 1):
            bent("yellow", [(0, side * 0.24, 0.47), (0.02 * k, side * 0.33, 0.47 + k * 0.035)], 0.016, sides=6)
    box("pumpkin", (0.02, 0.08, 0.08), (0.075, 0.04, 0.34), 0.008, segments=1)
    pumpkin((0, 0, 0.5), 0.15)
    for y in (-0.055, 0.055):
        ball("navy", 0.028, (0.155, y, 0.65), sides=8)
    bent("navy", [(0.155, -0.065, 0.575), (0.17, 0, 0.55), (0.155, 0.065, 0.575)], 0.014, sides=6)
    lean(turned("wood", [(0, 0), (0.16, 0), (0.16, 0.025), (0.09, 0.04), (0.055, 0.2), (0, 0.2)], (-0.03, 0, 0.74), 16, 0.015),
         y=-18)
    lean(turned("violet", [(0.085, 0.035), (0.1, 0.04), (0.09, 0.075), (0.07, 0.075)], (-0.03, 0, 0.74), 16, 0), y=-18)
    pumpkin((0.2, 0.24, 0), 0.07)


def stone_wall():
    for row, places in ((0, (-0.36, -0.12, 0.12, 0.36)), (1, (-0.24, 0.0, 0.24))):
        for k, y in enumerate(places):
            box(("stone", "lilac")[(k + row) % 2], (0.24, 0.235, 0.17), (0, y, 0.085 + row * 0.16), 0.05, segments=2)
    for y in (-0.4, 0.4):
        box("stone", (0.28, 0.18, 0.42), (0, y, 0.21), 0.05, segments=2)
        box("violet", (0.32, 0.2, 0.06), (0, y, 0.43), 0.025, segments=2)
    pumpkin((0, 0.03, 0.33), 0.1)
    egg("swamp", (0.08, 0.14, 0.03), (0.07, -0.2, 0.335), 10)


@sideways
def pirate_ship():
    hull("wood_dark", 0.94, 0.38, 0.2, (0, 0, 0), 0.72)
    hull("pumpkin", 0.96, 0.4, 0.045, (0, 0, 0.17), 1)
    box("wood_dark", (0.22, 0.32, 0.2), (-0.34, 0, 0.28), 0.03)
    box("pumpkin", (0.25, 0.35, 0.035), (-0.34, 0, 0.39), 0.012, segments=1)
    windows(0.32, [(-0.34, 0.29)], (0.08, 0.07), "Y", "yellow")
    for x, high in ((0.12, 0.98), (-0.2, 0.8)):
        drum("bark", 0.024, high - 0.1, (x, 0, high / 2 + 0.06), bevel=0, sides=10)
    sail("violet", (0.14, 0, 0.56), 0.46, 0.42, -40)
    sail("violet", (-0.18, 0, 0.6), 0.34, 0.24, -40)
    a = math.radians(-40)

    def on_sail(out, aside, up):
        return 0.14 + out * math.cos(a) - aside * math.sin(a), out * math.sin(a) + aside * math.cos(a), 0.58 + up
    ball("white", 0.085, on_sail(0.065, 0, 0.02), sides=14)
    box("white", (0.06, 0.09, 0.05), on_sail(0.09, 0, -0.055), 0.015, a, segments=1)
    for side in (-0.034, 0.034):
        ball("navy", 0.024, on_sail(0.138, side, 0.02), sides=8)
    flag("pumpkin", (0.12, 0, 0.94), 0.14)
    bent("bark", [(0.34, 0, 0.2), (0.47, 0, 0.28)], 0.02)


def sail(colour, at, width, height, turn=0.0):
    """Full of wind."""
    path = [(0.07 * math.sin(math.pi * k / 5), height * (k / 5 - 0.5)) for k in range(6)]
    back = [(x - 0.035, z) for x, z in reversed(path)]
    return sawn(colour, path + back, width, at, "Y", bevel=0.01, rounding=0, turn=math.radians(turn))


# Water park

def parasol():
    drum("white", 0.02, 0.72, (-0.05, 0, 0.36), bevel=0, sides=10)
    turned(("coral", "white"), [(0.43, 0.56), (0.4, 0.62), (0.22, 0.74), (0, 0.79)], (-0.05, 0, 0), 24, 0.05, 8)
    turned("coral", [(0, 0.575), (0.42, 0.562), (0, 0.58)], (-0.05, 0, 0), 24, 0)
    ball("yellow", 0.035, (-0.05, 0, 0.8), sides=10)
    box("lagoon", (0.46, 0.2, 0.03), (0.06, -0.2, 0.015), 0.012, segments=2)
    for x in (-0.06, 0.06, 0.18):
        box("white", (0.05, 0.205, 0.032), (x, -0.2, 0.017), 0.008, segments=1)
    turned(("yellow", "deep"), [(0, 0), (0.07, 0.01), (0.105, 0.09), (0.07, 0.18), (0, 0.19)], (0.24, 0.2, 0), 18, 0.05, 6)


def palm_tree():
    egg("sand", (0.2, 0.18, 0.05), (0, 0, 0), 12)
    bent("wood", [(-0.12, 0, 0), (-0.06, 0, 0.3), (0.05, 0, 0.58), (0.1, 0, 0.74)], [0.085, 0.065, 0.055, 0.055], sides=10)
    for x, z, r in ((-0.092, 0.17, 0.084), (-0.045, 0.33, 0.074), (0.02, 0.49, 0.068)):
        lean(drum("wood_dark", r, 0.035, (x, 0, z), bevel=0.01, sides=12), y=18)
    for k, (x, y, a) in enumerate(around(7, 1, 10)):
        lift = 0.03 * (k % 2)
        path = [(0.1 + x * far, y * far, z + lift) for far, z in ((0, 0.74), (0.18, 0.87), (0.33, 0.83), (0.39, 0.68))]
        bent("palm", path, [0.035, 0.075, 0.07, 0.015], flat=0.4)
    for x, y, a in around(3, 0.07, 30):
        ball("wood_dark", 0.05, (0.1 + x, y, 0.7), sides=10)


def sand_castle():
    taper("damp", (0.84, 0.84, 0.12), (0, 0, 0), 0.9, 0.05)
    box("damp", (0.5, 0.5, 0.3), (0, 0, 0.24), 0.03)
    for x, y, a in around(4, 0.43, 45):
        bucket(x, y, 0.1, 0.13, 0.34)
    bucket(0, 0, 0.36, 0.17, 0.4)
    flag("coral", (0, 0, 0.74), 0.26, 0.16)
    sawn(LAMP, arch(0.15, 0.2), 0.04, (0.25, 0, 0.12), bevel=0.01, rounding=0.05)
    egg("coral", (0.05, 0.07, 0.06), (0.26, 0.17, 0.3), 10)
    sawn("lagoon", star(5, 0.075), 0.04, (0.26, -0.17, 0.29), rounding=0.015)


def bucket(x, y, z, radius, height):
    """Sand from a bucket, with its battlements."""
    drum("damp", radius, height, (x, y, z + height / 2), bevel=0.02, top=radius * 0.8, sides=16)
    for a, b, turn in around(4, radius * 0.62):
        box("damp", (0.07, 0.07, 0.06), (x + a, y + b, z + height + 0.02), 0.015, turn, segments=1)


@sideways
def dolphin_duo():
    """Their pool."""
    turned("white", [(0, 0), (0.46, 0), (0.45, 0.04), (0.38, 0.045), (0, 0.045)], sides=24, rounding=0)
    drum("lagoon", 0.4, 0.02, (0, 0, 0.045), bevel=0, sides=24)
    for x, y, r in ((0.3, -0.14, 0.06), (-0.3, -0.14, 0.05), (0.28, 0.17, 0.05), (-0.29, 0.17, 0.06)):
        ball("white", r, (x, y + 0.01, 0.05), sides=8)
        ball("white", r * 0.7, (x + 0.06, y - 0.01, 0.05), sides=7)


def dolphin():
    """Around the point about which it leaps, through the water and out again."""
    def ride(degrees, out=0.0):
        a = math.radians(degrees)
        return (0.32 + out) * math.sin(a), (0.32 + out) * math.cos(a)
    path = [(ride(d)[0], 0, ride(d)[1]) for d in (-62, -35, -5, 22, 44, 58)]
    bent("deep", path, [0.02, 0.06, 0.092, 0.088, 0.062, 0.03], sides=10, steps=2)
    belly = [(ride(d, -0.05)[0], 0, ride(d, -0.05)[1]) for d in (-30, -5, 22, 44, 57)]
    bent("white", belly, [0.03, 0.07, 0.072, 0.05, 0.022], sides=8, steps=2)
    (x, z), (tip_x, tip_z) = ride(-2, 0.07), ride(-16, 0.17)
    bent("deep", [(x, 0, z), (tip_x, 0, tip_z)], [0.045, 0.015], sides=8, flat=0.5)
    x, z = ride(-66)
    for side in (-1, 1):
        bent("deep", [(x + 0.02, 0, z + 0.03), (x - 0.05, side * 0.1, z - 0.05)], [0.03, 0.02], flat=0.5)
        fin_x, fin_z = ride(18, -0.03)
        bent("deep", [(fin_x, side * 0.06, fin_z), (fin_x - 0.07, side * 0.15, fin_z - 0.06)], [0.03, 0.014], flat=0.5)
        eye((ride(41, 0.018)[0], side * 0.05, ride(41, 0.018)[1]), 0.026, side * 80)


@sideways
def sailboat_ship():
    hull("coral", 0.84, 0.36, 0.16, (0, 0, 0), 0.7)
    hull("white", 0.86, 0.38, 0.045, (0, 0, 0.14), 1)
    drum("wood", 0.024, 0.94, (0.04, 0, 0.6), bevel=0, sides=10)
    sawn("yellow", [(0, 0), (0.36, 0), (0, 0.72)], 0.05, (0.022, 0, 0.28), "Y", rounding=0.05, turn=math.pi)
    sawn("lagoon", [(0, 0), (0.26, 0), (0, 0.52)], 0.05, (0.058, 0, 0.28), "Y", rounding=0.05)
    flag("coral", (0.04, 0, 1.02), 0.12)
    for side in (-1, 1):
        drum("white", 0.045, 0.02, (-0.1, side * 0.165, 0.085), "Y", 0.005, sides=12)


@sideways
def ship_wreck_front():
    """The bow of a ship that sleeps in the sand. Somebody lives there."""
    egg("sand", (0.44, 0.32, 0.07), (-0.02, 0, 0), 14)
    for k, colour in enumerate(("wood_dark", "wood", "wood_dark", "wood")):
        wide = 0.32 + k * 0.04
        outline = [(-0.3, -wide / 2), (0.05, -wide / 2), (0.34 + k * 0.03, 0), (0.05, wide / 2), (-0.3, wide / 2)]
        lean(sawn(colour, outline, 0.115, (-k * 0.038, 0, 0.1 + k * 0.105), "Z", rounding=0.05, narrow=0.92), y=-20)
    for side in (-1, 1):
        for x, z in ((-0.36, 0.46), (-0.2, 0.54)):
            bent("wood_dark", [(x + 0.05, side * 0.18, z - 0.2), (x, side * 0.18, z + 0.14)], 0.03)
    drum("wood", 0.14, 0.41, (-0.07, 0, 0.3), "Y", 0.015, sides=18)
    drum("navy", 0.105, 0.43, (-0.07, 0, 0.3), "Y", 0.008, sides=16)
    for side in (-1, 1):
        for x in (-0.115, -0.025):
            eye((x, side * 0.205, 0.3), 0.04, side * 90)
    bent("wood_dark", [(0.2, 0, 0.56), (0.4, 0, 0.76)], 0.032)
    ball("yellow", 0.05, (0.41, 0, 0.77), sides=10)


@sideways
def ship_wreck_back():
    """Its other half, with the captain's windows and his treasure."""
    egg("sand", (0.44, 0.34, 0.07), (0, 0, 0), 14)
    for k, colour in enumerate(("wood_dark", "wood", "wood_dark", "wood")):
        lean(taper(colour, (0.5 + k * 0.03, 0.32 + k * 0.035, 0.115), (-0.03 + k * 0.022, 0, -0.01 + k * 0.1), 1.03, 0.015), y=12)
    lean(box("wood_dark", (0.64, 0.5, 0.04), (0.06, 0, 0.43), 0.015, segments=1), y=12)
    for x, z in ((-0.12, 0.3), (0.1, 0.25)):
        lean(box("white", (0.15, 0.44, 0.15), (x, 0, z), 0.02, segments=1), y=12)
        lean(box(LAMP, (0.1, 0.47, 0.1), (x, 0, z), 0.015, segments=1), y=12)
    for x, z in ((-0.2, 0.54), (0.0, 0.5), (0.2, 0.46)):
        for side in (-1, 1):
            ball("yellow", 0.04, (x, side * 0.2, z), sides=8)
    bent("wood_dark", [(0.04, 0, 0.44), (0.17, 0, 0.96)], 0.034)
    flag("coral", (0.165, 0, 0.9), 0.14, 0.2)
    box("coral", (0.17, 0.17, 0.1), (0.3, -0.33, 0.06), 0.02, segments=2)
    for x, z in ((0.26, 0.12), (0.34, 0.13), (0.3, 0.15)):
        ball("yellow", 0.045, (x, -0.33, z), sides=8)


# Jurassic

def prehistoric_tree():
    for k in range(5):
        turned("hide", [(0, 0), (0.1 - k * 0.008, 0), (0.135 - k * 0.01, 0.13), (0, 0.13)], (0, 0, k * 0.11), 12, 0.02)
    for ring, (count, reach, rise) in enumerate(((7, 0.42, 0.12), (5, 0.28, 0.26))):
        for x, y, a in around(count, 1, 20 + ring * 30):
            bent("fern", [(0, 0, 0.56), (x * reach * 0.5, y * reach * 0.5, 0.6 + rise), (x * reach, y * reach, 0.5 + rise)],
                 [0.04, 0.075, 0.02], flat=0.45)
    for x, y, a in around(3, 0.09, 15):
        ball("lava", 0.05, (x, y, 0.68), sides=10)


def dino_egg_nest():
    """Somebody is just coming out."""
    for k, (x, y, a) in enumerate(around(11, 0.33)):
        ends = [(x * 1.05 - y * 0.4, y * 1.05 + x * 0.4, 0.07), (x * 1.05 + y * 0.4, y * 1.05 - x * 0.4, 0.1)]
        bent(("wood", "wood_dark")[k % 2], ends, 0.055, sides=7)
    drum("hide", 0.3, 0.08, (0, 0, 0.04), bevel=0, sides=16)
    for x, y, colour, spot in ((-0.13, 0.16, "serpent", "bone"), (-0.12, -0.16, "lemon", "lava")):
        egg(colour, (0.12, 0.12, 0.165), (x, y, 0.23), 12)
        for a, b, z in ((0.09, 0.03, 0.3), (0.03, 0.1, 0.26), (0.02, -0.1, 0.28), (0.1, -0.05, 0.2)):
            ball(spot, 0.032, (x + a, y + b, z), sides=8)
    turned("bone", [(0, 0.06), (0.11, 0.08), (0.155, 0.2), (0.145, 0.26), (0, 0.26)], (0.1, 0, 0), 14, 0.04)
    ball("fern", 0.125, (0.1, 0, 0.36), sides=14)
    egg("fern", (0.08, 0.085, 0.05), (0.21, 0, 0.33), 12)
    for y in (-0.058, 0.058):
        eye((0.175, y, 0.425), 0.046)
        ball("navy", 0.011, (0.285, y * 0.5, 0.35), sides=6)
    lean(turned("bone", [(0.13, 0), (0.11, 0.05), (0.05, 0.085), (0, 0.09)], (0.06, 0, 0.43), 12, 0.03), y=-20)


def skin_and_bones_hut():
    turned("hide", [(0.38, 0), (0.36, 0.05), (0.07, 0.66), (0, 0.66)], (-0.02, 0, 0), 20, 0.04)
    turned("bone", [(0.37, 0), (0.405, 0), (0.39, 0.06), (0.35, 0.06)], (-0.02, 0, 0), 20, 0.015)
    for x, y, a in around(4, 1, 45):
        bent("bone", [(x * 0.06 - 0.02, y * 0.06, 0.58), (-x * 0.12 - 0.02, -y * 0.12, 0.84)], 0.03)
        ball("bone", 0.042, (-x * 0.125 - 0.02, -y * 0.125, 0.86), sides=8)
    sawn("navy", arch(0.2, 0.26), 0.12, (0.28, 0, 0), bevel=0.01, rounding=0.05)
    for side in (-1, 1):
        bent("white", [(0.36, side * 0.15, 0), (0.38, side * 0.17, 0.2), (0.37, side * 0.08, 0.36), (0.36, side * 0.02, 0.38)],
             [0.045, 0.042, 0.03, 0.018])
    for a, z, size in ((55, 0.2, 0.075), (-60, 0.26, 0.085), (100, 0.4, 0.06), (12, 0.47, 0.055), (150, 0.2, 0.08),
                       (-125, 0.24, 0.075), (-95, 0.46, 0.05)):
        r, a = 0.365 - (z - 0.05) * 0.475, math.radians(a)
        egg("wood_dark", (0.02, size * 0.8, size), (r * math.cos(a) - 0.02, r * math.sin(a), z), 10, (0, -25, math.degrees(a)))


@sideways
def trex_head_fossil():
    """Sawn from thick boards, with a friendly grin."""
    egg("clay", (0.46, 0.34, 0.05), (0, 0, 0), 16)
    head = [(-0.43, 0.34), (-0.45, 0.7), (-0.3, 0.84), (-0.05, 0.82), (0.08, 0.7), (0.38, 0.66), (0.47, 0.54), (0.44, 0.4), (-0.1, 0.42),
            (-0.2, 0.3)]
    jaw = [(-0.42, 0.4), (-0.4, 0.04), (-0.28, 0.0), (0.36, 0.02), (0.4, 0.14), (0.3, 0.18), (-0.16, 0.17), (-0.24, 0.4)]
    sawn("bone", head, 0.36, facing="Y", bevel=0.05, rounding=0.11)
    sawn("bone", jaw, 0.3, facing="Y", bevel=0.035, rounding=0.07)
    drum("navy", 0.095, 0.375, (-0.2, 0, 0.62), "Y", 0.01, sides=18)
    drum("navy", 0.04, 0.372, (0.32, 0, 0.57), "Y", 0.005, sides=12)
    drum("navy", 0.05, 0.312, (-0.31, 0, 0.2), "Y", 0.005, sides=12)
    for side in (-1, 1):
        for x in (-0.02, 0.1, 0.22, 0.34):
            egg("white", (0.045, 0.035, 0.075), (x, side * 0.125, 0.4), 8)
        for x in (0.04, 0.16, 0.28):
            egg("white", (0.04, 0.03, 0.06), (x, side * 0.105, 0.19), 8)


@sideways
def stegosaurus_rib_cage():
    spine = [(-0.44, 0, 0.1), (-0.34, 0, 0.42), (-0.05, 0, 0.62), (0.24, 0, 0.5), (0.42, 0, 0.2)]
    bent("bone", spine, [0.03, 0.05, 0.06, 0.05, 0.035], sides=10)
    for x, z, r in ((-0.24, 0.5, 0.25), (-0.08, 0.6, 0.32), (0.08, 0.58, 0.32), (0.23, 0.48, 0.25)):
        for side in (-1, 1):
            bent("bone", [(x, 0, z), (x, side * r * 0.85, z * 0.78), (x, side * r, z * 0.36), (x, side * r * 0.75, 0.0)],
                 [0.035, 0.036, 0.034, 0.03])
    for x, z, size in ((-0.32, 0.5, 0.1), (-0.17, 0.63, 0.13), (0.0, 0.7, 0.15), (0.17, 0.63, 0.13), (0.31, 0.48, 0.1)):
        sawn("lava", [(-size * 0.8, 0), (0, -size * 0.5), (size * 0.8, 0), (0, size * 1.2)], 0.05, (x, 0, z), "Y", rounding=0.04)


def scales(places):
    for x, z, size in places:
        sawn("lava", [(-size, 0), (size, 0), (0, size * 1.3)], 0.045, (x, 0, z), "Y", bevel=0.01, rounding=0.03)


@sideways
def sea_serpent_head():
    bent("serpent", [(-0.3, 0, 0.0), (-0.27, 0, 0.28), (-0.08, 0, 0.5), (0.02, 0, 0.74)], [0.15, 0.15, 0.125, 0.12], sides=14)
    bent("lemon", [(-0.2, 0, 0.02), (-0.18, 0, 0.28), (0.015, 0, 0.5), (0.08, 0, 0.7)], [0.1, 0.1, 0.09, 0.08], sides=10)
    egg("serpent", (0.21, 0.17, 0.15), (0.1, 0, 0.82), 16)
    egg("serpent", (0.15, 0.13, 0.095), (0.28, 0, 0.77), 14)
    for side in (-1, 1):
        eye((0.17, side * 0.105, 0.93), 0.062, side * 22)
        ball("navy", 0.016, (0.415, side * 0.05, 0.81), sides=8)
        bent("lava", [(0.0, side * 0.12, 0.86), (-0.12, side * 0.24, 0.94)], [0.05, 0.02], flat=0.5)
    scales([(-0.36, 0.32, 0.08), (-0.2, 0.52, 0.08), (-0.08, 0.72, 0.08), (-0.02, 0.94, 0.08)])


@sideways
def sea_serpent_back():
    bent("serpent", [(-0.33, 0, 0.0), (-0.28, 0, 0.22), (0, 0, 0.42), (0.28, 0, 0.22), (0.33, 0, 0.0)],
         [0.13, 0.15, 0.165, 0.15, 0.13], sides=14)
    scales([(-0.23, 0.43, 0.1), (0, 0.55, 0.12), (0.23, 0.43, 0.1)])


@sideways
def sea_serpent_tail():
    bent("serpent", [(0.33, 0, 0.0), (0.24, 0, 0.24), (0.02, 0, 0.27), (-0.16, 0, 0.42), (-0.12, 0, 0.66)],
         [0.13, 0.135, 0.11, 0.08, 0.05], sides=12)
    for side in (-1, 1):
        bent("lava", [(-0.12, 0, 0.64), (-0.1 + side * 0.1, 0, 0.76), (-0.08 + side * 0.2, 0, 0.8)], [0.05, 0.075, 0.03],
             flat=0.5)
    scales([(0.2, 0.37, 0.09), (0.0, 0.4, 0.08), (-0.18, 0.5, 0.06)])


# City

def city_apartment_complex_1():
    box("stone", (0.7, 0.7, 0.06), (0, 0, 0.03), 0.02, segments=2)
    box("brick", (0.52, 0.56, 1.06), (0, 0, 0.57))
    windows(0.52, [(y, z) for z in (0.46, 0.68, 0.9) for y in (-0.15, 0.15)], (0.14, 0.12))
    windows(0.56, [(0, z) for z in (0.46, 0.68, 0.9)], (0.14, 0.12), "Y")
    box("cream", (0.58, 0.62, 0.06), (0, 0, 1.08), 0.02, segments=2)
    drum("pond", 0.11, 0.18, (-0.08, 0.1, 1.19), bevel=0.015, sides=16)
    spire("taxi", 0.13, 0.09, (-0.08, 0.1, 1.27), 16)
    door("glass", 0.26, height=0.22)
    awning("taxi", 0.3, 0.5, 0.33)


def awning(colour, x, width, z):
    """Striped, over a door or a counter."""
    count = 6
    for k in range(count):
        y = (k + 0.5) * width / count - width / 2
        sawn((colour, "white")[k % 2], [(-0.05, -0.03), (0.07, -0.06), (0.07, -0.02), (-0.05, 0.05)], width / count, (x, y, z),
             "Y", bevel=0.006, rounding=0.01)


def city_apartment_complex_2():
    box("stone", (0.78, 0.86, 0.06), (0, 0, 0.03), 0.02, segments=2)
    box("glass", (0.5, 0.4, 0.92), (-0.06, 0.18, 0.5))
    box("taxi", (0.52, 0.38, 0.56), (0, -0.2, 0.32))
    windows(0.5, [(0.1, z) for z in (0.3, 0.5, 0.7, 0.86)] + [(0.26, z) for z in (0.3, 0.5, 0.7, 0.86)], (0.09, 0.09),
            at=(-0.06, 0))
    windows(0.52, [(-0.28, 0.42), (-0.12, 0.42)], (0.09, 0.11))
    door("brick", 0.26, -0.2)
    box("cream", (0.54, 0.44, 0.05), (-0.06, 0.18, 0.97), 0.02, segments=2)
    box("meadow", (0.56, 0.42, 0.05), (0, -0.2, 0.61), 0.02, segments=2)
    for x, y in ((0.12, -0.3), (-0.1, -0.28), (0.1, -0.1)):
        ball("park", 0.085, (x, y, 0.68), sides=12)
    drum("navy", 0.014, 0.24, (-0.14, 0.24, 1.1), bevel=0, sides=8)
    ball("red", 0.035, (-0.14, 0.24, 1.23), sides=8)


def graffiti_advertisement_panel():
    for y in (-0.28, 0.28):
        drum("navy", 0.035, 0.5, (0, y, 0.25), sides=12, bevel=0.01)
    box("navy", (0.1, 0.92, 0.56), (0, 0, 0.62), 0.05)
    box("cream", (0.12, 0.82, 0.46), (0, 0, 0.62), 0.03, segments=2)
    for colour, r in (("candy", 0.31), ("taxi", 0.235), ("glass", 0.16)):
        bent(colour, [(0.062, r * math.cos(a) - 0.04, 0.46 + r * math.sin(a)) for a in (math.pi * k / 6 for k in range(7))],
             0.034, steps=2)
    for y, z, r in ((-0.33, 0.46, 0.055), (-0.25, 0.47, 0.07), (-0.17, 0.455, 0.05)):
        ball("white", r, (0.07, y, z), sides=10)
    sawn("brick", star(5, 0.12), 0.06, (0.07, 0.3, 0.72), rounding=0.02)


def top_hat_shaped_tree():
    taper("brick", (0.24, 0.24, 0.16), (0, 0, 0), 1.25, 0.03)
    trunk(0.5, 0.04)
    turned("park", [(0, 0.48), (0.29, 0.46), (0.3, 0.52), (0.18, 0.55), (0.21, 0.92), (0, 0.94)], sides=24, rounding=0.04)
    turned("brick", [(0.18, 0.56), (0.205, 0.56), (0.212, 0.66), (0.18, 0.66)], sides=24, rounding=0.005)


def hospital():
    box("white", (0.56, 0.86, 0.44), (-0.04, 0, 0.22))
    box("white", (0.48, 0.4, 0.72), (-0.02, 0, 0.36))
    box("glass", (0.6, 0.9, 0.05), (-0.04, 0, 0.45), 0.02, segments=2)
    box("glass", (0.52, 0.44, 0.05), (-0.02, 0, 0.73), 0.02, segments=2)
    sawn("red", heart(0.12), 0.06, (0.23, 0, 0.56), rounding=0.03, bevel=0.02)
    windows(0.56, [(-0.32, 0.28), (0.32, 0.28)], (0.1, 0.13), at=(-0.04, 0), frame="glass")
    door("glass", 0.23, width=0.22, height=0.24, frame="red")
    drum("red", 0.13, 0.03, (-0.02, 0, 0.765), bevel=0.01, sides=20)
    drum("white", 0.09, 0.035, (-0.02, 0, 0.768), bevel=0.008, sides=18)


def fire_station():
    """The engine looks out of its gate."""
    box("red", (0.5, 0.6, 0.46), (-0.04, 0.14, 0.23))
    box("cream", (0.56, 0.64, 0.06), (-0.04, 0.14, 0.48), 0.02, segments=2)
    box("red", (0.3, 0.28, 0.86), (-0.08, -0.3, 0.43), 0.03)
    lean(spire("taxi", 0.24, 0.2, (-0.08, -0.3, 0.85), 4, 0.05), z=45)
    windows(0.3, [(-0.3, 0.66)], (0.12, 0.14), at=(-0.08, 0))
    sawn("white", arch(0.46, 0.42), 0.05, (0.2, 0.14, 0), rounding=0.06)
    sawn("navy", arch(0.38, 0.37), 0.07, (0.2, 0.14, 0), rounding=0.05)
    box("red", (0.24, 0.3, 0.2), (0.28, 0.14, 0.17), 0.04, segments=2)
    box("glass", (0.2, 0.24, 0.09), (0.27, 0.14, 0.28), 0.03, segments=2)
    box("white", (0.06, 0.32, 0.05), (0.4, 0.14, 0.08), 0.02, segments=2)
    for y in (0.04, 0.24):
        ball(LAMP, 0.035, (0.395, y, 0.16), sides=10)
    egg("blue", (0.05, 0.05, 0.07), (-0.04, 0.14, 0.52), 10)


def police_station():
    box("blue", (0.54, 0.84, 0.46), (-0.04, 0, 0.23))
    box("cream", (0.6, 0.9, 0.06), (-0.04, 0, 0.48), 0.02, segments=2)
    box("white", (0.16, 0.42, 0.07), (0.28, 0, 0.035), 0.02, segments=2)
    for y in (-0.16, 0.16):
        drum("white", 0.035, 0.34, (0.3, y, 0.22), sides=12, bevel=0.01)
    gable("white", 0.2, 0.46, 0.18, (0.27, 0, 0.38))
    sawn("taxi", star(5, 0.16), 0.06, (0.2, 0, 0.7), rounding=0.02, bevel=0.015)
    box("blue", (0.3, 0.4, 0.3), (0.02, 0, 0.64), 0.04)
    windows(0.54, [(-0.3, 0.26), (0.3, 0.26)], (0.11, 0.15), at=(-0.04, 0))
    door("navy", 0.23)
    drum("white", 0.07, 0.05, (0.02, 0, 0.81), sides=14, bevel=0.01)
    egg("glass", (0.06, 0.06, 0.09), (0.02, 0, 0.83), 12)


def factory():
    box("brick", (0.5, 0.86, 0.34), (0.06, 0, 0.17), 0.03)
    for y in (-0.29, 0, 0.29):
        sawn("glass", [(-0.145, 0), (0.145, 0), (0.145, 0.05), (-0.12, 0.2), (-0.145, 0.2)], 0.52, (0.06, y, 0.33), rounding=0.02)
    windows(0.5, [(-0.29, 0.2), (0.29, 0.2)], (0.14, 0.12), at=(0.06, 0))
    door("navy", 0.31, height=0.26, width=0.2)
    for y, high in ((-0.22, 0.96), (0.1, 0.8)):
        drum("cream", 0.09, high, (-0.28, y, high / 2), top=0.07, sides=16, bevel=0.015)
        drum("red", 0.083, 0.07, (-0.28, y, high - 0.07), sides=16, bevel=0.01)


@sideways
def cargo_ship():
    hull("red", 0.94, 0.38, 0.08, (0, 0, 0), 0.85)
    hull("deep", 0.97, 0.41, 0.14, (0, 0, 0.07), 0.93)
    for x, y, z, colour in ((-0.1, -0.09, 0, "taxi"), (-0.1, 0.09, 0, "brick"), (0.08, -0.09, 0, "park"), (0.08, 0.09, 0, "taxi"),
                            (0.24, 0, 0, "brick"), (-0.1, 0, 1, "glass"), (0.08, 0, 1, "candy")):
        box(colour, (0.17, 0.17, 0.13), (x, y, 0.275 + z * 0.13), 0.018, segments=2)
    box("white", (0.17, 0.3, 0.32), (-0.33, 0, 0.36), 0.03, segments=2)
    box(LAMP, (0.18, 0.24, 0.07), (-0.33, 0, 0.44), 0.012, segments=1)
    drum("red", 0.05, 0.16, (-0.36, 0, 0.58), sides=12, bevel=0.01)


# Magical kingdom

def timber_framed_house():
    box("stone", (0.44, 0.48, 0.26), (0, 0, 0.13), 0.03)
    box("cream", (0.54, 0.58, 0.32), (0, 0, 0.42), 0.03)
    gable("dusk", 0.68, 0.76, 0.48, (0, 0, 0.56))
    for y in (-0.27, 0, 0.27):
        box("wood_dark", (0.57, 0.045, 0.32), (0, y, 0.42), 0.012, segments=1)
    for z in (0.28, 0.55):
        box("wood_dark", (0.575, 0.6, 0.045), (0, 0, z), 0.012, segments=1)
    windows(0.56, [(-0.135, 0.42), (0.135, 0.42)], (0.1, 0.12), frame="wood_dark")
    sawn("blossom", heart(0.09), 0.72, (0, 0, 0.76), rounding=0.03)
    door("blossom", 0.22, frame="wood_dark")
    box("cream", (0.1, 0.1, 0.3), (-0.14, -0.2, 0.9), 0.02, segments=2)


def castle_wall():
    """As long as a tile, so that walls join."""
    box("marble", (0.24, 0.99, 0.42), (0, 0, 0.21), 0.025)
    box("lilac", (0.3, 0.995, 0.07), (0, 0, 0.42), 0.02, segments=2)
    for y in (-0.4, -0.2, 0, 0.2, 0.4):
        box("marble", (0.11, 0.11, 0.1), (0.08, y, 0.49), 0.02, segments=2)
    sawn("lilac", arch(0.3, 0.32), 0.27, (0, 0, 0), rounding=0.08)
    sawn("wood", arch(0.23, 0.28), 0.29, (0, 0, 0), rounding=0.07)
    for side in (-1, 1):
        sawn("blossom", [(-0.06, 0.1), (0.06, 0.1), (0.06, -0.06), (0, -0.12), (-0.06, -0.06)], 0.03, (0.125, side * 0.32, 0.26),
             rounding=0.02)


def castle_tower():
    turned("marble", [(0, 0), (0.29, 0), (0.24, 0.12), (0.22, 0.66), (0.28, 0.74), (0.28, 0.84), (0, 0.84)], sides=24,
           rounding=0.04)
    for x, y, a in around(8, 0.25):
        box("marble", (0.08, 0.1, 0.1), (x, y, 0.87), 0.02, a, segments=1)
    spire("dusk", 0.25, 0.5, (0, 0, 0.86), 24)
    flag("gold", (0, 0, 1.3), 0.17, 0.15)
    drum("lilac", 0.225, 0.04, (0, 0, 0.4), bevel=0.01, sides=24)
    sawn(LAMP, arch(0.1, 0.15), 0.47, (0, 0, 0.48), rounding=0.04)
    sawn(LAMP, arch(0.1, 0.15), 0.47, (0, 0, 0.48), "Y", rounding=0.04)
    door("blossom", 0.25, height=0.26, frame="lilac")


def toadstool(at, height, radius, colour):
    x, y, _ = at
    stem = [(0, 0), (radius * 0.42, 0), (radius * 0.3, height * 0.5), (radius * 0.34, height), (0, height)]
    cap = [(0, -0.02), (radius, -0.04), (radius * 0.97, radius * 0.3), (radius * 0.5, radius * 0.72), (0, radius * 0.78)]
    turned("cream", stem, at, 12, 0.04)
    turned(colour, cap, (x, y, height), 20, 0.09)
    for a, b, _ in around(5, radius * 0.72, 10):
        ball("white", radius * 0.17, (x + a, y + b, height + radius * 0.44), sides=8)
    ball("white", radius * 0.2, (x, y, height + radius * 0.7), sides=8)


def mushroom_cluster():
    toadstool((-0.08, 0.08, 0), 0.42, 0.3, "blossom")
    toadstool((0.2, -0.2, 0), 0.22, 0.18, "dream")
    toadstool((0.24, 0.24, 0), 0.12, 0.13, "gold")


def megalith():
    egg("meadow", (0.42, 0.42, 0.05), (0, 0, 0), 16)
    for side in (-1, 1):
        taper("stone", (0.24, 0.24, 0.58), (0, side * 0.25, 0), 0.85, 0.06, side * 0.1)
    lean(box("stone", (0.3, 0.9, 0.2), (0, 0, 0.66), 0.07), x=3)
    swirl = [(0.16, 0.1 * k / 14 * math.cos(k * 0.75), 0.66 + 0.09 * k / 14 * math.sin(k * 0.75)) for k in range(15)]
    bent(LAMP, swirl, 0.016, sides=6, steps=1)
    for side in (-1, 1):
        sawn(LAMP, star(4, 0.065, 0.4), 0.04, (0.105, side * 0.25, 0.34), rounding=0.012)
    toadstool((0.26, -0.02, 0), 0.08, 0.08, "blossom")


def weeping_willow():
    bent("wood", [(0.02, 0, 0), (-0.03, 0, 0.25), (0, 0, 0.6)], [0.11, 0.07, 0.09], sides=10)
    egg("dream", (0.27, 0.27, 0.22), (0, 0, 0.74), 14)
    for k, (x, y, a) in enumerate(around(13, 1, 4)):
        low = (0.24, 0.42, 0.32, 0.5)[k % 4]
        path = [(x * far, y * far, z) for far, z in ((0.05, 0.93), (0.22, 0.88), (0.34, 0.68), (0.36, low))]
        bent(("dream", "lilac")[k % 2], path, [0.05, 0.085, 0.092, 0.04], sides=7, steps=2)


def elder_tree():
    """The oldest tree of the kingdom, with somebody's door in it."""
    turned("wood_dark", [(0, 0), (0.24, 0), (0.17, 0.16), (0.14, 0.4), (0.2, 0.6), (0, 0.6)], sides=16, rounding=0.08)
    for x, y, a in around(5, 1, 36):
        bent("wood_dark", [(x * 0.12, y * 0.12, 0.14), (x * 0.27, y * 0.27, 0.05), (x * 0.4, y * 0.4, 0.0)], [0.075, 0.055, 0.03])
    for x, y, z, r in ((0, 0, 0.86, 0.27), (0.2, 0.2, 0.72, 0.19), (0.18, -0.22, 0.74, 0.18), (-0.2, 0.18, 0.74, 0.19),
                       (-0.2, -0.18, 0.72, 0.19), (0, 0.02, 1.06, 0.15)):
        ball("blossom", r, (x, y, z), sides=12)
    door("dusk", 0.19, height=0.22, width=0.14, frame="gold")
    drum("gold", 0.06, 0.05, (0.135, 0, 0.4), "X", 0.01, sides=14)
    drum(LAMP, 0.042, 0.07, (0.135, 0, 0.4), "X", 0.01, sides=14)
    for x, y, z in ((0.24, 0.05, 0.95), (0.32, 0.28, 0.78), (0.3, -0.26, 0.82), (0.1, -0.2, 1.02), (0.1, 0.2, 1.05)):
        ball("gold", 0.035, (x, y, z), sides=8)


# Coaster city

def bouncy_castle():
    box("lemon", (0.9, 0.9, 0.16), (0, 0, 0.08), 0.07)
    for x, y, a in around(4, 0.5, 45):
        drum("candy", 0.12, 0.56, (x, y, 0.4), bevel=0.05, sides=14)
        spire("mint", 0.14, 0.24, (x, y, 0.66), 16, 0.05)
    for side in (-1, 1):
        bent("lemon", [(-0.3, side * 0.37, 0.24), (0.3, side * 0.37, 0.24)], 0.09)
        bent("candy", [(-0.3, side * 0.37, 0.4), (0.3, side * 0.37, 0.4)], 0.08)
    bent("lemon", [(-0.37, -0.3, 0.24), (-0.37, 0.3, 0.24)], 0.09)
    bent("candy", [(-0.37, -0.3, 0.4), (-0.37, 0.3, 0.4)], 0.08)
    bent("mint", [(0.34, -0.34, 0.6), (0.34, -0.2, 0.74), (0.34, 0, 0.79), (0.34, 0.2, 0.74), (0.34, 0.34, 0.6)], 0.07, sides=10)
    box("candy", (0.1, 0.4, 0.1), (0.43, 0, 0.05), 0.045, segments=2)


def balloon(colour, at):
    turned(colour, [(0, -0.18), (0.03, -0.17), (0.02, -0.14), (0.12, 0), (0.09, 0.12), (0, 0.155)], at, 14, 0.055)


def balloons():
    box("cherry", (0.2, 0.2, 0.16), (0, 0, 0.08), 0.025, segments=2)
    for y in (-0.04, 0.04):
        egg("lemon", (0.03, 0.05, 0.035), (0, y, 0.18), 8)
    for size in ((0.205, 0.05, 0.165), (0.05, 0.205, 0.165)):
        box("lemon", size, (0, 0, 0.08), 0.008, segments=1)
    for x, y, z, colour in ((0, 0, 1.0, "cherry"), (0.17, 0.17, 0.8, "lemon"), (0.15, -0.19, 0.78, "candy"),
                            (-0.19, 0.1, 0.82, "mint"), (-0.13, -0.16, 0.86, "glass")):
        bent("white", [(0, 0, 0.16), (x * 0.5, y * 0.5, z * 0.5), (x, y, z - 0.15)], 0.007, sides=5, steps=2)
        balloon(colour, (x, y, z))


CARTS = 6


@sideways
def ferris_wheel():
    """Its stand. The wheel turns between the legs, around y."""
    box("lemon", (0.9, 0.5, 0.07), (0, 0, 0.035), 0.03, segments=2)
    for y in (-0.2, 0.2):
        for x in (-0.27, 0.27):
            bent("white", [(x, y, 0.06), (0, y, 0.74)], 0.04)
        drum("cherry", 0.09, 0.06, (0, y, 0.74), "Y", 0, sides=14)


def ferris_wheel_wheel():
    """Around its axle."""
    for y in (-0.125, 0.125):
        bent("cherry", [(0.46 * math.cos(a), y, 0.46 * math.sin(a)) for a in (k * math.pi / 12 for k in range(25))], 0.034,
             sides=7, steps=1)
        for k in range(CARTS // 2):
            a = math.pi * k / (CARTS // 2)
            x, z = 0.46 * math.cos(a), 0.46 * math.sin(a)
            bent("white", [(-x, y, -z), (x, y, z)], 0.022, sides=5)
    bent("white", [(0, -0.22, 0), (0, 0.22, 0)], 0.035, sides=6)


def ferris_wheel_cart(colour=PAINT):
    """Hangs from the point it is built around. In the game the material gives the colour."""
    tub = turned(colour, [(0, -0.18), (0.09, -0.16), (0.12, -0.05), (0.1, -0.05), (0, -0.08)], sides=12, rounding=0.02)
    tub.scale = (1, 0.72, 1)
    bent("white", [(0, -0.12, 0), (0, 0.12, 0)], 0.024, sides=5)
    bent("white", [(0, 0, 0), (0, 0, -0.1)], 0.02, sides=5)


def carousel():
    """Its base; the rest turns."""
    drum("cherry", 0.46, 0.07, (0, 0, 0.035), bevel=0.02, sides=32)
    for x, y, a in around(12, 0.455):
        ball(LAMP, 0.022, (x, y, 0.045), sides=6)


def carousel_top():
    drum("cream", 0.43, 0.05, (0, 0, 0.09), bevel=0.015, sides=32)
    drum("lemon", 0.09, 0.6, (0, 0, 0.4), bevel=0.02, sides=14)
    turned(("candy", "white"), [(0.41, 0.63), (0.41, 0.71), (0.06, 0.95), (0, 0.95)], (0, 0, 0), 32, 0.025, 16)
    drum("candy", 0.4, 0.03, (0, 0, 0.645), bevel=0, sides=32)
    ball("lemon", 0.05, (0, 0, 0.97), sides=12)
    for k, (x, y, a) in enumerate(around(4, 0.29, 20)):
        drum("lemon", 0.014, 0.54, (x, y, 0.38), bevel=0, sides=6)
        horse(("mint", "white", "glass", "pumpkin")[k], x, y, 0.3 + 0.05 * (k % 2), a - math.pi / 2)


def horse(colour, x, y, z, turn):
    """Sawn from a board."""
    outline = [(-0.13, 0.04), (0.04, 0.04), (0.09, 0.17), (0.19, 0.1), (0.18, 0.055), (0.13, 0.055), (0.1, -0.04),
               (0.13, -0.14), (0.08, -0.14), (0.04, -0.06), (-0.06, -0.06), (-0.09, -0.14), (-0.14, -0.14)]
    saddle = [(-0.06, 0.055), (0.03, 0.055), (0.03, -0.03), (-0.06, -0.03)]
    sawn(colour, outline, 0.075, (x, y, z), "Y", bevel=0.014, rounding=0.02, turn=turn)
    sawn("cherry", saddle, 0.085, (x, y, z), "Y", bevel=0, rounding=0, turn=turn)


def stand(colour):
    """A stall on wheels; what it sells is on its roof."""
    box(colour, (0.4, 0.56, 0.26), (0, 0, 0.25), 0.035)
    box("white", (0.48, 0.64, 0.04), (0, 0, 0.39), 0.015, segments=2)
    for x in (-0.17, 0.17):
        for y in (-0.25, 0.25):
            drum("white", 0.018, 0.3, (x, y, 0.54), bevel=0, sides=8)
    for y in (-0.17, 0.17):
        wheels(0.46, (0, y, 0.11), 0.11)


def hot_dog_stand():
    stand("cherry")
    box("lemon", (0.5, 0.7, 0.05), (0, 0, 0.7), 0.02, segments=2)
    bent("wood", [(0.09, -0.27, 0.79), (0.09, 0.27, 0.79)], 0.09, sides=12)
    bent("wood", [(-0.09, -0.27, 0.79), (-0.09, 0.27, 0.79)], 0.09, sides=12)
    bent("red", [(0, -0.36, 0.86), (0, 0, 0.85), (0, 0.36, 0.86)], 0.085, sides=12)
    bent("lemon", [(0.035 * (-1) ** k, -0.28 + k * 0.07, 0.94) for k in range(9)], 0.02, sides=6, steps=2)


def cotton_candy_stand():
    stand("mint")
    turned(("candy", "white"), [(0.36, 0.64), (0.34, 0.69), (0.1, 0.8), (0, 0.8)], (0, 0, 0), 24, 0.03, 12)
    turned("white", [(0, 0.65), (0.35, 0.645), (0, 0.66)], sides=24, rounding=0)
    turned("cream", [(0, 0.74), (0.02, 0.74), (0.07, 0.94), (0, 0.94)], sides=12, rounding=0.01)
    for x, y, z, r in ((0, 0, 1.04, 0.17), (0.1, 0.08, 0.98, 0.12), (0.09, -0.1, 0.99, 0.12), (-0.1, 0, 0.98, 0.13),
                       (0.02, 0.04, 1.17, 0.11)):
        ball("candy", r, (x, y, z), sides=14)


def popcorn_machine():
    for y in (-0.15, 0.15):
        wheels(0.52, (0, y, 0.1), 0.1)
    taper("cherry", (0.46, 0.46, 0.52), (0, 0, 0.12), 1.24, 0.03)
    for k in (-1, 0, 1):
        taper("white", (0.475, 0.075, 0.5), (0, k * 0.155, 0.13), 1.24, 0.01)
        taper("white", (0.075, 0.475, 0.5), (k * 0.155, 0, 0.13), 1.24, 0.01)
    for k, (x, y, a) in enumerate(list(around(9, 0.23)) + list(around(5, 0.11, 20))):
        ball(("cream", "lemon", "cream")[k % 3], 0.088, (x, y, 0.66 + (0.09 if k > 8 else 0)), sides=9)
    ball("cream", 0.09, (0, 0, 0.84), sides=10)
    sawn("lemon", star(5, 0.13), 0.05, (0.28, 0, 0.4), rounding=0.02)


def big_top():
    turned(("cherry", "white"), [(0.4, 0), (0.42, 0.34)], (0, 0, 0), 32, 0, 16)
    turned(("cherry", "white"), [(0.46, 0.3), (0.46, 0.36), (0.2, 0.58), (0.05, 0.86), (0, 0.87)], (0, 0, 0), 32, 0.06, 16)
    drum("cherry", 0.45, 0.02, (0, 0, 0.31), bevel=0, sides=32)
    for x, y, a in around(16, 0.46, 11):
        ball("lemon", 0.03, (x, y, 0.3), sides=8)
    sawn("navy", arch(0.2, 0.26), 0.1, (0.38, 0, 0), rounding=0.06)
    for side in (-1, 1):
        sawn("lemon", [(0, 0.27), (side * 0.13, 0.27), (side * 0.13, 0)], 0.05, (0.42, side * 0.02, 0), bevel=0.01,
             rounding=0.025)
    flag("lemon", (0, 0, 0.84), 0.26, 0.18)


# In the air. They fly along +x, around their own middle.

def hot_air_balloons():
    turned(("red", "cream"), [(0, -0.12), (0.07, -0.12), (0.24, 0.12), (0.2, 0.34), (0, 0.42)], sides=24, rounding=0.1, stripes=8)
    turned("yellow", [(0.065, -0.13), (0.085, -0.13), (0.1, -0.09), (0.07, -0.09)], sides=16, rounding=0)
    for x, y, _ in around(4, 0.06, 45):
        drum("wood_dark", 0.008, 0.14, (x, y, -0.18), bevel=0, sides=6)
    taper("wood", (0.13, 0.13, 0.11), (0, 0, -0.34), 1.2, 0.02)


def bird(body, wing, beak, crest=None):
    egg(body, (0.19, 0.1, 0.09), (0, 0, 0), 14)
    ball(body, 0.085, (0.16, 0, 0.07), sides=12)
    bent(beak, [(0.22, 0, 0.06), (0.33, 0, 0.04)], [0.034, 0.014])
    bent(wing, [(-0.16, 0, 0.0), (-0.28, 0, 0.02)], [0.05, 0.07], flat=0.35)
    if crest:
        bent(crest, [(0.12, 0, 0.12), (0.0, 0, 0.2)], [0.04, 0.015])
    for side in (-1, 1):
        eye((0.2, side * 0.055, 0.1), 0.03, side * 35)
    wings(body, wing)


def wings(inner, outer):
    for side in (-1, 1):
        bent(inner, [(0.02, side * 0.05, 0.03), (0.04, side * 0.22, 0.1), (-0.02, side * 0.34, 0.08)], [0.08, 0.085, 0.06],
             flat=0.35)
        bent(outer, [(-0.02, side * 0.33, 0.08), (-0.1, side * 0.46, 0.03)], [0.062, 0.03], flat=0.35)


def snow_owl():
    egg("white", (0.19, 0.14, 0.13), (-0.02, 0, 0), 14)
    ball("white", 0.14, (0.12, 0, 0.09), sides=14)
    for side in (-1, 1):
        egg("frost", (0.04, 0.07, 0.07), (0.225, side * 0.062, 0.12), 12)
        eye((0.25, side * 0.06, 0.125), 0.045)
        bent("white", [(0.1, side * 0.08, 0.2), (0.1, side * 0.12, 0.28)], [0.045, 0.015])
    bent("yellow", [(0.25, 0, 0.07), (0.29, 0, 0.03)], [0.028, 0.012])
    wings("white", "frost")


def albatrosses():
    bird("cream", "deep", "pumpkin")


def pterodactyls():
    bird("lava", "serpent", "yellow", "serpent")


def witch_on_broom():
    bent("wood", [(-0.26, 0, -0.06), (0.36, 0, -0.02)], 0.022)
    bent("yellow", [(-0.26, 0, -0.06), (-0.44, 0, -0.08)], [0.035, 0.075])
    turned("violet", [(0, -0.1), (0.13, -0.09), (0.05, 0.14), (0, 0.14)], sides=14)
    ball("shell", 0.105, (0.03, 0, 0.19), sides=12)
    for side in (-1, 1):
        eye((0.115, side * 0.042, 0.225), 0.03)
        bent("violet", [(0.02, side * 0.06, 0.06), (0.15, side * 0.04, 0.0)], 0.032)
    lean(turned("violet", [(0, 0), (0.14, 0), (0.14, 0.02), (0.075, 0.035), (0, 0.22)], (0.0, 0, 0.255), 16, 0.015), y=-28)
    lean(turned("pumpkin", [(0.07, 0.02), (0.084, 0.02), (0.07, 0.06), (0.05, 0.06)], (0.0, 0, 0.255), 16, 0), y=-28)


def plane():
    bent("red", [(0.2, 0, 0), (-0.08, 0, 0), (-0.32, 0, 0.05)], [0.11, 0.115, 0.04], sides=12)
    box("yellow", (0.17, 0.84, 0.035), (0.05, 0, 0.0), 0.016, segments=2)
    box("yellow", (0.1, 0.32, 0.03), (-0.34, 0, 0.06), 0.014, segments=2)
    sawn("red", [(-0.4, 0.05), (-0.26, 0.05), (-0.34, 0.2), (-0.42, 0.2)], 0.035, (0, 0, 0), "Y", rounding=0.03)
    egg("glass", (0.1, 0.075, 0.08), (0.0, 0, 0.1), 12)
    ball("navy", 0.04, (0.33, 0, 0), sides=10)


def plane_propeller():
    bent("cream", [(0, -0.15, 0), (0, 0.15, 0)], [0.03, 0.03], flat=0.5)


def pixie_dust_trails():
    sawn("gold", star(5, 0.16), 0.08, (0.16, 0, 0.04), "Y", rounding=0.03)
    for k, (x, z, r) in enumerate(((-0.04, -0.02, 0.07), (-0.17, 0.03, 0.055), (-0.28, -0.03, 0.042), (-0.37, 0.01, 0.03))):
        sawn(("blossom", "dream", "white", "gold")[k], star(4, r, 0.4), 0.04, (x, 0, z), "Y", rounding=0.012)


def balloons_trails():
    for x, y, z, colour in ((0, 0, 0.2, "cherry"), (-0.14, 0.08, 0.08, "lemon"), (0.13, -0.06, 0.06, "glass")):
        balloon(colour, (x, y, z))
        bent("white", [(x, y, z - 0.17), (x * 0.3, y * 0.3, -0.2), (0.02, 0, -0.34)], 0.008, sides=5, steps=2)


def named(*builders):
    """Each has the name that the game knows it by: snow_owl is SnowOwl."""
    return {"".join(word.capitalize() for word in build.__name__.split("_")): build for build in builders}


def builder(toy):
    """Cottage1 is built by cottage_1."""
    build = globals().get(toy.id.lower())
    assert build, f"toybox.txt has the toy {toy.name}, but nothing in toys.py builds it"
    return build


TOYS = {item.name: builder(item) for item in ITEMS if item.kind == "toy"}
FLYERS = named(hot_air_balloons, snow_owl, witch_on_broom, albatrosses, pterodactyls, plane, pixie_dust_trails, balloons_trails)

# What moves is a model of its own, around the point about which it moves: name, function, place on the toy.
MOVING = {
    "FerrisWheel": [("Wheel", ferris_wheel_wheel, (0, 0, 0.74))] +
                   [("Cart", ferris_wheel_cart, (x, 0, 0.74 + z)) for x, z, _ in around(CARTS, 0.46)],
    "Carousel": [("Top", carousel_top, (0, 0, 0))],
    "DolphinDuo": [("Dolphin", dolphin, (0.04, -0.11, 0.04)), ("Dolphin", dolphin, (-0.06, 0.13, 0.0))],
    "WitchCauldron": [("Bubbles", witch_cauldron_bubbles, (0, 0, 0))],
    "Plane": [("Propeller", plane_propeller, (0.37, 0, 0))],
}


def write_models(folder):
    for place, things in (("Toys", TOYS), ("AerialObjects", FLYERS)):
        for name, build in things.items():
            build()
            save(f"{folder}/{place}/{name}.glb", reach=0.35, stands=things is TOYS)
            for part, function in {part: function for part, function, _ in MOVING.get(name, [])}.items():
                function()
                save(f"{folder}/{place}/{name}{part}.glb", reach=0.35, stands=False)
        remove_others(f"{folder}/{place}")


if __name__ == "__main__":
    clear()
    write_models(os.path.join(HERE, "../../resources/Models"))
