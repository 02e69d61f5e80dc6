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

/// A client's request.
struct Request {
    std::string method;
    std::string path;                        // decoded, without the query
    std::vector<std::string> pathParameters; // the parts that match the route's "*"
    std::multimap<std::string, std::string> query;
    std::map<std::string, std::string> headers; // names in lower case
    std::string body;

    void SetTarget(std::string_view target); // parses the path and query, as they were sent

    std::string Header(const std::string& name) const;
    std::string Query(const std::string& name) const;
    long QueryNumber(const std::string& name, long otherwise) const;
    JsonBody ParseBody() const; // empty if the body isn't a JSON object
};

/// A connection that stays open so that the server can push messages: a websocket if it has `onMessage`,
/// otherwise an event stream.
struct Connection {
    std::string path;
    std::string player;
    std::function<std::string(const std::string& message)> onMessage; // returns the reply; empty to send none

    // Set while the connection is open.
    std::function<void(std::string text)> sendText;
    std::function<void(std::string bytes)> sendBytes; // for websockets only
    std::function<void()> close;

    bool isSilent = false;     // receives and sends nothing except replies to pings
    std::vector<Timer> timers; // cancelled when the connection closes
};

struct Response {
    int status = 200;
    std::string body;
    std::string type = "application/json";
    std::map<std::string, std::string> headers;
    std::shared_ptr<Connection> connection; // if set, it is opened instead of sending a response
};

Response Json(const json::value& value, int status = 200);

/// Thrown by handlers to respond with an error.
struct RequestError : std::exception {
    RequestError(Response response)
        : response(std::move(response)) {}
    const char* what() const noexcept override { return response.body.c_str(); }

    Response response;
};

/// Creates an error in the game API's format.
RequestError GameError(int status, int code, std::string_view message);
