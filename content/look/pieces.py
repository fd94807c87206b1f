"""The pieces through which the track runs straight: tunnels, bridges, stations, crash walls, boosters. One function each.

Run:  blender -b --python-exit-code 1 -P content/look/pieces.py              writes all models
      blender -b --python-exit-code 1 -P content/look/pieces.py -- check     tells what stands in a train's way

The track runs along +x over the middle of the tile and is a model of its own; z is up. What moves is built around the point
about which it moves, and PARTS at the end says where that point is.
"""
import math
import os
import sys
from typing import Callable, NamedTuple

import bpy
from mathutils import Matrix
from mathutils.bvhtree import BVHTree

HERE = os.path.dirname(os.path.abspath(__file__))
MODELS = os.path.join(HERE, "../../resources/Models/Pieces")
sys.path.append(HERE)
from parts import (LAMP, PALETTE, ball, bent, boulder, box, bush, door, drum, egg, eye, gable, heart, lean,  # noqa: E402
                         pumpkin, sawn, soft, solid, star, taper, turned)
from shapes import clear, corners, finish, remove_others, save  # noqa: E402
from toybox import ITEMS  # noqa: E402

PALETTE.update({"silver": "C3D2E2", "waffle": "E2A860"})

# The top of the rails. Above them a train needs this much room, to each side and upwards.
RAILS, ROOM = 0.099, (0.21, 0.75)
# Every way through is wider and higher, for hats, horns and pantographs: half its width, its upright sides, its crown.
HALF, SIDE, CROWN = 0.265, 0.76, 1.07
# How large a station shows what its next wagon carries.
CARGO_SIZE = 0.72


# What many pieces are made of.

def way(more=0.0, low=0, steps=10):
    """The outline of the way through, from one foot to the other, or only its arch from so many degrees on."""
    angles = [math.radians(low + (180 - 2 * low) * k / steps) for k in range(steps + 1)]
    arc = [((HALF + more) * math.cos(a), SIDE + (CROWN - SIDE + more) * math.sin(a)) for a in angles]
    return arc if low else [(HALF + more, 0), *arc, (-HALF - more, 0)]


def gate(colour, thick, length, x=0.0, lining=0.0, low=0, bevel=0.018):
    return sawn(colour, way(lining + thick, low) + way(lining, low)[::-1], length, (x, 0, 0), bevel=bevel, rounding=0)


def vault(colour, sections, square=2.0, lining=0.01, bevel=0.0):
    """A hill, a house or a log with a way through it: place, half width and height of each cross section."""
    inner, points, faces = way(lining), [], []
    count = len(inner)
    for x, half, high in sections:
        for k in range(count):
            a = math.pi * k / (count - 1)
            c, s = math.cos(a), math.sin(a)
            points.append((x, half * math.copysign(abs(c) ** (2 / square), c), high * max(s, 0) ** (2 / square)))
        points += [(x, y, z) for y, z in inner[::-1]]
    ring = 2 * count
    for i in range(len(sections) - 1):
        faces += [[i * ring + k, i * ring + (k + 1) % ring, (i + 1) * ring + (k + 1) % ring, (i + 1) * ring + k] for k in range(ring)]
    for start in (0, (len(sections) - 1) * ring):
        faces += [[start + k, start + k + 1, start + ring - 2 - k, start + ring - 1 - k] for k in range(count - 1)]
    return solid(colour, points, faces, (0, 0, 0), bevel)


def skin(sections, square=2.0):
    """Where the outside of a vault is: so far along the track, so many degrees up from its left foot."""
    def at(x, degrees):
        for (x0, half0, high0), (x1, half1, high1) in zip(sections, sections[1:]):
            if x <= x1:
                break
        t = min(max((x - x0) / (x1 - x0), 0), 1)
        c, s = math.cos(math.radians(degrees)), max(math.sin(math.radians(degrees)), 0)
        return (x, (half0 + (half1 - half0) * t) * math.copysign(abs(c) ** (2 / square), c),
                (high0 + (high1 - high0) * t) * s ** (2 / square))
    return at


def cut(part, tool, bevel=0.015):
    """Takes the tool's shape out of a part."""
    part.modifiers.clear()
    saw = part.modifiers.new("cut", "BOOLEAN")
    saw.object = tool
    bpy.context.view_layer.update()
    data = bpy.data.meshes.new_from_object(part.evaluated_get(bpy.context.evaluated_depsgraph_get()))
    part.modifiers.clear()
    part.data = data
    bpy.data.objects.remove(tool)
    finish(part, part["colour"], bevel, 1).modifiers["round"].angle_limit = math.radians(60)
    return part


def ring(colour, radius, thick, at):
    """Around a hole in a side."""
    inner, half = radius - thick, thick * 0.8
    return lean(turned(colour, [(inner, -half), (radius, -half), (radius, half), (inner, half), (inner, -half)], at, 20, thick * 0.3), x=90)


def platform(edge="yellow"):
    """To the right of the track. What lies on it is what the train gets."""
    box("cream", (0.88, 0.22, 0.13), (0, -0.385, 0.065), 0.025, segments=2)
    box(edge, (0.885, 0.04, 0.03), (0, -0.295, 0.122), 0.012, segments=1)


def stream(colour, glint="white", wide=0.6):
    """Flows across the tile, below the track."""
    half = wide / 2
    banks = [(-half, -0.49), (-half * 0.8, -0.2), (-half * 1.1, 0.2), (-half, 0.49), (half, 0.49), (half * 0.8, 0.2), (half * 1.1, -0.2),
             (half, -0.49)]
    sawn(colour, banks, 0.016, (0, 0, 0.006), "Z", bevel=0, rounding=0.1)
    for x, y in ((-0.1, -0.42), (0.12, 0.42)):
        bent(glint, [(x + 0.07 * k, y + 0.025 * (k % 2), 0.012) for k in (-1, 0, 1)], 0.014, sides=5, steps=2, flat=0.5)


def deck(colour, wide=0.66, planks=5):
    for k in range(planks):
        long = 1 / planks
        box(colour, (long - 0.012, wide, 0.04), ((k + 0.5) * long - 0.5, 0, 0.018), 0.012, segments=1)


def both(build):
    for side in (-1, 1):
        build(side)


def corners_of(x, y):
    return [(a * x, b * y) for a in (-1, 1) for b in (-1, 1)]


def cloud(at, size):
    x, y, z = at
    for a, b, c, r in ((0, 0, 0, 1), (0.9, 0.1, -0.15, 0.75), (-0.9, 0, -0.2, 0.7)):
        ball("white", size * r, (x + a * size, y + b * size, z + c * size), sides=10)


# Countryside

def engine_wash():
    for x in (-0.21, 0.21):
        gate("blue", 0.075, 0.09, x)
        both(lambda side: ball("yellow", 0.05, (x, side * 0.31, 0.92), sides=10))
    for y, z in ((-0.2, 1.08), (0, 1.15), (0.2, 1.08)):
        bent("white", [(-0.24, y, z), (0.24, y, z)], 0.035, sides=8)
    box("white", (0.26, 0.3, 0.05), (0, 0, 1.2), 0.02, segments=2)
    turned("pond", [(0, 0), (0.09, 0.03), (0.115, 0.1), (0.03, 0.24), (0, 0.26)], (0, 0, 1.21), 18, 0.06)


def wash_brush():
    """Turns around its upright axle."""
    drum("yellow", 0.045, 0.74, (0, 0, 0.37), bevel=0.01, sides=12)
    for k in range(5):
        sawn(("pond", "white")[k % 2], star(9, 0.12, 0.8), 0.128, (0, 0, 0.1 + k * 0.13), "Z", 0.012, 0, turn=k * 0.35)


def foam(size=0.1):
    ball("white", size, (0, 0, 0), sides=12)
    ball("white", size * 0.7, (-0.02, size * 0.8, size * 0.3), sides=10)
    ball("pond", size * 0.45, (-size * 0.5, -size * 0.7, size * 0.35), sides=8)


def foundry():
    platform()
    box("red", (0.78, 0.2, 0.62), (0.0, 0.39, 0.31), 0.03, segments=2)
    box("cream", (0.83, 0.23, 0.06), (0.0, 0.385, 0.63), 0.02, segments=2)
    for x in (0.14, 0.3):
        drum("cream", 0.07, 0.62, (x, 0.39, 0.9), top=0.058, bevel=0.01, sides=16)
        drum("red", 0.068, 0.06, (x, 0.39, 1.17), bevel=0.012, sides=16)
    for x in (-0.2, 0.2):
        sawn("navy", [(-0.12, 0), (0.12, 0), (0.12, 0.2), (0, 0.32), (-0.12, 0.2)], 0.03, (x, 0.284, 0.1), "Y", 0.01, 0.07)
        sawn(LAMP, [(-0.085, 0), (0.085, 0), (0.085, 0.16), (0, 0.26), (-0.085, 0.16)], 0.05, (x, 0.284, 0.1), "Y", 0.01, 0.06)
    # The crane reaches over the track.
    bent("navy", [(-0.16, 0.4, 0.6), (-0.16, 0.4, 1.34), (-0.16, 0.33, 1.45), (-0.16, -0.02, 1.45)], 0.05, steps=2)
    for x in (-0.36, 0.04):
        box("navy", (0.035, 0.06, 0.26), (x, -0.02, 1.35), 0.012, segments=1)
    box("navy", (0.44, 0.07, 0.05), (-0.16, -0.02, 1.47), 0.018, segments=1)


