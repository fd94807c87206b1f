"""Everything on rails that is more than a straight tile: turns, loops, rolls, mountains, coasters and ramps.

A piece is drawn once, as its way: a few places with a direction and an up. From this way come both what the child sees, the rails
and all that carries them, and what trains drive by, paths.json. So wheels stand on rails everywhere, also upside down.

Run:  blender -b --python-exit-code 1 -P content/look/stunts.py [-- paths | beds]
It writes content/track/paths.json and, unless told to write paths alone, a model for each piece; or only what track lies on.

Seen as on the board: x goes right, y away from the child, z up. The origin is the middle of the piece's first tile, at its ground.
"""
import functools
import json
import math
import os
import sys

import bpy
from mathutils import Matrix, Vector

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path += [HERE, os.path.join(HERE, "../track")]
from parts import (LAMP, arch, ball, bent, boulder, box, drum, egg, eye, flag, pumpkin, rings, sawn,  # noqa: E402
                         solid, spire, star, taper, turned)
from shapes import PAINT, TRIM, clear, remove_others, save  # noqa: E402
from toybox import names  # noqa: E402
from ways import JUNCTIONS  # noqa: E402

# The upper side of the rails above the ground, on which wheels run, and from the middle of the track to each rail.
RAIL, GAP = 0.099, 0.145
UP = Vector((0, 0, 1))
ONE, ROW, BLOCK = [(0, 0)], [(0, 0), (-1, 0), (1, 0)], [(0, 0), (-1, 0), (1, 0), (0, 1), (-1, 1), (1, 1)]


# Ways.

def knot(x, y, z=0.0, yaw=0.0, pitch=0.0, roll=0.0):
    """A place on a way, the direction there and its up. Heights count from flat track, angles in degrees."""
    a, b, c = (math.radians(angle) for angle in (yaw, pitch, roll))
    ahead = Vector((math.cos(b) * math.cos(a), math.cos(b) * math.sin(a), math.sin(b)))
    up = Vector((-math.sin(b) * math.cos(a), -math.sin(b) * math.sin(a), math.cos(b)))
    return Vector((x, y, z + RAIL)), ahead, up * math.cos(c) + up.cross(ahead) * math.sin(c)


def traced(place, count, up=None, roll=0.0):
    """Knots on a curve that a function of 0 to 1 gives. In between it leans by the roll, to its left."""
    knots, little = [], 1e-4
    for t in (k / count for k in range(count + 1)):
        ahead = (Vector(place(t + little)) - Vector(place(t - little))).normalized()
        above = Vector(up(t)) if up else UP
        above = (above - ahead * above.dot(ahead)).normalized()
        lean = math.radians(roll * math.sin(math.pi * t))
        knots.append((Vector(place(t)) + UP * RAIL, ahead, above * math.cos(lean) + above.cross(ahead) * math.sin(lean)))
    return knots


def ease(t):
    return t * t * (3 - 2 * t)


def late(t):
    """Waits longer at both ends."""
    return t ** 4 * (35 - 84 * t + 70 * t * t - 20 * t ** 3)


class Way:
    """Bezier curves through knots. Two knots that look the same way get a third between them, so that an S of two equal arcs
    joins them."""

    def __init__(self, *knots):
        self.knots = [knots[0]]
        for there in knots[1:]:
            (place, ahead, up), chord = self.knots[-1], (there[0] - self.knots[-1][0]).normalized()
            if ahead.angle(there[1]) < 0.01 and ahead.angle(chord) > 0.01:
                middle = (chord * 2 * chord.dot(ahead) - ahead).normalized()
                lean = up + there[2]
                self.knots.append(((place + there[0]) / 2, middle, (lean - middle * lean.dot(middle)).normalized()))
            self.knots.append(there)
        self.points = [self.knots[0][0]]
        for (a, ahead, _), (b, further, _) in zip(self.knots, self.knots[1:]):
            reach = (b - a).length / (3 * math.cos(ahead.angle(further) / 4) ** 2)
            self.points += [a + ahead * reach, b - further * reach, b]
        self.measure()

    def measure(self, fineness=40):
        """Places, directions and ups all along, each with its distance from the start."""
        table, marks = [], [0.0]
        for i in range(0, len(self.points) - 1, 3):
            a, b, c, d = self.points[i:i + 4]
            for t in (k / fineness for k in range(1 if i else 0, fineness + 1)):
                s = 1 - t
                place = a * s ** 3 + b * 3 * s * s * t + c * 3 * s * t * t + d * t ** 3
                ahead = ((b - a) * s * s + (c - b) * 2 * s * t + (d - c) * t * t).normalized()
                table.append([table[-1][0] + (place - table[-1][1]).length if table else 0.0, place, ahead])
            marks.append(table[-1][0])
        self.length, self.marks = marks[-1], marks
        self.table, k = [], 0
        for distance, place, ahead in table:
            while k < len(marks) - 2 and distance > marks[k + 1]:
                k += 1
            up = self.knots[k][2].slerp(self.knots[k + 1][2], min((distance - marks[k]) / (marks[k + 1] - marks[k]), 1))
            self.table.append((distance, place, ahead, (up - ahead * up.dot(ahead)).normalized()))

    def at(self, distance):
        """Place, direction and up, so far from the start; beyond its ends a way goes straight on."""
        if not 0 <= distance <= self.length:
            over, (_, place, ahead, up) = (distance, self.table[0]) if distance < 0 else (distance - self.length, self.table[-1])
            return place + ahead * over, ahead, up
        low, high = 0, len(self.table) - 1
        while high - low > 1:
            half = (low + high) // 2
            low, high = (half, high) if self.table[half][0] <= distance else (low, half)
        (start, *here), (end, *there) = self.table[low], self.table[high]
        place, ahead, up = (a.lerp(b, (distance - start) / (end - start)) for a, b in zip(here, there))
        return place, ahead.normalized(), up.normalized()

    def stops(self, first=0.0, last=None, bend=11.0):
        """As few places as a smooth skin needs."""
        last = self.length if last is None else last
        chosen = [self.at(first)]
        inside = [row[1:] for row in self.table if first < row[0] < last]
        for here, after in zip(inside, inside[1:]):
            if math.degrees(max(chosen[-1][1].angle(after[1]), chosen[-1][2].angle(after[2]))) > bend:
                chosen.append(here)
        return chosen + [self.at(last)]


# What is drawn along ways.

def swept(colour, way, outline, first=0.0, last=None, bend=11.0):
    """Drawn through a hole of this outline, of points to the left and above the wheels, all along a way."""
    circles = [[place + up.cross(ahead) * a + up * b for a, b in outline] for place, ahead, up in way.stops(first, last, bend)]
    count = len(outline)
    corners, faces = rings(circles, count)
    return solid(colour, corners, faces + [list(range(count)), list(range(len(corners) - count, len(corners)))], (0, 0, 0))


def ring(radius, aside=0.0, above=0.0, sides=8):
    return [(aside + radius * math.cos(2 * math.pi * (k + 0.5) / sides), above + radius * math.sin(2 * math.pi * (k + 0.5) / sides))
            for k in range(sides)]


def staying(build):
    """For what carries the train: the driving camera looks through towers and summits, but never through this."""
    @functools.wraps(build)
    def marked(*parts, **more):
        before = set(bpy.data.objects)
        built = build(*parts, **more)
        for obj in set(bpy.data.objects) - before:
            obj["stays"] = True
        return built
    return marked


