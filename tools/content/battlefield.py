"""Draws the battlefield of the adventure: a ruin by day, by night and under a blood moon. Its layers scroll, so the
left and right edges of each layer match."""
from typing import NamedTuple

from compose import write

WIDTH = 960
GROUND_SHAPE = 3.6 / 6.93  # the ground's horizontal by its vertical scale in battles, see MorvaleRuinParallax.xml


class Colors(NamedTuple):
    sky: str
    horizon: str
    hills: str
    stone: str
    stone_shade: str
    ground: str
    ground_shade: str
    plants: str
    lines: str
    glow: str  # sun, moon and windows


COLORS = {
    "day": Colors("#7cc9d6", "#fff2cf", "#8fc7b4", "#ecd9b0", "#c9a97c", "#a8c46a", "#7da04e", "#4f8f5a", "#4b3a4a", "#fffbe8"),
    "night": Colors("#1f2f5c", "#5a7db0", "#2a3c6e", "#8f9cc4", "#5f6c9c", "#4c7a86", "#345a6c", "#2c5560", "#1c2240", "#ffe9a0"),
    "blood-moon": Colors("#3c1230", "#d8604c", "#7c2c44", "#c48878", "#8c5260", "#8a4a4c", "#64303e", "#5a2440", "#2a1020", "#ffb08a"),
}


def tile(shapes):
    """Repeats the shapes on both sides, so that whatever crosses one edge continues at the other."""
    return "".join(f'  <g transform="translate({x} 0)">{shapes}</g>\n' for x in (-WIDTH, 0, WIDTH))


def column(x, top, light, shade, ink, ground=400):
    """Draws a fluted column. Low ones are broken off."""
    cap = f"M{x - 34} {top}H{x + 34}V{top + 20}H{x - 34}Z" if top < 130 else f"M{x - 22} {top + 22}L{x - 12} {top}L{x} {top + 14}L{x + 12} {top - 8}L{x + 22} {top + 22}Z"
    return (f'<path fill="{light}" d="M{x - 22} {top + 20}H{x + 22}V{ground}H{x - 22}Z{cap}M{x - 32} {ground - 24}H{x + 32}V{ground}H{x - 32}Z"/>'
            f'<path fill="{shade}" stroke="none" d="M{x + 5} {top + 24}H{x + 19}V{ground - 28}H{x + 5}Z"/>'
            f'<path fill="none" stroke="{ink}" stroke-opacity=".35" stroke-width="3" d="M{x - 8} {top + 40}V{ground - 40}"/>')


def arch(x, top, light, shade, ink, glow, ground=400):
    """Draws a wall with a gate, a window above it, and gaps where stones fell out."""
    return (f'<path fill="{light}" d="M{x} {ground}V{top + 34}L{x + 26} {top + 20}L{x + 46} {top + 36}L{x + 70} {top}H{x + 190}L{x + 206} {top + 30}'
            f'L{x + 240} {top + 22}V{ground}H{x + 176}V{ground - 110}A56 60 0 0 0 {x + 64} {ground - 110}V{ground}Z"/>'
            f'<path fill="{shade}" stroke="none" d="M{x + 212} {top + 34}L{x + 237} {top + 28}V{ground - 3}H{x + 212}Z'
            f'M{x + 24} {top + 84}H{x + 62}V{top + 100}H{x + 24}ZM{x + 150} {top + 30}H{x + 186}V{top + 46}H{x + 150}ZM{x + 14} {ground - 90}H{x + 46}V{ground - 74}H{x + 14}Z"/>'
            f'<path fill="{glow}" d="M{x + 102} {top + 92}V{top + 62}A18 20 0 0 1 {x + 138} {top + 62}V{top + 92}Z"/>')


def rock(x, y, size, light, shade, plant, ink):
    """Draws a rock in the grass. It's flattened, because battles stretch the ground upwards."""
    return (f'<g transform="translate({x} {y}) scale({size} {size * GROUND_SHAPE:.3f})" stroke-linejoin="round">'
            f'<path fill="{light}" stroke="{ink}" stroke-width="{6 / size:.1f}" d="M-36 2Q-44 -20 -28 -34Q-8 -46 14 -38Q36 -32 38 -12Q40 0 32 4Q0 10 -36 2Z"/>'
            f'<path fill="{shade}" d="M35 -12Q37 -1 30 1Q0 7 -33 -1Q4 0 16 -10Q26 -20 22 -33Q33 -27 35 -12Z"/>'
            f'<path fill="none" stroke="#fff" stroke-opacity=".45" stroke-width="5" stroke-linecap="round" d="M-27 -22Q-20 -32 -6 -34"/>'
            f'<path fill="{plant}" d="M-50 10Q-46 -6 -54 -16Q-38 -8 -36 4Q-34 -8 -38 -18Q-24 -6 -24 10ZM18 12Q20 2 14 -6Q28 0 30 8Q32 -6 44 -12Q38 0 44 12Z"/></g>')


