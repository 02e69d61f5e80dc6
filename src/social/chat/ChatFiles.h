#pragma once

#include "engine/core/OrderedMap.h"
#include "social/chat/GuildChatMessage.h"

#include <map>
#include <string>

/// Keeps what a guild has said on this device, a thousand messages in a file, so that only news have to come
/// from the server. Every player and guild has a folder of its own.
class ChatFiles {
public:
    static constexpr int FILE_SIZE = 1000;

    void Open(const std::string& player, const std::string& guild);

    /// Up to so many messages from this number on, upwards or downwards (-1), as far as none is missing.
    ChatMessages Read(int from, int direction, int limit);
    void Add(const std::shared_ptr<GuildChatMessage>& message);

    /// Writes one file that has changed. False when there is none; so a frame never waits for several.
    bool SaveOneFile();
    void Save();
    /// Forgets this guild's chat.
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
