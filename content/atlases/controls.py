"""The on-screen controls: toys before a camera that shows 768 units from bottom to top.

One kit of shapes for all: a thick face with a soft edge, a darker lip below it, one cream sign upon it. Each function builds one
control around its middle, towards a viewer who stands behind it (-x); up is z, the viewer's right is -y. A face that is pressed sinks
onto its lip, so faces and lips are parts of their own.
"""
import math

import bpy
from mathutils import Matrix, Vector

from kit import *  # noqa: F403

LIP = 9
SIGN = "smoke"
RIDE = 12


# The outlines of all that is pressed.
KEY = panel(98, 98, 38, steps=12)
TAB = panel(150, 94, 30, (27, 0))
ENGINE_TAB = panel(170, 96, 34, (-35, 0))
THICK, SWELL = 16, 5


def lip(outline, colour=PAINT):
    """Stays where it is, below the face."""
    pillow(colour, moved(outline, v=-LIP), THICK * 0.6, 5)


def face(outline, colour=PAINT):
    """Sinks onto its lip when it is pressed."""
    pillow(colour, outline, THICK, 9, SWELL, at=(-2, 0, 0))


def key(colour, outline, sign=None, pressed=False, ink=SIGN):
    """A whole key: its lip, its face and a sign upon it."""
    lip(outline, deep(colour))
    sunk = -LIP * 0.75 if pressed else 0
    face(moved(outline, v=sunk), colour)
    if sign:
        sign(sunk, THICK + SWELL + 1, ink)


def raised(colour, outlines, v, front, thick=5, bevel=2.2, u=0):
    """A sign's part, so far in front of the screen. No two of them lie in one plane, or they would shine through each other."""
    return plate(colour, outlines, thick, bevel, (-front - len(bpy.context.scene.objects) % 4 * 0.3, -u, v))


# Signs: (height of their middle, how far in front, colour).

def way_back(v, front, ink=SIGN):
    raised(ink, rounded([(-32, 0), (-2, 31), (-2, 13), (30, 13), (30, -13), (-2, -13), (-2, -31)], [5, 6, 2, 7, 7, 2, 6]), v, front)


def engine_sign(v, front, ink=SIGN):
    body = rounded([(-32, -12), (33, -12), (33, 12), (27, 12), (27, 28), (13, 28), (13, 12), (-4, 12), (-4, 30), (-32, 30)],
                   [4, 4, 5, 2, 4, 4, 2, 2, 5, 5], 4)
    window = panel(13, 12, 3, (-18, 17))
    raised(ink, [body, window], v + 1, front)
    for u in (-20, 2, 23):
        raised(ink, [circle(9.5, steps=24)], v - 21, front, u=u)


def track_sign(v, front, ink=SIGN):
    for u in (-13, 13):
        raised(ink, line([(u * 0.9, -34), (u * 0.9, 34)], 9), v, front + 3)
    for h in (-22, 0, 22):
        raised(ink, panel(54, 10, 5, (0, h)), v, front)


def loop_sign(v, front, ink=SIGN):
    raised(ink, [circle(25, (0, 6)), circle(14, (0, 6))], v, front)
    raised(ink, line([(-35, -24), (35, -24)], 11), v, front)


def loop_ride(step, v, front, ink=SIGN):
    """A ball rolls in along the ground, once around and out again: RIDE steps."""
    loop_sign(v, front, ink)
    turn = math.radians(-90 + 45 * (step - 2))
    place = {0: (-31, -23), 1: (-16, -20), RIDE - 2: (16, -20), RIDE - 1: (31, -23)}.get(step, (19.5 * math.cos(turn), 6 + 19.5 * math.sin(turn)))
    raised("red", circle(6.5 if step in (0, RIDE - 1) else 9, place, 28), v, front + 5, 4, 2.2)


def house_sign(v, front, ink=SIGN):
    raised(ink, rounded([(-25, -30), (-8, -30), (-8, -9), (8, -9), (8, -30), (25, -30), (25, 0), (36, 0), (0, 34), (-36, 0), (-25, 0)],
                        [5, 2, 5, 5, 2, 5, 1, 6, 8, 6, 1], 4), v, front)


def brush_sign(v, front, ink=SIGN):
    raised(ink, moved(panel(13, 40, 6), 15, 15, turn=-45), v, front)
    raised(ink, moved(rounded([(-13, 12), (13, 12), (15, -4), (0, -30), (-15, -4)], [5, 5, 9, 5, 9], 5), -8, -8, turn=-45), v, front)


def eyes_sign(v, front, ink=SIGN):
    for u in (-17, 17):
        raised(ink, circle(18, (u, 0), 30), v, front)
        raised("navy", circle(8.5, (u + 4, -3), 24), v, front + 4, 3, 1.4)


