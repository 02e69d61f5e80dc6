#include "models/economy/ArtifactsData.h"

#include "app/util/StringUtil.h"
#include "engine/core/Reflect.h"
#include "localization/LocText.h"
#include "models/StateModel.h"

#include <fmt/format.h>

REFLECT(ArtifactItem) {
    FIELDS(id, level, amount, todayUsed, todayUseCap, upgradeAmount, lastUpgradeAmount, upgradeFee,
           rechargeable, rechargeFee);
}
REFLECT(ArtifactsData) {
    FIELDS(items, updatedAt);
}

std::string ArtifactItem::GetDisplayName() const {
    return LocText::Get("artifact.name." + id, StringUtil::ToTitleCase(id));
}

std::string ArtifactItem::GetEffectText() const {
    const int turns = level > 0 ? 1 << std::min(level - 1, 30) : 0;
    return LocText::Get(fmt::format("artifact.effect.{}.{}", id, level),
                        fmt::format("Convert Vexo for {} turn(s)", turns));
}

std::string ArtifactItem::GetDescription() const {
    return LocText::Get(
        fmt::format("artifact.desc.{}.{}", id, level),
        fmt::format("Change one Vexo's class into {}. Artifact can be used in casting card phase.",
                    StringUtil::ToTitleCase(id)));
}

std::string ArtifactItem::GetTooltipText() const {
    std::string text = LocText::Tooltip::Artifact();
    const std::string_view mark = "{id}";
    if (const std::size_t at = text.find(mark); at != text.npos)
        text.replace(at, mark.size(), StringUtil::ToTitleCase(id));
    return text;
}

std::string ArtifactItem::GetSpriteName() const {
    return fmt::format("{}_lv{}", id, level);
}

const ArtifactItem* ArtifactsData::Get(std::string_view id) const {
    const auto found = std::ranges::find(items, id, &ArtifactItem::id);
    return found == items.end() ? nullptr : &*found;
}

bool ArtifactsData::IsOutdated() const {
    return StateModel::IsOutdated(updatedAt, 60);
}
