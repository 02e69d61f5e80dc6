#pragma once

#include "Http.h"

/// Maps paths to handlers. In a path, "*" matches one segment or a part of it, and "**" at the end matches
/// all the rest. Paths without stars take precedence; among the others, the first match wins.
class Routes {
public:
    using Handler = std::function<Response(const Request&)>;

    void On(std::string method, std::string path, Handler handler);

    /// Called before each request is handled.
    std::function<void()> beforeEach;

    /// Never throws: exceptions become error responses.
    Response Handle(Request request) const;

private:
    struct Route {
        std::string method;
        std::string path;
        Handler handler;
    };
    std::vector<Route> routes;
};
