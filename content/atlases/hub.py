"""Makes the hub button's speech bubble, its moves and sparkles, and the drawer's tray with its keys.

Run in the project's folder:  nice blender -b --python-exit-code 1 -P content/atlases/hub.py -- [button drawer moves effects]      without names: all of them
Needs the packages blender, python3-numpy and python3-pil. The pictures of the maker's other games come from sisters.py.
"""
import math
import os
import sys
from functools import partial

sys.path += ["content/look", "content/atlases"]
import numpy  # noqa: E402
from PIL import Image, ImageDraw  # noqa: E402

import controls as C  # noqa: E402
import templates  # noqa: E402
from atlas import developed, with_patch, write  # noqa: E402
from controls import moved, raised  # noqa: E402
from kit import PALETTE, circle, deep, line, panel, photograph, pillow, plate, rounded, set_up, shown  # noqa: E402

CREATIVES, TEXTURES, MOVES = "resources/Creatives/prod", "resources/Textures/Hub", "Animations/Hub"
PALETTE.update({"bubble": "FFFBF0", "bubble_lip": "E3C79C", "tint": "9A9A9A"})
# On the button's picture, 110 units wide: the window's middle and radius.
SIDE, WINDOW, RADIUS = 112, (1, 5), 40


def save(picture, path, size=None):
    os.makedirs(os.path.dirname(path), exist_ok=True)
    made = Image.fromarray(developed(picture))
    (made.resize(size, Image.LANCZOS) if size else made).save(path, optimize=True)


# The button: the icon looks out of a speech bubble that says something to the menu, so its tail points inwards.

def bubble():
    outer = []
    for k in range(72):
        a = math.radians(225 + 19 + k * (360 - 38) / 71)
        outer.append((WINDOW[0] + 50 * math.cos(a), WINDOW[1] + 50 * math.sin(a)))
    # Its tail.
    outer.append((-52, -48))
    hole = circle(RADIUS, WINDOW, 72)
    plate("bubble_lip", [moved(outer, v=-5), moved(hole, v=-5)], 8, 2.5, (6, 0, 0))
    plate("bubble", [outer, hole], 13, 3.4, (-2, 0, 0))


def button():
    set_up()
    save(with_patch(photograph(bubble, SIDE, SIDE, scale=4), 5, 3, 4), f"{CREATIVES}/Pembo_ButtonOutline_256x256.png", (256, 256))
    mask = Image.new("RGBA", (1024, 1024), (255, 255, 255, 0))
    unit, (u, v), r = 1024 / SIDE, WINDOW, RADIUS + 1.5
    ImageDraw.Draw(mask).ellipse(((SIDE / 2 + u - r) * unit, (SIDE / 2 - v - r) * unit, (SIDE / 2 + u + r) * unit, (SIDE / 2 - v + r) * unit), fill="white")
    mask.resize((256, 256), Image.LANCZOS).save(f"{CREATIVES}/Pembo_ButtonMask_256x256.png", optimize=True)


# The drawer. Its wood takes the style's colour, so it is photographed in white; what is stretched is a narrow strip.

def tinted(picture):
    """What the game gives its colour: lit faces become nearly white."""
    bright = numpy.percentile(picture[..., :3][picture[..., 3] > 0.9], 60)
    picture = picture.copy()
    picture[..., :3] = numpy.minimum(picture[..., :3] * 0.86 / bright, picture[..., 3:])
    return picture


def body():
    """140 high, its middle the origin; the rim stands up along its upper edge."""
    plate("tint", panel(400, 170, 26, (0, -15), 10), 26, 11)


def trough():
    """In it lie the icons: 112 high."""
    plate("tint", [panel(440, 150, 30, (0, -9), 8), panel(400, 112, 16, (0, -9), 8)], 16, 7, (-10, 0, 0))
    plate("tint", panel(420, 130, 16, (0, -9), 8), 3, 1, (4, 0, 0))


def tab(pressed=False, up=True):
    """Stands on the tray's rim, its lower part behind it: 98 wide, 60 seen."""
    C.key("blue", panel(98, 74, 28, (0, -7), 10), None, pressed)
    sunk = -C.LIP * 0.75 if pressed else 0
    way = 1 if up else -1
    raised("smoke", line([(-20, -8 * way), (0, 11 * way), (20, -8 * way)], 13), sunk, 22)


def cross_key(pressed=False):
    C.key("red", circle(28, steps=40), None, pressed)
    for turn in (45, -45):
        raised("smoke", moved(panel(34, 9, 4), turn=turn), -C.LIP * 0.75 if pressed else 0, 22)


def under_icon():
    """A lip and a soft patch, so that an icon asks to be pressed."""
    plate("milk", panel(108, 108, 24, (0, -6), 10), 8, 3)


