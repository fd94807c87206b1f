"""Makes the atlases of all flat pictures on the 3D screens, two pixels to a unit.

Run:  nice blender -b --python-exit-code 1 -P content/atlases/make.py -- [brush controls menu ride tabs tray]      without names: all of them
Needs the packages blender, python3-numpy and python3-pil.
"""
import os
import sys
from functools import partial

sys.path.append(os.path.dirname(os.path.abspath(__file__)))
import controls as C  # noqa: E402
import templates  # noqa: E402
from atlas import Sprite, write  # noqa: E402
from kit import photograph, plate, set_up, shown  # noqa: E402


def key(name, colour, outline, sign, width=140, height=146, middle=(0, 0)):
    """Up, down, and when it can't be used."""
    build = partial(C.key, colour, outline, sign)
    return {f"{name}_Up": shown(build, width, height, middle),
            f"{name}_Down": shown(partial(build, True), width, height, middle),
            f"{name}_Disable": shown(build, width, height, middle, washed=True)}


def controls():
    sprites = {}
    for name, colour, sign in (("Back", "iris", C.way_back), ("Show", "sea", C.eyes_sign), ("Photo", "pink", C.camera_sign),
                               ("Skip", "orange", C.skip_sign), ("Done", "leaf_light", C.tick_sign),
                               ("Whistle", "orange", C.note_sign)):
        sprites |= key("Button_" + name, colour, C.KEY, sign)
    for name, (colour, sign) in zip(("Engines", "Tracks", "Stunts", "Toys", "Terrains"), C.TABS.values()):
        sprites |= key("Tab_" + name, colour, C.TAB, sign, 200, 142, (27, 0))
    # The engine whose eyes the child looks through has a yellow one.
    for name, colour in (("ViewButtonTab", "cream"), ("ViewButtonTabChosen", "yellow")):
        sprites |= {f"{name}_{state}": shown(partial(C.engine_tab, colour, state == "Down"), 220, 144, (-35, 0), state == "Disable")
                    for state in ("Up", "Down", "Disable")}
    for name, go in (("PlayButton_Go", True), ("PlayButton_Stop", False)):
        sprites |= {name: shown(partial(C.speed_lever, go), 184, 312), name + "_Down": shown(partial(C.speed_lever, go, True), 184, 312)}
    sprites["PlayButton_Disable"] = shown(C.speed_lever, 184, 312, washed=True)
    sprites |= {
        "WhistleCord": shown(C.whistle_cord, 60, 430, (0, 255)),
        "WhistleCord_Disable": shown(C.whistle_cord, 60, 430, (0, 255), washed=True),
        "GearBoard": shown(partial(C.gear_panel, 0), 360, 200, (0, 20)),
        "CheckMark": shown(lambda: C.tick_sign(0, 2, "leaf_light"), 90, 80),
        "TrashBin": shown(C.bin_, 190, 220, (0, 10)),
        "TrashBin_Open": shown(partial(C.bin_, True), 230, 270, (0, 30)),
        "Hand": shown(C.hand, 170, 250, (35, -100)),
        "Call": shown(C.call, 150, 150, has_patch=False),
        "Tap": shown(C.glowing_tap, 140, 140, has_patch=False),
        "NewItemRays": shown(C.rays, 200, 200, has_patch=False),
        "NewItemCircle": shown(lambda: plate("ray_light", C.circle(54, steps=40), 3, 1), 120, 120, has_patch=False),
    }
    write("Controls/ControlsAtlas", sprites, "The controls of the game screen.")


def brush():
    """The paint is white: it takes the colour of the ground."""
    write("Controls/BrushAtlas", {"Brush": shown(C.brush, 170, 230, (25, 35)),
                                  "Paint": shown(partial(C.bristles, "milk", 46, 5), 170, 230, (25, 35), has_patch=False)},
          "The brush that paints the ground.")


def tabs():
    """On tablets the tabs stand side by side on the tray's rim, and all of each is seen."""
    sprites = {}
    for name, (colour, sign) in zip(("Engines", "Tracks", "Stunts", "Toys", "Terrains"), C.TABS.values()):
        sprites |= {f"Tab_{name}_{state}": shown(partial(C.key, colour, C.KEY, sign, state == "Down"), 140, 146) for state in ("Up", "Down")}
    write("Tray/TabsAtlas", sprites, "The tabs of a tablet's tray.")


