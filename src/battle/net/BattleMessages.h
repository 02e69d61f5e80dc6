#pragma once

#include "battle/net/state/StateReader.h"
#include "engine/data/Json.h"

#include <cstdint>
#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

/// What the client asks of a battle server. The lowest byte of a request's id tells it, and the answer bears
/// the same id.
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
    round_input_undo, ///< Also for artifacts.
    round_input_discard,
    to_next_scene,
    debug,
    start_game,
    solve_in_game_captcha,
    max = 127
};

/// What the server says of its own accord, by these very names.
enum class BattleServerMessageType {
    none = 128, ///< Also for a name that isn't known.
    connection_terminated,
    game_started,
    game_info, ///< From here on, all is about a battle that runs.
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

/// A text from the server: the answer to a request, or news.
struct BattleJsonResponse {
    /// None when the text is no JSON object.
    static std::shared_ptr<BattleJsonResponse> Parse(std::string_view text);
    /// Stands in for the answer to a request that couldn't be sent.
    static std::shared_ptr<BattleJsonResponse> FailedRequest(std::int64_t requestId);

    /// A BattleRequestType or BattleServerMessageType.
    bool Is(auto type) const { return messageType == static_cast<int>(type); }
    bool IsOfRunningBattle() const {
        return messageType >= static_cast<int>(BattleServerMessageType::game_info);
    }
    /// What a battle brought its player, which may be nothing: an empty object. None in all other texts.
    std::optional<Json> GetReward() const;

    int messageType = 0;
    std::int64_t requestId = 0; ///< 0 for news.
    bool succeeded = false;
    std::string error; ///< Of an answer that isn't a success.
    Json jData;        ///< An object, or absent. A list lies in its member "items".

    std::int64_t arrival = 0;     ///< Counts texts and frames in the order in which they came.
    std::int64_t arrivalTime = 0; ///< In UTC milliseconds.
};

/// A frame of changes to the battle's state. The server counts them through the whole battle.
struct BattleBinaryMessage {
    /// None when there isn't even a whole header.
    static std::optional<BattleBinaryMessage> Parse(std::string bytes);

    bool BeginsWithFullState() const;
    /// At the first change.
    StateReader Read() &&;
    std::int64_t NextIndex() const { return std::int64_t(messageIndex) + messageCount; }
    /// Leaves out those changes with which an earlier frame, which began at the same one, has told already.
    void RemoveKnownChanges(const BattleBinaryMessage& known);

    std::string data;
    int messageIndex = 0; ///< The number of the first change; -1 for none.
    int messageCount = 0;

    std::int64_t arrival = 0;
};

/// Frames that wait to be applied.
class BattleMessageQueue {
public:
    void Add(BattleBinaryMessage message) { messages.push_back(std::move(message)); }
    void Clear() { messages.clear(); }
    /// None when there is none.
    std::optional<StateReader> Take();

private:
    std::deque<BattleBinaryMessage> messages;
};
