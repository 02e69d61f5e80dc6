#pragma once

#include <string>

/// How the device is connected. Even if there is a network, servers may be out of reach.
namespace Connectivity {

enum class Network { None, Local, Mobile };

/// May be called every frame, since it asks the system only once a second.
Network Current();

/// Determines the network from the system's tables below the folder `root`. Tests bring their own tables;
/// those of the device are below "".
Network Read(const std::string& root);

} // namespace Connectivity
