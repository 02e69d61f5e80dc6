/*
 * Shows an achievement's picture and texts, and can rock the picture. Setup copies the
 * achievement, so the caller's object needn't outlive the call.
 */
#include "ui/people/AchievementView.h"

#include "app/util/CommonExtensions.h"
#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/animation/Tween.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/TooltipSource.h"
#include "ui/framework/UIHelper.h"

REFLECT(AchievementView, Component) {
    FIELDS(image);
    OPTIONAL(title, desc);
    METHODS(OnClick);
}

void AchievementView::Setup(const GameProfile::Achievement* achievement) {
    GetObject()->SetActive(achievement != nullptr);
    if (!achievement) return;
    data = *achievement;
    CommonExtensions::SetSprite(image, UIHelper::Assets().playerAchievements->GetSprite(data->id));
    CommonExtensions::SetText(title, data->GetName());
    CommonExtensions::SetText(desc, data->GetDesc());
    // If the description is shown anyway, it needs no tooltip.
    if (!desc) CommonExtensions::GetOrAddComponent<TooltipSource>(this)->type = "achievement";
}

void AchievementView::Shake() {
    // Ends an earlier tween first, so that two calls don't leave two of them turning the same
    // image.
    StopShaking();
    constexpr float degrees = 3;
    // Starting at -3 degrees makes the tween to 3 swing evenly around the upright position.
    image->GetTransform()->SetLocalRotation(-degrees);
    Tween::RotateTo(image, degrees, 0.2f).Ease(Ease::Linear).Loop(-1, LoopType::Yoyo);
}

void AchievementView::StopShaking() {
    Tween::StopAll(image);
    // The tween can stop at any angle in between, so the picture is set upright again.
    image->GetTransform()->SetLocalRotation(0);
}
