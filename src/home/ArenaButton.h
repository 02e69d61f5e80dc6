#pragma once

#include "engine/core/Component.h"

#include <memory>
#include <string>

class Graphic;
class Label;
class LocalizedText;
class PlayerStatData;

/// The way into battle, with the player's score in the arena, part of which fades every day.
class ArenaButton : public Component {
public:
    /// For the layout's button: opens the matchmaking, or says why not.
    void GotoArena();

protected:
    void OnFirstFrame() override;
    void OnEnabled() override;
    void OnFrame() override;

private:
    friend Reflection;

    void Refresh();
    void ShowMayBattle(bool mayBattle);
    void WaitForClient();
    /// Battles of a player who must prove that he is one begin with a check.
    void CheckInGame(const std::string& trackingToken);
    void OnChecked(bool mayBattle);
    static void OpenMatchMaking();

    /// The score, in whose place is shown that a search goes on while the player looks around.
    Ref<SceneObject> standing;
    Ref<SceneObject> searching;
    Ref<SceneObject> panelDecay;
    /// Tells whether something fades tonight.
    Ref<Graphic> decayBubble;
    Ref<Label> textArenaScore;
    Ref<Label> textArenaDecayScore;
    Ref<LocalizedText> textArenaDecayTimer;

    /// How many seconds the press of a player still counts who came before the client was ready; -1 for none.
    float pendingQueueDelay = -1;
};
