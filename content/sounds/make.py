#!/usr/bin/python3
"""Makes the game's sounds: effects, tunes and spoken lines, as small Ogg files in resources/Audio. README.md says what it needs.

Run:  content/sounds/make.py [NAME…]     only those whose path has one of the names in it
      content/sounds/make.py --new       only lines that have new words
"""
import io
import json
import multiprocessing
import pathlib
import subprocess
import sys
import wave

import numpy as np

from effects import AMBIENCE, EFFECTS, LASTING, LOOPS, QUIETER, three_clips
from narrator import fetched, read_lines, speak, translated
from synth import RATE, level
from tunes import JINGLES, ONCE, TUNES

HERE = pathlib.Path(__file__).resolve().parent
RESOURCES = HERE.parents[1] / "resources"
sys.path.append(str(HERE.parent / "look"))
from toybox import ITEMS  # noqa: E402

# Speech rises most when it is packed.
HIGHEST, HIGHEST_SPOKEN = 10 ** (-2 / 20), 10 ** (-3 / 20)


def shorten(sound):
    """Without the end of its echo, which nobody hears any more."""
    heard = np.abs(sound.reshape(len(sound), -1)).max(axis=1) > 0.002 * np.abs(sound).max()
    return sound[:np.flatnonzero(heard)[-1] + 1]


def file_of(path):
    return RESOURCES / "Audio" / (path + ".ogg")


def write(path, sound, loudness, quality, like=None, words=""):
    """`loudness` is the mean over the loud parts, full scale being 0. The clips of one loop take their level from the same sound."""
    sound = sound * 10 ** ((loudness - level(sound if like is None else like)) / 20)
    sound *= min(1, (HIGHEST_SPOKEN if words else HIGHEST) / np.abs(sound).max())
    plain = io.BytesIO()
    with wave.open(plain, "wb") as out:
        out.setparams((sound.ndim, 2, RATE, 0, "NONE", ""))
        out.writeframes(np.round(sound * 32767).astype("<i2").tobytes())
    # What is spoken keeps its words, by which says() knows it.
    spoken = ["--resample", "24000", "--utf8", "--title", words] if words else []
    # The same serial number each time, so that a file changes only with its sound.
    packed = subprocess.run(["oggenc", "-Q", "-q", str(quality), *spoken, "-s", "1", "-"], input=plain.getvalue(), stdout=subprocess.PIPE,
                            check=True).stdout
    file = file_of(path)
    file.parent.mkdir(parents=True, exist_ok=True)
    file.write_bytes(packed)
    print(f"{path}: {len(sound) / RATE:.2f} s, {level(sound):.1f} dB, peak {20 * np.log10(np.abs(sound).max()):.1f} dB, "
          f"{len(packed) / 1000:.0f} kB")


def write_speech(path, language, words, longest):
    write(path, speak(words, language, longest), -17, 1, words=words)


def says(file, words):
    title = b"title=" + words.encode()
    return file.exists() and len(title).to_bytes(4, "little") + title in file.read_bytes()


def what_is_said():
    """All lines, those by which things are called among them; and the assets by which the game knows them."""
    lines, assets = read_lines(HERE / "lines.txt")
    for item in ITEMS:
        if item.words:
            lines[item.line], assets[item.line] = (item.words, float("inf")), {"type": "Voiceover"}
    return lines, assets


def remove_others(folder, names):
    """What nobody says any more."""
    for file in (RESOURCES / folder).glob("*"):
        if file.stem not in names:
            print(f"{file.stem} is gone")
            file.unlink()


def main(wanted):
    lines, assets = what_is_said()
    languages = translated(lines)

    def wants(path):
        return not wanted or any(part in path for part in wanted)

    def is_spoken(path, words):
        return not says(file_of(path), words) if wanted == ["--new"] else wants(path)

    spoken = [(f"VO/{language}/{name}", language, *line) for language, said in languages.items() for name, line in said.items()
              if is_spoken(f"VO/{language}/{name}", line[0])]
    if spoken:
        # Before anything is changed.
        fetched()

    remove_others("Voiceovers", assets)
    for name, asset in assets.items():
        (RESOURCES / "Voiceovers" / (name + ".asset")).write_text(f"// Made by content/sounds/make.py.\n{{ {json.dumps(asset)[1:-1]} }}\n")
    for language, said in languages.items():
        remove_others("Audio/VO/" + language, said)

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
    with multiprocessing.Pool() as pool:
        pool.starmap(write_speech, spoken, 1)


if __name__ == "__main__":
    main(sys.argv[1:])
