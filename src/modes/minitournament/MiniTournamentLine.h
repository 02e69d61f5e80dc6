#pragma once

#include "engine/core/Component.h"
#include "models/modes/MiniTournamentData.h"

class Image;
class Label;

/// A milestone in the list: a number of wins, and how many players have exactly that many.
class MiniTournamentLine : public Component {
public:
    /// `wins` is the player's own number of wins.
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
