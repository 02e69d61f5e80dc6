#pragma once

#include "../store/PracticeStoreTest.h"
#include "FoundObject.h"
#include "Hands.h"
#include "app/Installation.h"
#include "app/kit/Locator.h"
#include "config/AppFlags.h"
#include "config/SceneNames.h"
#include "config/ViewNames.h"
#include "content/creatures/GenesFetcher.h"
#include "economy/wheel/WheelButton.h"
#include "engine/core/Clock.h"
#include "engine/core/Layout.h"
#include "engine/core/Scenes.h"
#include "engine/ui/Button.h"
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

#include <gmock/gmock.h>

/// For tests of screens. Mila is signed in at a practice server, and the home scene is open. Tests show a
/// screen, touch it and read its texts. They can set the state of the matchmaking in `client`.
///
///     class MyTeamsViewTest : public SignedIn {};
///
///     TEST_F(MyTeamsViewTest, TheSearchFindsTeamsByName) {
///         Show(ViewNames::MyTeams);
///         Tap("inputSearch");
///         Type("sun");
///         EXPECT_EQ(TextOf("totalText"), "Teams (1)");
///     }
class SignedIn : public PracticeStoreTest, protected Hands {
protected:
    struct Client : IPlayerStateClient {
        MatchMakingStateType GetStateType() const override { return state; }
        std::string GetLastError() const override { return "Nobody is there."; }
        void PopError() override { state = MatchMakingStateType::None; }
        void RequesteMatch(const MMRequest&) override { state = MatchMakingStateType::Requesting; }
        std::int64_t GetBannedExpireUnixTimeS() const override { return banEnd; }
        bool HasCancelledRequest() const override { return hasCancelledRequest; }

        MatchMakingStateType state = MatchMakingStateType::Idle;
        std::int64_t banEnd = 0;
        bool hasCancelledRequest = false;
    };

    SignedIn() {
        Clock::UseDeviceTime();
        Installation::Open();
        LocalizationManager::Init(&LocalizationManager::GetPackagedTables, "en");
        Mixer::Init();
        Locator<GenesFetcher>::Set(std::make_shared<GenesFetcher>());
        Locator<IPlayerStateClient>::Set(std::shared_ptr<IPlayerStateClient>(client));
        Scenes::Add(SceneNames::Splash, [] {});
        Scenes::Add(SceneNames::Home, [] {});
        Scenes::Start(SceneNames::Home);
        for (const ActionPtr& question : {StoreActions::GetPlayerTeams(20), StoreActions::Artifact_GetList()})
            Finish(question);
        AppFlags::FetchedMyTeams = true;
        WheelButton::firstTimeShown = true; // or else it would cover the home screen
        LocalPlayerProfile::Ids teams;
        for (const auto& [id, team] : State().GetTeams()->entries) teams.push_back(id);
        Profile().SyncTeams(teams);
        Profile().SetDefaultTeam("1");
    }
    ~SignedIn() override {
        Frame::Shutdown();
        Scenes::Add(SceneNames::Home, nullptr);
        Layout::ClearCache();
        Locator<GenesFetcher>::Set(nullptr);
        Locator<IPlayerStateClient>::Set(nullptr);
        AppFlags::FetchedMyTeams = false;
    }

    static LocalPlayerProfile& Profile() { return *LocalPlayerProfile::Instance(); }

    /// Shows the view and waits until the player can touch it.
    static BaseUIView* Show(const std::string& view, const ShowOptions& options = {}) {
        BaseUIView* shown = UIManager::Instance()->Show(view, options);
        EXPECT_TRUE(shown) << view;
        EXPECT_TRUE(RunUntil([] { return !EventSystem::IsPaused(); }));
        return shown;
    }
    /// The name of the front view.
    static std::string Seen() {
        const BaseUIView* top = UIManager::Instance()->GetCurrentView();
        return top ? top->GetViewProperty().Name : "";
    }
    static bool Sees(const std::string& view) {
        return RunUntil([&] { return Seen() == view; });
    }

    /// Finds an active object by its name, first in the front view, or by its path in the scene.
    static FoundObject Find(const std::string& name) {
        SceneObject* found = nullptr;
        if (const BaseUIView* top = UIManager::Instance()->GetCurrentView()) {
            top->GetObject()->Walk(false, [&](SceneObject& one) {
                if (!found && one.name == name && &one != top->GetObject()) found = &one;
                return found != nullptr;
            });
        }
        if (!found) found = Scenes::Find(name.c_str());
        return {found, name};
    }
    static std::string TextOf(const std::string& name) {
        const SceneObject* object = Find(name);
        return object ? object->GetComponentInChildren<Label>()->GetText() : "";
    }
    static std::string Toast() { return TextOf("Toast"); }
    /// Taps the object and returns the text of the toast that appears, if any.
    static std::string Tap(const std::string& name) {
        RunUntil([] { return !EventSystem::IsPaused(); });
        UIManager::Instance()->HideAll(LayerType::Toast, true);
        const SceneObject* object = Find(name);
        EXPECT_TRUE(object) << name;
        if (object) Hands::Tap(PlaceOf(*object));
        for (int i = 0; i < 3; ++i) Frame::Run(0.01);
        return Toast();
    }
    /// On the teams page: creates a team of the player's first Vexos, without saving it.
    static void MakeTeam() {
        Tap("new");
        EXPECT_FALSE(Find("panelButtons"));
        for (const char* slot : {"slot1", "slot2", "slot3"}) {
            Tap(std::string(slot) + "/buttonAdd");
            EXPECT_TRUE(Sees(ViewNames::MyVexos));
            EXPECT_TRUE(RunUntil([] {
                const SceneObject* choose = Find("buttonSelect");
                return choose && choose->GetComponent<Button>()->IsInteractable();
            }));
            Tap("buttonSelect");
            EXPECT_TRUE(Sees(ViewNames::MyTeams));
        }
    }

    /// Makes the next requests to this path fail; see the practice server's faults.
    void Break(const std::string& path, const std::string& what, int times = 1) const {
        server.Command("faults", Json{{"path", path}, {"do", what}, {"times", times}}.ToText());
    }
    /// The server handles the next request to this path, but responds with `body`.
    void Reply(const std::string& path, const std::string& body) const {
        server.Command("faults", Json{{"path", path}, {"do", "reply"}, {"body", Json::Parse(body)}}.ToText());
    }
    /// Returns the number of requests whose paths start with `path`.
    long CountRequests(const std::string& path) const {
        const Json log = Json::Parse(server.Ask("/practice/log").body);
        return std::ranges::count_if(log.Items(),
                                     [&](const Json& one) { return one["path"].Text().starts_with(path); });
    }

    std::shared_ptr<Client> client = std::make_shared<Client>();
};
