#include "ui/goods/ArtifactView.h"

#include "app/util/CommonExtensions.h"
#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/TooltipSource.h"
#include "ui/framework/UIHelper.h"

#include <fmt/format.h>

REFLECT(ArtifactView, Component) {
    OPTIONAL(icon, nameText, levelText, usesText);
}

void ArtifactView::Setup(const ArtifactItem& item) {
    data = item;
    const auto sprite = UIHelper::Assets().artifacts->GetSprite(item.GetSpriteName());
    CommonExtensions::SetSprite(icon, sprite ? sprite : UIHelper::Assets().emptySprite);
    CommonExtensions::SetText(nameText, item.GetDisplayName());
    CommonExtensions::SetText(levelText, std::to_string(item.level));
    const char* const color = item.todayUsed > item.todayUseCap ? "FF6329" : "3EBA3B";
    CommonExtensions::SetText(usesText, fmt::format("<color=#{}>{}</color>/{}", color,
                                                    item.todayUseCap - item.todayUsed, item.todayUseCap));

    auto* tip = CommonExtensions::GetOrAddComponent<TooltipSource>(this);
    tip->type = "artifact";
    tip->data = item.id;
}
