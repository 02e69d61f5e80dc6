#pragma once

#include <string>

/// Where the Zembo hub listens on this device.
struct KeldriftSettings {
    int zemboHubPort = 0;
    std::string zemboHubSessionID;
};