@staying
def rails(way, tie="sleeper", bed=None, edge=None, spine=None, first=0.0, last=None, every=0.33, wide=0.24):
    """The track of every piece: two cream rails, on ties, on a broad band with round edges, or over the pipe of a coaster."""
    last = way.length if last is None else last
    # Rails and edges reach a hair beyond the band, or their ends would flicker where no other track follows.
    more = 0.0005 if bed else 0
    for side in (-GAP, GAP):
        swept("rail", way, ring(0.032, side, -0.032), first - more, last + more)
    if bed:
        swept(bed, way, [(-0.215, -0.06), (-0.215, -0.085), (0.215, -0.085), (0.215, -0.06), (0.178, -0.04), (-0.178, -0.04)], first, last)
        for side in (-0.215, 0.215):
            swept(edge, way, ring(0.036, side, -0.047), first - more, last + more)
    if spine:
        swept(spine, way, ring(0.055, 0, -0.13, 6), first, last)
    if tie:
        corners, faces, count = [], [], max(round((last - first) / every), 1)
        for k in range(count):
            place, ahead, up = way.at(first + (k + 0.5) * (last - first) / count)
            for side in (-wide, wide):
                corners += [place + up.cross(ahead) * side + ahead * a + up * b
                            for a, b in ((-0.058, -0.096), (0.058, -0.096), (0.058, -0.058), (0.042, -0.042), (-0.042, -0.042),
                                         (-0.058, -0.058))]
            n = k * 12
            faces += [[n + i for i in range(6)], [n + 6 + i for i in range(6)]]
            faces += [[n + i, n + (i + 1) % 6, n + 6 + (i + 1) % 6, n + 6 + i] for i in range(6)]
        solid(tie, corners, faces, (0, 0, 0))


@staying
def hill(colour, way, first=0.0, last=None, half=0.27, foot=0.4, below=0.1):
    """A bank of earth, stone or ice that carries the track, and runs out in a round tongue."""
    circles = []
    for place, ahead, up in way.stops(first, last, 9):
        left = up.cross(ahead)
        left.z = 0
        left.normalize()
        high = max(place.z - below, 0.012)
        fullness = min(high / 0.3, 1) ** 0.5
        wide, low = 0.14 + (half - 0.14) * fullness, 0.15 + (foot - 0.15) * fullness
        profile = [(-low, 0), (-wide - (low - wide) * 0.35, high * 0.6), (-wide, high * 0.93), (0.05 - wide, high),
                   (wide - 0.05, high), (wide, high * 0.93), (wide + (low - wide) * 0.35, high * 0.6), (low, 0)]
        circles.append([(place.x + left.x * a, place.y + left.y * a, z) for a, z in profile])
    corners, faces = rings(circles, 8)
    return solid(colour, corners, faces + [list(range(8)), list(range(len(corners) - 8, len(corners)))], (0, 0, 0))


def posts(way, distances, colour, radius=0.05, below=0.1):
    for place, _, up in map(way.at, distances):
        top = place - up * below
        if top.z > 0.08:
            drum(colour, radius, top.z, (top.x, top.y, top.z / 2), bevel=0, sides=10)
            drum(colour, radius * 1.8, 0.04, (top.x, top.y, 0.02), bevel=0.012, sides=12)


def beams(colour, pairs, thick=0.055):
    """Square timber from place to place."""
    corners, faces = [], []
    for a, b in pairs:
        a, b = Vector(a), Vector(b)
        along = (b - a).normalized()
        side = along.cross(UP if abs(along.z) < 0.9 else Vector((0, 1, 0))).normalized() * thick / 2
        other, n = along.cross(side), len(corners)
        corners += [end + side * s + other * o for end in (a, b) for s, o in ((-1, -1), (1, -1), (1, 1), (-1, 1))]
        faces += [[n, n + 1, n + 2, n + 3], [n + 4, n + 5, n + 6, n + 7]]
        faces += [[n + i, n + (i + 1) % 4, n + 4 + (i + 1) % 4, n + 4 + i] for i in range(4)]
    return solid(colour, corners, faces, (0, 0, 0))


def trestle(colour, way, distances):
    """The timber below a wooden coaster."""
    pairs = []
    for place, ahead, up in map(way.at, distances):
        left = Vector((-ahead.y, ahead.x, 0)).normalized()
        top = place.z - 0.12
        if top < 0.1:
            continue
        feet = [Vector((place.x, place.y, 0)) + left * side for side in (-0.25, 0.25)]
        heads = [Vector((place.x, place.y, top)) + left * side for side in (-0.16, 0.16)]
        pairs += list(zip(feet, heads))
        floors = max(round(top / 0.42), 1)
        for k in range(1, floors + 1):
            pairs.append([foot.lerp(head, (k - 0.4) / floors) for foot, head in zip(feet, heads)])
    return beams(colour, pairs)


def hoops(colours, way, distances, half=0.3, low=-0.11, high=0.8, thick=0.032):
    """Open rings around the track, wide enough for every engine."""
    for k, (place, ahead, up) in enumerate(map(way.at, distances)):
        left, count = up.cross(ahead), 14
        corners, faces = [], []
        for i in range(count):
            a = 2 * math.pi * i / count
            out = left * math.cos(a) + up * math.sin(a)
            middle = place + left * half * math.cos(a) + up * ((low + high) / 2 + (high - low) / 2 * math.sin(a))
            corners += [middle + out * thick * math.cos(b) + ahead * thick * 1.5 * math.sin(b)
                        for b in (0, math.pi / 2, math.pi, math.pi * 1.5)]
        for i in range(count):
            faces += [[i * 4 + j, i * 4 + (j + 1) % 4, (i + 1) % count * 4 + (j + 1) % 4, (i + 1) % count * 4 + j]
                      for j in range(4)]
        solid(colours[k % len(colours)], corners, faces, (0, 0, 0))


# What the game moves by itself: the hinge of each part, and how it turns when it shuts.
MOVING = {}


def hinge(place, ahead, up):
    return Matrix.Translation(place) @ Matrix((ahead.cross(up), ahead, up)).transposed().to_4x4()


def moving(name, build, at, shut):
    """Whatever it builds becomes a model of its own, around its hinge."""
    before = set(bpy.context.scene.objects)
    build()
    for obj in set(bpy.context.scene.objects) - before:
        obj["part"] = name
    MOVING[name] = at, shut


# The ways that several pieces share. Each begins on the left.

def looping(radius=0.97, near=-0.27, far=0.27, to=0.0):
    """Through a standing circle that moves sideways, so that the way in and the way out pass each other."""
    def circle(t):
        a = 2 * math.pi * t
        return radius * math.sin(a), near + (far - near) * late(t), radius * (1 - math.cos(a))
    middle = traced(circle, 8, lambda t: (-math.sin(2 * math.pi * t), 0, math.cos(2 * math.pi * t)))
    return Way(knot(-1.5, 0), knot(-0.76, near), *middle, knot(0.76, far), knot(1.5, to))


def rolling(radius=0.33, start=0.22):
    """Once around the middle of the cars, which stand on their heads half way."""
    def angle(t):
        if t > 0.5:
            return 2 * math.pi - angle(1 - t)
        return 2 * math.pi / (1 - start) * (t * t / (2 * start) if t < start else t - start / 2)

    def screw(t):
        return 3 * t - 1.5, -radius * math.sin(angle(t)), radius * (1 - math.cos(angle(t)))
    return Way(*traced(screw, 14, lambda t: (0, math.sin(angle(t)), math.cos(angle(t)))))


def slope(x, y, height, low=0.6, end=1.5):
    """The middle of a way down to the ground at the end, or up from there. Its lower arc is wider, so that cars keep apart in it."""
    pitch = 2 * math.degrees(math.atan(height / (end - x)))
    return knot(end - (end - x) * low, y, height * low, pitch=-pitch)


def over(height, flat=0.0, low=0.6):
    """Up and down again."""
    down = slope(flat, 0, height, low)
    flip = Matrix.Diagonal((-1, 1, 1))
    up = flip @ down[0], -(flip @ down[1]), flip @ down[2]
    top = [knot(-flat, 0, height), knot(flat, 0, height)] if flat else [knot(0, 0, height)]
    return Way(knot(-1.5, 0), up, *top, down, knot(1.5, 0))


def whirling(height=1.17, radius=0.62, middle=-0.6, until=0.0):
    """Climbs once around, and rushes down over its own beginning."""
    def circle(t):
        a = 2 * math.pi * t - math.pi / 2
        return middle + radius * math.cos(a), radius + radius * math.sin(a), height * ease(t)
    return Way(knot(-1.5, 0), *traced(circle, 8, roll=6), knot(until, 0, height), slope(until, 0, height), knot(1.5, 0))


def bow(height, row=0):
    """High into the other row and back."""
    return Way(knot(-1.5, row), knot(0, 1 - row, height), knot(1.5, row))


