#include "mixer/SplatSkeletonMixer.h"

#include <algorithm>
#include <stdexcept>
#include <string_view>
#include <unordered_map>
#include <utility>

namespace SplatSkeletonMixer {

namespace {

template <class Entry>
using List = std::vector<Entry> SampleSkeletonData::*;

/// Sorts names so that each comes after those that it depends on.
class NameOrder {
public:
    void Depend(std::string_view name, std::string_view on) {
        auto& earlier = names[name].earlier;
        if (std::ranges::find(earlier, on) == earlier.end()) earlier.push_back(on);
    }
    /// Adds the rules for names that already depend on others. This leaves out each part's first entry, and
    /// names that belong to parts which the creature doesn't have.
    void Add(const SortingRules& rules) {
        for (const auto& [name, others] : rules) {
            for (const std::string& other : others) {
                const bool haveDependencies = !names[name].earlier.empty() && !names[other].earlier.empty();
                if (haveDependencies) names[name].earlier.push_back(other);
            }
        }
    }

    void Sort(std::string_view name) {
        Name& entry = names[name];
        if (entry.isSorted) return;
        entry.isSorted = true;
        for (const std::string_view other : entry.earlier) Sort(other);
        sorted.push_back(name);
    }
    const std::vector<std::string_view>& GetSorted() const { return sorted; }

private:
    struct Name {
        std::vector<std::string_view> earlier; ///< the names that must come before this one
        bool isSorted = false;
    };
    std::unordered_map<std::string_view, Name> names;
    std::vector<std::string_view> sorted;
};

/// The index of the entry with this name; -1 if there is none.
template <class Entry>
int FindIndex(const std::vector<Entry>& entries, std::string_view name) {
    const auto found = std::ranges::find(entries, name, &Entry::name);
    return found == entries.end() ? -1 : static_cast<int>(found - entries.begin());
}

/// Finds an entry in the part whose kind its name begins with, or else in a substitute.
template <class Entry>
const Entry* FindEntry(const Parts& parts, List<Entry> list, std::string_view name) {
    // GetKindIndex returns the body for all names that don't begin with a kind, such as "@horn" and "orn".
    // So "horn" is taken from the horn or else from the body, which has a placeholder for creatures without
    // one, and "@horn" from the body or else from the horn.
    const SampleSkeletonData* owner = parts[GetKindIndex(name)].sample;
    const SampleSkeletonData* substitute = parts[GetKindIndex(name.substr(1))].sample;
    for (const SampleSkeletonData* sample : {owner, substitute}) {
        if (!sample) continue;
        const int index = FindIndex(sample->*list, name);
        if (index >= 0) return &(sample->*list)[index];
    }
    return nullptr;
}

/// The names of all the parts' entries, merged into one sorted list.
template <class Entry>
std::vector<std::string_view> SortNames(const Parts& parts, List<Entry> list, const SortingRules& rules) {
    NameOrder order;
    for (std::size_t kind = 0; kind < parts.size(); ++kind) {
        if (!parts[kind].sample) continue;
        const auto& entries = parts[kind].sample->*list;
        for (std::size_t i = 1; i < entries.size(); ++i) {
            const std::string& name = entries[i].name;
            const bool isOwn = GetKindIndex(name) == kind;
            // Each part's first entry comes before its others, even those that it shares with the body.
            if (isOwn || name.starts_with("body") || name.starts_with("shadow"))
                order.Depend(name, entries[0].name);
        }
    }
    order.Add(rules);
    // After its first entry, a sample lists its slots from front to back. They are drawn from back to front,
    // so add the entries in reverse. Sort adds the names that an entry depends on before it.
    for (const MixedPart& part : parts) {
        if (!part.sample) continue;
        const auto& entries = part.sample->*list;
        std::for_each(entries.rbegin(), entries.rend(), [&](const Entry& entry) { order.Sort(entry.name); });
    }
    return order.GetSorted();
}

template <class Entry>
std::vector<const Entry*> MixEntries(const Parts& parts, List<Entry> list, const SortingRules& rules = {}) {
    std::vector<const Entry*> mixed;
    for (const std::string_view name : SortNames(parts, list, rules)) {
        if (const Entry* entry = FindEntry(parts, list, name)) mixed.push_back(entry);
    }
    return mixed;
}

std::vector<SampleBoneData> CorrectBones(const std::vector<const SampleBoneData*>& bones) {
    std::vector<SampleBoneData> corrected;
    corrected.reserve(bones.size());
    // A bone of a part may come before its parent, a bone of the body. Such bones are moved to the end.
    std::vector<const SampleBoneData*> others;
    for (const SampleBoneData* bone : bones) {
        if (bone->parent.empty() || FindIndex(corrected, bone->parent) >= 0) {
            corrected.push_back(*bone);
        } else {
            others.push_back(bone);
        }
    }
    for (const SampleBoneData* bone : others) corrected.push_back(*bone);
    return corrected;
}

using Attachments = std::shared_ptr<const SampleSkinData::Attachments>;

/// The attachments that a sample has for a slot; null if there are none.
Attachments FindAttachments(const SampleSkeletonData* sample, const std::string& slot) {
    if (!sample) return nullptr;
    const auto skin = std::ranges::find(sample->skins, "default", &SampleSkinData::name);
    const Attachments* found = skin == sample->skins.end() ? nullptr : skin->attachments.Find(slot);
    return found ? *found : nullptr;
}

/// Whether bones move the attachment's vertices.
bool HasBones(const SampleSkinAttachmentData& attachment) {
    return attachment.type == AttachmentType::Mesh && attachment.uvs.size() < attachment.vertices.size();
}

/// Vertices refer to bones by their index in the sample. Replaces each index with that of the same bone in
/// the mixed skeleton, which `numbers` contains.
void RenumberBones(std::vector<float>& vertices, const std::vector<int>& numbers) {
    // Each vertex consists of the number of its bones, and then four values for each bone.
    std::size_t at = 0;
    while (at < vertices.size()) {
        auto bonesLeft = static_cast<int>(vertices[at]);
        ++at;
        for (; bonesLeft > 0 && at < vertices.size(); --bonesLeft) {
            const auto bone = static_cast<std::size_t>(vertices[at]);
            vertices[at] = static_cast<float>(bone < numbers.size() ? numbers[bone] : -1);
            at += 4; // the bone's number, x, y and weight
        }
    }
}

/// The sample's attachments, with the bone numbers of the mixed skeleton.
Attachments RenumberBones(const Attachments& attachments, const SampleSkeletonData& sample,
                          const SampleSkeletonData& mixed) {
    const auto hasBones = [](const auto& entry) { return HasBones(entry.second); };
    if (std::ranges::none_of(*attachments, hasBones)) return attachments;
    std::vector<int> numbers;
    for (const SampleBoneData& bone : sample.bones) numbers.push_back(FindIndex(mixed.bones, bone.name));
    const auto copy = std::make_shared<SampleSkinData::Attachments>(*attachments);
    for (auto& [name, attachment] : *copy) {
        if (HasBones(attachment)) RenumberBones(attachment.vertices, numbers);
    }
    return copy;
}

SampleSkinData MixSkin(const Parts& parts, const SampleSkeletonData& mixed) {
    SampleSkinData skin{"default", {}};
    for (const SampleSlotData& slot : mixed.slots) {
        const SampleSkeletonData* source = parts[GetKindIndex(slot.name)].sample;
        Attachments attachments = FindAttachments(source, slot.name);
        if (!attachments) {
            source = parts[0].sample; // the body
            attachments = FindAttachments(source, slot.name);
        }
        if (attachments) skin.attachments[slot.name] = RenumberBones(attachments, *source, mixed);
    }
    return skin;
}

} // namespace

std::size_t GetKindIndex(std::string_view name) {
    const auto kind =
        std::ranges::find_if(Kinds, [&](std::string_view prefix) { return name.starts_with(prefix); });
    return kind == Kinds.end() ? 0 : static_cast<std::size_t>(kind - Kinds.begin());
}

SampleSkeletonData Mix(const Parts& parts, const SortingRules& rules) {
    if (!parts[0].sample) throw std::invalid_argument("a creature needs a body");
    SampleSkeletonData mixed;
    mixed.bones = CorrectBones(MixEntries(parts, &SampleSkeletonData::bones, rules));
    const auto slots = MixEntries(parts, &SampleSkeletonData::slots, rules);
    mixed.slots.reserve(slots.size());
    for (const SampleSlotData* from : slots) {
        SampleSlotData& slot = mixed.slots.emplace_back(*from);
        const MixedPart& part = parts[GetKindIndex(slot.name)];
        // This isn't a tint, but selects the part's colours from the palette.
        slot.color.r = static_cast<float>(part.colorVariant) / 255;
        slot.color.g = static_cast<float>(part.colorShift) / 255;
        slot.color.b = 1;
    }
    for (const SampleIkData* ik : MixEntries(parts, &SampleSkeletonData::ik)) mixed.ik.push_back(*ik);
    mixed.skins.push_back(MixSkin(parts, mixed));
    return mixed;
}

} // namespace SplatSkeletonMixer
