#!/usr/bin/env python3
"""All movements of creatures, whatever they consist of.

    creature.py FILE
"""
import json
import sys
from pathlib import Path

from motion import Motion

REACH = 500  # from where an attacker stands to its target
HIT = .3  # when attacks strike and casts leave, counted on by the effects

animations = {}
special = set()  # only creatures whose part has it play these


def animation(name, length, loops=False, is_special=False):
    """Names what a function below does with a motion."""
    def add(function):
        motion = Motion(length, loops)
        function(motion)
        animations[name] = motion
        if is_special:
            special.add(name)
        return function
    return add


# Pieces that many animations share

def blink(m, *times):
    for time in times:
        m.show("eyes", (time, "blink"), (round(time + .11, 3), "eyes"))


def face(m, moment, start, end):
    m.show("eyes", (start, moment), (end, "eyes"))


def breathe(m, turns, depth=1.4):
    """The chest rises and falls; the upper half follows a little later."""
    turn = m.length / turns
    up = (1 - .014 * depth, 1 + .026 * depth)
    down = (1 + .012 * depth, 1 - .016 * depth)
    times = [i * turn for i in range(turns)]
    m.size("@body", *[key for t in times for key in ((t, *down), (t + turn * .46, *up))], (m.length, *down))
    m.move("body", *[key for t in times for key in ((t, 0, -1.5 * depth), (t + turn * .52, 0, 3 * depth))],
           (m.length, 0, -1.5 * depth))


def crouch(m, down, up, land=None):
    """Gathers, stretches when it takes off, and lands softly."""
    keys = [(0, 1, 1), (down, 1.13, .84, "out"), (up, .9, 1.13, "soft")]
    if land:
        keys += [(land, .96, 1.06, "in"), (land + .07, 1.14, .84, "out"), (land + .2, .97, 1.04)]
    m.size("body-base", *keys, (m.length, 1, 1))


def wave_arms(m, *keys):
    """Both arms alike, up for positive degrees."""
    m.turn("@body-arm-near", *[(time, -angle, *ease) for time, angle, *ease in keys])
    m.turn("@body-arm-far", *[(time, angle, *ease) for time, angle, *ease in keys])


def droop(m, *keys):
    """The ears, down for positive degrees."""
    m.turn("@ear-near", *[(time, angle, *ease) for time, angle, *ease in keys])
    m.turn("@ear-far", *[(time, -angle, *ease) for time, angle, *ease in keys])


# Standing about

@animation("action/idle/normal", 4.8, loops=True)
def stand(m):
    breathe(m, 2)
    m.turn("@body", (0, -1.2), (2.4, 1.2), (4.8, -1.2))
    m.turn("body", (0, .6), (.6, 1.5), (3, -1.5), (4.8, .6))
    m.turn("tail", (0, -5), (.8, 6), (1.6, -6), (2.4, 7), (3.2, -5), (4, 6), (4.8, -5))
    m.turn("tail-mid", (0, -7), (.25, -9), (1.05, 9), (1.85, -9), (2.65, 10), (3.45, -8), (4.25, 9), (4.8, -7))
    wave_arms(m, (0, 0), (1.15, 5), (2.4, 0), (3.55, 5), (4.8, 0))
    droop(m, (0, 0), (1.2, 3), (2.3, 0), (2.42, 14, "out"), (2.56, -3), (2.75, 2), (3.6, 3), (4.8, 0))
    blink(m, 1.7, 3.9, 4.1)


@animation("action/idle/random-01", 2.4)
def look_around(m):
    breathe(m, 1)
    m.turn("body", (0, 0), (.35, 7, "soft"), (.9, 7), (1.2, -8), (1.85, -8), (2.3, 0))
    m.move("@eyes", (0, 0, 0), (.3, -12, 2), (.95, -12, 2), (1.2, 10, 0), (1.85, 10, 0), (2.2, 0, 0))
    m.move("@mouth", (0, 0, 0), (.35, -8, 1), (.95, -8, 1), (1.25, 7, 0), (1.85, 7, 0), (2.25, 0, 0))
    droop(m, (0, 0), (.35, -10, "over"), (.9, -10), (1.15, 8), (1.35, -9, "over"), (1.9, -9), (2.3, 0))
    blink(m, .95, 1.9)


