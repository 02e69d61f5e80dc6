#pragma once

#include <string>
#include <string_view>
#include <vector>

/// A CSV table for translators' tools, which is read cell by cell and written row by row. The first row has
/// the names of the columns. Missing cells count as empty.
class CSVSheet {
public:
    void LoadContent(std::string_view text);
    /// Returns false if the file can't be written.
    bool Save(const std::string& path) const;

    /// The number of rows, including the first.
    int NumberRow() const { return static_cast<int>(data.size()); }
    void AddRow(std::vector<std::string> values) { data.push_back(std::move(values)); }

    std::string GetValue(int row, int column) const;
    std::string GetValue(int row, std::string_view column) const;
    int GetValueInt(int row, std::string_view column, int otherwise = 0) const;
    float GetValueFloat(int row, std::string_view column, float otherwise = 0) const;

private:
    std::vector<std::vector<std::string>> data;
};
