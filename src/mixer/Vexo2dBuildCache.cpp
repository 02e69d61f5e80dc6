#include "mixer/Vexo2dBuildCache.h"

#include "engine/core/Clock.h"
#include "mixer/FigureBuilderUtil.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <unordered_map>

/// Without a figure until it is made.
static Vexo2dBuilderResult& Find(const std::string& vexoId, const WideInt& genes,
                                 const AccessoryEquipmentsData* accessories) {
    static std::unordered_map<std::string, Vexo2dBuilderResult> cached;
    const std::string worn = accessories ? fmt::format("{} {}", accessories->hasMysticSuit,
                                                       fmt::join(accessories->equipments, " "))
                                         : "";
    return cached[fmt::format("{}^{}^{}", vexoId, genes.ToHex(), worn)];
}

const Vexo2dBuilderResult& Vexo2dBuildCache::GetOrBuild(const std::string& vexoId, const WideInt& genes,
                                                        const AccessoryEquipmentsData* accessories) {
    Vexo2dBuilderResult& result = Find(vexoId, genes, accessories);
    if (!result.skeletonDataAsset)
        result = FigureBuilderUtil::BuildFromGenesText(vexoId, genes.ToHex(), accessories, DefaultScale);
    return result;
}

const Vexo2dBuilderResult* Vexo2dBuildCache::GetOrBuildInTurn(const std::string& vexoId, const WideInt& genes,
                                                              const AccessoryEquipmentsData* accessories) {
    static std::int64_t lastFrame = -1;
    const Vexo2dBuilderResult& known = Find(vexoId, genes, accessories);
    if (known.skeletonDataAsset) return &known;
    if (std::exchange(lastFrame, Clock::Frame()) == Clock::Frame()) return nullptr;
    return &GetOrBuild(vexoId, genes, accessories);
}
