"""What creatures consist of, from the descriptions beside the drawings in assets/art/creatures.

Looks are a dictionary: the drawing of the "body" and of each kind of part, such as {"body": "egg", "horn":
"plant-thistle"}.
"""
import json
import re
from pathlib import Path

ASSETS = Path(__file__).resolve().parents[2] / "assets"
ART = ASSETS / "art/creatures"


def read(file):
    return json.loads(file.read_text())


PARTS = read(ART / "parts.json")
SLOTS = PARTS["slots"]  # from back to front, each with the drawing that it shows, if it always shows one
FRAME, JOINTS, BODIES = read(ART / "bodies.json").values()
CLASSES = list(PARTS["typical"])
TRIMMED = ("horn", "mouth", "back", "tail")  # have a second stage


def numbered():
    """Class, number and parts of all that genes can choose from: 2, 4, 6, 8 and 10 of each class."""
    for name, kinds in read(ASSETS / "configs/parts.json").items():
        for index in range(max(map(len, kinds.values()))):
            # There are fewer ears than other parts; who has all the others of the last number gets the first.
            yield name, 2 * index + 2, {
                kind: f"{name}-{names[index if index < len(names) else 0]}" for kind, names in kinds.items()}


def sample(name, number, kind=None):
    """What the skeleton with all parts of this class and number is called; with a trimmed kind, their second stage."""
    return f"{name}-{number:02}" + ("-second" if kind in TRIMMED else "")


def typical(name, **others):
    """The looks by which everybody knows a class, with other parts if named."""
    return {"body": "egg"} | PARTS["typical"][name] | others


def pieces(looks):
    """What each slot shows of these looks, which may be some parts alone."""
    for slot, piece in SLOTS.items():
        known = piece and set(re.findall(r"{(\w+)}", piece)) <= looks.keys()
        if known and (slot != "tail-turning" or looks["tail"] in PARTS["turning"]):
            yield slot, piece.format(**looks)


def anchor(slot):
    """The joint of the body that a slot belongs to."""
    bone = "@" + re.sub("-(second|turning)$", "", slot)
    return bone if bone in JOINTS else "@body"


def joint(bone, at, body):
    """Where a joint of the common frame lies on this body. What stands on the ground stays there."""
    shape = BODIES[body]
    if bone in shape.get("joints", {}):
        return shape["joints"][bone]
    if at[1] == JOINTS["@shadow"][1]:
        return at
    x, y = JOINTS["@body"]
    return x + (at[0] - x) * shape["width"], y + (at[1] - y) * shape["height"]
