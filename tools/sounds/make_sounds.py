#!/usr/bin/env python3
"""Makes the client's sounds: the notes are below, the instruments above them.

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
    """Partials of a tone, each (multiple of the pitch, loudness, seconds until it has faded to a third). `glide` is
    how far off the pitch it begins, `tremble` how far the pitch flutters, as wings do."""

    def __init__(self, partials, attack=0.004, release=0.05, glide=0.0, tremble=0.0):
        self.partials, self.attack, self.release = partials, attack, release
        self.glide, self.tremble = glide, tremble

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
                if self.tremble:
                    bend += self.tremble * math.sin(math.tau * 38 * time)
                phase += math.tau * pitch * multiple * bend / RATE
                samples[i] += loudness * math.exp(-time / fade) * math.sin(phase)
        for i in range(len(samples)):
            time = i / RATE
            rise = min(time / self.attack, 1.0)
            rest = math.exp(-max(time - seconds, 0) / self.release) * min((total - time) / self.release, 1.0)
            samples[i] *= rise * rise * (3 - 2 * rise) * rest
        return samples


class Wind:
    """Noise round a pitch, which glides by so many octaves. A high `ring` whistles; `rattle` is in hertz."""

    def __init__(self, ring=1.0, attack=0.002, release=0.03, glide=0.0, rattle=0):
        self.ring, self.attack, self.release, self.glide, self.rattle = ring, attack, release, glide, rattle

    @functools.cache
    def play(self, pitch, seconds):
        noise, low, band, samples = random.Random(round(pitch)), 0.0, 0.0, []
        total = seconds + 4 * self.release
        for i in range(int(total * RATE)):
            time = i / RATE
            centre = pitch * 2 ** (self.glide * min(time / seconds, 1))
            step = 2 * math.sin(math.pi * min(centre, 7000) / RATE)
            low += step * band
            band += step * (noise.uniform(-1, 1) - low - band / self.ring)
            rest = math.exp(-max(time - seconds, 0) / self.release) * min((total - time) / self.release, 1)
            samples.append(band * min(time / self.attack, 1) * rest
                           * (0.6 + 0.4 * math.cos(math.tau * self.rattle * time)))
        return samples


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
TICK = Wind(attack=0.001, release=0.012)
SNAP = Wind(ring=0.7, attack=0.0005, release=0.006)
PAPER = Wind(ring=0.8, attack=0.008, release=0.012, glide=0.8)
WHOOSH = Wind(ring=1.6, attack=0.05, release=0.035, glide=-1.2)
SWELL = Wind(ring=1.6, attack=0.18, release=0.012, glide=1.4)

# The voices of the six classes.
DRUM = Instrument([(1, 1, 0.09), (1.59, 0.6, 0.06), (2.14, 0.4, 0.04), (3.6, 0.2, 0.02)],
                  attack=0.001, release=0.04, glide=0.5)
WINGS = Instrument([(n, n**-0.7, 9) for n in (1, 2, 3, 4, 5, 7, 9)], release=0.04, tremble=0.06)
WHISTLE = Instrument([(1, 1, 0.14), (2, 0.12, 0.08)], release=0.025, glide=0.4)
WOOD = Instrument([(1, 1, 0.05), (2.76, 0.5, 0.025), (5.4, 0.2, 0.012)], attack=0.001, release=0.03)
DROP = Instrument([(1, 1, 0.05), (2, 0.12, 0.03)], attack=0.002, release=0.02, glide=-0.6)
HISS = Wind(ring=1.1, attack=0.003, release=0.05, glide=-0.3, rattle=34)


def pitch_of(name):
    """Hertz of a note such as "C4" or "F#5"."""
    step = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}[name[0]] + name.count("#") - name.count("b")
    return 440 * 2 ** ((step - 9) / 12 + int(name[-1]) - 4)


def as_on_phone(samples):
    """What the speaker of a phone lets through: hardly anything below 300 hertz."""
    for _ in range(2):
        before = older = out = last = 0.0
        passed = []
        for value in samples:
            out, last = 0.97023 * (value - 2 * before + older) + 1.93957 * out - 0.94134 * last, out
            before, older = value, before
            passed.append(out)
        samples = passed
    return samples


class Track:
    """Two channels that tones are mixed into, by beats. Music is played in a circle and as if by hand: no two notes
    are quite alike."""

    def __init__(self, beats, tempo, is_music=True):
        self.beat = 60 / tempo
        self.length = round(beats * self.beat * RATE)
        self.is_music = is_music
        self.left, self.right = [0.0] * self.length, [0.0] * self.length

    def add(self, samples, beat, loudness, pan=0.0):
        start = round(beat * self.beat * RATE)
        if not self.is_music:
            samples = samples[: self.length - start]
        for channel, share in ((self.left, 1 - pan), (self.right, 1 + pan)):
            gain = loudness * share
            for i, value in enumerate(samples, start):
                channel[i % self.length] += gain * value

    def tune(self, instrument, notes, loudness, start=0.0, pan=0.0, held=0.9):
        """Notes in the form "C4:2 E4+G4:1 -:1": pitches that sound together, and their beats; "-" is a rest."""
        hand = random.Random(f"{notes}{start}")
        for note in notes.replace("|", " ").split():
            pitches, beats = note.split(":")
            touch, late = 1.0, 0.0
            if self.is_music:
                accent = 0.1 if start % 2 == 0 else -0.2 if start % 1 else 0
                touch, late = 1 + accent + hand.uniform(-0.1, 0.1), hand.uniform(0, 0.015)
            for pitch in [] if pitches == "-" else pitches.split("+"):
                self.add(instrument.play(pitch_of(pitch), float(beats) * self.beat * held), start + late,
                         loudness * touch, pan)
            start += float(beats)

    def echo(self, seconds, strength, turns=3):
        """Each channel answers the other, softer each time."""
        dry = self.left[:], self.right[:]
        gain = strength
        for turn in range(1, turns + 1):
            shift = round(seconds * turn * RATE)
            for channel, source in ((self.left, dry[turn % 2]), (self.right, dry[1 - turn % 2])):
                for i in range(0 if self.is_music else shift, self.length):
                    channel[i] += gain * source[i - shift]
            gain *= strength

    def room(self, strength=0.25):
        """Walls answer at once, each duller than the sound."""
        dry = self.left[:], self.right[:]
        for turn, seconds in enumerate((0.011, 0.017, 0.023, 0.031, 0.041, 0.053)):
            shift, gain, dull = round(seconds * RATE), strength * 0.8**turn, 0.0
            channel, source = (self.left, self.right)[turn % 2], dry[1 - turn % 2]
            for i in range(shift, self.length):
                dull += 0.35 * (source[i - shift] - dull)
                channel[i] += gain * dull

    def fade_out(self, seconds):
        count = round(seconds * RATE)
        for channel in (self.left, self.right):
            for i in range(count):
                channel[-1 - i] *= i / count

    def loudness(self):
        """Decibels of the loudest 0.4 s, as a phone plays it."""
        energy = [value * value / 2 for value in as_on_phone(map(sum, zip(self.left, self.right)))]
        window, total, loudest = round(0.4 * RATE), 0.0, 0.0
        for i, value in enumerate(energy):
            total += value - (energy[i - window] if i >= window else 0)
            loudest = max(loudest, total)
        return 10 * math.log10(loudest / window)

    def save(self, name, loudness, peak, quality):
        """At this loudness; what would stand out above `peak` is pressed softly below it."""
        gain = 10 ** ((loudness - self.loudness()) / 20) / peak
        excess = 20 * math.log10(gain * max(max(map(abs, self.left)), max(map(abs, self.right))))
        samples = array.array("h", bytes(4 * self.length))
        for offset, channel in enumerate((self.left, self.right)):
            samples[offset::2] = array.array("h", (round(peak * math.tanh(gain * value) * 32767) for value in channel))
        file = FOLDER / f"{name}.ogg"
        file.parent.mkdir(parents=True, exist_ok=True)
        subprocess.run(
            ["oggenc", "--quiet", "--raw", f"--raw-rate={RATE}", "--serial=1", f"--quality={quality}", "-o", file, "-"],
            input=samples.tobytes(), check=True)
        print(f"{name}: {self.length / RATE:.1f} s, {file.stat().st_size // 1024} KB"
              + (f", pressed by {excess:.0f} dB: too sharp, or too deep for a phone" if excess > 6 else ""))


CHORDS = {
    "C": "C4 E4 G4", "Dm": "D4 F4 A4", "Em": "E4 G4 B4", "F": "F4 A4 C5", "G": "G4 B4 D5", "Am": "A3 C4 E4",
    "E": "E4 G#4 B4", "Fmaj7": "F4 A4 E5", "Am7": "A3 E4 G4", "Gsus": "G4 C5 D5", "Cadd9": "C4 G4 D5",
}

# How a piece moves, for two bars in turn: the order of a chord's notes, the bass, and the beats of drum and tick.
CALM = (("0-1-2-1-", "0-1-2---"), ("{0}3:3 -:1", "{0}3:4"), ((), ()), ((), ()))
STROLL = (("0121-212", "01-21-2-"), ("{0}3:1.5 {0}3:.5 -:1 {0}3:1", "{0}3:2 -:.5 {0}3:.5 {0}3:1"),
          ((0,), (0, 2.5)), ((1, 3), (1, 2.5, 3)))
MARCH = (("0-1202-1", "0-12-2-1"), ("{0}3:.5 {0}3:.5 -:.5 {0}3:.5 {0}3:.5 -:.5 {0}3:.5 {0}3:.5",
                                    "{0}3:.5 -:.5 {0}3:.5 {0}3:.5 -:1 {0}3:.5 {0}3:.5"),
         ((0, 1.5, 2), (0, 1.5, 2, 3.5)), ((1, 3), (1, 3, 3.5)))


def song(name, tempo, parts):
    """Parts of eight bars: (way to move, chords, lead instrument, its loudness, melody)."""
    track = Track(32 * len(parts), tempo)
    for part, (way, chords, lead, loudness, melody) in enumerate(parts):
        track.tune(lead, melody, loudness, 32 * part, pan=0.1)
        for bar, chord in enumerate(chords.split()):
            start, notes = 32 * part + 4 * bar, CHORDS[chord].split()
            order, bass, drums, ticks = (choice[bar % 2] for choice in way)
            for place, index in enumerate(order):
                if index != "-":
                    track.tune(PLUCK, f"{notes[int(index)]}:.5", 0.2, start + place / 2, pan=0.3 if place % 2 else -0.3)
            track.tune(PAD, "+".join(notes) + ":4", 0.07, start, held=1)
            track.tune(BASS, bass.format(notes[0][:-1]), 0.25, start)
            track.tune(BASS, f"{notes[0][:-1]}2:2", 0.1, start)
            if bar < 7:  # the last bar breathes
                for beat in drums:
                    track.tune(DRUM, "E3:.1", 0.22, start + beat)
                for beat in ticks:
                    track.tune(TICK, "C8:.03", 0.3, start + beat, pan=0.2)
    track.echo(0.75 * track.beat, 0.18)
    track.save(name, loudness=-13.5, peak=0.9, quality=0)


def home():
    song("Home", 108, [
        (CALM, "C Am F G  C Am Dm G", MARIMBA, 0.4, """
            E5:1 G5:1 A5:.5 G5:.5 E5:1 | C5:1 E5:1 D5:.5 C5:.5 A4:1 | C5:1.5 A4:.5 C5:1 F5:1 | D5:3 -:1
            E5:1 G5:1 C6:.5 B5:.5 G5:1 | A5:1.5 G5:.5 E5:1 C5:1 | D5:1 F5:1 A5:.5 G5:.5 F5:1 | G5:2 -:2"""),
        (STROLL, "F G Em Am  F G C G", MARIMBA, 0.4, """
            A5:1 A5:.5 G5:.5 F5:1 C5:1 | B5:1 B5:.5 A5:.5 G5:1 D5:1 | B5:1 G5:1 E5:1 G5:1 | A5:2 -:2
            A5:1 G5:.5 F5:.5 C5:1 F5:1 | G5:1 F5:.5 E5:.5 D5:1 B4:1 | C5:3 -:1 | -:4"""),
        (CALM, "Am Em F C  Am Em Dm G", BELL, 0.22, """
            -:4 | -:2 B5:.5 G5:.5 E5:1 | C5:4 | -:4 | -:4 | -:2 G5:.5 B5:.5 E6:1 | D6:2 A5:2 | -:4"""),
        (STROLL, "C Am F G  F G C G", MARIMBA, 0.4, """
            E5:1 G5:1 A5:.5 G5:.5 E5:1 | C5:1 E5:1 D5:.5 C5:.5 A4:1 | C5:1.5 A4:.5 C5:1 F5:1 | D5:1.5 B4:.5 D5:1 G5:1
            A5:1 C6:1 A5:.5 G5:.5 F5:1 | G5:1 B5:1 G5:.5 F5:.5 D5:1 | E5:3 -:1 | -:4"""),
    ])


def battle_waiting():
    song("BattleWaiting", 132, [
        (MARCH, "Am Am F G  Am Am F E", MARIMBA, 0.38, """
            A4:.5 C5:.5 E5:1 -:2 | A4:.5 C5:.5 E5:.5 D5:.5 C5:2 | A4:.5 C5:.5 F5:1 -:2 | B4:.5 D5:.5 G5:.5 F5:.5 D5:2
            A4:.5 C5:.5 E5:1 -:2 | A4:.5 C5:.5 E5:.5 G5:.5 A5:2 | F5:1 E5:.5 C5:.5 A4:2 | B4:1 E5:1 G#5:2"""),
        (MARCH, "Dm Am F C  Dm F G E", MARIMBA, 0.38, """
            A5:1.5 F5:.5 D5:1 F5:1 | E5:1.5 C5:.5 A4:1 C5:1 | F5:1 A5:1 C6:1 A5:1 | G5:2 E5:2
            F5:1.5 E5:.5 D5:1 A4:1 | C5:1 F5:1 A5:2 | B5:1 G5:1 D5:1 G5:1 | E5:2 -:2"""),
        (CALM, "F G Am Am  F G E E", BELL, 0.2, """
            -:4 | -:2 D5:1 G5:1 | E5:4 | -:4 | -:2 C5:1 F5:1 | D5:2 G5:2 | G#5:4 | -:4"""),
        (STROLL, "Am F C G  Am F G E", PLUCK, 0.3, """
            E5:2 -:1 C5:.5 E5:.5 | F5:2 -:2 | G5:1.5 E5:.5 C5:2 | D5:2 -:2 | E5:2 -:1 A5:.5 E5:.5 | F5:1 A5:1 C6:2
            B5:1 A5:.5 G5:.5 D5:2 | E5:2 -:2"""),
    ])


