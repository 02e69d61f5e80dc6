#pragma once

#include "models/social/AllGuildData.h"
#include "store/slices/SliceReducer.h"

/// The guilds.
class AllGuildReducer final : public SliceReducer<AllGuildReducer, AllGuildData> {
public:
    static constexpr const char* key = "-allGuild.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
