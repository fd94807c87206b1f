"""Lays out the collection: a place on the shelves for everything that can be won, the bag, the places where things are shown large,
and the booklets.

Run:  python3 content/collection/screens.py
"""
import os
import sys

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.append(os.path.join(HERE, "../look"))
from templates import write  # noqa: E402
from toybox import ITEMS, TRAYS, WHOLES, WORLDS, booklets, engines  # noqa: E402

# One of our models' units on the screen, and from board to board and from place to place.
TILE, STEP, SLOT = 116.9, 208, 173
# Toys stand a little to the right: the way back has its corner.
ASIDE = 35
# Where a toy's foot is, below the middle of its place.
FOOT = 40
MADE = "Made by content/collection/screens.py."
KEYS, MENU = "SpriteAtlases/Controls/ControlsAtlas/ControlsAtlasData", "SpriteAtlases/Menu/MenuAtlas/MenuAtlasData"

# The colour behind the shelf of each world, and the look of its booklets.
SHELVES = {"countryside": ("97D9FF", "Country"), "winter": ("A9C9FF", "Winter"), "spooky forest": ("C6AEF0", "Spooky"), "water park": ("92DEDB", "Aqua"),
           "jurassic": ("F6C49C", "Jurassic"), "city": ("B4C6EA", "City"), "magical kingdom": ("F4C1E2", "Magical"), "coaster city": ("FFD49B", "Coaster"),
           "cogwort": ("C4E6AE", None), "kazumo": ("FFE09A", None), "obrak": ("BFD8F4", None), "zinna": ("E6C8EE", None)}
ATLASES = {"ENGINES": "Trains", "TRACK_TRAY": "Tracks", "STUNT_TRAY": "Stunts", "TOYS": "Toys"}
KINDS = {"ENGINES": "Train", "TRACK_TRAY": "Track", "STUNT_TRAY": "Stunts", "TOYS": "Toy"}


def mesh(model, material="Materials/Toys/Plain", tint=None, shadow=True, **more):
    return {"type": "MeshRenderer", "m_Mesh": model, "m_Materials": [material], **({"m_Tint": tint} if tint else {}),
            **({} if shadow else {"m_CastsShadow": False}), **more}


def sprite(atlas, name, **more):
    return {"type": "PemboSprite", "m_AtlasData": atlas, "m_CurrentSprite": name, **more}


def thing(name, *components, layer=None, position=None, angles=None, scale=None, children=(), **more):
    made = {"name": name, **more}
    for key, value in (("layer", layer), ("position", position), ("angles", angles), ("scale", [scale] * 3 if isinstance(scale, (int, float)) else scale)):
        if value is not None:
            made[key] = value
    if components:
        made["components"] = list(components)
    if children:
        made["children"] = list(children)
    return made


# ---- What can be won ----

def catalogue():
    """Of each world: engines, then all else that its booklets need or that lies in bags, in this order."""
    items = {item.name: item for item in (*ITEMS, *engines())}
    whole_of = {part: name for name, parts in WHOLES.items() for part in parts}

    shelves, taken = {}, set()
    for world in SHELVES:
        needs = [needs for pack, _, needs in booklets() if pack == WORLDS[world].pack]
        needed, levels = sum(needs, []), len(needs)
        free = {item.name for item in ITEMS if item.comes == "free" and item.world == world}
        wanted = [item.name for item in items.values() if item.kind == "engine" and item.world == world]
        wanted += [item for item in needed if item not in free]
        wanted += [item.name for kind in ("stunt", "toy") for item in ITEMS if item.kind == kind and item.world == world and item.comes == "won"]
        # What is there from the start fills the last row.
        rest = -(len({whole_of.get(item, item) for item in wanted}) + levels) % MOST
        wanted[5:5] = [item for item in needed if item in free][:rest]
        places = []
        for item in wanted:
            name = whole_of.get(item, item)
            if name not in taken:
                taken.add(name)
                # One part stands for all: the one that comes out of the bag.
                places.append((name, item, TRAYS[items[item].kind]))
        shelves[world] = places, levels
    return shelves


# ---- A shelf ----

def places():
    """One template for each kind of thing that stands on the shelves; each place says only what stands there."""
    write("Prefabs/Collection/Shelves/Place", {
        "layer": "GUI",
        "components": [{"type": "BoxCollider", "m_Size": [148, STEP - 30, 1], "m_Centre": [0, 30, 0]},
                       {"type": "UIButton", "m_Sprite": "./Icon", "m_TouchPriority": "INTERFACE6", "m_CancelThreshold": 32, "m_MuteSFX": True}],
        "children": [thing("Icon", {"type": "PemboSprite"}, layer="Shelves", position=[0, 28, 0]),
                     thing("Stand", mesh("Models/Collection/Stand", tint="FFF3DC", shadow=False), layer="Shelves", position=[0, -FOOT - 1, 8], scale=TILE)]},
          f"A place on a shelf: a picture on a disc. {MADE}")

    def of_kind(name, kind, atlas, comment, lock=None):
        item = {"type": kind, "m_Button": ".", "m_IconSprite": "./Icon", "m_Stand": "./Stand", **({"m_LockSprite": "./Lock"} if lock else {})}
        made = {"template": "Prefabs/Collection/Shelves/Place", "components": [item], "override": {"./Icon:PemboSprite": {"m_AtlasData": atlas}}}
        if lock:
            made["children"] = [thing("Lock", sprite(atlas, lock), layer="Shelves", position=[0, 28, 0])]
        write(f"Prefabs/Collection/Shelves/{name}", made, f"{comment} {MADE}")

    for tray, atlas in ATLASES.items():
        of_kind(f"{KINDS[tray]}Place", f"Shelf{KINDS[tray]}Item", f"SpriteAtlases/GridObjects/{atlas}/{atlas}Atlas/{atlas}AtlasData", f"A place for one of the {atlas.lower()}.")
    of_kind("BookletPlace", "ShelfBookletItem", "SpriteAtlases/Collection/BookletsAtlas/BookletsAtlasData", "A place for a booklet.", lock="BookletLocked")


