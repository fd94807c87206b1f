"""What the toys of all worlds are made of. Three crafts do nearly everything: a thing is turned on a lathe, sawn from a
thick board, or bent from a rod; boxes, drums and balls come from the kit. Toys look along +x, with z up.
"""
import math
import os
import sys

import bmesh
import bpy
from mathutils import Vector

sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from shapes import LAMP, PALETTE, ball, box, drum, finish  # noqa: E402

# Nearly every toy has some of these, whatever its world, so that worlds mix.
BOX = {"white": "EDEAEE", "cream": "FFF3DC", "wood": "D9A066", "wood_dark": "B9783F", "navy": "33476B", "stone": "B9B2C6",
       "red": "E5493A", "yellow": "FFC93C", "blue": "3E8EDE", "lamp": "FFE39A", "table": "F2DCAF"}

# Six colours a world: ground, second ground, leaf, wall, roof and joy.
WORLDS = {
    "countryside": {"grass": "8CCB5E", "pond": "55B5F0", "leaf": "4FA45B", "cream": "FFF3DC", "red": "E5493A",
                    "yellow": "FFC93C"},
    "winter": {"snow": "CBDDF2", "ice": "8FD3F3", "pine": "2F9B8B", "ginger": "C9824A", "berry": "E0506E", "frost": "6FA8E8"},
    "spooky forest": {"fall": "B0764C", "swamp": "86A636", "bark": "6D4C74", "lilac": "B49BE0", "violet": "7350B8",
                      "pumpkin": "FF8F2E"},
    "water park": {"sand": "F0D08A", "lagoon": "3CCFD2", "palm": "4CBB70", "shell": "FFE7CF", "coral": "FF7C6C",
                   "deep": "2C8FD8"},
    "jurassic": {"clay": "DE8A5C", "lava": "FF6426", "fern": "86B83A", "bone": "FFEFD0", "hide": "C98A5B", "serpent": "22A79A"},
    "city": {"asphalt": "6A7896", "cobble": "B4BDD0", "park": "58B868", "brick": "EE7754", "glass": "58BDEB", "taxi": "FFC62E"},
    "magical kingdom": {"meadow": "94E3B4", "dream": "B58CF2", "blossom": "FF9FCB", "marble": "EFE6F8", "dusk": "6C6FE0",
                        "gold": "FFCB45"},
    "coaster city": {"confetti": "6D63B0", "planks": "E2AE70", "mint": "5FD6B0", "candy": "FF7DAA", "cherry": "EF4B4B",
                     "lemon": "FFDB4D"},
}
# What only the grounds need besides, and sand that was wet.
SHADES = {"thicket": "4FA450", "ooze": "B9DC4A", "crust": "8A3B3F", "joint": "8792AC", "pebble": "A3ADC3", "dune": "DDAE5C",
          "damp": "EDB868", "shallow": "8BE8E2", "plank": "D69F5F", "gap": "8F5F36", "crack": "A9603E"}
for colours in (BOX, SHADES, *WORLDS.values()):
    PALETTE.update(colours)


def soft(points, rounding, closed=False):
    """The same way with round corners, the sharp ones in more steps."""
    way, count = [], len(points)
    for i, here in enumerate(points):
        if not closed and i in (0, count - 1):
            way.append(tuple(here))
            continue
        here, before, after = Vector(here), Vector(points[i - 1]), Vector(points[(i + 1) % count])
        bend = (here - before).angle(after - here, 0)
        if bend < 0.05:
            way.append(tuple(here))
            continue
        steps = 2 if bend < 1.75 else 4
        start = here + (before - here).normalized() * min(rounding, (before - here).length * 0.49)
        end = here + (after - here).normalized() * min(rounding, (after - here).length * 0.49)
        way += [tuple(start.lerp(here, t).lerp(here.lerp(end, t), t)) for t in (k / steps for k in range(steps + 1))]
    return way


