/*
 * Looks up the configured banner when the first frame comes, and lets the result decide whether
 * the object stays active.
 */
#include "economy/pass/SeasonBanner.h"

#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Image.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"

REFLECT(SeasonBanner, Component) {}

void SeasonBanner::OnFirstFrame() {
    const auto banner =
        UIHelper::Assets().banners->GetSprite(RemoteConfigRoot::Current().battlePass.bonusBanner);
    Inside<Image>(*this).SetSprite(banner);
    // Without a sprite, this deactivates the component's own object, not just the image.
    GetObject()->SetActive(banner != nullptr);
}
