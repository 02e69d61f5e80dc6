#pragma once

#include "SignedIn.h"

/// Mila looks at her home.
class HomeTest : public SignedIn {
protected:
    static void Open() { Show(ViewNames::HomeCentre, {.faderAlpha = 0, .tapFaderToClose = false}); }
};
