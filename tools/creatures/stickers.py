#!/usr/bin/env python3
"""Draws the stickers that players throw in battles and send to their guilds.

    stickers.py FOLDER

Each is a typical creature in a mood, with a thing or two behind or in front of it, and a white border like cut paper.
"""
import re
import sys
from pathlib import Path

import art
import compose
import figures

INK = compose.figures.INK

# Shapes on the creatures' frame, 640 by 640. They get a dark outline unless they set their own stroke.
BURST = '<path fill="{}" d="M320 8L374 118L484 46L480 172L618 158L530 268L640 330L522 384L600 500L462 480L440 610L336 520L226 620L208 492L64 514L130 392L4 342L114 272L24 166L158 168L150 42L266 116Z"/>'
STAR = '<path fill="{}" transform="translate({} {}) scale({})" d="M0 -50L15 -16L50 -12L24 12L32 48L0 30L-32 48L-24 12L-50 -12L-15 -16Z"/>'
DROP = '<path fill="#7fc8f0" transform="translate({} {})" d="M0 -34Q26 4 16 22T-16 22Q-26 4 0 -34Z"/>'
CLOUD = '<path fill="#dfe8ec" d="M150 150A58 58 0 0 1 186 46A92 92 0 0 1 352 26A74 74 0 0 1 478 66A46 46 0 0 1 486 150Z"/>'


def stars(*places):
    return "".join(STAR.format("#ffd67a", *place) for place in places)


def drops(*places):
    return "".join(DROP.format(*place) for place in places)


def hat(name, x, y, scale):
    return f'<g transform="translate({x} {y}) scale({scale}) translate(-100 -150)" stroke-width="{11 / scale:.0f}">{figures.HATS[name][1]}</g>'


def rays(x, y, colour, size):
    """Draws a firework."""
    return "".join(f'<path stroke="{colour}" stroke-width="20" transform="translate({x} {y}) rotate({turn}) scale({size})" d="M0 -34V-80"/>'
                   for turn in range(0, 360, 45))


# Named by the battle event and the sticker. Each has a class, a mood (None for the usual eyes), and the shapes behind
# and in front of the creature.
STICKERS = {
    "victory_wave": ("beast", "happy", "", '<path fill="none" d="M484 420Q520 392 512 346M526 450Q580 406 566 336"/>' + stars((560, 240, .8))),
    "crit_wow": ("bird", None, BURST.format("#ffd67a"), stars((96, 120, 1), (560, 90, .8), (584, 440, .7))),
    "be-crited_ouch": ("bug", "hurt", BURST.format("#ff9f8f"), '<g transform="translate(470 200) rotate(38)"><path fill="#ffe6c0" d="M-62 -22H62Q80 0 62 22H-62Q-80 0 -62 -22Z"/><path fill="#f0b878" stroke="none" d="M-20 -16H20V16H-20Z"/></g>'),
    "kill_bye": ("aquatic", "happy", "", '<path fill="none" stroke-width="18" d="M452 470L520 250"/><path fill="#fff8ea" d="M520 250Q560 214 596 252T640 240L612 372Q580 400 552 366T488 358Z"/>'),
    "be-killed_ghost": ("dusk", "blink", '<ellipse fill="none" stroke="#ffb52e" stroke-width="22" cx="334" cy="44" rx="120" ry="30"/>',
                        '<path fill="#f4f1fb" d="M118 436Q334 360 548 436L560 590Q520 626 480 590T400 594T320 592T240 594T170 592T106 588Z"/>'),
    "cannon_boom": ("mech", "hurt", BURST.format("#f0803c") + f'<g transform="translate(96 96) scale(.7)">{BURST.format("#ffd67a")}</g>', '<path fill="#78646f" d="M60 596A52 52 0 0 1 104 506A70 70 0 0 1 232 500A56 56 0 0 1 300 596ZM372 596A50 50 0 0 1 420 512A66 66 0 0 1 538 508A54 54 0 0 1 584 596Z"/>'),
    "shieldwall_bricks": ("plant", None, "", '<path fill="#e2785c" d="M84 430H584V612H84Z"/><path fill="none" d="M84 490H584M84 552H584M210 430V490M352 430V490M490 430V490M142 490V552M284 490V552M426 490V552M210 552V612M352 552V612M490 552V612"/>'),
    "victory_party": ("dawn", "happy", "", '<path fill="#e9567b" d="M330 -14L412 176Q334 208 250 176Z"/><path fill="none" stroke="#ffd67a" stroke-width="16" d="M288 112Q336 130 380 106"/><circle fill="#ffd67a" cx="330" cy="-10" r="24"/>'
                      '<path fill="#45a86b" d="M70 150l40 -20l12 30l-40 18ZM548 210l36 16l-14 34l-38 -16Z"/><path fill="#3f9bcb" d="M96 300l34 12l-12 32l-34 -12ZM540 80l32 -18l18 30l-32 18Z"/><path fill="#ffb52e" d="M560 370l34 -10l10 34l-34 10ZM150 46l30 14l-14 30l-30 -14Z"/>'),
    "lose_rain": ("reptile", "blink", CLOUD, drops((110, 250), (566, 250), (66, 380), (600, 400), (120, 500), (560, 530))),
    "shieldwall_teacup": ("dusk", "happy", "", '<path fill="none" d="M130 470Q100 430 130 396T130 330M572 430Q542 390 572 356T572 290" stroke="#8fa3a6" stroke-width="16"/>'
                            '<path fill="none" stroke-width="24" d="M462 466Q548 450 536 514T448 560"/><path fill="#3f9bcb" d="M188 434H480Q484 584 400 606H268Q184 584 188 434Z"/><path fill="#8d5026" d="M196 434Q334 398 472 434Q334 470 196 434Z"/><path fill="#fff8ea" stroke="none" d="M216 498H452L448 524H220Z"/>'),
    "crit_fireworks": ("bird", "happy", rays(110, 130, "#e9567b", 1.25) + rays(552, 120, "#3f9bcb", 1.25) + rays(330, 50, "#ffb52e", 1), stars((66, 440, .7), (594, 400, .7))),
    "be-crited_pillow": ("beast", "blink", "", '<path fill="#9fc9e8" d="M86 470Q60 430 112 434Q334 404 552 434Q606 430 580 470Q560 530 584 586Q600 622 548 612Q334 636 118 612Q64 622 82 586Q106 530 86 470Z"/>'
                         '<path fill="none" d="M122 480Q150 500 138 560M544 480Q516 500 528 560"/><path fill="none" stroke-width="18" d="M520 150H576L520 214H580M468 246H504L468 288H508"/>'),
    "lose_umbrella": ("aquatic", None, drops((60, 320), (606, 320), (70, 470), (596, 470)), '<path fill="none" stroke-width="20" d="M500 180V470"/><path fill="#e2574c" d="M70 212Q96 -10 334 -16T598 212Q540 168 466 208Q400 164 334 208Q268 164 202 208Q128 168 70 212Z"/><path fill="#fff1c9" d="M202 208Q224 60 334 -16Q444 60 466 208Q400 164 334 208Q268 164 202 208Z"/>'),
    "victory_crown": ("beast", "happy", BURST.format("#fff1c9"), hat("crown", 334, 176, 1.5) + stars((96, 200, .8), (580, 220, .8))),
}


