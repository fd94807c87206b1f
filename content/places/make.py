"""Makes the planet with a railway around it that is shown while something loads.

Run:  blender -b --python-exit-code 1 -P content/places/make.py
"""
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
    # In their order: the same planet comes out each time.
    for obj in [each for each in bpy.context.scene.objects if each not in before]:
        obj.matrix_world = where @ obj.matrix_world
    bpy.context.view_layer.update()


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
    save(f"{MODELS}/Planet.glb", reach=0.4, stands=False, digits=3)


clear()
planet()
