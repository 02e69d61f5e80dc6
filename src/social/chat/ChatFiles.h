#pragma once

#include "engine/core/OrderedMap.h"
#include "social/chat/GuildChatMessage.h"

#include <map>
#include <string>

/// Saves the messages of the guild chat on this device, so that only new ones have to be loaded from the
/// server. There is one folder per player and guild, and one file per thousand messages.
class ChatFiles {
public:
    static constexpr int FILE_SIZE = 1000;

    void Open(const std::string& player, const std::string& guild);

    /// Returns up to `limit` messages, starting with number `from` and going up (1) or down (-1). Stops at
    /// the first missing number.
    ChatMessages Read(int from, int direction, int limit);
    void Add(const std::shared_ptr<GuildChatMessage>& message);

    /// Writes one of the changed files, so that no frame waits for several. Returns false if there are none.
    bool SaveOneFile();
    void Save();
    /// Deletes the saved messages of this guild.
    void Delete();

private:
    using Messages = OrderedMap<int, std::shared_ptr<GuildChatMessage>>;
    struct Bucket {
        Messages messages;
        bool isChanged = false;
    };

    std::string GetPath(int number) const;
    Bucket& LoadBucket(int index);

    std::string folder;
    std::map<int, Bucket> buckets;
};
