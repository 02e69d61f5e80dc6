#pragma once

#include <string>
#include <string_view>

/// Writes a configuration file of a content pack: named records, one behind the other, compressed with gzip.
class Pack {
public:
    void Add(std::string_view name, std::string_view data); // plain ASCII names
    std::string Finish() const;

    /// By which the client tells one version of a file from the next.
    static std::string Checksum(std::string_view file);

private:
    std::string records;
};
