/*
 * Converts the creatures of a coliseum session between the server's form and the client's ordinary
 * teams, and tells what the next session costs. ToV1 builds a team that can be shown or
 * rearranged, and FromV1 brings back only the positions. The genes of a creature come from one
 * helper, so its base and final forms start from the same ones.
 */
#include "models/modes/ColiseumData.h"

#include "engine/core/Reflect.h"
#include "models/creatures/GenesData.h"
#include "models/creatures/GenesEncoder.h"
#include "models/creatures/TeamData.h"
#include "models/economy/CurrencyAmount.h"

#include <algorithm>

REFLECT(ColiseumFighter) {
    FIELDS(fighterId, position, baseGenes512, currentParts);
}
REFLECT(ColiseumTeam) {
    FIELDS(name, fighters);
}
REFLECT(ColiseumData::TicketInfo) {
    FIELDS(userTodayNumber, nextSessionCost, currency);
}
REFLECT(ColiseumData::ColiseumRandomPart) {
    FIELDS(partType, options);
}
REFLECT(ColiseumData) {
    FIELDS(createdAt, validUntil, win, lose, maxWin, maxLose, renewable, winStreak, mode, sessionStatus, team,
           ticketInfo, randomFighter, randomParts, collectibleTags, version);
}

// Any other text counts as a running session, even a status that ColiseumStatus doesn't name.
bool ColiseumStatus::HasSession(std::string_view status) {
    constexpr std::string_view withoutSession[] = {"", empty, expired, finished_success, finished_fail};
    return std::ranges::find(withoutSession, status) == std::end(withoutSession);
}

// Genes that the client already knows take precedence over those in the session's data.
static std::string GenesOf(const ColiseumFighter& fighter, const GenesData& genes) {
    const std::string known = genes.GetVexoGenes(fighter.fighterId);
    return known.empty() ? fighter.baseGenes512 : known;
}

VexoData ColiseumFighter::BaseVexoData(const GenesData& genes) const {
    return VexoData::FromGenes(GenesOf(*this, genes), fighterId);
}

// Puts `currentParts` onto the same genes that BaseVexoData uses.
std::string ColiseumFighter::FinalGenes512(const GenesData& genes) const {
    return GenesEncoder::Encode(GenesOf(*this, genes), currentParts);
}

VexoData ColiseumFighter::FinalVexoData(const GenesData& genes) const {
    return VexoData::FromGenes(FinalGenes512(genes), fighterId);
}

TeamData ColiseumTeam::ToV1(const std::string& owner, const GenesData& genes) const {
    TeamData team;
    team.name = name;
    team.owner = owner;
    for (const ColiseumFighter& fighter : fighters) {
        TeamMemberData& member = team.fighters.emplace_back();
        member.fighterId = std::to_string(fighter.fighterId);
        member.position = fighter.position;
        // Here the genes are without the session's cards; `appliedGenes` has them included.
        member.genes512 = GenesOf(fighter, genes);
        member.appliedGenes = fighter.FinalGenes512(genes);
    }
    std::ranges::sort(team.fighters, {}, &TeamMemberData::position);
    return team;
}

// Matches creatures by id, so the sorting in ToV1 does no harm. Creatures that `team` lacks keep
// their position, and members that aren't in the session are ignored.
void ColiseumTeam::FromV1(const TeamData& team) {
    for (ColiseumFighter& fighter : fighters) {
        const auto member =
            std::ranges::find(team.fighters, std::to_string(fighter.fighterId), &TeamMemberData::fighterId);
        if (member != team.fighters.end()) fighter.position = member->position;
    }
}

// The default applies as long as there is no ticket for the mode, which is also the case after
// Cleanup has removed it.
static int CostOf(const ColiseumData& data, const char* mode) {
    const ColiseumData::TicketInfo* ticket = data.ticketInfo.Find(mode);
    return ticket ? ticket->nextSessionCost : 100;
}

int ColiseumData::GetNextGoldCost() const {
    return CostOf(*this, ColiseumMode::normal);
}
int ColiseumData::GetNextZLTCost() const {
    return CostOf(*this, ColiseumMode::premium);
}

void ColiseumData::Cleanup() {
    // The loop runs over a copy, because Remove changes the map.
    const auto allTickets = ticketInfo;
    for (const auto& [mode, ticket] : allTickets) {
        if (CurrencyAmount::IsWeb3(ticket.currency)) ticketInfo.Remove(mode);
    }
}
