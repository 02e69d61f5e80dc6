/*
 * Builds the `Side` that a battle starts from out of JSON documents, with a different source for
 * each mode: a player's team, a coliseum session, a tower floor, a test screen's team or a wave of
 * chimeras. Most paths go through `ReadCreature`, which looks up a creature by id, and then
 * overwrite what their mode changes, such as position, cards, id or stats. Where members carry
 * positions, these must be set before `SortByPosition` runs; tower guards and chimeras keep the
 * order of their lists. The documents are only read, so gears and stats are changed in copies.
 * Missing creatures and unusable teams end in a `GameError`.
 */
#include "Sides.h"

#include "Creatures.h"
#include "Http.h"
#include "Purse.h"
#include "Teams.h"
#include "World.h"
#include "battle/Battle.h"
#include "battle/Fields.h"

#include <boost/json.hpp>
#include <fmt/core.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <numeric>

namespace {

// Throws if the member is missing, isn't a number, or can't be represented exactly as an int, so a
// fraction such as 2.5 is an error and isn't cut off.
int ReadInt(const json::object& object, const char* member) {
    return object.at(member).to_number<int>();
}

// Rounds to the nearest integer, with halves away from zero: 45 * 0.5 = 22.5 becomes 23. A plain
// cast would give 22.
int Multiply(int stat, double factor) {
    return static_cast<int>(std::lround(stat * factor));
}

/// Returns the level of each member's gear, 0 for none. Members choose in order of their `gearPriority`, and
/// each takes the best gear of its type.
std::vector<int> ShareGears(const json::object& player, const json::array& members) {
    std::vector<std::size_t> order(members.size()); // indices of the members, highest priority first
    std::iota(order.begin(), order.end(), 0);
    // The sort is stable, so members with equal priority choose in the order of the team.
    std::ranges::stable_sort(order, std::ranges::greater(),
                             [&](std::size_t i) { return ReadInt(members[i].as_object(), "gearPriority"); });
    // This is a copy, since gears that are taken get erased from it. The player keeps them all.
    json::array gears = player.at("gears").as_array();
    std::vector<int> levels(members.size());
    // For example, if the player has "hp" gears of levels 1 and 3, and two members want "hp" with
    // priorities 2 and 5, the second member gets level 3 and the first one level 1. A third one
    // would keep 0.
    for (const std::size_t i : order) {
        json::value* best = nullptr;
        for (json::value& gear : gears) {
            if (gear.at("type") != members[i].at("gearType")) continue;
            if (!best || ReadInt(gear.as_object(), "level") > ReadInt(best->as_object(), "level"))
                best = &gear;
        }
        if (!best) continue;
        levels[i] = ReadInt(best->as_object(), "level");
        // Each gear serves one member. Erasing moves the elements behind it, so `best` is invalid
        // from here on, and the next member searches anew.
        gears.erase(best);
    }
    return levels;
}

/// Adds a gear's effects to the stats. They are in the configuration, where clients read them, too.
void ApplyGear(World& world, Fighter& fighter, const json::value& gear) {
    // The list has an entry for each combination of gear, level and stat, so a gear that changes
    // two stats matches twice. `fighter.gearLevel` must be set before, as it selects the entries.
    const json::value& changes = world["configuration"].at("config").at("gear").at("stats");
    for (const json::value& change : changes.as_array()) {
        if (change.at("id") != gear || change.at("level") != fighter.gearLevel) continue;
        ForEach(fighter.stats, [&](const auto& field, int& stat) {
            if (change.at("stat") == field.name) stat += ReadInt(change.as_object(), "change");
        });
    }
}

// Position and gear are left to the caller, since they belong to the team and not to the creature.
// `partOptions` may be null, and is passed on to `Creatures::Cards` as it is.
Creature ReadCreature(World& world, std::int64_t id, const json::object* partOptions = nullptr) {
    const json::object* found = Creatures::Find(world, id);
    if (!found) throw GameError(404, 404006, "No such creature");
    const json::object& creature = *found;
    Creature result;
    Fighter& fighter = result.fighter;
    fighter.id = ReadInt(creature, "id");
    fighter.level = ReadInt(creature, "level");
    fighter.stats = Creatures::GetStats(creature);
    result.kind = creature.at("class").as_string();
    result.cards = Creatures::Cards(creature, partOptions);
    result.genes = Creatures::Genes(creature);
    return result;
}

// Returns nullopt if the player has no usable artifact with this id. A null id ends there too, as
// it equals none of the ids, and so `as_string` below is reached only for an id that was found.
std::optional<Artifact> ReadArtifact(const json::object& player, const json::value& id) {
    for (const json::value& artifact : player.at("artifacts").as_array()) {
        if (artifact.at("id") != id || artifact.at("amount") == 0 || Purse::IsUsedUp(artifact)) continue;
        const auto kind = std::ranges::find(Battle::classes, std::string_view(id.as_string()));
        const int level = ReadInt(artifact.as_object(), "level");
        // The id of an artifact is also the name of a class, and the class's index in
        // `Battle::classes` becomes the kind. The shift gives 1 round at level 1 and 4 rounds at
        // level 3, so levels must start at 1.
        return Artifact{.id = 1, // a team has only one
                        .kind = static_cast<int>(kind - Battle::classes.begin()),
                        .rounds = 1 << (level - 1), // doubles with each level
                        .level = level};
    }
    return {};
}

// Creatures with equal positions stay in the order in which they were added.
void SortByPosition(Side& side) {
    std::ranges::stable_sort(side.creatures, {}, [](const Creature& each) { return each.fighter.position; });
}

/// The classes in the order of the clients' numbers.
constexpr std::array classNames{"beast", "bug", "bird", "plant", "aquatic", "reptile"};

/// By how many percent the stats of chimeras grow with each level. Their speed doesn't grow.
constexpr int growth = 2;

/// Creates a chimera of a stage. Its type says which one it is, its mask which cards it has.
Creature ReadChimera(World& world, const json::object& member, int place) {
    const int model = ReadInt(member, "chimera_type") % 256; // the rest is the model's group
    const int level = ReadInt(member, "level");
    const json::object& chimera =
        world["chimeras"].at("items").at(static_cast<std::size_t>(model)).as_object();
    Creature result;
    result.kind = "none";
    // The place keeps chimeras of the same model apart within a wave, as long as it is below 16.
    // Model 3 at place 2 gets 1073741824 + 48 + 2 = 1073741874.
    result.fighter.id = (1 << 30) + 16 * model + place; // no other creature has such ids
    result.fighter.level = level;
    // Level 1 has the base value, and level 6 has 110 percent of it, so 250 becomes 275. The
    // multiplication comes first because the integer division drops the fraction: 33 at level 2
    // gives 3366 / 100 = 33.
    const auto get = [&](const char* stat) {
        return ReadInt(chimera, stat) * (100 + growth * (level - 1)) / 100;
    };
    result.fighter.stats = {.hp = get("baseHP"),
                            .speed = ReadInt(chimera, "baseSpeed"),
                            .skill = get("baseSkill"),
                            .morale = get("baseMorale")};

    // The mask has a bit for each card. The chimera brings four cards, repeating them if it has fewer.
    const int mask = std::max(ReadInt(member, "skill_mask") & ReadInt(chimera, "skillMask"), 1);
    // Goes round the 32 bits until there are four cards. Mask 5 has bits 0 and 2, and gives
    // slime-001, slime-003, slime-001, slime-003. The mask is at least 1, since the loop would
    // never end without a set bit.
    for (int skill = 0; result.cards.size() < 4; skill = (skill + 1) % 32) {
        if (mask >> skill & 1) result.cards.push_back(fmt::format("slime-{:03}", skill + 1));
    }
    return result;
}

} // namespace

