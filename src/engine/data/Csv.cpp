/*
 * Reads CSV text into rows of cells and writes such rows into records through their type
 * descriptions. Fill makes one record per row and finds the fields by the header row, while
 * FillSheet fills a single record from a column of names and a column of values. Both compare
 * normalized names and hand the text to SetField, which logs a warning for a text that doesn't
 * fit, so that the remaining cells are still read.
 */
#include "engine/data/Csv.h"

#include "engine/core/Log.h"
#include "engine/data/Letters.h"
#include "engine/data/NumberText.h"

#include <map>

namespace {

/// Splits a text into rows and cells.
class CsvReader {
public:
    std::vector<Csv::Row> Read(std::string_view text) {
        bool isQuoted = false;
        for (std::size_t i = 0; i < text.size(); ++i) {
            const char c = text[i];
            const char following = i + 1 < text.size() ? text[i + 1] : '\0';
            if (isQuoted) {
                // These pairs must be tested before the closing quote, or the first quote of a
                // doubled one would end the cell. The text "a""b" becomes a"b.
                if ((c == '\\' || c == '"') && following == '"') {
                    cell += '"';
                    ++i;
                } else if (c == '\\' && following == 'n') {
                    cell += '\n';
                    ++i;
                } else if (c == '"') {
                    // Ends the cell even if it is empty, so a quoted empty cell at the end of a
                    // row is kept, unlike an unquoted one.
                    EndCell();
                    isQuoted = false;
                    // The cell has ended, so skip a comma, which would end another one. A line break
                    // wouldn't: EndRow ignores an empty last cell.
                    if (following == ',') ++i;
                } else {
                    cell += c;
                }
            } else if (c == '\r' || c == '\n') {
                EndRow(); // ignores empty rows, such as the one between \r and \n
            } else if (c == ',') {
                EndCell();
            } else if (c == '"') {
                isQuoted = true;
            } else {
                cell += c;
            }
        }
        // Adds the last row if the text doesn't end with a line break, and also a quoted cell that
        // was never closed.
        EndRow();
        return std::move(rows);
    }

private:
    void EndCell() {
        row.push_back(std::move(cell));
        // A moved string may still hold text, so it is cleared before the next cell begins.
        cell.clear();
    }
    void EndRow() {
        // A row that ends with a comma gets no further cell: "a,," gives "a" and one empty cell.
        // Rows can therefore differ in length, and the functions that read them check it.
        if (!cell.empty()) EndCell();
        if (row.empty()) return;
        rows.push_back(std::move(row));
        row.clear();
    }

    std::string cell;
    Csv::Row row;
    std::vector<Csv::Row> rows;
};

/// Returns the letters and digits of a name in lower case, for comparing names.
std::string NormalizeName(std::string_view name) {
    // "Max Health", "max_health" and "maxHealth" all become "maxhealth".
    std::string normalized;
    for (const char c : name) {
        if (c >= 'A' && c <= 'Z') {
            normalized += static_cast<char>(c - 'A' + 'a');
        } else if ((c >= 'a' && c <= 'z') || (c >= '0' && c <= '9')) {
            normalized += c;
        }
    }
    return normalized;
}

/// Returns false if the text doesn't fit the type.
bool SetValue(const Type& type, void* value, std::string_view text) {
    // Grows the list by one element at a time and reads each item in place. If an item doesn't
    // fit, the elements added so far stay in the list.
    if (const ListType* list = type.AsList()) {
        list->Resize(value, 0);
        for (const std::string_view item : Letters::Split(text, ',')) {
            const std::size_t index = list->Count(value);
            list->Resize(value, index + 1);
            if (!SetValue(*list->element, list->At(value, index), item)) return false;
        }
        return true;
    }
    const bool hasPoint = text.find('.') != std::string_view::npos;
    if (type.kind == Type::Kind::Integer && hasPoint) { // such as "3.0"
        const auto number = NumberText::Parse<double>(text);
        return number && type.SetInteger(value, NumberText::Round(*number));
    }
    return type.FromText(value, text);
}

void SetField(const ClassType::Found<Field>& field, void* record, const std::string& text) {
    // An empty cell leaves the field's value as it is and logs nothing.
    if (text.empty()) return;
    void* owner = field.In(record);
    bool fits = false;
    if (!field->IsProperty()) {
        fits = SetValue(*field->type, field->In(owner), text);
    } else if (field->type->make) {
        // A property can't be filled in place, only set.
        const Any value = field->type->make();
        // Fills a separate value first and calls the setter only if the whole text fits, so a
        // misfit leaves the property unchanged. A property whose type has no make function always
        // ends in the warning.
        fits = SetValue(*field->type, const_cast<void*>(value.Data()), text);
        if (fits) field->set(owner, value.Data());
    }
    if (!fits) Log::Warning("Column {}: {} is not {}", field->name, text, field->type->name);
}

} // namespace

std::vector<Csv::Row> Csv::Parse(std::string_view text) {
    return CsvReader().Read(text);
}

void Csv::Fill(const ListType& type, void* records, const std::vector<Row>& rows) {
    // The old records are removed even if there are no rows or the elements aren't classes.
    type.Resize(records, 0);
    const ClassType* record = type.element->AsClass();
    if (rows.empty() || !record) return;
    std::map<std::string, const ClassType::Found<Field>*> fields;
    // If two fields have the same normalized name, the first one is kept. The map and the columns
    // point to the entries of AllFields, so these must stay in place until the rows are read.
    for (const auto& field : record->AllFields()) fields.emplace(NormalizeName(field->name), &field);
    std::vector<const ClassType::Found<Field>*> columns;
    for (const std::string& name : rows[0]) {
        const auto found = fields.find(NormalizeName(name));
        // Null marks a column without a matching field, whose cells are skipped.
        columns.push_back(found == fields.end() ? nullptr : found->second);
    }
    // The header row gets no record, so three rows make two records and row i fills record i - 1.
    type.Resize(records, rows.size() - 1);
    for (std::size_t i = 1; i < rows.size(); ++i) {
        // In a short row the remaining fields keep their initial values. Cells beyond the header
        // are ignored.
        for (std::size_t column = 0; column < std::min(columns.size(), rows[i].size()); ++column) {
            if (columns[column]) SetField(*columns[column], type.At(records, i - 1), rows[i][column]);
        }
    }
}

void Csv::FillSheet(const ClassType& type, void* record, const std::vector<Row>& rows, std::size_t nameColumn,
                    std::size_t valueColumn) {
    std::map<std::string, const std::string*> values;
    // Skips the header row. The minimum keeps subspan within range if there are no rows at all.
    const std::size_t headerRows = std::min<std::size_t>(1, rows.size());
    for (const Row& row : std::span(rows).subspan(headerRows)) {
        // Rows too short to have both cells are skipped. If a name occurs twice, its first row
        // counts.
        if (std::max(nameColumn, valueColumn) < row.size())
            values.emplace(NormalizeName(row[nameColumn]), &row[valueColumn]);
    }
    // Goes through the fields, not the rows, so a row whose name matches no field has no effect.
    for (const auto& field : type.AllFields()) {
        const auto found = values.find(NormalizeName(field->name));
        if (found != values.end()) SetField(field, record, *found->second);
    }
}
