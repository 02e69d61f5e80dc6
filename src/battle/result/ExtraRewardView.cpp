#include "battle/result/ExtraRewardView.h"

#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "localization/LocalizedText.h"

REFLECT(ExtraRewardView, BaseUIView) {
    FIELDS(msgText, rewardAmountText);
}

void ExtraRewardView::OnBeforeShow(const Any& data) {
    const auto info = data.Get<ViewData>();
    msgText->SetTokens({LocText::Get(info.stageName, info.stageName)});
    rewardAmountText->SetText("x " + std::to_string(info.rewardZLTAmount));
}
