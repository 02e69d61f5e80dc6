#!/usr/bin/env python3
"""Draws the pictures of the content pack, from the pieces of creatures and from other drawings in assets/art.

    draw.py FOLDER

Each of its subfolders becomes a sprite sheet, such as "card-base-v2", "ui" and "battle-field", or has the pieces of a
figure, such as "figures/slime-s1".
"""
import re
import shutil
import sys
from pathlib import Path

sys.path.insert(0, str(Path(__file__).resolve().parents[1] / "creatures"))
import art
import battlefield
import coats
import compose
import figures
import news
import textures

LINE = 'stroke="#3d2c3f" stroke-linejoin="round" stroke-linecap="round"'
GOOD, BAD, GAIN = ("#45a86b", "#2c7c4c"), ("#9a62d0", "#6a3c9c"), ("#ffb52e", "#d97f12")

# Patterns behind the creatures on cards, by the part's number. So all horns of a class, for example, look different.
SCENES = [
    '<path d="M-20 190C40 130 110 128 150 152S240 150 290 118V200H-20Z"/>',
    '<path d="M130 95L290 20V70ZM130 95L290 120V170ZM130 95L180 210H90ZM130 95L-20 160V110ZM130 95L-20 60V10ZM130 95L90 -10H160Z"/>',
    '<circle cx="34" cy="38" r="17"/><circle cx="226" cy="56" r="24"/><circle cx="206" cy="150" r="11"/>'
    '<circle cx="52" cy="142" r="20"/><circle cx="168" cy="20" r="8"/>',
    '<path d="M-10 44L60 -10H110L-10 82ZM-10 130L170 -10H220L-10 168ZM20 200L270 6V44L70 200ZM130 200L270 90V130L180 200Z"/>',
    '<path d="M36 18L42 34L58 40L42 46L36 62L30 46L14 40L30 34ZM222 26L230 46L250 54L230 62L222 82L214 62L194 54L214 46Z'
    'M210 128L215 141L228 146L215 151L210 164L205 151L192 146L205 141ZM46 120L50 131L61 135L50 139L46 150L42 139L31 135L42 131Z"/>',
]

# Icons of effects, 64 by 64, drawn with a white line. The colours say whether an effect is good or bad for its bearer.
DROP = "M32 8Q50 30 50 41A18 18 0 0 1 14 41Q14 30 32 8Z"
HEART = "M32 54Q8 38 8 23Q8 10 20 10Q28 10 32 18Q36 10 44 10Q56 10 56 23Q56 38 32 54Z"
SHIELD = "M32 7Q42 14 54 14V30Q54 47 32 57Q10 47 10 30V14Q22 14 32 7Z"
SWORD = "M24 34L46 9L56 8L55 18L30 40ZM15 29L35 49M24 40L9 55"
BOOT = "M6 15Q6 11 10 13L28 29Q31 32 28 35L10 51Q6 53 6 49ZM33 15Q33 11 37 13L55 29Q58 32 55 35L37 51Q33 53 33 49Z"
FLAME = "M33 6Q36 18 46 26Q53 33 51 42Q48 57 32 57T12 42Q12 32 20 24Q21 31 26 32Q24 16 33 6Z"
EFFECTS = {
    "attack-up": (GOOD, SWORD), "attack-down": (BAD, SWORD),
    "speed-up": (GOOD, BOOT), "speed-down": (BAD, BOOT),
    "morale-up": (GOOD, FLAME), "morale-down": (BAD, FLAME),
    "stun": (BAD, "M32 8L38 25L56 26L42 37L47 55L32 44L17 55L22 37L8 26L26 25Z"),
    "fear": (BAD, "M12 56V28A20 20 0 0 1 52 28V56L45 49L38 56L32 49L26 56L19 49ZM25 27V30M39 27V30M28 42A4 5 0 0 1 36 42Z"),
    "sleep": (BAD, "M12 28H34L12 54H34M40 10H54L40 27H54"),
    "jinx": (BAD, "M12 12L22 20H42L52 12V38A20 18 0 0 1 12 38ZM24 34V36M40 34V36M29 45L32 48L35 45"),
    "chill": (BAD, "M32 7V57M10 20L54 44M54 20L10 44M25 11L32 18L39 11M25 53L32 46L39 53"),
    "aroma": (GOOD, "M32 25C20 4 44 4 32 25C54 14 54 40 36 32C50 54 26 58 31 36C14 50 6 26 28 30C10 18 24 6 32 25Z"),
    "stench": (BAD, "M14 54Q4 42 14 32T14 10M32 54Q22 42 32 32T32 10M50 54Q40 42 50 32T50 10"),
    "fragile": (BAD, "M32 7C46 7 54 28 54 38A22 20 0 0 1 10 38C10 28 18 7 32 7ZM10 36L22 28L30 38L40 28L54 36"),
    "lethal": (BAD, "M18 44Q8 38 10 26A22 19 0 0 1 54 26Q56 38 46 44V54H18ZM23 29V31M41 29V31M32 46V54"),
    "poison": (BAD, DROP + "M26 38V39M38 38V39M27 47H37"),
    "heal-block": (BAD, HEART + "M10 54L54 10"),
    "penetrate": (GOOD, "M8 56L54 10M36 9H55V28M16 22A22 22 0 0 0 42 48"),
    "immune": (GOOD, SHIELD + "M32 20V42M21 31H43"),
    "bind": (BAD, "M27 37L37 27M24 27L16 35Q9 43 15 49T29 48L37 40M40 37L48 29Q55 21 49 15T35 16L27 24"),
    "self-heal": (GOOD, HEART + "M32 23V41M23 32H41"), "heal": (GOOD, HEART),
    "shield": (GOOD, SHIELD), "strike-back": (GOOD, "M50 44A20 20 0 1 0 30 52M20 44L30 52L21 60M26 38L42 22"),
    "draw": (GAIN, "M14 18L8 20L17 52M22 12L48 8L57 48L31 53ZM39 20V40M30 31L48 28"),
    "energy": (GAIN, "M37 6L13 36H29L25 58L51 26H35Z"),
    "double-hit": (GAIN, "M10 34L34 8M22 56L56 20M40 8H34V14M56 28V20H48"),
}

