"""Writes the templates of everything that stands on the board, from the same tables as the models.

What an item looks like is a template of its own, Prefabs/Visuals/…, which a loader brings in. The item itself nests a base, its
way of the track and its ground, and says only what sets it apart.

Run:  blender -b --python-exit-code 1 -P content/look/items.py
"""
import json
import math
import os
import re
import struct
import sys

import numpy as np

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.append(HERE)
import grounds  # noqa: E402
from parts import PALETTE  # noqa: E402
from pieces import CARGO_SIZE, PIECES, STATIONS  # noqa: E402
from stunts import PIECES as STUNTS  # noqa: E402
from templates import RESOURCES, remove_others, write  # noqa: E402
import toybox  # noqa: E402
from toys import FLYERS, MOVING, TOYS  # noqa: E402
import trains  # noqa: E402
from trains import BED, BODIES, LOADS  # noqa: E402

VISUALS, GROUNDS, BASES, ITEMS = "Prefabs/Visuals", "Prefabs/Grounds", "Prefabs/GridObjects/Bases", "Prefabs/GridObjects"
# The ground on which an item stands when it comes out of the tray.
GROUND = {item.name: toybox.WORLDS[item.world].ground for item in toybox.ITEMS}


def game(x, y, z):
    """From the scripts, where track runs along x, to the game."""
    return [round(c, 4) + 0.0 for c in (-y, z, x)]


def mesh(model, tint=None, **more):
    return {"type": "MeshRenderer", "m_Mesh": "Models/" + model, "m_Materials": ["Materials/Toys/Plain"], **({"m_Tint": tint} if tint else {}), **more}


def opening(shown):
    """The driving camera looks at its engine through this, but for the track."""
    for component in shown.get("components", []):
        if component.get("m_Materials") == ["Materials/Toys/Plain"] and not component["m_Mesh"].startswith("Models/Track/"):
            component["m_Materials"] = ["Materials/Toys/Wall"]
    for child in shown.get("children", []):
        opening(child)
    return shown


def shape(model, tint=None, children=(), components=(), **place):
    """An object that shows a model."""
    return {**place, "components": [*components, mesh(model, tint)], **({"children": list(children)} if children else {})}


def read_model(model):
    """What its file says of it, and its data."""
    with open(f"{RESOURCES}/Models/{model}.glb", "rb") as file:
        length, = struct.unpack("<12xI4x", file.read(20))
        return json.loads(file.read(length)), file.read()[8:]


def size_of(model):
    """The lowest and highest corner of a model, in the game's axes."""
    places = read_model(model)[0]["accessors"][0]
    low, high = places["min"], places["max"]
    return (-high[0], low[1], low[2]), (-low[0], high[1], high[2])


def triangles_of(model):
    """The corners of each, for each part, as they stand in the file."""
    about, data = read_model(model)

    def numbers(index, kind):
        place = about["accessors"][index]
        view = about["bufferViews"][place["bufferView"]]
        size, count = np.dtype(kind).itemsize, 3 if place["type"] == "VEC3" else 1
        return np.ndarray((place["count"], count), kind, data, view.get("byteOffset", 0) + place.get("byteOffset", 0), (view.get("byteStride", size * count), size))
    for part in about["meshes"][0]["primitives"]:
        kind = {5123: "u2", 5125: "u4"}[about["accessors"][part["indices"]]["componentType"]]
        yield numbers(part["attributes"]["POSITION"], "f4")[numbers(part["indices"], kind).reshape(-1, 3)]


def corners_of(model):
    """In the game's axes."""
    return np.concatenate([triangles.reshape(-1, 3) for triangles in triangles_of(model)]) * (-1, 1, 1)


def covers_the_track(model):
    """Whether a part of it hangs over the middle: higher than any train, and lower than the hop of one that turns round."""
    for triangles in triangles_of(model):
        low, high = triangles.min(axis=1), triangles.max(axis=1)
        if np.any((low[:, 0] <= 0) & (high[:, 0] >= 0) & (low[:, 1] > 0.9) & (low[:, 1] < 1.5)):
            return True
    return False


def look(path):
    return {"m_AssetPathList": [{"key": "Look", "AssetPath": f"{VISUALS}/{path}"}]}


# Bases.

LOADER = [{"type": "AutoLoader", "ResourceToLoad": "Look", "ForceTemplateToParentScaleAndPosition": True}, {"type": "Loader"}]


def touch(size, centre):
    return {"name": "Touch", "layer": "GridObject",
            "components": [{"type": "BoxCollider", "m_IsTrigger": True, "m_Size": size, "m_Centre": centre},
                           {"type": "GridObjectTouchHandler", "m_Collider": "."}]}


def write_bases():
    common = {"m_GridAnchor": ".", "m_ObjectAnchor": ".", "m_TouchHandler": "./Touch"}
    for name, kind, tiles in (("Piece", "GridObject", ONE), ("Row", "MultiGridObject", ROW), ("Column", "MultiGridObject", COLUMN),
                              ("Block", "MultiGridObject", BLOCK), ("Square", "MultiGridObject", SQUARE),
                              ("HoopRight", "FireHoopGridObject", RIGHT), ("HoopLeft", "FireHoopGridObject", LEFT)):
        low, high = ([pick(tile[k] for tile in tiles) for k in (0, 1)] for pick in (min, max))
        size, middle = [b - a + 0.96 for a, b in zip(low, high)], [(a + b) / 2 for a, b in zip(low, high)]
        anchors = [f"./Tile{number}" for number in range(2, len(tiles) + 1)]
        loader = {"m_VisualLoader": "./Look"} if kind == "FireHoopGridObject" else {}
        write(f"{BASES}/{name}", {
            "layer": "GridObject",
            "components": [{"type": kind, "m_GridObjectType": "STUNT", **common, **({"m_TileAnchors": anchors} if anchors else {}), **loader}],
            "children": [{"name": "Look", "layer": "GridObject", "components": LOADER},
                         touch([size[0], 0.5, size[1]], [middle[0], 0.25, middle[1]]),
                         *({"name": f"Tile{number}", "position": [x, 0, z]} for number, (x, z) in enumerate(tiles[1:], 2))]},
              f"A piece that takes {len(tiles)} tile{'s' * (len(tiles) > 1)} and has track. Items add their way and their ground.")
    for name, kind in (("Toy", "ToyGridObject"), ("FerrisWheelToy", "FerrisWheelGridObject"), ("CarouselToy", "CarouselGridObject"),
                       ("DolphinDuoToy", "DolphinDuoGridObject"), ("WitchCauldronToy", "WitchCauldronGridObject")):
        write(f"{BASES}/{name}", {
            "layer": "GridObject",
            "components": [{"type": kind, "m_GridObjectType": "TOY", "m_SnapToGrid": False, "m_GridObjectComponents": [".", "./Box/Bump"],
                            "m_GridAnchor": ".", "m_ObjectAnchor": ".", "m_TouchHandler": "./Box/Touch"},
                           {"type": "GridObjectComponent", "m_AutoLoader": "./Look"}, {"type": "RigidBody", "m_IsKinematic": True}],
            "children": [{"name": "Look", "layer": "GridObject", "angles": [0, 180, 0], "components": LOADER},
                         {"name": "Box", "children": [
                             {"name": "Solid", "layer": "ToyCollider", "components": [{"type": "BoxCollider"}]},
                             {"name": "Bump", "layer": "ToyTrigger", "components": [{"type": "BoxCollider", "m_IsTrigger": True},
                                                                                   {"type": "PhysicsComponent", "m_PhysicsPreset": "TOY", "m_Rigidbody": "/"}]},
                             touch([1.1, 1, 1.1], [0, 0, 0])]}]},
              "A toy looks at the child. Its box is as large as what can be seen; cars push it, and a finger turns it.")
    write(f"{BASES}/Trigger", {
        "layer": "TrackTrigger", "components": [{"type": "BoxCollider", "m_IsTrigger": True, "m_Size": [0.3, 0.5, 0.1], "m_Centre": [0, 0.35, 0]}, {"type": "TrackEvent"}]},
          "Notices cars that come along the track of a piece, from either side.")
    write(f"{BASES}/Wall", {
        "layer": "TrackTrigger", "components": [{"type": "BoxCollider", "m_IsTrigger": True, "m_Size": [0.5, 0.5, 0.5], "m_Centre": [0, 0.95, 0]}, {"type": "JumpTrackEvent"}]},
          "What whoever flies against falls down from. Those that drive through are lower.")
    write(f"{BASES}/HidingPlace", {"angles": [0, 180, 0], "scale": [0.4] * 3}, "Where a treasure chest fits in beside the track, and looks at the child.")
    write(f"{BASES}/Part", {"layer": "GridObject", "components": LOADER}, "A part that comes by itself, a moment later.")
    write(f"{BASES}/Machine", {
        "template": f"{BASES}/Piece", "override": {".:GridObject": {"m_OrientToTrack": True}},
        "children": [{"name": "Rails", "template": f"{BASES}/Part", "override": {".:Loader": look("Track/StraightVertical")}},
                     {"name": "Trigger", "template": f"{BASES}/Trigger"}]},
          "A piece through which the track runs straight, and which does something with the train.")


