#pragma once

#include "models/social/AllGuildMembersData.h"
#include "store/slices/SliceReducer.h"

/// The members of all guilds that have been loaded
class AllGuildMembersReducer final : public SliceReducer<AllGuildMembersReducer, AllGuildMembersData> {
public:
    static constexpr const char* key = "-allGuildMembers.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
