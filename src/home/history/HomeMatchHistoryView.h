#pragma once

#include "ui/framework/BaseUIView.h"

/// The "Battles" screen: the player's past battles, and ways to watch those of other players.
class HomeMatchHistoryView : public BaseUIView {
public:
    // Called by the layout's buttons.
    void OnViewCustomButtonClicked();
    void OnWatchPlayersClicked();

protected:
    void OnFirstFrame() override;
    void OnRefresh() override;
};
