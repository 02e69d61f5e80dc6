#pragma once

#include "ui/framework/ViewOf.h"
#include "ui/goods/RewardPopupData.h"

#include <deque>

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
    bool OnBack() override;
    void OnPlayerChanged() override;

private:
    friend Reflection;

    void Fill();
    /// One by one, so that each is seen, into rows in which all are as large as they can be.
    void LeapIn();
    void ArrangeEntries();

    Ref<SceneObject> backgroundSuccess; ///< Rays and confetti.
    Ref<SceneObject> ribbon;            ///< Behind the title.
    Ref<Label> titleText;
    Ref<Label> messageText;
    Ref<Label> centerText;
    Ref<SceneObject> rewards; ///< The room for the entries.
    std::vector<Ref<RewardItemView>> entries;
    int count = 0; ///< of those that are seen

    RewardPopupData viewData;
    std::deque<RewardPopupData> waiting;
    bool isShowing = false;
    double startTime = 0;
};
