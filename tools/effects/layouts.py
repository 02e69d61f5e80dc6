#!/usr/bin/env python3
"""Writes the layouts and clips of all skill and buff effects from the templates in assets/effects.

    layouts.py FOLDER

Each class gets every skill, such as "SkillEffects2/beast_bite", and an artifact, such as "BuffEffects/artifact_beast".
Each line of buffs.csv becomes a buff. Files of the same name in assets/ take precedence. In a template,

- {blow} is replaced with the file of that name beside the template: blow.xml in layouts, blow.clip in clips;
- {class}, {id} and the names of the tables' columns are replaced with their values;
- at="hit+0.1" means a tenth of a second after the hit.
"""
import re
import sys
from pathlib import Path

from drawings import EFFECTS, art, table

# For each skill: when it hits, in seconds; the target's reaction; and how far the camera shakes (1.5 times as far for
# critical hits).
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
    """Returns the text of a template with everything replaced."""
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
