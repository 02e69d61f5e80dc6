#pragma once

#include "engine/core/Component.h"

class Label;

/// At home: what the player's reputation is called and good for. The remote configuration has the words, and
/// says whether it is there at all.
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
