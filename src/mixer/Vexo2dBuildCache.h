#pragma once

#include "engine/data/WideInt.h"
#include "mixer/Vexo2dBuilder.h"
#include "models/creatures/GenesData.h"

/// Figures for canvases that show the same creature again and again. They are kept until the client ends.
namespace Vexo2dBuildCache {

inline constexpr float DefaultScale = 0.0025f;

/// Made when it is first asked for with these genes and accessories.
const Vexo2dBuilderResult& GetOrBuild(const std::string& vexoId, const WideInt& genes,
                                      const AccessoryEquipmentsData* accessories);

} // namespace Vexo2dBuildCache
