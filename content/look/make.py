"""Makes the models of the board, the track, the trains and the trees.

Run:  blender -b --python-exit-code 1 -P content/look/make.py
"""
import math
import os
import sys

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.append(HERE)
from shapes import LAMP, PAINT, TRIM, ball, box, clear, drum, save, tube  # noqa: E402

MODELS = os.path.join(HERE, "../../resources/Models")

# Above the middle of a tile's surface.
RAIL_HEIGHT, RAIL_GAP = 0.075, 0.13


def tile():
    box(PAINT, (0.985, 0.985, 0.16), (0, 0, -0.08), 0.035)
    save(f"{MODELS}/Board/Tile.glb", stands=False)


def board(width, depth):
    """The wooden frame under so many tiles."""
    box("wood", (width + 0.3, depth + 0.3, 0.26), (0, 0, -0.23), 0.1, segments=5)
    save(f"{MODELS}/Board/Frame{width}x{depth}.glb", stands=False)


def turn_points(offset, count=14):
    """From the lower edge of the tile to its right one in the game: a quarter circle around their corner."""
    radius = 0.5 - offset
    return [(-0.5 + radius * math.sin(a), -0.5 + radius * math.cos(a))
            for a in (math.pi / 2 * i / count for i in range(count + 1))]


def straight_points(offset, count=1):
    return [(i / count - 0.5, offset) for i in range(count + 1)]


def mirrored(way):
    """The same way seen in a mirror: to the left instead of the right."""
    return lambda offset, count=14: [(x, -y) for x, y in way(offset, count)]


def turned(way, quarters=1):
    """Each quarter leads to the next edge: from the lower one to the left, the upper and the right one."""
    def points(offset, count=14):
        places = way(offset, count)
        for _ in range(quarters):
            places = [(-y, x) for x, y in places]
        return places
    return points


def track(name, ways):
    """Two cream rails over so many sleepers, for each way through the tile."""
    for points, sleepers in ways:
        for side in (-RAIL_GAP, RAIL_GAP):
            tube("rail", [(x, y, RAIL_HEIGHT) for x, y in points(side)], 0.024)
        middle = points(0, sleepers * 2) if sleepers else []
        for i in range(1, len(middle), 2):
            (x, y), (bx, by), (ax, ay) = middle[i], middle[i - 1], middle[i + 1]
            box("sleeper", (0.095, 0.42, 0.05), (x, y, 0.03), 0.018, math.atan2(ay - by, ax - bx), segments=2)
    save(f"{MODELS}/Track/{name}.glb", reach=0.25)


def wheel(radius=0.085):
    """Stands around the middle of its axle."""
    drum("navy", radius, 0.05, (0, 0, 0), "Y", 0.015)
    drum("yellow", radius * 0.45, 0.066, (0, 0, 0), "Y", 0.012, sides=20)
    save(f"{MODELS}/Trains/Wheel.glb", reach=0.1, stands=False)


def engine():
    box("navy", (0.78, 0.3, 0.08), (0, 0, 0.15), 0.03)
    drum(PAINT, 0.155, 0.46, (0.12, 0, 0.33), "X", 0.04, sides=36)
    drum(TRIM, 0.162, 0.05, (0.2, 0, 0.33), "X", 0.012, sides=36)
    box(PAINT, (0.27, 0.34, 0.36), (-0.24, 0, 0.36), 0.05)
    box(TRIM, (0.35, 0.42, 0.06), (-0.24, 0, 0.57), 0.028)
    drum("navy", 0.045, 0.16, (0.25, 0, 0.52), "Z", 0.012, top=0.07)
    drum(TRIM, 0.05, 0.06, (0.06, 0, 0.5), "Z", 0.02)
    drum(TRIM, 0.1, 0.035, (0.36, 0, 0.29), "X", 0.014)
    for side in (-1, 1):
        ball("cream", 0.06, (0.345, side * 0.068, 0.42), 1.15)
        ball("navy", 0.03, (0.385, side * 0.06, 0.425), 1.2, sides=14)
        box(LAMP, (0.15, 0.02, 0.13), (-0.24, side * 0.17, 0.43), 0.02)
    save(f"{MODELS}/Trains/Engine.glb")


def wagon():
    box("navy", (0.56, 0.28, 0.06), (0, 0, 0.15), 0.025)
    box(PAINT, (0.56, 0.34, 0.2), (0, 0, 0.27), 0.045)
    for x in (-0.16, 0.0, 0.16):
        for y in (-0.07, 0.07):
            ball(TRIM, 0.085, (x, y, 0.4), sides=14)
    save(f"{MODELS}/Trains/Wagon.glb")


def tree(name, trunk, crown):
    drum("wood_dark", 0.05, trunk, (0, 0, trunk / 2), bevel=0.01, sides=14)
    for height, radius, squash in crown:
        ball(PAINT, radius, (0, 0, height), squash, sides=16)
    save(f"{MODELS}/Trees/{name}.glb", reach=0.35)


def cottage():
    box("cream", (0.6, 0.8, 0.5), (0, 0, 0.25), 0.05)
    box(PAINT, (0.78, 0.98, 0.12), (0, 0, 0.55), 0.05)
    drum(TRIM, 0.11, 0.04, (0.32, 0, 0.33), "X", 0.01)
    for side in (-1, 1):
        box(LAMP, (0.2, 0.04, 0.18), (0, side * 0.4, 0.28), 0.015)
    save(f"{MODELS}/Toys/Cottage.glb", reach=0.6)


clear()
tile()
board(9, 6)
track("Straight", [(straight_points, 3)])
track("Turn", [(turn_points, 3)])
track("Cross", [(straight_points, 3), (turned(straight_points), 0)])
track("Junction", [(turned(straight_points), 3), (turn_points, 0), (mirrored(turn_points), 0)])
track("DoubleTurn", [(turn_points, 2), (turned(turn_points, 2), 2)])
track("CurvedCrossing", [(straight_points, 3), (turned(straight_points), 0)] + [(turned(turn_points, i), 0) for i in range(4)])
wheel()
engine()
wagon()
tree("RoundTree", 0.24, ((0.36, 0.21, 0.9), (0.56, 0.16, 0.9), (0.72, 0.1, 0.9)))
cottage()
