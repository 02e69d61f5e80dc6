#pragma once

#include "models/TrackingTokenData.h"
#include "store/slices/SliceReducer.h"

/// The results of the checks whether a person is playing
class TrackingStateReducer final : public SliceReducer<TrackingStateReducer, TrackingTokenData> {
public:
    static constexpr const char* key = "-trackingState";

private:
    Value Next(const Value& old, StoreAction& action) override;
    Value NextAfterError(const Value& old, StoreAction& action) override;
    Value Restore(const Value& old, const std::string& text) override;
};
