#include "Sides.h"

#include "Creatures.h"
#include "Http.h"
#include "World.h"
#include "battle/Battle.h"

#include <boost/json.hpp>
#include <fmt/core.h>

#include <algorithm>

namespace {

int ReadInt(const json::object& object, const char* member) {
    return object.at(member).to_number<int>();
}

int FindGear(const json::object& player, const json::value& type) {
    for (const json::value& gear : player.at("gears").as_array()) {
        if (gear.at("type") == type) return ReadInt(gear.as_object(), "level");
    }
    return 0;
}

Creature ReadCreature(const json::object& creature) {
    Creature result;
    Fighter& fighter = result.fighter;
    fighter.id = ReadInt(creature, "id");
    fighter.level = ReadInt(creature, "level");
    fighter.stats = {
        .hp = 400 + 10 * fighter.level, .speed = 40 + fighter.id % 20, .skill = 30, .morale = 30};
    result.kind = creature.at("class").as_string();
    result.cards = Creatures::Cards(creature);
    result.genes = Creatures::Genes(creature);
    return result;
}

std::optional<Artifact> ReadArtifact(const json::object& player, const json::value& id) {
    for (const json::value& artifact : player.at("artifacts").as_array()) {
        if (artifact.at("id") != id || artifact.at("amount") == 0) continue;
        const auto kind = std::ranges::find(Battle::classes, std::string_view(id.as_string()));
        const int level = ReadInt(artifact.as_object(), "level");
        return Artifact{.id = 1, // a team has only one
                        .kind = static_cast<int>(kind - Battle::classes.begin()),
                        .rounds = 1 << (level - 1),
                        .level = level};
    }
    return {};
}

/// Ids of chimeras can't be those of creatures, and tell their kind.
Creature ReadChimera(const json::object& chimera, int place) {
    const std::string name(chimera.at("id").as_string());
    const int number = std::stoi(name.substr(name.find_first_of("0123456789")));
    Creature result;
    result.kind = "none";
    result.fighter.id = (1 << 30) + 16 * (number - 1) + place;
    result.fighter.stats = {.hp = ReadInt(chimera, "baseHP"),
                            .speed = ReadInt(chimera, "baseSpeed"),
                            .skill = ReadInt(chimera, "baseSkill"),
                            .morale = ReadInt(chimera, "baseMorale")};

    // Its mask has a bit for each card that it knows; it brings them in turn.
    const int mask = std::max(ReadInt(chimera, "skillMask"), 1);
    for (int skill = 0; result.cards.size() < 4; skill = (skill + 1) % 32) {
        if (mask >> skill & 1) result.cards.push_back(fmt::format("slime-{:03}", skill + 1));
    }
    return result;
}

} // namespace

Side Sides::OfPlayer(World& world, const std::string& player, const std::string& teamId,
                     const json::value& artifact) {
    const json::object& owner = world.Player(player);
    const json::array& teams = owner.at("teams").as_array();
    const auto team = std::ranges::find_if(
        teams, [&](const json::value& each) { return each.at("id") == json::value(teamId); });
    if (team == teams.end()) throw GameError(404, 404003, "No such team");

    Side side;
    side.player = player;
    side.teamId = teamId;
    side.teamName = team->at("name").as_string();
    for (const json::value& member : team->at("members").as_array()) {
        const json::object* creature = Creatures::Find(world, member.at("fighterID").as_int64());
        if (!creature) throw GameError(404, 404006, "No such creature");
        Fighter& fighter = side.creatures.emplace_back(ReadCreature(*creature)).fighter;
        fighter.position = ReadInt(member.as_object(), "position");
        const json::value& gear = member.at("gearType");
        fighter.gearLevel = FindGear(owner, gear);
        if (fighter.gearLevel) fighter.gearType = gear == "hp" ? 1 : 2;
    }
    std::ranges::stable_sort(side.creatures, {}, [](const Creature& each) { return each.fighter.position; });
    side.artifact = ReadArtifact(owner, artifact);
    return side;
}

Side Sides::OfComputer(World& world, Dice& dice) {
    std::vector<std::string> players;
    for (const auto& [id, player] : world["players"]) {
        if (id.starts_with("bot-")) players.emplace_back(id);
    }
    if (players.empty()) throw std::runtime_error("The practice world has no computer players");
    const std::string& player = players[static_cast<size_t>(dice.Roll(static_cast<int>(players.size())))];
    const json::value& team = world.Player(player).at("teams").at(0);
    Side side = OfPlayer(world, player, std::string(team.at("id").as_string()), team.at("artifact"));
    side.isComputer = true;
    return side;
}

Side Sides::OfChimeras(World& world, const json::array& names) {
    Side side;
    side.player = "chimeras";
    side.teamName = "Chimeras";
    side.isComputer = true;
    for (const json::value& name : names) {
        for (const json::value& chimera : world["chimeras"].at("items").as_array()) {
            if (chimera.at("id") != name) continue;
            side.creatures.push_back(
                ReadChimera(chimera.as_object(), static_cast<int>(side.creatures.size())));
        }
    }
    return side;
}
