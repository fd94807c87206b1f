#!/usr/bin/python3
"""Makes the game's sounds: effects, tunes and spoken lines, as small Ogg files in resources/Audio. README.md says what it needs.

Run:  content/sounds/make.py [NAME…]     only those whose path has one of the names in it
"""
import pathlib
import subprocess
import sys
import tempfile
import wave

import numpy as np

import tune
from synth import RATE, band, bar, bell, even, knock, level, loop, mix, noise, pop, run, rush, soften, times, whistle

FOLDER = pathlib.Path(__file__).resolve().parents[2] / "resources/Audio"

# How loud each kind is, as the mean over its loud parts; full scale is 0. Voices stand out; what goes on for long stays behind.
LOUDNESS = {"Music": -23, "SFX": -19, "VO/en": -17}
LOOP_LOUDNESS = -24
HIGHEST = 10 ** (-2 / 20)


# Effects


def brick():
    """A tile that drops onto the table."""
    return mix((0, knock(260, 0.15)), (0.01, 0.5 * pop(520, 300, 0.1)))


def tab(note):
    """A drawer of the tray that opens."""
    return mix((0, 0.5 * rush(0.22, 500, 1500)), (0.05, bar(note)), (0.14, 0.8 * bar(note[0] + str(int(note[1]) + 1))))


def close(sound):
    """A loop whose ends are silent for a moment, just before a beat that covers it. Ogg files are least exact at their ends, and that
    would click."""
    return soften(sound, 0.01, 0.012)


def rolling(seconds=2.4):
    """Small wheels on wooden rails: a soft hum, and the two axles of each wagon over the joints."""
    hum = even(band(noise(seconds, 11), 90, 420)) * 0.16
    joints = [(beat * seconds / 4 + gap + 0.02, loud * knock(height, 0.12))
              for beat in range(4) for gap, height, loud in ((0, 300, 0.8), (0.13, 260, 0.6))]
    return close(loop(seconds, (0, hum), *joints))


def puffing(puffs, height, seconds=2.4):
    """An engine at work: soft clouds of steam, every fourth a little stronger."""
    length = min(0.3, seconds / puffs * 0.95)
    t = times(length)
    cloud = np.sin(np.pi * np.minimum(t / 0.05, 1) / 2) ** 2 * np.exp(-t * 3.2 / length)
    return loop(seconds, *((i * seconds / puffs, soften((1 if i % 4 else 1.35) * cloud * even(band(noise(length, i + 20), height, height * 2.6)),
                                                        0.01, 0.05)) for i in range(puffs)))


def rattling(beats, note, seconds=2.4):
    """Cups and bells in the wagon that jingle along."""
    strikes = ((i * seconds / beats + (0.03 if i % 2 else 0.01), (0.5 + 0.5 * (i % 4 == 0)) * bell(note, 0.5)) for i in range(beats))
    return close(loop(seconds, *strikes))


