#include "battle/result/ExtraRewardView.h"

#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "localization/LocalizedText.h"

REFLECT(ExtraRewardView, BaseUIView) {
    FIELDS(msgText, rewardAmountText, btnClaim);
}

void ExtraRewardView::OnEnabled() {
    btnClaim->onClick.Set(this, &ExtraRewardView::OnClaim);
}
void ExtraRewardView::OnDisabled() {
    btnClaim->onClick.Remove(this, &ExtraRewardView::OnClaim);
}

void ExtraRewardView::OnBeforeShow(const Any& data) {
    const auto info = data.Get<ViewData>();
    msgText->SetTokens({LocText::Get(info.stageName, info.stageName)});
    rewardAmountText->SetText("x " + std::to_string(info.rewardZLTAmount));
}
