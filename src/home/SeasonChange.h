#pragma once

#include "ui/loading/BaseBoostrapScene.h"

/// When a season ends, waits for the next one and reloads what it changes.
class SeasonChange : public Component, public IBootstrapLauncher {
protected:
    void OnFirstFrame() override;

private:
    /// Once the season is over, asks for the next one at growing intervals until the server has started it.
    Routine PollForNextSeason();
    void OnSeasonLoaded();

    int seasonId = 0; ///< 0 until a season is loaded
};
