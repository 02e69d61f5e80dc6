#!/usr/bin/env python3
"""Renders all short sounds: those of the interface, of skills and of buffs.

    effects.py FOLDER [WORD...]      all sounds, or only those with one of the words in their names

Each class of creatures has a voice and each action has a rhythm, so players can hear who attacks, and how. Buffs with
the same template differ in key and pace. The classes, actions and buffs are those of tools/effects.
"""
import random
import sys
from collections import Counter
from pathlib import Path

sys.path.append(str(Path(__file__).resolve().parents[1] / "effects"))
from drawings import table
from instruments import (BELL, CHIME, DROP, DRUM, GLOW, HISS, HORN, MARIMBA, METAL, OWL, PAPER, RATE, SNAP, SPIN, SWELL,
                         THUD, WHISTLE, WHOOSH, WINGS, WOOD, pitch_of)
from layouts import SKILLS
from track import Track

# Each sound has a loudness in LUFS, a length in seconds, and parts: instrument, notes with their lengths in seconds,
# loudness, and start.
INTERFACE = {
    "UI/Click": (-25, 0.12, [(WOOD, "A5:.01", 1, 0)]),
    "UI/Back": (-25, 0.2, [(WOOD, "A5:.04 E5:.02", 1, 0)]),
    "UI/Popup": (-24, 0.35, [(DROP, "G5:.06 D6:.08", 1, 0), (PAPER, "C6:.07", 0.3, 0)]),
    "UI/Error": (-23, 0.45, [(WOOD, "G4:.1 D#4:.1", 1, 0), (HORN, "G4:.09 D#4:.15", 0.25, 0)]),
    "UI/Reward": (-19, 1.8, [
        (BELL, "C5:.09 E5:.09 G5:.09 C6:.5", 0.7, 0), (MARIMBA, "C5:.09 E5:.09 G5:.09 C6+E6:.4", 0.7, 0),
        (GLOW, "G6:.08 C7:.3", 0.15, 0.42)]),
    "UI/BattleStart": (-18, 1.9, [
        (HORN, "G4:.14 G4:.14 C5+E5+G5:.8", 0.5, 0), (HORN, "C4:.28 C4+G4:.8", 0.4, 0),
        (DRUM, "G3:.14 G3:.14 C4:.3", 0.9, 0), (BELL, "C6+G6:.6", 0.15, 0.28)]),
    "UI/WheelTick": (-27, 0.08, [(WOOD, "C6:.008", 1, 0), (SNAP, "E6:.003", 0.5, 0)]),
    "common/normal-click": (-25, 0.12, [(WOOD, "F5:.01", 1, 0)]),
    "common/negative-click": (-24, 0.25, [(WOOD, "A#4:.07 G4:.05", 1, 0)]),
    "common/card-flip-2": (-26, 0.2, [(PAPER, "A5:.05", 1, 0), (SNAP, "E6:.003", 1.2, 0.06)]),
    "common/shield-break": (-20, 0.9, [
        (METAL, "F6:.04 C6:.05 G#5:.2", 0.5, 0), (SNAP, "C7:.006 E7:.004 A6:.004", 1.2, 0), (DRUM, "A4:.05", 0.8, 0),
        (HISS, "C7:.08", 0.3, 0.02)]),
    "battle/hit-normal": (-20, 0.4, [(DRUM, "A4:.06", 0.8, 0), (THUD, "A2:.05", 0.25, 0), (SNAP, "C7:.008", 1.2, 0)]),
    "battle/critical": (-19, 0.9, [
        (DRUM, "E4:.05", 0.9, 0), (DRUM, "B4:.05", 0.4, 0.03), (THUD, "E2:.12", 0.3, 0), (SNAP, "C7:.01", 1.8, 0),
        (METAL, "E6:.1", 0.3, 0.01), (WHOOSH, "E6:.15", 0.6, 0.03)]),
    "battle/evade": (-24, 0.35, [(WHOOSH, "G6:.11", 1, 0)]),
    "battle/round": (-23, 0.9, [
        (DRUM, "D4:.12 A4:.1", 0.8, 0), (CHIME, "-:.12 D5+A5:.3", 0.5, 0), (SWELL, "D5:.12", 0.3, 0)]),
    "battle/energy": (-26, 0.4, [(GLOW, "E5:.05 B5:.1", 0.6, 0), (DROP, "E6:.05 B6:.03", 0.3, 0)]),
    "battle/countdown": (-24, 0.15, [(WOOD, "E5:.02", 1, 0), (WOOD, "E6:.01", 0.3, 0)]),
}

