#pragma once

#include "models/economy/ArtifactsData.h"
#include "store/slices/SliceReducer.h"

/// The player's artifacts. Any answer can contain some.
class ArtifactsStateReducer final : public SliceReducer<ArtifactsStateReducer, ArtifactsData> {
public:
    static constexpr const char* key = "-artifactsState.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
