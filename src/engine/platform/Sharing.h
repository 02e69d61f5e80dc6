#pragma once

#include <string>

/// Passes something to the player's other apps.
namespace Sharing {

/// Offers a text to other apps. On Linux, players can't choose an app, so the text is copied to the
/// clipboard. Returns true if that has worked; the caller then has to tell the player.
bool ShareText(const std::string& text);

} // namespace Sharing
