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

constexpr double firstRetryDelay = 6, pingInterval = 5, signInPatience = 10;
constexpr int maxDoublings = 4;

/// Counts through the whole run, whatever the server.
std::int64_t requestSequenceId = 1;

} // namespace

/// A socket. Once another takes its place, nobody listens to it any more.
class BattleConnectorV2::Line final : public Object, private WebSocket::Listener {
public:
    explicit Line(BattleConnectorV2& connector)
        : connector(connector) {}
    /// The socket still tells of what it didn't send.
    ~Line() override { EndLife(); }

    void Send(const Request& request) {
        isSending = true;
        socket.SendText(request.text, Callback<bool>(this, [this, id = request.id](bool isSent) {
                            isSending = false;
                            if (!isSent && IsCurrent())
                                connector.pendingResponseJson.push_back(
                                    BattleJsonResponse::FailedRequest(id));
                        }));
    }

    WebSocket socket{*this};
    bool isOpen = false;
    bool isAuthorizing = false;
    bool isAuthorized = false;
    bool isSending = false;
    bool isClosing = false;

private:
    bool IsCurrent() const { return connector.line.get() == this; }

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
        if (IsCurrent()) return connector.OnClosed(); // which ends this object, as does the next line
        std::erase_if(connector.leavingLines, [this](const auto& other) { return other.get() == this; });
    }

    BattleConnectorV2& connector;
};

void BattleConnectorV2::Initialize(const std::string& socketURL, const std::string& clientId,
                                   const std::string& accessToken, bool isTypedToken) {
    currentSocketURL = socketURL;
    currentClientId = clientId;
    currentAccessToken = accessToken;
    isTokenTyped = isTypedToken;
    LeaveClosingLine();
    isTerminated = false;
    retryDelay = 0;
    Flush();
}

void BattleConnectorV2::Reconnect() {
    LeaveClosingLine();
    isTerminated = false;
}

void BattleConnectorV2::Disconnect() {
    AppFlags::LowNetworkDetected = false; // Nobody waits for the line any more.
    if (!line) isTerminated = true;       // also while it waits for the next attempt
    if (!line || line->isClosing) return;
    line->isClosing = true;
    line->socket.Close();
}

void BattleConnectorV2::LeaveClosingLine() {
    if (!line || !line->isClosing) return;
    leavingLines.push_back(std::move(line));
    OnClosed();
}

bool BattleConnectorV2::IsConnected() const {
    return line && line->isOpen;
}
bool BattleConnectorV2::IsAuthorized() const {
    return line && line->isAuthorized;
}

std::int64_t BattleConnectorV2::SendRequest(const BattleRequestMessage& message) {
    const std::int64_t id = requestSequenceId++ * 256 + static_cast<int>(message.messageType);
    pendingRequests.push_back({id, Json{{"id", id}, {"data", message.data}}.ToText()});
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
    auto& texts = pendingResponseJson;
    const auto found = std::ranges::find_if_not(texts, &BattleJsonResponse::IsOfRunningBattle);
    if (found == texts.end()) return nullptr;
    auto text = std::move(*found);
    texts.erase(found);
    return text;
}
std::optional<BattleBinaryMessage> BattleConnectorV2::PopBinary() {
    return PopFirst(pendingResponseBinary);
}
const BattleBinaryMessage* BattleConnectorV2::PeekBinary() const {
    return pendingResponseBinary.empty() ? nullptr : &pendingResponseBinary.front();
}

void BattleConnectorV2::Flush() {
    pendingResponseJson.clear();
    pendingResponseBinary.clear();
    pendingRequests.clear();
    if (line) line->isAuthorizing = false; // that may have waited, too
}

void BattleConnectorV2::OnFrame() {
    if (retryDelay > 0) retryDelay -= Clock::UnscaledDelta(); // also before somebody wants another line
    if (isTerminated || (line && line->isClosing)) return;
    if (!line) {
        if (retryDelay <= 0 && !currentSocketURL.empty()) Connect();
    } else if (line->isOpen) {
        KeepAlive();
        SendNext();
    }
}

void BattleConnectorV2::Connect() {
    if (!isTokenTyped && !TrustedAddresses::MayReceiveTokens(currentSocketURL)) {
        Log::Error("The battle server {} can't be trusted", currentSocketURL);
        return OnClosed();
    }
    line = std::make_shared<Line>(*this);
    line->socket.Connect(currentSocketURL);
}

void BattleConnectorV2::KeepAlive() {
    if (line->isAuthorized) {
        if (line->isSending || Clock::RealTime() - lastSendTime <= pingInterval) return;
        lastSendTime = Clock::RealTime();
        line->socket.Ping();
    } else if (!line->isAuthorizing && !currentClientId.empty() && !currentAccessToken.empty()) {
        line->isAuthorizing = true;
        SendRequest(BattleRequestFactory::Authenticate(currentClientId, currentAccessToken));
    } else if (line->isAuthorizing && Clock::RealTime() - lastSendTime > signInPatience) {
        Disconnect(); // another line may be luckier
    }
}

void BattleConnectorV2::SendNext() {
    if (line->isSending) return;
    const auto request = PopFirst(pendingRequests);
    if (!request) return;
    lastSendTime = Clock::RealTime();
    line->Send(*request);
}

void BattleConnectorV2::OnOpened() {
    retry = 0;
    connectionID++;
    AppFlags::LowNetworkDetected = false;
    lastSendTime = Clock::RealTime();
}

void BattleConnectorV2::OnText(const std::string& text) {
    const auto response = BattleJsonResponse::Parse(text);
    if (!response || response->requestId == -1) return;
    response->arrival = ++arrivals;
    response->arrivalTime = Clock::UtcMilliseconds();
    // Who only refuses is as good as silent.
    if (response->succeeded && !response->Is(BattleRequestType::ping)) lastNewsTime = Clock::RealTime();
    pendingResponseJson.push_back(response);

    if (response->Is(BattleServerMessageType::connection_terminated)) Disconnect();
    if (!response->Is(BattleRequestType::authenticate)) return;
    line->isAuthorizing = false;
    line->isAuthorized = response->succeeded;
    if (!response->succeeded) Disconnect();
}

void BattleConnectorV2::OnBinary(std::string bytes) {
    auto message = BattleBinaryMessage::Parse(std::move(bytes));
    if (!message) return;
    message->arrival = ++arrivals;
    lastNewsTime = Clock::RealTime();
    pendingResponseBinary.push_back(std::move(*message));
}

void BattleConnectorV2::OnClosed() {
    const bool isLost = !line || !line->isClosing;
    line.reset();
    isTerminated = true;
    retryDelay = firstRetryDelay * (1 << std::min(retry, maxDoublings));
    if (retry++ > 0 && isLost) AppFlags::LowNetworkDetected = true;
}
