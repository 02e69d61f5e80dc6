#pragma once

#include "engine/core/Component.h"

struct BattleCaptchaSignal;

/// Belongs into the scene of a battle, where it shows the captchas that the battle server wants solved.
class IngameCaptcha : public Component {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnAsked(const BattleCaptchaSignal& signal);
};
