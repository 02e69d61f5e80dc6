#pragma once

#include "engine/core/Component.h"
#include "models/modes/MiniTournamentData.h"

class Image;
class Label;

/// A milestone in the list: how many wins it takes, and how many players are there.
class MiniTournamentLine : public Component {
public:
    /// `wins` are the player's own.
    void Setup(const std::string& type, const MiniTournamentMilestone& milestone, int wins);

private:
    friend Reflection;

    Ref<Image> iconReward;
    Ref<Label> textPoints;
    Ref<Label> textPlayers;
    Ref<SceneObject> objReward;
    Ref<SceneObject> objReached;
    Ref<SceneObject> objCurrent;
};
