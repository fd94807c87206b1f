"""What the pictures of the atlases are made of, besides the shape kit: thick plates and pillows with any outline, and the photographer.

Controls are built towards a viewer who stands behind them (-x): u is to the right, v is up, and a unit is one of the screen's.
"""
import colorsys
import math
import os
import sys
import tempfile

import bmesh
import bpy
import numpy
from mathutils import Matrix, Vector

sys.path.append(os.path.join(os.path.dirname(os.path.abspath(__file__)), "../look"))
import parts  # noqa: E402, F401  The colours of the toys, to which these are added.
import shapes  # noqa: E402
from atlas import framed, with_patch  # noqa: E402
from shapes import PAINT, PALETTE, ball, drum, finish, tube  # noqa: E402, F401

PALETTE.update({
    "orange": "F7923B", "iris": "9B78E0", "sky": "8FD0F5", "sea": "3FB4E8", "brass": "FFB81F", "amber": "FDB827", "smoke": "FFFDF6", "salmon": "F4716B",
    "ray": "FFF3C4", "ray_light": "FFFBE8", "milk": "FFFFFF", "bin": "7C9CCB", "bin_light": "C6D6EC", "hand": "F3BE86", "lever": "E9C48C",
    "lever_sign": "FFF0D0", "hollow": "A9713F", "hollow_light": "C08A55",
})

# Paints that shine by themselves, and how much.
SHINING = {"ray": 0.25, "ray_light": 0.35}


def deep(name):
    """The same paint in the shade: edges and lips of what one touches."""
    shade = name + "_deep"
    if shade not in PALETTE:
        h, s, v = colorsys.rgb_to_hsv(*(int(PALETTE[name][i:i + 2], 16) / 255 for i in (0, 2, 4)))
        PALETTE[shade] = "".join(f"{round(c * 255):02X}" for c in colorsys.hsv_to_rgb(h, min(s * 1.12 + 0.03, 1), v * 0.78))
    return shade


def soft(name):
    """The same paint, milky: hollows in which things lie."""
    shade = name + "_soft"
    if shade not in PALETTE:
        PALETTE[shade] = "".join(f"{round(int(PALETTE[name][i:i + 2], 16) * 0.55 + int('FFEFD0'[i:i + 2], 16) * 0.45):02X}" for i in (0, 2, 4))
    return shade


def pale(name, much=0.62):
    """The same paint when it can't be used now: close to the background."""
    shade = name + "_pale"
    if shade not in PALETTE:
        mixed = [round(int(PALETTE[name][i:i + 2], 16) * (1 - much) + int("F7E6C8"[i:i + 2], 16) * much) for i in (0, 2, 4)]
        PALETTE[shade] = "".join(f"{c:02X}" for c in mixed)
    return shade


# Outlines are lists of points in a plane, u to the right and v up.


def arc(middle, radius, start, end, steps=10):
    """Angles in degrees, counted from the right against the clock."""
    return [(middle[0] + radius * math.cos(math.radians(start + (end - start) * i / steps)),
             middle[1] + radius * math.sin(math.radians(start + (end - start) * i / steps))) for i in range(steps + 1)]


def circle(radius, middle=(0, 0), steps=32):
    return arc(middle, radius, 0, 360, steps)[:-1]


def rounded(points, radius, steps=6):
    """A polygon whose corners are round; a radius for each, or one for all."""
    radii = radius if isinstance(radius, (list, tuple)) else [radius] * len(points)
    outline = []
    for i, (x, y) in enumerate(points):
        corner = Vector((x, y))
        back, on = Vector(points[i - 1]) - corner, Vector(points[(i + 1) % len(points)]) - corner
        half = back.angle(on) / 2
        length = min(radii[i] / max(math.tan(half), 1e-3), back.length * 0.49, on.length * 0.49)
        if length < 1e-4:
            outline.append((x, y))
            continue
        a, b = corner + back.normalized() * length, corner + on.normalized() * length
        real = length * math.tan(half)
        middle = corner + (back.normalized() + on.normalized()).normalized() * (real / math.sin(half))
        start = math.atan2(a.y - middle.y, a.x - middle.x)
        turn = (math.atan2(b.y - middle.y, b.x - middle.x) - start + math.pi) % math.tau - math.pi
        outline += [(middle.x + real * math.cos(start + turn * s / steps), middle.y + real * math.sin(start + turn * s / steps))
                    for s in range(steps + 1)]
    return outline