def solid(colour, corners, faces, at=(0, 0, 0), bevel=0.0, turn=0.0, outwards=True, segments=None, sharp=55):
    """From corners and faces. Edges that are sharper than so many degrees are rounded."""
    data = bpy.data.meshes.new("part")
    data.from_pydata(corners, [], faces)
    if outwards:
        shape = bmesh.new()
        shape.from_mesh(data)
        bmesh.ops.recalc_face_normals(shape, faces=shape.faces)
        shape.to_mesh(data)
        shape.free()
    obj = bpy.data.objects.new("part", data)
    bpy.context.collection.objects.link(obj)
    obj.location, obj.rotation_euler = at, (0, 0, turn)
    finish(obj, colour, bevel, segments or (2 if bevel > 0.02 else 1))
    if bevel:
        obj.modifiers["round"].angle_limit = math.radians(sharp)
    return obj


def lean(obj, x=0.0, y=0.0, z=0.0):
    """Tilted around its own middle, in degrees."""
    obj.rotation_euler = [a + math.radians(b) for a, b in zip(obj.rotation_euler, (x, y, z))]
    return obj


def rings(circles, sides, stripe=0, stripes=1):
    """A skin over circles of points, each as long as the others or a single point."""
    corners, starts = [], []
    for circle in circles:
        starts.append(len(corners))
        corners += circle
    faces = []
    for i in range(len(circles) - 1):
        for k in range(sides):
            if k * stripes // sides % 2 != stripe and stripes > 1:
                continue
            low = [starts[i] + j % len(circles[i]) for j in (k, k + 1)]
            high = [starts[i + 1] + j % len(circles[i + 1]) for j in (k + 1, k)]
            faces.append(list(dict.fromkeys(low + high)))
    return corners, [face for face in faces if len(face) > 2]


def turned(colour, profile, at=(0, 0, 0), sides=20, rounding=0.03, stripes=1):
    """Turned on a lathe, from radius and height of its outline, the bottom first. Two colours make stripes."""
    circles = []
    for radius, height in soft(profile, rounding):
        angles = [2 * math.pi * k / sides for k in range(sides if radius > 1e-4 else 1)]
        circles.append([(radius * math.cos(a), radius * math.sin(a), height) for a in angles])
    names = [colour] if isinstance(colour, str) else colour
    return [solid(name, *rings(circles, sides, i, stripes), at, outwards=False) for i, name in enumerate(names)][0]


def sawn(colour, outline, thickness, at=(0, 0, 0), facing="X", bevel=0.015, rounding=0.03, narrow=1.0, turn=0.0):
    """Cut from a board that faces so, from points across and up. The far side may be narrower: a boat, a bucket."""
    if rounding:
        outline, bevel = soft(outline, rounding, closed=True), min(bevel, rounding / 2)
    half, count = thickness / 2, len(outline)
    place = {"X": lambda a, b, d: (d, a, b), "Y": lambda a, b, d: (a, d, b), "Z": lambda a, b, d: (a, b, d)}[facing]
    corners = [place(a, b, half) for a, b in outline] + [place(a * narrow, b * narrow, -half) for a, b in outline]
    faces = [list(range(count)), list(range(count, 2 * count))]
    faces += [[i, (i + 1) % count, (i + 1) % count + count, i + count] for i in range(count)]
    return solid(colour, corners, faces, at, bevel, turn)


def smooth(points, steps):
    """A soft way through all the points."""
    points = [Vector(p) for p in points]
    ends = [points[0] * 2 - points[1]] + points + [points[-1] * 2 - points[-2]]
    way = []
    for a, b, c, d in zip(ends, ends[1:], ends[2:], ends[3:]):
        for t in (k / steps for k in range(steps)):
            way.append(b + (c - a) * (t / 2) + (a * 2 - b * 5 + c * 4 - d) * (t * t / 2) + (b * 3 - a - c * 3 + d) * (t ** 3 / 2))
    return way + [points[-1]]


