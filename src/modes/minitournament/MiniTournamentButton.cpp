/*
 * Shows the mini tournament on the home screen and keeps its data current. Enabling the component,
 * a change in the followed data and the end of the countdown can all lead to Fetch, whose
 * conditions decide whether a request is really sent. Refresh then draws from the store, or hides
 * the button if there is no event or the account isn't in Web3 mode.
 */
#include "modes/minitournament/MiniTournamentButton.h"

#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/LayoutElement.h"
#include "localization/LocText.h"
#include "models/PlayerStatData.h"
#include "models/modes/MiniTournamentData.h"
#include "modes/EventTime.h"
#include "store/GameServerAPI.h"
#include "store/actions/ModeActions.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/Follow.h"
#include "ui/framework/UIHelper.h"
#include "ui/widgets/choices/AlertNumberController.h"
#include "ui/widgets/texts/TimeLeft.h"

#include <fmt/format.h>

REFLECT(MiniTournamentButton, Component) {
    FIELDS(button, badge, piggy, league, timeLeft, textWins, textBattles);
}

void MiniTournamentButton::OnCreated() {
    Follow<MiniTournamentData, PlayerStatData>(this, &MiniTournamentButton::Refresh);
    // When the time is over, the redraw takes away the badge and switches to the text for an ended
    // event.
    timeLeft->onEnded.Set(this, &MiniTournamentButton::Refresh);
}

void MiniTournamentButton::Fetch() {
    if (isFetching || !AccountMode::IsWeb3Mode() ||
        !GameServerAPI::Store()->GetMiniTournament()->IsOutdated())
        return;
    // The flag is set before the request, since changes in the store call Refresh and thereby
    // Fetch again while the answer is pending.
    isFetching = true;
    GameServerAPI::Dispatch(StoreActions::GetMiniTournament(), {this, [this] { isFetching = false; }});
}

void MiniTournamentButton::Refresh() {
    Fetch(); // finished battles mark the data as outdated
    const auto event = GameServerAPI::Store()->GetMiniTournament();
    button->SetActive(!event->IsEmpty() && AccountMode::IsWeb3Mode());
    LayoutElement::Of(*GetObject()).SetIgnoresLayout(!button->IsActive()); // otherwise it would leave a gap
    if (!button->IsActive()) return;
    const MiniTournamentMilestone milestone = event->GetCurrentMilestone();
    // A reward alone is not enough for the dot; the event must also still be running.
    badge->SetDot(milestone.hasReward && TimeLeft::SecondsUntil(event->endAt) > 0);
    const DefaultAssets& assets = UIHelper::Assets();
    piggy->SetSprite(assets.GetMiniRewardSprite(event->type, milestone.points));
    // If there is no icon for the type, the image keeps the sprite it has.
    if (const auto icon = assets.miniTourIcons->GetSprite(event->type)) league->SetSprite(icon);
    ShowEventTime(*timeLeft, event->endAt);
    // The names are bound by position, so reordering the members of `playerData` would swap wins
    // and battles without an error.
    const auto& [wins, battles] = event->playerData;
    textWins->SetText(LocText::Format("locid.minitour.wins", {wins}));
    textBattles->SetText(fmt::format("{}/{}", battles, event->maxBattles));
}
