#include "Faults.h"

#include <algorithm>

std::optional<Fault> Faults::Take(const std::string& path) {
    if (path.starts_with("/practice/")) return {};
    const auto found = std::ranges::find_if(
        faults, [&](const Fault& fault) { return path.find(fault.path) != std::string::npos; });
    if (found == faults.end()) return {};
    const Fault fault = *found;
    if (--found->times < 1) faults.erase(found);
    return fault;
}

void Faults::Clear() {
    Release();
    faults.clear();
}

void Faults::Release() {
    std::erase_if(faults, [](const Fault& fault) { return fault.kind == Fault::Hold; });
    ++releases;
}
