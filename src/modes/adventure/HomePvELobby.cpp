/*
 * Builds the page from the campaign tables, the best scores in the store and the player's profile.
 * FetchStars requests the scores and redraws at once with what the store holds. The server's
 * answer and changes to the stored scores lead to RefreshMap again, which lays out the map before
 * it passes a stage to SelectLevel. A stage that the player picks goes through OnLevelIndexChanged
 * to the same SelectLevel, which stores it in `selectingLevel`. The fight button reads that index,
 * where -1 means that no stage is selected. The team is refreshed separately, whenever DefaultTeam
 * reports a change.
 */
#include "modes/adventure/HomePvELobby.h"

#include "app/HomeEvents.h"
#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "app/kit/Locator.h"
#include "app/util/FormatUtil.h"
#include "config/ViewNames.h"
#include "engine/core/Later.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "matchmaking/MatchFailure.h"
#include "matchmaking/views/FightButton.h"
#include "models/LocalPlayerProfile.h"
#include "models/battle/MMRequest.h"
#include "models/battle/MorvaleCampaignData.h"
#include "modes/adventure/LevelIndicateController.h"
#include "modes/adventure/LevelInfoController.h"
#include "modes/adventure/MapLayoutController.h"
#include "modes/adventure/PvELobbyMember.h"
#include "store/GameServerAPI.h"
#include "store/actions/MatchActions.h"
#include "ui/creatures/DefaultTeam.h"
#include "ui/creatures/HomeVexoGxpBar.h"
#include "ui/creatures/Vexo2dSkeletonGraphic.h"
#include "ui/framework/Follow.h"
#include "ui/framework/UIManager.h"

#include <fmt/format.h>

REFLECT(PvELobbyMember, Component) {
    FIELDS(figure, level);
}
REFLECT(HomePvELobby, BaseUIView) {
    FIELDS(mapLayoutController, levelIndicateController, levelInfoController, teamMembers, teamWaiting,
           noTeam, fightButton, worldName, starCount, waiting);
    METHODS(OnFightButtonClicked, OnSelectWorldButtonClicked, OnChangeTeamButtonClicked);
}

static constexpr int maxStars = 3;

// `stage` is a position in the world's list, while scores are looked up by id. The position isn't
// checked here, so callers must keep it below the number of stages.
static int GetStars(const CampaignWorldData& world, std::size_t stage) {
    return GameServerAPI::Store()->GetMorvaleBestScore()->GetScore(world.id, world.stages[stage].id);
}

/// Returns the number of stars won and of all stars in this world, such as "6/90".
static std::string FormatStarCount(const CampaignWorldData& world) {
    int won = 0;
    for (std::size_t i = 0; i < world.stages.size(); ++i) won += GetStars(world, i);
    return fmt::format("{}/{}", won, maxStars * world.stages.size());
}

// A world without stages counts as missing. Callers that get a world can therefore rely on at
// least one stage, so index 0 is valid.
const CampaignWorldData* HomePvELobby::GetWorld() {
    const auto* campaign = Locator<MorvaleCampaignData>::Instance();
    const CampaignWorldData* world = campaign ? campaign->GetWorld(0) : nullptr;
    return world && !world->stages.empty() ? world : nullptr;
}

// Counting stops at the first stage without stars: with 3, 1, 0 and 2 stars, the result is 2, and
// the last stage doesn't count. Used as an index, the result is the open stage after the cleared
// ones. If all are cleared, it equals the number of stages and is no valid index.
int HomePvELobby::CountCleared() {
    const CampaignWorldData* world = GetWorld();
    if (!world) return 0;
    std::size_t count = 0;
    while (count < world->stages.size() && GetStars(*world, count) > 0) ++count;
    return static_cast<int>(count);
}

void HomePvELobby::OnFirstFrame() {
    HomeEvents::AddListener<int>(HomeEventId::OnPvELobbyLevelIndexChanged, this,
                                 &HomePvELobby::OnLevelIndexChanged);
    Follow<MorvaleBestScoreData>(this, &HomePvELobby::RefreshMap);
    DefaultTeam::Follow(this, &HomePvELobby::RefreshTeamMembers);
}

