/*
 * Prepares the home scene in a fixed order: the base class's setup, the client that reports the
 * matchmaking state, the music, and then the first view. It also collects the scene's launchers as
 * components.
 */
#include "home/HomeBoostrap.h"

#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "app/audio/IAudioService.h"
#include "app/kit/Locator.h"
#include "config/AppFlags.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/core/Scenes.h"
#include "engine/graphics/SpriteSheet.h"
#include "matchmaking/MatchMakingListener.h"
#include "ui/framework/UIManager.h"

REFLECT(HomeBoostrap, BaseBoostrapScene) {}

std::vector<Component*> HomeBoostrap::GetLaunchers() {
    std::vector<Component*> launchers;
    for (IBootstrapLauncher* launcher : Scenes::FindComponents<IBootstrapLauncher>())
        launchers.push_back(dynamic_cast<Component*>(launcher));
    return launchers;
}

void HomeBoostrap::EnsureMain() {
    BaseBoostrapScene::EnsureMain();
    if (AppFlags::OfflineMode) {
        // Offline, a plain client takes the listener's place, so code that asks the locator, such
        // as HomeMatchToasts, still finds one.
        Locator<IPlayerStateClient>::Set(std::make_shared<IPlayerStateClient>());
    } else {
        Locator<IPlayerStateClient>::Set(Ref<IPlayerStateClient>(MatchMakingListener::Instance()));
    }
    if (auto* audio = Locator<IAudioService>::Instance()) audio->PlayMusic("Home");
    AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen("pop:home-center"));
    // This is the lowest view, so there is nothing behind it to darken, and taps mustn't close it.
    UIManager::Instance()->Show(ViewNames::HomeCentre, {.faderAlpha = 0, .tapFaderToClose = false});
    SpriteCatalogue::ReadAhead();
}
