/*
 * Keeps a WebSocket connection to the battle server and queues messages in both directions.
 * SendRequest only queues; OnFrame connects once the retry delay is over, signs in, pings and
 * sends one request at a time. Incoming messages wait in a JSON queue and a binary queue until the
 * caller pops them. After a close nothing reconnects by itself: OnClosed sets isTerminated, and
 * Initialize or Reconnect must clear it. Initialize also empties the queues, while Reconnect keeps
 * them.
 */
#include "battle/net/BattleConnectorV2.h"

#include "battle/net/BattleRequestFactory.h"
#include "config/AppFlags.h"
#include "config/TrustedAddresses.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/net/WebSocket.h"

#include <algorithm>

REFLECT(BattleConnectorV2, Component) {}

namespace {

// In seconds
constexpr double firstRetryDelay = 6;
constexpr double pingInterval = 5;
constexpr double signInTimeout = 10;

constexpr int maxDoublings = 4; ///< How often the retry delay can double

/// The next request's id. It never starts over while the client runs, even if the server changes.
std::int64_t requestSequenceId = 1;

} // namespace

/// A WebSocket connection. Its events are ignored once another connection has replaced it.
class BattleConnectorV2::Connection final : public Object, private WebSocket::Listener {
public:
    explicit Connection(BattleConnectorV2& connector)
        : connector(connector) {}
    /// Disables this object's callbacks, since the socket reports unsent messages when it's destroyed.
    ~Connection() override { EndLife(); }

    void Send(const Request& request) {
        // Set before the call, because a callback that comes at once would otherwise be
        // overwritten, and the queue would stay blocked.
        isSending = true;
        const auto onSent = [this, id = request.id](bool isSent) {
            isSending = false;
            // A request that couldn't be sent gets a failed response under its own id, so that
            // whoever waits for this id gets an answer.
            if (!isSent && IsCurrent())
                connector.pendingResponseJson.push_back(BattleJsonResponse::FailedRequest(id));
        };
        socket.SendText(request.text, Callback<bool>(this, onSent));
    }

    WebSocket socket{*this};
    bool isOpen = false;
    // True from queuing the sign-in request until its response or a Flush.
    bool isAuthorizing = false;
    bool isAuthorized = false;
    bool isSending = false;
    // Set by Disconnect. OnFrame then leaves the connection alone until its socket reports the
    // close or it is set aside.
    bool isClosing = false;

private:
    bool IsCurrent() const { return connector.connection.get() == this; }

    void OnOpen() override {
        isOpen = true;
        if (IsCurrent()) connector.OnOpened();
    }
    void OnText(std::string text) override {
        if (IsCurrent()) connector.OnText(text);
    }
    void OnBinary(std::string bytes) override {
        if (IsCurrent()) connector.OnBinary(std::move(bytes));
    }
    void OnClose(int, const std::string&) override {
        if (IsCurrent()) return connector.OnClosed(); // destroys this object, as does the next line
        std::erase_if(connector.closingConnections,
                      [this](const auto& other) { return other.get() == this; });
    }

    BattleConnectorV2& connector;
};

void BattleConnectorV2::Initialize(const std::string& socketURL, const std::string& clientId,
                                   const std::string& accessToken, bool isTypedToken) {
    currentSocketURL = socketURL;
    currentClientId = clientId;
    currentAccessToken = accessToken;
    isTokenTyped = isTypedToken;
    // Has to come before the resets below, as it may call OnClosed, which sets isTerminated and a
    // retry delay.
    SetClosingConnectionAside();
    isTerminated = false;
    retryDelay = 0;
    Flush();
}

void BattleConnectorV2::Reconnect() {
    // Comes before the reset for the same reason as in Initialize. The retry delay is kept here,
    // so OnFrame waits for the rest of it.
    SetClosingConnectionAside();
    isTerminated = false;
}

void BattleConnectorV2::Disconnect() {
    AppFlags::LowNetworkDetected = false; // nobody is waiting for the connection any more
    if (!connection) isTerminated = true; // also cancels the next attempt to reconnect
    if (!connection || connection->isClosing) return;
    connection->isClosing = true;
    connection->socket.Close();
}

void BattleConnectorV2::SetClosingConnectionAside() {
    if (!connection || !connection->isClosing) return;
    // Moved away first, so that the reset in OnClosed doesn't destroy it. The list owns it until
    // its socket reports the close, and a new connection can start meanwhile.
    closingConnections.push_back(std::move(connection));
    OnClosed();
}

bool BattleConnectorV2::IsConnected() const {
    return connection && connection->isOpen;
}
bool BattleConnectorV2::IsAuthorized() const {
    return connection && connection->isAuthorized;
}

// With sequence id 3 and a type of value 7, the request's id is 3 * 256 + 7 = 775. Type values
// have to stay below 256, or they would run into the sequence part.
std::int64_t BattleConnectorV2::SendRequest(const BattleRequestMessage& message) {
    // The lowest byte is the request's type, so that its response can be recognized.
    const std::int64_t id = requestSequenceId * 256 + static_cast<int>(message.messageType);
    ++requestSequenceId;
    pendingRequests.push_back({.id = id, .text = Json{{"id", id}, {"data", message.data}}.ToText()});
    return id;
}

template <class T>
static std::optional<T> PopFirst(std::deque<T>& queue) {
    if (queue.empty()) return std::nullopt;
    std::optional<T> first = std::move(queue.front());
    queue.pop_front();
    return first;
}

