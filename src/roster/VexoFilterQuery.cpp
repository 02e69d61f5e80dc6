#include "roster/VexoFilterQuery.h"

#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"
#include "engine/platform/Preferences.h"
#include "models/LoginData.h"
#include "models/creatures/VexoData.h"
#include "store/GameServerAPI.h"

#include <algorithm>
#include <array>

REFLECT(VexoFilterParts) {
    FIELDS(mouth, horn, back, tail, ears, eyes);
}
REFLECT(VexoFilterQuery) {
    FIELDS(classes, clientID, ownerAddress, parts, purenessMin, purenessMax, collections, collectibleCount,
           includeDelegate);
}

std::vector<std::string> VexoFilterParts::All() const {
    std::vector<std::string> all;
    for (const auto* list : {&mouth, &horn, &back, &tail, &ears, &eyes})
        all.insert(all.end(), list->begin(), list->end());
    return all;
}

std::vector<std::string>* VexoFilterParts::Find(std::string_view partType) {
    const std::array<std::pair<std::string_view, std::vector<std::string>*>, 6> lists = {{{"mouth", &mouth},
                                                                                          {"horn", &horn},
                                                                                          {"back", &back},
                                                                                          {"tail", &tail},
                                                                                          {"ears", &ears},
                                                                                          {"eyes", &eyes}}};
    const auto found = std::ranges::find(lists, partType, [](const auto& one) { return one.first; });
    return found == lists.end() ? nullptr : found->second;
}

namespace {

/// The query of the player whose key it is; another player gets his own.
struct Known {
    std::string key;
    VexoFilterQuery query;
};
Known known;

std::string PrefsKey() {
    return GameServerAPI::Store()->GetLoginData()->userId + "_filter_params";
}

bool HasAny(const std::vector<std::string>& of, const std::vector<std::string>& wanted) {
    return std::ranges::any_of(of,
                               [&](const std::string& one) { return std::ranges::count(wanted, one) > 0; });
}

} // namespace

const VexoFilterQuery& VexoFilterQuery::Instance() {
    const std::string key = PrefsKey();
    if (known.key != key) {
        const std::string stored = Preferences::GetText(key);
        known = {key, stored.empty() ? VexoFilterQuery()
                                     : JsonRecord::Read<VexoFilterQuery>(stored).value_or(VexoFilterQuery())};
    }
    return known.query;
}

void VexoFilterQuery::Save() const {
    known = {PrefsKey(), *this};
    Preferences::SetText(known.key, JsonRecord::ToText(*this));
}

bool VexoFilterQuery::IsDefault() const {
    const VexoFilterQuery usual;
    return classes.empty() && !parts && purenessMin == usual.purenessMin &&
           purenessMax == usual.purenessMax && collections.empty() && collectibleCount == 0;
}

bool VexoFilterQuery::Matches(const VexoData& vexo) const {
    if (!classes.empty() && std::ranges::count(classes, NameOf(vexo.characterClass)) == 0) return false;
    const int pureness = vexo.GetPureness();
    if (pureness < purenessMin || pureness > purenessMax) return false;
    if (!collections.empty() && !HasAny(vexo.GetCollections2(), collections)) return false;
    if (!parts) return true;
    // Eyes and ears have no abilities to tell them by.
    VexoFilterParts withCards = *parts;
    withCards.eyes.clear();
    withCards.ears.clear();
    const std::vector<std::string> wanted = withCards.All();
    return wanted.empty() || std::ranges::any_of(vexo.GetLooks().parts, [&](const PartData& part) {
               return std::ranges::count(wanted, part.GetAbilityId()) > 0;
           });
}

Json VexoFilterQuery::ToJson() const {
    return JsonRecord::ToJson(*this);
}
