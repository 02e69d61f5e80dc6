#include "ui/widgets/texts/TimeLeft.h"

#include "app/Main.h"
#include "app/util/FormatUtil.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"

#include <algorithm>

REFLECT(TimeLeft, Component) {
    FIELD(label).Optional();
    FIELD(onEnded);
}

void TimeLeft::Show(std::int64_t unixSeconds, std::string text) {
    end = unixSeconds;
    pattern = std::move(text);
    shown = -1;
    OnFrame();
}

void TimeLeft::Stop(const std::string& text) {
    end = 0;
    if (!label) label = GetComponent<Label>();
    label->SetText(text);
}

void TimeLeft::OnFrame() {
    if (end == 0) return;
    const std::int64_t left = std::max<std::int64_t>(end - Main::TrustedServerUnixTimeS(), 0);
    if (left == shown) return;
    shown = left;
    if (!label) label = GetComponent<Label>();
    std::string text = pattern;
    if (const std::size_t at = text.find("{d}"); at != std::string::npos)
        text.replace(at, 3, FormatUtil::FormatDuration(left));
    label->SetText(text);
    if (left > 0) return;
    end = 0;
    onEnded();
}
