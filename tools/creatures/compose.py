#!/usr/bin/env python3
"""Draws pictures of whole creatures: avatars, the pictures on cards, and the three friends of `brand/friends`. Also
draws banners.

    compose.py FOLDER

All pieces are drawn in place on the same frame, so a creature consists of its pieces on top of each other. Dyed pieces
use pure red, green, blue and black for a creature's light, shade, belly and line colour.
"""
import re
import shutil
import sys
from itertools import count
from math import cos, pi, sin
from pathlib import Path

import art
import coats

sys.path.append(str(Path(__file__).resolve().parents[1] / "content"))
import figures

CLASSES = art.read(art.ASSETS / "style/style.json")["class"]
DYE = {"#f00": "light", "#0f0": "shade", "#00f": "belly", "#000": "line"}

# The part of a creature that a card shows: x, y, width and height on the frame, and the visible slots.
VIEWS = {
    "horn": ((96, 54, 476, 348), "back ear-far body ear-near horn eyes-worn eyes"),
    "mouth": ((216, 276, 280, 205), "body mouth eyes-worn eyes body-arm-near"),
    "back": ((10, 90, 460, 336), "tail back ear-far body ear-near eyes-worn eyes mouth body-arm-near"),
    "tail": ((14, 318, 372, 272), "shadow tail tail-turning body-leg-far body-leg-near body body-arm-near"),
}

# The colour and emblem of each banner. Every class and every season has one.
BANNERS = {name: (color, f"class-{name}") for name, color in CLASSES.items()} | {
    "dawn": ("#f0bd35", "class-dawn"),  # on the colour of the class, the emblems would be invisible
    "season-2": ("#3d57b8", "star"), "season-3": ("#b8407c", "fire"), "season-4": ("#2f8f86", "gem"),
    "season-5": ("#c4622d", "flag"), "season-6": ("#3f8f4f", "heart"), "season-7": ("#a63d3d", "trophy"),
    "season-8": ("#6a4ba0", "crown")}
# A banner repeats its emblem in these places: x, y, rotation and scale.
EMBLEMS = (44, 52, -14, .9), (150, 34, 0, .7), (256, 52, 14, .9), (30, 178, -8, .6), (270, 178, 8, .6), (48, 352, -10, .9), (252, 352, 10, .9)


def dye(shapes, coat):
    return re.sub(r"#(f00|0f0|00f|000)\b", lambda color: coat[DYE[color[0]]], shapes)


def dyed_shapes(piece, coat, ids=count()):
    """Returns the shapes of a piece in the colours of the coat. Their ids are made unique."""
    shapes = re.sub(r"^<svg[^>]*>\n|</svg>\n$", "", (art.ART / f"{piece}.svg").read_text())
    number = next(ids)
    for name in set(re.findall(r'id="([^"]+)"', shapes)):
        shapes = re.sub(rf'(id="|#){name}(?=["\)])', rf"\g<1>{name}{number}", shapes)
    return dye(shapes, coat)


def draw_figure(looks, coat, only=None):
    """Draws a creature. `only` limits it to some slots."""
    shapes = ""
    for slot, piece in art.pieces(looks):
        if only and slot not in only.split():
            continue
        anchor = art.anchor(slot)
        drawn, at, width, height = art.JOINTS[anchor], art.joint(anchor, art.JOINTS[anchor], looks["body"]), 1, 1
        if slot == "ear-far":
            drawn, (width, height) = art.JOINTS["@ear-near"], art.PARTS["far-ear"]
        x, y = at[0] - drawn[0] * width, at[1] - drawn[1] * height
        shapes += f'  <g transform="matrix({width} 0 0 {height} {x:.2f} {y:.2f})">\n{dyed_shapes(piece, coat)}  </g>\n'
    return shapes


def draw_typical(name, coat=0, only=None, **others):
    """Draws the typical creature of a class. `coat` is the number of its coat, and `others` replaces some parts."""
    return draw_figure(art.typical_looks(name, **others), coats.complete(coats.COATS["classes"][name][coat]), only)


def write(file, width, height, body, scale=1.5):
    file.parent.mkdir(parents=True, exist_ok=True)
    file.write_text(f'<svg xmlns="http://www.w3.org/2000/svg" width="{width * scale:.0f}" height="{height * scale:.0f}" '
                    f'viewBox="0 0 {width} {height}">\n{body}</svg>\n')


def backdrop(name, width, height):
    """Draws a background in the class's colour, with a pale disc in the middle."""
    x, y = width / 2, height / 2
    return (f'  <path fill="{CLASSES[name]}" d="M0 0H{width}V{height}H0Z"/>\n'
            f'  <path fill="#fff" fill-opacity=".45" d="M0 0H{width}V{height}H0Z"/>\n'
            f'  <circle cx="{x}" cy="{y}" r="{height * .62}" fill="#fff" fill-opacity=".35"/>\n'
            f'  <circle cx="{x}" cy="{y}" r="{height * .44}" fill="#fff" fill-opacity=".5"/>\n')


