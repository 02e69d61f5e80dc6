/*
 * Fills one match of the bracket: its number, its two sides, each drawn by a view of its own, and
 * the parts shown only for a live match.
 */
#include "modes/bracket/MatchView.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/modes/BracketData.h"
#include "modes/bracket/MatchSideView.h"
#include "ui/framework/ToastHelper.h"

REFLECT(MatchView, Component) {
    FIELDS(textOrder, bgStatus, buttonWatch, side1, side2);
    METHODS(OnClickWatch);
}

void MatchView::Setup(const BracketData& bracket, const BracketMatch& match) {
    textOrder->SetText(std::to_string(match.suggestedPlayOrder));
    const auto& sides = match.pointsByParticipant;
    side1->Setup(bracket, match, !sides.empty() ? &sides[0] : nullptr);
    side2->Setup(bracket, match, sides.size() > 1 ? &sides[1] : nullptr);
    // Live means two sides, enough players and no result yet. A win or a tie takes the watch
    // button away again.
    const bool isLive = sides.size() > 1 && match.HasEnoughPlayers() && !match.winnerId && !match.tie;
    bgStatus->SetActive(isLive);
    buttonWatch->SetActive(isLive);
}

void MatchView::OnClickWatch() {
    ToastHelper::Show(LocText::Get("locid.notimplemented", "Not implemented"));
}
