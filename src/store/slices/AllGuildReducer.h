/*
 * Declares the store slice that holds the loaded guilds and updates them on guild actions.
 */
#pragma once

#include "models/social/AllGuildData.h"
#include "store/slices/SliceReducer.h"

/// All guilds that have been loaded
class AllGuildReducer final : public SliceReducer<AllGuildReducer, AllGuildData> {
public:
    static constexpr const char* key = "-allGuild.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
