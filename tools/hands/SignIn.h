#pragma once

#include <string>

/// A place for what the game writes, which ends with this object.
class PassingFolder {
public:
    PassingFolder();
    ~PassingFolder();
    PassingFolder(const PassingFolder&) = delete;

private:
    std::string path;
};

/// Goes the player's way from the first scene to his home; throws when it leads nowhere. The practice server
/// is there already.
void SignIn(const std::string& language);
