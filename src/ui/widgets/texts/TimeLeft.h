#pragma once

#include "engine/core/Component.h"
#include "engine/data/Date.h"

#include <cstdint>
#include <string>

class Label;

/// A text that counts down to a moment of the server's time, such as "Ends in 2h 5m", and tells when it is
/// there. Everything that shows a time which runs out has one beside its label:
///
///     timeLeft->Show(season->endsAt, LocText::Guild::SeasonEndsTimer());
class TimeLeft : public Component {
public:
    /// The time takes the place of "{d}" in the text; without a text it stands alone. A moment that is over
    /// is told with the next frame.
    void Show(const Date& end, std::string text = "{d}");
    /// Says this instead, and counts no more.
    void Stop(const std::string& text = "");

    /// Whole seconds until then, 0 for what is over.
    static std::int64_t SecondsUntil(const Date& moment);
    /// When the server begins a new day.
    static Date NextMidnight();

    Event<> onEnded;

protected:
    void OnFrame() override;

private:
    friend Reflection;

    void UpdateText(std::int64_t seconds);

    Ref<Label> label; ///< The one on its own object when unset.
    std::string pattern;
    Date end;
    bool isCounting = false;
    std::int64_t shownSeconds = -1;
};
