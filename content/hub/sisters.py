"""Draws the maker's other games as toys of the same box: for each an icon, its name, a wide picture, a film and the figure alone.

Run in the project's folder:  nice blender -b --python-exit-code 1 -P content/hub/sisters.py -- content/hub/family.json FOLDER [CODES] [icon logo wide film figure]
Needs the packages blender, ffmpeg, python3-numpy, python3-pil and fonts-dosis.
"""
import json
import math
import os
import random
import subprocess
import sys

sys.path += ["content/look", "content/atlases"]
import bpy  # noqa: E402
import numpy  # noqa: E402
from mathutils import Matrix, Vector  # noqa: E402
from PIL import Image, ImageDraw, ImageFont  # noqa: E402

import kit  # noqa: E402
from atlas import developed  # noqa: E402
from parts import PALETTE, ball, bent, box, bush, drum, egg, gable, lean, sawn, solid, star, turned  # noqa: E402

FONT = "/usr/share/fonts/opentype/dosis/Dosis-ExtraBold.otf"
PALETTE.update({
    "frog": "63C04E", "frog_light": "CDEB95", "bear": "B0764C", "bear_light": "E9C79A", "down": "FFFFFF", "beak": "FF9A2E", "mole": "6F6786", "mouse": "B9B2C6",
    "pig": "FFA9BE", "night": "33476B", "octopus": "B58CF2", "shine": "FFFFFF", "steel": "AEBBD3", "road": "7C88A6", "cheese": "FFD34F", "earth": "3E9FE8",
})


# Helpers: toys look along +x, z is up, and a child's hand is about 0.1 large.

def put(build, at=(0, 0, 0), turn=0.0, size=1.0, tilt=(0, 0)):
    """Stands something at a place; tilted forwards and to its side, in degrees."""
    before = set(bpy.context.scene.objects)
    build()
    bpy.context.view_layer.update()
    where = (Matrix.Translation(at) @ Matrix.Rotation(math.radians(turn), 4, "Z") @ Matrix.Rotation(math.radians(tilt[0]), 4, "Y")
             @ Matrix.Rotation(math.radians(tilt[1]), 4, "X") @ Matrix.Diagonal((*(size if isinstance(size, tuple) else (size,) * 3), 1)))
    for obj in set(bpy.context.scene.objects) - before:
        obj.matrix_world = where @ obj.matrix_world


def eyes(x, z, apart, r=0.1, look=(0.25, 0.1), y=0.0):
    """Large, white and friendly; all look the same way."""
    for side in (-1, 1):
        ball("down", r, (x, y + side * apart, z), 1.12, sides=24)
        aside, up = look[0] * r, look[1] * r
        ball("night", r * 0.6, (x + r * 0.52, y + side * apart + aside, z + up), 1.15, sides=20)
        ball("down", r * 0.2, (x + r * 1.03, y + side * apart + aside + r * 0.2, z + up + r * 0.28), sides=12)


def smile(x, z, wide, deep=0.06, colour="night", r=0.016, y=0.0, bulge=0.05):
    bent(colour, [(x - bulge, y - wide, z + deep), (x, y - wide * 0.5, z + deep * 0.18), (x + bulge * 0.3, y, z), (x, y + wide * 0.5, z + deep * 0.18),
                  (x - bulge, y + wide, z + deep)], r)


def cheeks(x, z, apart, colour="pink", r=0.05, y=0.0):
    for side in (-1, 1):
        egg(colour, (r * 0.4, r, r * 0.75), (x, y + side * apart, z))


# The figures.

def frog(jumps=True):
    up = 0.16 if jumps else 0.0
    egg("frog", (0.33, 0.38, 0.36), (0, 0, 0.58 + up), 28)
    egg("frog_light", (0.2, 0.26, 0.24), (0.17, 0, 0.5 + up), 24)
    egg("frog", (0.34, 0.46, 0.28), (0.03, 0, 0.92 + up), 28)
    for side in (-1, 1):
        ball("frog", 0.165, (0.06, side * 0.24, 1.14 + up), sides=24)
    eyes(0.16, 1.16 + up, 0.24, 0.125, (0.0, 0.0))
    smile(0.37, 0.84 + up, 0.26, 0.09, r=0.02, bulge=0.14)
    cheeks(0.28, 0.9 + up, 0.33)
    for side in (-1, 1):
        hand = (0.14, side * 0.64, 1.04 + up) if jumps else (0.3, side * 0.46, 0.42)
        bent("frog", [(0.05, side * 0.28, 0.64 + up), (0.12, side * 0.5, 0.7 + up), hand], [0.08, 0.07, 0.065], sides=12)
        ball("frog", 0.09, hand, sides=16)
        bent("frog", [(0, side * 0.2, 0.36 + up), (0.04, side * 0.3, 0.24 + up), (0, side * 0.26, 0.16 + up)], 0.09, sides=12)
        foot = 0.02 + up
        turned("red", [(0, 0), (0.13, 0), (0.125, 0.24), (0, 0.24)], (0, side * 0.26, foot), 24, 0.05)
        egg("red", (0.2, 0.13, 0.09), (0.1, side * 0.26, foot + 0.08), 20)
        turned("cream", [(0, 0), (0.145, 0), (0.145, 0.05), (0, 0.05)], (0, side * 0.26, foot + 0.21), 24, 0.02)


def puddle(r=0.75, drops=True):
    turned("lagoon", [(0, 0), (r, 0), (r * 0.96, 0.045), (0, 0.045)], sides=40, rounding=0.03)
    turned("shallow", [(0, 0.0), (r * 0.68, 0.0), (r * 0.66, 0.06), (0, 0.06)], sides=40, rounding=0.02)
    if drops:
        for k in range(10):
            a = k * math.tau / 10 + 0.3
            high = 0.16 + 0.13 * (k * 7 % 3)
            d = r * (0.86 + 0.1 * (k % 2))
            egg("shallow", (0.05, 0.05, 0.085), (math.cos(a) * d, math.sin(a) * d, high), 12, (math.degrees(-math.sin(a)) * 0.4, math.degrees(math.cos(a)) * 0.4, 0))


def bear(hat=True):
    """Only what looks over the edge of a table."""
    egg("bear", (0.36, 0.44, 0.44), (0, 0, 0.18), 28)
    egg("bear", (0.36, 0.42, 0.37), (0.04, 0, 0.78), 28)
    for side in (-1, 1):
        ball("bear", 0.14, (0, side * 0.32, 1.05), sides=20)
        ball("bear_light", 0.085, (0.08, side * 0.325, 1.05), sides=16)
    egg("bear_light", (0.17, 0.2, 0.15), (0.32, 0, 0.68), 24)
    egg("night", (0.06, 0.08, 0.055), (0.475, 0, 0.75), 16)
    smile(0.47, 0.6, 0.08, 0.035)
    eyes(0.3, 0.86, 0.155, 0.095, (0.1, -0.2))
    cheeks(0.33, 0.72, 0.26)
    if hat:
        turned("down", [(0, 0), (0.22, 0), (0.23, 0.2), (0, 0.2)], (0, 0, 1.07), 28, 0.03)
        for k in range(6):
            a = k * math.tau / 6
            ball("down", 0.15, (math.cos(a) * 0.15, math.sin(a) * 0.17, 1.33), sides=18)
        ball("down", 0.19, (0, 0, 1.4), sides=20)


def bowl(dough=True):
    turned("yellow", [(0, 0), (0.26, 0), (0.48, 0.36), (0.52, 0.37), (0.52, 0.42), (0.46, 0.42), (0.4, 0.3), (0, 0.3)], sides=40, rounding=0.03)
    turned("cream", [(0.34, 0.13), (0.362, 0.13), (0.406, 0.21), (0.39, 0.21)], sides=40, rounding=0)
    if dough:
        turned("cream", [(0, 0.3), (0.43, 0.34), (0.3, 0.42), (0, 0.5)], sides=32, rounding=0.05)


