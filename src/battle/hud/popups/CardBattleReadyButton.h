#pragma once

#include "engine/core/Component.h"

class Label;

/// Ends the player's picking of cards. It calls for attention once he can't play another one, and then says
/// that the opponent still thinks.
class CardBattleReadyButton : public Component {
public:
    enum class Mode { Normal, Highlight, Waiting };

    /// Whose cards count: 0 or 1.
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
