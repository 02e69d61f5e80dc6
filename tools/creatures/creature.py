#!/usr/bin/env python3
"""Writes the animations that all creatures share, whatever their parts.

    creature.py FILE
"""
import json
import sys
from pathlib import Path

from motion import Motion

REACH = 200  # distance from the attacker to its target's face
HIT = .3  # seconds until an attack hits or a projectile starts; the effects rely on it
HOME = HIT + .2  # when an attacker is back where its dash began; then it attacks again or walks home
HURT = .35  # length of reactions to a hit; short, because the target may counter-attack at once

animations = {}
special = set()  # animations that only some parts have


def animation(name, length, loops=False, is_special=False):
    """Registers an animation. The decorated function adds its keys to a Motion."""
    def add(function):
        motion = Motion(length, loops)
        function(motion)
        animations[name] = motion
        if is_special:
            special.add(name)
        return function
    return add


# Movements that several animations share

def blink(m, *times):
    for time in times:
        m.show("eyes", (time, "blink"), (round(time + .11, 3), "eyes"))


def face(m, moment, start, end):
    m.show("eyes", (start, moment), (end, "eyes"))


def breathe(m, turns, depth=1.4):
    """The chest rises and falls, and the body moves up and down a little later."""
    turn = m.length / turns
    up = (1 - .014 * depth, 1 + .026 * depth)
    down = (1 + .012 * depth, 1 - .016 * depth)
    times = [i * turn for i in range(turns)]
    m.size("@body", *[key for t in times for key in ((t, *down), (t + turn * .46, *up))], (m.length, *down))
    m.move("body", *[key for t in times for key in ((t, 0, -1.5 * depth), (t + turn * .52, 0, 3 * depth))],
           (m.length, 0, -1.5 * depth))


def crouch(m, down, up, land=None):
    """Crouches before a jump, stretches at take-off, and lands softly at `land`."""
    keys = [(0, 1, 1), (down, 1.13, .84, "out"), (up, .9, 1.13, "soft")]
    if land:
        keys += [(land, .96, 1.06, "in"), (land + .07, 1.14, .84, "out"), (land + .2, .97, 1.04)]
    m.size("body-base", *keys, (m.length, 1, 1))


def wave_arms(m, *keys):
    """Moves both arms: up for positive degrees."""
    m.turn("@body-arm-near", *[(time, -angle, *ease) for time, angle, *ease in keys])
    m.turn("@body-arm-far", *[(time, angle, *ease) for time, angle, *ease in keys])


def droop(m, *keys):
    """Moves both ears: down for positive degrees."""
    m.turn("@ear-near", *[(time, angle, *ease) for time, angle, *ease in keys])
    m.turn("@ear-far", *[(time, -angle, *ease) for time, angle, *ease in keys])


# Idle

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


# Small movements on tracks of their own, on top of the others. Their lengths differ, so they never fall into step.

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


# Moving. The game moves the figure itself: it starts after 1/6 of the animation and takes 3/4 of the remaining time.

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


# Attacks: dash to the target, hit it at HIT, and return

def dash(m, height=0, reach=REACH):
    """Draws back, dashes forward, stays at the target for a moment and hops back."""
    m.move("body-base", (0, 0, 0), (.17, -64, 0, "in"), (HIT - .05, reach * .6, height, "out"),
           (HIT, reach, 0, "soft"), (HIT + .05, reach - 10, 0, "soft"), ((HIT + .05 + HOME) / 2, reach * .5, 44, "in"),
           (HOME, 0, 0), (m.length, 0, 0))
    m.size("body-base", (0, 1, 1), (.16, 1.15, .85, "in"), (HIT - .05, 1.16, .9, "out"), (HIT, .84, 1.1, "out"),
           (HIT + .07, 1.06, .95), (HOME - .03, .97, 1.04, "in"), (HOME + .03, 1.08, .92, "out"), (m.length, 1, 1))