def cook():
    put(bear, (-0.28, 0, 0.06))
    put(bowl, (0.3, 0, 0))
    bent("wood", [(0.32, 0.06, 0.3), (0.26, 0.34, 0.66), (0.22, 0.5, 0.92)], 0.035, sides=12)
    for side in (-1, 1):
        bent("bear", [(-0.1, side * 0.4, 0.36), (0.08, side * 0.54, 0.42), (0.24, side * (0.44 if side > 0 else 0.46), 0.6 if side > 0 else 0.46)], 0.1, sides=12)
        ball("bear", 0.115, (0.25, side * 0.46, 0.74 if side > 0 else 0.47), sides=18)


def chick():
    ball("yellow", 0.15, (0, 0, 0.14), sides=24)
    ball("yellow", 0.11, (0.03, 0, 0.3), sides=20)
    eyes(0.1, 0.32, 0.05, 0.032, (0, 0))
    lean(drum("beak", 0.03, 0.06, (0.155, 0, 0.285), "X", 0.004, 0.005, 12))
    for side in (-1, 1):
        egg("yellow", (0.08, 0.03, 0.06), (-0.02, side * 0.145, 0.16), 12)


def hen(nest=True):
    if nest:
        for k in range(3):
            r = 0.5 + 0.035 * (k % 2)
            bent("wood" if k % 2 else "planks", [(math.cos(a) * r, math.sin(a) * r, 0.07 + k * 0.075) for a in (math.tau * i / 24 for i in range(25))], 0.062, sides=10, steps=1)
        drum("wood_dark", 0.5, 0.12, (0, 0, 0.07), sides=32)
        for k in range(14):
            a = k * math.tau / 14 + 0.2
            bent("cheese", [(math.cos(a) * 0.5, math.sin(a) * 0.5, 0.2), (math.cos(a + 0.2) * 0.6, math.sin(a + 0.2) * 0.6, 0.27 + 0.05 * (k % 3))], 0.022)
    egg("down", (0.44, 0.42, 0.36), (0, 0, 0.5), 30)
    egg("down", (0.25, 0.25, 0.34), (0.12, 0, 0.85), 26)
    for side in (-1, 1):
        egg("white", (0.25, 0.08, 0.19), (-0.02, side * 0.4, 0.54), 20, (side * -8, 0, 0))
    for k in (-1, 0, 1):
        bent("down", [(-0.3, k * 0.06, 0.62), (-0.5, k * 0.14, 0.84), (-0.52, k * 0.18, 0.96)], [0.12, 0.09, 0.05], sides=12)
    for k, r in ((-1, 0.07), (0, 0.085), (1, 0.065)):
        egg("red", (r, 0.05, r * 1.2), (0.15 + k * 0.1, 0, 1.19 - abs(k) * 0.03), 16)
    drum("beak", 0.085, 0.18, (0.42, 0, 0.87), "X", 0.02, 0.01, 20)
    egg("red", (0.045, 0.045, 0.08), (0.36, 0, 0.74), 14)
    eyes(0.28, 0.96, 0.115, 0.08, (0, 0))
    cheeks(0.3, 0.84, 0.16, r=0.04)


def hen_with_chick():
    hen()
    put(chick, (0.02, 0, 1.2), size=1.05)


def rocket(blocks=False):
    """Fat, and a little tilted when it flies."""
    turned("down", [(0, 0.16), (0.24, 0.16), (0.38, 0.5), (0.36, 0.95), (0.2, 1.32), (0, 1.32)], sides=40, rounding=0.25)
    turned("red", [(0.3, 1.02), (0.325, 1.02), (0.2, 1.31), (0.06, 1.47), (0, 1.48)], sides=40, rounding=0.08)
    turned("red", [(0.31, 0.33), (0.335, 0.3), (0.37, 0.42), (0.35, 0.44)], sides=40, rounding=0)
    turned("yellow", [(0, 0.06), (0.2, 0.06), (0.24, 0.2), (0, 0.2)], sides=32, rounding=0.03)
    fin = [(0.0, 0.48), (0.3, 0.26), (0.32, -0.02), (0.18, 0.08), (0.0, 0.16)]
    for k in range(3):
        a = math.tau * k / 3 + math.pi
        obj = sawn("red", fin, 0.1, (0, 0, 0), "X", 0.03, 0.05)
        obj.matrix_world = Matrix.Rotation(a - math.pi / 2, 4, "Z") @ Matrix.Translation((0, 0.26, 0.06))
    drum("blue", 0.225, 0.1, (0.34, 0, 0.78), "X", 0.03, sides=36)
    drum("glass", 0.16, 0.12, (0.345, 0, 0.78), "X", 0.02, sides=36)


def flame():
    turned("pumpkin", [(0, -0.42), (0.17, -0.1), (0.15, 0.08), (0, 0.08)], sides=24, rounding=0.09)
    turned("yellow", [(0, -0.27), (0.11, -0.06), (0.09, 0.1), (0, 0.1)], (0.08, 0, 0), sides=20, rounding=0.06)


def mouse():
    """With a helmet of glass: only its rim is seen."""
    egg("mouse", (0.2, 0.2, 0.24), (0, 0, 0.2), 20)
    ball("mouse", 0.22, (0.02, 0, 0.56), sides=24)
    for side in (-1, 1):
        egg("mouse", (0.05, 0.14, 0.14), (-0.02, side * 0.22, 0.76), 20)
        egg("pink", (0.04, 0.1, 0.1), (0.02, side * 0.22, 0.76), 18)
    eyes(0.17, 0.6, 0.09, 0.062, (0.1, 0))
    ball("pink", 0.035, (0.25, 0, 0.52), sides=12)
    smile(0.215, 0.455, 0.06, 0.03, r=0.012)
    # An open helmet: its shell lies behind the face.
    egg("down", (0.25, 0.28, 0.28), (-0.08, 0, 0.57), 28)
    bent("red", [(-0.04 + math.cos(a) * 0.02, math.cos(a) * 0.275, 0.57 + math.sin(a) * 0.275) for a in (math.tau * i / 24 for i in range(25))], 0.028, steps=1)
    turned("glass", [(0.13, 0), (0.2, 0), (0.2, 0.07), (0.13, 0.07)], (0, 0, 0.33), 28, 0.03)


def space_trip():
    put(rocket, (0, -0.08, 0.0), tilt=(0, 14))
    put(flame, (-0.02, 0.0, 0.02), tilt=(0, 14))
    put(mouse, (-0.05, 0.5, 0.18), size=0.92, tilt=(0, -10))


def duck(glasses=True, colour="down"):
    egg(colour, (0.34, 0.36, 0.34), (0, 0, 0.36), 28)
    bent(colour, [(-0.24, 0, 0.42), (-0.42, 0, 0.52), (-0.5, 0, 0.66)], [0.16, 0.1, 0.03], sides=14)
    ball(colour, 0.29, (0.06, 0, 0.86), sides=30)
    bent(colour, [(0, 0, 1.12), (-0.03, 0, 1.22), (-0.1, 0, 1.25)], [0.05, 0.035, 0.02], sides=10)
    egg("beak", (0.17, 0.16, 0.05), (0.36, 0, 0.8), 22, (0, 6, 0))
    egg("beak", (0.13, 0.13, 0.04), (0.34, 0, 0.745), 20, (0, 16, 0))
    if glasses:
        for side in (-1, 1):
            obj = sawn("night", [(-0.12, 0.07), (0.12, 0.07), (0.1, -0.08), (-0.09, -0.08)], 0.06, (0.3, side * 0.135, 0.96), "X", 0.02, 0.05)
            lean(obj, 0, -8, side * 14)
            ball("glass", 0.022, (0.335, side * 0.135 - 0.05, 0.99), sides=10)
        box("night", (0.05, 0.09, 0.03), (0.325, 0, 0.985), 0.01)
        for side in (-1, 1):
            bent("night", [(0.27, side * 0.24, 0.98), (0.05, side * 0.3, 0.97)], 0.018)
    else:
        eyes(0.26, 0.95, 0.12, 0.075, (0, 0))
    for side in (-1, 1):
        egg("beak", (0.16, 0.1, 0.035), (0.14, side * 0.16, 0.035), 16)


