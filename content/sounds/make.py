#!/usr/bin/python3
"""Makes the game's sounds: effects, tunes and spoken lines, as small Ogg files in resources/Audio. README.md says what it needs.

Run:  content/sounds/make.py [NAME…]     only those whose path has one of the names in it
      content/sounds/make.py --new       only lines whose words are new
"""
import json
import pathlib
import subprocess
import sys
import tempfile
import wave

import numpy as np

from effects import AMBIENCE, EFFECTS, LASTING, LOOPS, QUIETER, read_lines, speak, three_clips
from synth import RATE, level
from tunes import JINGLES, ONCE, TUNES

HERE = pathlib.Path(__file__).resolve().parent
RESOURCES = HERE.parents[1] / "resources"
sys.path.append(str(HERE.parent / "look"))
from toybox import ITEMS  # noqa: E402

HIGHEST = 10 ** (-2 / 20)


def shorten(sound):
    """Without the end of its echo, which nobody hears any more."""
    heard = np.abs(sound.reshape(len(sound), -1)).max(axis=1) > 0.002 * np.abs(sound).max()
    return sound[:np.flatnonzero(heard)[-1] + 1]


def write(path, sound, loudness, quality, like=None):
    """`loudness` is the mean over the loud parts, full scale being 0. The clips of one loop take their level from the same sound."""
    sound = sound * 10 ** ((loudness - level(sound if like is None else like)) / 20)
    sound *= min(1, HIGHEST / np.abs(sound).max())
    file = RESOURCES / "Audio" / (path + ".ogg")
    file.parent.mkdir(parents=True, exist_ok=True)
    rate = ["--resample", "24000"] if path.startswith("VO/") else []
    with tempfile.NamedTemporaryFile(suffix=".wav") as plain:
        with wave.open(plain, "wb") as out:
            out.setparams((sound.ndim, 2, RATE, 0, "NONE", ""))
            out.writeframes(np.round(sound * 32767).astype("<i2").tobytes())
        plain.flush()
        # The same serial number each time, so that a file changes only with its sound.
        subprocess.run(["oggenc", "-Q", "-q", str(quality), *rate, "-s", "1", "-o", file, plain.name], check=True)
    print(f"{path}: {len(sound) / RATE:.2f} s, {level(sound):.1f} dB, peak {20 * np.log10(np.abs(sound).max()):.1f} dB, "
          f"{file.stat().st_size / 1000:.0f} kB")


def spoken():
    """All lines, those by which things are called among them; and the assets by which the game knows them."""
    lines, assets = read_lines(HERE / "lines.txt")
    for item in ITEMS:
        if item.words:
            lines[item.line], assets[item.line] = (item.words, item.mood, float("inf")), {"type": "Voiceover"}
    return lines, assets


def files_of(lines, assets):
    """The text of each asset. Its first line keeps what is said."""
    for name, asset in assets.items():
        words, mood, longest = lines.get(name, ("", "", 0))
        note = f'"{words}" ({mood}{"" if longest == float("inf") else f", {longest:g} s"}) ' if words else ""
        yield RESOURCES / "Voiceovers" / (name + ".asset"), f"// {note}Made by content/sounds/make.py.\n{{ {json.dumps(asset)[1:-1]} }}\n"


def remove_others(folder, names):
    """What nobody says any more."""
    for file in (RESOURCES / folder).iterdir():
        if file.stem not in names:
            print(f"{file.stem} is gone")
            file.unlink()


def main(wanted):
    lines, assets = spoken()
    files = [(file, text) for file, text in files_of(lines, assets) if not file.exists() or file.read_text() != text]
    remove_others("Voiceovers", assets)
    remove_others("Audio/VO/en", lines)
    if wanted == ["--new"]:
        lines, wanted = {file.stem: lines[file.stem] for file, _ in files if file.stem in lines}, ["VO/en/"]

    def wants(path):
        return not wanted or any(part in path for part in wanted)

    def make(folder, table, loudness, quality, finish=np.array):
        for name, maker in table.items():
            if wants(folder + name):
                write(folder + name, finish(maker()), loudness - QUIETER.get(name, 0), quality)

    # Voices stand out, effects follow, music and what goes on for long stay behind.
    make("SFX/", EFFECTS | JINGLES, -19, 2, shorten)
    make("SFX/", LOOPS, -24, 2)
    make("Music/", ONCE, -23, 1, shorten)
    make("Music/", TUNES, -23, 1)
    for name in filter(lambda name: wants("SFX/" + name), AMBIENCE | LASTING):
        clips = three_clips(name)
        for clip, sound in clips.items():
            write("SFX/" + clip, sound, -28 if name in AMBIENCE else -24, 1, like=clips[name + "_LOOP"])
    make("VO/en/", {name: lambda line=line: speak(*line) for name, line in lines.items()}, -17, 1)
    # Last, so that a line that was not spoken is still new the next time.
    for file, text in files:
        if wants("VO/en/" + file.stem):
            file.write_text(text)


if __name__ == "__main__":
    main(sys.argv[1:])