@animation("action/idle/random-02", 1.7)
def hop_for_joy(m):
    crouch(m, .16, .3, .52)
    m.move("body-base", (0, 0, 0), (.18, 0, 0, "out"), (.37, 0, 92, "in"), (.56, 0, 0, "line"), (.76, 0, 0, "out"),
           (.9, 0, 42, "in"), (1.05, 0, 0), (1.7, 0, 0))
    wave_arms(m, (0, 0), (.16, -14), (.36, 100, "out"), (.56, 40), (.88, 80), (1.1, 10), (1.4, 0))
    m.turn("@body", (0, 0), (.36, 5), (.6, -3), (.9, -5), (1.15, 0))
    face(m, "happy", .2, 1.35)


@animation("action/idle/random-03", 2.6)
def wag(m):
    breathe(m, 2, 1.3)
    beats = [round(.3 + .16 * i, 2) for i in range(11)]
    m.turn("tail", (0, 0), *[(time, 24 if i % 2 else -20) for i, time in enumerate(beats)], (2.3, 0))
    m.turn("@body", (0, 0), *[(time, 2.4 if i % 2 else -2.4) for i, time in enumerate(beats)], (2.3, 0))
    m.turn("body", (0, 0), (.4, -5), (1.9, -5), (2.4, 0))
    droop(m, (0, 0), (.3, 12), (1.9, 12), (2.3, 0))
    face(m, "happy", .35, 2)


@animation("action/idle/random-04", 2.8)
def yawn(m):
    m.size("@body", (0, 1, 1), (.9, .95, 1.08), (1.5, .95, 1.085), (1.8, 1.05, .94, "out"), (2.2, .99, 1.01),
           (2.6, 1, 1))
    m.turn("body", (0, 0), (.9, 9), (1.5, 10), (1.85, -4), (2.4, 0))
    m.size("@mouth", (0, 1, 1), (.55, 1, 1), (.95, 1.05, 1.75), (1.5, 1.08, 1.85), (1.75, 1, .8), (1.95, 1, 1))
    wave_arms(m, (0, 0), (.9, 118), (1.5, 128), (1.85, -8), (2.3, 0))
    droop(m, (0, 0), (.9, 20), (1.5, 24), (1.85, -6), (2.3, 0))
    m.show("eyes", (.5, "blink"), (1.9, "eyes"), (2.1, "blink"), (2.21, "eyes"))


# Small movements that run over the others on tracks of their own, and never in step with them

@animation("action/mix/normal-0-animation", 5.7, loops=True)
def prick_ears(m):
    m.turn("@ears", (0, 0), (2.9, 0), (3, 4, "out"), (3.3, -2), (3.7, 0), (5.7, 0))


@animation("action/mix/normal-1-animation", 7.9, loops=True)
def flick_tail(m):
    m.turn("@tail", (0, 0), (4.2, 0), (4.34, -16, "out"), (4.6, 11), (4.85, -5), (5.2, 0), (7.9, 0))


@animation("action/mix/2-animation", 6.4, loops=True)
def wrinkle_nose(m):
    m.size("@mouth", (0, 1, 1), (3.3, 1, 1), (3.4, .9, .92), (3.5, 1.04, 1), (3.6, .92, .94), (3.75, 1, 1),
           (6.4, 1, 1))


@animation("action/mix/3-animation", .9, loops=True, is_special=True)
def turn_propeller(m):
    m.turn("tail-turning", (0, 0, "line"), (.9, 360))


# Getting about: the figure itself travels from a sixth of the time on and arrives after three quarters of the rest

@animation("action/move-forward", .8)
def leap_forward(m):
    crouch(m, .11, .24, .56)
    m.move("body-base", (0, 0, 0), (.133, -16, 0, "out"), (.37, 0, 120, "in"), (.62, 0, 0), (.8, 0, 0))
    m.turn("body-base", (0, 0), (.11, 7), (.26, -16, "soft"), (.5, -4), (.64, 5), (.8, 0))
    wave_arms(m, (0, 0), (.12, -25), (.3, 75, "out"), (.55, 45), (.7, 0))
    m.turn("@body-leg-near", (0, 0), (.14, 0), (.32, -28), (.55, 16), (.66, 0))
    m.turn("@body-leg-far", (0, 0), (.14, 0), (.32, 24), (.55, -10), (.66, 0))


