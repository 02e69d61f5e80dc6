#pragma once

#include <map>
#include <string>

/// Captchas: rotated pictures that players have to turn upright.
class Puzzles {
public:
    /// Creates a puzzle under this name and returns its picture in Base64. It can be answered once.
    std::string Create(const std::string& name);

    /// Returns the angle by which the picture has to be turned; -1 if there is no such puzzle.
    int GetSolution(const std::string& name) const;

    bool CheckAnswer(const std::string& name, long angle);
    void Clear() { angles.clear(); }

private:
    std::map<std::string, int> angles;
};
