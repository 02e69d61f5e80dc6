#!/usr/bin/env python3
"""Writes the skeletons: the samples from which the game mixes creatures, the typical creatures, and accessories.

    skeletons.py ASSETS

ASSETS is the folder of generated content. It must already have the animations and the atlases, which say where each
drawing's empty edges are.
"""
import json
import sys
from pathlib import Path

import art
import coats
import rig
from attachments import AttachmentBuilder, picture, read_edges

SIZE = 750 / 480  # makes a mixed creature 750 units high, from the ground to the tips of its ears
MIXED = ("back", "ear", "eyes", "horn", "tail", "mouth")  # the names of all bones and slots of parts start with these
PLACES = ("air", "cheek", "ground", "hip", "neck")  # where accessories are worn

# The bones that the trims of grown parts are attached to.
TRIMS = {"tail": "tail-mid", "back": "back", "horn": "horn", "mouth": "@body-collar"}
# Centres of a mystic body's digits and emblem on the frame, and the centre of the drawings of these marks.
DIGITS = {f"body-id-{letter}": (280 + 29 * index, 492) for index, letter in enumerate("abcdef")}
EMBLEM = 304, 440
DRAWN = 334, 490


def attach_parts(builder, parts):
    """Returns all attachments for the slots of these parts."""
    shown = {slot: {slot: builder.attach(slot, piece)} for slot, piece in art.pieces(parts) if slot.startswith(MIXED)}
    for expression in art.EXPRESSIONS:
        shown["eyes"][expression] = picture(art.expression_piece(parts["eyes"], expression), art.JOINTS["@eyes"])
    return shown


def attach_trim(kind, part):
    """Returns the trim of a grown part. Diadems and collars are drawn in place. For backs and tails, parts.json has the
    place on each part."""
    bone, piece = rig.FRAME_POSITION[TRIMS[kind]], f"trim/{kind}-{part.split('-')[0]}"
    if kind not in art.PARTS["grown"]:
        return picture(piece, bone)
    x, y, angle, size = (art.PARTS["grown"][kind][part] + [0, 1])[:4]
    return picture(piece, (art.FRAME / 2, art.FRAME / 2), size, size, bone, (x, y)) | {"rotation": angle}


def bone_of(slot):
    """Returns the bone for a slot of a part, or for the slot of its trim."""
    kind = slot.removesuffix("-second")
    return rig.bone_of(slot) if kind == slot else TRIMS[kind]


def attach_body(builder, shape):
    return {slot: {slot: builder.attach(slot, piece)} for slot, piece in art.pieces({"body": shape})}


def attach_accessories():
    return {f"body-{place}": {f"body-{place}{number}": attach_accessory(place, number) for number in (1, 2)}
            for place in PLACES}


def attach_accessory(place, number):
    return picture(f"accessory/{place}-{number}", art.JOINTS[f"@body-{place}"])


def attach_marks(builder, shape):
    """Returns the attachments of a mystic body's marks, the emblem of its class and the digits of its number.

    Figures usually face left, which mirrors the skeleton, so digits are mirrored, too. Figures that face right use
    those with "-flipx".
    """
    def mark(piece, to, width=1, height=1):
        return picture(f"mystic/{piece}", DRAWN, width, height, art.JOINTS["@body"], to)

    return {"body-skin": {"body-skin": builder.attach("body-skin", f"mystic/{shape}")},
            "body-class": {f"body-class-{name}": mark(name, EMBLEM, .7, .7) for name in art.CLASSES}} | {
        slot: {f"body-id-{digit:02}-{name}{ending}": mark(digit, to, width)
               for name in art.CLASSES for digit in range(10) for ending, width in (("", -1), ("-flipx", 1))}
        for slot, to in DIGITS.items()}


def write_slots(shown, bone_of, slots=art.SLOTS):
    """Returns the slots from back to front. A slot starts with the attachment of the same name, if there is one. Slots
    of accessories always do, because the mixer gives that name to the accessory that is worn."""
    return [{"name": slot, "bone": bone_of(slot)} |
            ({"attachment": slot} if slot in shown.get(slot, ()) or slot[5:] in PLACES else {}) for slot in slots]


def in_mixer_order(entries):
    """Reverses all entries but the first, because the mixer reads them in that order."""
    return entries[:1] + entries[:0:-1]


def body_samples(edges):
    """Yields the samples of bodies. Each lists all slots, even those of parts, because the mixer uses this order."""
    bones = in_mixer_order([bone for bone in rig.PARENT if not bone.startswith(MIXED)])

    def sample(builder, shown):
        return {"bones": builder.write_bones(SIZE), "slots": in_mixer_order(write_slots(shown, art.anchor)),
                "skins": [{"name": "default", "attachments": shown}]}

    for shape in art.BODIES:
        builder = AttachmentBuilder(bones, edges, shape)
        shown = attach_body(builder, shape) | attach_accessories()
        yield f"body-{shape}", sample(builder, shown)
        yield f"body-mystic-{shape}", sample(builder, shown | attach_marks(builder, shape))
        for skin in coats.COATS["skins"]:
            worn = builder.attach("body-skin", f"skin/{skin}")
            yield art.body_sample_name(shape, skin), sample(builder, shown | {"body-skin": {"body-skin": worn}})


