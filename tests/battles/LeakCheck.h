#pragma once

#include <string>
#include <vector>

/// Looks after each battle, once the player is home again, whether something of it stays. Throws when there
/// are more objects than after the first, or clearly more memory than after some twenty.
class LeakCheck {
public:
    void Check();

private:
    std::vector<std::string> firstObjects; ///< their paths
    std::vector<double> memory;            ///< after each battle, in MB
};
