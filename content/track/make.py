"""Makes the track part of every piece: its ends, its ways, and the zones in which its stunt begins and ends.

The ways stand in paths.json, which content/look/stunts.py writes together with the rails; so wheels stand on rails everywhere.
Here each gets its ends, and what lies along it.

Run:  python3 content/track/make.py
"""
import json
import math
import os
import sys

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.append(os.path.join(HERE, "../look"))
from templates import remove_others, write  # noqa: E402

# Half a car: its nose touches a zone so long before its middle is there.
REACH = 0.3
# The middle of a car above the rails, and so that of a zone.
ZONE_HEIGHT = 0.25
ZONE_LENGTH = 0.1
RAIL_HEIGHT = 0.099

# Pieces whose ways cross or part, by the edges that each way joins. A junction hands them out in this order.
JUNCTIONS = {
    "BottomTShapeHorizontal": ["StraightHorizontal", "BottomLeftTurn", "BottomRightTurn"],
    "TopTShapeHorizontal": ["StraightHorizontal", "TopLeftTurn", "TopRightTurn"],
    "LeftTShapeVertical": ["StraightVertical", "BottomLeftTurn", "TopLeftTurn"],
    "RightTShapeVertical": ["StraightVertical", "BottomRightTurn", "TopRightTurn"],
    "Cross": ["StraightHorizontal", "StraightVertical"],
    "CurvedCrossing": ["StraightHorizontal", "StraightVertical", "BottomLeftTurn", "BottomRightTurn", "TopLeftTurn", "TopRightTurn"],
    "TopLeftBottomRightTurn": ["TopLeftTurn", "BottomRightTurn"],
    "TopRightBottomLeftTurn": ["TopRightTurn", "BottomLeftTurn"],
    "TopLeftBottomRightHorizontal": ["StraightHorizontal", "TopLeftTurn", "BottomRightTurn"],
    "TopRightBottomLeftVertical": ["StraightVertical", "TopRightTurn", "BottomLeftTurn"],
}

# Turns that a knob closes, and where it stands: beside the rails, where no chest hides. Whoever comes along always has another way.
KNOBS = {
    "BottomTShapeHorizontal": {"BottomLeftTurn": (0, 0.35)}, "TopTShapeHorizontal": {"TopRightTurn": (0, -0.35)},
    "LeftTShapeVertical": {"TopLeftTurn": (0.35, 0)}, "RightTShapeVertical": {"BottomRightTurn": (-0.35, 0)},
    "CurvedCrossing": {"TopLeftTurn": (-0.36, 0.36), "BottomRightTurn": (0.36, -0.36)},
}

# Where the middle of a car is when the stunt begins and ends, as shares of the way that it drives. Trains come from both sides.
SPIN, GRIND, TUBE = (0.12, 0.88), (0.12, 0.88, 0.8), (0.14, 0.86)
LOOP = (0.17, 0.83)
STUNTS = {
    "StandardLoopHorizontal": {"Start": LOOP[0], "End": LOOP[1]},
    "StandardLoopVertical": {"Start": LOOP[0], "End": LOOP[1]},
    "FrozenLoop": {"Start": LOOP[0], "End": LOOP[1], "SnowStart": LOOP[0], "SnowEnd": LOOP[1]},
    "WaterslideLoop": {"Start": LOOP[0], "End": LOOP[1], "WaterStart": LOOP[0], "WaterEnd": LOOP[1]},
    "StandardSpinRail": {"Start": SPIN[0], "End": SPIN[1]},
    "StandardMRail": {"Start": GRIND[0], "End": GRIND[1], "AnimEnd": GRIND[2]},
    "WhirlpoolTube": {"Start": TUBE[0], "End": TUBE[1]},
    "DinoSpineRail": {"End": 0.85},
    "SkyscraperDropRail": {"End": 0.97},
}


# Places along a way.

def add(a, b, share=1.0):
    return [x + y * share for x, y in zip(a, b)]


def dot(a, b):
    return sum(x * y for x, y in zip(a, b))


def unit(a):
    length = math.sqrt(dot(a, a))
    return [x / length for x in a]


