/*
 * Runs content loading as a chain that starts on the first frame: fetch the list of packs unless
 * there is one already, install what is required, register services, run the load jobs and open
 * the transitioning scene. A failed fetch asks the player, and a retry enters the chain again at
 * the fetch. The loading circle isn't part of the chain: it follows UI changes by looking at the
 * system layer.
 */
#include "startup/UpdateDataController.h"

#include "app/Main.h"
#include "app/kit/Locator.h"
#include "app/kit/SequenceJobs.h"
#include "battle/presentation/FighterProvider.h"
#include "battle/presentation/SpineAssetProvider.h"
#include "battle/presentation/texts/DefaultBattleFontManager.h"
#include "config/SceneNames.h"
#include "config/ViewNames.h"
#include "content/LoadLocalizeJob.h"
#include "content/creatures/GenesFetcher.h"
#include "engine/core/Frame.h"
#include "engine/core/Reflect.h"
#include "mixer/Mixer.h"
#include "startup/DLCInstallerView.h"
#include "startup/InitConfigJob.h"
#include "startup/NetworkStatusHelper.h"
#include "startup/TroublePopup.h"
#include "store/GameServerAPI.h"
#include "store/config/RemoteConfigState.h"
#include "ui/figures/FighterUIProvider.h"
#include "ui/framework/UIManager.h"
#include "ui/loading/LoadSpritesheetJob.h"

REFLECT(UpdateDataController, Component) {
    FIELDS(loadingCircle);
}

void UpdateDataController::OnFirstFrame() {
    NetworkStatusHelper::TouchInstance();
    loadingCircle->SetActive(true);
    // Subscribed before the chain starts, so that views opened by the chain already update the
    // circle.
    UIManager::onUIChanged.Add(this, &UpdateDataController::UpdateLoadingCircle);
    if (DLCManager::IsEmpty()) {
        FetchDLCMetaStack();
    } else {
        CheckInstall();
    }
}

void UpdateDataController::UpdateLoadingCircle() {
    // The installer is shown on this layer, so the circle hides while it is open and can return
    // for the load jobs once it has closed.
    loadingCircle->SetActive(UIManager::Instance()->GetTopView(LayerType::Sytem).empty());
}

Task<> UpdateDataController::FetchDLCMetaStack() {
    const auto config = GameServerAPI::Store()->GetRemoteConfigState();
    const auto fetching = DLCManager::FetchMetaStack(config->GetDlcLinks());
    const std::optional<ApiError> error = co_await fetching;
    if (error) {
        // No other choice is named here, so the second button is "Exit", which leads to
        // Frame::Quit. A retry that fails ends up here again, without a limit.
        TroublePopup::Show(*error, {this, &UpdateDataController::OnTroubleAnswered});
    } else {
        CheckInstall();
    }
}

void UpdateDataController::OnTroubleAnswered(bool isRetry) {
    if (isRetry) {
        FetchDLCMetaStack();
    } else {
        Frame::Quit();
    }
}

void UpdateDataController::CheckInstall() {
    const auto required = DLCManager::FetchRequiredMetaStack({"vexo-vintrel"});
    // With nothing to install, the view is skipped. Otherwise its `onFinished` leads to the same
    // step.
    if (required.empty()) return RunLoadJobs();
    const GameDlcInstallerViewData data{.requiredMetaStack = required,
                                        .onFinished = {this, &UpdateDataController::RunLoadJobs}};
    // Doesn't dim the screen: usually everything is installed already, and the view closes at once.
    UIManager::Instance()->Show(
        ViewNames::DLCInstaller,
        {.layerType = LayerType::Sytem, .initData = data, .faderAlpha = 0, .tapFaderToClose = false});
}

void UpdateDataController::RunLoadJobs() {
    Main::Log("DownloadContentCompleted");
    DLCManager::InitAssetCatalog(); // so that packaged assets can be used even without a pack
    // The locators are filled before the jobs start, so that the jobs and the next scenes can look
    // these services up.
    Locator<GenesFetcher>::Set(std::make_shared<GenesFetcher>());
    Mixer::Init();
    const auto factory = std::make_shared<BattleObjectFactory>();
    factory->AddProvider(std::make_unique<FighterProvider>());
    factory->AddProvider(std::make_unique<FighterUIProvider>());
    factory->AddProvider(std::make_unique<SpineAssetProvider>());
    Locator<BattleObjectFactory>::Set(factory);
    Locator<IBattleFontManager>::Set(DefaultBattleFontManager::Instance());
    const auto jobs = std::make_shared<SequenceJobs>();
    jobs->Add({std::make_shared<InitConfigJob>(), std::make_shared<LoadSpritesheetJob>(),
               std::make_shared<LoadLocalizeJob>()});
    // If a job fails, the game continues with what has been loaded.
    jobs->onCompleted.Add(this, &UpdateDataController::OnCompletedJobs);
    jobs->onFailed.Add(this, &UpdateDataController::OnCompletedJobs);
    // Comes after both handlers are attached, so that even a sequence that ended at once would be
    // noticed.
    jobs->Start();
}

void UpdateDataController::OnCompletedJobs() {
    Main::Log("OnCompletedJobs");
    Main::LoadScene(SceneNames::Transitioning);
}
