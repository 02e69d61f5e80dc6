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
    /// Rules about names that depend on nothing say nothing.
    void Add(const SortingRules& rules) {
        for (const auto& [name, others] : rules) {
            for (const std::string& other : others) {
                if (!names[name].earlier.empty() && !names[other].earlier.empty())
                    names[name].earlier.push_back(other);
            }
        }
    }

    void Visit(std::string_view name) {
        Name& visited = names[name];
        if (std::exchange(visited.isSorted, true)) return;
        for (const std::string_view other : visited.earlier) Visit(other);
        sorted.push_back(name);
    }
    const std::vector<std::string_view>& GetSorted() const { return sorted; }

private:
    struct Name {
        std::vector<std::string_view> earlier;
        bool isSorted = false;
    };
    std::unordered_map<std::string_view, Name> names;
    std::vector<std::string_view> sorted;
};

/// The place of a name in a list; -1 without one.
template <class Entry>
int FindNumber(const std::vector<Entry>& entries, std::string_view name) {
    const auto found = std::ranges::find(entries, name, &Entry::name);
    return found == entries.end() ? -1 : static_cast<int>(found - entries.begin());
}

/// A body also has the bones and slots of parts that a creature lacks, for their places.
template <class Entry>
const Entry* FindOwn(const Parts& parts, List<Entry> list, std::string_view name) {
    for (const std::string_view owned : {name, name.substr(1)}) {
        const SampleSkeletonData* sample = parts[GetKind(owned)].sample;
        if (!sample) continue;
        if (const int number = FindNumber(sample->*list, name); number >= 0) return &(sample->*list)[number];
    }
    return nullptr;
}

/// All entries that the parts have together, in their order.
template <class Entry>
std::vector<const Entry*> MixEntries(const Parts& parts, List<Entry> list, const SortingRules& rules = {}) {
    NameOrder order;
    for (std::size_t kind = 0; kind < parts.size(); ++kind) {
        if (!parts[kind].sample) continue;
        const auto& entries = parts[kind].sample->*list;
        for (std::size_t i = 1; i < entries.size(); ++i) {
            const std::string& name = entries[i].name;
            if (GetKind(name) == kind || name.starts_with("body") || name.starts_with("shadow"))
                order.Depend(name, entries[0].name);
        }
    }
    order.Add(rules);
    for (const MixedPart& part : parts) {
        if (!part.sample) continue;
        const auto& entries = part.sample->*list;
        std::for_each(entries.rbegin(), entries.rend(), [&](const Entry& entry) { order.Visit(entry.name); });
    }

    std::vector<const Entry*> mixed;
    for (const std::string_view name : order.GetSorted()) {
        if (const Entry* entry = FindOwn(parts, list, name)) mixed.push_back(entry);
    }
    return mixed;
}

/// Parts may hang on bones of the body that come later by their names: these parts' bones go to the end.
std::vector<SampleBoneData> CorrectBones(const std::vector<const SampleBoneData*>& bones) {
    std::vector<SampleBoneData> corrected;
    corrected.reserve(bones.size());
    std::vector<const SampleBoneData*> others;
    for (const SampleBoneData* bone : bones) {
        if (bone->parent.empty() || FindNumber(corrected, bone->parent) >= 0) {
            corrected.push_back(*bone);
        } else {
            others.push_back(bone);
        }
    }
    for (const SampleBoneData* bone : others) corrected.push_back(*bone);
    return corrected;
}

using Attachments = std::shared_ptr<const SampleSkinData::Attachments>;

/// What a sample shows in a slot; none when that is nothing.
Attachments FindAttachments(const SampleSkeletonData* sample, const std::string& slot) {
    if (!sample) return nullptr;
    const auto skin = std::ranges::find(sample->skins, "default", &SampleSkinData::name);
    const Attachments* found = skin == sample->skins.end() ? nullptr : skin->attachments.Find(slot);
    return found ? *found : nullptr;
}

/// Whether bones pull at the points of an attachment.
bool HasBones(const SampleSkinAttachmentData& attachment) {
    return attachment.type == AttachmentType::Mesh && attachment.uvs.size() < attachment.vertices.size();
}

/// The points of a mesh call their sample's bones by number. `numbers` are those of the mixed skeleton.
void Rehang(std::vector<float>& vertices, const std::vector<int>& numbers) {
    for (std::size_t at = 0; at < vertices.size();) {
        for (auto bones = static_cast<int>(vertices[at++]); bones > 0 && at < vertices.size(); --bones) {
            const auto bone = static_cast<std::size_t>(vertices[at]);
            vertices[at] = static_cast<float>(bone < numbers.size() ? numbers[bone] : -1);
            at += 4;
        }
    }
}

SampleSkinData MixSkin(const Parts& parts, const SampleSkeletonData& mixed) {
    SampleSkinData skin{"default", {}};
    for (const SampleSlotData& slot : mixed.slots) {
        const SampleSkeletonData* source = parts[GetKind(slot.name)].sample;
        Attachments attachments = FindAttachments(source, slot.name);
        if (!attachments) attachments = FindAttachments(source = parts[0].sample, slot.name);
        if (!attachments) continue;
        if (std::ranges::any_of(*attachments, [](const auto& entry) { return HasBones(entry.second); })) {
            std::vector<int> numbers;
            for (const SampleBoneData& bone : source->bones)
                numbers.push_back(FindNumber(mixed.bones, bone.name));
            const auto copy = std::make_shared<SampleSkinData::Attachments>(*attachments);
            for (auto& [name, attachment] : *copy)
                if (HasBones(attachment)) Rehang(attachment.vertices, numbers);
            attachments = copy;
        }
        skin.attachments[slot.name] = std::move(attachments);
    }
    return skin;
}

} // namespace

std::size_t GetKind(std::string_view name) {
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
        const MixedPart& part = parts[GetKind(slot.name)];
        slot.color.r = static_cast<float>(part.colorVariant) / 255;
        slot.color.g = static_cast<float>(part.colorShift) / 255;
        slot.color.b = 1;
    }
    for (const SampleIkData* ik : MixEntries(parts, &SampleSkeletonData::ik)) mixed.ik.push_back(*ik);
    mixed.skins.push_back(MixSkin(parts, mixed));
    return mixed;
}

} // namespace SplatSkeletonMixer
