#pragma once

#include <string>
#include <utility>
#include <vector>

/// Writes operations like the server, with the numbers of fields and indexes:
///
///     Replace({0, 0, 2}, 3, Number(25)) + Add({0, 2}, Node({{0, Number(281)}, {4, Number(5)}}))
namespace StateWriter {

using Fields = std::vector<std::pair<int, std::string>>;
using Path = std::vector<int>;

std::string Number(int value);
std::string Node(const Fields& fields);
std::string List(const std::vector<std::string>& items);

std::string Whole(const Fields& battle);
std::string Replace(const Path& path, int field, const std::string& value);
std::string Add(const Path& path, const std::string& item);
std::string Remove(const Path& path, int place);

} // namespace StateWriter
