#pragma once

#include <boost/asio/awaitable.hpp>
#include <boost/beast/core/tcp_stream.hpp>
#include <boost/beast/http/message.hpp>
#include <boost/beast/http/string_body.hpp>

#include <memory>

struct Connection;
class Connections;

using HttpMessage = boost::beast::http::request<boost::beast::http::string_body>;

// Both functions serve a connection until either side closes it. Meanwhile it is listed in `connections`.

boost::asio::awaitable<void> ServeEventStream(boost::beast::tcp_stream& stream, Connections& connections,
                                              std::shared_ptr<Connection> connection);
/// `message` is the request to open a websocket.
boost::asio::awaitable<void> ServeWebSocket(boost::asio::ip::tcp::socket tcpSocket,
                                            const HttpMessage& message, Connections& connections,
                                            std::shared_ptr<Connection> connection);
