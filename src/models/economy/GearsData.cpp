/*
 * Derives a gear's sprite name and texts from its type and level, which are the only fields these
 * methods use. The lookup keys go from specific to general: the title and description try the
 * exact type and level and pass a broader text as the second argument.
 */
#include "models/economy/GearsData.h"

#include "app/util/StringUtil.h"
#include "engine/core/Reflect.h"
#include "localization/LocText.h"
#include "localization/texts/GoodsTexts.h"
#include "models/StateModel.h"

#include <fmt/format.h>

#include <tuple>

REFLECT(GearRecord) {
    FIELDS(id, type, level, bonus);
}
REFLECT(GearsData, PagedResponse) {
    FIELDS(items, updatedAt);
}
REFLECT(GearReply) {
    FIELDS(userGear, success);
}

std::string GearRecord::GetSpriteName() const {
    return fmt::format("{}_{}", type, level);
}

std::string GearRecord::GetName() const {
    return LocText::Get("gear.name." + type, StringUtil::ToTitleCase(type));
}

std::string GearRecord::GetTitle() const {
    return LocText::Get(fmt::format("tooltip.gear.{}.{}", type, level),
                        LocText::Format("tooltip.gear", {GetName(), level}));
}

std::string GearRecord::GetDescription() const {
    return LocText::Get(fmt::format("gear.desc.{}.{}", type, level), LocText::Gear::Description());
}

bool GearRecord::CompareByTypeAndLevel(const GearRecord& a, const GearRecord& b) {
    // The level only decides between equal types, so "hp" at level 3 comes before "speed" at level
    // 1.
    return std::tie(a.type, a.level) < std::tie(b.type, b.level);
}

bool GearsData::IsOutdated() const {
    return StateModel::IsOutdated(updatedAt, 60);
}
