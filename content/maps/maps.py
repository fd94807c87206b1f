#!/usr/bin/python3
"""Checks the little worlds of maps.txt and writes them as the game's layout files.

  content/maps/maps.py

Says what is wrong, and where; then nothing is written. That blueprints need nothing which is won later is a test of the game.
"""
import functools
import json
import math
import os
import re
import struct
import subprocess
import sys
from collections import Counter
from typing import NamedTuple

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.append(os.path.join(HERE, "../look"))
from toybox import table  # noqa: E402

CONFIGS = os.path.join(HERE, "../../resources/Configs")

with open(os.path.join(HERE, "../track/paths.json"), encoding="utf-8") as file:
    PATHS = json.load(file)

PLAIN = ("StraightHorizontal", "StraightVertical", "BottomRightTurn", "BottomLeftTurn", "TopRightTurn", "TopLeftTurn")
BOARDS = {"tablet": (9, 6, "IpadMode"), "phone": (8, 5, "IphoneMode")}
TERRAIN_TYPES = {"Water": 0, "ShortGreenGrass": 1, "LongDarkGrass": 2, "WhiteSnow": 3, "Ice": 4, "DeadLeaves": 5, "GreenSwamp": 6,
                 "Wasteland": 7, "Lava": 8, "Cobblestone": 11, "Asphalt": 12, "Sand": 13, "BeachWater": 14, "FantasyGrass": 16,
                 "MagicalWater": 17, "ConfettiAsphalt": 18, "Boardwalk": 19}
LIQUIDS = ("Water", "GreenSwamp", "Lava", "BeachWater", "MagicalWater")
TRAIN, TRACK, STUNT, TOY, TERRAIN = range(1, 6)
LIQUID_LEVEL, RAILS = -0.045, 0.099
MOST_TOYS, MOST_TRAINS = 100, 3

BRIDGES = {"GreenSuspensionBridgeVertical", "IceBridgeVertical", "WoodenBridgeVertical", "RainbowBridgeVertical",
           "CrudeStoneBridgeVertical", "TrollBridgeVertical", "RollingBridge"}
SWIMMERS = {"TitanicShip", "PirateShip", "SailboatShip", "CargoShip", "DolphinDuo", "SeaSerpentHead", "SeaSerpentBack", "SeaSerpentTail"}
WADERS = {"ShipWreckFront", "ShipWreckBack", "RockFormation1", "RockFormation2", "Lighthouse", "Megalith", "PalmTree"}

# All intro maps begin alike: the engine lands on the third of these tiles, and drives into the tunnel on the seventh.
INTRO_TILES = (10, 11, 19, 20, 28, 29, 37, 38, 46, 47, 48)


class Toy(NamedTuple):
    name: str
    column: float
    row: float
    turn: float = 0.0


class Map:
    """A little world as it is drawn. Tiles are (column, row) from the near left one."""

    def __init__(self, name, board, title):
        self.name, self.board, self.title = name, board, title
        self.rows, self.grounds, self.pieces, self.covered, self.toys, self.trains, self.wrong = [], {}, {}, {}, [], [], []

    def __str__(self):
        return f"{self.name} {self.board}"

    @property
    def width(self):
        return len(self.rows[0][0])

    @property
    def depth(self):
        return len(self.rows)

    def read(self, signs):
        """Finds grounds and pieces in the drawn rows. Returns what is wrong."""
        wrong, joined = [], set()
        for row, (grounds, track) in enumerate(reversed(self.rows)):
            if len(grounds) != self.width or len(track.rstrip()) > 2 * self.width or not set(grounds) <= {".", *signs}:
                return [f"row {row} has another width or unknown grounds"]
            for column, letter in enumerate(grounds):
                if letter != ".":
                    self.grounds[column, row] = signs[letter]
                sign = track.ljust(2 * self.width)[2 * column:2 * column + 2]
                if sign == "==":
                    joined.add((column, row))
                elif sign.strip(" ."):
                    if sign not in signs:
                        return [f"row {row}: no piece is called “{sign}”"]
                    self.pieces[column, row] = signs[sign]
        for (column, row), name in self.pieces.items():
            for x, y in tiles_of(name):
                tile = column + x, row + y
                if tile in self.covered or ((x, y) != (0, 0) and tile not in joined):
                    wrong.append(f"{name} has no room at {tile}")
                self.covered[tile] = column, row
        wrong += [f"no piece reaches {tile}" for tile in joined - set(self.covered)]
        wrong += [f"no ground below {self.pieces[first]} at {tile}" for tile, first in self.covered.items() if tile not in self.grounds]
        return wrong

    def tile_number(self, tile):
        return 1 + tile[0] + tile[1] * self.width


