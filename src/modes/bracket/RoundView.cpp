/*
 * Titles a round by its sign: with the default texts, 3 gives "Round 3" and -3 gives "Losers Round
 * 3".
 */
#include "modes/bracket/RoundView.h"

#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"

REFLECT(RoundView, Component) {
    FIELDS(textRound);
}

void RoundView::Setup(int round) {
    static constexpr LocText::Text winners{"locid.bracket.round", "Round {N}"},
        losers{"locid.bracket.round.losers", "Losers Round {N}"};
    textRound->SetText(round > 0 ? winners({round}) : losers({-round}));
}
