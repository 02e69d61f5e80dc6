#pragma once

#include <string>
#include <string_view>
#include <vector>

/// A table whose single cells can be read and written, for the tools of those who write the texts. Its first
/// row names the columns. A cell that isn't there is empty.
class CSVSheet {
public:
    void LoadContent(std::string_view text);
    /// False when the file can't be written.
    bool Save(const std::string& path) const;

    /// With the first one.
    int NumberRow() const { return static_cast<int>(data.size()); }
    void AddRow(std::vector<std::string> values) { data.push_back(std::move(values)); }

    std::string GetValue(int row, int column) const;
    std::string GetValue(int row, std::string_view column) const;
    int GetValueInt(int row, std::string_view column, int otherwise = 0) const;
    float GetValueFloat(int row, std::string_view column, float otherwise = 0) const;

private:
    std::vector<std::vector<std::string>> data;
};
