#pragma once

#include "models/creatures/PartData.h"

#include <string_view>
#include <vector>

/// The catalogue of all parts: the client's own, or the content's where the client comes without one.
namespace PartsData {

/// Offers the content's, a list of PartData as JSON. One that can't be read, or is empty, changes nothing.
void Load(std::string_view table);

// None for a part that the catalogue lacks.
const PartData* GetById(std::string_view partId);
/// Grown parts have an ability of their own, "plant-horn-14".
const PartData* GetByAbilityId(std::string_view abilityId);
/// In the catalogue's order.
const std::vector<const PartData*>& GetAll();

} // namespace PartsData
