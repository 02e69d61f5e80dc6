#pragma once

#include "engine/core/Component.h"
#include "models/modes/BracketData.h"

#include <string>

class Label;

/// One side of a match: the player's seed, name and scores. A tap opens the profile.
class MatchSideView : public Component {
public:
    /// Stays empty if `side` is null or has no participant yet.
    void Setup(const BracketData& bracket, const BracketMatch& match,
               const BracketMatch::ParticipantPoints* side);

    /// Called by the layout
    void OnClickUser();

private:
    friend Reflection;

    Ref<Label> textSeed;
    Ref<Label> textName;
    Ref<Label> textAllScores; ///< one for each game
    Ref<Label> textScore;
    Ref<SceneObject> highlight; ///< shown if this is the player

    std::string address;
};
