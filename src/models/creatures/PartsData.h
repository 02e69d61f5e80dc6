#pragma once

#include "models/creatures/PartData.h"

#include <string_view>
#include <vector>

/// The catalogue of all parts. It is installed with the client; if it is missing, the content's is used.
namespace PartsData {

/// Sets the content's catalogue, a JSON list of PartData. Does nothing if the client has its own catalogue,
/// or if `table` is empty or can't be read.
void Load(std::string_view table);

// Null for a part that isn't in the catalogue.
const PartData* GetById(std::string_view partId);
/// Evolved parts have abilities of their own, such as "plant-horn-14".
const PartData* GetByAbilityId(std::string_view abilityId);
/// In the catalogue's order.
const std::vector<const PartData*>& GetAll();

} // namespace PartsData
