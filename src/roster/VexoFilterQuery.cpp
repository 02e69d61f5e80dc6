/*
 * Keeps the player's Vexo filter in the preferences as JSON and checks Vexos against it. Instance
 * and Save share one cached filter, marked with its preference key, so the preferences are read
 * only when the key differs. In Matches, all criteria must hold, while the entries within one list
 * are alternatives.
 */
#include "roster/VexoFilterQuery.h"

#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"
#include "engine/platform/Preferences.h"
#include "models/LoginData.h"
#include "models/creatures/VexoData.h"
#include "store/GameServerAPI.h"

#include <algorithm>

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

// The pointer leads into this object, so callers can add to the list, but mustn't keep it longer
// than the object.
std::vector<std::string>* VexoFilterParts::Find(std::string_view partType) {
    if (partType == "mouth") return &mouth;
    if (partType == "horn") return &horn;
    if (partType == "back") return &back;
    if (partType == "tail") return &tail;
    if (partType == "ears") return &ears;
    if (partType == "eyes") return &eyes;
    return nullptr;
}

namespace {

/// The filter of the current player. `key` includes the player's ID, so another player gets their own.
struct CachedQuery {
    std::string key;
    VexoFilterQuery query;
};
CachedQuery cached;

std::string PrefsKey() {
    return GameServerAPI::Store()->GetLoginData()->userId + "_filter_params";
}

bool ContainsAny(const std::vector<std::string>& items, const std::vector<std::string>& wanted) {
    const auto isWanted = [&](const std::string& item) { return std::ranges::count(wanted, item) > 0; };
    return std::ranges::any_of(items, isWanted);
}

} // namespace

// The reference leads to the cache. A later Save, or a call after another player has logged in,
// changes its content.
const VexoFilterQuery& VexoFilterQuery::Instance() {
    const std::string key = PrefsKey();
    // The key is never empty, thanks to its suffix, so the first call always loads.
    if (cached.key != key) {
        // Resets the filter first, so a player without a stored one doesn't inherit the previous
        // player's. Text that can't be read also results in the defaults.
        cached = {.key = key, .query = VexoFilterQuery()};
        const std::string stored = Preferences::GetText(key);
        if (!stored.empty())
            cached.query = JsonRecord::Read<VexoFilterQuery>(stored).value_or(VexoFilterQuery());
    }
    return cached.query;
}

void VexoFilterQuery::Save() const {
    cached = {.key = PrefsKey(), .query = *this};
    Preferences::SetText(cached.key, JsonRecord::ToText(*this));
}

bool VexoFilterQuery::IsDefault() const {
    const VexoFilterQuery defaults;
    // Owner and delegate settings don't count. `parts` must be unset; an existing but empty value
    // isn't a default.
    return classes.empty() && !parts && purenessMin == defaults.purenessMin &&
           purenessMax == defaults.purenessMax && collections.empty() && collectibleCount == 0;
}

bool VexoFilterQuery::Matches(const VexoData& vexo) const {
    if (!classes.empty() && std::ranges::count(classes, NameOf(vexo.characterClass)) == 0) return false;
    const int pureness = vexo.GetPureness();
    // Both limits are inclusive: 3 to 5 accepts 3, 4 and 5.
    if (pureness < purenessMin || pureness > purenessMax) return false;
    if (!collections.empty() && !ContainsAny(vexo.GetCollectionTags(), collections)) return false;
    if (!parts) return true;
    // Eyes and ears have no abilities, so they can't be compared.
    VexoFilterParts withCards = *parts;
    withCards.eyes.clear();
    withCards.ears.clear();
    const std::vector<std::string> wanted = withCards.All();
    const auto isWanted = [&](const PartData& part) {
        return std::ranges::count(wanted, part.GetAbilityId()) > 0;
    };
    // One matching part is enough. If only eyes or ears were chosen, `wanted` is empty and the
    // parts exclude nothing.
    return wanted.empty() || std::ranges::any_of(vexo.GetLooks().parts, isWanted);
}

Json VexoFilterQuery::ToJson() const {
    return JsonRecord::ToJson(*this);
}
