/*
 * Fills the table's rows, each of which is either a player or the title of a reward group, and the
 * standalone view of a single player. A player's name arrives later than the rest, so the view
 * shows a shortened address first and replaces it when the name is known. Since a view can be set
 * up again for somebody else, its id decides whether a late name still belongs to it.
 */
#include "modes/tournaments/TournamentPlayerView.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/util/CommonExtensions.h"
#include "app/util/FormatUtil.h"
#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "modes/tournaments/TournamentService.h"
#include "modes/tournaments/TournamentTable.h"
#include "store/GameProfileStateCache.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"
#include "ui/goods/CurrencyView.h"

#include <algorithm>

REFLECT(TournamentPlayerView, Component) {
    FIELDS(iconRank, tmpRank, tmpName, tmpElo, tmpWins, tmpBattles, rewardView);
    METHODS(OnClick);
}
REFLECT(TournamentRow, DynamicScrollerCellView) {
    FIELDS(player, header, tmpHeader, headerReward);
}

using CommonExtensions::SetText;

static void ShowReward(CurrencyView& view, const Tournament& tournament, const RewardSchema* reward) {
    view.GetObject()->SetActive(reward != nullptr);
    if (reward) view.Setup(tournament.totalReward.id, reward->amount);
}

void TournamentPlayerView::OnCreated() {
    SignalHub::Bind<ProfileNameChanged>(this, [this](const ProfileNameChanged& player) {
        // Compares with the id of the player shown now, so the binding made once stays right after
        // each Setup.
        if (Letters::EqualIgnoringCase(player.address, id)) tmpName->SetText(player.name);
    });
}

void TournamentPlayerView::Setup(const Tournament& tournament, const TournamentPlayer& player) {
    // Comes first, because ShowName reads the id.
    id = player.clientId;
    ShowName();
    SetText(tmpElo, player.elo);
    SetText(tmpWins, player.wins);
    // With 10 battles allowed and 12 counted, this shows 0, not -2.
    const int battlesLeft = std::max(tournament.maxBattles - player.totalBattles, 0);
    SetText(tmpBattles, battlesLeft);
    SetText(tmpRank, player.rank);
    // Ranks start at 1 and sprites at 0, so rank 1 gets sprite 0. Players without a battle get no
    // medal and no reward, whatever their rank; their rank shows as a number.
    const auto medal =
        player.HasPlayed() ? UIHelper::Assets().topSprites->GetByIndex(player.rank - 1) : nullptr;
    iconRank->SetSprite(medal ? medal : UIHelper::Assets().emptySprite);
    tmpRank->GetObject()->SetActive(!medal);
    ShowReward(*rewardView, tournament,
               player.HasPlayed() ? TournamentService::FindReward(tournament, player.rank) : nullptr);
}

void TournamentPlayerView::ShowName() {
    tmpName->SetText(FormatUtil::ShortenAddress(id));
    const auto onNameLoaded = [this, requested = id](const std::string& name) {
        // Drops the answer if the view has moved on to another player. A name equal to the id is
        // no real name, so the shortened address stays.
        if (requested == id && name != id) tmpName->SetText(name);
    };
    GameProfileStateCache::Instance()->GetProfileNameAsync(id, {this, onNameLoaded});
}

static std::string GetGroupTitle(const std::optional<RewardSchema>& reward) {
    static constexpr LocText::Text one{"locid.tour.reward_for", "Reward for rank {N}"},
        several{"locid.tour.reward_for_several", "Reward for top {N} - {N}"},
        none{"locid.tour.no_reward_group", "No reward group"};
    // Ranks 1 to 1 give "Reward for rank 1", and ranks 2 to 4 give "Reward for top 2 - 4".
    if (!reward) return none();
    if (reward->fromTop == reward->toTop) return one({reward->toTop});
    return several({reward->fromTop, reward->toTop});
}

void TournamentRow::Show(const Tournament& tournament, const TournamentLine& line) {
    // Both parts are switched every time, since the row may have shown the other kind before.
    player->GetObject()->SetActive(line.player.has_value());
    header->SetActive(!line.player);
    if (line.player) return player->Setup(tournament, *line.player);
    tmpHeader->SetText(GetGroupTitle(line.reward));
    ShowReward(*headerReward, tournament, line.reward ? &*line.reward : nullptr);
}