def ladle():
    """Full of gold; tips around its bolts, which lie along x."""
    turned("yellow", [(0, -0.2), (0.12, -0.2), (0.165, -0.02), (0.175, 0.05), (0.14, 0.05), (0.13, 0.0)], sides=20, rounding=0.02)
    drum(LAMP, 0.13, 0.04, (0, 0, 0.02), bevel=0, sides=18)
    bent("navy", [(-0.21, 0, 0), (0.21, 0, 0)], 0.026, sides=8)


def grass_hill_tunnel():
    hill = [(-0.3, 0.42, 1.15), (-0.24, 0.46, 1.21), (-0.1, 0.49, 1.27), (0.1, 0.49, 1.27), (0.24, 0.46, 1.21), (0.3, 0.42, 1.15)]
    cut(vault("leaf", hill, 2.1), drum("leaf", 0.15, 1.2, (0, 0, 0.5), "Y", 0))
    both(lambda side: ring("cream", 0.155, 0.035, (0, side * 0.455, 0.5)))
    for x in (-0.3, 0.3):
        gate("cream", 0.075, 0.09, x)
    on = skin(hill, 2.1)
    for x, degrees, colour in ((0.16, 122, "yellow"), (-0.14, 112, "white"), (0.17, 158, "red"), (-0.2, 150, "yellow"), (0.12, 62, "red"),
                               (-0.15, 50, "yellow"), (0.18, 25, "white")):
        ball(colour, 0.045, on(x, degrees), sides=8)
    for x, y in corners_of(0.38, 0.41):
        bush("leaf", (x, y), 0.09 if x * y > 0 else 0.07)


def sheep():
    """Stands on the hill, and hops when a train comes."""
    egg("white", (0.12, 0.09, 0.08), (0, 0, 0.12), 12)
    for x, y, z in ((0.07, 0.05, 0.17), (-0.05, 0.05, 0.18), (-0.06, -0.05, 0.17), (0.05, -0.05, 0.18)):
        ball("white", 0.05, (x, y, z), sides=8)
    egg("navy", (0.05, 0.045, 0.05), (-0.13, 0, 0.17), 10)
    both(lambda side: eye((-0.155, side * 0.028, 0.2), 0.02, 180))
    for x, y in corners_of(0.06, 0.04):
        drum("navy", 0.018, 0.08, (x, y, 0.035), bevel=0, sides=6)


def merrowby_station_roof_tunnel():
    both(lambda side: box("stone", (0.8, 0.2, 0.08), (0, side * 0.385, 0.04), 0.025, segments=2))
    for x, y in corners_of(0.26, 0.335):
        drum("cream", 0.042, 0.72, (x, y, 0.42), bevel=0.01, sides=12)
        drum("red", 0.06, 0.05, (x, y, 0.1), bevel=0.012, sides=12)
    gate("pond", 0.045, 0.54, lining=0.05, low=8)
    for x in (-0.28, 0, 0.28):
        gate("red", 0.08, 0.07, x, lining=0.03, low=2)
    both(lambda side: box("red", (0.64, 0.09, 0.07), (0, side * 0.335, 0.79), 0.025, segments=2))
    box("cream", (0.66, 0.09, 0.07), (0, 0, 1.19), 0.025, segments=2)
    for x in (-0.32, 0.32):
        drum("cream", 0.125, 0.05, (x, 0, 1.2), "X", 0.015, sides=22)
        drum("white", 0.095, 0.07, (x, 0, 1.2), "X", 0.01, sides=20)
        out = math.copysign(0.04, x)
        bent("navy", [(x + out, 0.045, 1.215), (x + out, 0, 1.2), (x + out, 0, 1.265)], 0.012, sides=6, steps=1)


def green_suspension_bridge():
    stream("pond")
    deck("wood")
    for side in (-1, 1):
        y = side * 0.335
        for x in (-0.27, 0.27):
            taper("leaf", (0.1, 0.1, 1.16), (x, y, 0), 0.8, 0.025)
            ball("yellow", 0.055, (x, y, 1.19), sides=10)
        bent("yellow", [(-0.49, y, 0.12), (-0.27, y, 1.04)], 0.028, sides=7)
        bent("yellow", [(0.49, y, 0.12), (0.27, y, 1.04)], 0.028, sides=7)
        bent("yellow", [(-0.27, y, 1.04), (-0.14, y, 0.6), (0, y, 0.46), (0.14, y, 0.6), (0.27, y, 1.04)], 0.028, sides=7)
        for x, z in ((-0.12, 0.57), (0.12, 0.57)):
            drum("yellow", 0.018, z - 0.1, (x, y, z / 2 + 0.06), bevel=0, sides=6)
        box("leaf", (0.98, 0.05, 0.08), (0, y, 0.12), 0.02, segments=1)
    for x in (-0.27, 0.27):
        box("leaf", (0.07, 0.62, 0.09), (x, 0, 1.08), 0.025, segments=2)


def paint_workshop():
    gate("white", 0.09, 0.18)
    box("wood", (0.3, 0.92, 0.06), (0, 0, 1.19), 0.022, segments=2)
    for x, y, size, colour in ((-0.32, 0.39, 0.11, "red"), (-0.36, -0.4, 0.09, "blue"), (0.33, 0.41, 0.09, "yellow"),
                               (0.31, -0.39, 0.12, "leaf"), (-0.2, 0.45, 0.045, "red"), (0.17, -0.45, 0.045, "leaf")):
        egg(colour, (size, size * 0.75, 0.018), (x, y, 0.008), 14)


def paint_bucket(colour="red"):
    """Tips over its edge, and paint runs down the front."""
    turned("silver", [(0, 0), (0.105, 0), (0.135, 0.23), (0.115, 0.23), (0.105, 0.18)], sides=18, rounding=0.012)
    drum(colour, 0.12, 0.03, (0, 0, 0.2), bevel=0, sides=16)
    drum(colour, 0.127, 0.08, (0, 0, 0.11), bevel=0, sides=18, top=0.132)
    for x in (-0.135, 0.135):
        for y, low in ((-0.05, -0.16), (0.035, -0.07)):
            bent(colour, [(x * 0.8, y, 0.23), (x * 1.05, y, 0.17), (x * 1.16, y, 0.0), (x * 1.16, y, low)], [0.03, 0.032, 0.03, 0.04],
                 sides=8)


def drip(colour="red", long=0.4):
    """Hangs from its upper end."""
    bent(colour, [(0, 0, 0), (0, 0, -long * 0.6), (0, 0, -long)], [0.05, 0.052, 0.064], sides=10)


def windmill():
    mill = [(-0.3, 0.43, 1.15), (-0.27, 0.45, 1.19), (0.27, 0.45, 1.19), (0.3, 0.43, 1.15)]
    cut(vault("cream", mill, 2.5), drum("cream", 0.15, 1.2, (0, 0, 0.5), "Y", 0))
    both(lambda side: ring("red", 0.155, 0.035, (0, side * 0.44, 0.5)))
    for x in (-0.3, 0.3):
        gate("red", 0.05, 0.06, x)
    turned("cream", [(0, 1.08), (0.3, 1.08), (0.25, 1.38), (0, 1.38)], sides=24, rounding=0.02)
    turned("red", [(0, 1.36), (0.3, 1.35), (0.29, 1.41), (0.17, 1.55), (0, 1.6)], sides=24, rounding=0.05)
    drum("wood_dark", 0.03, 0.74, (0, 0, 1.28), "X", 0.008, sides=10)


def sails():
    """In front and behind, on one axle along x."""
    for x in (-0.37, 0.37):
        for k in range(4):
            a = math.pi * (k / 2 + 0.25)
            c, s = math.cos(a), math.sin(a)

            def at(out, aside):
                return out * c - aside * s, out * s + aside * c
            sawn("yellow", [at(0.1, -0.01), at(0.39, -0.01), at(0.39, 0.13), at(0.1, 0.1)], 0.025, (x, 0, 0), rounding=0.015)
            bent("white", [(x, 0, 0), (x, *at(0.39, 0))], 0.022, sides=7)
        ball("red", 0.055, (x, 0, 0), sides=12)


def flour_sack(colour="white"):
    egg(colour, (0.1, 0.115, 0.115), (0, 0, 0), 12)
    turned(colour, [(0, 0.08), (0.035, 0.09), (0.06, 0.16), (0, 0.15)], sides=10, rounding=0.01)
    drum("red", 0.042, 0.025, (0, 0, 0.105), bevel=0.008, sides=10)


def boost_plate(colour):
    """Below all that makes a train fast."""
    box(colour, (0.96, 0.96, 0.03), (0, 0, 0.012), 0.014, segments=1)


def standard_boost():
    boost_plate("red")
    for x, y in corners_of(0.25, 0.375):
        drum("white", 0.11, 0.05, (x, y, 0.045), bevel=0.014, sides=20)


def boost_arrows(colour="yellow"):
    """Point to where the train drives; they turn around the tile's middle."""
    for x in (-0.4, -0.1, 0.2):
        sawn(colour, [(0, 0.45), (0.14, 0.45), (0.28, 0), (0.14, -0.45), (0, -0.45), (0.14, 0)], 0.03, (x, 0, 0.032), "Z", 0.006, 0.02)


def flywheel():
    """Spins around z, and hurls the train on."""
    drum("yellow", 0.117, 0.2, (0, 0, 0.1), bevel=0.035, sides=20)
    drum("blue", 0.12, 0.06, (0, 0, 0.1), bevel=0.01, sides=20)
    sawn("white", star(5, 0.09), 0.04, (0, 0, 0.2), "Z", 0.01, 0.015)


