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
    changes = GetComponentInParents<FriendChanges>();
    changes->onBusyChanged.Add(this, &MatchHistoryEntry::ShowAddFriend);
    Follow<FriendData>(this, &MatchHistoryEntry::ShowAddFriend);
}

void MatchHistoryEntry::Show(const Battle& battle) {
    battleData = battle;
    HistoryTeamView::Side sides[] = {{battle->firstClientId,
                                      battle->firstTeamName,
                                      {},
                                      battle->firstTeamartifactSpriteName,
                                      battle->firstTeamIsUsedArtifact},
                                     {battle->secondClientId,
                                      battle->secondTeamName,
                                      {},
                                      battle->secondTeamartifactSpriteName,
                                      battle->secondTeamIsUsedArtifact}};
    for (const FighterSnapShot& fighter : battle->fighters)
        sides[fighter.teamIndex == 1].fighters.push_back(&fighter);
    const auto login = GameServerAPI::Store()->GetLoginData();
    const int mine = Letters::EqualIgnoringCase(battle->secondClientId, login->userId) ? 1 : 0;
    opponent = sides[1 - mine].playerId;
    myTeam->Show(sides[mine]);
    otherTeam->Show(sides[1 - mine]);

    ShowResult(mine);
    ShowMode();
    constexpr std::size_t shortId = 8;
    idText->SetText("#" + battle->uuid.substr(0, shortId) + (battle->uuid.size() > shortId ? "…" : ""));
    const std::int64_t age = Main::ServerUnixTimeS() - battle->createdAt / 1000;
    timeText->SetText(battle->createdAt > 0 ? FormatTimeAgo(age) : "");
    ShowAddFriend();
}

void MatchHistoryEntry::ShowResult(int mine) {
    const int winner = battleData->winner;
    victory->SetActive(winner == mine);
    defeat->SetActive(winner == 1 - mine);
    draw->SetActive(winner != 0 && winner != 1);
}

void MatchHistoryEntry::ShowMode() {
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
    const bool isBusy = changes->IsBusy(opponent);
    addFriendButton->SetActive(CanAddFriend() && !isBusy);
    waiting->SetActive(isBusy);
}

bool MatchHistoryEntry::CanAddFriend() const {
    const auto store = GameServerAPI::Store();
    return HistoryTeamView::IsPlayer(opponent) && !opponent.starts_with("bot-") &&
           !opponent.starts_with("chimera-") && !store->GetLoginData()->IsMe(opponent) &&
           !store->GetFriends()->Contains(opponent);
}

void MatchHistoryEntry::AddFriend() {
    changes->Add(opponent);
}

void MatchHistoryEntry::OnReplayButtonClicked() {
    HomeEvents::Emit(HomeEventId::OnReplayBattle, battleData->uuid);
}

void MatchHistoryEntry::OnShare() {
    static constexpr LocText::Text invitation{"locid.battlelog.share", "Watch this battle: {N}"};
    const std::string link =
        RemoteConfigRoot::Current().common.ByEnvironment() + "?f=rpl&q=" + battleData->uuid;
    if (Sharing::ShareText(invitation({link}))) ToastHelper::Show(LocText::Get("locid.text_copied"));
}
