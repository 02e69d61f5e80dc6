#pragma once

#include "models/social/AllUserGuildData.h"
#include "store/slices/SliceReducer.h"

/// The guild and role of each player
class AllUserGuildReducer final : public SliceReducer<AllUserGuildReducer, AllUserGuildData> {
public:
    static constexpr const char* key = "-allUserGuild.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
