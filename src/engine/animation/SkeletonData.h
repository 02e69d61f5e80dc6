#pragma once

#include "engine/animation/SampleSkeletonData.h"
#include "engine/animation/SkeletonPose.h"

#include <string_view>

struct BoneData {
    std::string name;
    int parent = -1; ///< always less than the bone's own index
    float length = 0;
    BonePose setup;
    BoneInheritance transform = BoneInheritance::Normal;
};

struct SlotData {
    std::string name;
    int bone = 0;
    SkeletonBlend blend = SkeletonBlend::Normal;
    SlotPose setup;
    std::vector<std::string> attachments; ///< names of all attachments that it can show

    /// Returns the index of the name, or -1.
    int FindAttachment(std::string_view attachment) const;
};

/// Bones that reach for a target bone: a single one points at it, two bend like an arm.
struct IkData {
    std::string name;
    std::vector<int> bones;
    int target = 0;
    float mix = 1;
    bool bendPositive = true;
    std::vector<int> affectedBones; ///< the first bone and its descendants, parents first
};

/// A picture divided into triangles, or a clipping outline.
struct SkeletonAttachment {
    struct Influence {
        int bone = 0;
        Vec2 point; ///< relative to that bone
        float weight = 1;
    };

    std::vector<Influence> influences;          ///< influences of all points, in order
    std::vector<std::uint16_t> influenceCounts; ///< per point; if empty, each has one, in the slot's bone
    std::vector<Vec2> uvs;                      ///< texture coordinates on the page, y down
    std::vector<std::uint16_t> triangles;       ///< three point indices each
    int page = -1;                              ///< -1 for a clipping outline
    int clipEnd = -1; ///< the last slot that an outline clips; -1 for all later ones

    bool IsClipping() const { return page < 0; }
    std::size_t PointCount() const {
        return influenceCounts.empty() ? influences.size() : influenceCounts.size();
    }
};

struct SkeletonSkin {
    std::string name;
    /// By slot, then by the attachment's index in SlotData::attachments. The inner lists may be
    /// shorter than that list.
    std::vector<std::vector<std::unique_ptr<const SkeletonAttachment>>> attachments;

    const SkeletonAttachment* Find(std::size_t slot, int attachment) const;
};

/// An animation adapted to one skeleton.
struct SkeletonAnimation {
    struct BoneTrack {
        int bone = 0;
        std::shared_ptr<const SampleAnimationBoneData> keys;
    };
    struct SlotTrack {
        int slot = 0;
        std::shared_ptr<const SampleAnimationSlotData> keys;
        std::vector<int> attachments; ///< index of the attachment in each key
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
    std::vector<SampleAnimationEventData> events; ///< sorted by time
};

/// A skeleton ready to be animated, shared by all figures that look alike. SkeletonBuilder has checked every
/// index in it, so no other code has to.
struct SkeletonData {
    std::string name;
    float scale = 1; ///< the factor by which the drawing's lengths were multiplied
    std::vector<BoneData> bones;
    std::vector<SlotData> slots;
    std::vector<IkData> ik; ///< in the order in which they are solved
    std::vector<SkeletonSkin> skins;
    std::vector<SkeletonAnimation> animations;
    std::vector<std::string> pages; ///< names of the textures, as in the atlas

    /// Return the index of the name, or -1.
    int FindBone(std::string_view bone) const;
    int FindSlot(std::string_view slot) const;

    const SkeletonSkin* FindSkin(std::string_view skin) const;
    const SkeletonAnimation* FindAnimation(std::string_view animation) const;

    SkeletonPose SetupPose() const;
};
