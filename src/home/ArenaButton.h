#pragma once

#include "engine/core/Component.h"

class Graphic;
class Label;
class LocalizedText;

/// Shows the player's score on the home's arena button, and how much of it is lost at midnight. The
/// FightButton on the same object handles the press.
class ArenaButton : public Component {
public:
    /// Called by FightButton after a press, if nothing prevents a battle.
    void OpenMatchMaking();

protected:
    void OnFirstFrame() override;
    void OnEnabled() override;
    void OnFrame() override;

private:
    friend Reflection;

    void Refresh();

    /// Contains the score. During a search for an opponent, `searching` is shown instead.
    Ref<SceneObject> standing;
    Ref<SceneObject> searching;
    Ref<SceneObject> panelDecay;
    /// Yellow if the player loses part of the score at midnight, otherwise green.
    Ref<Graphic> decayBubble;
    Ref<Label> textArenaScore;
    Ref<Label> textArenaDecayScore;
    Ref<LocalizedText> textArenaDecayTimer;
};
