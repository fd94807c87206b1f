"""Writes the game's model files. Needs no modelling program."""
import json
import os
import struct

import numpy

# Of each column of a table of corners: its name in the file, and how many of its numbers count. The others fill up four bytes.
COLUMNS = {"position": ("POSITION", 3), "normal": ("NORMAL", 3), "colour": ("COLOR_0", 4), "uv": ("TEXCOORD_0", 2), "uv2": ("TEXCOORD_1", 2)}
KINDS = {"f4": 5126, "i1": 5120, "u1": 5121, "u2": 5123}


def write_mesh(path, table, triangles):
    """Triangles are numbers of corners. A file has y up and is right-handed. Normals in bytes and colours and uv in two bytes each are
    shares of the largest number there; uv in one byte mean themselves."""
    def accessor(name):
        kind = table.dtype[name].base.str[1:]
        return {"bufferView": 0, "byteOffset": table.dtype.fields[name][1], "componentType": KINDS[kind], "count": len(table),
                "type": f"VEC{COLUMNS[name][1]}", **({"normalized": True} if kind in ("i1", "u2") else {})}
    names, triangles = table.dtype.names, numpy.array(triangles, "<u2")
    accessors = [accessor(name) for name in names]
    accessors[0] |= {"min": table["position"].min(0).tolist(), "max": table["position"].max(0).tolist()}
    accessors.append({"bufferView": 1, "componentType": 5123, "count": triangles.size, "type": "SCALAR"})
    vertices, indices = table.tobytes(), triangles.tobytes()
    body = vertices + indices + b"\0" * (-len(indices) % 4)
    small = ["KHR_mesh_quantization"]
    head = {
        "asset": {"version": "2.0"}, **({"extensionsUsed": small, "extensionsRequired": small} if any(one["componentType"] < 5122 for one in accessors) else {}),
        "scene": 0, "scenes": [{"nodes": [0]}], "nodes": [{"mesh": 0}],
        "meshes": [{"primitives": [{"attributes": {COLUMNS[name][0]: i for i, name in enumerate(names)}, "indices": len(names)}]}],
        "accessors": accessors,
        "bufferViews": [{"buffer": 0, "byteLength": len(vertices), "byteStride": table.itemsize, "target": 34962},
                        {"buffer": 0, "byteOffset": len(vertices), "byteLength": len(indices), "target": 34963}],
        "buffers": [{"byteLength": len(body)}]}
    text = json.dumps(head, separators=(",", ":")).encode()
    text += b" " * (-len(text) % 4)
    os.makedirs(os.path.dirname(path), exist_ok=True)
    with open(path, "wb") as file:
        file.write(struct.pack("<4sII", b"glTF", 2, 28 + len(text) + len(body)))
        file.write(struct.pack("<I4s", len(text), b"JSON") + text + struct.pack("<I4s", len(body), b"BIN\0") + body)