def battle_theme():
    song("BattleTheme", 138, [
        (STROLL, "Am F C G  Am F Dm E", PLUCK, 0.32, """
            A4:1 C5:.5 D5:.5 E5:2 | F5:1 E5:.5 D5:.5 C5:2 | E5:1 G5:.5 E5:.5 C5:2 | D5:2 -:2
            A4:1 C5:.5 D5:.5 E5:1 A5:1 | G5:.5 F5:.5 E5:.5 F5:.5 C5:2 | D5:1 F5:1 A5:1 F5:1 | E5:2 -:2"""),
        (MARCH, "Am G F G  Am G F E", MARIMBA, 0.38, """
            E5:.5 E5:.5 A5:1 G5:.5 E5:.5 C5:1 | D5:.5 D5:.5 G5:1 F5:.5 D5:.5 B4:1 | C5:.5 C5:.5 F5:1 E5:.5 D5:.5 C5:1
            B4:1 D5:1 G5:2 | E5:.5 E5:.5 A5:1 B5:.5 A5:.5 E5:1 | D5:.5 D5:.5 G5:1 A5:.5 G5:.5 D5:1
            F5:1 A5:1 C6:1 A5:1 | G#5:2 -:2"""),
        (CALM, "F C Dm Am  F C Dm E", BELL, 0.2, """
            -:4 | -:2 G5:1 E5:1 | F5:4 | -:4 | -:2 A5:1 C6:1 | G5:4 | -:2 F5:1 A5:1 | G#5:4"""),
        (STROLL, "Am F C G  Dm F G E", PLUCK, 0.32, """
            A5:1.5 G5:.5 E5:1 C5:1 | F5:1.5 E5:.5 C5:2 | G5:1.5 E5:.5 C5:1 E5:1 | D5:2 -:2
            F5:1 A5:.5 F5:.5 D5:2 | C5:1 F5:1 A5:2 | B5:1 A5:.5 G5:.5 D5:2 | E5:1 -:3"""),
        (MARCH, "Am G F G  Dm Am E Am", MARIMBA, 0.38, """
            E5:.5 E5:.5 A5:1 G5:.5 E5:.5 C5:1 | D5:.5 D5:.5 G5:1 F5:.5 D5:.5 B4:1 | C5:.5 C5:.5 F5:1 E5:.5 D5:.5 C5:1
            B4:1 D5:1 G5:2 | A5:1 F5:1 D5:1 F5:1 | E5:1 C5:1 A4:2 | B4:1 E5:1 G#5:1 B5:1 | A5:1 -:3"""),
    ])


