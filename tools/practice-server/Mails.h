#pragma once

#include <boost/json/fwd.hpp>

#include <string_view>

namespace json = boost::json;

/// Mails to players, with or without rewards.
namespace Mails {

/// Clients replace placeholders such as {{name}} with the members of `args`.
void Send(json::object& player, std::string_view title, std::string_view content, const json::object& args,
          const json::array& rewards);

} // namespace Mails
