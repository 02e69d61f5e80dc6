"""Creates animations from a few keys. Ears, tail, arms and other loose bones follow the body by themselves: each is
simulated as a spring, and the result is written as keys.
"""
import math
from bisect import bisect_right

import rig

# Control points of Bézier curves from (0, 0) to (1, 1), time first.
EASES = {
    "line": None,
    "soft": (.4, 0, .6, 1),
    "in": (.55, 0, 1, .9),
    "out": (0, .3, .35, 1),
    "over": (.3, .4, .45, 1.5),
}

# Loose bones: swings per second, damping (1 stops at once), weight, and the vector along the bone at rest.
SPRINGS = {
    "tail": (2.6, .3, .5, (-54, 10)),
    "tail-mid": (3.2, .25, .6, (-56, 34)),
    "tail-tip": (3.8, .2, .7, (-50, 40)),
    "back": (5.5, .3, .3, (-70, 0)),
    "@body-arm-far": (3.6, .3, .6, (10, -60)),
    "@body-arm-near": (3.6, .3, .6, (-12, -62)),
    "ear-far": (4.2, .24, .45, (34, 50)),
    "ear-far-tip": (5.2, .2, .6, (30, 46)),
    "ear-near": (4, .24, .45, (-36, 50)),
    "ear-near-tip": (5, .2, .6, (-30, 46)),
    "horn": (6.5, .22, .25, (0, 60)),
}
STEP = 1 / 240  # seconds per step of the simulation
MAX_BEND = 38  # degrees


def ease_value(name, part):
    """Returns the progress from 0 to 1 after this part of the time."""
    if not EASES[name]:
        return part
    x1, y1, x2, y2 = EASES[name]
    low, high = 0.0, 1.0
    for _ in range(24):
        s = (low + high) / 2
        x = 3 * s * (1 - s) ** 2 * x1 + 3 * s * s * (1 - s) * x2 + s ** 3
        low, high = (s, high) if x < part else (low, s)
    return 3 * s * (1 - s) ** 2 * y1 + 3 * s * s * (1 - s) * y2 + s ** 3


class Track:
    """The keys of one property: (time, one or two values, ease to the next key). The default ease is "soft"."""

    def __init__(self, keys):
        self.keys = [(key[0], key[1:-1], key[-1]) if isinstance(key[-1], str) else (key[0], key[1:], "soft")
                     for key in keys]
        self.times = [key[0] for key in self.keys]

    def at(self, time):
        index = bisect_right(self.times, time) - 1
        if index < 0:
            return self.keys[0][1]
        start, value, ease = self.keys[index]
        if index + 1 == len(self.keys):
            return value
        end, following, _ = self.keys[index + 1]
        share = ease_value(ease, (time - start) / (end - start))
        return tuple(a + (b - a) * share for a, b in zip(value, following))


class Spring:
    """A loose bone. The movement of its parent bends it, and it swings back."""

    def __init__(self, bone):
        self.bone = bone
        frequency, self.damping, self.weight, self.rest_direction = SPRINGS[bone]
        self.stiffness = 2 * math.pi * frequency
        self.angle = self.speed = 0.0

    def follow(self, past):
        """Simulates a step. `past` has the last three poses."""
        parent = [places[rig.PARENT[self.bone]][0] for places in past]
        joint = [places[self.bone][1][4:] for places in past]
        spin = clamp(acceleration(*parent), 4e4)
        push_x, push_y = (clamp(acceleration(*axis), 2e4) for axis in zip(*joint))
        cosine, sine = math.cos(math.radians(parent[-1])), math.sin(math.radians(parent[-1]))
        rest_x, rest_y = self.rest_direction
        x, y = rest_x * cosine - rest_y * sine, rest_x * sine + rest_y * cosine
        pull = math.degrees((y * push_x - x * push_y) / (x * x + y * y)) - spin
        self.speed += STEP * (pull * self.weight - self.stiffness ** 2 * self.angle
                              - 2 * self.damping * self.stiffness * self.speed)
        self.angle = clamp(self.angle + self.speed * STEP, MAX_BEND)