def trumpet(colour="blue"):
    """Blown at its origin, away along +x."""
    bent(colour, [(0, 0, 0), (0.5, 0, 0.0)], 0.035, sides=14)
    obj = turned(colour, [(0.03, 0), (0.05, 0.08), (0.1, 0.18), (0.2, 0.26), (0.21, 0.28), (0.17, 0.28), (0.07, 0.18), (0.0, 0.12)], sides=28, rounding=0.02)
    obj.matrix_world = Matrix.Translation((0.42, 0, 0)) @ Matrix.Rotation(math.pi / 2, 4, "Y")
    bent(colour, [(0.12, 0, 0), (0.12, 0, -0.12), (0.36, 0, -0.12), (0.36, 0, 0)], 0.028, sides=12)
    for k in range(3):
        drum("yellow", 0.025, 0.1, (0.18 + k * 0.06, 0, 0.06), bevel=0.008, sides=14)


def trumpeter():
    duck()
    put(trumpet, (0.42, 0.02, 0.78), 50, 1.0, (-14, 0))
    bent("down", [(0.12, 0.3, 0.5), (0.32, 0.42, 0.56), (0.5, 0.3, 0.68)], [0.1, 0.085, 0.06], sides=14)
    bent("down", [(0.1, -0.3, 0.48), (0.24, -0.42, 0.38), (0.28, -0.42, 0.3)], [0.1, 0.09, 0.06], sides=14)


def fish(colour="pumpkin"):
    egg(colour, (0.15, 0.24, 0.19), (0, 0, 0), 24)
    sawn(colour, [(0.18, 0), (0.4, 0.17), (0.34, 0), (0.4, -0.17)], 0.07, (0, 0, 0), "X", 0.02, 0.05)
    sawn(colour, [(-0.08, 0.14), (0.12, 0.14), (0.08, 0.3)], 0.05, (0, 0, 0), "X", 0.015, 0.04)
    sawn("down", [(-0.02, 0.18), (0.05, 0.18), (0.05, -0.18), (-0.02, -0.18)], 0.3, (0, 0, 0), "X", 0.01, 0)
    ball("down", 0.06, (0.1, -0.1, 0.05), sides=16)
    ball("night", 0.037, (0.143, -0.115, 0.055), sides=14)


def submarine():
    """Its window looks at the viewer."""
    egg("yellow", (0.42, 0.62, 0.46), (0, 0, 0.52), 36)
    drum("pumpkin", 0.33, 0.16, (0.33, 0, 0.54), "X", 0.05, sides=40)
    drum("deep", 0.25, 0.18, (0.335, 0, 0.54), "X", 0.02, sides=40)
    egg("glass", (0.09, 0.235, 0.235), (0.4, 0, 0.54), 32)
    egg("down", (0.02, 0.05, 0.07), (0.475, -0.1, 0.64), 16, (20, 0, 0))
    turned("yellow", [(0, 0), (0.22, 0), (0.19, 0.2), (0, 0.2)], (0, 0, 0.9), 28, 0.05)
    turned("pumpkin", [(0, 0), (0.22, 0), (0.22, 0.05), (0, 0.05)], (0, 0, 1.07), 28, 0.02)
    bent("red", [(0, -0.04, 1.1), (0, -0.04, 1.36), (0.02, 0.12, 1.4)], 0.05, sides=14)
    drum("cream", 0.065, 0.04, (0.02, 0.17, 1.4), "Y", 0.01, sides=20)
    for k in (-1, 1):
        egg("red", (0.05, 0.05, 0.17), (0, -0.72, 0.52 + k * 0.15), 16)
    drum("red", 0.07, 0.16, (0, -0.64, 0.52), "Y", 0.02, sides=18)
    for a in range(8):
        y, z = math.cos(a * math.pi / 4) * 0.29, math.sin(a * math.pi / 4) * 0.29
        ball("cream", 0.022, (0.415, y, 0.54 + z), sides=10)


def dive():
    submarine()
    put(fish, (0.62, 0.36, 0.34), -10, 0.95)
    for y, z, r in ((-0.66, 0.95, 0.05), (-0.74, 1.12, 0.035), (-0.64, 1.25, 0.045), (0.62, 0.78, 0.035), (0.68, 0.94, 0.05)):
        ball("shallow", r, (0.2, y, z), sides=14)


def mole():
    egg("mole", (0.3, 0.33, 0.36), (0, 0, 0.3), 28)
    egg("mole", (0.28, 0.32, 0.28), (0.04, 0, 0.66), 28)
    egg("bear_light", (0.15, 0.16, 0.11), (0.27, 0, 0.6), 22)
    ball("pink", 0.07, (0.41, 0, 0.64), sides=20)
    smile(0.38, 0.53, 0.07, 0.03)
    eyes(0.24, 0.76, 0.125, 0.075, (0, 0))
    turned("yellow", [(0, 0), (0.34, 0), (0.33, 0.035), (0.28, 0.05), (0.25, 0.19), (0.14, 0.27), (0, 0.29)], (0.0, 0, 0.81), 36, 0.05)
    bent("yellow", [(0.25, 0, 0.92), (0.12, 0, 1.08), (-0.1, 0, 1.09), (-0.24, 0, 0.95)], 0.04, sides=12)


def digger_wheels(long=1.0, colour="night"):
    for side in (-1, 1):
        obj = box(colour, (long, 0.2, 0.28), (0, side * 0.34, 0.15), 0.13, segments=6)
        for k in range(3):
            drum("cheese", 0.075, 0.22, ((k - 1) * long * 0.3, side * 0.345, 0.15), "Y", 0.01, sides=16)


def digger():
    digger_wheels(0.95)
    box("pumpkin", (0.8, 0.72, 0.3), (0, 0, 0.42), 0.1, segments=5)
    put(mole, (0.0, 0, 0.36), size=1.16)
    box("pumpkin", (0.2, 0.86, 0.3), (0.36, 0, 0.6), 0.09, segments=5)
    for side in (-1, 1):
        drum("cream", 0.085, 0.05, (0.46, side * 0.29, 0.61), "X", 0.015, sides=22)
        drum("yellow", 0.06, 0.07, (0.46, side * 0.29, 0.61), "X", 0.015, sides=18)
    bent("pumpkin", [(0.1, 0.44, 0.5), (0.2, 0.6, 0.95), (0.5, 0.64, 0.86), (0.66, 0.64, 0.6)], 0.055, sides=12)
    obj = sawn("steel", [(-0.17, 0.16), (0.17, 0.16), (0.17, -0.08), (0.1, -0.16), (-0.1, -0.16), (-0.17, -0.08)], 0.24, (0.68, 0.64, 0.46), "X", 0.03, 0.05)
    for k in (-1, 0, 1):
        ball("steel", 0.04, (0.8, 0.64 + k * 0.1, 0.33), sides=10)


# The wide pictures: what happens in the game.

def flower(colour="pink"):
    bent("leaf", [(0, 0, 0), (0, 0, 0.26)], 0.02)
    for k in range(5):
        ball(colour, 0.05, (0.02, math.cos(k * math.tau / 5) * 0.065, 0.28 + math.sin(k * math.tau / 5) * 0.065), sides=12)
    ball("yellow", 0.045, (0.05, 0, 0.28), sides=12)


def reed(high=1.0):
    for k, (y, lean_) in enumerate(((0, 0), (0.1, 0.1), (-0.09, -0.12))):
        h = high * (1 - 0.18 * k)
        bent("leaf", [(0, y, 0), (0, y + lean_ * 0.4, h * 0.6), (0, y + lean_, h)], [0.03, 0.025, 0.012])
    bent("wood_dark", [(0, 0, high * 0.8), (0, 0, high * 1.06)], 0.055, sides=12)


