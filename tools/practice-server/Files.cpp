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

struct Range {
    std::uintmax_t first;
    std::uintmax_t end;
};

/// Reads "bytes=3-9", "bytes=3-" and "bytes=-4"; anything else asks for the whole file.
std::optional<Range> ReadRange(std::string_view text, std::uintmax_t size) {
    if (!text.starts_with("bytes=") || text.find(',') != std::string_view::npos) return {};
    text.remove_prefix(6);
    const size_t dash = text.find('-');
    if (dash == std::string_view::npos) return {};
    const auto number = [](std::string_view digits) -> std::optional<std::uintmax_t> {
        std::uintmax_t value = 0;
        const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value);
        if (error != std::errc() || end != digits.data() + digits.size()) return {};
        return value;
    };
    const auto first = number(text.substr(0, dash)), last = number(text.substr(dash + 1));
    if (first) return Range{*first, last && *last < size ? *last + 1 : size};
    if (last) return Range{size - std::min(*last, size), size};
    return {};
}

} // namespace

Answer Files::Send(const fs::path& folder, const std::string& path, const Request& request) {
    std::error_code error;
    const fs::path root = fs::canonical(folder, error);
    const fs::path file = error ? fs::path() : fs::canonical(root / fs::path(path).relative_path(), error);
    const bool whole = path.find('\0') == std::string::npos; // the system reads names only up to a zero
    const bool inside = whole && !error && std::ranges::mismatch(root, file).in1 == root.end();
    if (!inside || !fs::is_regular_file(file, error)) throw GameError(404, 404000, "No such file");

    const std::uintmax_t size = fs::file_size(file);
    const std::string tag =
        fmt::format("\"{:x}-{:x}\"", size, fs::last_write_time(file).time_since_epoch().count());
    Answer answer;
    answer.type = "application/octet-stream";
    answer.headers = {{"ETag", tag}, {"Accept-Ranges", "bytes"}};
    for (const auto& [extension, type] : types) {
        if (file.extension() == extension) answer.type = type;
    }
    if (request.Header("if-none-match") == tag) {
        answer.status = 304;
        return answer;
    }

    Range range{0, size};
    const std::string unchanged = request.Header("if-range");
    const auto wish =
        unchanged.empty() || unchanged == tag ? ReadRange(request.Header("range"), size) : std::nullopt;
    if (wish && wish->first >= wish->end) {
        answer.status = 416;
        answer.headers["Content-Range"] = fmt::format("bytes */{}", size);
        return answer;
    }
    if (wish) {
        range = *wish;
        answer.status = 206;
        answer.headers["Content-Range"] = fmt::format("bytes {}-{}/{}", range.first, range.end - 1, size);
    }
    answer.body.resize(range.end - range.first);
    std::ifstream stream(file, std::ios::binary);
    stream.seekg(static_cast<std::streamoff>(range.first));
    stream.read(answer.body.data(), static_cast<std::streamsize>(answer.body.size()));
    return answer;
}
