#!/usr/bin/env python3
"""Writes the layouts and clips of all skill and buff effects from the templates in assets/effects.

    layouts.py FOLDER

Every class has each skill, as "SkillEffects2/beast_bite", and its artifact, as "BuffEffects/artifact_beast"; each buff
has its line in buffs.csv. What is made by hand in
assets/ under such a name stays. In a template,

- {blow} stands for what skills/blow.xml or blow.clip says, and so for each file beside the templates;
- {class}, {id} and the columns of the tables stand for what they say;
- at="hit+0.1" is a tenth of a second after the hit.
"""
import re
import sys
from pathlib import Path

from drawings import EFFECTS, art, table

# When the skill hits, how the target takes it, and how far the world shakes: half as far again when it is critical.
SKILLS = {
    "bite": (.32, "defense/hit-by-normal", .07),
    "gore": (.32, "defense/hit-by-horn-attack", .08),
    "slash": (.32, "defense/hit-by-normal", .05),
    "smash": (.32, "defense/hit-by-normal", .1),
    "cast": (.32, "defense/hit-by-normal", .07),
    "throw": (.62, "defense/hit-by-normal", .07),
    "projectile": (.62, "defense/hit-by-normal", .05),
}


def fill(template, values):
    """The text of a template, once nothing in it stands for something else."""
    def replace(match):
        name = match[1]
        if name in values:
            return str(values[name])
        return (template.parent / f"{name}{template.suffix}").read_text().rstrip("\n")

    text = template.read_text()
    while re.search(r"{(\w+)}", text):
        text = re.sub(r"{(\w+)}", replace, text)
    return re.sub(r'at="hit([+-][\d.]+)?"', lambda match: f'at="{values["hit"] + float(match[1] or 0):.3g}"', text)


def write(folder, kind, template, values):
    for ending in (".xml", ".clip"):
        name = f'{kind}/{values["id"]}{ending}'
        if not (art.ASSETS / name).exists():
            (folder / name).write_text(fill(EFFECTS / f"{template}{ending}", values))


if __name__ == "__main__":
    if len(sys.argv) != 2:
        sys.exit(__doc__)
    target = Path(sys.argv[1])
    for kind in ("SkillEffects2", "BuffEffects"):
        (target / kind).mkdir(parents=True, exist_ok=True)
        for old in (target / kind).iterdir():
            old.unlink()
    for row in table("classes"):
        for action, (hit, reaction, shake) in SKILLS.items():
            name = row["class"]
            values = {"id": f"{name}_{action}", "class": name, "hit": hit, "reaction": reaction, "shake": shake}
            if name != "default":
                write(target, "SkillEffects2", f"skills/{action}", values)
            elif action == "slash":
                write(target, "SkillEffects2", f"skills/{action}", values | {"id": "default"})
        if name != "default":
            write(target, "BuffEffects", "buffs/artifact", {"id": f"artifact_{name}", "class": name})
    for row in table("buffs"):
        write(target, "BuffEffects", f'buffs/{row["template"]}', row)
