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
/// Of the button over the window, from under which the lowest matches can be scrolled.
static constexpr float buttonHeight = 216;

void BracketView::OnCreated() {
    scroll = GetComponent<ScrollView>();
    scroll->onValueChanged.Add(this, &BracketView::Fill);
}

void BracketView::Show(std::shared_ptr<const BracketData> shown, const BracketMatch* start) {
    const bool isOther = !bracket || bracket->tournament.id != shown->tournament.id;
    const bool isFurther = start && start->id != std::exchange(startId, start->id);
    for (auto& [match, view] : matchViews) freeViews.push_back(view);
    matchViews.clear();
    bracket = std::move(shown);
    plan = BracketPlan(*bracket);
    Resize();
    ShowLines();
    ShowRounds();
    if (isOther || isFurther) {
        const BracketPlan::Place* place = plan.Find(start);
        CentreAt(place ? place->area.Center() : Vec2());
    }
    Fill();
}

void BracketView::Resize() {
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

void BracketView::Fill() {
    if (!bracket) return;
    const Rect window = GetWindow();
    for (std::size_t i = 0; i < plan.GetRounds().size(); ++i) {
        // A title stays at the window's upper edge while its matches pass.
        Rect area = plan.GetRounds()[i].area;
        const float top = std::min(area.y + area.height, window.y + window.height);
        area.y = std::max(top - BracketPlan::titleHeight, area.y);
        area.height = BracketPlan::titleHeight;
        Put(*roundViews[i], area);
    }
    std::erase_if(matchViews, [&](const auto& shown) {
        const bool isGone = !plan.Find(shown.first)->area.Overlaps(window);
        if (isGone) freeViews.push_back(shown.second);
        return isGone;
    });
    for (const BracketPlan::Place& place : plan.GetPlaces()) {
        if (!place.area.Overlaps(window) || matchViews.contains(place.match)) continue;
        if (freeViews.empty())
            freeViews.push_back(templateMatch->GetObject()
                                    ->Copy(templateMatch->GetObject()->GetParent())
                                    ->GetComponent<MatchView>());
        const Ref<MatchView> view = freeViews.back();
        freeViews.pop_back();
        view->GetObject()->SetActive(true);
        Put(*view, place.area);
        view->Setup(*bracket, *place.match);
        matchViews[place.match] = view;
    }
    for (const Ref<MatchView>& view : freeViews) view->GetObject()->SetActive(false);
}

void BracketView::Put(const Component& view, const Rect& area) {
    view.GetRectTransform()->SetAnchoredPosition(area.Center());
}

Rect BracketView::GetWindow() const {
    const RectTransform& window = *scroll->GetRectTransform();
    const Affine toBoard = board->GetWorldMatrix().Inverse() * window.GetWorldMatrix();
    return Rect::FromCorners(toBoard * window.GetRect().Min(), toBoard * window.GetRect().Max());
}

void BracketView::CentreAt(Vec2 place) {
    const RectTransform& window = *scroll->GetRectTransform();
    const Affine toWindow = window.GetWorldMatrix().Inverse() * board->GetWorldMatrix();
    rectContent->SetAnchoredPosition(rectContent->GetAnchoredPosition() + window.GetRect().Center() -
                                     toWindow * place);
    const Vec2 value = scroll->GetValue(), seen = scroll->GetSeenShare();
    scroll->SetValueSilently(
        {seen.x < 1 ? std::clamp(value.x, 0.0f, 1.0f) : 0, seen.y < 1 ? std::clamp(value.y, 0.0f, 1.0f) : 1});
}

void BracketView::OnClickZoomIn() {
    Zoom(0.2f);
}

void BracketView::OnClickZoomOut() {
    if (rectContent->GetLocalScale().x >= 0.3f) Zoom(-0.2f);
}

void BracketView::Zoom(float by) {
    const Vec2 centre = GetWindow().Center();
    rectContent->SetLocalScale(rectContent->GetLocalScale() + Vec2{by, by});
    Resize();
    CentreAt(centre);
    Fill();
}