# The voice of each class: its pitches from low to high, and the instruments that play each of them: (instrument, factor
# for the pitch, delay in seconds, loudness).
VOICES = {
    "beast": ("E4 A4 D5", [(DRUM, 1, 0, 1.1)]),
    "bug": ("D4 F4 A4", [(WINGS, 1, 0, 0.5)]),
    "bird": ("C6 E6 A6", [(WHISTLE, 1, 0, 0.5), (WHOOSH, 1.5, 0, 0.25)]),
    "plant": ("D5 G5 B5", [(WOOD, 1, 0, 1.2)]),
    "aquatic": ("A5 D6 F#6", [(DROP, 1, 0, 0.8), (DROP, 1.6, 0.035, 0.4), (PAPER, 1.2, 0, 0.5)]),
    "reptile": ("C7 E7 G7", [(HISS, 1, 0, 2.2)]),
    "mech": ("A5 D6 E6", [(METAL, 1, 0, 0.5)]),
    "dawn": ("G5 B5 E6", [(CHIME, 1, 0, 0.6)]),
    "dusk": ("F4 G#4 C5", [(OWL, 1, 0, 0.9)]),
    "default": ("C6 E6 G6", [(PAPER, 1, 0, 1)]),
}

# The rhythm of each action's hit: (seconds after the hit, index of the pitch, length in seconds, loudness).
RHYTHMS = {
    "bite": [(0, 2, 0.03, 1), (0.05, 0, 0.05, 1)],
    "gore": [(0, 0, 0.05, 1), (0.04, 1, 0.05, 0.8), (0.08, 2, 0.07, 0.7)],
    "slash": [(0, 2, 0.03, 1), (0.06, 1, 0.03, 0.9), (0.12, 0, 0.05, 0.8)],
    "smash": [(0, 0, 0.16, 1.2), (0.1, 0, 0.16, 0.7)],
    "cast": [(0, 0, 0.05, 0.8), (0.05, 1, 0.05, 0.8), (0.1, 2, 0.05, 0.8), (0.15, 2, 0.12, 0.6)],
    "throw": [(0, 1, 0.04, 1), (0.08, 2, 0.02, 0.5), (0.13, 1, 0.02, 0.4), (0.2, 2, 0.02, 0.3)],
    "projectile": [(0, 0, 0.02, 1), (0.05, 2, 0.02, 0.9), (0.1, 1, 0.02, 0.8), (0.15, 2, 0.02, 0.7),
                   (0.2, 0, 0.02, 0.6)],
}
FLIGHTS = {"throw": (SPIN, 1400), "projectile": (WHOOSH, 2600)}
SWINGS = {"smash": 350, "gore": 450, "bite": 700, "slash": 900}  # in hertz; others have 600

# By template: the length in seconds, and parts like those of INTERFACE.
BUFFS = {
    "rise": (0.8, [(GLOW, "G4:.07 C5:.07 D5:.07 G5:.25", 0.6, 0), (SWELL, "A5:.2", 0.3, 0)]),
    "sink": (0.8, [(GLOW, "G5:.08 D#5:.08 C5:.08 G4:.25", 0.6, 0), (HORN, "C4:.3", 0.15, 0.1)]),
    "burst": (0.6, [
        (SNAP, "C7:.01", 1.2, 0), (METAL, "E6:.03 B5:.1", 0.4, 0), (DROP, "G5:.03 D6:.03 A6:.03", 0.4, 0.03)]),
    "shell": (0.8, [(GLOW, "A4+E5:.3", 0.5, 0.05), (GLOW, "B5:.2", 0.2, 0.12), (SWELL, "E5:.2", 0.5, 0)]),
    "drip": (0.7, [
        (DROP, "E5:.09 C#5:.06 D5:.12 A4:.1", 1, 0), (DROP, "A5:.07 G#5:.13 F5:.05", 0.4, 0.05),
        (HISS, "A6:.2", 0.3, 0)]),
    "sign": (0.6, [(WOOD, "A4:.09 D#5:.09", 0.8, 0), (BELL, "A5:.09 D#6:.2", 0.25, 0)]),
    "swirl": (0.7, [(WHOOSH, "C6:.12 G6:.12", 1, 0), (GLOW, "E6:.06 B5:.06 F#6:.1", 0.15, 0.05)]),
}


