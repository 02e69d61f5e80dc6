#pragma once

#include "engine/data/Date.h"
#include "models/ResponseData.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Json;

/// A friend, or a player to or from whom there is a friend request.
struct FriendEntry {
    std::string clientId; ///< the other player's id, in lower case
    bool isMineRequest = false;
    int status = 0; ///< the server's number: 0 for a request, 1 for a friend
    std::string createdAt;

    bool IsFriend() const { return status == 1; }
    /// Whether the other player has sent a request and is waiting for an answer.
    bool IsReceivedRequest() const { return status == 0 && !isMineRequest; }
    bool IsSent() const { return status == 0 && isMineRequest; }

    /// Reads a friendship, which contains both players' ids; `me` is that of this client's player. Empty if
    /// there is no other player.
    static std::optional<FriendEntry> FromJson(const Json& friendship, std::string_view me);
};

/// The player's friends, and all requests that haven't been answered yet.
class FriendData : public ResponseData {
public:
    std::string_view GetName() const override { return "FriendData"; }

    std::vector<FriendEntry> entries;
    Date updatedAt;

    /// Null if the response can't be read. Without a list, there are no friends.
    static std::shared_ptr<FriendData> FromJson(const Json& answer, std::string_view me);

    /// Null if the player isn't in the list. `address` must be in lower case.
    const FriendEntry* Get(std::string_view address) const;
    // These accept `address` in any case.
    bool Contains(std::string_view address) const;
    void RemoveAddress(std::string_view address);

    bool IsOutdated() const;
};