def angles_of(ahead, up=(0, 1, 0)):
    """Degrees about x, y and z that lead z ahead and y up, as templates have them."""
    yaw, pitch = math.atan2(ahead[0], ahead[2]), -math.asin(max(-1, min(1, ahead[1])))
    right = [math.cos(yaw), 0, -math.sin(yaw)]
    above = [math.sin(pitch) * math.sin(yaw), math.cos(pitch), math.sin(pitch) * math.cos(yaw)]
    roll = math.atan2(-dot(up, right), dot(up, above))
    return [tidy(math.degrees(angle), 3) for angle in (pitch, yaw, roll)]


def tidy(number, digits=5):
    number = round(number, digits) + 0.0
    return int(number) if number == int(number) else number


class Way:
    """A way of paths.json, asked by the distance from its start."""

    def __init__(self, way, fineness=100):
        self.way, points, self.table = way, way["points"], []
        for i in range(0, len(points) - 1, 3):
            for t in (k / fineness for k in range(1 if i else 0, fineness + 1)):
                weights = ((1 - t) ** 3, 3 * t * (1 - t) ** 2, 3 * t * t * (1 - t), t ** 3)
                place = [sum(weight * point[axis] for weight, point in zip(weights, points[i:i + 4])) for axis in range(3)]
                self.table.append((self.table[-1][0] + math.dist(place, self.table[-1][1]) if self.table else 0.0, place))
        self.length = self.table[-1][0]

    def point_distance(self):
        """Some hundredth of a tile, so that the way is whole steps long: trains keep their speed to the very end."""
        distances = [round(0.0095 + k / 1e5, 5) for k in range(101)]
        return max((d for d in distances if self.length / d % 1 < 0.999), key=lambda d: self.length / d % 1)

    def at(self, distance):
        """Place, direction and up. Beyond its ends a way goes straight on."""
        index = next((i for i, row in enumerate(self.table) if row[0] > distance), len(self.table) - 1)
        (start, here), (end, there) = self.table[max(index, 1) - 1], self.table[max(index, 1)]
        ahead = unit(add(there, here, -1))
        return add(here, ahead, distance - start), ahead, self.up_at(distance / self.length)

    def up_at(self, share):
        ups = self.way["ups"]
        before, after = next(((a, b) for a, b in zip(ups, ups[1:]) if share <= b["ratio"]), ups[-2:])
        blend = max(0, min(1, (share - before["ratio"]) / (after["ratio"] - before["ratio"])))
        return unit(add([x * (1 - blend) for x in before["up"]], after["up"], blend))


# Parts of a template.

def edge_of(direction):
    """The edge of the tile to which something looks."""
    return {(-1, 0): "Left", (1, 0): "Right", (0, 1): "Top", (0, -1): "Bottom"}[round(direction[0]), round(direction[2])]


def end(name, place, direction, ways, is_open=True):
    """The end of a piece, which looks out of it. In front of an open one lies the middle of the next tile."""
    anchor = {"type": "TrackAnchor", "m_Paths": [f"../{way}" for way in ways]}
    if len(ways) > 1 and is_open:
        anchor["m_CyclePaths"] = True
    made = {"name": name, "position": [tidy(x) for x in place], "angles": angles_of(direction), "components": [anchor]}
    if is_open:
        made["children"] = [{"name": "Connector", "position": [0, -RAIL_HEIGHT, 0.5]}]
    return made


def path(name, way, start, finish):
    return {"name": name, "components": [curve(way, {"m_StartAnchor": f"../{start}", "m_EndAnchor": f"../{finish}"})]}


def curve(way, ends={}):
    rolls = [{"m_Ratio": key["ratio"], "m_Normal": [tidy(x) for x in key["angles"]]} for key in way["ups"]]
    component = {"type": "CustomTrackPath", **ends, "m_CurveDefinition": "DISTANCE", "m_PointDistance": Way(way).point_distance(), "m_AreTipsInitialized": True,
                 "m_Points": [[tidy(x) for x in point] for point in way["points"]]}
    if any(any(roll["m_Normal"]) for roll in rolls):
        component["m_Normals"] = rolls
    return component


