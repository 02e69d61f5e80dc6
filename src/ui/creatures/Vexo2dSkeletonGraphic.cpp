/*
 * Builds a creature's figure from its genes and accessories and shows it on a canvas. SetData
 * starts a build with what is known and then requests missing genes; when the store changes,
 * OnGenesChanged builds again. A build that isn't ready is polled once per frame by CheckBuild,
 * and its result goes through OnForceData, just like a figure from other code. `pendingBuild`
 * links these steps: it is set only while a result is awaited, and clearing it cancels the wait.
 */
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
    // BuildFigure has already cleared the display, and there is nothing to request or to listen
    // for.
    if (id.empty()) return;
    // Genes and accessories may arrive late, or with the answer to another request.
    GameServerAPI::RegisterStateChangeEvent<GenesData>(this, &Vexo2dSkeletonGraphic::OnGenesChanged);
    auto* fetcher = Locator<GenesFetcher>::Instance();
    // Genes that the caller passed make a request unnecessary.
    if (fetcher && genes.empty()) fetcher->RequestGenes(id);
}

void Vexo2dSkeletonGraphic::OnGenesChanged(const GenesPtr& old, const GenesPtr& now) {
    const auto getWorn = [this](const GenesPtr& genes) {
        const AccessoryEquipmentsData* known = genes->GetVexoEquipments(vexoId);
        // No record counts as wearing nothing, so a first record without accessories is no reason
        // to build again.
        return known ? *known : AccessoryEquipmentsData();
    };
    // Genes from the caller take precedence, so the store's are compared only if there were none.
    const bool hasOtherGenes = genesStr.empty() && old->GetVexoGenes(vexoId) != now->GetVexoGenes(vexoId);
    constexpr bool keepsOldFigure = true;
    if (hasOtherGenes || getWorn(old) != getWorn(now)) BuildFigure(keepsOldFigure);
}

void Vexo2dSkeletonGraphic::BuildFigure(bool keepsOldFigure) {
    // While a figure is being built, CheckBuild schedules itself for each next frame. It stops when
    // `pendingBuild` is null.
    const bool isCheckScheduled = pendingBuild != nullptr;
    // Drops the build for the previous data, so that its figure can't appear any more. The line
    // above must come first, because it needs the old value.
    pendingBuild = nullptr;
    if (vexoId.empty()) return Show(Content::Nothing);
    const WideInt genes =
        genesStr.empty() ? GenesFetcher::GetKnownGenes(vexoId) : GenesDecoder::ParseGenes(genesStr);
    // Zero means that the genes aren't known yet. No build starts; OnGenesChanged tries again when
    // they arrive.
    if (genes.IsZero()) return Show(Content::LoadingCircle);

    const auto known = GameServerAPI::Store()->GetGenes();
    pendingBuild = Vexo2dBuildCache::GetOrBuildAsync(vexoId, genes, known->GetVexoEquipments(vexoId));
    if (Vexo2dBuildCache::IsReady(*pendingBuild)) return ShowBuiltFigure();
    // Most figures are ready in the next frame, so a loading circle would only flash.
    if (!keepsOldFigure) Show(loadingCircle->IsActive() ? Content::LoadingCircle : Content::Nothing);
    // A check that is already scheduled will find the new build, and a second one would poll
    // alongside it.
    if (!isCheckScheduled) Later::Call(0, {this, &Vexo2dSkeletonGraphic::CheckBuild});
}

void Vexo2dSkeletonGraphic::CheckBuild() {
    if (!pendingBuild) return;
    if (Vexo2dBuildCache::IsReady(*pendingBuild)) return ShowBuiltFigure();
    // An old figure that was kept visible gets no circle on top.
    loadingCircle->SetActive(!skeletonGraphic->GetObject()->IsActive());
    Later::Call(0, {this, &Vexo2dSkeletonGraphic::CheckBuild});
}

void Vexo2dSkeletonGraphic::ShowBuiltFigure() {
    // Holds the result locally, since OnForceData clears `pendingBuild` while it is still using
    // the reference.
    const auto result = std::exchange(pendingBuild, nullptr);
    if (result->skeletonDataAsset) return OnForceData(*result, playAnim);
    // A finished build can lack a skeleton; then the circle stays.
    Show(Content::LoadingCircle);
}

void Vexo2dSkeletonGraphic::Show(Content content) {
    skeletonGraphic->GetObject()->SetActive(content == Content::Figure);
    loadingCircle->SetActive(content == Content::LoadingCircle);
}

void Vexo2dSkeletonGraphic::OnForceData(const Vexo2dBuilderResult& result, bool isPlaying) {
    playAnim = isPlaying;
    // Otherwise a build that finishes later would replace this figure.
    pendingBuild = nullptr;
    Show(Content::Figure);
    RectTransform* place = skeletonGraphic->GetRectTransform();
    // With a size of 1, the scale alone determines how large the figure is: at 64, one of its
    // units covers 64 layout units.
    place->SetSize({1, 1});
    place->SetLocalScale({figureScale, figureScale});

    // The controller belongs to one figure, so each new figure needs a new one.
    CommonExtensions::RemoveComponent<AutoBlendAnimController>(skeletonGraphic);
    skeletonGraphic->asset = result.skeletonDataAsset;
    skeletonGraphic->skin = "default";
    skeletonGraphic->animation = "action/idle/normal";
    skeletonGraphic->loops = true;
    // Comes after the fields above, so that the figure starts with the new skeleton, skin and
    // animation.
    skeletonGraphic->Initialize();
    if (isPlaying) skeletonGraphic->GetObject()->AddComponent<AutoBlendAnimController>();

    // Before the loop below, so that accessories freeze or move together with the body.
    AddAccessories(result);
    constexpr bool withInactive = true;
    for (auto* figure : skeletonGraphic->GetComponentsInChildren<SkeletonGraphic>(withInactive))
        figure->SetFrozen(!isPlaying);
}

void Vexo2dSkeletonGraphic::AddAccessories(const Vexo2dBuilderResult& result) {
    // Accessories need the skeleton's own scale to fit the body.
    const float scale = result.skeletonDataAsset ? result.skeletonDataAsset->data->scale : 1;
    if (accessory) accessory->Init(scale); // also takes off what the previous figure wore
    for (const auto& [name, kind] : result.adultCombo) {
        if (kind != "accessory") continue;
        // Created for the first accessory only and then reused, so a creature that never wears any
        // has no extra object.
        if (!accessory) {
            accessory = SceneObject::CreateRect("accessory", skeletonGraphic->GetObject())
                            ->AddComponent<AccessoryController>();
            accessory->Init(scale);
        }
        accessory->Equip(name);
    }
}
