#pragma once

#include <string>

/// A temporary folder for the client's data. It's deleted together with this object.
class TemporaryDataFolder {
public:
    TemporaryDataFolder();
    ~TemporaryDataFolder();
    TemporaryDataFolder(const TemporaryDataFolder&) = delete;

private:
    std::string path;
};

/// Signs in as a player would, from the splash screen to the home scene. Throws if that takes more than a few
/// minutes. The practice server must be running.
void SignIn(const std::string& language);
