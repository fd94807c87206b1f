"""Soft shapes, so that all toys look as if they came out of the same box, and their way into the game's model files.

A model is built facing +x with z up, one tile to a unit, and looks along +z in the game. Colours stand in its corners,
with how much of the sky each corner sees as their alpha. Parts in PAINT and TRIM take the two colours of the material
instead, so that one body serves many skins, and a LAMP shines at night: the texture coordinate says which. The second says
whether a part "stays" when the driving camera looks through the others.
"""
import math
import os
import sys

import bpy
import numpy
from mathutils import Vector
from mathutils.bvhtree import BVHTree

sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from meshes import write_mesh  # noqa: E402

# In sRGB. Plastic colours are clear and warm; nothing is grey or black.
PALETTE = {
    "grass": "8CCB5E", "grass_dark": "6FB24A", "sand": "F3D79B", "wood": "D9A066", "wood_dark": "B9783F", "rail": "F4EFE6",
    "sleeper": "8E5230", "red": "E5493A", "blue": "3E8EDE", "yellow": "FFC93C", "cream": "FFF3DC", "navy": "33476B",
    "leaf": "4FA45B", "leaf_light": "7CC46A", "pink": "F58FA8", "table": "E9C79A", "white": "FFFFFF", "lamp": "FFF3DC",
}
PAINT, TRIM, LAMP = "paint", "trim", "lamp"

RAYS = 96
# So much light comes even into the deepest corner: nothing is ever black.
LEAST = 0.22


def linear(name):
    text = PALETTE.get(name, "FFFFFF")
    channels = [int(text[i:i + 2], 16) / 255 for i in (0, 2, 4)]
    return [c / 12.92 if c <= 0.04045 else ((c + 0.055) / 1.055) ** 2.4 for c in channels]


def finish(obj, colour, bevel=0.0, segments=2):
    obj["colour"] = colour
    if bevel:
        rounding = obj.modifiers.new("round", "BEVEL")
        rounding.width, rounding.segments, rounding.limit_method = bevel, segments, "ANGLE"
        # Large flat faces stay flat, and the rounding alone turns the light.
        rounding.harden_normals = True
    for face in obj.data.polygons:
        face.use_smooth = True
    obj.data.use_auto_smooth = True
    obj.data.auto_smooth_angle = math.radians(50)
    return obj


def box(colour, size, at, bevel=0.04, turn=0.0, segments=3):
    bpy.ops.mesh.primitive_cube_add(size=1, location=at, rotation=(0, 0, turn))
    obj = bpy.context.object
    obj.scale = size
    bpy.ops.object.transform_apply(location=False, rotation=False, scale=True)
    return finish(obj, colour, bevel, segments)


def drum(colour, radius, depth, at, axis="Z", bevel=0.03, top=None, sides=28):
    turned = {"X": (0, math.pi / 2, 0), "Y": (math.pi / 2, 0, 0), "Z": (0, 0, 0)}[axis]
    bpy.ops.mesh.primitive_cone_add(vertices=sides, radius1=radius, radius2=radius if top is None else top, depth=depth,
                                    location=at, rotation=turned)
    return finish(bpy.context.object, colour, bevel)


