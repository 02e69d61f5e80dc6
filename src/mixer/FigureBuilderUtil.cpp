/*
 * Turns genes into a combo of part names, lets custom parts and then accessories change it, and
 * hands it to the shared builder from Mixer. Genes given as text skip these steps and go straight
 * to the builder with the accessories. Both ways return a result with an error if Mixer has no
 * builder, so Mixer::Init has to come first. The other functions only decode genes, to list
 * classes and to tag teams.
 */
#include "mixer/FigureBuilderUtil.h"

#include "engine/core/Reflect.h"
#include "engine/data/NumberText.h"
#include "mixer/Mixer.h"
#include "models/creatures/GenesDecoder.h"

#include <fmt/format.h>

namespace FigureBuilderUtil {

namespace {

/// Replaces one of the creature's own parts.
void SetPart(AdultCombo& combo, const std::string& type, const std::string& part) {
    // With the offset of 12, "beast-14" becomes "beast-02" plus an entry with the suffix ".lv2",
    // while "beast-04" is stored as it is. A name without a dash has no number and is also stored
    // unchanged.
    const std::size_t dash = part.find('-');
    const auto number = dash == part.npos ? std::nullopt : NumberText::Parse<int>(part.substr(dash + 1));
    const bool isGrown = number && *number > GenesDecoder::EvolvedPartOffset;
    if (isGrown) {
        combo[type + ".lv2"] = "1";
        combo[type] =
            fmt::format("{}-{:02}", part.substr(0, dash), *number - GenesDecoder::EvolvedPartOffset);
    } else {
        combo[type] = part;
    }
}

void AddAccessories(AdultCombo& combo, const AccessoryEquipmentsData* accessories) {
    for (const auto& [key, value] : GetAccessories(accessories)) {
        // Entries already in the combo win over accessories with the same key.
        if (!combo.Contains(key)) combo[key] = value;
    }
}

} // namespace

Vexo2dBuilderResult BuildFromGenes(const WideInt& genes, const AccessoryEquipmentsData* accessories,
                                   const CustomParts& customParts, float scale) {
    const Vexo2dBuilder* builder = Mixer::Builder();
    if (!builder) return {.error = Vexo2dBuilder::Failure};
    const VexoBodyStructure body = GenesDecoder::GetBodyStructure(genes);
    const VexoGenesStuff& stuff = builder->GetGenesStuff();
    AdultCombo combo = stuff.GetAdultCombo(body);
    for (const auto& [name, value] : customParts) {
        const auto type = ParseEnum<VexoPartType>(name);
        // Names that aren't a type of part are skipped, since they can't index the body's parts.
        if (!type) continue;
        const VexoPartGroupStructure& gene = body[*type].groups[0];
        // If the custom part equals the creature's own, as "beast-04" does for a beast gene with
        // value 4, the entry that the genes produced stays untouched.
        const bool isOwnPart = value == fmt::format("{}-{:02}", NameOf(gene.characterClass), gene.value);
        if (!isOwnPart) SetPart(combo, name, value);
    }
    AddAccessories(combo, accessories);
    // The colour depends on the genes alone; custom parts of another class don't change it.
    const int color =
        stuff.GetVexoColorVariant(body.primaryColors[0], body.bodySkin, NameOf(body.characterClass));
    return builder->BuildSpineAdultCombo(std::move(combo), color, scale);
}

Vexo2dBuilderResult BuildFromGenesText(const std::string& vexoId, std::string_view genes,
                                       const AccessoryEquipmentsData* accessories, float scale) {
    const Vexo2dBuilder* builder = Mixer::Builder();
    if (!builder) return {.error = Vexo2dBuilder::Failure};
    return builder->BuildSpineFromGene(vexoId, genes, GetAccessories(accessories), scale);
}

AdultCombo GetAccessories(const AccessoryEquipmentsData* accessories) {
    AdultCombo worn;
    if (!accessories) return worn;
    // This entry is added even if no accessories are equipped, so an empty set differs from null,
    // which gives an empty combo.
    if (!accessories->hasMysticSuit) worn["accessory-suit-off"] = "1";
    for (const std::string& name : accessories->equipments) worn[name] = "accessory";
    return worn;
}

std::vector<std::string> GetClassList(const WideInt& genes, const CustomParts& customParts) {
    const VexoBodyStructure body = GenesDecoder::GetBodyStructure(genes);
    std::vector classes{std::string(NameOf(body.characterClass))};
    for (const auto& [name, type] : TypeOf<VexoPartType>().AsEnum()->values) {
        if (const std::string* custom = customParts.Find(name)) {
            // "beast-04" yields "beast". Without a dash, find returns npos and the whole text is
            // taken.
            classes.push_back(custom->substr(0, custom->find('-')));
        } else {
            const VexoPartGroupStructure& own = body[static_cast<VexoPartType>(type)].groups[0];
            classes.emplace_back(NameOf(own.characterClass));
        }
    }
    return classes;
}

std::vector<std::string> GetTeamSeasonTags(const std::vector<WideInt>& team) {
    // Genes use these numbers for the skins of parts and bodies, and for contributions.
    constexpr int mysticPart = 1, nightmarePart = 2, japanPart = 3, xmasPart = 4, secondXmasPart = 5;
    constexpr int frostyBody = 1;
    constexpr int originContribution = 1;

    // These flags and counts run across the whole team: two creatures with one Christmas part each
    // are enough for "xmas".
    bool isMystic = false;
    bool isOrigin = false;
    bool hasXmasBody = false;
    int xmasParts = 0;
    int japanParts = 0;
    for (const WideInt& genes : team) {
        if (genes.IsZero()) continue;
        const VexoBodyStructure body = GenesDecoder::GetBodyStructure(genes);
        for (const VexoPartStructure& part : body.parts) {
            if (part.skin == mysticPart || part.skin == nightmarePart) isMystic = true;
            if (part.skin == japanPart) ++japanParts;
            if (part.skin == xmasPart || part.skin == secondXmasPart) ++xmasParts;
        }
        // Bodies count only until the first mystic part, so the order of the team matters.
        if (isMystic) continue;
        if (body.contribution == originContribution) {
            isOrigin = true;
        } else if (body.bodySkin == frostyBody) {
            hasXmasBody = true;
        }
    }
    std::vector<std::string> tags;
    if (isMystic) tags.emplace_back("mystic");
    if (isOrigin) tags.emplace_back("origin");
    if (hasXmasBody || xmasParts >= 2) tags.emplace_back("xmas");
    if (japanParts >= 3) tags.emplace_back("japan");
    return tags;
}

} // namespace FigureBuilderUtil
