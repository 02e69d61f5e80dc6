/*
 * Converts a whole battle record to JSON and back by giving the types around the state their own
 * tables of fields, which the templates in Fields.h then walk. The log is handled apart from the
 * tables: it saves and restores itself under an additional key. Writing and reading go by the same
 * tables, so a member that is missing there is neither saved nor restored.
 */
#include "KeptBattle.h"

#include "Fields.h"

namespace {

/// A field that only saved battles have. It needs no number, since they use the names.
template <class Get>
struct Named {
    // FromJson looks the value up by this key, which may differ from the member's name, as "wish"
    // does for `ticketOptions`. Members can thus be renamed freely, but a changed or added key
    // makes older saves throw when they are read.
    const char* name;
    Get get;
};

} // namespace

template <>
constexpr std::tuple fields<Creature>{Named{"fighter", &Creature::fighter}, Named{"kind", &Creature::kind},
                                      Named{"cards", &Creature::cards}, Named{"genes", &Creature::genes}};
template <>
constexpr std::tuple fields<Side>{Named{"player", &Side::player},
                                  Named{"teamId", &Side::teamId},
                                  Named{"teamName", &Side::teamName},
                                  Named{"creatures", &Side::creatures},
                                  Named{"artifact", &Side::artifact},
                                  Named{"isComputer", &Side::isComputer},
                                  Named{"deck", &Side::deck},
                                  Named{"discards", &Side::discards},
                                  Named{"hadLastStand", &Side::hadLastStand}};
template <>
constexpr std::tuple fields<Dice>{Named{"seed", &Dice::seed}};
template <>
constexpr std::tuple fields<BattleRecord>{Named{"uuid", &BattleRecord::uuid},
                                          Named{"mode", &BattleRecord::mode},
                                          Named{"wish", &BattleRecord::ticketOptions},
                                          Named{"began", &BattleRecord::began},
                                          Named{"first", Nth{&BattleRecord::sides, 0}},
                                          Named{"second", Nth{&BattleRecord::sides, 1}},
                                          Named{"stage", &BattleRecord::stage},
                                          Named{"scenes", &BattleRecord::scenes},
                                          Named{"scene", &BattleRecord::scene},
                                          Named{"lastCard", &BattleRecord::lastCard},
                                          Named{"dice", &BattleRecord::dice},
                                          Named{"critChance", &BattleRecord::critChance},
                                          Named{"missChance", &BattleRecord::missChance},
                                          Named{"rushFrom", &BattleRecord::rushFrom},
                                          Named{"strength", &BattleRecord::strength},
                                          Named{"firstHand", Nth{&BattleRecord::handSizes, 0}},
                                          Named{"secondHand", Nth{&BattleRecord::handSizes, 1}},
                                          Named{"isTold", &BattleRecord::isResultSent}};

json::value KeptBattle::Write(const BattleRecord& record) {
    json::value kept = ToJson(record);
    // ToJson returns an object here because BattleRecord has fields. None of them may be called
    // "log", or this would overwrite it.
    kept.as_object()["log"] = record.log.Save();
    return kept;
}

BattleRecord KeptBattle::Read(const json::value& kept) {
    BattleRecord record;
    // Skips the key "log", as no field has that name. Members outside the tables keep the values
    // that a new record has.
    FromJson(kept, record);
    // Restore appends to the messages and round starts that the log already has, so it should run
    // just once, on a new record.
    record.log.Restore(kept.at("log"));
    return record;
}
