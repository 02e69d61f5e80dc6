#pragma once

#include <string>
#include <vector>

/// Looks for leaks after each battle, once the player is home. Throws if there are more objects than after
/// the first battle, or clearly more memory than after about the first twenty.
class LeakCheck {
public:
    void Check();

private:
    std::vector<std::string> firstObjects; ///< The paths of all objects after the first battle
    std::vector<double> memory;            ///< In MB, after each battle
};