# Grounds. Tiles are columns to the right and rows away, as in the ways of the track.

ONE, LEFT, RIGHT, ROW, COLUMN = [(0, 0)], [(0, 0), (-1, 0)], [(0, 0), (1, 0)], [(0, 0), (-1, 0), (1, 0)], [(0, 0), (0, -1), (0, 1)]
BLOCK, SQUARE = [(0, 0), (-1, 0), (1, 0), (0, 1), (-1, 1), (1, 1)], [(0, 0), (1, 0), (0, 1), (1, 1)]
FIELDS = {"Row": ROW, "Column": COLUMN, "Block": BLOCK, "Square": SQUARE, "HoopRight": RIGHT, "HoopLeft": LEFT}

WEATHER = {"WhiteSnow": "SNOW", "Wasteland": "WASTELAND", "Lava": "LAVA", "DeadLeaves": "DEAD_LEAVES", "GreenSwamp": "GREEN_SWAMP", "BeachWater": "BEACH_WATER",
           "FantasyGrass": "FANTASY", "ConfettiAsphalt": "CONFETTI", "Boardwalk": "COASTER"}


def enum(name):
    """ShortGreenGrass is SHORT_GREEN_GRASS in the code."""
    return re.sub(r"(?<=[a-z])(?=[A-Z0-9])", "_", name).upper()


def write_grounds():
    # So flat that whatever stands on the tile is touched first.
    write(f"{BASES}/GroundTouch", touch([0.98, 0.04, 0.98], [0, -0.02, 0]), "By this a finger takes a painted tile away again.")
    write(f"{BASES}/Ground", {
        "layer": "Terrain",
        "components": [{"type": "BoxCollider", "m_Size": [1, 0.16, 1], "m_Centre": [0, -0.08, 0]},
                       {"type": "TerrainComponent", "m_ObjectAnchor": "./Anchor", "m_Collider": ".", "m_TerrainVisualAnchor": "./Visual",
                        "m_AutoLoader": "./Visual/Look"}],
        "children": [{"name": "Visual", "layer": "Terrain", "children": [{"name": "Look", "layer": "Terrain", "components": LOADER}]}, {"name": "Anchor"}]},
          "The ground of one tile: a solid square, and what it looks like.")
    for name, (colour, _, shine) in grounds.TERRAINS.items():
        waves = [shape(f"Terrain/{name}Shine", name="Shine", components=[{"type": "Breathing"}])] if shine else []
        write(f"{VISUALS}/Terrain/{name}", shape("Terrain/" + name, PALETTE[colour], waves, [{"type": "TileShade"}]))
        override = {".:TerrainComponent": {"m_TerrainType": enum(name)}, "./Visual/Look:Loader": look("Terrain/" + name)}
        if shine:
            # Toys swim.
            override["./Anchor"] = {"position": [0, grounds.LOW, 0]}
        ground = {"template": f"{BASES}/Ground", "name": "Ground", "override": override}
        if name in WEATHER:
            override[".:TerrainComponent"]["m_WeatherComponent"] = "./Weather"
            # Under a piece that is lifted, a little of it falls.
            override[".:TerrainComponent"]["m_ParticleSystemOnDrag"] = "./Crumbs"
            ground["children"] = [{"name": "Weather", "template": f"{BASES}/Weather", "override": {".:WeatherComponent": {"m_WeatherType": WEATHER[name]}}},
                                  {"name": "Crumbs", "template": f"Prefabs/GridPainter/{name}Particles",
                                   "override": {".:ParticleSystem": {"m_Radius": 0.6, "m_Lifetime": [0.6, 0.9], "m_Speed": [0.4, 0.9]}}}]
        write(f"{GROUNDS}/{name}", ground)
        write(f"{ITEMS}/Terrain/{name}", {
            "layer": "Terrain", "components": [{"type": "GridObject", "m_GridObjectType": "TERRAIN", "m_GridAnchor": ".", "m_ObjectAnchor": ".", "m_TerrainComponent": "./Ground",
                                                "m_TouchHandler": "./Touch"}],
            "children": [{"name": "Ground", "template": f"{GROUNDS}/{name}"}, {"name": "Touch", "template": f"{BASES}/GroundTouch"}]})
    write(f"{BASES}/Weather", {
        "position": [0, 3, 0],
        "components": [{"type": "WeatherComponent", "m_ParticleEmitterMesh": "."}, {"type": "MeshRenderer", "m_Mesh": "Models/Particles/Sky"}]},
          "Snow, leaves or confetti fall on this tile from here; the square itself is never seen.")


NEEDED = set()


def ground_of(field, name):
    """One tile, or several under one piece; those are written when the first piece needs them."""
    if field in FIELDS:
        NEEDED.add((field, name))
        return {"name": "Ground", "template": f"{GROUNDS}/{field}/{name}"}
    return {"name": "Ground", "template": f"{GROUNDS}/{name}"}


def write_fields():
    for field, name in sorted(NEEDED):
        tiles = FIELDS[field]
        write(f"{GROUNDS}/{field}/{name}", {
            "layer": "Terrain",
            "components": [{"type": "MultiTerrainComponent", "m_TerrainType": enum(name), "m_ObjectAnchor": "./Ground1/Anchor",
                            "m_TerrainComponents": [f"./Ground{number}" for number in range(1, len(tiles) + 1)]}],
            "children": [{"name": f"Ground{number}", "template": f"{GROUNDS}/{name}", "position": [x, 0, z]} for number, (x, z) in enumerate(tiles, 1)]})


# Toys.

def write_toys():
    kinds = {"FerrisWheel": "FerrisWheelToy", "Carousel": "CarouselToy", "DolphinDuo": "DolphinDuoToy", "WitchCauldron": "WitchCauldronToy"}
    for name, build in TOYS.items():
        low, high = size_of("Toys/" + name)
        for part, _, at in MOVING.get(name, []):
            for corner in size_of(f"Toys/{name}{part}"):
                corner = [a + b for a, b in zip(corner, game(*at))]
                low, high = [min(a, b) for a, b in zip(low, corner)], [max(a, b) for a, b in zip(high, corner)]
        write(f"{VISUALS}/Toys/{name}", toy_visual(name))
        wide, deep = [min(2 * max(-low[k], high[k]), 0.9) for k in (0, 2)]
        is_sideways, tall = hasattr(build, "is_sideways"), high[1]
        if is_sideways:
            wide, deep = deep, wide
        override = {"./Look:Loader": look("Toys/" + name), "./Box": {"scale": [round(wide, 2), round(tall, 2), round(deep, 2)], "position": [0, round(tall / 2, 3), 0]}}
        if is_sideways:
            override["./Look"] = {"angles": [0, 90, 0]}
        item = {"template": f"{BASES}/{kinds.get(name, 'Toy')}", "name": name, "override": override}
        if name == "WitchCauldron":
            item["children"] = [{"name": "Bubbles", "template": "Prefabs/VFX/Piece/CauldronBubbles", "position": [0, 0.5, 0]}]
            override[".:WitchCauldronGridObject"] = {"m_ParticlesSystems": ["./Bubbles"]}
        write(f"{ITEMS}/Toys/{name}", item)


