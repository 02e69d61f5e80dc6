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

/// The board of a bracket, which scrolls both ways and can be zoomed. It may have hundreds of matches: only
/// those in the window have a box.
class BracketView : public Component {
public:
    /// Opens at this match, or else at the beginning. The same tournament stays where it is until the match
    /// is another one.
    void Show(std::shared_ptr<const BracketData> bracket, const BracketMatch* start);

    // For the layout
    void OnClickZoomIn();
    void OnClickZoomOut();

protected:
    void OnCreated() override;

private:
    friend Reflection;

    void ResizeContent();
    void ShowLines();
    void ShowRounds();
    /// Has to be called whenever another part of the board comes into view.
    void UpdateVisibleParts();
    void PinRoundTitles(const Rect& visibleArea);
    void ShowMatches(const Rect& visibleArea);
    Ref<MatchView> TakeUnusedView();
    void Zoom(float by);
    /// What is seen, in the plan's units.
    Rect GetVisibleArea() const;
    void CenterOn(Vec2 point);
    static void MoveTo(const Component& view, const Rect& area);

    Ref<ScrollView> scroll;         ///< On its own object.
    Ref<RectTransform> rectContent; ///< What is scaled.
    Ref<RectTransform> board;       ///< The plan's origin.
    Ref<BracketLines> lines;
    Ref<BracketLines> ownLines; ///< The player's way.
    Ref<RoundView> templateRound;
    Ref<MatchView> templateMatch;

    std::shared_ptr<const BracketData> bracket;
    int startMatchId = 0; ///< The match at which it has opened.
    BracketPlan plan;
    std::vector<Ref<RoundView>> roundViews;
    std::map<const BracketMatch*, Ref<MatchView>> matchViews; ///< Those that are seen.
    std::vector<Ref<MatchView>> unusedViews;
};