@animation("action/move-back", .8)
def leap_back(m):
    crouch(m, .11, .24, .56)
    m.move("body-base", (0, 0, 0), (.133, 14, 0, "out"), (.37, 0, 105, "in"), (.62, 0, 0), (.8, 0, 0))
    m.turn("body-base", (0, 0), (.11, -7), (.28, 13, "soft"), (.5, 5), (.66, -4), (.8, 0))
    wave_arms(m, (0, 0), (.12, 20), (.3, 60, "out"), (.55, 30), (.7, 0))
    m.turn("@body-leg-near", (0, 0), (.14, 0), (.32, 24), (.55, -8), (.66, 0))
    m.turn("@body-leg-far", (0, 0), (.14, 0), (.32, -18), (.55, 10), (.66, 0))


# Attacks: to the target, strike at HIT, and back

def dash(m, height=0, reach=REACH, back=None):
    """Draws back, shoots forward, stands at the target for a blink and jumps home."""
    back = back or m.length - .14
    m.move("body-base", (0, 0, 0), (.16, -58, 0, "in"), (HIT - .06, reach * .62, height, "out"),
           (HIT, reach, 0, "soft"),
           (HIT + .1, reach - 24, 4, "soft"), ((HIT + .1 + back) / 2, reach * .42, 96, "in"), (back, 0, 0),
           (m.length, 0, 0))
    m.size("body-base", (0, 1, 1), (.15, 1.15, .85, "in"), (HIT - .05, 1.2, .88, "out"), (HIT, .82, 1.12, "out"),
           (HIT + .09, 1.08, .94), (HIT + .2, .95, 1.07), (back - .04, .97, 1.04, "in"),
           (back + .04, 1.12, .87, "out"),
           (m.length, 1, 1))


@animation("attack/melee/normal-attack", .95)
def punch(m):
    dash(m, 24)
    m.turn("body-base", (0, 0), (.16, 12), (HIT, -20, "out"), (HIT + .12, 6), (.8, 4), (.95, 0))
    m.turn("@body-arm-near", (0, 0), (.16, -70), (HIT, 125, "out"), (HIT + .14, 90), (.7, 0))
    m.turn("body", (0, 0), (.16, 6), (HIT, -12, "out"), (.5, 0))
    blink(m, HIT)


@animation("attack/melee/horn-gore", 1)
def gore(m):
    dash(m, 10)
    m.turn("body-base", (0, 0), (.16, 8), (HIT - .04, -30, "line"), (HIT + .07, 20, "out"), (.6, 4), (1, 0))
    m.turn("body", (0, 0), (.16, 4), (HIT - .04, -22, "line"), (HIT + .07, 16, "out"), (.55, 0))
    droop(m, (0, 0), (.15, 26), (HIT, 34), (.5, 0))
    m.size("@horn", (0, 1, 1), (.16, .95, .9), (HIT, 1.12, 1.3, "out"), (.55, 1, 1))


@animation("attack/melee/mouth-bite", .95)
def bite(m):
    dash(m, 70)
    m.turn("body-base", (0, 0), (.16, 14), (HIT - .05, 4), (HIT + .03, -22, "out"), (.5, 5), (.95, 0))
    m.size("@mouth", (0, 1, 1), (.12, .9, .7), (HIT - .05, 1.7, 2.4, "in"), (HIT + .02, 1.35, .5, "out"),
           (HIT + .12, 1.1, 1.15), (HIT + .2, 1, 1))
    wave_arms(m, (0, 0), (.16, -20), (HIT - .04, 80, "in"), (HIT + .03, 20), (.7, 0))
    blink(m, HIT + .02)


@animation("attack/melee/shrimp", 1.05)
def flip(m):
    """A somersault backwards that ends tail first."""
    dash(m, 190)
    m.turn("body-core", (0, 0), (.14, -16, "in"), (HIT + .02, 200, "out"), (HIT + .2, 350, "soft"),
           (HIT + .3, 360), (1.05, 360))
    m.turn("tail", (0, 0), (.16, 20), (HIT, -46, "out"), (.55, 0))
    wave_arms(m, (0, 0), (.2, 60), (.5, 60), (.7, 0))


@animation("attack/melee/tail-smash", 1.05)
def smash(m):
    """High up and down again with the tail ahead."""
    dash(m, 260)
    m.turn("body-core", (0, 0), (.15, 12, "in"), (HIT, -190, "soft"), (HIT + .09, -205), (HIT + .32, -360),
           (1.05, -360))
    m.turn("tail", (0, 0), (.18, -40), (HIT, 52, "out"), (.6, 0))
    m.size("@tail", (0, 1, 1), (.2, 1, 1), (HIT, 1.35, 1.2, "out"), (.65, 1, 1))


