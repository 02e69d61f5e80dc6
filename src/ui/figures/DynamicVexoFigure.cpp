/*
 * Turns an ID or name into an address, has the factory create the figure for it and hangs that
 * below this object. If no skeleton results, the ID and address are kept, and a change of the
 * stored genes leads back to Load. Deactivation drops both figure and address, which also ends the
 * retries.
 */
#include "ui/figures/DynamicVexoFigure.h"

#include "app/kit/Locator.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/SkeletonGraphic.h"
#include "models/creatures/FighterIdUtil.h"
#include "models/creatures/GenesData.h"
#include "store/GameServerAPI.h"
#include "ui/figures/BattleObjectFactory.h"

REFLECT(DynamicVexoFigure, Component) {
    OPTIONAL(loadingCircle);
    FIELDS(onClick);
}

void DynamicVexoFigure::OnCreated() {
    if (auto* button = GetComponent<Button>()) button->onClick.Set(this, [this] { onClick(); });
}

bool DynamicVexoFigure::IsInteractable() const {
    const auto* button = GetComponent<Button>();
    return button && button->IsEnabled();
}
void DynamicVexoFigure::SetInteractable(bool value) {
    if (auto* button = GetComponent<Button>()) button->SetEnabled(value);
}

// ID 1234 without parts gives "vexo2d/1234/", whose empty last section means that no part is
// replaced.
void DynamicVexoFigure::SetData(const std::string& id, const std::string& partList) {
    if (FighterIdUtil::IsNonPlayerId(id)) {
        Load(id, "chimera/" + FighterIdUtil::GetChimeraName(id));
    } else {
        Load(id, "vexo2d/" + id + "/" + partList);
    }
}

void DynamicVexoFigure::SetDataCustom(const std::string& id, const std::string& genes) {
    Load(id, "vexo2dgenes/" + id + "/" + genes);
}

void DynamicVexoFigure::SetChimeraData(const std::string& name) {
    Load(name, "chimera/" + name);
}

// Takes both strings by value, because OnGenesChanged passes the very members that are overwritten
// here.
void DynamicVexoFigure::Load(std::string id, std::string newAddress) {
    vexoId = std::move(id);
    address = std::move(newAddress);
    Clear();
    const auto* factory = Locator<BattleObjectFactory>::Instance();
    figure = factory ? factory->Create("fighterui://" + address) : nullptr;
    if (figure) {
        figure->SetParent(GetObject(), false);
        skeleton = figure->GetComponentInChildren<SkeletonGraphic>();
    }
    // Depends on the skeleton, not the figure: for a fighter that can't be shown,
    // FighterUIProvider still returns an object, but an empty one.
    if (loadingCircle) loadingCircle->SetActive(!skeleton);
    // The genes may not be loaded yet. OnGenesChanged tries again.
    if (!skeleton)
        GameServerAPI::RegisterStateChangeEvent<GenesData>(this, &DynamicVexoFigure::OnGenesChanged);
}

void DynamicVexoFigure::OnGenesChanged(const GenesPtr& old, const GenesPtr& now) {
    // The listener may fire after a later Load has succeeded, or after OnDisabled has emptied the
    // address. Neither case needs a retry.
    if (skeleton || address.empty()) return;
    if (old->GetVexoGenes(vexoId) != now->GetVexoGenes(vexoId)) Load(vexoId, address);
}

void DynamicVexoFigure::OnDisabled() {
    Clear();
    address.clear();
}

void DynamicVexoFigure::Clear() {
    if (figure) figure->DestroyNow();
    figure = nullptr;
    skeleton = nullptr;
}