# Pieces.

def shape_of(name):
    """Pieces through which the track runs straight lie on vertical track."""
    return PATHS.get(name, PATHS["StraightVertical"])


def tiles_of(name):
    return [tuple(tile) for tile in shape_of(name)["tiles"]]


def ends_of(name):
    """Where trains come in and go out: the tile, the way out of it, and whether they fly from there."""
    points, ends = shape_of(name)["paths"]["track"]["points"], []
    for (x, _, y), (x2, _, y2) in ((points[0], points[1]), (points[-1], points[-2])):
        out = (round((x - x2) / math.hypot(x - x2, y - y2)), round((y - y2) / math.hypot(x - x2, y - y2)))
        tile = round(x - 0.5 * out[0]), round(y - 0.5 * out[1])
        flies = abs(x * out[0] + y * out[1]) % 1 < 0.45
        ends.append(((0, 0) if flies else tile, out, flies))
    return ends


def bezier(points):
    for k in range(0, len(points) - 1, 3):
        a, b, c, d = points[k:k + 4]
        for t in (i / 6 for i in range(7)):
            u = 1 - t
            yield tuple(u ** 3 * a[i] + 3 * u * u * t * b[i] + 3 * u * t * t * c[i] + t ** 3 * d[i] for i in (0, 2))


# Driving.

def go_on(world, first, end, is_fast):
    """The next piece and the end at which a train comes into it, or what is wrong there."""
    (x, y), (dx, dy), flies = ends_of(world.pieces[first])[end]
    tile, hop = (first[0] + x, first[1] + y), (3 if is_fast else 2) if flies else 1
    tile = tile[0] + hop * dx, tile[1] + hop * dy
    after = world.covered.get(tile)
    if after is None:
        return f"a train {'falls' if flies else 'leaves the track'} at {tile}"
    for k, ((x, y), out, can_fly) in enumerate(ends_of(world.pieces[after])):
        if out == (-dx, -dy) and (after[0] + x, after[1] + y) == tile and (not flies or can_fly or world.pieces[after] in PLAIN[:2]):
            return after, k
    return f"the track does not go on at {tile}"


def drive(world):
    """Sends slow and fast trains both ways from everywhere, for ever."""
    wrong, rings = set(), {first: {first} for first in world.pieces}
    for is_fast in (False, True):
        for first in world.pieces:
            for end in (0, 1):
                seen, at = set(), (first, end)
                while at not in seen:
                    seen.add(at)
                    after = go_on(world, *at, is_fast)
                    if isinstance(after, str):
                        wrong.add(after)
                        break
                    together = rings[first] | rings[after[0]]
                    for one in together:
                        rings[one] = together
                    at = after[0], 1 - after[1]
    if len({id(ring) for ring in rings.values()}) > 2:
        wrong.add("more than two rings")
    return sorted(wrong)


# Toys.

@functools.cache
def size_of(toy):
    """Half of its width and depth as it looks at the child, and its height."""
    with open(f"{HERE}/../../resources/Prefabs/GridObjects/Toys/{toy}.template") as file:
        template = json.loads(file.read().partition("\n")[2])
    wide, high, deep = template["override"]["./Box"]["scale"]
    return wide / 2, deep / 2, high


def corners_of(toy, less=0.0):
    half, deep, _ = size_of(toy.name)
    a = math.radians(-toy.turn)
    return [(toy.column + x * math.cos(a) - y * math.sin(a), toy.row + x * math.sin(a) + y * math.cos(a))
            for x, y in ((less - half, less - deep), (half - less, less - deep), (half - less, deep - less), (less - half, deep - less))]


def apart(one, other):
    """Whether a line fits between two shapes without hollows."""
    for shape in (one, other):
        for (x, y), (x2, y2) in zip(shape, shape[1:] + shape[:1]):
            sides = [[(px - x) * (y2 - y) - (py - y) * (x2 - x) for px, py in points] for points in (one, other)]
            if max(sides[0]) <= min(sides[1]) or max(sides[1]) <= min(sides[0]):
                return True
    return False


def square(x, y, half):
    return [(x - half, y - half), (x + half, y - half), (x + half, y + half), (x - half, y + half)]


def rails(world):
    """Places along all track that lies openly, and below those who fly."""
    for (column, row), name in world.pieces.items():
        if name in PLAIN:
            yield from ((column + x, row + y) for x, y in bezier(PATHS[name]["paths"]["track"]["points"]))
        for _, (dx, dy), flies in ends_of(name):
            if flies:
                yield from ((column + k / 6 * dx, row + k / 6 * dy) for k in range(3, 10))


