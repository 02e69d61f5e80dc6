#pragma once

#include "engine/core/Type.h"

/// Reads comma-separated tables, as rows of text or as records that are described by REFLECT.
namespace Csv {

using Row = std::vector<std::string>;

/// A cell in quotes may contain commas and line breaks; in it, "" and \" stand for a quote, and \n for a line
/// break. Empty lines are left out. So is the last cell of a row if it is empty and has no quotes.
std::vector<Row> Parse(std::string_view text);

/// Fills a list with one record for each row. The first row names the fields. Only the letters and digits of
/// names are compared, so "Part ID" and "part_id" both match partId. An empty cell leaves its field
/// unchanged. If the field is a list, its cell has the items with commas between them. A cell that doesn't
/// fit the field's type is logged, and the field keeps its value unless it is a list.
void Fill(const ListType& type, void* records, const std::vector<Row>& rows);

/// Fills one record from a table with a row for each field: one column has the name, another one the value.
/// The first row is skipped.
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
