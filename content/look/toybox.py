"""The toy box: what toybox.txt and skins.txt say of everything in the trays, and the lists by which the game knows it.

Run:  python3 content/look/toybox.py
"""
import ast
import json
import os
import re
import sys
from typing import NamedTuple

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.append(HERE)
from templates import RESOURCES  # noqa: E402


class World(NamedTuple):
    # The pack that the game knows it by.
    pack: str
    engine: str
    # On which its things stand when they come out of the tray.
    ground: str = ""


WORLDS = {
    "countryside": World("COUNTRYSIDE", "Chuffo", "ShortGreenGrass"), "winter": World("WINTER_WONDERLAND", "Ferrow", "WhiteSnow"),
    "spooky forest": World("SPOOKY_FOREST", "Wendle", "DeadLeaves"), "water park": World("AQUA_PARK", "Velmore", "Sand"),
    "jurassic": World("JURASSIC_COVE", "Rusko", "Wasteland"), "city": World("CITY_BLOCK", "Nobbel", "Cobblestone"),
    "magical kingdom": World("MAGICAL_KINGDOM", "Grimble", "FantasyGrass"), "coaster city": World("COASTER_CITY", "Saffra", "ConfettiAsphalt"),
    # Engines without a world.
    "cogwort": World("MINI_PACK_1", "Cogwort"), "kazumo": World("MINI_PACK_2", "Kazumo"), "obrak": World("MINI_PACK_3", "Obrak"),
    "zinna": World("MINI_PACK_4", "Zinna"),
    # Plain track and the first grounds, which come with the countryside.
    "everywhere": World("DEFAULT_TERRAINS_AND_TRACKS", ""),
}
# On which the collection shows stunts, by the names that the game knows.
SHOWN_ON = {"large ring": "EIGHT_TILE_LOOP", "straight": "SEVEN_TILE_STRAIGHT", "jump": "FIVE_TILE_STRAIGHT_JUMP"}
TRAYS = {"engine": "ENGINES", "track": "TRACK_TRAY", "stunt": "STUNT_TRAY", "toy": "TOYS", "ground": "TERRAINS"}


class Item(NamedTuple):
    kind: str
    world: str
    name: str
    # "free", "won", or of engines also "prize": what comes in another way than out of a bag.
    comes: str
    words: str = ""
    shown_on: str = ""

    @property
    def id(self):
        """RoundTree is ROUND_TREE in lists."""
        return re.sub(r"(?<!^)(?=[A-Z])|(?<=[a-z])(?=\d)", "_", self.name).upper()

    @property
    def line(self):
        """By which the narrator calls it. Of a piece that comes in several directions all are called alike."""
        line = "ED_" + self.id
        for way in ("HORIZONTAL", "VERTICAL", "LEFT", "RIGHT", "TOP", "BOTTOM"):
            line = line.removesuffix("_" + way)
        return line


def asset_name(item):
    return "".join(part.capitalize() for part in item.split("_"))


def table(name, source="tables/Blueprints"):
    """One of the game's own, such as those about its booklets. Its braces are brackets here."""
    with open(f"{HERE}/../../src/game/catalogue/{source}.cpp") as file:
        rows = re.search(rf" {name}\[\] = (.*?);", file.read(), re.S)[1]
    return ast.literal_eval(rows.translate(str.maketrans("{}", "[]")))


def booklets():
    """Of each: its pack, the skin that it wins, and what must be won first."""
    for pack, _, _, skin, needs in table("BLUEPRINTS"):
        yield pack, asset_name(skin), list(map(asset_name, needs))


def engines():
    """In the order of their worlds. All have their classic skin from the start, and Chuffo's spooky one comes with the tutorial."""
    with open(f"{HERE}/skins.txt") as file:
        names = re.findall(r"^([A-Z]\w+)", file.read(), re.M)
    prizes = {skin for _, skin, _ in booklets()} | {"ChuffoSpooky", *map(asset_name, table("NON_BLUEPRINT_ITEMS"))}
    for world, (_, engine, _) in WORLDS.items():
        for name in names:
            if engine and name.startswith(engine):
                yield Item("engine", world, name, "prize" if name in prizes or name.endswith("Classic") else "won")


