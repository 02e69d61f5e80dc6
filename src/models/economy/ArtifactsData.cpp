/*
 * Builds the texts and sprite names of artifacts and finds an artifact by id. Text keys are
 * composed from the id, and partly the level, and each has a more general fallback for artifacts
 * without a text of their own. GetClassName supplies the name that goes into these fallbacks and
 * into the tooltip.
 */
#include "models/economy/ArtifactsData.h"

#include "app/constants/CharacterClass.h"
#include "app/util/StringUtil.h"
#include "config/TextKeys.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "localization/LocText.h"
#include "localization/texts/GoodsTexts.h"
#include "localization/texts/TooltipTexts.h"
#include "models/StateModel.h"

#include <fmt/format.h>

REFLECT(ArtifactItem) {
    FIELDS(id, level, amount, todayUsed, todayUseCap, upgradeAmount, lastUpgradeAmount, upgradeFee,
           rechargeable, rechargeFee);
}
REFLECT(ArtifactsData) {
    FIELDS(items, updatedAt);
}

static std::string GetClassName(const std::string& id) {
    const std::string english = StringUtil::ToTitleCase(id);
    const auto characterClass = ParseEnum<CharacterClass>(id);
    // An id that names no class is shown in title case.
    if (!characterClass) return english;
    // The key ends in the enum's number, so reordering CharacterClass would select the names of
    // other classes.
    const std::string number = std::to_string(static_cast<int>(*characterClass));
    return LocText::Get(TextKeys::Prefix::VexoClass + number, english);
}

std::string ArtifactItem::GetDisplayName() const {
    return LocText::Get("artifact.name." + id, GetClassName(id));
}

std::string ArtifactItem::GetEffectText() const {
    // The rounds double with each level: levels 1, 2 and 3 give 1, 2 and 4. Level 0 or below gives
    // 0, and the shift stops at 30 because a larger one would exceed the range of int.
    const int rounds = level > 0 ? 1 << std::min(level - 1, 30) : 0;
    return LocText::Get(fmt::format("artifact.effect.{}.{}", id, level),
                        LocText::Format("locid.battle.artifact.effect", {GetClassName(id), rounds}));
}

std::string ArtifactItem::GetDescription() const {
    const std::string key = fmt::format("artifact.desc.{}.{}", id, level);
    return LocText::Has(key) ? LocText::Get(key) : LocText::Artifact::Description();
}

std::string ArtifactItem::GetTooltipText() const {
    return Letters::Replace(LocText::Tooltip::Artifact(), "{id}", GetClassName(id));
}

std::string ArtifactItem::GetSpriteName() const {
    return fmt::format("{}_lv{}", id, level);
}

const ArtifactItem* ArtifactsData::Get(std::string_view id) const {
    // The result points into `items`, so it must not be kept across changes to that vector.
    const auto found = std::ranges::find(items, id, &ArtifactItem::id);
    return found == items.end() ? nullptr : &*found;
}

bool ArtifactsData::IsOutdated() const {
    return StateModel::IsOutdated(updatedAt, 60);
}
