#!/usr/bin/env python3
"""Draws gears and artifacts, which get more detail with each level, and the piggy bank of the mini tournament, which
gets fatter with each reward.

    treasures.py FOLDER

They become sprites such as "items/gear/hp-1", "items/artifact/plant-1" and "items/piggy-0".
"""
import math
import re
import sys
from pathlib import Path

sys.path.insert(0, str(Path(__file__).resolve().parents[1] / "creatures"))
import art
import compose

LINE = 'stroke="#3d2c3f" stroke-width="5" stroke-linejoin="round" stroke-linecap="round"'
THIN = LINE.replace('"5"', '"3.5"')

# The metal of each level: highlight, surface and shade.
METALS = [("#ded6cc", "#b3a89d", "#82776e"), ("#f2bd94", "#d98a52", "#a95b2b"), ("#f6fafb", "#c3d0d6", "#869aa5"),
          ("#ffe6a6", "#ffb52e", "#d97f12"), ("#e7d2fb", "#a56fdb", "#6a3c9c")]


def drawing(name, x, y, size):
    """Returns a drawing from assets/art, to be part of another."""
    text = (art.ASSETS / f"art/{name}.svg").read_text()
    view = re.search(r'viewBox="([^"]+)"', text)[1]
    shapes = re.sub(r"^<svg[^>]*>\n|</svg>\n$", "", text)
    return f'  <svg x="{x}" y="{y}" width="{size}" height="{size}" viewBox="{view}">\n{shapes}  </svg>\n'


def points_on_circle(count, radius, turn=0.0):
    """Yields x, y and the angle of `count` points on a circle around the centre. The first one is at the top; `turn`
    rotates all of them, in steps from one point to the next."""
    for i in range(count):
        angle = math.tau * (i + turn) / count
        yield 64 + radius * math.sin(angle), 64 - radius * math.cos(angle), math.degrees(angle)


def star(count, outer, inner):
    pairs = zip(points_on_circle(count, outer), points_on_circle(count, inner, .5))
    corners = [point[:2] for pair in pairs for point in pair]
    return "M" + "L".join(f"{x:.1f} {y:.1f}" for x, y in corners) + "Z"


def ring(metal, radius):
    light, face, shade = metal
    return (f'  <circle cx="64" cy="64" r="{radius}" fill="{face}" {LINE}/>\n'
            f'  <path d="M{64 - radius + 4} 66A{radius - 4} {radius - 4} 0 0 0 {60 + radius} 66A{radius - 4} {radius - 10} 0 0 1 {68 - radius} 66Z" fill="{shade}"/>\n'
            f'  <path d="M{64 - radius * .72:.1f} {64 - radius * .5:.1f}A{radius * .88:.1f} {radius * .88:.1f} 0 0 1 {64 - radius * .2:.1f} {64 - radius * .85:.1f}" '
            f'fill="none" stroke="{light}" stroke-width="5" stroke-linecap="round"/>\n')


def gem(x, y, size, color="#38c4b3"):
    return f'  <path d="M{x:.1f} {y - size:.1f}l{size} {size}l{-size} {size}l{-size} {-size}Z" fill="{color}" {THIN}/>\n'


def scarf(level):
    """Draws a scarf. It has more stripes at each level, and tassels of gems from level 4."""
    light, face, shade = METALS[level - 1]
    stripes = "".join(f"M{74 + i * 2.3:.1f} {87 + i * 7}L{101 + i * 2.3:.1f} {80 + i * 7}" for i in range(level - 1))
    tassels = "".join(gem(x, y, 6) for x, y in ((86, 119), (98, 116), (110, 113))) if level > 3 else ""
    return (f'  <path d="M44 66L72 72L62 112L34 106Z" fill="{shade}" {LINE}/>\n'
            f'  <path d="M68 66L96 60L112 108L84 115Z" fill="{face}" {LINE}/>\n'
            f'  <path d="{stripes}M0 0" fill="none" stroke="{light}" stroke-width="5"/>\n'
            f'  <path d="M68 66L96 60L112 108L84 115Z" fill="none" {LINE}/>\n{tassels}'
            f'  <path d="M10 46Q10 18 64 18T118 46Q118 78 64 78T10 46Z" fill="{face}" {LINE}/>\n'
            f'  <path d="M17 54Q30 74 64 74T111 54Q100 64 64 64T17 54Z" fill="{shade}"/>\n'
            f'  <path d="M30 38Q34 28 64 28T98 38Q94 48 64 48T30 38Z" fill="{shade}" {LINE}/>\n'
            f'  <path d="M18 38Q22 28 34 25" fill="none" stroke="{light}" stroke-width="5" stroke-linecap="round"/>\n')


