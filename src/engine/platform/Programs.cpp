#include "engine/platform/Programs.h"

#include "engine/core/Log.h"
#include "engine/core/MainThread.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <array>
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <sstream>
#include <thread>

namespace Programs {

namespace {

/// Starts the program and redirects its output to `output`. Returns 0 if that fails.
pid_t Spawn(const std::vector<std::string>& command, int output) {
    std::vector<char*> arguments;
    for (const std::string& argument : command) arguments.push_back(const_cast<char*>(argument.c_str()));
    arguments.push_back(nullptr);

    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_addopen(&files, STDIN_FILENO, "/dev/null", O_RDONLY, 0);
    posix_spawn_file_actions_adddup2(&files, output, STDOUT_FILENO);
    posix_spawn_file_actions_addopen(&files, STDERR_FILENO, "/dev/null", O_WRONLY, 0);
    pid_t process = 0;
    const int error = posix_spawnp(&process, arguments[0], &files, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&files);
    if (error == 0) return process;
    Log::Warning("Can't start {}: {}", command[0], std::strerror(error));
    return 0;
}

std::string ReadAll(int file) {
    std::string text;
    std::array<char, 4096> buffer;
    while (true) {
        const ssize_t count = read(file, buffer.data(), buffer.size());
        if (count < 0 && errno == EINTR) continue;
        if (count <= 0) return text;
        text.append(buffer.data(), static_cast<std::size_t>(count));
    }
}

bool HasSucceeded(pid_t process) {
    int status = 0;
    while (waitpid(process, &status, 0) < 0) {
        if (errno != EINTR) return false;
    }
    return WIFEXITED(status) && WEXITSTATUS(status) == 0;
}

} // namespace

std::string FindFirst(const std::vector<std::string>& names) {
    const char* path = std::getenv("PATH");
    for (const std::string& name : names) {
        std::istringstream folders(path ? path : "/usr/bin:/bin");
        for (std::string folder; std::getline(folders, folder, ':');) {
            if (access((folder + "/" + name).c_str(), X_OK) == 0) return name;
        }
    }
    return {};
}

void Start(std::vector<std::string> command, Callback<bool, std::string> ended) {
    int pipeEnds[2]; // one to read from, one to write to
    pid_t process = 0;
    if (pipe2(pipeEnds, O_CLOEXEC) == 0) {
        process = Spawn(command, pipeEnds[1]);
        close(pipeEnds[1]);
        if (!process) close(pipeEnds[0]);
    }
    if (!process) return MainThread::Post([ended] { ended(false, ""); });

    // A dialog may stay open for minutes, so each program has a thread that waits for it. This thread mustn't
    // copy the callback, whose reference counts belong to the main thread, so the callback is only moved.
    std::thread([process, output = pipeEnds[0], ended = std::move(ended)]() mutable {
        std::string text = ReadAll(output);
        close(output);
        const bool succeeded = HasSucceeded(process);
        MainThread::Post(
            [succeeded, text = std::move(text), ended = std::move(ended)] { ended(succeeded, text); });
    }).detach();
}

} // namespace Programs