def zone(name, way, first, last, is_forward=True, speed=None):
    """Notices cars that drive one way, on this stretch."""
    place, ahead, up = way.at((first + last) / 2)
    made = {"name": name, "template": "Prefabs/Track/" + ("SpeedZone" if speed else "Zone"),
            "position": [tidy(x) for x in add(place, up, ZONE_HEIGHT)],
            "angles": angles_of(ahead if is_forward else [-x for x in ahead], up)}
    changes = {}
    if abs(last - first - ZONE_LENGTH) > 1e-6:
        changes[".:BoxCollider"] = {"m_Size": [0.3, 0.5, tidy(last - first)]}
    if speed:
        changes[".:SpeedTrackEvent"] = {"m_TargetSpeedFactor": speed}
    if changes:
        made["override"] = changes
    return made


def both_ways(name, way, first, last, speed=None):
    """For trains from the start, and the same for those from the end."""
    return [zone(name, way, first, last, True, speed), zone(name + "2", way, way.length - last, way.length - first, False, speed)]


def stunt_zones(name, way):
    zones = []
    for key, share in STUNTS.get(name, {}).items():
        near = share * way.length + REACH
        zones += both_ways(key, way, near, near + ZONE_LENGTH)
    if name == "DinoSpineRail":
        # Before the piece, since the spines take their time to open.
        zones += both_ways("Start", way, -0.4, -0.2)
    if name == "SkyscraperDropRail":
        # An engine that is put down at the foot of the tower climbs it like others.
        zones += both_ways("Start", way, 0.2, 0.4)
        top = way.length / 2 + REACH
        zones += both_ways("SpeedUp", way, 0.2, 0.4, 0.6) + both_ways("SpeedDown", way, top, top + ZONE_LENGTH, 1.8)
        zones += both_ways("SpeedEnd", way, 0.97 * way.length + REACH, 0.97 * way.length + REACH + ZONE_LENGTH, 1)
    return zones


# Pieces.

# What is in each piece that was made.
MADE = {}


def piece(name, anchors, connecting, children, comment="How trains drive over this piece.", more=()):
    """`anchors` are all ends of its ways, `connecting` those at which a neighbour goes on. What an earlier piece has is taken from there."""
    components = [
        {"type": "TrackPieceComponent", "m_TrackPiece": ".",
         "m_Anchors": [{"m_TrackAnchor": f"./{end}", "m_GridConnector": f"./{end}/Connector"} for end in connecting]},
        {"type": "TrackPiece", "m_AnchorPoints": [f"./{end}" for end in anchors]}, *more]
    made = {"components": components, "children": children}
    for model, (parts, begun) in MADE.items():
        if parts == components and begun == children[:len(begun)]:
            made = {"template": f"Prefabs/Track/{model}", **({"children": children[len(begun):]} if len(children) > len(begun) else {})}
            break
    else:
        MADE[name] = components, children
    write(f"Prefabs/Track/{name}", made, comment + " Made by content/track/make.py.")


def tips(way):
    """Place and outward direction of both ends."""
    points = way["points"]
    return (points[0], unit(add(points[0], points[1], -1))), (points[-1], unit(add(points[-1], points[-2], -1)))


def single(name, way):
    names = []
    for _, direction in tips(way):
        edge = edge_of(direction)
        names.append(edge + "2" if edge in names else edge)
    ends = [end(one, *tip, ["Track"]) for one, tip in zip(names, tips(way))]
    piece(name, names, names, [*ends, path("Track", way, *names), *stunt_zones(name, Way(way))])


