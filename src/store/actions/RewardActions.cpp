/*
 * Builds the requests for chests, quests, the wheel, battle passes, mail and the lottery, on two
 * servers: one behind StatePrefix, one behind MatchMakerPrefix. Actions that change something
 * often chain follow-ups, which save the affected state or load lists that the change may have
 * altered. GetChests and Quest_GetList serve as such follow-ups as well as on their own. They
 * bring their own saving step along, so callers needn't add it.
 */
#include "store/actions/RewardActions.h"

#include "config/EnvironmentConfig.h"
#include "engine/core/Reflect.h"
#include "engine/net/Address.h"
#include "models/economy/QuestsData.h"
#include "store/actions/ServerAction.h"
#include "store/actions/StoreActionType.h"
#include "store/actions/StoreActions.h"
#include "store/slices/ChestStateReducer.h"
#include "store/slices/CurrencyStateReducer.h"
#include "store/slices/PassStateReducer.h"
#include "store/slices/QuestReducer.h"

namespace StoreActions {

using namespace EnvironmentConfig;
using Type = StoreActionType;

ActionPtr GetChests() {
    // The path names the player, because without a token the server can't tell who is asking.
    return ServerAction(Type::GetChests,
                        StatePrefix + Address::Fill("/players/{}/chests", {ServerAction::MyId()}))
        .WithoutToken()
        .Then(Persist<ChestStateReducer>());
}

// Opening a chest changes both the chests and the balances, so both states are saved before the
// quests are loaded again. The index and type are also parameters, so that the reducers know which
// chest was opened.
ActionPtr ClaimChest(int index, const std::string& chestType) {
    return ServerAction(Type::ClaimChest, StatePrefix + "/players/me/chests/open")
        .Post({{"index", index}, {"chestType", chestType}})
        .With("index", index)
        .With("chestType", chestType)
        .Then(Persist<ChestStateReducer>())
        .Then(Persist<CurrencyStateReducer>())
        .Then(Quest_GetList()); // a quest may count opened chests
}

ActionPtr GetChestBooster() {
    return ServerAction(Type::GetChestBooster, MatchMakerPrefix + "/user-booster/status");
}

// Posts without a body, then loads the chests again.
ActionPtr BuyChestBooster() {
    return ServerAction(Type::BuyChestBooster, MatchMakerPrefix + "/user-booster/buy")
        .Post()
        .Then(GetChests());
}

ActionPtr Quest_CheckIn() {
    // Passes an empty object rather than nothing, so the request has a JSON body. Plain Post()
    // would send none and use the default content type.
    return ServerAction(Type::Quest_CheckIn, MatchMakerPrefix + "/user-quests/check-in").Post(Json::Object());
}

// Makes a new action on each call. That matters because Then extends the chain in place, so a
// shared one would collect the follow-ups of several callers.
ActionPtr Quest_GetList() {
    return ServerAction(Type::Quest_GetList, MatchMakerPrefix + "/user-quests").Then(Persist<QuestReducer>());
}

// Splits the quests into two lists in the same order: ids for the server, configIds for the
// reducers. A quest with id 5 and configID 100 adds 5 to one and 100 to the other.
ActionPtr Quest_Claim(const std::vector<QuestItem>& quests) {
    Json ids = Json::List();
    std::vector<int> configIds;
    for (const QuestItem& quest : quests) {
        ids.Add(quest.id);
        configIds.push_back(quest.configID);
    }
    return ServerAction(Type::Quest_Claim, MatchMakerPrefix + "/user-quests/claim")
        .Put({{"ids", ids}})
        .With("config_ids", configIds)
        .Then(Persist<QuestReducer>());
}

ActionPtr Quest_ActivateMystic(const std::string& code) {
    return ServerAction(Type::Quest_ActivateMystic, MatchMakerPrefix + "/user-quests/activate_mystic")
        .Post({{"code", code}})
        .Then(Quest_GetList());
}

ActionPtr GetUserTodayWheel() {
    return ServerAction(Type::GetUserTodayWheel, MatchMakerPrefix + "/wheel/me");
}

// Posts to the address that GetUserTodayWheel reads.
ActionPtr SpinWheel(const std::string& currency) {
    return ServerAction(Type::SpinWheel, MatchMakerPrefix + "/wheel/me")
        .Post({{"currency", currency}})
        .With("manualUpdateCurrencies", true)
        .Then(Quest_GetList()); // a quest may count spins
}

ActionPtr BattlePass_Get() {
    return ServerAction(Type::BattlePass_Get, MatchMakerPrefix + "/season/user-battle-passes")
        .Then(Persist<PassStateReducer>());
}

// The server gets the pass type by name, while the reducers get the enum value. ListActions
// bundles both follow-ups into a single next action.
ActionPtr BattlePass_Buy(BattlePassType passType, const std::string& redeemCode) {
    return ServerAction(Type::BattlePass_Buy, MatchMakerPrefix + "/season/user-battle-pass/buy")
        .Post({{"type", NameOf(passType)}, {"redeemCode", redeemCode}})
        .With("type", passType)
        .Then(ListActions({Persist<PassStateReducer>(), Quest_GetList()}));
}

// The index goes to the reducers too, so that they know which milestone was claimed.
ActionPtr BattlePass_Claim(BattlePassType passType, int index) {
    return ServerAction(Type::BattlePass_Claim, MatchMakerPrefix + "/season/user-battle-pass/claim-milestone")
        .Post({{"type", NameOf(passType)}, {"index", index}})
        .With("type", passType)
        .With("index", index)
        .Then(Persist<PassStateReducer>());
}

ActionPtr BattlePass_List() {
    return ServerAction(Type::BattlePass_List, MatchMakerPrefix + "/seasons/user-battle-pass");
}

ActionPtr GetMails() {
    return ServerAction(Type::GetMails, MatchMakerPrefix + "/mails/players/me");
}

ActionPtr ClaimMail(const std::string& mailID) {
    return ServerAction(Type::ClaimMail, MatchMakerPrefix + "/mails/players/me/claim-mail")
        .Post({{"mailID", mailID}});
}

// The reducers need only the mailID to apply this, so a plain success is enough. ClaimMail doesn't
// relax this and passes no parameters.
ActionPtr ReadMail(const std::string& mailID) {
    return ServerAction(Type::ReadMail, MatchMakerPrefix + "/mails/players/me/read-mail")
        .Post({{"mailID", mailID}})
        .PlainSuccessSuffices()
        .With("mailID", mailID);
}

ActionPtr GetMyLottery() {
    // Keeps the game token although the path already names the player, unlike GetChests.
    return ServerAction(Type::GetMyLottery,
                        StatePrefix + Address::Fill("/lottery/users/{}", {ServerAction::MyId()}));
}

} // namespace StoreActions
