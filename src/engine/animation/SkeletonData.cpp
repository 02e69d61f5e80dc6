/*
 * Finds parts of a skeleton by name or index and builds the pose that it has before an animation
 * changes it. Names are searched from front to back; the resulting indices and pointers refer to
 * the skeleton's own vectors. The setup pose lists bones, slots and constraints in the order of
 * those vectors, so one index fits both.
 */
#include "engine/animation/SkeletonData.h"

#include <numeric>

namespace {

template <class T>
int IndexOfNamed(const std::vector<T>& list, std::string_view name) {
    // If several items share a name, the first one wins.
    const auto found =
        std::find_if(list.begin(), list.end(), [&](const T& item) { return item.name == name; });
    return found == list.end() ? -1 : static_cast<int>(found - list.begin());
}

template <class T>
const T* FindNamed(const std::vector<T>& list, std::string_view name) {
    const int found = IndexOfNamed(list, name);
    return found < 0 ? nullptr : &list[found];
}

} // namespace

const SkeletonAttachment* SkeletonSkin::Find(std::size_t slot, int attachment) const {
    // A slot that shows nothing has the index -1 and ends here, before the index is used.
    if (attachment < 0 || slot >= attachments.size()) return nullptr;
    const auto& shown = attachments[slot];
    // The index is signed and the size unsigned, hence cmp_less. With two entries, index 2 gives
    // null.
    return std::cmp_less(attachment, shown.size()) ? shown[attachment].get() : nullptr;
}

int SkeletonData::FindBone(std::string_view bone) const {
    return IndexOfNamed(bones, bone);
}
int SkeletonData::FindSlot(std::string_view slot) const {
    return IndexOfNamed(slots, slot);
}

const SkeletonSkin* SkeletonData::FindSkin(std::string_view skin) const {
    return FindNamed(skins, skin);
}
const SkeletonAnimation* SkeletonData::FindAnimation(std::string_view animation) const {
    return FindNamed(animations, animation);
}

SkeletonPose SkeletonData::SetupPose() const {
    SkeletonPose pose;
    for (const BoneData& bone : bones) pose.bones.push_back(bone.setup);
    for (const SlotData& slot : slots) pose.slots.push_back(slot.setup);
    for (const IkData& constraint : ik) pose.ik.push_back(constraint.mix);
    // Slots are first drawn in the order of the data: three slots give 0, 1, 2.
    pose.drawOrder.resize(slots.size());
    std::iota(pose.drawOrder.begin(), pose.drawOrder.end(), std::uint16_t(0));
    return pose;
}

int SlotData::FindAttachment(std::string_view attachment) const {
    const auto found = std::find(attachments.begin(), attachments.end(), attachment);
    return found == attachments.end() ? -1 : static_cast<int>(found - attachments.begin());
}
