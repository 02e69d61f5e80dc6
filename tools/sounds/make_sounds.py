#!/usr/bin/env python3
"""Makes the client's first sounds: the notes are below, the instruments above them.

    tools/sounds/make_sounds.py [NAME...]      all sounds, or those named, into assets/sounds/

Needs oggenc (vorbis-tools) to pack them. Music is mixed in a circle: what still rings at the end of a track is heard
at its beginning, so that it repeats without a seam.
"""

import array
import functools
import math
import pathlib
import random
import subprocess
import sys

RATE = 44100
FOLDER = pathlib.Path(__file__).parents[2] / "assets" / "sounds"


class Instrument:
    """Partials of a tone, each (multiple of the pitch, loudness, seconds until it has faded to a third)."""

    def __init__(self, partials, attack=0.004, release=0.05, glide=0.0):
        self.partials, self.attack, self.release, self.glide = partials, attack, release, glide

    @functools.cache
    def play(self, pitch, seconds):
        """`pitch` in hertz; the tone rings on after `seconds`, for as long as its release."""
        total = seconds + 4 * self.release
        samples = [0.0] * int(total * RATE)
        for multiple, loudness, fade in self.partials:
            phase = 0.0
            for i in range(len(samples)):
                time = i / RATE
                bend = 1 + self.glide * math.exp(-time / 0.03)
                phase += math.tau * pitch * multiple * bend / RATE
                samples[i] += loudness * math.exp(-time / fade) * math.sin(phase)
        for i in range(len(samples)):
            time = i / RATE
            rise = min(time / self.attack, 1.0)
            rest = math.exp(-max(time - seconds, 0) / self.release) * min((total - time) / self.release, 1.0)
            samples[i] *= rise * rise * (3 - 2 * rise) * rest
        return samples


MARIMBA = Instrument([(1, 1, 0.28), (3.93, 0.22, 0.07), (9.2, 0.05, 0.03)], release=0.08)
BELL = Instrument([(1, 1, 0.7), (2.0, 0.3, 0.4), (3.01, 0.18, 0.25), (5.4, 0.06, 0.12)], attack=0.003, release=0.25)
PLUCK = Instrument([(n, 1 / n**1.5, 0.5 / n) for n in range(1, 8)], release=0.06)
BASS = Instrument([(1, 1, 0.6), (2, 0.35, 0.3), (3, 0.1, 0.15)], attack=0.008, release=0.05)
PAD = Instrument([(0.997, 0.5, 9), (1.003, 0.5, 9), (2.002, 0.16, 9), (3, 0.05, 9)], attack=0.35, release=0.3)
HORN = Instrument([(n, 1 / n**1.2, 2.4 / n) for n in range(1, 10)], attack=0.025, release=0.09)
DROP = Instrument([(1, 1, 0.09), (2, 0.15, 0.05)], release=0.04, glide=-0.35)
THUD = Instrument([(1, 1, 0.12), (1.6, 0.25, 0.05)], attack=0.002, release=0.05, glide=1.2)


def pitch_of(name):
    """Hertz of a note such as "C4" or "F#5"."""
    step = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}[name[0]] + name.count("#") - name.count("b")
    return 440 * 2 ** ((step - 9) / 12 + int(name[-1]) - 4)


@functools.cache
def shaker(seconds):
    """A soft breath of high noise."""
    noise = random.Random(1)
    last, samples = 0.0, []
    for i in range(int(seconds * 6 * RATE)):
        value = noise.uniform(-1, 1)
        samples.append((value - last) * 0.5 * min(i / 90, 1) * math.exp(-i / RATE / seconds))
        last = value
    return samples


class Breath:
    """Plays the shaker, whatever the pitch."""

    def play(self, pitch, seconds):
        return shaker(seconds)


BREATH = Breath()


class Track:
    """Two channels that tones are mixed into, by beats."""

    def __init__(self, beats, tempo, circular=True):
        self.beat = 60 / tempo
        self.length = round(beats * self.beat * RATE)
        self.circular = circular
        self.left, self.right = [0.0] * self.length, [0.0] * self.length

    def add(self, samples, beat, loudness, pan=0.0):
        start = round(beat * self.beat * RATE)
        if not self.circular:
            samples = samples[: self.length - start]
        for channel, share in ((self.left, 1 - pan), (self.right, 1 + pan)):
            gain = loudness * share
            for i, value in enumerate(samples, start):
                channel[i % self.length] += gain * value

    def tune(self, instrument, notes, loudness, start=0.0, pan=0.0, held=0.9):
        """Notes in the form "C4:2 E4+G4:1 -:1": pitches that sound together, and their beats; "-" is a rest."""
        for note in notes.replace("|", " ").split():
            pitches, beats = note.split(":")
            for pitch in [] if pitches == "-" else pitches.split("+"):
                self.add(instrument.play(pitch_of(pitch), float(beats) * self.beat * held), start, loudness, pan)
            start += float(beats)

    def echo(self, beats, strength):
        """Each channel answers the other, softer each time."""
        delay = round(beats * self.beat * RATE)
        dry = self.left[:], self.right[:]
        gain = strength
        for turn in range(1, 4):
            for channel, source in ((self.left, dry[turn % 2]), (self.right, dry[1 - turn % 2])):
                shift = delay * turn
                for i in range(0 if self.circular else shift, self.length):
                    channel[i] += gain * source[i - shift]
            gain *= strength

    def fade_out(self, seconds):
        count = round(seconds * RATE)
        for channel in (self.left, self.right):
            for i in range(count):
                channel[-1 - i] *= i / count

    def save(self, name, peak, quality):
        loudest = max(max(map(abs, self.left)), max(map(abs, self.right)))
        samples = array.array("h", bytes(4 * self.length))
        for offset, channel in enumerate((self.left, self.right)):
            samples[offset::2] = array.array("h", (round(value / loudest * peak * 32767) for value in channel))
        file = FOLDER / f"{name}.ogg"
        file.parent.mkdir(parents=True, exist_ok=True)
        subprocess.run(
            ["oggenc", "--quiet", "--raw", f"--raw-rate={RATE}", "--serial=1", f"--quality={quality}", "-o", file, "-"],
            input=samples.tobytes(), check=True)
        print(f"{name}: {self.length / RATE:.1f} s, {file.stat().st_size // 1024} KB")


