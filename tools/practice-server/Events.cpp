#include "Routes.h"
#include "Token.h"
#include "Topics.h"

/// The stream of chat messages and state changes; POST /practice/event puts them in.
void AddEvents(Routes& routes) {
    routes.On("GET", "/v1/sse", [](const Request& request) {
        Answer answer;
        answer.line = std::make_shared<Line>();
        answer.line->player = Token::Player(request);
        return answer;
    });
}
