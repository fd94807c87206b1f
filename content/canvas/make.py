#!/usr/bin/env python3
"""Draws the shapes of buttons and panels into resources/Canvas/Shapes. They are grey, so that widgets can give them any colour, and
twice as large as they are shown, so that they stay sharp on large screens. Needs nothing but Python."""

import math
import pathlib
import struct
import zlib

FOLDER = pathlib.Path(__file__).parents[2] / "resources/Canvas/Shapes"


def write_png(name, width, height, paint):
    """paint(x, y) gives grey and alpha, from 0 to 1, for the middle of a pixel; y runs down."""
    rows = b""
    for y in range(height):
        rows += b"\0"
        for x in range(width):
            grey, alpha = paint(x + 0.5, y + 0.5)
            rows += bytes([round(255 * min(max(grey, 0), 1))] * 3 + [round(255 * min(max(alpha, 0), 1))])
    def chunk(kind, data):
        return struct.pack(">I", len(data)) + kind + data + struct.pack(">I", zlib.crc32(kind + data))
    header = struct.pack(">IIBBBBB", width, height, 8, 6, 0, 0, 0)
    png = b"\x89PNG\r\n\x1a\n" + chunk(b"IHDR", header) + chunk(b"IDAT", zlib.compress(rows, 9)) + chunk(b"IEND", b"")
    (FOLDER / (name + ".png")).write_bytes(png)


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
write_png("Round", 130, 130, lambda x, y: (1, inside(box(x, y, 0, 0, 130, 130, 64))))

# A soft shadow to put below one. It reaches 48 further. Frame: 112.
write_png("Shadow", 226, 226, lambda x, y: (0, 0.3 * blend(1, 0, (box(x, y, 48, 48, 178, 178, 64) + 48) / 96) ** 2))


def button(x, y):
    """A chunky key with a lip below, lit from above."""
    whole, face = box(x, y, 0, 0, 130, 146, 60), box(x, y, 0, 0, 130, 130, 60)
    rim = inside(box(x, y, 6, 6, 124, 136, 54))
    light = blend(1.0, 0.93, y / 130) * blend(1.0, blend(1.0, 0.96, y / 130), rim)
    return blend(0.72, light, inside(face)), inside(whole)


# Frame: 64 on each side and above, 80 below.
write_png("Button", 130, 146, button)

# A hollow for bars and switches, darker above. Frame: 64.
write_png("Hollow", 130, 130,
          lambda x, y: (blend(0.86, 1, (y - 4) / 24 if y < 64 else 1), inside(box(x, y, 0, 0, 130, 130, 64))))

# The mark of a toggle that is on.
write_png("Tick", 128, 128,
          lambda x, y: (1, inside(min(line(x, y, 26, 68, 52, 94), line(x, y, 52, 94, 102, 36)) - 13)))