def panel(width, height, radius, middle=(0, 0), steps=8):
    x, y = width / 2, height / 2
    return rounded([(middle[0] + a * x, middle[1] + b * y) for a, b in ((-1, -1), (1, -1), (1, 1), (-1, 1))], radius, steps)


def line(points, width, steps=6):
    """A thick line with round ends."""
    places = [Vector(p) for p in points]
    left, right = [], []
    for i, p in enumerate(places):
        before = (p - places[i - 1]).normalized() if i else None
        after = (places[i + 1] - p).normalized() if i + 1 < len(places) else None
        way = ((before or after) + (after or before)).normalized()
        aside = Vector((-way.y, way.x))
        reach = width / 2 / max(aside.dot(Vector((-(after or before).y, (after or before).x))), 0.5)
        left.append(p + aside * reach)
        right.append(p - aside * reach)
    def cap(at, way):
        angle = math.degrees(math.atan2(way.y, way.x))
        return arc(at, width / 2, angle - 90, angle + 90, steps)[1:-1]
    return [tuple(p) for p in right] + cap(places[-1], places[-1] - places[-2]) + [tuple(p) for p in reversed(left)] \
        + cap(places[0], places[0] - places[1])


def cog(inner, outer, teeth, tooth=0.52, radius=None):
    """A gear wheel's outline."""
    corners = []
    for i in range(teeth):
        middle = math.tau * i / teeth
        half = math.pi / teeth * tooth
        for reach, angle in ((inner, -half * 1.25), (outer, -half * 0.8), (outer, half * 0.8), (inner, half * 1.25)):
            corners.append((reach * math.cos(middle + angle), reach * math.sin(middle + angle)))
    return rounded(corners, radius or outer * 0.06, 3)


def moved(outline, u=0, v=0, scale=1, turn=0):
    c, s = math.cos(math.radians(turn)) * scale, math.sin(math.radians(turn)) * scale
    return [(x * c - y * s + u, x * s + y * c + v) for x, y in outline]


TO_VIEWER = Matrix(((0, 0, -1), (-1, 0, 0), (0, 1, 0))).to_4x4()


def plate(colour, outlines, thick, bevel, at=(0, 0, 0), facing=TO_VIEWER, turn=0.0, back=False):
    """A flat piece with round edges, thick as said, that lies on its place. Outlines within others are holes. Without its back it is
    half as heavy."""
    if not isinstance(outlines[0][0], (list, tuple)):
        outlines = [outlines]
    data = bpy.data.curves.new("plate", "CURVE")
    data.dimensions, data.fill_mode = "2D", "BOTH"
    data.bevel_depth, data.bevel_resolution, data.offset = bevel, 2, -bevel
    data.extrude = max(thick / 2 - bevel, 1e-4)
    for outline in outlines:
        spline = data.splines.new("POLY")
        spline.points.add(len(outline) - 1)
        for point, (u, v) in zip(spline.points, outline):
            point.co = (u, v, 0, 1)
        spline.use_cyclic_u = True
    flat = bpy.data.objects.new("plate", data)
    bpy.context.collection.objects.link(flat)
    graph = bpy.context.evaluated_depsgraph_get()
    mesh = bpy.data.meshes.new_from_object(flat.evaluated_get(graph))
    bpy.data.objects.remove(flat)
    work = bmesh.new()
    work.from_mesh(mesh)
    bmesh.ops.remove_doubles(work, verts=work.verts, dist=max(bevel * 0.01, 1e-6))
    work.normal_update()
    if not back:
        bmesh.ops.delete(work, geom=[f for f in work.faces if f.normal.z < -0.02], context="FACES")
    work.to_mesh(mesh)
    work.free()
    obj = bpy.data.objects.new("plate", mesh)
    bpy.context.collection.objects.link(obj)
    obj.matrix_world = Matrix.Translation(at) @ facing @ Matrix.Rotation(turn, 4, "Z") @ Matrix.Translation((0, 0, thick / 2))
    flatten = obj.modifiers.new("flat", "WEIGHTED_NORMAL")
    flatten.weight, flatten.keep_sharp = 100, True
    return finish(obj, colour)


