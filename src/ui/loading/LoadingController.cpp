/*
 * Runs the screen between choosing a stage and playing it. The first frame creates the loading
 * view and hands over to the loader on the same object, whose callbacks then drive the rest:
 * updates move the bar, errors lead to a retry or home, and completion starts the coroutine that
 * opens the battle's scene. The view has to exist before the loader starts, because OnUpdate and
 * OnComplete use it without a check.
 */
#include "ui/loading/LoadingController.h"

#include "app/Main.h"
#include "app/Runner.h"
#include "config/PrefKeys.h"
#include "config/SceneNames.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/core/Routine.h"
#include "engine/platform/Preferences.h"
#include "localization/LocText.h"
#include "models/LocalPlayerProfile.h"
#include "ui/framework/BGData.h"
#include "ui/framework/DecoredPopupBGCoupleView.h"
#include "ui/framework/DecoredPopupBGView.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/loading/BaseLoadingView.h"

REFLECT(BaseBattleLoadingAsync, Component) {}
REFLECT(LoadingController, Component) {}

static constexpr float fullProcess = 0.99f; // the rest is for loading the battle's scene

namespace {

struct LoadingLook {
    const char* view;
    BGData background;
};

LoadingLook GetLook(GameStage::Stage stage) {
    using namespace ViewNames;
    // Stages without a case of their own get the PvE look, so a new stage has a loading screen
    // without a change here.
    switch (stage) {
    case GameStage::Stage::CardBattle:
        return {PvPLoadingView, {Backgrounds::DecoredPopupBGArena}};
    case GameStage::Stage::CardBattleReplay:
        return {PvPLoadingView,
                {Backgrounds::DecoredPopupBGCouple, BGType::Prefab,
                 PopupBGCoupleColorData{"#2F6C8B", "#FC5357"}}};
    default:
        return {PvELoadingView, {Backgrounds::DecoredPopupBG, BGType::Prefab, PopupBGColorData{"#8A5339"}}};
    }
}

void PutBehind(SceneObject& view, const BGData& background) {
    SceneObject* behind = UIHelper::New(background.BGName, &view);
    // The first sibling is drawn before the others, so the view's own content stays on top.
    behind->SetAsFirstSibling();
    // The type of the color data decides which component receives it. A look therefore has to pair
    // its prefab with matching data: the component is used without a check.
    if (const auto* tint = background.BGViewData.As<PopupBGColorData>())
        behind->GetComponent<DecoredPopupBGView>()->SetData(*tint);
    if (const auto* tints = background.BGViewData.As<PopupBGCoupleColorData>())
        behind->GetComponent<DecoredPopupBGCoupleView>()->SetData(*tints);
}

} // namespace

void LoadingController::OnFirstFrame() {
    ShowLoadingView();
    if (auto* loader = GetComponent<BaseBattleLoadingAsync>()) return StartLoadBattleData(*loader);
    Log::Error("Nothing to load");
    LoadHome();
}

void LoadingController::ShowLoadingView() {
    const LoadingLook look = GetLook(LocalPlayerProfile::Instance()->GetPlayingStage().GetStage());
    loadingView = UIHelper::New<BaseLoadingView>(look.view, nullptr);
    PutBehind(*loadingView->GetObject(), look.background);
    loadingView->SetTargetProcess(0, true);
}

void LoadingController::StartLoadBattleData(BaseBattleLoadingAsync& loader) {
    // Set before the loader starts, because OnError and OnRetryAnswered work with it.
    loading = &loader;
    loader.onUpdate = {this, &LoadingController::OnUpdate};
    loader.onError = {this, &LoadingController::OnError};
    loader.onComplete = {this, &LoadingController::OnComplete};
    // Comes after the callbacks are set, so that progress or an error reported during this call
    // isn't lost.
    loader.Show(LocalPlayerProfile::Instance()->activeTeamData);
}

void LoadingController::LoadHome() {
    Main::LoadScene(SceneNames::Home);
}

void LoadingController::OnUpdate(int step, int max) {
    // Step 3 of 4 gives 0.75 * 0.99 = 0.7425. The casts keep the division from being done in
    // integers, which would give 0 until the last step.
    loadingView->SetTargetProcess(static_cast<float>(step) / static_cast<float>(max) * fullProcess);
}

void LoadingController::OnError(const std::string& message) {
    // After a cancel, the error is neither logged nor shown, and no retry starts.
    if (isRequestCancel) return LoadHome();
    Log::Error("Can't load the battle: {}", message);
    if (loading->needAskForRetry) {
        UIManager::Instance()->ShowConfirmPopup("", message, {this, &LoadingController::OnRetryAnswered},
                                                {.confirmText = LocText::Retry(), .triesAgain = true});
    } else {
        Main::Log("Soft retrying...");
        // Takes the same path as a player who answered yes, only without the question.
        Runner::RunAction(1, {this, [this] { OnRetryAnswered(true); }}, this);
    }
}

void LoadingController::OnRetryAnswered(bool isRetry) {
    // Without a loader, even a yes leads home.
    if (isRetry && loading) return loading->Retry();
    LoadHome();
}

void LoadingController::OnComplete() {
    // The same value that SwitchToBattle waits for. A lower target would leave its loop waiting
    // for a bar that has stopped.
    loadingView->SetTargetProcess(fullProcess);
    StartRoutine(SwitchToBattle());
}

Routine LoadingController::SwitchToBattle() {
    const GameStage& stage = LocalPlayerProfile::Instance()->GetPlayingStage();
    // Stored before the scene is chosen, so it is also kept for a stage that leads home.
    Preferences::SetInt(PrefKeys::LastedPlayingStage, static_cast<int>(stage.GetStage()));
    // A stage that isn't a card battle gets no scene, and the player goes home.
    const auto scene = stage.IsCardBattleStage() ? Main::PreloadScene(SceneNames::CardBattle) : nullptr;
    if (!scene) {
        LoadHome();
        co_return;
    }
    // Has to be set before the wait below, or the battle could open while the bar is still
    // filling.
    scene->allowActivation = false;
    // Moved to Main's object, which outlives the scene, so that the view stays until the battle is visible.
    loadingView->GetObject()->SetParent(Main::Instance()->GetObject());
    // Lets the progress bar fill up first. Until activation is allowed, IsDone is true only after an error.
    while (!scene->IsDone() && loadingView->GetCurrentProcess() < fullProcess) co_await UnscaledSeconds(0.1);
    loadingView->SetEnabled(false);
    scene->allowActivation = true;
}
