"""Packs pictures into the pages of an atlas, and writes what the game reads: pages, their materials, and where each picture lies."""
import glob
import json
import os

import numpy
from PIL import Image

RESOURCES = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../resources")
GAP = 4
# Pixels. The game keeps only those pages that it shows, and reads one in a few milliseconds.
LARGEST_PAGE = 512 * 512


class Sprite:
    """A picture, light with alpha, and the rectangles that it fills on the screen: left, bottom, right and top, counted in units from
    its middle. A part of it can fill a larger one; it is named by its own left, top, right and bottom, from 0 to 1."""

    def __init__(self, picture, *places):
        self.picture, self.places = picture, [place if len(place) == 2 else (place, (0, 0, 1, 1)) for place in places]


def framed(picture, middle=(0, 0), scale=2):
    """Without the empty margin around it. The middle is that of the photograph."""
    height, width = picture.shape[:2]
    seen = picture[..., 3] > 1 / 512
    rows, columns = numpy.flatnonzero(seen.any(1)), numpy.flatnonzero(seen.any(0))
    # Whole units, so that pixels stay where they were taken.
    top, bottom = rows[0] // scale * scale, -(-(rows[-1] + 1) // scale) * scale
    left, right = columns[0] // scale * scale, -(-(columns[-1] + 1) // scale) * scale
    u, v = middle
    return Sprite(picture[top:bottom, left:right],
                  (u + (left - width / 2) / scale, v + (height / 2 - bottom) / scale, u + (right - width / 2) / scale, v + (height / 2 - top) / scale))


def blurred(picture, reach):
    for axis in (0, 1):
        for _ in range(3):
            total = numpy.cumsum(numpy.concatenate([numpy.repeat(picture.take([0], axis), reach + 1, axis), picture,
                                                    numpy.repeat(picture.take([-1], axis), reach, axis)], axis), axis)
            size = picture.shape[axis]
            low, high = numpy.arange(size), numpy.arange(size) + 2 * reach + 1
            picture = (total.take(high, axis) - total.take(low, axis)) / (2 * reach + 1)
    return picture


def with_patch(picture, down=11, right=6, scale=2):
    """The soft dark patch below it, a little lower and further right."""
    down, right = down * scale, right * scale
    patch = numpy.pad(blurred(picture[..., 3:], 3 * scale), ((down, 0), (right, 0), (0, 0)))[:picture.shape[0], :picture.shape[1]] * 0.4
    hidden = patch * (1 - picture[..., 3:])
    return picture + numpy.concatenate([hidden * numpy.array([0.16, 0.08, 0.05], numpy.float32), hidden], -1)


class Plan:
    """What an atlas is made of, in which order and how: a document beside it, PemboSpriteAtlasBuilder in the game's code. New pictures
    come last, so that the pages of the others stay as they are."""

    def __init__(self, path):
        name = os.path.basename(path)
        self.file = f"{RESOURCES}/SpriteAtlases/{path}/{name}Builder.template"
        self.builder = {"type": "PemboSpriteAtlasBuilder", "m_TextureInfoContainer": {"m_TextureInfos": []}, "m_Resolutions": [{"m_Scale": 1, "m_MaxAtlasSize": 1024}],
                        "m_Settings": {"CanCreateMultipleAtlases": True, "IsInitialized": True}, "m_AtlasData": f"SpriteAtlases/{path}/{name}Data"}
        if os.path.exists(self.file):
            with open(self.file) as file:
                self.builder = json.loads(file.read().split("\n", 1)[1])["components"][0]
        self.resolution = self.builder["m_Resolutions"][0]
        self.widest = self.resolution["m_MaxAtlasSize"]
        self.has_pages = self.builder["m_Settings"]["CanCreateMultipleAtlases"]

    def in_order(self, sprites):
        known = [one["m_Name"] for one in self.builder["m_TextureInfoContainer"]["m_TextureInfos"]]
        return {name: sprites[name] for name in sorted(sprites, key=lambda name: known.index(name) if name in known else len(known))}

    def keep(self, sprites, made):
        """With what has come out: the share that lies idle, width and height of each page."""
        self.builder["m_TextureInfoContainer"]["m_TextureInfos"] = [{"m_Name": name} for name in sprites]
        self.resolution["m_Atlases"] = [{"m_Wastage": round(idle, 2), "m_Width": width, "m_Height": height} for idle, width, height in made]
        with open(self.file, "w") as file:
            file.write("// What the atlas beside it is made of, for content/atlases.\n" + json.dumps({"components": [self.builder]}, indent=2) + "\n")


def pages(sprites, plan):
    """Neighbours in the atlas share a page, since they are seen together. So do the states of one key, or pressing it would take a moment."""
    page = {}
    for name, sprite in sprites.items():
        _, width, height = pack(page | {name: sprite}, plan.widest)
        isState = page and name.rsplit("_", 1)[0] == next(reversed(page)).rsplit("_", 1)[0]
        if page and plan.has_pages and width * height > LARGEST_PAGE and not isState:
            yield page
            page = {}
        page[name] = sprite
    yield page


