#include "modes/tower/DebuffView.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Image.h"
#include "ui/loading/SpriteSheetUtil.h"

REFLECT(DebuffView, Component) {}

void DebuffView::Setup(const TowerFloor::Debuff& debuff) {
    GetObject()->SetActive(!debuff.effectID.empty());
    SpriteSheetUtil::SetUISprite(GetComponent<Image>(), "effect-icon/" + debuff.effectID + "-stroke");
}
