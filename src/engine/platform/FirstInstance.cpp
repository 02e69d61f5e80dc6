#include "engine/platform/FirstInstance.h"

#include "engine/core/Frame.h"
#include "engine/platform/Files.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <sys/file.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <filesystem>
#include <memory>
#include <thread>
#include <utility>

namespace FirstInstance {

namespace {

constexpr std::size_t longestMessage = 4096;
constexpr std::chrono::seconds patience(5);

/// A socket in a folder. The way to it leads over the open folder, since an address has room for a short path
/// only.
class Door {
public:
    explicit Door(const std::filesystem::path& path)
        : folder(open(path.parent_path().c_str(), O_PATH | O_DIRECTORY | O_CLOEXEC)) {
        const std::string shortPath = fmt::format("/proc/self/fd/{}/{}", folder, path.filename().string());
        shortPath.copy(address.sun_path, sizeof address.sun_path - 1);
    }
    Door(const Door&) = delete;
    ~Door() { close(folder); }

    /// The listening end, or -1.
    int Open() const {
        const int door = socket(AF_UNIX, SOCK_SEQPACKET | SOCK_CLOEXEC | SOCK_NONBLOCK, 0);
        unlink(address.sun_path); // left by one that was stopped
        if (bind(door, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0 &&
            listen(door, 4) == 0)
            return door;
        close(door);
        return -1;
    }

    /// A line to the one who listens, on which nothing takes longer than our patience, or -1.
    int Enter() const {
        const int line = socket(AF_UNIX, SOCK_SEQPACKET | SOCK_CLOEXEC, 0);
        const timeval longest{.tv_sec = patience.count(), .tv_usec = 0};
        setsockopt(line, SOL_SOCKET, SO_SNDTIMEO, &longest, sizeof longest);
        setsockopt(line, SOL_SOCKET, SO_RCVTIMEO, &longest, sizeof longest);
        if (connect(line, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0) return line;
        close(line);
        return -1;
    }

private:
    int folder;
    sockaddr_un address{.sun_family = AF_UNIX, .sun_path = {}};
};

/// False when nobody will read it. One who is busy still will.
bool Send(const Door& door, const std::string& message) {
    const int line = door.Enter();
    if (line < 0) return false;
    // An empty one would read as an end.
    const std::string letter = " " + message.substr(0, longestMessage - 1);
    char receipt = 0;
    const bool isSent = send(line, letter.data(), letter.size(), MSG_NOSIGNAL) > 0;
    const ssize_t answer = isSent ? recv(line, &receipt, 1, 0) : 0;
    const bool isBusy = answer < 0 && errno == EAGAIN;
    close(line);
    return answer > 0 || isBusy;
}

void Listen(const Door& at, Callback<const std::string&> onMessage) {
    const auto door = std::make_shared<int>(at.Open());
    // Nobody would hear who comes now. Those who have knocked already are told so by their lines' end.
    Frame::onQuitting.Add([door] { close(std::exchange(*door, -1)); });
    Frame::Add(Frame::Step::End, [door, onMessage = std::move(onMessage)] {
        const int line = accept4(*door, nullptr, nullptr, SOCK_CLOEXEC);
        if (line < 0) return;
        const timeval shortly{.tv_sec = 0, .tv_usec = 100'000};
        setsockopt(line, SOL_SOCKET, SO_RCVTIMEO, &shortly, sizeof shortly);
        char letter[longestMessage];
        const ssize_t size = recv(line, letter, sizeof letter, 0);
        if (size > 0) send(line, letter, 1, MSG_NOSIGNAL); // as a receipt
        close(line);
        if (size > 0) onMessage(std::string(letter + 1, letter + size));
    });
}

} // namespace

bool Claim(const std::string& place, const std::string& message, Callback<const std::string&> onMessage) {
    Files::MakeFolder(std::filesystem::path(place).parent_path());
    // Held until the program ends. The system lets go of it whatever happens.
    const int lock = open((place + ".lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    const auto isTaken = [lock] {
        return lock >= 0 && flock(lock, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
    };
    const Door door(place + ".socket");
    // The first may be about to open its door, or to end and save.
    const auto end = std::chrono::steady_clock::now() + patience;
    while (isTaken()) {
        const bool isRead = Send(door, message);
        if (isRead || std::chrono::steady_clock::now() > end) {
            close(lock);
            return !isRead;
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    }
    Listen(door, std::move(onMessage));
    return true;
}

} // namespace FirstInstance
