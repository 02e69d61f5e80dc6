/*
 * Loads recorded battles and renders the client's mirrored state in the shape of the server's
 * JSON, so that tests can compare the two directly. The file is a list of battles, each a list of
 * steps whose binary parts are hex text that BytesOf decodes. The Show overloads walk the state
 * tree and translate the client's field names to the server's. Plain then evens out flags and
 * nulls, and has to be applied to the server's side as well before comparing.
 */
#include "RecordedBattles.h"

#include "battle/net/state/BattleState.h"
#include "engine/platform/Files.h"

#include <charconv>

// Decodes pairs of digits: "0a 80" gives the two bytes 0x0a and 0x80. Spaces may stand between
// pairs but not inside one, and the number of digits has to be even, since each pair is read as
// two characters.
std::string BytesOf(std::string_view hexDigits) {
    std::string bytes;
    std::size_t at = 0;
    while (at < hexDigits.size()) {
        if (hexDigits[at] == ' ') {
            ++at;
            continue;
        }
        // Stays 0 if the pair doesn't begin with a hex digit, because from_chars leaves its output
        // alone on failure.
        unsigned char byte = 0;
        std::from_chars(&hexDigits[at], &hexDigits[at] + 2, byte, 16);
        bytes += static_cast<char>(byte);
        at += 2;
    }
    return bytes;
}

const std::vector<std::vector<RecordedStep>>& RecordedBattles() {
    // The file is read and parsed on the first call only, and later calls return the same object,
    // so references to its steps stay valid between tests. An unreadable file makes value() throw.
    static const auto all = [] {
        std::vector<std::vector<RecordedStep>> battles;
        const Json file = Json::Parse(Files::Read(RECORDED_BATTLES).value());
        for (const Json& battle : file.Items()) {
            auto& steps = battles.emplace_back();
            for (const Json& step : battle.Items()) {
                steps.push_back({.messages = BytesOf(step["messages"].Text()),
                                 .fullState = BytesOf(step["whole"].Text()),
                                 .state = step["state"],
                                 .decks = step["decks"]});
            }
        }
        return battles;
    }();
    return all;
}

