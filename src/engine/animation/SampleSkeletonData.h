#pragma once

#include "engine/animation/SampleAnimationData.h"

/// A skeleton as it was drawn: records that call one another by name and that nobody has checked yet. They
/// can be taken apart and put together anew; SkeletonBuilder makes a skeleton of them that moves. Lengths are
/// in the drawing's own units, angles in degrees, y points up.

/// What a bone takes from its parent besides its place.
enum class BoneInheritance { Normal, OnlyTranslation, NoRotationOrReflection, NoScale, NoScaleOrReflection };

enum class SkeletonBlend { Normal, Additive, Multiply, Screen };

enum class AttachmentType {
    Region,   ///< a picture
    Mesh,     ///< a picture on points that move by themselves
    Clipping, ///< an outline that later slots are cut along
};

struct SampleBoneData {
    std::string name;
    std::string parent; ///< empty for a root; a parent stands before its children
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
    std::string path; ///< the atlas region, when it isn't called like the attachment
    float x = 0;
    float y = 0;
    float rotation = 0;
    float width = 0; ///< 0 for the picture's own
    float height = 0;
    std::vector<float> uvs;     ///< of a mesh: pairs, from the untrimmed picture's upper left corner
    std::vector<int> triangles; ///< of a mesh: numbers of its points
    /// Points in the slot's bone: x, y. Or points that hang on several bones: how many, then for each the
    /// bone's number, x and y in that bone, and its weight.
    std::vector<float> vertices;
    std::string end;     ///< the last slot that a clipping outline cuts; empty for all that follow
    int vertexCount = 0; ///< points of a clipping outline
};

struct SampleSkinData {
    /// What a slot can show, by name. Like animations it is shared and never changes.
    using Attachments = OrderedMap<std::string, SampleSkinAttachmentData>;

    std::string name;
    OrderedMap<std::string, std::shared_ptr<const Attachments>> attachments; ///< by slot
};

/// Something that animations tell the game. There is nothing to it but its name.
struct SampleEventData {};

struct SampleSkeletonData {
    std::string name;
    std::vector<SampleBoneData> bones;
    std::vector<SampleSlotData> slots; ///< in the order of drawing, from back to front
    std::vector<SampleSkinData> skins; ///< the one called "default" fills the gaps of the others
    std::vector<SampleIkData> ik;
    OrderedMap<std::string, SampleEventData> events;
    SampleAnimationData::Shared<SampleAnimationData> animations;
    /// Animations kept elsewhere for several skeletons to share: the name here, and the key there.
    OrderedMap<std::string, std::string> keyAnimations;
};