def check_toys(world):
    wrong, open_track = [], list(rails(world))
    built = [tile for tile, first in world.covered.items() if world.pieces[first] not in PLAIN]
    for k, toy in enumerate(world.toys):
        where = f"{toy.name} {toy.column:g} {toy.row:g}"
        ground = world.grounds.get((round(toy.column), round(toy.row)))
        # The great ship lies in the ice.
        is_wet, shape = ground in LIQUIDS or (ground, toy.name) == ("Ice", "TitanicShip"), corners_of(toy, 0.04)
        if ground is None:
            wrong.append(f"{where} has no ground")
        elif is_wet != (toy.name in SWIMMERS) and toy.name not in WADERS:
            wrong.append(f"{where} is on {ground}")
        if not all(apart(shape, square(*place, half)) for half, places in ((0.2, open_track), (0.46, built)) for place in places):
            wrong.append(f"{where} is in the way of trains")
        wrong += [f"{where} touches {other.name}" for other in world.toys[:k] if not apart(shape, corners_of(other, 0.04))]
        half, _, high = size_of(toy.name)
        if any(abs(x - toy.column) < half * 0.7 and 0 < y - toy.row < high * 0.84 - 0.02 for x, y in open_track):
            wrong.append(f"{where} hides track")
        if not (-0.5 < min(x for x, _ in shape) and max(x for x, _ in shape) < world.width - 0.5 and
                -0.5 < min(y for _, y in shape) and max(y for _, y in shape) < world.depth - 0.5):
            wrong.append(f"{where} leans over the edge")
    return wrong


# Grounds and all.

def check_grounds(world):
    """Bridges lead over something, and all other track lies on dry land."""
    for tile, first in world.covered.items():
        name, is_wet = world.pieces[first], world.grounds[tile] in LIQUIDS
        if name in BRIDGES and not is_wet and world.grounds[tile] != "Ice":
            yield f"{name} {tile} bridges nothing"
        elif is_wet and name not in BRIDGES and len(tiles_of(name)) == 1:
            yield f"{name} {tile} lies in {world.grounds[tile]}"


def check(world):
    wrong = check_toys(world) + list(check_grounds(world))
    if not world.name.startswith("FTUX"):
        wrong += drive(world)
    if world.name.endswith("Blueprint1") and not 8 <= len(world.pieces) <= 14:
        wrong.append(f"{len(world.pieces)} pieces of track are too few or too many to begin with")
    if (world.width, world.depth) != BOARDS[world.board][:2]:
        wrong.append("has the wrong size")
    if len(world.toys) > MOST_TOYS or len(world.trains) > (0 if "Blueprint" in world.name or "Intro" in world.name else MOST_TRAINS):
        wrong.append("has too much on it")
    wrong += [f"{train[0]} stands beside the track" for train in world.trains if world.pieces.get(train[1:3]) not in PLAIN[:2]]
    return wrong


def start_of_intro(world):
    """What all intro maps share."""
    tiles = [tile for tile in world.grounds if world.tile_number(tile) in INTRO_TILES]
    return ([(tile, world.grounds[tile], world.pieces.get(tile)) for tile in sorted(tiles)],
            [toy for toy in world.toys if (round(toy.column), round(toy.row)) in tiles])


def check_all(worlds):
    wrong = [f"{world}: {what}" for world in worlds for what in world.wrong or check(world)]
    known = Counter(str(world) for world in worlds)
    wrong += [f"{name}: is there {count} times" for name, count in known.items() if count != 1]
    booklets = {f"{pack}_Blueprint{level}" for pack, level, *_ in table("BLUEPRINTS")}
    wrong += [f"{world}: is in no booklet until src/game/catalogue/tables/Blueprints.cpp has a row for it" for world in worlds
              if "Blueprint" in world.name and world.name not in booklets]
    intros = [world for world in worlds if world.name.startswith("Intro")]
    wrong += [f"{world}: begins unlike {intros[0]}" for world in intros if start_of_intro(world) != start_of_intro(intros[0])]
    return wrong


# Reading.