std::shared_ptr<BattleJsonResponse> BattleConnectorV2::PopJson() {
    return PopFirst(pendingResponseJson).value_or(nullptr);
}
std::shared_ptr<BattleJsonResponse> BattleConnectorV2::PopJsonBeforeBattle() {
    auto& responses = pendingResponseJson;
    // Takes the first match wherever it is in the queue and leaves the responses of the running
    // battle in their order.
    const auto found = std::ranges::find_if_not(responses, &BattleJsonResponse::IsOfRunningBattle);
    if (found == responses.end()) return nullptr;
    auto response = std::move(*found);
    responses.erase(found);
    return response;
}
std::optional<BattleBinaryMessage> BattleConnectorV2::PopBinary() {
    return PopFirst(pendingResponseBinary);
}
// The pointer lasts until PopBinary or Flush removes the message. New arrivals don't invalidate
// it, since a deque keeps its elements in place when it grows at the end.
const BattleBinaryMessage* BattleConnectorV2::PeekBinary() const {
    return pendingResponseBinary.empty() ? nullptr : &pendingResponseBinary.front();
}

void BattleConnectorV2::Flush() {
    pendingResponseJson.clear();
    pendingResponseBinary.clear();
    pendingRequests.clear();
    if (connection) connection->isAuthorizing = false; // the sign-in request may have been in the queue
}

void BattleConnectorV2::OnFrame() {
    // The delay also passes while nobody wants to reconnect.
    if (retryDelay > 0) retryDelay -= Clock::UnscaledDelta();
    if (isTerminated || (connection && connection->isClosing)) return;
    if (!connection) {
        if (retryDelay <= 0 && !currentSocketURL.empty()) Connect();
    } else if (connection->isOpen) {
        KeepAlive();
        SendNext();
    }
}

void BattleConnectorV2::Connect() {
    if (!isTokenTyped && !TrustedAddresses::MayReceiveTokens(currentSocketURL)) {
        Log::Error("Not connecting to {}: it isn't a trusted battle server", currentSocketURL);
        // Counts as a failed attempt, so OnFrame doesn't try again until Initialize or Reconnect
        // is called.
        return OnClosed();
    }
    connection = std::make_shared<Connection>(*this);
    connection->socket.Connect(currentSocketURL);
}

void BattleConnectorV2::KeepAlive() {
    if (connection->isAuthorized) {
        // A ping goes out when nothing has been sent for more than 5 seconds. It bypasses the
        // queue, and isSending holds it back while a request is on its way.
        if (connection->isSending || Clock::RealTime() - lastSendTime <= pingInterval) return;
        lastSendTime = Clock::RealTime();
        connection->socket.Ping();
    } else if (!connection->isAuthorizing && !currentClientId.empty() && !currentAccessToken.empty()) {
        // Set when the request is queued, not when it is sent; otherwise the next frame could
        // queue another.
        connection->isAuthorizing = true;
        SendRequest(BattleRequestFactory::Authenticate(currentClientId, currentAccessToken));
    } else if (connection->isAuthorizing && Clock::RealTime() - lastSendTime > signInTimeout) {
        Disconnect(); // another connection may work
    }
}

void BattleConnectorV2::SendNext() {
    if (connection->isSending) return;
    const auto request = PopFirst(pendingRequests);
    if (!request) return;
    lastSendTime = Clock::RealTime();
    connection->Send(*request);
}

void BattleConnectorV2::OnOpened() {
    closesSinceOpen = 0;
    connectionID++;
    AppFlags::LowNetworkDetected = false;
    lastSendTime = Clock::RealTime();
}

void BattleConnectorV2::OnText(const std::string& text) {
    const auto response = BattleJsonResponse::Parse(text);
    if (!response || response->requestId == -1) return;
    // One counter numbers both queues, so text and binary messages can be put back into the order
    // in which they came.
    response->arrival = ++arrivals;
    response->arrivalTime = Clock::UtcMilliseconds();
    // A server that only refuses requests counts as silent.
    if (response->succeeded && !response->Is(BattleRequestType::ping)) lastMessageTime = Clock::RealTime();
    // Queued before the reactions below. Disconnect doesn't clear the queue, so the caller can
    // still read why the connection ended.
    pendingResponseJson.push_back(response);

    if (response->Is(BattleServerMessageType::connection_terminated)) Disconnect();
    if (!response->Is(BattleRequestType::authenticate)) return;
    connection->isAuthorizing = false;
    connection->isAuthorized = response->succeeded;
    if (!response->succeeded) Disconnect();
}

void BattleConnectorV2::OnBinary(std::string bytes) {
    auto message = BattleBinaryMessage::Parse(std::move(bytes));
    if (!message) return;
    message->arrival = ++arrivals;
    lastMessageTime = Clock::RealTime();
    pendingResponseBinary.push_back(std::move(*message));
}

void BattleConnectorV2::OnClosed() {
    const bool isLost = !connection || !connection->isClosing; // otherwise this client has closed it
    connection.reset();
    isTerminated = true; // until Initialize or Reconnect is called
    // The first five closes in a row give 6, 12, 24, 48 and 96 seconds, and later ones stay at 96.
    // OnOpened resets the count, so a connection that had opened starts again at 6.
    retryDelay = firstRetryDelay * (1 << std::min(closesSinceOpen, maxDoublings));
    // The first close may be chance. The network is bad if connecting again fails, too.
    if (closesSinceOpen > 0 && isLost) AppFlags::LowNetworkDetected = true;
    ++closesSinceOpen;
}
