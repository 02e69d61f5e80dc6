#pragma once

#include "ui/framework/BaseUIView.h"

#include <string>

class Button;
class Label;
class LocalizedText;

/// Tells what a stage has brought on top of its usual rewards:
///
///     UIManager::Instance()->Show("Battle/ExtraReward", {.initData = ExtraRewardView::ViewData{stage, 5}});
class ExtraRewardView : public BaseUIView {
public:
    struct ViewData {
        std::string stageName;
        int rewardZLTAmount = -1;
    };

    void OnClaim() { Hide(); }

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnBeforeShow(const Any& data) override;

private:
    friend Reflection;

    Ref<LocalizedText> msgText;
    Ref<Label> rewardAmountText;
    Ref<Button> btnClaim;
};
