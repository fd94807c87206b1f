#!/usr/bin/env python3
"""Draws the shapes of buttons and panels into resources/Canvas/Shapes. They are grey, so that widgets can give them any colour, and
twice as large as they are shown, so that they stay sharp on large screens. Needs the package python3-pil."""

import math
import pathlib

from PIL import Image

FOLDER = pathlib.Path(__file__).parents[2] / "resources/Canvas/Shapes"


def draw(name, width, height, paint):
    """paint(x, y) gives grey and alpha, from 0 to 1, for the middle of a pixel; y runs down."""
    picture = Image.new("LA", (width, height))
    picture.putdata([tuple(round(255 * min(max(part, 0), 1)) for part in paint(x + 0.5, y + 0.5)) for y in range(height) for x in range(width)])
    picture.save(FOLDER / f"{name}.png", optimize=True)


def box(x, y, left, top, right, bottom, radius):
    """How far a point is outside a box with round corners."""
    dx = abs(x - (left + right) / 2) - (right - left) / 2 + radius
    dy = abs(y - (top + bottom) / 2) - (bottom - top) / 2 + radius
    return math.hypot(max(dx, 0), max(dy, 0)) + min(max(dx, dy), 0) - radius


def line(x, y, ax, ay, bx, by):
    """How far a point is from a line."""
    share = min(max(((x - ax) * (bx - ax) + (y - ay) * (by - ay)) / ((bx - ax) ** 2 + (by - ay) ** 2), 0), 1)
    return math.hypot(x - ax - share * (bx - ax), y - ay - share * (by - ay))


def inside(distance):
    """How much of a pixel is covered by a shape whose edge is so far away."""
    return min(max(0.5 - distance, 0), 1)


def blend(low, high, ratio):
    return low + (high - low) * min(max(ratio, 0), 1)


# A plain round shape: panels, bars, handles. Frame: 64 on each side.
draw("Round", 130, 130, lambda x, y: (1, inside(box(x, y, 0, 0, 130, 130, 64))))

# A soft shadow to put below one. It reaches 48 further. Frame: 112.
draw("Shadow", 226, 226, lambda x, y: (0, 0.3 * blend(1, 0, (box(x, y, 48, 48, 178, 178, 64) + 48) / 96) ** 2))


def key(name, width, height, radius, lip):
    """A chunky key with a lip below, lit from above."""
    bottom = height - lip
    def paint(x, y):
        whole, face = box(x, y, 0, 0, width, height, radius), box(x, y, 0, 0, width, bottom, radius)
        rim = inside(box(x, y, 6, 6, width - 6, bottom + 6, radius - 6))
        light = blend(1.0, 0.93, y / bottom) * blend(1.0, blend(1.0, 0.96, y / bottom), rim)
        return blend(0.72, light, inside(face)), inside(whole)
    draw(name, width, height, paint)


# In one piece, for a key of 116 × 112 over which a light runs: in the frame of Button.png it would bend.
key("ShiningButton", 232, 224, 74, 20)

# A hollow for bars and switches, darker above. Frame: 64.
draw("Hollow", 130, 130,
     lambda x, y: (blend(0.86, 1, (y - 4) / 24 if y < 64 else 1), inside(box(x, y, 0, 0, 130, 130, 64))))

# The mark of a toggle that is on.
draw("Tick", 128, 128,
     lambda x, y: (1, inside(min(line(x, y, 26, 68, 52, 94), line(x, y, 52, 94, 102, 36)) - 13)))

# What buttons say to those who can't read yet: white, with soft edges, to be coloured or laid on something coloured.

FOLDER = FOLDER.parent / "Icons"
FOLDER.mkdir(exist_ok=True)


def circle(x, y, at_x, at_y, radius):
    return math.hypot(x - at_x, y - at_y) - radius


def way(x, y, radius, *points):
    """A thick line through all points, round at its ends."""
    return min(line(x, y, *a, *b) for a, b in zip(points, points[1:])) - radius


def polygon(x, y, radius, *points):
    """A filled shape with round corners; its points run clockwise."""
    outside = way(x, y, 0, *points, points[0])
    is_inside = all((bx - ax) * (y - ay) - (by - ay) * (x - ax) >= 0 for (ax, ay), (bx, by) in zip(points, points[1:] + points[:1]))
    return (-outside if is_inside else outside) - radius


def gear(x, y):
    turned = math.atan2(y - 64, x - 64) % (math.pi / 4) - math.pi / 8
    reach = math.hypot(x - 64, y - 64)
    tooth = box(reach * math.cos(turned), reach * math.sin(turned), 20, -9, 52, 9, 6)
    return max(min(circle(x, y, 64, 64, 37), tooth), -circle(x, y, 64, 64, 16))


ICONS = {
    "Play": lambda x, y: polygon(x, y, 12, (42, 30), (98, 64), (42, 98)),
    "Home": lambda x, y: min(polygon(x, y, 8, (64, 24), (108, 62), (20, 62)),
                             max(box(x, y, 32, 56, 96, 108, 8), -box(x, y, 54, 78, 74, 120, 8))),
    "Back": lambda x, y: min(way(x, y, 10, (66, 30), (32, 64), (66, 98)), way(x, y, 10, (34, 64), (98, 64))),
    "Cross": lambda x, y: min(way(x, y, 12, (36, 36), (92, 92)), way(x, y, 12, (92, 36), (36, 92))),
    "Tick": lambda x, y: way(x, y, 12, (28, 68), (54, 92), (100, 36)),
    "Gear": gear,
    "Camera": lambda x, y: min(max(min(box(x, y, 14, 38, 114, 102, 14), box(x, y, 42, 26, 86, 60, 10)), -circle(x, y, 64, 70, 24)),
                               circle(x, y, 64, 70, 14)),
    "Star": lambda x, y: min(polygon(x, y, 6, *((64 + r * math.sin(a + i), 66 - r * math.cos(a + i)) for r, i in
                                                 ((46, 0), (20, math.pi / 5), (4, math.pi), (20, -math.pi / 5))))
                             for a in (math.tau * n / 5 for n in range(5))),
    "Puff": lambda x, y: min(circle(x, y, 42, 72, 32), circle(x, y, 74, 52, 34), circle(x, y, 92, 80, 26), circle(x, y, 62, 86, 28)),
    "Paper": lambda x, y: max(box(x, y, 28, 16, 100, 112, 10), *(-way(x, y, 4, (44, line_y), (84, line_y)) for line_y in (42, 62, 82))),
}
for name, shape in ICONS.items():
    draw(name, 128, 128, lambda x, y: (1, inside(shape(x, y))))