def bumper():
    """Stands at the end of the rails, which lead to it along +x."""
    for y in (-0.2, 0.2):
        bent("navy", [(0.1, y, 0.0), (0.04, y, 0.36)], 0.04)
    for k in range(5):
        box(("red", "white")[k % 2], (0.09, 0.116, 0.13), (0.03, (k - 2) * 0.112, 0.33), 0.02, segments=2)
    for y in (-0.24, 0.24):
        ball(LAMP, 0.045, (0.03, y, 0.43), sides=10)


def bumper_cushion():
    """Gives way by 0.07 along +x."""
    drum("navy", 0.04, 0.12, (0.05, 0, 0), "X", 0.008, sides=12)
    lean(turned("yellow", [(0, 0), (0.1, 0), (0.115, 0.03), (0.1, 0.07), (0, 0.085)], (0.0, 0, 0), 22, 0.03), y=-90)


# Winter

def ice_wall():
    for side in (-1, 1):
        y = side * 0.39
        taper("frost", (0.24, 0.2, 0.9), (0, y, 0), 0.85, 0.05)
        egg("white", (0.15, 0.12, 0.09), (0, y, 0.9), 12)
        ball("white", 0.09, (0.2, y, 0.04), sides=10)
        ball("white", 0.07, (-0.2, side * 0.42, 0.03), sides=10)


def ice_block(colour="ice", size=0.175):
    box(colour, (size, size, size), (0, 0, 0), 0.035)
    box("white", (size * 0.75, size * 0.75, 0.02), (0, 0, size / 2), 0.01, segments=1)


def ice_workshop():
    platform("frost")
    for x, y in ((-0.24, 0.42), (0.24, 0.42), (-0.24, -0.29), (0.24, -0.29)):
        drum("ginger", 0.03, 1.02, (x, y, 0.51), bevel=0.008, sides=10)
    lean(box("berry", (0.6, 0.8, 0.06), (0, 0.08, 1.07), 0.02, segments=1), x=9)
    lean(box("white", (0.62, 0.82, 0.08), (0, 0.08, 1.13), 0.038), x=9)
    lean(box("ice", (0.26, 0.26, 0.26), (0, 0.1, 1.3), 0.045), x=9, z=20)
    lean(box("white", (0.21, 0.21, 0.03), (0, 0.08, 1.435), 0.014, segments=1), x=9, z=20)
    box("ginger", (0.8, 0.2, 0.2), (0, 0.39, 0.1), 0.025, segments=2)
    box("ice", (0.26, 0.18, 0.22), (-0.21, 0.39, 0.31), 0.03)
    box("ice", (0.26, 0.18, 0.22), (0.21, 0.39, 0.31), 0.03)


def saw():
    """A round blade that spins around y."""
    sawn("silver", star(10, 0.19, 0.82), 0.035, (0, 0, 0), "Y", 0.006, 0)
    drum("berry", 0.08, 0.07, (0, 0, 0), "Y", 0.014, sides=16)


def igloo_tunnel():
    dome = [(-0.28, 0.36, 1.13), (-0.19, 0.45, 1.21), (-0.07, 0.49, 1.28), (0.07, 0.49, 1.28), (0.19, 0.45, 1.21), (0.28, 0.36, 1.13)]
    cut(vault("white", dome, 2.1), drum("white", 0.13, 1.2, (0, 0, 0.5), "Y", 0))
    both(lambda side: ring("ice", 0.135, 0.032, (0, side * 0.46, 0.5)))
    on = skin(dome, 2.1)
    for x in (-0.15, 0.0, 0.15):
        for low, high in ((0, 180),) if x else ((58, 122),):
            bent("ice", [on(x, low + (high - low) * k / 10) for k in range(11)], 0.014, sides=5, steps=1)
    for degrees, ends in ((20, (-0.28, -0.15)), (20, (0.15, 0.28)), (42, (-0.15, 0.15)), (62, (-0.28, -0.15)), (62, (0.15, 0.28)),
                          (82, (-0.15, 0.15))):
        for a in (degrees, 180 - degrees):
            bent("ice", [on(x, a) for x in (ends[0], sum(ends) / 2, ends[1])], 0.014, sides=5, steps=1)
    for x in (-0.3, 0.3):
        gate("frost", 0.085, 0.09, x, bevel=0.03)
    both(lambda side: ball("white", 0.08, (side * 0.42, side * 0.4, 0.03), sides=10))


def penguin():
    """Looks out from the roof, and waddles around z."""
    egg("navy", (0.085, 0.09, 0.12), (0, 0, 0.11), 14)
    egg("white", (0.05, 0.068, 0.088), (-0.045, 0, 0.1), 12)
    ball("navy", 0.075, (0, 0, 0.24), sides=12)
    both(lambda side: eye((-0.05, side * 0.034, 0.26), 0.024, 180))
    bent("pumpkin", [(-0.07, 0, 0.225), (-0.11, 0, 0.215)], [0.022, 0.01], sides=7)
    both(lambda side: bent("navy", [(0, side * 0.08, 0.15), (0, side * 0.14, 0.07)], [0.025, 0.015], flat=0.5))
    both(lambda side: egg("pumpkin", (0.04, 0.028, 0.014), (-0.05, side * 0.04, 0.01), 8))


def crystal(colours, at, height, thick, tip=(0, 0)):
    """Six sides in two shades, leaning to one side."""
    for shade in (0, 1):
        ring = [(thick * math.cos(a), thick * math.sin(a)) for a in (math.pi / 3 * i for i in range(6))]
        points = [(x + tip[0] * z, y + tip[1] * z, z * height) for z in (0, 0.72) for x, y in ring] + [(*tip, height)]
        faces = [[i, (i + 1) % 6, (i + 1) % 6 + 6, i + 6] for i in range(shade, 6, 2)]
        faces += [[i + 6, (i + 1) % 6 + 6, 12] for i in range(1 - shade, 6, 2)]
        solid(colours[shade], points, faces, at, outwards=False)


def ice_bridge():
    stream("deep")
    deck("ice", planks=4)
    for side in (-1, 1):
        y = side * 0.36
        bent("ice", [(-0.47, y, 0.05), (-0.28, y, 0.3), (0, y, 0.42), (0.28, y, 0.3), (0.47, y, 0.05)], 0.062, sides=10)
        bent("white", [(-0.3, y, 0.335), (0, y, 0.47), (0.3, y, 0.335)], 0.045, sides=8, steps=4)
        for x, z in ((-0.24, 0.3), (0, 0.38), (0.24, 0.3)):
            drum("frost", 0.035, z, (x, y, z / 2), bevel=0, sides=8)
        for x in (-0.44, 0.44):
            crystal(("frost", "ice"), (x, y, 0), 0.5, 0.065, (math.copysign(0.03, x), side * 0.04))


# Spooky forest

def log(colour, ends, length, at, radius=0.07, axis="X"):
    drum(colour, radius, length, at, axis, 0.012, sides=14)
    drum(ends, radius * 0.78, length + 0.015, at, axis, 0.004, sides=12)


def timber_logs():
    platform("pumpkin")
    for x, z in ((-0.24, 0.075), (-0.08, 0.075), (0.08, 0.075), (0.24, 0.075), (-0.16, 0.21), (0, 0.21), (0.16, 0.21), (-0.08, 0.345),
                 (0.08, 0.345)):
        log("wood_dark", "cream", 0.2, (x, 0.39, z), 0.078, "Y")
    for x in (-0.36, 0.36):
        bent("bark", [(x, 0.4, 0), (x * 1.05, 0.42, 0.5), (x * 0.8, 0.36, 1.08)], 0.045)
    for x in (-0.25, 0.25):
        bent("bark", [(x, -0.3, 0.1), (x * 1.1, -0.31, 0.55), (x, -0.29, 1.04)], 0.032)
    lean(gable("violet", 0.62, 0.86, 0.28, (0, 0.04, 1.05)), x=3)
    log("wood_dark", "cream", 0.72, (0, 0.02, 1.38), 0.1)


def claw():
    """Hangs from the roof and closes around a log; it swings around x."""
    bent("navy", [(0, 0, 0.08), (0, 0, -0.1)], 0.025)
    both(lambda side: bent("yellow", [(0, 0, -0.09), (0, side * 0.09, -0.13), (0, side * 0.05, -0.21)], 0.025))


def hollow_log_tunnel():
    """Broken open at the top, so that the train is seen in it."""
    trunk = [(-0.42, 0.46, 1.19), (-0.39, 0.49, 1.22), (0, 0.475, 1.21), (0.39, 0.495, 1.23), (0.42, 0.47, 1.2)]

    def hole():
        return egg("bark", (0.25, 0.7, 0.44), (0, 0, 1.2), 16)
    cut(vault("bark", trunk, 2.0, 0.045), hole(), bevel=0.02)
    cut(gate("wood", 0.05, 0.85, bevel=0), hole(), bevel=0.012)
    on = skin(trunk, 2.0)
    for degrees, start, end in ((12, -0.36, 0.36), (24, -0.36, -0.14), (24, 0.16, 0.36), (36, -0.36, 0.1), (50, -0.36, -0.24),
                                (50, 0.24, 0.36),
                                (66, -0.36, -0.27), (70, 0.28, 0.36)):
        for a in (degrees, 180 - degrees):
            bent("violet", [on(start + (end - start) * k / 2, a) for k in range(3)], 0.017, sides=5, steps=1)
    for x in (-0.41, 0.41):
        gate("wood", 0.1, 0.05, x, bevel=0.012)
        gate("wood_dark", 0.028, 0.065, x, lining=0.045, bevel=0.006)
    for side in (-1, 1):
        drum("navy", 0.125, 0.05, (0.0, side * 0.45, 0.44), "Y", 0, sides=16)
        ring("wood", 0.135, 0.035, (0, side * 0.465, 0.44))
        for x in (-0.05, 0.05):
            eye((x, side * 0.46, 0.45), 0.045, side * 90)
    toadstool((-0.33, 0.12, 1.16), 0.11, 0.11, "pumpkin")
    toadstool((-0.35, -0.1, 1.17), 0.07, 0.07, "pumpkin")
    toadstool((0.34, 0.02, 1.19), 0.08, 0.085, "pumpkin")


