/*
 * Shows a curse's sprite and turns, and keeps its name only if the sprite was found, so that
 * GetName agrees with what is visible.
 */
#include "battle/presentation/hp/CurseBadge.h"

#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/core/Reflect.h"
#include "engine/stage/SpriteRenderer.h"
#include "engine/stage/WorldText.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"

REFLECT(CurseBadge, Component) {
    FIELDS(classImage, turnText);
}

void CurseBadge::Show(const std::string& name, int turns) {
    const auto picture = name.empty() ? nullptr : UIHelper::Assets().artifacts->GetSprite(name);
    // An unknown name is treated like an empty one: no curse.
    curse = picture ? name : "";
    GetObject()->SetActive(picture != nullptr);
    classImage->SetSprite(picture);
    SetTurns(turns);
}

void CurseBadge::SetTurns(int turns) {
    turnText->SetText(std::to_string(turns));
}
