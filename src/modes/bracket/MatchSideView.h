#pragma once

#include "engine/core/Component.h"
#include "models/modes/BracketData.h"

#include <string>

class Label;

/// One of the two who play a match: seed, name and scores. A tap leads to the profile.
class MatchSideView : public Component {
public:
    /// Without a side, or while nobody has got that far, it stays empty.
    void Setup(const BracketData& bracket, const BracketMatch& match,
               const BracketMatch::ParticipantPoints* side);

    /// For the layout
    void OnClickUser();

private:
    friend Reflection;

    Ref<Label> textSeed;
    Ref<Label> textName;
    Ref<Label> textAllScores; ///< Of each game.
    Ref<Label> textScore;
    Ref<SceneObject> highlight; ///< The player himself.

    std::string address;
};
