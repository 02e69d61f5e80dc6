#pragma once

#include "app/kit/SingletonComponent.h"
#include "engine/net/EventStream.h"

/// What the game's server tells by itself as it happens: the player's own state, and the guild's chat. There
/// is one stream for the whole client; the home opens it, and it stays open through battles.
///
///     ServerEvents::Instance()->stream.received.Add(this, &MatchMakingListener::OnServerEvent);
class ServerEvents : public SingletonComponent<ServerEvents> {
public:
    /// Opens the stream as the player who is signed in now. His token goes only to a server that may have it.
    void Connect();

    EventStream stream;
};
