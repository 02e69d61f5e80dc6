#pragma once

#include "store/config/RemoteConfigState.h"
#include "store/slices/SliceReducer.h"

/// The remote configuration that was loaded in this run
class RemoteConfigStateReducer final : public SliceReducer<RemoteConfigStateReducer, RemoteConfigState> {
public:
    static constexpr const char* key = "-remoteConfigState";
    static constexpr bool isPersonal = false;
    static constexpr bool isRestored = false;

private:
    Value Next(const Value& old, StoreAction& action) override;
};
