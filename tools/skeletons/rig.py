"""The creature's bones, slots and skins, built over the drawings in assets/art/creatures.

Drawings share a frame whose y points down; the skeleton stands with its feet at the origin and y points up. It is
drawn facing right and mirrored at its root, since figures of positive size face left.
"""
import json
from pathlib import Path

ART = Path(__file__).resolve().parents[2] / "assets/art/creatures"
PARTS = json.loads((ART / "parts.json").read_text())
CLASSES = list(PARTS["dyes"])
FRAME = PARTS["frame"][0]
AT = {slot["bone"]: slot["at"] for slot in PARTS["slots"]} | PARTS["anchors"]
FEET = AT["@shadow"]

# Name, parent, joint on the frame. A part's own bones hang on the anchor of the body that is named like it.
BONES = [
    ("root", None, FEET),
    ("@shadow", "root", FEET),
    ("@body-ground", "root", AT["@body-ground"]),
    ("body-base", "root", FEET),  # jumps, leans and squashes from the ground
    ("body-core", "body-base", (334, 390)),  # spins
    ("@body-leg-far", "body-core", AT["@body-leg-far"]),
    ("@body-leg-near", "body-core", AT["@body-leg-near"]),
    ("@body", "body-core", AT["@body"]),
    ("@body-hip", "@body", AT["@body-hip"]),
    ("body", "@body", (334, 410)),  # the upper half
    ("@body-arm-far", "body", AT["@body-arm-far"]),
    ("@body-arm-near", "body", AT["@body-arm-near"]),
    ("@body-neck", "body", AT["@body-neck"]),
    ("@body-cheek", "body", AT["@body-cheek"]),
    ("@body-air", "body", AT["@body-air"]),
    ("@tail", "@body", AT["@tail"]),
    ("tail", "@tail", AT["@tail"]),
    ("tail-mid", "tail", (184, 496)),
    ("tail-tip", "tail-mid", (128, 462)),
    ("@back", "body", AT["@back"]),
    ("back", "@back", AT["@back"]),
    ("@ears", "body", (334, 256)),
    ("@ear-far", "@ears", AT["@ear-far"]),
    ("ear-far", "@ear-far", AT["@ear-far"]),
    ("ear-far-tip", "ear-far", (436, 204)),
    ("@ear-near", "@ears", AT["@ear-near"]),
    ("ear-near", "@ear-near", AT["@ear-near"]),
    ("ear-near-tip", "ear-near", (232, 208)),
    ("@horn", "body", AT["@horn"]),
    ("horn", "@horn", AT["@horn"]),
    ("@eyes", "body", AT["@eyes"]),
    ("@mouth", "body", AT["@mouth"]),
]
NUMBER = {name: number for number, (name, _, _) in enumerate(BONES)}
PARENT = {name: parent for name, parent, _ in BONES}
JOINT = {name: (at[0] - FEET[0], FEET[1] - at[1]) for name, _, at in BONES}

# Drawings that bend: the bones that pull at them, from the joint outwards, and the columns and rows of the mesh.
BENDS = {
    "body": (["@body", "body"], 3, 7),
    "tail": (["tail", "tail-mid", "tail-tip"], 7, 4),
    "ear-far": (["ear-far", "ear-far-tip"], 4, 5),
    "ear-near": (["ear-near", "ear-near-tip"], 4, 5),
}
MOMENTS = {"blink": "face/blink", "happy": "face/happy", "hurt": "face/hurt"}


def local(bone):
    """Where a bone lies in its parent."""
    parent = JOINT[PARENT[bone]] if PARENT[bone] else (0, 0)
    return JOINT[bone][0] - parent[0], JOINT[bone][1] - parent[1]


def read_edges(atlas):
    """Left, top, right and bottom of what is drawn of each piece, as parts of the frame."""
    edges = {}
    for line in atlas.read_text().splitlines():
        key, _, values = line.partition(": ")
        if not values:
            piece = {}
            name = key
            continue
        piece[key] = [float(value) for value in values.split(",")]
        if key == "offset":
            (left, top), (width, height), whole = piece["offset"], piece["size"], piece["original"]
            edges[name] = left / whole[0], top / whole[1], (left + width) / whole[0], (top + height) / whole[1]
    return edges