@animation("attack/melee/normal-attack", .6)
def punch(m):
    dash(m, 24)
    m.turn("body-base", (0, 0), (.16, 12), (HIT, -20, "out"), (HIT + .1, 6), (HOME, 0))
    m.turn("@body-arm-near", (0, 0), (.16, -70), (HIT, 125, "out"), (HIT + .1, 90), (HOME + .05, 0))
    m.turn("body", (0, 0), (.16, 6), (HIT, -12, "out"), (HOME, 0))
    blink(m, HIT)


@animation("attack/melee/horn-gore", .6)
def gore(m):
    dash(m, 10, REACH - 60)
    m.turn("body-base", (0, 0), (.16, 8), (HIT - .04, -30, "line"), (HIT + .05, 20, "out"), (HOME, 0))
    m.turn("body", (0, 0), (.16, 4), (HIT - .04, -22, "line"), (HIT + .05, 16, "out"), (HOME, 0))
    droop(m, (0, 0), (.15, 20), (HIT, 24), (HOME, 0))
    m.size("@horn", (0, 1, 1), (.16, .95, .9), (HIT, 1.12, 1.3, "out"), (HOME, 1, 1))


@animation("attack/melee/mouth-bite", .6)
def bite(m):
    dash(m, 50)
    m.turn("body-base", (0, 0), (.16, 14), (HIT - .05, 4), (HIT + .03, -22, "out"), (HOME, 0))
    m.size("@mouth", (0, 1, 1), (.12, .9, .7), (HIT - .05, 1.7, 2.4, "in"), (HIT + .02, 1.35, .5, "out"),
           (HIT + .1, 1.1, 1.15), (HOME, 1, 1))
    wave_arms(m, (0, 0), (.16, -20), (HIT - .04, 80, "in"), (HIT + .03, 20), (HOME, 0))
    blink(m, HIT + .02)


@animation("attack/melee/shrimp", .6)
def flip(m):
    """A backward somersault that hits with the tail."""
    dash(m, 110)
    m.turn("body-core", (0, 0), (.12, -16, "in"), (HIT, 200, "out"), (HOME - .05, 360), (m.length, 360))
    m.turn("tail", (0, 0), (.16, 20), (HIT, -46, "out"), (HOME, 0))
    wave_arms(m, (0, 0), (.2, 60), (HIT + .1, 60), (HOME, 0))


@animation("attack/melee/tail-smash", .6)
def smash(m):
    """Jumps up and comes down tail first."""
    dash(m, 150)
    m.turn("body-core", (0, 0), (.15, 12, "in"), (HIT, -190, "soft"), (HIT + .06, -205), (HOME, -360),
           (m.length, -360))
    m.turn("tail", (0, 0), (.18, -40), (HIT, 52, "out"), (HOME, 0))
    m.size("@tail", (0, 1, 1), (.2, 1, 1), (HIT, 1.35, 1.2, "out"), (HOME, 1, 1))


@animation("attack/melee/tail-thrash", .65)
def thrash(m):
    """Turns its back to the target and lashes out twice."""
    dash(m, 20)
    m.size("body-core", (0, 1, 1), (HIT - .1, 1, 1), (HIT - .03, -1, 1), (HIT + .12, -1, 1), (HOME, 1, 1))
    m.turn("tail", (0, 0), (HIT - .05, 40), (HIT + .01, -34), (HIT + .06, 38), (HIT + .11, -30), (HOME, 0))
    m.size("@tail", (0, 1, 1), (HIT - .05, 1.05, 1), (HIT, 1.4, 1.15), (HIT + .1, 1.4, 1.15), (HOME, 1, 1))
    m.turn("@body", (0, 0), (HIT - .04, -6), (HIT + .02, 8), (HIT + .07, -6), (HOME, 0))


@animation("attack/melee/tail-roll", .6)
def roll(m):
    """Curls up and rolls there and back."""
    dash(m)
    m.turn("body-core", (0, 0), (.12, 14, "in"), (HIT, -360, "out"), (HIT + .04, -350), (HOME, 0), (m.length, 0))
    m.turn("tail", (0, 0), (.14, 40), (HIT + .1, 40), (HOME, 0))
    droop(m, (0, 0), (.14, 40), (HIT + .1, 40), (HOME, 0))
    m.show("eyes", (.12, "blink"), (HOME, "eyes"))


