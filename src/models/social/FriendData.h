#pragma once

#include "engine/data/Date.h"
#include "models/ResponseData.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Json;

/// A friend, or somebody who was asked or asks to be one.
struct FriendEntry {
    std::string clientId; ///< The other player's, in lower case.
    bool isMineRequest = false;
    int status = 0; ///< As the server numbers them.
    std::string createdAt;

    // What it comes to.
    bool IsFriend() const { return status == 1; }
    /// The other one waits for the player's answer.
    bool IsRequest() const { return status == 0 && !isMineRequest; }
    bool IsSent() const { return status == 0 && isMineRequest; }

    /// Servers tell both players of a friendship; `me` is the id of this one. None without another.
    static std::optional<FriendEntry> FromJson(const Json& friendship, std::string_view me);
};

/// The player's friends and all requests that wait for an answer.
class FriendData : public ResponseData {
public:
    std::string_view GetName() const override { return "FriendData"; }

    std::vector<FriendEntry> entries;
    Date updatedAt;

    /// Empty for an answer without a list, none for what is no answer.
    static std::shared_ptr<FriendData> FromJson(const Json& answer, std::string_view me);

    /// None for somebody else. The id is in lower case.
    const FriendEntry* Get(std::string_view address) const;
    // In any letter case.
    bool Contains(std::string_view address) const;
    void RemoveAddress(std::string_view address);

    bool IsOutdated() const;
};
