/*
 * Reads and writes the tables of the translators' tools. LoadContent replaces all rows with parsed
 * text, the getters look cells up by row and by column number or name, and Save turns the rows
 * back into text. Lookups by name end in the lookup by number, which does the bounds checks for
 * all of them.
 */
#include "localization/tools/CSVSheet.h"

#include "engine/data/Csv.h"
#include "engine/platform/Files.h"

#include <algorithm>
#include <charconv>

// Accepts a cell only if the whole of it is a number. "12" gives 12, but "12a", " 12", an empty
// cell or a value too large for N gives `otherwise`.
template <class N>
static N ReadNumber(const std::string& text, N otherwise) {
    N number = otherwise;
    const char* end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, number);
    return error == std::errc() && stop == end ? number : otherwise;
}

// Doubles quotes inside the cell, so a"b becomes "a""b".
static std::string Quote(std::string_view cell) {
    std::string quoted = "\"";
    for (const char c : cell) quoted += c == '"' ? "\"\"" : std::string(1, c);
    return quoted + '"';
}

void CSVSheet::LoadContent(std::string_view text) {
    data = Csv::Parse(text);
}

bool CSVSheet::Save(const std::string& path) const {
    std::string text;
    for (const auto& row : data) {
        for (std::size_t i = 0; i < row.size(); ++i) {
            if (i > 0) text += ',';
            // Empty cells stay unquoted: a, nothing and b become "a",,"b".
            if (!row[i].empty()) text += Quote(row[i]);
        }
        text += '\n';
    }
    return Files::Write(path, text);
}

std::string CSVSheet::GetValue(int row, int column) const {
    if (row < 0 || row >= NumberRow() || column < 0) return "";
    const auto& cells = data[static_cast<std::size_t>(row)];
    // Rows may be shorter than the first one.
    return column < std::ssize(cells) ? cells[static_cast<std::size_t>(column)] : "";
}

std::string CSVSheet::GetValue(int row, std::string_view column) const {
    if (data.empty()) return "";
    // If two columns share a name, the first is used.
    const auto found = std::ranges::find(data[0], column);
    return found == data[0].end() ? "" : GetValue(row, static_cast<int>(found - data[0].begin()));
}

int CSVSheet::GetValueInt(int row, std::string_view column, int otherwise) const {
    return ReadNumber(GetValue(row, column), otherwise);
}
float CSVSheet::GetValueFloat(int row, std::string_view column, float otherwise) const {
    return ReadNumber(GetValue(row, column), otherwise);
}
