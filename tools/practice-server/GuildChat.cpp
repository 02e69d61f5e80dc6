#include "Dates.h"
#include "Guilds.h"
#include "Lines.h"
#include "Midnight.h"
#include "Timers.h"
#include "Topics.h"
#include "Visits.h"
#include "World.h"

#include <fmt/core.h>

#include <algorithm>
#include <ctime>
#include <deque>
#include <map>

namespace {

/// The members' talk, which all of them hear at once. Who is played by the computer answers those who mention
/// him.
class GuildTalk {
public:
    GuildTalk(World& world, Lines& lines, Timers& timers)
        : world(world)
        , lines(lines)
        , timers(timers) {}

    json::object Say(const std::string& player, const json::value& content);
    /// More than anybody can mean refuses.
    void CheckHaste(const std::string& player);

private:
    void AskComputers(const GuildSeat& seat, const json::object& message);
    void Answer(const std::string& computer, const json::object& message);

    World& world;
    Lines& lines;
    Timers& timers;
    std::map<std::string, std::deque<std::time_t>> lastTimes;
    std::deque<Timer> answers;
};

/// How messages name a player: "@MilaMarrow#000a11".
std::string Mention(std::string name, const std::string& player) {
    std::erase(name, ' ');
    return "@" + name + "#" + player.substr(player.size() - 6);
}

json::object& Store(World& world, const std::string& player, const json::value& content,
                    const std::string& time) {
    json::array& chat = Guilds::GetSeat(world, player).guild.at("chat").as_array();
    const std::int64_t index = chat.empty() ? 1 : chat.back().at("index").as_int64() + 1;
    return chat
        .emplace_back(json::object{{"createdAt", time},
                                   {"id", "message-" + std::to_string(index)},
                                   {"index", index},
                                   {"sender", player},
                                   {"name", world.Player(player).at("profile").at("name")},
                                   {"guildID", Guilds::GetBadge(world, player).at("id")},
                                   {"content", content}})
        .as_object();
}

json::object GuildTalk::Say(const std::string& player, const json::value& content) {
    const json::object message = Store(world, player, content, Dates::Now());
    const GuildSeat seat = Guilds::GetSeat(world, player);
    for (const auto& line : lines.Find("/sse")) {
        if (seat.guild.at("members").as_object().contains(line->player))
            line->say("event: chat\ndata: " + json::serialize(message) + "\n\n");
    }
    AskComputers(seat, message);
    return message;
}

void GuildTalk::CheckHaste(const std::string& player) {
    constexpr std::time_t seconds = 10;
    constexpr std::size_t most = 5;
    std::deque<std::time_t>& times = lastTimes[player];
    const std::time_t now = std::time(nullptr);
    std::erase_if(times, [&](std::time_t time) { return now - time >= seconds; });
    if (times.size() >= most) throw GameError(429, 429, "One cup after the other, please.");
    times.push_back(now);
}

void GuildTalk::AskComputers(const GuildSeat& seat, const json::object& message) {
    const std::string_view content = message.at("content").as_string();
    for (const auto& [member, place] : seat.guild.at("members").as_object()) {
        const std::string player(member);
        const bool isMentioned = content.find("#" + player.substr(player.size() - 6)) != content.npos;
        if (!isMentioned || player == seat.player || !world.Player(player).at("isComputer").as_bool())
            continue;
        answers.push_back(timers.After(1.5, [this, player, message] { Answer(player, message); }));
        if (answers.size() > 100) answers.pop_front(); // given long ago
    }
}

void GuildTalk::Answer(const std::string& computer, const json::object& message) {
    constexpr const char* texts[] = {"Yes. Unless it rains upwards again.", "Ask me after the biscuits.",
                                     "I knew you would say that, and wrote it on my fence.",
                                     "My Vexo nods. I think it is asleep."};
    const std::int64_t index = message.at("index").as_int64();
    const std::string asker(message.at("sender").as_string()), name(message.at("name").as_string());
    Say(computer, json::string(fmt::format("{} @Reply#{}\n{}", Mention(name, asker), index,
                                           texts[static_cast<std::size_t>(index) % std::size(texts)])));
    world.Keep("guilds");
}

/// Up to so many messages after the last one that the client has, or before the first. Who has none gets the
/// latest.
json::array Read(const json::array& chat, const Request& request) {
    const long count = static_cast<long>(chat.size());
    const long forgotten = chat.empty() ? 0 : chat.front().at("index").to_number<long>() - 1;
    const long last = std::clamp(request.Number("lastIndex", 0) - forgotten, 0L, count + 1);
    const long limit = std::clamp(request.Number("limit", 50), 0L, count);
    const bool isNext = request.Query("direction") != "prev" && last > 0;
    const long from = isNext ? last : (last > 0 ? last - 1 : count) - limit;
    const long to = from + limit;
    return json::array(chat.begin() + std::clamp(from, 0L, count), chat.begin() + std::clamp(to, 0L, count));
}

} // namespace

