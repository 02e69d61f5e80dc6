/*
 * Shows one debuff as an icon and hides the whole object if the debuff has no effect ID.
 */
#include "modes/tower/DebuffView.h"

#include "app/kit/Locator.h"
#include "config/AssetGroups.h"
#include "content/sprites/ISpriteSheetCache.h"
#include "content/sprites/SpriteTagMap.h"
#include "engine/core/Inside.h"
#include "engine/core/Log.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Image.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"

REFLECT(DebuffView, Component) {}

/// Prefers an icon with a light outline. New effects may not have an icon at all yet.
static std::shared_ptr<const Sprite> FindIcon(const std::string& effect) {
    const auto* sheets = Locator<ISpriteSheetCache>::Instance();
    // For the effect "burn" this tries "effect-icon/burn-stroke", then "effect-icon/burn". Without
    // a sprite cache both attempts give null, and the default icon is used.
    for (const char* ending : {"-stroke", ""}) {
        const auto icon =
            sheets ? sheets->GetSprite(AssetGroups::Common, "effect-icon/" + effect + ending) : nullptr;
        if (icon) return icon;
    }
    Log::Error("not found buff: {}", effect);
    return UIHelper::Assets().buffIcons->Find("default");
}

void DebuffView::Setup(const TowerFloor::Debuff& debuff) {
    // Sets both states, since an entry that an earlier call has hidden must appear again when it's
    // reused for a real debuff.
    GetObject()->SetActive(!debuff.effectID.empty());
    if (!debuff.effectID.empty()) Inside<Image>(*this).SetSprite(FindIcon(debuff.effectID));
}
