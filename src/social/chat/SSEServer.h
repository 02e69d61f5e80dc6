#pragma once

#include "app/kit/SingletonComponent.h"
#include "social/chat/GuildChatMessage.h"

class StoreAction;

/// A fake chat server for developers, see ChatConfig::fakeServer. It has five hundred generated messages,
/// responds immediately, and sends new messages as server events. Nothing is saved.
class SSEServer : public SingletonComponent<SSEServer> {
public:
    /// Answers a GuildChat_ListMessage or GuildChat_Send action.
    void Answer(StoreAction& action);

private:
    void EnsureSeeded();
    ChatMessages GetPage(const StoreAction& action) const;
    std::shared_ptr<GuildChatMessage> AddMessage(const StoreAction& action);

    ChatMessages messages;
};