void HomePvELobby::OnShown() {
    // Both resets must come before FetchStars, which redraws immediately and would otherwise keep
    // the earlier pick. The negative index also tells SelectLevel to jump to the stage without
    // scrolling, and the hidden figure then appears there without a leap.
    hasPickedStage = false;
    selectingLevel = -1;
    levelIndicateController->Hide();
    FetchStars();
}

void HomePvELobby::FetchStars() {
    const CampaignWorldData* world = GetWorld();
    // One request runs at a time; a call during it merely redraws. The flag has to be set before
    // RefreshMap, which decides by it whether to show the spinner and whether to wait with the
    // selection.
    if (world && !isFetching) {
        isFetching = true;
        GameServerAPI::Dispatch(StoreActions::GetMorvaleBestScoreByWorld(world->id),
                                ActionCallback(this, &HomePvELobby::OnStarsFetched));
    }
    RefreshMap();
}

void HomePvELobby::OnStarsFetched(const ActionPtr& action) {
    isFetching = false;
    // New players have no stars. The store reports their empty list as an error, although the request has
    // succeeded. If the request itself has failed, there is no response.
    const bool isEmptyList = action->response && action->answer["_items"].Count() == 0;
    const bool isAnswered = !action->error || isEmptyList;
    if (isAnswered) areStarsKnown = true;
    // Comes before the failure is handled: as `isFetching` is now false, the spinner disappears
    // and a stage is selected even if the player doesn't try again.
    RefreshMap();
    if (isAnswered || !IsOpen()) return;
    if (IsFreezing()) { // a link has led to another page, so load the stars again on return
        Later::Call(Until([this] { return !IsFreezing(); }), {this, &HomePvELobby::FetchStars});
        return;
    }
    const auto tryAgain = [this](bool isAgain) {
        if (isAgain) FetchStars();
    };
    // The error can be dereferenced here, because an action without one counts as answered and has
    // returned above.
    UIManager::Instance()->ShowConfirmPopup(
        LocText::Error(), MatchFailure(*action->error).message, {this, tryAgain},
        {.confirmText = LocText::Retry(), .stackPopup = false, .triesAgain = true});
}

// Until the stars are known or the request has ended, no stage is selected, since the stage to
// continue with depends on them. Scores already in the store count as known, so they appear
// without waiting for the server. A stage that the player has picked stays selected through later
// redraws.
void HomePvELobby::RefreshMap() {
    const CampaignWorldData* world = GetWorld();
    const auto stars = GameServerAPI::Store()->GetMorvaleBestScore();
    const bool isKnown = areStarsKnown || !stars->entries.empty();
    mapLayoutController->SetInfo(world, stars.get());
    waiting->SetActive(!isKnown && isFetching);
    worldName->SetText(world ? world->name : "");
    starCount->SetText(world && isKnown ? FormatStarCount(*world) : "");
    // Even if the stars can't be loaded, the first stage is open.
    if (isKnown || !isFetching) SelectLevel(hasPickedStage ? selectingLevel : FindStageToContinue());
}

int HomePvELobby::FindStageToContinue() {
    const CampaignWorldData* world = GetWorld();
    if (!world) return -1;
    // With four cleared stages, the loop looks at indexes 0 to 2. If the player last fought at
    // index 1, the result is 1; after a fight at index 3, nothing matches and the result is 4, the
    // newly opened stage. With none cleared, the loop is skipped and the result is 0.
    const int cleared = CountCleared();
    const int lastPlayed = LocalPlayerProfile::Instance()->pveInfo.stageId;
    // Players who repeat an earlier stage stay there. After the latest cleared one, the next is selected.
    for (int i = 0; i < cleared - 1; ++i) {
        if (world->stages[static_cast<std::size_t>(i)].id == lastPlayed) return i;
    }
    const bool isAllCleared = cleared >= std::ssize(world->stages);
    return isAllCleared ? 0 : cleared;
}

void HomePvELobby::OnLevelIndexChanged(int index) {
    // An index equal to the count is the open stage and passes. With two cleared stages, 0 to 2
    // can be selected, while 3 brings the message and leaves the selection as it was.
    if (index > CountCleared()) {
        UIManager::Instance()->ShowMessagePopup("", LocText::Get("locid.pve.message.unlock"));
        return;
    }
    // Set before SelectLevel, which would otherwise scroll the map under the player's finger.
    hasPickedStage = true;
    SelectLevel(index);
}

