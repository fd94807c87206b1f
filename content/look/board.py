"""Makes a bare tile and the wooden frame around a board.

Run:  blender -b --python-exit-code 1 -P content/look/board.py
"""
import os
import sys

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.append(HERE)
from shapes import PAINT, box, clear, save  # noqa: E402

MODELS = os.path.join(HERE, "../../resources/Models")


def tile():
    box(PAINT, (0.985, 0.985, 0.16), (0, 0, -0.08), 0.035)
    save(f"{MODELS}/Board/Tile.glb", stands=False)


def board(width, depth):
    """The wooden frame under so many tiles."""
    box("wood", (width + 0.3, depth + 0.3, 0.26), (0, 0, -0.23), 0.1, segments=5)
    save(f"{MODELS}/Board/Frame{width}x{depth}.glb", stands=False)


clear()
tile()
board(9, 6)
