/*
 * Shows a bracket as a board that scrolls and zooms, with a small set of match views that are
 * reused. Show builds a BracketPlan, from which the lines, titles and matches get their positions.
 * After that, each scroll or zoom leads to UpdateVisibleParts, which pins the round titles and
 * hands the views of matches that left the visible area to those that entered it. The plan and the
 * keys of matchViews point into `bracket`, so these three have to be replaced together.
 */
#include "modes/bracket/BracketView.h"

#include "app/util/CommonUtil.h"
#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/ScrollView.h"
#include "models/LoginData.h"
#include "models/modes/BracketData.h"
#include "modes/bracket/BracketLines.h"
#include "modes/bracket/MatchView.h"
#include "modes/bracket/RoundView.h"
#include "store/GameServerAPI.h"

#include <algorithm>
#include <utility>

REFLECT(BracketView, Component) {
    FIELDS(rectContent, board, lines, ownLines, templateRound, templateMatch);
    METHODS(OnClickZoomIn, OnClickZoomOut);
}

static constexpr Vec2 margins = {96, 48};
/// Extra space below the board, so that its lowest matches can be scrolled out from under the button.
static constexpr float buttonHeight = 216;

void BracketView::OnCreated() {
    scroll = GetComponent<ScrollView>();
    scroll->onValueChanged.Add(this, &BracketView::UpdateVisibleParts);
}

void BracketView::Show(std::shared_ptr<const BracketData> shown, const BracketMatch* start) {
    const bool isOtherTournament = !bracket || bracket->tournament.id != shown->tournament.id;
    // A null `start` doesn't count as a change, and startMatchId keeps the last real one.
    const bool isOtherStart = start && start->id != startMatchId;
    if (start) startMatchId = start->id;
    // Has to happen before `bracket` is replaced: the keys point to matches of the old bracket,
    // which may be freed then. The views themselves are set up again by ShowMatches.
    for (auto& [match, view] : matchViews) unusedViews.push_back(view);
    matchViews.clear();
    bracket = std::move(shown);
    plan = BracketPlan(*bracket);
    ResizeContent();
    ShowLines();
    ShowRounds();
    // A mere reload of the same tournament keeps the place to which the player has scrolled.
    if (isOtherTournament || isOtherStart) {
        // If `start` is null, Find returns null too, since each box has a match.
        const BracketPlan::MatchBox* box = plan.Find(start);
        const Vec2 upperLeftCorner;
        CenterOn(box ? box->area.Center() : upperLeftCorner);
    }
    UpdateVisibleParts();
}

void BracketView::ResizeContent() {
    // The content is scaled but the button isn't, so the space is divided by the scale: at 0.5 it
    // takes 432 units to cover 216.
    rectContent->SetSize(plan.GetSize() + margins + Vec2{0, buttonHeight / rectContent->GetLocalScale().y});
}

void BracketView::ShowLines() {
    const auto isMine = [&](const BracketMatch& match) {
        return std::ranges::any_of(match.pointsByParticipant, [&](const auto& side) {
            const auto* one = bracket->FindParticipant(side);
            return one && GameServerAPI::Store()->GetLoginData()->IsMe(one->GetAddress());
        });
    };
    std::vector<Rect> own, others;
    for (const BracketPlan::Link& link : plan.GetLinks()) {
        // A line is the player's own only if they are in both matches. The line to the next match
        // of someone who beat them belongs to the others.
        std::vector<Rect>& all = isMine(*link.from) && isMine(*link.to) ? own : others;
        all.insert(all.end(), link.strokes.begin(), link.strokes.end());
    }
    lines->Show(std::move(others));
    ownLines->Show(std::move(own));
}

void BracketView::ShowRounds() {
    CommonUtil::ShowCachedViews(
        templateRound, plan.GetRounds(), roundViews,
        [](RoundView& view, const BracketPlan::Round& round) { view.Setup(round.number); });
}

void BracketView::UpdateVisibleParts() {
    if (!bracket) return;
    const Rect visibleArea = GetVisibleArea();
    PinRoundTitles(visibleArea);
    ShowMatches(visibleArea);
}

void BracketView::PinRoundTitles(const Rect& visibleArea) {
    for (std::size_t i = 0; i < plan.GetRounds().size(); ++i) {
        // A title stays at the upper edge of the visible area while its matches scroll past.
        Rect area = plan.GetRounds()[i].area;
        // Y grows upwards, so y + height is the upper edge. For a column from -1000 to 0 and a
        // visible area that ends at -300, the title's area starts at -364.
        const float top = std::min(area.y + area.height, visibleArea.y + visibleArea.height);
        // The lower limit keeps the title inside its column: if the visible area ends at -980, the
        // title stops at -1000 instead of -1044.
        area.y = std::max(top - BracketPlan::titleHeight, area.y);
        area.height = BracketPlan::titleHeight;
        MoveTo(*roundViews[i], area);
    }
}