CHORDS = {
    "C": "C4 E4 G4", "Dm": "D4 F4 A4", "Em": "E4 G4 B4", "F": "F4 A4 C5", "G": "G4 B4 D5", "Am": "A3 C4 E4",
    "E": "E4 G#4 B4", "Fmaj7": "F4 A4 E5", "Am7": "A3 E4 G4", "Gsus": "G4 C5 D5", "Cadd9": "C4 G4 D5",
}


def accompany(track, chords, pattern, step, instrument, loudness, pad):
    """A bar of four beats for each chord: its notes in turn by `pattern`, a held chord beneath, and its root."""
    for bar, name in enumerate(chords.split()):
        notes = CHORDS[name].split()
        for place, index in enumerate(pattern):
            if index != "-":
                track.tune(instrument, f"{notes[int(index)]}:{step}", loudness, 4 * bar + place * step,
                           pan=0.35 if place % 2 else -0.35)
        track.tune(PAD, "+".join(notes) + ":4", pad, 4 * bar, held=1)


def roots(chords):
    return [CHORDS[name].split()[0][:-1] for name in chords.split()]


def home():
    track = Track(beats=64, tempo=118)
    chords = "C Am F G  C Am Dm G  F G Em Am  F G C G"
    accompany(track, chords, "0121-212", 0.5, PLUCK, 0.20, 0.055)
    for bar, root in enumerate(roots(chords)):
        track.tune(BASS, f"{root}2:1.5 {root}2:0.5 -:0.5 {root}2:1 {root}2:0.5", 0.42, 4 * bar)
        for beat in range(8):
            track.add(shaker(0.025 if beat % 2 else 0.012), 4 * bar + beat / 2, 0.10, pan=0.2)
        track.add(THUD.play(55, 0.1), 4 * bar, 0.4)
        track.add(THUD.play(55, 0.1), 4 * bar + 2.5, 0.25)
    track.tune(MARIMBA, """
        E5:1 G5:1 A5:.5 G5:.5 E5:1 | C5:1 E5:1 D5:.5 C5:.5 A4:1 | C5:1.5 A4:.5 C5:1 F5:1 | D5:1.5 B4:.5 D5:1 G5:1
        E5:1 G5:1 C6:.5 B5:.5 G5:1 | A5:1.5 G5:.5 E5:1 C5:1 | D5:1 F5:1 A5:.5 G5:.5 F5:1 | G5:2 -:2
        A5:1 A5:.5 G5:.5 F5:1 C5:1 | B5:1 B5:.5 A5:.5 G5:1 D5:1 | B5:1 G5:1 E5:1 G5:1 | A5:2 C6:1 A5:1
        A5:1 G5:.5 F5:.5 C5:1 F5:1 | G5:1 F5:.5 E5:.5 D5:1 B4:1 | C5:2 E5:1 G5:1 | D5:2 -:2""", 0.42)
    track.tune(BELL, "-:30 G6:.5 E6:.5 D6:1 -:28 B5:.5 D6:.5 G6:1", 0.12, pan=0.3)
    track.echo(0.75, 0.22)
    track.save("Home", peak=0.7, quality=1)


