#pragma once

#include <boost/json/fwd.hpp>

#include <string_view>

namespace json = boost::json;

/// Letters to players, with something to claim or nothing.
namespace Mails {

/// The arguments take the place of marks such as {{name}}.
void Send(json::object& player, std::string_view title, std::string_view content, const json::object& args,
          const json::array& rewards);

} // namespace Mails