def camera_sign(v, front, ink=SIGN):
    body = rounded([(-35, -23), (35, -23), (35, 17), (15, 17), (9, 28), (-9, 28), (-15, 17), (-35, 17)], [8, 8, 8, 2, 4, 4, 2, 8], 4)
    raised(ink, [body, circle(15, (0, -3), 28)], v, front)
    raised(ink, circle(8.5, (0, -3), 24), v, front)


def skip_sign(v, front, ink=SIGN):
    for u in (-15, 15):
        raised(ink, moved(rounded([(-14, -25), (16, 0), (-14, 25)], 6), u=u), v, front)


def tick_sign(v, front, ink=SIGN):
    raised(ink, line([(-24, -2), (-7, -19), (25, 18)], 14), v, front)


def note_sign(v, front, ink=SIGN):
    for u in (-17, 13):
        raised(ink, circle(11, (u, -18), 24), v, front)
    raised(ink, rounded([(-14, -18), (-6, -18), (-6, 16), (16, 21), (16, -12), (24, -12), (24, 32), (-14, 24)], [1, 1, 2, 2, 1, 1, 5, 5], 4), v, front)


def up_sign(v, front, ink=SIGN):
    raised(ink, rounded([(0, 27), (-27, 0), (-11, 0), (-11, -25), (11, -25), (11, 0), (27, 0)], [6, 6, 2, 5, 5, 2, 6], 4), v, front)


def stop_sign(v, front, ink=SIGN):
    raised(ink, panel(38, 38, 8), v, front)


# Controls.

def round_key(colour, sign, pressed=False, ink=SIGN):
    """The way back, the show, the photo: 98 across."""
    key(colour, KEY, sign, pressed, ink)


TABS = {"engines": ("blue", engine_sign), "tracks": ("leaf_light", track_sign), "stunts": ("amber", loop_sign),
        "toys": ("orange", house_sign), "terrains": ("red", brush_sign)}


def tray_tab(colour, sign, pressed=False, ink=SIGN):
    """Comes in from the right edge: 98 units of it are seen, and it is 94 high. Its sign is in the middle of what is seen."""
    key(colour, TAB, sign, pressed, ink)


def engine_tab(colour="cream", pressed=False):
    """Comes in from the left edge; the engine's portrait looks out of a round window."""
    key(colour, ENGINE_TAB, None, pressed)
    window(-LIP * 0.75 if pressed else 0)


def window(v=0):
    """Behind the engine's portrait."""
    raised("sky", circle(41, steps=44), v, 22, 5, 1.5)


def tray(colour, shade=None, hollow=None):
    """Along the lower edge, and up the right one behind the tabs: 152 high, its hollow holds the pieces. Its middle is the screen's."""
    wide = 940
    edge = rounded([(-wide, -640), (wide, -640), (wide, 470), (588, 470), (588, -232), (-wide, -232)], [14, 14, 14, 14, 48, 14], 10)
    inside = panel(1400, 300, 36, (-134, -412), 8)
    plate(shade or deep(colour), [moved(edge, u=-4, v=-8), inside], 8, 3, (8, 0, 0))
    plate(colour, [edge, inside], 30, 11)
    plate(hollow or soft(colour), panel(1430, 330, 20, (-134, -412)), 4, 1, (14, 0, 0))


def gear_panel(filled=2, slots=3):
    """Hangs from the upper edge: a cup for each gear. 314 wide, 104 high; its middle is that of the gears."""
    places = [(i - (slots - 1) / 2) * 92 for i in range(slots)]
    board = panel(314, 150, 42, (0, 22), 10)
    plate(deep("wood"), [moved(board, v=-LIP)], 8, 3, (4, 0, 0))
    plate("wood", [board] + [circle(38, (u, 0), 36) for u in places], 20, 6, (-2, 0, 0))
    for i, u in enumerate(places):
        plate("hollow", circle(40, steps=36), 2, 0.5, (-5, -u, 0))
        raised("hollow_light", [cog(25, 33, 8, radius=2.2), circle(10, steps=24)], 0, 7, 3, 1, u)
        if i < filled:
            small_gear(u)




def small_gear(u=0):
    """Lies in its cup; 66 across."""
    raised("brass", [cog(25.5, 33.5, 8, radius=2.2), circle(10, steps=20)], 0, 9, 9, 3.5, u)
    raised("orange", [circle(17.5, steps=28), circle(10, steps=20)], 0, 12, 11, 2.6, u)


