#pragma once

#include <string>

class PracticeServer;

/// Compares the server's battle with the client's state and with the screen.
namespace Comparison {

/// Returns the differences, or an empty text. Ignore those that don't last: a message may be on its way, or a
/// number may still be counting. After the battle, only fighters are compared; after a surrender, nothing.
std::string FindDifferences(const PracticeServer& server, bool isOver);

} // namespace Comparison
