#pragma once

#include "engine/animation/SampleSkeletonData.h"
#include "engine/animation/SkeletonPose.h"

#include <string_view>

struct BoneData {
    std::string name;
    int parent = -1; ///< always a smaller number than the bone's own
    float length = 0;
    BonePose setup;
    BoneInheritance transform = BoneInheritance::Normal;
};

struct SlotData {
    std::string name;
    int bone = 0;
    SkeletonBlend blend = SkeletonBlend::Normal;
    SlotPose setup;
    std::vector<std::string> attachments; ///< every name that any skin or animation shows here

    /// The number of a name, -1 without one.
    int FindAttachment(std::string_view attachment) const;
};

/// Bones that reach for another one: a single bone points at it, two bend like an arm.
struct IkData {
    std::string name;
    std::vector<int> bones;
    int target = 0;
    float mix = 1;
    bool bendPositive = true;
    std::vector<int> affectedBones; ///< the first bone and all that hang on it, parents first
};

/// A picture cut into triangles, or a clipping outline.
struct SkeletonAttachment {
    struct Influence {
        int bone = 0;
        Vec2 point; ///< in that bone
        float weight = 1;
    };

    std::vector<Influence> influences; ///< of all points, one after the other
    std::vector<std::uint16_t>
        influenceCounts;                  ///< how many each point has; empty for one, the slot's own bone
    std::vector<Vec2> uvs;                ///< on the page, y down
    std::vector<std::uint16_t> triangles; ///< three points each
    int page = -1;                        ///< -1 for a clipping outline
    int clipEnd = -1;                     ///< the last slot that an outline cuts

    bool IsClipping() const { return page < 0; }
    std::size_t PointCount() const {
        return influenceCounts.empty() ? influences.size() : influenceCounts.size();
    }
};

struct SkeletonSkin {
    std::string name;
    /// By slot and by the number of the name in SlotData::attachments; lists may be too short.
    std::vector<std::vector<std::unique_ptr<const SkeletonAttachment>>> attachments;

    const SkeletonAttachment* Find(std::size_t slot, int attachment) const;
};

/// An animation fitted to one skeleton.
struct SkeletonAnimation {
    struct BoneTrack {
        int bone = 0;
        std::shared_ptr<const SampleAnimationBoneData> keys;
    };
    struct SlotTrack {
        int slot = 0;
        std::shared_ptr<const SampleAnimationSlotData> keys;
        std::vector<int> attachments; ///< the numbers of the names in the keys
    };
    struct IkTrack {
        int constraint = 0;
        std::shared_ptr<const Timeline<float>> keys;
    };
    struct DrawOrderKey {
        float time = 0;
        std::vector<std::uint16_t> drawOrder;
    };

    std::string name;
    float duration = 0;
    std::vector<BoneTrack> bones;
    std::vector<SlotTrack> slots;
    std::vector<IkTrack> ik;
    std::vector<DrawOrderKey> drawOrder;
    std::vector<SampleAnimationEventData> events; ///< by time
};

/// A skeleton ready to move, shared by all figures that look alike. SkeletonBuilder makes it and has checked
/// every number in it, so nobody has to check again.
struct SkeletonData {
    std::string name;
    float scale = 1; ///< what the drawing's lengths were multiplied by
    std::vector<BoneData> bones;
    std::vector<SlotData> slots;
    std::vector<IkData> ik; ///< in the order of solving
    std::vector<SkeletonSkin> skins;
    std::vector<SkeletonAnimation> animations;
    std::vector<std::string> pages; ///< textures by the names that the atlas gives them

    /// Numbers by name, -1 without one.
    int FindBone(std::string_view bone) const;
    int FindSlot(std::string_view slot) const;

    const SkeletonSkin* FindSkin(std::string_view skin) const;
    const SkeletonAnimation* FindAnimation(std::string_view animation) const;

    SkeletonPose SetupPose() const;
};
