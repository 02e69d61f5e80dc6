#include "engine/animation/Skeleton.h"

namespace {

constexpr std::string_view DefaultSkin = "default";

Vec2 Origin(const Affine& bone) {
    return {bone.tx, bone.ty};
}

/// The bone's rotation, scale and shear, without its position.
Affine WithoutPosition(Affine bone) {
    bone.tx = 0;
    bone.ty = 0;
    return bone;
}

float Angle(Vec2 direction) {
    return Degrees(std::atan2(direction.y, direction.x));
}

/// Returns the angle in degrees between the sides `a` and `b` of a triangle, or 0 if one of them has no
/// length.
float AngleBetweenSides(float a, float b, float oppositeSide) {
    if (!(a * b > 0)) return 0;
    const float cosine = (a * a + b * b - oppositeSide * oppositeSide) / (2 * a * b); // law of cosines
    return Degrees(std::acos(std::clamp(cosine, -1.f, 1.f)));
}

} // namespace

Skeleton::Skeleton() {
    SetData(nullptr);
}

void Skeleton::SetData(std::shared_ptr<const SkeletonData> newData) {
    static const auto empty = std::make_shared<const SkeletonData>();
    data = newData ? std::move(newData) : empty;
    defaultSkin = data->FindSkin(DefaultSkin);
    skin = defaultSkin;
    ownPose = data->SetupPose();
    placedBones.resize(data->bones.size());
    ApplyPose(ownPose);
}

bool Skeleton::SetSkin(std::string_view name) {
    const SkeletonSkin* found = data->FindSkin(name);
    if (!found) return false;
    skin = found;
    UpdateRevision();
    return true;
}

void Skeleton::SetToSetupPose() {
    ownPose = data->SetupPose();
    changed = true;
}

bool Skeleton::SetAttachment(std::string_view slot, std::string_view attachment) {
    const int slotIndex = data->FindSlot(slot);
    if (slotIndex < 0) return false;
    const int attachmentIndex = data->slots[slotIndex].FindAttachment(attachment);
    ownPose.slots[slotIndex].attachment = attachmentIndex;
    changed = true;
    return attachmentIndex >= 0 || attachment.empty();
}

bool Skeleton::SetColor(std::string_view slot, const Color& color) {
    const int number = data->FindSlot(slot);
    if (number < 0) return false;
    ownPose.slots[number].color = color;
    changed = true;
    return true;
}

std::optional<Color> Skeleton::GetColor(std::string_view slot) const {
    const int number = data->FindSlot(slot);
    return number < 0 ? std::nullopt : std::optional(ownPose.slots[number].color);
}

void Skeleton::SetFlipped(bool flip) {
    if (flip == flipped) return;
    flipped = flip;
    UpdateRevision();
}

Affine Skeleton::GetBone(int bone) const {
    const Affine& b = placedBones[bone];
    return flipped ? Affine{-b.a, b.b, -b.c, b.d, -b.tx, b.ty} : b;
}

std::optional<Vec2> Skeleton::FindPosition(std::string_view bone) const {
    const int number = data->FindBone(bone);
    return number < 0 ? std::nullopt : std::optional(Origin(GetBone(number)));
}

const SkeletonAttachment* Skeleton::FindShownAttachment(int slot) const {
    const int attachment = shownPose.slots[slot].attachment;
    const SkeletonAttachment* found = skin ? skin->Find(slot, attachment) : nullptr;
    if (found) return found;
    return defaultSkin ? defaultSkin->Find(slot, attachment) : nullptr;
}

void Skeleton::ApplyPose(const SkeletonPose& pose) {
    shownPose = pose;
    for (std::size_t bone = 0; bone < placedBones.size(); ++bone) PlaceBone(static_cast<int>(bone));
    for (std::size_t i = 0; i < data->ik.size(); ++i) {
        if (shownPose.ik[i] > 0) SolveIk(data->ik[i], shownPose.ik[i]);
    }
    changed = false;
    UpdateRevision();
}

void Skeleton::UpdateRevision() {
    static std::uint64_t latest = 0;
    revision = ++latest;
}

