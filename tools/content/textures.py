"""Draws pictures that fill the screen. There's one: the landscape behind the battle pass, at dusk."""
import math
import random

from compose import write

WIDTH, HEIGHT = 2400, 960


def hills(color, height, waves, rim=None):
    """Draws a range of hills and returns it with a function for its height at x. `waves` are (length, height) of the
    sine waves that are added up, and `rim` is the colour of the upper edge."""
    def y(x):
        return height - sum(tall * math.sin(x * 2 * math.pi / long + tall) for long, tall in waves)
    line = "L".join(f"{x} {y(x):.0f}" for x in range(-20, WIDTH + 40, 20))
    top = f'  <path fill="none" stroke="{rim}" stroke-width="10" d="M{line}"/>\n' if rim else ""
    return f'  <path fill="{color}" d="M{line}V{HEIGHT}H-20Z"/>\n{top}', y


def tree(x, y, size, light, shade):
    return (f'  <g transform="translate({x:.0f} {y:.0f}) scale({size:.2f})"><path fill="{shade}" d="M-8 10L-5 -60H5L8 10Z'
            f'M0 -190Q52 -180 58 -120T0 -44T-58 -120Q-50 -182 0 -190Z"/><path fill="{light}" d="M0 -190Q20 -186 34 -172'
            f'Q-8 -170 -22 -130T-16 -48Q-60 -60 -58 -120Q-50 -182 0 -190Z"/></g>\n')


def tower(x, y, size, flag):
    return (f'  <g transform="translate({x:.0f} {y:.0f}) scale({size})"><path fill="#4a3a6e" d="M-44 20L-38 -170H-54V-210H-30V-194'
            f'H-12V-210H12V-194H30V-210H54V-170H38L44 20Z"/><path fill="#ffd67a" d="M-11 -96Q-11 -120 0 -120T11 -96V-76H-11Z"/>'
            f'<path fill="none" stroke="#4a3a6e" stroke-width="7" d="M0 -200V-300"/><path fill="{flag}" d="M3 -298L76 -276L3 -250Z"/></g>\n')


def star(x, y, size):
    return f"M{x} {y - size}Q{x} {y} {x + size} {y}Q{x} {y} {x} {y + size}Q{x} {y} {x - size} {y}Q{x} {y} {x} {y - size}Z"


def draw_pass():
    dice = random.Random(8)
    sky = "".join(f'  <path fill="{color}" d="M0 {top}H{WIDTH}V{HEIGHT}H0Z"/>\n' for color, top in
                  (("#4b3f8f", 0), ("#6a4ba0", 120), ("#8d58a8", 220), ("#b8679f", 310), ("#e08790", 390)))
    stars = "".join(star(dice.randrange(WIDTH), dice.randrange(260), dice.randrange(6, 16)) for _ in range(70))
    far, far_y = hills("#7a4f93", 440, ((1100, 46), (470, 22)))
    mid, mid_y = hills("#5a4a8c", 520, ((900, 34), (380, 14)), "#8a6ab4")
    near, near_y = hills("#3f5c86", 610, ((1300, 30), (520, 12)), "#6f93b8")
    front, front_y = hills("#2f4a6b", 760, ((1000, 26), (430, 12)), "#54769a")
    towers = "".join(tower(x, far_y(x) + 24, size, flag) for x, size, flag in
                     ((330, .62, "#ffb52e"), (1130, .8, "#e2574c"), (1980, .66, "#45a86b")))
    trees = "".join(tree(x, near_y(x) + 6, dice.uniform(.45, .8), "#4f7d9c", "#35527c")
                    for x in range(40, WIDTH, 150) if dice.random() < .7)
    bushes = "".join(tree(x, front_y(x) + 8, dice.uniform(.6, 1), "#41688a", "#27405f")
                     for x in range(90, WIDTH, 210) if dice.random() < .6)
    return (f'{sky}  <path fill="#fff1c9" fill-opacity=".8" d="{stars}"/>\n'
            f'  <circle cx="760" cy="330" r="210" fill="#ffd67a" fill-opacity=".25"/>\n'
            f'  <circle cx="760" cy="330" r="140" fill="#ffe9a6"/>\n{towers}{far}{mid}{near}{trees}{front}{bushes}')


def draw(folder):
    write(folder / "bg_battle_pass.svg", WIDTH, HEIGHT, draw_pass(), scale=1)
