#pragma once

#include "app/kit/SingletonComponent.h"
#include "engine/core/Task.h"
#include "engine/data/Date.h"
#include "models/economy/UserWheelData.h"

#include <optional>
#include <string>

/// The current player's lucky wheel, for the home's button and the popup. It expires at midnight.
class WheelService : public SingletonComponent<WheelService> {
public:
    struct LoadOptions {
        bool showsLoading = false;
        bool reportsErrors = false;
    };

    /// Returns null if today's wheel hasn't been loaded yet.
    const UserWheelData* GetWheelData() const;

    /// Returns whether there is a wheel, even if it's from an earlier request because this one failed.
    Task<bool> LoadData(LoadOptions options);
    /// Drops the loaded data, for example because a spin is about to change it.
    void Forget() { wheelData.reset(); }

    /// A request has ended, successfully or not.
    Event<> onLoaded;

private:
    std::optional<UserWheelData> wheelData;
    std::string owner;
    Date midnight; ///< when `wheelData` expires
};