@animation("attack/melee/tail-thrash", 1.25)
def thrash(m):
    """Turns its back and lashes out three times."""
    dash(m, 30, back=1.1)
    m.size("body-core", (0, 1, 1), (HIT - .1, 1, 1), (HIT - .03, -1, 1), (.72, -1, 1), (.8, 1, 1))
    m.move("body-base", (0, 0, 0), (.15, -50, 0, "in"), (HIT - .02, REACH - 60, 0), (.72, REACH - 60, 0),
           (.92, REACH * .45, 90, "in"),
           (1.1, 0, 0), (1.25, 0, 0))
    m.turn("tail", (0, 0), (HIT - .04, 40), (HIT + .04, -34), (.44, 38), (.52, -34), (.62, 34), (.75, 0))
    m.size("@tail", (0, 1, 1), (HIT - .05, 1.05, 1), (HIT, 1.4, 1.15), (.7, 1.4, 1.15), (.85, 1, 1))
    m.turn("@body", (0, 0), (HIT - .04, -6), (HIT + .04, 8), (.44, -6), (.52, 8), (.62, -5), (.75, 0))


@animation("attack/melee/tail-roll", 1.1)
def roll(m):
    """Curls up and rolls there and back."""
    m.move("body-base", (0, 0, 0), (.14, -50, 0, "in"), (HIT, REACH, 0, "out"), (HIT + .13, REACH - 80, 70, "in"),
           (HIT + .26, REACH - 150, 0, "soft"), (.94, 0, 0), (1.1, 0, 0))
    m.turn("body-core", (0, 0), (.12, 14, "in"), (HIT, -360, "out"), (HIT + .26, -300), (.94, 0), (1.1, 0))
    m.size("body-core", (0, 1, 1), (.14, 1.06, .8), (.8, 1.04, .84), (.96, .95, 1.08), (1.1, 1, 1))
    m.turn("tail", (0, 0), (.14, 40), (.8, 40), (.95, 0))
    droop(m, (0, 0), (.14, 50), (.8, 50), (.95, 0))
    m.show("eyes", (.12, "blink"), (.92, "eyes"))


def cast(m, lean=12, push=26):
    """Leans back to gather strength and throws it forward."""
    m.turn("body-base", (0, 0), (.2, lean * .6), (HIT, -lean * .8, "out"), (HIT + .16, -lean * .4),
           (m.length - .05, 0))
    m.move("body-base", (0, 0, 0), (.2, -push, 0), (HIT, push * 1.3, 0, "out"), (HIT + .2, push * .5, 0),
           (m.length - .05, 0, 0))
    m.size("body-base", (0, 1, 1), (.2, 1.08, .9), (HIT, .94, 1.1, "out"), (HIT + .14, 1.04, .97),
           (m.length - .05, 1, 1))


@animation("attack/ranged/cast-fly", 1.1)
def cast_fly(m):
    cast(m)
    m.move("body-base", (0, 0, 0), (.08, 0, 0, "out"), (.26, -14, 120, "soft"), (HIT, 16, 124, "soft"),
           (.6, 0, 112, "in"), (.84, 0, 0), (1.1, 0, 0))
    m.size("body-base", (0, 1, 1), (.08, 1.12, .86), (.2, .92, 1.12), (HIT, .97, 1.05), (.8, .97, 1.05, "in"),
           (.88, 1.12, .86, "out"), (1.05, 1, 1))
    wave_arms(m, (0, 0), (.08, -15), (.24, 120), (HIT + .02, 60, "out"), (.5, 95), (.84, 20), (1, 0))


@animation("attack/ranged/cast-high", .9)
def cast_high(m):
    cast(m, 16)
    m.turn("body", (0, 0), (.2, 16), (HIT, -16, "out"), (.48, -6), (.8, 0))
    m.size("@horn", (0, 1, 1), (.2, .88, .84), (HIT, 1.1, 1.35, "out"), (.5, 1, 1))
    wave_arms(m, (0, 0), (.2, -24), (HIT, 40, "out"), (.7, 0))


@animation("attack/ranged/cast-low", .9)
def cast_low(m):
    cast(m, 10)
    m.size("@body", (0, 1, 1), (.21, 1.12, 1.02), (HIT, .93, 1, "out"), (.5, 1.02, .99), (.75, 1, 1))
    m.size("@mouth", (0, 1, 1), (.2, .7, .6), (HIT, 1.35, 1.9, "out"), (.46, 1.2, 1.4), (.6, 1, 1))
    blink(m, .2)


