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
BODY_TABLE = read(ART / "bodies.json")
FRAME, JOINTS, BODIES = (BODY_TABLE[key] for key in ("frame", "joints", "bodies"))
CLASSES = list(PARTS["typical"])
EXTRAS = ("tail-turning", "eyes-worn")  # which only some tails and eyes have
EXPRESSIONS = ("blink", "happy", "hurt")
TRIMMED = ("horn", "mouth", "back", "tail")  # have a second stage


def numbered_parts():
    """Class, number and parts of all that genes can choose from: 2, 4, 6, 8 and 10 of each class."""
    for name, kinds in read(ASSETS / "configs/parts.json").items():
        for index in range(max(map(len, kinds.values()))):
            # There are fewer ears than other parts; who has all the others of the last number gets the first.
            yield name, 2 * index + 2, {
                kind: f"{name}-{names[index if index < len(names) else 0]}" for kind, names in kinds.items()}


def sample_name(name, number, kind=None):
    """What the skeleton with all parts of this class and number is called; with a trimmed kind, their second stage."""
    return f"{name}-{number:02}" + ("-second" if kind in TRIMMED else "")


def body_sample_name(shape, skin):
    """What the skeleton of a body in the clothes of a season is called."""
    return f"body-{skin}" + (f"-{shape}" if shape != next(iter(BODIES)) else "")


def typical_looks(name, **others):
    """The looks by which everybody knows a class, with other parts if named."""
    return {"body": "egg"} | PARTS["typical"][name] | others


def pieces(looks):
    """What each slot shows of these looks, which may be some parts alone."""
    for slot, piece in SLOTS.items():
        if piece and set(re.findall(r"{(\w+)}", piece)) <= looks.keys():
            drawing = piece.format(**looks)
            if slot not in EXTRAS or is_drawn(drawing):
                yield slot, drawing


def expression_piece(eyes, expression):
    """What these eyes look like for a moment. Those that glow behind dark glass have faces of their own."""
    own = f"face/{eyes}-{expression}"
    return own if is_drawn(own) else f"face/{expression}"


def is_drawn(piece):
    return (ART / f"{piece}.svg").is_file()


def anchor(slot):
    """The joint of the body that a slot belongs to."""
    bone = "@" + re.sub("-(second|turning|worn)$", "", slot)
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
