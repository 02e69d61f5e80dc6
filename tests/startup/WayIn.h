#pragma once

#include "login/LoginTest.h"

#include "config/PrefKeys.h"
#include "config/SceneNames.h"
#include "content/packs/DLCManager.h"
#include "economy/wallet/Keldrift.h"
#include "engine/core/Scenes.h"
#include "engine/data/Hash.h"
#include "models/GameProfile.h"
#include "models/LoginData.h"
#include "startup/CommandLine.h"

/// Starts the whole client, with a screen, a keyboard and a practice server, and takes the player to
/// the home screen.
class WayIn : public LoginTest {
protected:
    void SetUp() override {
        LoginTest::SetUp();
        Preferences::DeleteAll();
        // The server's remote configuration has all other addresses.
        EnvironmentConfig::RemoteConfigUrl = server.Address() + "/content";
    }

    void TearDown() override {
        Keldrift::CleanUp();
        LoginTest::TearDown();
    }

    /// Starts the client, or restarts it.
    static void Start(std::vector<std::string> words = {}) {
        Frame::Shutdown();
        DLCManager::Clear();
        std::vector<char*> arguments;
        for (std::string& word : words) arguments.push_back(word.data());
        CommandLine::Read(static_cast<int>(arguments.size()), arguments.data());
        EnvironmentConfig::Profile = "production";
        Scenes::Start(SceneNames::Splash);
    }
    /// Starts with a language and an account token, so that the player gets home without any questions.
    void StartSignedIn() {
        Preferences::SetText(PrefKeys::Language, "en");
        Start({"-token", AccountToken() + ",another"});
        ASSERT_TRUE(IsAtHome());
    }
    std::string AccountToken(const char* email = "player@practice.test") const {
        const Json login{{"email", email}, {"password", Hash::Hex(Hash::Sha256("practice"))}};
        const std::string captcha = "x-captcha: " + Captcha() + "\r\n";
        return Json::Parse(server.Ask("/v2/public/auth/login", login.ToText(), captcha).body)["accessToken"]
            .Text();
    }
    std::string Captcha() const {
        const Json puzzle = Json::Parse(server.Ask("/captcha-srv/check", "{}").body);
        const Json answer{{"id", puzzle["id"]}, {"result", puzzle["solution"]}};
        return Json::Parse(server.Ask("/captcha-srv/submit", answer.ToText()).body)["token"].Text();
    }

    /// Runs frames of 0.05 seconds each until the condition holds.
    static bool RunFramesUntil(const std::function<bool()>& condition) {
        return RunUntil([&] {
            Frame::Run(0.05);
            return condition();
        });
    }
    static bool Sees(const std::string& view) {
        return RunFramesUntil([&] { return TopView() == view && !IsWaiting() && !EventSystem::IsPaused(); });
    }
    /// Runs in real time, because loading screens don't wait long for their pictures.
    static bool IsAtHome() {
        return RunUntil([] { return Scenes::GetActiveName() == SceneNames::Home; });
    }
    /// Waits for the player's profile and returns the name.
    static std::string Player() {
        RunFramesUntil([] { return GameServerAPI::Store()->GetMyProfile() != nullptr; });
        const auto profile = GameServerAPI::Store()->GetMyProfile();
        return profile ? profile->name : "";
    }
    static std::string Token() { return GameServerAPI::Store()->GetLoginData()->gameToken; }

    /// Makes `times` requests to a path fail in the way `how`. Mend ends all faults.
    void Break(const std::string& path, const char* how, int status = 401, double seconds = 0,
               int times = 1000) const {
        server.Command(
            "faults",
            Json{{"path", path}, {"do", how}, {"times", times}, {"status", status}, {"seconds", seconds}}
                .ToText());
    }
    void Mend() const { server.Command("reset", "{}"); }
};