def toadstool(at, height, radius, colour):
    x, y, z = at
    turned("cream", [(0, 0), (radius * 0.42, 0), (radius * 0.34, height), (0, height)], at, 10, 0.02)
    turned(colour, [(0, -0.01), (radius, -0.02), (radius * 0.95, radius * 0.3), (radius * 0.5, radius * 0.7), (0, radius * 0.76)],
           (x, y, z + height), 16, radius * 0.3)
    for a, b in ((0.6, 0.3), (-0.6, 0.4), (0.1, -0.7)):
        ball("white", radius * 0.17, (x + a * radius, y + b * radius, z + height + radius * 0.5), sides=7)


LEAF = [(0, -0.13), (0.08, -0.05), (0.075, 0.05), (0, 0.14), (-0.075, 0.05), (-0.08, -0.05)]


def pile_of_dead_leaves():
    """What stays: the rake, a pumpkin and a few leaves around."""
    for k, (x, y) in enumerate(((-0.42, 0.34), (0.4, -0.4), (0.42, 0.3), (-0.4, -0.38), (0.05, 0.45), (-0.06, -0.46))):
        sawn(("yellow", "pumpkin", "red")[k % 3], LEAF, 0.02, (x, y, 0.014), "Z", 0, 0, turn=k * 1.1)
    bent("wood", [(0.2, 0.42, 0.02), (0.0, 0.36, 0.96)], 0.024)
    bent("violet", [(-0.1, 0.33, 0.96), (0.1, 0.35, 0.96)], 0.028)
    for x in (-0.1, -0.033, 0.033, 0.1):
        bent("violet", [(x, 0.34, 0.97), (x * 1.2, 0.32, 1.08)], 0.017, sides=6)
    pumpkin((0.3, -0.4, 0), 0.085)


def leaves(colour="pumpkin", other="yellow"):
    """A handful."""
    egg(colour, (0.13, 0.14, 0.1), (0, 0, 0), 10)
    for k, (x, y, z) in enumerate(((-0.11, 0.02, 0.03), (-0.02, -0.11, 0.06), (0.05, 0.07, 0.1))):
        lean(sawn((other, colour, other)[k], LEAF, 0.024, (x, y, z), "Z", 0, 0, turn=k * 2.0), (0, 50, 10)[k], (-65, 0, 15)[k])


def wooden_bridge():
    stream("swamp", "ooze")
    for k in range(6):
        box(("wood_dark", "wood")[k % 2], (0.15, 0.68 + 0.05 * (k % 3), 0.04), (k * 0.166 - 0.415, 0.02 * (-1) ** k, 0.018), 0.014,
            0.05 * (-1) ** k, segments=1)
    for side in (-1, 1):
        y = side * 0.37
        for x, high in ((-0.43, 0.46), (0, 0.4), (0.43, 0.48)):
            bent("bark", [(x, y, 0), (x + 0.02, y + 0.01, high / 2), (x - 0.02, y, high)], 0.042)
        bent("violet", [(-0.45, y, 0.4), (-0.22, y, 0.29), (-0.02, y, 0.36)], 0.024, sides=7)
        bent("violet", [(0.41, y, 0.42), (0.2, y, 0.29), (-0.02, y, 0.36)], 0.024, sides=7)
        for x, z in ((-0.45, 0.46), (0.41, 0.48)):
            pumpkin((x, y, z), 0.075)


# Water park

def water_balloons():
    for side in (-1, 1):
        for k in range(5):
            drum(("coral", "white")[k % 2], 0.05, 0.22, (0, side * 0.42, 0.11 + k * 0.22), bevel=0.006, sides=14)
        ball("yellow", 0.075, (0, side * 0.42, 1.14), sides=12)
        drum("lagoon", 0.09, 0.06, (0, side * 0.4, 0.03), bevel=0.02, sides=16)
    bent("white", [(0, -0.42, 1.08), (0, 0, 1.06), (0, 0.42, 1.08)], 0.022, sides=7)
    for k in range(6):
        sawn(("coral", "yellow", "lagoon")[k % 3], [(-0.055, 0), (0.055, 0), (0, -0.1)], 0.018, (0, (k - 2.5) * 0.13, 1.075), bevel=0.004,
             rounding=0.01)
    for side in (-1, 1):
        egg("lagoon", (0.14, 0.09, 0.014), (side * 0.28, side * 0.36, 0.008), 12)


def water_balloon(colour="coral"):
    egg(colour, (0.088, 0.1, 0.108), (0, 0, 0), 14)
    drum(colour, 0.032, 0.05, (0, 0, 0.12), bevel=0, top=0.014, sides=8).rotation_euler[0] = math.pi
    egg("white", (0.012, 0.022, 0.03), (-0.074, 0.035, 0.05), 7)


def ice_cream_stand():
    platform("coral")
    box("lagoon", (0.56, 0.2, 0.32), (0, 0.39, 0.16), 0.03, segments=2)
    box("white", (0.62, 0.23, 0.04), (0, 0.385, 0.34), 0.015, segments=1)
    for x in (-0.25, 0.25):
        drum("white", 0.024, 0.36, (x, 0.41, 0.52), bevel=0, sides=8)
    for k in range(6):
        lean(box(("coral", "white")[k % 2], (0.11, 0.25, 0.045), (k * 0.108 - 0.27, 0.375, 0.72), 0.012, segments=1), x=12)
    turned("waffle", [(0, 0), (0.045, 0), (0.15, 0.26), (0, 0.26)], (0, 0.4, 0.72), 18, 0.02)
    turned("shell", [(0.12, 0.22), (0.17, 0.24), (0.17, 0.29), (0, 0.3)], (0, 0.4, 0.72), 18, 0.02)


def scoops():
    """Wobble on their cone."""
    for x, z, r, colour in ((-0.07, 0.08, 0.125, "blossom"), (0.08, 0.09, 0.12, "meadow"), (0, 0.24, 0.115, "cream")):
        ball(colour, r, (x, 0, z), sides=16)
    ball("red", 0.045, (0, 0, 0.375), sides=10)
    lean(box("waffle", (0.035, 0.05, 0.2), (0.1, 0, 0.3), 0.01, segments=1), y=25)


def rainbow_bridge():
    stream("lagoon")
    deck("white", 0.56, planks=4)
    for side in (-1, 1):
        for k, (colour, r) in enumerate((("deep", 0.27), ("palm", 0.32), ("yellow", 0.37), ("red", 0.42))):
            y = side * (0.3 + k * 0.05)
            bent(colour, [(-r * math.cos(a), y, 0.05 + r * 1.1 * math.sin(a)) for a in (math.pi * i / 12 for i in range(13))], 0.032,
                 sides=8, steps=1)
        cloud((-0.35, side * 0.39, 0.09), 0.095)
        cloud((0.35, side * 0.39, 0.09), 0.095)


# Jurassic

def prehistoric_rhino():
    """Its pasture. The beast itself is made of building blocks."""
    for x, y, r in ((0.36, 0.4, 0.1), (-0.38, -0.42, 0.08)):
        boulder("stone", (r * 2, r * 1.8, r * 1.4), (x, y, 0), 20)
    for x, y in ((0.1, 0.43), (-0.1, -0.44), (0.38, -0.4), (-0.4, 0.41)):
        for k in (-1, 0, 1):
            bent("fern", [(x, y, 0), (x + 0.04 * k, y, 0.12), (x + 0.11 * k, y, 0.15)], [0.02, 0.035, 0.012], flat=0.5, sides=6)


def rhino_leg():
    drum("serpent", 0.085, 0.26, (0, 0, 0), bevel=0.02, sides=14)
    drum("bone", 0.09, 0.06, (0, 0, -0.1), bevel=0.015, sides=14)


def rhino_body(part="back"):
    box("serpent", (0.25, 0.4, 0.3), (0, 0, 0), 0.09, segments=4)
    for y in (-0.1, 0, 0.1):
        egg("lava", (0.1, 0.06, 0.06), (0, y, 0.15), 8)
    if part == "back":
        bent("serpent", [(0.12, 0, 0.06), (0.18, 0, 0.08), (0.22, 0, -0.02)], [0.035, 0.025, 0.035])


def rhino_head():
    box("serpent", (0.24, 0.3, 0.26), (0, 0, 0), 0.08, segments=4)
    box("serpent", (0.16, 0.24, 0.18), (-0.12, 0, -0.04), 0.06, segments=3)
    both(lambda side: eye((-0.1, side * 0.085, 0.09), 0.05, 180))
    both(lambda side: egg("lava", (0.03, 0.05, 0.07), (0.05, side * 0.13, 0.15), 9, (side * -25, 0, 0)))
    both(lambda side: ball("navy", 0.018, (-0.2, side * 0.05, -0.02), sides=7))


