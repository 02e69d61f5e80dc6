#include "SampleSides.h"

#include "ProjectFiles.h"

#include <boost/json.hpp>
#include <fmt/format.h>

#include <fstream>

namespace json = boost::json;

static json::object ReadTable(const std::string& name) {
    std::ifstream file(ProjectFile("tools/practice-server/data/" + name + ".json"));
    return json::parse(file).as_object();
}

const CardTable& Cards() {
    static const CardTable cards(ReadTable("card-abilities"), ReadTable("card-abilities-slime"));
    return cards;
}

Side MakeSide(int id, const std::string& kind) {
    Side side;
    for (int i = 0; i < 3; i++) {
        Creature& creature = side.creatures.emplace_back();
        creature.kind = kind;
        creature.fighter.id = id + i;
        creature.fighter.stats = {.hp = 460, .speed = 40 + i, .skill = 35, .morale = 40};
        for (const char* part : {"mouth", "horn", "back", "tail"}) {
            creature.cards.push_back(fmt::format("{}-{}-02", kind, part));
        }
    }
    return side;
}
