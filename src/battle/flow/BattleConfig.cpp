#include "battle/flow/BattleConfig.h"

#include "app/kit/Locator.h"
#include "battle/net/CardBattleStage.h"
#include "engine/data/Letters.h"
#include "engine/data/NumberText.h"
#include "models/GameProfile.h"
#include "models/GameProfilesData.h"
#include "models/LoginData.h"
#include "models/battle/MorvaleCampaignData.h"
#include "models/creatures/FighterIdUtil.h"
#include "store/GameServerAPI.h"

#include <algorithm>

/// Player ids may differ in letter case.
static bool IsSamePlayer(const std::string& client, const std::string& player) {
    return !client.empty() && Letters::EqualIgnoringCase(client, player);
}

BattleConfig::BattleConfig(const CardBattleStage& stage)
    : isReplay(stage.IsReplay()) {
    const BattleGameInfo header = stage.battleGameInfo.value_or(BattleGameInfo());
    isPvE = header.battleType == BattleType::PvE || stage.GetStage() == GameStage::Stage::ChimeraBattle;
    SetBattleHeader(header);

    const std::string userId = GameServerAPI::Store()->GetLoginData()->userId;
    // The first client comes last: if both ids are this player's, the first team is in view.
    for (const std::string& client : {header.secondClientId, header.firstClientId}) {
        // Players who watch a friend are observers, even if the computer fights with their own team.
        const bool isMe = stage.watchedFriend.empty() && IsSamePlayer(client, userId);
        const bool isWatchedFriend = IsSamePlayer(client, stage.watchedFriend);
        if (isMe) isObserver = false;
        if (isMe || isWatchedFriend) mainViewTeam = client == header.firstClientId ? 0 : 1;
        ReadStickers(client);
    }
}

void BattleConfig::ReadStickers(const std::string& player) {
    const auto profile = GameServerAPI::Store()->GetGameProfiles()->Get(player);
    if (!profile || profile->stickers.empty()) return;
    StickerMap& stickers = stickerConfigMap[player];
    for (const GameProfile::Sticker& one : profile->stickers) {
        if (one.isActive) stickers[one.condition] = one.name;
    }
}

void BattleConfig::SetBattleHeader(const BattleGameInfo& header) {
    battleHeader = header;
    const auto isBoss = [](const FighterSnapShot& one) {
        constexpr const char* bossName = "slime-s7";
        return FighterIdUtil::GetChimeraName(one.id) == bossName || one.id == bossName;
    };
    isPvEBossStage = std::ranges::any_of(header.fighters, isBoss);
    pveStageId = header.stageId;
    // A header without a scene index is for the next scene.
    pveSceneIndex = header.sceneIndex < 0 ? pveSceneIndex + 1 : header.sceneIndex;
    pveSceneTotal = std::max(header.totalScene, 0);
    if (header.stageId < 0) ReadPvEStage();
}

void BattleConfig::ReadPvEStage() {
    // The id of the computer's team contains the stage: "chimera-12-3" fights in stage 12.
    const std::vector<std::string_view> parts = Letters::Split(battleHeader.secondTeamId, '-');
    if (parts.size() < 2) return;
    pveStageId = NumberText::Parse<int>(parts[1]).value_or(0);
    if (pveSceneTotal > 0) return;
    const auto* campaign = Locator<MorvaleCampaignData>::Instance();
    const CampaignStageData* stage = campaign ? campaign->FindStageById(pveStageId) : nullptr;
    // Without the stage's data, the number of scenes is only a guess: 2 for "chimera-12-3".
    pveSceneTotal = static_cast<int>(stage ? stage->scenes.size() : parts.size() - 1);
}

void BattleConfig::AdvanceReplayScene() {
    if (isReplay) ++pveSceneIndex;
}

const FighterSnapShot* BattleConfig::FindFighter(const std::string& fighterId) const {
    const auto found = std::ranges::find(battleHeader.fighters, fighterId, &FighterSnapShot::id);
    return found == battleHeader.fighters.end() ? nullptr : &*found;
}

CharacterClass BattleConfig::GetCharacterClass(const std::string& fighterId) const {
    const FighterSnapShot* fighter = FindFighter(fighterId);
    return fighter ? fighter->characterClass : CharacterClass::none;
}

int BattleConfig::GetCharacterLevel(const std::string& fighterId) const {
    const FighterSnapShot* fighter = isPvE ? FindFighter(fighterId) : nullptr;
    return fighter ? fighter->characterLevel : 1;
}

const BattleConfig::StickerMap* BattleConfig::GetStickerConfig(int team) const {
    return stickerConfigMap.Find(team == 0 ? battleHeader.firstClientId : battleHeader.secondClientId);
}
