#pragma once

#include <string>
#include <string_view>

/// Writes a configuration file of a content pack: a sequence of named records, compressed with gzip.
class Pack {
public:
    void Add(std::string_view name, std::string_view data); // `name` must be ASCII
    std::string Finish() const;

    /// Returns the checksum by which clients recognize a new version of a file.
    static std::string Checksum(std::string_view file);

private:
    std::string records;
};
