/*
 * Reads tournaments made by players, keeps them in a list and calculates how their rewards are
 * shared out. FromJson can complete a partial response from the known tournament, and Upsert then
 * stores the result as a new shared object, so pointers from Get keep the earlier state.
 */
#include "models/modes/TournamentsData.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"
#include "engine/data/Letters.h"

#include <algorithm>
#include <cmath>

REFLECT(TourType) {
    type.AddValue("public", TourType::Public);
    type.AddValue("private", TourType::Private);
    type.AddValue("guild_only", TourType::GuildOnly);
}
REFLECT(RewardSchema) {
    FIELDS(fromTop, toTop, amount, percentage);
}
REFLECT(Tournament) {
    FIELDS(id, name, owner, description, type);
    FIELD(password).OnlyRead();
    FIELDS(guildId, totalReward, maxBattles, fromElo, toElo, rewardSchema, maxPlayers, currentPlayers,
           isCancelled, whitelist, artifactLevel, evolutionPartEnabled, startAt, endAt, updatedAt);
    FIELD(totalReward).Key("creationFee"); // servers use either key
}
REFLECT(TournamentsData) {
    FIELD(tournaments).Key("userCreatedTournaments");
    FIELDS(joinedTours, loaded);
}

// Three equal amounts give 33 each, which is 99 together; MakePercentagesAddUp corrects that.
void CalculatePercentages(std::vector<RewardSchema>& rows) {
    float total = 0;
    for (const RewardSchema& row : rows) total += static_cast<float>(row.amount);
    for (RewardSchema& row : rows) {
        const float share = total > 0 ? static_cast<float>(row.amount) / total * 100 : 0;
        row.percentage = static_cast<int>(std::nearbyint(share)); // halves go to the even neighbour
    }
}

void MakePercentagesAddUp(std::vector<RewardSchema>& rows) {
    const auto first = std::ranges::min_element(rows, {}, &RewardSchema::fromTop);
    int total = 0;
    for (const RewardSchema& row : rows) total += row.percentage;
    // Turns 33, 33, 33 into 34, 33, 33; a total above 100 lowers the first rank instead. The
    // condition also covers an empty list, where `first` points to no row.
    if (total > 0) first->percentage += 100 - total;
}

std::optional<Tournament> Tournament::FromJson(const Json& json, const Tournament* known) {
    Tournament tournament = known ? *known : Tournament();
    // The id may come from `known` too, so a response without one is still accepted for a known
    // tournament.
    if (!JsonRecord::Fill(tournament, json) || tournament.id == 0) return std::nullopt;
    tournament.owner = Letters::Lower(tournament.owner); // some servers write ids with capital letters
    return tournament;
}

static constexpr auto idOf = [](const TournamentsData::Tour& tournament) { return tournament->id; };

TournamentsData::Tour TournamentsData::Get(int id) const {
    const auto found = std::ranges::find(tournaments, id, idOf);
    return found == tournaments.end() ? nullptr : *found;
}

void TournamentsData::Upsert(Tournament tournament) {
    tournament.updatedAt = Date::Now();
    CommonExtensions::Upsert(tournaments, std::make_shared<Tournament>(std::move(tournament)), idOf);
}

// Leaves `joinedTours` alone, so it may contain ids for which Get returns null.
void TournamentsData::Cleanup() {
    std::erase_if(tournaments, [](const Tour& one) { return CurrencyAmount::IsWeb3(one->totalReward.id); });
}