def rhino_horn():
    bent("bone", [(0, 0, -0.04), (-0.03, 0, 0.08), (0.0, 0, 0.2)], [0.062, 0.048, 0.015], sides=10)


def crystal_mine():
    """A mountain behind the platform."""
    box("cream", (0.47, 0.22, 0.13), (-0.245, -0.385, 0.065), 0.025, segments=2)
    box("yellow", (0.475, 0.04, 0.03), (-0.245, -0.295, 0.122), 0.012, segments=1)
    vault("stone", [(0.03, 0.38, 1.16), (0.1, 0.44, 1.22), (0.34, 0.44, 1.22), (0.44, 0.38, 1.16)], 2.8)
    for x, y, z, size, turn in ((0.2, 0.22, 0.98, (0.36, 0.34, 0.32), 25), (0.24, -0.22, 0.98, (0.34, 0.34, 0.26), -20),
                                (0.2, 0.39, 0, (0.36, 0.2, 0.74), 8), (0.36, 0.385, 0, (0.24, 0.21, 0.46), -10),
                                (0.22, -0.39, 0, (0.3, 0.2, 0.6), -8), (0.38, -0.39, 0, (0.2, 0.2, 0.36), 12)):
        boulder("cobble" if z == 0 else "stone", size, (x, y, z), turn, 0.75)
    for y in (-0.305, 0.305):
        box("wood", (0.09, 0.08, 1.06), (0.0, y, 0.53), 0.025, segments=2)
    box("wood", (0.11, 0.86, 0.11), (0.0, 0, 1.1), 0.03, segments=2)
    drum(LAMP, 0.06, 0.09, (-0.07, 0.0, 1.1), "X", 0.02, sides=14)
    for colours, at, high, thick, tip in ((("dream", "lilac"), (0.2, 0.02, 1.16), 0.46, 0.11, (0.0, 0.0)),
                                          (("red", "blossom"), (0.24, 0.24, 1.2), 0.32, 0.08, (0.04, 0.08)),
                                          (("glass", "ice"), (0.26, -0.24, 1.16), 0.32, 0.08, (0.03, -0.08)),
                                          (("park", "meadow"), (-0.18, 0.4, 0), 0.42, 0.085, (-0.04, 0.02)),
                                          (("lava", "yellow"), (-0.34, 0.38, 0), 0.28, 0.07, (-0.05, -0.02)),
                                          (("glass", "ice"), (-0.05, 0.43, 0), 0.26, 0.06, (0.03, 0.0))):
        crystal(colours, at, high, thick, tip)


def triceratops_skull_tunnel():
    """Looks at the train, which drives through its mouth."""
    frill = [(0.42, 0.0), (0.47, 0.3), (0.5, 0.7), (0.49, 1.05), (0.39, 1.33), (0.14, 1.47), (-0.14, 1.47), (-0.39, 1.33), (-0.49, 1.05),
             (-0.5, 0.7), (-0.47, 0.3), (-0.42, 0.0)]
    sawn("serpent", frill + way(0.02)[::-1], 0.1, (0.22, 0, 0), bevel=0.03, rounding=0)
    for y, z in ((0.48, 0.4), (0.5, 0.75), (0.48, 1.08), (0.36, 1.35), (0.12, 1.48)):
        both(lambda side: ball("lava", 0.07, (0.22, side * y, z), sides=9))
    skull = [(-0.36, 0.315, 1.26), (-0.31, 0.35, 1.31), (-0.05, 0.36, 1.32), (0.18, 0.36, 1.3)]
    cut(vault("bone", skull, 3.0), drum("bone", 0.12, 1.2, (-0.08, 0, 0.52), "Y", 0))
    for side in (-1, 1):
        ring("white", 0.13, 0.035, (-0.08, side * 0.345, 0.52))
        lean(egg("navy", (0.05, 0.095, 0.095), (-0.33, side * 0.18, 1.16), 16), y=-14)
        ball("white", 0.026, (-0.39, side * 0.155, 1.19), sides=8)
        bent("white", [(-0.02, side * 0.26, 1.22), (-0.14, side * 0.33, 1.38), (-0.38, side * 0.36, 1.5)], [0.095, 0.075, 0.02], sides=12)
        drum("lava", 0.1, 0.03, (-0.04, side * 0.27, 1.26), bevel=0.008, sides=14)
        for z in (0.66, 0.46, 0.26):
            egg("white", (0.035, 0.035, 0.07), (-0.37, side * 0.29, z), 8)
    bent("white", [(-0.3, 0, 1.16), (-0.43, 0, 1.18), (-0.49, 0, 1.33)], [0.085, 0.066, 0.02], sides=12)


def crude_stone_bridge():
    stream("lava", "lemon")
    for x, y in ((-0.12, 0.36), (0.1, -0.43)):
        egg(LAMP, (0.05, 0.05, 0.03), (x, y * 1.1, 0.014), 9)
    for k in range(4):
        box(("stone", "cobble")[k % 2], (0.24, 0.62, 0.045), (k * 0.245 - 0.37, 0, 0.018), 0.018, 0.04 * (-1) ** k, segments=1)
    for side in (-1, 1):
        y = side * 0.37
        for k, (x, high) in enumerate(((-0.39, 0.3), (-0.2, 0.36), (0.0, 0.4), (0.2, 0.35), (0.39, 0.3))):
            boulder(("stone", "hide", "stone", "cobble", "hide")[k], (0.21, 0.2, high), (x, y, 0), 12 * (-1) ** k, 0.75)
        bent("bone", [(-0.42, y, 0.3), (-0.2, y, 0.4), (0, y, 0.44), (0.2, y, 0.4), (0.42, y, 0.3)], 0.04)
        both(lambda end: ball("bone", 0.055, (end * 0.43, y, 0.31), sides=8))


# City

def rolling_bridge():
    stream("deep")
    deck("cobble", planks=4)
    for side in (-1, 1):
        box("brick", (0.26, 0.16, 0.22), (0.32, side * 0.39, 0.11), 0.03, segments=2)
        box("brick", (0.12, 0.14, 0.22), (-0.42, side * 0.38, 0.11), 0.03, segments=2)
        ball(LAMP, 0.05, (-0.42, side * 0.38, 0.26), sides=10)


def bridge_arms():
    """Rise behind a train and come down before the next: both roll around y, on their yellow wheels."""
    for side in (-1, 1):
        y = side * 0.375
        drum("taxi", 0.19, 0.07, (0, y, 0), "Y", 0.018, sides=24)
        drum("navy", 0.07, 0.1, (0, y, 0), "Y", 0.015, sides=14)
        for a, b in (((0, -0.1), (-0.72, -0.1)), ((0, 0.14), (-0.7, -0.06)), ((-0.18, -0.1), (-0.18, 0.08)), ((-0.36, -0.1), (-0.36, 0.03)),
                     ((-0.54, -0.1), (-0.54, -0.02))):
            bent("glass", [(a[0], y, a[1]), (b[0], y, b[1])], 0.034, sides=8)
        box("red", (0.14, 0.09, 0.2), (0.17, y, 0.12), 0.03, segments=2)


def phone_booth_booster():
    boost_plate("deep")
    for x, y in corners_of(0.24, 0.32):
        box("red", (0.085, 0.085, 1.2), (x, y, 0.6), 0.025, segments=2)
    for side in (-1, 1):
        for z in (0.42, 0.72, 1.02):
            box("white", (0.42, 0.045, 0.04), (0, side * 0.33, z), 0.012, segments=1)
        box("white", (0.04, 0.045, 0.96), (0, side * 0.33, 0.66), 0.012, segments=1)
        box("red", (0.42, 0.06, 0.14), (0, side * 0.33, 0.1), 0.015, segments=1)
    box("red", (0.64, 0.8, 0.08), (0, 0, 1.22), 0.03, segments=2)
    taper("red", (0.54, 0.7, 0.09), (0, 0, 1.25), 0.85, 0.03)
    for x in (-0.29, 0.29):
        box("white", (0.06, 0.5, 0.12), (x, 0, 1.12), 0.025, segments=2)
        box(LAMP, (0.08, 0.44, 0.065), (x, 0, 1.12), 0.015, segments=1)


def booth_door(side=1):
    """Stands open; its hinge is the point it is built around, and it swings around z."""
    box("red", (0.24, 0.035, 0.9), (-0.13, 0, 0.45), 0.014, segments=1)
    for z in (0.32, 0.66):
        box("glass", (0.16, 0.05, 0.26), (-0.13, 0, z), 0.012, segments=1)
    ball("taxi", 0.026, (-0.22, -side * 0.03, 0.48), sides=8)


def handset():
    """Rings: spins around z."""
    bent("taxi", [(0, -0.17, 0.12), (0, -0.1, 0.22), (0, 0.1, 0.22), (0, 0.17, 0.12)], 0.05, sides=10)
    both(lambda side: drum("taxi", 0.085, 0.07, (0, side * 0.19, 0.08), bevel=0.02, sides=16))


