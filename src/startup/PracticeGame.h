#pragma once

#include <sys/types.h>

/// Makes the game playable without real servers: runs the practice server, a program next to the client, on a
/// free port and connects the client to it. The server exits when the client does, even after a crash.
class PracticeGame {
public:
    /// Whether no real server is configured: $CLIENT_SERVER isn't set, and services.json has an address on
    /// this device, as it does by default.
    static bool IsWanted();

    /// Starts the server without waiting for it. From then on, the client and the server keep their files in
    /// a separate folder.
    PracticeGame();
    ~PracticeGame();
    PracticeGame(const PracticeGame&) = delete;

    /// Waits for the server and makes the client use it. Call this before the first scene.
    void Connect();

private:
    pid_t process = 0;
    // These are the client's ends of the pipes to the server.
    int serverInput = -1;  ///< the server exits when this is closed
    int serverOutput = -1; ///< the server prints its address here
};
