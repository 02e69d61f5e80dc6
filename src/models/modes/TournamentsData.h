#pragma once

#include "engine/data/Date.h"
#include "models/ResponseData.h"
#include "models/economy/CurrencyAmount.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

class Json;

/// Who may register. Servers call them "public", "private" and "guild_only".
enum class TourType { Public, Private, GuildOnly };

/// What the players of some final ranks win.
struct RewardSchema {
    // Counted from 1, both included.
    int fromTop = 0;
    int toTop = 0;
    int amount = 0;
    int percentage = 0; ///< The share that the amount is of the whole.
};

/// Gives each row the share that its amount is of all, rounded; 0 where nothing is paid.
void SetShares(std::vector<RewardSchema>& rows);
/// Gives the first rank what rounding has left of the hundred, so that the shares can be paid.
void CompleteShares(std::vector<RewardSchema>& rows);

/// A tournament that a player made for others.
struct Tournament {
    int id = 0;
    std::string name;
    std::string owner;
    std::string description;
    TourType type = TourType::Public;
    std::string password;
    std::string guildId; ///< Of one for a guild.
    CurrencyAmount totalReward{CurrencyId::gold, 1000};
    int maxBattles = 10; ///< For each player.
    // The ratings that are allowed.
    int fromElo = 0;
    int toElo = 4000;
    std::vector<RewardSchema> rewardSchema;
    int maxPlayers = 20;
    int currentPlayers = 0;
    bool isCancelled = false;
    std::vector<std::string> whitelist; ///< Who may register, in lower case; everybody when empty.
    int artifactLevel = 4;              ///< The highest that is allowed; 0 for none.
    bool evolutionPartEnabled = true;
    Date startAt = Date::Now();
    Date endAt = Date::Now();
    Date updatedAt;

    /// None without an id. What the server leaves out stays as it is known, if it is.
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

    /// None for an unknown one.
    Tour Get(int id) const;
    /// Puts it in the place of the one with its id, or at the end, as read now.
    void Upsert(Tournament tournament);
    /// Leaves out those that pay in tokens of the chain, for players with an ordinary account.
    void Cleanup();
};
