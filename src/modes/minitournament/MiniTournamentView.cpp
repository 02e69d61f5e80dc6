/*
 * Shows the mini tournament's details, milestones and battle button from the data in the store.
 * Opening the screen draws the stored event at once and fetches a new one if it is too old; the
 * answer reaches FillData through the followed data. Fetch itself deals only with the loading sign
 * and with errors. The end of the countdown also calls FillData, which then takes the battle
 * button away.
 */
#include "modes/minitournament/MiniTournamentView.h"

#include "config/ViewNames.h"
#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Letters.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "localization/texts/TournamentTexts.h"
#include "matchmaking/views/FightButton.h"
#include "matchmaking/views/MatchMakingData.h"
#include "models/StateModel.h"
#include "models/modes/MiniTournamentData.h"
#include "modes/EventTime.h"
#include "modes/minitournament/MiniTournamentLine.h"
#include "store/ErrorText.h"
#include "store/GameServerAPI.h"
#include "store/actions/ModeActions.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/Follow.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/texts/TimeLeft.h"

#include <fmt/format.h>

#include <algorithm>

REFLECT(MiniTournamentView, BaseUIView) {
    FIELDS(content, emptyState, lines, noMilestones, piggy, textFeed, icon, textName, textDescription,
           textDate, timeLeft, textWins, textBattles, buttonBattle);
    METHODS(OnClickBattle);
}

void MiniTournamentView::OnFirstFrame() {
    Follow<MiniTournamentData>(this, &MiniTournamentView::FillData);
    timeLeft->onEnded.Set(this, &MiniTournamentView::FillData);
}

void MiniTournamentView::OnBeforeShow(const Any&) {
    FillData();
    if (StateModel::IsOutdated(GameServerAPI::Store()->GetMiniTournament()->updatedAt, 20)) Fetch();
}

Task<> MiniTournamentView::Fetch() {
    // Showing and hiding must use the same tag, so it is defined once.
    static constexpr const char* loadingTag = "load_mini_tournament";
    UIManager::Instance()->ShowLoading(loadingTag);
    const auto reading = GameServerAPI::DispatchReducedAsync(StoreActions::GetMiniTournament());
    const ActionPtr answer = co_await reading;
    // The loading sign goes away before any of the early exits below, so none of them can leave it
    // on screen.
    UIManager::Instance()->HideLoading(loadingTag);
    // Success needs nothing more here. Errors are dropped if they belong to an earlier player or
    // if the screen has been closed meanwhile.
    if (!answer->error || answer->isOfEarlierPlayer || !IsOpen()) co_return;
    if (IsFreezing()) { // a link has led to another page, so load the tournament again on return
        co_await Until([this] { return !IsFreezing(); });
        // The screen may have been closed during the wait, so it is checked again. The new Fetch
        // reports its own error, and the old one is not shown.
        if (IsActive()) Fetch();
        co_return;
    }
    UIManager::Instance()->ShowMessagePopup(LocText::Error(), ErrorText(*answer->error));
}

void MiniTournamentView::FillData() {
    const auto event = GameServerAPI::Store()->GetMiniTournament();
    content->SetActive(!event->IsEmpty());
    emptyState->SetActive(event->IsEmpty());
    // Everything below describes an existing event, so an empty one stops here with only the empty
    // state visible.
    if (event->IsEmpty()) return;

    const std::string& type = event->type;
    const auto& [wins, battles] = event->playerData;
    // With a maximum of 10, a player with 9 battles has one left and a player with 10 has none.
    const bool hasBattlesLeft = battles < event->maxBattles;
    const bool isOver = TimeLeft::SecondsUntil(event->endAt) == 0;
    FillLines(*event);
    piggy->SetSprite(UIHelper::Assets().GetMiniRewardSprite(type, event->GetCurrentMilestone().points));
    textFeed->SetText(hasBattlesLeft ? LocText::Tournament::FeedMe() : LocText::Tournament::ImFull());
    // Both conditions count: unused battles are no use once the event is over.
    buttonBattle->GetObject()->SetActive(hasBattlesLeft && !isOver);
    icon->SetSprite(UIHelper::Assets().miniTourIcons->GetSprite(type));
    // For a type "abc", the name's key is "mini.tour.name.abc" and the text passed along with it
    // is "ABC TOURNAMENT". The description's key is spelled differently, "mini_tour.abc_desc", so
    // the two can't share a prefix.
    textName->SetText(LocText::Get("mini.tour.name." + type, Letters::Upper(type) + " TOURNAMENT"));
    textDescription->SetText(LocText::Get("mini_tour." + type + "_desc"));
    textDate->SetText(LocText::Tournament::GpDateText(event->startAt));
    ShowEventTime(*timeLeft, event->endAt);
    textWins->SetText(LocText::Format("locid.minitour.wins", {wins}));
    textBattles->SetText(fmt::format("{}/{}", battles, event->maxBattles));
}

// Sorts a copy of the milestones from the fewest wins to the most and leaves the store's order
// alone.
void MiniTournamentView::FillLines(const MiniTournamentData& event) {
    std::vector<MiniTournamentMilestone> milestones = event.milestoneCounters;
    std::ranges::sort(milestones, {}, &MiniTournamentMilestone::points);
    noMilestones->SetActive(milestones.empty());
    // The loop below pairs lines and milestones by index, so there must be a line for each
    // milestone before it starts.
    UIHelper::ResizeListEntries(lines, static_cast<int>(std::ssize(milestones)));
    for (std::size_t i = 0; i < milestones.size(); ++i)
        lines[i]->Setup(event.type, milestones[i], event.playerData.totalWins);
}

void MiniTournamentView::OnClickBattle() {
    // The tournament's ID is read at the time of the tap, so the request names the event that is
    // in the store then.
    const MMRequest request{.matchMode = MMRequest::MatchMode::MiniTournament,
                            .tournamentID = GameServerAPI::Store()->GetMiniTournament()->id};
    UIManager::Instance()->Show(ViewNames::HomeMatchMaking,
                                {.initData = MatchMakingData{request}, .tapFaderToClose = false});
}