def toy_visual(name):
    base = shape("Toys/" + name)
    moving = [(part, game(*at)) for part, _, at in MOVING.get(name, [])]
    if name == "FerrisWheel":
        carts = [(number, at) for number, (part, at) in enumerate((one for one in moving if one[0] == "Cart"), 1)]
        hub = moving[0][1]
        colours = ("lemon", "mint", "candy", "glass", "pumpkin", "cherry")
        base["components"].insert(0, {"type": "FerrisWheel", "m_WheelPivot": "./Wheel", "m_Carts": [f"./Cart{n}" for n, _ in carts],
                                      "m_CartPivots": [f"./Wheel/Pivot{n}" for n, _ in carts]})
        base["children"] = [shape("Toys/FerrisWheelWheel", name="Wheel", position=hub, children=[
            {"name": f"Pivot{n}", "position": [round(a - b, 4) + 0.0 for a, b in zip(at, hub)]} for n, at in carts])]
        base["children"] += [shape("Toys/FerrisWheelCart", PALETTE[colours[n - 1]], name=f"Cart{n}", position=at) for n, at in carts]
    elif name == "Carousel":
        base["components"].insert(0, {"type": "Carousel", "m_CarouselPivot": "./Top"})
        base["children"] = [shape("Toys/CarouselTop", name="Top")]
    elif name == "DolphinDuo":
        base["components"].insert(0, {"type": "DolphinDuo", "m_Dolphins": ["./Dolphin1", "./Dolphin2"]})
        base["children"] = [shape("Toys/DolphinDuoDolphin", name=f"Dolphin{number}", position=at) for number, (_, at) in enumerate(moving, 1)]
    elif name == "WitchCauldron":
        base["children"] = [shape("Toys/WitchCauldronBubbles", name="Bubbles", components=[{"type": "SinScaleSelf", "m_Speed": 4, "m_MinScale": 0.8}])]
    elif name == "Factory":
        base["components"].insert(0, {"type": "PlayOnAwakeParticlesComponent", "m_ParticlesSystems": ["./Smoke"]})
        base["children"] = [{"name": "Smoke", "template": "Prefabs/VFX/Piece/ChimneySmoke", "position": game(-0.28, -0.22, 0.98),
                             "override": {".:ParticleSystem": {"m_PlaysAtOnce": False}}}]
    return opening(base)


def write_flyers():
    """What flies over the board looks ahead."""
    for name in FLYERS:
        parts = [{**shape(f"AerialObjects/{name}{part}", name=part, position=game(*at)),
                  "components": [{"type": "RotateSelf", "m_Speed": 900, "m_LocalRotationAxis": [0, 0, 1]}, mesh(f"AerialObjects/{name}{part}")]}
                 for part, _, at in MOVING.get(name, [])]
        write(f"{VISUALS}/AerialObjects/{name}", shape("AerialObjects/" + name, children=parts))


# Plain track, and what it runs straight through.

def way(name, template=None, loader="../Look"):
    """How trains drive over an item. Blueprints know pieces by its name."""
    return {"name": name, "template": f"Prefabs/Track/{template or name}", "override": {".:TrackPieceComponent": {"m_AutoLoader": loader}}}


def item(name, ground, base="Piece", tray="Stunts", components=(), children=(), parts=(), high=None, own_way=None, seen=None, turned=(), trigger=None, solid=False, **changes):
    """`parts`: what else belongs to it, besides its way; `seen`: what it looks like, when it is not its own visual."""
    components, children, parts = [[*own, *more] for own, more in zip((components, children, parts), heard(name))]
    if solid:
        components.append({"type": "JumpCollider", "m_JumpTrackEvent": "./Wall"})
        children.append({"name": "Wall", "template": f"{BASES}/Wall"})
        parts.append(".:JumpCollider")
    override = {f".:{KINDS.get(base, 'MultiGridObject')}": {"m_GridObjectComponents": [f"./{name}", *parts], "m_TerrainComponent": "./Ground", **changes},
                "./Look:Loader": look(("Track/" if tray == "Tracks" else "") + (seen or name))}
    override |= {f"./{part}": {"angles": [0, 90, 0]} for part in turned}
    if trigger:
        override["./Trigger:BoxCollider"] = {"m_Size": [0.3, 0.5, trigger]}
    if high and high > 0.55:
        override["./Touch:BoxCollider"] = {"m_Size": [*high_box(base, high)], "m_Centre": [*high_middle(base, high)]}
    if name in HIDING:
        override[f".:{KINDS.get(base, 'MultiGridObject')}"]["m_TreasureAnchorComponent"] = "."
        anchors, places = hiding(name, base, high)
        components, children = [*components, anchors], [*children, *places]
    write(f"{ITEMS}/{tray}/{name}", {
        "template": f"{BASES}/{base}", "name": name, **({"components": list(components)} if components else {}),
        "children": [own_way or way(name), ground_of(base, ground), *children], "override": override})


# What is heard of a piece while a train drives through: a moment of it, or all the way from one end to the other.
MOMENTS = {"Tunnel": ("GrassHillTunnelVertical", "HollowLogTunnelVertical", "IglooTunnelVertical", "TriceratopsSkullTunnelVertical",
                      "MerrowbyStationRoofTunnelVertical", "EnchantedForestVertical", "FunHouse"),
           "Bridge": ("CrudeStoneBridgeVertical", "GreenSuspensionBridgeVertical", "IceBridgeVertical", "TrollBridgeVertical",
                      "WoodenBridgeVertical", "RollingBridge")}
RIDES = {"Cave": ("SpookyMansion",),
         "Coaster": ("BalloonBridge", "ClassicCoaster2", "ClassicCoaster3", "FloatingIslands", "GrassMountain", "IceMountain", "MedievalCastle",
                     "RollerCoaster1", "RollerCoaster2", "SkyscraperDropRail", "StandardWhirlRail", "Volcano"),
         "WaterGrind": ("GiantGeyserFalls",)}


def heard(name):
    """The component, what it listens with, and its own address."""
    for sound, names in MOMENTS.items():
        if name in names:
            clips = [f"Audio/SFX/QVBX_Nav_{sound}{number}" for number in ("", "_2", "_3")]
            return ([{"type": "SFXComponent", "m_OnlyTriggerInFirstPerson": False, "m_Trigger": "./Ear", "m_OnTriggerClips": clips}],
                    [{"name": "Ear", "template": f"{BASES}/Trigger"}], [".:SFXComponent"])
    for sound, names in RIDES.items():
        if name in names:
            ears = [{"name": f"Ear{way_in}{number}", "template": "Prefabs/Track/Zone", "angles": [0, yaw + turn, 0],
                     "position": [round(x - 0.3 * math.sin(math.radians(yaw)), 3), 0.35, round(z - 0.3 * math.cos(math.radians(yaw)), 3)]}
                    for number, (x, z, yaw) in enumerate(ends_of(name), 1) for way_in, turn in (("In", 180), ("Out", 0))]
            lists = {field: [f"./{ear['name']}" for ear in ears if way_in in ear["name"]] for field, way_in in (("m_StartTrigger", "In"), ("m_EndTrigger", "Out"))}
            clips = {f"m_{part}Clip": f"Audio/SFX/QVBX_Nav_{sound}_{end}" for part, end in (("Begin", "START"), ("Loop", "LOOP"), ("End", "END"))}
            return [{"type": "LoopingSFXComponent", "m_OnlyTriggerInFirstPerson": False, **lists, **clips}], ears, [".:LoopingSFXComponent"]
    return [], [], []


