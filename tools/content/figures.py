"""Draws figures that aren't mixed from genes: a slime in fourteen sizes, colours and hats, the soul of a dead creature,
and the flame behind a creature's last stand.

A figure has a few pieces on bones. Its animations stretch and move the body: each key is (seconds, width, height, x,
y), and may end with a facial expression.
"""
import json
import sys
from pathlib import Path

sys.path.insert(0, str(Path(__file__).resolve().parents[1] / "creatures"))
import coats

INK = "#3d2c3f"
UNIT = 320  # skeleton units in a world unit
DRAWN = .6  # pixels per skeleton unit

# Width and height in world units, including the hat; colour; hat.
SLIMES = {
    "slime-s1": (1.2, 1.1, "#97D05C", None),
    "slime-s2": (1.4, 1.6, "#FFC95E", "lantern"),
    "slime-s3": (2.0, 2.1, "#7FC8F0", "friend"),
    "slime-s4": (1.4, 1.7, "#FF9FB5", "leaf"),
    "slime-s5": (1.2, 1.2, "#C9A7F0", "bow"),
    "slime-s6": (2.5, 3.0, "#F08A5E", "cone"),
    "slime-s7": (1.8, 3.3, "#8E6FD0", "crown"),
    "slime-s8": (1.2, 1.1, "#6FD0B8", None),
    "slime-s9": (1.4, 1.6, "#F0E08A", "leaf"),
    "slime-s10": (2.0, 2.1, "#F0A0D0", "friend"),
    "slime-s11": (1.4, 1.7, "#8AB0F0", "lantern"),
    "slime-s12": (2.5, 3.0, "#9CC06A", "bow"),
    "slime-s13": (1.8, 3.3, "#E06A6A", "cone"),
    "slime-s14": (1.8, 3.3, "#F5C34A", "crown"),
}

# Hats: the width as a share of the body's, and the shapes, 200 by 160.
HATS = {
    "lantern": (.42, '<path d="M100 156V128" fill="none"/><path fill="#fff1c9" d="M64 60H136L128 128H72Z"/>'
                     '<path fill="#f0803c" stroke="none" d="M100 70Q120 98 108 114T86 112Q82 96 100 70Z"/>'
                     '<path fill="#78646f" d="M56 60L78 36H122L144 60ZM66 128H134V142H66ZM88 36A12 14 0 0 1 112 36"/>'),
    "leaf": (.5, '<path d="M100 158Q96 120 108 96" fill="none"/><path fill="#66a83e" d="M108 98C60 104 34 70 40 26C88 24 116 50 108 98Z"/>'
                 '<path fill="#97d05c" d="M108 98C110 62 136 44 168 48C170 82 146 104 108 98Z"/>'),
    "bow": (.5, '<path fill="#e2574c" d="M94 118L40 84Q28 120 40 152ZM106 118L160 84Q172 120 160 152Z"/>'
                '<circle fill="#ff9fb5" cx="100" cy="118" r="17"/>'),
    "cone": (.62, '<path fill="#f7a548" d="M100 12L146 142H54Z"/><path fill="#fff8ea" stroke="none" d="M84 64H116L125 92H75Z"/>'
                  '<path fill="#dd7d2e" d="M34 140H166V156H34Z"/>'),
    "crown": (.68, '<path fill="#ffb52e" d="M38 150L26 66L66 98L100 44L134 98L174 66L162 150Z"/>'
                   '<path fill="#d97f12" stroke="none" d="M42 134H158L161 146H39Z"/><circle fill="#e2574c" cx="100" cy="112" r="11"/>'
                   '<circle fill="#fff1c9" cx="100" cy="40" r="9"/><circle fill="#fff1c9" cx="27" cy="62" r="8"/><circle fill="#fff1c9" cx="173" cy="62" r="8"/>'),
}

