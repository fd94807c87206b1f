#!/usr/bin/python3
"""Packs pictures into the pages of an atlas, and writes what the game reads: pages, their materials, and where each picture lies.

Run:  content/atlases/atlas.py Menu/MenuAtlas     after a change of resources/SpriteAtlases/Menu/MenuAtlas/MenuAtlasBuilder.template
That document says what goes into the atlas, in which order and how; PemboSpriteAtlasBuilder in the game's code explains its words. The
scripts that take the pictures enter them there. What was photographed on another machine is cut out of the present pages.
Needs the packages python3-numpy and python3-pil.
"""
import glob
import json
import os
import sys

import numpy
from PIL import Image

PROJECT = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../..")
RESOURCES = os.path.join(PROJECT, "resources")
sys.path.append(os.path.join(PROJECT, "content/look"))
from templates import text_of  # noqa: E402

GAP = 4
# Pixels. The game keeps only those pages that it shows, and reads one in a few milliseconds.
LARGEST_PAGE = 512 * 512


class Sprite:
    """A picture, light with alpha, and the rectangle that it fills on the screen: left, bottom, right and top, counted in units from the
    sprite's middle. It may also be shown in parts: rectangles, each with the share that it shows, which is left, top, right and bottom
    from 0 to 1."""

    def __init__(self, picture, place=None, parts=()):
        self.picture, self.place, self.parts = picture, place, parts


