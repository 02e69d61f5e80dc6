/*
 * Decodes a gene string into a creature's body, catalogue parts, class and stats. FromGenes does
 * this at once and keeps the result in `looks`. A VexoData filled in another way, such as from its
 * reflected fields, has no looks yet, so GetLooks decodes them on first use; pureness, body skin
 * and collections all go through it. Nothing here resets `looks`, so `genes` has to stay unchanged
 * once they have been decoded.
 */
#include "models/creatures/VexoData.h"

#include "app/constants/GameConstants.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "models/creatures/GenesDecoder.h"
#include "models/creatures/PartsData.h"

#include <algorithm>
#include <span>

REFLECT(VexoData) {
    FIELDS(id, genes, partIds, hp, speed, skill, morale);
    FIELD(characterClass).Key("class");
}

VexoData VexoData::FromGenes(const std::string& genes, int id) {
    VexoData vexo;
    vexo.id = id;
    vexo.genes = genes;
    vexo.looks = std::make_shared<VexoLooks>(ParseGenes(genes));
    const VexoBodyStructure& body = vexo.looks->body;
    vexo.characterClass = body.characterClass;
    // Follows the parts found, so a position in partIds isn't a VexoPartType when a part is
    // missing from the catalogue.
    for (const PartData& part : vexo.looks->parts)
        vexo.partIds.push_back(GameConstants::IndexOfPart(part.partId));
    // The stats come from the classes in the genes, so a part that isn't in the catalogue doesn't
    // change them.
    const auto stats = GenesDecoder::GetBaseStats(GenesDecoder::GetClasses(body));
    vexo.hp = stats.hp;
    vexo.speed = stats.speed;
    vexo.skill = stats.skill;
    vexo.morale = stats.morale;
    return vexo;
}

/// Returns null if none of the part's genes is in the catalogue.
static const PartData* FindKnownPart(const VexoPartStructure& part, VexoPartType type) {
    const bool isEvolved = part.stage == 1;
    // The first gene determines the part. If that part isn't in the catalogue, the hidden genes are tried.
    for (const auto& [characterClass, value] : part.groups) {
        // The stage belongs to the part as a whole, so the hidden genes of an evolved part are
        // shifted by the offset too.
        const int number = isEvolved ? value + GenesDecoder::EvolvedPartOffset : value;
        const std::string abilityId = GenesDecoder::GetAbilityId(characterClass, NameOf(type), number);
        if (const PartData* known = PartsData::GetByAbilityId(abilityId)) return known;
    }
    return nullptr;
}

VexoLooks VexoData::ParseGenes(std::string_view genes) {
    VexoLooks looks;
    looks.body = GenesDecoder::GetBodyStructure(GenesDecoder::ParseGenes(genes));
    looks.parts.reserve(looks.body.parts.size());
    for (std::size_t type = 0; type < looks.body.parts.size(); ++type) {
        const VexoPartStructure& part = looks.body.parts[type];
        const PartData* known = FindKnownPart(part, static_cast<VexoPartType>(type));
        // An unknown part leaves no gap: if only the ears are unknown, five parts remain and the
        // horn moves to index 2.
        if (!known) continue;
        looks.parts.push_back(*known);
        // The skin goes into the copy just added, because the catalogue's entry serves every
        // creature with this part.
        looks.parts.back().skin = part.skin;
    }
    return looks;
}

const VexoLooks& VexoData::GetLooks() const {
    // A const method fills this cache without a lock, so the first call for an object must not run
    // on two threads at once. Copies made afterwards share the decoded looks.
    if (!looks) looks = std::make_shared<VexoLooks>(ParseGenes(genes));
    return *looks;
}

int VexoData::GetPureness() const {
    const auto& parts = GetLooks().parts;
    std::ptrdiff_t most = 0;
    // Counts for each part how many parts share its class, and keeps the highest count: classes A,
    // A, B, A, C, B give 3. Without parts the result is 0.
    for (const PartData& part : parts)
        most = std::max(most, std::ranges::count(parts, part.characterClass, &PartData::characterClass));
    return static_cast<int>(most);
}

std::string VexoData::GetBodySkin() const {
    const int skin = GetLooks().body.bodySkin;
    return skin == 1 ? "Frosty" : skin == 2 ? "Wavy" : "";
}

/// Lists the names of the creature's collections: its contribution selects one of `contributions` (0 means
/// none), and the skins of its parts and body have their own. `write` converts the names of the parts' skins.
static std::vector<std::string> Collect(const VexoData& vexo, std::span<const char* const> contributions,
                                        std::string (*write)(std::string_view)) {
    const int contribution = vexo.GetLooks().body.contribution;
    std::vector<std::string> names;
    // Contributions count from 1: with three names, 2 selects the one at index 1, while 0, 4 or a
    // negative number adds nothing.
    if (contribution > 0 && contribution <= std::ssize(contributions))
        names.push_back(contributions[contribution - 1]);
    for (const PartData& part : vexo.GetLooks().parts) {
        // A name is added for each part with a skin, so two parts with the same skin list it
        // twice.
        if (!part.GetSkinName().empty()) names.push_back(write(part.GetSkinName()));
    }
    if (std::string skin = vexo.GetBodySkin(); !skin.empty()) names.push_back(std::move(skin));
    return names;
}

std::vector<std::string> VexoData::GetCollections() const {
    // Must keep the same order as the list in GetCollectionTags, since the same contribution
    // number indexes both.
    constexpr const char* contributions[] = {"Origin", "Meo", "Meo II"};
    return Collect(*this, contributions, [](std::string_view name) { return std::string(name); });
}

std::vector<std::string> VexoData::GetCollectionTags() const {
    constexpr const char* contributions[] = {"origin", "meo", "meo_2"};
    return Collect(*this, contributions, &Letters::Lower);
}
