#include "engine/animation/Skeleton.h"

namespace {

constexpr std::string_view DefaultSkin = "default";

Vec2 Origin(const Affine& bone) {
    return {bone.tx, bone.ty};
}

/// The bone's own turn, scale and shear, without its place.
Affine InPlace(Affine bone) {
    bone.tx = bone.ty = 0;
    return bone;
}

float Angle(Vec2 direction) {
    return Degrees(std::atan2(direction.y, direction.x));
}

} // namespace

Skeleton::Skeleton() {
    SetData(nullptr);
}

void Skeleton::SetData(std::shared_ptr<const SkeletonData> newData) {
    static const auto empty = std::make_shared<const SkeletonData>();
    data = newData ? std::move(newData) : empty;
    skin = defaultSkin = data->FindSkin(DefaultSkin);
    own = data->SetupPose();
    placed.resize(data->bones.size());
    Show(own);
}

bool Skeleton::SetSkin(std::string_view name) {
    const SkeletonSkin* found = data->FindSkin(name);
    if (!found) return false;
    skin = found;
    Touch();
    return true;
}

void Skeleton::SetToSetupPose() {
    own = data->SetupPose();
    changed = true;
}

bool Skeleton::SetAttachment(std::string_view slot, std::string_view attachment) {
    const int number = data->FindSlot(slot);
    if (number < 0) return false;
    const int shows = data->slots[number].FindAttachment(attachment);
    own.slots[number].attachment = shows;
    changed = true;
    return shows >= 0 || attachment.empty();
}

bool Skeleton::SetColor(std::string_view slot, const Color& color) {
    const int number = data->FindSlot(slot);
    if (number < 0) return false;
    own.slots[number].color = color;
    changed = true;
    return true;
}

std::optional<Color> Skeleton::GetColor(std::string_view slot) const {
    const int number = data->FindSlot(slot);
    return number < 0 ? std::nullopt : std::optional(own.slots[number].color);
}

void Skeleton::SetFlipped(bool flip) {
    if (flip == flipped) return;
    flipped = flip;
    Touch();
}

Affine Skeleton::GetBone(int bone) const {
    const Affine& b = placed[bone];
    return flipped ? Affine{-b.a, b.b, -b.c, b.d, -b.tx, b.ty} : b;
}

std::optional<Vec2> Skeleton::FindPosition(std::string_view bone) const {
    const int number = data->FindBone(bone);
    return number < 0 ? std::nullopt : std::optional(Origin(GetBone(number)));
}

const SkeletonAttachment* Skeleton::FindShown(int slot) const {
    const int attachment = shown.slots[slot].attachment;
    const SkeletonAttachment* found = skin ? skin->Find(slot, attachment) : nullptr;
    return found || !defaultSkin ? found : defaultSkin->Find(slot, attachment);
}

void Skeleton::Show(const SkeletonPose& pose) {
    shown = pose;
    for (std::size_t bone = 0; bone < placed.size(); ++bone) Place(static_cast<int>(bone));
    for (std::size_t i = 0; i < data->ik.size(); ++i) {
        if (shown.ik[i] > 0) Solve(data->ik[i], shown.ik[i]);
    }
    changed = false;
    Touch();
}

void Skeleton::Touch() {
    static std::uint64_t latest = 0;
    revision = ++latest;
}

/// What turns, stretches and mirrors the bone from outside: its parent, or as much of it as the bone takes.
Affine Skeleton::GetInherited(int bone) const {
    const BoneData& drawn = data->bones[bone];
    if (drawn.parent < 0 || drawn.transform == BoneTransform::OnlyTranslation) return {};
    const Affine parent = InPlace(placed[drawn.parent]);
    if (drawn.transform == BoneTransform::Normal) return parent;

    const float length = std::hypot(parent.a, parent.b);
    if (length == 0) return {};
    const float cosine = parent.a / length;
    const float sine = parent.b / length;
    const Affine turned = {cosine, sine, -sine, cosine};
    const Affine mirrored = {cosine, sine, sine, -cosine};
    const Affine& rigid = parent.Determinant() < 0 ? mirrored : turned;
    switch (drawn.transform) {
    case BoneTransform::NoScale:
        return rigid;
    case BoneTransform::NoScaleOrReflection:
        return turned;
    default: // the stretch alone, as it looks from outside
        return parent * rigid.Inverse();
    }
}

void Skeleton::Place(int bone) {
    const BoneData& drawn = data->bones[bone];
    const Affine local = shown.bones[bone].ToAffine();
    if (drawn.parent < 0) {
        placed[bone] = local;
    } else if (drawn.transform == BoneTransform::Normal) {
        placed[bone] = placed[drawn.parent] * local;
    } else {
        const Vec2 joint = placed[drawn.parent] * Origin(local);
        placed[bone] = GetInherited(bone) * InPlace(local);
        placed[bone].tx = joint.x;
        placed[bone].ty = joint.y;
    }
}

/// Turns a bone until one of its points lies in a direction from its joint.
void Skeleton::Aim(int bone, Vec2 point, Vec2 direction, float mix) {
    BonePose& pose = shown.bones[bone];
    const Vec2 wanted = GetInherited(bone).Inverse() * direction;
    const Vec2 now = InPlace(pose.ToAffine()) * point;
    if (wanted == Vec2() || now == Vec2()) return;
    pose.rotation += WrapDegrees(Angle(wanted) - Angle(now)) * mix;
    Place(bone);
}

void Skeleton::Solve(const IkData& constraint, float mix) {
    const Vec2 target = Origin(placed[constraint.target]);
    const int first = constraint.bones.front();
    const int last = constraint.bones.back();
    if (first != last) {
        // Both bones and the way to the target make a triangle; its angle at the first joint says where the
        // second belongs.
        const Vec2 joint = Origin(placed[first]);
        const Vec2 way = target - joint;
        const Affine& lower = placed[last];
        const float a = (Origin(lower) - joint).Length();
        const float b = data->bones[last].length * std::hypot(lower.a, lower.b);
        const float c = way.Length();
        const float cosine = a * c > 0 ? std::clamp((a * a + c * c - b * b) / (2 * a * c), -1.f, 1.f) : 1;
        const bool mirrored = GetInherited(first).Determinant() < 0;
        const float angle = std::acos(cosine) * (constraint.bendPositive != mirrored ? -1.f : 1.f);
        const Vec2 toSecond = Affine::From({}, Degrees(angle), {1, 1}) * way;
        Aim(first, {shown.bones[last].x, shown.bones[last].y}, toSecond, mix);
        Place(last);
    }
    Aim(last, {1, 0}, target - Origin(placed[last]), mix);
    for (const int bone : constraint.moved) Place(bone);
}
