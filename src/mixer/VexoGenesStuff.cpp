/*
 * Translates genes into sample names and colour variants by searching three tables loaded from
 * JSON. GetAdultCombo looks up the body and then each part, while GetVexoColorVariant finds a row
 * of colours whose index GetVexoColorPartShift accepts. OverridePartSample works the other way
 * round: it finds the part that lists a given sample and picks a sibling from it. The searches
 * take the first match, so the order of the rows matters, and a wildcard row hides later ones that
 * it also covers.
 */
#include "mixer/VexoGenesStuff.h"

#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"
#include "engine/data/Letters.h"

#include <algorithm>
#include <charconv>

REFLECT(VexoBodySample) {
    FIELDS(skin, bodyValue, mysticValue, bodyName);
}
REFLECT(VexoPartSample) {
    // `class` is a keyword in C++, so the field needs another name than its key in the JSON.
    FIELD(className).Key("class");
    FIELDS(partType, partValue, skins, skinsLv2);
}
REFLECT(VexoSkinColor) {
    FIELD(className).Key("class");
    FIELD(colorValue).Key("color_value");
    FIELDS(skin, partColorShift);
}
REFLECT(VexoGenesStuff) {
    FIELDS(colors, bodies, parts);
}

namespace {

// Only a negative `wanted`, the value from the table, is a wildcard: (-1, 4) matches, (4, -1)
// doesn't.
bool Matches(int wanted, int value) {
    return wanted < 0 || wanted == value;
}

/// The sample for a skin, or the first one if there is none.
std::string ChooseSample(const std::vector<std::string>& samples, int skin) {
    // An empty entry counts as missing: for {"a", ""}, skin 1 gives "a". The comparison with the
    // size is only reached for skins from 0 up.
    const bool hasOwn = skin >= 0 && std::cmp_less(skin, samples.size()) && !samples[skin].empty();
    if (hasOwn) return samples[skin];
    return samples.empty() ? "" : samples[0];
}

} // namespace

bool VexoGenesStuff::Load(std::string_view json) {
    const Json file = Json::Parse(json);
    // The version is checked first, so a table of another version leaves this object untouched.
    return file["version"] == 3 && JsonRecord::Fill(*this, file["items"]);
}

AdultCombo VexoGenesStuff::GetAdultCombo(const VexoBodyStructure& body) const {
    // One part with skin 1 is enough, but a body with a skin of its own doesn't count as mystic.
    const bool isMystic =
        body.bodySkin == 0 && std::ranges::any_of(body.parts, [](auto& part) { return part.skin == 1; });
    AdultCombo combo{{"body", GetBodySample(body.body[0], body.bodySkin, isMystic)},
                     {"body-class", std::string(NameOf(body.characterClass))}};
    for (const auto& [name, type] : TypeOf<VexoPartType>().AsEnum()->values)
        combo[name] = GetPartSample(static_cast<VexoPartType>(type), body[static_cast<VexoPartType>(type)]);
    combo["ear"] = std::string(combo.At("ears")); // copied, because adding an entry may move the others
    return combo;
}

std::string VexoGenesStuff::GetBodySample(int bodyValue, int bodySkin, bool isMystic) const {
    // The skin must be equal, without a wildcard. `isMystic` is compared as 0 or 1. If no row
    // matches, the first body in the table stands in.
    const auto row = std::ranges::find_if(bodies, [&](const VexoBodySample& body) {
        return body.skin == bodySkin && Matches(body.mysticValue, isMystic) &&
               Matches(body.bodyValue, bodyValue);
    });
    if (row != bodies.end()) return row->bodyName;
    return bodies.empty() ? "" : bodies[0].bodyName;
}

std::string VexoGenesStuff::GetPartSample(VexoPartType type, const VexoPartStructure& part) const {
    // Only the first gene group decides the look. Type, class and value must all match; otherwise
    // the part has no sample.
    const VexoPartGroupStructure& gene = part.groups[0];
    const auto row = std::ranges::find_if(parts, [&](const VexoPartSample& known) {
        return known.partValue == gene.value && known.partType == NameOf(type) &&
               known.className == NameOf(gene.characterClass);
    });
    if (row == parts.end()) return {};
    const bool isEvolved = part.stage == 1;
    return ChooseSample(isEvolved ? row->skinsLv2 : row->skins, part.skin);
}

// The index of the row is the result, so reordering `colors` would change the colours of
// creatures. Without a match it is 0, the first row.
int VexoGenesStuff::GetVexoColorVariant(int primaryValue, int bodySkin, std::string_view bodyClass) const {
    const auto row = std::ranges::find_if(colors, [&](const VexoSkinColor& color) {
        return color.skin == bodySkin && Matches(color.colorValue, primaryValue) &&
               (color.className == "any" || Letters::EqualIgnoringCase(color.className, bodyClass));
    });
    return row == colors.end() ? 0 : static_cast<int>(row - colors.begin());
}

int VexoGenesStuff::GetVexoColorPartShift(int variant) const {
    if (variant < 0 || std::cmp_greater_equal(variant, colors.size())) return 0;
    const std::string& digits = colors[variant].partColorShift;
    int shift = 0;
    // Reads the digits in base 2, so "0101" gives 5 and the last digit ends up in the lowest bit.
    // If there are no digits, `shift` stays 0.
    std::from_chars(digits.data(), digits.data() + digits.size(), shift, 2);
    return shift;
}

std::string VexoGenesStuff::OverridePartSample(std::string_view partType, const std::string& sampleName,
                                               int stage, int skin, bool fallbackDefault) const {
    if (stage < 0 && skin < 0) return sampleName;
    for (const VexoPartSample& part : parts) {
        if (part.partType != partType) continue;
        const auto level1 = std::ranges::find(part.skins, sampleName);
        const auto level2 = std::ranges::find(part.skinsLv2, sampleName);
        const bool isLevel1 = level1 != part.skins.end();
        // The first part of this type that lists the sample, in either stage, decides the result.
        if (!isLevel1 && level2 == part.skinsLv2.end()) continue;
        // A negative stage or skin keeps that of the sample.
        const bool wantsLevel1 = stage < 0 ? isLevel1 : stage == 0;
        const auto& samples = wantsLevel1 ? part.skins : part.skinsLv2;
        const auto ownSkin = isLevel1 ? level1 - part.skins.begin() : level2 - part.skinsLv2.begin();
        const auto index = skin < 0 ? ownSkin : skin;
        // For example, skins[0] with stage 1 and skin -1 gives skinsLv2[0]; with skin 2 it gives
        // skinsLv2[2], if that exists and isn't empty.
        if (std::cmp_less(index, samples.size()) && !samples[index].empty()) return samples[index];
        constexpr int ordinarySkin = 0;
        return fallbackDefault ? ChooseSample(samples, ordinarySkin) : "";
    }
    // No part of this type lists the sample, so it is kept.
    return sampleName;
}
