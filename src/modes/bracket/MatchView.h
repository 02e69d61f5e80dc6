#pragma once

#include "engine/core/Component.h"

class BracketData;
class Label;
class MatchSideView;
struct BracketMatch;

/// A match on the board: its number, and both sides with their scores. One that can be played now stands out.
class MatchView : public Component {
public:
    void Setup(const BracketData& bracket, const BracketMatch& match);

    /// For the layout
    void OnClickWatch();

private:
    friend Reflection;

    Ref<Label> textOrder;
    Ref<SceneObject> bgStatus;
    Ref<SceneObject> buttonWatch;
    Ref<MatchSideView> side1;
    Ref<MatchSideView> side2;
};
