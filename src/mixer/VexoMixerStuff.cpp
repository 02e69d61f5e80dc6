#include "mixer/VexoMixerStuff.h"

#include "engine/animation/SkeletonReader.h"
#include "engine/core/Reflect.h"

#include <algorithm>
#include <set>
#include <stdexcept>

REFLECT(MixerSamples) {
    FIELDS(version, items, sortingRules, accessoryAnims);
}
REFLECT(MixerAnimations::Header) {
    FIELDS(name, defaultKey);
}
REFLECT(MixerAnimations::Items) {
    FIELDS(header, animations);
}
REFLECT(MixerAnimations) {
    FIELDS(version, items);
}

namespace {

using SplatSkeletonMixer::Parts;
using Animation = std::shared_ptr<const SampleAnimationData>;

/// The combo's value for a key; empty if there is none.
std::string Get(const AdultCombo& combo, const std::string& key) {
    const std::string* value = combo.Find(key);
    return value ? *value : "";
}

template <class Entry>
bool Has(const std::vector<Entry>& entries, const std::string& name) {
    return std::ranges::find(entries, name, &Entry::name) != entries.end();
}

/// Shows each accessory in `combo` in its slot.
void PutOnAccessories(SampleSkeletonData& mixed, const AdultCombo& combo) {
    for (const char* slot : {"body-air", "body-cheek", "body-ground", "body-hip", "body-neck"}) {
        const std::string name = Get(combo, slot);
        auto* attachments = name.empty() ? nullptr : mixed.skins[0].attachments.Find(slot);
        if (!attachments) continue;
        const SampleSkinData::Attachments& available = **attachments;
        const auto* picture = available.Find(name);
        if (!picture) picture = available.Find(name + "_00"); // the first of several numbered pictures
        if (!picture) continue;
        const auto changed = std::make_shared<SampleSkinData::Attachments>(available);
        (*changed)[slot] = *picture;
        *attachments = changed;
    }
}

/// A mystic body comes with the signs and digits of every class, hundreds of kilobytes. Keeps only those of
/// the creature's own class.
void KeepOwnMarks(SampleSkeletonData& mixed, const AdultCombo& combo) {
    const std::string ending = "-" + Get(combo, "body-class");
    const std::string mirroredEnding = ending + "-flipx";
    for (auto& [slot, marks] : mixed.skins[0].attachments) {
        if (!slot.starts_with("body-id-") && slot != "body-class") continue;
        const auto kept = std::make_shared<SampleSkinData::Attachments>();
        for (const auto& [name, mark] : *marks)
            if (name.ends_with(ending) || name.ends_with(mirroredEnding)) (*kept)[name] = mark;
        marks = kept;
    }
}

/// The animations of the parts for one movement of the creature, by kind. Null for parts that stand still.
using Movements = std::array<Animation, std::tuple_size_v<Parts>>;

/// Adds the timelines of all bones or of all slots, each from the part that it belongs to.
template <class Entry, class Keys>
void MixTimelines(const std::vector<Entry>& entries, const Movements& movements,
                  SampleAnimationData::Shared<Keys> SampleAnimationData::*timelines,
                  SampleAnimationData& mixed) {
    for (const Entry& entry : entries) {
        const Animation& movement = movements[SplatSkeletonMixer::GetKindIndex(entry.name)];
        const auto* keys = movement ? ((*movement).*timelines).Find(entry.name) : nullptr;
        if (keys) (mixed.*timelines)[entry.name] = *keys;
    }
}

/// Converts the draw order of the body's animation to the mixed skeleton.
std::vector<SampleAnimationDrawOrderData> MixDrawOrder(const std::vector<SampleAnimationDrawOrderData>& keys,
                                                       const std::vector<SampleSlotData>& slots) {
    const auto find = [&](const std::string& name) {
        return std::ranges::find(slots, name, &SampleSlotData::name) - slots.begin();
    };
    const auto body = find("body");
    std::vector<SampleAnimationDrawOrderData> mixed;
    for (const SampleAnimationDrawOrderData& key : keys) {
        auto& copy = mixed.emplace_back(SampleAnimationDrawOrderData{key.time, {}});
        for (const auto& change : key.offsets) {
            // The mixed skeleton may have other slots than the sample, so the original offset can't be used.
            // Instead, slots behind the body move to the body's position, and all other changes are dropped.
            const auto place = find(change.slot);
            const bool isBehindBody = place < body && body < std::ssize(slots);
            if (isBehindBody) copy.offsets.push_back({change.slot, static_cast<int>(body - place)});
        }
    }
    return mixed;
}

Animation MixAnimation(const Movements& movements, const SampleSkeletonData& skeleton) {
    auto mixed = std::make_shared<SampleAnimationData>();
    MixTimelines(skeleton.bones, movements, &SampleAnimationData::bones, *mixed);
    MixTimelines(skeleton.slots, movements, &SampleAnimationData::slots, *mixed);
    if (movements[0]) mixed->drawOrder = MixDrawOrder(movements[0]->drawOrder, skeleton.slots);
    return mixed;
}

} // namespace

