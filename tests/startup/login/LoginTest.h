#pragma once

#include "../../store/StoreTest.h"

#include "Hands.h"
#include "PracticeServer.h"
#include "app/Installation.h"
#include "config/EnvironmentConfig.h"
#include "config/Services.h"
#include "config/ViewNames.h"
#include "engine/core/Clock.h"
#include "engine/core/Layout.h"
#include "engine/data/Json.h"
#include "engine/stage/Stage.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "localization/LocalizationManager.h"
#include "startup/LocalizationLoader.h"
#include "ui/framework/UIManager.h"

#include <gmock/gmock.h>

/// The screens for signing in, connected to a separate practice server.
class LoginTest : public StoreTest, protected Hands {
protected:
    void SetUp() override {
        Clock::UseTestTime();
        Installation::Open();
        LocalizationManager::Init(&LocalizationManager::GetPackagedTables, "en");
        Services::SetServer(server.Address());
        EnvironmentConfig::TiravoPrefix = server.Address() + "/v2";
    }
    void TearDown() override {
        Frame::Shutdown();
        Layout::ClearCache();
        Clock::UseDeviceTime();
    }

    static std::string TopView() {
        const BaseUIView* view = UIManager::Instance()->GetCurrentView();
        return view ? view->GetViewProperty().Name : "";
    }
    static bool IsWaiting() { return !UIManager::Instance()->GetTopView(LayerType::Loading).empty(); }
    /// Waits until this view is on top and nothing is loading. Returns false after 30 seconds.
    static bool WaitFor(const std::string& view) {
        const bool hasCome = RunUntil([&] { return TopView() == view && !IsWaiting(); });
        Look();
        return hasCome;
    }
    /// Waits until the view accepts clicks, shortly after it has appeared.
    static void Look() {
        do Run(0.05);
        while (EventSystem::IsPaused());
    }

    /// Returns the object with this id in the topmost view, or its component of type T.
    template <class T = SceneObject>
    static T* Find(const std::string& id) {
        T* found = nullptr;
        UIManager::Instance()->GetCurrentView()->GetObject()->Walk(true, [&](SceneObject& object) {
            if (object.name != id) return false;
            if constexpr (std::is_same_v<T, SceneObject>) {
                found = &object;
            } else {
                found = object.GetComponent<T>();
            }
            return true;
        });
        return found;
    }
    static std::string TextOf(const std::string& id) { return Find<Label>(id)->GetText(); }

    static void Run(double seconds) {
        for (double time = 0; time < seconds - 0.001; time += 0.05) Frame::Run(0.05);
    }
    /// Taps `times` times as fast as possible.
    static void Tap(const std::string& id, int times = 1) {
        const Vec2 place = PlaceOf(*Find(id));
        for (; times > 0; --times) Hands::Tap(place);
        Run(0.1);
    }

    /// Returns the bodies of all requests to a path.
    std::vector<Json> Asked(const std::string& path) const {
        std::vector<Json> bodies;
        const Json log = Json::Parse(server.Ask("/practice/log").body);
        for (const Json& request : log.Items()) {
            if (request["path"].Text() == path) bodies.push_back(request["body"]);
        }
        return bodies;
    }

    PracticeServer server;
};
