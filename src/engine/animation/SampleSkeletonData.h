#pragma once

#include "engine/animation/SampleAnimationData.h"

/// A skeleton as its artist made it: unchecked records that refer to one another by name. Parts of several
/// skeletons can be combined into a new one. SkeletonBuilder turns the records into a skeleton that can be
/// animated. Lengths are in the drawing's own units, angles in degrees, and y points up.

/// What a bone inherits from its parent besides the position.
enum class BoneInheritance { Normal, OnlyTranslation, NoRotationOrReflection, NoScale, NoScaleOrReflection };

enum class SkeletonBlend { Normal, Additive, Multiply, Screen };

enum class AttachmentType {
    Region,   ///< a picture
    Mesh,     ///< a picture on points that can move separately
    Clipping, ///< an outline to which later slots are clipped
};

struct SampleBoneData {
    std::string name;
    std::string parent; ///< empty for a root; parents come before their children
    float length = 0;
    float x = 0;
    float y = 0;
    float rotation = 0;
    float scaleX = 1;
    float scaleY = 1;
    BoneInheritance transform = BoneInheritance::Normal;
};

struct SampleSlotData {
    std::string name;
    std::string bone;
    Color color;
    std::string attachment;
    SkeletonBlend blendMode = SkeletonBlend::Normal;
};

struct SampleIkData {
    std::string name;
    std::vector<std::string> bones; ///< one, or a parent and its child
    std::string target;
    int order = 0;
    float mix = 1;
    bool bendPositive = true; ///< the second bone turns counter-clockwise from the first
};

struct SampleSkinAttachmentData {
    AttachmentType type = AttachmentType::Region;
    std::string path; ///< the picture's name in the atlas; empty if the attachment has the same
    float x = 0;
    float y = 0;
    float rotation = 0;
    float width = 0; ///< 0 for the picture's own size
    float height = 0;
    std::vector<float> uvs;     ///< for meshes: pairs, from the untrimmed picture's upper left corner
    std::vector<int> triangles; ///< for meshes: three point indices per triangle
    /// Two numbers per point: x and y in the slot's bone. If points follow several bones, this lists for
    /// each point: the number of bones, then for each bone its index, the point's x and y in that bone,
    /// and its weight.
    std::vector<float> vertices;
    std::string end;     ///< the last slot that a clipping outline affects; empty for all later ones
    int vertexCount = 0; ///< number of points of a clipping outline
};

struct SampleSkinData {
    /// The attachments that a slot can show, by name. Like animations, they are shared and never change.
    using Attachments = OrderedMap<std::string, SampleSkinAttachmentData>;

    std::string name;
    OrderedMap<std::string, std::shared_ptr<const Attachments>> attachments; ///< by slot name
};

/// An event that animations can raise. It has no data besides its name, the
/// key in SampleSkeletonData::events.
struct SampleEventData {};

struct SampleSkeletonData {
    std::string name;
    std::vector<SampleBoneData> bones;
    std::vector<SampleSlotData> slots; ///< from back to front
    std::vector<SampleSkinData> skins; ///< the one called "default" supplies what the others lack
    std::vector<SampleIkData> ik;
    OrderedMap<std::string, SampleEventData> events;
    SampleAnimationData::Shared<SampleAnimationData> animations;
    /// Animations that several skeletons share are stored in a library. This maps their names in this
    /// skeleton to their keys in the library.
    OrderedMap<std::string, std::string> keyAnimations;
};