def arms(colour, x, y, high, reach, thick=0.09):
    """Hold a track that passes another one, from a post or a tower behind it."""
    for side in (-0.12, 0.12):
        beams(colour, [((x + side, y, high), (x + side, y - reach, high))], thick)


def across(height, start=0, end=1):
    """From one row to the other, and over a hill in between."""
    return Way(knot(-1.5, start), knot(0, 0.5, height, yaw=math.degrees(math.atan2(end - start, 3))), knot(1.5, end))


# Plain track.

def straight(tie="sleeper"):
    """A hair shorter than its tile: what is longer than 1 doesn't grow in the hand, and rounding must not decide that."""
    way = Way(knot(-0.5, 0), knot(0.5, 0))
    rails(way, tie, first=0.001, last=way.length - 0.001)
    return way


def turn(tie="sleeper"):
    """From the near edge to the right one."""
    way = Way(knot(0, -0.5, yaw=90), knot(0.5, 0))
    rails(way, tie, every=0.26)
    return way


# The standard box: red, yellow and blue plastic.

def standard_loop():
    way = looping()
    rails(way, None, "red", "yellow")
    for side in (-1, 1):
        drum("blue", 0.055, 1.25, (side * 1.14, -side * 0.38, 0.62), bevel=0.015, sides=14)
        ball("yellow", 0.09, (side * 1.14, -side * 0.38, 1.28), sides=12)
        bent("blue", [(side * 1.14, -side * 0.38, 0.95), (side * 1.07, -side * 0.2, 0.98)], 0.035, sides=6)
    return way


def standard_spin_rail():
    way = rolling()
    rails(way, "yellow", spine="blue", wide=0.185)
    for t in (0.31, 0.69):
        place, _, up = way.at(way.length * t)
        foot = place - up * 0.13
        side = math.copysign(0.46, foot.y)
        box("red", (0.13, 0.1, foot.z + 0.05), (foot.x, side, (foot.z + 0.05) / 2), 0.03, segments=2)
        ball("yellow", 0.075, (foot.x, side, foot.z + 0.09), sides=12)
    return way


def standard_m_rail():
    way = Way(knot(-1.5, 0), knot(-0.78, 0, 0.32), knot(0, 0, 0.06), knot(0.78, 0, 0.32), knot(1.5, 0))
    hill("red", way, 0.18, way.length - 0.18, 0.24, 0.27, 0.08)
    rails(way, None, "yellow", "blue")
    return way


def standard_whirl_rail():
    way = whirling()
    rails(way, None, "yellow", "red")
    posts(way, [0.9 + 3.9 * t for t in (0.34, 0.5, 0.68)], "blue", 0.06)
    arms("blue", -0.6, 0.62, 1.11, 0.72, 0.08)
    posts(way, [way.length - 1.2], "blue", 0.06)
    drum("blue", 0.1, 1.5, (-0.6, 0.62, 0.75), bevel=0.02, sides=14)
    turned(("red", "yellow"), [(0, 0), (0.3, 0), (0.28, 0.05), (0.1, 0.2), (0, 0.24)], (-0.6, 0.62, 1.49), 20, 0.02, 10)
    return way


# Countryside.

def flowers(places):
    for k, (x, y, z) in enumerate(places):
        ball(("candy", "yellow", "white")[k % 3], 0.045, (x, y, z), 0.7, sides=8)


def tree(x, y, size, colour="pine"):
    drum("wood_dark", 0.045 * size, 0.2, (x, y, 0.1), bevel=0, sides=8)
    for k, r in enumerate((0.2, 0.15, 0.09)):
        turned(colour, [(r * size, 0), (r * size, 0.04), (0, 0.2 * size)], (x, y, (0.12 + 0.13 * k) * size), 12, 0.02)


def sheep(x, y, z=0.0, turn=0.0):
    c, s = math.cos(math.radians(turn)), math.sin(math.radians(turn))
    egg("white", (0.12, 0.09, 0.09), (x, y, z + 0.13), 12, (0, 0, turn))
    egg("navy", (0.05, 0.045, 0.055), (x + 0.12 * c, y + 0.12 * s, z + 0.17), 8)
    for dx in (-0.05, 0.05):
        drum("navy", 0.02, 0.08, (x + dx * c, y + dx * s, z + 0.04), bevel=0, sides=6)


def grass_mountain():
    """Over the pass, in front of the summit."""
    way = over(0.85)
    rails(way)
    hill("grass", way, 0.3, way.length - 0.3, 0.28, 0.46)
    summit = [(0.66, 0), (0.6, 0.3), (0.42, 0.95), (0.24, 1.5), (0.1, 1.75), (0, 1.78)]
    turned("leaf", summit, (-0.12, 0.92, 0), 20, 0.12)
    turned("white", [(0.29, 0), (0.3, 0.05), (0.19, 0.28), (0.09, 0.42), (0, 0.44)], (-0.12, 0.92, 1.4), 20, 0.05)
    turned("leaf", [(0.46, 0), (0.42, 0.25), (0.26, 0.75), (0.1, 1.0), (0, 1.02)], (0.62, 1.0, 0), 18, 0.1)
    sawn("wood", arch(0.34, 0.38), 0.1, (0, -0.42, 0), "Y", rounding=0.06)
    sawn("navy", arch(0.24, 0.31), 0.13, (0, -0.42, 0), "Y", rounding=0.05)
    for x, y, s in ((-1.1, 0.95, 1.15), (-1.3, 0.6, 0.8), (1.25, 0.7, 0.95)):
        tree(x, y, s)
    sheep(0.98, -0.36, turn=200)
    sheep(-0.85, -0.38, turn=-20)
    flowers([(-0.35, -0.4, 0.3), (0.36, -0.39, 0.35), (0.2, -0.34, 0.62), (-0.22, -0.33, 0.68)])
    return way


# Winter.

def crystal(colour, at, height, radius, lean=0.0):
    x, y, z = at
    top = Vector((x + lean * height, y, z + height))
    corners = [(x + radius * math.cos(k * math.pi / 3), y + radius * math.sin(k * math.pi / 3), z) for k in range(6)]
    corners += [(x + lean * height * 0.7 + radius * 1.1 * math.cos(k * math.pi / 3), y + radius * 1.1 * math.sin(k * math.pi / 3),
                 z + height * 0.7) for k in range(6)] + [tuple(top)]
    faces = [list(range(6))] + [[k, (k + 1) % 6, 6 + (k + 1) % 6, 6 + k] for k in range(6)]
    faces += [[6 + k, 6 + (k + 1) % 6, 12] for k in range(6)]
    return solid(colour, corners, faces, (0, 0, 0), 0.022)


def frozen_loop():
    way = looping()
    rails(way, None, "frost", "white")
    for side in (-1, 1):
        for x, y, high, r in ((1.2, 0.36, 0.85, 0.1), (1.34, 0.36, 0.5, 0.075), (1.05, 0.4, 0.45, 0.065)):
            crystal("ice", (side * x, -side * y, 0), high, r, side * 0.12)
    for a in (-50, -25, 0, 25, 50):
        place, _, up = way.at(way.length / 2 + math.radians(a) * 0.95)
        egg("white", (0.12, 0.16, 0.065), tuple(place - up * 0.11), 8, (0, a, 0))
    return way


def ice_mountain():
    way = bow(0.8)
    rails(way, "frost")
    hill("snow", way, 0.35, way.length - 0.35, foot=0.36)
    crystal("ice", (0, 0.05, 0), 1.75, 0.36, 0.03)
    crystal("frost", (-0.36, -0.12, 0), 0.95, 0.2, -0.12)
    crystal("frost", (0.38, -0.1, 0), 1.15, 0.2, 0.1)
    crystal("ice", (0.1, -0.36, 0), 0.5, 0.12, 0.1)
    for x, y, r in ((-0.15, -0.32, 0.15), (0.55, -0.25, 0.13), (-0.6, -0.2, 0.13)):
        egg("white", (r * 1.3, r, r * 0.6), (x, y, 0.03), 10)
    return way


# Spooky forest.

