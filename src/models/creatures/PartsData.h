#pragma once

#include "models/creatures/PartData.h"

#include <string_view>
#include <vector>

/// The catalogue of all parts: at first the client's own, later the one that the content brings.
namespace PartsData {

/// Takes a list of PartData as JSON. One that can't be read, or is empty, changes nothing.
void Load(std::string_view table);

// None for a part that the catalogue lacks. Valid until the next Load.
const PartData* GetById(std::string_view partId);
/// Grown parts have an ability of their own, "plant-horn-14".
const PartData* GetByAbilityId(std::string_view abilityId);
/// In the catalogue's order.
const std::vector<const PartData*>& GetAll();

} // namespace PartsData
