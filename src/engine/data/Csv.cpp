#include "engine/data/Csv.h"

#include "engine/core/Log.h"
#include "engine/data/NumberText.h"

#include <map>

namespace {

/// Takes rows apart, one character after the other.
class CsvReader {
public:
    std::vector<Csv::Row> Read(std::string_view text) {
        bool isQuoted = false;
        for (std::size_t i = 0; i < text.size(); ++i) {
            const char c = text[i];
            const char following = i + 1 < text.size() ? text[i + 1] : '\0';
            if (isQuoted) {
                if ((c == '\\' || c == '"') && following == '"') {
                    cell += text[++i];
                } else if (c == '\\' && following == 'n') {
                    cell += '\n';
                    ++i;
                } else if (c == '"') {
                    EndCell();
                    isQuoted = false;
                    if (following == ',') ++i;
                } else {
                    cell += c;
                }
            } else if (c == '\r' || c == '\n') {
                EndRow();
            } else if (c == ',') {
                EndCell();
            } else if (c == '"') {
                isQuoted = true;
            } else {
                cell += c;
            }
        }
        EndRow();
        return std::move(rows);
    }

private:
    void EndCell() { row.push_back(std::exchange(cell, {})); }
    void EndRow() {
        if (!cell.empty()) EndCell();
        if (!row.empty()) rows.push_back(std::exchange(row, {}));
    }

    std::string cell;
    Csv::Row row;
    std::vector<Csv::Row> rows;
};

/// What names are matched by: their letters and digits, in lower case.
std::string Core(std::string_view name) {
    std::string core;
    for (const char c : name) {
        if (c >= 'A' && c <= 'Z') {
            core += static_cast<char>(c + 32);
        } else if ((c >= 'a' && c <= 'z') || (c >= '0' && c <= '9')) {
            core += c;
        }
    }
    return core;
}

bool Put(const Type& type, void* value, std::string_view text) {
    if (const ListType* list = type.AsList()) {
        list->Resize(value, 0);
        bool fits = true;
        for (std::size_t count = 1; fits; ++count) {
            const std::size_t comma = text.find(',');
            list->Resize(value, count);
            fits = Put(*list->element, list->At(value, count - 1), text.substr(0, comma));
            if (comma == std::string_view::npos) break;
            text.remove_prefix(comma + 1);
        }
        return fits;
    }
    if (type.kind == Type::Kind::Integer && text.find('.') != std::string_view::npos) {
        const auto number = NumberText::Parse<double>(text);
        return number && type.SetInteger(value, NumberText::Round(*number));
    }
    return type.FromText(value, text);
}

void PutCell(const ClassType::Found<Field>& field, void* record, const std::string& text) {
    if (text.empty()) return;
    void* owner = field.In(record);
    bool fits = false;
    if (!field->IsProperty()) {
        fits = Put(*field->type, field->In(owner), text);
    } else if (field->type->make) {
        const Any value = field->type->make();
        fits = Put(*field->type, const_cast<void*>(value.Data()), text);
        if (fits) field->set(owner, value.Data());
    }
    if (!fits) Log::Warning("Column {}: {} is not {}", field->name, text, field->type->name);
}

} // namespace

std::vector<Csv::Row> Csv::Parse(std::string_view text) {
    return CsvReader().Read(text);
}

void Csv::Fill(const ListType& type, void* records, const std::vector<Row>& rows) {
    type.Resize(records, 0);
    const ClassType* record = type.element->AsClass();
    if (rows.empty() || !record) return;
    std::map<std::string, const ClassType::Found<Field>*> fields;
    for (const auto& field : record->AllFields()) fields.emplace(Core(field->name), &field);
    std::vector<const ClassType::Found<Field>*> columns;
    for (const std::string& name : rows[0]) {
        const auto found = fields.find(Core(name));
        columns.push_back(found == fields.end() ? nullptr : found->second);
    }
    type.Resize(records, rows.size() - 1);
    for (std::size_t i = 1; i < rows.size(); ++i) {
        for (std::size_t column = 0; column < std::min(columns.size(), rows[i].size()); ++column) {
            if (columns[column]) PutCell(*columns[column], type.At(records, i - 1), rows[i][column]);
        }
    }
}

void Csv::FillSheet(const ClassType& type, void* record, const std::vector<Row>& rows, std::size_t nameColumn,
                    std::size_t valueColumn) {
    std::map<std::string, const std::string*> values;
    for (const Row& row : std::span(rows).subspan(std::min<std::size_t>(1, rows.size()))) {
        if (std::max(nameColumn, valueColumn) < row.size())
            values.emplace(Core(row[nameColumn]), &row[valueColumn]);
    }
    for (const auto& field : type.AllFields()) {
        const auto found = values.find(Core(field->name));
        if (found != values.end()) PutCell(field, record, *found->second);
    }
}
