#!/usr/bin/env python3
"""Draws the avatars and the pictures on cards from the creature pieces. Run it after changing a piece.

Pieces are drawn in place on one frame, so a creature is its pieces laid over one another. Dyed pieces use pure
red, green, blue and black where a creature has its light, shade, belly and line colour.
"""
import json
import re
from itertools import count
from pathlib import Path

ART = Path(__file__).resolve().parents[2] / "assets/art"
PARTS = json.loads((ART / "creatures/parts.json").read_text())
CLASSES = json.loads((ART.parent / "style/style.json").read_text())["class"]
DYE = {"#f00": "light", "#0f0": "shade", "#00f": "belly", "#000": "line"}

# What a card shows of a creature: x, y, width, height on the frame, and the slots to be seen there.
VIEWS = {
    "horn": ((96, 54, 476, 348), "back ears body horn eyes"),
    "mouth": ((216, 276, 280, 205), "body mouth eyes arm-near"),
    "back": ((40, 190, 430, 314), "tail back ears body eyes mouth arm-near"),
    "tail": ((14, 318, 372, 272), "shadow tail back leg-far leg-near body arm-near"),
}


def inner(piece, dyes=None, ids=count()):
    """The shapes of a piece, dyed, with ids of their own."""
    text = (ART / f"creatures/{piece}.svg").read_text()
    shapes = re.sub(r"^<svg[^>]*>\n|</svg>\n$", "", text)
    number = next(ids)
    shapes = re.sub(r'(id="|#)((?:in-)?[a-z]|dark)(?=["\)])', rf"\g<1>\g<2>{number}", shapes)
    if dyes:
        shapes = re.sub(r"#(f00|0f0|00f|000)\b", lambda color: dyes[DYE[color[0]]], shapes)
    return shapes


def figure(body, dye=0, only=None, **classes):
    """A creature, or only some kinds of its pieces. Parts are of the body's class unless named (horn="beast")."""
    shapes = ""
    for slot in PARTS["slots"]:
        kind = slot["piece"].split("/")[0]
        if only and kind not in only.split():
            continue
        piece = slot["piece"].replace("{class}", classes.get(kind, body))
        shapes += inner(piece, PARTS["dyes"][body][dye] if slot.get("dyed") else None)
    return shapes


def write(name, width, height, body, scale=1.5):
    file = ART / f"{name}.svg"
    file.parent.mkdir(parents=True, exist_ok=True)
    file.write_text(f'<svg xmlns="http://www.w3.org/2000/svg" width="{width * scale:.0f}" height="{height * scale:.0f}" '
                    f'viewBox="0 0 {width} {height}">\n{body}</svg>\n')


def backdrop(name, width, height):
    """The class colour with a pale disc behind what matters."""
    x, y = width / 2, height / 2
    return (f'  <path fill="{CLASSES[name]}" d="M0 0H{width}V{height}H0Z"/>\n'
            f'  <path fill="#fff" fill-opacity=".45" d="M0 0H{width}V{height}H0Z"/>\n'
            f'  <circle cx="{x}" cy="{y}" r="{height * .62}" fill="#fff" fill-opacity=".35"/>\n'
            f'  <circle cx="{x}" cy="{y}" r="{height * .44}" fill="#fff" fill-opacity=".5"/>\n')


def avatar(name, body, **figure_options):
    clip = '<clipPath id="edge"><path d="M38 0H122C146 0 160 14 160 38V122C160 146 146 160 122 160H38C14 160 0 146 0 122V38C0 14 14 0 38 0Z"/></clipPath>'
    write(f"avatars/{name}", 160, 160, f'  {clip}\n  <g clip-path="url(#edge)">\n{backdrop(body, 160, 160)}'
          f'  <svg width="160" height="160" viewBox="152 74 370 370">\n{figure(body, **figure_options)}  </svg>\n  </g>\n')


def place(shapes, x, y, scale, mirror=1):
    """Puts a creature so that it stands at x, y."""
    return f'  <g transform="translate({x} {y}) scale({scale * mirror} {scale}) translate(-334 -582)">\n{shapes}  </g>\n'


for name in CLASSES:
    avatar(name, name)
    for kind, (view, slots) in VIEWS.items():
        write(f"cards/art/{name}-{kind}", 260, 190, f'{backdrop(name, 260, 190)}  <svg width="260" height="190" '
              f'viewBox="{" ".join(map(str, view))}">\n{figure(name, only=slots)}  </svg>\n')

mixed = [
    ("bird", {"dye": 1, "ears": "dawn", "horn": "plant", "eyes": "aquatic", "mouth": "beast", "back": "beast"}),
    ("mech", {"dye": 1, "ears": "aquatic", "horn": "dusk", "eyes": "beast", "mouth": "reptile", "back": "bird"}),
    ("dusk", {"dye": 1, "ears": "beast", "horn": "dawn", "eyes": "bug", "mouth": "plant", "back": "dawn"}),
]
for number, (body, looks) in enumerate(mixed, 1):
    avatar(f"mixed-{number}", body, **looks)

write("brand/friends", 1100, 620,
      place(figure("aquatic", horn="plant", mouth="beast"), 236, 560, .85) +
      place(figure("bird", mouth="plant", tail="beast"), 862, 560, .85, mirror=-1) +
      place(figure("beast"), 570, 590, 1), scale=1)
