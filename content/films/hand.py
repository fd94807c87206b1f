"""Shows a hand where a script touches the game: reads the pictures of a film, and writes them on.

    content/films/hand.py TOUCHES <pictures >pictures

Pictures are 1280 x 720, 30 a second. Of the script's steps it knows `wait`, `tap` and `drag`, with places in pixels. Needs the package
python3-pil.
"""
import json
import os
import re
import sys

from PIL import Image

WIDE, HIGH, PICTURES = 1280, 720, 30
# A finger stays so long for a tap, and after each touch.
TAP, PAUSE = 0.1, 0.1
# The hand comes before a touch and goes after it.
BEFORE, AFTER = 0.7, 0.5
ATLAS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../resources/SpriteAtlases/Controls/ControlsAtlas")


def read_touches(path):
    """From when to when, and from where to where."""
    touches, now = [], 0.0
    with open(path, encoding="utf-8") as script:
        for line in script:
            word, *rest = line.split("#")[0].split() or [""]
            if word == "wait":
                now += float(rest[0])
            elif word in ("tap", "drag"):
                start = float(rest[0]), float(rest[1])
                end, seconds = (start, TAP) if word == "tap" else ((float(rest[3]), float(rest[4])), float(rest[6]))
                touches.append((now, now + seconds, start, end))
                now += seconds + PAUSE
            elif word:
                raise ValueError(f"{path}: no hand for \"{line.strip()}\"")
    return touches


def read_hand(scale=0.75):
    """The hand of the game's own hints, and where its fingertip is."""
    with open(f"{ATLAS}/ControlsAtlasData.template", encoding="utf-8") as file:
        sprite = json.loads(re.search(r'"Hand": (\{.*?\})', file.read()).group(1))
    page = Image.open(f"{ATLAS}/{os.path.basename(sprite['material'])}Page.png").convert("RGBA")
    (left, low), (right, high) = sprite["uvs"][0], sprite["uvs"][3]
    picture = page.crop([round(v) for v in (left * page.width, (1 - high) * page.height, right * page.width, (1 - low) * page.height)])
    (x, bottom, _), (end, top, _) = sprite["vertices"][0], sprite["vertices"][3]
    picture = picture.resize((round((end - x) * scale), round((top - bottom) * scale)), Image.LANCZOS)
    return picture, (-x * scale, top * scale)


def ease(part):
    part = min(max(part, 0), 1)
    return part * part * (3 - 2 * part)


def find_hand(touches, time):
    """Its place, how large it is and how much of it is seen. It is smaller while it presses."""
    for start, end, first, last in touches:
        if not start - BEFORE <= time <= end + AFTER:
            continue
        way = ease((time - start) / (end - start))
        come, go = ease((time - start + BEFORE) / BEFORE), ease((time - end) / AFTER)
        aside = 60 * (1 - come) + 40 * go
        place = [a + (b - a) * way for a, b in zip(first, last)]
        return (place[0] + aside, place[1] - aside), 1.0 + 0.12 * (1 - come + go), come * (1 - go)
    return None


def main():
    touches = read_touches(sys.argv[1])
    hand, tip = read_hand()
    number = 0
    while len(picture := sys.stdin.buffer.read(WIDE * HIGH * 4)) == WIDE * HIGH * 4:
        found = find_hand(touches, number / PICTURES)
        if found:
            (x, y), size, seen = found
            shown = hand.resize((round(hand.width * size), round(hand.height * size)), Image.BILINEAR)
            shown.putalpha(shown.getchannel("A").point(lambda alpha: round(alpha * seen)))
            image = Image.frombytes("RGBA", (WIDE, HIGH), picture)
            layer = Image.new("RGBA", image.size)
            layer.paste(shown, (round(x - tip[0] * size), round(HIGH - y - tip[1] * size)))
            picture = Image.alpha_composite(image, layer).tobytes()
        sys.stdout.buffer.write(picture)
        number += 1


main()
