/*
 * Appends JSON text piece by piece, and places commas and line breaks by the nesting depth and by
 * what was written last, which `next` records. Separate runs before each key, scalar and opening
 * bracket, so no method needs to know what follows. Each Begin needs its End, and each value in an
 * object needs a key first.
 */
#include "engine/data/JsonWriter.h"

#include "engine/data/NumberText.h"

#include <cmath>

void JsonWriter::OnScalar(const Scalar& scalar) {
    Separate();
    std::visit(
        [this]<class T>(T value) {
            if constexpr (std::same_as<T, std::string_view>) {
                WriteString(value);
            } else if constexpr (std::same_as<T, std::nullptr_t>) {
                text += "null";
            } else if constexpr (std::same_as<T, bool>) {
                text += value ? "true" : "false";
            } else if constexpr (std::same_as<T, double>) {
                // JSON has no form for infinity and NaN.
                text += std::isfinite(value) ? NumberText::Plain(value) : "null";
            } else {
                text += std::to_string(value);
            }
        },
        scalar);
}

void JsonWriter::OnKey(std::string_view key) {
    Separate();
    WriteString(key);
    text += isIndented ? ": " : ":";
    next = Place::AfterKey;
}

void JsonWriter::Begin(char bracket) {
    Separate();
    text += bracket;
    ++depth;
    next = Place::FirstInBrackets;
}

void JsonWriter::End(char bracket) {
    // The depth falls first, so that the closing bracket is indented like the line that opened it.
    // Empty brackets stay together.
    --depth;
    if (next != Place::FirstInBrackets) BreakLine();
    text += bracket;
    next = Place::AfterItem;
}

void JsonWriter::Separate() {
    if (next == Place::AfterItem) text += ',';
    // A value stays on the line of its key, and the outermost value starts without a line break.
    if (next != Place::AfterKey && depth > 0) BreakLine();
    next = Place::AfterItem;
}

void JsonWriter::BreakLine() {
    if (isIndented) text.append("\n").append(static_cast<std::size_t>(depth) * 2, ' ');
}

void JsonWriter::WriteString(std::string_view value) {
    constexpr std::string_view Special = "\"\\\b\f\n\r\t";
    constexpr std::string_view Letters = "\"\\bfnrt"; // written after a backslash for those in Special
    constexpr std::string_view Digits = "0123456789abcdef";
    text += '"';
    std::size_t written = 0;
    for (std::size_t i = 0; i < value.size(); ++i) {
        const auto c = static_cast<unsigned char>(value[i]);
        const bool isPlain = c >= ' ' && c != '"' && c != '\\';
        if (isPlain) continue;
        // Plain characters are copied in runs, from `written` up to the one that needs escaping.
        text.append(value, written, i - written);
        written = i + 1;
        const std::size_t found = Special.find(value[i]);
        if (found != std::string_view::npos) {
            text.append({'\\', Letters[found]});
        } else {
            // The remaining control characters are below 32, so two digits are enough: 31 gives 1
            // and f.
            text.append("\\u00").append({Digits[c / 16], Digits[c % 16]});
        }
    }
    text.append(value, written);
    text += '"';
}
