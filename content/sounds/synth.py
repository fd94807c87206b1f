"""Simple sound makers. All return one channel of samples at 48,000 a second, and start softly: small ears listen."""
import numpy as np

RATE = 48000


def times(seconds):
    return np.arange(int(round(seconds * RATE))) / RATE


def pitch(note):
    """Hertz of a note such as "c5" or "f#4"."""
    letter, octave = note[:-1], int(note[-1])
    step = {"c": -9, "d": -7, "e": -5, "f": -4, "g": -2, "a": 0, "b": 2}[letter[0]] + letter.count("#") - letter[1:].count("b")
    return 440 * 2 ** (octave - 4 + step / 12)


def soften(sound, attack=0.004, release=0.01):
    """Fades the first and the last moments."""
    sound = sound.copy()
    for count, part in ((int(attack * RATE), slice(None)), (int(release * RATE), slice(None, None, -1))):
        count = min(count, len(sound))
        sound[part][:count] *= np.sin(np.linspace(0, np.pi / 2, count)) ** 2
    return sound


def band(sound, low, high):
    """Keeps what lies between two pitches, with slopes of some 12 dB an octave. The end runs on into the beginning, so a loop stays one."""
    hertz = np.fft.rfftfreq(len(sound), 1 / RATE)
    with np.errstate(divide="ignore"):
        keep = 1 / np.sqrt(1 + (hertz / high) ** 4) / np.sqrt(1 + (low / np.maximum(hertz, 1e-3)) ** 4)
    return np.fft.irfft(np.fft.rfft(sound) * keep, len(sound))


def noise(seconds, seed=1):
    return np.random.default_rng(seed).standard_normal(int(round(seconds * RATE)))


def mix(*parts):
    """Pairs of a start in seconds and a sound."""
    length = max(int(round(start * RATE)) + len(sound) for start, sound in parts)
    whole = np.zeros(length)
    for start, sound in parts:
        first = int(round(start * RATE))
        whole[first:first + len(sound)] += sound
    return whole


def bar(note, seconds=0.7, bright=0.25):
    """A wooden bar struck with a soft stick, like a marimba."""
    t, hertz = times(seconds), pitch(note)
    # The bar's own overtones, which fade faster the higher they are.
    tone = sum(loud * np.sin(2 * np.pi * hertz * ratio * t) * np.exp(-t * fade)
               for ratio, loud, fade in ((1, 1, 7), (3.93, bright, 22), (9.2, bright / 4, 60)) if hertz * ratio < 9000)
    return soften(tone, 0.003, 0.05)


def bell(note, seconds=1.2):
    """A small bell or the plate of a glockenspiel, without its harsh top."""
    t, hertz = times(seconds), pitch(note)
    tone = sum(loud * np.sin(2 * np.pi * hertz * ratio * t) * np.exp(-t * fade)
               for ratio, loud, fade in ((1, 1, 4), (2.76, 0.22, 9), (5.4, 0.06, 20)) if hertz * ratio < 9000)
    return soften(tone, 0.003, 0.1)


def run(notes, gap, maker=bar, **form):
    """Notes one after the other, each still sounding into the next."""
    return mix(*((i * gap, maker(note, **form)) for i, note in enumerate(notes.split())))


def pop(low=320, high=760, seconds=0.12):
    """A bubble that bursts: a round tone that slides up quickly. From high to low it is a drop."""
    t = times(seconds)
    hertz = low * (high / low) ** np.minimum(t / (seconds * 0.6), 1)
    return soften(np.sin(2 * np.pi * np.cumsum(hertz) / RATE) * np.exp(-t * 3.5 / seconds), 0.003, 0.02)


def knock(hertz=420, seconds=0.12):
    """Wood on wood: a toy brick that is put down."""
    t = times(seconds)
    wood = np.sin(2 * np.pi * hertz * t) * np.exp(-t * 45) + 0.4 * np.sin(2 * np.pi * hertz * 2.57 * t) * np.exp(-t * 80)
    touch = band(noise(seconds, int(hertz)), 300, 2500) * np.exp(-t * 150) * 0.5
    return soften(wood + touch, 0.002, 0.02)


def rush(seconds=0.5, low=300, high=1800, seed=3):
    """Air that something moves through quickly, its pitch sliding from low to high or back."""
    t = times(seconds)
    way = t / seconds
    slices = 12
    sound = np.zeros(len(t))
    for i in range(slices):
        centre = low * (high / low) ** ((i + 0.5) / slices)
        sound += band(noise(seconds, seed), centre * 0.7, centre * 1.4) * np.exp(-((way - (i + 0.5) / slices) * slices / 1.5) ** 2)
    return soften(sound * np.sin(np.pi * way) ** 1.5, 0.02, 0.05)


def whistle(notes, blasts):
    """A toy steam whistle: pipes that sound together, with a little breath. `blasts` are lengths in seconds."""
    parts, start = [], 0
    for number, seconds in enumerate(blasts):
        t = times(seconds)
        # The steam needs a moment, and the pitch sinks when it ends.
        bend = 1 - 0.06 * np.exp(-t / 0.035) - 0.05 * np.clip((t - seconds + 0.12) / 0.12, 0, 1) ** 2
        bend *= 1 + 0.004 * np.sin(2 * np.pi * 5.5 * t)
        pipes = 0
        for i, note in enumerate(notes.split()):
            phase = 2 * np.pi * np.cumsum(pitch(note) * (1 + 0.0015 * i) * bend) / RATE
            pipes = pipes + np.sin(phase) + 0.18 * np.sin(2 * phase) + 0.07 * np.sin(3 * phase)
        breath = band(noise(seconds, number + 5), 700, 3000)
        parts.append((start, soften(pipes + 0.16 * breath / np.std(breath), 0.05, 0.12)))
        start += seconds + 0.07
    return band(mix(*parts), 150, 4500)


def loop(seconds, *parts):
    """A sound without beginning and end: what hangs over the end is heard at the beginning."""
    whole = np.zeros(int(round(seconds * RATE)))
    for start, sound in parts:
        np.add.at(whole, (int(round(start * RATE)) + np.arange(len(sound))) % len(whole), sound)
    return whole


def even(sound):
    """Scaled so that its loudness is 1."""
    return sound / np.std(sound)


def level(sound):
    """How loud it is for ears, in decibels: as broadcasters measure it, with less weight on the lowest notes and more on high ones, over
    those tenths of a second that are not much quieter than the loudest."""
    ears = sound if sound.ndim == 2 else np.stack([sound, sound], axis=1)
    hertz = np.fft.rfftfreq(len(ears), 1 / RATE)[:, None] ** 2
    weight = hertz / (hertz + 38 ** 2) * (1 + 0.585 * hertz / (hertz + 1680 ** 2))
    ears = np.fft.irfft(np.fft.rfft(ears, axis=0) * weight, len(ears), axis=0)
    size = min(RATE // 10, len(ears))
    power = (ears[:len(ears) // size * size].reshape(-1, size, 2) ** 2).sum(axis=2).mean(axis=1)
    return 10 * np.log10(power[power > power.max() / 10].mean())