def snail():
    bent("bear_light", [(-0.26, 0, 0.05), (0.1, 0, 0.06), (0.26, 0, 0.16), (0.27, 0, 0.27)], [0.05, 0.08, 0.08, 0.085], sides=14)
    for r, x in ((0.19, 0), (0.13, 0.015), (0.07, 0.03)):
        drum(("coral", "cream", "coral")[(r < 0.18) + (r < 0.1)], r, 0.16 + x * 3, (-0.06, 0, 0.25), "Y", 0.03, sides=28)
    eyes(0.33, 0.4, 0.055, 0.04, (0, 0))
    for side in (-1, 1):
        bent("bear_light", [(0.29, side * 0.04, 0.3), (0.32, side * 0.055, 0.38)], 0.018)


def paper_boat():
    sawn("down", [(-0.42, 0.2), (-0.26, 0), (0.26, 0), (0.42, 0.2), (0.12, 0.15), (0, 0.42), (-0.12, 0.15)], 0.2, (0, 0, 0), "X", 0.02, 0.015)


def tree(size=1.0, leaf="leaf_light"):
    bent("wood_dark", [(0, 0, 0), (0, 0, 0.5 * size)], 0.08 * size)
    for height, radius in ((0.75, 0.4), (1.12, 0.3), (1.4, 0.19)):
        egg(leaf, (radius * size, radius * size, radius * 0.85 * size), (0, 0, height * size), 24)


def pond():
    put(lambda: puddle(1.9, False), (-1.6, 1.5, 0), size=(1, 1.35, 1))
    put(lambda: puddle(0.62), (0.75, -0.65, 0))
    put(lambda: puddle(0.45, False), (0.7, -2.05, 0))
    put(lambda: puddle(0.34, False), (1.35, 0.55, 0))
    put(frog, (0.75, -0.65, 0.22), 8, 1.12)
    put(lambda: duck(False, "yellow"), (-1.35, 1.1, -0.02), -28, 0.8)
    put(paper_boat, (-1.2, 2.45, 0.03), 12, 1.0)
    put(snail, (0.75, 1.75, 0), -35, 1.15)
    bent("leaf", [(0.55, 2.2, 0), (0.55, 2.1, 0.5), (0.62, 1.85, 0.78), (0.7, 1.55, 0.72)], [0.03, 0.03, 0.03, 0.02])
    egg("leaf_light", (0.4, 0.55, 0.05), (0.62, 1.66, 0.8), 24, (-8, -6, 0))
    for x, y, h in ((-2.9, -0.9, 1.3), (-3.1, 3.7, 1.5), (-2.2, 3.6, 1.1), (-2.4, -2.9, 1.2)):
        put(lambda: reed(h), (x, y, 0))
    for x, y, c in ((0.2, -2.7, "pink"), (1.3, 2.6, "yellow"), (-0.6, -1.9, "cream"), (1.55, -1.3, "pink")):
        put(lambda: flower(c), (x, y, 0))
    for x, y, s in ((-4.2, -3.4, 1.5), (-4.6, 0.4, 1.3), (-4.4, 4.4, 1.7)):
        put(lambda: tree(s), (x, y, 0))


def strawberry():
    turned("red", [(0, 0), (0.07, 0.02), (0.17, 0.2), (0.12, 0.29), (0, 0.3)], sides=24, rounding=0.06)
    for k in range(5):
        egg("leaf", (0.09, 0.035, 0.02), (math.cos(k * 1.26) * 0.08, math.sin(k * 1.26) * 0.08, 0.31), 12, (0, 0, k * 72))
    for k in range(10):
        a, h = k * 2.4, 0.08 + 0.017 * k
        r = 0.07 + (h - 0.02) * 0.52
        ball("cheese", 0.012, (math.cos(a) * r, math.sin(a) * r, h), sides=8)


def cake():
    for k, (colour, y) in enumerate((("pink", 0), ("cream", 0.05), ("blossom", 0.12))):
        r = 0.56 - 0.11 * k
        turned(colour, [(0, 0), (r, 0), (r, 0.28), (0, 0.28)], (0, y, 0.06 + k * 0.29), 40, 0.06)
        for i in range(12):
            a = i * math.tau / 12
            ball("down", 0.062, (math.cos(a) * r * 0.97, y + math.sin(a) * r * 0.97, 0.33 + k * 0.29), 1.1, sides=12)
    drum("down", 0.74, 0.05, (0, 0, 0.03), sides=40)


def kitchen():
    box("planks", (2.6, 9, 0.3), (0.4, 0, -0.15), 0.1)
    put(bear, (-1.05, 0.1, 0.1), 6, 1.3)
    bent("bear", [(-0.95, 0.55, 0.66), (-0.45, 0.95, 1.1), (0.05, 1.1, 1.42)], [0.14, 0.13, 0.11], sides=14)
    ball("bear", 0.15, (0.1, 1.12, 1.48), sides=20)
    ball("red", 0.1, (0.16, 1.2, 1.3), sides=20)
    bent("leaf", [(0.16, 1.2, 1.38), (0.14, 1.17, 1.5), (0.1, 1.14, 1.54)], 0.014)
    put(cake, (0.2, 1.2, 0), 0, 1.1, (0, -5))
    put(bowl, (0.35, -0.95, 0), 0, 1.1)
    bent("wood", [(0.4, -0.95, 0.4), (0.28, -1.3, 0.85), (0.24, -1.42, 1.0)], 0.04, sides=12)
    put(strawberry, (1.0, 0.15, 0), 20, 1.1)
    put(strawberry, (0.95, 2.25, 0.12), 0, 1.0, (0, 80))
    for x, y, t in ((1.0, -1.95, 0), (0.75, -2.3, 14)):
        egg("cream", (0.15, 0.15, 0.19), (x, y, 0.17), 24, (t, 0, 0))
    for y, c in ((-3.2, "blue"), (-2.5, "yellow"), (2.75, "leaf_light"), (3.4, "red")):
        turned(c, [(0, 0), (0.26, 0), (0.28, 0.5), (0, 0.5)], (-1.9, y, 1.25), 28, 0.06)
        turned("cream", [(0, 0), (0.24, 0), (0.2, 0.09), (0, 0.12)], (-1.9, y, 1.74), 28, 0.04)
    for y in (-3.0, 3.0):
        box("wood", (0.6, 2.4, 0.12), (-1.9, y, 1.18), 0.05)


def pillow_(colour):
    box(colour, (0.5, 0.72, 0.2), (0, 0, 0.1), 0.09, segments=5)


def cow():
    egg("down", (0.4, 0.44, 0.42), (0, 0, 0.45), 28)
    egg("down", (0.27, 0.29, 0.3), (0.2, 0, 0.98), 26)
    egg("pink", (0.16, 0.23, 0.15), (0.4, 0, 0.84), 22)
    for side in (-1, 1):
        egg("night", (0.02, 0.025, 0.035), (0.55, side * 0.08, 0.87), 10)
        egg("down", (0.07, 0.16, 0.08), (0.14, side * 0.36, 1.06), 16, (side * -18, 0, 0))
        bent("cheese", [(0.12, side * 0.15, 1.2), (0.12, side * 0.21, 1.32), (0.14, side * 0.17, 1.4)], [0.05, 0.04, 0.015])
    egg("bear", (0.08, 0.13, 0.15), (0.38, -0.13, 1.06), 16)
    egg("bear", (0.12, 0.18, 0.16), (0.3, 0.22, 0.5), 16)
    sleepy(0.44, 1.05, 0.12)


