/*
 * Looks for disagreement in two passes and collects it as lines of text. The first pass walks the
 * server's battle and the client's mirrored state as JSON trees. The second turns the client's
 * state and the visible objects into two maps of named values and compares them by name.
 * ReadClient and ReadScreen must therefore spell their keys and format their values identically.
 * Nothing is remembered between calls, so the caller has to decide whether a difference lasts.
 */
#include "Comparison.h"

#include "../battle/net/RecordedBattles.h"

#include "PracticeServer.h"
#include "app/kit/Locator.h"
#include "battle/hud/cards/DismissCardPopup.h"
#include "battle/hud/cards/HandController.h"
#include "battle/net/BattleCards.h"
#include "battle/net/IBattleDataProcessor.h"
#include "battle/net/RustBattleState.h"
#include "battle/presentation/CommonFighterFigure.h"
#include "battle/presentation/hp/CurseBadge.h"
#include "engine/core/Scenes.h"
#include "engine/stage/WorldText.h"
#include "engine/ui/Label.h"
#include "models/LoginData.h"
#include "store/GameServerAPI.h"
#include "ui/cards/CommonCard.h"
#include "ui/goods/BuffDecorateSprite.h"

#include <fmt/ranges.h>

#include <map>
#include <set>

namespace {

/// Values on the screen, by name.
using Facts = std::map<std::string, std::string>;

// Both readers use this, so a fighter without curses yields the same single space on either side.
std::string JoinCurses(const std::string& first, const std::string& second) {
    return first + " " + second;
}

// The team is 0 or 1, and 1 - team is its opponent. The processor and its battle data must exist,
// which the caller checks first.
Facts ReadClient(int team) {
    const auto& battle = *Locator<IBattleDataProcessor>::Instance();
    const RustBattleState& state = *battle.CurrentBattleData();
    const BattleCards& cards = battle.GetCards();
    Facts facts;
    std::set<std::string> hand;
    // The set sorts the ids, so the order of the cards in the hand makes no difference.
    for (const CardDisableInfo& card : cards.GetHandCardStates(team)) hand.insert(card.cardUniqueId);
    facts["hand"] = fmt::format("{}", hand);
    facts["round"] = std::to_string(battle.LastRoundIndex());
    facts["energy"] = std::to_string(state.GetTeamEnergy(team));
    // The viewer's own team is on the left: for team 1, "left energy" is that of team 1 and "right
    // energy" that of team 0.
    for (const auto& [side, of] : {std::pair("left ", team), std::pair("right ", 1 - team)}) {
        facts[std::string(side) + "discard"] = std::to_string(cards.GetDiscardCount(of));
        facts[std::string(side) + "energy"] = std::to_string(state.GetTeamEnergy(of));
    }
    std::map<std::string, int> buffs;
    // Counts entries, not the size of a stack, because the screen is measured by its number of
    // buff sprites. Two entries for fighter 3 give buffs["3"] = 2.
    for (const auto& [fighter, buff] : state.GetBuffStacks()) ++buffs[std::to_string(fighter)];
    const auto curses = state.GetAllCursedStatus();
    for (int i = 0; i < state.TotalFighters(); ++i) {
        const FighterInfo fighter = *state.GetFighterIndex(i);
        // The final comparison goes through the client's facts, so a figure still visible for a
        // fallen fighter isn't reported.
        if (!fighter.IsAlive()) continue;
        const std::string& id = fighter.id;
        facts["hp of " + id] = std::to_string(fighter.hp);
        if (fighter.teamIndex == team) facts["shield of " + id] = std::to_string(cards.GetPendingDefense(id));
        // A fighter without buffs gets a new entry of 0 here, which matches a figure without
        // sprites.
        facts["buffs of " + id] = std::to_string(buffs[id]);
        const RustCursedState* curse = curses.Find(id);
        facts["curses of " + id] =
            curse ? JoinCurses(curse->primarySpriteName, curse->secondarySpriteName) : JoinCurses("", "");
    }
    return facts;
}

std::string TextOf(const SceneObject& holder, const char* name) {
    for (const auto* text : holder.GetComponentsInChildren<WorldText>()) {
        if (text->GetObject()->name == name && !text->GetText().empty()) return text->GetText();
    }
    // A figure may have no text for a zero, such as an absent shield, while the client's side says
    // "0".
    return "0";
}

/// Returns the text of the first label with this name that isn't on a card.
std::string TextOf(const char* name) {
    for (const Label* label : Scenes::FindComponents<Label>()) {
        if (label->GetObject()->name == name && !label->GetObject()->GetComponentInParents<CommonCard>())
            return label->GetText();
    }
    return "";
}

/// Extracts the number from a localized text.
std::string DigitsOf(const std::string& text) {
    // "Round 12" becomes "12" in whatever language. Digits are joined across gaps, so a text with
    // two numbers, such as "2/10", would give "210".
    std::string digits;
    for (const char letter : text) {
        if (letter >= '0' && letter <= '9') digits += letter;
    }
    return digits;
}

Facts ReadScreen() {
    Facts facts;
    std::set<std::string> hand;
    // Includes the cards of fallen fighters, which are hidden.
    const auto addCards = [&](const auto& holders) {
        for (const auto* holder : holders) {
            for (const auto* card : holder->template GetComponentsInChildren<CommonCard>(true))
                hand.insert(card->GetCardId());
        }
    };
    addCards(Scenes::FindComponents<HandController>());
    // Cards may also be in the popup for discarding. The set merges those found under both
    // holders.
    addCards(Scenes::FindComponents<DismissCardPopup>());
    facts["hand"] = fmt::format("{}", hand);
    facts["round"] = DigitsOf(TextOf("roundText"));
    facts["energy"] = TextOf("energyText");
    for (const char* side : {"left", "right"}) {
        const SceneObject* info = Scenes::Find(std::string(side) + "PvPInfo");
        if (!info) continue; // chimeras have none
        for (const Label* label : info->GetComponentsInChildren<Label>()) {
            const std::string& name = label->GetObject()->name;
            if (name == "discard" || name == "energy")
                facts[std::string(side) + " " + name] = label->GetText();
        }
    }
    for (const CommonFighterFigure* fighter : Scenes::FindComponents<CommonFighterFigure>()) {
        const std::string& id = fighter->GetFighterId();
        const SceneObject& figure = *fighter->GetObject();
        facts["hp of " + id] = TextOf(figure, "hpText");
        facts["shield of " + id] = TextOf(figure, "shieldText");
        facts["buffs of " + id] = std::to_string(figure.GetComponentsInChildren<BuffDecorateSprite>().size());
        std::string first;
        std::string second;
        for (const CurseBadge* curse : figure.GetComponentsInChildren<CurseBadge>()) {
            // Any badge with another name counts as the first curse.
            const bool isSecond = curse->GetObject()->name == "secondaryCurse";
            (isSecond ? second : first) = curse->GetName();
        }
        facts["curses of " + id] = JoinCurses(first, second);
    }
    return facts;
}

/// Appends the values that differ between two trees to `found`.
void FindDifferences(const std::string& path, const Json& server, const Json& client, std::string& found) {
    // Equal branches end here, so the recursion only descends where something differs.
    if (server == client) return;
    if (server.IsObject() && client.IsObject()) {
        // Goes through the client's members, so fields that only the server has aren't reported.
        // The path grows on the way down: member "b" of the third item in "a" becomes "a[2].b".
        for (const auto& [name, member] : client.Members())
            FindDifferences(path + "." + name, server[name], member, found);
    } else if (server.IsList() && client.IsList() && server.Count() == client.Count()) {
        for (std::size_t i = 0; i < server.Count(); ++i)
            FindDifferences(fmt::format("{}[{}]", path, i), server[i], client[i], found);
    } else {
        // Also reached by lists of unequal length, which are reported whole, since their items
        // can't be paired by index.
        found +=
            fmt::format("{}: the server has {}, the client {}\n", path, server.ToText(), client.ToText());
    }
}

} // namespace

