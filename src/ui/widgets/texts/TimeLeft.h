#pragma once

#include "engine/core/Component.h"
#include "engine/data/Date.h"

#include <cstdint>
#include <string>

class Label;

/// Counts down to a moment of server time in a label, such as "Ends in 2h 5m", and reports when the time is
/// over. All screens that show a remaining time use it:
///
///     timeLeft->Show(season->endsAt, LocText::Guild::SeasonEndsTimer());
class TimeLeft : public Component {
public:
    /// Shows `text` with the remaining time in place of "{d}". If `end` is over already, onEnded is raised in
    /// the next frame.
    void Show(const Date& end, std::string text = "{d}");
    /// Shows this text instead, and stops counting.
    void Stop(const std::string& text = "");

    /// The seconds until `moment`, rounded up; 0 if it has passed.
    static std::int64_t SecondsUntil(const Date& moment);
    /// When the server's next day begins.
    static Date NextMidnight();

    Event<> onEnded;

protected:
    void OnFrame() override;

private:
    friend Reflection;

    void UpdateText(std::int64_t seconds);

    Ref<Label> label; ///< By default, the one on its own object.
    std::string pattern;
    Date end;
    bool isCounting = false;
    std::int64_t shownSeconds = -1;
};