Side Sides::OfPlayer(World& world, const std::string& player, const json::value& team,
                     const json::value& artifact) {
    const json::object& owner = world.Player(player);
    Side side;
    side.player = player;
    side.teamId = team.at("id").as_string();
    side.teamName = team.at("name").as_string();
    const json::array& members = team.at("members").as_array();
    // Gears are shared among the whole team before any creature is read, because the priorities
    // decide between members. The result has the indices of `members`, so it must be used before
    // the side is sorted.
    const std::vector<int> gears = ShareGears(owner, members);
    for (std::size_t i = 0; i < members.size(); ++i) {
        const json::object& member = members[i].as_object();
        // Null if the member has no object there.
        const json::object* options = member.at("partOptions").if_object();
        Creature& creature =
            side.creatures.emplace_back(ReadCreature(world, member.at("fighterID").as_int64(), options));
        Fighter& fighter = creature.fighter;
        fighter.position = ReadInt(member, "position");
        fighter.gearLevel = gears[i];
        if (!fighter.gearLevel) continue;
        fighter.gearType = member.at("gearType") == "hp" ? 1 : 2; // as clients number them
        ApplyGear(world, fighter, member.at("gearType"));
    }
    SortByPosition(side);
    side.artifact = ReadArtifact(owner, artifact);
    return side;
}