def bent(colour, points, radius, at=(0, 0, 0), sides=8, steps=3, flat=1.0):
    """Bent from a rod with round ends. It may be thick here and thin there, and flat as a leaf."""
    radii = [radius] * len(points) if isinstance(radius, (int, float)) else radius
    way = smooth([(*p, r) for p, r in zip(points, radii)], steps if len(points) > 2 else 1)
    way = [(Vector(p[:3]), max(p[3], 0.004)) for p in way]
    for end, inside in ((0, 1), (-1, -2)):
        (tip, r), out = way[end], (way[end][0] - way[inside][0]).normalized()
        caps = [(tip + out * r * 0.6, r * 0.78), (tip + out * r, 0)]
        way = way + caps if end else caps[::-1] + way
    circles, side = [], None
    for i, (place, r) in enumerate(way):
        ahead = (way[min(i + 1, len(way) - 1)][0] - way[max(i - 1, 0)][0]).normalized()
        side = ahead.cross(Vector((0, 0, 1)) if abs(ahead.z) < 0.95 else Vector((0, 1, 0))).normalized() if side is None \
            else (side - ahead * side.dot(ahead)).normalized()
        up = side.cross(ahead)
        angles = [2 * math.pi * k / sides for k in range(sides if r else 1)]
        circles.append([tuple(place + side * r * math.cos(a) - up * r * flat * math.sin(a)) for a in angles])
    return solid(colour, *rings(circles, sides), at, outwards=True)


def taper(colour, size, at, top=0.8, bevel=0.03, turn=0.0, top_y=None):
    """A box that grows narrower, or wider, towards its top. It stands at the place."""
    x, y, z = size[0] / 2, size[1] / 2, size[2]
    corners = [(a * x, b * y, 0) for a, b in ((-1, -1), (1, -1), (1, 1), (-1, 1))]
    corners += [(a * top, b * (top if top_y is None else top_y), z) for a, b, _ in corners]
    faces = [[3, 2, 1, 0], [4, 5, 6, 7]] + [[i, (i + 1) % 4, (i + 1) % 4 + 4, i + 4] for i in range(4)]
    return solid(colour, corners, faces, at, bevel, turn)


def egg(colour, radii, at, sides=14, tilt=(0, 0, 0)):
    obj = ball(colour, 1, at, sides=sides)
    obj.scale = radii
    return lean(obj, *tilt)


# Parts of houses.

def gable(colour, length, width, height, at, turn=0.0):
    """A roof block of the building box; its triangle looks forward."""
    half = width / 2
    return sawn(colour, [(-half, 0), (half, 0), (half, 0.05), (0, height), (-half, 0.05)], length, at, bevel=0.025,
                rounding=0.035, turn=turn)


def spire(colour, radius, height, at, sides=20, eaves=0.03):
    """A round roof with thick eaves and a blunt tip."""
    low = eaves + (height - eaves) * 0.25
    return turned(colour, [(0, 0), (radius, 0), (radius, eaves), (radius * 0.75 + 0.005, low), (0.02, height), (0, height)], at,
                  sides, 0.025)


def windows(depth, places, size=(0.1, 0.12), axis="X", frame="white", at=(0, 0)):
    """Each goes through the whole house, and shows on both sides of it."""
    for across, up in places:
        for colour, more, edge in ((frame, 0.02, 0.04), (LAMP, 0.045, 0)):
            long, wide, high = depth + more, size[0] + edge, size[1] + edge
            if axis == "X":
                box(colour, (long, wide, high), (at[0], at[1] + across, up), 0.018, segments=1)
            else:
                box(colour, (wide, long, high), (at[0] + across, at[1], up), 0.018, segments=1)


def arch(width, height):
    half = width / 2
    return [(-half, 0), (half, 0), (half, height - half * 0.6), (half * 0.55, height), (-half * 0.55, height),
            (-half, height - half * 0.6)]