KINDS = {"Piece": "GridObject", "Machine": "GridObject", "HoopLeft": "FireHoopGridObject", "HoopRight": "FireHoopGridObject"}


# Where the chest of the treasure hunt finds room: in the near left corner of the first tile, and in the far right one of the second.
# A test says when something stands there.
HIDING = {name: [(0, 0), (0, 0)] for name in (
    "StraightHorizontal", "StraightVertical", "Cross", "CurvedCrossing", "BottomRightTurn", "TopLeftTurn", "TopLeftBottomRightTurn", "TopLeftBottomRightHorizontal",
    "TopRightBottomLeftVertical", "TopTShapeHorizontal", "BottomTShapeHorizontal", "LeftTShapeVertical", "RightTShapeVertical", "NightTimeSwitchVertical",
    "EngineWashVertical", "PaintWorkshopVertical", "IceWallVertical", "WaterBalloonsVertical")}
HIDING |= {name: [(-1, 0), (1, 0)] for name in (
    "BalloonBridge", "DinoSpineRail", "RollerCoaster1", "SkyscraperDropRail", "SpookyMansion", "StandardMRail", "StandardSpinRail", "WhirlpoolTube")}
HIDING |= {name: [(-1, 0), (1, 1)] for name in (
    "ClassicCoaster2", "ClassicCoaster3", "GiantGeyserFalls", "GrassMountain", "IceMountain", "RollerCoaster2", "StandardWhirlRail", "Volcano")}
HIDING |= {"TopRightTurn": [(0, 0), None], "BottomLeftTurn": [None, (0, 0)], "StandardRampLeft": [None, (0, 0)], "StandardRampBottom": [None, (0, 0)],
           "StandardRampRight": [(0, 0), None], "StandardRampTop": [(0, 0), None], "StandardLoopVertical": [(0, -1), (0, 1)], "FireHoopJumpLeft": [(-1, 0), (0, 0)],
           "FireHoopJumpRight": [(0, 0), (1, 0)]}
# Nobody sees a chest through these.
MASSIVE = ("GiantGeyserFalls", "GrassMountain", "IceMountain", "SkyscraperDropRail", "SpookyMansion", "Volcano")


def hiding(name, base, high):
    """What knows the places, and the places."""
    near, far = HIDING[name]
    places = [(place, (tile[0] + corner, 0, tile[1] + corner)) for place, tile, corner in (("Near", near, -0.37), ("Far", far, 0.37)) if tile]
    body = []
    if name in MASSIVE:
        width, height, depth = high_box(base, high)
        body = [{"name": "Body", "layer": "Treasure",
                 "components": [{"type": "BoxCollider", "enabled": False, "m_IsTrigger": True, "m_Size": [round(width - 0.6, 2), height, round(depth - 0.6, 2)],
                                 "m_Centre": [*high_middle(base, high)]}]}]
    blockers = {"m_TreasureBlockers": ["./Body"]} if body else {}
    return ({"type": "TreasureAnchorComponent", "m_TreasureAnchors": [{"m_Anchor": f"./{place}", **blockers} for place, _ in places]},
            [*({"name": place, "template": f"{BASES}/HidingPlace", "position": [round(c, 2) for c in at]} for place, at in places), *body])


def extent(base):
    tiles = FIELDS.get(base, ONE)
    return [(min(tile[k] for tile in tiles), max(tile[k] for tile in tiles)) for k in (0, 1)]


def high_box(base, high):
    (left, right), (near, far) = extent(base)
    return round(right - left + 0.96, 2), round(high, 2), round(far - near + 0.96, 2)


def high_middle(base, high):
    (left, right), (near, far) = extent(base)
    return (left + right) / 2, round(high / 2, 3), (near + far) / 2


# What plain track lies on where the ground is no firm one; elsewhere there is nothing below the ties.
BEDS = {"Pier": ("Water", "BeachWater", "MagicalWater", "GreenSwamp"), "Stones": ("Lava",), "Drifts": ("WhiteSnow",)}


def write_beds():
    swaps = [{"m_TerrainKey": ground, "m_LoaderKey": next((bed for bed, its in BEDS.items() if ground in its), "Plain")} for ground in grounds.TERRAINS]
    write(f"{BASES}/Bed", {"layer": "GridObject", "components": [{"type": "TerrainMeshHandler", "m_MeshLoader": ".", "m_MeshSwaps": swaps}, {"type": "Loader"}]},
          "What track lies on: planks over water, stones in lava.")
    write(f"{VISUALS}/Track/Plain", {"name": "Plain"}, "Firm ground carries track by itself.")
    for bed in BEDS:
        for form in ("Straight", "Turn", "Junction"):
            write(f"{VISUALS}/Track/{bed}{form}", shape(f"Track/{bed}{form}"))


def bed_of(name):
    build, _, quarters = STUNTS.get(name, (None, None, 0))
    form = {"straight": "Straight", "turn": "Turn"}.get(build and build.__name__, "Junction")
    paths = [{"key": bed, "AssetPath": f"{VISUALS}/Track/{bed}{form}"} for bed in BEDS] + [{"key": "Plain", "AssetPath": f"{VISUALS}/Track/Plain"}]
    return {"name": "Bed", "template": f"{BASES}/Bed", **({"angles": [0, -90 * quarters, 0]} if quarters else {}), "override": {".:Loader": {"m_AssetPathList": paths}}}


def write_track():
    write_beds()
    for name in toybox.names("track"):
        write(f"{VISUALS}/Track/{name}", shape("Track/" + name))
        item(name, "ShortGreenGrass", tray="Tracks", children=[bed_of(name)], parts=["./Bed"], m_GridObjectType="TRACK")


# What a part does all the time, or when a train comes: turns a second around each axis of the game.
SPINNING = {("WindmillVertical", "Sails"): [0, 0, 24], ("EnchantedForestVertical", "Fireflies"): [0, 30, 0], ("BakeryVertical", "Cupcake"): [0, 24, 0]}
BOOSTER = ("StandardBoostVertical", "PhoneBoothBoosterVertical", "WarpspaceGateBoosterVertical", "ElectricLauncherBoosterVertical")

