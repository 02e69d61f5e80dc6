"""Draws the banner of the home screen, the pictures of its news, and a battle guide that needs no words."""
import math
import re
from itertools import count

import art
import stickers
from compose import CLASSES, backdrop, draw_typical, place, write

WIDTH, HEIGHT = 1200, 675
INK, PAPER, ACCENT = "#3d2c3f", "#fff8ea", "#ffb52e"
# Each class is strong against the next one.
CIRCLE = ["plant", "aquatic", "beast", "reptile", "bug", "bird"]


def put(name, x, y, width, ids=count()):
    """Returns a drawing from assets/art, with its centre at x, y."""
    drawing = (art.ASSETS / f"art/{name}.svg").read_text()
    number = next(ids)
    for one in set(re.findall(r'id="([^"]+)"', drawing)):
        drawing = re.sub(rf'(id="|#){one}(?=["\)])', rf"\g<1>{one}-{name.replace('/', '-')}{number}", drawing)
    view = re.search(r'viewBox="([^"]+)"', drawing)[1]
    _, _, w, h = map(float, view.split())
    height = width * h / w
    return re.sub(r"^<svg[^>]*>", f'<svg x="{x - width / 2:.1f}" y="{y - height / 2:.1f}" width="{width}" '
                  f'height="{height:.1f}" viewBox="{view}">', drawing)


def meadow(sky="#8fd3d8"):
    return (f'  <path fill="{sky}" d="M0 0H{WIDTH}V{HEIGHT}H0Z"/>\n  <circle cx="930" cy="150" r="96" fill="#ffe9a6"/>\n'
            '  <path fill="#fff" fill-opacity=".8" d="M120 190Q84 190 92 160T148 142Q164 100 214 112T272 146Q316 148 306 174T264 190Z'
            'M620 120Q594 120 600 100T640 88Q654 60 690 68T734 92Q764 94 756 110T724 120Z"/>\n'
            f'  <path fill="#7dbb6e" d="M0 420C240 350 420 440 640 400S1010 350 {WIDTH} 410V{HEIGHT}H0Z"/>\n'
            f'  <path fill="#5fa35e" d="M0 520C300 480 520 540 800 505S1100 490 {WIDTH} 520V{HEIGHT}H0Z"/>\n')


def arrow(x1, y1, x2, y2, color=ACCENT, size=1):
    """Draws a thick arrow from one point to another."""
    length, angle = math.hypot(x2 - x1, y2 - y1) / size, math.degrees(math.atan2(y2 - y1, x2 - x1))
    shape = f"M0 -11H{length - 44:.0f}V-34L{length:.0f} 0L{length - 44:.0f} 34V11H0Z"
    return (f'  <path transform="translate({x1:.0f} {y1:.0f}) rotate({angle:.1f}) scale({size})" d="{shape}" fill="{color}" '
            f'stroke="{INK}" stroke-width="7" stroke-linejoin="round"/>\n')


def portrait(name, x, y, radius):
    return (f'  <circle cx="{x:.0f}" cy="{y:.0f}" r="{radius + 8}" fill="{INK}"/>\n'
            f'  <clipPath id="in-{name}"><circle cx="{x:.0f}" cy="{y:.0f}" r="{radius}"/></clipPath>\n'
            f'  <g clip-path="url(#in-{name})"><circle cx="{x:.0f}" cy="{y:.0f}" r="{radius}" fill="{CLASSES[name]}"/>'
            f'<svg x="{x - radius:.0f}" y="{y - radius:.0f}" width="{2 * radius}" height="{2 * radius}" viewBox="152 74 370 370">\n'
            f'{draw_typical(name)}</svg></g>\n')


def digit(number, x, y, size):
    """Draws a number from 0 to 3 as a shape, because drawings may not use fonts."""
    shape = ["M0 -19C14 -19 14 19 0 19S-14 -19 0 -19Z", "M-8 -11L3 -19V19", "M-11 -10C-9 -23 12 -23 11 -8C10 3 -8 9 -12 19H12",
             "M-11 -15C-3 -23 11 -20 10 -9C9 -3 3 -1 -3 -1C5 -1 13 3 11 11C9 21 -7 22 -12 13"][number]
    return "".join(f'  <path transform="translate({x:.0f} {y:.0f}) scale({size / 60})" d="{shape}" fill="none" stroke="{color}" '
                   f'stroke-width="{width}" stroke-linecap="round" stroke-linejoin="round"/>\n'
                   for color, width in ((INK, 19), ("#fff", 9)))


def energy(number, x, y, size):
    """Draws the energy that a team has or a card costs, as battles show it."""
    return put("cards/energy", x, y, size) + digit(number, x, y, size * .68)


def card(name, x, y, cost, scale=1, turn=0):
    """Draws a card, 200 by 264, with its centre at x, y."""
    return (f'  <g transform="translate({x} {y}) rotate({turn}) scale({scale})">\n'
            f'  <rect x="-100" y="-132" width="200" height="264" rx="20" fill="{CLASSES[name]}" stroke="{INK}" stroke-width="7"/>\n'
            f'  <svg x="-86" y="-118" width="172" height="140" viewBox="130 60 420 342">\n{backdrop(name, 700, 700)}'
            f'{draw_typical(name)}  </svg>\n  <rect x="-86" y="22" width="172" height="96" rx="12" fill="{PAPER}"/>\n'
            + put("cards/attack", -40, 70, 66) + put("cards/defense", 42, 70, 62) + energy(cost, -88, -118, 92) + "  </g>\n")


