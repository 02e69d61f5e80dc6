#include "ui/figures/FighterLooks.h"

#include "content/DataHub.h"
#include "mixer/FigureBuilderUtil.h"
#include "models/creatures/FighterIdUtil.h"
#include "models/creatures/GenesDecoder.h"
#include "store/GameServerAPI.h"

namespace {

constexpr float Scale = 0.002f;

/// Removes and returns the part of the text before the separator, which is removed as well.
std::string_view TakeUntil(char sign, std::string_view& text) {
    const std::string_view part = text.substr(0, text.find(sign));
    text.remove_prefix(std::min(part.size() + 1, text.size()));
    return part;
}

/// Reads a list of cards, such as "beast-horn-04,bug-tail-02". Skips those of chimeras, which name no part.
FigureBuilderUtil::CustomParts ReadParts(std::string_view list) {
    FigureBuilderUtil::CustomParts parts;
    while (!list.empty()) {
        std::string_view card = TakeUntil(',', list);
        const std::string className(TakeUntil('-', card));
        const std::string type(TakeUntil('-', card));
        const std::string number(TakeUntil('-', card));
        if (!number.empty()) parts[type] = className + "-" + number;
    }
    return parts;
}

/// Returns null if the chimera isn't loaded yet; see SkeletonDataUrlLoader.
std::shared_ptr<const SkeletonAsset> FindChimera(const std::string& name) {
    return DataHub::Get<const SkeletonAsset>(FighterIdUtil::GetChimeraPath(name));
}

} // namespace

FighterLooks FighterLooks::FromPath(std::string_view path) {
    const std::string_view form = TakeUntil('/', path);
    const std::string_view id = TakeUntil('/', path);
    const std::string_view detail = TakeUntil('/', path); // a list of cards, or genes
    FighterLooks looks{.id = std::string(id), .isChimera = form == "chimera"};
    if (looks.isChimera) {
        looks.asset = FindChimera(looks.id);
        return looks;
    }
    const auto known = GameServerAPI::Store()->GetGenes();
    const auto* accessories = known ? known->GetVexoEquipments(looks.id) : nullptr;
    Vexo2dBuilderResult result;
    if (form == "vexo2d") {
        const WideInt genes = known ? GenesDecoder::ParseGenes(known->GetVexoGenes(looks.id)) : WideInt();
        if (!genes.IsZero())
            result = FigureBuilderUtil::BuildFromGenes(genes, accessories, ReadParts(detail), Scale);
    } else if (form == "vexo2dgenes" && !detail.empty()) {
        result = FigureBuilderUtil::BuildFromGenesText(looks.id, detail, accessories, Scale);
    }
    looks.asset = std::move(result.skeletonDataAsset);
    looks.combo = std::move(result.adultCombo);
    return looks;
}
