#pragma once

#include "engine/net/Address.h"

#include <string>
#include <vector>

/// The fields of a web form, for WebRequest::SetForm. They are sent as "multipart/form-data" if there is a
/// file among them, and URL-encoded otherwise.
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
    std::string boundary; ///< Separates the parts; set with the first file.
};