def ball(colour, radius, at, squash=1.0, sides=20):
    bpy.ops.mesh.primitive_uv_sphere_add(segments=sides, ring_count=sides * 3 // 5, radius=radius, location=at)
    bpy.context.object.scale = (1, 1, squash)
    return finish(bpy.context.object, colour)


def tube(colour, points, radius, closed=False):
    """Along points of a path."""
    data = bpy.data.curves.new("tube", "CURVE")
    data.dimensions, data.bevel_depth, data.bevel_resolution = "3D", radius, 1
    spline = data.splines.new("POLY")
    spline.points.add(len(points) - 1)
    for point, place in zip(spline.points, points):
        point.co = (*place, 1)
    spline.use_cyclic_u = closed
    obj = bpy.data.objects.new("tube", data)
    bpy.context.collection.objects.link(obj)
    obj["colour"] = colour
    return obj


def rays_of_the_sky():
    """Directions over a half sphere, more of them where more light arrives; each is as good as the others."""
    golden = math.pi * (3 - math.sqrt(5))
    for i in range(RAYS):
        radius = math.sqrt((i + 0.5) / RAYS)
        yield radius * math.cos(i * golden), radius * math.sin(i * golden), math.sqrt(1 - radius * radius)


def rounded(vector):
    """Without the last digits, which differ from run to run."""
    return Vector([round(c, 4) + 0.0 for c in vector])


def corners():
    """Positions, normals, colours and regions of every triangle's corners, of all that has been built."""
    positions, normals, colours, regions = [], [], [], []
    graph = bpy.context.evaluated_depsgraph_get()
    for obj in list(bpy.context.scene.objects):
        evaluated = obj.evaluated_get(graph)
        mesh = evaluated.to_mesh()
        mesh.calc_normals_split()
        mesh.calc_loop_triangles()
        place, turn = obj.matrix_world, obj.matrix_world.to_3x3().inverted().transposed()
        assert obj["colour"] in (*PALETTE, PAINT, TRIM), f"there is no colour {obj['colour']}, but these: {' '.join(PALETTE)}"
        colour, region = linear(obj["colour"]), ({PAINT: 1, TRIM: 2, LAMP: 3}.get(obj["colour"], 0), "stays" in obj)
        for triangle in mesh.loop_triangles:
            for loop in triangle.loops:
                positions.append(rounded(place @ mesh.vertices[mesh.loops[loop].vertex_index].co))
                normals.append(rounded((turn @ mesh.loops[loop].normal).normalized()))
                colours.append(colour)
                regions.append(region)
        evaluated.to_mesh_clear()
    return positions, normals, colours, regions


def openness(positions, normals, reach, stands):
    """How much of the sky each corner sees, the model and the ground below it in the way."""
    triangles = [(i, i + 1, i + 2) for i in range(0, len(positions), 3)]
    solids = BVHTree.FromPolygons(positions, triangles)
    rays, known = list(rays_of_the_sky()), {}
    for position, normal in zip(positions, normals):
        key = (*(round(c, 4) for c in position), *(round(c, 2) for c in normal))
        if key not in known:
            side = normal.orthogonal().normalized()
            other = normal.cross(side)
            start, free = position + normal * 0.004, 0.0
            for x, y, z in rays:
                ray = side * x + other * y + normal * z
                distance = solids.ray_cast(start, ray, reach)[3]
                if stands and ray.z < 0:
                    ground = max(start.z, 0) / -ray.z
                    distance = ground if distance is None else min(distance, ground)
                # What is far away takes less light.
                free += 1 if distance is None or distance > reach else (distance / reach) ** 1.5 * 0.8
            known[key] = max(free / len(rays), LEAST)
        yield known[key]


SAVED = set()


def remove_others(folder):
    """The models of things that are gone. All that stay have been saved by now."""
    for name in os.listdir(folder):
        path = os.path.join(folder, name)
        if name.endswith(".glb") and os.path.realpath(path) not in SAVED:
            print(f"{name} is gone")
            os.remove(path)


def save(path, reach=0.5, stands=True, least=0.0, digits=9):
    """Writes what has been built as one mesh, and clears the table for the next model. Each corner sees at least so much sky, in so many
    digits: the last ones of a large model differ from run to run."""
    positions, normals, colours, regions = corners()
    sky = [round(max(share, least), digits) for share in openness(positions, normals, reach, stands)]
    regions = numpy.pad(numpy.array(regions, numpy.uint8), ((0, 0), (0, 2)))
    write_model(path, positions, normals, numpy.column_stack([colours, sky]), regions)
    clear()


def write_model(path, positions, normals, colours, places):
    """Writes triangles as a model file, each corner once. The last column holds its texture coordinates, in four bytes."""
    # A model file has y up and is right-handed: its x is our y, its y our z, its z our x.
    def turned(vectors):
        return numpy.array([(v.y, v.z, v.x) for v in vectors], numpy.float32)
    table = numpy.zeros(len(positions), [("position", "<f4", 3), ("normal", "i1", 4), ("colour", "<u2", 4), ("uv", places.dtype, places.shape[1])])
    table["position"] = numpy.round(turned(positions), 5) + 0.0
    table["normal"][:, :3] = numpy.round(turned(normals) * 127)
    table["colour"] = numpy.round(colours * 65535)
    table["uv"] = places
    corners_once, order = numpy.unique(table.view(f"V{table.itemsize}"), return_inverse=True)
    table = corners_once.view(table.dtype).reshape(-1)
    assert len(table) < 65536
    # Parts come in any order, so the triangles are put into one; each begins at its lowest corner.
    order = order.reshape(-1, 3)
    order = sorted(tuple(numpy.roll(triangle, -triangle.argmin())) for triangle in order)
    write_mesh(path, table, order)
    SAVED.add(os.path.realpath(path))
    print(f"{os.path.basename(path)}: {len(order)} triangles, {len(table)} corners, {os.path.getsize(path) // 1024} KiB")


def clear():
    bpy.ops.wm.read_factory_settings(use_empty=True)