def post_office():
    platform("blue")
    box("taxi", (0.78, 0.2, 0.56), (0, 0.39, 0.28), 0.03, segments=2)
    box("cream", (0.84, 0.23, 0.06), (0, 0.385, 0.59), 0.02, segments=2)
    for x in (-0.25, 0, 0.25):
        sawn(LAMP, [(-0.06, 0), (0.06, 0), (0.06, 0.2), (0, 0.25), (-0.06, 0.2)], 0.03, (x, 0.283, 0.16), "Y", 0.008, 0.03)
    door("blue", -0.39, 0.39, width=0.12, height=0.3)
    drum("taxi", 0.045, 0.3, (0, 0.39, 0.76), bevel=0.012, sides=14)
    # The great letter looks at the child wherever the track leads.
    box("white", (0.46, 0.08, 0.36), (0, 0.38, 1.07), 0.035, -math.pi / 4, segments=2)


def letter_flap():
    """Opens around its upper edge, which lies along x."""
    for side in (-1, 1):
        sawn("ice", [(-0.22, 0), (0.22, 0), (0.03, -0.2), (-0.03, -0.2)], 0.025, (0, side * 0.048, 0), "Y", 0.008, 0.025)
        sawn("red", heart(0.062), 0.03, (0, side * 0.063, -0.15), "Y", 0.008, 0.02)


def delivery_boxes():
    """The pavement and the trolley."""
    for side in (-1, 1):
        box("cobble", (0.7, 0.18, 0.06), (0, side * 0.39, 0.03), 0.02, segments=2)
        drum("navy", 0.05, 0.04, (0.26, side * 0.4, 0.08), bevel=0.01, sides=14)
        drum("taxi", 0.05, 0.28, (0.26, side * 0.4, 0.22), bevel=0, top=0.016, sides=14)
        drum("white", 0.038, 0.06, (0.26, side * 0.4, 0.22), bevel=0, top=0.03, sides=14)


def parcel(colour="planks", tape="cream", size=(0.24, 0.24, 0.2), mark="heart"):
    x, y, z = size
    box(colour, size, (0, 0, 0), 0.022, segments=2)
    box(tape, (x + 0.01, 0.05, z + 0.01), (0, 0, 0), 0.012, segments=1)
    colour, outline = {"heart": ("red", heart(0.05)), "star": ("taxi", star(5, 0.062)),
                       "arrow": ("blue", [(0.02, -0.05), (0.02, 0), (0.055, 0), (0, 0.06), (-0.055, 0), (-0.02, 0), (-0.02, -0.05)])}[mark]
    both(lambda side: sawn(colour, outline, 0.014, (side * x / 2, y * 0.28, -0.01), bevel=0, rounding=0.01))


def night_time_switch():
    gate("blue", 0.08, 0.2)
    for side in (-1, 1):
        box("blue", (0.34, 0.12, 0.12), (0, side * 0.33, 0.06), 0.03, segments=2)
    for x in (-0.15, 0.15):
        cloud((x, 0.0, 1.17), 0.11)
        cloud((x, 0.22, 1.1), 0.085)
        cloud((x, -0.22, 1.1), 0.085)
    box("taxi", (0.2, 0.13, 0.2), (0, -0.43, 0.1), 0.03, segments=2)


def sun_and_moon():
    """The side that is up tells the time: half a turn around x."""
    half = [(0.31 * math.cos(a), 0.31 * math.sin(a)) for a in (math.pi * k / 14 for k in range(15))]
    sawn("ice", half, 0.1, rounding=0, bevel=0.012)
    sawn("dusk", [(y, -z) for y, z in half], 0.1, rounding=0, bevel=0.012)
    sawn("taxi", star(10, 0.195, 0.78), 0.16, (0, 0, 0.13), bevel=0.01, rounding=0.01)
    drum("yellow", 0.13, 0.2, (0, 0, 0.13), "X", 0.02, sides=20)
    moon = [(0.125 * math.cos(a), 0.125 * math.sin(a)) for a in (math.radians(50 + 260 * k / 12) for k in range(13))]
    moon += [(0.054 + 0.103 * math.cos(a), 0.103 * math.sin(a)) for a in (math.radians(270 - 180 * k / 8) for k in range(9))]
    sawn("white", moon, 0.17, (0, 0.02, -0.155), bevel=0.008, rounding=0)
    for y, z in ((0.17, -0.1), (-0.14, -0.07), (-0.13, -0.2)):
        sawn("yellow", star(5, 0.042), 0.15, (0, y, z), bevel=0, rounding=0)


def day_lever():
    """Leans to the night by 20 degrees."""
    bent("white", [(0, 0, 0), (0, 0, 0.26)], 0.026)
    ball("red", 0.06, (0, 0, 0.3), sides=14)


def screw():
    """Turns with sun and moon."""
    sawn("taxi", star(8, 0.075, 0.75), 0.05, (0, 0, 0), bevel=0.01, rounding=0.01)
    drum("navy", 0.03, 0.07, (0, 0, 0), "X", 0.008, sides=12)


# Magical kingdom

def troll_bridge():
    stream("dream")
    deck("marble", planks=4)
    for side in (-1, 1):
        y = side * 0.34
        arch = [(-0.49, 0), (-0.49, 0.24), (-0.3, 0.33), (0, 0.38), (0.3, 0.33), (0.49, 0.24), (0.49, 0), (0.24, 0), (0.2, 0.14), (0, 0.21),
                (-0.2, 0.14), (-0.24, 0)]
        sawn("lilac", arch, 0.1, (0, y, 0), "Y", 0.018, 0.03)
        for x, z in ((-0.4, 0.32), (-0.2, 0.4), (0, 0.42), (0.2, 0.4), (0.4, 0.32)):
            box("marble", (0.14, 0.13, 0.09), (x, y, z), 0.03, segments=2)
        for x in (-0.46, 0.46):
            ball("gold", 0.055, (x, y, 0.36), sides=10)


def troll():
    """Lives below the bridge, pops up and holds on to it."""
    bent("leaf", [(0, 0, -0.5), (0, 0, -0.14)], [0.085, 0.1], sides=12)
    ball("fern", 0.15, (0, 0, 0), 0.95, sides=16)
    both(lambda side: eye((side * 0.062, -0.11, 0.045), 0.05, -90))
    egg("leaf", (0.05, 0.055, 0.04), (0, -0.15, -0.02), 10)
    bent("white", [(-0.05, -0.125, -0.075), (0, -0.14, -0.09), (0.05, -0.125, -0.075)], 0.016, sides=6)
    both(lambda side: egg("fern", (0.07, 0.03, 0.045), (side * 0.165, 0, 0.03), 9, (0, side * 25, 0)))
    for x, z in ((-0.06, 0.2), (0, 0.25), (0.06, 0.2)):
        bent("blossom", [(x * 0.6, 0, 0.1), (x, 0, z)], [0.055, 0.02], sides=8)
    both(lambda side: ball("fern", 0.045, (side * 0.15, -0.02, -0.12), sides=10))


def enchanted_forest():
    for x, y in corners_of(0.24, 1):
        bent("wood_dark", [(x, y * 0.4, 0), (x * 0.95, y * 0.35, 0.35), (x, y * 0.37, 0.75), (x * 0.9, y * 0.2, 1.14)],
             [0.105, 0.066, 0.064, 0.06], sides=10)
        for a, b in ((0.1, 0.02), (-0.08, 0.04)):
            bent("wood_dark", [(x, y * 0.4, 0.06), (x + a, y * (0.42 + b), 0.01)], [0.05, 0.025], sides=7)
    crown = [(x, y, z, r) for x, y in corners_of(0.2, 1) for y, z, r in ((y * 0.35, 1.11, 0.165), (y * 0.14, 1.27, 0.18))]
    crown += [(0, -0.31, 1.17, 0.17), (0, 0.31, 1.17, 0.17), (0, 0, 1.37, 0.19)]
    for k, (x, y, z, r) in enumerate(crown):
        ball(("dream", "blossom", "blossom", "dream")[k % 4], r, (x, y, z), sides=12)
    for side in (-1, 1):
        toadstool((0.0, side * 0.41, 0), 0.12, 0.085, "gold")
        for y in (-0.035, 0.035):
            eye((-0.29, side * 0.365 + y, 0.56), 0.034, 180)


def fireflies():
    """Circle through the crowns, around z."""
    for k, (a, z) in enumerate(((20, 0.1), (75, 0.0), (140, 0.14), (200, 0.02), (265, 0.12), (320, 0.0))):
        a = math.radians(a)
        sawn(LAMP, star(4, 0.06, 0.45), 0.045, (0.36 * math.cos(a), 0.46 * math.sin(a), z), rounding=0.01, turn=a)


def magic_toadstool():
    """The ring in which it grows again."""
    for k in range(8):
        a = math.pi * (k + 0.5) / 4
        if abs(math.sin(a)) > 0.5:
            toadstool((0.4 * math.cos(a), 0.42 * math.sin(a), 0), 0.07, 0.07, ("dream", "gold")[k % 2])


def toadstool_cap(count=6):
    """One slice of it."""
    profile = soft([(0.05, -0.05), (0.4, -0.09), (0.39, 0.08), (0.22, 0.25), (0.0, 0.29)], 0.07)
    angles = [2 * math.pi * (i / 4 - 0.5) / count for i in range(5)]
    points = [(r * math.cos(a), r * math.sin(a), z) for a in angles for r, z in profile]
    n = len(profile)
    faces = [[i * n + j, (i + 1) * n + j, (i + 1) * n + j + 1, i * n + j + 1] for i in range(4) for j in range(n - 1)]
    faces += [list(range(n)), list(range(4 * n, 5 * n)), [i * n for i in range(5)]]
    solid("blossom", points, faces, (-0.2, 0, 0))
    for r, z, size in ((0.33, 0.14, 0.062), (0.17, 0.255, 0.045)):
        egg("white", (size, size, size * 0.6), (r - 0.2, 0.02 if r > 0.3 else -0.02, z), 9, (0, 50 if r > 0.3 else 25, 0))


