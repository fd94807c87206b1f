"""Makes what the app's screens show while nobody plays yet: a board on which a train runs, a planet with a railway around it,
a shelf, a picture frame, a booklet and a gear wheel; and the clips by which the trains run.

Run:  blender -b --python-exit-code 1 -P content/places/make.py
"""
import json
import math
import os
import sys

import bpy
from mathutils import Matrix

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.append(os.path.join(HERE, "../look"))
from shapes import ball, box, clear, drum, save, tube  # noqa: E402

RESOURCES = os.path.join(HERE, "../../resources")
MODELS = f"{RESOURCES}/Models/Places"

# As on the game's own track.
RAIL_HEIGHT, RAIL_GAP = 0.075, 0.13
# From the engine's middle to those of its wagons.
WAGONS = (0, 0.77, 1.43)


def tree(size=1.0, dark=False):
    drum("wood_dark", 0.05 * size, 0.24 * size, (0, 0, 0.12 * size), bevel=0.01, sides=12)
    for height, radius in ((0.36, 0.21), (0.56, 0.16), (0.72, 0.1)):
        ball("leaf" if dark else "leaf_light", radius * size, (0, 0, height * size), 0.9, sides=16)


def cottage(roof="red", door="blue"):
    box("cream", (0.6, 0.8, 0.5), (0, 0, 0.25), 0.05)
    box(roof, (0.78, 0.98, 0.12), (0, 0, 0.55), 0.05)
    drum(door, 0.11, 0.04, (0.32, 0, 0.33), "X", 0.01)


def put(build, where):
    """Builds something upright around the origin, and moves it to where it belongs."""
    before = set(bpy.context.scene.objects)
    build()
    bpy.context.view_layer.update()
    for obj in set(bpy.context.scene.objects) - before:
        obj.matrix_world = where @ obj.matrix_world
    bpy.context.view_layer.update()


def loop(deep, across, offset=0.0, steps=10):
    """Around the outermost tiles, with quarter circles in the corners; clockwise from above."""
    points = []
    for i, (x, y) in enumerate(((1, 1), (-1, 1), (-1, -1), (1, -1))):
        middle = x * (deep / 2 - 1), y * (across / 2 - 1)
        for step in range(steps + 1):
            angle = math.pi / 2 * (i + step / steps)
            points.append((middle[0] + (0.5 - offset) * math.cos(angle), middle[1] + (0.5 - offset) * math.sin(angle)))
    return points


def along(points, spacing):
    """Places and directions at even distances along a closed way."""
    closed = points + points[:1]
    lengths = [math.dist(a, b) for a, b in zip(closed, closed[1:])]
    count = round(sum(lengths) / spacing)
    i, behind = 0, 0.0
    for n in range(count):
        at = sum(lengths) * n / count
        while at > behind + lengths[i]:
            behind += lengths[i]
            i += 1
        ratio = (at - behind) / lengths[i]
        (ax, ay), (bx, by) = closed[i], closed[i + 1]
        yield ax + (bx - ax) * ratio, ay + (by - ay) * ratio, math.atan2(by - ay, bx - ax)


def board():
    deep, across = 4, 6
    for row in range(deep):
        for column in range(across):
            middle = 1 <= row <= 2 and 2 <= column <= 3
            colour = "sand" if middle and row == 1 else ("grass", "grass_dark")[(row + column) % 2]
            box(colour, (0.985, 0.985, 0.16), (row - deep / 2 + 0.5, column - across / 2 + 0.5, -0.08), 0.035)
    box("wood", (deep + 0.3, across + 0.3, 0.26), (0, 0, -0.23), 0.1, segments=5)
    for side in (-RAIL_GAP, RAIL_GAP):
        tube("rail", [(x, y, RAIL_HEIGHT) for x, y in loop(deep, across, side)], 0.024, closed=True)
    for x, y, turn in along(loop(deep, across), 1 / 3):
        box("sleeper", (0.095, 0.42, 0.05), (x, y, 0.03), 0.018, turn, segments=2)
    put(cottage, Matrix.Translation((0.45, 0, 0)) @ Matrix.Rotation(math.pi, 4, "Z"))
    for x, y, size, dark in ((0.5, -1.6, 1.1, True), (-0.4, -1.3, 0.8, False), (0.4, 1.5, 1.15, False), (-0.35, 1.75, 0.85, True)):
        put(lambda s=size, d=dark: tree(s, d), Matrix.Translation((x, y, 0)))
    save(f"{MODELS}/Board.glb", reach=0.4)
    write_clip("RoundTheBoard", loop(deep, across), 14)


