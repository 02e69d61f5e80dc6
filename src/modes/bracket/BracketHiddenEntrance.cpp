/*
 * Counts taps and opens the bracket hub on the fifth, if the remote config allows it and each tap
 * came less than a second after the one before.
 */
#include "modes/bracket/BracketHiddenEntrance.h"

#include "config/ViewNames.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/UIManager.h"

REFLECT(BracketHiddenEntrance, Component) {}

void BracketHiddenEntrance::OnEnabled() {
    clickCount = 0;
}

void BracketHiddenEntrance::OnPointerClick(const PointerEvent&) {
    if (!RemoteConfigRoot::Current().bracket.hiddenKeys) return;
    constexpr double longestPause = 1; // seconds
    constexpr int neededClicks = 5;
    const double now = Clock::RealTime();
    // A slow tap isn't dropped but starts a new series at 1. The count is checked too, because
    // lastClickedAt survives a reset.
    const bool isQuick = clickCount > 0 && now - lastClickedAt < longestPause;
    lastClickedAt = now;
    clickCount = isQuick ? clickCount + 1 : 1;
    if (clickCount < neededClicks) return;
    clickCount = 0;
    UIManager::Instance()->Show(ViewNames::BracketHub);
}
