#pragma once

#include <map>
#include <string>

/// The rotated pictures that players turn upright to show that they are no machines.
class Puzzles {
public:
    /// A picture as Base64 text. Whoever is asked under this name can answer until he has answered.
    std::string Create(const std::string& name);

    /// The angle by which a picture has to be turned; -1 when nothing was asked.
    int GetSolution(const std::string& name) const;

    bool CheckAnswer(const std::string& name, long angle);
    void Clear() { angles.clear(); }

private:
    std::map<std::string, int> angles;
};
