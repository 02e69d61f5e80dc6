"""Mixes tones, and saves them with a given loudness on phones."""
import math
import random
import subprocess
from array import array

from instruments import RATE, pitch_of


class Track:
    """A stereo recording. Tones are added by beat. `key` is a factor for all pitches.

    Music loops without a gap: tones that are still audible at its end continue at its start. Its notes vary slightly in
    time and loudness, as if played by hand.
    """

    def __init__(self, beats, tempo=60, key=1.0, is_music=False):
        self.beat, self.key, self.is_music = 60 / tempo, key, is_music
        self.length = round(beats * self.beat * RATE)
        self.sides = [array("d", bytes(8 * self.length)) for _ in range(2)]

    def mix(self, side, samples, start, gain):
        channel = self.sides[side]
        end = min(start + len(samples), self.length)
        channel[start:end] = array("d", [old + gain * new for old, new in zip(channel[start:end], samples)])
        if self.is_music and start + len(samples) > self.length:
            self.mix(side, samples[self.length - start:], 0, gain)

    def add(self, samples, beat, loudness, pan=0.0):
        start = round(beat * self.beat * RATE)
        self.mix(0, samples, start, loudness * (1 - pan))
        self.mix(1, samples, start, loudness * (1 + pan))

    def add_notes(self, instrument, notes, loudness, start=0.0, pan=0.0, held=0.9):
        """Adds notes such as "C4:2 E4+G4:1 -:1": pitches joined by "+", and their length in beats. "-" is a rest."""
        hand = random.Random(f"{notes}{start}")
        for note in notes.replace("|", " ").split():
            pitches, beats = note.split(":")
            force, delay = 1.0, 0.0
            if self.is_music:
                accent = 0.1 if start % 2 == 0 else -0.2 if start % 1 else 0
                force, delay = 1 + accent + hand.uniform(-0.1, 0.1), hand.uniform(0, 0.015)
            for pitch in [] if pitches == "-" else pitches.split("+"):
                tone = instrument.play(pitch_of(pitch) * self.key, float(beats) * self.beat * held)
                self.add(tone, start + delay, loudness * force, pan)
            start += float(beats)

    def echo(self, seconds, strength):
        """Adds three echoes on alternating sides, each softer than the one before."""
        dry = [side[:] for side in self.sides]
        for turn in (1, 2, 3):
            for side in (0, 1):
                self.mix(side, dry[(side + turn) % 2], round(seconds * turn * RATE), strength**turn)

    def reverb(self, strength=0.25):
        """Adds the early reflections of a small room, which are duller than the sound itself."""
        dull = []
        for side in self.sides:
            last = 0.0
            dull.append([last := last + 0.35 * (value - last) for value in side])
        for turn, seconds in enumerate((0.011, 0.017, 0.023, 0.031, 0.041, 0.053)):
            self.mix(turn % 2, dull[1 - turn % 2], round(seconds * RATE), strength * 0.8**turn)

    def fade_out(self, seconds):
        count = round(seconds * RATE)
        for side in self.sides:
            for i in range(count):
                side[-1 - i] *= i / count

    def loudness(self):
        """Returns the loudness of the loudest 0.4 s on a phone, in LUFS."""
        energy = [value * value / 2 for value in filter_like_phone(map(sum, zip(*self.sides)))]
        window, total, loudest = round(0.4 * RATE), 0.0, 0.0
        for new, old in zip(energy, [0.0] * window + energy):
            total += new - old
            loudest = max(loudest, total)
        return 10 * math.log10(loudest / window) - 0.7

    def save(self, file, loudness):
        """Saves the recording with this loudness. Softly limits its peaks, so that simultaneous sounds don't clip."""
        peak, quality = (0.9, -0.5) if self.is_music else (0.45, 3)
        gain = 10 ** ((loudness - self.loudness()) / 20) / peak
        excess = 20 * math.log10(gain * max(max(map(abs, side)) for side in self.sides))
        if excess > 6:
            print(f"{file.stem} is limited by {excess:.0f} dB: its peaks are too high, or it's too deep for a phone")
        samples = array("h", bytes(4 * self.length))
        for i, side in enumerate(self.sides):
            samples[i::2] = array("h", [round(peak * math.tanh(gain * value) * 32767) for value in side])
        file.parent.mkdir(parents=True, exist_ok=True)
        subprocess.run(
            ["oggenc", "--quiet", "--raw", f"--raw-rate={RATE}", "--serial=1", f"--quality={quality}", "-o", file, "-"],
            input=samples.tobytes(), check=True)


def filter_like_phone(samples):
    """Filters sound as heard from a phone's speaker: hardly anything below 300 hertz, and more above 1500."""
    low_cut = 0.97023, -1.94046, 0.97023, -1.93957, 0.94134
    high_shelf = 1.53084, -2.65098, 1.16908, -1.66366, 0.7126
    for b0, b1, b2, a1, a2 in (low_cut, low_cut, high_shelf):
        x1 = x2 = y1 = y2 = 0.0
        passed = []
        for x in samples:
            y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2
            x2, x1, y2, y1 = x1, x, y1, y
            passed.append(y)
        samples = passed
    return samples
