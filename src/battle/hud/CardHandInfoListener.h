#pragma once

#include "engine/core/Component.h"

#include <string>

class Label;

/// A team's energy and how many cards it has where. A number that changes gives a small hop.
class CardHandInfoListener : public Component {
public:
    /// -1 shows none.
    void Setup(int team);

protected:
    void OnCreated() override;

private:
    friend Reflection;

    Ref<Label> energy;
    Ref<Label> secret;
    Ref<Label> handCard;
    Ref<Label> discard;
    int teamNo = -1;
};
