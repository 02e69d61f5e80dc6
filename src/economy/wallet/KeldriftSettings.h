#pragma once

#include <string>

/// How to reach the Zembo hub on this device.
struct KeldriftSettings {
    int zemboHubPort = 0;
    std::string zemboHubSessionID;
};
