/*
 * Stores the chat of guilds, delivers it and returns it in pages. A new message goes through
 * GuildChat::Say, which appends it to the guild's chat, pushes it to the event streams of
 * connected members and sets timers for the computer players it mentions; their replies come back
 * through Say. FillChat and TalkInGuilds append with AddMessage alone, so their messages are
 * neither pushed nor answered. Each message's index is one above that of the message before it,
 * which GetPage relies on to find its place.
 */
#include "Connections.h"
#include "Dates.h"
#include "Guilds.h"
#include "Midnight.h"
#include "PlayerRoutes.h"
#include "Timers.h"
#include "Topics.h"
#include "World.h"

#include <fmt/core.h>

#include <algorithm>
#include <ctime>
#include <deque>
#include <map>

namespace {

/// Sends messages to all members of a guild. Computer players reply if they are mentioned.
class GuildChat {
public:
    GuildChat(World& world, Connections& connections, Timers& timers)
        : world(world)
        , connections(connections)
        , timers(timers) {}

    // Checks neither the player's rights nor the rate, and doesn't call world.Keep. That is left
    // to the callers, as it differs between players' requests, test messages and replies.
    json::object Say(const std::string& player, const json::value& content);
    /// Throws if the player has sent too many messages within a few seconds.
    void CheckRate(const std::string& player);

private:
    void ScheduleReplies(const GuildMembership& membership, const json::object& message);
    void SendReply(const std::string& computer, const json::object& message);