def write_clip(name, way, seconds, steps=96):
    """Each car runs the same way, the later ones behind the first."""
    places = list(along(way, sum(math.dist(a, b) for a, b in zip(way, way[1:] + way[:1])) / steps))
    length = sum(math.dist(a[:2], b[:2]) for a, b in zip(places, places[1:] + places[:1]))
    curves = []
    for car, behind in zip(("Engine", "FirstWagon", "SecondWagon"), WAGONS):
        keys = {"position.x": [], "position.z": [], "angles.y": []}
        turn = None
        for step in range(len(places) + 1):
            at = (step - behind / length * len(places)) % len(places)
            (ax, ay, a), (bx, by, b) = places[int(at)], places[(int(at) + 1) % len(places)]
            ratio = at - int(at)
            # The game's x is this y, and its z this x.
            yaw = math.degrees(a + ((b - a + math.pi) % (2 * math.pi) - math.pi) * ratio)
            turn = yaw if turn is None else turn + (yaw - turn + 180) % 360 - 180
            time = round(seconds * step / len(places), 3)
            for value, number in (("position.x", ay + (by - ay) * ratio), ("position.z", ax + (bx - ax) * ratio), ("angles.y", turn)):
                keys[value].append([time, round(number, 3)])
        curves += [{"m_Object": car, "m_Value": value, "m_Curve": {"m_Form": "LINEAR", "m_Keys": k}} for value, k in keys.items()]
    clip = {"type": "AnimationClip", "m_Length": seconds, "m_IsLooping": True, "m_Curves": curves}
    os.makedirs(f"{RESOURCES}/Templates/Places", exist_ok=True)
    with open(f"{RESOURCES}/Templates/Places/{name}.clip", "w") as file:
        file.write(json.dumps(clip, separators=(",", ":")).replace('{"m_Object"', '\n{"m_Object"') + "\n")


def planet(radius=1.7):
    """Seen from the side of its railway, which runs around it."""
    ball("grass", radius, (0, 0, 0), sides=64)
    for side in (-RAIL_GAP, RAIL_GAP):
        ring = [(side, (radius + RAIL_HEIGHT) * math.sin(a), (radius + RAIL_HEIGHT) * math.cos(a))
                for a in (math.tau * i / 72 for i in range(72))]
        tube("rail", ring, 0.024, closed=True)
    for i in range(32):
        put(lambda: box("sleeper", (0.42, 0.095, 0.07), (0, 0, radius + 0.02), 0.018, segments=2), Matrix.Rotation(math.tau * i / 32, 4, "X"))
    # Behind the track, where they are seen, and a few on the near side.
    def stand(build, angle, aside):
        lean = math.asin(aside / radius)
        put(build, Matrix.Rotation(math.radians(angle), 4, "X") @ Matrix.Rotation(lean, 4, "Y") @ Matrix.Translation((0, 0, radius - 0.03)))
    for angle, aside, size, dark in ((15, 0.55, 1.1, True), (38, 0.6, 0.8, False), (100, 0.55, 1.15, False), (125, 0.6, 0.85, True),
                                     (200, 0.55, 1.0, True), (222, 0.6, 1.2, False), (285, 0.55, 0.9, False), (310, 0.6, 1.15, True),
                                     (60, -0.95, 0.8, True), (150, -1.1, 0.7, False), (255, -1.0, 0.75, True), (345, -1.15, 0.7, False)):
        stand(lambda s=size, d=dark: tree(s, d), angle, aside)
    for angle, roof, door in ((68, "red", "blue"), (165, "blue", "yellow"), (255, "yellow", "red")):
        stand(lambda r=roof, d=door: cottage(r, d), angle, 0.55)
    for angle, aside, size in ((20, -1.3, 0.34), (200, -1.2, 0.42), (300, -1.35, 0.3)):
        stand(lambda s=size: drum("sand", s, 0.07, (0, 0, 0), bevel=0.03), angle, aside)
    save(f"{MODELS}/Planet.glb", reach=0.4, stands=False)


