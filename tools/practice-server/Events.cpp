#include "Routes.h"
#include "Token.h"
#include "Topics.h"

/// The event stream for chat messages and state changes. POST /practice/event sends other events to it.
void AddEvents(Routes& routes) {
    routes.On("GET", "/v1/sse", [](const Request& request) {
        Response response;
        response.connection = std::make_shared<Connection>();
        response.connection->player = Token::Player(request);
        return response;
    });
}