def spooky_mansion():
    """The train climbs into the upper floor and comes out on the other side."""
    way = over(0.5, 0.45)
    rails(way, "violet")
    for side in (-1, 1):
        ends = sorted((way.length / 2 + side * 0.44, way.length / 2 + side * (way.length / 2 - 0.25)))
        hill("fall", way, *ends, 0.24, 0.27)
    box("lilac", (0.86, 0.92, 0.46), (0, 0, 0.23), 0.04)
    for y in (-0.4, 0.4):
        box("lilac", (0.86, 0.12, 1.25), (0, y, 1.05), 0.03)
        for x in (-0.21, 0.21):
            box("violet", (0.22, 0.14, 0.36), (x, y, 1.08), 0.03, segments=2)
            box(LAMP, (0.15, 0.17, 0.29), (x, y, 1.08), 0.03, segments=2)
    sawn("lilac", [(-0.43, 0), (0.43, 0), (0, 0.56)], 0.9, (0, 0, 1.62), "Y", rounding=0.03)
    sawn("violet", [(-0.58, 0), (-0.5, -0.08), (0, 0.52), (0.5, -0.08), (0.58, 0), (0.08, 0.68), (-0.08, 0.68)], 1.04,
         (0, 0, 1.64), "Y",
         rounding=0.03)
    drum(LAMP, 0.11, 0.95, (0, 0, 1.8), "Y", bevel=0.015, sides=16)
    bent("bark", [(0.3, 0.1, 1.8), (0.32, 0.1, 2.1), (0.4, 0.1, 2.25), (0.38, 0.1, 2.42)], 0.06)
    sawn("pumpkin", arch(0.26, 0.36), 0.07, (0, -0.46, 0), "Y", rounding=0.05)
    for x in (-0.28, 0.28):
        box(LAMP, (0.14, 0.05, 0.17), (x, -0.46, 0.28), 0.02, segments=1)
    for x in (-0.62, 0.7):
        pumpkin((x, -0.4, 0), 0.085)
    return way


# Water park.

def splash(at, size=0.12):
    x, y, z = at
    for k in range(5):
        a = k * 2 * math.pi / 5
        ball("white", size * 0.55, (x + size * math.cos(a), y + size * math.sin(a), z + size * 0.35), sides=8)
    ball("shallow", size * 0.8, (x, y, z + size * 0.7), sides=10)


def waterslide_loop():
    way = looping()
    rails(way, None, "lagoon", "coral")
    for t in (0.34, 0.5, 0.66):
        place, _, up = way.at(way.length * t)
        ball("white", 0.075, tuple(place - up * 0.11), sides=10)
    for side in (-1, 1):
        drum("white", 0.045, 1.0, (side * 1.25, -side * 0.34, 0.5), bevel=0.015, sides=14)
        turned(("coral", "white"), [(0, 0), (0.2, 0), (0.15, 0.08), (0, 0.16)], (side * 1.25, -side * 0.34, 0.98), 16, 0.02, 8)
        splash((side * 0.72, -side * 0.42, 0), 0.1)
    return way


def whirlpool_tube():
    """Two bands of water whirl around the track, from one ring of foam to the other."""
    way = over(0.3, 0.35)
    rails(way, None, "deep", "shallow")
    first, last, turns, steps = 0.45, way.length - 0.45, 2.5, 70
    for k, colour in enumerate(("lagoon", "white")):
        circles = []
        for t in (i / steps for i in range(steps + 1)):
            place, ahead, up = way.at(first + (last - first) * t)
            a = 2 * math.pi * (turns * t + k / 2) - math.pi / 2
            out = up.cross(ahead) * 0.68 * math.cos(a) + up * math.sin(a)
            middle, broad = place + up * 0.43 + out * 0.6, (0.13, 0.055)[k]
            section = ((-broad, 0), (-broad * 0.6, 0.045), (broad * 0.6, 0.045), (broad, 0), (broad * 0.6, -0.03), (-broad * 0.6, -0.03))
            circles.append([middle + ahead * x + out * z for x, z in section])
        corners, faces = rings(circles, 6)
        solid(colour, corners, faces + [list(range(6)), list(range(len(corners) - 6, len(corners)))], (0, 0, 0))
    hoops(("deep",), way, (first, last), 0.41, -0.19, 1.05, 0.065)
    for distance in (first, last):
        place, ahead, up = way.at(distance)
        for i in range(11):
            a = math.radians(-35 + 25 * i)
            ball("white", 0.095 if i % 2 else 0.07, tuple(place + up.cross(ahead) * 0.42 * math.cos(a)
                                                          + up * (0.43 + 0.64 * math.sin(a))), sides=10)
    return way


def fountain(at, high, size=1.0):
    """A jet with its steam."""
    x, y, z = at
    turned("shallow", [(0.12 * size, 0), (0.085 * size, high * 0.5), (0.13 * size, high), (0, high)], at, 14, 0.03)
    for k in range(5):
        a = k * math.pi / 2.5
        ball("white", 0.12 * size, (x + 0.14 * size * math.cos(a), y + 0.14 * size * math.sin(a), z + high), sides=10)
    ball("white", 0.16 * size, (x, y, z + high + 0.12 * size), sides=12)


def giant_geyser_falls():
    way = across(0.72)
    rails(way, "coral")
    for k, distance in enumerate((0.55, 0.98, 1.42, 1.86, 2.3, 2.75, 3.1)):
        place = way.at(distance)[0]
        boulder("sand" if k % 2 else "dune", (0.5, 0.56, place.z - 0.09), (place.x, place.y, 0), 18 + 7 * (k % 3), 0.86)
    for size, at, turn in (((0.98, 0.62, 0.72), (-0.93, 1.14, 0), 4), ((0.66, 0.5, 0.5), (-0.95, 1.2, 0.66), -5),
                           ((0.4, 0.4, 0.42), (-0.3, 1.24, 0), 20)):
        boulder("dune", size, at, turn, 0.82)
    for low, high, y, half in ((0.68, 1.14, 0.97, 0.16), (0.02, 0.72, 0.8, 0.2)):
        sawn("lagoon", [(-half, low), (half, low), (half * 0.85, high), (-half * 0.85, high)], 0.1, (-0.95, y, 0), "Y",
             rounding=0.05)
        sawn("white", [(-0.025, low + 0.12), (0.025, low + 0.12), (0.025, high - 0.1), (-0.025, high - 0.1)], 0.12, (-0.89, y, 0),
             "Y", rounding=0.02)
        for x in (-0.14, 0.0, 0.14):
            ball("white", 0.075, (-0.95 + x, y - 0.05, low + 0.04), sides=10)
    fountain((-0.95, 1.2, 1.12), 0.55)
    for x, y, high in ((0.85, 0.0, 0.62), (1.25, -0.22, 0.36)):
        turned("dune", [(0.26, 0), (0.17, 0.14), (0.1, 0.14), (0, 0.1)], (x, y, 0), 16, 0.03)
        fountain((x, y, 0.1), high, 0.85 if high > 0.5 else 0.6)
    return way


# Jurassic.

def dino_spine_rail():
    way = over(0.62, 0.25)
    rails(way, "bone")
    hill("serpent", way, 0.42, way.length - 0.42, 0.27, 0.3)
    for k, high in enumerate((0.2, 0.27, 0.32, 0.27, 0.2)):
        place, ahead, up = way.at(way.length * (0.26 + 0.12 * k))
        for side in (-1, 1):
            out = Vector((0, side * math.sin(math.radians(18)), 0)) + up * math.cos(math.radians(18))
            root = hinge(place - up * 0.12 + Vector((0, side * 0.29, 0)), ahead, out)

            def spine():
                fin = sawn("lava", [(-0.12, 0), (0.12, 0), (0.05, high), (-0.03, high)], 0.055, rounding=0.03)
                fin.matrix_world = root
            # Those on the child's side lie over the track until a train comes.
            if side < 0:
                moving(f"Spine{k + 1}", spine, root, Matrix.Rotation(math.radians(-68), 4, "Y"))
            else:
                spine()
    for x in (-0.5, 0.5):
        for y in (-0.33, 0.33):
            taper("serpent", (0.24, 0.2, 0.36), (x, y, 0), 0.85, 0.05)
    bent("serpent", [(0.75, -0.24, 0.25), (1.0, -0.36, 0.3), (1.12, -0.38, 0.55), (1.1, -0.38, 0.78)], (0.16, 0.12, 0.1, 0.1))
    egg("serpent", (0.23, 0.16, 0.155), (1.17, -0.38, 0.9), 14)
    egg("fern", (0.1, 0.135, 0.075), (1.33, -0.38, 0.85), 10)
    for y in (-0.47, -0.29):
        eye((1.2, y - 0.01, 1.02), 0.06, -70 if y < -0.4 else -20)
    bent("serpent", [(-0.8, 0.25, 0.22), (-1.1, 0.37, 0.16), (-1.38, 0.38, 0.3)], (0.15, 0.09, 0.03))
    return way


