#include "ui/figures/DynamicVexoFigure.h"

#include "app/kit/Locator.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/SkeletonGraphic.h"
#include "models/creatures/FighterIdUtil.h"
#include "ui/figures/BattleObjectFactory.h"

REFLECT(DynamicVexoFigure, Component) {
    FIELD(loadingCircle).Optional();
}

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

void DynamicVexoFigure::Load(const std::string& id, const std::string& path) {
    vexoId = id;
    Clear();
    const auto* factory = Locator<BattleObjectFactory>::Instance();
    figure = factory ? factory->Create("fighterui://" + path) : nullptr;
    if (figure) {
        figure->SetParent(GetObject(), false);
        skeleton = figure->GetComponentInChildren<SkeletonGraphic>();
    }
    if (loadingCircle) loadingCircle->SetActive(!skeleton);
}

void DynamicVexoFigure::Clear() {
    if (figure) figure->DestroyNow();
    figure = nullptr;
    skeleton = nullptr;
}