# Whoever lives on a piece answers a train: what moves, and how, as times and values.
HOP, SHAKE = [[0, 0], [0.16, 0.13], [0.32, 0], [0.45, 0.07], [0.58, 0]], [[0, 0], [0.15, 12], [0.4, -12], [0.65, 8], [0.9, 0]]
ANSWERS = {
    "FoundryVertical": [("Ladle", "angles.z", [[0, 0], [0.35, 48], [0.9, 48], [1.3, 0]])],
    "GrassHillTunnelVertical": [("Sheep", "position.y", HOP), ("Sheep", "angles.y", [[0, 0], [0.3, 20], [0.6, -15], [0.9, 0]])],
    "IceWorkshopVertical": [("Saw", "angles.x", [[0, 0], [1.4, 1080]])],
    "IglooTunnelVertical": [("Penguin", "angles.z", SHAKE), ("Penguin", "position.y", HOP)],
    "TimberLogsVertical": [("Claw", "angles.z", [[0, 0], [0.4, 28], [0.9, -18], [1.3, 0]])],
    "IceCreamStandVertical": [("Scoops", "angles.x", SHAKE), ("Scoops", "scale.y", [[0, 1], [0.15, 0.8], [0.35, 1.15], [0.6, 1]])],
    "PostOfficeVertical": [("Flap", "angles.z", [[0, 0], [0.3, -75], [0.9, -75], [1.2, 0]])],
    "RollingBridge": [("Arms", "angles.x", [[0, 0], [0.5, 0], [1.1, 40], [1.7, 0]])],
    "TrollBridgeVertical": [("Troll", "position.y", [[0, 0], [0.25, 0.11], [1.0, 0.08], [1.35, 0]]), ("Troll", "angles.z", SHAKE)],
    "BakeryVertical": [("Cupcake", "scale.y", [[0, 1], [0.15, 0.75], [0.35, 1.2], [0.6, 1]])],
    "FunHouse": [(f"Eye{number}", "angles.x", [[0, 0], [0.9, 360]]) for number in range(1, 5)],
    "PaintWorkshopVertical": [(f"Bucket{number}", "angles.x", [[0, 0], [0.15, 110], [1.2, 110], [1.7, 0]]) for number in range(1, 4)],
    "PhoneBoothBoosterVertical": [("Door1", "angles.y", [[0, 0], [0.2, -70], [0.9, -70], [1.3, 0]]), ("Door2", "angles.y", [[0, 0], [0.2, 70], [0.9, 70], [1.3, 0]])],
}


def parts_of(name, flying):
    """Each moving part of a piece with the name of its object and its model; alike ones are numbered."""
    parts = [part for part in PIECES[name].parts if (part.moves == "flies") == flying]
    looks, counts = {}, {}
    for part in PIECES[name].parts:
        kinds = looks.setdefault(part.name, [])
        if part.look not in kinds:
            kinds.append(part.look)
    for part in parts:
        counts[part.name] = counts.get(part.name, 0) + 1
        which = looks[part.name].index(part.look) + 1
        is_one = sum(other.name == part.name for other in parts) == 1
        yield part, part.name + ("" if is_one else str(counts[part.name])), f"Pieces/{name}{part.name}{which if which > 1 else ''}"


def held(piece, part, label, model, components=()):
    """It moves about its own place: an object stands there, and a model hangs in it."""
    place = {"position": game(*part.at), **({"angles": [0, -part.turn, 0]} if part.turn else {})}
    if label in {answer[0] for answer in ANSWERS.get(piece, [])}:
        return {"name": label + "Place", **place, "children": [shape(model, name=label, components=components)]}
    return shape(model, name=label, components=components, **place)


def piece_visual(name):
    base, children, components = shape("Pieces/" + name), [], []
    held_parts = list(parts_of(name, False))
    turning = []
    for part, label, model in held_parts:
        if part.name == "Arrows":
            continue
        own = []
        if name in BOOSTER and part.name not in ("Door",):
            own = [{"type": "RotatingVisualElement", "m_VisualTransform": ".", "m_RotationValue": [0, 360, 0], "m_RotationDuration": 0.7}]
            turning.append("./" + label)
        elif name == "EngineWashVertical":
            own = [{"type": "RotateSelf", "m_Speed": 300, "m_LocalRotationAxis": [0, 1, 0], "m_Rotate": False}]
        elif (name, part.name) in SPINNING:
            speed = SPINNING[name, part.name]
            own = [{"type": "RotateSelf", "m_Speed": max(speed), "m_LocalRotationAxis": [round(s / max(speed)) for s in speed]}]
        children.append(held(name, part, label, model, own))
    if name in BOOSTER:
        children.append(shape(f"Pieces/{name}Arrows", name="Arrows"))
        components += [{"type": "SpeedBoosterVisualContainer", "m_DirectedVisualElement": ".", "m_RotatingVisualElements": turning},
                       {"type": "DirectedVisuals", "m_VisualContainer": "./Arrows", "m_DirectionTransform": "./Arrows"}]
    if name == "NightTimeSwitchVertical":
        # By day its parts are turned by 90 degrees.
        components = [{"type": "NightTimeSwitch", "m_Side": "./Sky/Side", "m_Screw": "./Sky/Screw", "m_Switch": "./Sky/Switch"}]
        turned = [{**one, "position": [one["position"][2], one["position"][1], -one["position"][0]], "angles": [0, 90, 0]} for one in children]
        children = [{"name": "Sky", "angles": [0, -90, 0], "children": turned}, shape("Track/StraightVertical", name="Rails")]
    if name not in (*WALLS, *STATIONS, *BOOSTER, *ANSWERS, "NightTimeSwitchVertical"):
        children.append(shape("Track/StraightVertical", name="Rails"))
    if name in ANSWERS:
        components += [{"type": "Animator", "m_Controller": "Animations/Answers"},
                       {"type": "PemboAnimator", "m_PlayAutomatically": False, "m_DefaultAnimations": [f"Animations/{name}"]}]
        write(f"Animations/{name}", {"type": "AnimationClip", "m_Curves": [
            {"m_Object": path_to(children, label), "m_Value": value, "m_Curve": {"m_Keys": keys}} for label, value, keys in ANSWERS[name]]}, kind="clip")
    return opening({**base, "components": components + base["components"], **({"children": children} if children else {})})


def path_to(children, label):
    return next(f"{child['name']}/{label}" if child["name"] == label + "Place" else label for child in children if child["name"] in (label, label + "Place"))


# Crash walls: class, kind, what covers the train, what bursts, how that sounds, what stays with the train.
WALLS = {
    "EngineWashVertical": ("CrashWallEnginWash", "ENGINE_WASH", None, "Foam", "Wash", ["CLEAN_SPARKLES"]),
    "PaintWorkshopVertical": ("AnimatedCrashWall", "PAINT_WORKSHOP", "Paint", "Paint", "Paint", []),
    "IceWallVertical": ("CrashWallIceWall", "ICEWALL", "Snow", "Ice", "IceWall", []),
    "WindmillVertical": ("CrashWall", "WINDMILL", "Flour", "Flour", "Flour", []),
    "PrehistoricRhinoVertical": ("CrashWall", "PREHISTORIC_RHINO", None, "Blocks", "Rhino", []),
    "WaterBalloonsVertical": ("CrashWall", "WATER_BALLOONS", "Drops", "Drops", None, []),
    "PileOfDeadLeavesVertical": ("CrashWall", "PILE_OF_DEAD_LEAVES", None, "Leaves", "Leaves", []),
    "DeliveryBoxesVertical": ("CrashWall", "DELIVERY_BOXES", None, "Parcels", "Boxes", []),
    "MagicToadstoolVertical": ("CrashWall", "MAGICAL_TOADSTOOL", "Spores", "Spores", "Mushroom", []),
}


def flying(name):
    """What bursts apart: each bit flies ahead of the train and along its own up axis, so those at the sides lean outwards."""
    bits = []
    for part, label, model in parts_of(name, True):
        at = game(*part.at)
        lean = 0 if abs(at[0]) < 0.05 else -math.copysign(40, at[0])
        inner = opening(shape(model, name="Model", **({"angles": [0, round(-part.turn, 1), 0]} if part.turn else {})))
        bits.append({"name": label, "position": at, **({"angles": [0, 0, lean]} if lean else {}),
                     "components": [{"type": "CrashWallObject", "InitialPos": at, "m_MinFoword": 1.5, "m_MaxFoword": 2.5, "m_MaxUp": 0.9}],
                     "children": [{"name": "Upright", "angles": [0, 0, -lean], "children": [inner]} if lean else inner]})
    return bits


# Where a part stands out at the top.
HIGHER = {"NightTimeSwitchVertical": 1.6}
# What notices trains on a plain straight, in the zone "./Trigger". The component of a new stunt comes here.
NOTICING = {
    "NightTimeSwitchVertical": {"type": "NightTimeSwitchComponent", "m_Trigger": "./Trigger", "m_TrackPieceComponent": "./NightTimeSwitchVertical"},
}


