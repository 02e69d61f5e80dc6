#pragma once

#include <string>

/// The player's web browser.
namespace Browser {

/// Opens a web address (http or https). Refuses and logs anything else, since the address may come from a
/// server or a chat.
bool Open(const std::string& address);

} // namespace Browser
