#pragma once

#include "engine/core/Component.h"
#include "modes/bracket/BracketPlan.h"

#include <map>
#include <memory>
#include <vector>

class BracketLines;
class MatchView;
class RoundView;
class ScrollView;

/// The board of a bracket, which can be scrolled in both directions and zoomed. As there may be hundreds of
/// matches, only the visible ones have a MatchView.
class BracketView : public Component {
public:
    /// Scrolls to the match `start`, or to the beginning if that is null. If the same tournament is shown
    /// again, this only happens if `start` has changed.
    void Show(std::shared_ptr<const BracketData> bracket, const BracketMatch* start);

    // Called by the layout
    void OnClickZoomIn();
    void OnClickZoomOut();

protected:
    void OnCreated() override;

private:
    friend Reflection;

    void ResizeContent();
    void ShowLines();
    void ShowRounds();
    /// Has to be called whenever the visible area changes.
    void UpdateVisibleParts();
    void PinRoundTitles(const Rect& visibleArea);
    void ShowMatches(const Rect& visibleArea);
    Ref<MatchView> TakeUnusedView();
    void Zoom(float by);
    /// The visible part of the board, in the plan's coordinates.
    Rect GetVisibleArea() const;
    void CenterOn(Vec2 point);
    static void MoveTo(const Component& view, const Rect& area);

    Ref<ScrollView> scroll;         ///< on the same object
    Ref<RectTransform> rectContent; ///< scaled for zooming
    Ref<RectTransform> board;       ///< its position is the plan's origin
    Ref<BracketLines> lines;
    Ref<BracketLines> ownLines; ///< the lines between the player's matches
    Ref<RoundView> templateRound;
    Ref<MatchView> templateMatch;

    std::shared_ptr<const BracketData> bracket;
    int startMatchId = 0; ///< id of the last `start`
    BracketPlan plan;
    std::vector<Ref<RoundView>> roundViews;
    std::map<const BracketMatch*, Ref<MatchView>> matchViews; ///< the visible ones
    std::vector<Ref<MatchView>> unusedViews;
};
