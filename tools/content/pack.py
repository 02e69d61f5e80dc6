#!/usr/bin/env python3
"""Creates the content pack from the output of draw.py and `sheets`.

    pack.py DRAWN FOLDER

DRAWN contains the sprite sheets, and the atlases and skeletons of figures. FOLDER/StandaloneLinux64 gets the files that
clients download one by one, and their catalogue. The other subfolders of FOLDER get tables and texts. Each picture is
saved twice: as "@x2" and, at half the size, as "@x1".
"""
import csv
import hashlib
import json
import shutil
import struct
import subprocess
import sys
from pathlib import Path

sys.path.insert(0, str(Path(__file__).resolve().parents[1] / "creatures"))
import art
import compose
import figures

PLATFORM = "StandaloneLinux64"
ALIASES = {"card-base-v2": ["card-base", "card-small"]}
HOST = "https://packs.invalid"  # a placeholder, which clients replace with the address of the pack


class Catalog:
    def __init__(self, folder):
        self.folder = folder
        # A catalogue must list all assets, so it starts with those that are part of the client.
        self.assets = art.read(art.ASSETS / "content/catalog.json")["assets"]

    def add_picture(self, label, key, picture):
        """Adds a picture. Clients request it by its label and key."""
        name = key.replace("/", "+")
        large, small = (self.folder / f"{name}@{size}.png" for size in ("x2", "x1"))
        shutil.copy(picture, large)
        halve(large, small)
        for file in (large, small):
            variant = f"{label}@{file.stem[-2:]}"
            content = file.read_bytes()
            self.assets.append({"key": f"{variant}/{key}", "labels": [variant], "address": f"{HOST}/{PLATFORM}/{file.name}",
                                "size": len(content), "sha256": hashlib.sha256(content).hexdigest()})

    def save(self):
        (self.folder / "catalog.json").write_text(json.dumps({"version": 1, "assets": self.assets}, indent=1))


def size_of(picture):
    return struct.unpack(">II", picture.read_bytes()[16:24])


def halve(picture, small):
    width, height = size_of(picture)
    drawing = (f'<svg xmlns="http://www.w3.org/2000/svg" width="{(width + 1) // 2}" height="{(height + 1) // 2}" '
               f'viewBox="0 0 {width} {height}"><image href="{picture.name}" width="{width}" height="{height}"/></svg>')
    frame = picture.with_suffix(".svg")
    frame.write_text(drawing)
    subprocess.run(["rsvg-convert", "-o", small, frame], check=True)
    frame.unlink()


def pack_sheet(drawn, name, catalog, folder):
    """Packs all pages of a sprite sheet, with one table for all of them."""
    textures, frames = [], []
    for table in sorted(drawn.glob(f"{name}.json")) + sorted(drawn.glob(f"{name}-[0-9]*.json")):
        picture = drawn / art.read(table)["image"]
        width, height = size_of(picture)
        for sprite, place in art.read(table)["sprites"].items():
            x, y, w, h = place["rect"]
            frames.append({"frameName": sprite, "texId": len(textures), "x": x, "y": y, "w": w, "h": h})
        textures.append({"textureName": table.stem, "width": width, "height": height})
        catalog.add_picture("vintrel_spritesheets", table.stem, picture)
    folder.mkdir(exist_ok=True)
    (folder / f"{name}.json").write_text(json.dumps(
        {"id": name, "ppu": 100, "textures": textures, "spriteFrames": frames, "alias": ALIASES.get(name, [])},
        separators=(",", ":")))


def pack_figures(drawn, catalog, folder):
    folder.mkdir(exist_ok=True)
    for path in figures.FIGURES:
        name = Path(path).name
        shutil.copy(drawn / f"{name}.atlas", folder / f"{name}.atlas.txt")
        shutil.copy(drawn / f"figures/{name}.json", folder)
        catalog.add_picture("vintrel_skeletontextures", path, drawn / f"{name}.png")


def pack_textures(drawn, catalog):
    for drawing in sorted((drawn / "textures").glob("*.svg")):
        picture = drawing.with_suffix(".png")
        subprocess.run(["rsvg-convert", "-o", picture, drawing], check=True)
        catalog.add_picture("vintrel_customtextures", drawing.stem, picture)


def pack_news(drawn, folder):
    """Writes the pictures of the news. They aren't in the catalogue, because clients load them only when needed."""
    folder.mkdir()
    for drawing in sorted((drawn / "news").glob("*.svg")):
        subprocess.run(["rsvg-convert", "-o", folder / f"{drawing.stem}.png", drawing], check=True)


def pack_texts(folder):
    """Writes the names of parts and the texts of cards, in all languages. card-texts.csv has each text only once,
    although several cards share it."""
    folder.mkdir(exist_ok=True)
    shutil.copy(Path(__file__).with_name("part-texts.csv"), folder / "parts.csv")
    with open(Path(__file__).with_name("card-texts.csv"), newline="") as file:
        languages, *texts = csv.reader(file)
    texts = {text[0]: text for text in texts}
    with open(folder / "cards.csv", "w", newline="") as file:
        rows = csv.writer(file, lineterminator="\n")
        rows.writerow(["id", *languages])
        for table in ("card-abilities", "card-abilities-slime"):
            for card, said in art.read(art.ASSETS / f"configs/{table}.json").items():
                rows.writerow([f"locid.card.name.{card}", *texts[said["skillName"]]])
                rows.writerow([f"locid.card.desc.{card}", *texts[said["description"]]])
                if said["triggerText"]:
                    rows.writerow([f"locid.card.trigger.{card}", *texts[said["triggerText"]]])


def pack_abilities(folder):
    """Writes how creatures attack with each card. Only the developers' playground uses this."""
    folder.mkdir(exist_ok=True)
    for table, catalogue in ("card-abilities", "abilities-vexo-1b"), ("card-abilities-slime", "abilities-slime"):
        rows = []
        for card, numbers in art.read(art.ASSETS / f"configs/{table}.json").items():
            # The practice server uses the same rule.
            kind = "Support" if not numbers["defaultAttack"] else "Range" if "-horn-" in card else "Melee"
            rows.append({"id": card, "expectType": kind})
        (folder / catalogue).write_text(json.dumps(rows))


def pack_banners(folder):
    """Writes the list of banners for profiles. Each season's banner comes with the premium battle pass. There are more
    seasons than pictures, so the pictures repeat, in the same order as in the practice server's Configuration.cpp."""
    seasons = [name for name in compose.BANNERS if name.startswith("season-")]
    banners = [{"id": name, "spriteName": name, "kind": "default", "subKind": 0}
               for name in compose.BANNERS if name not in seasons]
    for season in range(2, 100):
        banners.append({"id": f"season-{season}", "spriteName": seasons[(season - 2) % len(seasons)],
                        "kind": "premium", "subKind": season})
    (folder / "config_banners").write_text(json.dumps(banners))


if __name__ == "__main__":
    if len(sys.argv) != 3:
        sys.exit(__doc__)
    source, target = map(Path, sys.argv[1:])
    shutil.rmtree(target, ignore_errors=True)
    (target / PLATFORM).mkdir(parents=True)
    files = Catalog(target / PLATFORM)
    for sheet in ("card-base-v2", "ui", "battle-field"):
        pack_sheet(source, sheet, files, target / "spritesheets-atlas")
    pack_figures(source, files, target / "skeleton-datas")
    pack_textures(source, files)
    pack_news(source, target / PLATFORM / "news")
    pack_texts(target / "localization")
    pack_abilities(target / "general")
    pack_banners(target / "general")
    files.save()
