/*
 * Looks up a sprite by name in the published sheets and puts it on an image.
 */
#include "ui/loading/SpriteSheetUtil.h"

#include "app/kit/Locator.h"
#include "config/AssetGroups.h"
#include "content/sprites/ISpriteSheetCache.h"
#include "engine/ui/Image.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"

void SpriteSheetUtil::SetUISprite(Image* image, std::string_view spriteName) {
    if (!image) return;
    const ISpriteSheetCache* sheets = Locator<ISpriteSheetCache>::Instance();
    // Without a published cache, the image gets the empty sprite instead of keeping its old one.
    const auto sprite = sheets ? sheets->GetSprite(AssetGroups::Common, spriteName) : nullptr;
    image->SetSprite(sprite ? sprite : UIHelper::Assets().emptySprite);
}