// Can be called repeatedly with the same index: the panel and the mark on the map are updated each
// time, but the map scrolls and the figure leaps only for a new one. An index outside the world
// hides the panel and removes the mark.
void HomePvELobby::SelectLevel(int index) {
    const CampaignWorldData* world = GetWorld();
    const bool exists = world && index >= 0 && index < std::ssize(world->stages);
    levelInfoController->GetObject()->SetActive(exists);
    mapLayoutController->SetChosenStage(exists ? index : -1);
    if (!exists) return;
    const auto stage = static_cast<std::size_t>(index);
    // Updated before the comparison below, because the stars may have changed while the stage is
    // the same.
    levelInfoController->SetInfo(world->stages[stage], GetStars(*world, stage));
    if (selectingLevel == index) return;
    // Has to be read before the new index overwrites the -1 that OnShown has set.
    const bool isFirst = selectingLevel < 0;
    selectingLevel = index;
    if (!hasPickedStage) { // a stage that the player has clicked is already in view
        const bool isAnimated = !isFirst;
        mapLayoutController->ScrollToStage(index, isAnimated);
    }
    levelIndicateController->GoTo(mapLayoutController->GetLevelPointPosition(index));
}

void HomePvELobby::RefreshTeamMembers() {
    const auto team = DefaultTeam::Get();
    const bool isChosen = !LocalPlayerProfile::Instance()->GetCommonData().activeTeam.empty();
    // An active team whose data isn't there yet shows the waiting sign; without an active team,
    // `noTeam` appears instead.
    teamWaiting->SetActive(isChosen && !team);
    noTeam->SetActive(!isChosen);
    std::vector<int> ids;
    constexpr bool isPlaying = true;
    for (std::size_t i = 0; i < teamMembers.size(); ++i) {
        PvELobbyMember& member = *teamMembers[i];
        // Slots beyond the team's size are hidden: two fighters in three slots leave the last one
        // empty.
        const bool hasFighter = team && i < team->fighters.size();
        member.GetObject()->SetActive(hasFighter);
        if (!hasFighter) continue;
        const std::string& vexo = team->fighters[i].fighterId;
        // A refresh with the same creature leaves its figure alone.
        if (member.figure->GetVexoId() != vexo) member.figure->SetData(vexo, isPlaying);
        member.level->Setup(vexo);
        ids.push_back(FormatUtil::ParseInt(vexo));
    }
    HomeVexoGxpBar::FetchUnknown(ids); // the members' levels, which Setup may not have known
    if (team && !team->fighters.empty()) levelIndicateController->SetInfo(team->fighters[0].fighterId);
}

void HomePvELobby::OnFrame() {
    // Disabled until the player can see which team will fight.
    fightButton->SetAvailable(selectingLevel >= 0 && !teamWaiting->IsActive());
}

void HomePvELobby::OnFightButtonClicked() {
    const CampaignWorldData* world = GetWorld();
    if (!world || selectingLevel < 0) return;
    const int stage = world->stages[static_cast<std::size_t>(selectingLevel)].id;
    const auto profile = LocalPlayerProfile::Instance();
    // Stored before the request, so that FindStageToContinue can find this stage when the view
    // opens again. It compares ids, hence the id and not the index.
    profile->pveInfo = {world->id, stage};
    fightButton->Request({.matchMode = MMRequest::MatchMode::PvE,
                          .teamID = FormatUtil::ParseInt(profile->GetCommonData().activeTeam),
                          .stageID = stage});
}

void HomePvELobby::OnSelectWorldButtonClicked() {
    UIManager::Instance()->Show(ViewNames::PvEWorldSelection, {.initData = CountCleared()});
}

void HomePvELobby::OnChangeTeamButtonClicked() {
    AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen("pop:home-pve-team"));
    UIManager::Instance()->Show(ViewNames::MyTeams,
                                {.initData = LocalPlayerProfile::Instance()->GetCommonData().activeTeam});
}
