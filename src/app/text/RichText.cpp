#include "app/text/RichText.h"

#include "engine/data/Letters.h"

#include <fmt/format.h>

#include <algorithm>
#include <vector>

namespace RichText {

/// Of a text from "<" to ">".
static bool IsTag(std::string_view text) {
    static constexpr std::string_view names[] = {
        "align",     "allcaps", "alpha",       "b",           "br",   "color",  "cspace",      "font",
        "i",         "indent",  "line-height", "line-indent", "link", "margin", "margin-left", "margin-right",
        "mark",      "mspace",  "nobr",        "noparse",     "page", "pos",    "s",           "size",
        "smallcaps", "space",   "sprite",      "style",       "sub",  "sup",    "u",           "uppercase",
        "voffset",   "width"};
    text = text.substr(1, text.size() - 2);
    if (text.starts_with('#')) return true;
    if (text.starts_with('/')) text.remove_prefix(1);
    const std::string name = Letters::Lower(text.substr(0, text.find_first_of("= ")));
    return std::ranges::find(names, name) != std::end(names);
}

std::string StripTags(std::string_view text) {
    std::string plain;
    std::vector<std::size_t> opened; // where each "<" stands; what is taken out may join a new tag around it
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