CHIMERA = {
    "action/idle": [(0, 1, 1, 0, 0), (.55, 1.05, .94, 0, 0), (1.1, .97, 1.05, 0, 0), (1.6, 1, 1, 0, 0)],
    "action/move-forward": [(0, 1, 1, 0, 0), (.12, 1.16, .8, 0, 0), (.3, .9, 1.16, 0, 60), (.5, 1.14, .82, 0, 0), (.6, 1, 1, 0, 0)],
    "action/move-back": [(0, 1, 1, 0, 0), (.12, 1.14, .82, 0, 0), (.3, .92, 1.12, 0, 46), (.5, 1.12, .86, 0, 0), (.6, 1, 1, 0, 0)],
    "attack/melee/normal-attack": [(0, 1, 1, 0, 0, "angry"), (.17, .86, 1.16, -34, 0), (.3, 1.3, .78, 74, 0), (.4, .95, 1.06, 20, 0), (.52, 1, 1, 0, 0, "face")],
    "attack/ranged/cast-fly": [(0, 1, 1, 0, 0, "angry"), (.2, 1.18, .76, 0, 0), (.3, .86, 1.24, 0, 24), (.45, 1.08, .92, 0, 0), (.58, 1, 1, 0, 0, "face")],
    "defense/hit-by-normal": [(0, 1, 1, 0, 0, "hurt"), (.07, .8, 1.14, -30, 0), (.2, 1.12, .9, -8, 0), (.35, 1, 1, 0, 0, "face")],
    "defense/hit-by-normal-crit": [(0, 1, 1, 0, 0, "hurt"), (.07, .7, 1.24, -52, 20), (.2, 1.26, .76, -16, 0), (.35, 1, 1, 0, 0, "face")],
    "defense/hit-with-shield": [(0, 1, 1, 0, 0, "angry"), (.1, .92, 1.04, -12, 0), (.3, 1, 1, 0, 0, "face")],
    "defense/evade": [(0, 1, 1, 0, 0), (.13, .84, 1.12, -80, 14), (.2, 1.08, .92, -90, 0), (.75, 1, 1, -90, 0), (.95, 1, 1, 0, 0)],
    "defense/hit-die": [(0, 1, 1, 0, 0, "hurt"), (.15, .76, 1.2, -40, 10), (.5, 1.35, .5, -20, 0), (1.1, 1.6, .14, -20, 0), (1.8, .01, .01, -20, 0), (2.2, .01, .01, -20, 0)],
    "action/get-buff": [(0, 1, 1, 0, 0, "happy"), (.2, .9, 1.14, 0, 20), (.45, 1.1, .9, 0, 0), (.7, 1, 1, 0, 0, "face")],
    "action/get-debuff": [(0, 1, 1, 0, 0, "hurt"), (.25, 1.1, .86, 0, 0), (.8, 1, 1, 0, 0, "face")],
    "action/victory": [(0, 1, 1, 0, 0, "happy"), (.14, 1.16, .82, 0, 0), (.34, .88, 1.16, 0, 90), (.54, 1.14, .84, 0, 0), (.8, 1, 1, 0, 0)],
}
FLOAT = [(0, 1, 1, 0, 0), (.9, .96, 1.05, 0, 16), (1.8, 1, 1, 0, 0)]


class Pieces:
    """Writes a figure's drawings, and collects their positions on the bones."""

    def __init__(self, folder):
        self.folder, self.attachments = folder, {}
        folder.mkdir(parents=True, exist_ok=True)

    def draw(self, name, width, height, shapes, pivot, scale=1.0):
        """`pivot` is the point of the drawing that is on the bone."""
        (self.folder / f"{name}.svg").write_text(
            f'<svg xmlns="http://www.w3.org/2000/svg" width="{width * scale * DRAWN:.0f}" '
            f'height="{height * scale * DRAWN:.0f}" viewBox="0 0 {width:.1f} {height:.1f}" '
            f'data-pivot="{pivot[0]:.1f} {pivot[1]:.1f}">\n{shapes}\n</svg>\n')
        self.attachments[name] = {
            "x": round((width / 2 - pivot[0]) * scale, 1), "y": round((pivot[1] - height / 2) * scale, 1),
            "width": round(width * scale, 1), "height": round(height * scale, 1)}


