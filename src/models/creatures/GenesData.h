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
    /// Reads the query service's description of a creature.
    static AccessoryEquipmentsData FromJData(const Json& creature);
};

/// The genes and accessories of all creatures loaded so far.
class GenesData : public ResponseData {
public:
    // Read responses of the query service. Creatures that it doesn't know are left out. Null if the response
    // can't be read.
    static std::shared_ptr<GenesData> FromGraphQLCustomVexos(const Json& answer);
    static std::shared_ptr<GenesData> FromGraphQLSingleVexo(const Json& answer);

    std::string_view GetName() const override { return "GenesData"; }

    // By creature id
    OrderedMap<int, std::string> vexos;
    OrderedMap<int, AccessoryEquipmentsData> equipmentInstances;

    /// Empty if they aren't known.
    std::string GetVexoGenes(int id) const;
    /// Null if they aren't known.
    const AccessoryEquipmentsData* GetVexoEquipments(int id) const { return equipmentInstances.Find(id); }
    // The same for ids that are strings
    std::string GetVexoGenes(const std::string& id) const;
    const AccessoryEquipmentsData* GetVexoEquipments(const std::string& id) const;

    /// Empty if its genes aren't known.
    std::optional<VexoData> GetVexoData(int id) const;

    /// Adds the creatures that only `old` has.
    void MergeOld(const GenesData& old);

private:
    void AddCreature(const Json& creature);
};