def banner(color, emblem):
    """Draws rays and emblems on coloured cloth, 300 by 400, with ground for the creature in front of it."""
    rays = "".join(f"M150 190L{150 + 420 * cos(at):.0f} {190 + 420 * sin(at):.0f}L"
                   f"{150 + 420 * cos(at + pi / 14):.0f} {190 + 420 * sin(at + pi / 14):.0f}Z"
                   for at in (pi * ray / 7 for ray in range(14)))
    shape = re.sub(r"^<svg[^>]*>\n|</svg>\n$", "", (art.ASSETS / f"art/icons/{emblem}.svg").read_text())
    emblems = "".join(f'  <g transform="translate({x} {y}) rotate({turn}) scale({scale}) translate(-32 -32)">{shape}</g>\n'
                      for x, y, turn, scale in EMBLEMS)
    return (f'  <path fill="{color}" d="M0 0H300V400H0Z"/>\n'
            f'  <path fill="#fff" fill-opacity=".13" d="{rays}"/>\n'
            f'  <g opacity=".4" fill="none" stroke="#fff" stroke-width="6" stroke-linecap="round" '
            f'stroke-linejoin="round">\n{emblems}  </g>\n'
            f'  <circle cx="150" cy="190" r="118" fill="#fff" fill-opacity=".28"/>\n'
            f'  <circle cx="150" cy="190" r="92" fill="#fff" fill-opacity=".32"/>\n'
            f'  <path fill="#3d2c3f" fill-opacity=".2" d="M0 262Q80 234 160 246T300 240V400H0Z"/>\n')


def avatar(file, name, *looks, **parts):
    clip = '<clipPath id="edge"><path d="M38 0H122C146 0 160 14 160 38V122C160 146 146 160 122 160H38C14 160 0 146 0 122V38C0 14 14 0 38 0Z"/></clipPath>'
    write(file, 160, 160, f'  {clip}\n  <g clip-path="url(#edge)">\n{backdrop(name, 160, 160)}'
          f'  <svg width="160" height="160" viewBox="152 74 370 370">\n{draw_typical(name, *looks, **parts)}'
          '  </svg>\n  </g>\n')


def place(shapes, x, y, scale, mirror=1):
    """Moves a creature so that its feet are at x, y."""
    return f'  <g transform="translate({x} {y}) scale({scale * mirror} {scale}) translate(-334 -582)">\n{shapes}  </g>\n'


def compose(folder):
    for name in art.CLASSES:
        avatar(folder / f"avatars/{name}.svg", name)
        for kind, (view, slots) in VIEWS.items():
            write(folder / f"cards/art/{name}-{kind}.svg", 260, 190, f'{backdrop(name, 260, 190)}  <svg width="260" '
                  f'height="190" viewBox="{" ".join(map(str, view))}">\n{draw_typical(name, only=slots)}  </svg>\n')

    for name, look in BANNERS.items():
        write(folder / f"banners/{name}.svg", 300, 400, banner(*look))

    avatar(folder / "avatars/mixed-1.svg", "bird", 1, ears="dawn-glow-petal", horn="plant-tulip-cup",
           eyes="aquatic-clear", mouth="beast-crumb-grin", back="beast-thunder-fur")
    avatar(folder / "avatars/mixed-2.svg", "mech", 1, ears="aquatic-tiny-fan", horn="dusk-crescent-hook",
           eyes="beast-amber", mouth="reptile-sun-smirk", back="bird-patchwork-wings")
    avatar(folder / "avatars/mixed-3.svg", "dusk", 1, ears="beast-hill-listener", horn="dawn-sunbeam",
           eyes="bug-marble", mouth="plant-garden-hum", back="dawn-feather-halo")

    for name in figures.SLIMES:
        write(folder / f"avatars/home-chimera-avatar-{name}.svg", 160, 160, figures.avatar(name))

    friends = " ".join(slot for slot in art.SLOTS if slot != "back")  # a back would hide the neighbours
    write(folder / "brand/friends.svg", 1100, 620,
          place(draw_typical("beast", only=friends), 550, 566, 1) +
          place(draw_typical("aquatic", only=friends, horn="plant-tulip-cup", tail="aquatic-eddy"), 270, 590, .85) +
          place(draw_typical("bird", only=friends, mouth="plant-garden-hum", tail="beast-pompom"), 830, 590, .85,
                mirror=-1), scale=1)


def copy_typical(folder):
    """Copies the pieces of the typical creatures, which get a sheet of their own."""
    for name in art.CLASSES:
        for _, piece in art.pieces(art.typical_looks(name)):
            file = folder / f"creatures/{piece}.svg"
            file.parent.mkdir(parents=True, exist_ok=True)
            shutil.copy(art.ART / f"{piece}.svg", file)
    shutil.copytree(art.ART / "face", folder / "creatures/face")


if __name__ == "__main__":
    if len(sys.argv) != 2:
        sys.exit(__doc__)
    target = Path(sys.argv[1])
    shutil.rmtree(target, ignore_errors=True)
    compose(target)
    copy_typical(target)
