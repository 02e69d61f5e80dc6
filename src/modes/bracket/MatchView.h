#pragma once

#include "engine/core/Component.h"

class BracketData;
class Label;
class MatchSideView;
struct BracketMatch;

/// A match on the board: its number, and both sides with their scores. Highlighted if it can be played now.
class MatchView : public Component {
public:
    void Setup(const BracketData& bracket, const BracketMatch& match);

    /// Called by the layout
    void OnClickWatch();

private:
    friend Reflection;

    Ref<Label> textOrder;
    Ref<SceneObject> bgStatus;
    Ref<SceneObject> buttonWatch;
    Ref<MatchSideView> side1;
    Ref<MatchSideView> side2;
};