def pillow(colour, outline, thick, edge, swell=0.0, at=(0, 0, 0), facing=TO_VIEWER, steps=5):
    """Like a plate, but its face swells a little, as if it were pressed from thick plastic. For outlines without bays."""
    points = [Vector(p) for p in outline]
    middle = sum(points, Vector((0, 0))) / len(points)
    normals = []
    for i, p in enumerate(points):
        way = (points[(i + 1) % len(points)] - points[i - 1]).normalized()
        normals.append(Vector((way.y, -way.x)))
    rings = [(0.0, 0.0, 1.0)]
    rings += [(edge * (1 - math.cos(math.pi / 2 * i / steps)), thick - edge + edge * math.sin(math.pi / 2 * i / steps), 1.0)
              for i in range(steps + 1)]
    rings += [(edge, thick + swell * (1 - s * s), s) for s in (0.8, 0.55, 0.28)]
    verts, faces, count = [], [], len(points)
    for inset, height, scale in rings:
        for p, n in zip(points, normals):
            q = middle + (p - n * inset - middle) * scale
            verts.append((q.x, q.y, height))
    verts.append((middle.x, middle.y, thick + swell))
    for r in range(len(rings) - 1):
        for i in range(count):
            j = (i + 1) % count
            faces.append((r * count + i, r * count + j, (r + 1) * count + j, (r + 1) * count + i))
    last = (len(rings) - 1) * count
    faces += [(last + i, last + (i + 1) % count, len(verts) - 1) for i in range(count)]
    mesh = bpy.data.meshes.new("pillow")
    mesh.from_pydata(verts, [], faces)
    obj = bpy.data.objects.new("pillow", mesh)
    bpy.context.collection.objects.link(obj)
    obj.matrix_world = Matrix.Translation(at) @ facing
    return finish(obj, colour)


# The photographer. Every control has the same sun, and a soft dark patch in place of its shadow.

def plastic(name):
    """The one material of all toys."""
    made = bpy.data.materials.new(name)
    made.use_nodes = True
    shader = made.node_tree.nodes["Principled BSDF"]
    if name in SHINING:
        shader.inputs["Emission"].default_value = (*shapes.linear(name), 1)
        shader.inputs["Emission Strength"].default_value = SHINING[name]
    shader.inputs["Base Color"].default_value = (*shapes.linear(name), 1)
    shader.inputs["Roughness"].default_value = 0.4
    shader.inputs["Specular"].default_value = 0.35
    return made


def set_up(samples=48):
    """An empty studio, which renders with few threads: others work here too."""
    bpy.ops.wm.read_factory_settings(use_empty=True)
    scene = bpy.context.scene
    scene.render.engine, scene.cycles.device = "CYCLES", "CPU"
    scene.cycles.samples, scene.cycles.use_denoising, scene.cycles.use_adaptive_sampling = samples, False, False
    scene.cycles.max_bounces, scene.cycles.sample_clamp_indirect = 4, 3
    scene.render.threads_mode, scene.render.threads = "FIXED", 3
    scene.render.film_transparent, scene.render.use_persistent_data = True, True
    scene.view_settings.view_transform = "Standard"

    camera = bpy.data.cameras.new("screen")
    camera.type, camera.sensor_fit, camera.clip_end = "ORTHO", "VERTICAL", 5000
    view = bpy.data.objects.new("screen", camera)
    scene.collection.objects.link(view)
    scene.camera = view

    light = bpy.data.lights.new("sun", "SUN")
    light.energy, light.angle, light.color = 2.8, math.radians(9), (1.0, 0.95, 0.86)
    lamp = bpy.data.objects.new("sun", light)
    pitch, yaw = math.radians(38), math.radians(28)
    way = Vector((math.cos(pitch) * math.cos(yaw), -math.cos(pitch) * math.sin(yaw), -math.sin(pitch)))
    lamp.rotation_euler = way.to_track_quat("-Z", "Y").to_euler()
    scene.collection.objects.link(lamp)
    scene.world = bpy.data.worlds.new("sky")
    scene.world.use_nodes = True
    scene.world.node_tree.nodes["Background"].inputs[0].default_value = (1, 1, 1, 1)
    scene.world.node_tree.nodes["Background"].inputs[1].default_value = 0.55