@animation("attack/ranged/cast-tail", 1)
def cast_tail(m):
    cast(m, 9)
    m.turn("body-core", (0, 0), (.12, 12, "in"), (HIT, -170, "line"), (.5, -350, "soft"), (.58, -360), (1, -360))
    m.move("body-core", (0, 0, 0), (.12, 0, -10, "out"), (HIT, 0, 120, "in"), (.54, 0, 0), (1, 0, 0))
    m.turn("tail", (0, 0), (.14, -30), (HIT, 46, "out"), (.6, 0))


@animation("attack/ranged/cast-multi", 1.2)
def cast_multi(m):
    beats = (HIT, HIT + .2, HIT + .4)
    m.turn("body-base", (0, 0), *[key for t in beats for key in ((t - .09, 7), (t, -10, "out"))], (1.05, 0))
    m.size("body-base", (0, 1, 1), *[key for t in beats for key in ((t - .09, 1.07, .91),
           (t, .95, 1.08, "out"))], (1.05, 1, 1))
    m.turn("@body-arm-near", (0, 0), (HIT - .09, -40), (HIT, 110, "out"), (HIT + .11, 0), (HIT + .31, -40),
           (HIT + .4, 110, "out"), (1, 0))
    m.turn("@body-arm-far", (0, 0), (HIT + .11, -40), (HIT + .2, 110, "out"), (HIT + .5, 0))


# Being hit

def recoil(m, way, lean, high=0, end=None):
    """Thrown back at once, then back on its feet."""
    end = end or m.length - .1
    m.move("body-base", (0, 0, 0, "out"), (.09, -way, high, "soft"), (end * .5, -way * .8, high * .3),
           (end, 0, 0), (m.length, 0, 0))
    m.turn("body-base", (0, 0, "out"), (.08, lean), (end * .45, lean * .35), (end * .75, -lean * .2), (end, 0))
    m.size("body-base", (0, 1, 1, "out"), (.05, .84, 1.1, "out"), (.17, 1.1, .9), (end * .6, .97, 1.04), (end, 1, 1))
    wave_arms(m, (0, 0, "out"), (.1, 70), (end * .6, 15), (end, 0))
    face(m, "hurt", 0, round(end * .75, 3))


@animation("defense/hit-by-normal", .6)
def hurt(m):
    recoil(m, 46, 13)


@animation("defense/hit-by-normal-crit", .85)
def hurt_badly(m):
    recoil(m, 118, 27, 46)


@animation("defense/hit-by-horn-attack", .8)
def tossed(m):
    recoil(m, 60, 20, 110)


@animation("defense/hit-by-horn-attack-crit", 1.05)
def tossed_high(m):
    recoil(m, 110, 30)
    m.move("body-base", (0, 0, 0, "out"), (.26, -90, 230, "in"), (.54, -120, 0, "out"), (.64, -112, 34, "in"),
           (.74, -100, 0), (.98, 0, 0))
    m.turn("body-core", (0, 0, "out"), (.3, 190, "in"), (.54, 360), (1.05, 360))


@animation("defense/hit-with-shield", .6)
def block(m):
    m.move("body-base", (0, 0, 0, "out"), (.08, -26, 0), (.3, -18, 0), (.52, 0, 0))
    m.size("body-base", (0, 1, 1, "out"), (.07, 1.08, .9), (.24, .98, 1.02), (.45, 1, 1))
    m.turn("@body-arm-near", (0, 0, "out"), (.06, 118), (.34, 112), (.52, 0))
    m.turn("@body-arm-far", (0, 0, "out"), (.06, 60), (.34, 56), (.52, 0))
    m.show("eyes", (0, "blink"), (.3, "eyes"))


@animation("defense/evade", .7)
def evade(m):
    m.move("body-base", (0, 0, 0, "out"), (.13, -120, 52, "in"), (.22, -150, 0), (.38, -146, 0, "out"),
           (.5, -70, 46, "in"), (.62, 0, 0))
    m.turn("body-base", (0, 0, "out"), (.12, 22), (.26, -6), (.4, 0), (.5, -9), (.64, 0))
    m.size("body-base", (0, 1, 1, "out"), (.09, 1.06, .94), (.21, .97, 1.04), (.26, 1.12, .88, "out"), (.4, 1, 1),
           (.6, .98, 1.03), (.66, 1.06, .95), (.7, 1, 1))
    face(m, "happy", .24, .62)


