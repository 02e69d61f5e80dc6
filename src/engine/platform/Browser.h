#pragma once

#include <string>

/// The player's web browser.
namespace Browser {

/// Opens a web address (http or https). Anything else is refused and logged, since addresses come from
/// content and chats.
bool Open(const std::string& address);

} // namespace Browser
