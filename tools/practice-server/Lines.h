#pragma once

#include "Http.h"

/// The lines that are open just now.
class Lines {
public:
    void Add(std::shared_ptr<Line> line) { lines.push_back(std::move(line)); }
    void Remove(const std::shared_ptr<Line>& line) { std::erase(lines, line); }

    /// Those whose path contains this text. Lines may end while the result is walked.
    std::vector<std::shared_ptr<Line>> Find(std::string_view path) const;

private:
    std::vector<std::shared_ptr<Line>> lines;
};