def shelf():
    box("wood", (0.12, 4.4, 2.9), (0.42, 0, 1.45), 0.05)
    for height in (0.06, 1.0, 1.94, 2.88):
        box("wood_dark" if height in (0.06, 2.88) else "wood", (0.95, 4.6, 0.12), (0, 0, height), 0.05)
    for side in (-2.25, 2.25):
        box("wood_dark", (0.95, 0.14, 2.9), (0, side, 1.45), 0.05)
    save(f"{MODELS}/Shelf.glb")


def gear(name, colour, middle, teeth=10):
    """Lies flat, and turns about its middle."""
    drum(colour, 0.8, 0.3, (0, 0, 0.15), bevel=0.05, sides=48)
    for i in range(teeth):
        a = math.tau * i / teeth
        box(colour, (0.36, 0.3, 0.3), (0.88 * math.cos(a), 0.88 * math.sin(a), 0.15), 0.06, a)
    drum(middle, 0.42, 0.36, (0, 0, 0.18), bevel=0.05, sides=40)
    drum("cream", 0.16, 0.4, (0, 0, 0.2), bevel=0.03)
    save(f"{MODELS}/{name}.glb", stands=False)


def frame():
    """Stands up around a picture of 3 by 2."""
    for side in (-1, 1):
        box("wood", (0.22, 3.5, 0.28), (0, 0, side * 1.13), 0.08, segments=4)
        box("wood", (0.22, 0.28, 2.5), (0, side * 1.62, 0), 0.08, segments=4)
        for other in (-1, 1):
            drum("yellow", 0.07, 0.06, (-0.12, side * 1.62, other * 1.13), "X", 0.015)
    box("cream", (0.06, 3.1, 2.1), (0.05, 0, 0), 0.02)
    save(f"{MODELS}/Frame.glb", stands=False)


def book():
    """Lies open, with a track to build on its right page."""
    box("blue", (2.3, 3.3, 0.07), (0, 0, 0.035), 0.03)
    for side in (-1, 1):
        box("cream", (2.1, 1.52, 0.12), (0, side * 0.78, 0.12), 0.04)
    for offset in (-0.06, 0.06):
        tube("blue", [(x * 0.5, 0.8 + y * 0.36, 0.19) for x, y in loop(3, 3, offset, 12)], 0.018, closed=True)
    for x, y, turn in along([(x * 0.5, 0.8 + y * 0.36) for x, y in loop(3, 3, 0, 12)], 0.16):
        box("blue", (0.035, 0.2, 0.02), (x, y, 0.185), 0.005, turn, segments=1)
    put(lambda: tree(0.7), Matrix.Translation((0.2, 0.8, 0.17)))
    for row, colour in enumerate(("red", "yellow", "leaf")):
        drum(colour, 0.16, 0.08, (0.6 - row * 0.6, -1.15, 0.2), bevel=0.03)
        box("navy", (0.07, 0.62, 0.04), (0.6 - row * 0.6, -0.55, 0.19), 0.015)
    save(f"{MODELS}/Book.glb", reach=0.3)


clear()
board()
planet()
shelf()
gear("Gear", "blue", "yellow")
frame()
book()