def write_pieces():
    answers = []
    for name in PIECES:
        if name == "Bumper":
            continue
        write(f"{VISUALS}/{name}", piece_visual(name))
        if name in ANSWERS:
            answers.append({"m_Clip": f"Animations/{name}"})
        more = {"ground": GROUND[name], "high": HIGHER.get(name, size_of("Pieces/" + name)[1][1]), "base": "Machine"}
        if covers_the_track("Pieces/" + name):
            more["solid"] = True
        straight = way(name, "StraightVertical", "../Rails")
        own = {"m_AutoLoader": "./Look", "m_TrackEvent": "./Trigger"}
        if name in WALLS:
            write_wall(name, straight, own, more)
        elif name in STATIONS:
            write_station(name, straight, own, more)
        elif name in BOOSTER:
            write_booster(name, straight, own, more)
        elif name in ANSWERS:
            item(name, own_way=straight, parts=["."], components=[{"type": "GreetingComponent", **own}], **more)
        else:
            more["base"] = "Piece"
            if name == "RainbowBridgeVertical":
                markers = [*(f"./Note{number}:TrackAttachedEvent" for number in range(1, 6)), "./Choice:TrackAttachedEventAlternator"]
                more["children"] = [{"name": "Notes", "template": f"{BASES}/Notes", "override": {marker: {"m_TrackPath": f"/{name}/Track"} for marker in markers}}]
            if name in NOTICING:
                more |= {"parts": ["."], "components": [NOTICING[name]], "children": [{"name": "Trigger", "template": f"{BASES}/Trigger"}]}
            item(name, own_way=way(name, "StraightVertical"), m_OrientToTrack=True, **more)
    write("Animations/Answers", {"type": "AnimationController", "m_Layers": [{"m_States": [{"m_Name": "Rest"}, *answers]}]},
          "How pieces answer a train; each plays its own clip.", "asset")


def write_notes():
    """Each car that crosses the rainbow plays the next note of five: it hears one marker, and another one chooses the next."""
    notes = [{"name": f"Note{number}", "components": [
        {"type": "TrackAttachedEvent", "m_RatioOnPath": 0.8, "m_IsEventActiveOnRaceStart": number == 1, "m_TrackAttachedEventComponents": ["."]},
        {"type": "TrackClatter", "m_Sound": f"QVBX_Nav_Rainbow_{number}"}]} for number in range(1, 6)]
    choice = {"name": "Choice", "components": [{"type": "TrackAttachedEventAlternator", "m_RatioOnPath": 0.2,
                                                "m_TrackAttachedEvents": [f"../Note{number}" for number in range(1, 6)]}]}
    write(f"{BASES}/Notes", {"children": [*notes, choice]}, "Each car that crosses the rainbow plays the next note of five.")


def write_wall(name, straight, own, more):
    kind, wall, decal, burst, sound, effects = WALLS[name]
    bits = flying(name)
    reach = max(abs(bit["position"][2]) for bit in bits) + 0.12
    write(f"{VISUALS}/Flying/{name}", {"children": bits}, "Bursts apart when a train comes through.")
    wall = {"type": kind, "m_CrashWallType": wall, **own, "m_ResetDelay": 2, "m_Track": f"./{name}/Track",
            "m_CrashObjects": [f"./Bits/{bit['name']}" for bit in bits], "m_CrashParticles": [{"m_ParticlesContainer": "./Burst", "m_Particles": "./Burst"}]}
    if sound:
        wall["m_Sound"] = "QVBX_Drive_" + sound
    if decal:
        wall["m_TextureOnTrain"] = "Textures/Decals/" + decal
    if effects:
        wall["m_TrainVFXs"] = effects
    if kind == "CrashWallEnginWash":
        wall["m_AutoLoaderAnimation"] = "./Look"
    frozen = []
    if kind == "CrashWallIceWall":
        # What holds the blocks together while they stand.
        wall["m_IceWallVisual"] = "./Ice"
        frozen = [{"name": "Ice", "position": [0, 0.46, 0],
                   "children": [shape("Pieces/IceWallVerticalBlock2", name="Model", scale=[3, 3.9, 0.55])]}]
    # Noses reach the trigger a little before they reach the first thing on the rails.
    item(name, own_way=straight, parts=["."], components=[wall], trigger=round(2 * reach + 0.2, 2), children=[
        *frozen, {"name": "Bits", "template": f"{VISUALS}/Flying/{name}"}, {"name": "Burst", "template": f"Prefabs/VFX/Piece/{burst}", "position": [0, 0.45, 0]}], **more)


def write_station(name, straight, own, more):
    at, loads, sound = STATIONS[name]
    x, y, z = game(*at)
    station = {"type": "AnimatedStation" if name in ANSWERS else "BaseStation", **own, "m_StationCraftLoader": "./Cargo",
               "m_Wagons": {enum(load): 1 for load in loads}, "m_OnWagonCreationParticles": ["./Burst"], **({"m_Sound": "QVBX_Drive_" + sound} if sound else {})}
    cargo = {"name": "Cargo", "template": f"{BASES}/Cargo", "position": [x, round(y - BED * CARGO_SIZE, 4), z]}
    item(name, own_way=straight, parts=["."], components=[station],
         children=[cargo, {"name": "Burst", "template": "Prefabs/VFX/Piece/NewWagon", "position": [0, 0.4, 0]}], **more)


def write_booster(name, straight, own, more):
    kind, effect = {"StandardBoostVertical": ("SpeedBooster", "BOOST"), "ElectricLauncherBoosterVertical": ("SpeedBooster", "LIGHTNING"),
                    "PhoneBoothBoosterVertical": ("PhoneBooster", "BOOST"), "WarpspaceGateBoosterVertical": ("WarpspaceGateBooster", "WARPSPACE_TRAILS")}[name]
    components, children, parts = [{"type": kind, **own, "m_TrainVFX": effect}], [], ["."]
    if kind == "PhoneBooster":
        components[0]["m_TransformationParticles"] = "./Burst"
        components.append({"type": "GreetingComponent", "m_AutoLoader": "./Look", "m_TrackEvent": "./Doorbell"})
        parts.append(".:GreetingComponent")
        children = [{"name": "Doorbell", "template": f"{BASES}/Trigger"},
                    {"name": "Burst", "template": "Prefabs/VFX/Piece/Transformation", "position": [0, 0.5, 0]}]
    elif kind == "WarpspaceGateBooster":
        # The train is hidden between the gates, whichever way it comes.
        components = [{"type": kind, "m_AutoLoader": "./Look", "m_TrainVFX": effect, "m_StartEvents": ["./Gates/In1", "./Gates/In2"],
                       "m_EndEvents": ["./Gates/Out1", "./Gates/Out2"], "m_StartGateParticles": ["./Gates/Near", "./Gates/Far"],
                       "m_EndGateParticles": ["./Gates/Far", "./Gates/Near"]}]
        children = [{"name": "Gates", "template": f"{BASES}/Gates"}]
        write(f"{BASES}/Gates", {"children": [
            *({"name": label, "template": "Prefabs/Track/Zone", "position": [0, 0.35, z], **({"angles": [0, 180, 0]} if is_turned else {})}
              for label, z, is_turned in (("In1", 0.04, False), ("In2", -0.04, True), ("Out1", 0.66, False), ("Out2", -0.66, True))),
            *({"name": label, "template": "Prefabs/VFX/Piece/WarpGate", "position": [0, 0.5, z]} for label, z in (("Near", -0.31), ("Far", 0.31)))]},
              "Ways in and out of the warp space: a car is hidden while its middle is between the gates.")
    item(name, own_way=straight, parts=parts, components=components, children=children, **more)
    if name in ("WarpspaceGateBoosterVertical", "ElectricLauncherBoosterVertical"):
        # The same for track that runs from left to right. It is turned already.
        across = name.replace("Vertical", "Horizontal")
        children = [{**child, "angles": [0, 90, 0]} for child in children]
        item(across, own_way=way(across, "StraightHorizontal", "../Rails"), parts=parts, components=components, seen=name,
             turned=["Look", "Rails", "Trigger"], children=children, m_OrientToTrack=False, **more)


