#pragma once

#include "../store/PracticeStoreTest.h"
#include "Hands.h"
#include "app/Installation.h"
#include "app/kit/Locator.h"
#include "config/AppFlags.h"
#include "config/SceneNames.h"
#include "config/ViewNames.h"
#include "content/creatures/GenesFetcher.h"
#include "engine/core/Clock.h"
#include "engine/core/Scenes.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Label.h"
#include "localization/LocalizationManager.h"
#include "mixer/Mixer.h"
#include "models/LocalPlayerProfile.h"
#include "models/battle/IPlayerStateClient.h"
#include "models/creatures/TeamData.h"
#include "store/actions/ShopActions.h"
#include "store/actions/StoreActions.h"
#include "store/actions/TeamActions.h"
#include "ui/framework/UIManager.h"

/// Mila is at home. Where the matchmaking stands is for the test to say.
class HomeTest : public PracticeStoreTest, protected Hands {
protected:
    struct Client : IPlayerStateClient {
        MatchMakingStateType GetStateType() const override { return state; }
        std::string GetLastError() const override { return "Nobody is there."; }
        void PopError() override { state = MatchMakingStateType::None; }
        void RequesteMatch(const MMRequest&) override { state = MatchMakingStateType::Requesting; }
        std::int64_t GetBannedExpireUnixTimeS() const override { return banEnd; }
        bool HasGivenUp() const override { return hasGivenUp; }

        MatchMakingStateType state = MatchMakingStateType::Idle;
        std::int64_t banEnd = 0;
        bool hasGivenUp = false;
    };

    HomeTest() {
        Clock::UseDeviceTime();
        Installation::Open();
        LocalizationManager::Init(&LocalizationManager::GetPackagedTables, "en");
        Mixer::Init();
        Locator<GenesFetcher>::Set(std::make_shared<GenesFetcher>());
        Locator<IPlayerStateClient>::Set(std::shared_ptr<IPlayerStateClient>(client));
        for (const ActionPtr& question : {StoreActions::GetPlayerTeams(20), StoreActions::Artifact_GetList()})
            Finish(question);
        AppFlags::FetchedMyTeams = true;
        Profile().SetDefaultTeam("1");
    }
    ~HomeTest() override {
        Locator<GenesFetcher>::Set(nullptr);
        Locator<IPlayerStateClient>::Set(nullptr);
        AppFlags::FetchedMyTeams = false;
    }

    static LocalPlayerProfile& Profile() { return *LocalPlayerProfile::Instance(); }

    void Open() {
        UIManager::Instance()->Show(ViewNames::HomeCentre, {.faderAlpha = 0, .tapFaderToClose = false});
        ASSERT_TRUE(RunUntil([] { return !EventSystem::IsPaused(); }));
    }

    /// None while it is switched off.
    static SceneObject* Find(const char* name) { return Scenes::Find(name); }
    static std::string TextOf(const char* name) {
        const SceneObject* object = Find(name);
        return object ? object->GetComponentInChildren<Label>()->GetText() : "";
    }
    /// Taps it and tells what a toast then says.
    static std::string Tap(const char* name) {
        UIManager::Instance()->HideAll(LayerType::Toast, true);
        Hands::Tap(PlaceOf(*Find(name)));
        for (int i = 0; i < 3; ++i) Frame::Run(0.01);
        return Toast();
    }
    static std::string Toast() { return TextOf("Toast"); }

    std::shared_ptr<Client> client = std::make_shared<Client>();
};
