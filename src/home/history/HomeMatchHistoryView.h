#pragma once

#include "ui/framework/BaseUIView.h"

/// "Battles": those that were, to be seen again, and the ways to those of others.
class HomeMatchHistoryView : public BaseUIView {
public:
    // For the layout.
    void OnViewCustomButtonClicked();
    void OnWatchPlayersClicked();

protected:
    void OnFirstFrame() override;
    void OnRefresh() override;
};