def flame(at, size=1.0):
    """Fat and friendly."""
    x, y, z = at
    turned("pumpkin", [(0.07 * size, 0), (0.14 * size, 0.13 * size), (0.09 * size, 0.32 * size), (0.02 * size, 0.5 * size),
                       (0, 0.52 * size)], at, 14, 0.03)
    egg("yellow", (0.07 * size, 0.07 * size, 0.13 * size), (x, y - 0.09 * size, z + 0.14 * size), 10)


def volcano():
    way = whirling()
    x0, y0 = -0.6, 0.62
    rails(way, "bone")
    hill("clay", way, 1.0, 3.75, 0.22, 0.23)
    turned("crust", [(0.38, 0), (0.37, 0.55), (0.3, 1.2), (0.27, 1.5), (0.33, 1.62), (0.27, 1.7), (0.2, 1.58), (0, 1.58)],
           (x0, y0, 0), 20, 0.05)
    drum("lava", 0.23, 0.05, (x0, y0, 1.6), bevel=0.015, sides=18)
    for a, low in ((-80, 1.0), (-25, 1.2), (-130, 1.25), (60, 1.0)):
        c, s = math.cos(math.radians(a)), math.sin(math.radians(a))
        bent("lava", [(x0 + c * r, y0 + s * r, z) for r, z in ((0.2, 1.64), (0.29, 1.7), (0.34, 1.6), (0.29, 1.4), (0.32, low))],
             (0.06, 0.065, 0.06, 0.055, 0.07), sides=6)
    for x, y, size in ((0, 0, 1.0), (-0.12, -0.05, 0.6), (0.12, -0.04, 0.7)):
        flame((x0 + x, y0 + y, 1.62), size)
    arms("bone", -0.6, 0.62, 1.11, 0.74)
    posts(way, [4.1], "bone", 0.06)
    hill("clay", way, way.length - 1.35, way.length - 0.02, 0.24, 0.36)
    for x, y, s in ((1.1, 1.05, 0.42), (0.75, 1.2, 0.28), (1.28, 0.7, 0.22)):
        boulder("crust", (s, s, s * 0.9), (x, y, 0), 20)
    bent("lava", [(0.3, 0.95, 0.03), (0.55, 0.8, 0.03), (0.85, 0.8, 0.03), (1.0, 0.65, 0.03)], 0.07, flat=0.4)
    return way


# City.

def skyscraper_drop_rail(top=1.55):
    """Straight up one side of a house, over its roof, and straight down the other side."""
    way = Way(knot(-1.5, 0), knot(-0.5, 0, 1, pitch=90), knot(-0.5, 0, top, pitch=90), knot(0, 0, top + 0.5),
              knot(0.5, 0, top, pitch=-90), knot(0.5, 0, 1, pitch=-90), knot(1.5, 0))
    rails(way, "taxi")
    box("brick", (0.74, 0.82, top + 0.12), (0, 0, (top + 0.12) / 2), 0.05)
    box("white", (0.78, 0.88, 0.09), (0, 0, top + 0.13), 0.035)
    drum("glass", 0.36, 0.5, (0, 0, top + 0.1), "Y", 0.03, sides=24)
    for floor in range(4):
        for x in (-0.22, 0, 0.22):
            for y in (-0.41, 0.41):
                box(LAMP if (floor + round(x * 9)) % 3 else "glass", (0.14, 0.035, 0.2), (x, y, 0.5 + 0.32 * floor), 0.02,
                    segments=1)
    sawn("blue", arch(0.3, 0.27), 0.07, (0, -0.42, 0), "Y", rounding=0.05)
    for y in (-0.4, 0.4):
        sawn("yellow", star(5, 0.15), 0.07, (0, y, top + 0.2), "Y", rounding=0.03)
    return way


# Magical kingdom.

def battlements(colour, radius, height, at, count=7):
    x, y = at
    for k in range(count):
        a = 2 * math.pi * k / count
        box(colour, (0.11, 0.1, 0.12), (x + radius * math.cos(a), y + radius * math.sin(a), height), 0.02, a, segments=1)


def medieval_castle():
    """The track winds around the keep."""
    way = whirling()
    x0, y0 = -0.6, 0.62
    rails(way, "dusk")
    hill("marble", way, 1.0, 3.75, 0.22, 0.23)
    turned("marble", [(0.38, 0), (0.36, 0.1), (0.34, 1.85), (0.41, 1.95), (0.41, 2.06), (0, 2.06)], (x0, y0, 0), 20)
    battlements("marble", 0.36, 2.1, (x0, y0))
    spire("dusk", 0.3, 0.55, (x0, y0, 2.06))
    flag("gold", (x0, y0, 2.55), 0.28, 0.2)
    for a, z in ((-90, 1.45), (-35, 1.45), (-145, 1.45), (-60, 0.85)):
        c, s = math.cos(math.radians(a)), math.sin(math.radians(a))
        sawn(LAMP, arch(0.13, 0.24), 0.05, (x0 + 0.34 * c, y0 + 0.34 * s, z), "X", rounding=0.04, turn=math.radians(a))
    for x, y, high in ((0.48, 1.2, 0.85), (1.26, 1.2, 1.15)):
        turned("marble", [(0.2, 0), (0.18, 0.08), (0.175, high), (0.22, high + 0.05), (0.22, high + 0.12), (0, high + 0.12)],
               (x, y, 0), 16)
        spire("blossom", 0.23, 0.42, (x, y, high + 0.12), 16)
        ball("gold", 0.05, (x, y, high + 0.55), sides=8)
    box("marble", (0.66, 0.16, 0.5), (0.87, 1.2, 0.25), 0.025, segments=2)
    for x in (0.72, 0.87, 1.02):
        box("marble", (0.09, 0.16, 0.1), (x, 1.2, 0.54), 0.02, segments=1)
    sawn("wood_dark", arch(0.26, 0.34), 0.2, (0.87, 1.2, 0), "Y", rounding=0.05)
    arms("wood", -0.6, 0.62, 1.11, 0.74)
    posts(way, [4.1], "marble", 0.08)
    hill("marble", way, way.length - 1.35, way.length - 0.02, 0.24, 0.26)
    return way


def island(at, radius, colour="meadow"):
    turned("clay", [(0, -radius * 1.25), (radius * 0.3, -radius * 0.95), (radius * 0.62, -radius * 0.4), (radius * 0.93, -0.05),
                    (0, -0.05)], at, 12, 0.04)
    turned(colour, [(0, -0.09), (radius, -0.09), (radius * 1.04, 0.0), (radius * 0.9, 0.06), (0, 0.06)], at, 20, 0.04)


