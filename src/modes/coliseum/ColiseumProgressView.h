#pragma once

#include "engine/core/Component.h"

#include <vector>

class Label;
class Slider;
class TimeLeft;

/// How a session in the coliseum goes: its wins, losses and streak, and the time that is left for it. When
/// that is over, the server is asked what has become of it.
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
    std::vector<Ref<SceneObject>> loseHolders; ///< One for each loss that there may be.
    std::vector<Ref<SceneObject>> loseTicks;   ///< One for each that there was.

    bool isCheckPending = false;
    /// The server's clock may be a little behind. The longer a session goes on after its end, the more rarely
    /// it is asked for.
    static constexpr double shortestDelay = 2;
    double checkDelay = shortestDelay;
};
