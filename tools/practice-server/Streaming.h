#pragma once

#include <boost/asio/awaitable.hpp>
#include <boost/beast/core/tcp_stream.hpp>
#include <boost/beast/http/message.hpp>
#include <boost/beast/http/string_body.hpp>

#include <memory>

struct Connection;
class Connections;

using HttpMessage = boost::beast::http::request<boost::beast::http::string_body>;

// Each carries a line until either side ends it, and keeps it among the open ones meanwhile.

/// As an event stream.
boost::asio::awaitable<void> ServeEventStream(boost::beast::tcp_stream& stream, Connections& connections,
                                              std::shared_ptr<Connection> connection);
/// As a websocket, for which the message asked.
boost::asio::awaitable<void> ServeWebSocket(boost::asio::ip::tcp::socket tcpSocket,
                                            const HttpMessage& message, Connections& connections,
                                            std::shared_ptr<Connection> connection);