def adventure_theme():
    song("PvEBattleTheme", 130, [
        (STROLL, "Dm G Dm G  F C Dm Am", MARIMBA, 0.36, """
            D5:1 F5:.5 G5:.5 A5:2 | B5:1 A5:.5 G5:.5 D5:2 | D5:1 F5:.5 G5:.5 A5:1 F5:1 | G5:3 -:1
            A5:1 C6:.5 A5:.5 F5:2 | G5:1 E5:.5 D5:.5 C5:2 | D5:1 F5:1 E5:1 D5:1 | A4:2 -:2"""),
        (MARCH, "F G Am Am  F G Dm Dm", HORN, 0.16, """
            C5:1 F5:1 A5:1.5 G5:.5 | B4:1 D5:1 G5:2 | A5:1 G5:.5 E5:.5 C5:2 | E5:2 -:2
            C5:1 F5:1 A5:1.5 C6:.5 | B5:1 G5:1 D5:2 | F5:1 E5:.5 F5:.5 A5:2 | D5:2 -:2"""),
        (CALM, "Am Em F C  Am Em F G", GLOW, 0.28, """
            -:4 | -:2 B4:1 E5:1 | A5:4 | -:4 | -:2 C5:1 E5:1 | G5:4 | -:2 F5:1 A5:1 | D5:4"""),
        (STROLL, "Dm G Dm G  F C Am Dm", MARIMBA, 0.36, """
            D5:1 F5:.5 G5:.5 A5:2 | B5:1 A5:.5 G5:.5 D5:2 | F5:1 A5:1 C6:1 A5:1 | G5:2 -:2
            A5:1.5 F5:.5 C5:2 | E5:1.5 G5:.5 C5:2 | E5:1 C5:1 A4:1 C5:1 | D5:2 -:2"""),
    ])