def pig():
    egg("pig", (0.4, 0.44, 0.4), (0, 0, 0.42), 28)
    ball("pig", 0.31, (0.17, 0, 0.9), sides=28)
    drum("pink", 0.12, 0.13, (0.48, 0, 0.86), "X", 0.04, sides=28)
    for side in (-1, 1):
        egg("berry", (0.02, 0.02, 0.035), (0.55, side * 0.04, 0.86), 10)
        sawn("pig", [(-0.09, 0), (0.09, 0), (0.0, 0.18)], 0.07, (0.2, side * 0.2, 1.12), "X", 0.02, 0.04, turn=side * 0.3)
    sleepy(0.43, 0.98, 0.13)


def sleepy(x, z, apart):
    """Closed eyes."""
    for side in (-1, 1):
        smile(x, z, 0.055, 0.035, y=side * apart, r=0.016, bulge=0.02)


def barn():
    box("red", (1.2, 2.6, 1.7), (0, 0, 0.85), 0.06)
    gable_ = gable("cream", 1.36, 2.95, 1.0, (0, 0, 1.62))
    gable("cherry", 1.42, 2.5, 0.84, (0, 0, 1.62))
    for side in (-1, 1):
        box("cream", (0.08, 0.09, 1.15), (0.61, side * 0.5, 0.58), 0.03)
    box("cream", (0.08, 1.1, 0.1), (0.61, 0, 1.16), 0.03)
    for turn in (45, -45):
        lean(box("cream", (0.06, 0.09, 1.35), (0.61, 0, 0.58), 0.03), turn * 0.92)
    drum("lamp", 0.2, 0.1, (0.7, 0, 1.98), "X", 0.02, sides=28)


def farm():
    put(barn, (-2.3, -1.75, 0), 12, 1.25)
    for build, y, colour, turn in ((hen, -1.2, "yellow", 10), (cow, 0.35, "blue", 0), (pig, 1.9, "pink", -10)):
        put(lambda: pillow_(colour), (0.45, y, 0), turn, 1.5)
        put((lambda: hen(False)) if build is hen else build, (0.4, y, 0.16 if build is hen else 0.22), turn, 0.95)
    put(chick, (1.25, -0.35, 0), 5, 1.05)
    ball("lamp", 0.62, (-5.2, 3.1, 3.1), sides=40)
    for y, z in ((0.8, 3.4), (1.8, 2.5), (4.6, 3.5), (-0.4, 2.7), (4.7, 2.2)):
        sawn("lamp", star(5, 0.12, 0.52), 0.05, (-5.1, y, z), bevel=0.015, rounding=0.02)
    for x, y, s in ((-3.2, 1.2, 1.3), (-3.6, 4.2, 1.5), (-2.8, -4.4, 1.4)):
        put(lambda: tree(s, "leaf"), (x, y, 0))
    for k in range(9):
        y = 1.0 + k * 0.48
        box("cream", (0.08, 0.16, 0.55), (-1.5, y, 0.28), 0.05)
    for z in (0.2, 0.4):
        box("cream", (0.06, 4.4, 0.08), (-1.55, 2.9, z), 0.03)


def moon_face():
    ball("cheese", 1.0, (0, 0, 0), sides=48)
    for y, z, r in ((0.5, 0.5, 0.16), (-0.55, -0.45, 0.14), (0.3, -0.65, 0.1), (-0.6, 0.5, 0.09)):
        d = math.sqrt(max(1 - y * y - z * z, 0))
        obj = drum("yellow", r, 0.05, (d, y, z), "X", 0.015, sides=24)
        obj.rotation_euler = Vector((d, y, z)).to_track_quat("Z", "Y").to_euler()
    eyes(0.88, 0.12, 0.24, 0.13, (-0.35, -0.1))
    smile(0.98, -0.3, 0.24, 0.12, r=0.03, bulge=0.1)
    cheeks(0.9, -0.1, 0.46, "pumpkin", 0.09)


def space():
    ball("earth", 3.4, (-1.5, -2.7, -3.0), sides=64)
    for y, z, r in ((-2.3, 0.12, 0.5), (-1.2, -0.3, 0.42), (-3.6, -0.1, 0.45), (-1.75, -0.05, 0.3)):
        way = (Vector((0.75, y, z)) - Vector((-1.5, -2.7, -3.0))).normalized()
        obj = egg("leaf_light", (r, r * 1.25, 0.07), Vector((-1.5, -2.7, -3.0)) + way * 3.39, 24)
        obj.rotation_euler = way.to_track_quat("Z", "Y").to_euler()
    put(rocket, (0.4, -0.75, 0.35), size=1.25, tilt=(0, -42))
    put(flame, (0.4, -0.8, 0.33), size=1.35, tilt=(0, -42))
    put(mouse, (0.1, 0.08, 1.5), size=0.85, tilt=(0, -38))
    put(moon_face, (-0.8, 2.35, 1.95), -14, 0.95)
    put(lambda: sawn("yellow", [(-0.36, 0), (0.36, 0), (0.36, 0.3)], 0.3, (0, 0, 0), "X", 0.03, 0.03), (0.35, 1.6, 0.35), 0, 1.05, (0, 12))
    for y, z, r in ((1.45, 0.45, 0.045), (1.75, 0.43, 0.06), (1.83, 0.6, 0.035)):
        drum("pumpkin", r, 0.05, (0.52, y, z + 0.02), "X", 0.01, sides=16)
    dice = random.Random(4)
    for k in range(26):
        y, z = dice.uniform(-5, 5), dice.uniform(-0.4, 4.2)
        sawn("lamp", star(5 if k % 3 else 4, dice.uniform(0.05, 0.12), 0.5), 0.05, (-4.2, y, z), bevel=0.01, rounding=0.01)


def drums():
    drum("red", 0.4, 0.42, (0, 0, 0.3), "X", 0.04, sides=36)
    drum("cream", 0.36, 0.46, (0, 0, 0.3), "X", 0.03, sides=36)


def snare(colour="red"):
    drum(colour, 0.26, 0.26, (0, 0, 0.3), bevel=0.03, sides=32)
    drum("cream", 0.25, 0.05, (0, 0, 0.44), bevel=0.015, sides=32)


def bells():
    for k, colour in enumerate(("red", "pumpkin", "yellow", "leaf_light", "blue")):
        box(colour, (0.36 - k * 0.04, 0.12, 0.05), (0, (k - 2) * 0.15, 0.44), 0.02)
    box("wood", (0.14, 0.8, 0.1), (0, 0, 0.36), 0.03)


def bass():
    egg("bear", (0.13, 0.3, 0.34), (0, 0, 0.36), 26)
    egg("bear", (0.12, 0.22, 0.24), (0, 0, 0.72), 24)
    bent("wood_dark", [(0.04, 0, 0.7), (0.04, 0, 1.5)], 0.045, sides=12)
    ball("wood_dark", 0.07, (0.04, 0, 1.53), sides=16)
    for k in (-1, 1):
        bent("cream", [(0.16, k * 0.03, 0.3), (0.1, k * 0.03, 1.45)], 0.009)


def stage_():
    box("planks", (3.4, 8.2, 0.35), (-0.4, 0, -0.18), 0.1)
    for k in range(9):
        box("wood", (0.08, 0.9, 0.3), (1.28, (k - 4) * 0.92, -0.18), 0.03)
    back = ((-1.15, -2.35, 0.42, 12), (-1.2, -0.8, 0.42, 4), (-1.2, 0.8, 0.42, -4), (-1.15, 2.35, 0.42, -12))
    front = ((0.2, -1.65, 0, 10), (0.35, 0, 0, 0), (0.2, 1.65, 0, -10))
    box("wood", (1.3, 7.0, 0.44), (-1.35, 0, 0.2), 0.08)
    for n, (x, y, z, turn) in enumerate(back + front):
        put(lambda: duck(n == 5), (x, y, z), turn, 0.86 if n < 4 else 0.98)
    put(snare, (-0.6, -2.35, 0.36), 0, 1.0)
    put(lambda: snare("blue"), (-0.6, 0.85, 0.36), 0, 1.0)
    put(bells, (-0.6, -0.8, 0.36), 0, 1.0)
    put(bass, (-0.55, 2.6, 0.42), 0, 0.95)
    put(trumpet, (0.8, 0.0, 0.75), 42, 0.95, (-12, 0))
    put(lambda: trumpet("red"), (0.62, -1.62, 0.76), -42, 0.9, (-10, 0))
    put(drums, (0.85, 1.72, -0.02), -10, 0.95)
    for n, colour in enumerate(("red", "yellow", "blue", "leaf_light", "pink", "yellow", "red", "blue", "leaf_light")):
        y = (n - 4) * 0.95
        z = 3.05 - 0.05 * abs(n - 4) ** 1.0 + 0.12 * (n % 2)
        ball(colour, 0.15, (-1.2, y, z), 1.15, sides=20)
        drum("night", 0.07, 0.1, (-1.2, y, z + 0.18), bevel=0.02, sides=14)
    bent("night", [(-1.2, (n - 4) * 0.95, 3.28 - 0.05 * abs(n - 4) + 0.12 * (n % 2)) for n in range(9)], 0.018)


