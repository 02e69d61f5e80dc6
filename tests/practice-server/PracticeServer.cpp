#include "PracticeServer.h"

#include <boost/asio/ip/tcp.hpp>
#include <boost/json.hpp>
#include <gtest/gtest.h>

#include <cstdio>
#include <fcntl.h>
#include <iterator>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

PracticeServer::PracticeServer(std::vector<std::string> options) {
    options.insert(options.begin(), {PRACTICE_SERVER, "--port", "0", "--until-eof"});
    std::vector<char*> arguments;
    for (std::string& option : options) arguments.push_back(option.data());
    arguments.push_back(nullptr);

    int in[2], out[2];
    if (pipe2(in, O_CLOEXEC) || pipe2(out, O_CLOEXEC))
        throw std::runtime_error("can't create a pipe to the practice server");
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, in[0], STDIN_FILENO);
    posix_spawn_file_actions_adddup2(&actions, out[1], STDOUT_FILENO);
    const int error = posix_spawn(&process, PRACTICE_SERVER, &actions, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    close(in[0]);
    close(out[1]);
    input = in[1];

    FILE* output = fdopen(out[0], "r");
    const bool listens = !error && std::fscanf(output, "listening on 127.0.0.1:%d", &port) == 1;
    std::fclose(output);
    if (!listens) {
        close(input);
        throw std::runtime_error("the practice server didn't start");
    }
}

PracticeServer::~PracticeServer() {
    close(input);
    int status = 0;
    waitpid(process, &status, 0);
    EXPECT_EQ(status, 0) << "the practice server must exit without errors";
}

PracticeServer::Answer PracticeServer::Ask(const std::string& path, const std::string& body,
                                           const std::string& headers) const {
    return Send(body.empty() ? "GET" : "POST", path, body, headers);
}

PracticeServer::Answer PracticeServer::Send(const std::string& method, const std::string& path,
                                            const std::string& body, const std::string& headers) const {
    boost::asio::ip::tcp::iostream stream;
    stream.expires_after(std::chrono::seconds(timeoutSeconds));
    stream.connect("127.0.0.1", std::to_string(port));
    stream << method << ' ' << path
           << " HTTP/1.1\r\nHost: 127.0.0.1\r\nConnection: close\r\nContent-Length: " << body.size() << "\r\n"
           << headers << "\r\n"
           << body << std::flush;

    Answer answer;
    std::string line;
    stream >> line >> answer.status;
    std::getline(stream, line);
    while (std::getline(stream, line) && line != "\r") {
        const size_t colon = line.find(": ");
        answer.headers[line.substr(0, colon)] = line.substr(colon + 2, line.size() - colon - 3);
    }
    answer.body.assign(std::istreambuf_iterator<char>(stream), {});
    return answer;
}

void PracticeServer::Command(const std::string& name, const std::string& json) const {
    const Answer answer = Ask("/practice/" + name, json);
    EXPECT_EQ(answer.status, 200) << name << ": " << answer.body;
}

std::string PracticeServer::SignIn() const {
    namespace json = boost::json;
    const auto ask = [&](const std::string& path, const json::value& body, const std::string& headers = {}) {
        return json::parse(Ask(path, json::serialize(body), headers).body).as_object();
    };
    const json::object puzzle = ask("/captcha-srv/check", {{"context", "login"}});
    const json::object solved =
        ask("/captcha-srv/submit", {{"id", puzzle.at("id")}, {"result", puzzle.at("solution")}});
    const std::string captcha(solved.at("token").as_string());
    const char* password =
        "ada750e3f8464e9e1fd6a882b1a3b46cad39a1876c3fb7b85abe47a887c977fb"; // the hash of "practice"
    const json::object account =
        ask("/v2/public/auth/login", {{"email", "player@practice.test"}, {"password", password}},
            "x-captcha: " + captcha + "\r\n");
    const json::object game =
        ask("/v1/authentication/login-by-zembo-token", {{"zemboToken", account.at("accessToken")}});
    return std::string(game.at("gameToken").as_string());
}
