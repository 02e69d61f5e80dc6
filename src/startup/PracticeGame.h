#pragma once

#include <sys/types.h>

/// Lets anybody play without servers: runs the practice server, which lies beside the client, on a free port
/// and leads the client there. The server ends with the client, however that ends.
class PracticeGame {
public:
    /// Whether no real servers are configured: services.json names one on this device, as delivered, and
    /// $CLIENT_SERVER names none.
    static bool IsWanted();

    /// Only starts it, since the client has other things to do meanwhile. What it keeps, and what the client
    /// keeps from now on, lies in a folder of its own.
    PracticeGame();
    ~PracticeGame();
    PracticeGame(const PracticeGame&) = delete;

    /// Waits for the server and makes it the client's. To be called before the first scene.
    void Connect();

private:
    pid_t process = 0;
    int input = -1;  ///< the server ends when this is closed
    int output = -1; ///< on which it tells its address
};