def seen(mask, scale=2):
    """Left, top, right and bottom of what is seen, in whole units, so that pixels stay where they were taken."""
    rows, columns = numpy.flatnonzero(mask.any(1)), numpy.flatnonzero(mask.any(0))
    return (columns[0] // scale * scale, rows[0] // scale * scale,
            min(-(-(columns[-1] + 1) // scale) * scale, mask.shape[1]), min(-(-(rows[-1] + 1) // scale) * scale, mask.shape[0]))


def framed(picture, middle=(0, 0), scale=2):
    """Without the empty margin around it. The middle is that of the photograph."""
    height, width = picture.shape[:2]
    left, top, right, bottom = seen(picture[..., 3] > 1 / 512, scale)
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


def developed(picture):
    """As screens take it."""
    alpha = numpy.clip(picture[..., 3:], 0, 1)
    straight = numpy.clip(numpy.where(alpha > 1 / 512, picture[..., :3] / numpy.maximum(alpha, 1 / 512), 0), 0, 1)
    straight = numpy.where(straight <= 0.0031308, straight * 12.92, 1.055 * straight ** (1 / 2.4) - 0.055)
    return spread(numpy.round(numpy.concatenate([straight, alpha], -1) * 255).astype(numpy.uint8))


def spread(picture, reach=2 * GAP):
    """Clear pixels have the colour of their neighbours, or edges would be dark when they are drawn smaller."""
    colour, weight = picture[..., :3].astype(numpy.float32), (picture[..., 3:] > 0).astype(numpy.float32)
    colour *= weight
    for _ in range(reach):
        total, weights = numpy.zeros_like(colour), numpy.zeros_like(weight)
        for axis, step in ((0, 1), (0, -1), (1, 1), (1, -1)):
            total += numpy.roll(colour * weight, step, axis)
            weights += numpy.roll(weight, step, axis)
        fill = (weight == 0) & (weights > 0)
        colour = numpy.where(fill, total / numpy.maximum(weights, 1), colour)
        weight = numpy.where(fill, 1, weight)
    return numpy.concatenate([numpy.round(colour).astype(numpy.uint8), picture[..., 3:]], -1)


class Document:
    """What an atlas is made of. New pictures come last, so that the pages of the others stay as they are."""
    # Those that this tool knows, as they are for a new atlas: pictures have two pixels to a unit.
    SETTINGS = {"ShaderType": "BLEND_ALPHA", "FixBilinearFiltering": True, "BilinearFilteringPassCount": 2 * GAP, "ScaleFactor": 0.5, "PackAlgorithms": 8,
                "DiscardPaddedTransparency": True, "CanCreateMultipleAtlases": True, "AutoSyncFiles": True, "UseResolutionInName": False, "IsInitialized": True}

    def __init__(self, path):
        self.path, self.name = path, os.path.basename(path)
        self.resource = f"SpriteAtlases/{path}"
        self.folder = f"{RESOURCES}/{self.resource}"
        self.file, self.data = f"{self.folder}/{self.name}Builder.template", f"{self.folder}/{self.name}Data.template"
        self.comment = ""
        self.builder = {"type": "PemboSpriteAtlasBuilder", "m_Settings": self.SETTINGS, "m_Resolutions": [{"m_Scale": 1, "m_MaxAtlasSize": 1024}],
                        "m_TextureInfoContainer": {"m_TextureInfos": []}}
        if os.path.exists(self.file):
            with open(self.file) as file:
                self.comment = file.readline()[3:].strip()
                self.builder = json.load(file)["components"][0]
        self.packed = {}
        if os.path.exists(self.data):
            with open(self.data) as file:
                file.readline()
                self.packed = json.load(file)["components"][0]["m_Resolutions"][0]["m_SpriteDataList"]
        self.settings = self.builder["m_Settings"]
        unknown = [name for name, value in self.settings.items() if name not in (*self.SETTINGS, "CustomShader") and value]
        if unknown or self.settings["PackAlgorithms"] != 8 or self.settings["ShaderType"] == "PRE_MULTIPLIED_ALPHA":
            sys.exit(f"{self.file}: this tool packs in rows, for plain or own shaders, and knows nothing of {' '.join(unknown) or 'others'}")

    @property
    def pictures(self):
        return self.builder["m_TextureInfoContainer"]["m_TextureInfos"]

    def enter(self, sprites):
        """Photographs that were taken just now."""
        infos = {}
        for name, sprite in sprites.items():
            file = f"build/pictures/{self.path}/{name}.png"
            os.makedirs(os.path.dirname(f"{PROJECT}/{file}"), exist_ok=True)
            Image.fromarray(developed(sprite.picture)).save(f"{PROJECT}/{file}")
            infos[name] = {"m_TexturePath": file, "m_Name": name, **self.anchor(sprite)}
        if self.settings["AutoSyncFiles"]:
            known = [one["m_Name"] for one in self.pictures]
            self.pictures[:] = sorted(infos.values(), key=lambda info: known.index(info["m_Name"]) if info["m_Name"] in known else len(known))

    def anchor(self, sprite):
        """The sprite's middle on the picture, in pixels from its lower left corner."""
        if sprite.parts:
            return {"m_Parts": [{"m_Place": list(place), "m_Share": [round(side, 5) for side in share]} for place, share in sprite.parts]}
        height, width = sprite.picture.shape[:2]
        x, y = (-side / self.settings["ScaleFactor"] for side in sprite.place[:2])
        return {} if (x, y) == (width / 2, height / 2) else {"m_Anchor": "CUSTOM", "m_CustomAnchorX": x, "m_CustomAnchorY": y}

    def read(self, info):
        """A photograph. The page has what was taken before it was packed, perhaps by others."""
        file, entry = f"{PROJECT}/{info['m_TexturePath']}", self.packed.get(info["m_Name"])
        if os.path.exists(file) and (not entry or "m_Parts" in info or os.path.getmtime(file) > os.path.getmtime(self.data)):
            return numpy.asarray(Image.open(file).convert("RGBA"))
        if not entry or "m_Parts" in info:
            sys.exit(f"{info['m_TexturePath']} isn't there: photograph it first")
        page = Image.open(f"{RESOURCES}/{entry['material']}Page.png").convert("RGBA")
        (left, low), (right, high) = entry["uvs"][0], entry["uvs"][3]
        part = page.crop([round(side) for side in (left * page.width, (1 - high) * page.height, right * page.width, (1 - low) * page.height)])
        # With the clear margin that it had.
        (x, y), unit = entry["vertices"][2][:2], part.width / (entry["vertices"][1][0] - entry["vertices"][0][0])
        across, up, _ = zip(*entry["vertices"])
        whole = Image.new("RGBA", [round((max(side) - min(side)) * unit) for side in (across, up)])
        whole.paste(part, (round((x - min(across)) * unit), round((max(up) - y) * unit)))
        return numpy.asarray(whole)

    def save(self):
        os.makedirs(self.folder, exist_ok=True)
        with open(self.file, "w") as file:
            file.write(f"// {self.comment}\n{text_of({'components': [self.builder]})}\n")


class Piece:
    """A picture as it lies on a page, and its rectangles on the screen as those of a Sprite."""

    def __init__(self, document, info, share):
        picture = document.read(info)
        if share != 1:
            picture = numpy.asarray(Image.fromarray(picture).resize([max(1, round(side * share)) for side in picture.shape[1::-1]], Image.LANCZOS))
        self.picture, self.anchor = picture, info.get("m_Anchor", "MIDDLE_CENTER")
        if "m_Parts" in info:
            self.parts = [(part["m_Place"], part["m_Share"]) for part in info["m_Parts"]]
            return
        height, width = picture.shape[:2]
        row, column = {"TOP": 1, "MIDDLE": 0.5, "BOTTOM": 0}, {"LEFT": 0, "CENTER": 0.5, "RIGHT": 1}
        if self.anchor == "CUSTOM":
            x, y = info["m_CustomAnchorX"] * share, info["m_CustomAnchorY"] * share
        else:
            x, y = (place[word] * side for place, word, side in zip((column, row), reversed(self.anchor.split("_")), (width, height)))
        unit = document.settings["ScaleFactor"] / share

        def place(left, top, right, bottom):
            return tuple(side * unit for side in (left - x, height - bottom - y, right - x, height - top - y))
        left, top, right, bottom = seen(picture[..., 3] > 0) if document.settings["DiscardPaddedTransparency"] else (0, 0, width, height)
        self.picture, self.parts = picture[top:bottom, left:right], [(place(left, top, right, bottom), (0, 0, 1, 1))]
        # The sprite reaches into the corners of the whole picture, since lists lay their things side by side by their bounds.
        if (left, top, right, bottom) != (0, 0, width, height):
            self.parts += [(place(u, v, u, v), (0, 0, 0, 0)) for u, v in ((0, height), (width, 0))]

    def record(self, place, size, material):
        """Each rectangle has its corners at the lower left, lower right, upper left and upper right."""
        rows, columns = self.picture.shape[:2]
        vertices, uvs, indices = [], [], []
        for (left, bottom, right, top), (start, up, end, down) in self.parts:
            first = len(vertices)
            vertices += [[left, bottom, 0], [right, bottom, 0], [left, top, 0], [right, top, 0]]
            x, y = ([round((place[0] + columns * part) / size[0], 6) for part in (start, end)],
                    [round(1 - (place[1] + rows * part) / size[1], 6) for part in (down, up)])
            uvs += [[x[0], y[0]], [x[1], y[0]], [x[0], y[1]], [x[1], y[1]]]
            indices += [first + corner for corner in (0, 3, 1, 2, 3, 0)]
        entry = {"vertices": [[round(c, 3) for c in v] for v in vertices], "uvs": uvs, "material": material, "anchor": self.anchor}
        return entry if len(self.parts) == 1 else {**entry, "indices": indices}


def pages(pieces, widest, has_pages):
    """Neighbours in the atlas share a page, since they are seen together. So do the states of one key, or pressing it would take a moment."""
    page = {}
    for name, piece in pieces.items():
        _, (width, height) = pack(page | {name: piece}, widest)
        isState = page and name.rsplit("_", 1)[0] == next(reversed(page)).rsplit("_", 1)[0]
        if page and has_pages and width * height > LARGEST_PAGE and not isState:
            yield page
            page = {}
        page[name] = piece
    yield page


def pack(pieces, widest):
    """In rows, the highest first. Gives the place of each, and the size of the page."""
    places, x, y, high, wide = {}, GAP, GAP, 0, 0
    for name in sorted(pieces, key=lambda name: (-pieces[name].picture.shape[0], name)):
        height, width = pieces[name].picture.shape[:2]
        if x + width + GAP > widest:
            x, y, high = GAP, y + high + GAP, 0
        places[name] = x, y
        x, high = x + width + GAP, max(high, height)
        wide = max(wide, x)
    return places, (-(-wide // 64) * 64, -(-(y + high + GAP) // 64) * 64)


def compose(pieces, places, size, settings):
    page = numpy.zeros((size[1], size[0], 4), numpy.uint8)
    for name, (x, y) in places.items():
        picture = pieces[name].picture
        page[y:y + picture.shape[0], x:x + picture.shape[1]] = picture
    return spread(page, settings["BilinearFilteringPassCount"]) if settings["FixBilinearFiltering"] else page


def idle(pieces, size):
    """The share of a page on which nothing lies, in percent."""
    return round(100 - 100 * sum(one.picture.shape[0] * one.picture.shape[1] for one in pieces.values()) / (size[0] * size[1]), 2)


def looks_the_same(old, page):
    """Another processor rounds otherwise: by a hair everywhere, and by more in a few pixels at edges."""
    old, page = (numpy.concatenate([one[..., :3] * (one[..., 3:] / 255), one[..., 3:]], -1) for one in (old, page))
    return (abs(old - page).max(-1) > 2).sum() <= 20


def save_page(file, page):
    """One that looks the same stays as it is."""
    if os.path.exists(file):
        old = numpy.asarray(Image.open(file).convert("RGBA"))
        if old.shape == page.shape and looks_the_same(old, page):
            return
    Image.fromarray(page).save(file, optimize=True)


def save_pages(document, written):
    shader = document.settings["CustomShader"] if document.settings["ShaderType"] == "CUSTOM" else "Unlit/Transparent"
    used = {document.file, document.data}
    for material, page in written.items():
        file = f"{document.folder}/{material}"
        save_page(f"{file}Page.png", page)
        with open(f"{file}.asset", "w") as out:
            out.write(f'{{ "type": "Material", "m_Shader": "{shader}", "m_Textures": [{{ "m_Name": "_MainTex", "m_Texture": "{document.resource}/{material}Page" }}] }}\n')
        used |= {f"{file}Page.png", f"{file}.asset"}
    for old in {*glob.glob(f"{document.folder}/{document.name}*")} - used:
        os.remove(old)


def save_data(document, resolutions):
    def lines(scale, records):
        rows = ",\n".join(f'          "{name}": {json.dumps(record)}' for name, record in records.items())
        return f'        {{\n          "m_Scale": {scale},\n          "m_SpriteDataList": {{\n{rows}\n          }}\n        }}'
    with open(document.data, "w") as file:
        file.write(f"""// {document.comment} Made by content/atlases/atlas.py.
{{
  "components": [
    {{
      "type": "PemboSpriteAtlasData",
      "m_AtlasName": "{document.name}",
      "m_Sprites": {json.dumps([info["m_Name"] for info in document.pictures])},
      "m_Resolutions": [
""" + ",\n".join(lines(*one) for one in resolutions) + """
      ]
    }
  ]
}
""")


def build(document):
    """Writes the atlas that a document describes, and into the document what came out."""
    settings, builder, written, made = document.settings, document.builder, {}, []
    resolutions = sorted((one for one in builder["m_Resolutions"] if one.get("m_IsEnabled", True)), key=lambda one: -one["m_Scale"])
    for resolution in resolutions:
        scale, widest, records = resolution["m_Scale"], resolution["m_MaxAtlasSize"], {}
        pieces = {info["m_Name"]: Piece(document, info, scale / resolutions[0]["m_Scale"]) for info in document.pictures}
        resolution["m_Atlases"] = []
        for part in pages(pieces, widest, settings["CanCreateMultipleAtlases"]):
            places, size = pack(part, widest)
            if max(size) > widest:
                sys.exit(f"{document.file}: {' '.join(part)} need a page of {size[0]} x {size[1]}, and m_MaxAtlasSize is {widest}")
            material = document.name + str(len(written) + 1 if written else "") + (f"@{scale:g}x" if settings["UseResolutionInName"] else "")
            written[material] = compose(part, places, size, settings)
            records |= {name: piece.record(places[name], size, f"{document.resource}/{material}") for name, piece in part.items()}
            resolution["m_Atlases"].append({"m_Wastage": idle(part, size), "m_Width": size[0], "m_Height": size[1]})
        made.append((scale, records))
    save_pages(document, written)
    save_data(document, made)

    last = resolutions[-1]["m_Atlases"][-1]
    builder |= {"m_FinalAtlasWidth": last["m_Width"], "m_FinalAtlasHeight": last["m_Height"], "m_FinalAtlasWastage": last["m_Wastage"],
                "m_AtlasData": f"{document.resource}/{document.name}Data", "m_AtlasMaterials": [f"{document.resource}/{material}" for material in written],
                "m_AtlasTextures": [f"{document.resource}/{material}Page" for material in written]}
    document.save()
    print(f"{document.path}: {len(document.pictures)} pictures on {len(written)} pages")


def write(path, sprites, comment):
    """An atlas such as Controls/ControlsAtlas, of photographs that were taken just now."""
    document = Document(path)
    script = os.path.relpath(sys._getframe(1).f_code.co_filename, PROJECT)
    document.comment = f"{comment} Photographed by {script}."
    document.enter(sprites)
    build(document)


if __name__ == "__main__":
    for path in sys.argv[1:]:
        build(Document(path))
