#pragma once

#include "engine/core/Component.h"

/// Makes an image the banner that comes with the season's premium pass, or hides it when there is none.
class SeasonBanner : public Component {
protected:
    void OnFirstFrame() override;
};
