"""Makes a bare tile.

Run:  blender -b --python-exit-code 1 -P content/look/board.py
"""
import os
import sys

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.append(HERE)
from shapes import PAINT, box, clear, save  # noqa: E402

clear()
box(PAINT, (0.985, 0.985, 0.16), (0, 0, -0.08), 0.035)
save(os.path.join(HERE, "../../resources/Models/Board/Tile.glb"), stands=False)
