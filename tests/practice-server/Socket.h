#pragma once

#include "PracticeServer.h"

#include <boost/asio.hpp>
#include <boost/beast.hpp>
#include <boost/json.hpp>

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace json = boost::json;

/// A websocket connection to the server, for messages in JSON.
class Socket {
public:
    Socket(const PracticeServer& server, const std::string& path) {
        socket.next_layer().connect(
            {asio::ip::address_v4::loopback(), static_cast<unsigned short>(server.Port())});
        socket.handshake("127.0.0.1", path);
        socket.control_callback([this](beast::websocket::frame_type type, beast::string_view) {
            hasPong |= type == beast::websocket::frame_type::pong;
        });
    }
    void Ping() { socket.ping({}); }
    bool WasPingAnswered() const { return hasPong; } // a pong is only noticed during a read

    void Send(const json::value& message) { socket.write(asio::buffer(json::serialize(message))); }
    json::value Receive() { return json::parse(ReceiveBytes()); }
    std::string ReceiveBytes() {
        beast::flat_buffer buffer;
        socket.read(buffer);
        return beast::buffers_to_string(buffer.data());
    }
    bool WasBinary() const { return socket.got_binary(); }
    json::value Ask(const json::value& message) {
        Send(message);
        return Receive();
    }

private:
    bool hasPong = false;
    asio::io_context context;
    beast::websocket::stream<asio::ip::tcp::socket> socket{context};
};