def cast(m, lean=12, push=26):
    """Leans back, then throws the spell forward."""
    m.turn("body-base", (0, 0), (.2, lean * .6), (HIT, -lean * .8, "out"), (HIT + .16, -lean * .4),
           (m.length - .05, 0))
    m.move("body-base", (0, 0, 0), (.2, -push, 0), (HIT, push * 1.3, 0, "out"), (HIT + .2, push * .5, 0),
           (m.length - .05, 0, 0))
    m.size("body-base", (0, 1, 1), (.2, 1.08, .9), (HIT, .94, 1.1, "out"), (HIT + .14, 1.04, .97),
           (m.length - .05, 1, 1))


@animation("attack/ranged/cast-fly", .8)
def cast_fly(m):
    cast(m)
    m.move("body-base", (0, 0, 0), (.08, 0, 0, "out"), (.26, -14, 120, "soft"), (HIT, 16, 124, "soft"),
           (.42, 0, 112, "in"), (.6, 0, 0), (.8, 0, 0))
    m.size("body-base", (0, 1, 1), (.08, 1.12, .86), (.2, .92, 1.12), (HIT, .97, 1.05), (.57, .97, 1.05, "in"),
           (.64, 1.12, .86, "out"), (.78, 1, 1))
    wave_arms(m, (0, 0), (.08, -15), (.24, 120), (HIT + .02, 60, "out"), (.42, 95), (.6, 20), (.75, 0))


@animation("attack/ranged/cast-high", .8)
def cast_high(m):
    cast(m, 16)
    m.turn("body", (0, 0), (.2, 16), (HIT, -16, "out"), (.48, -6), (.7, 0))
    m.size("@horn", (0, 1, 1), (.2, .88, .84), (HIT, 1.1, 1.35, "out"), (.5, 1, 1))
    wave_arms(m, (0, 0), (.2, -24), (HIT, 40, "out"), (.7, 0))


@animation("attack/ranged/cast-low", .6)
def cast_low(m):
    cast(m, 10)
    m.size("@body", (0, 1, 1), (.21, 1.12, 1.02), (HIT, .93, 1, "out"), (.45, 1.02, .99), (.56, 1, 1))
    m.size("@mouth", (0, 1, 1), (.2, .7, .6), (HIT, 1.35, 1.9, "out"), (.45, 1.2, 1.4), (.56, 1, 1))
    blink(m, .2)


@animation("attack/ranged/cast-tail", .8)
def cast_tail(m):
    cast(m, 9)
    m.turn("body-core", (0, 0), (.12, 12, "in"), (HIT, -170, "line"), (.5, -350, "soft"), (.58, -360), (.8, -360))
    m.move("body-core", (0, 0, 0), (.12, 0, -10, "out"), (HIT, 0, 120, "in"), (.54, 0, 0), (.8, 0, 0))
    m.turn("tail", (0, 0), (.14, -30), (HIT, 46, "out"), (.6, 0))


@animation("attack/ranged/cast-multi", .85)
def cast_multi(m):
    beats = (HIT, HIT + .15, HIT + .3)
    m.turn("body-base", (0, 0), *[key for t in beats for key in ((t - .09, 7), (t, -10, "out"))], (.8, 0))
    m.size("body-base", (0, 1, 1), *[key for t in beats for key in ((t - .09, 1.07, .91),
           (t, .95, 1.08, "out"))], (.8, 1, 1))
    m.turn("@body-arm-near", (0, 0), (HIT - .09, -40), (HIT, 110, "out"), (HIT + .09, 0), (HIT + .21, -40),
           (HIT + .3, 110, "out"), (.8, 0))
    m.turn("@body-arm-far", (0, 0), (HIT + .06, -40), (HIT + .15, 110, "out"), (HIT + .35, 0))