# Loops, coasters, mountains, ramps, and what happens on them.

# The component of a stunt, and which of its lists take which zones of the way.
SPIN = {"m_StartTrigger": "Start", "m_EndTrigger": "End"}
STUNT = {
    "StandardLoopHorizontal": ("SpinRailComponent", SPIN), "StandardLoopVertical": ("SpinRailComponent", SPIN), "StandardSpinRail": ("SpinRailComponent", SPIN),
    "FrozenLoop": ("FrozenSpinRailComponent", {**SPIN, "m_SnowStart": "SnowStart", "m_SnowEnd": "SnowEnd"}),
    "WaterslideLoop": ("WaterSpinRailComponent", {**SPIN, "m_WaterStart": "WaterStart", "m_WaterEnd": "WaterEnd"}),
    "DinoSpineRail": ("DinoSpineRailComponent", SPIN), "WhirlpoolTube": ("WhirlpoolTubeComponent", SPIN),
    "StandardMRail": ("GrindComponent", {**SPIN, "m_GrindAnimEndTrigger": "AnimEnd"}),
    "SkyscraperDropRail": ("SkyscraperComponent", {**SPIN, "m_SpeedTrigger": "Speed"}),
}
# They lead upwards, and the camera looks up after the train.
UPWARDS = ("StandardLoopHorizontal", "StandardLoopVertical", "FrozenLoop", "WaterslideLoop")


def read_way(name):
    """What stands along a way. Those that are driven alike share a template."""
    with open(f"{RESOURCES}/Prefabs/Track/{name}.template") as file:
        template = json.loads("".join(line for line in file if not line.startswith("//")))
    shared = read_way(os.path.basename(template["template"])) if "template" in template else []
    return shared + template.get("children", [])


def way_parts(name):
    return [part["name"] for part in read_way(name)]


def ends_of(name):
    """Where tracks go on from a piece, and which way."""
    return [(part["position"][0], part["position"][2], part["angles"][1]) for part in read_way(name)
            if part.get("components", [{}])[0].get("type") == "TrackAnchor"]


def write_stunts():
    drawn = json.load(open(os.path.join(HERE, "../track/paths.json")))
    for name in toybox.names("stunt"):
        if name in PIECES or name.replace("Horizontal", "Vertical") in PIECES:
            continue
        assert name in drawn, f"toybox.txt has the stunt {name}, but neither pieces.py nor stunts.py builds it"
        tiles = [tuple(tile) for tile in drawn[name]["tiles"]]
        base = next((field for field, covered in FIELDS.items() if sorted(covered) == sorted(tiles)), "Piece")
        parts = drawn[name].get("parts", [])
        write(f"{VISUALS}/{name}", stunt_visual(name, parts))
        along = way_parts(name)
        components, children, changes = [], [], {}
        if name in STUNT:
            kind, lists = STUNT[name]
            zones = {field: [f"./{name}/{zone}" for zone in along if re.fullmatch(start + (r"\w*" if start == "Speed" else r"\d?"), zone)]
                     for field, start in lists.items()}
            extra = {"m_CameraFollowTrainUpward": True} if name in UPWARDS else {"m_AutoLoader": "./Look"} if name == "DinoSpineRail" else {}
            components = [{"type": kind, **extra, **zones}]
        elif "JumpTrigger" in along:
            components, children = ramp(name, along, parts)
        item(name, GROUND[name], base, components=components, children=children, high=size_of("Stunts/" + name)[1][1],
             parts=["."] * bool(components) + [".:SpookyCastleGridObjectComponent"] * ("SpookyCastle" in name), **changes)


# Those that take several tiles are high here and low there; below these a train only turns, without a hop.
ROOFED = ("StandardWhirlRail", "SpookyMansion", "Volcano", "MedievalCastle")


def has_roof(name):
    upright = name.replace("Horizontal", "Vertical")
    return name in ROOFED or (upright in PIECES and covers_the_track("Pieces/" + upright))


def shown_on(item):
    """Where the collection shows a stunt. None for one that is called like another, and for ramps, which would throw the engine off."""
    if item.shown_on:
        return toybox.SHOWN_ON[item.shown_on]
    if not item.words and any(other.line == item.line and other != item for other in toybox.ITEMS):
        return None
    if item.name in PIECES:
        return "SIX_TILE_LOOP"
    return None if "JumpTrigger" in way_parts(item.name) else "STUNT_TILE"


def write_facts():
    """What the game asks about stunts without looking at them."""
    stunts = [item for item in toybox.ITEMS if item.kind == "stunt"]
    toybox.write("GridObjectData", {"ROOFTOP_GRID_OBJECTS": [item.name for item in stunts if has_roof(item.name)],
                                    "PRESETS": {item.name: shown_on(item) for item in stunts if shown_on(item)}, "WHOLES": toybox.WHOLES})


def ramp(name, along, parts):
    names = {"m_JumpDirection": "JumpDirection", "m_SmallJumpConnector": "SmallJumpConnector", "m_BigJumpConnector": "BigJumpConnector",
             "m_RampEdgeAnchor": "RampEdge", "m_JumpTrigger": "JumpTrigger", "m_LaunchTrigger": "LaunchTrigger", "m_RampPath": "Track",
             "m_SmallJumpFlat": "SmallFlat", "m_SmallJumpRamp": "SmallRamp", "m_BigJumpFlat": "BigFlat", "m_BigJumpRamp": "BigRamp"}
    components = [{"type": "RampComponent", **{field: f"./{name}/{part}" for field, part in names.items()}}]
    if "SpookyCastle" not in name:
        return components, []
    # The drawbridge is the ramp. It hangs on two ropes.
    door, yaw = parts[0], parts[0]["angles"][1]
    components.append({"type": "SpookyCastleGridObjectComponent", "m_AutoLoader": "./Gate/Pivot/Door", "m_DoorAutoLoader": "./Gate/Pivot/Door",
                       "m_ParentGridObject": ".", "m_DoorPivot": "./Gate/Pivot",
                       **{f"m_{side}{end}RopeAnchor": f"./Gate/{place}{side}" for side in ("Left", "Right") for end, place in (("Start", "Wall"), ("End", "Pivot/Tip"))},
                       **{f"m_{side}RopeRenderer": f"./Gate/Rope{side}" for side in ("Left", "Right")}})
    return components, [{"name": "Gate", "template": f"{BASES}/Drawbridge", "position": door["position"], "angles": [0, yaw, 0]}]


def write_drawbridge():
    """Around its hinge, which looks back at the castle; the bridge is 0.6 long and its walls stand 0.16 behind."""
    anchors = [{"name": f"Wall{side}", "position": [x, 1.05, 0.08]} for side, x in (("Left", -0.27), ("Right", 0.27))]
    tips = [{"name": f"Tip{side}", "position": [x * 0.82, -0.02, -0.46]} for side, x in (("Left", -0.27), ("Right", 0.27))]
    ropes = [{"name": f"Rope{side}", "components": [{"type": "LineRenderer", "m_Materials": ["Materials/Toys/Rope"], "m_Points": [[0, 0, 0], [0, 1, 0]],
                                                     "m_IsInWorld": True, "m_StartWidth": 0.035, "m_EndWidth": 0.035}]} for side in ("Left", "Right")]
    write(f"{BASES}/Drawbridge", {"children": [
        *anchors, *ropes, {"name": "Pivot", "children": [
            {"name": "Door", "template": f"{BASES}/Part", "override": {".:Loader": look("SpookyCastleRampDoor")}}, *tips]}]},
          "The drawbridge of the spooky castle, around its hinge.")
    write(f"{VISUALS}/SpookyCastleRampDoor", shape("Stunts/SpookyCastleRampDoor"))


