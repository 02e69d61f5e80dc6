#pragma once

#include "ui/framework/ViewOf.h"
#include "ui/goods/RewardPopupData.h"

#include <deque>

class Label;
class RewardItemView;

/// Shows what the player has won, wherever that comes from. If it is shown again while it is open, the new
/// rewards wait until it is closed.
class RewardPopup : public ViewOf<RewardPopupData> {
public:
    /// Closes the popup when the player taps it. Taps right after it has appeared are ignored, since they
    /// were meant for what was there before.
    void DelayHide();

protected:
    void OnBeforeShow(const RewardPopupData& data) override;
    void OnHided() override;
    bool OnBack() override;
    void OnPlayerChanged() override;

private:
    friend Reflection;

    void Fill();
    void LeapIn();
    /// Moves the entries into their rows one by one, so that the player notices each. They are as large as
    /// the area allows.
    void ArrangeEntries();

    Ref<SceneObject> backgroundSuccess; ///< Rays and confetti.
    Ref<SceneObject> ribbon;            ///< Behind the title.
    Ref<Label> titleText;
    Ref<Label> messageText;
    Ref<Label> centerText;
    Ref<SceneObject> rewards; ///< The area for the entries.
    std::vector<Ref<RewardItemView>> entries;
    int count = 0; ///< how many entries are visible

    RewardPopupData viewData;
    std::deque<RewardPopupData> waiting;
    bool isShowing = false;
    double startTime = 0;
};