# Reactions to a hit

def recoil(m, way, lean, high=0):
    """Is thrown back by `way` and up by `high`, then gets up again."""
    m.move("body-base", (0, 0, 0, "out"), (.07, -way, high, "soft"), (.19, -way * .75, high * .3), (.33, 0, 0),
           (m.length, 0, 0))
    m.turn("body-base", (0, 0, "out"), (.07, lean), (.18, lean * .35), (.27, -lean * .15), (.33, 0))
    m.size("body-base", (0, 1, 1, "out"), (.05, .84, 1.1, "out"), (.15, 1.1, .9), (.25, .97, 1.04), (.33, 1, 1))
    wave_arms(m, (0, 0, "out"), (.08, 70), (.24, 15), (.33, 0))
    face(m, "hurt", 0, .3)


@animation("defense/hit-by-normal", HURT)
def hurt(m):
    recoil(m, 50, 13)


@animation("defense/hit-by-normal-crit", HURT)
def hurt_badly(m):
    recoil(m, 105, 26, 34)


@animation("defense/hit-by-horn-attack", HURT)
def tossed(m):
    recoil(m, 50, 18, 90)


@animation("defense/hit-by-horn-attack-crit", HURT)
def tossed_high(m):
    recoil(m, 80, 24)
    m.move("body-base", (0, 0, 0, "out"), (.15, -80, 170, "in"), (.3, -30, 0), (HURT, 0, 0))
    m.turn("body-core", (0, 0, "out"), (.16, 190, "in"), (.3, 360), (HURT, 360))


@animation("defense/hit-with-shield", HURT)
def block(m):
    m.move("body-base", (0, 0, 0, "out"), (.08, -26, 0), (.2, -18, 0), (.33, 0, 0))
    m.size("body-base", (0, 1, 1, "out"), (.07, 1.08, .9), (.2, .98, 1.02), (.33, 1, 1))
    m.turn("@body-arm-near", (0, 0, "out"), (.06, 118), (.22, 112), (.33, 0))
    m.turn("@body-arm-far", (0, 0, "out"), (.06, 60), (.22, 56), (.33, 0))
    m.show("eyes", (0, "blink"), (.25, "eyes"))


@animation("defense/evade", 1)
def evade(m):
    """Jumps away before the hit, and returns only after the last projectile has passed."""
    m.move("body-base", (0, 0, 0, "out"), (.08, -120, 46, "in"), (.15, -190, 0), (.75, -186, 0, "out"),
           (.85, -90, 46, "in"), (.94, 0, 0), (1, 0, 0))
    m.turn("body-base", (0, 0, "out"), (.08, 22), (.2, -6), (.35, 0), (.75, 0), (.85, -9), (.95, 0))
    m.size("body-base", (0, 1, 1, "out"), (.07, 1.06, .94), (.14, .97, 1.04), (.19, 1.12, .88, "out"), (.32, 1, 1),
           (.74, 1.05, .95), (.9, .98, 1.03), (.96, 1.05, .96), (1, 1, 1))
    face(m, "happy", .18, .9)


@animation("defense/hit-die", 1.3)
def faint(m):
    """The face is thrown up, sinks with closed eyes, and opens them as a ghost. Usually, only the face is visible."""
    m.move("body-base", (0, 0, 0, "out"), (.22, -70, 70, "soft"), (.7, -34, -24, "soft"), (1.3, 0, 0))
    m.turn("body-base", (0, 0, "out"), (.2, 30, "soft"), (.6, -12), (.95, 5), (1.3, 0))
    m.size("body-base", (0, 1, 1, "out"), (.06, .84, 1.12), (.3, 1.04, .96), (1.3, 1, 1))
    wave_arms(m, (0, 0, "out"), (.2, 110), (.7, 20), (1.2, 0))
    m.show("eyes", (0, "hurt"), (.45, "blink"), (1.05, "eyes"))


# Buffs, victory and defeat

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