def floating_islands():
    """Only the track holds them together."""
    way = across(0.8, 1, 0)
    rails(way, "gold")
    island((0, 0.5, 0.6), 0.56)
    for x, y, z, r in ((0.98, 1.08, 0.9, 0.34), (-0.98, -0.02, 0.62, 0.36)):
        island((x, y, z), r)
    bent("lagoon", [(0.05, 0.2, 0.64), (0.05, 0.02, 0.66), (0.05, -0.1, 0.6), (0.05, -0.14, 0.4), (0.05, -0.14, 0.08)], 0.11,
         flat=0.35)
    for x in (-0.07, 0.05, 0.17):
        ball("white", 0.085, (x, -0.17, 0.07), sides=10)
    turned("wood_dark", [(0.06, 0), (0.045, 0.25), (0, 0.25)], (0.98, 1.08, 0.95), 10)
    for x, y, z, r in ((0.98, 1.08, 1.34, 0.2), (1.11, 1.03, 1.23, 0.13), (0.86, 1.1, 1.22, 0.13)):
        ball("blossom", r, (x, y, z), sides=12)
    taper("marble", (0.25, 0.25, 0.25), (-0.98, 0.0, 0.67), 0.95, 0.03)
    spire("dusk", 0.21, 0.34, (-0.98, 0.0, 0.9), 14)
    sawn("blossom", arch(0.11, 0.16), 0.03, (-0.98, -0.13, 0.68), "Y", rounding=0.03)
    for x, y, z in ((-1.2, 0.42, 0.2), (1.12, 0.66, 0.3), (0.85, -0.3, 0.14)):
        for dx, r in ((-0.15, 0.1), (0, 0.14), (0.15, 0.1)):
            egg("white", (r, r * 0.8, r * 0.8), (x + dx, y, z), 10)
    return way


def fairy_corner_house():
    """A wide bend around a toadstool, from the near edge to the right one."""
    def bow(t):
        a = math.pi / 2 * t
        return 1.5 - 1.5 * math.cos(a), -0.5 + 1.5 * math.sin(a), 0.34 * math.sin(math.pi * t) ** 2
    way = Way(*traced(bow, 6))
    rails(way, "blossom")
    hill("meadow", way, 0.3, way.length - 0.3, foot=0.33)
    turned("cream", [(0.31, 0), (0.26, 0.12), (0.24, 0.5), (0.28, 0.6), (0, 0.6)], (0.98, 0.02, 0), 18)
    turned("dream", [(0.2, -0.02), (0.5, 0), (0.52, 0.08), (0.42, 0.3), (0.2, 0.47), (0, 0.5)], (0.98, 0.02, 0.55), 22, 0.06)
    for a, up, r in ((-100, 0.74, 0.085), (-45, 0.8, 0.07), (-150, 0.8, 0.07), (20, 0.75, 0.08), (90, 0.76, 0.08)):
        c, s, far = math.cos(math.radians(a)), math.sin(math.radians(a)), 0.4
        ball("white", r, (0.98 + far * c, 0.02 + far * s, up + 0.05), 0.8, sides=10)
    sawn("blossom", arch(0.2, 0.3), 0.06, (0.98, -0.27, 0), "Y", rounding=0.05)
    for x in (0.78, 1.18):
        drum(LAMP, 0.06, 0.06, (x, -0.16, 0.36), "Y", bevel=0.01, sides=12)
    drum("marble", 0.05, 0.24, (1.2, 0.12, 1.02), bevel=0.015, sides=10)
    for x, y, r in ((1.35, -0.33, 0.07), (0.55, -0.36, 0.08)):
        turned("cream", [(r * 0.4, 0), (r * 0.35, 0.1), (0, 0.1)], (x, y, 0), 8)
        turned("coral", [(r, 0), (r * 0.8, 0.05), (0, 0.09)], (x, y, 0.09), 12, 0.02)
    return way


# Coaster city.

def roller_coaster_1():
    """The highest hill of all."""
    way = over(1.2, low=0.64)
    rails(way, "lemon", spine="cherry")
    posts(way, [way.length * t for t in (0.3, 0.42, 0.5, 0.58, 0.7)], "mint", 0.055, 0.17)
    return way


def roller_coaster_2():
    """A loop that leads into the next row."""
    way = looping(1.0, 0, 1, 1)
    rails(way, "lemon", spine="candy")
    for x, y in ((-1.13, 0.24), (1.13, 0.76)):
        place = min((row for row in way.table if (row[1].x > 0) == (x > 0) and 0.9 < row[1].z < 1.25),
                    key=lambda row: abs(row[1].z - 1.1))[1]
        drum("mint", 0.065, 1.45, (x + math.copysign(0.08, x), place.y, 0.72), bevel=0.015, sides=12)
        ball("lemon", 0.1, (x + math.copysign(0.08, x), place.y, 1.48), sides=12)
        beams("mint", [((x + math.copysign(0.08, x), place.y, 1.1), (place.x + math.copysign(0.12, x), place.y, 1.1))], 0.07)
    turned(("cherry", "white"), [(0.3, 0), (0.28, 0.28), (0, 0.28)], (-0.95, 1.05, 0), 16, 0.03, 8)
    turned(("white", "cherry"), [(0.36, 0), (0.2, 0.14), (0, 0.3)], (-0.95, 1.05, 0.28), 16, 0.02, 8)
    ball("lemon", 0.06, (-0.95, 1.05, 0.6), sides=10)
    return way


def balloon_bridge():
    way = over(0.42, 0.4)
    rails(way, "planks", every=0.2)
    for y in (-0.29, 0.29):
        swept("candy", way, ring(0.04, y, -0.05, 6), 0.25, way.length - 0.25)
    for k, (x, y) in enumerate(((-1.02, -0.38), (1.02, -0.38), (-1.02, 0.38), (1.02, 0.38), (0, 0.38), (-0.5, 0.38), (0.5, 0.38))):
        low = way.at(way.length / 2 + x)[0].z
        high = (1.0, 1.0, 1.25, 1.25, 1.6, 1.42, 1.42)[k]
        bent("white", [(x, math.copysign(0.29, y), low - 0.05), (x, y, high)], 0.016, sides=6)
        ball(("cherry", "lemon", "glass", "mint", "candy", "pumpkin", "dream")[k], 0.19, (x, y, high + 0.15), 1.15, sides=14)
        drum(("cherry", "lemon", "glass", "mint", "candy", "pumpkin", "dream")[k], 0.035, 0.05, (x, y, high - 0.07), bevel=0,
             sides=8, top=0.012)
    return way


def classic_coaster_2():
    """Up, around a bend high above the ground, and back to where it came from."""
    way = Way(knot(-1.5, 0), knot(0.72, 0, 1.1), knot(1.22, 0.5, 1.1, yaw=90, roll=22), knot(0.72, 1, 1.1, yaw=180),
              knot(-1.5, 1, 0, yaw=180))
    rails(way, "cherry")
    trestle("cream", way, [0.55 + 0.4 * k for k in range(15)])
    box("lemon", (0.5, 0.3, 0.34), (-0.95, 0.5, 0.17), 0.04)
    gable_roof = [(-0.3, 0), (0.3, 0), (0.3, 0.05), (0, 0.24), (-0.3, 0.05)]
    sawn("cherry", gable_roof, 0.36, (-0.95, 0.5, 0.33), "Y", rounding=0.03)
    return way


def classic_coaster_3():
    """Swings high into the back row and out again."""
    way = bow(0.95)
    rails(way, "mint")
    trestle("white", way, [0.5 + 0.38 * k for k in range(9)])
    turned(("lemon", "cherry"), [(0.3, 0), (0.28, 0.06), (0, 0.06)], (0, -0.05, 0), 20, 0.02, 10)
    drum("white", 0.05, 0.7, (0, -0.05, 0.35), bevel=0, sides=10)
    turned(("cherry", "lemon"), [(0, 0), (0.34, 0), (0.33, 0.05), (0.14, 0.18), (0, 0.24)], (0, -0.05, 0.66), 20, 0.02, 10)
    for k in range(4):
        a = math.pi / 4 + k * math.pi / 2
        egg(("candy", "mint", "glass", "pumpkin")[k], (0.1, 0.07, 0.07), (0.23 * math.cos(a), -0.05 + 0.23 * math.sin(a), 0.24), 10)
        drum("white", 0.016, 0.6, (0.23 * math.cos(a), -0.05 + 0.23 * math.sin(a), 0.36), bevel=0, sides=6)
    return way


# Ramps. They throw to the right; their lips are all at the same place, so one set of flights serves them all.

SLOPE, LIP, LIP_HEIGHT = 28.26, 0.42, 0.38


def ramp():
    low = 0.845 * (1 - math.cos(math.radians(SLOPE)))
    return Way(knot(-0.5, 0), knot(-0.1, 0, low, pitch=SLOPE), knot(LIP, 0, LIP_HEIGHT, pitch=SLOPE))


