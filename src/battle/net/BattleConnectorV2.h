#pragma once

#include "app/kit/SingletonComponent.h"
#include "battle/net/BattleMessages.h"

#include <cstdint>
#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <vector>

/// The connection to a battle server; there is only one at a time. Matchmaking opens it; the battle's
/// processor reads its messages and sends the player's inputs. It signs in by itself and keeps the connection
/// alive, but reconnects only on request.
class BattleConnectorV2 : public SingletonComponent<BattleConnectorV2> {
public:
    /// Sets the address and the account, and connects if there's no open connection. Drops all queued
    /// requests and messages. The token is only sent to trusted servers, unless a developer typed it in.
    void Initialize(const std::string& socketURL, const std::string& clientId, const std::string& accessToken,
                    bool isTypedToken = false);
    /// Connects again, but not earlier than 6 seconds after the disconnect. This delay doubles with each
    /// failed attempt, up to 96 seconds.
    void Reconnect();
    /// Starts closing the connection. It's closed once IsTerminated returns true.
    void Disconnect();

    bool IsConnected() const;
    /// Whether the connection is open and the server has accepted the sign-in.
    bool IsAuthorized() const;
    /// Whether the connection is closed, and stays closed until somebody reconnects.
    bool IsTerminated() const { return isTerminated; }
    /// Changes with each connection. Requests sent on an earlier one won't be answered.
    int GetConnectionID() const { return connectionID; }
    /// When the server last sent anything except pings and refusals, by Clock::RealTime.
    double GetLastMessageTime() const { return lastMessageTime; }

    /// Queues a request. One request is sent per frame. After a disconnect, the queue waits for the next
    /// connection. Returns the request's id, which the answer will have, too.
    std::int64_t SendRequest(const BattleRequestMessage& message);

    // Received messages, oldest first. They return nothing if the queue is empty.
    std::shared_ptr<BattleJsonResponse> PopJson();
    /// For matchmaking: returns the next message that isn't about a running battle. The others are left for
    /// the battle's processor, since the server doesn't repeat them.
    std::shared_ptr<BattleJsonResponse> PopJsonBeforeBattle();
    std::optional<BattleBinaryMessage> PopBinary();
    const BattleBinaryMessage* PeekBinary() const;

    /// Drops all queued requests and messages.
    void Flush();

protected:
    void OnFrame() override;

private:
    class Connection;
    struct Request {
        std::int64_t id;
        std::string text;
    };

    void Connect();
    /// Lets a connection finish closing by itself, so that another one can be opened.
    void SetClosingConnectionAside();
    void KeepAlive();
    void SendNext();

    // Called by the current connection
    void OnOpened();
    void OnText(const std::string& text);
    void OnBinary(std::string bytes);
    void OnClosed();

    std::string currentSocketURL;
    std::string currentClientId;
    std::string currentAccessToken; ///< Must never be logged
    bool isTokenTyped = false;

    std::shared_ptr<Connection> connection;
    std::vector<std::shared_ptr<Connection>> closingConnections;
    bool isTerminated = true;
    int connectionID = -1;
    int closesSinceOpen = 0;
    double retryDelay = 0;
    double lastSendTime = 0;
    double lastMessageTime = 0;

    std::deque<Request> pendingRequests;
    std::deque<std::shared_ptr<BattleJsonResponse>> pendingResponseJson;
    std::deque<BattleBinaryMessage> pendingResponseBinary;
    std::int64_t arrivals = 0;
};
