#pragma once

#include <boost/asio/awaitable.hpp>
#include <boost/beast/core/tcp_stream.hpp>
#include <boost/beast/http/message.hpp>
#include <boost/beast/http/string_body.hpp>

#include <memory>

class Lines;
struct Line;

using Message = boost::beast::http::request<boost::beast::http::string_body>;

// Each carries a line until either side ends it, and keeps it among the open ones meanwhile.

/// As an event stream.
boost::asio::awaitable<void> Stream(boost::beast::tcp_stream& stream, Lines& lines,
                                    std::shared_ptr<Line> line);
/// As a websocket, for which the message asked.
boost::asio::awaitable<void> Talk(boost::asio::ip::tcp::socket connection, const Message& message,
                                  Lines& lines, std::shared_ptr<Line> line);