def jelly(width, height, coat, line):
    """Draws a slime's body: a drop that is broad at the ground, with a highlight at the upper left."""
    def place(points):
        return " ".join(f"{x * width:.1f} {y * height:.1f}" for x, y in points)
    edge, bottom = line, height - line
    outline = (f"M{place([(.5, 0)])}C{place([(.74, 0), (.88, .3), (.94, .6)])}S{place([(.98, 1), (.5, 1)])}"
               f"S{place([(0, .86), (.06, .6)])}S{place([(.26, 0), (.5, 0)])}Z")
    return f'''  <clipPath id="in"><path id="a" d="{outline}"/></clipPath>
  <g transform="translate({edge} {edge})">
  <use href="#a" fill="{coat['light']}"/>
  <g clip-path="url(#in)">
    <path fill="{coat['shade']}" d="M{place([(-.1, .5)])}C{place([(.1, .98), (.7, .98), (.96, .5)])}L{place([(1.1, 1.1), (-.1, 1.1)])}Z"/>
    <path fill="{coat['belly']}" fill-opacity=".55" d="M{place([(.2, .44)])}C{place([(.2, .2), (.34, .1), (.46, .09)])}C{place([(.5, .14), (.36, .2), (.3, .44)])}C{place([(.28, .52), (.2, .52), (.2, .44)])}Z"/>
    <circle cx="{.74 * width:.1f}" cy="{.76 * height:.1f}" r="{.045 * width:.1f}" fill="{coat['belly']}" fill-opacity=".6"/>
    <circle cx="{.84 * width:.1f}" cy="{.64 * height:.1f}" r="{.025 * width:.1f}" fill="{coat['belly']}" fill-opacity=".6"/>
  </g>
  <use href="#a" fill="none" stroke="{coat['line']}" stroke-width="{line}" stroke-linejoin="round"/>
  </g>'''


def face(mood):
    """Draws a face that looks to the right, 160 by 100."""
    pen = f'fill="none" stroke="{INK}" stroke-width="9" stroke-linecap="round" stroke-linejoin="round"'
    eyes = {
        "face": f'<ellipse cx="50" cy="34" rx="13" ry="18" fill="{INK}"/><ellipse cx="118" cy="34" rx="12" ry="18" fill="{INK}"/>'
                '<circle cx="55" cy="27" r="5" fill="#fff"/><circle cx="123" cy="27" r="5" fill="#fff"/>',
        "happy": f'<path {pen} d="M34 40Q50 12 66 40M104 40Q118 12 134 40"/>',
        "hurt": f'<path {pen} d="M36 20L62 34L38 48M132 20L108 34L130 48"/>',
        "angry": f'<ellipse cx="52" cy="38" rx="12" ry="14" fill="{INK}"/><ellipse cx="116" cy="38" rx="12" ry="14" fill="{INK}"/>'
                 f'<path {pen} d="M32 14L64 26M138 14L106 26"/>',
    }[mood]
    mouth = {"face": "M68 62Q86 80 104 62", "happy": "M66 58Q86 92 106 58Z", "hurt": "M70 74Q86 58 102 74",
             "angry": "M68 72Q78 60 86 68T104 66"}[mood]
    cheeks = '<path fill="#f0695c" fill-opacity=".4" d="M16 62A12 7 0 1 1 40 62A12 7 0 1 1 16 62ZM130 62A11 7 0 1 1 152 62A11 7 0 1 1 130 62Z"/>'
    return f'{cheeks}{eyes}<path {pen.replace("none", "#7d2433" if mood == "happy" else "none", 1)} d="{mouth}"/>'


