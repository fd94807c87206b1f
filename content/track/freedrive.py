"""Makes the scene of the free drive: a little railway on which one engine goes wherever the player and the route search send it.

On a board pieces join their neighbours by themselves. Here nobody places them, so the scene says which paths lead on to which. Its
rails are no models either: each path draws its own, so that a landscape may have any curve.

Run:  python3 content/track/freedrive.py
"""
import json
import os
import sys

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.append(os.path.join(HERE, "../look"))
from templates import write  # noqa: E402
from ways import JUNCTIONS, end, edge_of, path, tips  # noqa: E402

# One tile in the units of this scene, which is as large as a landscape; the camera drags a ground of this height.
SCALE, HEIGHT = 20, 10

# By column and row: a ring, a short cut through it, and a siding that ends at the harbour.
PIECES = {
    (0, 2): "BottomRightTurn", (1, 2): "StraightHorizontal", (2, 2): "BottomTShapeHorizontal", (3, 2): "StraightHorizontal",
    (4, 2): "BottomLeftTurn",
    (0, 1): "StraightVertical", (2, 1): "StraightVertical", (4, 1): "StraightVertical",
    (0, 0): "TopRightTurn", (1, 0): "StraightHorizontal", (2, 0): "CurvedCrossing", (3, 0): "StraightHorizontal", (4, 0): "TopLeftTurn",
    (2, -1): "StraightVertical", (2, -2): "StraightVertical",
}
EDGES = {"Left": (-1, 0), "Right": (1, 0), "Top": (0, 1), "Bottom": (0, -1)}
OPPOSITE = {"Left": "Right", "Right": "Left", "Top": "Bottom", "Bottom": "Top"}


def edges_of(way):
    """The edges that a way joins, from its name."""
    return {"StraightHorizontal": ("Left", "Right"), "StraightVertical": ("Top", "Bottom")}.get(way) or tuple(e for e in EDGES if e in way)


def ways_of(piece):
    """The name of each path's object, and the way that it takes."""
    return {way: way for way in JUNCTIONS[piece]} if piece in JUNCTIONS else {"Track": piece}


def path_id(place, path):
    return f"{place[0]},{place[1]}:{path}"


# The rails run this far to each side, and are this wide. An extruded section is 1.5 wide unless it is scaled.
RAIL_GAP, RAIL_WIDTH, SECTION_WIDTH = 0.145, 0.064, 1.5


def own_rails():
    """What draws rails and sleepers along the path above it."""
    layers, parts = [], []
    for side, x in (("LeftRail", -RAIL_GAP), ("RightRail", RAIL_GAP)):
        layers.append(f"./{side}")
        parts.append({"name": side, "components": [
            {"type": "MeshRenderer", "m_Materials": ["Materials/Toys/Plain"]},
            {"type": "MeshExtrusionRenderer", "m_SilhouetteShape": "Models/Shapes/RailSection"},
            {"type": "TrackMeshData", "m_MeshExtrusionRenderer": ".", "m_MeshScale": [RAIL_WIDTH / SECTION_WIDTH] * 2 + [1],
             "m_TrackOffset": [x / SECTION_WIDTH, -RAIL_WIDTH / 2 / SECTION_WIDTH, 0], "m_MiddleDefiniton": 14}]})
    sleepers = {"name": "Sleepers", "components": [
        {"type": "TrackPropsData", "m_PropsTemplate": "Prefabs/Track/Sleeper", "m_SpacingOnTrack": 0.15, "m_EndRatio": 0.9,
         # Half a step ahead, so that they are as far from one end as from the other.
         "m_TrackOffset": [0, -0.07, 0.125]}]}
    write("Prefabs/Track/OwnRails", {
        "components": [{"type": "DynamicTrackMesh", "m_MeshExtrusionRenderers": layers, "m_TrackProps": ["./Sleepers"]}],
        "children": parts + [sleepers]}, "Draws rails and sleepers along a path. Made by content/track/freedrive.py.")