def ride():
    """What happens on the stunts' tab when it is tapped, on phones and on tablets."""
    sprites = {}
    for name, outline, frame in (("RideTab", C.TAB, (200, 142, (27, 0))), ("RideKey", C.KEY, (140, 146))):
        for step in range(C.RIDE):
            sprites[f"{name}_{step + 1}"] = shown(partial(C.key, "amber", outline, partial(C.loop_ride, step)), *frame)
    write("Tray/RideAtlas", sprites, "A ball that rolls through the loop on the stunts' tab.")
    for name, atlas in (("RideTab", "Controls/ControlsAtlas"), ("RideKey", "Tray/TabsAtlas")):
        up, down = ({"m_SpriteAtlas": f"SpriteAtlases/{atlas}/{os.path.basename(atlas)}Data", "m_SpriteName": f"Tab_Stunts_{state}"} for state in ("Up", "Down"))
        ball = [{"m_SpriteAtlas": "SpriteAtlases/Tray/RideAtlas/RideAtlasData", "m_SpriteName": f"{name}_{step + 1}"} for step in range(C.RIDE)]
        clips = [{"m_ClipName": "On", "m_FPS": 20, "m_WrapMode": "ONCE", "m_ClipFrames": [*ball, up]},
                 {"m_ClipName": "Off", "m_WrapMode": "SINGLE", "m_ClipFrames": [up]}, {"m_ClipName": "Pressed", "m_WrapMode": "SINGLE", "m_ClipFrames": [down]}]
        templates.write(f"Prefabs/BuilderTrays/{name}", {"components": [{"type": "PemboSpriteAnimationData", "m_AnimationClips": clips}]},
                        "What the stunts' tab shows when it is tapped.")


def menu():
    sprites = key("Button_Play", "leaf", C.BIG_KEY, C.play_sign, 244, 210) | key("Button_Collection", "orange", C.WIDE_KEY, C.shelf_sign, 172, 172)
    for name, colour, sign in (("Bomb", "red", C.bomb_sign), ("Settings", "blue", C.gear_sign), ("Next", "wood", C.next_sign),
                               ("Previous", "wood", C.previous_sign), ("Close", "iris", C.cross_sign)):
        sprites |= key("Button_" + name, colour, C.KEY, sign)
    sprites |= key("Button_New", "yellow", C.ROUND_KEY, C.plus_sign, 244, 250)
    write("Menu/MenuAtlas", sprites, "The keys of the main menu and the collection.")


def tray():
    """The body goes on to both sides, and the bar upwards, so a narrow strip is enough of each. On phones the bar stands at the right
    edge, from which its places count, and the tray's end lies below it. It reaches beyond the screen, or its end would be seen when the
    tray slides away."""
    right, body, bar = 614, {}, {}
    for name, colour in (("TrainTray", "blue"), ("TrackTray", "leaf_light"), ("StuffTray", "amber"), ("HouseTray", "orange"), ("WeatherTray", "red")):
        build = partial(C.tray, colour)
        strip = photograph(build, 8, 208, (-300, -328))
        body[name] = Sprite(strip, parts=[((-850, -124, 850, 84), (0.5, 0, 0.5, 1))])
        end = photograph(build, 124, 280, (right - 48, -292))
        upright = photograph(build, 124, 8, (right - 48, 100))
        both = C.numpy.concatenate([upright, end])
        share = upright.shape[0] / both.shape[0]
        bar[name] = Sprite(both, parts=[((-110, -432, 14, -152), (0, share, 1, 1)), ((-110, -152, 14, 620), (0, share / 2, 1, share / 2))])
    write("Tray/TrayBodyAtlas", body, "The tray along the lower edge; its middle lies 76 above that.")
    write("Tray/TrayBarAtlas", bar, "The tray's end at the right edge; its middle is that of the edge.")


ATLASES = {"brush": brush, "controls": controls, "menu": menu, "ride": ride, "tabs": tabs, "tray": tray}

if __name__ == "__main__":
    asked = sys.argv[sys.argv.index("--") + 1:] if "--" in sys.argv else []
    set_up()
    for name in asked or ATLASES:
        ATLASES[name]()
