#pragma once

#include "models/social/AllUserGuildData.h"
#include "store/slices/SliceReducer.h"

/// Which guild each player belongs to.
class AllUserGuildReducer final : public SliceReducer<AllUserGuildReducer, AllUserGuildData> {
public:
    static constexpr const char* key = "-allUserGuild.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
