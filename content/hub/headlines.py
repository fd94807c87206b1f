"""Draws the headline of the card with the maker's other games in each language, in the letters of the game's own headlines.

    /usr/bin/python3 content/hub/headlines.py

Needs the packages python3-pil, fonts-noto-cjk and fonts-noto-core.
"""
import json
from pathlib import Path

from PIL import Image, ImageDraw, ImageFont

ROOT = Path(__file__).resolve().parent.parent.parent
TARGET = ROOT / "resources/Creatives/PemboNetworkHub/Localization/MorePemboBanner"
SIZE, RIM, FINER = (640, 96), 5, 3
COLOUR, CREAM = "#e5493a", "#fffbf0"
NOTO = "/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc"
FONTS = {"hi": ("/usr/share/fonts/truetype/noto/NotoSansDevanagari-Bold.ttf", 0), "ja": (NOTO, 0), "zh": (NOTO, 2)}


def letters(language, size):
    file, face = FONTS.get(language, (ROOT / "resources/Fonts/Nunito-Black.ttf", 0))
    return ImageFont.truetype(str(file), size, index=face)


for table in sorted((ROOT / "resources/Configs/Localization").glob("*/Hub.json")):
    language = table.parent.name.split("-")[0]
    text = json.loads(table.read_text())["HUB_HEADER"].replace("␠", " ")
    picture = Image.new("RGBA", [side * FINER for side in SIZE], CREAM + "00")
    draw, size = ImageDraw.Draw(picture), 64 * FINER
    while draw.textlength(text, font=letters(language, size)) > picture.width - 4 * RIM * FINER:
        size -= FINER
    draw.text((picture.width / 2, picture.height / 2), text, COLOUR, letters(language, size), anchor="mm", stroke_width=RIM * FINER, stroke_fill=CREAM)
    TARGET.mkdir(parents=True, exist_ok=True)
    picture.resize(SIZE, Image.LANCZOS).save(TARGET / f"MorePemboMagic_{language.upper()}.png", optimize=True)