def bag():
    """The surprise: 116 high."""
    sack = rounded([(-40, -52), (40, -52), (52, -10), (26, 26), (-26, 26), (-52, -10)], [26, 26, 34, 10, 10, 34], 8)
    pillow(deep("pink"), moved(sack, v=-LIP * 0.7), 14, 6)
    pillow("pink", sack, 22, 14, 12)
    ruff = rounded([(-18, 22), (18, 22), (36, 56), (13, 49), (0, 60), (-13, 49), (-36, 56)], [4, 4, 8, 6, 8, 6, 8], 4)
    plate("pink", ruff, 18, 6, (-4, 0, 0))
    plate("yellow", panel(50, 13, 6, (0, 25)), 12, 5, (-20, 0, 0))
    star = rounded([(r * math.sin(math.pi / 5 * i), r * math.cos(math.pi / 5 * i)) for i, r in enumerate((24, 11.5) * 5)][::-1], [4, 1.5] * 5, 3)
    plate("yellow", moved(star, v=-14), 6, 2.5, (-34, 0, 0))


def tilted(build, by=Matrix()):
    """What stands upright is seen a little from above."""
    before = set(bpy.context.scene.objects)
    build()
    bpy.context.view_layer.update()
    for obj in set(bpy.context.scene.objects) - before:
        obj.matrix_world = Matrix.Rotation(math.radians(-14), 4, "Y") @ by @ obj.matrix_world


def bin_body(body="bin", trim="bin_light"):
    def tub():
        drum(body, 52, 104, (0, 0, -24), bevel=10, top=64, sides=40)
        drum(trim, 70, 16, (0, 0, 28), bevel=7, sides=40)
        drum("navy", 58, 3, (0, 0, 36.5), bevel=0, sides=32)
    tilted(tub)
    for u in (-22, 0, 22):
        plate(trim, line([(u * 0.9, -52), (u * 1.08, 6)], 12), 6, 2.5, (-66 + abs(u) * 0.22, 0, -6))


def bin_lid(body="bin", trim="bin_light", by=Matrix.Translation((0, 0, 36))):
    def lid():
        drum(body, 66, 18, (0, 0, 9), bevel=8, sides=40)
        ball(trim, 15, (0, 0, 24), 0.8, sides=16)
    tilted(lid, by)


def bin_(hungry=False):
    """Where pieces are thrown away: 150 wide, 170 high. It opens and brightens when a piece hangs over it."""
    colours = ("sea", "milk") if hungry else ("bin", "bin_light")
    bin_body(*colours)
    if hungry:
        bin_lid(*colours, Matrix.Translation((0, -44, 82)) @ Matrix.Rotation(math.radians(38), 4, "X"))
    else:
        bin_lid(*colours)




def call():
    """A ring of light around a key that wants to be touched. It swells and fades."""
    plate("ray", [panel(130, 130, 52, steps=12), panel(96, 96, 36, steps=12)], 4, 1.5, (6, 0, -LIP / 2))


def glowing_tap():
    """Two rings that run outwards from where the child should tap."""
    plate("milk", [circle(62, steps=48), circle(51, steps=48)], 6, 2.5)
    plate("milk", [circle(38, steps=40), circle(25, steps=40)], 8, 3)
    plate("yellow", circle(14, steps=30), 10, 4)


def rays():
    """Turns behind a piece that has not been tried yet."""
    points = [((92 if i % 2 else 60) * math.cos(math.pi / 10 * i), (92 if i % 2 else 60) * math.sin(math.pi / 10 * i)) for i in range(20)]
    plate("ray", rounded(points, [6, 8] * 10, 3), 3, 1)
    plate("ray_light", circle(54, steps=40), 3, 1, (-2, 0, 0))


def hand():
    """Shows how it is done: a wooden hand. Its fingertip is its origin; it comes from below."""
    skin = "hand"
    def finger(points, width, front, swell=7):
        pillow(skin, line(points, width, 10), 22, 16, swell, at=(-front, 0, 0))
    finger([(0, -23), (15, -104)], 46, 20, 9)
    pillow(skin, rounded([(-12, -84), (82, -74), (80, -158), (2, -162)], [30, 40, 34, 30], 10), 30, 24, 12, at=(-4, 0, 0))
    finger([(46, -84), (47, -108)], 38, 24, 5)
    finger([(72, -94), (72, -114)], 34, 18, 5)
    finger([(-12, -118), (20, -136)], 36, 27, 5)
    pillow("blue", moved(panel(100, 40, 18), 40, -176, turn=-3), 38, 14, 8, at=(-10, 0, 0))
    plate("milk", line([(0, -172), (80, -176)], 8), 6, 2.5, (-56, 0, 0))




def held(outline):
    """A part of the brush, whose tip lies 15 left of and 50 below its place."""
    return moved(outline, -15, -50, turn=-32)