class Motion:
    """One animation. Positive angles are counter-clockwise, and the creature faces right."""

    def __init__(self, length, loops=False):
        self.length = length
        self.loops = loops
        self.tracks = {}  # (bone, "rotate" | "translate" | "scale") -> Track
        self.shown = {}  # slot -> [(time, attachment)]

    def turn(self, bone, *keys):
        self.tracks[bone, "rotate"] = Track(keys)

    def move(self, bone, *keys):
        self.tracks[bone, "translate"] = Track(keys)

    def size(self, bone, *keys):
        self.tracks[bone, "scale"] = Track(keys)

    def show(self, slot, *keys):
        self.shown.setdefault(slot, []).extend(keys)

    def pose(self, time, swings):
        """Returns each bone's angle and transform (a, b, c, d, x, y). `swings` has the angles of the springs."""
        places = {}
        for name in rig.PARENT:
            parent = rig.PARENT[name]
            (a, b, c, d, x, y) = places[parent][1] if parent else (1, 0, 0, 1, 0, 0)
            at_x, at_y = rig.local_position(name)
            if (name, "translate") in self.tracks:
                by_x, by_y = self.tracks[name, "translate"].at(time)
                at_x, at_y = at_x + by_x, at_y + by_y
            angle = swings.get(name, 0)
            if (name, "rotate") in self.tracks:
                angle += self.tracks[name, "rotate"].at(time)[0]
            wide, high = self.tracks[name, "scale"].at(time) if (name, "scale") in self.tracks else (1, 1)
            cosine, sine = math.cos(math.radians(angle)), math.sin(math.radians(angle))
            turned = (places[parent][0] if parent else 0) + angle
            places[name] = turned, (
                a * cosine * wide + c * sine * wide, b * cosine * wide + d * sine * wide,
                c * cosine * high - a * sine * high, d * cosine * high - b * sine * high,
                a * at_x + c * at_y + x, b * at_x + d * at_y + y)
        return places

    def simulate_springs(self):
        """Returns the angles of the loose bones at each step."""
        steps = round(self.length / STEP)
        warm_up = 2 * steps if self.loops else 0  # after two rounds, a loop ends as it started
        springs = {bone: Spring(bone) for bone in SPRINGS}
        angles = {bone: [] for bone in SPRINGS}
        past = []
        for step in range(warm_up + steps + 1):
            time = step % steps * STEP if self.loops else step * STEP
            past = past[-2:] + [self.pose(time, {bone: spring.angle for bone, spring in springs.items()})]
            for bone, spring in springs.items():
                if step >= warm_up:
                    angles[bone].append(spring.angle)
                if len(past) == 3:
                    spring.follow(past)
        if not self.loops:  # come to rest, because the next animation starts at rest
            rest = min(.2, self.length / 3)
            for list_ in angles.values():
                for step in range(len(list_)):
                    list_[step] *= rig.smoothstep((self.length - step * STEP) / rest)
        return angles

    def write(self):
        bones = {}
        for (bone, kind), track in self.tracks.items():
            if not (kind == "rotate" and bone in SPRINGS):
                bones.setdefault(bone, {})[kind] = write_keys(kind, track)
        if self.tracks:
            self.write_springs(bones)
        self.write_shadow(bones)
        # An animation is as long as its last key, so this one sets the length.
        bones.setdefault("root", {})["shear"] = [{"time": 0}, {"time": self.length}]
        slots = {slot: {"attachment": [{"time": time, "name": name} for time, name in sorted(keys)]}
                 for slot, keys in self.shown.items()}
        return {"slots": slots, "bones": bones} if slots else {"bones": bones}

    def write_springs(self, bones):
        for bone, swings in self.simulate_springs().items():
            keyed = self.tracks.get((bone, "rotate"))
            angles = [swing + (keyed.at(step * STEP)[0] if keyed else 0) for step, swing in enumerate(swings)]
            largest = max(map(abs, angles))
            if largest > .4:
                points = [(step * STEP, angles[step]) for step in range(0, len(angles), 4)]
                bones.setdefault(bone, {})["rotate"] = [
                    {"time": rounded(time, 3), "angle": rounded(angle, 1)}
                    for time, angle in simplify(points, .2 + largest * .035)]

    def write_shadow(self, bones):
        """The shadow stays on the ground below the body and shrinks while the body is in the air."""
        jumps = self.tracks.get(("body-base", "translate"))
        if not jumps:
            return
        times = [min(i / 30, self.length) for i in range(int(self.length * 30) + 2)]
        points = [(time, *jumps.at(time)) for time in times]
        moves = simplify([(time, x) for time, x, _ in points], 3)
        heights = simplify([(time, max(y, 0)) for time, _, y in points], 5)
        bones["@shadow"] = {
            "translate": [{"time": rounded(time, 3), "x": round(x)} for time, x in moves],
            "scale": [{"time": rounded(time, 3), "x": rounded(1 - y / 420, 2), "y": rounded(1 - y / 420, 2)}
                      for time, y in heights]}


def clamp(value, most):
    return max(-most, min(most, value))


def acceleration(before, last, now):
    """Returns the acceleration between three successive values."""
    return (now - 2 * last + before) / STEP ** 2


def rounded(number, digits):
    """Rounds, and returns whole numbers as integers, which are shorter in JSON."""
    number = round(number, digits)
    return int(number) if number == int(number) else number


def simplify(points, tolerance):
    """Leaves out points that are close enough to the line between others."""
    first, last = points[0], points[-1]
    if len(points) < 3:
        return points

    def distance(point):
        share = (point[0] - first[0]) / (last[0] - first[0])
        return abs(point[1] - first[1] - (last[1] - first[1]) * share)

    index = max(range(1, len(points) - 1), key=lambda i: distance(points[i]))
    if distance(points[index]) <= tolerance:
        return [first, last]
    return simplify(points[:index + 1], tolerance)[:-1] + simplify(points[index:], tolerance)


def write_keys(kind, track):
    """Returns a track's keys as in the skeleton's file. Large rotations get keys in between, because bones take the
    shorter way from one angle to the next."""
    keys = []
    for index, (time, value, ease) in enumerate(track.keys):
        following = track.keys[index + 1] if index + 1 < len(track.keys) else None
        pieces = 1
        if kind == "rotate" and following:
            pieces = 1 + int(abs(following[1][0] - value[0]) / 150) * 4
        for piece in range(pieces):
            at = time + (following[0] - time) * piece / pieces if piece else time
            key = {"time": rounded(at, 3)}
            numbers = track.at(at) if piece else value
            key |= {"angle": rounded(numbers[0], 1)} if kind == "rotate" else {
                name: rounded(number, 3) for name, number in zip("xy", numbers)}
            if following and pieces == 1 and EASES[ease]:
                curve = zip(("curve", "c2", "c3", "c4"), EASES[ease], (None, 0, 1, 1))
                key |= {name: number for name, number, otherwise in curve if number != otherwise}
            keys.append(key)
    return keys