def place(name, x, y, template, shown, **more):
    return thing(name, template=f"Prefabs/Collection/Shelves/{template}", position=[x, y, 0],
                 override={".:ShelfItem": {"m_ItemName": name, **more}, "./Icon:PemboSprite": {"m_CurrentSprite": shown}})


# In a row. So that a whole world can be seen at once, no shelf has more than four rows.
MOST = 6


# Phones show the first shelf so much lower, so that it stands in their middle.
UP = {"Chuffo": 100}


def spread(places):
    """Even rows, the longer ones below."""
    rows = min(-(-len(places) // MOST), 4)
    result, start = [], 0
    for row in range(rows):
        count = (len(places) - start) // (rows - row)
        result.append(places[start:start + count])
        start += count
    return result


def shelf(world, places, levels):
    (pack, engine, _), (colour, look) = WORLDS[world], SHELVES[world]
    slots = [(item, f"{KINDS[tray]}Place", shown, {}) for item, shown, tray in places]
    slots += [(f"{pack}_Booklet{level}", "BookletPlace", f"Booklet{look}", {"m_BookletId": level}) for level in range(1, levels + 1)]
    rows = spread(slots)
    height = len(rows) * STEP
    # Every name of a place is its item's.
    children, items, boards, golden = [], [], [], []
    for i, row in enumerate(rows):
        floor = height / 2 - (i + 1) * STEP + 24 + UP.get(engine, 0)
        children.append(thing(f"Row{i + 1}", template="Prefabs/Collection/Shelves/Row", position=[0, floor, 0], override={"./Back:MeshRenderer": {"m_Tint": colour}}))
        boards.append(f"./Row{i + 1}/Board")
        golden.append(f"./Row{i + 1}/GoldBoard")
        for j, (item, template, shown, more) in enumerate(row):
            step = {7: 150, 6: SLOT}.get(len(row), 200)
            children.append(place(item, ASIDE + (j - (len(row) - 1) / 2) * step, floor + FOOT, template, shown, **more))
            items.append(f"./{item}")
    children.append(thing("TryMe", layer="Shelves", active=False, template="Prefabs/Collection/TryMe"))
    component = {"type": "Shelf", "m_PackName": pack, "m_ShelfItems": items, "m_TryMeSparkles": "./TryMe", "m_ShelvesSprites": boards, "m_GoldShelvesSprites": golden}
    write(f"Prefabs/Collection/Shelves/{engine}", {"components": [component], "children": children}, f"The shelf of {engine}'s world. {MADE}")
    return height


def row():
    write("Prefabs/Collection/Shelves/Row", {"scale": [TILE] * 3, "children": [
        thing("Back", mesh("Models/Collection/Back"), layer="Shelves"), thing("Board", mesh("Models/Collection/Board", tint="F5B76E"), layer="Shelves"),
        thing("GoldBoard", mesh("Models/Collection/Board", tint="FFC93C"), layer="Shelves", active=False)]}, f"One board of a shelf, and the wall behind it. {MADE}")


def entry(engine, height):
    return thing(engine, {"type": "ShelfScrollerDataItem", "m_ItemId": engine, "m_Shelf": "./Shelf", "m_ToBeDisplayed": "./Shelf", "m_ItemCollider": "."},
                 {"type": "BoxCollider", "m_Size": [1240, height, 1], **({"m_Centre": [0, UP[engine], 0]} if engine in UP else {})}, children=[thing("Shelf", template=f"Prefabs/Collection/Shelves/{engine}")])


# ---- The bag ----

# The bag puts its texture on this one.
CLOTH = "Materials/Collection/Bag"


def flat(name, material, position, size, **more):
    """A picture without a shape of its own, towards the child."""
    return thing(name, mesh("Models/Shapes/Quad", f"Materials/Collection/{material}", shadow=False), layer="GUI", position=position, scale=size, **more)


def pieces(tap, *parts):
    """What jumps off at a tap."""
    return [thing(f"{model}{tap}{i}", mesh(f"Models/Collection/{model}", *([CLOTH] if model == "Rag" else []), tint=tint, shadow=False), layer="GUI", position=list(at), angles=[0, 0, turn],
                  scale=size, active=False) for i, (model, tint, at, turn, size) in enumerate(parts)]


def bag():
    beads = ((0.415, "E5493A"), (0.645, "3E8EDE"), (0.645, "7CC46A"), (0.415, "F7923B"))
    # From the child's left to the right, as they hang on the cord.
    at = [(-0.51, 0.53, -0.42), (-0.19, 0.53, -0.63), (0.19, 0.53, -0.63), (0.51, 0.53, -0.42)]
    stars = [((0.7, 1.2, -0.5), 0.2), ((-0.8, 1.1, -0.5), 0.16), ((0.2, 1.6, -0.5), 0.24), ((-0.4, 1.5, -0.5), 0.18), ((0.9, 0.2, -0.6), 0.22), ((-0.9, -0.1, -0.6), 0.2)]
    bursts = {}
    for tap in range(1, 5):
        parts = [("Bead", beads[tap - 1][1], at[tap - 1], 0, 1)]
        parts += [("Star", None, place, 25 * i, size * (1 + 0.25 * tap)) for i, (place, size) in enumerate(stars[:tap + 1])]
        if tap == 4:
            ring = [(0.8, 0.1), (0.55, 0.75), (-0.1, 0.95), (-0.7, 0.65), (-0.85, -0.15), (-0.5, -0.8), (0.15, -0.95), (0.7, -0.65)]
            parts += [("Rag", None, (x, y, -0.4), 47 * i, 1.1) for i, (x, y) in enumerate(ring)] + [("Star", None, (0, -0.5, -1), 8, 1.3)]
        bursts[tap] = pieces(tap, *parts)
    rays = [thing(f"Ray{i + 1}", layer="GUI", position=[0, 0.7, 0.9 + 0.02 * i], angles=[0, 0, turn], active=False,
                  children=[flat("Light", "Ray", [0, 2.1, 0], [size * 1.5, 4.2, 1])]) for i, (turn, size) in enumerate(((24, 1.0), (-14, 1.15), (52, 1.05), (-46, 1.3)))]
    particles = {"m_IsInWorld": False, "m_CastsShadow": False, "m_PlaysAtOnce": False}
    light = {"type": "ParticleSystem", "m_Texture": "Textures/Particles/Glint", "m_Materials": ["Materials/Effects/Light"], "m_Palette": ["FFC93C", "FFF3DC", "FFFFFF"],
             "m_Colours": [[0, "000000"], [0.25, "FFFFFF"], [1, "000000"]], **particles}
    toys = {"type": "ParticleSystem", "m_Materials": ["Materials/Toys/Plain"], "m_AnglesTo": [360, 360, 360], "m_SpinFrom": [-200, -200, -200],
            "m_SpinTo": [200, 200, 200], "m_Growth": 0, **particles}
    # Before it bursts, it draws all light into itself.
    breath = thing("Breath", {"type": "ImplosionParticleFX", "m_ParticleSystem": "./Sparks", "m_ImplosionTime": 0.45, "m_PlaysAtOnce": True}, position=[0, 0.9, -1], children=[
        thing("Sparks", {**light, "m_Size": [0.3, 0.7], "m_Lifetime": 0.9, "m_Speed": 0.2, "m_Rate": 0, "m_Bursts": [{"m_Count": 40}], "m_Emitter": "SPHERE", "m_Radius": 2.6,
                         "m_IsInWorld": True}, layer="GUI")])
    lists = {f"m_BagPieces{letter}": [f"./{piece['name']}" for piece in bursts[tap]] for tap, letter in enumerate("BCDE", 1)}
    template = {
        "layer": "GUI",
        "components": [
            {"type": "BoxCollider", "m_Size": [2.5, 2.8, 1]},
            {"type": "Bag", "m_TouchCollider": ".", "m_ShakePanelAnchor": "./Panel", "m_ShakeAnchor": "./Panel/Shake",
             "m_CoreBagPieces": [f"./Panel/Shake/Stage{i}" for i in range(4)], "m_LightsRays": [f"./Ray{i}" for i in range(1, 5)], **lists,
             "m_InYourFacePiece": "./InYourFace", "m_SonicBooms": ["./SonicBoom1", "./SonicBoom2"], "m_BagGlowRenderer": "./Panel/Glow", "m_BagMaterial": CLOTH,
             "m_OnTapParticles": "./OnTap", "m_OverallParticles": "./Overall", "m_MovementParticles": "./Movement", "m_FTUXParticleEffect": "./Call"}],
        "children": [
            # It hangs by its neck: above that the screen ends.
            thing("Panel", position=[0, 1.2, 0], children=[
                flat("Glow", "Glow", [0, -1.1, 1.25], [5.2, 5.2, 1]),
                thing("Shake", position=[0, -1.2, 0], children=[thing(f"Stage{i}", mesh(f"Models/Collection/Bag{i}", CLOTH), layer="GUI", active=i == 0, children=[breath] if i == 3 else [])
                                         for i in range(4)])]),
            *rays, *(piece for tap in bursts.values() for piece in tap),
            thing("InYourFace", mesh("Models/Collection/InYourFace", CLOTH, shadow=False), layer="GUI", position=[0, 0, -1.05], active=False),
            *(thing(f"SonicBoom{i}", children=[flat("Ring", "Ring", [0, 0, 0.5], [130, 130, 1])]) for i in (1, 2)),
            thing("OnTap", {**toys, "m_Shape": "Models/Particles/Star", "m_Palette": ["FFC93C", "FFF3DC", "E5493A", "3E8EDE", "7CC46A"], "m_Size": [0.12, 0.26],
                            "m_Lifetime": [0.5, 0.9], "m_Speed": [3, 5], "m_Emitter": "SPHERE", "m_Radius": 0.9, "m_Rate": 0, "m_Bursts": [{"m_Count": 16}],
                            "m_Gravity": 4, "m_Drag": 1.2}, layer="GUI", position=[0, 0.3, -1.15]),
            thing("Overall", {**light, "m_Size": [0.25, 0.6], "m_Lifetime": [0.6, 1.1], "m_Speed": 0.3, "m_Rate": 8, "m_IsLooping": True, "m_Emitter": "SPHERE",
                              "m_Radius": 1.5}, layer="GUI", position=[0, 0.2, -1.2]),
            thing("Movement", {**light, "m_Size": [0.2, 0.4], "m_Lifetime": [0.5, 1], "m_Speed": 0.6, "m_Rate": 24, "m_IsLooping": True, "m_Emitter": "SPHERE",
                               "m_Radius": 1, "m_IsInWorld": True}, layer="GUI", position=[0, 0, -1.2]),
            thing("Call", {**light, "m_Size": [0.4, 0.8], "m_Lifetime": [0.5, 0.9], "m_Speed": 0.2, "m_Rate": 12, "m_IsLooping": True, "m_Emitter": "SPHERE",
                           "m_Radius": 1.3}, layer="GUI", position=[0, 0, -1.2])]}
    write("Prefabs/UI/Bag", template, f"The surprise bag: 2.45 high, its origin in its middle. Beside the gears it is scaled by 47, in the reveal by 130. {MADE}")


# ---- The places where things are shown large ----

def lamp(intensity, *layers, softness=20):
    """The softness is measured on the screen. Sharper edges draw stripes on what is shown large; among real tiles 0.035 does."""
    return {"type": "Light", "m_Colour": [1, 0.975, 0.935], "m_Intensity": intensity, "m_Softness": softness, "m_Mask": list(layers)}


def stage():
    """The key, the fader and what catches swipes stand beside the place itself, which is moved around."""
    write("Prefabs/Collection/Stage", {"children": [
        thing("Light", lamp(0.95, "UI"), angles=[36, 28, 0]),
        thing("Smoke", {"type": "ParticleSystem", "m_Shape": "Models/Particles/Puff", "m_Materials": ["Materials/Toys/Plain"], "m_CastsShadow": False,
                        "m_Palette": ["FFFFFF", "FFF3DC", "EDEAEE"], "m_Size": [0.9, 1.5], "m_Lifetime": [0.5, 0.9], "m_Speed": [1.5, 3], "m_Growth": 0,
                        "m_Emitter": "SPHERE", "m_Radius": 0.9, "m_AnglesTo": [360, 360, 360], "m_Rate": 0, "m_Bursts": [{"m_Count": 26}], "m_Drag": 2,
                        "m_PlaysAtOnce": False, "m_IsInWorld": False}, layer="UI", position=[0, 0, -500], scale=130),
        thing("Fader", mesh("Models/Shapes/Quad", "Materials/Collection/Evening", shadow=False), layer="UI", position=[0, 0, 600], scale=[1800, 800, 1],
              active=False, children=[
                  # Spins what is shown, and keeps fingers from all that lies behind.
                  thing("Swipe", {"type": "BoxCollider"}, {"type": "SwipeComponent", "m_TouchHandlerParameters": {"m_Priority": "INTERFACE4"}},
                        layer="GUI", position=[0, 0, -640]),
                  thing("Blocker", {"type": "BoxCollider"}, {"type": "TouchBlocker", "m_Priority": "INTERFACE5"}, layer="GUI", position=[0, 0, -630])]),
        edge("Edge", -512, thing("Close", sprite(MENU, "Button_Close_Up"), {"type": "BoxCollider", "m_Size": [110, 116, 1]},
                                 {"type": "UIButton", "m_ButtonDownSFX": "Audio/SFX/Tap", "m_Sprite": ".", "m_TouchPriority": "INTERFACE2", "m_ButtonUpSpriteName": "Button_Close_Up",
                                  "m_ButtonDownSpriteName": "Button_Close_Down", "m_ButtonDisableSpriteName": "Button_Close_Disable"},
                                 layer="GUI", position=[72, 312, -100], active=False))]},
          f"What stands around a thing that is shown large. {MADE}")


def showcase(name, kind, place, scale=None, changes=None, **more):
    around, to_stage = f"../{name}Stage", f"../../../{name}:{kind}"
    swipe = {"m_OnSwipeMoveEvent": [f"{to_stage}.OnSwipeMove"], "m_OnSwipeEvent": [f"{to_stage}.OnSwipe"]}
    return [
        thing(name, {"type": kind, "m_SpawningParticleSystem": f"{around}/Smoke", "m_Fader": f"{around}/Fader", "m_Button": f"{around}/Edge/Close",
                     "m_ButtonCollider": f"{around}/Edge/Close:BoxCollider", "m_ShowcaseLight": f"{around}/Light",
                     # A finger across half the screen turns it half around; let go, it runs out within a second.
                     "m_SwipeSpeedFactor": 1, "m_MomentumDeceleration": 20, "m_MomentumMin": -15, "m_MomentumMax": 15,
                     **more}, position=place, scale=scale),
        thing(f"{name}Stage", template="Prefabs/Collection/Stage", override={"./Fader/Swipe:SwipeComponent": swipe, **(changes or {})})]


def edge(name, x, *children):
    """Stays at an edge of the screen."""
    return thing(name, {"type": "RepositionToResizeCam", "m_UseAbsolutePosition": True, "m_RepositionAxis": "X_ONLY"}, position=[x, 0, 0], children=children)


def screen_camera(name="ShownCamera"):
    """Sees what is shown large as the controls are seen, but behind them."""
    return thing(name, {"type": "Camera", "m_IsOrthographic": True, "m_HalfHeight": 384, "m_Near": -200, "m_Far": 2400, "m_Depth": 12, "m_Clear": "DEPTH", "m_Mask": ["UI"]},
                 position=[0, 0, -1000])


def reveal():
    # Seen as on their pictures, which Photographer.cpp takes, and as large when they land.
    anchors = {"Train": ([13.7, 138.6, -11.8], 182), "Track": ([-58, 0, 0], 158), "Stunts": ([-25.7, 39.5, -19.7], 144), "Toy": ([-19.5, -37.5, 14.3], 144),
               "MultiGrid": ([-25.7, 39.5, -19.7], 144)}
    write("Prefabs/Collection/Reveal", {"children": [
        thing("Bag", template="Prefabs/UI/Bag", position=[0, -60, -410], scale=130),
        # Behind the prize, which comes before the dusk has gone.
        thing("Fader", mesh("Models/Shapes/Quad", "Materials/Collection/Dusk", shadow=False), layer="UI", position=[0, 0, 700], scale=[1800, 800, 1]),
        thing("Stars", {"type": "ParticleSystem", "m_Shape": "Models/Particles/Star", "m_Materials": ["Materials/Toys/Plain"], "m_CastsShadow": False,
                        "m_Palette": ["FFC93C", "FFCB45", "FFF3DC"], "m_Size": [0.15, 0.32], "m_Lifetime": [0.6, 1.1], "m_Speed": [2, 3.4], "m_Growth": 0,
                        "m_Emitter": "SPHERE", "m_AnglesTo": [360, 360, 360], "m_SpinFrom": [-200, -200, -200], "m_SpinTo": [200, 200, 200], "m_Rate": 0,
                        "m_Bursts": [{"m_Count": 24}], "m_PlaysAtOnce": False, "m_Radius": 0.3, "m_Gravity": 2.5, "m_Drag": 1, "m_IsInWorld": False},
              layer="UI", scale=110),
        thing("Icon", sprite("SpriteAtlases/GridObjects/Trains/TrainsAtlas/TrainsAtlasData", "ChuffoClassic"), layer="UI", position=[0, -60, -200], children=[
            thing(anchor, layer="UI", angles=angles, scale=size) for anchor, (angles, size) in anchors.items()])]},
          f"The bag, and the prize that comes out of it. {MADE}")


def payoff(name, kind, **more):
    return thing(name, {"type": kind, "m_Bag": "./Bag", "m_Fader": "./Fader", "m_ShelfStars": "./Stars", "m_UnlockedObjectIcon": "./Icon",
                        "m_TrainPayoffItemAnchor": "./Icon/Train", "m_TrackPayoffItemAnchor": "./Icon/Track", "m_StuntsPayoffItemAnchor": "./Icon/Stunts",
                        "m_ToyPayoffItemAnchor": "./Icon/Toy", "m_MultiGridItemAnchor": "./Icon/MultiGrid", **more},
                 template="Prefabs/Collection/Reveal")


def tutorial_payoff():
    """The tutorial's prize is opened in the game scene, which has no camera for it. A hand shows the way on."""
    parts = payoff("TrainPayoffFtux", "PayoffSkin", m_CollectionShowcase="./Showcase")
    hand = thing("Hand", template="Prefabs/Hints/TapHint", position=[0, 0, -20], override={
        ".:TapHint": {"m_PlayOnAwake": True, "m_IsInfinitlyLooping": True, "m_FirstDelay": 2, "m_LoopingDelay": 3}})
    parts["children"] = [screen_camera(),
                         *showcase("Showcase", "CollectionTrainShowcase", [0, -350, 0], 0.87, changes={"./Edge/Close": {"children": [hand]}}),
                          thing("Sun", lamp(1.2, "UI", "GUI"), angles=[40, 20, 0])]
    write("Prefabs/Collection/TrainPayoffFtux", parts, f"The reveal of the tutorial's engine. {MADE}")


# ---- Little layouts for tracks and stunts ----

TRACKS = "Prefabs/GridObjects/Tracks/"


def layout(name, preset, tiles, train, zoom, kind="CollectionPreset"):
    """Tiles from left to right and away from the child; an empty id is the piece that is shown."""
    anchors = [thing(f"Tile{i}", position=[x, 0, z]) for i, (x, z, _) in enumerate(tiles)]
    infos = [{"m_IsActionPiece": not piece, "m_TilePath": TRACKS + piece if piece else "", "m_TileAnchor": f"./Tile{i}"} for i, (_, _, piece) in enumerate(tiles)]
    x, z, turn = train
    return thing(name, {"type": kind, "m_PresetID": preset, "m_Tiles": infos, "m_GridObjectContainer": ".", "m_TrainAnchor": "./Train", "m_ZoomValue": zoom},
                 children=[*anchors, thing("Train", position=[x, 0, z], angles=[0, turn, 0])])


def ring(left, right, near, far, shown, gap=None):
    """A track around a rectangle."""
    tiles = [(left, near, "TopRightTurn"), (right, near, "TopLeftTurn"), (left, far, "BottomRightTurn"), (right, far, "BottomLeftTurn")]
    tiles += [(x, z, "StraightHorizontal") for x in range(left + 1, right) for z in (near, far)]
    tiles += [(x, z, "StraightVertical") for x in (left, right) for z in range(near + 1, far)]
    # The piece that is shown may cover some of the others, so it comes first.
    return [(*shown, "")] + [tile for tile in tiles if tile[:2] not in (shown, gap)]


def layouts():
    return [layout("SixTileLoop", "SIX_TILE_LOOP", ring(3, 4, 1, 3, (3, 2)), (4, 2, 180), 5.6),
            layout("EightTileLoop", "EIGHT_TILE_LOOP", ring(2, 4, 1, 3, (2, 2)), (4, 2, 180), 6.1),
            # Once round, and over the gap again.
            layout("SevenTileStraight", "SEVEN_TILE_STRAIGHT", ring(0, 6, 1, 3, (4, 3), (3, 3)), (3, 1, 90), 7.6),
            layout("FiveTileStraightJump", "FIVE_TILE_STRAIGHT_JUMP", ring(1, 6, 1, 3, (4, 3), (3, 3)), (3, 1, 90), 7.6),
            layout("StuntTile", "STUNT_TILE", [(3, 2, "")], (3, 2, 0), 7.2, "CollectionStuntPreset")]


# ---- The screen ----

def collection(heights):
    first = -512
    # So that no shelf is cut off at the edge.
    narrow = [{"m_ScreenRatio": ratio, "m_ScaleMultiplier": [scale, scale, 1], "m_PositionOffset": [10, 0, 0]} for ratio, scale in (("iPad_4_3", 0.82), ("iPhone_3_2", 0.93))]
    shelves = thing(
        "Shelves", {"type": "ScaleToDevice", "m_ScreenRatioTransforms": narrow},
        children=[
            thing("List", {"type": "ShelfScrollItemController", "m_InitialScrollData": "../Worlds", "m_ItemContainersParent": "../Places", "m_NbItemContainer": 8,
                           "m_BeginClippingPoint": "./Top", "m_EndClippingPoint": "./Bottom", "m_IsVertical": True, "m_IsLoopable": True, "m_FirstItemAtBegin": False,
                           "m_FixedPadding": 0, "m_DetectsButtonsInItemContainer": True, "m_ScrollBehaviourType": "MOMENTUM", "m_LayerMask": "GUI"},
                  children=[thing("Top", position=[0, 500, 0]), thing("Bottom", position=[0, -500, 0])]),
            thing("Places"),
            thing("Worlds", {"type": "ScrollData", "m_SortComponentList": False}, children=[entry(engine, height) for engine, height in heights.items()])])
    showcases = [*showcase("Trains", "CollectionTrainShowcase", [0, -350, 0], 0.87, m_SwipeHint="../Swipe"),
                 *showcase("Toys", "CollectionToyShowcase", [0, -384, -200], m_SwipeHint="../Swipe"),
                 *showcase("Tracks", "CollectionTrackAndStuntsShowcase", [0, 0, 0], m_SwipeHint="../Swipe", m_BuilderModeHandler="../Board", changes={
                     "./Light:Light": {"m_Softness": 0.035, "m_Mask": ["-UI", "-GUI", "-Shelves"]}, "./Smoke": {"layer": "GUI", "position": [0, 0, -300]}})]
    board = thing("Board", {"type": "CollectionBuilderModeHandler", "m_CollectionBuildeModePresets": "./Layouts", "m_ShowCaseCamera": "./Camera", "m_ShowcaseAudioListener": "./Camera/Ears"},
                  children=[thing("Camera", {"type": "Camera", "m_FieldOfView": 37, "m_Near": 0.5, "m_Far": 60, "m_Depth": 14, "m_Clear": "DEPTH",
                                             "m_Mask": ["-UI", "-GUI", "-Shelves", "-PemboNetworkHub"]}, angles=[20, 0, 0],
                                  # Close to what is shown: a tube is only heard from near by.
                                  children=[thing("Ears", {"type": "AudioListener"}, position=[0, 0, 4])]),
                            thing("Layouts", {"type": "CollectionBuilderModePresets", "m_Presets": [f"./{one['name']}" for one in layouts()]}, children=layouts())])
    root = thing(
        "Collection",
        {"type": "Collection", "m_ShelfTrayController": "./Shelves/List", "m_BackButton": "./Edge/Back", "m_Panel": "./Edge", "m_TouchblockerForScroll": "./Blocker",
         "m_PayoffSkin": "./EngineReward", "m_PayoffToysAndTracks": "./ToyReward", "m_GodLightEffect": "./GodLight", "m_WhiteScreen": "./WhiteScreen", "m_GlowHint": "./Edge/Hint"},
        {"type": "ScreenMusic", "m_Music": "RT_Main_Menu"},
        children=[
            shelves,
            thing("Touch", {"type": "BoxCollider", "m_Size": [1800, 800, 1]}, {"type": "ScrollTouchController", "m_ScrollItemController": "../Shelves/List", "m_DragDeltaTolerance": [32, 32]}, layer="GUI", position=[0, 0, -20]),
            thing("Blocker", {"type": "BoxCollider", "m_Size": [1800, 800, 1]}, {"type": "TouchBlocker"}, layer="GUI", position=[0, 0, -150], active=False),
            {**edge("Edge", first,
                    thing("Back", sprite(KEYS, "Button_Back_Up"), {"type": "BoxCollider", "m_Size": [110, 116, 1]},
                          {"type": "UIButton", "m_ButtonDownSFX": "Audio/SFX/Tap", "m_Sprite": ".", "m_TouchPriority": "INTERFACE5", "m_ButtonUpSpriteName": "Button_Back_Up",
                           "m_ButtonDownSpriteName": "Button_Back_Down", "m_ButtonDisableSpriteName": "Button_Back_Disable"}, layer="GUI", position=[72, 312, -100]),
                    # The same as around an engine's face.
                    thing("Hint", position=[72, 312, -115], active=False, children=[
                        thing("Ring", sprite(KEYS, "Call", m_Color="FFC94D"), layer="GUI", scale=[0.48, 0.48, 1])]))},
            payoff("EngineReward", "PayoffSkin"), payoff("ToyReward", "PayoffToysAndTracks"),
            thing("GodLight", layer="Shelves", children=[{**flat("Burst", "Burst", [0, 0, 0], [520, 520, 1]), "layer": "Shelves"}]),
            thing("WhiteScreen", template="Prefabs/UI/WhiteScreen", position=[0, 0, -900]),
            thing("Showcases", {"type": "ShowcaseManager", "m_CollectionDirectionalLight": "../Lamp", "m_TrainShowcase": "./Trains", "m_ToyShowcase": "./Toys",
                                "m_TrackStuntsShowcase": "./Tracks"},
                  children=[thing("Swipe", template="Prefabs/Hints/SwipeHint", position=[0, -150, -200]), *showcases, board]),
            # Level, and so far away that what is seen of the shelves' front is what is touched.
            thing("ShelfCamera", {"type": "Camera", "m_FieldOfView": 24, "m_Near": 100, "m_Far": 4000, "m_Depth": 5, "m_Background": "F6D6AA", "m_Mask": ["Shelves"]}, position=[0, 0, -1807]),
            screen_camera(),
            thing("Sun", lamp(0.5, "Shelves", softness=16), {"type": "SkyLight", "m_Sky": {"m_Intensity": 1.2}}, angles=[17, -10, 0]),
            thing("Lamp", lamp(1.2, "UI", "GUI"), angles=[38, -24, 0])])
    root["children"][3]["components"].append({"type": "UIPanel"})
    write("Scenes/Collection", {"children": [root]}, f"Everything that was won, on a shelf for each world. {MADE}", "scene")


# ---- Booklets ----

# Where both covers turn: on the spine, on top of the pages.
HINGE = [-3.15, 0, -1.23]
TITLES = "SpriteAtlases/Collection/TitlesAtlas/TitlesAtlasData"


def picture(name, material, position, size, tint=None, **more):
    return thing(name, mesh("Models/Shapes/Quad", material, tint, shadow=False), position=position, scale=size, **more)


def text(name, position, box, size, colour, content="", key=None, **more):
    """Fitted into a box."""
    return thing(name, {"type": "TextMesh", "m_Font": "Fonts/Headline", "m_FontSize": 64, "m_CharacterSize": size, "m_Colour": colour, "m_Anchor": "MIDDLE_CENTER",
                        "m_Alignment": "CENTER", **({"m_Text": content} if content else {})},
                 {"type": "BoxCollider", "m_Size": [*box, 0.1]},
                 {"type": "LocalizedText" if key else "BoundedText", "m_CharacterSizeMin": size / 6, "m_IgnoreTextColor": True, **({"m_LocalizedKey": key} if key else {})},
                 *([] if content else [{"type": "LocalizedFontText"}]),
                 position=position, **more)


def cover(model):
    return thing("Cover", mesh(f"Models/Collection/{model}", tint="E5493A"))


def page(name, model, size, is_back):
    """Rolls out of the spine, as large as the layout that stands on it."""
    height, turn = (0.01, [0, 180, 90]) if is_back else (-0.01, [0, 0, 90])
    return thing(name, position=[0, height, 0], angles=[0, 0, -90], scale=[1, 0, 1], active=False, children=[
        thing("Squares", mesh(f"Models/Collection/{model}", "Materials/Collection/Page", shadow=False),
              {"type": "ColorRampBlendHandler", "m_Renderer": ".", "m_Material": "Materials/Collection/Page"}, angles=turn, scale=size)])


def booklet():
    front, back = "./FrontHinge/Front", "./BackHinge/Back"
    pages = {"m_IpadGridLeft": (front, "TabletPage"), "m_IpadGridRight": (back, "TabletPage"), "m_IphoneGridLeft": (front, "PhonePage"), "m_IphoneGridRight": (back, "PhonePage")}
    fields = {field: f"{side}/{name}" for field, (side, name) in pages.items()} | {f"{field}ColorRampHandler": f"{side}/{name}/Squares" for field, (side, name) in pages.items()}
    band = "Materials/Collection/Band"
    # As one looks at the closed cover: x to the right, y up, before it below 0.
    face = thing("Face", position=[0, -0.26, 0], angles=[270, 0, 0], children=[
        picture("Frame", "Materials/Collection/Paper", [3.15, 1.5, -0.01], [4.9, 4.9, 1]),
        picture("Picture", "Materials/Collection/Picture", [3.15, 1.5, -0.03], [4.5, 4.5, 1]),
        picture("Band", band, [3.15, -2.2, -0.02], [6.2, 1.5, 1]),
        thing("Plate", sprite(TITLES, "CountryBanner"), position=[3.15, -2.2, -0.06], scale=0.0172),
        text("Title", [3.15, -2.2, -0.12], [4.7, 1.1], 0.13, "4A2E1F"),
        thing("Counter", {"type": "TextMesh", "m_Text": "1/3", "m_Font": "Fonts/Headline", "m_FontSize": 64, "m_CharacterSize": 0.1, "m_Colour": "FFF3DC", "m_Anchor": "MIDDLE_CENTER"},
              position=[1.1, -3.55, -0.06]),
        thing("Surprise", position=[5.35, 3.3, -0.1], angles=[0, 0, -12], children=[
            thing("Sticker", sprite(TITLES, "StickerEmpty"), scale=0.0155), text("Call", [0.95, 0.75, -0.1], [0.7, 0.9], 0.14, "FFC93C", content="!")]),
        text("GameTitle", [4.4, -3.55, -0.06], [3.2, 0.9], 0.1, "FFF3DC", key="APP_TITLE")])
    rear = thing("Rear", position=[0, 1.26, 0], angles=[90, 0, 0], children=[picture("Band", band, [3.15, 2.2, -0.02], [6.2, 1.5, 1])])
    sign = thing("SignPivot", position=[0, -0.03, -4.25], angles=[0, 90, 0], scale=0, children=[
        thing("Sign", children=[thing("Panel", {"type": "Loader", "m_AssetPathList": [
            {"key": f"BP-{key}", "AssetPath": f"Prefabs/Booklet/Titles/{key}"} for key in PANELS]}, position=[-1.1, 0, 0]),
            text("TitleInside", [-1.72, 0.14, 0], [4.6, 0.9], 0.11, "4A2E1F", angles=[90, 270, 0], active=False)])])
    template = {
        "components": [{
            "type": "Booklet", "m_BookletFrontSide": front, "m_BookletBackSide": back, "m_PayoffTouchBlocker": "./Blocker", "m_BookletBlueprintRenderer": f"{front}/Face/Picture",
            "m_BandFrontRenderer": f"{front}/Face/Band", "m_BandBackRenderer": f"{back}/Rear/Band", "m_BandCenterRenderer": f"{back}/SpineBand",
            "m_TitleBackgroundSprite": f"{front}/Face/Plate", "m_Title": f"{front}/Face/Title", "m_TitleInside": f"{back}/SignPivot/Sign/TitleInside",
            "m_Bag": f"{front}/Face/Surprise", "m_BagSticker": f"{front}/Face/Surprise/Sticker", "m_SurpriseBagText": f"{front}/Face/Surprise/Call",
            "m_GameTitle": f"{front}/Face/GameTitle", "m_LevelCounter": f"{front}/Face/Counter", "m_Sign": f"{back}/SignPivot", "m_TitlePanelPivot": f"{back}/SignPivot/Sign",
            "m_TitlePanel": f"{back}/SignPivot/Sign/Panel", **fields, "m_BuilderAnchorIpad": "./TabletLayout", "m_BuilderAnchorIphone": "./PhoneLayout",
            "m_Covers": [f"{front}/Cover", f"{back}/Cover", f"{back}/Spine"]}],
        "children": [
            thing("FrontHinge", position=HINGE, angles=[90, 0, 0], children=[thing("Front", children=[
                cover("BookletFront"), page("TabletPage", "Page9x6", 1.27, False), page("PhonePage", "Page8x5", 1.43, False), face])]),
            thing("BackHinge", position=HINGE, angles=[90, 0, 0], children=[thing("Back", children=[
                {**cover("BookletBack"), "angles": [180, 0, 0]}, thing("Spine", mesh("Models/Collection/BookletSpine", tint="E5493A"), angles=[180, 0, 0]),
                page("TabletPage", "Page9x6", 1.27, True), page("PhonePage", "Page8x5", 1.43, True), rear,
                picture("SpineBand", band, [-0.17, 0.6, 2.2], [1.5, 1.2, 1], angles=[0, 90, 0]), sign])]),
            # A little above the pages, or they would hide its water.
            thing("TabletLayout", position=[-3.06, -3.17, -6.31], angles=[270, 270, 0], scale=1.27),
            thing("PhoneLayout", position=[-3.06, -2.86, -6.23], angles=[270, 270, 0], scale=1.43),
            thing("Blocker", {"type": "BoxCollider", "m_Size": [30, 30, 1]}, {"type": "TouchBlocker"}, layer="GUI", position=[0, 0, -8], active=False)]}
    write("Prefabs/Booklet/Booklets/BaseBooklet", template, f"A booklet, closed: 6.3 wide, 8.5 long, its back at the origin and its cover towards -z. {MADE}")
    for key, colour in PANELS.items():
        write(f"Prefabs/Booklet/Titles/{key}", {"components": [mesh("Models/Collection/Sign", tint=colour)]}, f"Stands up behind the pages. {MADE}")


PANELS = {"Chuffo": "FFC93C", "Winter": "D0E8F5", "Spookie": "FF8F2E", "WaterParc": "FFE08A", "Jurasic": "B9D65A", "City": "FFC62E", "MagicalKingdom": "FFE08A", "CoasterCity": "5FD6B0"}


def pack():
    """Five booklets in a row; those that wait lie on a pile at the left."""
    anchors = [thing(f"Anchor{i}") for i in range(5)]
    starts = [thing(f"Start{i}", position=[-24, 0, -1.3 * i]) for i in range(5)]
    children, placers = [*anchors, *starts], []
    for count in range(1, 6):
        ends = [thing(f"End{count}{i}", position=[(i - (count - 1) / 2) * 7.4, 0, 0]) for i in range(count)]
        children += ends
        placers.append({"m_BookletsAnchor": [f"./Anchor{i}" for i in range(5)], "m_StartPosition": [f"./Start{i}" for i in range(5)],
                        "m_EndPosition": [f"./{end['name']}" for end in ends]})
    write("Prefabs/Booklet/BookletsPacks/BaseBookletsPack", {"components": [{"type": "BookletsPack", "m_BookletsPlacers": placers}], "children": children},
          f"All booklets of a world, side by side. {MADE}")


def booklet_payoff():
    root = thing(
        "BookletPayoff",
        {"type": "BookletPayoffView", "m_BookletContainer": "./Container", "m_InitialAnchor": "./Start", "m_ShowAnchor": "./Show", "m_EndAnchor": "./End",
         "m_StarParticles": "./Stars", "m_SonicBoom": "./SonicBoom", "m_SonicBoomSprite": "./SonicBoom/Ring", "m_FaderRenderer": "./Fader"},
        children=[
            thing("Container"), thing("Start", position=[0, -800, -300]), thing("Show", position=[0, 0, -300]), thing("End", position=[620, 700, -300]),
            thing("Stars", {"type": "ParticleSystem", "m_Shape": "Models/Particles/Star", "m_Materials": ["Materials/Toys/Plain"], "m_CastsShadow": False,
                            "m_Palette": ["FFC93C", "FFCB45", "FFF3DC"], "m_Size": [0.16, 0.34], "m_Lifetime": [0.8, 1.3], "m_Speed": [3, 5], "m_Growth": 0, "m_Emitter": "SPHERE",
                            "m_AnglesTo": [360, 360, 360], "m_SpinFrom": [-200, -200, -200], "m_SpinTo": [200, 200, 200], "m_Rate": 14, "m_IsLooping": True,
                            "m_Bursts": [{"m_Count": 26}], "m_PlaysAtOnce": False, "m_Radius": 0.8, "m_Gravity": 2, "m_Drag": 0.8, "m_IsInWorld": False},
                  layer="GUI", position=[0, 0, -150], scale=110),
            thing("SonicBoom", position=[0, 0, -140], scale=0, children=[thing("Ring", sprite(TITLES, "Ring", m_Color="FFDC7A"), layer="GUI")]),
            thing("Fader", mesh("Models/Shapes/Quad", "Materials/Collection/Dusk", shadow=False), layer="GUI", position=[0, 0, -110], scale=[1800, 800, 1]),
            thing("Lamp", lamp(1.2, "GUI"), angles=[38, -24, 0])])
    write("Scenes/BookletPayoff", {"children": [root]}, f"A booklet that can be opened from now on. {MADE}", "scene")


def materials():
    for name, shader, texture, colour, comment in (
            ("Glow", "Unlit/Glowing", "Textures/Particles/Glow", "FFDC7A", "Shines behind the bag, and behind a key that waits."),
            ("Ray", "Unlit/Glowing", "Textures/SurpriseBag/Ray", "FFE08A", "Comes out of the bag."),
            ("Burst", "Unlit/Glowing", "Textures/SurpriseBag/Burst", "FFE9A8", "Shines where a prize lands."),
            ("Ring", "Unlit/Glowing", "Textures/Particles/Ring", "FFF3DC", "Runs outwards when the bag is tapped."),
            ("Dusk", "Unlit/Transparent", "Textures/SurpriseBag/Dusk", "1C1F5C80", "Lies over the corners of the screen while a prize is shown before the shelves."),
            ("Evening", "Unlit/Transparent", None, "1C1F5C99", "Lies over the shelves, so that what is shown large stands out."),
            ("Paper", "Unlit/Transparent", None, "FFF3DC", "Around the picture on a booklet."),
            ("Picture", "Unlit/Transparent", None, "FFFFFF", "What a booklet's layout will look like. Each booklet has its own."),
            ("Band", "Unlit/Ramp", None, "FFFFFF", "Around a booklet, in the colours of its world.")):
        value = {"type": "Material", "m_Shader": shader, "m_Colours": [{"m_Name": "_Color", "m_Colour": colour}]}
        if name in ("Paper", "Band"):
            # Below the picture and the title.
            value["m_Queue"] = 2996
        if texture:
            value["m_Textures"] = [{"m_Name": "_MainTex", "m_Texture": texture}]
        write(f"Materials/Collection/{name}", value, comment, "asset")
    write("Materials/Collection/Bag", {"type": "Material", "m_Shader": "Shaders/Diffuse", "m_Textures": [
        {"m_Name": "_MainTex", "m_Texture": "Textures/SurpriseBag/texBag", "m_Scale": [0.5, 1], "m_Offset": [0.25, 0]}]}, "The cloth of the surprise bag, which its texture dyes.", "asset")
    ramp = "Textures/NewColorRamps/"
    # Pale lines: the ramp is read between its ground and its cream.
    write("Materials/Collection/Page", {"type": "Material", "m_Shader": "Toys/Ramp", "m_Textures": [
        {"m_Name": "_MainTex", "m_Texture": ramp + "Regions", "m_Scale": [0.375, 1], "m_Offset": [0.125, 0]},
        *({"m_Name": name, "m_Texture": ramp + "Ramp_Grid_Country"} for name in ("_RampTex1", "_RampTex2"))]}, "The pages of a booklet: a blue drawing with lines in the colour of its world.", "asset")


if __name__ == "__main__":
    materials()
    bag()
    write("Prefabs/Collection/TryMe", {"components": [{
        "type": "ParticleSystem", "m_Texture": "Textures/Particles/Glint", "m_Materials": ["Materials/Effects/Light"], "m_CastsShadow": False,
        "m_Palette": ["FFC93C", "FFF3DC", "FFFFFF"], "m_Size": [26, 56], "m_Lifetime": [0.6, 1.1], "m_Speed": 6, "m_Rate": 4, "m_IsLooping": True,
        "m_Colours": [[0, "000000"], [0.25, "FFFFFF"], [1, "000000"]], "m_IsInWorld": False}]}, f"Sparkles on a toy that was never touched. {MADE}")
    places()
    row()
    stage()
    reveal()
    shelves = catalogue()
    tutorial_payoff()
    collection({WORLDS[world].engine: shelf(world, *things) for world, things in shelves.items()})
    booklet()
    pack()
    booklet_payoff()
    print({world: (len(places), levels) for world, (places, levels) in shelves.items()}, sum(len(places) for places, _ in shelves.values()))
