#pragma once

#include "SignedIn.h"

/// For tests of the home screen, with Mila signed in.
class HomeTest : public SignedIn {
protected:
    static void Open() { Show(ViewNames::HomeCentre, {.faderAlpha = 0, .tapFaderToClose = false}); }
};
