#pragma once

#include "battle/net/state/StateReader.h"
#include "engine/data/Json.h"

#include <cstdint>
#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

/// Types of requests to a battle server. An answer has its request's id, whose lowest byte is the type.
enum class BattleRequestType {
    none,
    authenticate,
    ping,
    matchmaking_dequeue,
    live_watch_request,
    live_watch_cancel,
    get_game_info,
    get_current_round_log,
    get_logs,
    get_round_log,
    get_first_log,
    surrender,
    round_input_ready,
    round_input_card,
    round_input_undo, ///< Also used for artifacts
    round_input_discard,
    to_next_scene,
    debug,
    start_game,
    solve_in_game_captcha,
    max = 127
};

/// Types of messages that the server sends without a request. In JSON they have these names.
enum class BattleServerMessageType {
    none = 128, ///< Also used for unknown names
    connection_terminated,
    game_started,
    game_info, ///< This and all later types are about a running battle
    round_start_soon,
    round_started,
    pve_reward_item,
    pvp_reward_item,
    game_ended,
    in_game_captcha,
    max = 255
};

struct BattleRequestMessage {
    BattleRequestType messageType = BattleRequestType::none;
    Json data;
};

/// A text message from the server: the answer to a request, or one that wasn't requested.
struct BattleJsonResponse {
    /// Returns null if the text isn't a JSON object.
    static std::shared_ptr<BattleJsonResponse> Parse(std::string_view text);
    /// Creates a response for a request that couldn't be sent.
    static std::shared_ptr<BattleJsonResponse> FailedRequest(std::int64_t requestId);

    /// `type` is a BattleRequestType or a BattleServerMessageType.
    bool Is(auto type) const { return messageType == static_cast<int>(type); }
    bool IsOfRunningBattle() const {
        return messageType >= static_cast<int>(BattleServerMessageType::game_info);
    }
    /// Returns the player's rewards, which may be an empty object, or nothing for other messages.
    std::optional<Json> GetReward() const;

    int messageType = 0;
    std::int64_t requestId = 0; ///< 0 if this isn't an answer
    bool succeeded = false;
    std::string error; ///< Only set if the request failed
    Json jData;        ///< An object, or absent. Lists are wrapped in an object as "items"

    std::int64_t arrival = 0;     ///< Order of arrival among all texts and frames
    std::int64_t arrivalTime = 0; ///< In UTC milliseconds
};

/// A binary frame with changes of the battle's state, which the server numbers consecutively.
struct BattleBinaryMessage {
    /// Returns nothing if the header is incomplete.
    static std::optional<BattleBinaryMessage> Parse(std::string bytes);

    bool BeginsWithFullState() const;
    /// Returns a reader that is positioned at the first change.
    StateReader Read() &&;
    std::int64_t NextIndex() const { return std::int64_t(messageIndex) + messageCount; }
    /// Removes the changes that are also in `known`, an earlier frame that starts with the same change.
    void RemoveKnownChanges(const BattleBinaryMessage& known);

    std::string data;
    int messageIndex = 0; ///< The number of the first change; -1 if there are no changes
    int messageCount = 0;

    std::int64_t arrival = 0;
};

/// Frames that haven't been applied yet.
class BattleMessageQueue {
public:
    void Add(BattleBinaryMessage message) { messages.push_back(std::move(message)); }
    void Clear() { messages.clear(); }
    /// Returns nothing if the queue is empty.
    std::optional<StateReader> Take();

private:
    std::deque<BattleBinaryMessage> messages;
};
