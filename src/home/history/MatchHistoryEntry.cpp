/*
 * Shows one battle of the history as a row, seen from the player's side. Show finds out which of
 * the two teams is the player's and passes that index to the steps that fill the teams and the
 * result. ShowTeams also stores the opponent's id, which the friend button needs, so ShowAddFriend
 * has to come after it. The button is updated again whenever the friends or their pending changes
 * do.
 */
#include "home/history/MatchHistoryEntry.h"

#include "app/HomeEvents.h"
#include "app/Main.h"
#include "app/util/StringUtil.h"
#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Letters.h"
#include "engine/platform/Sharing.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "home/history/HistoryTeamView.h"
#include "localization/FormatTimeAgo.h"
#include "localization/LocText.h"
#include "models/LoginData.h"
#include "models/social/FriendData.h"
#include "social/friends/FriendChanges.h"
#include "store/GameServerAPI.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIHelper.h"

REFLECT(MatchHistoryEntry, DynamicScrollerCellView) {
    FIELDS(myTeam, otherTeam, victory, defeat, draw, modeIcon, modeText, timeText, idText, addFriendButton,
           waiting);
    METHODS(OnReplayButtonClicked, OnShare, AddFriend);
}

void MatchHistoryEntry::OnCreated() {
    friendChanges = GetComponentInParents<FriendChanges>();
    // All rows share this object, so a request sent from one row also updates other rows with the
    // same opponent. Until the first Show, opponentId is empty and the button stays hidden.
    friendChanges->onBusyChanged.Add(this, &MatchHistoryEntry::ShowAddFriend);
    Follow<FriendData>(this, &MatchHistoryEntry::ShowAddFriend);
}

void MatchHistoryEntry::Show(const Battle& battle) {
    battleData = battle;
    const auto login = GameServerAPI::Store()->GetLoginData();
    // The index is 0 unless the second id is the player's, so a battle in which neither id matches
    // is shown from the first team's side.
    const int myIndex = Letters::EqualIgnoringCase(battle->secondClientId, login->userId) ? 1 : 0;
    ShowTeams(myIndex);
    ShowResult(myIndex);
    ShowMode();
    constexpr std::size_t shownLength = 8;
    const bool isShortened = battle->uuid.size() > shownLength;
    // The dots appear only if something was cut off: "abcdefghij" becomes "#abcdefgh…", while
    // "abcdefgh" stays whole.
    idText->SetText("#" + battle->uuid.substr(0, shownLength) + (isShortened ? "…" : ""));
    // The battle's time is in milliseconds and the server's in seconds: 1,700,000,000,000 and
    // 1,700,000,090 give an age of 90 seconds.
    const std::int64_t age = Main::ServerUnixTimeS() - battle->createdAt / 1000;
    timeText->SetText(battle->createdAt > 0 ? FormatTimeAgo(age) : "");
    ShowAddFriend();
}

void MatchHistoryEntry::ShowTeams(int myIndex) {
    const PvPHistoryData& battle = *battleData;
    HistoryTeamView::Side sides[] = {{.playerId = battle.firstClientId,
                                      .teamName = battle.firstTeamName,
                                      .artifact = battle.firstTeamartifactSpriteName,
                                      .isArtifactUsed = battle.firstTeamIsUsedArtifact},
                                     {.playerId = battle.secondClientId,
                                      .teamName = battle.secondTeamName,
                                      .artifact = battle.secondTeamartifactSpriteName,
                                      .isArtifactUsed = battle.secondTeamIsUsedArtifact}};
    for (const FighterSnapShot& fighter : battle.fighters) {
        const int index = fighter.teamIndex == 1 ? 1 : 0;
        // These pointers lead into the battle's own list, which must not change until both teams
        // are shown. HistoryTeamView doesn't keep them after its Show.
        sides[index].fighters.push_back(&fighter);
    }
    opponentId = sides[1 - myIndex].playerId;
    myTeam->Show(sides[myIndex]);
    otherTeam->Show(sides[1 - myIndex]);
}

void MatchHistoryEntry::ShowResult(int myIndex) {
    const int winner = battleData->winner;
    // The winner is a team's index: if the player is team 1 and the winner is 0, the defeat is
    // shown. Values other than 0 and 1 mean a draw.
    victory->SetActive(winner == myIndex);
    defeat->SetActive(winner == 1 - myIndex);
    draw->SetActive(winner != 0 && winner != 1);
}

void MatchHistoryEntry::ShowMode() {
    // The mode against players takes precedence, and the other one is used only if it's empty.
    const std::string& mode = battleData->pvpType.empty() ? battleData->pveType : battleData->pvpType;
    const auto icon = mode.empty() ? nullptr : UIHelper::Assets().modeIcons->GetSprite(mode);
    modeIcon->GetObject()->SetActive(icon != nullptr);
    if (icon) modeIcon->SetSprite(icon);
    static constexpr LocText::Text notListed{"locid.battlelog.local", "On this device"};
    modeText->SetText(battleData->isLocal
                          ? notListed()
                          : LocText::Get("locid.battlelog.mode." + mode, StringUtil::ToTitleCase(mode)));
}

void MatchHistoryEntry::ShowAddFriend() {
    const bool isBusy = friendChanges->IsBusy(opponentId);
    addFriendButton->SetActive(CanAddFriend() && !isBusy);
    waiting->SetActive(isBusy);
}

bool MatchHistoryEntry::CanAddFriend() const {
    const auto store = GameServerAPI::Store();
    // The prefixes exclude computer opponents whose ids are long enough to pass IsPlayer.
    return HistoryTeamView::IsPlayer(opponentId) && !opponentId.starts_with("bot-") &&
           !opponentId.starts_with("chimera-") && !store->GetLoginData()->IsMe(opponentId) &&
           !store->GetFriends()->Contains(opponentId);
}

void MatchHistoryEntry::AddFriend() {
    friendChanges->Add(opponentId);
}

void MatchHistoryEntry::OnReplayButtonClicked() {
    HomeEvents::Emit(HomeEventId::OnReplayBattle, battleData->uuid);
}

void MatchHistoryEntry::OnShare() {
    static constexpr LocText::Text invitation{"locid.battlelog.share", "Watch this battle: {N}"};
    const std::string link =
        RemoteConfigRoot::Current().common.ByEnvironment() + "?f=rpl&q=" + battleData->uuid;
    // The toast says that the text was copied, so it depends on the result of ShareText.
    if (Sharing::ShareText(invitation({link}))) ToastHelper::Show(LocText::Get("locid.text_copied"));
}
