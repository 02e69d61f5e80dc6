"""The home's banner, the pictures of its news, and a guide to battles that needs no words."""
import math
import re
from itertools import count

import art
from compose import CLASSES, place, typical, write

WIDTH, HEIGHT = 1200, 675
INK, PAPER, ACCENT = "#3d2c3f", "#fff8ea", "#ffb52e"
# Each is strong against the next.
CIRCLE = ["plant", "aquatic", "beast", "reptile", "bug", "bird"]


def put(name, x, y, width, ids=count()):
    """One of the game's own drawings, with its middle at x, y."""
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
    """Thick and round, from one point to another."""
    length, angle = math.hypot(x2 - x1, y2 - y1) / size, math.degrees(math.atan2(y2 - y1, x2 - x1))
    shape = f"M0 -11H{length - 44:.0f}V-34L{length:.0f} 0L{length - 44:.0f} 34V11H0Z"
    return (f'  <path transform="translate({x1:.0f} {y1:.0f}) rotate({angle:.1f}) scale({size})" d="{shape}" fill="{color}" '
            f'stroke="{INK}" stroke-width="7" stroke-linejoin="round"/>\n')


def portrait(name, x, y, radius):
    return (f'  <circle cx="{x:.0f}" cy="{y:.0f}" r="{radius + 8}" fill="{INK}"/>\n'
            f'  <clipPath id="in-{name}"><circle cx="{x:.0f}" cy="{y:.0f}" r="{radius}"/></clipPath>\n'
            f'  <g clip-path="url(#in-{name})"><circle cx="{x:.0f}" cy="{y:.0f}" r="{radius}" fill="{CLASSES[name]}"/>'
            f'<svg x="{x - radius:.0f}" y="{y - radius:.0f}" width="{2 * radius}" height="{2 * radius}" viewBox="152 74 370 370">\n'
            f'{typical(name)}</svg></g>\n')


def card(name, x, y, width, cost):
    """A creature's card, with what it costs."""
    height = width * 1.4
    left, top = x - width / 2, y - height / 2
    drops = "".join(put("items/energy", x + (i - (cost - 1) / 2) * 56, top + height - 44, 54) for i in range(cost))
    return (f'  <rect x="{left}" y="{top}" width="{width}" height="{height}" rx="28" fill="{PAPER}" stroke="{INK}" stroke-width="8"/>\n'
            f'  <rect x="{left + 18}" y="{top + 18}" width="{width - 36}" height="{height - 106}" rx="16" fill="{CLASSES[name]}"/>\n'
            f'  <svg x="{left + 18}" y="{top + 18}" width="{width - 36}" height="{height - 106}" viewBox="152 74 370 370">\n'
            f'{typical(name)}  </svg>\n{drops}')


def stand(name, x, y=570, scale=.5, mirror=1):
    return place(typical(name), x, y, scale, mirror)


def circle():
    """Which class beats which."""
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
        # Who stands in front is hit first.
        "battle-1": meadow() + stand("plant", 130, 590, .42) + stand("aquatic", 290, 590, .42) + stand("beast", 460, 590, .5)
        + stand("bug", 1080, 590, .42, -1) + stand("bird", 930, 590, .42, -1) + stand("reptile", 760, 590, .5, -1)
        + arrow(520, 330, 690, 385) + put("effects/burst", 730, 400, 130),
        # Cards cost energy.
        "battle-2": paper + "".join(put("items/energy", 100 + i * 100, 338, 120) for i in range(3)) + arrow(370, 338, 495, 338)
        + card("beast", 660, 338, 290, 1) + card("aquatic", 990, 338, 290, 2),
        # A shield takes the blow.
        "battle-3": meadow() + stand("reptile", 330, scale=.62) + stand("plant", 900, scale=.62, mirror=-1)
        + arrow(470, 350, 645, 350) + put("battle/shield", 740, 350, 190),
        "battle-4": paper + circle(),
    }
    for name, shapes in pictures.items():
        write(folder / f"{name}.svg", WIDTH, HEIGHT, shapes, scale=1)
