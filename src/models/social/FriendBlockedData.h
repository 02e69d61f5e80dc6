#pragma once

#include "engine/data/Date.h"
#include "models/ResponseData.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Json;

/// The players whom the player has blocked.
class FriendBlockedData : public ResponseData {
public:
    std::string_view GetName() const override { return "FriendBlockedData"; }

    std::vector<std::string> entries; ///< In lower case.
    Date updatedAt;

    /// None for an answer without a list. Null is an empty one.
    static std::shared_ptr<FriendBlockedData> FromJson(const Json& answer);

    bool Contains(std::string_view address) const;
    bool IsOutdated() const;
};
