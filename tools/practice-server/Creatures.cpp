#include "Creatures.h"

#include "Market.h"
#include "Page.h"
#include "Routes.h"
#include "Topics.h"
#include "Wish.h"
#include "World.h"

#include <fmt/core.h>

#include <algorithm>
#include <charconv>
#include <sstream>

namespace {

std::uint64_t ClassValue(std::string_view name) {
    constexpr std::pair<std::string_view, int> values[] = {{"beast", 0}, {"bug", 1},     {"bird", 2},
                                                           {"plant", 3}, {"aquatic", 4}, {"reptile", 5},
                                                           {"mech", 16}, {"dawn", 17},   {"dusk", 18}};
    for (const auto& [known, value] : values) {
        if (known == name) return value;
    }
    throw std::runtime_error(fmt::format("There is no class {}", name));
}

json::object Show(const json::object& creature) {
    return {{"id", creature.at("id")},
            {"gxp", creature.at("exp")},
            {"owner_address", creature.at("owner")},
            {"genes_512", Creatures::Genes(creature)}};
}

/// The roster of one player, a page at a time.
Answer Roster(World& world, const Wish& wish) {
    const long offset = wish.at("offset").to_number<long>(), limit = wish.at("limit").to_number<long>();
    const json::array& classes = wish.at("classes").as_array();
    json::array roster;
    for (const json::value& creature : world["creatures"].at("creatures").as_array()) {
        if (creature.at("owner") != wish.at("clientID")) continue;
        if (!classes.empty() && std::ranges::find(classes, creature.at("class")) == classes.end()) continue;
        roster.push_back(Show(creature.get_object()));
    }
    return Json(Page(roster, offset, limit));
}

json::array Equipment(const json::object& creature) {
    json::array items;
    if (const json::value* worn = creature.if_contains("wears")) {
        for (const json::value& key : worn->as_array())
            items.push_back(json::object{{"attributes", {{"key", key}}}});
    }
    return items;
}

} // namespace

json::object Creatures::Describe(World& world, const json::object& creature) {
    const json::value &exp = creature.at("exp"), &owner = creature.at("owner");
    const json::value& profile = world.Player(owner.as_string()).at("profile");
    return {{"id", std::to_string(creature.at("id").as_int64())},
            {"name", creature.at("name")},
            {"class", creature.at("class")},
            {"owner", owner},
            {"ownerProfile", {{"name", profile.at("name")}}},
            {"newGenes", Creatures::Genes(creature)},
            {"breedCount", 0},
            {"hasMysticSuit", creature.contains("suit")},
            {"equipment", Equipment(creature)},
            {"gxpInfo",
             {{"level", creature.at("level")}, {"xp", exp}, {"xpToLevelUp", 1000}, {"shouldAscend", false}}},
            {"delegationState", nullptr},
            {"order", Market::GetOrder(world, creature)}};
}

namespace {

/// A query asks for one creature as "vexo" or for several as "vexo0", "vexo1" and so on; its ids are enough.
Answer Query(World& world, const std::string& query) {
    constexpr std::string_view sign = "vexoId";
    const bool several = query.find("vexo0") != std::string::npos;
    json::object data;
    for (size_t at = 0; (at = query.find(sign, at)) != std::string::npos;) {
        at = query.find_first_of("0123456789", at + sign.size());
        if (at == std::string::npos) break;
        std::int64_t id = 0;
        std::from_chars(query.data() + at, query.data() + query.size(), id);
        const std::string name = several ? fmt::format("vexo{}", data.size()) : "vexo";
        const json::object* creature = Creatures::Find(world, id);
        data[name] = creature ? json::value(Creatures::Describe(world, *creature)) : json::value(nullptr);
    }
    return Json({{"data", data}});
}

} // namespace

const json::object* Creatures::Find(World& world, std::int64_t id) {
    for (const json::value& creature : world["creatures"].at("creatures").as_array()) {
        if (creature.at("id") == json::value(id)) return &creature.get_object();
    }
    return nullptr;
}

std::string Creatures::Genes(const json::object& creature) {
    std::string bits;
    const auto write = [&](int width, std::uint64_t value) {
        while (width-- > 0) bits += value >> width & 1 ? '1' : '0';
    };
    write(5, ClassValue(creature.at("class").as_string()));
    write(51, 0);
    const json::value* skin = creature.if_contains("bodySkin");
    write(9, skin ? skin->to_number<std::uint64_t>() : 0);
    write(9, creature.at("shape").to_number<std::uint64_t>());
    write(18, 0);
    for (const json::value& color : creature.at("colors").as_array())
        write(6, color.to_number<std::uint64_t>());

    // A part is written as its class and number, and perhaps what is special about it: "plant 2 grown
    // mystic".
    for (const char* type : {"eyes", "mouth", "ears", "horn", "back", "tail"}) {
        std::istringstream words(std::string(creature.at(type).as_string()));
        std::string partClass, special;
        unsigned number = 0, stage = 0, look = 0;
        words >> partClass >> number;
        while (words >> special) (special == "grown" ? stage : look) = 1;
        write(12, 0);
        write(3, stage);
        write(1, 0);
        write(9, look);
        for (int group = 0; group < 3; group++) {
            write(5, ClassValue(partClass));
            write(8, number);
        }
    }

    std::string genes = "0x";
    for (size_t at = 0; at < bits.size(); at += 4)
        genes += fmt::format("{:X}", std::stoi(bits.substr(at, 4), nullptr, 2));
    return genes;
}

std::vector<std::string> Creatures::Cards(const json::object& creature) {
    std::vector<std::string> cards;
    for (const char* part : {"mouth", "horn", "back", "tail"}) {
        const std::string kind(creature.at(part).as_string()); // "plant 2"
        const size_t space = kind.find(' ');
        cards.push_back(
            fmt::format("{}-{}-{:02}", kind.substr(0, space), part, std::stoi(kind.substr(space))));
    }
    return cards;
}

void AddCreatures(Routes& routes, World& world) {
    routes.On("POST", "/v1/vexos", [&](const Request& request) { return Roster(world, request.Json()); });

    routes.On("POST", "/graphql-server/graphql", [&](const Request& request) {
        return Query(world, std::string(request.Json().at("query").as_string()));
    });

    routes.On("GET", "/v1/gxp/get/get_gxp_by_game", [&](const Request& request) {
        json::array list;
        for (const auto& [name, id] : request.query) {
            const json::object* creature = Creatures::Find(world, std::atoll(id.c_str()));
            if (!creature) continue;
            constexpr std::int64_t cap = 12'500;
            const std::int64_t gained = creature->at("exp").to_number<std::int64_t>() * 8;
            list.push_back({{"vexo_id", creature->at("id")},
                            {"level", creature->at("level")},
                            {"xp", creature->at("exp")},
                            {"xp_to_level_up", 1000},
                            {"is_next_level_ascend", false},
                            {"remain_xp_vexo_game_cap", std::max<std::int64_t>(cap - gained, 0)},
                            {"remain_xp_vexo_cap", cap}});
        }
        return Json({{"vexo_xp_list", list}});
    });
}
