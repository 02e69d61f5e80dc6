#pragma once

#include "engine/data/NumberText.h"
#include "models/modes/TournamentPlayersData.h"

/// The data for ViewNames::TournamentDetail. In links, the id is a text.
struct TournamentDetailViewData {
    int id = 0;
    /// The players, if the caller has them already.
    TournamentPlayersData::Players data = {};

    static TournamentDetailViewData FromLink(const std::vector<std::string>& texts) {
        return {.id = texts.empty() ? 0 : NumberText::Parse<int>(texts[0]).value_or(0)};
    }
};
