/*
 * Turns tagged UTF-8 into UTF-16 text and a list of style runs in one pass. Parse alternates
 * between copying text and offering what stands between "<" and ">" to ReadTag. What ReadTag
 * refuses is copied as text, so a refused tag must leave the text, runs and lists as they were.
 * Open and Close derive the new look from the last run, and `opened` keeps the looks to return to,
 * separately for each kind of tag, so tags of different kinds may overlap.
 */
#include "engine/text/Markup.h"

#include "engine/core/Colors.h"
#include "engine/text/Utf16.h"

#include <algorithm>
#include <charconv>

namespace {

// The values are indices into `opened`, which has 8 entries. A new kind needs room there and a
// case in both CopySetting and ReadSetting.
enum Kind { Bold, Italic, Underline, Size, Coloring, Alpha, Align, Link };

struct TagName {
    std::string_view name;
    Kind kind;
};
constexpr TagName tagNames[] = {{"b", Bold},         {"i", Italic},    {"u", Underline}, {"size", Size},
                                {"color", Coloring}, {"alpha", Alpha}, {"align", Align}, {"link", Link}};

/// The colour names of markup itself. The game's palette has more.
struct NamedColor {
    std::string_view name;
    std::string_view code;
};
constexpr NamedColor namedColors[] = {{"blue", "#0000FF"},   {"green", "#008000"},  {"orange", "#FF8000"},
                                      {"purple", "#A020F0"}, {"red", "#FF0000"},    {"yellow", "#FFEB04"},
                                      {"grey", "#808080"},   {"cyan", "#00FFFF"},   {"magenta", "#FF00FF"},
                                      {"lime", "#00FF00"},   {"silver", "#C0C0C0"}, {"brown", "#A52A2A"}};

struct NamedAlign {
    std::string_view name;
    TextAlign align;
};
constexpr NamedAlign namedAligns[] = {{"left", TextAlign::Left},
                                      {"center", TextAlign::Center},
                                      {"right", TextAlign::Right},
                                      {"justified", TextAlign::Justified}};

bool IsSame(std::string_view a, std::string_view b) {
    const auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; };
    return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                      [&](char x, char y) { return lower(x) == lower(y); });
}

template <class Entry, size_t Count>
const Entry* FindNamed(const Entry (&entries)[Count], std::string_view name) {
    const auto* found =
        std::find_if(entries, entries + Count, [&](const Entry& e) { return IsSame(e.name, name); });
    return found == entries + Count ? nullptr : found;
}

std::optional<Color> ReadColor(std::string_view value) {
    const NamedColor* named = FindNamed(namedColors, value);
    Color color;
    return Colors::Read(named ? named->code : value, color) ? std::optional(color) : std::nullopt;
}

std::string_view Trim(std::string_view text) {
    const size_t first = text.find_first_not_of(' ');
    if (first == text.npos) return {};
    return text.substr(first, text.find_last_not_of(' ') - first + 1);
}

std::string_view Unquote(std::string_view value) {
    value = Trim(value);
    // The length check keeps a lone quotation mark from counting as both the opening and the
    // closing one. Blanks inside the quotes stay.
    if (value.size() >= 2 && (value.front() == '"' || value.front() == '\'') &&
        value.back() == value.front()) {
        value = value.substr(1, value.size() - 2);
    }
    return value;
}

/// Copies the setting that this kind of tag changes.
void CopySetting(int kind, const Markup::Run& from, Markup::Run& to) {
    switch (kind) {
    case Bold:
        to.bold = from.bold;
        break;
    case Italic:
        to.italic = from.italic;
        break;
    case Underline:
        to.underline = from.underline;
        break;
    case Size:
        // These two belong together: SizeOf uses the scale only if the size is 0, so restoring
        // just one would mix two tags.
        to.size = from.size;
        to.scale = from.scale;
        break;
    case Coloring:
        to.color = from.color;
        break;
    case Alpha:
        to.alpha = from.alpha;
        break;
    case Align:
        to.align = from.align;
        break;
    case Link:
        to.link = from.link;
        break;
    }
}

/// Applies a tag of this kind and value to `look`. Returns false if the value is invalid for the tag.
bool ReadSetting(int kind, std::string_view value, Markup::Run& look) {
    switch (kind) {
    case Bold:
        look.bold = true;
        return value.empty(); // "<b=2>" isn't a tag, and its look is ignored
    case Italic:
        look.italic = true;
        return value.empty();
    case Underline:
        look.underline = true;
        return value.empty();
    case Size: {
        float number = 0;
        // For "120%", `ptr` stops at "%", which gives the size 0 and the scale 1.2; "24" gives the
        // size 24 and the scale 1. Without a readable number, `number` stays 0 and the tag is
        // refused. Nested shares don't multiply: each refers to the text's own size.
        const auto read = std::from_chars(value.data(), value.data() + value.size(), number);
        const std::string_view unit(read.ptr, size_t(value.data() + value.size() - read.ptr));
        const bool isShare = unit == "%";
        look.size = isShare ? 0 : number;
        look.scale = isShare ? number / 100 : 1;
        return number > 0 && number <= 1000 && (isShare || unit.empty());
    }
    case Coloring:
        look.color = ReadColor(value);
        return look.color.has_value();
    case Alpha: {
        uint32_t alpha = 0;
        const char* end = value.data() + value.size();
        // Both characters after "#" must be hexadecimal digits, or reading stops before `end`.
        // "#80" gives 128 / 255, about 0.5.
        if (value.size() != 3 || value[0] != '#' ||
            std::from_chars(value.data() + 1, end, alpha, 16).ptr != end) {
            return false;
        }
        look.alpha = float(alpha) / 255;
        return true;
    }
    case Align: {
        const NamedAlign* named = FindNamed(namedAligns, value);
        if (!named) return false;
        look.align = named->align;
        return true;
    }
    }
    return !value.empty(); // a link, whose target is stored by Open
}

} // namespace

