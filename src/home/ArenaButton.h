#pragma once

#include "engine/core/Component.h"

class Graphic;
class Label;
class LocalizedText;

/// What the way into the arena shows: the player's score, part of which fades every day. The press itself is
/// up to the FightButton beside it.
class ArenaButton : public Component {
public:
    /// For the layout, once nothing stands in the way.
    void OpenMatchMaking();

protected:
    void OnFirstFrame() override;
    void OnEnabled() override;
    void OnFrame() override;

private:
    friend Reflection;

    void Refresh();

    /// The score, in whose place is shown that a search goes on while the player looks around.
    Ref<SceneObject> standing;
    Ref<SceneObject> searching;
    Ref<SceneObject> panelDecay;
    /// Tells whether something fades tonight.
    Ref<Graphic> decayBubble;
    Ref<Label> textArenaScore;
    Ref<Label> textArenaDecayScore;
    Ref<LocalizedText> textArenaDecayTimer;
};
