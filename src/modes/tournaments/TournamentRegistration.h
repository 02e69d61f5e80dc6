#pragma once

#include "models/modes/TournamentsData.h"
#include "ui/framework/ServerChange.h"

#include <string>

class CommonPromt;

/// Brings the player into a tournament. One that is private asks for its password; the question stays, with
/// the server's words, until the password is right. Screens hear of the outcome by the store.
class TournamentRegistration : public Object {
public:
    void Register(const Tournament& wanted);

private:
    void AskPassword(const std::string& warning);
    void Submit(const std::string& typed);

    Tournament tournament;
    std::string password;
    Ref<CommonPromt> prompt;
    ServerChange change;
};