# The names are those that the game plays them by.
EFFECTS = {
    "Tap": lambda: mix((0, 0.7 * knock(520, 0.1)), (0.005, pop(480, 720, 0.09))),
    "Pop": lambda: pop(),
    "QVBX_UI_PlayButton": lambda: run("c5 e5 g5", 0.07),
    "QVBX_UI_TraySnap": lambda: knock(640, 0.08),
    "QVBX_UI_BlueTab": lambda: tab("c4"),
    "QVBX_UI_GreenTab": lambda: tab("d4"),
    "QVBX_UI_YellowTab": lambda: tab("e4"),
    "QVBX_UI_OrangeTab": lambda: tab("g4"),
    "QVBX_UI_RedTab": lambda: tab("a4"),
    "QVBX_UI_Checkmark_1": lambda: run("c5 g5", 0.09, bell),
    "QVBX_UI_Checkmark_2": lambda: run("d5 a5", 0.09, bell),
    "QVBX_UI_Checkmark_3": lambda: run("e5 g5 c6", 0.09, bell),
    "QVBX_MM_TraySnap": lambda: knock(560, 0.1),
    "QVBX_MM_PlusButton": lambda: mix((0, pop(300, 700)), (0.07, bar("g5"))),
    "QVBX_Builder_FingerSnap": lambda: mix((0, knock(700, 0.07)), (0.01, 0.6 * pop(500, 900, 0.08))),
    "QVBX_Builder_TileDrop": brick,
    "QVBX_Builder_TileFall": lambda: mix((0, 0.7 * pop(700, 220, 0.3)), (0.28, brick())),
    "QVBX_Builder_DecoOn": lambda: mix((0, brick()), (0.06, 0.7 * bell("e5", 0.8))),
    "QVBX_Builder_EngineOn": lambda: mix((0, brick()), (0.08, 0.8 * brick()), (0.18, 0.6 * whistle("g4 b4", (0.25,)))),
    "QVBX_BP_WrongPiece": lambda: run("e4 c4", 0.13, bright=0.1),
    "QVBX_Gear_Collect": lambda: run("g5 c6 e6", 0.06, bell),
    "QVBX_Gear_Lands": lambda: mix((0, knock(380)), (0.02, 0.5 * bell("c5", 0.7))),
    "QVBX_Gear_InPlace": lambda: run("c5 e5 g5 c6", 0.08, bell),
    "QVBX_PO_BagTap_1": lambda: mix((0, 0.6 * rush(0.2, 300, 700)), (0.03, bar("c4"))),
    "QVBX_PO_BagTap_2": lambda: mix((0, 0.6 * rush(0.2, 350, 900)), (0.03, bar("e4"))),
    "QVBX_PO_BagTap_3": lambda: mix((0, 0.6 * rush(0.2, 400, 1100)), (0.03, bar("g4"))),
    "QVBX_Photo_Flash": lambda: mix((0, knock(900, 0.06)), (0.07, 0.8 * knock(600, 0.08))),
    "QVBX_Nav_Connect": lambda: mix((0, knock(330)), (0.07, 0.9 * knock(250, 0.15))),
    "QVBX_Nav_BufferHit_1": lambda: mix((0, knock(210, 0.2)), (0.03, 0.7 * pop(240, 150, 0.18))),
    "QVBX_Nav_BufferHit_2": lambda: mix((0, knock(240, 0.2)), (0.03, 0.7 * pop(280, 170, 0.18))),
    "QVBX_Nav_Boost": lambda: rush(0.7, 300, 1800),
    "PMQ_CP_TrayIN": lambda: rush(0.35, 1200, 500),
    "PMQ_CP_TrayOUT": lambda: rush(0.35, 500, 1200),
}

# Tiles fall one after the other at the start, and play a scale.
for number, note in enumerate("c4 d4 e4 g4 a4 c5 d5".split(), 1):
    EFFECTS[f"QVBX_Intro_PiecesFall_{number}"] = lambda note=note: mix((0, 0.5 * knock(300 + pop_height(note), 0.1)), (0.005, bar(note, 0.6)))


def pop_height(note):
    return "cdefgab".index(note[0]) * 20


# Every engine has a voice of its own: its pipes, and the lengths of its blasts.
WHISTLES = {
    "QVA_Whistle_Chuffo": ("e4 g4 c5", (0.18, 0.5)),
    "QVBX_Whistle_Grimble": ("a3 c4 e4", (0.7,)),
    "QVBX_Whistles_Ferrow": ("g4 b4 d5", (0.55,)),
    "QVBX_Whistles_Dorrik": ("c4 e4 g4", (0.25, 0.25)),
    "QVBX_Whistles_Kazumo": ("d4 g4 a4", (0.15, 0.15, 0.4)),
    "QVBX_Whistles_Wortle": ("b3 d4 g4", (0.3, 0.45)),
    "QVBX_Whistles_Rusko": ("f4 a4 c5", (0.2, 0.45)),
    "QVBX_Whistles_Zinna": ("a4 c#5 e5", (0.14, 0.14, 0.3)),
    "QVBX_Whistles_Wendle": ("d4 f#4 a4", (0.6,)),
    "QVBX_Whistles_Fenlo": ("e4 a4", (0.2, 0.2)),
    "QVBX_Whistles_Velmore": ("c4 f4 a4", (0.4, 0.3)),
    "QVBX_Whistles_Nobbel": ("g3 b3 d4", (0.35, 0.35)),
    "QVBX_Whistles_Obrak": ("f3 a3 c4", (0.75,)),
    "QVBX_Whistles_Saffra": ("b4 e5", (0.16, 0.4)),
}
EFFECTS |= {name: lambda form=form: whistle(*form) for name, form in WHISTLES.items()}