def creature(name, mood):
    """Draws the typical creature of a class without its tail and back, which would need too much room."""
    behind_eyes = "ear-far body-arm-far body-leg-far body-leg-near body ear-near horn mouth eyes-worn"
    if not mood:
        return compose.draw_typical(name, only=f"{behind_eyes} eyes body-arm-near")
    body = compose.draw_typical(name, only=behind_eyes)
    coat = compose.coats.complete(compose.coats.COATS["classes"][name][0])
    eyes = compose.dyed_shapes(art.expression_piece(art.typical_looks(name)["eyes"], mood), coat)
    return body + eyes + compose.draw_typical(name, only="body-arm-near")


def cut_out(shapes):
    """Returns the same shapes in white, with thicker outlines."""
    paper = re.sub(r' (?:fill-|stroke-)?opacity="[^"]*"', "", shapes)
    paper = re.sub(r'(fill|stroke)="(?!none)[^"]*"', r'\1="#fff"', paper)
    paper = re.sub(r'stroke="none"', 'stroke="#fff"', paper)
    paper = re.sub(r'stroke-width="([\d.]+)"', lambda width: f'stroke-width="{float(width[1]) + 46:.0f}"', paper)
    paper = re.sub(r'(id="|#)([a-z]\w*)(?=["\)])', r"\1\2-paper", paper)
    return f'<g stroke="#fff" stroke-width="57" stroke-linejoin="round" stroke-linecap="round">{paper}</g>\n'


def draw(name, mood, behind, before):
    line = f'<g stroke="{INK}" stroke-width="11" stroke-linejoin="round" stroke-linecap="round">'
    shapes = f"{line}{behind}</g>\n{creature(name, mood)}{line}{before}</g>\n"
    return cut_out(shapes) + shapes


if __name__ == "__main__":
    if len(sys.argv) != 2:
        sys.exit(__doc__)
    for file, sticker in STICKERS.items():
        shapes = draw(*sticker)
        compose.write(Path(sys.argv[1]) / f"{file}.svg", 280, 280,
                      f'  <svg width="280" height="280" viewBox="-40 -60 740 740">\n{shapes}  </svg>\n', scale=1)
