#pragma once

#include "engine/core/Component.h"

class Label;

/// Shows the name and the benefits of the player's reputation on the home screen. The texts, and whether it
/// is shown at all, come from the remote configuration.
class MyReputationView : public Component {
protected:
    void OnCreated() override;

private:
    friend Reflection;
    void FillData();

    Ref<Label> textName;
    Ref<Label> textRange;
    Ref<Label> textDesc;
};