void Guilds::FillChat(World& world, const std::string& player, int count) {
    constexpr const char* texts[] = {
        "Good morning! Who has fed the slimes?",
        "Not me.",
        "Me neither. They look round, though.",
        "I have won three battles in a row. The fourth one was against a fence, and I don't want to talk "
        "about it.",
        "@Sticker#victory_party",
        "Tea?",
        "Anybody up for the tower tonight? I bring a ladder, somebody else brings courage.",
        "Always.",
        "The rules are here: https://example.com/tea/rules",
        "@Vexo#401 has learned to whistle. We are all very proud, and a little tired."};
    std::vector<std::string> speakers;
    for (const auto& [member, place] : GetSeat(world, player).guild.at("members").as_object())
        speakers.emplace_back(member);
    for (int i = 0; i < count; ++i) {
        const auto speaker = static_cast<std::size_t>(i * 7 + i / 5) % speakers.size();
        const char* text = texts[static_cast<std::size_t>(i + i / 10) % std::size(texts)];
        Store(world, speakers[speaker], json::string(text), Dates::In(i - count));
    }
}

/// Two of those who live by themselves have talked since the last midnight. The oldest messages go.
void Midnight::TalkInGuilds(World& world) {
    constexpr std::ptrdiff_t longest = 300;
    const json::array& talks = world["guilds"].at("talks").as_array();
    const auto day = static_cast<std::size_t>(Dates::Today());
    for (auto& [name, guild] : world["guilds"].at("guilds").as_object()) {
        std::vector<std::string> speakers;
        for (const auto& [id, member] : guild.at("members").as_object()) {
            if (member.at("role") != "intern" && member.at("revokes").as_array().empty() &&
                !IsPerson(world, id))
                speakers.emplace_back(id);
        }
        if (speakers.size() < 2) continue;
        json::array& chat = guild.at("chat").as_array();
        std::string time = Dates::In(-3600 * static_cast<std::int64_t>(2 + day % 11));
        if (!chat.empty()) time = std::max(time, std::string(chat.back().at("createdAt").as_string()));
        for (const std::size_t speaker : {0, 1})
            Store(world, speakers[(day + speaker) % speakers.size()],
                  talks.at(day % talks.size()).at(speaker), time);
        if (std::ssize(chat) > longest) chat.erase(chat.begin(), chat.end() - longest);
    }
}

/// What members say to one another. Those who listen to the event stream hear it at once.
void AddGuildChat(Routes& routes, World& world, Lines& lines, Timers& timers) {
    const Visits visits(routes, world, {"guilds"});
    const auto talk = std::make_shared<GuildTalk>(world, lines, timers);
    visits.OnGet("/v1/guild/chat", [&](const Visit& visit) {
        const GuildSeat seat = Guilds::GetSeat(world, visit.id);
        return Json({{"items", Read(seat.guild.at("chat").as_array(), visit.request)}});
    });
    visits.OnChange("POST", "/v1/guild/chat", [&world, talk](const Visit& visit) {
        const GuildSeat seat = Guilds::GetSeat(world, visit.id);
        const json::array& revokes = seat.member.at("revokes").as_array();
        if (seat.GetRole() == "intern" || std::ranges::find(revokes, "send_message") != revokes.end())
            throw GameError(403, 403240, "For now you may only listen.");
        talk->CheckHaste(visit.id);
        return Json(talk->Say(visit.id, visit.wish.at("content")));
    });
    routes.On("POST", "/practice/chat", [&world, talk](const Request& request) {
        const Wish wish = request.Json();
        const json::value* named = wish.if_contains("player");
        const std::string greta = "0x0000000000000000000000000000000000001001";
        const json::object message =
            talk->Say(named ? std::string(named->as_string()) : greta, wish.at("content"));
        world.Keep("guilds");
        return Json(message);
    });

    const auto mute = [&](const Visit& visit, bool isMuted) {
        const GuildSeat seat = Guilds::GetSeat(world, visit.id);
        seat.RequireLeader();
        seat.guild.at("members").at(visit.wish.at("member").as_string()).at("revokes") =
            isMuted ? json::array{"send_message"} : json::array();
        return Json({{"success", true}});
    };
    visits.OnChange("POST", "/v1/guild/chat/mute", [=](const Visit& visit) { return mute(visit, true); });
    visits.OnChange("POST", "/v1/guild/chat/unmute", [=](const Visit& visit) { return mute(visit, false); });
}
