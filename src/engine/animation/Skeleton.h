#pragma once

#include "engine/animation/SkeletonData.h"

#include <optional>

/// The skeleton of one figure: its own pose, and the current positions of its bones. Attachments and colours
/// that are set here become part of its own pose, and are shown unless an animation overrides them. An
/// AnimationState animates the skeleton, and a SkeletonMesh draws it.
class Skeleton {
public:
    Skeleton();

    /// Switches to other data, with its setup pose and the skin "default". Null makes the skeleton empty.
    void SetData(std::shared_ptr<const SkeletonData> newData);
    /// Never null: an empty skeleton has empty data.
    const std::shared_ptr<const SkeletonData>& GetData() const { return data; }

    /// Returns false and changes nothing if there's no such skin. Attachments that the skin lacks are taken
    /// from the skin "default".
    bool SetSkin(std::string_view name);

    /// Undoes all calls to SetAttachment and SetColor.
    void SetToSetupPose();

    /// Sets the attachment that a slot shows unless an animation overrides it. An empty name hides the slot.
    /// Returns false if there's no such slot or attachment. An unknown attachment leaves the slot empty.
    bool SetAttachment(std::string_view slot, std::string_view attachment);

    /// The same for a slot's colour. GetColor returns nothing if there's no such slot.
    bool SetColor(std::string_view slot, const Color& color);
    std::optional<Color> GetColor(std::string_view slot) const;

    /// Mirrors the figure horizontally.
    void SetFlipped(bool flip);
    bool IsFlipped() const { return flipped; }

    /// A bone's transform within the figure: for followers, and for points such as "@horn" or "@eyes".
    Affine GetBone(int bone) const;
    std::optional<Vec2> FindPosition(std::string_view bone) const;

    /// The pose without animations.
    const SkeletonPose& GetOwnPose() const { return ownPose; }
    /// The pose that is shown, after the constraints have been solved.
    const SkeletonPose& GetPose() const { return shownPose; }
    /// Shows a pose of this skeleton's data: solves the constraints and places the bones.
    void ApplyPose(const SkeletonPose& pose);

    /// Whether the figure's own pose has changed since it was last shown.
    bool HasChanged() const { return changed; }
    /// Returns a number that changes whenever the figure may look different. No two skeletons ever
    /// have the same number.
    std::uint64_t GetRevision() const { return revision; }

    const SkeletonAttachment* FindShownAttachment(int slot) const;

private:
    void PlaceBone(int bone);
    void SolveIk(const IkData& constraint, float mix);
    void Aim(int bone, Vec2 point, Vec2 direction, float mix);
    Affine GetInheritedTransform(int bone) const;
    void UpdateRevision();

    std::shared_ptr<const SkeletonData> data;
    const SkeletonSkin* skin = nullptr;
    const SkeletonSkin* defaultSkin = nullptr;
    SkeletonPose ownPose;
    SkeletonPose shownPose;
    std::vector<Affine> placedBones; ///< within the figure, before it is mirrored
    std::uint64_t revision = 0;
    bool flipped = false;
    bool changed = false;
};