def octopus():
    egg("octopus", (0.34, 0.36, 0.42), (0, 0, 0.72), 28)
    for k in range(6):
        a = math.pi * (k / 5 - 0.5) * 1.3
        bent("octopus", [(math.cos(a) * 0.15, math.sin(a) * 0.2, 0.45), (math.cos(a) * 0.36, math.sin(a) * 0.5, 0.12),
                         (math.cos(a) * 0.46, math.sin(a) * 0.7, 0.1), (math.cos(a) * 0.44, math.sin(a) * 0.78, 0.22)], [0.13, 0.1, 0.07, 0.04], sides=12)
    eyes(0.28, 0.76, 0.13, 0.095, (0.4, 0))
    smile(0.33, 0.54, 0.07, 0.03)
    cheeks(0.3, 0.6, 0.2)


def crab():
    egg("red", (0.22, 0.32, 0.18), (0, 0, 0.24), 24)
    for side in (-1, 1):
        bent("red", [(0.05, side * 0.28, 0.26), (0.1, side * 0.48, 0.36), (0.1, side * 0.5, 0.52)], 0.05, sides=10)
        egg("red", (0.08, 0.11, 0.14), (0.1, side * 0.5, 0.62), 16)
        for k in range(3):
            bent("red", [(-0.1 + k * 0.08, side * 0.26, 0.18), (-0.12 + k * 0.1, side * 0.42, 0.16), (-0.12 + k * 0.1, side * 0.46, 0.02)], 0.03)
        bent("red", [(0.12, side * 0.09, 0.36), (0.13, side * 0.1, 0.46)], 0.025)
    eyes(0.14, 0.5, 0.1, 0.065, (0, 0))
    smile(0.22, 0.22, 0.09, 0.04)


def shell(colour="pink"):
    for k in range(5):
        a = (k - 2) * 0.4
        egg(colour, (0.06, 0.05, 0.15), (0, math.sin(a) * 0.13, 0.05 + math.cos(a) * 0.1), 12, (-math.degrees(a), 0, 0))


def shell_chest():
    box("wood", (0.5, 0.8, 0.36), (0, 0, 0.2), 0.06)
    for side in (-1, 1):
        box("yellow", (0.53, 0.1, 0.38), (0, side * 0.26, 0.2), 0.03)
    lean(box("wood", (0.14, 0.82, 0.46), (-0.3, 0, 0.56), 0.06), 0, -14)
    for y, c in ((-0.24, "pink"), (0, "cream"), (0.24, "coral")):
        put(lambda: shell(c), (0.06, y, 0.36))


def coral(colour="coral", size=1.0):
    for way in ((0, 0.1, 0.8), (0.05, 0.42, 0.62), (0, -0.38, 0.66), (0.1, 0.22, 0.4)):
        bent(colour, [(0, 0, 0), (way[0] * size, way[1] * 0.7 * size, way[2] * 0.5 * size), tuple(w * size for w in way)], 0.075 * size, sides=12)


def reef():
    put(submarine, (0.3, -1.35, 0.95), 14, 1.2)
    put(fish, (1.0, 0.05, 2.05), -10, 0.85)
    put(lambda: fish("yellow"), (-0.4, 1.0, 2.55), 0, 0.7)
    put(octopus, (-1.1, 1.35, 0.15), -10, 1.2)
    for x, y, r, h in ((-0.55, 0.75, 0.62, 0.62), (-0.5, 1.6, 0.5, 0.42), (-2.6, -2.8, 1.1, 1.3), (-2.4, 3.9, 1.2, 1.6)):
        egg("stone", (r, r * 1.1, h), (x, y, 0.1), 24)
    put(crab, (1.0, 0.8, 0), -12, 1.0)
    put(shell_chest, (0.55, 2.35, 0), -18, 1.15)
    for x, y, c, s in ((0.3, -3.0, "coral", 1.2), (-1.9, -0.6, "candy", 1.5), (-1.6, 2.9, "yellow", 1.4), (0.6, 3.5, "coral", 1.0), (-2.2, 1.0, "coral", 1.3)):
        put(lambda: coral(c, s), (x, y, 0))
    for y, z, r in ((-2.35, 2.3, 0.07), (-2.5, 2.55, 0.05), (-2.3, 2.75, 0.09), (1.9, 2.2, 0.05), (2.0, 2.45, 0.07), (3.2, 2.9, 0.06)):
        ball("shallow", r, (0, y, z), sides=16)
    for y, h in ((-3.4, 1.4), (-2.2, 1.0), (4.2, 1.5)):
        bent("leaf", [(-0.6, y, 0), (-0.6, y + 0.15, h * 0.4), (-0.6, y - 0.1, h * 0.75), (-0.6, y + 0.1, h)], [0.08, 0.09, 0.08, 0.03], flat=0.4)


def dumper():
    for x in (-0.34, 0.36):
        drum("night", 0.2, 0.84, (x, 0, 0.2), "Y", 0.05, sides=28)
        drum("cheese", 0.1, 0.88, (x, 0, 0.2), "Y", 0.02, sides=20)
    box("blue", (0.42, 0.66, 0.56), (0.36, 0, 0.58), 0.09, segments=5)
    box("glass", (0.44, 0.48, 0.2), (0.37, 0, 0.7), 0.05)
    taper_ = sawn("yellow", [(-0.42, 0.28), (0.3, 0.28), (0.22, -0.12), (-0.3, -0.12)], 0.78, (-0.2, 0, 0.6), "Y", 0.05, 0.05)
    for x, y, r in ((-0.3, 0.1, 0.2), (-0.05, -0.12, 0.18), (-0.38, -0.16, 0.17), (-0.1, 0.18, 0.15)):
        egg("wood", (r, r, r * 0.8), (x, y, 0.9), 16)


def roller():
    drum("steel", 0.34, 0.7, (0.42, 0, 0.34), "Y", 0.05, sides=36)
    drum("night", 0.28, 0.78, (-0.36, 0, 0.28), "Y", 0.06, sides=32)
    drum("cheese", 0.12, 0.82, (-0.36, 0, 0.28), "Y", 0.02, sides=20)
    box("leaf_light", (0.66, 0.6, 0.32), (-0.25, 0, 0.62), 0.1, segments=5)
    for side in (-1, 1):
        bent("leaf_light", [(-0.02, side * 0.4, 0.6), (0.42, side * 0.42, 0.36)], 0.06)
        bent("cream", [(-0.42, side * 0.22, 0.76), (-0.42, side * 0.22, 1.25)], 0.03)
        bent("cream", [(0.0, side * 0.22, 0.76), (0.0, side * 0.22, 1.25)], 0.03)
    box("cream", (0.66, 0.66, 0.09), (-0.2, 0, 1.28), 0.04)


