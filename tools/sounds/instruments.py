"""The instruments that play our sounds and music: tones and noise."""
import functools
import math
import random
from itertools import accumulate

RATE = 44100


class Instrument:
    """A tone made of partials: (multiple of the pitch, loudness, seconds until it has faded to about a third). `glide`
    is how far above its pitch the tone starts, and `tremble` how far it flutters. Both are shares of the pitch."""

    def __init__(self, partials, attack=0.004, release=0.05, glide=0.0, tremble=0.0):
        self.partials, self.attack, self.release = partials, attack, release
        self.glide, self.tremble = glide, tremble

    @functools.cache
    def play(self, pitch, seconds):
        """Returns the samples of a tone. `pitch` is in hertz. After `seconds`, the tone fades out."""
        times = [i / RATE for i in range(int((seconds + 4 * self.release) * RATE))]
        turn = math.tau * pitch / RATE
        phases = list(accumulate(
            turn * (1 + self.glide * math.exp(-time / 0.03) + self.tremble * math.sin(math.tau * 38 * time))
            for time in times))
        samples = [0.0] * len(times)
        for multiple, loudness, fade in self.partials:
            fading = math.exp(-1 / (fade * RATE))
            for i, phase in enumerate(phases):
                samples[i] += loudness * math.sin(multiple * phase)
                loudness *= fading
        for i, time in enumerate(times):
            rise = min(time / self.attack, 1)
            samples[i] *= rise * rise * (3 - 2 * rise) * release_gain(time, seconds, self.release)
        return samples


class Noise:
    """Noise around a pitch that moves by `glide` octaves. A high `ring` sounds like a whistle. `rattle` is in hertz."""

    def __init__(self, ring=1.0, attack=0.002, release=0.03, glide=0.0, rattle=0):
        self.ring, self.attack, self.release, self.glide, self.rattle = ring, attack, release, glide, rattle

    @functools.cache
    def play(self, pitch, seconds):
        noise, low, band, samples = random.Random(round(pitch)), 0.0, 0.0, []
        for i in range(int((seconds + 4 * self.release) * RATE)):
            time = i / RATE
            centre = pitch * 2 ** (self.glide * min(time / seconds, 1))
            step = 2 * math.sin(math.pi * min(centre, 7000) / RATE)
            low += step * band
            band += step * (noise.uniform(-1, 1) - low - band / self.ring)
            samples.append(band * min(time / self.attack, 1) * release_gain(time, seconds, self.release)
                           * (0.6 + 0.4 * math.cos(math.tau * self.rattle * time)))
        return samples


def release_gain(time, seconds, release):
    """Returns the volume of a tone that was held for `seconds`. It's 0 after four times the release."""
    if time <= seconds:
        return 1
    return math.exp((seconds - time) / release) * min((seconds - time) / release + 4, 1)


def pitch_of(name):
    """Returns the frequency of a note such as "C4" or "F#5", in hertz."""
    step = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}[name[0]] + name.count("#")
    return 440 * 2 ** ((step - 9) / 12 + int(name[-1]) - 4)


MARIMBA = Instrument([(1, 1, 0.28), (3.93, 0.22, 0.07), (9.2, 0.05, 0.03)], release=0.08)
BELL = Instrument([(1, 1, 0.7), (2.0, 0.3, 0.4), (3.01, 0.18, 0.25), (5.4, 0.06, 0.12)], attack=0.003, release=0.25)
GLOW = Instrument([(1, 1, 0.35), (2, 0.2, 0.2), (3.01, 0.08, 0.1)], attack=0.012, release=0.15)
PLUCK = Instrument([(n, 1 / n**1.5, 0.5 / n) for n in range(1, 8)], release=0.06)
BASS = Instrument([(1, 1, 0.6), (2, 0.35, 0.3), (3, 0.1, 0.15)], attack=0.008, release=0.05)
PAD = Instrument([(1, 0.6, 9), (0.9965, 0.2, 9), (1.0035, 0.2, 9), (2.002, 0.16, 9), (3, 0.05, 9)],
                 attack=0.35, release=0.5)
HORN = Instrument([(n, 1 / n**1.2, 2.4 / n) for n in range(1, 10)], attack=0.025, release=0.09)
METAL = Instrument([(1, 1, 0.1), (1.47, 0.7, 0.07), (2.09, 0.4, 0.05), (2.56, 0.3, 0.03)], attack=0.001, release=0.05)
THUD = Instrument([(1, 1, 0.12), (1.6, 0.25, 0.05)], attack=0.002, release=0.05, glide=1.2)
DRUM = Instrument([(1, 1, 0.09), (1.59, 0.6, 0.06), (2.14, 0.4, 0.04), (3.6, 0.2, 0.02)],
                  attack=0.001, release=0.04, glide=0.5)
WOOD = Instrument([(1, 1, 0.05), (2.76, 0.5, 0.025), (5.4, 0.2, 0.012)], attack=0.001, release=0.03)
DROP = Instrument([(1, 1, 0.05), (2, 0.12, 0.03)], attack=0.002, release=0.02, glide=-0.6)
WINGS = Instrument([(n, n**-0.7, 9) for n in (1, 2, 3, 4, 5, 7, 9)], release=0.04, tremble=0.06)
WHISTLE = Instrument([(1, 1, 0.14), (2, 0.12, 0.08)], release=0.025, glide=0.4)
CHIME = Instrument([(1, 1, 0.16), (2.4, 0.5, 0.1), (4.1, 0.25, 0.05)], attack=0.002, release=0.06)
OWL = Instrument([(1, 1, 0.12), (3, 0.3, 0.08), (5, 0.12, 0.05)], attack=0.004, release=0.04, glide=-0.25)

TICK = Noise(attack=0.001, release=0.012)
SNAP = Noise(ring=0.7, attack=0.0005, release=0.006)
PAPER = Noise(ring=0.8, attack=0.008, release=0.012, glide=0.8)
WHOOSH = Noise(ring=1.6, attack=0.05, release=0.035, glide=-1.2)
SWELL = Noise(ring=1.6, attack=0.18, release=0.012, glide=1.4)
SPIN = Noise(ring=1.6, attack=0.03, release=0.02, glide=-0.4, rattle=16)
HISS = Noise(ring=1.1, attack=0.003, release=0.05, glide=-0.3, rattle=34)
