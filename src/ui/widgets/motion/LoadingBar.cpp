/*
 * Turns a share of progress into the fill's horizontal offset and a percentage.
 */
#include "ui/widgets/motion/LoadingBar.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"

REFLECT(LoadingBar, Component) {
    FIELDS(fillProcessBar, processText);
    METHODS(SetProcess);
}

void LoadingBar::SetProcess(float progress) {
    if (fillProcessBar) {
        const float width = fillProcessBar->GetSize().x;
        // At 0.25 and a width of 400 the offset is -300, so a quarter shows.
        CommonExtensions::SetAnchoredX(fillProcessBar, (progress - 1) * width);
    }
    CommonExtensions::SetText(processText, fmt::format("{}%", static_cast<int>(progress * 100)));
}