# These repeat for as long as something lasts. The layers of a moving train lie over each other and have one length.
LOOPS = {
    "QVBX_Nav_Layer_1": rolling,
    "QVBX_Nav_Layer_2": lambda: puffing(8, 260),
    "QVBX_Nav_Layer_2_2": lambda: puffing(8, 340),
    "QVBX_Nav_Layer_2_3": lambda: puffing(12, 260),
    "QVBX_Nav_Layer_2_4": lambda: puffing(6, 200),
    "QVBX_Nav_Layer_3": lambda: rattling(8, "e5"),
    "QVBX_Nav_Layer_3_2": lambda: rattling(8, "g5"),
    "QVBX_Nav_Layer_3_3": lambda: rattling(12, "c5"),
    "QVBX_Nav_Layer_3_4": lambda: rattling(6, "a5"),
}


# Tunes

# Sounds of the font: program, loudness in decibels against the melody, place from left 0 to right 127.
MARIMBA, GLOCKENSPIEL, WHISTLER, GUITAR, BASS, PIZZICATO, CLARINET, SHAKER = (
    (12, 0, 54), (9, -11, 84), (78, -8, 70), (24, -7, 40), (32, -6, 64), (45, -7, 88), (71, -2, 50), (None, -15, 64))
PLUCKED = (45, 0, 56)

CHORDS = {"C": "c2 g2 e4 g4 c5", "G": "g2 d2 d4 g4 b4", "G7": "g2 d2 f4 g4 b4", "F": "f2 c2 f4 a4 c5", "Am": "a2 e2 e4 a4 c5",
          "Dm": "d2 a2 f4 a4 d5", "D7": "d2 a2 f#4 a4 c5", "Em": "e2 b2 e4 g4 b4", "D": "d2 a2 f#4 a4 d5", "A7": "a2 e2 e4 g4 c#5"}

MAIN_A = "g5 - e5 g5 c6 - g5 - | a5 - g5 e5 g5 - - . | a5 - f5 a5 c6 - a5 - | g5 - e5 c5 e5 - - . |"
MAIN_HALF = MAIN_A + "c6 - b5 a5 c6 - e5 - | a5 - g5 f5 a5 - - . | g5 a5 b5 c6 d6 - b5 - |"
MAIN_B = ("a5 - - c6 a5 - f5 - | g5 - - c6 g5 - e5 - | f5 - - a5 f5 - d5 - | g5 - b5 - d6 - - . |"
          "a5 - - c6 f6 - c6 - | e6 - c6 - g5 - - . | f#5 - a5 - d6 - c6 - | b5 - a5 - g5 - . . |")
DRIVE_A = ("d5 g5 b5 g5 d6 - b5 - | c6 b5 a5 g5 a5 - - . | d5 f#5 a5 f#5 c6 - a5 - | b5 a5 g5 f#5 g5 - - . |"
           "d5 g5 b5 g5 d6 - b5 - | e6 d6 c6 b5 c6 - - . | a5 - f#5 - a5 - c6 - | b5 - g5 - g5 - . . |")
