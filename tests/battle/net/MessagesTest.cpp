/*
 * Pins down the battle protocol's wire format without a server: JSON text is parsed into answers
 * or server messages, binary frames have their header decoded, and the output of the request
 * builders is compared with literal JSON. The tests share no state and can run in any order.
 * Expected values are written out as literals, so a change of format has to be made here too.
 */
#include "battle/net/BattleRequestFactory.h"

#include <gtest/gtest.h>

namespace {

using News = BattleServerMessageType;
using Request = BattleRequestType;

TEST(BattleMessages, ReadsAnswersAndServerMessages) {
    const auto answer = BattleJsonResponse::Parse(R"({"id":1293,"success":true,"data":{}})");
    EXPECT_TRUE(answer->Is(Request::round_input_card));
    EXPECT_TRUE(answer->succeeded);
    EXPECT_TRUE(answer->jData.IsObject());

    // A failed answer without an error text gets a numbered one. For id 1294 the number is 14,
    // which is 1294 modulo 256. A text from the server takes precedence, and an object without an
    // id counts as 0.
    EXPECT_EQ(BattleJsonResponse::Parse(R"({"id":1294,"success":false})")->error, "Error 14");
    EXPECT_EQ(BattleJsonResponse::Parse(R"({"id":1294,"error":"Too late"})")->error, "Too late");
    EXPECT_EQ(BattleJsonResponse::Parse("{}")->error, "Error 0");
    EXPECT_EQ(BattleJsonResponse::Parse(R"({"id":"abc12"})")->requestId, 12);
    EXPECT_EQ(BattleJsonResponse::Parse("[1]"), nullptr);
    EXPECT_EQ(BattleJsonResponse::Parse(R"({"id":7,"success":true,"data":[1,2]})")->jData.ToText(),
              R"({"items":[1,2]})");

    // The "message" member makes this a server message rather than an answer: its id 77 isn't
    // taken as a request id, and it counts as succeeded although it has no such flag.
    const auto news =
        BattleJsonResponse::Parse(R"({"message":"round_started","data":{"round_index":3},"id":77})");
    EXPECT_TRUE(news->Is(News::round_started));
    EXPECT_EQ(news->requestId, 0);
    EXPECT_TRUE(news->succeeded);
    for (const char* unknown : {"Round_started", "133", "max "})
        EXPECT_TRUE(BattleJsonResponse::Parse(Json{{"message", unknown}}.ToText())->Is(News::none))
            << unknown;
}

TEST(BattleMessages, ReadsFrames) {
    EXPECT_FALSE(BattleBinaryMessage::Parse(std::string(7, '\0')));
    // Header numbers are big-endian: the bytes 0, 0, 1, 2 give 258, and the 3 after them makes the
    // next index 261. The explicit length is needed because the text contains zero bytes.
    const auto frame = BattleBinaryMessage::Parse(std::string("\0\0\1\2\0\0\0\3\x80", 9));
    EXPECT_EQ(frame->messageIndex, 258);
    EXPECT_EQ(frame->NextIndex(), 261);
    EXPECT_TRUE(frame->BeginsWithFullState());
    const auto empty = BattleBinaryMessage::Parse(std::string("\xFF\xFF\xFF\xFF\0\0\0\0", 8));
    EXPECT_EQ(empty->messageIndex, -1);
    EXPECT_FALSE(empty->BeginsWithFullState());
}

TEST(BattleMessages, WritesRequests) {
    using namespace BattleRequestFactory;
    const struct {
        BattleRequestMessage message;
        Request type;
        const char* body;
    } requests[] = {
        {Authenticate("me", "secret"), Request::authenticate,
         R"({"module":"authenticate","client_id":"me","access_token":"secret"})"},
        {StartGame("pve"), Request::start_game, R"({"module":"client_input","type":"start_pve"})"},
        {RequestView("you"), Request::live_watch_request,
         R"({"module":"client_input","type":"viewing","action":"request_view","client_id":"you"})"},
        {UndoCards(4, {12, 7}), Request::round_input_undo,
         R"({"module":"client_input","type":"game_input","action":"round_input","round":4,"input":"undo_cards","card_ids":[12,7]})"},
        {CastArtifact(3, 9, 2), Request::round_input_undo,
         R"({"module":"client_input","type":"game_input","action":"round_input","round":2,"input":"cast_artifact","artifact_id":3,"target_fighter_id":9})"},
        {Discard(1, {}), Request::round_input_discard,
         R"({"module":"client_input","type":"game_input","action":"round_input","round":1,"input":"discard","card_ids":[]})"},
        {CardInput(1, 281, 5), Request::round_input_card,
         R"({"module":"client_input","type":"game_input","action":"round_input","round":1,"input":"card_input","card_data":{"card_id":281,"unique_id":5,"addition_data":[]}})"},
    };
    for (const auto& [message, type, body] : requests) {
        EXPECT_EQ(message.messageType, type);
        // Compares text, so the order of the members matters too.
        EXPECT_EQ(message.data.ToText(), body);
    }
}

} // namespace
