/*
 * Counts six unscaled seconds from each enabling, so a slowed or paused game clock doesn't delay
 * the second text.
 */
#include "startup/WaitingSign.h"

#include "engine/core/Reflect.h"
#include "engine/core/Routine.h"
#include "engine/ui/Label.h"

REFLECT(WaitingSign, Component) {
    FIELDS(text);
}

void WaitingSign::OnEnabled() {
    StartRoutine(ShowTexts());
}

Routine WaitingSign::ShowTexts() {
    text->SetText("locid.splash.loading");
    co_await UnscaledSeconds(6);
    text->SetText("locid.splash.slow");
}
