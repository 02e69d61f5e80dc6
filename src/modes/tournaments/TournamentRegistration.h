#pragma once

#include "models/modes/TournamentsData.h"
#include "ui/framework/ServerChange.h"

#include <string>

class CommonPromt;

/// Registers the player for a tournament. For a private one, it asks for the password. The prompt stays open
/// with the server's message until the password is right. Screens get the outcome from the store.
class TournamentRegistration : public Object {
public:
    void Register(const Tournament& wanted);

private:
    void AskPassword(const std::string& warning = "");
    void Submit(const std::string& typed);

    Tournament tournament;
    std::string password;
    Ref<CommonPromt> prompt;
    ServerChange change;
};