def track(place, piece, ways):
    """A piece whose paths have ids of their own, and know those of their neighbours."""
    ends, paths = {}, []
    for name, way in ways_of(piece).items():
        following = []
        for edge in edges_of(way):
            beyond = (place[0] + EDGES[edge][0], place[1] + EDGES[edge][1])
            following += [path_id(beyond, other) for other, its_way in ways_of(PIECES.get(beyond, "")).items()
                          if beyond in PIECES and OPPOSITE[edge] in edges_of(its_way)]
        drawn = ways[way]["paths"]["track"]
        made = path(name, drawn, *(edge_of(direction) for _, direction in tips(drawn)))
        made["components"][0].update({"type": "DynamicMeshTrackPath", "m_Id": path_id(place, name), "m_ConnectingPaths": following,
                                      "m_PathRenderer": "./Looks"})
        made["children"] = [{"name": "Looks", "template": "Prefabs/Track/OwnRails"}]
        paths.append(made)
        for tip in tips(drawn):
            ends.setdefault(edge_of(tip[1]), (tip, []))[1].append(name)
    return {"name": f"{place[0]},{place[1]}", "position": [place[0], 0, place[1]],
            "components": [{"type": "DynamicTrackPiece", "m_AnchorPoints": [f"./{edge}" for edge in ends]}],
            "children": [end(edge, *tip, names) for edge, (tip, names) in ends.items()] + paths}


def detector(name, z, is_slow):
    return {"name": name, "position": [2, 0.3, z], "components": [
        {"type": "BoxCollider", "m_IsTrigger": True, "m_Size": [0.4, 0.6, 0.1]}, {"type": "PlayerDetector", "m_CanDetectOtherVehicles": True}]}


def place_of_interest(name, place, path="Track", **more):
    point = {"type": "PointOfInterest", "m_Path": f"../{place[0]},{place[1]}/{path}", **more,
             "m_CameraTarget": {"m_TargetPosition": "./Camera", "m_TargetLookAt": "."}}
    return {"name": name, "tag": "PointOfInterest", "position": [place[0], 0, place[1]], "components": [point],
            "children": [{"name": "Camera", "position": [1, 1, -1.5]}]}


def flight(places):
    """A plane that circles over the landscape."""
    points = [{"name": f"Point{number}", "position": [x, 1.5, z]} for number, (x, z) in enumerate([*places, places[0]], 1)]
    return [{"name": "Plane", "template": "Prefabs/Visuals/AerialObjects/Plane"},
            {"name": "Flight", "components": [{"type": "Pathtest", "m_Driver": "../Plane", "m_PathPoints": [f"./{point['name']}" for point in points]}],
             "children": points}]


