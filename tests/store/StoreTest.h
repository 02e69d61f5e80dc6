#pragma once

#include "../engine/platform/FreshFolder.h"
#include "ProjectFiles.h"

#include "config/EnvironmentConfig.h"
#include "engine/core/Frame.h"
#include "engine/core/MainThread.h"
#include "engine/core/Resources.h"
#include "engine/platform/Preferences.h"
#include "store/GameServerAPI.h"

#include <chrono>

/// A new client for each test, with nothing saved. Only the store is used.
class StoreTest : public FreshFolder {
protected:
    StoreTest() { Resources::AddFolder(ProjectFile("assets")); }
    ~StoreTest() override {
        Frame::Shutdown();
        Preferences::DeleteAll();
        Resources::ClearFolders();
    }

    /// Runs frames until the condition holds. Returns false after 30 seconds.
    static bool RunUntil(const std::function<bool()>& condition) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(30);
        while (!condition()) {
            if (std::chrono::steady_clock::now() > end) return false;
            Frame::Run();
            MainThread::WaitForPost(0.002);
        }
        return true;
    }

    /// Dispatches the action and waits until it is reduced.
    static ActionPtr Finish(const ActionPtr& action) {
        const Task<ActionPtr> task = GameServerAPI::DispatchReducedAsync(action);
        EXPECT_TRUE(RunUntil([&] { return task.IsDone(); }));
        return action;
    }
};