# Icons that the client lacks, by list and id. Each is a copy of a drawing in assets/art, or a plain background.
ADDED = {
    "rank/4": "ranks/diamond", "artifacts/rainbow_lv1": "items/gem",
    "guild-vexo-statuses/resting": "items/heart", "guild-avatars/crown": "items/crown", "home-tier/egg": "items/egg",
    "mini-tour-icons/legend": "ranks/diamond", "tier/egg": "items/egg", "player-achievements/champion": "items/crown",
    "gear-icons/morale_1": "items/star", "mode-icons/lottery": "items/ticket", "class-icons/none": "items/egg",
    "banner/splash": None,
}

# The slime on each of the slimes' cards: width, height, mood, colour and hat.
SLIMES = {
    "slime-001": (126, 118, "happy", "#97D05C", None), "slime-002": (196, 84, "face", "#7FC8F0", None),
    "slime-003": (112, 142, "angry", "#FF9FB5", None), "slime-004": (124, 104, "hurt", "#FFC95E", "lantern"),
    "slime-005": (128, 104, "angry", "#8E6FD0", "crown"), "slime-006": (158, 116, "happy", "#F08A5E", "leaf"),
}

# Symbols for the kinds of parts, 64 by 64: the outline and the lines in it. A class has several parts of each kind, so
# a picture of one part would be wrong for the others.
PART_SIGNS = {
    "eyes": ("M4 32Q32 2 60 32Q32 62 4 32Z", "M21 32A11 11 0 0 1 43 32A11 11 0 0 1 21 32ZM32 32V32.1"),
    "ears": ("M12 57Q-2 22 20 6Q52 14 54 57Z", "M26 57Q16 36 24 23Q39 32 40 57"),
    "mouth": ("M6 16Q32 28 58 16Q56 56 32 56T6 16Z", "M16 20L21 31L29 22M35 22L43 31L48 20M20 50Q32 38 44 50"),
    "horn": ("M10 57Q4 34 27 25Q44 18 50 5Q64 30 48 46Q43 50 42 57Z", "M13 40L35 56M27 26L46 43"),
    "back": ("M5 52Q5 12 32 12T59 52Z", "M20 52L23 34L32 26L41 34L44 52M23 34L8 32M41 34L56 32M32 26V12"),
    "tail": ("M5 49Q20 50 25 36Q32 12 54 5Q64 30 49 47Q34 62 5 59Z", "M37 15L42 25L48 20L52 29L59 25"),
}


