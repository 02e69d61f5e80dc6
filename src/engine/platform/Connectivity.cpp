#include "engine/platform/Connectivity.h"

#include "engine/core/Clock.h"
#include "engine/platform/Files.h"

#include <iterator>
#include <sstream>
#include <vector>

namespace Connectivity {

namespace {

/// The interfaces that lead to the rest of the world, the one in use first.
std::vector<std::string> WaysOut(const std::string& root) {
    std::vector<std::string> result;
    const auto walk = [&](const char* table, auto interfaceOf) {
        std::istringstream lines(Files::Read(root + table).value_or(""));
        for (std::string line; std::getline(lines, line);) {
            std::istringstream columns(line);
            const std::vector<std::string> cells((std::istream_iterator<std::string>(columns)), {});
            if (std::string name = interfaceOf(cells); !name.empty() && name != "lo") result.push_back(name);
        }
    };
    using Cells = std::vector<std::string>;
    walk("/proc/net/route", [](const Cells& cells) {
        return cells.size() > 7 && cells[1] == "00000000" && cells[7] == "00000000" ? cells[0] : "";
    });
    walk("/proc/net/ipv6_route",
         [](const Cells& cells) { return cells.size() > 9 && cells[1] == "00" ? cells[9] : ""; });
    return result;
}

} // namespace

Network Read(const std::string& root) {
    for (const std::string& name : WaysOut(root)) {
        const std::string folder = root + "/sys/class/net/" + name;
        if (Files::Read(folder + "/operstate").value_or("").starts_with("down")) continue;
        const bool isMobile =
            Files::Read(folder + "/uevent").value_or("").find("DEVTYPE=wwan") != std::string::npos;
        return isMobile ? Network::Mobile : Network::Local;
    }
    return Network::None;
}

Network Current() {
    static Network network = Network::None;
    static double nextLook = 0;
    if (const double now = Clock::RealTime(); now >= nextLook) {
        network = Read("");
        nextLook = now + 1;
    }
    return network;
}

} // namespace Connectivity
