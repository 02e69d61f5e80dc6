/*
 * Takes two friends through a challenge by changing their states in step: Send makes them
 * "challenging" and "challenged", Accept makes both "queued", and End makes them "idle" again.
 * What the players agreed on is kept in PlayerStates, while `offers` holds just one deadline per
 * challenger. Advance acts on the deadlines that have passed, so it has to run again by the time
 * it returned, or earlier if Send or Accept has added a deadline since.
 */
#include "Challenges.h"

#include "Friends.h"
#include "Http.h"
#include "JsonBody.h"
#include "PlayerStates.h"
#include "Sides.h"
#include "Tickets.h"
#include "World.h"

#include <algorithm>
#include <limits>
#include <vector>

/// The challenger's limits apply to both players.
static void CopyRules(const json::object& from, json::object& to) {
    // A rule that the source doesn't set leaves the target's own value in place.
    for (const char* rule : {"artifactLevel", "evolutionPartEnabled"}) {
        if (const json::value* value = from.if_contains(rule)) to[rule] = *value;
    }
}

void Challenges::Send(const std::string& player, const JsonBody& options, double now) {
    const std::string other(options.at("friendID").as_string());
    if (!Friends::AreFriends(world, player, other)) throw GameError(403, 403020, "You two are no friends");
    if (playerStates.GetState(player) != "idle") throw GameError(409, 409020, "You are busy");
    if (playerStates.GetState(other) != "idle") throw GameError(409, 409021, "Your friend is busy");
    // This throws if the team may not play.
    if (!IsComputer(player)) Tickets::MakeSide(world, player, "challenge", options);

    json::object offer{{"friendID", player}};
    CopyRules(options, offer);
    playerStates.Set(player, "challenging", {{"challengee", other}}, options);
    playerStates.Set(other, "challenged", std::move(offer));
    // After this time, a friend who is played by the computer accepts. For other players, the offer ends.
    const double seconds = GetSeconds(IsComputer(other) ? "friend" : "challenge");
    // Replaces the entry of an earlier challenge by the same player, so that its deadline no
    // longer counts.
    offers[player] = {.to = other, .until = now + seconds};
}

void Challenges::Withdraw(const std::string& player) {
    // Once both are queued, either of them can withdraw. Before that, only the challenger can; the
    // other player has to answer instead.
    const bool isAccepted =
        playerStates.GetState(player) == "queued" && playerStates.GetMode(player) == "challenge";
    if (isAccepted || playerStates.GetState(player) == "challenging")
        End(player, playerStates.GetFriend(player));
}

void Challenges::Answer(const std::string& player, const JsonBody& options, double now) {
    if (playerStates.GetState(player) != "challenged") throw GameError(404, 404020, "Nobody challenges you");
    const std::string challenger = playerStates.GetFriend(player);
    if (!options.at("isAccept").as_bool()) return End(challenger, player);
    const Side side = Tickets::MakeSide(world, player, "challenge", options);
    if (!IsComputer(challenger)) {
        // The challenger's side is made again from the options saved by Send, as the two teams can
        // be compared only now. If this throws, no state has changed yet and the challenge is
        // still open.
        const Side other =
            Tickets::MakeSide(world, challenger, "challenge", playerStates.GetTicketOptions(challenger));
        if (Sides::ShareCreatures(side, other))
            throw GameError(400, 400020, "You both play with the same Vexo");
    }
    Accept(challenger, player, options, now);
}

void Challenges::Accept(const std::string& challenger, const std::string& player, const JsonBody& options,
                        double now) {
    const json::object offer = playerStates.GetTicketOptions(challenger);
    json::object answer = options;
    // Copied last, so the challenger's limits replace those in the answer.
    CopyRules(offer, answer);
    playerStates.Set(challenger, "queued", {{"mode", "challenge"}, {"friendID", player}}, offer);
    playerStates.Set(player, "queued", {{"mode", "challenge"}, {"friendID", challenger}}, std::move(answer));
    // If the two haven't begun the battle by then, Advance ends the challenge.
    offers[challenger] = {.to = player, .until = now + GetSeconds("challenge")};
}

/// Makes both players idle, unless they are doing something else by now.
void Challenges::End(const std::string& player, const std::string& other) {
    const auto release = [&](const std::string& one, const std::string& friendId) {
        if (!world["players"].contains(one) || playerStates.GetState(one) == "viewing") return;
        // Someone who has since turned to another friend keeps their state.
        if (playerStates.GetFriend(one) == friendId) playerStates.Set(one, "idle");
    };
    release(player, other);
    release(other, player);
}

double Challenges::Advance(double now) {
    // Collected first, because the loop below erases entries and Accept adds some, which must not
    // happen while iterating over the map.
    std::vector<std::pair<std::string, std::string>> due;
    for (const auto& [player, offer] : offers) {
        if (offer.until <= now) due.emplace_back(player, offer.to);
    }
    for (const auto& [player, to] : due) {
        // Has to come before Accept, which stores a new deadline under the same challenger.
        offers.erase(player);
        const bool isOpen =
            playerStates.GetState(player) == "challenging" && playerStates.GetFriend(player) == to;
        if (isOpen && IsComputer(to)) {
            // The computer sends no options of its own, so its ticket gets just the challenger's
            // rules.
            Accept(player, to, {}, now);
        } else {
            End(player, to);
        }
    }
    // Computed last to include the deadlines that Accept has just set. Infinity means that nothing
    // is pending.
    double next = std::numeric_limits<double>::infinity();
    for (const auto& [player, offer] : offers) next = std::min(next, offer.until);
    return next;
}

bool Challenges::IsComputer(const std::string& player) const {
    return world["players"].contains(player) && world.Player(player).at("isComputer").as_bool();
}

double Challenges::GetSeconds(const char* name) const {
    return world["battles"].at("seconds").at(name).to_number<double>();
}
