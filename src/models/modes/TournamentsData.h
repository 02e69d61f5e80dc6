#pragma once

#include "engine/data/Date.h"
#include "models/ResponseData.h"
#include "models/economy/CurrencyAmount.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

class Json;

/// Who may register. Servers use the names "public", "private" and "guild_only".
enum class TourType { Public, Private, GuildOnly };

/// The reward for each player in a range of final ranks.
struct RewardSchema {
    // The first and the last rank of the range; the winner's rank is 1
    int fromTop = 0;
    int toTop = 0;
    int amount = 0;
    int percentage = 0; ///< the share of `amount` in the amounts of all rows
};

/// Calculates the percentages from the amounts, and rounds them. They are 0 if nothing is paid.
void CalculatePercentages(std::vector<RewardSchema>& rows);
/// Adds the rounding difference to the percentage of the first rank. The form for new tournaments only
/// accepts percentages that add up to 100.
void MakePercentagesAddUp(std::vector<RewardSchema>& rows);

/// A tournament that a player made for others.
struct Tournament {
    int id = 0;
    std::string name;
    std::string owner;
    std::string description;
    TourType type = TourType::Public;
    std::string password;
    std::string guildId; ///< the guild whose members may register, if the type is GuildOnly
    CurrencyAmount totalReward{CurrencyId::gold, 1000};
    int maxBattles = 10; ///< for each player
    // The range of ratings that players may have
    int fromElo = 0;
    int toElo = 4000;
    std::vector<RewardSchema> rewardSchema;
    int maxPlayers = 20;
    int currentPlayers = 0;
    bool isCancelled = false;
    std::vector<std::string> whitelist; ///< ids of those who may register, in lower case; empty for everybody
    int artifactLevel = 4;              ///< the highest level that is allowed; 0 if artifacts aren't
    bool evolutionPartEnabled = true;
    Date startAt = Date::Now();
    Date endAt = Date::Now();
    Date updatedAt;

    /// Reads a tournament. Fields that the server leaves out are copied from `known`, which may be null.
    /// Empty if there is no id.
    static std::optional<Tournament> FromJson(const Json& json, const Tournament* known);
};

/// The tournaments that players made.
class TournamentsData : public ResponseData {
public:
    using Tour = std::shared_ptr<const Tournament>;

    std::string_view GetName() const override { return "TournamentsData"; }

    std::vector<Tour> tournaments;
    /// The ids of those in which the player takes part.
    std::vector<int> joinedTours;
    bool loaded = false;

    /// Null for an unknown tournament.
    Tour Get(int id) const;
    /// Replaces the tournament with the same id or appends it, and sets its `updatedAt` to the current time.
    void Upsert(Tournament tournament);
    /// Removes tournaments whose rewards are blockchain tokens, for players with an ordinary account.
    void Cleanup();
};
