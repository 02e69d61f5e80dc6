#pragma once

#include <string>

/// The addresses and keys of the servers, from assets/configs/services.json. As delivered they lead to the
/// practice server; the remote configuration may replace some at run time.
namespace Services {

/// Empty, with an error in the log, when the file doesn't name it.
std::string Get(std::string_view name);

/// The server on which the file puts most services, such as "http://127.0.0.1:8787". $CLIENT_SERVER takes the
/// file's place.
const std::string& GetServer();
void SetServer(std::string address);

} // namespace Services
