#pragma once

#include <string>
#include <string_view>

/// Puts texts into the tags that labels understand, and takes such tags out of them.
namespace RichText {

/// By name or "#RRGGBB".
std::string Color(std::string_view text, std::string_view color);
std::string Size(std::string_view text, int size);
std::string Bold(std::string_view text);

/// A text of somebody else, such as a name, without the tags with which it could change its looks.
std::string StripTags(std::string_view text);

} // namespace RichText