// Collects the teams that qualify and lets the dice choose among them. With the default
// `opponent`, which has no creatures, the check for shared creatures excludes nothing.
Side Sides::OfComputer(World& world, const std::string& player, Dice& dice, const Side& opponent) {
    std::vector<Side> choice;
    const auto addTeamsOf = [&](const std::string& owner) {
        for (const json::value& team : world.Player(owner).at("teams").as_array()) {
            const json::object shown = Teams::Describe(world, owner, team);
            const auto isValid = [](const json::value& fighter) { return fighter.at("isValid").as_bool(); };
            // A single fighter that isn't valid rules out the whole team.
            if (!std::ranges::all_of(shown.at("fighters").as_array(), isValid)) continue;
            // The side is created for `player` even if the team is borrowed. It then bears that
            // player's name, and its gears and artifact come from that player's stock.
            Side side = OfPlayer(world, player, team, team.at("artifact"));
            side.isComputer = true;
            if (!ShareCreatures(side, opponent)) choice.push_back(std::move(side));
        }
    };
    addTeamsOf(player);
    // Other computer players are asked only if none of the player's own teams qualifies. Then the
    // teams of all of them compete equally in the draw.
    if (choice.empty()) {
        for (const auto& [id, other] : world["players"]) {
            if (other.at("isComputer").as_bool()) addTeamsOf(id);
        }
    }
    if (choice.empty()) throw GameError(404, 404285, "Nobody lends your opponent a team.");
    return choice[static_cast<std::size_t>(dice.Roll(std::ssize(choice)))];
}

// Compares ids only. That's why tower guards and chimeras get ids of their own.
bool Sides::ShareCreatures(const Side& one, const Side& other) {
    const auto getId = [](const Creature& creature) { return creature.fighter.id; };
    return std::ranges::any_of(one.creatures, [&](const Creature& creature) {
        return std::ranges::count(other.creatures, creature.fighter.id, getId) > 0;
    });
}

// The session must be "ready", otherwise the request is refused with a conflict. Stats and genes
// come from the creature's document, while the cards read from there are replaced by the session's
// `currentParts`. There are no gears or artifacts.
Side Sides::OfColiseum(World& world, const std::string& player, const json::object& session) {
    if (session.at("sessionStatus") != "ready") throw GameError(409, 409290, "It's not the time for that.");
    Side side;
    side.player = player;
    side.teamId = "coliseum";
    side.teamName = session.at("team").at("name").as_string();
    for (const json::value& member : session.at("team").at("fighters").as_array()) {
        Creature& creature =
            side.creatures.emplace_back(ReadCreature(world, member.at("fighterId").as_int64()));
        creature.fighter.position = ReadInt(member.as_object(), "position");
        creature.cards = json::value_to<std::vector<std::string>>(member.at("currentParts"));
    }
    SortByPosition(side);
    return side;
}

