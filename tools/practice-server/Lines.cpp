/*
 * Searches the open lines by path, sharing ownership so that Remove can't disturb a caller's loop.
 */
#include "Lines.h"

#include <algorithm>

std::vector<std::shared_ptr<Line>> Lines::Find(std::string_view path) const {
    std::vector<std::shared_ptr<Line>> found;
    // An empty `path` matches every line.
    std::ranges::copy_if(lines, std::back_inserter(found),
                         [&](const auto& line) { return line->path.find(path) != std::string::npos; });
    return found;
}
