#pragma once

#include <string>

/// How the device is connected. Even if there is a network, servers may be out of reach.
namespace Connectivity {

enum class Network { None, Local, Mobile };

/// May be called every frame, since it asks the system only once a second.
Network Current();

/// Determines the network from the system's tables below the folder `root`. Tests have folders of their own.
/// For the device's tables, `root` is empty.
Network Read(const std::string& root);

} // namespace Connectivity