    World& world;
    Connections& connections;
    Timers& timers;
    // For each player, when the recent messages were sent. CheckRate drops old times, so a player
    // has five of them at most.
    std::map<std::string, std::deque<std::time_t>> lastTimes;
    // Timers of the replies, oldest first. They are stored here because they have to outlast the
    // call that schedules them.
    std::deque<Timer> replies;
};

/// Returns the text that mentions a player in a message: "@MilaMarrow#000a11".
std::string Mention(std::string name, const std::string& player) {
    // "Mila Marrow" becomes "MilaMarrow", so that the mention is a single word. The name is a
    // copy, so the profile stays as it is. Ids need at least six characters, or else substr
    // throws.
    std::erase(name, ' ');
    return "@" + name + "#" + player.substr(player.size() - 6);
}

json::object& AddMessage(World& world, const std::string& player, const json::value& content,
                         const std::string& time) {
    json::array& chat = Guilds::GetMembership(world, player).guild.at("chat").as_array();
    // Counts on from the last message and not from the size, because old messages get deleted: if
    // 300 are left and the last one is 412, the next one is 413.
    const std::int64_t index = chat.empty() ? 1 : chat.back().at("index").as_int64() + 1;
    return chat
        .emplace_back(json::object{{"createdAt", time},
                                   {"id", "message-" + std::to_string(index)},
                                   {"index", index},
                                   {"sender", player},
                                   {"name", world.Player(player).at("profile").at("name")},
                                   {"guildID", Guilds::GetSummary(world, player).at("id")},
                                   {"content", content}})
        .as_object();
}

json::object GuildChat::Say(const std::string& player, const json::value& content) {
    // A copy, because a reference into the chat could become invalid when the next message is
    // added.
    const json::object message = AddMessage(world, player, content, Dates::Now());
    const GuildMembership membership = Guilds::GetMembership(world, player);
    for (const auto& connection : connections.Find("/sse")) {
        // An event ends with an empty line. Serialized JSON has its line breaks escaped, so text
        // of several lines still fits into the one "data" line. The sender's own streams get the
        // message too.
        if (membership.guild.at("members").as_object().contains(connection->player))
            connection->sendText("event: chat\ndata: " + json::serialize(message) + "\n\n");
    }
    ScheduleReplies(membership, message);
    return message;
}

// Looks at the last ten seconds before each message. After messages at seconds 0, 1, 2, 3 and 4,
// one at 9 is refused, but one at 10 passes, as the first has expired. A refused message isn't
// recorded, so trying again doesn't prolong the wait.
void GuildChat::CheckRate(const std::string& player) {
    constexpr std::time_t period = 10;
    constexpr std::size_t mostMessages = 5;
    std::deque<std::time_t>& times = lastTimes[player];
    const std::time_t now = std::time(nullptr);
    std::erase_if(times, [&](std::time_t time) { return now - time >= period; });
    if (times.size() >= mostMessages) throw GameError(429, 429, "One cup after the other, please.");
    times.push_back(now);
}

void GuildChat::ScheduleReplies(const GuildMembership& membership, const json::object& message) {
    const std::string_view content = message.at("content").as_string();
    for (const auto& [member, place] : membership.guild.at("members").as_object()) {
        const std::string player(member);
        // Only the end of the id is compared, not the name, so a mention still works if the name
        // is spelled differently.
        const std::string mentionEnd = "#" + player.substr(player.size() - 6); // of "@MilaMarrow#000a11"
        const bool isMentioned = content.find(mentionEnd) != content.npos;
        if (!isMentioned || player == membership.player) continue;
        // A reply mentions only the player who asked, so computer players don't answer each other.
        if (!world.Player(player).at("isComputer").as_bool()) continue;
        constexpr double thinkingTime = 1.5;
        // Player and message are captured by value, since the loop's variables are gone when the
        // timer fires. `this` has to live until then, which the shared pointers in the route
        // handlers see to.
        replies.push_back(
            timers.After(thinkingTime, [this, player, message] { SendReply(player, message); }));
        if (replies.size() > 100) replies.pop_front(); // sent long ago
    }
}

void GuildChat::SendReply(const std::string& computer, const json::object& message) {
    constexpr const char* texts[] = {"Yes. Unless it rains upwards again.", "Ask me after the biscuits.",
                                     "I knew you would say that, and wrote it on my fence.",
                                     "My Vexo nods. I think it is asleep."};
    const std::int64_t index = message.at("index").as_int64();
    const std::string asker(message.at("sender").as_string());
    const std::string name(message.at("name").as_string());
    // Chosen by the index, so that tests get predictable answers: message 401 gets text 1, as 401
    // % 4 is 1.
    const char* text = texts[static_cast<std::size_t>(index) % std::size(texts)];
    // The mention shows whom the reply is for, and the number after "@Reply#" is the index of the
    // message that it answers.
    Say(computer, json::string(fmt::format("{} @Reply#{}\n{}", Mention(name, asker), index, text)));
    // A timer leads here and not a request, so the change has to be kept explicitly.
    world.Keep("guilds");
}

/// Returns up to "limit" messages after "lastIndex" or, if "direction" is "prev", before it. Without an
/// index, returns the latest ones.
json::array GetPage(const json::array& chat, const Request& request) {
    const long count = static_cast<long>(chat.size());
    const long firstIndex = chat.empty() ? 1 : chat.front().at("index").to_number<long>();
    // Indexes start at 1 and have no gaps, as only the oldest messages are deleted. So the difference is the
    // position in `chat`. It is negative if the client named no message, or a deleted one.
    const long position = std::clamp(request.QueryNumber("lastIndex", 0) - firstIndex, -1L, count);
    // At most the size of the chat, which keeps the sums below small. A negative limit gives an
    // empty page.
    const long limit = std::clamp(request.QueryNumber("limit", 50), 0L, count);
    // Limits both ends to the chat, so the calls below may reach beyond it. With indexes 101 to
    // 400 and "lastIndex" 150, the position is 49: "prev" asks for -1 to 49 and gets messages 101
    // to 149, while the other direction starts at 151.
    const auto getMessages = [&](long begin, long end) {
        return json::array(chat.begin() + std::clamp(begin, 0L, count),
                           chat.begin() + std::clamp(end, 0L, count));
    };
    if (position < 0) return getMessages(count - limit, count);
    if (request.Query("direction") == "prev") return getMessages(position - limit, position);
    return getMessages(position + 1, position + 1 + limit);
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
    for (const auto& [member, place] : GetMembership(world, player).guild.at("members").as_object())
        speakers.emplace_back(member);
    // With four speakers the order starts 0, 3, 2, 1, 0, 0. The i / 5 matters when there are
    // seven: i * 7 alone would choose the first one each time.
    for (int i = 0; i < count; ++i) {
        // A mixed order that is the same in every run.
        const auto speaker = static_cast<std::size_t>(i * 7 + i / 5) % speakers.size();
        // There are ten texts, and i / 10 moves them on by one in each round: message 10 gets text
        // 1 instead of text 0 again.
        const char* text = texts[static_cast<std::size_t>(i + i / 10) % std::size(texts)];
        const std::string time = Dates::FromNow(i - count); // one message per second, up to now
        AddMessage(world, speakers[speaker], json::string(text), time);
    }
}

/// Adds a short dialogue between two simulated members of each guild, and deletes the oldest messages.
void Midnight::TalkInGuilds(World& world) {
    constexpr std::ptrdiff_t mostMessages = 300;
    const json::array& talks = world["guilds"].at("talks").as_array();
    // The day chooses the talk, the speakers and the hour, so no random numbers are needed and the
    // result can be repeated.
    const auto day = static_cast<std::size_t>(Dates::Today());
    for (auto& [name, guild] : world["guilds"].at("guilds").as_object()) {
        std::vector<std::string> speakers;
        for (const auto& [id, member] : guild.at("members").as_object()) {
            // Leaves out interns, and members with any right revoked, so that nobody appears to
            // speak who has been muted.
            const bool maySpeak = member.at("role") != "intern" && member.at("revokes").as_array().empty();
            // Players with an account speak for themselves.
            if (maySpeak && !CanSignIn(world, id)) speakers.emplace_back(id);
        }
        // With one speaker both lines would come from the same member, and with none the remainder
        // below would divide by zero.
        if (speakers.size() < 2) continue;
        json::array& chat = guild.at("chat").as_array();
        const auto hoursAgo = static_cast<std::int64_t>(2 + day % 11);
        // Between 2 and 12 hours ago; for day 25 it is 5, as 25 % 11 is 3. The times are compared
        // as text below, so their format must sort in the order of time.
        std::string time = Dates::FromNow(-3600 * hoursAgo);
        // The messages of a chat must stay in order.
        if (!chat.empty()) time = std::max(time, std::string(chat.back().at("createdAt").as_string()));
        // Neighbours in the list speak: on day 25 with four speakers, these are 1 and 2. As there
        // are at least two, they differ. `talks` mustn't be empty, and each talk needs two lines.
        for (const std::size_t line : {0, 1}) // a talk has two lines, by different speakers
            AddMessage(world, speakers[(day + line) % speakers.size()], talks.at(day % talks.size()).at(line),
                       time);
        // Deletes from the front only, which leaves the remaining indexes without gaps: of 302
        // messages the first two go.
        if (std::ssize(chat) > mostMessages) chat.erase(chat.begin(), chat.end() - mostMessages);
    }
}

/// The chat of guilds. Members get new messages immediately, over their event streams.
void AddGuildChat(Routes& routes, World& world, Connections& connections, Timers& timers) {
    const PlayerRoutes playerRoutes(routes, world, {"guilds"});
    // Shared, because the handlers below outlive this function. They hold copies of the pointer,
    // and so keep alive the object that the reply timers point to.
    const auto guildChat = std::make_shared<GuildChat>(world, connections, timers);
    playerRoutes.OnGet("/v1/guild/chat", [&](const PlayerCall& call) {
        const GuildMembership membership = Guilds::GetMembership(world, call.id);
        return Json({{"items", GetPage(membership.guild.at("chat").as_array(), call.request)}});
    });
    playerRoutes.OnChange("POST", "/v1/guild/chat", [&world, guildChat](const PlayerCall& call) {
        const GuildMembership membership = Guilds::GetMembership(world, call.id);
        const json::array& revokes = membership.member.at("revokes").as_array();
        if (membership.GetRole() == "intern" || std::ranges::find(revokes, "send_message") != revokes.end())
            throw GameError(403, 403240, "For now you may only listen.");
        // After the check of the rights, so refused messages don't count towards the rate, and
        // before Say, so that a message over the limit isn't stored or sent.
        guildChat->CheckRate(call.id);
        return Json(guildChat->Say(call.id, call.body.at("content")));
    });
    // Lets a test speak as any player in a guild. Role, revoked rights and rate aren't checked
    // here, and mentions of computer players are answered as usual.
    routes.On("POST", "/practice/chat", [&world, guildChat](const Request& request) {
        const JsonBody body = request.ParseBody();
        const json::value* named = body.if_contains("player");
        const std::string greta = "0x0000000000000000000000000000000000001001";
        const json::object message =
            guildChat->Say(named ? std::string(named->as_string()) : greta, body.at("content"));
        world.Keep("guilds");
        return Json(message);
    });

    // Replaces the whole list of revoked rights: muting leaves just "send_message" in it, and
    // unmuting empties it. The handlers below copy this function, as it is a local variable.
    const auto setRevokes = [&](const PlayerCall& call, const json::array& revokes) {
        const GuildMembership membership = Guilds::GetMembership(world, call.id);
        membership.RequireLeader();
        // Looked up in the caller's own guild, so a leader can't mute members of another one; `at`
        // throws for them.
        json::value& member = membership.guild.at("members").at(call.body.at("member").as_string());
        member.at("revokes") = revokes;
        return Json({{"success", true}});
    };
    playerRoutes.OnChange("POST", "/v1/guild/chat/mute", [=](const PlayerCall& call) {
        return setRevokes(call, json::array{"send_message"});
    });
    playerRoutes.OnChange("POST", "/v1/guild/chat/unmute",
                          [=](const PlayerCall& call) { return setRevokes(call, json::array()); });
}