def part_samples(edges):
    """Yields two samples for each class and number: one with all parts, and one with the grown parts."""
    builder = AttachmentBuilder(in_mixer_order([bone for bone in rig.PARENT if bone.startswith(MIXED)]), edges)

    def sample(shown):
        slots = write_slots(shown, bone_of, [slot for slot in art.SLOTS if slot in shown])
        turns = {"action/mix/3-animation": "action/mix/3-animation"} if "tail-turning" in shown else {}
        return {"bones": builder.write_bones(), "slots": in_mixer_order(slots),
                "skins": [{"name": "default", "attachments": shown}], "keyAnimations": turns}

    for name, number, parts in art.numbered_parts():
        shown = attach_parts(builder, parts)
        yield art.sample_name(name, number), sample(shown)
        trims = {f"{kind}-second": {f"{kind}-second": attach_trim(kind, parts[kind])} for kind in TRIMS}
        second = {slot: pieces for slot, pieces in shown.items() if slot.startswith(art.TRIMMED)}
        yield art.sample_name(name, number, "horn"), sample(second | trims)


def typical_creatures(edges, movements):
    """Returns a skeleton with one skin per class. The game can show it before the mixer's data is loaded."""
    builder = AttachmentBuilder(list(rig.PARENT), edges)
    skins = {name: attach_parts(builder, art.PARTS["typical"][name]) for name in art.CLASSES}
    default = attach_body(builder, "egg") | skins[art.CLASSES[0]]
    shown = default | {slot: pieces for skin in skins.values() for slot, pieces in skin.items()}
    return {"name": "creature", "scale": .0025, "atlas": "sheets/creatures.atlas",
            "coats": {name if value == 1 else f"{name}-{value}": colors
                      for name, skin, value, colors, _ in coats.palette_rows() if not skin and value in (1, 2)},
            "bones": builder.write_bones(),
            "slots": write_slots(shown, rig.bone_of, [slot for slot in art.SLOTS if slot in shown]),
            "skins": [{"name": name, "attachments": pieces} for name, pieces in ({"default": default} | skins).items()],
            "animations": {header["name"]: movements["animations"][header["defaultKey"]]
                           for header in movements["header"] if header["defaultKey"]}}


# How accessories sway: the property that changes, and its two extremes.
SWAYS = {
    "air": ("translate", {}, {"y": 14}),
    "cheek": ("scale", {}, {"x": 1.05, "y": 1.05}),
    "ground": ("scale", {}, {"x": 1.03, "y": .96}),
    "hip": ("rotate", {"angle": -1.5}, {"angle": 1.5}),
    "neck": ("rotate", {"angle": 1.5}, {"angle": -1.5}),
}


def accessory(place, number):
    """Returns the skeleton of an accessory. It follows a bone of the creature, which also mirrors and scales it."""
    kind, here, there = SWAYS[place]
    keys = [{"time": time, "curve": .4, "c3": .6} | end for time, end in ((0, here), (1.2, there), (2.4, here))]
    return {"name": f"{place}{number}", "scale": .002, "atlas": "accessory/accessories.atlas",
            "bones": [{"name": "root"}],
            "slots": [{"name": place, "bone": "root", "attachment": place}],
            "skins": [{"name": "default", "attachments": {place: {place: attach_accessory(place, number)}}}],
            "animations": {"sway": {"bones": {"root": {kind: keys}}}}}


def write(file, content):
    file.parent.mkdir(parents=True, exist_ok=True)
    file.write_text(json.dumps(content, separators=(",", ":")))


if __name__ == "__main__":
    if len(sys.argv) != 2:
        sys.exit(__doc__)
    assets = Path(sys.argv[1])
    stuff = assets / "vexo-2d-v3-stuff"
    drawn = read_edges(stuff / "atlas-single/vexo-2d-v3-stuff.atlas")
    write(stuff / "vexo-2d-v3-stuff-samples.json",
          {"version": 1, "items": dict([*body_samples(drawn), *part_samples(drawn)])})
    write(assets / "skeletons/creature.json",
          typical_creatures(read_edges(assets / "sheets/creatures.atlas"),
                            art.read(stuff / "vexo-2d-v3-stuff-animations.json")["items"]))
    for place in PLACES:
        for number in (1, 2):
            name = f"{place}{number}"
            write(assets / f"accessory/{place}/{name}/{name}_SkeletonData.json", accessory(place, number))
