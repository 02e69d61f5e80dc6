/*
 * Lists the values of a skeleton's enums and the fields of its records for reflection. The entries
 * are the members' own names, so renaming a member means changing it here too.
 */
#include "engine/animation/SampleSkeletonData.h"

#include "engine/core/Reflect.h"

REFLECT(BoneInheritance) {
    VALUES(Normal, OnlyTranslation, NoRotationOrReflection, NoScale, NoScaleOrReflection);
}
REFLECT(SkeletonBlend) {
    VALUES(Normal, Additive, Multiply, Screen);
}
REFLECT(AttachmentType) {
    VALUES(Region, Mesh, Clipping);
}

REFLECT(SampleBoneData) {
    FIELDS(name, parent, length, x, y, rotation, scaleX, scaleY, transform);
}
REFLECT(SampleSlotData) {
    FIELDS(name, bone, color, attachment, blendMode);
}
REFLECT(SampleIkData) {
    FIELDS(name, bones, target, order, mix, bendPositive);
}
REFLECT(SampleSkinAttachmentData) {
    FIELDS(type, path, x, y, rotation, width, height, uvs, triangles, vertices, end, vertexCount);
}
REFLECT(SampleSkinData) {
    FIELDS(name, attachments);
}
// Has no fields, but is the value type of the map `events` below.
REFLECT(SampleEventData) {}
REFLECT(SampleSkeletonData) {
    FIELDS(name, bones, slots, skins, ik, events, animations, keyAnimations);
}
