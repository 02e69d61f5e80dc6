#!/usr/bin/env python3
"""Writes the palette with the colours of all coats, and the tables that say which genes have which colours and parts.

    coats.py FOLDER

A coat is derived from its light colour, unless coats.json has all of its colours.
"""
import json
import math
import struct
import sys
import zlib
from pathlib import Path

import art

COATS = art.read(art.ART / "coats.json")
YELLOW = 110  # its hue in degrees; a colour's shade is further away from yellow
ANY_OTHER = -1  # stands for every value that has no row of its own


def to_oklch(color):
    red, green, blue = (int(color[i:i + 2], 16) / 255 for i in (1, 3, 5))
    red, green, blue = (c / 12.92 if c <= .04045 else ((c + .055) / 1.055) ** 2.4 for c in (red, green, blue))
    l = (.4122214708 * red + .5363325363 * green + .0514459929 * blue) ** (1 / 3)
    m = (.2119034982 * red + .6806995451 * green + .1073969566 * blue) ** (1 / 3)
    s = (.0883024619 * red + .2817188376 * green + .6299787005 * blue) ** (1 / 3)
    a = 1.9779984951 * l - 2.428592205 * m + .4505937099 * s
    b = .0259040371 * l + .7827717662 * m - .808675766 * s
    return .2104542553 * l + .793617785 * m - .0040720468 * s, math.hypot(a, b), math.degrees(math.atan2(b, a))


def from_oklch(lightness, chroma, hue):
    """Converts to "#RRGGBB". Reduces the chroma if a screen can't show the colour."""
    while True:
        a, b = chroma * math.cos(math.radians(hue)), chroma * math.sin(math.radians(hue))
        l = (lightness + .3963377774 * a + .2158037573 * b) ** 3
        m = (lightness - .1055613458 * a - .0638541728 * b) ** 3
        s = (lightness - .0894841775 * a - 1.291485548 * b) ** 3
        linear = (4.0767416621 * l - 3.3077115913 * m + .2309699292 * s,
                  -1.2684380046 * l + 2.6097574011 * m - .3413193965 * s,
                  -.0041960863 * l - .7034186147 * m + 1.707614701 * s)
        if -.001 <= min(linear) and max(linear) <= 1.001:
            break
        chroma *= .97
    channels = (min(max(c, 0), 1) for c in linear)
    return "#" + "".join(f"{round(255 * (12.92 * c if c <= .0031308 else 1.055 * c ** (1 / 2.4) - .055)):02X}"
                         for c in channels)


def shade(color):
    lightness, chroma, hue = to_oklch(color)
    away = 8 if (hue - YELLOW) % 360 < 180 else -8
    return from_oklch(lightness - .13, chroma, hue + away)


def complete(coat):
    """Returns the light, shade, belly and line colour of a coat from coats.json."""
    if isinstance(coat, dict):
        return coat
    lightness, chroma, hue = to_oklch(coat)
    return {"light": coat, "shade": shade(coat), "belly": from_oklch(.96, min(chroma / 3, .03), hue),
            "line": from_oklch(.44 if lightness > .9 else .34, chroma * .4 + .025, hue)}


def second_coat(coat):
    """Returns a lighter or darker coat of the same hue, for ears and tails that differ from the body."""
    lightness, chroma, hue = to_oklch(coat["light"])
    return complete(from_oklch(lightness + (.14 if lightness < .72 else -.14), chroma, hue))


def turn_hue(color, toward, share):
    """Moves a colour's hue towards another one by this share of the difference. Lightness and chroma stay the same."""
    lightness, chroma, hue = to_oklch(color)
    way = (to_oklch(toward)[2] - hue + 180) % 360 - 180
    return from_oklch(lightness, chroma, hue + way * share)


def palette_row(coat, second):
    """Returns a row of the palette, in the order that the creatures' shader expects."""
    return [coat["light"], coat["shade"], second["light"], second["shade"], coat["line"], coat["belly"],
            second["belly"]]


def palette_rows():
    """Yields all coats in the order of the palette: class, number of the body's skin, value of the first colour gene,
    colours, and whether ears and tail have the second coat."""
    for name, coats in COATS["classes"].items():
        all_ = [complete(coat) for coat in coats]
        for value, coat in enumerate(all_, 1):
            second = all_[2 - value] if value <= 2 else second_coat(coat)
            yield name, 0, value, palette_row(coat, second), value % 3 == 0
        yield name, 0, ANY_OTHER, palette_row(all_[0], all_[1]), False
    for skin, color in enumerate(COATS["skins"].values(), 1):
        for name, coats in COATS["classes"].items():
            coat = complete(turn_hue(color, complete(coats[0])["light"], .35))
            yield name, skin, ANY_OTHER, palette_row(coat, second_coat(coat)), False


def gene_tables():
    """Returns the tables in which the mixer looks up the colours, body and parts for genes."""
    keys = ("primary1", "shaded1", "primary2", "shaded2", "line")
    shapes = [*enumerate(art.BODIES, 1), (ANY_OTHER, next(iter(art.BODIES)))]
    bodies = [(0, value, mystic, f"body-{'mystic-' if mystic else ''}{shape}")
              for mystic in (0, 1) for value, shape in shapes]
    bodies += [(skin, value, ANY_OTHER, art.body_sample_name(shape, name))
               for skin, name in enumerate(COATS["skins"], 1) for value, shape in shapes]
    return {"version": 3, "items": {
        "colors": [{"class": name, "skin": skin, "color_value": value} |
                   {key: color[1:] for key, color in zip(keys, row)} |
                   {"partColorShift": "0010010" if differ else "0000000"}
                   for name, skin, value, row, differ in palette_rows()],
        "bodies": [dict(zip(("skin", "bodyValue", "mysticValue", "bodyName"), body)) for body in bodies],
        "parts": [{"class": name, "partType": kind, "partValue": number, "skins": [f"{name}-{number:02}"],
                   "skinsLv2": [art.sample_name(name, number, kind)]}
                  for name, number, kinds in art.numbered_parts() for kind in kinds]}}


def write_png(file, picture):
    """Writes a picture from rows of colours, one colour per pixel."""
    def chunk(kind, data):
        return struct.pack(">I", len(data)) + kind + data + struct.pack(">I", zlib.crc32(kind + data))

    data = b"".join(b"\0" + bytes.fromhex("".join(color[1:] for color in row)) for row in picture)
    file.write_bytes(b"\x89PNG\r\n\x1a\n" + chunk(b"IHDR", struct.pack(">IIBBBBB", len(picture[0]), len(picture), 8, 2,
                                                                       0, 0, 0))
                     + chunk(b"IDAT", zlib.compress(data)) + chunk(b"IEND", b""))


if __name__ == "__main__":
    if len(sys.argv) != 2:
        sys.exit(__doc__)
    folder = Path(sys.argv[1])
    palette = [row for _, _, _, row, _ in palette_rows()]
    assert len(palette) <= 256, "a figure's colour says in a byte which row it has"
    write_png(folder / "vexo-2d-v3-swap-tex.png", palette)
    (folder / "vexo-2d-v3-stuff-genes.json").write_text(json.dumps(gene_tables()))