def flights():
    """Over one tile or two, onto flat track or onto the slope of a ramp that looks this way."""
    start, ways = knot(LIP, 0, LIP_HEIGHT, pitch=SLOPE), {}
    for name, tile, bow in (("small", 2, 0.5), ("big", 3, 0.9)):
        s, c = math.sin(math.radians(SLOPE)), math.cos(math.radians(SLOPE))
        ways[name + "Flat"] = Way(start, knot(LIP + bow * s, 0, LIP_HEIGHT + bow * (1 - c)), knot(tile - 0.5, 0))
        radius = (tile / 2 - LIP) / s
        ways[name + "Ramp"] = Way(start, knot(tile / 2, 0, LIP_HEIGHT + radius * (1 - c)),
                                  knot(tile - LIP, 0, LIP_HEIGHT, pitch=-SLOPE))
    return ways


def standard_ramp():
    way = ramp()
    hill("blue", way, 0.1, way.length - 0.02, 0.23, 0.27)
    rails(way, None, "red", "yellow")
    for y in (-0.28, 0.28):
        sawn("yellow", star(5, 0.12), 0.07, (0.24, y, 0.17), "Y", rounding=0.03)
    return way


def spooky_castle_ramp():
    """A castle gate whose drawbridge is the ramp."""
    way = ramp()
    start, slope = 0.42, math.radians(SLOPE)
    rails(way, "violet", last=start)
    # The hinge looks back at the gate; the door stands at 75 degrees while the ramp is in the child's hand.
    back, up = Vector((-math.cos(slope), 0, -math.sin(slope))), Vector((-math.sin(slope), 0, math.cos(slope)))
    moving("Door", lambda: rails(way, None, "wood", "pumpkin", first=start), hinge(way.at(start)[0], back, up),
           Matrix.Rotation(math.radians(SLOPE - 75), 4, "X"))
    for y in (-0.36, 0.36):
        turned("lilac", [(0.14, 0), (0.125, 0.08), (0.12, 1.3), (0.15, 1.35), (0.15, 1.42), (0, 1.42)], (-0.26, y, 0), 14)
        spire("violet", 0.19, 0.42, (-0.26, y, 1.42), 14)
        sawn(LAMP, arch(0.1, 0.19), 0.29, (-0.26, y, 0.95), "Y", rounding=0.03)
        sawn("pumpkin", arch(0.13, 0.22), 0.29, (-0.26, y, 0.0), "Y", rounding=0.03)
        ball("pumpkin", 0.04, (-0.26, y, 1.83), sides=8)
    box("lilac", (0.2, 0.6, 0.17), (-0.26, 0, 1.33), 0.03)
    for y in (-0.18, 0, 0.18):
        box("lilac", (0.2, 0.1, 0.12), (-0.26, y, 1.44), 0.02, segments=1)
    return way


def cliff_jump():
    """Dark rock with grass on top, steep where the track ends."""
    way = ramp()
    rails(way)
    hill("crust", way, 0.1, way.length - 0.03, 0.27, 0.38, 0.13)
    hill("fern", way, 0.13, way.length - 0.05, 0.25, 0.29, 0.09)
    for x, y, s, turn in ((0.38, -0.4, 0.2, 10), (0.3, 0.4, 0.26, 35), (0.02, -0.42, 0.15, 60), (0.08, 0.42, 0.18, 20)):
        boulder("hide", (s, s * 0.9, s * 1.2), (x, y, 0), turn)
    bent("leaf", [(-0.3, 0.36, 0), (-0.3, 0.36, 0.55)], 0.08)
    bent("leaf", [(-0.3, 0.36, 0.24), (-0.12, 0.36, 0.26), (-0.12, 0.36, 0.42)], 0.05)
    bent("leaf", [(-0.3, 0.36, 0.32), (-0.45, 0.36, 0.34), (-0.45, 0.36, 0.46)], 0.045)
    ball("candy", 0.045, (-0.3, 0.34, 0.64), sides=8)
    return way


def fire_hoop_jump():
    """The hoop stands where all flights are at their highest, turned a little towards the child."""
    way = ramp()
    hill("cherry", way, 0.12, way.length - 0.02, 0.23, 0.25)
    rails(way, None, "lemon", "cherry")
    middle, radius, count, turn = Vector((0.8, 0, 1.01)), 0.6, 24, math.radians(35)
    across_it, through = Vector((-math.sin(turn), math.cos(turn), 0)), Vector((math.cos(turn), math.sin(turn), 0))
    for colour, wide, thick in (("cherry", 0.085, 0.045), ("lemon", 0.035, 0.06)):
        circles = []
        for k in range(count + 1):
            a = 2 * math.pi * k / count
            out = across_it * math.cos(a) + UP * math.sin(a)
            section = ((-wide, -thick), (wide, -thick), (wide, thick), (-wide, thick))
            circles.append([middle + out * (radius + b) + through * x for x, b in section])
        corners, faces = rings(circles, 4)
        solid(colour, corners, faces, (0, 0, 0))
    for k in range(9):
        a = math.radians(-30 + 30 * k)
        out = across_it * math.cos(a) + UP * math.sin(a)
        base, high = middle + out * (radius + 0.07), 1.0 if k % 2 else 0.75
        bent("pumpkin", [base, base + out * 0.07 + UP * 0.05 * high, base + out * 0.09 + UP * 0.24 * high], (0.1, 0.085, 0.006),
             sides=8, steps=3)
        bent("yellow", [base - through * 0.055, base + out * 0.04 + UP * 0.1 * high - through * 0.055], (0.06, 0.012), sides=6)
    for side in (-0.44, 0.44):
        foot = middle + across_it * side
        box("blue", (0.2, 0.14, 0.66), (foot.x, foot.y, 0.33), 0.04, turn, segments=2)
    return way


# Every piece: what draws it, the tiles it covers to the right and away, and how many quarters it is then turned to the left.
PIECES = {
    "StraightHorizontal": (straight, ONE, 0), "StraightVertical": (straight, ONE, 1),
    "BottomRightTurn": (turn, ONE, 0), "TopRightTurn": (turn, ONE, 1), "TopLeftTurn": (turn, ONE, 2), "BottomLeftTurn": (turn, ONE, 3),
    "StandardLoopHorizontal": (standard_loop, ROW, 0), "StandardLoopVertical": (standard_loop, ROW, 1),
    "StandardSpinRail": (standard_spin_rail, ROW, 0), "StandardMRail": (standard_m_rail, ROW, 0),
    "StandardWhirlRail": (standard_whirl_rail, BLOCK, 0), "GrassMountain": (grass_mountain, BLOCK, 0),
    "FrozenLoop": (frozen_loop, ROW, 0), "IceMountain": (ice_mountain, BLOCK, 0),
    "SpookyMansion": (spooky_mansion, ROW, 0),
    "WaterslideLoop": (waterslide_loop, ROW, 0), "WhirlpoolTube": (whirlpool_tube, ROW, 0),
    "GiantGeyserFalls": (giant_geyser_falls, BLOCK, 0),
    "DinoSpineRail": (dino_spine_rail, ROW, 0), "Volcano": (volcano, BLOCK, 0),
    "SkyscraperDropRail": (skyscraper_drop_rail, ROW, 0),
    "MedievalCastle": (medieval_castle, BLOCK, 0), "FloatingIslands": (floating_islands, BLOCK, 0),
    "FairyCornerHouse": (fairy_corner_house, [(0, 0), (1, 0), (0, 1), (1, 1)], 0),
    "RollerCoaster1": (roller_coaster_1, ROW, 0), "RollerCoaster2": (roller_coaster_2, BLOCK, 0), "BalloonBridge": (balloon_bridge, ROW, 0),
    "ClassicCoaster2": (classic_coaster_2, BLOCK, 0), "ClassicCoaster3": (classic_coaster_3, BLOCK, 0),
    "StandardRampRight": (standard_ramp, ONE, 0), "StandardRampTop": (standard_ramp, ONE, 1),
    "StandardRampLeft": (standard_ramp, ONE, 2), "StandardRampBottom": (standard_ramp, ONE, 3),
    "SpookyCastleRampRight": (spooky_castle_ramp, ONE, 0), "SpookyCastleRampLeft": (spooky_castle_ramp, ONE, 2),
    "CliffJumpRight": (cliff_jump, ONE, 0), "CliffJumpLeft": (cliff_jump, ONE, 2),
    "FireHoopJumpRight": (fire_hoop_jump, [(0, 0), (1, 0)], 0), "FireHoopJumpLeft": (fire_hoop_jump, [(0, 0), (1, 0)], 2),
}
RAMPS = (standard_ramp, spooky_castle_ramp, cliff_jump, fire_hoop_jump)


