#pragma once

#include "engine/core/Component.h"

#include <vector>

class Label;
class Slider;
class TimeLeft;

/// The progress of a coliseum session: wins, losses, winning streak and remaining time. Once the time is
/// over, it asks the server for the session's outcome.
class ColiseumProgressView : public Component {
public:
    void Refresh();

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    void CheckLater();

    Ref<Label> textWins;
    Ref<Label> textWinstreak;
    Ref<TimeLeft> textTimer;
    Ref<Slider> sliderProgress;
    std::vector<Ref<SceneObject>> loseHolders; ///< one for each possible loss
    std::vector<Ref<SceneObject>> loseTicks;   ///< one for each loss so far

    bool isCheckPending = false;
    // The delay until the server is asked about a session whose time is over. The server's clock may be
    // slightly behind, so the delay doubles each time the session is still running.
    static constexpr double shortestDelay = 2;
    double checkDelay = shortestDelay;
};
