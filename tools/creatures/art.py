"""What creatures consist of. The data is in the JSON files beside the drawings, in assets/art/creatures.

`looks` is a dictionary with the drawing of the body and of each kind of part, such as {"body": "egg", "horn":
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
SLOTS = PARTS["slots"]  # from back to front, each with the pattern of its drawing's name; None if it starts empty
BODY_TABLE = read(ART / "bodies.json")
FRAME, JOINTS, BODIES = (BODY_TABLE[key] for key in ("frame", "joints", "bodies"))
CLASSES = list(PARTS["typical"])
EXTRAS = ("tail-turning", "eyes-worn")  # slots for which only some tails and eyes have a drawing
EXPRESSIONS = ("blink", "happy", "hurt")
TRIMMED = ("horn", "mouth", "back", "tail")  # kinds of parts that can grow, and then wear a trim


def numbered_parts():
    """Yields all parts that genes can choose from: the class, the number (2, 4, 6, 8 or 10) and one part of each
    kind."""
    for name, kinds in read(ASSETS / "configs/parts.json").items():
        for index in range(max(map(len, kinds.values()))):
            # There are fewer ears than other parts. Numbers without ears of their own use the first ones.
            yield name, 2 * index + 2, {
                kind: f"{name}-{names[index if index < len(names) else 0]}" for kind, names in kinds.items()}


def sample_name(name, number, kind=None):
    """Returns the name of the skeleton with all parts of this class and number. If `kind` can grow, it's the skeleton
    with the grown parts."""
    return f"{name}-{number:02}" + ("-second" if kind in TRIMMED else "")


def body_sample_name(shape, skin):
    """Returns the name of the skeleton of a body that wears a season's clothes."""
    return f"body-{skin}" + (f"-{shape}" if shape != next(iter(BODIES)) else "")


def typical_looks(name, **others):
    """Returns the looks of the class's typical creature. `others` replaces some of its parts."""
    return {"body": "egg"} | PARTS["typical"][name] | others


def pieces(looks):
    """Yields the slots that these looks fill, each with its drawing. `looks` may lack the body or some parts."""
    for slot, piece in SLOTS.items():
        if piece and set(re.findall(r"{(\w+)}", piece)) <= looks.keys():
            drawing = piece.format(**looks)
            if slot not in EXTRAS or is_drawn(drawing):
                yield slot, drawing


def expression_piece(eyes, expression):
    """Returns the drawing that replaces these eyes for an expression. Eyes that glow behind dark glass have drawings of
    their own."""
    own = f"face/{eyes}-{expression}"
    return own if is_drawn(own) else f"face/{expression}"


def is_drawn(piece):
    return (ART / f"{piece}.svg").is_file()


def anchor(slot):
    """Returns the joint of the body that a slot belongs to."""
    bone = "@" + re.sub("-(second|turning|worn)$", "", slot)
    return bone if bone in JOINTS else "@body"


def joint(bone, at, body):
    """Returns where a joint is on this body. `at` is its place on the common frame. Joints on the ground stay there."""
    shape = BODIES[body]
    if bone in shape.get("joints", {}):
        return shape["joints"][bone]
    if at[1] == JOINTS["@shadow"][1]:
        return at
    x, y = JOINTS["@body"]
    return x + (at[0] - x) * shape["width"], y + (at[1] - y) * shape["height"]