def portrait(x, ground, width, height, mood, color, hat):
    """Draws a whole slime for a picture, with its middle at `x`, standing at the height `ground`."""
    line = 5
    size, crown = .62 * width / 160, HATS[hat][0] * width / 200 if hat else 0
    worn = (f'<g transform="translate({x - 100 * crown} {ground - .965 * height - 156 * crown}) scale({crown})" stroke="{INK}" '
            f'stroke-width="8" stroke-linejoin="round" stroke-linecap="round">{HATS[hat][1]}</g>' if hat else "")
    return (f'  <g transform="translate({x - width / 2 - line} {ground - height - line})">\n'
            f'{jelly(width, height, coats.complete(color), line)}</g>\n'
            f'  <g transform="translate({x + .07 * width - 80 * size} {ground - .5 * height - 50 * size}) scale({size})">{face(mood)}</g>\n'
            f'  {worn}\n')


def avatar(name):
    """Draws the avatar of a slime from SLIMES, 160 by 160."""
    width, height, color, hat = SLIMES[name]
    scale = min(136 / width, 146 / height)
    width, height = width * scale, height * scale
    if hat != "friend":
        worn = HATS[hat][0] * width * .66 if hat else 0
        return portrait(80, 152, width, height - worn, "face", color, hat)
    body = height - .39 * width
    # Ids must be unique in a drawing, and both slimes have the same ones.
    friend = portrait(80, 152 - .97 * body, .5 * width, .43 * width, "angry", "#FFD67A", None)
    for known, other in ('"in"', '"in2"'), ("#in)", "#in2)"), ('"a"', '"a2"'), ('"#a"', '"#a2"'):
        friend = friend.replace(known, other)
    return portrait(80, 152, width, body, "face", color, None) + friend


def write_slime(pieces, width, height, color, hat):
    """Draws the pieces of a slime. Returns the bones (x, y, parent), and the bone of each slot."""
    coat = coats.complete(color)
    width *= UNIT
    crown = HATS[hat][0] * width if hat in HATS else 0
    friend = .5 * width if hat == "friend" else 0
    body = height * UNIT - crown * .66 - friend * .78
    line = 7 + width / 90
    pieces.draw("body", width + 2 * line, body + 2 * line, jelly(width, body, coat, line), (width / 2 + line, body + line))
    size = .62 * width / 160
    for mood in ("face", "happy", "hurt", "angry"):
        pieces.draw(mood, 160, 100, face(mood), (80, 50), size)
    radius = .56 * width
    shadow = ('<radialGradient id="dark"><stop stop-color="#1e2f37" stop-opacity=".5"/>'
              '<stop offset=".7" stop-color="#1e2f37" stop-opacity=".36"/>'
              '<stop offset="1" stop-color="#1e2f37" stop-opacity="0"/></radialGradient>'
              f'<ellipse cx="{radius}" cy="30" rx="{radius}" ry="28" fill="url(#dark)"/>')
    pieces.draw("shadow", 2 * radius, 60, shadow, (radius, 30))
    if hat in HATS:
        shapes = (f'<g stroke="{INK}" stroke-width="8" stroke-linejoin="round" stroke-linecap="round">'
                  f'{HATS[hat][1]}</g>')
        pieces.draw("hat", 200, 170, shapes, (100, 156), crown / 200)
    if friend:
        other = coats.complete("#FFD67A")
        small = jelly(friend, friend * .86, other, 8)
        pieces.draw("hat", friend + 16, friend * .86 + 16,
            f'{small}<g transform="translate({friend * .2 + 8} {friend * .3}) scale({.6 * friend / 160})">{face("angry")}</g>',
            (friend / 2 + 8, friend * .86 + 4))
    bones = {"@shadow": (0, 0, "root"), "@body": (0, 0, "root"), "@eyes": (.07 * width, .5 * body, "@body"),
             "@horn": (0, .965 * body, "@body"), "@hp-bar": (0, height * UNIT + 70, "root")}
    return bones, {"shadow": "@shadow", "body": "@body", "face": "@eyes", "hat": "@horn"}


