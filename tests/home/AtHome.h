#pragma once

#include "SignedIn.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "engine/data/Date.h"

/// For tests of the complete home scene, with Mila signed in. There is no matchmaking, so tests have to send
/// the server's time themselves (ServerTimeSignal).
class AtHome : public SignedIn {
protected:
    AtHome() {
        Frame::Shutdown();
        Scenes::Add(SceneNames::Home, nullptr);
        Locator<IPlayerStateClient>::Set(nullptr);
        AppFlags::FetchedMyTeams = false;
        AppFlags::OfflineMode = true;
        Profile().SetMyAddress(mila);
    }
    ~AtHome() override { AppFlags::EnableCaptcha = AppFlags::OfflineMode = false; }

    static void ComeHome() {
        Scenes::Start(SceneNames::Home);
        Frame::Run();
    }
    static bool IsVerified() { return !LocalPlayerProfile::Instance()->GetVerifiedTeam().empty(); }

    /// Returns all texts on a layer of UIManager, one per line.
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

    /// Makes the server answer the next requests to this path with `status` and `body`.
    void Break(const char* path, int status, const Json& body = Json::Object(), int times = 1000) const {
        const Json fault{
            {"path", path}, {"do", "status"}, {"status", status}, {"body", body}, {"times", times}};
        server.Command("faults", fault.ToText());
    }
};
