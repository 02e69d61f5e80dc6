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

/// Returns null if the recording isn't a battle.
std::shared_ptr<RustBattleState> ReadFirstState(const std::string& recording) {
    try {
        StateReader reader(recording);
        std::shared_ptr<BattleState> state;
        constexpr bool fullStateOnly = true;
        const bool hasFullState = ApplyStateOps(state, reader, fullStateOnly);
        if (hasFullState) return std::make_shared<RustBattleState>(state);
    } catch (const std::exception& error) {
        Main::LogWarning("Can't read a battle recording: {}", error.what());
    }
    return nullptr;
}

/// Counts the scenes of a stage. Each scene starts with a full state of round 0.
int CountScenes(const std::string& recording) {
    int scenes = 0;
    try {
        StateReader reader(recording);
        std::shared_ptr<BattleState> state;
        while (!reader.IsAtEnd()) {
            const bool isFullState = StartsWithFullState(reader);
            // After a full state, this leaves the changes to the next pass, since they may advance the round.
            ApplyStateOps(state, reader, isFullState);
            const bool isNewScene = isFullState && state->RoundIndex == 0;
            if (isNewScene) ++scenes;
        }
    } catch (const std::exception&) { // the replay will end at this point
    }
    return std::max(scenes, 1);
}

bool HasChimeras(const RustBattleState& state) {
    for (int i = 0; i < state.TotalFighters(); i++) {
        if (FighterIdUtil::IsNonPlayerId(state.GetFighterIndex(i)->id)) return true;
    }
    return false;
}

BattleGameInfo MakeHeader(const std::string& battleId, const std::string& recording,
                          const RustBattleState& state) {
    const auto known = GameServerAPI::Store()->GetBattleHistories()->GetBattleHistotyState(battleId);
    BattleGameInfo header = known ? static_cast<const BattleGameInfo&>(*known) : state.MakeGameInfo(battleId);
    // The history stores every battle as PvP.
    if (HasChimeras(state)) {
        header.battleType = BattleType::PvE;
        header.sceneIndex = 0;
        header.totalScene = CountScenes(recording);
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
    const bool isAddress = battleId.starts_with("http");
    const std::string address =
        isAddress ? battleId : EnvironmentConfig::BattleReplayPrefix + Address::Fill("/{}", {battleId});
    const Ref<UIManager> ui = UIManager::Instance(); // null after a change of scene
    const GameStage* stageBefore = &LocalPlayerProfile::Instance()->GetPlayingStage();
    const auto loading = RemoteFileLoader::LoadBytes(address);
    const RemoteFileLoader::File file = co_await loading;
    if (file.error) {
        Main::Log("{}", file.error->errorMessage);
        answered(ErrorText(*file.error));
    } else if (auto state = ReadFirstState(*file.content)) {
        answered("");
        // The player may have entered a live battle meanwhile.
        const bool isFree = ui && stageBefore == &LocalPlayerProfile::Instance()->GetPlayingStage();
        if (isFree) Play(battleId, *file.content, std::move(state));
    } else {
        Files::Delete(CommonUtil::GetCachePath(address)); // so that the file is downloaded again next time
        answered(LocText::Get("locid.battle.replay.broken"));
    }
}

} // namespace

bool BattleReplayController::IsBattleId(const std::string& text) {
    static const Regex id(R"(^[A-Za-z0-9-]+\z)");
    return id.Matches(text);
}

void BattleReplayController::RequestReplay(const std::string& battleId, Answered answered) {
    // Refused during a search, since the player's own battle could start while the replay is running.
    const auto* client = Locator<IPlayerStateClient>::Instance();
    if (client && client->IsSearching()) return answered(LocText::Get("locid.mm.insearch"));
    FetchBattleData(battleId, std::move(answered));
}

void BattleReplayController::OfferReplay(const std::string& battleId) {
    constexpr const char* noTitle = "";
    UIManager* ui = UIManager::Instance();
    const auto onAnswered = [ui](const std::string& problem) {
        if (problem.empty()) return; // the scene changes, and the loading view goes with it
        ui->HideLoading();
        ui->ShowMessagePopup(noTitle, problem);
    };
    const auto onConfirmed = [=](bool isSure) {
        if (!isSure) return;
        ui->ShowLoading();
        RequestReplay(battleId, {ui, onAnswered});
    };
    ui->ShowConfirmPopup(noTitle, LocText::Format("locid.battlelog.confirm.watch", {battleId}),
                         {ui, onConfirmed}, {.confirmText = LocText::Get("locid.play")});
}
