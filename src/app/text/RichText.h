#pragma once

#include <string>
#include <string_view>

/// Adds the markup tags that labels understand to texts, and removes such tags.
namespace RichText {

/// `color` is a name or "#RRGGBB".
std::string Color(std::string_view text, std::string_view color);
std::string Size(std::string_view text, int size);
std::string Bold(std::string_view text);

/// Removes the tags from a text that another player wrote, such as a name, so that it looks like any other.
std::string StripTags(std::string_view text);

} // namespace RichText