// Both templates call overloads that are defined further down. That works because the lookup by
// argument type happens when the template is instantiated. A null node becomes a JSON null, which
// Plain later turns into a number.
template <class T>
static Json Show(const std::shared_ptr<T>& node) {
    return node ? Show(*node) : Json();
}
template <class T>
static Json Show(const ListState<T>& list) {
    Json items = Json::List();
    for (const auto& item : list) {
        // Plain numbers are added directly, since there is no Show overload for int.
        if constexpr (std::is_same_v<T, int>) {
            items.Add(item);
        } else {
            items.Add(Show(item));
        }
    }
    return items;
}
static Json Show(const CardState& card) {
    return {{"id", card.CardId},        {"type", card.CardType},     {"attack", card.Attack},
            {"shield", card.Defense},   {"uniqueId", card.UniqueId}, {"energy", card.Energy},
            {"disabled", card.Disabled}};
}
static Json Show(const StatsState& stats) {
    return {{"hp", stats.Hp}, {"speed", stats.Speed}, {"skill", stats.Skill}, {"morale", stats.Morale}};
}
// "number" is the compressed id by which buffs, turns and visuals refer to a fighter, while "id"
// is the full one. ReadServer in the tests relies on having both.
static Json Show(const FighterState& fighter) {
    return {{"id", fighter.FighterId},      {"team", fighter.TeamId},
            {"position", fighter.Position}, {"hp", fighter.Hp},
            {"shield", fighter.Shield},     {"lastStandTurns", fighter.LastStandTurns},
            {"level", fighter.Level},       {"stats", Show(fighter.BaseStats)},
            {"cards", Show(fighter.Cards)}, {"number", fighter.CompressedFighterId},
            {"gearType", fighter.GearType}, {"gearLevel", fighter.GearLevel}};
}
// The hand is the active deck here, and the cards still to be drawn are the secret one.
static Json Show(const TeamState& team) {
    return {{"fighters", Show(team.Fighters)},
            {"deck", Show(team.SecretCardDeck)},
            {"hand", Show(team.ActiveCardDeck)},
            {"discards", Show(team.DiscardCardDeck)},
            {"energy", team.Energy},
            {"surrendered", team.Surrendered},
            {"index", team.Index}};
}
static Json Show(const BonusesLevel& levels) {
    return {{"attack", levels.Attack}, {"speed", levels.Speed}, {"morale", levels.Morale}};
}
// "fighters" lists compressed ids, which match a fighter's "number" and not its "id".
static Json Show(const BuffState& buff) {
    return {{"kind", buff.Id},
            {"turnsLeft", buff.TurnsLeft},
            {"levels", Show(buff.Bonuses)},
            {"fighters", Show(buff.CompressedFighterIds)}};
}
static Json Show(const CursedState& curse) {
    return {{"fighter", curse.FighterIndex}, {"kind", curse.CursedType}, {"roundsLeft", curse.TurnLefts}};
}
static Json Show(const ArtifactState& artifact) {
    return {{"id", artifact.Id},        {"team", artifact.TeamId}, {"kind", artifact.CursedType},
            {"rounds", artifact.Turns}, {"used", artifact.Used},   {"level", artifact.Level}};
}
static Json Show(const RoundState& round) {
    return {{"firstPicks", Show(round.FirstPlayerCards)},
            {"firstReady", round.FirstPlayerReady},
            {"secondPicks", Show(round.SecondPlayerCards)},
            {"secondReady", round.SecondPlayerReady},
            {"speedOrder", Show(round.CompressedFighterIdsSpeedOrder)},
            {"cardOrder", Show(round.CardOrder)},
            {"triggered", Show(round.TriggeredEffects)}};
}
static Json Show(const TurnState& turn) {
    return {{"card", turn.UniqueId},
            {"attacker", turn.AttackerCompressedFighterId},
            {"defender", turn.DefenderCompressedFighterId},
            {"hit", turn.ShouldHit},
            {"crit", turn.ShouldCrit},
            {"damage", turn.HitDamage},
            {"hits", turn.HitTimes},
            {"strikesBack", turn.ShouldCounter},
            {"damageBack", turn.CounterDamage}};
}
static Json Show(const CurrentEffectState& effect) {
    return {{"buff", effect.BuffId}, {"card", effect.CardUniqueId}, {"rush", effect.OverdueEffect}};
}
static Json Show(const FighterVisual& visual) {
    return {{"fighter", visual.CompressedFighterId}, {"genes", Show(visual.Genes)}};
}

// The keys must match the server's exactly, as a missing or extra one makes the comparison fail. A
// field added to the mirrored state needs its entry here or in the matching overload.
Json ShowAsServer(const BattleState& state) {
    return Plain({{"firstTeam", Show(state.FirstTeam)},
                  {"secondTeam", Show(state.SecondTeam)},
                  {"buffs", Show(state.Buffs)},
                  {"round", Show(state.Round)},
                  {"turn", Show(state.Turn)},
                  {"winner", state.Winner},
                  {"cause", Show(state.CurrentEffect)},
                  {"rush", state.OverdueGameRush},
                  {"rounds", state.RoundIndex},
                  {"artifacts", Show(state.Artifacts)},
                  {"curses", Show(state.CurrentCursed)},
                  {"looks", Show(state.FighterVisuals)}});
}

// Rebuilds the tree recursively and leaves the input unchanged: {"used":true,"level":3} becomes
// {"used":1,"level":3}. Null takes the same path as a flag, so it ends up as 0 or 1 too. Numbers
// and text are returned as they are.
Json Plain(const Json& json) {
    if (json.IsNone() || json.IsBool()) return static_cast<int>(json.Bool());
    if (json.IsObject()) {
        Json object = Json::Object();
        for (const auto& [key, member] : json.Members()) object.Set(key, Plain(member));
        return object;
    }
    if (!json.IsList()) return json;
    Json list = Json::List();
    for (const Json& item : json.Items()) list.Add(Plain(item));
    return list;
}
