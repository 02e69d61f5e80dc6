#pragma once

#include "ui/framework/ViewOf.h"
#include "ui/goods/RewardPopupData.h"

class ArtifactView;
class CurrencyView;
class Label;
class RewardItemView;

/// What the player has won, wherever it came from. A second one waits until the first is closed.
class RewardPopup : public ViewOf<RewardPopupData> {
public:
    /// For the closing tap; one that comes too soon was meant for what was there before.
    void DelayHide();

protected:
    void OnBeforeShow(const RewardPopupData& data) override;
    void OnHided() override;

private:
    friend Reflection;

    void Fill();
    Routine LeapIn();

    Ref<SceneObject> backgroundSuccess; ///< Rays and confetti.
    Ref<Label> titleText;
    Ref<Label> messageText;
    Ref<Label> centerText;
    Ref<SceneObject> bonusSpin;
    Ref<SceneObject> rewards; ///< Holds all entries.
    std::vector<Ref<CurrencyView>> currencyEntries;
    std::vector<Ref<ArtifactView>> artifactEntries;
    std::vector<Ref<RewardItemView>> otherEntries;

    RewardPopupData viewData;
    std::vector<RewardPopupData> waiting;
    double startTime = 0;
};
