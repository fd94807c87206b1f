"""Writes models of a few corners, for which no modelling program need be started."""
import base64
import json
import math
import os
import struct

MODELS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../resources/Models")


def save(name, corners, triangles, colour):
    """Of one colour, named by its six digits."""
    light = [(c / 12.92 if c <= 0.04045 else ((c + 0.055) / 1.055) ** 2.4) for c in (int(colour[i:i + 2], 16) / 255 for i in (0, 2, 4))]
    places = b"".join(struct.pack("<3f", *corner) for corner in corners)
    numbers = b"".join(struct.pack("<3H", *triangle) for triangle in triangles)
    data = places + numbers
    model = {
        "asset": {"version": "2.0"}, "scenes": [{"nodes": [0]}], "nodes": [{"mesh": 0}],
        "meshes": [{"primitives": [{"attributes": {"POSITION": 0}, "indices": 1, "material": 0}]}],
        "materials": [{"pbrMetallicRoughness": {"baseColorFactor": [round(part, 5) for part in light] + [1]}}],
        "buffers": [{"byteLength": len(data), "uri": "data:application/octet-stream;base64," + base64.b64encode(data).decode()}],
        "bufferViews": [{"buffer": 0, "byteLength": len(places)}, {"buffer": 0, "byteOffset": len(places), "byteLength": len(numbers)}],
        "accessors": [{"bufferView": 0, "componentType": 5126, "count": len(corners), "type": "VEC3"},
                      {"bufferView": 1, "componentType": 5123, "count": 3 * len(triangles), "type": "SCALAR"}]}
    with open(f"{MODELS}/{name}.gltf", "w") as out:
        json.dump(model, out)
        out.write("\n")


def disc(name, radius, sides, colour):
    """Flat, in the x-y plane."""
    corners = [(radius * math.cos(2 * math.pi * (i + 0.5) / sides), radius * math.sin(2 * math.pi * (i + 0.5) / sides), 0) for i in range(sides)]
    # As wide as its radius says, whatever the number of sides.
    wide = max(x for x, _, _ in corners)
    corners = [(x * radius / wide, y * radius / wide, 0) for x, y, _ in corners]
    save(name, corners, [(0, i, i + 1) for i in range(1, sides - 1)], colour)


def box(name, size, colour):
    """Each side has corners of its own, so that its edges stay sharp."""
    corners, triangles = [], []
    for axis in range(3):
        for sign in (-1, 1):
            first = len(corners)
            for a, b in ((-1, -1), (1, -1), (1, 1), (-1, 1)):
                corner = [0.0, 0.0, 0.0]
                corner[axis], corner[(axis + 1) % 3], corner[(axis + 2) % 3] = sign, a * sign, b
                corners.append([half * part / 2 for half, part in zip(size, corner)])
            triangles += [(first, first + 1, first + 2), (first, first + 2, first + 3)]
    save(name, corners, triangles, colour)