def toadstool_stem():
    drum("cream", 0.14, 0.2, (0, 0, 0), bevel=0.03, sides=18, top=0.125)
    both(lambda side: eye((-0.115, side * 0.055, 0.03), 0.035, 180))


def warpspace_gate_booster():
    boost_plate("dusk")
    for x in (-0.31, 0.31):
        gate("dusk", 0.13, 0.16, x, lining=0.025, bevel=0.045)
        gate(LAMP, 0.035, 0.09, x, bevel=0.008)
        for k in range(5):
            a = math.radians(2 + 44 * k)
            for out in (-0.085, 0.085):
                sawn("gold", star(5, 0.08), 0.03, (x + out, (HALF + 0.09) * math.cos(a), SIDE + (CROWN - SIDE + 0.09) * math.sin(a)),
                     rounding=0, bevel=0)
        for side in (-1, 1):
            for z in (0.24, 0.5):
                drum("blossom" if z < 0.3 else "dream", 0.045, 0.19, (x, side * 0.355, z), "X", 0.01, sides=12)


def comet():
    """Flies over both gates."""
    sawn("gold", star(5, 0.16), 0.09, (0.16, 0, 0), "Y", 0.015, 0.02)
    for k, colour in enumerate(("blossom", "white", "dream")):
        bent(colour, [(0.08, (k - 1) * 0.06, 0.0), (-0.14, (k - 1) * 0.09, 0.04), (-0.32, (k - 1) * 0.1, 0.0)], [0.045, 0.04, 0.015],
             sides=8)


# Coaster city

def bakery():
    platform("candy")
    box("cream", (0.72, 0.2, 0.5), (0, 0.39, 0.25), 0.03, segments=2)
    for k in range(6):
        lean(box(("candy", "white")[k % 2], (0.125, 0.17, 0.04), (k * 0.123 - 0.307, 0.345, 0.53), 0.012, segments=1), x=22)
    sawn("cherry", [(-0.12, 0), (0.12, 0), (0.12, 0.17), (0, 0.25), (-0.12, 0.17)], 0.03, (-0.14, 0.283, 0.08), "Y", 0.01, 0.05)
    sawn(LAMP, [(-0.08, 0), (0.08, 0), (0.08, 0.12), (0, 0.18), (-0.08, 0.12)], 0.05, (-0.14, 0.283, 0.11), "Y", 0.01, 0.04)
    for x, z in ((0.12, 0.2), (0.24, 0.2), (0.12, 0.34), (0.24, 0.34)):
        egg("wood", (0.055, 0.03, 0.035), (x, 0.288, z), 9)
    drum("mint", 0.14, 0.06, (0, 0.4, 0.58), bevel=0.015, sides=20)


def cupcake():
    """Turns on the roof, around z."""
    sawn("mint", star(12, 0.145, 0.88), 0.2, (0, 0, 0.1), "Z", 0.01, 0)
    for z, r in ((0.24, 0.165), (0.34, 0.13), (0.44, 0.085)):
        egg("candy", (r, r, 0.09), (0, 0, z), 16)
    ball("cherry", 0.06, (0, 0, 0.56), sides=12)
    for k in range(7):
        a = k * 2.4
        ball(("lemon", "white", "mint")[k % 3], 0.022, (0.145 * math.cos(a), 0.145 * math.sin(a), 0.28 + 0.02 * (k % 3)), sides=6)


def fun_house():
    """A face that laughs; the train drives through its mouth."""
    head = [(-0.27, 0.44, 1.36), (-0.23, 0.47, 1.4), (0.23, 0.47, 1.4), (0.27, 0.44, 1.36)]
    cut(vault("lemon", head, 2.6), drum("lemon", 0.15, 1.2, (0, 0, 0.5), "Y", 0))
    both(lambda side: ring("candy", 0.155, 0.035, (0, side * 0.455, 0.5)))
    for x in (-0.28, 0.28):
        gate("cherry", 0.065, 0.08, x, bevel=0.025)
        both(lambda side: egg("candy", (0.035, 0.065, 0.065), (x, side * 0.385, 0.86), 12))
        ball("cherry", 0.07, (x * 1.2, 0, 1.15), sides=14)
    turned("candy", [(0, 0), (0.2, 0), (0.2, 0.04), (0.02, 0.3), (0, 0.3)], (0, 0, 1.37), 20, 0.02)
    drum("white", 0.14, 0.04, (0, 0, 1.49), bevel=0.01, sides=18, top=0.11)
    ball("mint", 0.06, (0, 0, 1.68), sides=12)


def rolling_eye():
    """Rolls around x."""
    lean(egg("white", (0.115, 0.115, 0.05), (0, 0, 0), 18), y=90)
    lean(egg("navy", (0.058, 0.058, 0.03), (-0.04, 0.03, 0.025), 14), y=90)
    ball("white", 0.017, (-0.068, 0.05, 0.05), sides=7)


def electric_launcher_booster():
    boost_plate("deep")
    for side in (-1, 1):
        y = side * 0.375
        for x in (-0.2, 0.2):
            drum("mint", 0.12, 0.16, (x, y, 0.1), bevel=0.03, sides=16)
            drum("white", 0.05, 0.74, (x, y, 0.5), bevel=0.01, sides=12)
            ball("lemon", 0.1, (x, y, 0.96), sides=14)
    for x in (-0.2, 0.2):
        bolt = [(x, -0.31, 1.0), (x, -0.15, 1.14), (x, -0.08, 1.02), (x, 0.08, 1.18), (x, 0.15, 1.06), (x, 0.31, 1.0)]
        bent("lemon", bolt, 0.036, sides=7, steps=1)


def coil():
    """Spins around z."""
    for k in range(4):
        drum(("cherry", "lemon")[k % 2], 0.092, 0.1, (0, 0, 0.06 + k * 0.13), bevel=0.025, sides=16)
    for k in range(4):
        a = math.pi * k / 2
        ball("white", 0.028, (0.09 * math.cos(a), 0.09 * math.sin(a), 0.06 + 0.13 * k), sides=7)


# What there is.

class Part(NamedTuple):
    """Moves on its own, around its place. A piece that bursts is made of many, and their places are those at rest."""
    name: str
    build: Callable
    at: tuple
    moves: str
    look: tuple = ()
    turn: float = 0.0


class Piece(NamedTuple):
    build: Callable
    parts: tuple = ()


def bits(name, build, places):
    return tuple(Part(name, build, place[:3], "flies", *place[3:]) for place in places)


FOAM = bits("Foam", foam, [(0.06, -0.15, 0.2, (0.11,)), (-0.06, 0.02, 0.19, (0.12,)), (0.06, 0.16, 0.21, (0.11,)),
                           (-0.06, -0.13, 0.41, (0.11,)), (0.06, 0.04, 0.42, (0.12,)), (-0.06, 0.17, 0.43, (0.1,)),
                           (0.06, -0.09, 0.62, (0.11,)), (-0.06, 0.09, 0.63, (0.11,)), (0, 0, 0.8, (0.09,))])
DRIPS = bits("Drip", drip, [(0, -0.205, 0.93, ("red", 0.56)), (0, -0.103, 0.96, ("pumpkin", 0.72)), (0, 0, 1.0, ("yellow", 0.5)),
                            (0, 0.103, 0.96, ("leaf", 0.76)), (0, 0.205, 0.93, ("blue", 0.6))])
SACKS = bits("Sack", flour_sack, [(0, -0.15, 0.2, ("white",)), (0, 0.13, 0.2, ("cream",)), (0.02, -0.12, 0.43, ("cream",)),
                                  (-0.02, 0.13, 0.43, ("white",)), (0, 0, 0.66, ("white",))])
ICE = bits("Block", ice_block, [(0.015 * (-1) ** (row + k), (k - 1) * 0.185, 0.19 + row * 0.18, (("ice", "frost", "snow")[(row + k) % 3],))
                                for row in range(4) for k in range(3)])
LEAVES = bits("Leaves", leaves, [(*place, (("pumpkin", "yellow"), ("red", "pumpkin"), ("yellow", "red"))[k % 3]) for k, place in enumerate((
    (-0.2, -0.14, 0.14), (-0.2, 0.13, 0.14), (0, -0.22, 0.14), (0.02, 0.22, 0.14), (0.21, -0.13, 0.14), (0.2, 0.13, 0.14),
    (-0.13, 0, 0.3), (0, -0.13, 0.32), (0.02, 0.13, 0.32), (0.13, 0, 0.3), (0, 0, 0.48)))])
BALLOONS = bits("Balloon", water_balloon, [(0, y, 0.19 + row * 0.175, (("coral", "yellow", "deep", "palm", "lagoon")[(row * 2 + k) % 5],))
                                           for row in range(4) for k, y in enumerate((-0.19, 0, 0.19) if row % 2 else
                                                                                     (-0.285, -0.095, 0.095, 0.285))])
