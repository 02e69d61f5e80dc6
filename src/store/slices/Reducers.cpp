#include "store/slices/Reducers.h"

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

template <class... Reducer>
static std::vector<ReducerPtr> Make() {
    std::vector<ReducerPtr> reducers;
    (reducers.push_back(MakeReducer<Reducer>()), ...);
    return reducers;
}

std::vector<ReducerPtr> MakeReducers() {
    // Slices 41 and 42 were once stored under one name, "-shopData.json". It is that of 42; 41 has its own.
    return Make<LoginStateReducer,            // 0
                TeamsStateReducer,            // 1
                BattleHistoryReducer,         // 2
                LeaderboardStateReducer,      // 3
                FriendStateReducer,           // 4
                FriendOnlineStateReducer,     // 5
                FriendBlockedStateReducer,    // 6
                AddressBookStateReducer,      // 7
                MorvaleCampaignStateReducer,  // 8
                MorvaleBestScoreStateReducer, // 9
                RemoteConfigStateReducer,     // 10
                PlayerStatReducer,            // 11
                GenesStateReducer,            // 12
                TrackingStateReducer,         // 13
                ColiseumStateReducer,         // 14
                ChestStateReducer,            // 15
                CurrencyStateReducer,         // 16
                ShopStickerStateReducer,      // 17
                VexoGxpStateReducer,          // 18
                AllGuildMembersReducer,       // 19
                AllUserGuildReducer,          // 20
                AllGuildReducer,              // 21
                GuildVexosStateReducer,       // 22
                GuildDelegatedVexosReducer,   // 23
                DelegatedVexosReducer,        // 24
                MyVexosReducer,               // 25
                GuildDonationsStateReducer,   // 26
                MailsStateReducer,            // 27
                WithdrawReducer,              // 28
                GameProfilesReducer,          // 29
                TournamentReducer,            // 30
                TournamentPlayersReducer,     // 31
                ArtifactsStateReducer,        // 32
                GearReducer,                  // 33
                BracketReducer,               // 34
                QuestReducer,                 // 35
                TiersConfigReducer,           // 36
                LeaderboardV2StateReducer,    // 37
                UserTiersReducer,             // 38
                MiniTournamentStateReducer,   // 39
                PassStateReducer,             // 40
                ShopDataReducer,              // 41
                ChestBoosterReducer,          // 42
                StoreDataReducer,             // 43
                SeasonReducer,                // 44
                TowersStateReducer,           // 45
                UserTowersStateReducer        // 46
                >();
}