bool VexoMixerStuff::Load(std::string_view samplesJson, std::string_view animationsJson) {
    samples = {};
    movements = {};
    const auto& rules = SkeletonReader::Rules();
    const bool hasSamples = JsonRecord::Fill(samples, samplesJson, rules) && samples.version == 1;
    if (!hasSamples) return false;
    const bool hasMovements = JsonRecord::Fill(movements, animationsJson, rules) && movements.version == 1;
    if (!hasMovements) return false;
    std::set<std::string> bones;
    std::set<std::string> slots;
    for (const auto& [key, animation] : movements.items.animations) {
        if (!animation) continue; // "null": nothing moves
        for (const auto& [bone, keys] : animation->bones) bones.insert(bone);
        for (const auto& [slot, keys] : animation->slots) slots.insert(slot);
    }
    movedBones.assign(bones.begin(), bones.end());
    movedSlots.assign(slots.begin(), slots.end());
    return true;
}

SampleSkeletonData VexoMixerStuff::GenerateAssetLite(const AdultCombo& combo, int colorVariant,
                                                     int colorShift) const {
    Parts parts;
    for (std::size_t kind = 0; kind < parts.size(); ++kind) {
        const std::string name = Get(combo, std::string(SplatSkeletonMixer::Kinds[kind]));
        // Each kind has one bit. That of the last kind is the lowest.
        const bool hasSecondColors = (colorShift >> (parts.size() - 1 - kind)) & 1;
        const std::uint8_t firstColor = hasSecondColors ? 2 : 0; // a row of the palette has two pairs
        parts[kind] = {.sample = samples.items.Find(name),
                       .colorVariant = static_cast<std::uint8_t>(colorVariant),
                       .colorShift = firstColor};
        if (!name.empty() && !parts[kind].sample) throw std::invalid_argument("there is no sample " + name);
    }
    SampleSkeletonData mixed = SplatSkeletonMixer::Mix(parts, samples.sortingRules);
    PutOnAccessories(mixed, combo);
    KeepOwnMarks(mixed, combo);

    MixAnimations(parts, mixed);
    AnimateAccessories(combo, mixed);
    return mixed;
}

void VexoMixerStuff::MixAnimations(const Parts& parts, SampleSkeletonData& mixed) const {
    // If the creature has all bones and slots that can move, most animations can be used unchanged.
    const bool hasAllMovedParts =
        std::ranges::all_of(movedBones, [&](const std::string& name) { return Has(mixed.bones, name); }) &&
        std::ranges::all_of(movedSlots, [&](const std::string& name) { return Has(mixed.slots, name); });
    for (const auto& [name, defaultKey] : movements.items.header) {
        const Animation defaultAnimation = FindAnimation(defaultKey);
        Movements found;
        found.fill(defaultAnimation);
        bool isDefault = true;
        for (std::size_t kind = 0; kind < parts.size(); ++kind) {
            const auto* sample = parts[kind].sample;
            const std::string* key = sample ? sample->keyAnimations.Find(name) : nullptr;
            if (!key) continue;
            found[kind] = FindAnimation(*key);
            isDefault = false;
        }
        if (isDefault && defaultKey.empty()) continue; // this creature doesn't have the animation
        // MixAnimation drops the events and converts the draw order, so an animation with either is mixed.
        const bool isUnchanged = isDefault && hasAllMovedParts && defaultAnimation &&
                                 defaultAnimation->drawOrder.empty() && defaultAnimation->events.empty();
        mixed.animations[name] = isUnchanged ? defaultAnimation : MixAnimation(found, mixed);
    }
}

void VexoMixerStuff::AnimateAccessories(const AdultCombo& combo, SampleSkeletonData& mixed) const {
    for (const auto& [slot, accessories] : samples.accessoryAnims) {
        const auto* keys = accessories.Find(Get(combo, slot));
        if (!keys) continue;
        for (auto& [name, animation] : mixed.animations) {
            if (!name.starts_with("action/idle/")) continue;
            const auto copy = std::make_shared<SampleAnimationData>(*animation);
            copy->slots[slot] = *keys;
            animation = copy;
        }
    }
}

std::shared_ptr<const SampleAnimationData> VexoMixerStuff::FindAnimation(const std::string& key) const {
    const Animation* found = movements.items.animations.Find(key);
    return found ? *found : nullptr;
}