DRIVE_B = ("e5 - g5 - c6 - - b5 | a5 g5 e5 g5 a5 - - . | d5 - g5 - b5 - - a5 | g5 e5 d5 e5 g5 - - . |"
           "e5 - g5 - c6 - - d6 | e6 d6 c6 a5 c6 - - . | b5 - a5 - g5 - a5 - | d5 e5 f#5 a5 d6 - . . |")


def accompany(chords):
    """A bass on the strong beats, chords on the weak ones, and a shaker that runs like wheels. One chord a bar."""
    bass, strum, shaker = [], [], []
    for number, name in enumerate(chords.split()):
        low, fifth, *chord = map(tune.key, CHORDS[name].split())
        start = 4 * number
        bass += [(low, start, 0.9, 88), (fifth, start + 2, 0.9, 80)]
        for beat, strength in ((1, 62), (3, 66)) + (((3.5, 46),) if number % 2 else ()):
            strum += [(k, start + beat + 0.012 * i, 0.4, strength) for i, k in enumerate(chord)]
        shaker += [(70, start + i / 2, 0.2, 62 if i % 2 else 36) for i in range(8)]
        shaker += [(76 if beat == 1 else 77, start + beat, 0.2, 34) for beat in (1, 3)]
    return [(*BASS, bass), (*GUITAR, strum), (*SHAKER, shaker)]


def sing(line, start, strength, octave=0):
    return [(k + 12 * octave, 4 * start + place, length, strength + (6 if place % 4 == 0 else 0)) for k, place, length in tune.read_line(line)]


def main_menu():
    """Four verses of eight bars: marimba, then bells with it, a calmer one for the clarinet, and all together."""
    first, second = MAIN_HALF + "c6 - g5 e5 c5 - . .", MAIN_HALF + "c6 - e6 - c6 - . ."
    verse = "C C F C Am F G7 C"
    return tune.play(accompany(" ".join([verse, verse, "F C Dm G F C D7 G7", verse])) + [
        (*MARIMBA, sing(first, 0, 84) + sing(second, 8, 84) + sing(second, 24, 86)),
        (*GLOCKENSPIEL, sing(second, 8, 58) + sing(second, 24, 62)),
        (*CLARINET, sing(MAIN_B, 16, 74, -1)),
        (*PIZZICATO, sing(MAIN_B, 16, 52)),
        (*WHISTLER, sing(first, 24, 60)),
    ], 0.5, 4 * 32)


def drive(lead, second):
    """Faster, for a ride: two verses and a bridge."""
    verse, bridge = "G C D7 G G C D7 G", "C Am G Em C Am G D7"
    return tune.play(accompany(" ".join([verse, bridge, verse])) + [
        (*lead, sing(DRIVE_A, 0, 82) + sing(DRIVE_A, 16, 84)),
        (*second, sing(DRIVE_B, 8, 78)),
        (*GLOCKENSPIEL, sing(DRIVE_A, 16, 56)),
    ], 0.42, 4 * 24)


def payoff():
    """A gear has been won."""
    return tune.play([(*MARIMBA, sing("c5 e5 g5 c6 - g5 c6 - | e6 - - - - - . .", 0, 92)),
                      (*GLOCKENSPIEL, sing("c5 e5 g5 c6 - g5 c6 - | e6 - - - - - . .", 0, 70)),
                      (*PIZZICATO, [(k, t, 1, 80) for t, chord in ((0, "c3 g3"), (2, "g3 f4"), (4, "c3 e4 g4")) for k in map(tune.key, chord.split())])],
                     0.4, 8, is_loop=False)


TUNES = {
    "RT_Main_Menu": main_menu,
    "RT_Driver_Mode_1": lambda: drive(MARIMBA, WHISTLER),
    "RT_Driver_Mode_2": lambda: drive(PLUCKED, CLARINET),
    "RT_Gear_Collection_Payoff": payoff,
}


# Spoken lines