std::string Comparison::FindDifferences(const PracticeServer& server, bool isOver) {
    const auto* battle = Locator<IBattleDataProcessor>::Instance();
    if (!battle || !battle->CurrentBattleData()) return {};
    const Json view = Json::Parse(server.Ask("/practice/battle").body);
    const Json all = Plain(view);
    // The flags and the players are read from the original view, while the trees are compared in
    // the converted one.
    for (const char* team : {"firstTeam", "secondTeam"}) {
        if (view[team]["surrendered"].Bool()) return {};
    }
    const Json mirrored = ShowAsServer(*battle->CurrentBattleData()->state);
    std::string found;
    // The leading colons are needed: inside this function the plain name finds
    // Comparison::FindDifferences, which hides the helper with four parameters.
    for (const auto& [name, member] : mirrored.Members()) ::FindDifferences(name, all[name], member, found);

    // Becomes the team number: 1 for the second player, 0 for the first and also for a watcher,
    // who is neither.
    const bool isSecond = view["players"][1].Text() == GameServerAPI::Store()->GetLoginData()->userId;
    Facts screen = ReadScreen();
    for (const auto& [about, value] : ReadClient(isSecond)) {
        // Picks "hp of", "buffs of" and "curses of", which are still compared after the battle.
        // Shields, the hand, the round and energy are left out then.
        const bool isFighters = about.find(" of ") != about.npos && !about.starts_with("shield");
        if (isOver && !isFighters) continue;
        const auto shown = screen.find(about);
        if (shown == screen.end()) {
            // Chimeras have no info panel, so missing values of the right side are accepted.
            if (!about.starts_with("right "))
                found += fmt::format("{} is {}, but isn't on screen\n", about, value);
        } else if (shown->second != value) {
            found += fmt::format("{} is {}, but the screen shows {}\n", about, value, shown->second);
        }
    }
    return found;
}
