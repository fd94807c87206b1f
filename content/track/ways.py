"""Ways of the track: places along them, and the parts of a template that say where trains drive.

The ways stand in paths.json, which content/look/stunts.py writes together with the rails.
"""
import math

RAIL_HEIGHT = 0.099

# Pieces whose ways cross or part. Each is one of the plain ones, and a junction hands them out in this order.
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


def tips(way):
    """Place and outward direction of both ends."""
    points = way["points"]
    return (points[0], unit(add(points[0], points[1], -1))), (points[-1], unit(add(points[-1], points[-2], -1)))