def boss_theme():
    song("PvEBattleBossTheme", 130, [
        (CALM, "Am Am F F  Am Am E E", HORN, 0.15, """
            A4:3 -:1 | C5:1 B4:1 A4:2 | A4:3 -:1 | C5:1 A4:1 F4:2 | A4:3 -:1 | E5:1 C5:1 A4:2 | G#4:3 -:1 | -:4"""),
        (MARCH, "Am Am Am Am  F F E E", MARIMBA, 0.36, """
            A4:.5 A4:.5 C5:.5 A4:.5 E5:1 D5:1 | C5:1 B4:1 A4:2 | A4:.5 A4:.5 C5:.5 A4:.5 E5:1 G5:1 | E5:2 -:2
            F5:1 E5:.5 C5:.5 A4:2 | C5:1 A4:1 F5:2 | E5:1 D5:.5 B4:.5 G#4:2 | B4:2 -:2"""),
        (CALM, "F F Am Am  F F E E", BELL, 0.2, """
            -:4 | -:2 A4:1 C5:1 | E5:4 | -:4 | -:4 | -:2 C5:1 A4:1 | G#4:4 | -:4"""),
        (MARCH, "Am Am F F  Am Am E Am", HORN, 0.15, """
            A4:1 E5:1 D5:.5 C5:.5 B4:1 | C5:2 A4:2 | F4:1 C5:1 A4:2 | F5:1 E5:1 C5:2
            A4:1 E5:1 G5:1 E5:1 | D5:1 C5:1 A4:2 | G#4:1 B4:1 E5:2 | A4:2 -:2"""),
    ])