def bristles(colour, top=72, front=4):
    """Thick ones, up to a height above the tip."""
    pillow(colour, held(rounded([(-16, 0), (16, 0), (27, 30), (24, top), (-24, top), (-27, 30)], [17, 17, 28, 16, 16, 28], 10)), 24, 10, 4,
           at=(-front, 0, 0))


def brush():
    """Paints the ground, held by an unseen hand."""
    bristles("cream")
    pillow("blue", held(line([(0, 74), (0, 164)], 32, 12)), 26, 11, 4, at=(-4, 0, 0))
    plate("yellow", held(panel(56, 28, 9, (0, 70), 6)), 34, 8, (-4, 0, 0))


def lever_plate():
    """140 wide, 268 high. Its knob stands 62 above or below the middle."""
    outer, slot = panel(140, 268, 66, steps=12), panel(104, 230, 50, steps=12)
    plate(deep("cream"), [moved(outer, v=-LIP), slot], 14, 6, (4, 0, 0))
    plate("cream", [outer, slot], 24, 9, (-2, 0, 0))
    plate("lever", panel(120, 250, 50, steps=12), 3, 1, (6, 0, 0))
    for v, sign in ((62, up_sign), (-62, stop_sign)):
        sign(v, -3, "lever_sign")


def speed_lever(go=True, pressed=False):
    """A knob, the key at nine tenths, that slides up to go and down to stop."""
    lever_plate()
    before = set(bpy.context.scene.objects)
    round_key("leaf_light" if go else "red", up_sign if go else stop_sign, pressed)
    bpy.context.view_layer.update()
    for obj in set(bpy.context.scene.objects) - before:
        obj.matrix_world = Matrix.Translation((-14, 0, 62 if go else -62)) @ Matrix.Diagonal((1, 0.92, 0.92, 1)) @ obj.matrix_world




def whistle_cord():
    tube("red", [(-12, 0, 50), (-12, 0, 460)], 8)
    for i in range(5):
        ball("cream", 13, (-12, 0, 96 + i * 62), 0.8, sides=16)
    drum("yellow", 17, 26, (-12, 0, 60), bevel=7, top=13, sides=24)


def whistle():
    """Hangs on a cord; the child pulls it down by 200. Its middle is that of the knob."""
    whistle_cord()
    round_key("orange", note_sign)


# The menu.

BIG_KEY, WIDE_KEY, ROUND_KEY = panel(200, 160, 58, steps=12), panel(128, 124, 46, steps=12), circle(98, steps=48)


def star_outline(radius):
    return rounded([(r * math.sin(math.pi * i / 5), r * math.cos(math.pi * i / 5)) for i, r in enumerate((radius, radius * 0.56) * 5)][::-1], radius * 0.17, 2)


def play_sign(v, front, ink="smoke"):
    raised(ink, rounded([(-38, 50), (-38, -50), (50, 0)], 10), v, front, 8, 3.5)


def shelf_sign(v, front, ink="smoke"):
    """Two boards with toys on them: a ball, a block, a star."""
    for height in (-36, 3):
        raised(ink, panel(80, 8.5, 4, (0, height), 4), v, front)
    raised(ink, circle(12.5, (-21, -19)), v, front)
    raised(ink, panel(24, 24, 4, (18, -19), 4), v, front)
    raised(ink, [(u, h + 25) for u, h in star_outline(19)], v, front)


def bomb_sign(v, front, ink="smoke"):
    raised(ink, circle(28, (-4, -8), 36), v, front, 7, 3)
    raised(ink, moved(panel(15, 14, 3, steps=3), 15, 14, turn=-45), v, front)
    raised(ink, line([(17, 16), (23, 25), (32, 27)], 6.5), v, front)
    raised("yellow", [(u + 34, h + 28) for u, h in star_outline(13)], v, front + 2)


def gear_sign(v, front, ink="smoke"):
    raised(ink, [cog(24, 32, 8, radius=4), circle(10.5)], v, front)


def next_sign(v, front, ink="smoke", left=False):
    """To the next table."""
    way = -1 if left else 1
    raised(ink, line([(-9 * way, 24), (13 * way, 0), (-9 * way, -24)], 17), v, front)


def previous_sign(v, front, ink="smoke"):
    next_sign(v, front, ink, left=True)


def cross_sign(v, front, ink="smoke"):
    for turn in (45, -45):
        raised(ink, moved(panel(66, 15, 7), turn=turn), v, front)


def plus_sign(v, front, ink="smoke"):
    raised(ink, rounded([(-15, -52), (15, -52), (15, -15), (52, -15), (52, 15), (15, 15), (15, 52), (-15, 52), (-15, 15), (-52, 15), (-52, -15), (-15, -15)],
                        [10, 10, 3] * 4), v, front, 8, 3.5)