/// The part of the parent's transform that a bone inherits, apart from the position.
Affine Skeleton::GetInheritedTransform(int bone) const {
    const BoneData& boneData = data->bones[bone];
    if (boneData.parent < 0 || boneData.transform == BoneInheritance::OnlyTranslation) return {};
    const Affine parent = WithoutPosition(placedBones[boneData.parent]);
    if (boneData.transform == BoneInheritance::Normal) return parent;

    // {a, b} is the parent's x axis. Its direction is the parent's rotation.
    const float length = std::hypot(parent.a, parent.b);
    if (length == 0) return {};
    const float cosine = parent.a / length;
    const float sine = parent.b / length;
    const Affine turned = {cosine, sine, -sine, cosine};
    const Affine mirrored = {cosine, sine, sine, -cosine};
    // The parent's rotation without its scale and shear, but mirrored if the parent is.
    const Affine& rigid = parent.Determinant() < 0 ? mirrored : turned;
    switch (boneData.transform) {
    case BoneInheritance::NoScale:
        return rigid;
    case BoneInheritance::NoScaleOrReflection:
        return turned;
    default: // the parent's scale and shear without its rotation
        return parent * rigid.Inverse();
    }
}

void Skeleton::PlaceBone(int bone) {
    const BoneData& boneData = data->bones[bone];
    const Affine local = shownPose.bones[bone].ToAffine();
    if (boneData.parent < 0) {
        placedBones[bone] = local;
    } else if (boneData.transform == BoneInheritance::Normal) {
        placedBones[bone] = placedBones[boneData.parent] * local;
    } else {
        const Vec2 joint = placedBones[boneData.parent] * Origin(local);
        placedBones[bone] = GetInheritedTransform(bone) * WithoutPosition(local);
        placedBones[bone].tx = joint.x;
        placedBones[bone].ty = joint.y;
    }
}

/// Rotates a bone around its joint until `point` lies in `direction` from the joint. `point` is in the bone's
/// own coordinates, and `direction` in the skeleton's. With a `mix` below 1, the bone only turns by that
/// fraction.
void Skeleton::Aim(int bone, Vec2 point, Vec2 direction, float mix) {
    BonePose& pose = shownPose.bones[bone];
    // Both directions are in the parent's coordinates, like the bone's rotation.
    const Vec2 wanted = GetInheritedTransform(bone).Inverse() * direction;
    const Vec2 current = WithoutPosition(pose.ToAffine()) * point;
    if (wanted == Vec2() || current == Vec2()) return;
    pose.rotation += WrapDegrees(Angle(wanted) - Angle(current)) * mix;
    PlaceBone(bone);
}

void Skeleton::SolveIk(const IkData& constraint, float mix) {
    const Vec2 target = Origin(placedBones[constraint.target]);
    const int first = constraint.bones.front();
    const int last = constraint.bones.back();
    const bool hasTwoBones = first != last;
    if (hasTwoBones) {
        // Both bones and the line to the target form a triangle. Its angle at the first joint gives the
        // direction to the second one.
        const Vec2 firstJoint = Origin(placedBones[first]);
        const Vec2 toTarget = target - firstJoint;
        const Affine& lastBone = placedBones[last];
        const float firstLength = (Origin(lastBone) - firstJoint).Length();
        const float lastLength = data->bones[last].length * std::hypot(lastBone.a, lastBone.b);
        const float angle = AngleBetweenSides(firstLength, toTarget.Length(), lastLength);
        // In a positive bend, the last bone turns counterclockwise, so the first one has to point to the
        // clockwise side of the target. If the parent is mirrored, it's the other way round.
        const bool isMirrored = GetInheritedTransform(first).Determinant() < 0;
        const bool isClockwise = constraint.bendPositive != isMirrored;
        const Vec2 toSecondJoint = Affine::From({}, isClockwise ? -angle : angle, {1, 1}) * toTarget;
        // Unlike the other vectors, this one is in the first bone's coordinates.
        const Vec2 secondJoint = {shownPose.bones[last].x, shownPose.bones[last].y};
        Aim(first, secondJoint, toSecondJoint, mix);
        PlaceBone(last);
    }
    constexpr Vec2 alongBone = {1, 0};
    Aim(last, alongBone, target - Origin(placedBones[last]), mix);
    for (const int bone : constraint.affectedBones) PlaceBone(bone);
}
