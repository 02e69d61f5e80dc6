#include "mixer/Vexo2dBuildCache.h"

#include "mixer/FigureBuilderUtil.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <unordered_map>

const Vexo2dBuilderResult& Vexo2dBuildCache::GetOrBuild(const std::string& vexoId, const WideInt& genes,
                                                        const AccessoryEquipmentsData* accessories) {
    static std::unordered_map<std::string, Vexo2dBuilderResult> cached;
    const std::string worn = accessories ? fmt::format("{} {}", accessories->hasMysticSuit,
                                                       fmt::join(accessories->equipments, " "))
                                         : "";
    Vexo2dBuilderResult& result = cached[fmt::format("{}^{}^{}", vexoId, genes.ToHex(), worn)];
    if (!result.skeletonDataAsset)
        result = FigureBuilderUtil::BuildFromGenesText(vexoId, genes.ToHex(), accessories, DefaultScale);
    return result;
}
