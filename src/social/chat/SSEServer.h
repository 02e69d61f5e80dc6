#pragma once

#include "app/kit/SingletonComponent.h"
#include "social/chat/GuildChatMessage.h"

class StoreAction;

/// Stands in for the server of the guild's chat, as ChatConfig::fakeServer wants: it has five hundred
/// messages of its own making, answers at once, and tells what is said to all who listen to the events. It
/// forgets everything with the client.
class SSEServer : public SingletonComponent<SSEServer> {
public:
    /// A question for messages, or something that is said.
    void Answer(StoreAction& action);

private:
    void EnsureSeeded();
    ChatMessages GetPage(const StoreAction& action) const;
    std::shared_ptr<GuildChatMessage> AddMessage(const StoreAction& action);

    ChatMessages messages;
};
