#pragma once

#include <string>

class PracticeServer;

/// What the battle's server has, against what the client mirrors and the player sees.
namespace Comparison {

/// Tells the differences, or nothing. They count only when they last: news may be on its way, and numbers run
/// to where they belong. Of a battle that is over only the fighters are looked at, and nothing after a
/// surrender, which leaves the field as it was.
std::string FindDifferences(const PracticeServer& server, bool isOver);

} // namespace Comparison
