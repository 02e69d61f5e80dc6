#pragma once

#include "Http.h"

/// Which topic answers which path. A "*" in a path stands for one piece of it, a "**" at its end for all the
/// rest. A path without stars wins, then the first that fits.
class Routes {
public:
    using Handler = std::function<Response(const Request&)>;

    void On(std::string method, std::string path, Handler handler);

    /// What is done before each answer.
    std::function<void()> beforeEach;

    /// Never throws: what a topic refuses or stumbles over becomes an answer.
    Response Handle(Request request) const;

private:
    struct Route {
        std::string method;
        std::string path;
        Handler handler;
    };
    std::vector<Route> routes;
};
