#pragma once

#include "app/kit/SingletonComponent.h"
#include "battle/net/BattleMessages.h"

#include <cstdint>
#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <vector>

/// The one line to a battle server. Matchmaking opens it; processors of battles read what comes and send
/// what the player does. It signs the player in by itself and keeps a silent line alive, but after a close it
/// stays away until somebody asks it to connect again.
class BattleConnectorV2 : public SingletonComponent<BattleConnectorV2> {
public:
    /// Says where to connect, and as whom, and connects. A line that is open is kept. All that waits to be
    /// read or sent is forgotten. The player's own token goes only to trusted servers; one that a developer
    /// has typed goes where he wants it.
    void Initialize(const std::string& socketURL, const std::string& clientId, const std::string& accessToken,
                    bool isTypedToken = false);
    /// Connects again after a close, but not before 6 seconds have passed since, and after each attempt that
    /// fails twice as many, up to 96.
    void Reconnect();
    /// Closes the line; IsTerminated tells when that is done.
    void Disconnect();

    bool IsConnected() const;
    /// Connected, and the server knows who the player is.
    bool IsAuthorized() const;
    /// Closed, and so it stays for now.
    bool IsTerminated() const { return isTerminated; }
    /// Another number for each line: what was asked on an earlier one won't be answered.
    int GetConnectionID() const { return connectionID; }
    /// When the server last said anything but that it is there, or that it refuses, by Clock::RealTime.
    double GetLastNewsTime() const { return lastMessageTime; }

    /// Sends it when its turn comes, one a frame, if need be on the next line. The result is the id that the
    /// answer will bear.
    std::int64_t SendRequest(const BattleRequestMessage& message);

    // What has come, the oldest first. None when there is nothing.
    std::shared_ptr<BattleJsonResponse> PopJson();
    /// For those who lead into a battle: leaves what it tells for its processor. Nobody may say it again.
    std::shared_ptr<BattleJsonResponse> PopJsonBeforeBattle();
    std::optional<BattleBinaryMessage> PopBinary();
    const BattleBinaryMessage* PeekBinary() const;

    /// Forgets all that waits to be read or sent.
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
    /// Lets a connection that is being closed do so by itself, so that another can be opened.
    void SetClosingConnectionAside();
    void KeepAlive();
    void SendNext();

    // What the line tells.
    void OnOpened();
    void OnText(const std::string& text);
    void OnBinary(std::string bytes);
    void OnClosed();

    std::string currentSocketURL;
    std::string currentClientId;
    std::string currentAccessToken; ///< Never to be logged.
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
