"""Makes the rails' section and the sleeper that paths draw along themselves.

Run:  python3 content/track/shapes_by_hand.py
Needs the package python3-numpy.
"""
import math
import os
import sys

import numpy

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.append(os.path.join(HERE, "../look"))
from meshes import write_mesh  # noqa: E402


def save(name, corners, triangles, colour):
    """Of one colour, named by its six digits."""
    light = [(c / 12.92 if c <= 0.04045 else ((c + 0.055) / 1.055) ** 2.4) for c in (int(colour[i:i + 2], 16) / 255 for i in (0, 2, 4))]
    table = numpy.zeros(len(corners), [("position", "<f4", 3), ("colour", "<u2", 4)])
    table["position"], table["colour"] = corners, [round(65535 * part) for part in (*light, 1)]
    write_mesh(os.path.join(HERE, f"../../resources/Models/Shapes/{name}.glb"), table, triangles)


def disc(name, radius, sides, colour):
    """Flat, in the x-y plane."""
    corners = [(radius * math.cos(2 * math.pi * (i + 0.5) / sides), radius * math.sin(2 * math.pi * (i + 0.5) / sides), 0) for i in range(sides)]
    # As wide as its radius says, whatever the number of sides.
    wide = max(x for x, _, _ in corners)
    corners = [(x * radius / wide, y * radius / wide, 0) for x, y, _ in corners]
    save(name, corners, [(0, i, i + 1) for i in range(1, sides - 1)], colour)


def box(name, size, colour):
    """Each side has corners of its own, so that its edges stay sharp."""
    corners, triangles = [], []
    for axis in range(3):
        for sign in (-1, 1):
            first = len(corners)
            for a, b in ((-1, -1), (1, -1), (1, 1), (-1, 1)):
                corner = [0.0, 0.0, 0.0]
                corner[axis], corner[(axis + 1) % 3], corner[(axis + 2) % 3] = sign, a * sign, b
                corners.append([half * part / 2 for half, part in zip(size, corner)])
            triangles += [(first, first + 1, first + 2), (first, first + 2, first + 3)]
    save(name, corners, triangles, colour)


if __name__ == "__main__":
    disc("RailSection", 0.5, 8, "F4EFE6")
    box("Sleeper", (0.42, 0.045, 0.1), "A9683A")
