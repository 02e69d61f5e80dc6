/*
 * Declares a slice that handles failed requests and saved text itself, besides ordinary answers,
 * because refusals mark a creature and incomplete saved teams are dropped.
 */
#pragma once

#include "models/creatures/TeamData.h"
#include "store/slices/SliceReducer.h"

/// The player's teams.
class TeamsStateReducer final : public SliceReducer<TeamsStateReducer, TeamsData> {
public:
    static constexpr const char* key = "-teamsState.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
    Value NextAfterError(const Value& old, StoreAction& action) override;
    Value Restore(const Value& old, const std::string& text) override;
};
