#pragma once

#include "engine/core/Component.h"

class Label;

/// Ends the player's card picking for this round. It is highlighted if no other card can be played. Once the
/// player is ready, it says that the opponent is still picking.
class CardBattleReadyButton : public Component {
public:
    enum class Mode { Normal, Highlight, Waiting };

    /// Sets the player's team, 0 or 1.
    void Init(int team) { myTeam = team; }

    void SetMode(Mode mode);

protected:
    void OnCreated() override;

private:
    friend Reflection;

    void UpdateMode();
    bool HasPlayableCard() const;

    Ref<SceneObject> highlight;
    Ref<Label> label;
    int myTeam = 0;
    bool isWaiting = false;
};
