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

    std::vector<std::string> entries; ///< their ids, in lower case
    Date updatedAt;

    /// Null if the response has no list. A list that is null in the response counts as empty.
    static std::shared_ptr<FriendBlockedData> FromJson(const Json& answer);

    bool Contains(std::string_view address) const;
    bool IsOutdated() const;
};
