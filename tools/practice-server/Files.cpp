/*
 * Answers a request for a file with its whole content, a range of its bytes, or headers alone. The
 * path is resolved first and refused unless it ends at a regular file inside the folder. Size and
 * modification time then form a tag, which decides whether the client's copy is still current and
 * whether a range may be served from it.
 */
#include "Files.h"

#include <fmt/core.h>

#include <algorithm>
#include <charconv>
#include <fstream>
#include <optional>

namespace fs = std::filesystem;

namespace {

constexpr std::pair<std::string_view, std::string_view> types[] = {{".json", "application/json"},
                                                                   {".csv", "text/csv; charset=utf-8"},
                                                                   {".txt", "text/plain; charset=utf-8"},
                                                                   {".html", "text/html; charset=utf-8"},
                                                                   {".png", "image/png"},
                                                                   {".jpg", "image/jpeg"},
                                                                   {".ogg", "audio/ogg"}};

// A half-open range: `end` is one past the last byte, so `end - first` is the length, and `first
// >= end` means there is nothing to send.
struct Range {
    std::uintmax_t first;
    std::uintmax_t end;
};

/// Parses "bytes=3-9", "bytes=3-" and "bytes=-4". Anything else stands for the whole file.
std::optional<Range> ReadRange(std::string_view text, std::uintmax_t size) {
    constexpr std::string_view unit = "bytes=";
    const bool hasSeveralRanges = text.find(',') != std::string_view::npos;
    if (!text.starts_with(unit) || hasSeveralRanges) return {};
    text.remove_prefix(unit.size());
    const size_t dash = text.find('-');
    if (dash == std::string_view::npos) return {};
    const auto readNumber = [](std::string_view digits) -> std::optional<std::uintmax_t> {
        std::uintmax_t value = 0;
        const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value);
        // Parsing stops at the first character that isn't a digit, so the check of `end` refuses
        // "3x". Empty text is an error as well, which is how "3-" comes to have no last number.
        if (error != std::errc() || end != digits.data() + digits.size()) return {};
        return value;
    };
    const auto first = readNumber(text.substr(0, dash));
    const auto last = readNumber(text.substr(dash + 1));
    // For 10 bytes, "3-9", "3-" and "3-99" all give {3, 10}. "12-" gives {12, 10}, which Send
    // answers with 416.
    if (first) return Range{.first = *first, .end = last && *last < size ? *last + 1 : size};
    // The minimum keeps the unsigned subtraction from wrapping: "-20" of 10 bytes gives {0, 10}.
    if (last) return Range{.first = size - std::min(*last, size), .end = size}; // "-5" means the last 5 bytes
    return {};
}

/// Returns the regular file at this path. Throws if there is none inside the folder.
fs::path FindFile(const fs::path& folder, const std::string& path) {
    std::error_code error;
    const fs::path root = fs::canonical(folder, error);
    // Resolves ".." and symbolic links, so that the comparison below sees the real location.
    // Without relative_path, a path with a leading slash would replace the root instead of
    // extending it.
    const fs::path file = error ? fs::path() : fs::canonical(root / fs::path(path).relative_path(), error);
    const bool isWhole = path.find('\0') == std::string::npos; // the system ignores all after a zero byte
    // Compares whole path components, not characters, so "/data2/x" doesn't count as inside
    // "/data".
    const bool startsWithRoot = std::ranges::mismatch(root, file).in1 == root.end();
    const bool isInside = isWhole && !error && startsWithRoot;
    if (!isInside || !fs::is_regular_file(file, error)) throw GameError(404, 404000, "No such file");
    return file;
}

std::string_view FindType(const fs::path& file) {
    for (const auto& [extension, type] : types) {
        if (file.extension() == extension) return type;
    }
    return "application/octet-stream";
}

} // namespace

Response Files::Send(const fs::path& folder, const std::string& path, const Request& request) {
    const fs::path file = FindFile(folder, path);
    const std::uintmax_t size = fs::file_size(file);
    const std::string tag =
        fmt::format("\"{:x}-{:x}\"", size, fs::last_write_time(file).time_since_epoch().count());
    Response response;
    response.type = FindType(file);
    response.headers = {{"ETag", tag}, {"Accept-Ranges", "bytes"}};
    // Comes before the range, so a client with a current copy gets 304 even if it asks for a part.
    if (request.Header("if-none-match") == tag) {
        response.status = 304;
        return response;
    }

    const std::string knownTag = request.Header("if-range");
    // A client that continues a download names the tag of its first part. If the file has changed
    // since, it gets the whole file, as parts of two versions wouldn't fit together.
    const bool isUnchanged = knownTag.empty() || knownTag == tag;
    const auto wanted = isUnchanged ? ReadRange(request.Header("range"), size) : std::nullopt;
    if (wanted && wanted->first >= wanted->end) {
        response.status = 416;
        response.headers["Content-Range"] = fmt::format("bytes */{}", size);
        return response;
    }
    const Range range = wanted.value_or(Range{.first = 0, .end = size});
    if (wanted) {
        response.status = 206;
        // The header names the last byte itself, hence the - 1: {3, 10} of 10 bytes becomes "bytes
        // 3-9/10". Empty ranges have left above, so this can't wrap.
        response.headers["Content-Range"] = fmt::format("bytes {}-{}/{}", range.first, range.end - 1, size);
    }
    response.body.resize(range.end - range.first);
    std::ifstream stream(file, std::ios::binary);
    stream.seekg(static_cast<std::streamoff>(range.first));
    stream.read(response.body.data(), static_cast<std::streamsize>(response.body.size()));
    return response;
}
