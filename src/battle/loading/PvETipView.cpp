/*
 * Fills the view from one tip name, which completes the key of the text and also finds the sprite.
 */
#include "battle/loading/PvETipView.h"

#include "content/sprites/SpriteTagMap.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"

REFLECT(PvETipView, Component) {
    FIELDS(imgIcon, txtTip);
}

void PvETipView::SetData(const std::string& tip) {
    txtTip->SetText("locid.pve.tips." + tip);
    // Without a sprite for this name, the icon keeps the one it had.
    if (const auto icon = UIHelper::Assets().tipAssets->Find(tip)) imgIcon->SetSprite(icon);
}
