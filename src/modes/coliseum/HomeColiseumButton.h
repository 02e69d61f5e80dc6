#pragma once

#include "engine/core/Component.h"

#include <vector>

class Label;

/// The home screen's button for the coliseum. It shows the progress of the player's session, or the cost of
/// the next one.
class HomeColiseumButton : public Component {
public:
    void Refresh();
    // Called by the layout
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
    /// One for each loss so far. Their parents are placeholders, one for each possible loss.
    std::vector<Ref<SceneObject>> loseMarks;
};
