"""Makes the arrow that flies ahead of a hand that swipes, and plain shapes.

Run:  python3 content/hints/make.py
Needs the package python3-pil.
"""
import os

from PIL import Image, ImageDraw, ImageFilter

PICTURE = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../resources/Textures/Hints/Arrow.png")
SIZE, FINER = 128, 4
# Points to the right, as signs on keys do.
OUTLINE = [(0.9, 0.5), (0.52, 0.16), (0.52, 0.36), (0.14, 0.36), (0.14, 0.64), (0.52, 0.64), (0.52, 0.84)]


def shape(width):
    """The arrow with round corners, so thick around its outline."""
    mask = Image.new("L", (SIZE * FINER,) * 2)
    draw = ImageDraw.Draw(mask)
    points = [(x * SIZE * FINER, y * SIZE * FINER) for x, y in OUTLINE]
    draw.polygon(points, 255)
    draw.line(points + points[:2], 255, width * FINER, "curve")
    return mask.resize((SIZE, SIZE), Image.LANCZOS)


picture = Image.new("RGBA", (SIZE, SIZE), "#3E8EDE")
picture.putalpha(shape(18).filter(ImageFilter.GaussianBlur(1)))
picture.alpha_composite(Image.merge("RGBA", [*Image.new("RGB", (SIZE, SIZE), "#FFF7DC").split(), shape(6)]))
picture.save(PICTURE, optimize=True)

# What lies behind round and square controls.
whole = SIZE * FINER
for name, corner in (("Disc", whole // 2), ("Plate", whole * 3 // 10)):
    mask = Image.new("L", (whole, whole))
    ImageDraw.Draw(mask).rounded_rectangle((FINER, FINER, whole - FINER, whole - FINER), corner, 255)
    picture = Image.new("RGBA", (SIZE, SIZE), "white")
    picture.putalpha(mask.resize((SIZE, SIZE), Image.LANCZOS))
    picture.save(os.path.join(os.path.dirname(PICTURE), name + ".png"), optimize=True)
