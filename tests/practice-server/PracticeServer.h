#pragma once

#include <map>
#include <string>
#include <vector>

/// A practice server of a test's own, on a free port. It ends with this object.
class PracticeServer {
public:
    explicit PracticeServer(std::vector<std::string> options = {});
    ~PracticeServer();
    PracticeServer(const PracticeServer&) = delete;

    int Port() const { return port; }
    std::string Address() const { return "http://127.0.0.1:" + std::to_string(port); }

    struct Answer {
        int status = 0; // 0 when there was none
        std::map<std::string, std::string> headers;
        std::string body;
    };

    /// Sends one request, POST when it has a body, and waits for the answer.
    Answer Ask(const std::string& path, const std::string& body = {}, const std::string& headers = {}) const;
    Answer Send(const std::string& method, const std::string& path, const std::string& body,
                const std::string& headers) const;

    /// The commands are described with the server: Command("faults", R"({"path": "/season", "do":
    /// "close"})").
    void Command(const std::string& name, const std::string& json) const;

    /// Signs the practice player in by e-mail; the result is the game token.
    std::string SignIn() const;

    /// What comes later than after so many seconds counts as no answer, or is missing at its end.
    int timeoutSeconds = 20;

private:
    int process = 0;
    int input = -1; // the server ends when this is closed
    int port = 0;
};
