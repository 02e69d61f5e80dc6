#pragma once

#include "ui/framework/BaseUIView.h"

#include <string>

class Label;
class LocalizedText;

/// Tells what a stage has brought on top of its usual rewards:
///
///     UIManager::Instance()->Show(ViewNames::GameOver::ExtraReward,
///                                 {.initData = ExtraRewardView::ViewData{stage, 5}});
class ExtraRewardView : public BaseUIView {
public:
    struct ViewData {
        std::string stageName;
        int rewardZLTAmount = -1;
    };

protected:
    void OnBeforeShow(const Any& data) override;

private:
    friend Reflection;

    Ref<LocalizedText> msgText;
    Ref<Label> rewardAmountText;
};
