#pragma once

#include "engine/core/Component.h"

#include <cstdint>
#include <string>

class Label;

/// A text that counts down to a moment of the server's time, such as "Ends in 2h 5m", and tells when it is there.
/// Everything that shows a time which runs out has one beside its label:
///
///     timeLeft->Show(season->endsAt.Seconds(), LocText::Guild::SeasonEndsTimer());
class TimeLeft : public Component {
public:
    /// The time takes the place of "{d}" in the text; without a text it stands alone. A moment that is over is told
    /// with the next frame.
    void Show(std::int64_t unixSeconds, std::string text = "{d}");
    /// Says this instead, and counts no more.
    void Stop(const std::string& text = "");

    Event<> onEnded;

protected:
    void OnFrame() override;

private:
    friend Reflection;

    Ref<Label> label; ///< The one on its own object when unset.
    std::string pattern;
    std::int64_t end = 0; ///< 0 while it doesn't count
    std::int64_t shown = -1;
};
