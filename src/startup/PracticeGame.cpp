/*
 * Runs the practice server as a child process and talks to it over two pipes. The constructor
 * switches the data folder and starts the program, Connect reads the address from its first line
 * of output, and the destructor ends it by closing its input. If a pipe or the start fails,
 * `process` stays 0, and Connect only logs an error.
 */
#include "startup/PracticeGame.h"

#include "config/Services.h"
#include "engine/core/Log.h"
#include "engine/net/Address.h"
#include "engine/platform/DataFolder.h"

#include <cstdlib>
#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <poll.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

/// Reads the first line that a program prints. Empty if there is no output for `milliseconds`.
std::string ReadLine(int file, int milliseconds) {
    std::string line;
    pollfd input{.fd = file, .events = POLLIN, .revents = 0};
    char letter = 0;
    // The time limit applies to each letter, not to the whole line. If the output ends before a
    // line break, the unfinished line is dropped.
    while (poll(&input, 1, milliseconds) > 0 && read(file, &letter, 1) == 1) {
        if (letter == '\n') return line;
        line += letter;
    }
    return {};
}

/// Starts the practice server with these files as its standard input and output. Returns 0 if that fails.
pid_t StartServer(int input, int output) {
    const std::string program =
        std::filesystem::read_symlink("/proc/self/exe").replace_filename("practice-server");
    std::string words[] = {program, "--port", "0", "--until-eof", "--state", DataFolder::File("world")};
    // These point into `words`, which must therefore outlive the spawn call. The list has to end
    // with a null pointer.
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);

    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    // The duplicates stay open in the new program, while the originals close there because of
    // O_CLOEXEC.
    posix_spawn_file_actions_adddup2(&files, input, STDIN_FILENO);
    posix_spawn_file_actions_adddup2(&files, output, STDOUT_FILENO);
    pid_t process = 0;
    const int error = posix_spawn(&process, program.c_str(), &files, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&files);
    if (error == 0) return process;
    Log::Error("Can't start {}: {}", program, std::strerror(error));
    return 0;
}

} // namespace

bool PracticeGame::IsWanted() {
    const auto server = Address::Parse(Services::GetServer());
    return !std::getenv("CLIENT_SERVER") && server && server->IsLoopback();
}

PracticeGame::PracticeGame() {
    // Must precede StartServer, which looks up "world" in the folder that is current by then.
    DataFolder::Use(DataFolder::File("practice"));

    constexpr int readEnd = 0, writeEnd = 1;
    int toServer[2], fromServer[2];
    // Without O_CLOEXEC, the server would inherit the writing end of its own input and never see
    // it close.
    if (pipe2(toServer, O_CLOEXEC) != 0) return;
    if (pipe2(fromServer, O_CLOEXEC) != 0) {
        close(toServer[readEnd]);
        close(toServer[writeEnd]);
        return;
    }
    process = StartServer(toServer[readEnd], fromServer[writeEnd]);
    // The server has its own copies of these two ends.
    close(toServer[readEnd]);
    // If the client kept this end open, ReadLine couldn't notice that the server has died and
    // would wait until its time is up.
    close(fromServer[writeEnd]);
    serverInput = toServer[writeEnd];
    serverOutput = fromServer[readEnd];
}

PracticeGame::~PracticeGame() {
    if (serverInput >= 0) close(serverInput);
    if (serverOutput >= 0) close(serverOutput);
    // Waits only after the input is closed. The other way round, both processes would wait for
    // each other.
    if (process > 0) waitpid(process, nullptr, 0);
}

void PracticeGame::Connect() {
    constexpr std::string_view greeting = "listening on ";
    constexpr int maxMilliseconds = 5000;
    const std::string line = process > 0 ? ReadLine(serverOutput, maxMilliseconds) : "";
    if (line.starts_with(greeting)) {
        Services::SetServer("http://" + line.substr(greeting.size()));
        Log::Info("Playing on the practice server at {}", Services::GetServer());
    } else {
        Log::Error("Can't connect to the practice server: it didn't start in time");
    }
}
