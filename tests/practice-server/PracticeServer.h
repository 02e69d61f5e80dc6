#pragma once

#include <map>
#include <string>
#include <vector>

/// A practice server for one test, on a free port. It stops when this object is destroyed.
class PracticeServer {
public:
    explicit PracticeServer(std::vector<std::string> options = {});
    ~PracticeServer();
    PracticeServer(const PracticeServer&) = delete;

    int Port() const { return port; }
    std::string Address() const { return "http://127.0.0.1:" + std::to_string(port); }

    struct Answer {
        int status = 0; // 0 if there was no response
        std::map<std::string, std::string> headers;
        std::string body;
    };

    /// Sends a request, by POST if it has a body, and waits for the response.
    Answer Ask(const std::string& path, const std::string& body = {}, const std::string& headers = {}) const;
    Answer Send(const std::string& method, const std::string& path, const std::string& body,
                const std::string& headers) const;

    /// Sends a command: Command("faults", R"({"path": "/season", "do": "close"})"). The README of the server
    /// lists the commands.
    void Command(const std::string& name, const std::string& json) const;

    /// Signs in the practice player by e-mail, and returns the game token.
    std::string SignIn() const;

    /// A response that isn't complete after this time is lost.
    int timeoutSeconds = 20;

private:
    int process = 0;
    int input = -1; // the server ends when this is closed
    int port = 0;
};
