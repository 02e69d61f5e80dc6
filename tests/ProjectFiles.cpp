#include "ProjectFiles.h"

#include <stdlib.h>
#include <unistd.h>

#include <filesystem>

namespace fs = std::filesystem;

namespace {

/// Gives each test program a temporary data folder. So tests can't change the player's own data, or that of
/// other tests that are running.
class OwnData {
public:
    OwnData() { setenv("CLIENT_DATA", mkdtemp(folder.data()), 1); }
    ~OwnData() {
        std::error_code ignored;
        if (getpid() == owner) fs::remove_all(folder, ignored); // a forked child process mustn't delete it
    }

private:
    const pid_t owner = getpid();
    std::string folder = fs::temp_directory_path() / "test-data-XXXXXX";
};

const OwnData ownData;

} // namespace

std::string ProjectFile(const std::string& path) {
    return PROJECT_FOLDER "/" + path;
}

std::string BuildFile(const std::string& path) {
    return BUILD_FOLDER "/" + path;
}
