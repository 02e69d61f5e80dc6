#pragma once

#include "app/kit/SingletonComponent.h"
#include "engine/net/EventStream.h"

/// Events that the game server sends without a request: changes of the player's state, and the guild's chat.
/// The whole client shares one stream. The home scene opens it, and it stays open during battles.
///
///     ServerEvents::Instance()->stream.received.Add(this, &MatchMakingListener::OnServerEvent);
class ServerEvents : public SingletonComponent<ServerEvents> {
public:
    /// Opens the stream for the player who is signed in. The token is only sent to a trusted server.
    void Connect();

    EventStream stream;
};
