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

constexpr std::size_t maxMessageSize = 4096;
constexpr std::chrono::seconds maxWait(5);

/// A socket in a folder. Its address refers to the open folder, since only a short path fits into an address.
class LocalSocket {
public:
    explicit LocalSocket(const std::filesystem::path& path)
        : folder(open(path.parent_path().c_str(), O_PATH | O_DIRECTORY | O_CLOEXEC)) {
        const std::string shortPath = fmt::format("/proc/self/fd/{}/{}", folder, path.filename().string());
        shortPath.copy(address.sun_path, sizeof address.sun_path - 1);
    }
    LocalSocket(const LocalSocket&) = delete;
    ~LocalSocket() { close(folder); }

    /// Returns the listening socket, or -1 if that fails.
    int Listen() const {
        const int listener = socket(AF_UNIX, SOCK_SEQPACKET | SOCK_CLOEXEC | SOCK_NONBLOCK, 0);
        unlink(address.sun_path); // left by an instance that was stopped
        const bool isBound = bind(listener, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0;
        if (isBound && listen(listener, 4) == 0) return listener;
        close(listener);
        return -1;
    }

    /// Returns a connection to the listening instance, or -1 if there is none. Sending and receiving on it
    /// take `maxWait` at most.
    int Connect() const {
        const int connection = socket(AF_UNIX, SOCK_SEQPACKET | SOCK_CLOEXEC, 0);
        const timeval timeout{.tv_sec = maxWait.count(), .tv_usec = 0};
        setsockopt(connection, SOL_SOCKET, SO_SNDTIMEO, &timeout, sizeof timeout);
        setsockopt(connection, SOL_SOCKET, SO_RCVTIMEO, &timeout, sizeof timeout);
        const bool isConnected =
            connect(connection, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0;
        if (isConnected) return connection;
        close(connection);
        return -1;
    }

private:
    int folder;
    sockaddr_un address{.sun_family = AF_UNIX, .sun_path = {}};
};

/// Returns false if nobody will read the message. Returns true if the first instance is too busy to confirm
/// it, since it will read the message later.
bool Send(const LocalSocket& to, const std::string& message) {
    const int connection = to.Connect();
    if (connection < 0) return false;
    // Begins with a blank, since an empty packet would look like the end of the connection.
    const std::string packet = " " + message.substr(0, maxMessageSize - 1);
    char receipt = 0;
    const bool isSent = send(connection, packet.data(), packet.size(), MSG_NOSIGNAL) > 0;
    const ssize_t answerSize = isSent ? recv(connection, &receipt, 1, 0) : 0;
    const bool isBusy = answerSize < 0 && errno == EAGAIN; // no receipt within `maxWait`
    close(connection);
    return answerSize > 0 || isBusy;
}

void ReceiveMessages(const LocalSocket& from, Callback<const std::string&> onMessage) {
    const auto listener = std::make_shared<int>(from.Listen());
    // Nobody reads messages while the program quits. Close the socket, so that other instances notice that,
    // even if they have connected already.
    Frame::onQuitting.Add([listener] {
        close(*listener);
        *listener = -1;
    });
    Frame::Add(Frame::Step::End, [listener, onMessage = std::move(onMessage)] {
        const int connection = accept4(*listener, nullptr, nullptr, SOCK_CLOEXEC);
        if (connection < 0) return;
        const timeval timeout{.tv_sec = 0, .tv_usec = 100'000};
        setsockopt(connection, SOL_SOCKET, SO_RCVTIMEO, &timeout, sizeof timeout);
        char packet[maxMessageSize];
        const ssize_t size = recv(connection, packet, sizeof packet, 0);
        if (size > 0) send(connection, packet, 1, MSG_NOSIGNAL); // confirms the message
        close(connection);
        if (size > 0) onMessage(std::string(packet + 1, packet + size)); // without the blank that Send adds
    });
}

/// Takes the lock unless another instance has it. Also returns true if files can't be locked at all.
bool TryLock(int file) {
    const bool isTaken = file >= 0 && flock(file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
    return !isTaken;
}

} // namespace

bool Claim(const std::string& path, const std::string& message, Callback<const std::string&> onMessage) {
    Files::MakeFolder(std::filesystem::path(path).parent_path());
    // Held until the program ends. The system releases it even after a crash.
    const int lock = open((path + ".lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    const LocalSocket socket(path + ".socket");
    // Try again for a while, since the first instance may be about to open its socket, or to save and exit.
    const auto end = std::chrono::steady_clock::now() + maxWait;
    while (!TryLock(lock)) {
        const bool isRead = Send(socket, message);
        if (isRead || std::chrono::steady_clock::now() > end) {
            close(lock);
            return !isRead; // if the first instance doesn't react, this one starts, too
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    }
    ReceiveMessages(socket, std::move(onMessage));
    return true;
}

} // namespace FirstInstance
