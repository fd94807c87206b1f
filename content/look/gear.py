"""The golden gear that children collect: 0.72 across, lying on its side around its middle.

Run:  blender -b --python-exit-code 1 -P content/look/gear.py
"""
import math
import os
import sys

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.append(HERE)
from parts import PALETTE, sawn, turned  # noqa: E402
from shapes import clear, save  # noqa: E402

PALETTE.update({"brass": "FFC42E", "amber": "F58A1F"})
TEETH = 8


def ring(colour, inner, outer, thick):
    half = thick / 2
    turned(colour, [(inner, 0), (inner, -half), (outer, -half), (outer, half), (inner, half), (inner, 0)], sides=32, rounding=0.035)


def gear():
    ring("brass", 0.14, 0.285, 0.13)
    ring("amber", 0.1, 0.2, 0.18)
    tooth = [(0.25, -0.085), (0.355, -0.055), (0.355, 0.055), (0.25, 0.085)]
    for k in range(TEETH):
        sawn("brass", tooth, 0.13, facing="Z", bevel=0.02, rounding=0.03, turn=math.tau * k / TEETH)


if __name__ == "__main__":
    clear()
    gear()
    save(os.path.join(HERE, "../../resources/Models/Gear.glb"), reach=0.25, stands=False)
