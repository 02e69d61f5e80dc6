#include "Dates.h"
#include "Guilds.h"
#include "Lines.h"
#include "Topics.h"
#include "Visits.h"
#include "World.h"

#include <algorithm>

namespace {

json::object Say(World& world, const Visit& visit) {
    const GuildSeat seat = Guilds::GetSeat(world, visit.id);
    const json::array& revokes = seat.member.at("revokes").as_array();
    if (seat.GetRole() == "intern" || std::ranges::find(revokes, "send_message") != revokes.end())
        throw GameError(403, 403240, "For now you may only listen.");
    json::array& chat = seat.guild.at("chat").as_array();
    const std::int64_t index = static_cast<std::int64_t>(chat.size()) + 1;
    const json::object message{{"createdAt", Dates::Now()},
                               {"id", "message-" + std::to_string(index)},
                               {"index", index},
                               {"sender", visit.id},
                               {"name", visit.player.at("profile").at("name")},
                               {"guildID", Guilds::GetBadge(world, visit.id).at("id")},
                               {"content", visit.wish.at("content")}};
    chat.push_back(message);
    return message;
}

/// Up to so many messages after the last one that the client has, or before the first.
json::array Read(const json::array& chat, const Request& request) {
    const long count = static_cast<long>(chat.size());
    const long last = std::clamp(request.Number("lastIndex", 0), 0L, count + 1);
    const long limit = std::clamp(request.Number("limit", 50), 0L, count);
    long from = last, to = last + limit;
    if (request.Query("direction") == "prev") {
        to = last > 0 ? last - 1 : count; // those who have none want the latest
        from = to - limit;
    }
    from = std::clamp(from, 0L, count);
    to = std::clamp(to, from, count);
    return json::array(chat.begin() + from, chat.begin() + to);
}

} // namespace

/// What members say to one another. Those who listen to the event stream hear it at once.
void AddGuildChat(Routes& routes, World& world, Lines& lines) {
    const Visits visits(routes, world, {"guilds"});
    visits.OnGet("/v1/guild/chat", [&](const Visit& visit) {
        const GuildSeat seat = Guilds::GetSeat(world, visit.id);
        return Json({{"items", Read(seat.guild.at("chat").as_array(), visit.request)}});
    });
    visits.OnChange("POST", "/v1/guild/chat", [&](const Visit& visit) {
        const json::object message = Say(world, visit);
        const json::object& members = Guilds::GetSeat(world, visit.id).guild.at("members").as_object();
        for (const auto& line : lines.Find("/sse")) {
            if (members.contains(line->player))
                line->say("event: chat\ndata: " + json::serialize(message) + "\n\n");
        }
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