class Speaker:
    """Plays notes in the voice of a class. Each has small random variations, which are the same in every build."""

    def __init__(self, track, creature, name):
        self.track, self.dice = track, random.Random(name)
        self.pitches, self.layers = VOICES[creature]

    def say(self, start, step, seconds, loudness):
        pitch = pitch_of(self.pitches.split()[step]) * self.dice.uniform(0.97, 1.03)
        loudness *= self.dice.uniform(0.9, 1.1)
        pan = self.dice.uniform(-0.3, 0.3)
        for instrument, higher, later, share in self.layers:
            self.track.add(instrument.play(pitch * higher, seconds), start + later, loudness * share, pan)


def attack(creature, action):
    """Renders the sound before a hit. It swells, and ends when the hit starts."""
    track = Track(0.3)
    track.add(SWELL.play(SWINGS.get(action, 600), 0.26), 0, 1)
    speaker = Speaker(track, creature, f"{creature} {action} attack")
    for step in range(3):
        speaker.say(0.04 + 0.07 * step, step, 0.04, 0.15 + 0.15 * step)
    return track, -27


def fly(creature, action):
    track = Track(0.3)
    wind, pitch = FLIGHTS[action]
    track.add(wind.play(pitch, 0.2), 0, 1)
    speaker = Speaker(track, creature, f"{creature} {action} fly")
    for i in range(5):
        speaker.say(0.05 * i, 2 - i % 3, 0.02, 0.3 - 0.05 * i)
    return track, -27


def hit(creature, action):
    track = Track(0.5)
    is_heavy = action == "smash"
    force = 1.2 if is_heavy else 0.6 if action in ("cast", "projectile") else 1
    for instrument, pitch, seconds, share in ((DRUM, 440, 0.06, 0.5), (THUD, 110, 0.05, 0.2), (SNAP, 2000, 0.008, 1)):
        track.add(instrument.play(pitch * (0.7 if is_heavy else 1), seconds), 0, force * share)
    speaker = Speaker(track, creature, f"{creature} {action} hit")
    for note in RHYTHMS[action]:
        speaker.say(*note)
    return track, -20


def artifact(creature):
    """Renders an artifact's sound. It rises while the artifact hovers, then hits hard, in all pitches of the class."""
    track = Track(1.4)
    track.add_notes(GLOW, "G4:.11 C5:.11 E5:.11 G5:.11 C6:.12", 0.35, 0.04)
    track.add(SWELL.play(500, 0.5), 0.12, 0.5)
    for instrument, pitch, seconds, share in ((DRUM, 330, 0.08, 0.8), (THUD, 110, 0.08, 0.25), (SNAP, 2000, 0.01, 1.2)):
        track.add(instrument.play(pitch, seconds), 0.7, share)
    track.add_notes(BELL, "C6+G6:.35", 0.25, 0.72)
    speaker = Speaker(track, creature, f"{creature} artifact")
    for step in range(3):
        speaker.say(0.72 + 0.08 * step, step, 0.08, 0.8)
    return track, -20


def play(loudness, seconds, parts, pace=1.0, key=1.0):
    track = Track(seconds, 60 * pace, key)
    for instrument, notes, share, start in parts:
        track.add_notes(instrument, notes, share, start)
    return track, loudness


def list_sounds():
    """Yields each sound's name, the function that renders it, and the function's arguments."""
    for name, sound in INTERFACE.items():
        yield f"sounds/{name}", play, *sound
    for row in table("classes"):
        creature = row["class"]
        for action in SKILLS if creature != "default" else ["slash"]:
            skill = f"{creature}_{action}" if creature != "default" else creature
            for kind in (attack, fly, hit) if action in FLIGHTS else (attack, hit):
                yield f"SkillSounds/{skill}_{kind.__name__}", kind, creature, action
        if creature != "default":
            yield f"BuffSounds/artifact_{creature}", artifact, creature
    counts = Counter()
    for row in table("buffs"):
        number = counts[row["template"]]
        counts[row["template"]] += 1
        key, pace = 2 ** ((5 * number % 12 - 2) / 12), (1, 0.87, 1.15)[number % 3]
        yield f"BuffSounds/{row['id']}", play, -25, *BUFFS[row["template"]], pace, key


if __name__ == "__main__":
    if len(sys.argv) < 2:
        sys.exit(__doc__)
    for name, make, *details in list_sounds():
        if len(sys.argv) == 2 or any(word in name for word in sys.argv[2:]):
            track, loudness = make(*details)
            if track.length > 0.3 * RATE:
                track.reverb()
            track.fade_out(0.03)
            track.save(Path(sys.argv[1]) / f"{name}.ogg", loudness)
