/*
 * Adapts the engine's label to settings with other names and numbering. The reflected properties
 * read and write the label's TextStyle, where one alignment value is split into a column and a
 * row. Once fields are set, the three sizes are brought into a consistent range. The two static
 * helpers only turn one string into another and touch no label.
 */
#include "ui/widgets/texts/Text.h"

#include "engine/core/Layout.h"
#include "engine/core/Reflect.h"
#include "engine/data/Regex.h"
#include "engine/text/Utf16.h"

#include <algorithm>

#define SETTING_AS(name, setting) PROPERTY(name, Get<&TextStyle::setting>, Set<&TextStyle::setting>).Open()

REFLECT(Text, Label) {
    SETTING_AS(fontSize, size);
    SETTING_AS(supportRichText, markup);
    SETTING_AS(resizeTextForBestFit, bestFit);
    SETTING_AS(resizeTextMinSize, minSize);
    SETTING_AS(resizeTextMaxSize, maxSize);
    PROPERTY(alignment, GetAlignment, SetAlignment).Open();
}
static const LayoutTag tag("text", "Text");

Text::Text() {
    style.overflow = TextOverflow::Truncate;
}

// Alignment lists its values row by row. TextAlign numbers the columns, and TextVerticalAlign the rows.
Alignment Text::GetAlignment() const {
    // A TextAlign above 2 has no column of its own and counts as the last one, so it can't spill
    // into the next row. Row 1 and column 2 give 5, which SetAlignment splits again into 5 % 3 = 2
    // and 5 / 3 = 1.
    const int column = std::min(static_cast<int>(style.align), 2);
    return static_cast<Alignment>(static_cast<int>(style.vertical) * 3 + column);
}

void Text::SetAlignment(Alignment value) {
    Set<&TextStyle::align>(static_cast<TextAlign>(static_cast<int>(value) % 3));
    Set<&TextStyle::vertical>(static_cast<TextVerticalAlign>(static_cast<int>(value) / 3));
}

void Text::SetDrawn(bool value) {
    if (isDrawn == value) return;
    isDrawn = value;
    MarkChanged();
}

void Text::OnFieldsSet() {
    constexpr float largest = 300;
    // The size has to come first, as it is the upper bound of minSize and the lower bound of
    // maxSize.
    Set<&TextStyle::size>(std::clamp(style.size, 0.f, largest));
    Set<&TextStyle::minSize>(std::clamp(style.minSize, 0.f, style.size));
    Set<&TextStyle::maxSize>(std::clamp(style.maxSize, style.size, largest));
}

void Text::Paint(Painter& painter) {
    if (isDrawn) Label::Paint(painter);
}

std::string Text::RemoveHtmlTags(std::string_view text) {
    static const Regex tags("<.*?>");
    return tags.Replace(text, [](const Regex::Match&) { return std::string(); });
}

std::string Text::UnderlineText(std::string_view text) {
    constexpr char16_t combiningLowLine = 0x332; // underlines the character before it
    const std::u16string units = Utf16::From(text);
    std::vector<std::uint8_t> starts;
    Utf16::FindClusters(units, starts);
    std::u16string underlined;
    for (std::size_t i = 0; i < units.size(); ++i) {
        underlined += units[i];
        // The mark follows the last unit of a cluster, so it never splits a surrogate pair. The
        // end is checked first, which keeps starts[i + 1] in range.
        const bool endsCluster = i + 1 == units.size() || starts[i + 1];
        if (endsCluster) underlined += combiningLowLine;
    }
    return Utf16::ToUtf8(underlined);
}
