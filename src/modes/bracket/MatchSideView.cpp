/*
 * Fills in one participant's half of a match: seed, name, scores, and a highlight if it's the
 * player. Setup overwrites everything, with blanks for a null side or an unknown participant, so a
 * reused view keeps nothing from its previous match. It also stores the address that OnClickUser
 * needs to open the profile.
 */
#include "modes/bracket/MatchSideView.h"

#include "app/constants/GameColors.h"
#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "models/LoginData.h"
#include "social/friends/PlayerView.h"
#include "store/GameServerAPI.h"

#include <fmt/ranges.h>

#include <cstdint>
#include <numeric>

REFLECT(MatchSideView, Component) {
    FIELDS(textSeed, textName, textAllScores, textScore, highlight);
    METHODS(OnClickUser);
}

void MatchSideView::Setup(const BracketData& bracket, const BracketMatch& match,
                          const BracketMatch::ParticipantPoints* side) {
    const std::vector<int> scores = side ? side->scores : std::vector<int>();
    const BracketParticipant* participant = side ? bracket.FindParticipant(*side) : nullptr;
    address = participant ? participant->GetAddress() : "";
    textSeed->SetText(participant ? std::to_string(participant->seed) : "");
    textName->SetText(participant ? participant->GetDisplayName() : "");
    // A single game's score isn't listed, since it equals the total.
    textAllScores->SetText(scores.size() > 1 ? fmt::format("{}", fmt::join(scores, " ")) : "");
    // The type of the initial value makes this a 64-bit sum. Scores of 3 and 1 are listed as "3 1"
    // and add up to 4.
    const std::int64_t total = std::accumulate(scores.begin(), scores.end(), std::int64_t());
    // No scores at all leave the field blank, whereas a single score of 0 is shown as a total.
    textScore->SetText(scores.empty() ? "" : CommonExtensions::FormatShortNumber(total));
    const bool isWinner = participant && match.winnerId == participant->id;
    for (Label* text : {&*textName, &*textScore})
        text->SetColor(GameColors::FromHex(isWinner ? "accent-dark" : "ink"));
    highlight->SetActive(participant && GameServerAPI::Store()->GetLoginData()->IsMe(address));
}

void MatchSideView::OnClickUser() {
    // The address is empty while the participant isn't known, and then a tap does nothing.
    if (!address.empty()) PlayerView::OpenProfile(address);
}
