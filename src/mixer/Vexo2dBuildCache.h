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

/// The same for lists, where many come into view together: figures are made on another thread, one after
/// the other. Until this one is ready, the result is empty; look at it again in the next frame.
const Vexo2dBuilderResult& GetOrBuildInTurn(const std::string& vexoId, const WideInt& genes,
                                            const AccessoryEquipmentsData* accessories);
/// Whether there is a figure, or an error in its place.
bool IsReady(const Vexo2dBuilderResult& result);

} // namespace Vexo2dBuildCache
