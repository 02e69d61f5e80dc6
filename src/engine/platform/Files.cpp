#include "engine/platform/Files.h"

#include "engine/core/Log.h"
#include "engine/platform/Worker.h"

#include <fcntl.h>
#include <fnmatch.h>
#include <signal.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <sstream>
#include <utility>

namespace fs = std::filesystem;

namespace Files {

namespace {

constexpr std::string_view unfinishedEnding = ".new~";

/// A file descriptor that is closed by its destructor.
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

bool WriteAll(int file, std::string_view content) {
    while (!content.empty()) {
        const ssize_t written = write(file, content.data(), content.size());
        if (written < 0 && errno == EINTR) continue;
        if (written < 0) return false;
        content.remove_prefix(static_cast<std::size_t>(written));
    }
    return true;
}

/// Returns the path to which the new content is written before it replaces the old one. The process id is a
/// part of it, so that two programs never write to the same file.
std::string UnfinishedPath(const std::string& path) {
    return path + "." + std::to_string(getpid()) + std::string(unfinishedEnding);
}

/// Deletes unfinished copies of the file, left by programs that were stopped while writing.
void DeleteUnfinishedCopies(const std::string& path) {
    const std::string beginning = fs::path(path).filename().string() + ".";
    std::error_code ignored;
    for (const auto& file : fs::directory_iterator(fs::path(path).parent_path(), ignored)) {
        const std::string name = file.path().filename().string();
        if (!name.starts_with(beginning) || !name.ends_with(unfinishedEnding)) continue;
        // The name contains the id of the process that wrote it. Signal 0 only checks if that still runs.
        const pid_t writer = std::atoi(name.c_str() + beginning.size());
        const bool isGone = writer > 0 && kill(writer, 0) != 0 && errno == ESRCH;
        // This process isn't writing the file now. A copy with its id comes from an earlier process with the
        // same id, or from a failed attempt.
        const bool isOurs = writer == getpid();
        if (isGone || isOurs) unlink(file.path().c_str());
    }
}

/// Writes the new content to a second file, which then replaces the old one.
bool Replace(const fs::path& path, std::string_view content) {
    const fs::path folder = path.has_parent_path() ? path.parent_path() : ".";
    const std::string unfinished = UnfinishedPath(path);
    if (!MakeFolder(folder)) return false;

    DeleteUnfinishedCopies(path);
    const Descriptor file(open(unfinished.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600));
    const bool isReplaced = file >= 0 && WriteAll(file, content) && fsync(file) == 0 &&
                            rename(unfinished.c_str(), path.c_str()) == 0;
    if (!isReplaced) {
        const int reason = errno;
        unlink(unfinished.c_str());
        errno = reason;
        return false;
    }
    // Without this, a power cut could undo the renaming.
    const Descriptor openFolder(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC));
    if (openFolder >= 0) fsync(openFolder);
    return true;
}

bool ReplaceOrLog(const std::string& path, std::string_view content) {
    if (Replace(path, content)) return true;
    Log::Warning("Can't write {}: {}", path, std::strerror(errno));
    return false;
}

/// Writes the files of WriteAsync. If a file gets several contents in a row, only the newest is written.
class Writer {
public:
    using Content = std::shared_ptr<const std::string>;

    ~Writer() {
        const std::lock_guard lock(mutex);
        RetryFailed();
    }

    void Add(const std::string& path, std::string content) {
        const std::lock_guard lock(mutex);
        RetryFailed();
        Content& newest = waiting[path];
        if (!newest) worker.Do([this, path] { WriteNewest(path); });
        newest = std::make_shared<const std::string>(std::move(content));
    }

    /// Returns the content that isn't on disk yet; null if there is none.
    Content Find(const std::string& path) {
        const std::lock_guard lock(mutex);
        const auto found = waiting.find(path);
        return found == waiting.end() ? nullptr : found->second;
    }

    void Finish() { worker.Finish(); }

    void Forget(const std::string& path) {
        const std::lock_guard lock(mutex);
        waiting.erase(path);
        failed.erase(path);
    }

private:
    void WriteNewest(const std::string& path) {
        const Content content = Find(path);
        if (!content) return;
        const bool isWritten = ReplaceOrLog(path, *content);
        const std::lock_guard lock(mutex);
        if (waiting[path] != content) { // it has changed meanwhile
            worker.Do([this, path] { WriteNewest(path); });
        } else if (isWritten) {
            waiting.erase(path);
        } else {
            failed.insert(path);
        }
    }

    /// Tries again to write the files that couldn't be written, since there may be room on the disk by now.
    void RetryFailed() {
        for (const std::string& path : failed) worker.Do([this, path] { WriteNewest(path); });
        failed.clear();
    }

    std::mutex mutex;
    std::map<std::string, Content> waiting;
    std::set<std::string> failed; ///< Those in `waiting` that couldn't be written.
    Worker worker;
};

Writer& GetWriter() {
    static Writer writer; // its destructor writes what is left
    return writer;
}

} // namespace

std::optional<std::string> Read(const std::string& path) {
    if (const auto content = GetWriter().Find(path)) return *content;
    if (!Exists(path)) return {};
    std::ifstream file(path, std::ios::binary);
    if (!file) return {};
    std::ostringstream content;
    // Copying nothing counts as a failure, so an empty file isn't copied.
    if (file.peek() != std::ifstream::traits_type::eof()) content << file.rdbuf();
    if (file.bad() || !content) return {};
    return std::move(content).str();
}

bool Exists(const std::string& path) {
    std::error_code ignored;
    return GetWriter().Find(path) || fs::is_regular_file(path, ignored);
}

bool MakeFolder(const std::string& folder) {
    std::error_code ignored;
    if (folder.empty() || fs::is_directory(folder, ignored)) return true;
    return MakeFolder(fs::path(folder).parent_path()) &&
           (mkdir(folder.c_str(), 0700) == 0 || errno == EEXIST);
}

bool Write(const std::string& path, std::string_view content) {
    GetWriter().Finish();
    GetWriter().Forget(path);
    return ReplaceOrLog(path, content);
}

void WriteAsync(const std::string& path, std::string content) {
    GetWriter().Add(path, std::move(content));
}

bool Delete(const std::string& path) {
    GetWriter().Finish();
    GetWriter().Forget(path);
    DeleteUnfinishedCopies(path);
    return unlink(path.c_str()) == 0 || errno == ENOENT || errno == ENOTDIR;
}

std::vector<std::string> List(const std::string& folder, const std::string& pattern) {
    GetWriter().Finish(); // files that are being written belong to the list, too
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
