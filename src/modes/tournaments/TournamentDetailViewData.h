#pragma once

#include "engine/data/NumberText.h"
#include "models/modes/TournamentPlayersData.h"

/// What ViewNames::TournamentDetail is opened with. Links bring the id as a text.
struct TournamentDetailViewData {
    int id = 0;
    /// Its players, by whoever has them already.
    TournamentPlayersData::Players data = {};

    static TournamentDetailViewData FromLink(const std::vector<std::string>& texts) {
        return {.id = texts.empty() ? 0 : NumberText::Parse<int>(texts[0]).value_or(0)};
    }
};