def draw_cards(folder):
    for name, number, parts in art.numbered_parts():
        place = number // 2 - 1
        for kind, (view, slots) in compose.VIEWS.items():
            coat = place % len(coats.COATS["classes"][name])
            scene = f'  <g fill="#fff" fill-opacity=".32">{SCENES[place]}</g>\n'
            shown = compose.draw_typical(name, coat, only=slots, **{kind: parts[kind]})
            compose.write(folder / f"{name}-{kind}-{number:02}.svg", 260, 190,
                          compose.backdrop(name, 260, 190) + scene + f'  <svg width="260" height="190" viewBox="'
                          f'{" ".join(map(str, view))}">\n{shown}  </svg>\n', scale=1)
    for place, (name, look) in enumerate(SLIMES.items()):
        scene = f'  <g fill="#fff" fill-opacity=".32">{SCENES[place % len(SCENES)]}</g>\n'
        compose.write(folder / f"{name}.svg", 260, 190,
                      compose.backdrop("aquatic", 260, 190) + scene + figures.portrait(130, 178, *look), scale=1)


def effect_icon(colors, shape, name, has_edge):
    light, dark = colors
    edge = '  <circle cx="40" cy="40" r="38" fill="#fff8ea"/>\n' if has_edge else ""
    mark = ""
    if name.endswith(("-up", "-down")):
        arrow = "M60 48L73 63H47Z" if name.endswith("-up") else "M60 70L73 55H47Z"
        mark = f'  <path d="{arrow}" fill="#fff" stroke-width="5" {LINE}/>\n'
    return (f'{edge}  <circle cx="40" cy="40" r="31" fill="{dark}" stroke-width="5" {LINE}/>\n'
            f'  <path d="M11 38A29 29 0 0 1 69 38A29 26 0 0 1 11 38Z" fill="{light}"/>\n'
            f'  <g transform="translate(19.5 19.5) scale(.64)" fill="#fff" fill-opacity=".3" stroke="#fff" '
            f'stroke-width="6.5" stroke-linecap="round" stroke-linejoin="round"><path d="{shape}"/></g>\n{mark}')


def part_icon(color, outline, lines):
    """Draws the symbol of a kind of part in the colour of a class, on a light square."""
    return (f'  <path fill="#fff8ea" d="M24 0H72Q96 0 96 24V72Q96 96 72 96H24Q0 96 0 72V24Q0 0 24 0Z"/>\n'
            f'  <g transform="translate(11.2 11.2) scale(1.15)" fill="{color}" stroke-width="5" {LINE}>'
            f'<path d="{outline}"/><path fill="none" stroke-width="4" d="{lines}"/></g>\n')


def draw_icons(folder):
    for name, (colors, shape) in EFFECTS.items():
        for ending in ("", "-stroke"):
            compose.write(folder / f"effect-icon/{name}{ending}.svg", 80, 80,
                          effect_icon(colors, shape, name, bool(ending)), scale=1.2)
    for name in art.CLASSES:
        for kind, sign in PART_SIGNS.items():
            icon = part_icon(compose.CLASSES[name], *sign)
            compose.write(folder / f"part-icon/{name}-{kind}.svg", 96, 96, icon, scale=1)
    for name, drawing in ADDED.items():
        file = folder / f"{name}.svg"
        file.parent.mkdir(parents=True, exist_ok=True)
        if drawing:
            shutil.copy(art.ASSETS / f"art/{drawing}.svg", file)
        else:
            compose.write(file, 260, 190, compose.backdrop("aquatic", 260, 190) +
                          f'  <g fill="#fff" fill-opacity=".4">{SCENES[2]}</g>\n', scale=1)


if __name__ == "__main__":
    if len(sys.argv) != 2:
        sys.exit(__doc__)
    target = Path(sys.argv[1])
    shutil.rmtree(target, ignore_errors=True)
    draw_cards(target / "card-base-v2")
    draw_icons(target / "ui")
    battlefield.draw(target / "battle-field")
    figures.draw(target / "figures")
    news.draw(target / "news")
    textures.draw(target / "textures")
