"""Makes the track part of every piece: its ends, its ways, and the zones in which its stunt begins and ends.

The ways come from content/look/stunts.py together with the rails, so wheels stand on rails everywhere. Here each gets its ends, and
what lies along it.

Run:  python3 content/track/make.py
"""
import json
import os
import sys

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.append(os.path.join(HERE, "../look"))
from templates import remove_others, write  # noqa: E402
from ways import JUNCTIONS, Way, add, angles_of, curve, edge_of, end, path, tidy, tips, unit  # noqa: E402

# Half a car: its nose touches a zone so long before its middle is there.
REACH = 0.3
# The middle of a car above the rails, and so that of a zone.
ZONE_HEIGHT = 0.25
ZONE_LENGTH = 0.1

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
        # Right before the piece, since the spines take their time to open. Further away, cars in a bend would still head elsewhere.
        zones += both_ways("Start", way, -0.2, 0)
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
