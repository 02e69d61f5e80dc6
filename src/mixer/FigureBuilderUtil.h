#pragma once

#include "engine/data/WideInt.h"
#include "mixer/Vexo2dBuilder.h"
#include "models/creatures/GenesData.h"

/// Builds creatures with the accessories that they wear. The parts of chosen cards can replace
/// the creatures' own.
namespace FigureBuilderUtil {

/// By type of part, for instance "horn": "beast-04". Numbers above 12 stand for evolved parts: 14 is the
/// evolved part 02.
using CustomParts = OrderedMap<std::string, std::string>;

// If `accessories` is null, the creature looks as its genes define it.
Vexo2dBuilderResult BuildFromGenes(const WideInt& genes, const AccessoryEquipmentsData* accessories,
                                   const CustomParts& customParts, float scale);
/// `genes` are hexadecimal digits.
Vexo2dBuilderResult BuildFromGenesText(const std::string& vexoId, std::string_view genes,
                                       const AccessoryEquipmentsData* accessories, float scale);

/// The accessories as entries of a combo, such as "air1": "accessory". Vexo2dBuilder returns these unchanged
/// in `adultCombo`, and Vexo2dSkeletonGraphic then shows them.
AdultCombo GetAccessories(const AccessoryEquipmentsData* accessories);

/// The class of the body, followed by those of the parts.
std::vector<std::string> GetClassList(const WideInt& genes, const CustomParts& customParts);

/// The rare kinds of creatures in a team, in this order: "mystic", "origin", "xmas", "japan".
std::vector<std::string> GetTeamSeasonTags(const std::vector<WideInt>& team);

} // namespace FigureBuilderUtil