def pack(sprites, widest):
    """In rows, the highest first. Gives the place of each, and the size of the page."""
    places, x, y, high, wide = {}, GAP, GAP, 0, 0
    for name in sorted(sprites, key=lambda name: (-sprites[name].picture.shape[0], name)):
        height, width = sprites[name].picture.shape[:2]
        if x + width + GAP > widest:
            x, y, high = GAP, y + high + GAP, 0
        places[name] = x, y
        x, high = x + width + GAP, max(high, height)
        wide = max(wide, x)
    return places, -(-wide // 64) * 64, -(-(y + high + GAP) // 64) * 64


def developed(page):
    """As screens take it. Clear pixels have the colour of their neighbours, or edges would be dark when they are drawn smaller."""
    colour, alpha = page[..., :3].copy(), page[..., 3:].copy()
    known = alpha > 1 / 512
    straight = numpy.where(known, colour / numpy.maximum(alpha, 1 / 512), 0)
    weight = known.astype(numpy.float32)
    for _ in range(GAP * 2):
        total, weights = numpy.zeros_like(straight), numpy.zeros_like(weight)
        for axis, step in ((0, 1), (0, -1), (1, 1), (1, -1)):
            total += numpy.roll(straight * weight, step, axis)
            weights += numpy.roll(weight, step, axis)
        fill = (weight == 0) & (weights > 0)
        straight = numpy.where(fill, total / numpy.maximum(weights, 1), straight)
        weight = numpy.where(fill, 1, weight)
    straight = numpy.clip(straight, 0, 1)
    straight = numpy.where(straight <= 0.0031308, straight * 12.92, 1.055 * straight ** (1 / 2.4) - 0.055)
    return numpy.round(numpy.concatenate([straight, numpy.clip(alpha, 0, 1)], -1) * 255).astype(numpy.uint8)


def record(sprite, place, width, height, material):
    """Each rectangle has its corners at the lower left, lower right, upper left and upper right."""
    rows, columns = sprite.picture.shape[:2]
    vertices, uvs, indices = [], [], []
    for (left, bottom, right, top), (start, up, end, down) in sprite.places:
        first = len(vertices)
        vertices += [[left, bottom, 0], [right, bottom, 0], [left, top, 0], [right, top, 0]]
        x, y = ([round((place[0] + columns * part) / width, 6) for part in (start, end)],
                [round(1 - (place[1] + rows * part) / height, 6) for part in (down, up)])
        uvs += [[x[0], y[0]], [x[1], y[0]], [x[0], y[1]], [x[1], y[1]]]
        indices += [first + corner for corner in (0, 3, 1, 2, 3, 0)]
    entry = {"vertices": [[round(c, 3) for c in v] for v in vertices], "uvs": uvs, "material": material}
    return entry if len(sprite.places) == 1 else {**entry, "indices": indices}


def write_material(path, name):
    path = f"SpriteAtlases/{path}/{name}"
    with open(f"{RESOURCES}/{path}.asset", "w") as file:
        file.write(f'{{ "type": "Material", "m_Shader": "Unlit/Transparent", "m_Textures": [{{ "m_Name": "_MainTex", "m_Texture": "{path}Page" }}] }}\n')


def write(path, sprites, comment, maker="make.py"):
    """An atlas such as Controls/ControlsAtlas."""
    plan = Plan(path)
    sprites = plan.in_order(sprites)
    folder, name = os.path.split(os.path.join(RESOURCES, "SpriteAtlases", path))
    os.makedirs(f"{folder}/{name}", exist_ok=True)
    for old in glob.glob(f"{folder}/{name}/{name}*"):
        os.remove(old)
    entries, made = [], []
    for number, part in enumerate(pages(sprites, plan), 1):
        places, width, height = pack(part, plan.widest)
        filled = sum(one.picture.shape[0] * one.picture.shape[1] for one in part.values())
        made.append((100 - 100 * filled / (width * height), width, height))
        page = numpy.zeros((height, width, 4), numpy.float32)
        for sprite, (x, y) in places.items():
            picture = part[sprite].picture
            page[y:y + picture.shape[0], x:x + picture.shape[1]] = picture
        material = name if number == 1 else f"{name}{number}"
        Image.fromarray(developed(page)).save(f"{folder}/{name}/{material}Page.png", optimize=True)
        write_material(path, material)
        entries += [f'          "{sprite}": {json.dumps(record(part[sprite], places[sprite], width, height, f"SpriteAtlases/{path}/{material}"))}' for sprite in part]
    records = ",\n".join(entries)
    with open(f"{folder}/{name}/{name}Data.template", "w") as file:
        file.write(f"""// {comment} Made by content/atlases/{maker}.
{{
  "components": [
    {{
      "type": "PemboSpriteAtlasData",
      "m_AtlasName": "{name}",
      "m_Sprites": {json.dumps(list(sprites))},
      "m_Resolutions": [
        {{
          "m_Scale": {plan.resolution["m_Scale"]},
          "m_SpriteDataList": {{
{records}
          }}
        }}
      ]
    }}
  ]
}}
""")
    plan.keep(sprites, made)
    print(f"{path}: {len(sprites)} pictures on {number} pages")
