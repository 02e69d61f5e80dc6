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

/// What a program says in its first line; nothing when it doesn't within so many milliseconds.
std::string ReadLine(int file, int milliseconds) {
    std::string line;
    pollfd waiting{file, POLLIN, 0};
    for (char letter = 0; poll(&waiting, 1, milliseconds) > 0 && read(file, &letter, 1) == 1;) {
        if (letter == '\n') return line;
        line += letter;
    }
    return {};
}

} // namespace

bool PracticeGame::IsWanted() {
    const auto server = Address::Parse(Services::GetServer());
    return !std::getenv("CLIENT_SERVER") && server && server->IsLoopback();
}

PracticeGame::PracticeGame() {
    DataFolder::Use(DataFolder::File("practice"));

    const std::string program =
        std::filesystem::read_symlink("/proc/self/exe").replace_filename("practice-server");
    std::string words[] = {program, "--port", "0", "--until-eof", "--state", DataFolder::File("world")};
    std::vector<char*> command;
    for (std::string& word : words) command.push_back(word.data());
    command.push_back(nullptr);

    int in[2], out[2];
    if (pipe2(in, O_CLOEXEC) != 0) return;
    if (pipe2(out, O_CLOEXEC) != 0) {
        close(in[0]);
        close(in[1]);
        return;
    }
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_adddup2(&files, in[0], STDIN_FILENO);
    posix_spawn_file_actions_adddup2(&files, out[1], STDOUT_FILENO);
    const int error = posix_spawn(&process, program.c_str(), &files, nullptr, command.data(), environ);
    posix_spawn_file_actions_destroy(&files);
    if (error != 0) {
        process = 0;
        Log::Error("Can't start {}: {}", program, std::strerror(error));
    }
    close(in[0]);
    close(out[1]);
    input = in[1];
    output = out[0];
}

PracticeGame::~PracticeGame() {
    if (input >= 0) close(input);
    if (output >= 0) close(output);
    if (process > 0) waitpid(process, nullptr, 0);
}

void PracticeGame::Connect() {
    constexpr std::string_view greeting = "listening on ";
    const std::string line = process > 0 ? ReadLine(output, 5000) : "";
    if (line.starts_with(greeting)) {
        Services::SetServer("http://" + line.substr(greeting.size()));
        Log::Info("A practice game, on {}", Services::GetServer());
    } else {
        Log::Error("There is no practice server to play on");
    }
}
