#pragma once

#include "engine/data/WideInt.h"
#include "mixer/Vexo2dBuilder.h"
#include "models/creatures/GenesData.h"

/// Keeps figures for canvases, which show the same creatures again and again. If there are more than
/// `Capacity`, those that were requested longest ago are dropped, unless they are in use or in the
/// CreatureStatusRegistry. Dropped figures are built again on request.
namespace Vexo2dBuildCache {

inline constexpr float DefaultScale = 0.0025f;
inline constexpr std::size_t Capacity = 300;

using Figure = std::shared_ptr<const Vexo2dBuilderResult>;

/// Returns the figure with these genes and accessories, and builds it if necessary.
Figure GetOrBuild(const std::string& vexoId, const WideInt& genes,
                  const AccessoryEquipmentsData* accessories);

/// The same for lists, in which many figures appear at once: they are built on another thread, one after the
/// other. Until a figure is ready, the result is empty. Check it again in the next frame.
Figure GetOrBuildAsync(const std::string& vexoId, const WideInt& genes,
                       const AccessoryEquipmentsData* accessories);
/// Whether the result has a figure, or an error instead.
bool IsReady(const Vexo2dBuilderResult& result);

/// The number of figures in the cache.
std::size_t GetCount();

} // namespace Vexo2dBuildCache
