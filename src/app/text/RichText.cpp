#include "app/text/RichText.h"

#include "engine/core/Colors.h"
#include "engine/data/Letters.h"

#include <fmt/format.h>

#include <algorithm>
#include <vector>

namespace RichText {

/// Whether a text from "<" to ">" is a tag. Names such as "<S Rank>" or "<Link>" aren't.
static bool IsTag(std::string_view text) {
    static constexpr std::string_view tagsWithoutValue[] = {
        "allcaps", "b", "br", "i", "nobr", "noparse", "s", "u", "smallcaps", "sub", "sup", "uppercase"};
    static constexpr std::string_view tagsWithValue[] = {
        "align", "alpha",  "color",       "cspace",       "font",    "indent", "line-height", "line-indent",
        "link",  "margin", "margin-left", "margin-right", "mark",    "mspace", "page",        "pos",
        "size",  "space",  "sprite",      "style",        "voffset", "width"};
    text = text.substr(1, text.size() - 2); // without "<" and ">"
    ::Color color;
    if (text.starts_with('#')) return Colors::Read(text, color); // <#ff0000> is short for <color=#ff0000>
    const bool isClosing = text.starts_with('/');
    if (isClosing) text.remove_prefix(1);
    const std::size_t nameEnd = std::min(text.find_first_of("= "), text.size());
    const std::string name = Letters::Lower(text.substr(0, nameEnd));
    const std::string_view rest = Letters::Trim(text.substr(nameEnd));
    const bool takesValue = std::ranges::find(tagsWithValue, name) != std::end(tagsWithValue);
    const bool takesNoValue = std::ranges::find(tagsWithoutValue, name) != std::end(tagsWithoutValue);
    if (!takesValue && !takesNoValue) return false;
    if (takesNoValue || isClosing) return rest.empty();
    // A sprite's value may have a name: <sprite index=3>
    return rest.starts_with('=') || (name == "sprite" && rest.find('=') != rest.npos);
}

std::string StripTags(std::string_view text) {
    std::string plain;
    // The positions of all "<" without a ">". Once a tag is removed, the text around it may form another one.
    std::vector<std::size_t> opened;
    for (const char letter : text) {
        if (letter == '<') opened.push_back(plain.size());
        plain += letter;
        if (letter != '>' || opened.empty()) continue;
        if (IsTag(std::string_view(plain).substr(opened.back()))) plain.resize(opened.back());
        opened.pop_back();
    }
    return plain;
}

std::string Color(std::string_view text, std::string_view color) {
    return fmt::format("<color=\"{}\">{}</color>", color, text);
}

std::string Size(std::string_view text, int size) {
    return fmt::format("<size=\"{}\">{}</size>", size, text);
}

std::string Bold(std::string_view text) {
    return fmt::format("<b>{}</b>", text);
}

} // namespace RichText