void Markup::Parse(std::string_view source, bool tags) {
    text.clear();
    // Open, Close and StartRun use runs.back(), so a run must exist before the first tag.
    runs.assign(1, {});
    links.clear();
    sprites.clear();
    for (auto& looks : opened) looks.clear();

    while (!source.empty()) {
        const size_t start = tags ? source.find('<') : source.npos;
        AddText(source.substr(0, start));
        if (start == source.npos) break;
        // Stops at the next "<", because a tag can't contain one. Each character is therefore read only once,
        // however many "<" have no ">".
        const size_t end = source.find_first_of("<>", start + 1);
        const bool isClosed = end != source.npos && source[end] == '>';
        const bool isTag = isClosed && ReadTag(source.substr(start + 1, end - start - 1));
        if (isTag) {
            source.remove_prefix(end + 1);
        } else {
            // Leaves the "<" or ">" at `end` in the source, since a "<" may begin a real tag. In
            // "a < <b>c", "< " becomes text and <b> still applies.
            const size_t length = std::min(end, source.size()) - start;
            AddText(source.substr(start, length));
            source.remove_prefix(start + length);
        }
    }
}

bool Markup::ReadTag(std::string_view tag) {
    if (tag.starts_with('/')) return Close(tag.substr(1));
    // The whole tag is the value, including "#", so <#57D026> is closed by </color>.
    if (tag.starts_with('#')) return Open("color", tag);
    const size_t split = tag.find_first_of("= ");
    const std::string_view name = tag.substr(0, split);
    const std::string_view rest = split == tag.npos ? "" : Trim(tag.substr(split));
    if (IsSame(name, "br") && rest.empty()) {
        text += u'\n';
        return true;
    }
    if (IsSame(name, "sprite")) {
        // The part before "=" is empty in <sprite=3> and "name" in <sprite name="coin">, so both
        // forms are split the same way.
        const size_t value = rest.find('=');
        const std::string_view key = Trim(rest.substr(0, value));
        const bool isKeyValid = key.empty() || IsSame(key, "name") || IsSame(key, "index");
        if (value == rest.npos || !isKeyValid) return false;
        AddSprite(Unquote(rest.substr(value + 1)));
        return true;
    }
    if (rest.empty()) return Open(name, {});
    const std::string_view value = Unquote(rest.substr(1));
    // Without the check for an empty value, <b=> would reach Open as if it were <b>.
    const bool hasValue = rest.front() == '=' && !value.empty();
    return hasValue && Open(name, value);
}

bool Markup::Open(std::string_view name, std::string_view value) {
    const TagName* tag = FindNamed(tagNames, name);
    if (!tag) return false;
    Run look = runs.back();
    const bool isValid = ReadSetting(tag->kind, value, look);
    if (!isValid) return false;
    if (tag->kind == Link) {
        look.link = int(links.size());
        links.emplace_back(value);
    }
    // Must come before StartRun, which overwrites the last run if no text has been added since it
    // began.
    opened[tag->kind].push_back(runs.back()); // Close restores its setting
    StartRun(look);
    return true;
}

bool Markup::Close(std::string_view name) {
    const TagName* tag = FindNamed(tagNames, name);
    if (!tag) return false;
    std::vector<Run>& looks = opened[tag->kind];
    if (looks.empty()) return true; // ignores a closing tag without an opening one
    // Starts from the current look and takes back one setting only. In "<b>x<i>y</b>z", the "z" is
    // therefore still italic.
    Run look = runs.back();
    CopySetting(tag->kind, looks.back(), look);
    looks.pop_back();
    StartRun(look);
    return true;
}

void Markup::StartRun(Run look) {
    look.first = int(text.size());
    // Tags in a row, as in "<b><i>x", share one run. This keeps the positions strictly ascending,
    // without empty runs, as RunCursor's search expects.
    if (runs.back().first == look.first) {
        runs.back() = look;
    } else {
        runs.push_back(look);
    }
}

void Markup::AddSprite(std::string_view name) {
    Run look = runs.back();
    look.sprite = int(sprites.size());
    sprites.emplace_back(name);
    StartRun(look);
    // The text grows by one unit between the two calls of StartRun, so the second adds a run
    // instead of replacing the sprite's.
    text += SpriteMark;
    look.sprite = -1; // what follows is text again
    StartRun(look);
}

void Markup::AddText(std::string_view utf8) {
    size_t at = text.size();
    Utf16::Append(text, utf8);
    // Replaces other kinds of line breaks with "\n". Each of them is one unit, so no position changes.
    for (; at < text.size(); ++at) {
        char16_t& unit = text[at];
        // The "\r" of "\r\n" stays as it is, because changing it too would make two line breaks
        // out of one.
        const bool isLoneReturn = unit == '\r' && (at + 1 == text.size() || text[at + 1] != '\n');
        if (isLoneReturn || unit == '\v' || unit == 0x2028 || unit == 0x2029) unit = '\n';
    }
}
