/*
 * Switches scenes and estimates the server's time. RecordServerTime notes the same moment by three
 * clocks, and the estimates add the time that has passed since then by the device's clock or by
 * the steady one. The scene name for automation changes as soon as loading is requested, so it can
 * be ahead of the active scene that the IsIn methods check.
 */
#include "app/Main.h"

#include "config/SceneNames.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/data/Date.h"

#include <algorithm>

// Registers the hook during static initialization, so Main is created after the first scene
// without anyone asking for it.
static const Scenes::StartHook createMain(Scenes::StartHook::AfterFirstScene, &Main::TouchInstance);

void Main::InitManager() {
    // The first scene doesn't come through LoadScene, so its name is taken from the active scene.
    automationStats.scene = Scenes::GetActiveName();
}

void Main::OnFirstFrame() {
    // Use the device's time until a server reports its own.
    RecordServerTime(Date::Now().Seconds());
}

void Main::LoadScene(const std::string& name) {
    TrackingLog("LoadScene.{}", name);
    Instance()->automationStats.scene = name;
    if (!Scenes::LoadAsync(name)) ::Log::Error("Can not load scene: {}", name);
}

std::shared_ptr<SceneLoad> Main::PreloadScene(const std::string& name) {
    Instance()->automationStats.scene = name;
    const std::shared_ptr<SceneLoad> load = Scenes::LoadAsync(name);
    if (load) {
        load->allowActivation = false; // the caller decides when the scene opens
    } else {
        ::Log::Error("Can not load scene: {}", name);
    }
    return load;
}

bool Main::IsIn(std::string_view scene) {
    return !IsApplicationQuitting() && Scenes::GetActiveName() == scene;
}
bool Main::IsInHome() {
    return IsIn(SceneNames::Home);
}
bool Main::IsInCardBattle() {
    return IsIn(SceneNames::CardBattle);
}
bool Main::IsInLoading() {
    return IsIn(SceneNames::Loading);
}
bool Main::IsInPlayground() {
    return IsIn("[Test]Playground") || IsIn("[Test]ChimeraSetup");
}

bool Main::IsApplicationQuitting() {
    return Frame::IsQuitting();
}

void Main::RecordServerTime(std::int64_t serverUnixTimeS) {
    const Ref<Main> main = Instance();
    // The three values describe one moment and must be replaced together, or the differences
    // computed from them are wrong.
    main->serverCheckPointUnixTimeS = serverUnixTimeS;
    main->clientCheckPointUnixTimeS = Date::Now().Seconds();
    main->checkPointRealTime = Clock::RealTime();
}

std::int64_t Main::TrustedServerUnixTimeS() {
    return Instance()->serverCheckPointUnixTimeS + TrustedServerDeltaS();
}
std::int64_t Main::TrustedServerDeltaS() {
    const std::int64_t passed = Date::Now().Seconds() - Instance()->clientCheckPointUnixTimeS;
    // If the server reported 1000 and the device's clock has advanced by 3 s, the trusted time is
    // 1003. If that clock is set an hour ahead, it is 1008, and if it is set back, 1000.
    return std::clamp<std::int64_t>(passed, 0, 8);
}
std::int64_t Main::ServerUnixTimeS() {
    const Ref<Main> main = Instance();
    return main->serverCheckPointUnixTimeS +
           static_cast<std::int64_t>(Clock::RealTime() - main->checkPointRealTime);
}

bool Main::KnowsServerTime() {
    // Zero stands for no record. The device's time from OnFirstFrame counts as a record too.
    return Instance()->serverCheckPointUnixTimeS != 0;
}

void Main::AutomationTag(const std::string& tag) {
    if (IsApplicationQuitting()) return;
    Instance()->automationStats.pendingAutomationTag = tag;
    Log("AutomationTag: {}", tag);
}