def splash():
    song("Splash", 92, [
        (CALM, "Cadd9 Am7 Fmaj7 Gsus  Cadd9 Am7 Fmaj7 Gsus", BELL, 0.26, """
            G5:2 E5:1 D5:1 | C5:2 E5:2 | A5:2 G5:1 E5:1 | D5:3 -:1 | -:4 | E5:1 G5:1 C6:2 | A5:2 -:2 | -:4"""),
        (CALM, "Fmaj7 Cadd9 Dm Am7  Fmaj7 Cadd9 Dm Gsus", GLOW, 0.3, """
            -:2 A5:1 C6:1 | G5:4 | -:2 F5:1 A5:1 | E5:4 | -:4 | G5:1 E5:1 D5:2 | F5:2 A5:2 | G5:2 -:2"""),
    ])


def victory():
    song("VictoryTheme", 116, [
        (STROLL, "C F G C  Am F G C", HORN, 0.19, """
            G4:.5 G4:.5 C5:1 E5+C5:.5 C5:.5 G5+E5:1 | A5+F5:1.5 G5:.5 F5:2 | G5:.5 A5:.5 B5:1 D6:2 | C6+G5+E5:3 -:1
            -:16"""),
        (CALM, "F C Dm Am  F C Dm G", MARIMBA, 0.34, """
            -:1 A5:1 C6:1 A5:1 | G5:2 E5:2 | F5:1 A5:1 D5:2 | C5:2 -:2
            -:1 A5:1 C6:1 D6:1 | C6:2 G5:2 | A5:1 F5:1 D5:2 | -:4"""),
    ])


