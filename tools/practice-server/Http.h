#pragma once

#include "Timers.h"

#include <boost/json/fwd.hpp>

#include <exception>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace json = boost::json;

class JsonBody;

/// What a client asks, as the topics see it.
struct Request {
    std::string method;
    std::string path;                        // decoded, without the query
    std::vector<std::string> pathParameters; // what stood in the places of the route's "*"
    std::multimap<std::string, std::string> query;
    std::map<std::string, std::string> headers; // names in lower case
    std::string body;

    void SetTarget(std::string_view target); // the path with its query, as it was sent

    std::string Header(const std::string& name) const;
    std::string Query(const std::string& name) const;
    long QueryNumber(const std::string& name, long otherwise) const; // of the query
    JsonBody ParseBody() const;                                      // the body; empty when it is no object
};

/// A connection that stays open so that the server can speak first: an event stream, or a websocket when
/// somebody hears what the client says on it.
struct Connection {
    std::string path;
    std::string player;
    std::function<std::string(const std::string& message)> onMessage; // gives the reply, empty for none

    // Set while the line is open.
    std::function<void(std::string text)> sendText;
    std::function<void(std::string bytes)> sendBytes; // only to websockets
    std::function<void()> close;

    bool isSilent = false;     // nothing is heard or said, but pings are still answered
    std::vector<Timer> timers; // of what is only to happen while it is open
};

struct Response {
    int status = 200;
    std::string body;
    std::string type = "application/json";
    std::map<std::string, std::string> headers;
    std::shared_ptr<Connection> connection; // opened in place of an answer
};

Response Json(const json::value& value, int status = 200);

/// Thrown by a topic that refuses what it was asked.
struct RequestError : std::exception {
    RequestError(Response response)
        : response(std::move(response)) {}
    const char* what() const noexcept override { return response.body.c_str(); }

    Response response;
};

/// An error as the game API words it.
RequestError GameError(int status, int code, std::string_view message);
