/*
 * Reads the ids of parts from a JSON file and translates between an id and its index. The lookups
 * share one list, which VexoPartIds loads on first use and which doesn't change afterwards.
 */
#include "app/constants/GameConstants.h"

#include "engine/core/Log.h"
#include "engine/core/Resources.h"
#include "engine/data/Json.h"

#include <algorithm>

namespace GameConstants {

// Flattens the catalogue from class to type to name. The order in the file decides each index, so
// inserting or moving an entry shifts the indices of those after it.
static std::vector<std::string> ReadPartIds() {
    std::vector<std::string> ids;
    const Json classes = Json::Parse(Resources::Read("configs/parts.json").value_or(""));
    for (const auto& [className, types] : classes.Members()) {
        for (const auto& [type, names] : types.Members()) {
            // The name "thistle" under the type "horn" becomes "horn-thistle". The class isn't
            // part of the id.
            for (const Json& name : names.Items()) ids.push_back(type + "-" + name.Text());
        }
    }
    if (ids.empty()) {
        Log::Error("Can't read the catalogue of parts, configs/parts.json");
        ids.emplace_back(); // GetPartName needs at least one
    }
    return ids;
}

const std::vector<std::string>& VexoPartIds() {
    // Initialised by the first call only, so a failed read also stays in effect until the client
    // quits.
    static const std::vector<std::string> ids = ReadPartIds();
    return ids;
}

const std::string& GetPartName(int index) {
    const auto& ids = VexoPartIds();
    return index >= 0 && index < std::ssize(ids) ? ids[static_cast<std::size_t>(index)] : ids.front();
}

int IndexOfPart(std::string_view partId) {
    const auto& ids = VexoPartIds();
    const auto found = std::ranges::find(ids, partId);
    return found == ids.end() ? -1 : static_cast<int>(found - ids.begin());
}

} // namespace GameConstants