def main():
    with open(os.path.join(HERE, "paths.json")) as file:
        ways = json.load(file)
    write("Prefabs/Track/Sleeper", {
        "components": [{"type": "MeshRenderer", "m_Mesh": "Models/Shapes/Sleeper", "m_Materials": ["Materials/Toys/Plain"]},
                       {"type": "TrackProp", "m_Lenght": 0.1}]}, "Carries the rails that a path draws by itself. Made by content/track/freedrive.py.")
    own_rails()
    landscape = [track(place, piece, ways) for place, piece in PIECES.items()]
    landscape += [
        {"name": "Ground", "position": [2, -0.01, 0], "scale": [9, 1, 8],
         "components": [{"type": "MeshRenderer", "m_Mesh": "Models/Board/Tile", "m_Materials": ["Materials/Toys/Meadow"]}]},
        # From the ring to the end of the siding; nobody comes from the other side.
        {"name": "Arrival", "components": [
            {"type": "AutoPilotZone", "m_SlowDetector1": "../SlowGate", "m_StopDetector1": "../Stop", "m_SlowDetector2": "../FarGate",
             "m_StopDetector2": "../FarStop", "m_DeactivateOnStart": False}]},
        detector("SlowGate", -1, True), detector("Stop", -2, False), detector("FarGate", -6, True), detector("FarStop", -7, False),
        # Whoever comes again finds the zone switched off. The end of the siding stops him all the same.
        {"name": "End", "position": [2, 0.3, -2.3], "components": [{"type": "BoxCollider", "m_IsTrigger": True, "m_Size": [0.4, 0.6, 0.1]}, {"type": "AutoPilotStop"}]},
        *flight([(-1, 3), (2, 3.4), (5, 3), (5.4, 0.5), (2, 0), (-1.4, 0.5)]),
        place_of_interest("Harbour", (2, -2), m_AutoPilotZone="../Arrival"), place_of_interest("Meadow", (0, 1)), place_of_interest("Bridge", (2, 1)),
        {"name": "Engine", "position": [1, 0.099, 0], "angles": [0, 90, 0],
         "components": [{"type": "VehicleBase"}, {"type": "BoxCollider", "m_IsTrigger": True, "m_Centre": [0, 0.25, 0], "m_Size": [0.24, 0.4, 0.6]},
                        {"type": "RigidBody", "m_IsKinematic": True},
                        {"type": "Player", "m_Vehicle": ".", "m_MaxForwardVelocity": 3, "m_MaxBackwardVelocity": -2, "m_Acceleration": 2.5,
                         "m_Deceleration": 5, "m_BackwardAcceleration": 2.5}],
         "children": [{"name": "Looks", "template": "Templates/Places/Engine"}]}]

    engine, states = "../Landscape/Engine", ["Follow", "Drag", "ZoomOut", "MoveTo", "Watch", "PiggyBack"]
    camera = [
        {"name": "Camera", "position": [40, 130, -120], "angles": [40, 0, 0], "components": [
            {"type": "Camera", "m_FieldOfView": 40, "m_Near": 1, "m_Far": 1000, "m_Depth": 10, "m_Background": "BFE6F5", "m_Mask": 1},
            {"type": "CameraSetup", "m_AddToTouchManager": True}]},
        {"name": "Follow", "components": [{"type": "FollowState", "m_CameraStateId": "FOLLOW_STATE", "m_FollowRotation": [35, 0, 0],
                                           "m_FollowDistance": 90}]},
        # Fingers reach it through the ground.
        {"name": "Drag", "position": [40, HEIGHT, 0], "components": [
            {"type": "DragState", "m_CameraStateId": "DRAG_STATE", "m_CameraBoundaries": "./Limits"},
            {"type": "BoxCollider", "m_IsTrigger": True, "m_Size": [2000, 1, 2000]}],
         "children": [{"name": "Limits", "position": [0, 50, -40],
                       "components": [{"type": "BoxCollider", "m_IsTrigger": True, "m_Size": [160, 200, 200]}]}]},
        {"name": "ZoomOut", "components": [{"type": "ZoomOutState", "m_CameraStateId": "ZOOM_OUT_STATE", "m_ZoomOutPosition": "./From",
                                            "m_ZoomOutLookAtTarget": "./To"}],
         "children": [{"name": "From", "position": [40, 200, -150]}, {"name": "To", "position": [40, 10, 0]}]},
        {"name": "MoveTo", "components": [{"type": "MoveToState", "m_CameraStateId": "MOVE_TO_STATE"}]},
        {"name": "Watch", "components": [{"type": "MoveToNoLerpState", "m_CameraStateId": "MOVE_TO_NO_LERP_STATE"}]},
        {"name": "PiggyBack", "components": [{"type": "PiggyBackState", "m_CameraStateId": "PIGGY_BACK_STATE"}]},
        {"name": "Context", "components": [{"type": "CameraContext", "m_States": [f"../{state}" for state in states]}]},
        {"name": "Manager", "components": [{"type": "Camera3DManager", "m_Camera": "../Camera", "m_CameraContext": "../Context"}]}]

    # Has a camera of its own, since the other one flies away from under it.
    canvas = {"name": "Canvas", "layer": "UI", "components": [
        {"type": "RectTransform"}, {"type": "Canvas", "m_Mode": "CAMERA", "m_Camera": "./Camera"}],
        "children": [
            {"name": "Camera", "position": [0, 0, -100], "components": [
                {"type": "Camera", "m_IsOrthographic": True, "m_HalfHeight": 384, "m_Depth": 30, "m_Clear": "DEPTH", "m_Mask": 32}]},
            {"name": "Go", "layer": "UI", "components": [
                {"type": "RectTransform", "m_AnchorMin": [0, 0], "m_AnchorMax": [0, 0], "m_SizeDelta": [140, 140], "m_AnchoredPosition": [110, 110]},
                {"type": "Image", "m_Sprite": {"m_Texture": "Canvas/Icons/Play"}}, {"type": "Button"}]}]}
    write("Scenes/FreeDrive", {"children": [
        {"name": "FreeDrive", "components": [{"type": "View"}]},
        {"name": "Landscape", "position": [0, HEIGHT, 0], "scale": [SCALE, SCALE, SCALE], "components": [{"type": "DynamicTrack"}],
         "children": landscape},
        {"name": "Sun", "angles": [51, 315, 0], "components": [{"type": "Light", "m_Intensity": 1.2}, {"type": "SkyLight"}]},
        {"name": "View", "children": camera}, canvas,
        {"name": "Events", "template": "Templates/Initialization/EventSystem"},
        {"name": "Players", "components": [{"type": "PlayerManager", "m_Players": [engine]}]},
        {"name": "Routes", "components": [{"type": "NavigationManager", "m_IsOneFrameMode": True}]},
        {"name": "Controls", "components": [
            {"type": "TestControls", "m_Player": engine, "m_InitialTrackPath": "../Landscape/1,0/Track", "m_CameraContext": "../View/Context",
             "m_GoButton": "../Canvas/Go"}]}]},
        "An engine that goes wherever it is sent. Made by content/track/freedrive.py.", "scene")


if __name__ == "__main__":
    main()