def drawer():
    set_up()
    save(tinted(photograph(body, 8, 170, (0, -15))), f"{TEXTURES}/DrawerBody.png")
    save(tinted(photograph(trough, 8, 112, (0, -9))), f"{TEXTURES}/DrawerTrough.png")
    save(with_patch(photograph(under_icon, 130, 130), 9, 5), f"{TEXTURES}/IconHighlight.png", (256, 256))
    save(photograph(lambda: pillow("bubble", panel(64, 30, 13, steps=10), 8, 4), 68, 34, scale=4), f"{TEXTURES}/AdPlate.png")
    mask = Image.new("RGBA", (1024, 1024), (255, 255, 255, 0))
    ImageDraw.Draw(mask).rounded_rectangle((4, 4, 1019, 1019), 226, fill="white")
    mask.resize((256, 256), Image.LANCZOS).save(f"{TEXTURES}/IconMask.png", optimize=True)
    sprites = {}
    for name, build in (("DrawerUp", partial(tab, up=True)), ("DrawerDown", partial(tab, up=False)), ("DrawerCross", cross_key)):
        sprites |= {f"{name}_Up": shown(build, 140, 120), f"{name}_Down": shown(partial(build, pressed=True), 140, 120)}
    write("Hub/DrawerAtlas", sprites, "The keys of the drawer with the maker's other games.")


# How the button moves. A clip turns, lifts and scales the object "Turning"; each key is a time in seconds and a value.

CLIPS = {
    # The bubble waves: it pops out of its tail's tip, says hello, and nods when the next game looks out.
    "Wave/In": {"scale": [[0, 0], [0.3, 1.18], [0.48, 0.94], [0.62, 1]], "angles.z": [[0, -40], [0.3, 10], [0.5, -7], [0.7, 4], [0.9, 0]]},
    "Wave/Out": {"scale": [[0, 1], [0.1, 1.1], [0.3, 0]], "angles.z": [[0, 0], [0.3, -30]]},
    "Wave/Still": {"scale": [[0, 1], [0.5, 1]], "angles.z": [[0, 0], [0.5, 0]]},
    "Wave/Idle_01": {"scale.y": [[0, 1], [0.12, 0.86], [0.26, 1.05], [0.4, 1]], "scale.x": [[0, 1], [0.12, 1.08], [0.26, 0.97], [0.4, 1]]},
    "Wave/Idle_02": {"angles.z": [[0, 0], [0.12, 11], [0.3, -10], [0.48, 8], [0.66, -5], [0.84, 2], [1, 0]]},
    "Wave/ChangeIcons": {"scale.x": [[0, 1], [0.3, 1.1], [0.5, 0.08], [0.72, 1.12], [0.86, 0.96], [1, 1]],
                         "scale.y": [[0, 1], [0.3, 0.94], [0.5, 1.08], [0.72, 0.95], [0.86, 1.03], [1, 1]]},
    # The balloon comes up from below, sways on its string, and bobs.
    "Balloon/In": {"position.y": [[0, -70], [0.45, 9], [0.7, -4], [0.9, 0]], "scale": [[0, 0.2], [0.45, 1.06], [0.7, 0.98], [0.9, 1]],
                   "angles.z": [[0, 14], [0.45, -6], [0.7, 3], [0.9, 0]]},
    "Balloon/Out": {"position.y": [[0, 0], [0.12, -5], [0.4, 120]], "scale": [[0, 1], [0.4, 0.8]]},
    "Balloon/Still": {"position.y": [[0, 0], [0.5, 0]], "angles.z": [[0, 0], [0.5, 0]]},
    "Balloon/Idle_01": {"position.y": [[0, 0], [0.5, 5], [1, 0]], "angles.z": [[0, 0], [0.25, 4], [0.75, -4], [1, 0]]},
    "Balloon/Idle_02": {"position.y": [[0, 0], [0.5, 7], [1, 0], [1.5, 7], [2, 0]], "angles.z": [[0, 0], [0.5, 6], [1.5, -6], [2, 0]]},
    "Balloon/ChangeIcons": {"scale": [[0, 1], [0.35, 1.14], [0.5, 0.72], [0.72, 1.08], [1, 1]]},
}


def moves():
    for path, curves in CLIPS.items():
        spread = {}
        for value, keys in curves.items():
            spread |= {f"{value}.{axis}": keys for axis in "xy"} if value == "scale" else {value: keys}
        clip = {"type": "AnimationClip", "m_Curves": [{"m_Object": "Turning", "m_Value": value, "m_Curve": {"m_Keys": keys}} for value, keys in spread.items()]}
        templates.write(f"{MOVES}/{path}", clip, kind="clip")


def effects():
    """In units of the screen."""
    from particles import ALL, burst, shine, template, things, waits
    near = {"m_IsInWorld": False}
    for name, layers in {
        "IntroSparkles": [shine("Glint", "white yellow", [22, 44], [0.4, 0.8], 30, m_Rate=26, m_Duration=0.75, **ALL, m_Radius=52, **near)],
        "IconSparkles": [things("Star", "yellow white pink", [9, 15], [0.4, 0.7], [90, 170], **burst(9), **ALL, m_Radius=36, m_Gravity=160, **near),
                         shine("Glint", "white", [24, 40], [0.3, 0.5], 0, **burst(4), **ALL, m_Radius=40, **near)],
    }.items():
        templates.write(f"Prefabs/Hub/{name}", template(layers))


if __name__ == "__main__":
    asked = sys.argv[sys.argv.index("--") + 1:] if "--" in sys.argv else []
    for step in [globals()[name] for name in asked] or (button, drawer, moves, effects):
        step()