def battle_waiting():
    track = Track(beats=64, tempo=138)
    chords = "Am Am F G  Am Am F E  Dm Am F C  Dm F G E"
    accompany(track, chords, "0-1202-1", 0.5, PLUCK, 0.20, 0.05)
    for bar, root in enumerate(roots(chords)):
        track.tune(BASS, f"{root}2:.5 {root}2:.5 {root}3:.5 {root}2:.5 " * 2, 0.36, 4 * bar, held=0.6)
        for beat in (0, 1.5, 2):
            track.add(THUD.play(60, 0.12), 4 * bar + beat, 0.5)
        for beat in range(8):
            track.add(shaker(0.02 if beat % 4 == 2 else 0.01), 4 * bar + beat / 2, 0.14, pan=-0.2)
    track.tune(MARIMBA, """
        A4:.5 C5:.5 E5:1 -:2 | A4:.5 C5:.5 E5:.5 D5:.5 C5:2 | A4:.5 C5:.5 F5:1 -:2 | B4:.5 D5:.5 G5:.5 F5:.5 D5:2
        A4:.5 C5:.5 E5:1 -:2 | A4:.5 C5:.5 E5:.5 G5:.5 A5:2 | F5:1 E5:.5 C5:.5 A4:2 | B4:1 E5:1 G#5:2
        A5:1.5 F5:.5 D5:1 F5:1 | E5:1.5 C5:.5 A4:1 C5:1 | F5:1 A5:1 C6:1 A5:1 | G5:2 E5:2
        F5:1.5 E5:.5 D5:1 A4:1 | C5:1 F5:1 A5:2 | B5:1 G5:1 D5:1 G5:1 | E5:2 -:2""", 0.38)
    track.echo(0.75, 0.2)
    track.save("BattleWaiting", peak=0.7, quality=1)


def splash():
    track = Track(beats=16, tempo=92)
    chords = "Cadd9 Am7 Fmaj7 Gsus"
    accompany(track, chords, "0121212-", 0.5, BELL, 0.14, 0.08)
    for bar, root in enumerate(roots(chords)):
        track.tune(BASS, f"{root}2:4", 0.35, 4 * bar)
    track.tune(BELL, "G5:2 E5:1 D5:1 | C5:2 E5:2 | A5:2 G5:1 E5:1 | D5:3 G5:1", 0.26)
    track.echo(0.75, 0.3)
    track.save("Splash", peak=0.65, quality=1)


def effect(name, beats, peak, parts):
    """A short sound: parts of (instrument, notes, loudness, first beat), at sixty beats a minute."""
    track = Track(beats, tempo=60, circular=False)
    for instrument, notes, loudness, start in parts:
        track.tune(instrument, notes, loudness, start)
    track.fade_out(0.05)
    track.save(name, peak, quality=3)


MUSIC = {"Home": home, "BattleWaiting": battle_waiting, "Splash": splash}

EFFECTS = {
    "UI/Click": (0.16, 0.5, [(MARIMBA, "E6:.03", 1, 0), (THUD, "E4:.02", 0.4, 0)]),
    "UI/Back": (0.3, 0.5, [(MARIMBA, "B5:.06 E5:.06", 1, 0)]),
    "UI/Popup": (0.45, 0.5, [(DROP, "C5:.07 G5:.1", 1, 0), (BELL, "G6:.08", 0.15, 0.07)]),
    "UI/Error": (0.5, 0.5, [(PLUCK, "E4:.1 C4:.15", 1, 0), (DROP, "E3:.1 C3:.15", 0.6, 0)]),
    "UI/Reward": (1.6, 0.6, [
        (BELL, "C5:.09 E5:.09 G5:.09 C6:.5", 0.8, 0), (MARIMBA, "C5:.09 E5:.09 G5:.09 C6+E6:.4", 0.7, 0),
        (BELL, "G6:.08 C7:.3", 0.2, 0.42)]),
    "UI/BattleStart": (1.9, 0.6, [
        (HORN, "G4:.14 G4:.14 C5+E5+G5:.8", 0.5, 0), (HORN, "C4:.28 C4+G3:.8", 0.4, 0),
        (THUD, "A1:.14 A1:.14 A1:.3", 1.2, 0), (BELL, "C6+G6:.6", 0.2, 0.28)]),
    "common/normal-click": (0.16, 0.5, [
        (MARIMBA, "C6:.03", 1, 0), (THUD, "C4:.02", 0.4, 0)]),
    "common/negative-click": (0.3, 0.5, [
        (MARIMBA, "E4:.06 C4:.08", 1, 0), (THUD, "C3:.06 G2:.08", 0.5, 0)]),
    "common/card-flip-2": (0.25, 0.45, [
        (BREATH, "C4:.02 C4:.03", 0.8, 0), (MARIMBA, "G6:.02", 0.25, 0.03)]),
    "common/shield-break": (0.9, 0.6, [
        (BELL, "F#6+C7:.05 C#6+G6:.05 A5+D#6:.3", 0.5, 0), (BREATH, "C4:.08", 0.8, 0), (THUD, "E2:.1", 1, 0)]),
    "battle/hit-normal": (0.35, 0.6, [
        (THUD, "C3:.08", 1, 0), (BREATH, "C4:.02", 0.5, 0)]),
    "battle/critical": (0.9, 0.7, [
        (THUD, "G2:.05 C2:.2", 1, 0), (BREATH, "C4:.04", 0.7, 0), (BELL, "C6+G6:.3", 0.25, 0.05)]),
    "battle/evade": (0.4, 0.4, [
        (BREATH, "C4:.07", 1, 0), (DROP, "G5:.04 D6:.06", 0.25, 0.04)]),
}

if __name__ == "__main__":
    for wanted in sys.argv[1:] or [*MUSIC, *EFFECTS]:
        MUSIC[wanted]() if wanted in MUSIC else effect(wanted, *EFFECTS[wanted])
