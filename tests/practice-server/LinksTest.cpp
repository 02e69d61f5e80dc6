#include "PracticeServer.h"

#include <boost/asio.hpp>
#include <boost/beast.hpp>
#include <boost/json.hpp>
#include <gmock/gmock.h>

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace json = boost::json;
using testing::HasSubstr;

namespace {

/// A websocket to the server that speaks JSON.
class Socket {
public:
    Socket(const PracticeServer& server, const std::string& path) {
        socket.next_layer().connect(
            {asio::ip::address_v4::loopback(), static_cast<unsigned short>(server.Port())});
        socket.handshake("127.0.0.1", path);
    }
    void Say(const json::value& message) { socket.write(asio::buffer(json::serialize(message))); }
    json::value Hear() {
        beast::flat_buffer buffer;
        socket.read(buffer);
        return json::parse(beast::buffers_to_string(buffer.data()));
    }
    json::value Ask(const json::value& message) {
        Say(message);
        return Hear();
    }

private:
    asio::io_context context;
    beast::websocket::stream<asio::ip::tcp::socket> socket{context};
};

TEST(Hub, SignsInAndAgreesToTransactions) {
    const PracticeServer server;
    EXPECT_THROW(Socket(server, "/?sessionId=somebody"), beast::system_error);
    Socket hub(server, "/?sessionId=practice");
    const json::value answer = hub.Ask({{"eventName", "id:token:request"}, {"state", "s-1"}});
    EXPECT_EQ(answer.at("state"), "s-1");
    const json::value token{{"zemboToken", answer.at("data").at("idToken")}};
    EXPECT_THAT(server.Ask("/v1/authentication/login-by-id-token", json::serialize(token)).body,
                HasSubstr("gameToken"));
    EXPECT_EQ(server.Ask("/v1/authentication/login-by-zembo-token", json::serialize(token)).status, 401);

    const json::value agreed =
        hub.Ask({{"eventName", "provider:request"},
                 {"state", "s-2"},
                 {"data", {{"method", "eth_sendTransaction"}, {"params", json::object()}}}});
    EXPECT_EQ(agreed.at("data").at("type"), "success");
}

TEST(BattleLink, KnowsItsPlayersAndKeepsOneLinkEach) {
    const PracticeServer server;
    const std::string token = server.SignIn();
    const auto authenticate = [&](const char* player) {
        return json::value{
            {"id", 257},
            {"data", {{"module", "authenticate"}, {"client_id", player}, {"access_token", token}}}};
    };
    const char* player = "0x0000000000000000000000000000000000000a11";
    Socket first(server, "/battle"), second(server, "/battle");
    EXPECT_EQ(first.Ask({{"id", 518}, {"data", json::object()}}).at("error"), "Authenticate first");
    EXPECT_EQ(first.Ask(authenticate("0xsomebody")).at("success"), false);
    const json::value welcome = first.Ask(authenticate(player));
    EXPECT_EQ(welcome.at("success"), true);
    EXPECT_EQ(welcome.at("id"), 257);

    first.Say("no request at all"); // stays unanswered and does no harm
    second.Ask(authenticate(player));
    EXPECT_EQ(first.Hear().at("message"), "connection_terminated");
    server.Command("disconnect", R"({"path": "/battle"})");
    EXPECT_THROW(second.Hear(), beast::system_error);
}

TEST(EventStream, CarriesWhatIsPushed) {
    const PracticeServer server;
    EXPECT_EQ(server.Ask("/v1/sse").status, 401);
    asio::ip::tcp::iostream stream;
    stream.expires_after(std::chrono::seconds(5));
    stream.connect("127.0.0.1", std::to_string(server.Port()));
    stream << "GET /v1/sse HTTP/1.1\r\nHost: x\r\nAuthorization: Bearer " << server.SignIn() << "\r\n\r\n"
           << std::flush;
    std::string line;
    while (std::getline(stream, line) && line != ": welcome") {
    }
    server.Command("event", R"({"event": "chat", "data": {"name": "Otto Quill", "content": "Tea?"}})");
    server.Command("disconnect", R"({"path": "/sse"})");
    const std::string rest(std::istreambuf_iterator<char>(stream), {});
    EXPECT_EQ(rest, "\nevent: chat\ndata: {\"name\":\"Otto Quill\",\"content\":\"Tea?\"}\n\n");
}

} // namespace