def door(colour, x, y=0.0, z=0.0, width=0.16, height=0.24, frame="white"):
    sawn(frame, arch(width + 0.05, height + 0.025), 0.03, (x, y, z), bevel=0.008, rounding=0.04)
    sawn(colour, arch(width, height), 0.05, (x, y, z), bevel=0.01, rounding=0.04)
    ball("yellow", 0.016, (x + 0.03, y + width * 0.28, z + height * 0.45), sides=8)


def flag(colour, at, height=0.2, size=0.13):
    x, y, z = at
    drum("wood", 0.013, height, (x, y, z + height / 2), bevel=0, sides=8)
    ball("yellow", 0.022, (x, y, z + height), sides=8)
    sawn(colour, [(0, 0.05), (0, -0.05), (size, 0)], 0.022, (x, y, z + height - 0.065), "Y", bevel=0.006, rounding=0.012,
         turn=math.pi / 2)


# Parts of the land.

def trunk(height, radius=0.055, colour="wood_dark"):
    turned(colour, [(0, 0), (radius * 1.35, 0), (radius, height * 0.35), (radius * 0.9, height)], sides=12)


def boulder(colour, size, at, turn=0.0, top=0.7):
    return taper(colour, size, at, top, min(size) * 0.3, math.radians(turn))


def pumpkin(at, radius=0.09):
    x, y, z = at
    for k in range(5):
        a = k * 2 * math.pi / 5
        egg("pumpkin", (radius * 0.62, radius * 0.62, radius * 0.8), (x + math.cos(a) * radius * 0.45,
                                                                      y + math.sin(a) * radius * 0.45, z + radius * 0.75), 8)
    drum("swamp", radius * 0.2, radius * 0.5, (x, y, z + radius * 1.6), bevel=0, sides=8, top=radius * 0.13)


def bush(colour, at, radius=0.08):
    egg(colour, (radius, radius, radius * 0.85), (at[0], at[1], radius * 0.7), 10)


# Parts with a life.

def eye(at, radius=0.045, towards=0.0):
    """White with a dark pupil, as the engines have them."""
    a = math.radians(towards)
    ball("white", radius, at, 1.15, sides=12 if radius > 0.035 else 8)
    ball("navy", radius * 0.55, (at[0] + math.cos(a) * radius * 0.62, at[1] + math.sin(a) * radius * 0.62, at[2] + radius * 0.1),
         1.15, sides=10 if radius > 0.035 else 7)


def hull(colour, length, width, height, at, narrow=0.78):
    """A boat seen from above is a leaf with a broad end."""
    front, back, half = length / 2, -length / 2, width / 2
    outline = [(back, -half * 0.75), (back + length * 0.12, -half), (front - length * 0.34, -half), (front, 0),
               (front - length * 0.34, half), (back + length * 0.12, half), (back, half * 0.75)]
    x, y, z = at
    return sawn(colour, outline, height, (x, y, z + height / 2), "Z", bevel=0.015, rounding=0.1, narrow=narrow)


def star(points=5, radius=0.1, inner=0.5):
    return [((radius if k % 2 == 0 else radius * inner) * math.sin(k * math.pi / points),
             (radius if k % 2 == 0 else radius * inner) * math.cos(k * math.pi / points)) for k in range(points * 2)]


def heart(size=0.1):
    return [(0, -size), (size, 0), (size * 0.95, size * 0.7), (size * 0.5, size * 0.85), (0, size * 0.45),
            (-size * 0.5, size * 0.85), (-size * 0.95, size * 0.7), (-size, 0)]


def wheels(across, at, radius=0.08):
    """A pair on one axle, which goes from front to back."""
    drum("navy", radius, across, at, "X", 0.012, sides=16)
    drum("yellow", radius * 0.45, across + 0.02, at, "X", 0, sides=10)