def junction(name, parts, ways):
    ends = {}
    for part in parts:
        for tip in tips(ways[part]["paths"]["track"]):
            ends.setdefault(edge_of(tip[1]), (tip, []))[1].append(part)
    paths = []
    for part in parts:
        way = ways[part]["paths"]["track"]
        start, finish = (edge_of(direction) for _, direction in tips(way))
        # Wheels clatter over the other rails.
        write(f"Prefabs/Track/Ways/{part}", {"components": [curve(way)], "children": [
            {"name": "Points", "template": "Prefabs/Track/Points", "override": {".:TrackAttachedEvent": {"m_TrackPath": ".."}}}]},
              "A way through junctions, each of which gives it its ends. Made by content/track/make.py.")
        paths.append({"name": part, "template": f"Prefabs/Track/Ways/{part}",
                      "override": {".:CustomTrackPath": {"m_StartAnchor": f"../{start}", "m_EndAnchor": f"../{finish}"}}})
    knobs = KNOBS.get(name, {})
    links = [{"m_Button": f"./{turn}Knob", "m_Path": f"./{turn}"} for turn in knobs]
    piece(name, list(ends), list(ends), [end(edge, *tip, through) for edge, (tip, through) in ends.items()] + paths + [
        {"name": turn + "Knob", "template": "Prefabs/Track/Knob", "position": [x, 0, z]} for turn, (x, z) in knobs.items()],
          more=[{"type": "TrackPieceConfigurationHandler", "m_Links": links}] if links else [])


def ramp(name, ways):
    """Up to the lip, and the four flights from there. A flight is no place to put a car on, so it has ends of its own."""
    track = ways["track"]
    (back, out), (lip, launch) = tips(track)
    behind, flat = edge_of(out), unit([launch[0], 0, launch[2]])
    flights = {key[0].upper() + key[1:]: way for key, way in ways.items() if key != "track"}
    children = [end(behind, back, out, ["Track"]), end("RampEdge", lip, launch, ["Track"], is_open=False),
                path("Track", track, behind, "RampEdge"),
                end("Launch", lip, [-x for x in launch], list(flights), is_open=False)]
    for key, way in flights.items():
        children += [end(key + "End", *tips(way)[1], [key], is_open=False), path(key, way, "Launch", key + "End")]

    way, middle = Way(track), [0, 0.1, 0]
    children += [{"name": "JumpDirection", "angles": angles_of(flat)},
                 {"name": "SmallJumpConnector", "position": [tidy(x) for x in add(middle, flat, 2)]},
                 {"name": "BigJumpConnector", "position": [tidy(x) for x in add(middle, flat, 3)]},
                 zone("JumpTrigger", way, 0, 0.15 * way.length), zone("LaunchTrigger", way, 0.85 * way.length, way.length)]
    piece(name, [behind, "RampEdge"], [behind], children, "How trains drive up this ramp, and fly from there.")


def main():
    with open(os.path.join(HERE, "paths.json")) as file:
        ways = json.load(file)
    for name, parts in JUNCTIONS.items():
        junction(name, parts, ways)
    for name, drawn in ways.items():
        if len(drawn["paths"]) > 1:
            ramp(name, drawn["paths"])
        else:
            single(name, drawn["paths"]["track"])

    write("Prefabs/Track/Points", {"components": [
        {"type": "TrackAttachedEvent", "m_RatioOnPath": 0.5, "m_TrackAttachedEventComponents": ["."]},
        {"type": "TrackClatter", "m_Sound": "QVBX_Nav_Points"}]}, "Where a way crosses another one. Made by content/track/make.py.")
    write("Prefabs/Track/Knob", {"layer": "GridObject", "components": [
        {"type": "MeshRenderer", "m_Mesh": "Models/Track/Knob", "m_Materials": ["Materials/Toys/GreenYellow"]},
        {"type": "BoxCollider", "m_IsTrigger": True, "m_Size": [0.3, 0.2, 0.3], "m_Centre": [0, 0.1, 0]},
        {"type": "TrackHandlerButton", "m_Renderer": ".", "m_EnabledMaterial": "Materials/Toys/GreenYellow", "m_DisabledMaterial": "Materials/Toys/RedYellow"}]},
          "Closes a way of a junction, and opens it again: green or red. Made by content/track/make.py.")
    box = {"type": "BoxCollider", "m_IsTrigger": True, "m_Size": [0.3, 0.5, ZONE_LENGTH]}
    for name, event in (("Zone", "TrackEvent"), ("SpeedZone", "SpeedTrackEvent")):
        write(f"Prefabs/Track/{name}", {"layer": "TrackTrigger", "components": [box, {"type": event, "m_Directions": ["."]}]},
              "Notices cars that drive where it looks. Made by content/track/make.py.")


if __name__ == "__main__":
    main()
    remove_others()
