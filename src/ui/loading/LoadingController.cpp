#include "ui/loading/LoadingController.h"

#include "app/Main.h"
#include "app/Runner.h"
#include "config/PrefKeys.h"
#include "config/SceneNames.h"
#include "engine/core/Reflect.h"
#include "engine/core/Routine.h"
#include "engine/platform/Preferences.h"
#include "localization/LocText.h"
#include "models/LocalPlayerProfile.h"
#include "ui/framework/UIManager.h"
#include "ui/loading/BaseLoadingView.h"

REFLECT(BaseBattleLoadingAsync, Component) {}
REFLECT(LoadingController, Component) {
    FIELDS(loadingView);
}

static constexpr float fullProcess = 0.99f; // the rest is the battle's scene

void LoadingController::StartLoadBattleData(BaseBattleLoadingAsync& loader) {
    loading = &loader;
    loader.onUpdate = {this, &LoadingController::OnUpdate};
    loader.onError = {this, &LoadingController::OnError};
    loader.onComplete = {this, &LoadingController::OnComplete};
    loader.Show(LocalPlayerProfile::Instance()->activeTeamData);
}

void LoadingController::LoadHome() {
    Main::LoadScene(SceneNames::Home);
}

void LoadingController::OnUpdate(int step, int max) {
    loadingView->SetTargetProcess(static_cast<float>(step) / static_cast<float>(max) * fullProcess);
}

void LoadingController::OnError(const std::string& message) {
    if (isRequestCancel) return LoadHome();
    Log::Error("The battle can't be loaded: {}", message);
    if (loading->needAskForRetry) {
        UIManager::Instance()->ShowConfirmPopup("", message, {this, &LoadingController::OnRetryAnswered},
                                                {.confirmText = LocText::Retry()});
    } else {
        Main::Log("Soft retrying...");
        Runner::RunAction(1, {this, [this] { OnRetryAnswered(true); }}, this);
    }
}

void LoadingController::OnRetryAnswered(bool isRetry) {
    isRetry&& loading ? loading->Retry() : LoadHome();
}

void LoadingController::OnComplete() {
    loadingView->SetTargetProcess(fullProcess);
    StartRoutine(SwitchToBattle());
}

Routine LoadingController::SwitchToBattle() {
    const GameStage& stage = LocalPlayerProfile::Instance()->GetPlayingStage();
    Preferences::SetInt(PrefKeys::LastedPlayingStage, static_cast<int>(stage.GetStage()));
    const auto scene = stage.IsCardBattleStage() ? Main::PreloadScene(SceneNames::CardBattle) : nullptr;
    if (!scene) {
        LoadHome();
        co_return;
    }
    scene->allowActivation = false;
    // The player sees it until the battle is there.
    loadingView->GetObject()->SetParent(Main::Instance()->GetObject());
    while (!scene->IsDone() && loadingView->GetCurrentProcess() < fullProcess) co_await UnscaledSeconds(0.1);
    loadingView->SetEnabled(false);
    scene->allowActivation = true;
}