def shoe(level):
    """Draws a shoe. It has more stripes at each level, a wing from level 4, and gems in its sole at level 5."""
    light, face, shade = METALS[level - 1]
    stripes = "".join(f"M{66 + i * 10} {82 + i * 2}L{74 + i * 10} {66 + i * 4}" for i in range(min(level - 1, 3)))
    wing = (f'  <path d="M36 52Q22 50 8 36Q7 48 13 56Q8 57 4 54Q8 70 20 74Q28 78 38 74Z" fill="#fff8ea" {LINE}/>\n' if level > 3 else "")
    gems = "".join(gem(x, 102, 5) for x in (40, 64, 88)) if level > 4 else ""
    return (f'  <path d="M26 30Q42 24 60 30L68 52Q84 62 104 66Q122 72 120 94H24Q18 60 26 30Z" fill="{face}" {LINE}/>\n'
            f'  <path d="M26 92Q24 78 25 68Q60 86 116 84L117 92Z" fill="{shade}"/>\n'
            f'  <path d="{stripes}M0 0" fill="none" stroke="{light}" stroke-width="6" stroke-linecap="round"/>\n'
            f'  <path d="M26 30Q42 24 60 30Q58 40 42 40T26 30Z" fill="{shade}" {LINE}/>\n'
            f'  <path d="M60 50L72 42M68 58L80 50" fill="none" stroke="#fff8ea" stroke-width="6" stroke-linecap="round"/>\n'
            f'  <path d="M18 92H122Q126 112 110 112H26Q14 112 18 92Z" fill="#fff8ea" {LINE}/>\n{wing}{gems}')


# Gears by the stat that they improve: the function that draws them, the stat's emblem and its position.
GEARS = {"hp": (scarf, "items/heart", 4, 62), "speed": (shoe, "items/energy", 80, 6)}


def gear(kind, level):
    worn, emblem, x, y = GEARS[kind]
    return worn(level) + drawing(emblem, x, y, 46)


def artifact(name, level):
    """Draws an amulet with the symbol of its class. At higher levels, its mount has points, then rays, then a crown."""
    light, face, shade = metal = METALS[level - 1]
    mount = ""
    if level > 1:
        mount += f'  <path d="{star((4, 8, 12, 12)[level - 2], 60, (40, 46, 48, 46)[level - 2])}" fill="{shade}" {LINE}/>\n'
    if level > 3:
        mount += f'  <path d="{star(12, 54, 44)}" fill="{light}"/>\n'
    loop = f'  <path d="M52 22A12 12 0 1 1 76 22" fill="none" stroke="#3d2c3f" stroke-width="14"/>\n  <path d="M52 22A12 12 0 1 1 76 22" fill="none" stroke="{face}" stroke-width="5"/>\n'
    gems = "".join(gem(x, y, 7, compose.CLASSES[name]) for x, y, _ in points_on_circle((0, 0, 4, 4, 8)[level - 1], 43, .5))
    crown = drawing("items/crown", 42, -4, 44) if level == 5 else gem(64, 17, 9) if level > 2 else ""
    return f'{"" if level > 2 else loop}{mount}{ring(metal, 42)}{drawing(f"cards/class/{name}", 32, 32, 64)}{gems}{crown}'


# The piggy bank's belly from empty to full: its two radii, and how much of it is filled with coins.
BELLIES = [(34, 29, 0), (35, 31, .26), (37, 33, .42), (39, 35, .6), (41, 37, .78), (43, 39, .94)]


def coin(x, y, radius=7.0, line=THIN):
    return (f'  <circle cx="{x:.1f}" cy="{y:.1f}" r="{radius}" fill="#ffb52e" {line}/>\n'
            f'  <path d="M{x - 2.5:.1f} {y - 3:.1f}V{y + 3:.1f}" fill="none" stroke="#fff1c9" stroke-width="3" stroke-linecap="round"/>\n')


def coin_heap(x, y, across, down, share):
    """Draws the coins in a round belly, with a few on top."""
    level = y + down * (1 - 2 * share)
    half = across * math.sqrt(max(0, 1 - ((level - y) / down) ** 2))
    large = 1 if share > .5 else 0
    # The usual dark lines would merge, because the coins are so close together.
    line = 'stroke="#b8690a" stroke-width="2"'
    heap = "".join(coin(x + at, level - 3 + abs(at) / 5, 7.5, line) for at in (-14, 14, 0) if abs(at) + 7.5 < half)
    return (f'{heap}  <path d="M{x - half:.1f} {level:.1f}H{x + half:.1f}A{across} {down} 0 {large} 1 {x - half:.1f} {level:.1f}Z" fill="#ffb52e"/>\n'
            f'  <path d="M{x - half + 3:.1f} {level + 3:.1f}H{x + half - 3:.1f}" fill="none" stroke="#ffd67a" stroke-width="5" stroke-linecap="round"/>\n')


