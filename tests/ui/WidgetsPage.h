#pragma once

#include "engine/core/Frame.h"
#include "engine/core/Scenes.h"
#include "engine/ui/Toggle.h"

/// Opens a tab of the Widgets scene, which shows all widgets.
inline void OpenWidgetsPage(const char* tab) {
    if (Scenes::GetActiveName() != "Widgets") Scenes::Start("Widgets");
    Scenes::Find(tab)->GetComponent<Toggle>()->SetValue(true);
    for (int i = 0; i < 10; ++i) Frame::Run(0.02);
}
