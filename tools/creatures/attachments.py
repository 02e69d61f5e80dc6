"""Attaches drawings to bones: as a picture on one bone, or as a mesh that several bones bend."""
import art
import rig

# Slots whose drawings bend: their bones from the joint outwards, and the columns and rows of the mesh.
BENDS = {
    "body": (["@body", "body"], 3, 7),
    "body-skin": (["@body", "body"], 3, 7),
    "tail": (["tail", "tail-mid", "tail-tip"], 7, 4),
    "ear-far": (["ear-far", "ear-far-tip"], 4, 5),
    "ear-near": (["ear-near", "ear-near-tip"], 4, 5),
}


def read_edges(atlas):
    """Returns each drawing's bounds without its empty edges: left, top, right and bottom, as shares of the frame."""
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


def picture(piece, point, width=1, height=1, bone=(0, 0), to=(0, 0)):
    """Attaches a drawing so that its `point` is on the bone. To place `point` elsewhere, pass the bone's position as
    `bone` and the wanted one as `to`, both on the frame."""
    return {"path": piece,
            "x": round(to[0] - bone[0] + (art.FRAME / 2 - point[0]) * width, 1),
            "y": round(bone[1] - to[1] + (point[1] - art.FRAME / 2) * height, 1),
            "width": round(art.FRAME * width), "height": round(art.FRAME * height)}


class AttachmentBuilder:
    """Creates the attachments of a skeleton with these bones. Meshes refer to bones by their index."""

    def __init__(self, bones, edges, body="egg"):
        self.bones = bones
        self.index = {name: index for index, name in enumerate(bones)}
        self.edges = edges
        self.joint = rig.joints(body)
        self.girth = art.BODIES[body]["girth"]

    def write_bones(self, size=1):
        written = []
        for name in self.bones:
            x, y = rig.local_position(name, self.joint)
            bone = {"name": name, "parent": rig.PARENT[name], "x": round(x, 1), "y": round(y, 1)}
            if name == "root":
                bone |= {"scaleX": -size, "scaleY": size}
            if name == "@body-collar" and self.girth[0] != 1:
                bone["scaleX"] = self.girth[0]
            written.append({key: value for key, value in bone.items() if value})
        return written

    def attach(self, slot, piece):
        """Attaches a drawing where it was drawn. Stiff drawings bend only at their joint, and stiff ears not at all."""
        stiff = piece in art.PARTS["stiff"]
        if slot in BENDS and not (stiff and slot.startswith("ear")):
            bones, columns, rows = BENDS[slot]
            return self.mesh(piece, slot, bones[:2] if stiff else bones, columns, rows)
        if slot == "ear-far":
            return picture(piece, art.JOINTS["@ear-near"], *art.PARTS["far-ear"])
        return picture(piece, rig.FRAME_POSITION[rig.bone_of(slot)])

    def bone_weights(self, point, bones):
        """Returns each bone's weight for a point of a mesh. Along the chain of bones, each bone gradually takes over
        from the one before it."""
        weights = [1.0]
        for bone, following in zip(bones, bones[1:]):
            (x, y), (to_x, to_y) = self.joint[bone], self.joint[following]
            way = to_x - x, to_y - y
            length = way[0] ** 2 + way[1] ** 2
            along = ((point[0] - x) * way[0] + (point[1] - y) * way[1]) / length
            share = rig.smoothstep((along - .4) / 1.1)
            weights = weights[:-1] + [weights[-1] * (1 - share), weights[-1] * share]
        return weights

    def mesh(self, piece, slot, bones, columns, rows):
        left, top, right, bottom = self.edges[piece]
        uvs, vertices, triangles = [], [], []
        for row in range(rows):
            for column in range(columns):
                u = left + (right - left) * column / (columns - 1)
                v = top + (bottom - top) * row / (rows - 1)
                uvs += [round(u, 4), round(v, 4)]
                point = rig.from_feet(u * art.FRAME, v * art.FRAME)
                if slot == "ear-far":
                    point = self.move_to_far_ear(*point)
                if piece.startswith("skin/"):
                    point = self.fit_clothes(*point)
                pulls = [(bone, weight) for bone, weight in zip(bones, self.bone_weights(point, bones)) if weight > .01]
                vertices.append(len(pulls))
                for bone, weight in pulls:
                    x, y = self.joint[bone]
                    vertices += [self.index[bone], round(point[0] - x, 1), round(point[1] - y, 1), round(weight, 3)]
                if row and column:
                    corner = row * columns + column
                    above = corner - columns
                    triangles += [above - 1, above, corner, corner, corner - 1, above - 1]
        return {"type": "mesh", "path": piece, "uvs": uvs, "triangles": triangles, "vertices": vertices}

    def fit_clothes(self, x, y):
        """Adjusts a point of clothes to this body. Clothes are drawn for the egg body; other bodies differ in width and
        in the height of the neck."""
        usual = rig.joints()
        neck, hip = usual["@body-neck"][1], usual["@body-hip"][1]
        up = min(max((y - hip) / (neck - hip), 0), 1)
        at_neck, at_hip = self.girth
        return x * (at_hip + (at_neck - at_hip) * up), y + (self.joint["@body-neck"][1] - neck) * up

    def move_to_far_ear(self, x, y):
        """Moves a point of the near ear to the far one, which is the same drawing, mirrored at another joint."""
        (near_x, near_y), (far_x, far_y) = self.joint["ear-near"], self.joint["ear-far"]
        width, height = art.PARTS["far-ear"]
        return far_x + (x - near_x) * width, far_y + (y - near_y) * height