def photograph(build, width, height, middle=(0, 0), washed=False, scale=2):
    """What stands around a place of the screen, as light with alpha. Washed colours say that it can't be used now."""
    scene, before = bpy.context.scene, set(bpy.context.scene.objects)
    build()
    for obj in set(scene.objects) - before:
        colour = obj["colour"]
        obj.data.materials.clear()
        obj.data.materials.append(plastic(pale(colour) if washed else colour))
    u, v = middle
    scene.camera.data.ortho_scale = height
    scene.camera.matrix_world = Matrix.Translation((-1000, -u, v)) @ Vector((1, 0, 0)).to_track_quat("-Z", "Y").to_matrix().to_4x4()
    scene.render.resolution_x, scene.render.resolution_y = round(width * scale), round(height * scale)
    picture = render()
    for obj in set(scene.objects) - before:
        bpy.data.objects.remove(obj)
    return picture


def shown(build, width, height, middle=(0, 0), washed=False, has_patch=True):
    """Cut out, above a soft dark patch unless it shines by itself."""
    picture = photograph(build, width, height, middle, washed)
    return framed(with_patch(picture) if has_patch else picture, middle)


def render():
    """Its grain is smoothed away between the edges of paint and shape."""
    scene, layer = bpy.context.scene, bpy.context.view_layer
    layer.use_pass_normal = layer.use_pass_diffuse_color = True
    scene.use_nodes = True
    tree = scene.node_tree
    tree.nodes.clear()
    width, height = scene.render.resolution_x, scene.render.resolution_y
    with tempfile.TemporaryDirectory() as folder:
        seen, file = tree.nodes.new("CompositorNodeRLayers"), tree.nodes.new("CompositorNodeOutputFile")
        file.base_path = folder
        file.format.file_format, file.format.color_mode, file.format.color_depth = "OPEN_EXR", "RGBA", "32"
        file.file_slots.clear()
        for name, output in (("light", "Image"), ("paint", "DiffCol"), ("way", "Normal")):
            file.file_slots.new(name)
            tree.links.new(seen.outputs[output], file.inputs[name])
        bpy.ops.render.render()

        def read(name):
            image = bpy.data.images.load(f"{folder}/{name}{scene.frame_current:04d}.exr")
            image.colorspace_settings.name = "Non-Color"
            pixels = numpy.empty(width * height * 4, numpy.float32)
            image.pixels.foreach_get(pixels)
            bpy.data.images.remove(image)
            return pixels.reshape(height, width, 4)[::-1]
        return smooth(read("light"), read("paint")[..., :3], read("way")[..., :3])


def smooth(picture, paint, way, reach=4):
    """Light changes slowly on a surface: each pixel takes that of its neighbours with the same paint and direction."""
    alpha = picture[..., 3:]
    known = (paint.max(-1, keepdims=True) > 0.01) & (alpha > 0.01)
    light = numpy.where(known, picture[..., :3] / numpy.maximum(paint, 0.02), picture[..., :3])
    def shifted(a, dy, dx):
        return numpy.roll(a, (dy, dx), (0, 1))
    # What a pixel is like is told by its near surroundings, since its own light is grainy.
    near = sum(shifted(light, dy, dx) for dy in (-1, 0, 1) for dx in (-1, 0, 1)) / 9
    total, weights = numpy.zeros_like(light), numpy.zeros_like(alpha)
    for dy in range(-reach, reach + 1):
        for dx in range(-reach, reach + 1):
            apart = ((shifted(paint, dy, dx) - paint) ** 2).sum(-1, keepdims=True) / 0.0015
            apart += ((shifted(way, dy, dx) - way) ** 2).sum(-1, keepdims=True) / 0.012
            bright = numpy.maximum(near.mean(-1, keepdims=True), 0.05)
            apart += ((shifted(near, dy, dx) - near) ** 2).sum(-1, keepdims=True) / (0.012 * bright * bright)
            apart += (dx * dx + dy * dy) / (reach * reach * 0.8)
            weight = numpy.exp(-apart) * shifted(known, dy, dx)
            total += shifted(light, dy, dx) * weight
            weights += weight
    result = numpy.where(known & (weights > 0), total / numpy.maximum(weights, 1e-6) * numpy.maximum(paint, 0.02), picture[..., :3])
    return numpy.concatenate([result, alpha], -1)