def read_maps():
    with open(os.path.join(HERE, "maps.txt"), encoding="utf-8") as text:
        signs, maps = text.read().split("\nGROUNDS\n")[1].split("\nMAPS\n")
    grounds, track = signs.split("\nTRACK\n")
    signs = {item[0]: item[2:] for item in re.split(r",\s+", grounds.strip())}
    signs |= {item[:2]: item[3:] for line in track.strip().split("\n") for item in line.split(", ")}
    worlds = []
    for drawing in maps.strip().split("\n\n"):
        heading, *lines = drawing.split("\n")
        world = Map(*re.fullmatch(r"(\w+) (\w+): (.+)", heading).groups())
        rows = [re.fullmatch(r"\d (\S+)  (.*)", line) for line in lines]
        world.rows = [row.groups() for row in rows if row]
        for item in ",".join(line for line, row in zip(lines, rows) if not row).split(","):
            name, *places = item.split() or [""]
            if name == "train":
                skin, column, row, way = places
                world.trains.append((skin, int(column), int(row), way))
            elif name:
                world.toys.append(Toy(name, *map(float, places)))
        world.wrong = world.read(signs)
        worlds.append(world)
    return worlds


# Writing.

def number(value):
    """As the game writes it: in single precision, whole numbers without a point."""
    value = struct.unpack("f", struct.pack("f", value))[0]
    return int(value) if value == int(value) else value


def tile_entry(world, tile):
    first = world.covered.get(tile)
    if first not in (None, tile) or tile not in world.grounds:
        return {"SnapObject": "None"}
    name = world.pieces.get(tile, world.grounds[tile])
    entry = {"SnapObject": name, "ObjectType": TERRAIN if not first else TRACK if name in PLAIN else STUNT, "SnapObjectOrientation": 0}
    if not first or len(tiles_of(name)) == 1:
        return entry | {"TerrainType": TERRAIN_TYPES[world.grounds[tile]], "IsTerrainActive": True}
    for k, (x, y) in enumerate(tiles_of(name)):
        entry |= {f"TerrainType_{k}": TERRAIN_TYPES[world.grounds[tile[0] + x, tile[1] + y]], f"IsTerrainActive_{k}": True}
    return entry


def toy_entry(world, toy):
    is_low = world.grounds[round(toy.column), round(toy.row)] in LIQUIDS
    return {"RoamingObject": toy.name, "ObjectType": TOY, "RoamingObjectPosX": number(toy.column),
            "RoamingObjectPosY": number(LIQUID_LEVEL if is_low else 0), "RoamingObjectPosZ": number(toy.row),
            "RoamingObjectPRotationX": 0, "RoamingObjectRotationY": number(toy.turn % 360), "RoamingObjectRotationZ": 0,
            "BlueprintObjectIsRevealed": True}


def train_entry(skin, column, row, way):
    return {"TrainObjectType": skin, "TrainId": re.sub(r"(?<=[a-z])(?=[A-Z])", "_", skin).upper(), "ObjectType": TRAIN,
            "TrainPosX": column, "TrainPosY": number(RAILS), "TrainPosZ": row,
            "TrainRotationY": {"away": 0, "right": 90, "near": 180, "left": 270}[way]}


def layout(world):
    made = {"GridWidth": world.width, "GridDepth": world.depth}
    for row in range(world.depth):
        for column in range(world.width):
            made[f"TileIndex{world.tile_number((column, row))}"] = tile_entry(world, (column, row))
    made |= {f"RoamingIndex{k}": toy_entry(world, toy) for k, toy in enumerate(world.toys)}
    made |= {f"TrainIndex{k}": train_entry(*train) for k, train in enumerate(world.trains)}
    return made | {"RoamingIndexCount": len(world.toys), "TrainCount": len(world.trains), "GearSpawnedNumber": 0}


def folder_of(world):
    if "Blueprint" in world.name:
        return f"BlueprintMaps/{BOARDS[world.board][2]}"
    if "BUILDER_STORE" in world.name:
        return "BuilderStoreMaps"
    return "ShowcaseMaps/" + ("FTUXMaps" if "FTUX" in world.name else "IntroMaps" if "Intro" in world.name else BOARDS[world.board][2])


def write(world):
    """An entry a line."""
    os.makedirs(f"{CONFIGS}/{folder_of(world)}", exist_ok=True)
    lines = ",\n".join(f"  {json.dumps(key)}: {json.dumps(value)}" for key, value in layout(world).items())
    with open(f"{CONFIGS}/{folder_of(world)}/{world.name}.json", "w", encoding="utf-8") as text:
        text.write("{\n" + lines + "\n}\n")


def main():
    worlds = read_maps()
    wrong = check_all(worlds)
    if wrong:
        sys.exit("\n".join(wrong))
    for world in worlds:
        write(world)
    print(f"All {len(worlds)} maps are well.")
    # A new booklet stands in the collection, and what it wins is in no bag.
    for script in ("look/toybox", "collection/screens"):
        subprocess.run([sys.executable, f"{HERE}/../{script}.py"], stdout=subprocess.DEVNULL, check=True)


if __name__ == "__main__":
    main()
