#pragma once

#include "engine/core/Type.h"

/// Comma-separated tables, as plain rows or as described records (see Reflect.h).
namespace Csv {

using Row = std::vector<std::string>;

/// A cell in quotes may hold commas and line breaks; "" or \" in it is a quote and \n a line break. Empty
/// lines and empty cells at the end of a line are left out.
std::vector<Row> Parse(std::string_view text);

/// Fills a list of records, one for each row below the first, whose cells name the fields. Names match by
/// their letters and digits alone: "Part ID" and "part_id" are partId. An empty cell leaves its field as it
/// is, and so does one that doesn't fit, with a warning in the log. Fields that are lists take texts with
/// commas.
void Fill(const ListType& type, void* records, const std::vector<Row>& rows);

/// Fills one record from a table whose rows below the first are its fields: one column names the field,
/// another has the value.
void FillSheet(const ClassType& type, void* record, const std::vector<Row>& rows, std::size_t nameColumn,
               std::size_t valueColumn);

template <class T>
std::vector<T> Read(std::string_view text) {
    std::vector<T> records;
    Fill(*TypeOf<std::vector<T>>().AsList(), &records, Parse(text));
    return records;
}

template <class T>
T ReadSheet(std::string_view text, std::size_t nameColumn, std::size_t valueColumn) {
    T record;
    FillSheet(*TypeOf<T>().AsClass(), &record, Parse(text), nameColumn, valueColumn);
    return record;
}

} // namespace Csv
