#include "engine/platform/Files.h"

#include "engine/core/Log.h"
#include "engine/platform/Worker.h"

#include <fcntl.h>
#include <fnmatch.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <map>
#include <memory>
#include <mutex>
#include <sstream>

namespace fs = std::filesystem;

namespace Files {

namespace {

constexpr std::string_view unfinishedEnding = ".new~";

/// Closes itself.
struct Descriptor {
    explicit Descriptor(int number)
        : number(number) {}
    Descriptor(const Descriptor&) = delete;
    ~Descriptor() {
        if (number >= 0) close(number);
    }
    operator int() const { return number; }

    int number;
};

bool MakeFolder(const fs::path& folder) {
    std::error_code ignored;
    if (folder.empty() || fs::is_directory(folder, ignored)) return true;
    return MakeFolder(folder.parent_path()) && (mkdir(folder.c_str(), 0700) == 0 || errno == EEXIST);
}

bool WriteAll(int file, std::string_view content) {
    while (!content.empty()) {
        const ssize_t written = write(file, content.data(), content.size());
        if (written < 0 && errno == EINTR) continue;
        if (written < 0) return false;
        content.remove_prefix(static_cast<std::size_t>(written));
    }
    return true;
}

/// Writes the new content beside the old one and puts it in its place. Holding the folder keeps two writers,
/// in two clients perhaps, from mixing what they write.
bool Replace(const fs::path& path, std::string_view content) {
    const fs::path folder = path.has_parent_path() ? path.parent_path() : ".";
    const fs::path unfinished = path.string().append(unfinishedEnding);
    if (!MakeFolder(folder)) return false;
    const Descriptor place(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC));
    if (place < 0 || flock(place, LOCK_EX) != 0) return false;

    unlink(unfinished.c_str()); // left by a writer that was stopped
    const Descriptor file(open(unfinished.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600));
    if (file >= 0 && WriteAll(file, content) && fsync(file) == 0 &&
        rename(unfinished.c_str(), path.c_str()) == 0) {
        fsync(place);
        return true;
    }
    const int reason = errno;
    unlink(unfinished.c_str());
    errno = reason;
    return false;
}

bool ReplaceOrLog(const std::string& path, std::string_view content) {
    if (Replace(path, content)) return true;
    Log::Warning("Can't write {}: {}", path, std::strerror(errno));
    return false;
}

/// What WriteSoon has taken on. Of several contents for one file only the newest is written.
class Writer {
public:
    using Content = std::shared_ptr<const std::string>;

    void Add(const std::string& path, std::string content) {
        const std::lock_guard lock(mutex);
        Content& place = waiting[path];
        if (!place) worker.Do([this, path] { WriteNewest(path); });
        place = std::make_shared<const std::string>(std::move(content));
    }

    /// The content that isn't on disk yet, if there is one.
    Content Find(const std::string& path) {
        const std::lock_guard lock(mutex);
        const auto found = waiting.find(path);
        return found == waiting.end() ? nullptr : found->second;
    }

    void Finish() { worker.Finish(); }

private:
    void WriteNewest(const std::string& path) {
        const Content content = Find(path);
        ReplaceOrLog(path, *content);
        const std::lock_guard lock(mutex);
        if (waiting[path] == content) {
            waiting.erase(path);
        } else {
            worker.Do([this, path] { WriteNewest(path); });
        }
    }

    std::mutex mutex;
    std::map<std::string, Content> waiting;
    Worker worker;
};

Writer& GetWriter() {
    static Writer writer; // its end writes what is left
    return writer;
}

} // namespace

std::optional<std::string> Read(const std::string& path) {
    if (const auto content = GetWriter().Find(path)) return *content;
    if (!Exists(path)) return {};
    std::ifstream file(path, std::ios::binary);
    if (!file) return {};
    std::ostringstream content;
    if (file.peek() != std::ifstream::traits_type::eof()) content << file.rdbuf();
    if (file.bad() || !content) return {};
    return std::move(content).str();
}

bool Exists(const std::string& path) {
    std::error_code ignored;
    return GetWriter().Find(path) || fs::is_regular_file(path, ignored);
}

bool Write(const std::string& path, std::string_view content) {
    GetWriter().Finish();
    return ReplaceOrLog(path, content);
}

void WriteSoon(const std::string& path, std::string content) {
    GetWriter().Add(path, std::move(content));
}

bool Delete(const std::string& path) {
    GetWriter().Finish();
    return unlink(path.c_str()) == 0 || errno == ENOENT || errno == ENOTDIR;
}

std::vector<std::string> List(const std::string& folder, const std::string& pattern) {
    GetWriter().Finish();
    std::vector<std::string> names;
    std::error_code ignored;
    for (fs::directory_iterator file(folder, ignored), end; file != end; file.increment(ignored)) {
        std::string name = file->path().filename().string();
        if (file->is_regular_file(ignored) && !name.ends_with(unfinishedEnding) &&
            fnmatch(pattern.c_str(), name.c_str(), 0) == 0) {
            names.push_back(std::move(name));
        }
    }
    std::ranges::sort(names);
    return names;
}

} // namespace Files
