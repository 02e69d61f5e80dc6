#include "Mails.h"

#include "Dates.h"
#include "Midnight.h"
#include "World.h"

#include <boost/json.hpp>
#include <fmt/core.h>

#include <algorithm>
#include <cstdlib>

namespace {

/// Returns each kind of reward once, with the sum of its amounts.
json::array AddUp(const json::array& rewards) {
    json::array sums;
    for (const json::value& reward : rewards) {
        const auto isSameKind = [&](json::value known) { // a copy, for comparing all but the amount
            known.at("itemInfo").at("amount") = reward.at("itemInfo").at("amount");
            return known == reward;
        };
        json::value* sum = std::ranges::find_if(sums, isSameKind);
        if (sum == sums.end()) {
            sums.push_back(reward);
        } else {
            json::value& amount = sum->at("itemInfo").at("amount");
            amount = amount.as_int64() + reward.at("itemInfo").at("amount").as_int64();
        }
    }
    return sums;
}

} // namespace

void Mails::Send(json::object& player, std::string_view title, std::string_view content,
                 const json::object& args, const json::array& rewards) {
    constexpr std::string_view prefix = "mail-";
    json::array& mails = player.at("mails").as_array();
    int number = 0; // the highest so far; the list is shorter, since mails get deleted
    for (const json::value& mail : mails) {
        const std::string_view id = mail.at("id").as_string();
        if (id.starts_with(prefix)) number = std::max(number, std::atoi(id.data() + prefix.size()));
    }
    mails.push_back({{"id", fmt::format("{}{}", prefix, number + 1)},
                     {"title", title},
                     {"content", content},
                     {"args", args},
                     {"rewardsV2", AddUp(rewards)},
                     {"isRead", false},
                     {"isClaimed", false},
                     {"createdAt", Dates::Now()}});
}

/// Deletes mails that are older than two weeks, were read, and have nothing left to claim. Simulated players
/// lose all their mails.
void Midnight::DeleteOldMails(World& world) {
    const std::string twoWeeksAgo = Dates::FromNow(-14 * 86400);
    for (auto& [id, player] : world["players"]) {
        json::array remaining;
        for (const json::value& mail : player.at("mails").as_array()) {
            const bool isEmpty = mail.at("isClaimed").as_bool() || mail.at("rewardsV2").as_array().empty();
            const bool isOld = mail.at("createdAt").as_string() < twoWeeksAgo;
            const bool isDone = isOld && isEmpty && mail.at("isRead").as_bool();
            // Nobody reads the mails of players without an account.
            if (CanSignIn(world, id) && !isDone) remaining.push_back(mail);
        }
        player.at("mails") = std::move(remaining);
    }
}
