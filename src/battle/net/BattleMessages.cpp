/*
 * Turns the server's texts and binary frames into messages. A text is either an answer, whose type
 * comes from its id, or a message with a name that is looked up as an enum value. A frame has a
 * header with two numbers, followed by the changes as raw bytes. Frames can overlap, so known
 * changes can be cut off before a reader takes over the bytes.
 */
#include "battle/net/BattleMessages.h"

#include "app/util/JsonUtil.h"
#include "battle/net/RushWrapper.h"
#include "engine/core/Reflect.h"

#include <fmt/format.h>

REFLECT(BattleServerMessageType) {
    VALUES(none, connection_terminated, game_started, game_info, round_start_soon, round_started,
           pve_reward_item, pvp_reward_item, game_ended, in_game_captcha, max);
}

namespace {

// For example, the id 773 is 3 * 256 + 5, so its type is 5, live_watch_cancel.
constexpr int typeMask = 0xFF;

/// Unlike ParseEnum, this accepts only exact names.
BattleServerMessageType ToType(const std::string& name) {
    const auto type = ParseEnum<BattleServerMessageType>(name);
    return type && NameOf(*type) == name ? *type : BattleServerMessageType::none;
}

// The highest byte comes first: 00 00 01 02 gives 258, and FF FF FF FF gives -1. The bytes must be
// read as unsigned, or those from 0x80 on would be sign-extended and overwrite the higher bits.
int ReadNumber(std::string_view bytes) {
    std::uint32_t number = 0;
    for (const unsigned char byte : bytes.substr(0, 4)) number = number << 8 | byte;
    return static_cast<int>(number);
}

} // namespace

std::shared_ptr<BattleJsonResponse> BattleJsonResponse::Parse(std::string_view text) {
    const Json reply = Json::Parse(text);
    if (!reply.IsObject()) return nullptr;

    auto response = std::make_shared<BattleJsonResponse>();
    const Json& data = reply["data"];
    if (data.IsObject()) response->jData = data;
    if (data.IsList()) response->jData = {{"items", data}};

    const std::string message = JsonUtil::GetString(reply, "message");
    // A name takes precedence over an id. Such a message counts as succeeded and keeps the request
    // id 0.
    if (!message.empty()) {
        response->messageType = static_cast<int>(ToType(message));
        response->succeeded = true;
        return response;
    }
    response->requestId = JsonUtil::GetLong(reply, "id");
    response->messageType = static_cast<int>(response->requestId & typeMask);
    response->succeeded = JsonUtil::GetBool(reply, "success");
    // A surrender that is refused without a reason gets "Error 11".
    if (!response->succeeded)
        response->error = JsonUtil::GetString(reply, "error", fmt::format("Error {}", response->messageType));
    return response;
}

std::optional<Json> BattleJsonResponse::GetReward() const {
    using enum BattleServerMessageType;
    if (!Is(pve_reward_item) && !Is(pvp_reward_item)) return std::nullopt;
    // The empty object tells a reward without data from a message that isn't a reward.
    return jData.IsNone() ? Json::Object() : jData;
}

std::shared_ptr<BattleJsonResponse> BattleJsonResponse::FailedRequest(std::int64_t requestId) {
    auto response = std::make_shared<BattleJsonResponse>();
    // With the type taken from the id, Is() finds this response just like a real answer.
    // `succeeded` keeps its default, false.
    response->messageType = static_cast<int>(requestId & typeMask);
    response->requestId = requestId;
    response->error = "Failed Request";
    return response;
}

std::optional<BattleBinaryMessage> BattleBinaryMessage::Parse(std::string bytes) {
    if (bytes.size() < RushWrapper::FirstDataOffset) return std::nullopt;
    BattleBinaryMessage message;
    message.messageIndex = ReadNumber(bytes);
    constexpr std::size_t numberSize = 4;
    message.messageCount = ReadNumber(std::string_view(bytes).substr(numberSize));
    // Moved last, because both numbers are read from `bytes`.
    message.data = std::move(bytes);
    return message;
}

bool BattleBinaryMessage::BeginsWithFullState() const {
    // A frame may consist of its header alone, so the size is checked before the first byte is
    // read. The cast is needed because char may be signed.
    return data.size() > RushWrapper::FirstDataOffset &&
           static_cast<unsigned char>(data[RushWrapper::FirstDataOffset]) == RushWrapper::SyncByteExpected;
}

void BattleBinaryMessage::RemoveKnownChanges(const BattleBinaryMessage& known) {
    // Frames that start at different numbers aren't compared, even if they overlap.
    if (messageIndex != known.messageIndex || known.data.size() < RushWrapper::FirstDataOffset) return;
    const auto changes = std::string_view(known.data).substr(RushWrapper::FirstDataOffset);
    // The bytes must match, too; otherwise the frame stays whole.
    if (!std::string_view(data).substr(RushWrapper::FirstDataOffset).starts_with(changes)) return;
    // For example, 5 to 7 are known, and this frame is the round's whole log, 5 to 9. Then 8 and 9 are left.
    data.erase(RushWrapper::FirstDataOffset, changes.size());
    // The count comes first, because NextIndex depends on messageIndex.
    messageCount = static_cast<int>(NextIndex() - known.NextIndex());
    // In the example, the count is now 10 - 8 = 2 and the index becomes 8, so NextIndex still
    // returns 10.
    messageIndex = static_cast<int>(known.NextIndex());
}

// Moves the bytes into the reader, so the message can't be used afterwards.
StateReader BattleBinaryMessage::Read() && {
    return StateReader(std::move(data), RushWrapper::FirstDataOffset);
}

std::optional<StateReader> BattleMessageQueue::Take() {
    if (messages.empty()) return std::nullopt;
    StateReader reader = std::move(messages.front()).Read();
    messages.pop_front();
    return reader;
}
