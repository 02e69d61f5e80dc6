#!/usr/bin/env python3
"""Draws the pictures of skill effects for each class of creatures, and those of buff effects in each colour.

    drawings.py FOLDER

The subfolders "skills" and "buffs" each become a sprite sheet. The pieces in assets/effects/pieces are painted in the
four dye colours, like those of creatures.
"""
import csv
import re
import shutil
import sys
from math import cos, radians, sin
from pathlib import Path

TOOLS = Path(__file__).resolve().parents[1]
sys.path += [str(TOOLS / "creatures"), str(TOOLS / "content")]
import art
import coats
import compose
import draw

EFFECTS = art.ASSETS / "effects"
SIZE = .95  # pixels per design unit; about the scale of battles on a screen that's 1080 pixels high


def table(name):
    with open(EFFECTS / f"{name}.csv") as file:
        return list(csv.DictReader(file))


class Drawing:
    """A drawing of this size. `pivot` is its anchor: the point that `add` places at x, y."""

    def __init__(self, width, height, pivot, shapes=""):
        self.width, self.height, self.pivot, self.shapes = width, height, pivot, shapes

    def add(self, other, x, y, size=1, turn=0):
        """Adds another drawing with its pivot at x, y. `turn` is in degrees, clockwise."""
        self.shapes += (f'<g transform="translate({x:.1f} {y:.1f}) rotate({turn:.0f}) scale({size}) '
                        f'translate({-other.pivot[0]} {-other.pivot[1]})">\n{other.shapes}</g>\n')
        return self

    def write(self, file, dyes):
        file.parent.mkdir(parents=True, exist_ok=True)
        file.write_text(
            f'<svg xmlns="http://www.w3.org/2000/svg" width="{self.width * SIZE:.0f}" height="{self.height * SIZE:.0f}" '
            f'viewBox="0 0 {self.width} {self.height}" data-pivot="{self.pivot[0]} {self.pivot[1]}" '
            f'stroke-linejoin="round" stroke-linecap="round">\n{compose.dye(self.shapes, dyes)}</svg>\n')


def shapes_of(file):
    return re.sub(r"^<svg[^>]*>\n|</svg>\n$", "", file.read_text())


def piece(name):
    file = EFFECTS / f"pieces/{name}.svg"
    size, pivot = (tuple(map(float, re.search(pattern, file.read_text()).groups()))
                   for pattern in (r'viewBox="0 0 (\S+) (\S+)"', r'data-pivot="(\S+) (\S+)"'))
    return Drawing(*size, pivot, shapes_of(file))


def burst(mark):
    """Draws marks in all directions, with short ones between long ones. In battles, the target covers the middle."""
    drawn = Drawing(330, 330, (165, 165))
    for size, distance, first in ((.9, 62, 22.5), (1.2, 30, 0)):
        for turn in range(8):
            degrees = first + turn * 45
            angle = radians(degrees)
            drawn.add(mark, 165 + distance * sin(angle), 165 - distance * cos(angle), size, degrees)
    drawn.shapes += '<circle fill="#0f0" cx="165" cy="165" r="74"/>\n'
    return drawn


def fan(mark):
    """Draws marks that burst out of the ground."""
    drawn = Drawing(330, 220, (165, 205))
    for turn, size in ((-66, .85), (66, .85), (-44, 1.15), (44, 1.15), (-22, 1.45), (22, 1.45), (0, 1.7)):
        drawn.add(mark, 165 + turn * .8, 204, size, turn * .8)
    drawn.shapes += '<ellipse fill="#0f0" stroke="#000" stroke-width="5" cx="165" cy="203" rx="92" ry="13"/>\n'
    return drawn


def badge(thing, name, y, size):
    """Adds the icon of a class to a drawing."""
    icon = shapes_of(art.ASSETS / f"art/icons/class-{name}.svg")
    return thing.add(Drawing(64, 64, (32, 32), f'<g fill="none" stroke="#fff" stroke-width="6">\n{icon}</g>\n'),
                     thing.width / 2, y, size)


def sign(shape):
    """Draws a white icon, filled with colour, and with a dark rim that stands out against any background."""
    return Drawing(92, 92, (46, 46), '<g transform="translate(14 14)">\n' + "".join(
        f'<path fill="{fill}" stroke="{line}" stroke-width="{width}" d="{shape}"/>\n'
        for fill, line, width in (("#000", "#000", 19), ("#f00", "#f00", 9), ("none", "#fff", 5))) + "</g>\n")


def used(kind, *templates):
    """Returns the names of the dyed pictures that these templates use."""
    return {name for template in templates
            for name in re.findall(rf"{kind}/{{\w+}}/(\w+)", (EFFECTS / f"{kind}/{template}.xml").read_text())}


def draw_class(folder, name, bit, mark, **dyes):
    composed = {"bit": lambda: piece(bit), "burst": lambda: burst(piece(mark)), "fan": lambda: fan(piece(mark)),
                "weight": lambda: badge(piece("weight"), name, 116, 1.2), "ball": lambda: badge(piece("ball"), name, 60, 1)}
    # Attackers without a class have only the effect "slash", which includes "blow".
    templates = [file.stem for file in EFFECTS.glob("skills/*.xml")] if name in art.CLASSES else ["blow", "slash"]
    for thing in used("skills", *templates):
        drawing = composed[thing]() if thing in composed else piece(thing)
        drawing.write(folder / name / f"{thing}.svg", dyes)


def draw_buffs(folder):
    dyes = {row["colour"]: coats.complete(row["light"]) for row in table("colours")}
    shapes = {name: shape for name, (_, shape) in draw.EFFECTS.items()}
    shapes |= {row["sign"]: row["shape"] for row in table("signs")}
    for row in table("buffs"):
        colour = row["colour"]
        sign(shapes[row["sign"]]).write(folder / f'sign/{row["id"]}.svg', dyes[colour])
        for thing in used("buffs", row["template"], "ground"):
            piece(thing).write(folder / f"{colour}/{thing}.svg", dyes[colour])


if __name__ == "__main__":
    if len(sys.argv) != 2:
        sys.exit(__doc__)
    target = Path(sys.argv[1])
    shutil.rmtree(target, ignore_errors=True)
    for row in table("classes"):
        draw_class(target / "skills", row.pop("class"), **row)
    draw_buffs(target / "buffs")
