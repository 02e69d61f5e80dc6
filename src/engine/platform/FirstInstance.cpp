#include "engine/platform/FirstInstance.h"

#include "engine/core/Frame.h"
#include "engine/platform/Files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <cstring>
#include <filesystem>
#include <memory>
#include <thread>
#include <utility>

namespace FirstInstance {

namespace {

constexpr std::size_t longestMessage = 4096;
constexpr std::chrono::seconds patience(5);

bool MakeAddress(const std::string& path, sockaddr_un& address) {
    address = {.sun_family = AF_UNIX, .sun_path = {}};
    if (path.size() >= sizeof address.sun_path) return false;
    std::memcpy(address.sun_path, path.data(), path.size());
    return true;
}

bool Send(const sockaddr_un& address, const std::string& message) {
    const int line = socket(AF_UNIX, SOCK_SEQPACKET | SOCK_CLOEXEC, 0);
    const timeval longest{.tv_sec = patience.count(), .tv_usec = 0};
    setsockopt(line, SOL_SOCKET, SO_SNDTIMEO, &longest, sizeof longest);
    // An empty one would read as an end.
    const std::string letter = " " + message.substr(0, longestMessage - 1);
    const bool isSent = connect(line, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0 &&
                        send(line, letter.data(), letter.size(), MSG_NOSIGNAL) > 0;
    close(line);
    return isSent;
}

void Listen(const sockaddr_un& address, Callback<const std::string&> onMessage) {
    const auto door =
        std::make_shared<int>(socket(AF_UNIX, SOCK_SEQPACKET | SOCK_CLOEXEC | SOCK_NONBLOCK, 0));
    unlink(address.sun_path); // left by one that was stopped
    if (bind(*door, reinterpret_cast<const sockaddr*>(&address), sizeof address) != 0 ||
        listen(*door, 4) != 0) {
        close(*door);
        return;
    }
    // Nobody would hear who comes now.
    Frame::onQuitting.Add([door] { close(std::exchange(*door, -1)); });
    Frame::Add(Frame::Step::End, [door, onMessage = std::move(onMessage)] {
        const int line = accept4(*door, nullptr, nullptr, SOCK_CLOEXEC);
        if (line < 0) return;
        const timeval shortly{.tv_sec = 0, .tv_usec = 100'000};
        setsockopt(line, SOL_SOCKET, SO_RCVTIMEO, &shortly, sizeof shortly);
        char letter[longestMessage];
        const ssize_t size = recv(line, letter, sizeof letter, 0);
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
    sockaddr_un address;
    if (!MakeAddress(place + ".socket", address)) return true;
    // The first may be about to open its door, or to end and save.
    const auto end = std::chrono::steady_clock::now() + patience;
    while (isTaken()) {
        const bool isSent = Send(address, message);
        if (isSent || std::chrono::steady_clock::now() > end) {
            close(lock);
            return !isSent;
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    }
    Listen(address, std::move(onMessage));
    return true;
}

} // namespace FirstInstance
