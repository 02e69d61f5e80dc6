#include "engine/platform/Connectivity.h"

#include "engine/core/Clock.h"
#include "engine/platform/Files.h"

#include <iterator>
#include <sstream>
#include <vector>

namespace Connectivity {

namespace {

using Row = std::vector<std::string>;

std::vector<Row> ReadTable(const std::string& path) {
    std::vector<Row> rows;
    std::istringstream lines(Files::Read(path).value_or(""));
    for (std::string line; std::getline(lines, line);) {
        std::istringstream cells(line);
        rows.emplace_back(std::istream_iterator<std::string>(cells), std::istream_iterator<std::string>());
    }
    return rows;
}

/// Returns the network interfaces with a default route, which leads out of the local network. The one in
/// use comes first.
std::vector<std::string> FindDefaultInterfaces(const std::string& root) {
    std::vector<std::string> names;
    for (const Row& row : ReadTable(root + "/proc/net/route")) {
        // Column 1 is the destination and column 7 its mask. Both are zero in a default route.
        const bool isDefault = row.size() > 7 && row[1] == "00000000" && row[7] == "00000000";
        if (isDefault) names.push_back(row[0]);
    }
    for (const Row& row : ReadTable(root + "/proc/net/ipv6_route")) {
        // Column 1 is the length of the destination's prefix: 0 matches every address.
        const bool isDefault = row.size() > 9 && row[1] == "00";
        if (isDefault) names.push_back(row[9]);
    }
    std::erase(names, "lo");
    return names;
}

} // namespace

Network Read(const std::string& root) {
    for (const std::string& name : FindDefaultInterfaces(root)) {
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
    static double nextReadTime = 0;
    const double now = Clock::RealTime();
    if (now >= nextReadTime) {
        network = Read("");
        nextReadTime = now + 1;
    }
    return network;
}

} // namespace Connectivity
