/*
 * Collects text fields and files, and renders them as a request body with a matching content type.
 * Whether a file was added decides the format in both ContentType and Body, so the two only agree
 * if no first file is added between the calls. All parts of a form share one random boundary.
 */
#include "engine/net/WebForm.h"

#include <fmt/format.h>

#include <random>

namespace {

/// Puts a text in quotes, and escapes what could end the quotes or the line.
std::string Quoted(std::string_view text) {
    std::string quoted = "\"";
    for (const char c : text) {
        if (c == '"' || c == '\r' || c == '\n') {
            // A quote becomes %22, a carriage return %0D and a line feed %0A.
            quoted += fmt::format("%{:02X}", static_cast<int>(c));
        } else {
            quoted += c;
        }
    }
    return quoted + '"';
}

std::string NewBoundary() {
    std::random_device random;
    return fmt::format("{:08x}{:08x}{:08x}{:08x}", random(), random(), random(), random());
}

} // namespace

void WebForm::Add(std::string name, std::string value) {
    fields.emplace_back(std::move(name), std::move(value));
}

void WebForm::AddFile(std::string name, std::string fileName, std::string bytes, std::string contentType) {
    // Later files keep the boundary, so a content type read after the first file stays right.
    if (files.empty()) boundary = NewBoundary();
    files.push_back({std::move(name), std::move(fileName), std::move(bytes), std::move(contentType)});
}

std::string WebForm::ContentType() const {
    return files.empty() ? "application/x-www-form-urlencoded" : "multipart/form-data; boundary=" + boundary;
}

std::string WebForm::Body() const {
    if (files.empty()) return Address::Query(fields);
    std::string body;
    const auto addPart = [&](std::string_view name, std::string_view moreHeaders, std::string_view content) {
        // moreHeaders continues the Content-Disposition line, so it has to be empty or start with
        // "; ".
        body += fmt::format("--{}\r\nContent-Disposition: form-data; name={}{}\r\n\r\n", boundary,
                            Quoted(name), moreHeaders);
        body.append(content).append("\r\n");
    };
    for (const auto& [name, value] : fields) addPart(name, "", value);
    for (const File& file : files) {
        const std::string fileHeaders =
            fmt::format("; filename={}\r\nContent-Type: {}", Quoted(file.fileName), file.contentType);
        addPart(file.name, fileHeaders, file.bytes);
    }
    return body + "--" + boundary + "--\r\n";
}
