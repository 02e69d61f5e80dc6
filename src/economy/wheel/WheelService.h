#pragma once

#include "app/kit/SingletonComponent.h"
#include "engine/core/Task.h"
#include "engine/data/Date.h"
#include "models/economy/UserWheelData.h"

#include <optional>
#include <string>

/// Today's lucky wheel, for the home's entry and the popup. It belongs to one player and ends at midnight.
class WheelService : public SingletonComponent<WheelService> {
public:
    struct LoadOptions {
        bool showsLoading = false;
        bool reportsErrors = false;
    };

    /// None until it was read.
    const UserWheelData* GetWheelData() const;

    /// Ends with the answer, and tells whether there is a wheel, be it an older one.
    Task<bool> LoadData(LoadOptions options);
    /// A spin is about to change it, so what is known isn't shown again.
    void Forget() { wheelData.reset(); }

    /// It was read, or couldn't be.
    Event<> onLoaded;

private:
    std::optional<UserWheelData> wheelData;
    std::string owner;
    Date midnight; ///< of its day
};
