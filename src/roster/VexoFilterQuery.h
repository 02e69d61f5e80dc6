#pragma once

#include "engine/data/Json.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct VexoData;

/// The abilities to search for, grouped by type of part.
struct VexoFilterParts {
    std::vector<std::string> mouth, horn, back, tail, ears, eyes;

    std::vector<std::string> All() const;
    /// Returns the list for a type of part, such as "horn", or null if there's no such type.
    std::vector<std::string>* Find(std::string_view partType);
};

/// The player's filter for Vexos. It is stored per player and sent with requests for Vexos, and can also
/// check a Vexo locally.
struct VexoFilterQuery {
    std::vector<std::string> classes; ///< empty lists match everything
    // The owner; set before the query is sent
    std::optional<std::string> clientID;
    std::optional<std::string> ownerAddress;
    std::optional<VexoFilterParts> parts;
    int purenessMin = 1;
    int purenessMax = 6;
    std::vector<std::string> collections;
    int collectibleCount = 0; ///< number of mystic parts; 0 for any
    bool includeDelegate = false;

    /// Returns the filter that the current player has saved last.
    static const VexoFilterQuery& Instance();
    /// Stores this as the current player's filter.
    void Save() const;

    /// Whether it matches every Vexo.
    bool IsDefault() const;
    bool Matches(const VexoData& vexo) const;
    /// The format for servers, which includes default values.
    Json ToJson() const;
};
