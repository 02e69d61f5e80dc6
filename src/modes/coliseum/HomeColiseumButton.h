#pragma once

#include "engine/core/Component.h"

#include <vector>

class Label;

/// The coliseum at home: how the player's session goes, or what the next one costs.
class HomeColiseumButton : public Component {
public:
    void Refresh();
    // For the layout
    void OnClick();

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    Ref<SceneObject> iconNormal;
    Ref<SceneObject> iconPremium;

    // Without a session
    Ref<SceneObject> emptyLayer;
    Ref<Label> ticketText;
    Ref<Label> premiumTicketText;

    Ref<SceneObject> ongoingLayer;
    Ref<Label> winText;
    /// One for each loss. Each lies in a holder, which is seen when there may be so many.
    std::vector<Ref<SceneObject>> loseMarks;
};
