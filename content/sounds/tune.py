"""Plays written tunes with FluidSynth and a sound font, and cuts them so that they can repeat for ever."""
import pathlib
import struct
import subprocess
import tempfile
import wave

import numpy as np

from synth import RATE, level

FONT = "/usr/share/sounds/sf2/FluidR3_GM.sf2"
TICKS = 480
DRUMS = 9

STEPS = {"c": 0, "d": 2, "e": 4, "f": 5, "g": 7, "a": 9, "b": 11}


def key(note):
    return 12 * (int(note[-1]) + 1) + STEPS[note[0]] + note.count("#") - note[1:].count("b")


def read_line(line, per_bar=8):
    """Notes of a line such as "g5 - e5 . |": each stands for an eighth, "-" holds the last and "." is silent.
    Gives the key, the beginning and the length in quarters."""
    notes, place = [], 0
    for number, bar in enumerate(line.strip(" |\n").split("|")):
        signs = bar.split()
        assert len(signs) == per_bar, f"bar {number + 1} has {len(signs)} signs: {bar}"
        for sign in signs:
            if sign == "-":
                notes[-1][2] += 4 / per_bar
            elif sign != ".":
                notes.append([key(sign), place, 4 / per_bar])
            place += 4 / per_bar
    return notes


def number(value):
    """As MIDI files write lengths."""
    data = [value & 127]
    while value := value >> 7:
        data.insert(0, value & 127 | 128)
    return bytes(data)


def midi(program, place, notes, beat):
    """One instrument; without a program the drums. `notes` have key, start, length and strength."""
    channel = DRUMS if program is None else 0
    events = [(0, 0, bytes([0xB0 | channel, 10, place]))]
    if program is not None:
        events.append((0, 0, bytes([0xC0 | channel, program])))
    for pitch, start, length, strength in notes:
        events.append((round(start * TICKS), 2, bytes([0x90 | channel, pitch, strength])))
        events.append((round((start + length * 0.92) * TICKS), 1, bytes([0x80 | channel, pitch, 0])))
    data, now = b"\x00\xFF\x51\x03" + round(beat * 1e6).to_bytes(3, "big"), 0
    for time, _, event in sorted(events):
        data += number(time - now) + event
        now = time
    data += b"\x00\xFF\x2F\x00"
    return b"MThd" + struct.pack(">IHHH", 6, 0, 1, TICKS) + b"MTrk" + struct.pack(">I", len(data)) + data


def render(score):
    """Two channels of samples."""
    with tempfile.TemporaryDirectory() as folder:
        file, sound = pathlib.Path(folder, "tune.mid"), pathlib.Path(folder, "tune.wav")
        file.write_bytes(score)
        subprocess.run(["fluidsynth", "-ni", "-q", "-r", str(RATE), "-g", "0.6", "-C", "0", "-R", "1", "-o", "synth.reverb.room-size=0.4",
                        "-o", "synth.reverb.level=0.35", "-O", "s16", "-F", sound, FONT, file], check=True, stdout=subprocess.DEVNULL)
        with wave.open(str(sound)) as wav:
            return np.frombuffer(wav.readframes(wav.getnframes()), "<i2").reshape(-1, 2) / 32768


def play(parts, beat, quarters, is_loop=True):
    """Mixes instruments: (program, loudness in decibels, place, notes). A loop is played twice and the second time is kept: its
    beginning has the end's echo."""
    count = round(quarters * beat * RATE)
    whole = np.zeros((count if is_loop else count + 2 * RATE, 2))
    for program, loudness, place, notes in parts:
        again = [(k, start + quarters, length, strength) for k, start, length, strength in notes] if is_loop else []
        sound = render(midi(program, place, notes + again, beat))
        sound = np.pad(sound, ((0, max(0, 2 * len(whole) - len(sound))), (0, 0)))
        sound = sound[count:2 * count] if is_loop else sound[:len(whole)]
        whole += sound * 10 ** ((loudness - level(sound)) / 20)
    return whole
