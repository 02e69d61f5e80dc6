#include "ui/creatures/Vexo2dSkeletonGraphic.h"

#include "app/kit/Locator.h"
#include "app/util/CommonExtensions.h"
#include "content/creatures/GenesFetcher.h"
#include "engine/core/Later.h"
#include "engine/core/Reflect.h"
#include "engine/ui/SkeletonGraphic.h"
#include "mixer/AccessoryController.h"
#include "mixer/AutoBlendAnimController.h"
#include "mixer/Vexo2dBuildCache.h"
#include "models/creatures/GenesData.h"
#include "models/creatures/GenesDecoder.h"
#include "store/GameServerAPI.h"

REFLECT(Vexo2dSkeletonGraphic, Component) {
    FIELDS(skeletonGraphic, loadingCircle, figureScale);
}

void Vexo2dSkeletonGraphic::SetData(const VexoData& vexo, bool isPlaying) {
    SetData(std::to_string(vexo.id), vexo.genes, isPlaying);
}

void Vexo2dSkeletonGraphic::SetData(const std::string& id, bool isPlaying) {
    SetData(id, "", isPlaying);
}

void Vexo2dSkeletonGraphic::SetData(const std::string& id, const std::string& genes, bool isPlaying) {
    playAnim = isPlaying;
    vexoId = id;
    genesStr = genes;
    BuildFigure();
    if (id.empty()) return;
    // Genes may come late, or with something else, and so may what it wears.
    GameServerAPI::RegisterStateChangeEvent<GenesData>(this, &Vexo2dSkeletonGraphic::OnGenesChanged);
    auto* fetcher = Locator<GenesFetcher>::Instance();
    if (fetcher && genes.empty()) fetcher->RequestGenes(id);
}

void Vexo2dSkeletonGraphic::OnGenesChanged(const GenesPtr& old, const GenesPtr& now) {
    const auto getWorn = [this](const GenesPtr& genes) {
        const AccessoryEquipmentsData* known = genes->GetVexoEquipments(vexoId);
        return known ? *known : AccessoryEquipmentsData();
    };
    const bool hasOtherGenes = genesStr.empty() && old->GetVexoGenes(vexoId) != now->GetVexoGenes(vexoId);
    if (hasOtherGenes || getWorn(old) != getWorn(now)) BuildFigure(true);
}

void Vexo2dSkeletonGraphic::BuildFigure(bool staysMeanwhile) {
    const bool isWaiting = std::exchange(awaited, nullptr) != nullptr;
    if (vexoId.empty()) return Show(false, false);
    const WideInt genes =
        genesStr.empty() ? GenesFetcher::GetKnownGenes(vexoId) : GenesDecoder::ParseGenes(genesStr);
    if (genes.IsZero()) return Show(false, true);

    const auto known = GameServerAPI::Store()->GetGenes();
    awaited = Vexo2dBuildCache::GetOrBuildInTurn(vexoId, genes, known->GetVexoEquipments(vexoId));
    if (Vexo2dBuildCache::IsReady(*awaited)) return ShowAwaited();
    // Most are there in the next frame, and a circle would only flash.
    if (!staysMeanwhile) Show(false, loadingCircle->IsActive());
    if (!isWaiting) Later::Call(0, {this, &Vexo2dSkeletonGraphic::TakeTurn});
}

void Vexo2dSkeletonGraphic::TakeTurn() {
    if (!awaited) return;
    if (Vexo2dBuildCache::IsReady(*awaited)) return ShowAwaited();
    loadingCircle->SetActive(!skeletonGraphic->GetObject()->IsActive());
    Later::Call(0, {this, &Vexo2dSkeletonGraphic::TakeTurn});
}

void Vexo2dSkeletonGraphic::ShowAwaited() {
    const auto result = std::exchange(awaited, nullptr);
    if (result->skeletonDataAsset) return OnForceData(*result, playAnim);
    Show(false, true);
}

void Vexo2dSkeletonGraphic::Show(bool hasFigure, bool isWaiting) {
    skeletonGraphic->GetObject()->SetActive(hasFigure);
    loadingCircle->SetActive(isWaiting);
}

void Vexo2dSkeletonGraphic::OnForceData(const Vexo2dBuilderResult& result, bool isPlaying) {
    playAnim = isPlaying;
    awaited = nullptr;
    Show(true, false);
    RectTransform* place = skeletonGraphic->GetRectTransform();
    place->SetSize({1, 1});
    place->SetLocalScale({figureScale, figureScale});

    // What always moves on a creature begins anew with each of them.
    CommonExtensions::RemoveComponent<AutoBlendAnimController>(skeletonGraphic);
    skeletonGraphic->asset = result.skeletonDataAsset;
    skeletonGraphic->skin = "default";
    skeletonGraphic->animation = "action/idle/normal";
    skeletonGraphic->loops = true;
    skeletonGraphic->Initialize();
    if (isPlaying) skeletonGraphic->GetObject()->AddComponent<AutoBlendAnimController>();

    Dress(result);
    for (auto* figure : skeletonGraphic->GetComponentsInChildren<SkeletonGraphic>(true))
        figure->SetFrozen(!isPlaying);
}

void Vexo2dSkeletonGraphic::Dress(const Vexo2dBuilderResult& result) {
    const float scale = result.skeletonDataAsset ? result.skeletonDataAsset->data->scale : 1;
    if (accessory) accessory->Init(scale);
    for (const auto& [name, kind] : result.adultCombo) {
        if (kind != "accessory") continue;
        if (!accessory) {
            accessory = SceneObject::CreateRect("accessory", skeletonGraphic->GetObject())
                            ->AddComponent<AccessoryController>();
            accessory->Init(scale);
        }
        accessory->Equip(name);
    }
}
