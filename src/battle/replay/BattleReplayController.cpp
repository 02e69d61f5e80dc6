#include "battle/replay/BattleReplayController.h"

#include "app/Main.h"
#include "app/kit/Locator.h"
#include "app/util/CommonUtil.h"
#include "battle/net/CardBattleStage.h"
#include "battle/net/RustBattleState.h"
#include "battle/net/state/BattleState.h"
#include "battle/net/state/StateReader.h"
#include "config/EnvironmentConfig.h"
#include "config/SceneNames.h"
#include "content/RemoteFileLoader.h"
#include "content/cards/CardRegistry.h"
#include "engine/data/Regex.h"
#include "engine/net/Address.h"
#include "engine/platform/Files.h"
#include "localization/LocText.h"
#include "models/LocalPlayerProfile.h"
#include "models/battle/BattlePvPHistoriesData.h"
#include "models/battle/IPlayerStateClient.h"
#include "models/creatures/FighterIdUtil.h"
#include "store/ErrorText.h"
#include "store/GameServerAPI.h"
#include "ui/framework/UIManager.h"

#include <algorithm>

namespace {

/// None when the bytes are no battle.
std::shared_ptr<RustBattleState> ReadFirstState(const std::string& recording) {
    try {
        StateReader reader(recording);
        std::shared_ptr<BattleState> state;
        if (ApplyStateOps(state, reader, true)) return std::make_shared<RustBattleState>(state);
    } catch (const std::exception& error) {
        Main::LogWarning("A recording can't be read: {}", error.what());
    }
    return nullptr;
}

/// How often enemies come: each scene of a stage begins with its own first round.
int CountScenes(const std::string& recording) {
    int scenes = 0;
    try {
        StateReader reader(recording);
        std::shared_ptr<BattleState> state;
        while (!reader.IsAtEnd()) {
            const bool isWhole = reader.PeekVarInt() == 0;
            ApplyStateOps(state, reader, isWhole);
            scenes += isWhole && state->RoundIndex == 0;
        }
    } catch (const std::exception&) { // it will end there
    }
    return std::max(scenes, 1);
}

BattleGameInfo MakeHeader(const std::string& battleId, const std::string& recording,
                          const RustBattleState& state) {
    const auto known = GameServerAPI::Store()->GetBattleHistories()->GetBattleHistotyState(battleId);
    BattleGameInfo header = known ? static_cast<const BattleGameInfo&>(*known) : state.MakeGameInfo(battleId);
    // The history has all battles as those of players.
    for (int i = 0; i < state.TotalFighters(); i++) {
        if (!FighterIdUtil::IsNonPlayerId(state.GetFighterIndex(i)->id)) continue;
        header.battleType = BattleType::PvE;
        header.sceneIndex = 0;
        header.totalScene = CountScenes(recording);
        break;
    }
    return header;
}

void Play(const std::string& battleId, const std::string& recording, std::shared_ptr<RustBattleState> state) {
    const BattleGameInfo header = MakeHeader(battleId, recording, *state);
    Locator<CardRegistry>::Instance()->ClearBattleCards();
    LocalPlayerProfile::Instance()->PushCardBattleStage(
        std::make_shared<CardBattleReplayStage>(std::move(state), header, recording));
    Main::LoadScene(SceneNames::Loading);
}

Task<> FetchBattleData(std::string battleId, BattleReplayController::Answered answered) {
    const std::string address = battleId.starts_with("http") ? battleId
                                                             : EnvironmentConfig::BattleReplayPrefix +
                                                                   Address::Fill("/{}", {battleId});
    const Ref<UIManager> home = UIManager::Instance(); // ends with its scene
    const GameStage* stage = &LocalPlayerProfile::Instance()->GetPlayingStage();
    const auto loading = RemoteFileLoader::LoadBytes(address);
    const RemoteFileLoader::File file = co_await loading;
    if (file.error) {
        Main::Log("{}", file.error->errorMessage);
        answered(ErrorText(*file.error));
    } else if (auto state = ReadFirstState(*file.content)) {
        answered("");
        // A live battle may have called the player meanwhile.
        const bool isFree = home && stage == &LocalPlayerProfile::Instance()->GetPlayingStage();
        if (isFree) Play(battleId, *file.content, std::move(state));
    } else {
        Files::Delete(CommonUtil::GetCachePath(address)); // so that the next time it is downloaded again
        answered(LocText::Get("locid.battle.replay.broken"));
    }
}

} // namespace

bool BattleReplayController::IsBattleId(const std::string& text) {
    static const Regex id(R"(^[A-Za-z0-9-]+\z)");
    return id.Matches(text);
}

void BattleReplayController::RequestReplay(const std::string& battleId, Answered answered) {
    // His own battle would begin without him.
    const auto* client = Locator<IPlayerStateClient>::Instance();
    if (client && client->IsSearching()) return answered(LocText::Get("locid.mm.insearch"));
    FetchBattleData(battleId, std::move(answered));
}

void BattleReplayController::OfferReplay(const std::string& battleId) {
    UIManager* ui = UIManager::Instance();
    const Answered onAnswered{ui, [ui](const std::string& problem) {
                                  if (problem.empty()) return; // the scene changes, and the view goes with it
                                  ui->HideLoading();
                                  ui->ShowMessagePopup("", problem);
                              }};
    const auto onConfirmed = [=](bool isSure) {
        if (!isSure) return;
        ui->ShowLoading();
        RequestReplay(battleId, onAnswered);
    };
    ui->ShowConfirmPopup("", LocText::Format("locid.battlelog.confirm.watch", {battleId}), {ui, onConfirmed},
                         {.confirmText = LocText::Get("locid.play")});
}