def mole_house():
    turned("clay", [(0, 0), (0.95, 0), (0.8, 0.55), (0.42, 0.95), (0, 1.05)], sides=36, rounding=0.25)
    drum("wood", 0.36, 0.2, (0.8, 0, 0.34), "X", 0.04, sides=32)
    drum("red", 0.29, 0.24, (0.81, 0, 0.34), "X", 0.02, sides=32)
    ball("yellow", 0.04, (0.95, 0.14, 0.34), sides=12)
    drum("lamp", 0.12, 0.1, (0.66, 0.44, 0.62), "X", 0.02, sides=24)
    drum("brick", 0.1, 0.4, (-0.1, -0.35, 1.05), sides=18)


def street():
    way = [(1.9, -4.2), (0.9, -2.4), (0.45, -0.6), (0.25, 1.0), (-0.6, 2.4), (-1.6, 3.1)]
    from parts import smooth
    middle = smooth([(x, y, 0.02) for x, y in way], 8)
    sides = [(middle[min(i + 1, len(middle) - 1)] - middle[max(i - 1, 0)]).normalized().cross(Vector((0, 0, 1))) * 0.62 for i in range(len(middle))]
    for colour, wide, high in (("cream", 1.16, 0.025), ("road", 1.0, 0.045)):
        corners = [tuple(m + s * wide * k + Vector((0, 0, high))) for m, s in zip(middle, sides) for k in (-1, 1)]
        solid(colour, corners, [[i, i + 1, i + 3, i + 2] for i in range(0, len(corners) - 3, 2)], outwards=False)
    for k in range(2, len(middle) - 2, 3):
        way_ = middle[k + 1] - middle[k]
        box("cream", (0.3, 0.08, 0.02), middle[k] + Vector((0, 0, 0.06)), 0.01, math.atan2(way_.y, way_.x))
    put(digger, (0.85, -1.85, 0.05), 28, 1.15)
    put(dumper, (0.6, 0.1, 0.05), 12, 1.05)
    put(roller, (-0.05, 1.75, 0.05), 30, 0.95)
    put(mole_house, (-1.9, 3.6, 0), -22, 1.15)
    for x, y, s in ((-0.9, -1.7, 0.6), (-1.4, -0.4, 0.75), (1.9, 1.2, 0.42), (-1.9, 1.3, 0.55), (1.5, 2.9, 0.5)):
        turned("clay", [(0, 0), (s, 0), (s * 0.72, s * 0.42), (0, s * 0.66)], (x, y, 0), 28, s * 0.25)
    for x, y, s in ((-3.2, -3.6, 1.5), (-3.6, -1.2, 1.3), (-3.4, 1.4, 1.5)):
        put(lambda: tree(s), (x, y, 0))
    for y in (-3.3, 2.35):
        turned("pumpkin", [(0, 0), (0.2, 0), (0.2, 0.04), (0.13, 0.05), (0.04, 0.42), (0, 0.42)], (1.55, y, 0), 24, 0.02)
        turned("cream", [(0.11, 0.16), (0.115, 0.16), (0.085, 0.26), (0.08, 0.26)], (1.55, y, 0), 24, 0)


def maker():
    """The maker's own sign: its first letter as a fat toy that looks at the child."""
    data = bpy.data.curves.new("letter", "FONT")
    data.font = bpy.data.fonts.load(FONT, check_existing=True)
    data.body, data.align_x, data.size = "P", "CENTER", 2.0
    data.extrude, data.bevel_depth, data.bevel_resolution, data.offset, data.resolution_u = 0.2, 0.09, 4, 0.04, 10
    shape = bpy.data.objects.new("letter", data)
    bpy.context.scene.collection.objects.link(shape)
    shape.matrix_world = Matrix.Translation((0, 0, 0.1)) @ Matrix(((0, 0, 1, 0), (1, 0, 0, 0), (0, 1, 0, 0), (0, 0, 0, 1)))
    bpy.context.view_layer.update()
    mesh = bpy.data.meshes.new_from_object(shape.evaluated_get(bpy.context.evaluated_depsgraph_get()))
    solid_ = bpy.data.objects.new("letter", mesh)
    bpy.context.scene.collection.objects.link(solid_)
    solid_.matrix_world = shape.matrix_world
    bpy.data.objects.remove(shape)
    kit.finish(solid_, "yellow")
    eyes(0.27, 1.26, 0.16, 0.14, (0.0, -0.1), y=0.03)


class Game:
    """Its figure, the height of its middle and the size that the icon shows; its scene, floor and sky; the camera; the floor's height; and the
    figure without what lies around it."""
    def __init__(self, icon, middle, high, wide, floor, sky, at=(11.5, 0, 2.6), look=(0, 0, 1.0), angle=17.5, low=0.0, alone=None):
        self.alone = alone or icon
        self.icon, self.middle, self.high, self.wide, self.floor, self.sky, self.low = icon, middle, high, wide, floor, sky, low
        self.at, self.look, self.angle = at, look, angle


def splash():
    puddle(0.72)
    put(frog, (0, 0, 0.12))


GAMES = {
    "FGL": Game(splash, 0.78, 2.05, pond, "grass", "BFE9F5", alone=frog),
    "TBK": Game(cook, 0.78, 2.0, kitchen, "pink", "FFD9DE", look=(0, 0, 1.0), angle=15.5, low=-1.5),
    "CKB": Game(hen_with_chick, 0.8, 2.05, farm, "grass", "F7B98C", look=(0, 0.1, 1.45), angle=20.5),
    "RKD": Game(space_trip, 0.72, 1.95, space, None, "4A3A96", look=(0, 0.2, 1.35), angle=18.5),
    "ZNQ": Game(trumpeter, 0.62, 1.72, stage_, "wood", "8A5FC0", look=(0, 0, 1.5), angle=19.5, low=-0.34),
    "BLW": Game(dive, 0.72, 1.95, reef, "sand", "2E86D8", look=(0, 0, 1.4), angle=18),
    "TRM": Game(digger, 0.78, 1.95, street, "grass", "BFE3F7", look=(0, 0.3, 0.85), angle=18),
}

MAKER = Game(maker, 0.82, 1.95, None, None, None)


# The studio.

def cove(colour, back=-1.6):
    """A floor that bends up into a wall, so that the toy has a ground and no horizon."""
    line = [(9, 0), (back + 1.5, 0)] + [(back + 1.5 - 1.5 * math.sin(a), 1.5 - 1.5 * math.cos(a)) for a in (math.pi / 2 * k / 16 for k in range(1, 17))] + [(back, 14)]
    corners = [(x, y, z) for x, z in line for y in (-20, 20)]
    solid(colour, corners, [[i, i + 2, i + 3, i + 1] for i in range(0, len(corners) - 3, 2)], outwards=False)


def light(sky=0.62):
    """The game's sun, from the upper left before the toy."""
    kit.set_up(int(os.environ.get("SAMPLES", 40)))
    lamp = bpy.data.objects["sun"]
    pitch, yaw = math.radians(44), math.radians(32)
    way = Vector((-math.cos(pitch) * math.cos(yaw), math.cos(pitch) * math.sin(yaw), -math.sin(pitch)))
    lamp.rotation_euler = way.to_track_quat("-Z", "Y").to_euler()
    lamp.data.energy = 2.5
    bpy.context.scene.world.node_tree.nodes["Background"].inputs[1].default_value = sky


def take(width, height, at, look, angle=None, high=None):
    scene = bpy.context.scene
    for obj in scene.objects:
        if "colour" in obj:
            name = obj["colour"]
            obj.data.materials.clear()
            obj.data.materials.append(bpy.data.materials.get(name) or kit.plastic(name))
    camera = scene.camera.data
    camera.type, camera.angle = "PERSP", math.radians(angle or 24)
    if high:
        camera.angle = 2 * math.atan(high / 2 / (Vector(at) - Vector(look)).length)
    scene.camera.matrix_world = Matrix.Translation(at) @ (Vector(look) - Vector(at)).to_track_quat("-Z", "Y").to_matrix().to_4x4()
    scene.render.resolution_x, scene.render.resolution_y = width, height
    return kit.render()


