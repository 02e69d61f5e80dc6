#include "Mails.h"

#include "Dates.h"

#include <boost/json.hpp>
#include <fmt/core.h>

void Mails::Send(json::object& player, std::string_view title, std::string_view content,
                 const json::object& args, const json::array& rewards) {
    json::array& mails = player.at("mails").as_array();
    mails.push_back({{"id", fmt::format("mail-{}", mails.size() + 1)},
                     {"title", title},
                     {"content", content},
                     {"args", args},
                     {"rewardsV2", rewards},
                     {"isRead", false},
                     {"isClaimed", false},
                     {"createdAt", Dates::Now()}});
}