LINES = {
    "WELCOME_1": "Hello! Welcome to Rail tots!",
    "WELCOME_2": "Hello, little driver! Let's play trains!",
    "WELCOME_3": "All aboard! What shall we build today?",
    "READY_SET_BUILD": "Ready? Set? Build!",
    "DRIVE_BTN_GO": "Here we go!",
    "DRIVE_BTN_STOP": "And stop!",
    "GOOD_ACTION_CHEER_1": "Well done!",
    "GOOD_ACTION_CHEER_2": "Wow! That looks great!",
    "GOOD_ACTION_CHEER_3": "Hooray! You did it!",
    "WHISTLE_CHEER_1": "Toot! Toot!",
    "WHISTLE_CHEER_2": "What a lovely whistle!",
}


def speak(text):
    """A friendly voice: spoken slowly, then played a little faster, which makes whoever speaks smaller and younger."""
    slowly = '(set! hts_engine_params (append hts_engine_params (list (list "-r" 0.77))))'
    with tempfile.TemporaryDirectory() as folder:
        spoken, file = pathlib.Path(folder, "spoken.wav"), pathlib.Path(folder, "voice.wav")
        subprocess.run(["text2wave", "-eval", "(voice_cmu_us_slt_arctic_hts)", "-eval", slowly, "-o", spoken], input=text.encode(), check=True)
        subprocess.run(["sox", "-D", spoken, file, "gain", "-6", "speed", "1.1", "highpass", "120", "bass", "-3", "treble", "-2", "7000",
                        # Stressed words would be much louder than the rest.
                        "compand", "0.005,0.12", "6:-50,-50,-24,-18,-12,-12,0,-8", "rate", str(RATE)], check=True)
        with wave.open(str(file)) as voice:
            sound = np.frombuffer(voice.readframes(voice.getnframes()), "<i2") / 32768
    # The last sound of a word is quiet, and belongs to it.
    heard = np.flatnonzero(np.abs(sound) > 0.01 * np.abs(sound).max())
    return soften(sound[max(0, heard[0] - int(0.03 * RATE)):heard[-1] + int(0.08 * RATE)], 0.02, 0.05)


# Files


def write(kind, name, sound, quality):
    # Echoes that nobody hears any more only cost space.
    heard = np.abs(sound.reshape(len(sound), -1)).max(axis=1) > 0.002 * np.abs(sound).max()
    if name not in LOOPS | TUNES or name.endswith("Payoff"):
        sound = sound[:np.flatnonzero(heard)[-1] + 1]
    wanted = LOOP_LOUDNESS if name in LOOPS else LOUDNESS[kind]
    sound = sound * 10 ** ((wanted - level(sound)) / 20)
    sound *= min(1, HIGHEST / np.abs(sound).max())
    file = FOLDER / kind / (name + ".ogg")
    file.parent.mkdir(parents=True, exist_ok=True)
    with tempfile.NamedTemporaryFile(suffix=".wav") as plain:
        with wave.open(plain, "wb") as out:
            out.setparams((sound.ndim, 2, RATE, 0, "NONE", ""))
            out.writeframes(np.round(sound * 32767).astype("<i2").tobytes())
        plain.flush()
        # The same serial number each time, so that a file changes only with its sound.
        subprocess.run(["oggenc", "-Q", "-q", str(quality), "-s", "1", "-o", file, plain.name], check=True)
    print(f"{file.relative_to(FOLDER)}: {len(sound) / RATE:.2f} s, {level(sound):.1f} dB, peak {20 * np.log10(np.abs(sound).max()):.1f} dB, "
          f"{file.stat().st_size / 1000:.0f} kB")


def main(wanted):
    for kind, quality, sounds in (("SFX", 2, EFFECTS | LOOPS), ("Music", 1, TUNES), ("VO/en", 3, LINES)):
        for name, make in sounds.items():
            if not wanted or any(part in f"{kind}/{name}" for part in wanted):
                write(kind, name, speak(make) if isinstance(make, str) else make(), quality)


if __name__ == "__main__":
    main(sys.argv[1:])
