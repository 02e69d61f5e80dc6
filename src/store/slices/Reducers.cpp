#include "store/slices/Reducers.h"

class AddressBookStateReducer;
class ArtifactsStateReducer;
class BattleHistoryReducer;
class ChestBoosterReducer;
class ChestStateReducer;
class CurrencyStateReducer;
class DelegatedVexosReducer;
class GameProfilesReducer;
class GearReducer;
class GenesStateReducer;
class LeaderboardStateReducer;
class LoginStateReducer;
class MailsStateReducer;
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
class TrackingStateReducer;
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
                AddressBookStateReducer,      // 7
                MorvaleCampaignStateReducer,  // 8
                MorvaleBestScoreStateReducer, // 9
                RemoteConfigStateReducer,     // 10
                PlayerStatReducer,            // 11
                GenesStateReducer,            // 12
                TrackingStateReducer,         // 13
                ChestStateReducer,            // 15
                CurrencyStateReducer,         // 16
                ShopStickerStateReducer,      // 17
                VexoGxpStateReducer,          // 18
                DelegatedVexosReducer,        // 24
                MyVexosReducer,               // 25
                MailsStateReducer,            // 27
                WithdrawReducer,              // 28
                GameProfilesReducer,          // 29
                ArtifactsStateReducer,        // 32
                GearReducer,                  // 33
                QuestReducer,                 // 35
                PassStateReducer,             // 40
                ShopDataReducer,              // 41
                ChestBoosterReducer,          // 42
                StoreDataReducer,             // 43
                SeasonReducer                 // 44
                >();
}
