/*
 * Adds the routes under /practice that steer the server from outside: they inject faults, read the
 * request log, reset or change the world's data, and send messages to open connections or close
 * them. Each handler parses its command from the request's body where it needs one, and acts
 * directly on the shared objects passed to AddPractice. Those objects are captured by reference,
 * so they must outlive the routes.
 */
#include "Connections.h"
#include "Faults.h"
#include "JsonBody.h"
#include "Lobby.h"
#include "PlayerStates.h"
#include "Puzzles.h"
#include "RequestLog.h"
#include "Routes.h"
#include "Topics.h"
#include "World.h"

namespace {

// The names that a command can give in "do". A new kind of fault can't be requested until it is
// listed here.
constexpr std::pair<std::string_view, Fault::Kind> kinds[] = {
    {"delay", Fault::Delay}, {"status", Fault::Status}, {"nonsense", Fault::Nonsense},
    {"page", Fault::Page},   {"cut", Fault::Cut},       {"behead", Fault::Behead},
    {"close", Fault::Close}, {"hang", Fault::Hang},     {"clock", Fault::Clock},
    {"hold", Fault::Hold},   {"lean", Fault::Lean},     {"reply", Fault::Reply}};

Fault ReadFault(const JsonBody& body) {
    // The type of the default decides how the JSON number is converted, so a missing member leaves
    // the default of Fault as it is.
    const auto number = [&]<class T>(std::string_view name, T otherwise) {
        const json::value* value = body.if_contains(name);
        return value ? value->to_number<T>() : otherwise;
    };
    Fault fault;
    fault.path = body.at("path").as_string();
    fault.times = number("times", fault.times);
    fault.seconds = number("seconds", fault.seconds);
    fault.status = number("status", fault.status);
    // The body is sent as JSON, so a plain text keeps its quotes: "hi" becomes four characters.
    fault.body =
        body.contains("body") ? json::serialize(body.at("body")) : R"({"message":"A fault on request"})";
    for (const auto& [name, kind] : kinds) {
        if (body.at("do") != json::value(name)) continue;
        fault.kind = kind;
        return fault;
    }
    // Thrown before the caller adds the fault, so an unknown name leaves the list of faults
    // unchanged.
    throw GameError(400, 400900, "No such fault");
}

/// Returns an action that sends the message: a text, or bytes given as a list of numbers.
std::function<void()> ReadMessage(Connection& connection, const JsonBody& body) {
    // The action copies the message but only refers to the connection, so it must not run after
    // the connection is destroyed. If both are given, the text wins over the bytes.
    if (const json::value* text = body.if_contains("text"))
        return [&connection, text = std::string(text->as_string())] { connection.sendText(text); };
    // A number outside 0 to 255 makes the conversion throw.
    const auto numbers = json::value_to<std::vector<std::uint8_t>>(body.at("bytes"));
    return
        [&connection, bytes = std::string(numbers.begin(), numbers.end())] { connection.sendBytes(bytes); };
}

} // namespace

/// The commands with which tests and developers control the server.
void AddPractice(Routes& routes, World& world, Faults& faults, RequestLog& requestLog,
                 Connections& connections, Puzzles& puzzles, Timers& timers, const PlayerStates& playerStates,
                 Lobby& lobby) {
    // A local variable, so each handler needs its own copy; a reference would dangle once this
    // function returns.
    const Response done = Json({{"success", true}});

    routes.On("POST", "/practice/faults", [&faults, done](const Request& request) {
        faults.Add(ReadFault(request.ParseBody()));
        return done;
    });
    routes.On("POST", "/practice/release", [&faults, done](const Request&) {
        faults.Release();
        return done;
    });
    routes.On("GET", "/practice/log", [&](const Request&) { return Response{.body = requestLog.ToJson()}; });
    routes.On("POST", "/practice/reset", [&, done](const Request&) {
        faults.Clear();
        requestLog.Clear();
        puzzles.Clear();
        world.Reset();
        lobby.Clear();
        return done;
    });

    // Each member names a file of the data folder; its value is merged into the file's document.
    routes.On("POST", "/practice/config", [&, done](const Request& request) {
        for (const auto& [document, changes] : request.ParseBody()) {
            // Comes before the push below, so that the streams get the merged state.
            world.Change(document, changes.as_object());
            if (document != "players") continue;
            for (const auto& [player, change] : changes.as_object()) {
                // The change is written straight into the record, bypassing PlayerStates::Set, so
                // the streams have to be told here. For {"players": {"a": {"doing": {...}}}}
                // player "a" gets an event; a change to other members sends none.
                if (change.is_object() && change.get_object().contains("doing")) playerStates.Push(player);
            }
        }
        return done;
    });

    routes.On("POST", "/practice/event", [&, done](const Request& request) {
        const JsonBody event = request.ParseBody();
        const std::string name(event.at("event").as_string());
        // Goes to the event streams of all players, unlike PlayerStates::Push.
        for (const auto& connection : connections.Find("/sse")) {
            connection->sendText("event: " + name + "\ndata: " + json::serialize(event.at("data")) + "\n\n");
        }
        return done;
    });
    routes.On("POST", "/practice/say", [&, done](const Request& request) {
        const JsonBody body = request.ParseBody();
        for (const auto& connection : connections.Find(std::string(body.at("path").as_string()))) {
            // Connections without a message handler are skipped.
            if (!connection->onMessage) continue;
            const auto send = ReadMessage(*connection, body);
            // "every" takes precedence over "after"; with neither, the message is sent at once.
            // The timers are kept in the connection that they send to.
            if (const json::value* seconds = body.if_contains("every")) {
                connection->timers.push_back(timers.Every(seconds->to_number<double>(), send));
            } else if (const json::value* wait = body.if_contains("after")) {
                connection->timers.push_back(timers.After(wait->to_number<double>(), send));
            } else {
                send();
            }
        }
        return done;
    });
    // Registers a command that applies `act` to the open connections on the path named in the
    // body, which isn't the route's own path. With "player" it is limited to that player's
    // connections; without it, all on the path are affected.
    const auto onConnections = [&](const std::string& path, auto act) {
        routes.On("POST", path, [&connections, act, done](const Request& request) {
            const JsonBody body = request.ParseBody();
            const json::value* player = body.if_contains("player");
            for (const auto& connection : connections.Find(std::string(body.at("path").as_string()))) {
                if (!player || *player == json::value(connection->player)) act(*connection);
            }
            return done;
        });
    };
    onConnections("/practice/disconnect", [](Connection& connection) { connection.close(); });
    // Only sets a flag: the connection stays open, and "/practice/listen" takes it back.
    onConnections("/practice/silence", [](Connection& connection) { connection.isSilent = true; });
    onConnections("/practice/listen", [](Connection& connection) { connection.isSilent = false; });
}