def soft_step(x):
    x = min(max(x, 0), 1)
    return x * x * (3 - 2 * x)


def weigh(point, bones):
    """How strongly each bone of a chain pulls at a point: from joint to joint the next one takes over."""
    weights = [1.0]
    for bone, following in zip(bones, bones[1:]):
        (x, y), (to_x, to_y) = JOINT[bone], JOINT[following]
        way = to_x - x, to_y - y
        length = way[0] ** 2 + way[1] ** 2
        along = ((point[0] - x) * way[0] + (point[1] - y) * way[1]) / length
        share = soft_step((along - .4) / 1.1)
        weights = weights[:-1] + [weights[-1] * (1 - share), weights[-1] * share]
    return weights


def mesh(path, edges, bones, columns, rows):
    left, top, right, bottom = edges[path]
    uvs, vertices, triangles = [], [], []
    for row in range(rows):
        for column in range(columns):
            u = left + (right - left) * column / (columns - 1)
            v = top + (bottom - top) * row / (rows - 1)
            uvs += [round(u, 4), round(v, 4)]
            point = u * FRAME - FEET[0], FEET[1] - v * FRAME
            pulls = [(bone, weight) for bone, weight in zip(bones, weigh(point, bones)) if weight > .01]
            vertices.append(len(pulls))
            for bone, weight in pulls:
                x, y = JOINT[bone]
                vertices += [NUMBER[bone], round(point[0] - x, 1), round(point[1] - y, 1), round(weight, 3)]
            if row and column:
                corner = row * columns + column
                above = corner - columns
                triangles += [above - 1, above, corner, corner, corner - 1, above - 1]
    return {"type": "mesh", "path": path, "uvs": uvs, "triangles": triangles, "vertices": vertices}


def picture(path, bone):
    """A drawing laid so that its frame fits the skeleton's."""
    x, y = JOINT[bone]
    return {"path": path, "x": FRAME / 2 - FEET[0] - x, "y": FEET[1] - FRAME / 2 - y, "width": FRAME, "height": FRAME}


def slot_bone(slot):
    """A part hangs on its own bone, else on the anchor."""
    return slot["slot"] if slot["slot"] in JOINT else slot["bone"]


def build(atlas):
    """Everything of the skeleton but its animations."""
    edges = read_edges(atlas)

    def attachment(slot, piece):
        path = "creatures/" + piece
        if slot["slot"] in BENDS:
            return mesh(path, edges, *BENDS[slot["slot"]])
        return picture(path, slot_bone(slot))

    skins = []
    for name in ["default", *CLASSES[1:]]:
        slots = {}
        for slot in PARTS["slots"]:
            if name == "default" or "{class}" in slot["piece"]:
                piece = slot["piece"].replace("{class}", CLASSES[0] if name == "default" else name)
                slots[slot["slot"]] = {slot["slot"]: attachment(slot, piece)}
        if name == "default":
            for moment, piece in MOMENTS.items():
                slots["eyes"][moment] = picture("creatures/" + piece, "@eyes")
        skins.append({"name": name, "attachments": slots})
    skins.append({"name": CLASSES[0], "attachments": {}})

    coats = {}
    for name, (first, second) in PARTS["dyes"].items():
        for coat, one, other in (name, first, second), (name + "-2", second, first):
            coats[coat] = [one["light"], one["shade"], other["light"], other["shade"], one["line"], one["belly"],
                           other["belly"]]

    bones = []
    for name, parent, _ in BONES:
        x, y = local(name)
        bone = {"name": name, "parent": parent, "x": x, "y": y, "scaleX": -1 if name == "root" else None}
        bones.append({key: value for key, value in bone.items() if value})
    return {
        "name": "creature",
        "scale": .0025,
        "atlas": "sheets/creatures.atlas",
        "coats": coats,
        "bones": bones,
        "slots": [{"name": slot["slot"], "bone": slot_bone(slot), "attachment": slot["slot"]}
                  for slot in PARTS["slots"]],
        "skins": skins,
    }