RHINO = (*bits("Leg", rhino_leg, [(x, y, 0.23) for x, y in ((-0.1, -0.11), (-0.1, 0.11), (0.2, -0.11), (0.2, 0.11))]),
         Part("Front", rhino_body, (-0.07, 0, 0.47), "flies", ("front",)), Part("Back", rhino_body, (0.18, 0, 0.46), "flies", ("back",)),
         Part("Head", rhino_head, (-0.29, 0, 0.5), "flies"), Part("Horn", rhino_horn, (-0.45, 0, 0.6), "flies"))
PARCELS = bits("Parcel", parcel, [(0, -0.13, 0.2, ("planks", "taxi", (0.26, 0.25, 0.2), "heart"), 6),
                                  (0, 0.13, 0.2, ("wood", "glass", (0.26, 0.24, 0.2), "star"), -5),
                                  (0, -0.1, 0.39, ("wood", "white", (0.24, 0.3, 0.18), "star"), -8),
                                  (0.01, 0.16, 0.385, ("planks", "candy", (0.22, 0.2, 0.17), "arrow"), 14),
                                  (0, -0.13, 0.57, ("planks", "glass", (0.22, 0.22, 0.17), "heart"), 12),
                                  (0, 0.1, 0.56, ("wood", "taxi", (0.24, 0.22, 0.17), "arrow"), -10),
                                  (0, 0, 0.73, ("planks", "candy", (0.22, 0.22, 0.16), "heart"), 24)])
TOADSTOOL = (*(Part("Cap", toadstool_cap, (0.2 * math.cos(a), 0.2 * math.sin(a), 0.56), "flies", (), math.degrees(a))
               for a in (math.pi * (k / 3 + 1 / 6) for k in range(6))),
             Part("Stem", toadstool_stem, (0, 0, 0.2), "flies"), Part("Stem", toadstool_stem, (0, 0, 0.41), "flies"))

# What moves on them, and what bursts.
PARTS = {
    "EngineWashVertical": (
        Part("Brush", wash_brush, (0, -0.378, 0), "spins around z"), Part("Brush", wash_brush, (0, 0.378, 0), "spins around z"), *FOAM),
    "PaintWorkshopVertical": (
        Part("Bucket", paint_bucket, (0, -0.3, 1.22), "tips around y", ("red",)),
        Part("Bucket", paint_bucket, (0, 0, 1.22), "tips around y", ("yellow",)),
        Part("Bucket", paint_bucket, (0, 0.3, 1.22), "tips around y", ("blue",)), *DRIPS),
    "WindmillVertical": (Part("Sails", sails, (0, 0, 1.28), "turn around x"), *SACKS),
    "FoundryVertical": (Part("Ladle", ladle, (-0.16, -0.02, 1.24), "tips around x"),),
    "GrassHillTunnelVertical": (Part("Sheep", sheep, (0, 0, 1.25), "hops"),),
    "StandardBoostVertical": (
        Part("Arrows", boost_arrows, (0, 0, 0), "turn to the train"),
        *(Part("Flywheel", flywheel, (x, y, 0.07), "spins around z") for x, y in corners_of(0.25, 0.375))),
    "Bumper": (Part("Cushion", bumper_cushion, (-0.08, 0, 0.33), "gives way along x"),),
    "IceWallVertical": ICE,
    "IceWorkshopVertical": (Part("Saw", saw, (0, 0.39, 0.4), "spins around y"),),
    "IglooTunnelVertical": (Part("Penguin", penguin, (0, 0, 1.25), "waddles around z"),),
    "TimberLogsVertical": (Part("Claw", claw, (0, 0.38, 1.0), "swings around x"),),
    "PileOfDeadLeavesVertical": LEAVES,
    "WaterBalloonsVertical": BALLOONS,
    "IceCreamStandVertical": (Part("Scoops", scoops, (0, 0.4, 1.0), "wobble"),),
    "PrehistoricRhinoVertical": RHINO,
    "DeliveryBoxesVertical": PARCELS,
    "PostOfficeVertical": (Part("Flap", letter_flap, (0, 0.38, 1.24), "opens around its upper edge", (), -45),),
    "PhoneBoothBoosterVertical": (
        Part("Arrows", boost_arrows, (0, 0, 0), "turn to the train", ("taxi",)),
        Part("Handset", handset, (0, 0, 1.31), "spins around z"),
        Part("Door", booth_door, (-0.25, -0.34, 0.1), "swings around z", (-1,)),
        Part("Door", booth_door, (-0.25, 0.34, 0.1), "swings around z", (1,))),
    "RollingBridge": (Part("Arms", bridge_arms, (0.3, 0, 0.28), "roll around y"),),
    "NightTimeSwitchVertical": (
        Part("Side", sun_and_moon, (0, 0, 1.34), "half a turn around x"), Part("Screw", screw, (-0.12, -0.43, 0.1), "half a turn around x"),
        Part("Switch", day_lever, (0, -0.43, 0.18), "leans around x")),
    "TrollBridgeVertical": (Part("Troll", troll, (0.0, 0.45, 0.56), "pops up", (), -40),),
    "EnchantedForestVertical": (Part("Fireflies", fireflies, (0, 0, 1.0), "circle around z"),),
    "MagicToadstoolVertical": TOADSTOOL,
    "WarpspaceGateBoosterVertical": (
        Part("Arrows", boost_arrows, (0, 0, 0), "turn to the train", ("gold",)), Part("Comet", comet, (0, 0, 1.38), "spins around z")),
    "BakeryVertical": (Part("Cupcake", cupcake, (0, 0.42, 0.61), "turns around z"),),
    "FunHouse": tuple(
        Part("Eye", rolling_eye, (x, y, 1.24), "rolls around x", (), 0 if x < 0 else 180) for x in (-0.29, 0.29) for y in (-0.155, 0.155)),
    "ElectricLauncherBoosterVertical": (
        Part("Arrows", boost_arrows, (0, 0, 0), "turn to the train", ("lemon",)),
        *(Part("Coil", coil, (x, y, 0.24), "spins around z") for x, y in corners_of(0.2, 0.375))),
}


def builder(item):
    """Of a piece in toybox.txt: IceBridgeVertical is built by ice_bridge. None for those whose way goes up and down, which stunts.py builds."""
    return globals().get(item.id.lower().removesuffix("_vertical"))


PIECES = {item.name: Piece(builder(item), PARTS.get(item.name, ())) for item in ITEMS if item.kind == "stunt" and builder(item)}
# Comes by itself, where a track ends.
PIECES["Bumper"] = Piece(bumper, PARTS["Bumper"])

# Where a station shows what its next wagon carries, what that may be, the first also in its picture, and how it sounds when it is loaded.
STATIONS = {
    "FoundryVertical": ((0, -0.385, 0.13), ("GoldIngots", "SilverIngots"), "Foundry"),
    "IceWorkshopVertical": ((0, -0.385, 0.13), ("IceBlocks",), "IceBlocks"),
    "TimberLogsVertical": ((0, -0.385, 0.13), ("TimberLogs",), "Timber"),
    "IceCreamStandVertical": ((0, -0.385, 0.13), ("IceCream",), "IceCream"),
    "CrystalMineVertical": ((-0.245, -0.385, 0.13), ("BlueCrystal", "PurpleCrystal", "GreenCrystal", "OrangeCrystal", "RedCrystal"), "Crystals"),
    "PostOfficeVertical": ((0, -0.385, 0.13), ("GiftBox", "MailCoach"), "PostOffice"),
    "BakeryVertical": ((0, -0.385, 0.13), ("Cake",), None),
}


def models():
    """Every model once, by its name: a piece, then what moves on it."""
    for name, piece in PIECES.items():
        yield name, piece.build, ()
        looks = {}
        for part in piece.parts:
            kinds = looks.setdefault(part.name, [])
            if part.look not in kinds:
                kinds.append(part.look)
                yield f"{name}{part.name}{len(kinds) if len(kinds) > 1 else ''}", part.build, part.look


def check():
    """What reaches into the room of a train. Only what bursts may."""
    x, (y, z) = 0.5, ROOM
    box = [(a * x, b * y, c) for c in (RAILS + 0.001, RAILS + z) for a, b in ((-1, -1), (1, -1), (1, 1), (-1, 1))]
    room = BVHTree.FromPolygons(box, [(0, 1, 2, 3), (4, 5, 6, 7), (0, 1, 5, 4), (1, 2, 6, 5), (2, 3, 7, 6), (3, 0, 4, 7)])
    for name, piece in PIECES.items():
        triangles, blocked = 0, name == "Bumper"
        for build, look, at, turn in [(piece.build, (), (0, 0, 0), 0), *((p.build, p.look, p.at, p.turn) for p in piece.parts)]:
            build(*look)
            place = Matrix.Translation(at) @ Matrix.Rotation(math.radians(turn), 4, "Z")
            points = [place @ p for p in corners()[0]]
            clear()
            triangles += len(points) // 3
            if (build, look) in [(part.build, part.look) for part in piece.parts if part.moves == "flies"]:
                continue
            solids = BVHTree.FromPolygons(points, [(i, i + 1, i + 2) for i in range(0, len(points), 3)])
            if not blocked and (solids.overlap(room) or any(abs(p.y) < y and RAILS < p.z < RAILS + z for p in points)):
                print(f"{name}: {build.__name__} stands in the way")
        print(f"{name}: {triangles} triangles in {1 + len(piece.parts)} objects")


if __name__ == "__main__":
    clear()
    if "check" in sys.argv:
        check()
    else:
        for model, make, colours in models():
            make(*colours)
            save(f"{MODELS}/{model}.glb", reach=0.35, stands=model in PIECES)
        remove_others(MODELS)
