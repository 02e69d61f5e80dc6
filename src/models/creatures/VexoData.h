#pragma once

#include "models/creatures/PartData.h"
#include "models/creatures/VexoBodyStructure.h"

#include <memory>
#include <string>
#include <vector>

/// What genes make of a creature.
struct VexoLooks {
    VexoBodyStructure body;
    /// Those that the catalogue knows, in the order of VexoPartType.
    std::vector<PartData> parts;
};

/// A creature as its genes make it.
struct VexoData {
    int id = 0;
    std::string genes;
    CharacterClass characterClass = CharacterClass::none;
    /// The numbers of its parts; -1 for one that the client doesn't know.
    std::vector<int> partIds;
    int hp = 0;
    int speed = 0;
    int skill = 0;
    int morale = 0;

    static VexoData FromGenes(const std::string& genes, int id = 0);
    static VexoLooks ParseGenes(std::string_view genes);

    int GetTotalPart() const { return static_cast<int>(partIds.size()); }
    /// -1 when there is none.
    int GetPartIdAt(int index) const {
        return index >= 0 && index < GetTotalPart() ? partIds[static_cast<std::size_t>(index)] : -1;
    }

    /// Read from the genes when it is first asked for.
    const VexoLooks& GetLooks() const;
    /// The largest number of parts of one class.
    int GetPureness() const;
    /// "Frosty", "Wavy", or empty.
    std::string GetBodySkin() const;
    /// The names of all that is rare about it, for filters.
    std::vector<std::string> GetCollections() const;
    /// The same as servers write them.
    std::vector<std::string> GetCollections2() const;

private:
    mutable std::shared_ptr<const VexoLooks> looks;
};