Side Sides::OfTower(World& world, const json::value& tower, const json::value& floor, double difficulty) {
    Side side;
    side.player = "tower";
    side.teamId = "tower";
    side.teamName = tower.at("name").as_string();
    side.isComputer = true;
    // The floor's data lists the creatures in the order in which they stand.
    for (const json::value& id : floor.at("creatures").as_array()) {
        Creature& creature = side.creatures.emplace_back(ReadCreature(world, id.as_int64()));
        Fighter& fighter = creature.fighter;
        // The same creature may be on the other side, since its owner lends it to newcomers.
        fighter.id += 1 << 20;
        // Difficulty 1 leaves the stats unchanged, and each further step adds 15 percent of the
        // base. At difficulty 3 the factor is 1.3, so 50 becomes 65. Speed grows as well, unlike
        // that of chimeras.
        const double strength = 1 + 0.15 * (difficulty - 1);
        ForEach(fighter.stats, [&](const auto&, int& stat) { stat = Multiply(stat, strength); });
    }
    return side;
}

void Sides::ApplyFloorEffects(Side& side, const json::value& floor) {
    for (const json::value& effect : floor.at("debuffs").as_array()) {
        for (Creature& creature : side.creatures) {
            ForEach(creature.fighter.stats, [&](const auto& field, int& stat) {
                stat = Multiply(stat, json::value_to<double>(effect.at("statMultipiler").at(field.name)));
            });
        }
    }
}

Side Sides::OfSandbox(World& world, const std::string& player, const json::value& team) {
    Side side;
    side.player = player;
    side.teamId = team.at("team_id").as_string();
    side.teamName = team.at("name").as_string();
    side.isComputer = player == "sandbox"; // the name that the player's opponent gets
    for (const json::value& member : team.at("fighters").as_array()) {
        const json::object& data = member.as_object();
        // The creatures of saved teams come without genes and cards, so these are looked up by id. Creatures
        // that come with them may be invented.
        const json::value* genes = data.if_contains("genes_512");
        const json::value* cards = data.if_contains("skills");
        Creature& creature = side.creatures.emplace_back();
        // One missing member is enough for the lookup, which must come first because it replaces
        // the whole creature. The lines below then put the sent values over it, including genes or
        // cards if one of them was sent.
        if (!genes || !cards) creature = ReadCreature(world, data.at("fighter_id").as_int64());
        creature.fighter.id = ReadInt(data, "fighter_id");
        creature.fighter.position = ReadInt(data, "initial_position");
        // The number is an index into `classNames`, so 2 is "bird". Numbers above 5 throw.
        creature.kind = classNames.at(data.at("fighter_class").to_number<std::size_t>());
        const json::object& stats = data.at("base_stats").as_object();
        creature.fighter.stats = {.hp = ReadInt(stats, "hp"),
                                  .speed = ReadInt(stats, "speed"),
                                  .skill = ReadInt(stats, "skill"),
                                  .morale = ReadInt(stats, "morale")};
        if (genes) creature.genes = genes->as_string();
        if (cards) creature.cards = json::value_to<std::vector<std::string>>(*cards);
    }
    if (side.creatures.size() != 3) throw GameError(400, 400049, "A team has three creatures");
    SortByPosition(side);
    return side;
}

// The number of creatures added so far is each chimera's place, starting at 0, which makes its id
// unique in the wave. Stage "5" gives the team id "chimera-5-1".
Side Sides::OfChimeras(World& world, const json::array& members, std::string_view stage) {
    Side side;
    side.player = "chimeras";
    side.teamId = fmt::format("chimera-{}-1", stage);
    side.teamName = "Chimeras";
    side.isComputer = true;
    for (const json::value& member : members)
        side.creatures.push_back(
            ReadChimera(world, member.as_object(), static_cast<int>(side.creatures.size())));
    return side;
}