def piggy(level):
    """Draws the piggy bank. It's made of glass, so players see how full it is."""
    across, down, share = BELLIES[level]
    x, y = 55, 102 - down
    feet = "".join(f'  <path d="M{x + at - 8} {y + down - 12}H{x + at + 8}V116Q{x + at} 121 {x + at - 8} 116Z" fill="#d9718f" {LINE}/>\n' for at in (-22, 20))
    tail = f'  <path d="M{x - across + 2} {y - 6}q-12 2 -11 -7t9 -5t1 10" fill="none" stroke="#3d2c3f" stroke-width="9" stroke-linecap="round"/>\n'
    tail += tail.replace("#3d2c3f", "#f59ab0").replace('"9"', '"3.5"')
    glass = f'cx="{x}" cy="{y}" rx="{across}" ry="{down}"'
    coins = coin_heap(x, y, across - 5, down - 5, share) if share else ""
    shine = (f'  <path d="M{x - across * .72:.1f} {y - down * .3:.1f}Q{x - across * .5:.1f} {y - down * .74:.1f} {x - across * .1:.1f} {y - down * .8:.1f}" '
             f'fill="none" stroke="#fff" stroke-width="6" stroke-linecap="round"/>\n')
    slot = f'  <path d="M{x - 11} {y - down}H{x + 9}" fill="none" stroke="#3d2c3f" stroke-width="8" stroke-linecap="round"/>\n'
    if level == 5:  # one more coin in the slot, although it's full
        slot = coin(x - 1, y - down - 8, 10) + slot
    return (f'{tail}{feet}  <ellipse {glass} fill="#ffdbe2" {LINE}/>\n{coins}'
            f'  <ellipse {glass} fill="none" {LINE}/>\n{shine}{slot}{snout(x + across - 3, y - 4, level)}')


def snout(x, y, level):
    """Draws the face: begging at first, then content, and asleep when the piggy bank is full."""
    ears = (f'  <path d="M{x - 18} {y - 14}L{x - 20} {y - 34}L{x - 2} {y - 24}Z" fill="#d9718f" {LINE}/>\n'
            f'  <path d="M{x + 4} {y - 23}L{x + 17} {y - 33}L{x + 18} {y - 12}Z" fill="#d9718f" {LINE}/>\n')
    if level == 5:
        eyes = f'  <path d="M{x - 14} {y - 5}q5 6 10 0M{x + 7} {y - 5}q5 6 10 0" fill="none" {LINE}/>\n'
    else:
        size = (7, 6.5, 6, 6, 6)[level]
        eyes = "".join(f'  <circle cx="{x + at}" cy="{y - 6}" r="{size}" fill="#3d2c3f"/>\n  <circle cx="{x + at + 2}" cy="{y - 8.5}" r="{size * .4:.1f}" fill="#fff"/>\n'
                       for at in (-9, 12))
    if level < 2:
        brows = f'  <path d="M{x - 17} {y - 15}L{x - 8} {y - 18}M{x + 11} {y - 18}L{x + 20} {y - 15}" fill="none" {THIN}/>\n'
        mouth = f'  <path d="M{x - 7} {y + 14}Q{x + 2} {y + 10} {x + 11} {y + 14}Q{x + 9} {y + 24} {x + 2} {y + 24}T{x - 7} {y + 14}Z" fill="#8e2f45" {THIN}/>\n'
    else:
        brows = ""
        mouth = f'  <path d="M{x - 6} {y + 15}Q{x + 2} {y + 22} {x + 10} {y + 15}" fill="none" {THIN}/>\n'
    cheeks = "".join(f'  <ellipse cx="{x + at}" cy="{y + 5}" rx="4.5" ry="3.5" fill="#e5607f" fill-opacity=".55"/>\n' for at in (-16, 18))
    return (f'{ears}  <ellipse cx="{x}" cy="{y}" rx="26" ry="25" fill="#f59ab0" {LINE}/>\n'
            f'  <path d="M{x - 20} {y - 8}Q{x - 14} {y - 20} {x - 2} {y - 21}" fill="none" stroke="#ffc6d2" stroke-width="5" stroke-linecap="round"/>\n'
            f'{cheeks}{mouth}{eyes}{brows}'
            f'  <ellipse cx="{x + 2}" cy="{y + 5}" rx="10" ry="7.5" fill="#ffc6d2" {THIN}/>\n'
            f'  <path d="M{x - 1.5} {y + 3}v4M{x + 5.5} {y + 3}v4" fill="none" {THIN}/>\n')


def draw(folder):
    for level in range(len(BELLIES)):
        compose.write(folder / f"piggy-{level}.svg", 128, 128, piggy(level), scale=4)
    for level in range(1, len(METALS) + 1):
        for kind in GEARS:
            compose.write(folder / f"gear/{kind}-{level}.svg", 128, 128, gear(kind, level), scale=2)
        for name in art.CLASSES:
            compose.write(folder / f"artifact/{name}-{level}.svg", 128, 128, artifact(name, level), scale=2)


if __name__ == "__main__":
    if len(sys.argv) != 2:
        sys.exit(__doc__)
    draw(Path(sys.argv[1]) / "items")
