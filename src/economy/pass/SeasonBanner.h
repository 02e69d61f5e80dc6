#pragma once

#include "engine/core/Component.h"

/// Shows the banner of the season's premium pass, or hides its image if there is none.
class SeasonBanner : public Component {
protected:
    void OnFirstFrame() override;
};
