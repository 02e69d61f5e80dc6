/*
 * Builds the list of reducers in the order in which they run. The classes are only named here;
 * their definitions stay in their own files, where SLICE instantiates MakeReducer for each. A
 * reducer that is in the list but has no SLICE fails at link time, and one left out of the list
 * gives the store no slice for its getter to return.
 */
#include "store/slices/Reducers.h"

// Incomplete types are enough, because calling MakeReducer with them needs only its declaration.
class AddressBookStateReducer;
class AllGuildMembersReducer;
class AllGuildReducer;
class AllUserGuildReducer;
class ArtifactsStateReducer;
class BattleHistoryReducer;
class BracketReducer;
class ChestBoosterReducer;
class ChestStateReducer;
class ColiseumStateReducer;
class CurrencyStateReducer;
class DelegatedVexosReducer;
class FriendBlockedStateReducer;
class FriendOnlineStateReducer;
class FriendStateReducer;
class GameProfilesReducer;
class GearReducer;
class GenesStateReducer;
class GuildDelegatedVexosReducer;
class GuildDonationsStateReducer;
class GuildVexosStateReducer;
class LeaderboardStateReducer;
class LeaderboardV2StateReducer;
class LoginStateReducer;
class MailsStateReducer;
class MiniTournamentStateReducer;
class MorvaleBestScoreStateReducer;
class MorvaleCampaignStateReducer;
class MyVexosReducer;
class PassStateReducer;
class PlayerStatReducer;
class QuestReducer;
class RemoteConfigStateReducer;
class SeasonReducer;
class ShopDataReducer;
class ShopStickerStateReducer;
class StoreDataReducer;
class TeamsStateReducer;
class TiersConfigReducer;
class TournamentPlayersReducer;
class TournamentReducer;
class TowersStateReducer;
class TrackingStateReducer;
class UserTiersReducer;
class UserTowersStateReducer;
class VexoGxpStateReducer;
class WithdrawReducer;

// The comma fold runs from left to right, so the reducers come out in the order of the type list.
template <class... Reducer>
static std::vector<ReducerPtr> Make() {
    // Filled with push_back, since an initializer list would have to copy the unique_ptr elements.
    std::vector<ReducerPtr> reducers;
    (reducers.push_back(MakeReducer<Reducer>()), ...);
    return reducers;
}

// LoginStateReducer has to stay first: it sets playerChanged on the action, and
// SliceReducer::Reduce checks that flag to reset a personal slice. A personal reducer ahead of it
// would handle the sign-in before the flag is set and keep the previous player's data.
std::vector<ReducerPtr> MakeReducers() {
    // The order matters, since each reducer sees what the previous ones have made of the same answer.
    // UserTiersReducer needs the new leaderboard, and ArtifactsStateReducer needs the battle pass from
    // before the claim.
    return Make<LoginStateReducer, TeamsStateReducer, BattleHistoryReducer, LeaderboardStateReducer,
                FriendStateReducer, FriendOnlineStateReducer, FriendBlockedStateReducer,
                AddressBookStateReducer, MorvaleCampaignStateReducer, MorvaleBestScoreStateReducer,
                RemoteConfigStateReducer, PlayerStatReducer, GenesStateReducer, TrackingStateReducer,
                ColiseumStateReducer, ChestStateReducer, CurrencyStateReducer, ShopStickerStateReducer,
                VexoGxpStateReducer, AllGuildMembersReducer, AllUserGuildReducer, AllGuildReducer,
                GuildVexosStateReducer, GuildDelegatedVexosReducer, DelegatedVexosReducer, MyVexosReducer,
                GuildDonationsStateReducer, MailsStateReducer, WithdrawReducer, GameProfilesReducer,
                TournamentReducer, TournamentPlayersReducer, ArtifactsStateReducer, GearReducer,
                BracketReducer, QuestReducer, TiersConfigReducer, LeaderboardV2StateReducer, UserTiersReducer,
                MiniTournamentStateReducer, PassStateReducer, ShopDataReducer, ChestBoosterReducer,
                StoreDataReducer, SeasonReducer, TowersStateReducer, UserTowersStateReducer>();
}