@animation("defense/hit-die", 1.3)
def faint(m):
    m.move("body-base", (0, 0, 0, "out"), (.2, -70, 84, "in"), (.46, -130, 0, "out"), (.56, -138, 18, "in"),
           (.66, -142, 0))
    m.turn("body-base", (0, 0, "out"), (.2, 34), (.46, 84, "out"), (.56, 78), (.68, 86))
    m.size("body-base", (0, 1, 1, "out"), (.06, .84, 1.12), (.44, 1, 1), (.5, .84, 1.1, "out"), (.7, 1, 1))
    wave_arms(m, (0, 0, "out"), (.2, 110), (.5, 40), (.8, 25))
    m.show("eyes", (0, "hurt"), (.9, "blink"))


# Moods

@animation("action/get-buff", 1.1)
def grow_strong(m):
    m.size("body-base", (0, 1, 1), (.2, 1.1, .86), (.42, 1.06, 1.2, "over"), (.75, 1.09, 1.13), (1, 1, 1))
    m.move("body-base", (0, 0, 0), (.2, 0, 0, "out"), (.4, 0, 44, "in"), (.56, 0, 0))
    wave_arms(m, (0, 0), (.2, -20), (.42, 135, "over"), (.78, 120), (1.02, 0))
    droop(m, (0, 0), (.2, 24), (.42, -16, "over"), (.8, -8), (1, 0))
    face(m, "happy", .34, .95)


@animation("action/get-debuff", 1.1)
def shiver(m):
    beats = [round(.14 + .055 * i, 3) for i in range(12)]
    m.move("body-base", (0, 0, 0), *[(t, 8 if i % 2 else -8, 0, "line") for i, t in enumerate(beats)], (.85, 0, 0))
    m.size("body-base", (0, 1, 1), (.16, 1.05, .88), (.78, 1.05, .88), (1.02, 1, 1))
    droop(m, (0, 0), (.18, 44), (.8, 44), (1.05, 0))
    m.turn("body", (0, 0), (.2, -7), (.8, -7), (1.05, 0))
    face(m, "hurt", .12, .84)


@animation("action/victory", 1.8)
def cheer(m):
    jumps = (.14, .62, 1.1)
    m.move("body-base", (0, 0, 0), *[key for t in jumps for key in ((t, 0, 0, "out"), (t + .2, 0, 120, "in"),
           (t + .4, 0, 0))], (1.8, 0, 0))
    m.size("body-base", (0, 1, 1), *[key for t in jumps for key in (
        (t - .01, 1.14, .84, "out"), (t + .12, .92, 1.12), (t + .38, .96, 1.06))], (1.52, 1.13, .85, "out"),
        (1.66, .98, 1.03), (1.8, 1, 1))
    m.turn("body-core", (0, 0), (.62, 0), (1.02, -360), (1.8, -360))
    wave_arms(m, (0, 0), (.14, -15), (.32, 135, "out"), (.55, 90), (.8, 140), (1.02, 90), (1.3, 140), (1.5, 70),
              (1.75, 0))
    face(m, "happy", .12, 1.7)


@animation("action/defeat", 2.2)
def sulk(m):
    m.size("@body", (0, 1, 1), (.4, 1.03, 1.05), (.9, 1.06, .9), (2, 1.06, .9), (2.2, 1, 1))
    m.turn("body", (0, 0), (.4, 5), (.9, -14), (1.2, -11), (1.5, -15), (2, -13), (2.2, 0))
    droop(m, (0, 0), (.4, -8), (.95, 52), (2, 54), (2.2, 0))
    wave_arms(m, (0, 0), (.9, -12), (2, -12), (2.2, 0))
    m.turn("tail", (0, 0), (.9, 24), (2, 24), (2.2, 0))
    m.show("eyes", (.7, "blink"), (2.05, "eyes"))


if __name__ == "__main__":
    if len(sys.argv) != 2:
        sys.exit(__doc__)
    Path(sys.argv[1]).write_text(json.dumps({"version": 1, "items": {
        "header": [{"name": name, "defaultKey": "" if name in special else name} for name in animations],
        "animations": {name: motion.write() for name, motion in animations.items()}}}, separators=(",", ":")))
