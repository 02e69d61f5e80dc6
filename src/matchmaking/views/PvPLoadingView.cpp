/*
 * Fills the versus screen from the battle stage in the local player's profile and animates it.
 * OnFirstFrame starts the entrance, then shows either the player cards or, for a replay, the team
 * avatars. The server numbers the two teams 0 and 1, while the widgets are named after their place
 * on the screen. Both setup methods therefore ask IsLeftSideSecond whether to exchange the sides.
 */
#include "matchmaking/views/PvPLoadingView.h"

#include "app/audio/AudioManager.h"
#include "battle/flow/BattleConfig.h"
#include "battle/net/CardBattleStage.h"
#include "config/SoundNames.h"
#include "engine/animation/TweenSequence.h"
#include "engine/core/Reflect.h"
#include "models/LocalPlayerProfile.h"
#include "models/creatures/TeamData.h"
#include "social/profile/ProfileCard.h"
#include "store/GameProfileStateCache.h"
#include "store/GameServerAPI.h"
#include "ui/creatures/TeamAvatarView.h"

#include <algorithm>
#include <utility>

REFLECT(PvPLoadingView, BaseLoadingView) {
    FIELDS(firstTeam, secondTeam, firstPlayer, secondPlayer, firstSide, secondSide, versus);
}

/// Whether the server's second team is shown on the left.
static bool IsLeftSideSecond(const CardBattleStage& stage) {
    return BattleConfig(stage).mainViewTeam == 1;
}

void PvPLoadingView::OnFirstFrame() {
    // Starts before the stage is checked, so the animation also plays when there is no battle data
    // to fill in.
    PlayEntrance();
    const auto stage = LocalPlayerProfile::Instance()->GetCardBattleStage<CardBattleStage>();
    if (!stage || !stage->battleGameInfo) return;
    const bool isReplay = stage->IsReplay();
    firstPlayer->GetObject()->SetActive(!isReplay);
    secondPlayer->GetObject()->SetActive(!isReplay);
    firstTeam->GetObject()->SetActive(isReplay);
    secondTeam->GetObject()->SetActive(isReplay);
    if (isReplay) {
        SetupTeams(*stage);
    } else {
        SetupPlayers(*stage);
    }
}

void PvPLoadingView::SetupPlayers(const CardBattleStage& stage) {
    const BattleGameInfo& game = *stage.battleGameInfo;
    // Returns the ID of the team's first listed fighter, or an empty text if the team has none.
    const auto getFirstFighter = [&](int team) {
        const auto found = std::ranges::find(game.fighters, team, &FighterSnapShot::teamIndex);
        return found == game.fighters.end() ? "" : found->id;
    };
    for (const std::string& player : {game.firstClientId, game.secondClientId})
        GameProfileStateCache::Instance()->GetProfileAsync(player);
    const bool isSwapped = IsLeftSideSecond(stage);
    // These names follow the server's order, not the screen's. When swapped, the second client and
    // the first fighter of team 1 go to the firstPlayer card.
    const Ref<ProfileCard>& firstClient = isSwapped ? secondPlayer : firstPlayer;
    const Ref<ProfileCard>& secondClient = isSwapped ? firstPlayer : secondPlayer;
    firstClient->Setup(game.firstClientId, getFirstFighter(0));
    secondClient->Setup(game.secondClientId, getFirstFighter(1));
}

void PvPLoadingView::SetupTeams(const CardBattleStage& stage) {
    const BattleGameInfo& game = *stage.battleGameInfo;
    TeamData teams[2];
    teams[0].id = game.firstTeamId;
    teams[0].name = game.firstTeamName;
    teams[0].owner = game.firstClientId;
    teams[1].id = game.secondTeamId;
    teams[1].name = game.secondTeamName;
    teams[1].owner = game.secondClientId;
    for (TeamData& team : teams) {
        // A battle may come without team names; they are then looked up by ID.
        if (team.name.empty()) team.name = GameServerAPI::Store()->GetTeams()->GetTeamName(team.id);
    }
    for (const FighterSnapShot& fighter : game.fighters) {
        // The index selects an element of the array of two, so any other value must be skipped.
        if (fighter.teamIndex != 0 && fighter.teamIndex != 1) continue;
        teams[fighter.teamIndex].fighters.push_back(
            {.fighterId = fighter.id, .genes512 = fighter.customGenes});
    }
    // The swap has to come after the fighters are assigned, because teamIndex refers to the
    // server's order.
    if (IsLeftSideSecond(stage)) std::swap(teams[0], teams[1]);
    constexpr float scale = 1.3f;
    firstTeam->Set(teams[0], scale);
    secondTeam->Set(teams[1], scale);
}

void PvPLoadingView::PlayEntrance() {
    // Both sides rush in, hit each other and bounce back, while "VS" pops up between them.
    constexpr float way = 1200;
    constexpr float rush = 0.4f;   // seconds
    constexpr float recoil = 0.3f; // seconds
    const auto comeIn = [](SceneObject& side, float from) {
        RectTransform* place = side.GetRectTransform();
        // The position from the layout is where the side must end, so it is read before the side
        // is moved away.
        const Vec2 home = place->GetAnchoredPosition();
        place->SetAnchoredPosition(home + Vec2{from, 0});
        // Each side overshoots its place by 90 units: the left one runs from -1200 to 90 and
        // returns to 0, the right one from 1200 to -90 and back to 0.
        const float beyond = from < 0 ? 90 : -90;
        return TweenSequence(&side)
            .Append(Tween::MoveAnchoredTo(place, home + Vec2{beyond, 0}, rush).Ease(Ease::InQuad))
            .Append(Tween::MoveAnchoredTo(place, home, recoil).Ease(Ease::OutBack));
    };
    comeIn(*firstSide, -way);
    comeIn(*secondSide, way);

    versus->GetTransform()->SetLocalScale({0, 0});
    // Waiting for the length of the rush lets the sound and the "VS" start at the moment of the
    // hit, after 0.4 s. Everything is at rest after 0.7 s.
    TweenSequence(this)
        .Wait(rush)
        .Call(this,
              [this] {
                  versus->SetActive(true);
                  AudioManager::Instance()->PlaySfxSound(SoundNames::BattleHitNormal);
              })
        .Append(Tween::ScaleTo(versus->GetTransform(), {1, 1}, recoil).Ease(Ease::OutBack));
}
