"""The surprise bag that gears fill, as it hangs beside them: 2.45 high, its origin in its middle, its star towards whoever looks at it.

Run:  blender -b --python-exit-code 1 -P content/look/bag.py
"""
import os
import sys

import bpy
from mathutils import Matrix

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path += [HERE, os.path.join(HERE, "../atlases")]
import controls  # noqa: E402
from shapes import clear, save  # noqa: E402

# Units of the screen to one of the bag's.
SCALE = 47

if __name__ == "__main__":
    clear()
    controls.bag()
    bpy.context.view_layer.update()
    for part in bpy.context.scene.objects:
        part.matrix_world = Matrix.Scale(1 / SCALE, 4) @ part.matrix_world
    bpy.context.view_layer.update()
    save(os.path.join(HERE, "../../resources/Models/Bag.glb"), reach=0.5, stands=False)
