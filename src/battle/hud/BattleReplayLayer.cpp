/*
 * Controls a replay through the global time scale. Speed and pause are stored separately and
 * combined in ApplyTimeScale(), so the chosen speed survives a pause. Quitting pauses first and
 * then waits for the popup's answer. OnFrame() fades the controls by unscaled time, which runs on
 * while the scale is 0.
 */
#include "battle/hud/BattleReplayLayer.h"

#include "app/Main.h"
#include "battle/flow/BattleEventBus.h"
#include "config/SceneNames.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Input.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/LocalPlayerProfile.h"
#include "ui/framework/UIManager.h"

#include <algorithm>

REFLECT(BattleReplayLayer, Component) {
    FIELDS(speedText, canvasGroup, playingLayer, pausingLayer);
    METHODS(OnPauseButtonClicked, OnSpeedButtonClicked, OnQuitButtonClicked);
}

namespace {

struct Speed {
    float scale;
    const char* name;
};
constexpr Speed speeds[] = {{0.5f, "x1/2"}, {1, "x1"}, {2, "x2"}, {4, "x4"}};

} // namespace

void BattleReplayLayer::OnCreated() {
    lastTouchTime = Clock::UnscaledTime();
    // Also applies the time scale, which is x1 at the start because `speedStep` is 1.
    SetPausing(false);
    BattleEventBus::AddListener(BattleEventId::OnShowingGameOver, this,
                                [this] { GetObject()->SetActive(false); });
}

void BattleReplayLayer::OnSpeedButtonClicked() {
    // Wraps around: after x4, (3 + 1) % 4 is 0, which is x1/2.
    speedStep = (speedStep + 1) % std::size(speeds);
    speedText->SetText(speeds[speedStep].name);
    ApplyTimeScale();
}

void BattleReplayLayer::SetPausing(bool value) {
    isPausing = value;
    ApplyTimeScale();
    playingLayer->SetActive(!isPausing);
    pausingLayer->SetActive(isPausing);
}

void BattleReplayLayer::ApplyTimeScale() const {
    Clock::SetScale(isPausing ? 0 : speeds[speedStep].scale);
}

void BattleReplayLayer::OnDisabled() {
    // The scale is global. If it weren't reset, whatever follows would run at the replay's speed
    // or stand still.
    Clock::SetScale(1);
}

void BattleReplayLayer::OnQuitButtonClicked() {
    SetPausing(true);
    UIManager::Instance()->ShowConfirmPopup("", LocText::Get("locid.confirm.exit.replay"),
                                            {this, &BattleReplayLayer::OnQuitConfirmed},
                                            {.confirmText = LocText::Get("locid.exit")});
}

void BattleReplayLayer::OnQuitConfirmed(bool isSure) {
    // The replay stood still while the popup was open, so a refusal starts it again.
    if (!isSure) return SetPausing(false);
    LocalPlayerProfile::Instance()->PushHomeStage();
    Main::LoadScene(SceneNames::Transitioning);
}

void BattleReplayLayer::OnFrame() {
    constexpr double fadeDelay = 2; // after it, the controls fade out within a second
    if (!Input::GetTouches().empty() || isPausing) lastTouchTime = Clock::UnscaledTime();
    const double fadeTime = Clock::UnscaledTime() - lastTouchTime - fadeDelay;
    // Up to 2 seconds after the last touch, `fadeTime` isn't positive and the clamp keeps alpha at
    // 1. After 2.5 seconds, alpha is 0.5.
    const auto alpha = static_cast<float>(std::clamp(1 - fadeTime, 0.0, 1.0));
    canvasGroup->SetAlpha(alpha);
    // Faded buttons ignore touches. Otherwise, the touch that brings them back would press one.
    canvasGroup->blocksPointer = alpha > 0.3f;
}