def draw_sky(colors, is_day):
    stars = "" if is_day else "".join(
        f'<circle cx="{(i * i * 37 + i * 211 + 60) % WIDTH}" cy="{(i * i * 71 + 24) % 250}" r="{1.5 + i % 3}"/>' for i in range(34))
    clouds = "M120 280Q90 280 96 258T136 244Q146 216 180 222T224 244Q256 248 248 266T216 280ZM560 246Q534 246 540 228T574 218Q584 196 612 200T650 220Q676 224 668 236T642 246Z"
    return (f'  <linearGradient id="sky" x2="0" y2="1"><stop stop-color="{colors.sky}"/><stop offset="1" stop-color="{colors.horizon}"/></linearGradient>\n'
            f'  <path fill="url(#sky)" d="M0 0H{WIDTH}V540H0Z"/>\n  <g fill="{colors.glow}" fill-opacity=".8">{stars}</g>\n'
            f'  <path fill="#fff" fill-opacity="{.75 if is_day else .12}" d="{clouds}"/>\n')


def draw_sun(colors, is_day):
    """The sun, or the moon with its craters."""
    craters = "" if is_day else (
        f'  <path fill="{colors.horizon}" fill-opacity=".35" d="M430 96A17 17 0 1 1 464 96A17 17 0 1 1 430 96Z'
        'M492 150A24 24 0 1 1 540 150A24 24 0 1 1 492 150ZM446 166A10 10 0 1 1 466 166A10 10 0 1 1 446 166Z"/>\n')
    return (f'  <circle cx="480" cy="130" r="126" fill="{colors.glow}" fill-opacity=".25"/>\n'
            f'  <circle cx="480" cy="130" r="88" fill="{colors.glow}"/>\n{craters}')


def draw_hills(colors, is_day):
    return (f'  <path fill="{colors.hills}" d="M0 120C80 120 130 40 230 40S380 150 480 130S620 30 720 50S880 120 960 120V240H0Z"/>\n'
            f'  <path fill="{colors.hills}" d="M196 60V10L208 20L220 4L232 20L244 10V60ZM690 60V26H700V14H712V26H724V14H736V26H746V60Z"/>\n'
            f'  <path fill="#fff" fill-opacity=".12" d="M0 190C120 150 240 160 360 186S620 170 720 160S880 200 960 190V240H0Z"/>\n')


def draw_ruin(colors, is_day):
    stone, shade, plants, lines, glow = colors.stone, colors.stone_shade, colors.plants, colors.lines, colors.glow
    vines = (f'<path fill="none" stroke="{plants}" stroke-width="9" stroke-linecap="round" d="M96 150Q110 190 92 226T104 290M250 176Q240 220 256 250M700 190Q716 230 700 262T714 330"/>'
             f'<path fill="{plants}" stroke="none" d="M92 196Q70 188 66 208Q84 220 92 196ZM104 244Q126 234 132 254Q114 268 104 244ZM248 214Q226 208 224 226Q240 238 248 214ZM702 236Q680 228 678 248Q694 260 702 236ZM712 290Q734 282 738 302Q720 314 712 290Z"/>')
    pen = f'stroke="{lines}" stroke-width="6" stroke-linejoin="round" stroke-linecap="round"'
    return tile(f'<g {pen}>{arch(60, 110, stone, shade, lines, glow)}{column(374, 70, stone, shade, lines)}{column(474, 190, stone, shade, lines)}'
                f'{column(574, 70, stone, shade, lines)}<path fill="{stone}" d="M340 40H612V70H340ZM352 18H470L486 40H352Z"/>'
                f'{arch(664, 150, stone, shade, lines, glow)}{column(940, 240, stone, shade, lines)}</g>{vines}')


def draw_ground(colors, is_day):
    shadows = (f'<g fill="{colors.ground_shade}" fill-opacity=".55"><ellipse cx="150" cy="120" rx="90" ry="13"/><ellipse cx="520" cy="96" rx="60" ry="9"/><ellipse cx="800" cy="160" rx="110" ry="16"/>'
               '<ellipse cx="380" cy="220" rx="130" ry="18"/><ellipse cx="950" cy="250" rx="80" ry="13"/></g>')
    rocks = "".join(rock(x, y, size, colors.stone, colors.stone_shade, colors.plants, colors.lines)
                    for x, y, size in ((268, 40, .7), (318, 42, .45), (716, 54, .6)))
    return (f'  <path fill="{colors.ground_shade}" d="M0 26C120 26 200 8 320 10S560 34 680 28S860 26 960 26V300H0Z"/>\n'
            f'  <path fill="{colors.ground}" d="M0 48C120 48 200 30 320 32S560 56 680 50S860 48 960 48V300H0Z"/>\n{tile(shadows + rocks)}')


def draw_grass(colors, is_day):
    blades = "".join(f"M{x} 120Q{x - 14} {70 - x % 37} {x - 30 + x % 23} {34 + x % 31}Q{x + 6} {58 + x % 19} {x + 22} 120Z" for x in range(10, WIDTH, 47))
    return tile(f'<path fill="{colors.plants}" d="{blades}"/>')


LAYERS = {  # from back to front, with their heights
    "sky": (540, draw_sky), "sun": (260, draw_sun), "hills": (240, draw_hills), "ruin": (400, draw_ruin),
    "ground": (300, draw_ground), "front": (120, draw_grass),
}


def draw(folder):
    for time, colors in COLORS.items():
        for name, (height, draw_layer) in LAYERS.items():
            shapes = draw_layer(colors, is_day=time == "day")
            write(folder / f"morvale-ruin-{time}/{name}.svg", WIDTH, height, shapes, scale=1)
