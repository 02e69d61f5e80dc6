#!/usr/bin/env python3
"""Renders our music into assets/sounds. The notes are below.

    tools/sounds/music.py [NAME...]      all pieces, or only these
"""
import sys
from pathlib import Path

from instruments import BASS, BELL, DRUM, GLOW, HORN, MARIMBA, PAD, PLUCK, TICK
from track import Track

CHORDS = {
    "C": "C4 E4 G4", "Dm": "D4 F4 A4", "Em": "E4 G4 B4", "F": "F4 A4 C5", "G": "G4 B4 D5", "Am": "A3 C4 E4",
    "E": "E4 G#4 B4", "Fmaj7": "F4 A4 E5", "Am7": "A3 E4 G4", "Gsus": "G4 C5 D5", "Cadd9": "C4 G4 D5",
}

# Styles of accompaniment, each with two alternating bars: the order of a chord's notes (in eighths), the bass, and the
# beats on which drum and tick play.
CALM = (("0-1-2-1-", "0-1-2---"), ("{0}3:3 -:1", "{0}3:4"), ((), ()), ((), ()))
STROLL = (("0121-212", "01-21-2-"), ("{0}3:1.5 {0}3:.5 -:1 {0}3:1", "{0}3:2 -:.5 {0}3:.5 {0}3:1"),
          ((0,), (0, 2.5)), ((1, 3), (1, 2.5, 3)))
MARCH = (("0-1202-1", "0-12-2-1"), ("{0}3:.5 {0}3:.5 -:.5 {0}3:.5 {0}3:.5 -:.5 {0}3:.5 {0}3:.5",
                                    "{0}3:.5 -:.5 {0}3:.5 {0}3:.5 -:1 {0}3:.5 {0}3:.5"),
         ((0, 1.5, 2), (0, 1.5, 2, 3.5)), ((1, 3), (1, 3, 3.5)))


def song(tempo, parts):
    """Renders a piece. Its parts have eight bars each: (style, chords, lead instrument, its loudness, melody)."""
    track = Track(32 * len(parts), tempo, is_music=True)
    for part, (style, chords, lead, loudness, melody) in enumerate(parts):
        track.add_notes(lead, melody, loudness, 32 * part, pan=0.1)
        for bar, chord in enumerate(chords.split()):
            start, notes = 32 * part + 4 * bar, CHORDS[chord].split()
            order, bass, drums, ticks = (choice[bar % 2] for choice in style)
            for eighth, index in enumerate(order):
                if index != "-":
                    pan = 0.3 if eighth % 2 else -0.3
                    track.add_notes(PLUCK, f"{notes[int(index)]}:.5", 0.2, start + eighth / 2, pan)
            track.add_notes(PAD, "+".join(notes) + ":4", 0.07, start, held=1)
            track.add_notes(BASS, bass.format(notes[0][:-1]), 0.25, start)
            track.add_notes(BASS, f"{notes[0][:-1]}2:2", 0.1, start)
            if bar < 7:  # no drums in the last bar
                for beat in drums:
                    track.add_notes(DRUM, "E3:.1", 0.22, start + beat)
                for beat in ticks:
                    track.add_notes(TICK, "C8:.03", 0.3, start + beat, pan=0.2)
    track.echo(0.75 * track.beat, 0.18)
    return track


SONGS = {
    "Home": (108, [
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
    ]),
    "BattleWaiting": (132, [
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
    ]),
    "BattleTheme": (138, [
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
    ]),
    "PvEBattleTheme": (130, [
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
    ]),
    "PvEBattleBossTheme": (130, [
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
    ]),
    "Splash": (92, [
        (CALM, "Cadd9 Am7 Fmaj7 Gsus  Cadd9 Am7 Fmaj7 Gsus", BELL, 0.26, """
            G5:2 E5:1 D5:1 | C5:2 E5:2 | A5:2 G5:1 E5:1 | D5:3 -:1 | -:4 | E5:1 G5:1 C6:2 | A5:2 -:2 | -:4"""),
        (CALM, "Fmaj7 Cadd9 Dm Am7  Fmaj7 Cadd9 Dm Gsus", GLOW, 0.3, """
            -:2 A5:1 C6:1 | G5:4 | -:2 F5:1 A5:1 | E5:4 | -:4 | G5:1 E5:1 D5:2 | F5:2 A5:2 | G5:2 -:2"""),
    ]),
    "VictoryTheme": (116, [
        (STROLL, "C F G C  Am F G C", HORN, 0.19, """
            G4:.5 G4:.5 C5:1 E5+C5:.5 C5:.5 G5+E5:1 | A5+F5:1.5 G5:.5 F5:2 | G5:.5 A5:.5 B5:1 D6:2 | C6+G5+E5:3 -:1
            -:16"""),
        (CALM, "F C Dm Am  F C Dm G", MARIMBA, 0.34, """
            -:1 A5:1 C6:1 A5:1 | G5:2 E5:2 | F5:1 A5:1 D5:2 | C5:2 -:2
            -:1 A5:1 C6:1 D6:1 | C6:2 G5:2 | A5:1 F5:1 D5:2 | -:4"""),
    ]),
    "DefeatTheme": (84, [
        (CALM, "Am F C G  Dm Am F E", BELL, 0.22, """
            E5:2 C5:1 B4:1 | A4:4 | G5:2 E5:1 D5:1 | D5:4 | -:1 F5:1 E5:1 D5:1 | C5:4 | -:2 A4:1 C5:1 | B4:2 -:2"""),
        (CALM, "F C G Am  Dm F C G", GLOW, 0.3, """
            -:4 | -:2 E5:1 G5:1 | D5:4 | -:4 | -:2 F5:1 A5:1 | C5:4 | E5:2 D5:2 | -:4"""),
    ]),
}

if __name__ == "__main__":
    folder = Path(__file__).parents[2] / "assets" / "sounds"
    for name in sys.argv[1:] or SONGS:
        song(*SONGS[name]).save(folder / f"{name}.ogg", loudness=-14)
