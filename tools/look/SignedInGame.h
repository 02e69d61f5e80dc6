#pragma once

#include "startup/PracticeGame.h"

#include <string>

/// A practice game with its player signed in, so that screens have data. It begins anew each time and leaves
/// nothing behind.
class SignedInGame {
public:
    /// To be made before the first scene.
    SignedInGame();

    /// Goes the player's way in; throws when it leads nowhere.
    void SignIn(const std::string& language);

private:
    struct Folder {
        Folder();
        ~Folder();
        std::string path;
    };

    Folder folder; // outlives the server, which writes to it
    PracticeGame game;
};
