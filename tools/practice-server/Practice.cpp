#include "Doings.h"
#include "Faults.h"
#include "Journal.h"
#include "Lines.h"
#include "Lobby.h"
#include "Puzzles.h"
#include "Routes.h"
#include "Topics.h"
#include "Wish.h"
#include "World.h"

namespace {

constexpr std::pair<std::string_view, Fault::Kind> kinds[] = {
    {"delay", Fault::Delay}, {"status", Fault::Status}, {"nonsense", Fault::Nonsense},
    {"page", Fault::Page},   {"cut", Fault::Cut},       {"behead", Fault::Behead},
    {"close", Fault::Close}, {"hang", Fault::Hang},     {"clock", Fault::Clock},
    {"hold", Fault::Hold},   {"lean", Fault::Lean},     {"reply", Fault::Reply}};

Fault ReadFault(const Wish& wish) {
    const auto number = [&]<class T>(std::string_view name, T otherwise) {
        const json::value* value = wish.if_contains(name);
        return value ? value->to_number<T>() : otherwise;
    };
    Fault fault;
    fault.path = wish.at("path").as_string();
    fault.times = number("times", fault.times);
    fault.seconds = number("seconds", fault.seconds);
    fault.status = number("status", fault.status);
    fault.body =
        wish.contains("body") ? json::serialize(wish.at("body")) : R"({"message":"A fault on request"})";
    for (const auto& [name, kind] : kinds) {
        if (wish.at("do") != json::value(name)) continue;
        fault.kind = kind;
        return fault;
    }
    throw GameError(400, 400900, "No such fault");
}

/// What a line is to be told: a text as it is, or bytes as a list of numbers.
std::function<void()> ReadSaying(Line& line, const Wish& wish) {
    if (const json::value* text = wish.if_contains("text"))
        return [&line, text = std::string(text->as_string())] { line.say(text); };
    const auto numbers = json::value_to<std::vector<std::uint8_t>>(wish.at("bytes"));
    return [&line, bytes = std::string(numbers.begin(), numbers.end())] { line.sayBytes(bytes); };
}

} // namespace

/// The commands by which tests and the curious steer the server.
void AddPractice(Routes& routes, World& world, Faults& faults, Journal& journal, Lines& lines,
                 Puzzles& puzzles, Timers& timers, const Doings& doings, Lobby& lobby) {
    const Answer done = Json({{"success", true}});

    routes.On("POST", "/practice/faults", [&faults, done](const Request& request) {
        faults.Add(ReadFault(request.Json()));
        return done;
    });
    routes.On("POST", "/practice/release", [&faults, done](const Request&) {
        faults.Release();
        return done;
    });
    routes.On("GET", "/practice/log", [&](const Request&) { return Answer{.body = journal.Entries()}; });
    routes.On("POST", "/practice/reset", [&, done](const Request&) {
        faults.Clear();
        journal.Clear();
        puzzles.Clear();
        world.Reset();
        lobby.Clear();
        return done;
    });

    // Each member names a file of the data folder; its value is laid over what the file says.
    routes.On("POST", "/practice/config", [&, done](const Request& request) {
        for (const auto& [document, changes] : request.Json()) {
            world.Change(document, changes.as_object());
            if (document != "players") continue;
            for (const auto& [player, change] : changes.as_object()) {
                if (change.is_object() && change.get_object().contains("doing")) doings.Announce(player);
            }
        }
        return done;
    });

    routes.On("POST", "/practice/event", [&, done](const Request& request) {
        const Wish event = request.Json();
        const std::string name(event.at("event").as_string());
        for (const auto& line : lines.Find("/sse")) {
            line->say("event: " + name + "\ndata: " + json::serialize(event.at("data")) + "\n\n");
        }
        return done;
    });
    routes.On("POST", "/practice/say", [&, done](const Request& request) {
        const Wish wish = request.Json();
        for (const auto& line : lines.Find(std::string(wish.at("path").as_string()))) {
            if (!line->hear) continue;
            const auto speak = ReadSaying(*line, wish);
            if (const json::value* seconds = wish.if_contains("every")) {
                line->timers.push_back(timers.Every(seconds->to_number<double>(), speak));
            } else if (const json::value* wait = wish.if_contains("after")) {
                line->timers.push_back(timers.After(wait->to_number<double>(), speak));
            } else {
                speak();
            }
        }
        return done;
    });
    const auto onLines = [&](const std::string& path, auto act) {
        routes.On("POST", path, [&lines, act, done](const Request& request) {
            const Wish wish = request.Json();
            const json::value* player = wish.if_contains("player");
            for (const auto& line : lines.Find(std::string(wish.at("path").as_string()))) {
                if (!player || *player == json::value(line->player)) act(*line);
            }
            return done;
        });
    };
    onLines("/practice/disconnect", [](Line& line) { line.close(); });
    onLines("/practice/silence", [](Line& line) { line.isSilent = true; });
    onLines("/practice/listen", [](Line& line) { line.isSilent = false; });
}
