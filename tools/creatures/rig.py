"""The creature's bones.

On the frame that all drawings share, y points down. In the skeleton, y points up, and the feet are at the origin.
Creatures are drawn facing right. Their root bone mirrors them, because the game's figures face left.
"""
import art

AT = art.JOINTS
FEET = AT["@shadow"]

# Name, parent, and position on the frame. Bones with "@" are anchors of the body. A part's first bone is a child of the
# anchor with the same name.
BONES = [
    ("root", None, FEET),
    ("@shadow", "root", FEET),
    ("@body-ground", "root", AT["@body-ground"]),
    ("body-base", "root", FEET),  # jumps, leans and squashes from the ground
    ("body-core", "body-base", (334, 390)),  # the centre of somersaults
    ("@body-leg-far", "body-core", AT["@body-leg-far"]),
    ("@body-leg-near", "body-core", AT["@body-leg-near"]),
    ("@body", "body-core", AT["@body"]),
    ("@body-hip", "@body", AT["@body-hip"]),
    ("body", "@body", (334, 410)),  # the upper half
    ("@body-arm-far", "body", AT["@body-arm-far"]),
    ("@body-arm-near", "body", AT["@body-arm-near"]),
    ("@body-neck", "body", AT["@body-neck"]),
    ("@body-collar", "body", AT["@body-collar"]),  # scaled to the body's width at the neck
    ("@body-cheek", "body", AT["@body-cheek"]),
    ("@body-air", "body", AT["@body-air"]),
    ("@tail", "@body", AT["@tail"]),
    ("tail", "@tail", AT["@tail"]),
    ("tail-mid", "tail", (184, 496)),
    ("tail-tip", "tail-mid", (128, 462)),
    ("tail-turning", "tail-mid", (80, 478)),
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
PARENT = {name: parent for name, parent, _ in BONES}
FRAME_POSITION = {name: at for name, _, at in BONES}  # on the frame


def bone_of(slot):
    """Returns the bone that a slot is attached to: the part's own bone, or else an anchor of the body."""
    return slot if slot in PARENT else art.anchor(slot)


# Converts a position on the frame to one in the skeleton.
def from_feet(x, y):
    return x - FEET[0], FEET[1] - y


def joints(body="egg"):
    """Returns the positions of all bones in a skeleton with this body."""
    return {name: from_feet(*art.joint(name, at, body)) for name, at in FRAME_POSITION.items()}


def local_position(bone, joint=joints()):
    """Returns a bone's position relative to its parent."""
    parent = joint[PARENT[bone]] if PARENT[bone] else (0, 0)
    return joint[bone][0] - parent[0], joint[bone][1] - parent[1]


def smoothstep(x):
    x = min(max(x, 0), 1)
    return x * x * (3 - 2 * x)