void BracketView::ShowMatches(const Rect& visibleArea) {
    // The plan has all matches that are shown, since Show removes those of the previous plan.
    const auto isOutOfView = [&](const auto& shown) {
        return !plan.Find(shown.first)->area.Overlaps(visibleArea);
    };
    // Views are collected before their entries are erased, and both happen before the loop below,
    // so that matches coming into view can take them over at once.
    for (const auto& shown : matchViews) {
        if (isOutOfView(shown)) unusedViews.push_back(shown.second);
    }
    std::erase_if(matchViews, isOutOfView);

    for (const BracketPlan::MatchBox& box : plan.GetMatchBoxes()) {
        // A match that already has a view is skipped, so its view isn't set up again on each
        // scroll.
        if (!box.area.Overlaps(visibleArea) || matchViews.contains(box.match)) continue;
        const Ref<MatchView> view = TakeUnusedView();
        view->GetObject()->SetActive(true);
        MoveTo(*view, box.area);
        view->Setup(*bracket, *box.match);
        matchViews[box.match] = view;
    }
    // Done last, when only the views that no match took over are left in the list.
    for (const Ref<MatchView>& view : unusedViews) view->GetObject()->SetActive(false);
}

Ref<MatchView> BracketView::TakeUnusedView() {
    if (unusedViews.empty()) {
        SceneObject* original = templateMatch->GetObject();
        // The copy gets the template's parent, so that the plan's positions mean the same for
        // both.
        return original->Copy(original->GetParent())->GetComponent<MatchView>();
    }
    const Ref<MatchView> view = unusedViews.back();
    unusedViews.pop_back();
    return view;
}

void BracketView::MoveTo(const Component& view, const Rect& area) {
    view.GetRectTransform()->SetAnchoredPosition(area.Center());
}

Rect BracketView::GetVisibleArea() const {
    const RectTransform& window = *scroll->GetRectTransform();
    // Goes from the window through world space to the board, which accounts for both scrolling and
    // zoom.
    const Affine toBoard = board->GetWorldMatrix().Inverse() * window.GetWorldMatrix();
    return Rect::FromCorners(toBoard * window.GetRect().Min(), toBoard * window.GetRect().Max());
}

void BracketView::CenterOn(Vec2 point) {
    const RectTransform& window = *scroll->GetRectTransform();
    const Affine toWindow = window.GetWorldMatrix().Inverse() * board->GetWorldMatrix();
    const Vec2 middle = window.GetRect().Center();
    const Vec2 current = toWindow * point;
    // Moves the content by the distance from the point's current place to the middle of the
    // window.
    rectContent->SetAnchoredPosition(rectContent->GetAnchoredPosition() + middle - current);
    // The board must not be scrolled beyond its ends. If all of it is visible, it stays in the upper left
    // corner, where the value is (0, 1).
    const Vec2 value = scroll->GetValue();
    const Vec2 visibleShare = scroll->GetVisibleShare();
    const float x = visibleShare.x < 1 ? std::clamp(value.x, 0.0f, 1.0f) : 0;
    const float y = visibleShare.y < 1 ? std::clamp(value.y, 0.0f, 1.0f) : 1;
    // Set silently, so Show and Zoom call UpdateVisibleParts themselves afterwards.
    scroll->SetValueSilently({x, y});
}

void BracketView::OnClickZoomIn() {
    Zoom(0.2f);
}

void BracketView::OnClickZoomOut() {
    // From a scale of 1, the steps are 0.8, 0.6, 0.4 and 0.2, where it stops. The scale must not
    // reach 0, because ResizeContent divides by it and GetVisibleArea inverts the board's matrix.
    if (rectContent->GetLocalScale().x >= 0.3f) Zoom(-0.2f);
}

void BracketView::Zoom(float by) {
    // Taken before the scale changes. It's in the board's coordinates, which zooming doesn't
    // affect, so CenterOn can bring the same point back to the middle.
    const Vec2 center = GetVisibleArea().Center();
    rectContent->SetLocalScale(rectContent->GetLocalScale() + Vec2{by, by});
    ResizeContent();
    CenterOn(center);
    UpdateVisibleParts();
}
