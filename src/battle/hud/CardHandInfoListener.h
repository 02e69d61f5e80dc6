#pragma once

#include "engine/core/Component.h"

#include <string>

class Label;

/// Shows a team's energy and the number of its cards in the deck, in the hand and among the discarded ones. A
/// number hops when it changes.
class CardHandInfoListener : public Component {
public:
    /// Sets the team to show; -1 hides it.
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
