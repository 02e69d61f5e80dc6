#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Json.h"
#include "models/ResponseData.h"
#include "models/creatures/VexoData.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

/// The accessories that a creature wears.
struct AccessoryEquipmentsData {
    bool hasMysticSuit = false;
    std::vector<std::string> equipments;

    bool operator==(const AccessoryEquipmentsData&) const = default;
    /// From what the query service tells of a creature.
    static AccessoryEquipmentsData FromJData(const Json& creature);
};

/// The genes and accessories of all creatures met so far.
class GenesData : public ResponseData {
public:
    // From answers of the query service; none when they can't be read. Creatures that it doesn't know are
    // left out.
    static std::shared_ptr<GenesData> FromGraphQLCustomVexos(const Json& answer);
    static std::shared_ptr<GenesData> FromGraphQLSingleVexo(const Json& answer);

    std::string_view GetName() const override { return "GenesData"; }

    // By creature
    OrderedMap<int, std::string> vexos;
    OrderedMap<int, AccessoryEquipmentsData> equipmentInstances;

    /// Empty while they aren't known.
    std::string GetVexoGenes(int id) const;
    /// None while they aren't known.
    const AccessoryEquipmentsData* GetVexoEquipments(int id) const { return equipmentInstances.Find(id); }
    // The same for ids that travel as texts.
    std::string GetVexoGenes(const std::string& id) const;
    const AccessoryEquipmentsData* GetVexoEquipments(const std::string& id) const;

    /// None while its genes aren't known.
    std::optional<VexoData> GetVexoData(int id) const;

    /// Adds the creatures that only the older value has.
    void MergeOld(const GenesData& old);

private:
    void AddCreature(const Json& creature);
};