def write_soul(pieces):
    """Draws the soul of a dead creature. The game shows the creature's own eyes and mouth in front of it."""
    pieces.draw("body", 240, 280, f'''  <path fill="#e4f4ff" fill-opacity=".86" stroke="#7fa4d0" stroke-width="8" stroke-linejoin="round"
    d="M120 14C182 14 204 70 206 130C208 196 236 222 226 246C204 264 190 232 168 246C150 262 140 272 118 252C98 236 88 262 66 250C40 236 30 194 34 130C38 70 58 14 120 14Z"/>
  <path fill="#fff" fill-opacity=".9" d="M74 66Q86 40 112 34Q92 56 88 84Q76 92 74 66Z"/>''', (120, 262))
    return {"@body": (116, 0, "root")}, {"body": "@body"}


def write_last_stand(pieces):
    """Draws the flame behind a creature that makes its last stand."""
    pieces.draw("body", 520, 620, '''  <path fill="#f0803c" fill-opacity=".9" d="M250 12C286 96 372 120 366 214C392 196 404 168 400 136C470 214 506 300 486 398C466 520 372 606 260 606S44 520 34 400C26 304 74 236 118 176C116 214 128 240 150 254C150 160 214 118 250 12Z"/>
  <path fill="#ffb52e" fill-opacity=".95" d="M252 130C276 206 340 238 338 312C358 300 368 280 368 258C416 320 434 378 420 440C402 528 336 580 260 580S112 526 98 440C88 372 122 316 154 276C154 306 164 324 182 332C184 260 232 216 252 130Z"/>
  <path fill="#fff1c9" d="M256 290C272 340 330 372 342 440C350 512 312 560 260 560S168 512 176 446C184 384 240 350 256 290Z"/>''', (260, 560), .8)
    return {"@body": (0, -150, "root")}, {"body": "@body"}


def animation(keys, has_face):
    """Converts keys to an animation in the skeleton's file. Every movement eases in and out."""
    def at(time, x, y):
        return {"time": time, "x": x, "y": y} | ({} if time == keys[-1][0] else {"curve": .4, "c3": .6})
    bones = {"@body": {"scale": [at(time, x, y) for time, x, y, *_ in keys]}}
    if any(key[3] or key[4] for key in keys):
        bones["@body"]["translate"] = [at(key[0], key[3], key[4]) for key in keys]
    moods = [{"time": key[0], "name": key[5]} for key in keys if len(key) > 5]
    return {"bones": bones} | ({"slots": {"face": {"attachment": moods}}} if moods and has_face else {})


def skeleton(name, bones, slots, attachments, animations):
    shown = {slot: {} for slot in slots if slot in attachments}
    for piece, place in attachments.items():
        shown[piece if piece in slots else "face"][piece] = place
    return json.dumps({
        "name": name,
        "bones": [{"name": "root"}, *({"name": bone, "parent": parent, "x": round(x, 1), "y": round(y, 1)}
                                      for bone, (x, y, parent) in bones.items())],
        "slots": [{"name": slot, "bone": slots[slot], "attachment": slot} for slot in shown],
        "skins": [{"name": "default", "attachments": shown}],
        "animations": {known: animation(keys, "face" in slots) for known, keys in animations.items()},
    }, separators=(",", ":"))


FIGURES = {f"chimeras/slime/{name}": (lambda pieces, look=look: write_slime(pieces, *look), CHIMERA)
           for name, look in SLIMES.items()}
FIGURES["generals/soul"] = write_soul, {"spirit-idle": FLOAT}
FIGURES["generals/last-stand"] = write_last_stand, {"animation": [(0, 1, 1, 0, 0), (.22, .95, 1.07, 0, 0), (.4, 1.03, .97, 0, 0), (.66, .97, 1.05, 0, 0), (.9, 1, 1, 0, 0)]}


def draw(folder):
    """Writes a folder of pieces for each figure, and the skeleton beside it."""
    for path, (write, animations) in FIGURES.items():
        name = Path(path).name
        pieces = Pieces(folder / name)
        bones, slots = write(pieces)
        (folder / f"{name}.json").write_text(skeleton(name, bones, slots, pieces.attachments, animations))