def arriving_owl(mountain):
    """It comes when the mountain is put down, circles twice around the top and settles there."""
    corners = corners_of(mountain)
    top = corners[corners[:, 1].argmax()] + (0, 0.06, 0)
    turns = np.linspace(0, 4 * np.pi, 13)
    wide, high = np.linspace(1.3, 0.7, 13), np.linspace(0.9, 0.35, 13)
    way = np.vstack([top + np.stack([wide * np.cos(turns), high, wide * np.sin(turns)], axis=1), top + (0.25, 0.12, 0.3), top])
    ahead = np.gradient(way, axis=0) / 3
    points = np.concatenate([way[:1], *([a + b, c - d, c] for a, b, c, d in zip(way, ahead, way[1:], ahead[1:]))])
    return [{"name": "Flight", "components": [{"type": "TrackPath", "m_Points": [[round(float(x), 3) for x in point] for point in points]}]},
            shape("AerialObjects/SnowOwl", name="Owl", scale=[0.55] * 3,
                  components=[{"type": "BezierPathObject", "m_Path": "../Flight", "m_Velocity": 1.1, "m_LookAtDistance": 0.3}])]


def stunt_visual(name, parts):
    base = shape("Stunts/" + name)
    if name == "DinoSpineRail":
        # Turned by 28 degrees and back, so that no spine swings the long way round.
        spines = [{"name": f"Spine{number}", "position": part["position"], "angles": [*part["shut"][:2], part["shut"][2] + 28],
                   "children": [shape("Stunts/" + part["model"], name="Model", angles=[0, 0, -28])]} for number, part in enumerate(parts, 1)]
        anchors = [{"name": f"{state}{number}", "angles": [*part[key][:2], part[key][2] + 28]} for state, key in (("Open", "angles"), ("Shut", "shut"))
                   for number, part in enumerate(parts, 1)]
        lists = {field: [f"./{start}{number}" for number in range(1, 6)] for field, start in
                 (("m_Spines", "Spine"), ("m_SpineOpenAnchors", "Open"), ("m_SpineCloseAnchors", "Shut"))}
        base["components"].append({"type": "DinoSpineRailAnimator", **lists})
        base["children"] = [*spines, *anchors]
    elif name.startswith("FireHoopJump"):
        aside = 1 if name.endswith("Right") else -1
        base["children"] = [{"name": "Fire", "template": "Prefabs/VFX/Piece/Fire", "position": [0.8 * aside, 1.01, 0]}]
    elif name == "GiantGeyserFalls":
        base["components"].append({"type": "GiantGeyserFallsComponent", "m_EruptionParticles": "./Eruption", "m_ParticlesToPlayOnAwake": ["./Mist1", "./Mist2"]})
        base["children"] = [{"name": label, "template": "Prefabs/VFX/Piece/Geyser" + kind, "position": at} for label, kind, at in (
            ("Eruption", "Eruption", [-0.95, 1.2, 1.2]), ("Mist1", "Mist", [0.85, 0.4, 0]), ("Mist2", "Mist", [1.25, 0.3, -0.22]))]
    elif name == "IceMountain":
        base["children"] = arriving_owl("Stunts/" + name)
    elif name == "Volcano":
        # The mountain shakes before it spits, the track on it stays calm for the eye.
        base = {"components": [{"type": "VolcanoEruptionComponent", "m_SmokeParticles": "./Smoke", "m_EruptionParticles": "./Eruption", "m_AnchorToShake": "./Mountain"}],
                "children": [shape("Stunts/Volcano", name="Mountain"), *({"name": kind, "template": "Prefabs/VFX/Piece/Volcano" + kind, "position": [-0.6, 1.7, 0.62]}
                                                                         for kind in ("Smoke", "Eruption"))]}
    return opening(base)


# Engines and wagons are put together while the game runs, from parts that their builders know by keys.

def write_trains():
    folder, skins = f"{VISUALS}/Trains", trains.table()

    def dressed(model, casts_shadow=False, **more):
        return {"components": [{"type": "MeshRenderer", "m_Mesh": "Models/Trains/" + model, "m_Materials": ["Materials/Trains/ChuffoClassic"],
                                **({} if casts_shadow else {"m_CastsShadow": False})}], **more}

    def loader(name, keys, comment):
        write(f"{folder}/{name}", {"components": [{"type": "Loader", "m_AssetPathList": [{"key": key, "AssetPath": path} for key, path in keys]}]}, comment)

    bodies = []
    for name in BODIES:
        key = "Chuffo_Body" if name == "Chuffo" else name + "Body"
        # What only some skins have on top waits here under their names.
        tops = [dressed("Tops/" + skin, name=skin, active=False) for skin, row in skins.items() if skin.startswith(name) and row["top"] != "-"]
        write(f"{folder}/{key}", dressed(key, True, **({"children": tops} if tops else {})))
        bodies.append((key, f"{folder}/{key}"))
    faces = [f"Chuffo_Face_{mood}" for mood in ("Joy", "Neutral", "Suprised", "Annoyed")]
    faces += [name + ("Face" if name == "Ferrow" else "FaceNeutral") for name in BODIES if name != "Chuffo"]
    wheels = ["TrainWheel", "CowWheelFront", "CowWheelBack", "GlitterWheelFront", "GlitterWheelBack"]
    for part in (*faces, *wheels):
        write(f"{folder}/{part}", dressed(part))
    write(f"{folder}/Eye", {"name": "Eye"}, "Where an eye is. It is white and looks the same from all sides, so it is part of the face.")
    write(f"{folder}/EngineChassis", dressed("Chassis"))
    # The names say what is painted how.
    write(f"{folder}/WagonChassis", {"children": [{"name": name, "components": [mesh("Trains/Wagons/" + name)]}
                                                  for name in ("ChuffoTrainBase_02", "ChuffoTrainBase_01")]})
    write(f"{folder}/WagonWheel", {"components": [mesh("Trains/Wagons/Wheel", m_CastsShadow=False)]})
    loader("BodyLoader", bodies, "The bodies of all engines.")
    loader("FaceLoader", [(face, f"{folder}/{face}") for face in faces], "Their faces.")
    loader("WheelLoader", [(wheel, f"{folder}/{wheel}") for wheel in wheels], "One wheel each.")
    loader("LoadLoader", [(load, f"{VISUALS}/Loads/{load}") for load in LOADS], "What wagons carry.")
    # Wagons are painted by the names of their materials.
    for name, colour in (("Red", "red"), ("Blue", "blue"), ("Black", "navy")):
        write(f"Materials/Wagon/{name}", {"type": "Material", "m_Shader": "Toys/Wagon", "m_Colours": [{"m_Name": "_Color", "m_Colour": PALETTE[colour]}]}, kind="asset")


def write_cargo():
    for name in LOADS:
        write(f"{VISUALS}/Loads/{name}", shape("Trains/Wagons/" + name))
    write(f"{BASES}/Cargo", {
        "scale": [CARGO_SIZE] * 3,
        "components": [{"type": "Loader", "m_AssetPathList": [{"key": name, "AssetPath": f"{VISUALS}/Loads/{name}"} for name in LOADS]},
                       {"type": "StationCraftLoader", "m_ShrinkTime": 0.5}]}, "What the next wagon of a station carries, on its platform.")


if __name__ == "__main__":
    write_bases()
    write_grounds()
    write_trains()
    write_cargo()
    write_track()
    write_notes()
    write_pieces()
    write_drawbridge()
    write_stunts()
    write_facts()
    write_toys()
    write_flyers()
    write_fields()
    remove_others()
