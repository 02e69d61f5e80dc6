#pragma once

#include "engine/data/WideInt.h"
#include "mixer/Vexo2dBuilder.h"
#include "models/creatures/GenesData.h"

/// Creatures as a player shows them: with the parts of his cards in place of their own, and with what they
/// wear.
namespace FigureBuilderUtil {

/// By the type of the part: "horn": "beast-04". From 13 on a number means the grown part of 12 less.
using CustomParts = OrderedMap<std::string, std::string>;

// Without accessories a creature is shown as its genes make it.
Vexo2dBuilderResult BuildFromGenes(const WideInt& genes, const AccessoryEquipmentsData* accessories,
                                   const CustomParts& customParts, float scale);
/// From hexadecimal digits.
Vexo2dBuilderResult BuildFromGenesText(const std::string& vexoId, std::string_view genes,
                                       const AccessoryEquipmentsData* accessories, float scale);

/// What a creature wears, as Vexo2dBuilder takes it.
AdultCombo GetAccessories(const AccessoryEquipmentsData* accessories);

/// The class of the body, then that of each part.
std::vector<std::string> GetClassList(const WideInt& genes, const CustomParts& customParts);

/// What is rare about a team: "mystic", "origin", "xmas" and "japan", in this order.
std::vector<std::string> GetTeamSeasonTags(const std::vector<WideInt>& team);

} // namespace FigureBuilderUtil
