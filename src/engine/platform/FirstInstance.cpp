#include "engine/platform/FirstInstance.h"

#include "engine/core/Frame.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>

namespace FirstInstance {

namespace {

constexpr std::size_t longestMessage = 4096;

bool MakeAddress(const std::string& path, sockaddr_un& address) {
    address = {.sun_family = AF_UNIX, .sun_path = {}};
    if (path.size() >= sizeof address.sun_path) return false;
    std::memcpy(address.sun_path, path.data(), path.size());
    return true;
}

bool Send(const sockaddr_un& address, const std::string& message) {
    const int line = socket(AF_UNIX, SOCK_SEQPACKET | SOCK_CLOEXEC, 0);
    // An empty one would read as an end.
    const std::string letter = " " + message.substr(0, longestMessage - 1);
    const bool isSent = connect(line, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0 &&
                        send(line, letter.data(), letter.size(), MSG_NOSIGNAL) > 0;
    close(line);
    return isSent;
}

void Listen(const sockaddr_un& address, Callback<const std::string&> onMessage) {
    const int door = socket(AF_UNIX, SOCK_SEQPACKET | SOCK_CLOEXEC | SOCK_NONBLOCK, 0);
    unlink(address.sun_path); // left by one that was stopped
    if (bind(door, reinterpret_cast<const sockaddr*>(&address), sizeof address) != 0 ||
        listen(door, 4) != 0) {
        close(door);
        return;
    }
    Frame::Add(Frame::Step::End, [door, onMessage = std::move(onMessage)] {
        const int line = accept4(door, nullptr, nullptr, SOCK_CLOEXEC);
        if (line < 0) return;
        const timeval patience{.tv_sec = 0, .tv_usec = 100'000};
        setsockopt(line, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
        char letter[longestMessage];
        const ssize_t size = recv(line, letter, sizeof letter, 0);
        close(line);
        if (size > 0) onMessage(std::string(letter + 1, letter + size));
    });
}

} // namespace

bool Claim(const std::string& place, const std::string& message, Callback<const std::string&> onMessage) {
    // Held until the program ends. The system lets go of it whatever happens.
    const int lock = open((place + ".lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    const bool isTaken = lock >= 0 && flock(lock, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
    sockaddr_un address;
    if (!MakeAddress(place + ".socket", address)) return true;
    if (isTaken) {
        close(lock);
        return !Send(address, message);
    }
    Listen(address, std::move(onMessage));
    return true;
}

} // namespace FirstInstance
