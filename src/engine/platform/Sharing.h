#pragma once

#include <string>

/// Hands something to the player's other apps.
namespace Sharing {

/// Offers a text to other apps. Linux has no way to choose one, so the text is copied: true tells the screen
/// to say so.
bool ShareText(const std::string& text);

} // namespace Sharing
