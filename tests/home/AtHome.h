#pragma once

#include "../store/PracticeStoreTest.h"

#include "app/Installation.h"
#include "app/kit/Locator.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "config/AppFlags.h"
#include "config/SceneNames.h"
#include "config/ViewNames.h"
#include "content/creatures/GenesFetcher.h"
#include "engine/core/Layout.h"
#include "engine/core/Scenes.h"
#include "engine/data/Date.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "localization/LocalizationManager.h"
#include "mixer/Mixer.h"
#include "models/LocalPlayerProfile.h"
#include "models/battle/IPlayerStateClient.h"
#include "ui/framework/UIManager.h"

#include <gmock/gmock.h>

/// Mila comes home. The splash scene is only a name here, and there is no matchmaking, so the server's time
/// is for the test to tell.
class AtHome : public PracticeStoreTest {
protected:
    AtHome() {
        Installation::Open();
        LocalizationManager::Init(&LocalizationManager::GetPackagedTables, "en");
        Mixer::Init();
        Locator<GenesFetcher>::Set(std::make_shared<GenesFetcher>());
        Scenes::Add(SceneNames::Splash, [] {});
        AppFlags::FetchedMyTeams = false;
        AppFlags::OfflineMode = true;
        LocalPlayerProfile::Instance()->SetMyAddress(mila);
    }
    ~AtHome() override {
        AppFlags::EnableCaptcha = AppFlags::OfflineMode = false;
        Frame::Shutdown();
        Layout::ClearCache();
        Locator<GenesFetcher>::Set(nullptr);
    }

    static void ComeHome() {
        Scenes::Start(SceneNames::Home);
        Frame::Run();
    }
    static bool IsVerified() { return !LocalPlayerProfile::Instance()->GetVerifiedTeam().empty(); }

    static bool Sees(const std::string& view) {
        return RunUntil([&] {
            const BaseUIView* top = UIManager::Instance()->GetCurrentView();
            return top && top->GetViewProperty().Name == view;
        });
    }
    /// The texts of a layer, one after another.
    static std::string TextsOf(const char* layer) {
        std::string all;
        for (const Label* label :
             UIManager::Instance()->GetObject()->Find(layer)->GetComponentsInChildren<Label>())
            all += label->GetText() + "\n";
        return all;
    }
    static void Press(const std::string& id) {
        UIManager::Instance()->GetCurrentView()->GetObject()->Walk(false, [&](const SceneObject& one) {
            if (one.name == id) one.GetComponent<Button>()->Click();
            return one.name == id;
        });
    }

    /// For the next requests to a path.
    void Break(const char* path, int status, const Json& body = Json::Object(), int times = 1000) const {
        const Json fault{
            {"path", path}, {"do", "status"}, {"status", status}, {"body", body}, {"times", times}};
        server.Command("faults", fault.ToText());
    }
    /// How many requests to a path there were.
    long CountAsked(const std::string& path) const {
        const Json log = Json::Parse(server.Ask("/practice/log").body);
        return std::ranges::count_if(log.Items(),
                                     [&](const Json& one) { return one["path"].Text().starts_with(path); });
    }
};
