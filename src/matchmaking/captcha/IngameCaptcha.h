#pragma once

#include "engine/core/Component.h"

struct BattleCaptchaSignal;

/// Part of the battle scene: shows the captchas that the battle server demands.
class IngameCaptcha : public Component {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnAsked(const BattleCaptchaSignal& signal);
};