def check_mark(x, y, works):
    """Draws a green tick, or a red cross if it doesn't work."""
    color, shape = ("#45a86b", "M-14 1L-4 11L15 -11") if works else ("#e2574c", "M-11 -11L11 11M11 -11L-11 11")
    return (f'  <circle cx="{x}" cy="{y}" r="34" fill="{color}" stroke="{INK}" stroke-width="7"/>\n'
            f'  <path transform="translate({x} {y})" d="{shape}" fill="none" stroke="#fff" stroke-width="9" '
            'stroke-linecap="round" stroke-linejoin="round"/>\n')


def stand(name, x, y=570, scale=.5, mirror=1):
    return place(draw_typical(name), x, y, scale, mirror)


def fighter(name, x, y=570, scale=.5, mirror=1, mood=None):
    """Draws a creature in a mood, without its tail and back, which would cover its neighbours."""
    return (f'  <ellipse cx="{x}" cy="{y}" rx="{150 * scale:.0f}" ry="{22 * scale:.0f}" fill="{INK}" fill-opacity=".25"/>\n'
            + place(stickers.creature(name, mood), x, y, scale, mirror))


def circle():
    """Draws the circle of classes, with an arrow from each one to the class that it beats."""
    places = [(600 + 235 * math.sin(i * math.pi / 3) * 1.5, 338 - 235 * math.cos(i * math.pi / 3)) for i in range(6)]
    arrows = ""
    for (x1, y1), (x2, y2) in zip(places, places[1:] + places[:1]):
        far = math.hypot(x2 - x1, y2 - y1)
        dx, dy = (x2 - x1) / far, (y2 - y1) / far
        arrows += arrow(x1 + dx * 92, y1 + dy * 92, x2 - dx * 92, y2 - dy * 92, size=.8)
    return arrows + "".join(portrait(name, x, y, 72) for name, (x, y) in zip(CIRCLE, places))


def draw(folder):
    paper = f'  <path fill="{PAPER}" d="M0 0H{WIDTH}V{HEIGHT}H0Z"/>\n'
    write(folder / "banner.svg", 384, 108,
          '  <path fill="#7c4fb4" d="M0 0H384V108H0Z"/>\n  <path fill="#9a6bd0" d="M0 0H384V40Q192 84 0 40Z"/>\n'
          + put("items/chest-open", 336, 58, 76) + put("items/star", 40, 34, 34) + put("items/star", 78, 82, 22), scale=2)

    pictures = {
        "festival": meadow() + put("battle/pennants", 600, 60, 1000) + stand("plant", 300, scale=.62)
        + stand("beast", 900, scale=.62, mirror=-1) + stand("aquatic", 600, 610, .74),
        "chests": f'  <path fill="#3a5962" d="M0 0H{WIDTH}V{HEIGHT}H0Z"/>\n'
        + "".join(f'  <path fill="#ffd67a" fill-opacity=".22" transform="rotate({a} 600 360)" d="M600 360L520 -500H680Z"/>\n'
                  for a in range(0, 360, 30))
        + put("items/chest-open", 600, 400, 380) + put("items/gem", 380, 210, 110) + put("items/coin", 820, 200, 120)
        + put("items/potion", 250, 400, 110) + put("items/star", 600, 120, 120) + put("items/heart", 950, 400, 110),
        # To play a card, drag it out of the hand.
        "battle-1": meadow() + stand("beast", 250, 470, .5) + stand("reptile", 985, 470, .5, -1)
        + card("plant", 270, 640, 1) + card("aquatic", 710, 640, 2) + card("bird", 930, 640, 1)
        + f'  <rect x="396" y="514" width="188" height="252" rx="20" fill="{PAPER}" fill-opacity=".45" stroke="{INK}" '
        'stroke-width="7" stroke-dasharray="20 14"/>\n'
        + arrow(490, 640, 560, 395, size=1.5) + card("beast", 600, 230, 1, 1.15, 6) + put("cursors/hand_down", 690, 400, 230),
        # Three energy pay for these two cards, which cost one and two. Then nothing is left for a third card.
        "battle-2": paper + energy(3, 210, 180, 210) + arrow(350, 180, 490, 180, size=1.2)
        + card("beast", 640, 186, 1, .95) + check_mark(640, 310, works=True)
        + card("aquatic", 900, 186, 2, .95) + check_mark(900, 310, works=True)
        + f'  <path d="M60 352H1140" stroke="{INK}" stroke-opacity=".15" stroke-width="6" stroke-linecap="round"/>\n'
        + energy(0, 210, 510, 150) + arrow(350, 510, 490, 510, "#cbbfae", 1.2)
        + f'  <g opacity=".5">\n{card("plant", 640, 510, 1, .95)}  </g>\n' + check_mark(640, 620, works=False),
        # The creature in front is hit first.
        "battle-3": meadow() + fighter("plant", 240, 470, .42) + fighter("aquatic", 190, 640, .48) + fighter("beast", 420, 580, .58)
        + fighter("bird", 985, 470, .42, -1) + fighter("bug", 1030, 640, .48, -1) + fighter("reptile", 820, 580, .58, -1, "hurt")
        + arrow(520, 490, 690, 490, size=1.4) + put("effects/burst", 735, 490, 140),
        # A shield stops a hit.
        "battle-4": meadow() + fighter("reptile", 330, scale=.62) + fighter("plant", 900, scale=.62, mirror=-1, mood="happy")
        + arrow(470, 350, 645, 350) + put("battle/shield", 740, 350, 190),
        "battle-5": paper + circle(),
    }
    for name, shapes in pictures.items():
        write(folder / f"{name}.svg", WIDTH, HEIGHT, shapes, scale=1)
