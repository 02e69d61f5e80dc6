#pragma once

#include "engine/animation/SkeletonData.h"

#include <optional>

/// One figure's skeleton: how it looks by itself, and where its bones stand right now. What code sets here
/// lasts and shows wherever no animation says otherwise. An AnimationState moves it, a SkeletonMesh draws it.
class Skeleton {
public:
    Skeleton();

    /// Becomes another skeleton, in its set-up pose and its skin "default". None makes it empty.
    void SetData(std::shared_ptr<const SkeletonData> newData);
    /// Never none: an empty skeleton has empty data.
    const std::shared_ptr<const SkeletonData>& GetData() const { return data; }

    /// False, and nothing changes, without such a skin. The skin "default" shows where the other has nothing.
    bool SetSkin(std::string_view name);

    /// Takes back all that SetAttachment and SetColor did.
    void SetToSetupPose();

    /// What a slot shows when no animation decides it; an empty name hides it. False without such a slot or
    /// attachment; the slot, if there, is then empty.
    bool SetAttachment(std::string_view slot, std::string_view attachment);

    /// The same for a slot's colour, none without such a slot.
    bool SetColor(std::string_view slot, const Color& color);
    std::optional<Color> GetColor(std::string_view slot) const;

    /// Mirrors the figure left to right.
    void SetFlipped(bool flip);
    bool IsFlipped() const { return flipped; }

    /// Where a bone stands in the figure: for followers, and for points such as "@horn" or "@eyes".
    Affine GetBone(int bone) const;
    std::optional<Vec2> FindPosition(std::string_view bone) const;

    /// The pose without any animation.
    const SkeletonPose& GetOwnPose() const { return ownPose; }
    /// The pose that is shown, with the constraints at work.
    const SkeletonPose& GetPose() const { return shownPose; }
    /// Shows a pose of this skeleton's data: lets the constraints act and places the bones.
    void ApplyPose(const SkeletonPose& pose);

    /// True from a change to the figure's own pose until it is shown.
    bool HasChanged() const { return changed; }
    /// Another number, in all skeletons, whenever the picture may have changed.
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
    std::vector<Affine> placedBones; ///< the bones in the figure, before it is mirrored
    std::uint64_t revision = 0;
    bool flipped = false;
    bool changed = false;
};