# What plain track lies on where the ground is no firm one. All of it stays below the ties.

def lying(way, distances, half):
    """From side to side across the way."""
    for place, ahead, up in map(way.at, distances):
        left = up.cross(ahead)
        yield place - UP * RAIL + left * half, place - UP * RAIL - left * half


def pier(way, square=False):
    """A jetty of planks, with two mooring posts on each side."""
    half, count = 0.46 if square else 0.33, max(round(way.length / 0.125), 1)
    beams("wood", [(a - UP * 0.05, b - UP * 0.05) for a, b in lying(way, [way.length * (k + 0.5) / count for k in range(count)], half)], 0.095)
    for place in [end for pair in lying(way, [way.length * share for share in (0.14, 0.86)], half) for end in pair]:
        drum("wood_dark", 0.04, 0.2, (place.x, place.y, 0.0), bevel=0, sides=8)
        ball("cream", 0.045, (place.x, place.y, 0.1), 0.6, sides=8)


def stones(way, square=False):
    """Flat stones, side by side, that lie in the lava."""
    half, count = 0.27 if square else 0.17, 4 if square else 3
    for k in range(count):
        for side, place in enumerate(next(lying(way, [way.length * (k + 0.5) / count], half))):
            wide = 0.25 + 0.04 * ((k + side) % 2)
            turned("stone", [(0, -0.1), (wide, -0.1), (wide, -0.03), (wide - 0.05, 0.0), (0, 0.0)], (place.x, place.y, 0), 9, 0)


def drifts(way, square=False):
    """Snow that the trains have pushed aside."""
    count = 5
    for k in range(count):
        for side, place in enumerate(next(lying(way, [way.length * (k + 0.5) / count], 0.33))):
            if not square or k in (0, count - 1):
                size = 0.075 + 0.02 * ((2 * k + side) % 3)
                egg("white", (size * 1.25, size, size * 0.75), (place.x, place.y, 0), 10)


BEDS = (pier, stones, drifts)


def write_beds(folder):
    """Each for straight track, for a turn, and for a whole tile on which ways meet; and the knob that closes one of those."""
    drum(PAINT, 0.115, 0.09, (0, 0, 0.045), bevel=0.02, sides=18)
    ball(TRIM, 0.065, (0, 0, 0.09), 0.8, sides=12)
    save(f"{folder}/Track/Knob.glb", reach=0.35)
    for build in BEDS:
        for name, way, square in (("Straight", Way(knot(-0.5, 0), knot(0.5, 0)), False), ("Turn", Way(knot(0, -0.5, yaw=90), knot(0.5, 0)), False),
                                  ("Junction", Way(knot(-0.5, 0), knot(0.5, 0)), True)):
            build(way, square)
            keep(None, Matrix.Rotation(-math.pi / 2, 4, "Z"))
            save(f"{folder}/Track/{build.__name__.capitalize()}{name}.glb", reach=0.35)


# Into the game.

def number(value):
    return round(value, 5) + 0.0


def described(way, quarters):
    """In the game's axes: right, up, ahead."""
    turned_by = Matrix.Rotation(math.pi / 2 * quarters, 3, "Z")

    def vector(v):
        x, y, z = turned_by @ v
        return [number(x), number(z), number(y)]
    ups = []
    for (_, _, up), mark in zip(way.knots, way.marks):
        x, y, z = vector(up)
        angles = [round(math.degrees(angle), 3) + 0.0 for angle in (math.atan2(z, y), 0, -math.asin(max(-1, min(1, x))))]
        ups.append({"ratio": number(mark / way.length), "up": [x, y, z], "angles": angles})
    return {"length": number(way.length), "points": [vector(p) for p in way.points], "ups": ups}


def tiles_of(tiles, quarters):
    for _ in range(quarters):
        tiles = [(-row, column) for column, row in tiles]
    return [list(tile) for tile in tiles]


def angles_of(matrix):
    """Around right, up and ahead, as the game turns things: first around ahead, last around up."""
    right, ahead, up = (matrix.col[k].to_3d() for k in range(3))
    turns = math.asin(max(-1, min(1, -ahead.z))), math.atan2(ahead.x, ahead.y), math.atan2(right.z, up.z)
    return [round(math.degrees(angle), 3) + 0.0 for angle in turns]


def keep(part, facing):
    """Leaves one part on the table, or with None what doesn't move."""
    bpy.context.view_layer.update()
    for obj in list(bpy.context.scene.objects):
        if obj.get("part") == part:
            obj.matrix_world = facing @ obj.matrix_world
        else:
            bpy.data.objects.remove(obj)


def junction(ways):
    """One way after the other, each turned into its place. Ties lie below the first of them, or below those that never meet."""
    bpy.context.view_layer.update()
    for number, name in enumerate(ways):
        build, _, quarters = PIECES[name]
        before = set(bpy.context.scene.objects)
        build("sleeper" if number == 0 or ways[0].endswith("Turn") else None)
        bpy.context.view_layer.update()
        for obj in set(bpy.context.scene.objects) - before:
            obj.matrix_world = Matrix.Rotation(math.pi / 2 * (quarters - 1), 4, "Z") @ obj.matrix_world


def write(models=True):
    rows, made, folder = [], set(), os.path.join(HERE, "../../resources/Models")
    for name, (build, tiles, quarters) in PIECES.items():
        MOVING.clear()
        ways = {"track": build()} | (flights() if build in RAMPS else {})
        turned_by = Matrix.Rotation(math.pi / 2 * quarters, 4, "Z")
        kind = "".join(word.capitalize() for word in build.__name__.split("_"))
        parts = []
        for part, (at, shut) in MOVING.items():
            x, y, z = (turned_by @ at).translation
            parts.append({"model": kind + part, "position": [number(x), number(z), number(y)], "angles": angles_of(turned_by @ at),
                          "shut": angles_of(turned_by @ at @ shut)})
        # Models look along +x, which is away from the child.
        facing = Matrix.Rotation(-math.pi / 2, 4, "Z")
        keep(None, facing @ turned_by)
        if models:
            save(f"{folder}/{'Track' if name in names('track') else 'Stunts'}/{name}.glb", reach=0.35)
        for part, (at, _) in list(MOVING.items()) if models and kind not in made else []:
            clear()
            build()
            keep(part, facing @ at.inverted())
            save(f"{folder}/Stunts/{kind}{part}.glb", reach=0.35, stands=False)
        made.add(kind)
        clear()
        lines = ",\n".join(f'    "{key}": {json.dumps(described(way, quarters))}' for key, way in ways.items())
        moved = f', "parts": {json.dumps(parts)}' if parts else ""
        rows.append(f'"{name}": {{"tiles": {json.dumps(tiles_of(tiles, quarters))}{moved}, "paths": {{\n{lines}}}}}')
    for name, ways in JUNCTIONS.items() if models else ():
        junction(ways)
        save(f"{folder}/Track/{name}.glb", reach=0.35)
    if models:
        write_beds(folder)
        remove_others(f"{folder}/Track")
        remove_others(f"{folder}/Stunts")
    with open(os.path.join(HERE, "../track/paths.json"), "w") as file:
        file.write("{\n" + ",\n".join(rows) + "\n}\n")


if __name__ == "__main__":
    bpy.ops.wm.read_factory_settings(use_empty=True)
    if "beds" in sys.argv:
        write_beds(os.path.join(HERE, "../../resources/Models"))
    else:
        write("paths" not in sys.argv)
