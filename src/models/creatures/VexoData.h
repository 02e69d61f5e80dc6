#pragma once

#include "models/creatures/PartData.h"
#include "models/creatures/VexoBodyStructure.h"

#include <memory>
#include <string>
#include <vector>

/// A creature's body and parts, decoded from its genes.
struct VexoLooks {
    VexoBodyStructure body;
    /// The parts that are in the catalogue, in the order of VexoPartType.
    std::vector<PartData> parts;
};

/// A creature's genes, with the class, parts and stats that result from them.
struct VexoData {
    int id = 0;
    std::string genes;
    CharacterClass characterClass = CharacterClass::none;
    /// Indices into GameConstants::VexoPartIds; -1 for an unknown part.
    std::vector<int> partIds;
    int hp = 0;
    int speed = 0;
    int skill = 0;
    int morale = 0;

    static VexoData FromGenes(const std::string& genes, int id = 0);
    static VexoLooks ParseGenes(std::string_view genes);

    int GetTotalPart() const { return static_cast<int>(partIds.size()); }
    /// Returns -1 if `index` is out of range.
    int GetPartIdAt(int index) const {
        return index >= 0 && index < GetTotalPart() ? partIds[static_cast<std::size_t>(index)] : -1;
    }

    /// Decoded from the genes when first needed.
    const VexoLooks& GetLooks() const;
    /// The number of parts that belong to its most frequent class.
    int GetPureness() const;
    /// "Frosty", "Wavy", or empty.
    std::string GetBodySkin() const;
    /// The names of the collections to which it and its parts belong, for filters.
    std::vector<std::string> GetCollections() const;
    /// The same names in the form that servers use.
    std::vector<std::string> GetCollectionTags() const;

private:
    mutable std::shared_ptr<const VexoLooks> looks;
};
