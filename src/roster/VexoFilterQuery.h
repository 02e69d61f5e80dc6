#pragma once

#include "engine/data/Json.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct VexoData;

/// The abilities that a search asks for, by the kind of part that has them.
struct VexoFilterParts {
    std::vector<std::string> mouth, horn, back, tail, ears, eyes;

    std::vector<std::string> All() const;
    /// The list of a part's type, such as "horn"; none for a word that is none.
    std::vector<std::string>* Find(std::string_view partType);
};

/// Which Vexos the player wants to see. It is kept for each player, sent with each question for Vexos, and
/// can test one that is here already.
struct VexoFilterQuery {
    std::vector<std::string> classes; ///< Any when empty, as with all lists here.
    // Whose they are; filled in by whoever asks the server.
    std::optional<std::string> clientID;
    std::optional<std::string> ownerAddress;
    std::optional<VexoFilterParts> parts;
    int purenessMin = 1;
    int purenessMax = 6;
    std::vector<std::string> collections;
    int collectibleCount = 0; ///< Of mystic parts.
    bool includeDelegate = false;

    /// The player's own, as he saved it last.
    static const VexoFilterQuery& Instance();
    /// Takes its place, and is kept.
    void Save() const;

    /// It lets everything through.
    bool IsDefault() const;
    bool Matches(const VexoData& vexo) const;
    /// As servers read it, with nothing left out.
    Json ToJson() const;
};
