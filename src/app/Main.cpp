#include "app/Main.h"

#include "engine/core/Frame.h"
#include "engine/data/Date.h"
#include "store/config/SceneNames.h"

#include <algorithm>

static const Scenes::StartHook createMain(Scenes::StartHook::AfterFirstScene, &Main::TouchInstance);

void Main::InitManager() {
    scene = Scenes::GetActiveName();
}

void Main::OnFirstFrame() {
    // Until a server tells better.
    RecordServerTime(Date::Now().Seconds());
}

void Main::LoadScene(const std::string& name) {
    Instance()->scene = name;
    if (!Scenes::LoadSlowly(name)) ::Log::Error("Can not load scene: {}", name);
}

std::shared_ptr<SceneLoad> Main::PreloadScene(const std::string& name) {
    Instance()->scene = name;
    const std::shared_ptr<SceneLoad> load = Scenes::LoadSlowly(name);
    if (load) {
        load->allowActivation = false;
    } else {
        ::Log::Error("Can not load scene: {}", name);
    }
    return load;
}

bool Main::IsIn(std::string_view scene) {
    return !IsApplicationQuitting() && Instance()->scene == scene;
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
    main->serverCheckPointUnixTimeS = serverUnixTimeS;
    main->clientCheckPointUnixTimeS = Date::Now().Seconds();
}

std::int64_t Main::TrustedServerUnixTimeS() {
    const Ref<Main> main = Instance();
    const std::int64_t passed = Date::Now().Seconds() - main->clientCheckPointUnixTimeS;
    return main->serverCheckPointUnixTimeS + std::clamp<std::int64_t>(passed, 0, 8);
}

bool Main::IsLocalBan(std::int64_t deviceBanSecExpired) {
    const bool knowsTime = Instance()->serverCheckPointUnixTimeS != 0;
    return knowsTime && TrustedServerUnixTimeS() < deviceBanSecExpired;
}