def defeat():
    song("DefeatTheme", 84, [
        (CALM, "Am F C G  Dm Am F E", BELL, 0.22, """
            E5:2 C5:1 B4:1 | A4:4 | G5:2 E5:1 D5:1 | D5:4 | -:1 F5:1 E5:1 D5:1 | C5:4 | -:2 A4:1 C5:1 | B4:2 -:2"""),
        (CALM, "F C G Am  Dm F C G", GLOW, 0.3, """
            -:4 | -:2 E5:1 G5:1 | D5:4 | -:4 | -:2 F5:1 A5:1 | C5:4 | E5:2 D5:2 | -:4"""),
    ])


def effect(name, seconds, loudness, parts):
    """A short sound: parts of (instrument, notes, loudness, first beat), at sixty beats a minute."""
    track = Track(seconds, tempo=60, is_music=False)
    for instrument, notes, share, start in parts:
        track.tune(instrument, notes, share, start)
    if seconds > 0.3:
        track.room()
    track.fade_out(0.03)
    track.save(name, loudness, peak=0.45, quality=3)


MUSIC = {
    "Home": home, "BattleWaiting": battle_waiting, "BattleTheme": battle_theme, "PvEBattleTheme": adventure_theme,
    "PvEBattleBossTheme": boss_theme, "Splash": splash, "VictoryTheme": victory, "DefeatTheme": defeat,
}

EFFECTS = {
    "UI/Click": (0.12, -25, [(WOOD, "A5:.01", 1, 0)]),
    "UI/Back": (0.2, -25, [(WOOD, "A5:.04 E5:.02", 1, 0)]),
    "UI/Popup": (0.35, -24, [(DROP, "G5:.06 D6:.08", 1, 0), (PAPER, "C6:.07", 0.3, 0)]),
    "UI/Error": (0.45, -23, [(WOOD, "G4:.1 D#4:.1", 1, 0), (HORN, "G4:.09 D#4:.15", 0.25, 0)]),
    "UI/Reward": (1.8, -19, [
        (BELL, "C5:.09 E5:.09 G5:.09 C6:.5", 0.7, 0), (MARIMBA, "C5:.09 E5:.09 G5:.09 C6+E6:.4", 0.7, 0),
        (GLOW, "G6:.08 C7:.3", 0.15, 0.42)]),
    "UI/BattleStart": (1.9, -18, [
        (HORN, "G4:.14 G4:.14 C5+E5+G5:.8", 0.5, 0), (HORN, "C4:.28 C4+G4:.8", 0.4, 0),
        (DRUM, "G3:.14 G3:.14 C4:.3", 0.9, 0), (BELL, "C6+G6:.6", 0.15, 0.28)]),
    "common/normal-click": (0.12, -25, [(WOOD, "F5:.01", 1, 0)]),
    "common/negative-click": (0.25, -24, [(WOOD, "A#4:.07 G4:.05", 1, 0)]),
    "common/card-flip-2": (0.2, -26, [(PAPER, "A5:.05", 1, 0), (SNAP, "E6:.003", 1.2, 0.06)]),
    "common/shield-break": (0.9, -20, [
        (METAL, "F6:.04 C6:.05 G#5:.2", 0.5, 0), (SNAP, "C7:.006 E7:.004 A6:.004", 1.2, 0), (DRUM, "A4:.05", 0.8, 0),
        (HISS, "C7:.08", 0.3, 0.02)]),
    "battle/hit-normal": (0.4, -20, [(DRUM, "A4:.06", 0.8, 0), (THUD, "A2:.05", 0.25, 0), (SNAP, "C7:.008", 1.2, 0)]),
    "battle/critical": (0.9, -19, [
        (DRUM, "E4:.05", 0.9, 0), (DRUM, "B4:.05", 0.4, 0.03), (THUD, "E2:.12", 0.3, 0), (SNAP, "C7:.01", 1.8, 0),
        (METAL, "E6:.1", 0.3, 0.01), (WHOOSH, "E6:.15", 0.6, 0.03)]),
    "battle/evade": (0.35, -24, [(WHOOSH, "G6:.11", 1, 0)]),
}

if __name__ == "__main__":
    for wanted in sys.argv[1:] or [*MUSIC, *EFFECTS]:
        MUSIC[wanted]() if wanted in MUSIC else effect(wanted, *EFFECTS[wanted])
