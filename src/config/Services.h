#pragma once

#include <string>

/// The addresses and keys of servers, from assets/configs/services.json. By default, they lead to the
/// practice server. The remote config may replace some at run time.
namespace Services {

/// Logs an error and returns an empty text if the file has no such entry.
std::string Get(std::string_view name);

/// The server of most services, such as "http://127.0.0.1:8787". If $CLIENT_SERVER is set, it replaces the
/// one in the file.
const std::string& GetServer();
void SetServer(std::string address);

} // namespace Services
