#pragma once

#include "engine/data/WideInt.h"
#include "mixer/Vexo2dBuilder.h"
#include "models/creatures/GenesData.h"

/// Figures for canvases that show the same creature again and again. There is room for some hundred: beyond
/// that it lets go of those that were asked for longest ago, but of none that somebody holds or that
/// CreatureStatusRegistry lists. Who is asked for again is built again.
namespace Vexo2dBuildCache {

inline constexpr float DefaultScale = 0.0025f;
inline constexpr std::size_t Capacity = 300;

using Figure = std::shared_ptr<const Vexo2dBuilderResult>;

/// Made when it is first asked for with these genes and accessories.
Figure GetOrBuild(const std::string& vexoId, const WideInt& genes,
                  const AccessoryEquipmentsData* accessories);

/// The same for lists, where many come into view together: figures are made on another thread, one after
/// the other. Until this one is ready, the result is empty; look at it again in the next frame.
Figure GetOrBuildInTurn(const std::string& vexoId, const WideInt& genes,
                        const AccessoryEquipmentsData* accessories);
/// Whether there is a figure, or an error in its place.
bool IsReady(const Vexo2dBuilderResult& result);

/// How many are kept.
std::size_t GetCount();

} // namespace Vexo2dBuildCache
