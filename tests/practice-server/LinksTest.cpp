/*
 * Exercises the server's lasting connections: the hub that signs players in, the battle link and
 * the event stream. Commands sent over HTTP make the server speak, disconnect or change its data
 * while a test listens on the connection. Messages are read strictly in the order of their
 * arrival, so one Receive too many or too few shifts the checks after it. The battle test also
 * compares the frames it got with what the server reports over HTTP.
 */
#include "Mirror.h"
#include "PracticeServer.h"
#include "Socket.h"

#include <boost/asio.hpp>
#include <boost/beast.hpp>
#include <boost/json.hpp>
#include <gmock/gmock.h>

#include <optional>
#include <thread>

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace json = boost::json;
using testing::HasSubstr;

namespace {

TEST(Hub, SignsInAndApprovesTransactions) {
    const PracticeServer server;
    // An unknown session is refused while connecting, so the constructor itself throws.
    EXPECT_THROW(Socket(server, "/?sessionId=somebody"), beast::system_error);
    Socket hub(server, "/?sessionId=practice");
    const json::value answer = hub.Ask({{"eventName", "id:token:request"}, {"state", "s-1"}});
    EXPECT_EQ(answer.at("state"), "s-1");
    const json::value token{{"zemboToken", answer.at("data").at("idToken")}};
    EXPECT_THAT(server.Ask("/v1/authentication/login-by-id-token", json::serialize(token)).body,
                HasSubstr("gameToken"));
    // The same body that has just signed in is refused here, so the token fits only one of the two
    // ways to sign in.
    EXPECT_EQ(server.Ask("/v1/authentication/login-by-zembo-token", json::serialize(token)).status, 401);

    const char* const mila = "0x0000000000000000000000000000000000000a11";
    // Returns the type of the hub's answer, "success" or "fail", for a transaction from the given
    // wallet.
    const auto send = [&](const char* from) {
        const json::value params{
            {"to", "0x0000000000000000000000000000000000000b22"}, {"value", "0x1"}, {"from", from}};
        const json::value question{{"eventName", "provider:request"},
                                   {"state", "s-2"},
                                   {"data", {{"method", "eth_sendTransaction"}, {"params", params}}},
                                   {"from", from}};
        return hub.Ask(question).at("data").at("type");
    };
    EXPECT_EQ(send(mila), "success");
    EXPECT_EQ(send("0x0000000000000000000000000000000000000f66"), "success")
        << "the newcomer also has an account";
    EXPECT_EQ(send("0x0000000000000000000000000000000000000d44"), "fail") << "another player's wallet";

    // The account now leads to a player who doesn't exist.
    server.Command("config",
                   R"({"accounts": {"accounts": [{"email": "player@practice.test", "player": "?"}]}})");
    hub.Send({{"eventName", "id:token:request"}, {"state", "s-3"}}); // no reply: there is no such player
    const json::value next{
        {"eventName", "provider:request"}, {"state", "s-4"}, {"data", {{"method", "eth_sendTransaction"}}}};
    // Ask reads the next message, so getting "s-4" shows both that "s-3" had no reply and that the
    // hub still works.
    EXPECT_EQ(hub.Ask(next).at("state"), "s-4");
}

TEST(BattleLink, AllowsOneAuthenticatedLinkPerPlayer) {
    const PracticeServer server;
    const std::string token = server.SignIn();
    // The token stays the same for each call and belongs to Mila, so another client_id must be
    // refused.
    const auto authenticate = [&](const char* player) {
        return json::value{
            {"id", 257},
            {"data", {{"module", "authenticate"}, {"client_id", player}, {"access_token", token}}}};
    };
    const char* player = "0x0000000000000000000000000000000000000a11";
    Socket first(server, "/battle"), second(server, "/battle");
    EXPECT_EQ(first.Ask({{"id", 518}, {"data", json::object()}}).at("error"), "Authenticate first");
    EXPECT_EQ(first.Ask(authenticate("0xsomebody")).at("success"), false);
    // The same link is used again, so neither the early request nor the failed attempt has closed
    // it.
    const json::value welcome = first.Ask(authenticate(player));
    EXPECT_EQ(welcome.at("success"), true);
    EXPECT_EQ(welcome.at("id"), 257);

    first.Send("no request at all"); // gets no reply, and does no harm
    second.Ask(authenticate(player));
    // This is the first message since the welcome, which shows that the stray text got no reply.
    // It's the second link's sign-in that ends the first one.
    EXPECT_EQ(first.Receive().at("message"), "connection_terminated");
    server.Command("disconnect", R"({"path": "/battle"})");
    EXPECT_THROW(second.Receive(), beast::system_error);
}

TEST(BattleLink, SendsTextsAndBytesOnCommand) {
    const PracticeServer server;
    // An optional lets the test close the connection before the server stops. `socket` must not be
    // used after the reset.
    std::optional<Socket> line(std::in_place, server, "/battle");
    Socket& socket = *line;
    const auto start = std::chrono::steady_clock::now();
    // The delayed text is ordered first but must arrive second, so a waiting message doesn't hold
    // up later ones.
    server.Command("say", R"({"path": "/battle", "text": "late", "after": 0.3})");
    server.Command("say", R"({"path": "/battle", "bytes": [0, 128, 255]})");
    // The length is given because the bytes begin with a null character, at which the string would
    // otherwise end.
    EXPECT_EQ(socket.ReceiveBytes(), std::string("\0\x80\xFF", 3));
    EXPECT_TRUE(socket.WasBinary());
    EXPECT_EQ(socket.ReceiveBytes(), "late");
    EXPECT_FALSE(socket.WasBinary());
    EXPECT_GE(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(300));

    server.Command("say", R"({"path": "/battle", "bytes": [7], "every": 0.02})");
    for (int i = 0; i < 3; ++i) EXPECT_EQ(socket.ReceiveBytes(), "\7");
    line.reset();
    // Leaves time for about five more rounds of the 0.02 second timer. If it still wrote to the
    // closed connection, the request below could reveal the damage.
    std::this_thread::sleep_for(std::chrono::milliseconds(100));
    EXPECT_EQ(server.Ask("/practice/log").status, 200) << "the timer has ended with its connection";
}

TEST(BattleLink, SendsEverythingBeforeClosing) {
    const PracticeServer server;
    Socket socket(server, "/battle");
    const std::string page(3 << 20, 'x'); // several of them fill the buffers of the connection
    for (int i = 0; i < 6; ++i)
        server.Command("say", json::serialize(json::object{{"path", "/battle"}, {"text", page}}));
    // Nothing has been read so far, so the server may still hold part of the 18 MiB when it's told
    // to disconnect.
    server.Command("disconnect", R"({"path": "/battle"})");
    // EXPECT_EQ would print both pages of 3 MiB if they differed.
    for (int i = 0; i < 6; ++i) EXPECT_TRUE(socket.ReceiveBytes() == page);
    EXPECT_THROW(socket.ReceiveBytes(), beast::system_error);
}

TEST(BattleLink, CarriesABattle) {
    const PracticeServer server;
    server.Command("config", R"({"battles": {"seconds": {"opponent": 0.1, "computer": 0.1}}})");
    const std::string token = server.SignIn(), bearer = "Authorization: Bearer " + token + "\r\n";
    const auto ask = [&](const std::string& path, const std::string& body = {}) {
        return json::parse(server.Ask(path, body, bearer).body);
    };
    const json::value ticket =
        ask("/v1/players/me/matches/pvp/tickets", R"({"teamID": 1, "artifactID": null})");
    EXPECT_EQ(ticket.at("connection").as_string(), "ws" + server.Address().substr(4) + "/battle");

    const char* player = "0x0000000000000000000000000000000000000a11";
    Socket link(server, "/battle");
    link.Ask({{"id", 257}, {"data", {{"client_id", player}, {"access_token", token}}}});
    EXPECT_EQ(link.Ask({{"id", 530}, {"data", {{"type", "start_pvp"}}}}).at("success"), true);
    EXPECT_EQ(link.Receive().at("message"), "game_started");
    Mirror mirror;
    std::string replay;
    // ASSERT_TRUE needs a function without a result, and on failure it leaves only this lambda,
    // not the test. The frame's first 8 bytes are dropped for both the mirror and the replay.
    const auto receiveFrame = [&] {
        const std::string frame = link.ReceiveBytes();
        ASSERT_TRUE(link.WasBinary());
        replay += frame.substr(8);
        mirror.Apply(frame.substr(8));
    };
    receiveFrame();
    EXPECT_EQ(link.Receive().at("message"), "round_started");
    EXPECT_EQ(link.Receive().at("message"), "round_start_soon");
    receiveFrame(); // the computer plays
    // The server's own view of the battle must agree with the mirror, where team "1" is the second
    // team and field "4" its energy.
    EXPECT_EQ(ask("/practice/battle").at("secondTeam").at("energy"), mirror.state.at("1").at("4"));
    EXPECT_EQ(ask("/v1/players/me/states").at("state"), "in_game_pvp");

    // Send rather than Ask, because a frame arrives before the reply.
    link.Send({{"id", 779}, {"data", {{"action", "surrender"}}}});
    receiveFrame();
    EXPECT_EQ(link.Receive().at("id"), 779);
    for (const char* message : {"round_started", "pvp_reward_item", "game_ended"})
        EXPECT_EQ(link.Receive().at("message"), message);
    const json::value battle = ask("/v1/users/me/battle-histories?limit=20&offset=0").at("items").at(0);
    // The player gave up, so the winner is the owner of team 1, the opponent.
    EXPECT_EQ(battle.at("winner"), battle.at("team").at(1).at("owner"));
    // The stored log must equal the joined frames byte for byte, so a frame that's missed above
    // fails here.
    EXPECT_EQ(server.Ask("/content/battle-logs/" + std::string(battle.at("uuid").as_string())).body, replay);
}

TEST(EventStream, SendsPushedEvents) {
    const PracticeServer server;
    EXPECT_EQ(server.Ask("/v1/sse").status, 401);
    asio::ip::tcp::iostream stream;
    // Sets a deadline for the reads below, so a silent server fails the test instead of blocking
    // it.
    stream.expires_after(std::chrono::seconds(5));
    stream.connect("127.0.0.1", std::to_string(server.Port()));
    stream << "GET /v1/sse HTTP/1.1\r\nHost: x\r\nAuthorization: Bearer " << server.SignIn() << "\r\n\r\n"
           << std::flush;
    std::string line;
    // Skips the headers and waits for the greeting, so that the event is pushed only when the
    // stream is already open.
    while (std::getline(stream, line) && line != ": welcome") {
    }
    server.Command("event", R"({"event": "chat", "data": {"name": "Otto Quill", "content": "Tea?"}})");
    // Ends the stream, without which reading the rest would last until the deadline.
    server.Command("disconnect", R"({"path": "/sse"})");
    const std::string rest(std::istreambuf_iterator<char>(stream), {});
    // The first line break is the empty line after the greeting, which the loop has left unread.
    // The empty line at the end completes the event.
    EXPECT_EQ(rest, "\nevent: chat\ndata: {\"name\":\"Otto Quill\",\"content\":\"Tea?\"}\n\n");
}

} // namespace
