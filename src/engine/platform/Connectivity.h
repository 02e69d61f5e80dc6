#pragma once

#include <string>

/// How the device is connected. That a network is there doesn't mean that a server can be reached.
namespace Connectivity {

enum class Network { None, Local, Mobile };

/// Cheap enough to ask every frame: the system is asked once a second.
Network Current();

/// What the system's own tables below a folder say. Tests bring their own tables; the device's lie below "".
Network Read(const std::string& root);

} // namespace Connectivity