def mixed(colour, other, share):
    return "".join(f"{round(int(colour[i:i + 2], 16) * (1 - share) + int(other[i:i + 2], 16) * share):02X}" for i in (0, 2, 4))


def figure(game, size):
    """The toy alone, on nothing."""
    light()
    game.alone()
    return Image.fromarray(developed(take(size, size, (9, 0, game.middle + 1.5), (0, 0, game.middle), high=game.high)))


def icon(game, colour, size):
    """On a floor in the game's colour, a paler disc behind."""
    light(0.6)
    PALETTE["ground"], PALETTE["disc"] = colour, mixed(colour, "FFFFFF", 0.42)
    game.icon()
    cove("ground", -3.2)
    drum("disc", game.high * 0.46, 0.05, (-1.0, 0, game.middle * 0.82), "X", 0.02, sides=72)
    picture = Image.fromarray(developed(take(size, size, (9, 0, game.middle + 1.5), (0, 0, game.middle), high=game.high * 1.12)))
    return corners(picture, size * 0.22)


def corners(picture, radius):
    mask = Image.new("L", [4 * side for side in picture.size])
    ImageDraw.Draw(mask).rounded_rectangle((0, 0, mask.width - 1, mask.height - 1), 4 * radius, fill=255)
    picture.putalpha(mask.resize(picture.size, Image.LANCZOS))
    return picture


def wide(game, width, height):
    light(0.62)
    game.wide()
    PALETTE["heaven_"] = game.sky
    if game.floor:
        PALETTE["floor_"] = PALETTE[game.floor]
        drum("floor_", 26, 0.2, (0, 0, game.low - 0.1), bevel=0, sides=96)
    picture = take(width, height, game.at, game.look, game.angle)
    # The sky is painted: paler towards the ground.
    up = numpy.linspace(1, 0, height)[:, None, None]
    sky = numpy.array([((int(game.sky[i:i + 2], 16) / 255) ** 2.2) for i in (0, 2, 4)])
    back = sky * up + (sky * 0.6 + 0.4) * (1 - up) if game.floor else sky * (0.6 + 0.5 * (1 - up))
    alpha = picture[..., 3:]
    picture = numpy.concatenate([picture[..., :3] + back * (1 - alpha), numpy.ones_like(alpha)], -1).astype(numpy.float32)
    return Image.fromarray(developed(picture)).convert("RGB")


def logo(name, colour):
    """Fat letters, a cream rim and a lip below, as keys have them."""
    picture = Image.new("RGBA", (1280, 400))
    draw, size = ImageDraw.Draw(picture), 250
    while draw.textlength(name, font=ImageFont.truetype(FONT, size)) > 1160:
        size -= 4
    letters = ImageFont.truetype(FONT, size)
    dark = "#" + mixed(colour, "3A2A55", 0.55)
    for down, fill, rim, edge in ((16, dark, 30, dark), (0, "#FFFDF6", 30, "#FFFDF6"), (8, dark, 4, dark), (0, "#" + mixed(colour, "3A2A55", 0.06), 4, "#" + mixed(colour, "3A2A55", 0.06))):
        draw.text((640, 190 + down), name, fill, letters, anchor="mm", stroke_width=rim, stroke_fill=edge)
    return picture.resize((640, 200), Image.LANCZOS)


def film(toy, colour, name, file, seconds=6, rate=24):
    """The toy hops on the spot, four times; at the second landing its name drops in behind it, before the last hop it is gone again. So it
    ends as it begins."""
    width, height, ground = 1280, 720, 640
    back = numpy.linspace(0, 1, height)[:, None, None] * numpy.ones((1, width, 1))
    low, high = (numpy.array([int(c[i:i + 2], 16) for i in (0, 2, 4)]) for c in (mixed(colour, "FFFFFF", 0.25), mixed(colour, "FFFFFF", 0.6)))
    stage = Image.fromarray(numpy.uint8(high + (low - high) * back))
    draw = ImageDraw.Draw(stage)
    draw.ellipse((340, 20, 940, 620), fill="#" + mixed(colour, "FFFFFF", 0.72))
    draw.ellipse((-300, 540, 1580, 1200), fill="#" + mixed(colour, "3A2A55", 0.08))
    toy = toy.crop(toy.getbbox())
    program = ["ffmpeg", "-loglevel", "error", "-y", "-f", "rawvideo", "-pix_fmt", "rgb24", "-s", f"{width}x{height}", "-r", str(rate), "-i", "-",
               "-c:v", "libx264", "-pix_fmt", "yuv420p", "-crf", "23", "-movflags", "+faststart", file]
    with subprocess.Popen(program, stdin=subprocess.PIPE) as encoder:
        for frame in range(seconds * rate):
            time = frame / rate
            hop = time / 1.5 % 1
            # It crouches, flies, and gives way when it lands.
            flight = min(max((hop - 0.2) / 0.55, 0), 1)
            up = 4 * flight * (1 - flight)
            squash = 0.14 * math.sin(math.pi * hop / 0.2) if hop < 0.2 else 0.16 * math.sin(math.pi * (hop - 0.75) / 0.25) if hop > 0.75 else -0.07 * up
            wide_, high_ = toy.width * 0.98 * (1 + squash * 0.7), toy.height * 0.98 * (1 - squash)
            picture = stage.copy()
            shown_ = min(max((time - 2.6) / 0.3, 0), 1) - min(max((time - 5.0) / 0.3, 0), 1)
            if shown_ > 0:
                size = 1 - (1 - shown_) ** 2 + 0.15 * math.sin(math.pi * shown_)
                text = name.resize((max(2, round(960 * size)), max(2, round(300 * size))), Image.LANCZOS)
                picture.paste(text, (640 - text.width // 2, 112 - text.height // 2), text)
            shade = Image.new("RGBA", (width, height))
            reach = toy.width * 0.36 * (1 - 0.35 * up)
            ImageDraw.Draw(shade).ellipse((640 - reach, ground - 20, 640 + reach, ground + 20), fill=(50, 35, 70, round(90 - 50 * up)))
            picture.paste(shade, (0, 0), shade)
            body = toy.resize((round(wide_), round(high_)), Image.BICUBIC)
            picture.paste(body, (round(640 - wide_ / 2), round(ground + 6 - high_ - 90 * up)), body)
            encoder.stdin.write(picture.tobytes())


def main():
    family, folder, *asked = sys.argv[sys.argv.index("--") + 1:]
    kinds = [one for one in asked if one.islower()] or ["icon", "logo", "wide", "film"]
    os.makedirs(folder, exist_ok=True)
    for entry in json.load(open(family)):
        code, colour = entry["Code"], entry["Colour"]
        if [one for one in asked if one.isupper()] and code not in asked:
            continue
        game = GAMES[code]
        if "icon" in kinds:
            picture = icon(game, colour, 512)
            picture.save(f"{folder}/{code}_Icon_A_512x512.png", optimize=True)
            picture.resize((256, 256), Image.LANCZOS).save(f"{folder}/{code}_Icon_A_256x256.png", optimize=True)
        if "logo" in kinds:
            logo(entry["Name"], colour).save(f"{folder}/{code}_Logo_A_640x200.png", optimize=True)
        if "figure" in kinds:
            figure(game, 512).save(f"{folder}/{code}_Figure.png", optimize=True)
        if "film" in kinds:
            film(figure(game, 512), colour, logo(entry["Name"], colour), f"{folder}/{code}_Film_A_720.mp4")
        if "wide" in kinds:
            wide(game, 1280, 720).save(f"{folder}/{code}_Image_A_1280x720.jpg", quality=90)
        print(code, "is drawn", flush=True)
    if "icon" in kinds and (not [one for one in asked if one.isupper()] or "PEMBO" in asked):
        icon(MAKER, "E5493A", 512).resize((256, 256), Image.LANCZOS).save(f"{folder}/PemboIcon_Icon_A_256x256.png", optimize=True)


if __name__ == "__main__":
    main()