def read():
    """The items, and the parts of what is known by one name."""
    items, wholes = [], {}
    with open(f"{HERE}/toybox.txt") as file:
        for number, row in enumerate(file, 1):
            if not row.strip() or row.startswith("#"):
                continue
            kind, *cells = [cell.strip() for cell in row.split("|")]
            if kind == "whole":
                wholes[cells[0]] = cells[1].split(", ")
                continue
            world, name, comes, words, shown_on = cells + [""] * (5 - len(cells))
            is_right = kind in TRAYS and world in WORLDS and comes in ("free", "won") and shown_on in ("", *SHOWN_ON)
            assert is_right, f"toybox.txt, line {number}: {row}"
            items.append(Item(kind, world, name, comes, words, shown_on))
    return items, wholes


ITEMS, WHOLES = read()


def names(kind):
    return [item.name for item in ITEMS if item.kind == kind]


def write(name, lists):
    # One name a line, so that a new toy changes no other.
    text = json.dumps(lists, indent=2) + "\n"
    file = f"{RESOURCES}/Configs/{name}.json"
    if not os.path.exists(file) or open(file).read() != text:
        with open(file, "w") as out:
            out.write(text)


def write_lists():
    items = [*ITEMS, *engines()]

    def ids(*kinds, **facts):
        """Kind by kind, and each in the order of its tray."""
        return [item.id for kind in kinds for item in items if item.kind == kind and all(getattr(item, fact) in its for fact, its in facts.items())]

    write("TraysDefinition", {tray: [item.name for item in items if item.kind == kind] for kind, tray in TRAYS.items()})
    write("PackDefinition", {
        "PACKS": {pack: ids("stunt", "toy", "track", "ground", "engine", world=[world]) for world, (pack, *_) in WORLDS.items()} | {"UNLOCK_ALL": []},
        "FREE_PACKS": [WORLDS[world].pack for world in ("countryside", "everywhere")], "DISABLED_PACKS": []})
    write("FreeAndEarnableItems", {pack: {
        "Free": ids("stunt", "toy", "track", "ground", world=[world] + ["everywhere"] * (world == "countryside"), comes=["free"]),
        "Bagged": ids("stunt", "toy", "engine", world=[world], comes=["won"])} for world, (pack, *_) in WORLDS.items() if world != "everywhere"})


def write_account():
    """What can be won goes along to another device. What all begin with is there already."""
    won = {item.name for item in ITEMS if item.comes == "won"} - {*table("STARTER_ITEMS", "WinnableObjectManager")}
    file = f"{RESOURCES}/CloudSaving/CloudSaveKeys.asset"
    with open(file) as old:
        text = old.read()
    rows = ",\n".join(f'        {{ "KeyName": "{name}", "CancelRead": false }}' for name in sorted(won))
    with open(file, "w") as out:
        out.write(re.sub(r"(// Toys and track\b[^\n]*\n).*?(?=\n *\])", rf"\1{rows}", text, count=1, flags=re.S))


def check_pieces():
    """All that follows is read off a piece's model, so it comes first."""
    for name in names("track"):
        if not os.path.exists(f"{RESOURCES}/Models/Track/{name}.glb"):
            sys.exit(f"toybox.txt has the track {name}, but there is no model of it yet: give it a way in stunts.py, or in content/track/ways.py "
                     "where ways meet, then run content/piece.")
    for name in names("stunt"):
        upright = name.replace("Horizontal", "Vertical")
        if not any(os.path.exists(f"{RESOURCES}/Models/{model}.glb") for model in (f"Pieces/{upright}", f"Stunts/{upright}", f"Stunts/{name}")):
            sys.exit(f"toybox.txt has the stunt {name}, but there is no model of it yet: build it in pieces.py or stunts.py, then run content/piece.")


if __name__ == "__main__":
    check_pieces()
    write_lists()
    write_account()
