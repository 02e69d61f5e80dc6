#pragma once

#include "models/economy/UserBattlePassesData.h"
#include "store/StoreAction.h"

#include <string>
#include <vector>

struct QuestItem;

// Rewards: chests, quests, battle passes, the wheel and mail
namespace StoreActions {

ActionPtr GetChests();
ActionPtr ClaimChest(int index, const std::string& chestType);
ActionPtr GetChestBooster();
ActionPtr BuyChestBooster();

ActionPtr Quest_CheckIn();
ActionPtr Quest_GetList();
ActionPtr Quest_Claim(const std::vector<QuestItem>& quests);
ActionPtr Quest_ActivateMystic(const std::string& code);

ActionPtr GetUserTodayWheel();
/// The answer doesn't update the balances. The wheel loads them after showing the prize.
ActionPtr SpinWheel(const std::string& currency);

ActionPtr BattlePass_Get();
ActionPtr BattlePass_Buy(BattlePassType passType, const std::string& redeemCode);
ActionPtr BattlePass_Claim(BattlePassType passType, int index);
ActionPtr BattlePass_List();

ActionPtr GetMails();
ActionPtr ClaimMail(const std::string& mailID);
ActionPtr ReadMail(const std::string& mailID);
ActionPtr GetMyLottery();

} // namespace StoreActions
