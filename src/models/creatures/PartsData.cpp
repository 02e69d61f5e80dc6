/*
 * Keeps one catalogue of parts for the whole program, searched by part id or by ability id. It is
 * read from the client's own file at the first use, whichever function that is. Load fills it from
 * the content's table only if that file gave no parts. A catalogue with parts is never replaced,
 * so pointers from the getters stay valid.
 */
#include "models/creatures/PartsData.h"

#include "engine/core/Log.h"
#include "engine/core/Resources.h"
#include "engine/data/JsonRecord.h"
#include "models/creatures/GenesDecoder.h"

#include <unordered_map>

namespace PartsData {

namespace {

// Together with std::equal_to<>, this lets Find search with a string_view without building a
// string.
struct Hash : std::hash<std::string_view> {
    using is_transparent = void;
};
using Parts = std::unordered_map<std::string, PartData, Hash, std::equal_to<>>;

struct Catalogue {
    Parts byId;
    Parts byAbilityId;
    std::vector<const PartData*> inOrder;

    void Add(PartData part) {
        const auto [known, isNew] = byId.insert_or_assign(part.partId, part);
        // An unordered_map never moves its elements when it grows, so these pointers hold. A
        // repeated partId overwrites the part but keeps its place in the order.
        if (isNew) inOrder.push_back(&known->second);
        if (part.skin != 0) return; // cards lead to the ordinary look of their part
        byAbilityId[part.GetAbilityId()] = part;
        // The grown part has a card of its own.
        part.level = 2;
        // A part with number 2 is thus found under 2 and 14 by ability id, such as "beast-horn-02"
        // and "beast-horn-14", but only once by part id.
        part.partValue += GenesDecoder::EvolvedPartOffset;
        const std::string grown = part.GetAbilityId();
        byAbilityId[grown] = std::move(part);
    }
};

/// Reads the client's own catalogue, which lists parts by class and type.
Catalogue ReadOwn() {
    Catalogue catalogue;
    const Json classes = Json::Parse(Resources::Read("configs/parts.json").value_or(""));
    for (const auto& [className, types] : classes.Members()) {
        CharacterClass characterClass = CharacterClass::none;
        TypeOf<CharacterClass>().FromText(&characterClass, className);
        for (const auto& [type, names] : types.Members()) {
            // Numbers start again for each type and follow the order of the names, so the third is
            // 6. A name inserted before others would change their ability ids.
            int number = 0;
            for (const Json& name : names.Items()) {
                number += 2; // parts are numbered 2, 4, 6, …
                catalogue.Add({.partId = type + "-" + name.Text(),
                               .characterClass = characterClass,
                               .partValue = number,
                               .type = type,
                               .name = name.Text()});
            }
        }
    }
    return catalogue;
}

Catalogue& Current() {
    static Catalogue catalogue = ReadOwn();
    return catalogue;
}

const PartData* Find(const Parts& parts, std::string_view key) {
    const auto found = parts.find(key);
    return found == parts.end() ? nullptr : &found->second;
}

} // namespace

void Load(std::string_view table) {
    // Current() reads the client's own file first if that hasn't happened yet.
    const bool hasCatalogue = !Current().byId.empty();
    if (hasCatalogue) return;
    const auto parts = JsonRecord::Read<std::vector<PartData>>(table);
    // The catalogue stays empty after a failure, so Load can be called again.
    if (!parts || parts->empty()) return Log::Error("Can't read the content's table of parts");
    Catalogue catalogue;
    for (const PartData& part : *parts) catalogue.Add(part);
    // Must be a move: it hands over the map's elements, to which inOrder points. A copy would
    // leave those pointers on the local catalogue.
    Current() = std::move(catalogue);
}

const PartData* GetById(std::string_view partId) {
    return Find(Current().byId, partId);
}
const std::vector<const PartData*>& GetAll() {
    return Current().inOrder;
}
const PartData* GetByAbilityId(std::string_view abilityId) {
    return Find(Current().byAbilityId, abilityId);
}

} // namespace PartsData
