/*
 * Turns the server's JSON about players into typed records. ToMMState maps the state's text to an
 * enum value, and MyStatesData::FromJson uses it to read one player. FriendsStatesData::FromJson
 * runs that for each entry of a list and works out who is online. One unreadable or repeated entry
 * rejects the whole list.
 */
#include "models/battle/MyStatesData.h"

#include "app/Main.h"
#include "app/util/JsonUtil.h"
#include "engine/data/Letters.h"
#include "models/battle/FriendsStatesData.h"

#include <algorithm>

MMState ToMMState(std::string_view text) {
    using enum MMState;
    constexpr std::pair<std::string_view, MMState> names[] = {
        {"idle", Idle},
        {"queuing", Queuing},
        {"queued", Queued},
        {"challenging", Challenging},
        {"challenged", Challenged},
        {"in_game_pvp", InGamePvP},
        {"in_game_pve", InGamePvE},
        {"in_game_tower", InGameTower},
        {"in_game_bracket", InGameBracket},
        {"viewing", Viewing},
    };
    // The comparison is exact, so "Idle" or an empty text gives Waiting. None is never returned.
    const auto found = std::ranges::find(names, text, [](const auto& one) { return one.first; });
    return found == std::end(names) ? Waiting : found->second;
}

std::optional<MyStatesData> MyStatesData::FromJson(const Json& answer) {
    if (!answer.IsObject()) return std::nullopt;
    MyStatesData data;
    data.playerID = Letters::Lower(JsonUtil::GetString(answer, "playerID")); // like FriendEntry::clientId
    data.lastTimeOnline = JsonUtil::GetLong(answer, "lastTimeOnline");
    data.state = ToMMState(JsonUtil::GetString(answer, "state"));
    const Json& more = answer["data"];
    data.connection = JsonUtil::GetString(more, "connection");
    data.mode = JsonUtil::GetString(more, "mode");
    // The key depends on data.state, so the state must be read before this line.
    data.friendID = JsonUtil::GetString(more, data.state == MMState::Challenging ? "challengee" : "friendID");
    constexpr int defaultArtifactLevel = 4;
    constexpr bool areEvolvedPartsAllowed = true; // unless the answer says otherwise
    data.artifactLevel = JsonUtil::GetInt(more, "artifactLevel", defaultArtifactLevel);
    data.evolutionPartEnabled = JsonUtil::GetBool(more, "evolutionPartEnabled", areEvolvedPartsAllowed);
    return data;
}

std::optional<FriendsStatesData> FriendsStatesData::FromJson(const Json& answer) {
    constexpr std::int64_t offlineAfterS = 61;
    // A null list passes and gives no friends; another value that isn't a list is an error.
    if (!answer["_items"].IsList() && !answer["_items"].IsNull()) return std::nullopt;
    FriendsStatesData data;
    for (const Json& item : answer["_items"].Items()) {
        const auto state = MyStatesData::FromJson(item);
        // An answer that lists a player twice is invalid.
        if (!state || data.friends.Contains(state->playerID)) return std::nullopt;
        // Needed apart from isPlaying, because connection is passed on as serverIp for PvP only.
        // The range check below relies on the order of MMState: a state inserted between InGamePvP
        // and Viewing would count as playing.
        const bool isInPvP = state->state == MMState::InGamePvP;
        // The states from InGamePvP to Viewing are those of players who are fighting or watching a battle.
        const bool isPlaying = state->state >= MMState::InGamePvP && state->state <= MMState::Viewing;
        // The limit is exclusive: at time 1000, a player last seen at 940 is online (60 < 61), but
        // one last seen at 939 isn't, unless they are playing.
        const bool wasSeen = Main::TrustedServerUnixTimeS() - state->lastTimeOnline < offlineAfterS;
        data.friends[state->playerID] = {.playerID = state->playerID,
                                         .state = state->state,
                                         .serverIp = isInPvP ? state->connection : "",
                                         .lastTimeOnline = state->lastTimeOnline,
                                         .isOnline = isPlaying || wasSeen};
    }
    return data;
}
