#pragma once

#include "engine/net/Address.h"

#include <string>
#include <vector>

/// The fields of a web form, for WebRequest::SetForm. They travel url-encoded or, with a file among them, as
/// "multipart/form-data".
class WebForm {
public:
    void Add(std::string name, std::string value);
    void AddFile(std::string name, std::string fileName, std::string bytes,
                 std::string contentType = "application/octet-stream");

    std::string ContentType() const;
    std::string Body() const;

private:
    struct File {
        std::string name;
        std::string fileName;
        std::string bytes;
        std::string contentType;
    };

    Address::Pairs fields;
    std::vector<File> files;
    std::string boundary; ///< What stands between the parts; set with the first file.
};
