/*
 * Answers questions about the creatures in the world's documents: who holds or may use them,
 * whether they fit a search, and what their genes, cards and stats are. `Part` parses the text of
 * one body part, and the searches, genes, cards and stats all build on it, so a change to that
 * format reaches all of them. Requests for a roster pass through `Matches` and get short entries,
 * while queries by id get the full description. Nothing is cached: each call reads the documents
 * again, and `Transfer` and `GainExp` change a creature in place.
 */
#include "Creatures.h"

#include "Dates.h"
#include "JsonBody.h"
#include "Market.h"
#include "Page.h"
#include "Routes.h"
#include "Topics.h"
#include "World.h"
#include "battle/BattleState.h"
#include "models/creatures/BaseStats.h"

#include <fmt/core.h>

#include <algorithm>
#include <array>
#include <charconv>
#include <sstream>

namespace {

// The numbers are those that the genes use, and they fit into the 5 bits that `Genes` writes for a
// class. An unknown name throws, so a misspelled class in the documents fails here instead of
// producing wrong genes.
std::uint64_t ClassValue(std::string_view name) {
    constexpr std::pair<std::string_view, int> values[] = {{"beast", 0}, {"bug", 1},     {"bird", 2},
                                                           {"plant", 3}, {"aquatic", 4}, {"reptile", 5},
                                                           {"mech", 16}, {"dawn", 17},   {"dusk", 18}};
    for (const auto& [known, value] : values) {
        if (known == name) return value;
    }
    throw std::runtime_error(fmt::format("unknown class {}", name));
}

/// The GXP that a creature can gain per day, and for one victory.
constexpr std::int64_t dailyExp = 12'500, victoryExp = 500;

/// Returns the GXP needed for the next level.
std::int64_t NeededExp(const json::object& creature) {
    // The need grows with the level: level 3 needs 3000. `GainExp` relies on this reading the
    // current level each time.
    return 1000 * creature.at("level").as_int64();
}

/// Returns the GXP gained since midnight UTC.
std::int64_t LearnedToday(const json::object& creature) {
    // The count is stored together with its day. A count from an earlier day is taken as 0, so
    // nothing has to reset it at midnight.
    const json::value* today = creature.if_contains("today");
    return today && today->at("day") == Dates::Today() ? today->at("exp").as_int64() : 0;
}

// Eyes and ears are parts, too, but have no cards. This order is also the order of the list that
// `Cards` returns.
constexpr std::array abilityParts{"mouth", "horn", "back", "tail"};
/// A grown part has a second card, whose number is this much higher.
constexpr int secondCardOffset = 12;

/// A part is written as its class and number, perhaps with "grown" or "mystic": "plant 2 grown mystic".
struct Part {
    // Keeps the pointer `type` without copying the text, so it must outlive the part. The callers
    // here pass string literals.
    Part(const json::object& creature, const char* type)
        : type(type) {
        std::istringstream words(std::string(creature.at(type).as_string()));
        // "plant 2 grown mystic" gives the kind "plant" and the number 2; the loop then reads the
        // remaining words in whatever order they come.
        words >> kind >> number;
        for (std::string special; words >> special;) {
            if (special == "grown") {
                isGrown = true;
            } else { // "mystic"
                isMystic = true;
            }
        }
    }

    // For the tail "plant 2 grown" this is "plant-tail-02", and the second card is
    // "plant-tail-14". The number is padded to two digits.
    std::string GetCard() const { return fmt::format("{}-{}-{:02}", kind, type, number); }
    std::string GetSecondCard() const {
        return fmt::format("{}-{}-{:02}", kind, type, number + secondCardOffset);
    }
    // The options are read only for a grown part, which then must have an entry there, as `at`
    // throws without one. The value 1 selects the second card.
    bool UsesSecondCard(const json::object& options) const { return isGrown && options.at(type) == 1; }

    const char* type;
    std::string kind;
    int number = 0;
    bool isGrown = false;
    bool isMystic = false;
};

// `Genes` writes the parts in this order, so changing it would put them in the wrong places of the
// genes.
std::vector<Part> ReadParts(const json::object& creature) {
    std::vector<Part> parts;
    for (const char* type : {"eyes", "mouth", "ears", "horn", "back", "tail"})
        parts.emplace_back(creature, type);
    return parts;
}

/// The possible origins, in the order of their numbers in the genes.
constexpr std::array<std::string_view, 3> origins{"origin", "meo", "meo_2"};

/// Returns a criterion of a search; null if it is missing, null or an empty list.
const json::value* GetCriterion(const json::object& search, const char* member) {
    const json::value* wanted = search.if_contains(member);
    const bool isOpen = !wanted || wanted->is_null() || (wanted->is_array() && wanted->get_array().empty());
    return isOpen ? nullptr : wanted;
}

bool Has(const json::value& list, std::string_view text) {
    return std::ranges::find(list.as_array(), json::value(text)) != list.as_array().end();
}

/// Whether any part has one of the wanted abilities. True if none are wanted.
bool HasWantedAbility(const std::vector<Part>& parts, const json::object& wanted) {
    // Tells a search without any abilities, which every creature passes, from one whose abilities
    // weren't found. Lists that are present but empty count as nothing wanted.
    bool isAnyWanted = false;
    for (const auto& [type, abilities] : wanted) {
        if (abilities.as_array().empty()) continue;
        isAnyWanted = true;
        // `type` needn't be compared with the part's, as the names of cards contain it.
        for (const Part& part : parts) {
            // One hit is enough, whichever type it is for: wanting a horn and a tail finds
            // creatures that have either. A grown part can be found by both of its cards.
            if (Has(abilities, part.GetCard())) return true;
            if (part.isGrown && Has(abilities, part.GetSecondCard())) return true;
        }
    }
    return !isAnyWanted;
}

json::object Show(const json::object& creature) {
    return {{"id", creature.at("id")},
            {"gxp", creature.at("exp")},
            {"owner_address", Creatures::GetWallet(creature)},
            {"genes_512", Creatures::Genes(creature)}};
}

bool IsLentTo(World& world, const json::value& player, const json::object& creature) {
    // `player` may come straight from a search, so a value that isn't a string, or a name that
    // isn't known, means "not lent" and doesn't throw.
    const json::value* known =
        player.is_string() ? world["players"].if_contains(player.get_string()) : nullptr;
    return known && std::ranges::any_of(known->at("delegated").as_array(), [&](const json::value& lent) {
               return lent.at("id") == creature.at("id");
           });
}

/// Returns the player who may use a creature: its borrower or, if there is none, its owner.
json::value FindUser(World& world, const json::object& creature) {
    // Loans between players come first, then those of the guilds; the first borrower found wins. A
    // guild's entry with a null borrower isn't in use at the moment, so the search goes on past
    // it.
    for (const auto& [player, data] : world["players"]) {
        if (IsLentTo(world, player, creature)) return player;
    }
    for (const auto& [name, guild] : world["guilds"].at("guilds").as_object()) {
        for (const auto& [pool, borrower] : {std::pair("vault", "rentedBy"), {"delegated", "assignedTo"}}) {
            for (const json::value& lent : guild.at(pool).as_array()) {
                if (lent.at("fighterID") == creature.at("id") && !lent.at(borrower).is_null())
                    return lent.at(borrower);
            }
        }
    }
    return creature.at("owner");
}

/// Returns a page of the creatures of a player or wallet.
Response Roster(World& world, const JsonBody& search) {
    const json::value* player = GetCriterion(search, "clientID");
    const json::value* address = GetCriterion(search, "ownerAddress");
    const json::value* withLent = GetCriterion(search, "includeDelegate");
    json::array roster;
    for (const json::value& one : world["creatures"].at("creatures").as_array()) {
        const json::object& creature = one.get_object();
        const json::value& owner = creature.at("owner");
        // Each of the three ways is enough by itself, and a creature that fits several is still
        // listed once. A search with neither a player nor an address finds nothing. Lent creatures
        // appear only if the search names a player and sets `includeDelegate` to true.
        const bool isTheirs =
            (player && owner == *player) ||
            (address && json::value(Creatures::GetWallet(creature)) == *address) ||
            (player && withLent && withLent->as_bool() && IsLentTo(world, *player, creature));
        if (isTheirs && Creatures::Matches(creature, search)) roster.push_back(Show(creature));
    }
    // The page is cut after filtering, so the offset counts matching creatures and not all
    // creatures.
    return Json(Page(roster, search.at("offset").to_number<long>(), search.at("limit").to_number<long>()));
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

// The owner appears twice: `owner` is the wallet that holds the creature, while the profile's name
// comes from the player in the creature's own `owner` member. The id is text here, but a number in
// `Show`.
json::object Creatures::Describe(World& world, const json::object& creature) {
    const json::value& profile = world.Player(creature.at("owner").as_string()).at("profile");
    return {{"id", std::to_string(creature.at("id").as_int64())},
            {"name", creature.at("name")},
            {"class", creature.at("class")},
            {"owner", GetWallet(creature)},
            {"ownerProfile", {{"name", profile.at("name")}}},
            {"newGenes", Creatures::Genes(creature)},
            {"breedCount", 0},
            {"hasMysticSuit", creature.contains("suit")},
            {"equipment", Equipment(creature)},
            {"gxpInfo",
             {{"level", creature.at("level")},
              {"xp", creature.at("exp")},
              {"xpToLevelUp", NeededExp(creature)},
              {"shouldAscend", false}}},
            {"delegationState", nullptr},
            {"order", Market::GetOrder(world, creature)}};
}

namespace {

/// Answers a query for one creature, as "vexo", or for several, as "vexo0", "vexo1" and so on. Ignores
/// everything in the query except the ids.
Response AnswerQuery(World& world, const std::string& query) {
    constexpr std::string_view sign = "vexoId"; // each id follows this word
    // With several creatures, the query names its results itself, starting with "vexo0". The word
    // searched for below, "vexoId", doesn't contain that, so a query for one creature isn't
    // mistaken for one for several.
    const bool isForSeveral = query.find("vexo0") != std::string::npos;
    json::object data;
    for (size_t at = query.find(sign); at != std::string::npos; at = query.find(sign, at)) {
        // Skips whatever stands between the word and the number, such as a colon and a quote. The
        // next search starts at this digit, so the loop always moves forward.
        at = query.find_first_of("0123456789", at + sign.size());
        if (at == std::string::npos) break;
        std::int64_t id = 0;
        std::from_chars(query.data() + at, query.data() + query.size(), id);
        // The results are numbered by the entries made so far: the ids 12 and 7 become "vexo0" and
        // "vexo1". An unknown id gets null and still takes its number, which keeps the later ones
        // in step with the query.
        const std::string name = isForSeveral ? fmt::format("vexo{}", data.size()) : "vexo";
        const json::object* creature = Creatures::Find(world, id);
        data[name] = creature ? json::value(Creatures::Describe(world, *creature)) : json::value(nullptr);
    }
    return Json({{"data", data}});
}

} // namespace

// Returns null if there is no such creature. The pointer leads into the world's document, so don't
// hold on to it while creatures are added or removed.
const json::object* Creatures::Find(World& world, std::int64_t id) {
    for (const json::value& creature : world["creatures"].at("creatures").as_array()) {
        if (creature.at("id") == json::value(id)) return &creature.get_object();
    }
    return nullptr;
}

// Only a creature that was transferred has a `wallet` member. Until then, the owner's name serves
// as the address.
std::string Creatures::GetWallet(const json::object& creature) {
    const json::value* moved = creature.if_contains("wallet");
    return std::string((moved ? *moved : creature.at("owner")).as_string());
}

// Takes the id as text, as the contracts decode it. The result is the stored creature itself, so
// changes to it are changes to the world.
json::object& Creatures::FindOwned(World& world, const std::string& id, const std::string& wallet) {
    for (json::value& creature : world["creatures"].at("creatures").as_array()) {
        json::object& one = creature.as_object();
        if (std::to_string(one.at("id").as_int64()) == id && GetWallet(one) == wallet) return one;
    }
    throw std::runtime_error(fmt::format("Vexo {} isn't in that wallet", id));
}

// Finds the receiver by either of a player's two addresses. It throws before changing anything if
// the sender doesn't hold the creature or nobody has the receiving address. An open offer is left
// alone, so the callers in the contracts remove it afterwards.
void Creatures::Transfer(World& world, const std::string& id, const std::string& from,
                         const std::string& to) {
    json::object& creature = FindOwned(world, id, from);
    for (const auto& [player, data] : world["players"]) {
        const json::value& profile = data.at("profile");
        if (profile.at("primaryAddress") != json::value(to) &&
            profile.at("secondaryAddress") != json::value(to))
            continue;
        creature["owner"] = player;
        // The owner alone wouldn't tell which of the player's two wallets holds the creature, so
        // the exact address is stored as well.
        creature["wallet"] = to;
        return;
    }
    throw std::runtime_error("Nobody here has the wallet " + to);
}

// While a creature is lent, only its borrower may use it, not its owner.
bool Creatures::MayUse(World& world, const std::string& player, const json::object& creature) {
    return FindUser(world, creature) == json::value(player);
}

// A creature must pass all criteria that are given; those that are missing, null or empty lists
// are skipped.
bool Creatures::Matches(const json::object& creature, const json::object& search) {
    const json::value* classes = GetCriterion(search, "classes");
    if (classes && !Has(*classes, creature.at("class").as_string())) return false;

    const std::vector<Part> parts = ReadParts(creature);
    std::ptrdiff_t pureness = 0; // how many parts are of the same class
    // Counts, for each part, the parts that share its class, and keeps the highest count. Three
    // plants, two bugs and a bird give 3. The class of the creature itself doesn't count.
    for (const Part& part : parts)
        pureness = std::max(pureness, std::ranges::count(parts, part.kind, &Part::kind));
    const json::value* least = GetCriterion(search, "purenessMin");
    const json::value* most = GetCriterion(search, "purenessMax");
    if ((least && pureness < least->to_number<int>()) || (most && pureness > most->to_number<int>()))
        return false;

    const std::ptrdiff_t mystic = std::ranges::count(parts, true, &Part::isMystic);
    if (const json::value* collections = GetCriterion(search, "collections")) {
        const json::value* origin = creature.if_contains("origin");
        // "mystic" is listed among the collections but isn't an origin: it fits any creature with
        // at least one mystic part. One fitting collection is enough.
        const bool fitsAsMystic = mystic > 0 && Has(*collections, "mystic");
        const bool fitsByOrigin = origin && Has(*collections, origin->as_string());
        if (!fitsAsMystic && !fitsByOrigin) return false;
    }
    const json::value* mysticWanted = GetCriterion(search, "collectibleCount");
    // A count of 0 means the same as none, so it doesn't restrict the search to creatures without
    // mystic parts. Any higher count must match exactly.
    const int count = mysticWanted ? mysticWanted->to_number<int>() : 0;
    if (count > 0 && mystic != count) return false;

    const json::value* wanted = GetCriterion(search, "parts");
    return !wanted || HasWantedAbility(parts, wanted->as_object());
}

// Builds the genes as a text of binary digits and then turns it into hexadecimal. The fields have
// no separators, so each width and its place matter. Before the parts come 92 bits and 6 for each
// color, which makes 128 with six colors. Each of the six parts takes 64 bits, which then adds up
// to 512.
std::string Creatures::Genes(const json::object& creature, const json::object* options) {
    std::string bits;
    const auto write = [&](int width, std::uint64_t value) {
        // The highest bit comes first, so 3 in 5 bits is "00011". Bits of the value beyond the
        // width are dropped.
        for (int bit = width - 1; bit >= 0; bit--) bits += value >> bit & 1 ? '1' : '0';
    };
    write(5, ClassValue(creature.at("class").as_string()));
    write(45, 0); // clients skip these bits
    std::ptrdiff_t originNumber = 0;
    // Numbers start at 1, as 0 stands for a creature without an origin: "meo" is written as 2.
    if (const json::value* origin = creature.if_contains("origin"))
        originNumber =
            std::ranges::find(origins, std::string_view(origin->as_string())) - origins.begin() + 1;
    write(5, static_cast<std::uint64_t>(originNumber));
    write(1, 0); // skipped, too
    const json::value* skin = creature.if_contains("bodySkin");
    write(9, skin ? skin->to_number<std::uint64_t>() : 0);
    write(9, creature.at("shape").to_number<std::uint64_t>());
    write(18, 0); // two more shapes, which no creature here has
    for (const json::value& color : creature.at("colors").as_array())
        write(6, color.to_number<std::uint64_t>());

    for (const Part& part : ReadParts(creature)) {
        // Eyes and ears keep their own state even with options, which are looked up only for parts
        // that have cards.
        const bool hasCard = std::ranges::count(abilityParts, std::string_view(part.type)) > 0;
        // With options, a grown part is written as grown only if it uses its second card.
        const bool isShownGrown = options && hasCard ? part.UsesSecondCard(*options) : part.isGrown;
        write(12, 0); // reserved
        write(3, isShownGrown);
        write(1, 0); // `skinInheritAbility`
        write(9, part.isMystic);
        for (int group = 0; group < 3; group++) { // three groups, which are the same here
            // Each group takes 13 bits: "plant 2" becomes 00011 and 00000010.
            write(5, ClassValue(part.kind));
            write(8, static_cast<std::uint64_t>(part.number));
        }
    }

    std::string genes = "0x";
    // Four bits make one digit, so the total must be a multiple of 4. A dusk creature starts with
    // 10010 and then zeros, which gives "0x90".
    for (size_t at = 0; at < bits.size(); at += 4)
        genes += fmt::format("{:X}", std::stoi(bits.substr(at, 4), nullptr, 2));
    return genes;
}

// Returns one card for each part that has any. Without options it's always the first card, even
// for a grown part.
std::vector<std::string> Creatures::Cards(const json::object& creature, const json::object* options) {
    std::vector<std::string> cards;
    for (const char* type : abilityParts) {
        const Part part(creature, type);
        const bool isSecond = options && part.UsesSecondCard(*options);
        cards.push_back(isSecond ? part.GetSecondCard() : part.GetCard());
    }
    return cards;
}

Stats Creatures::GetStats(const json::object& creature) {
    // Genes number the classes 0 to 5 and 16 to 18, clients 0 to 8.
    const auto getClass = [](std::string_view name) {
        constexpr int gapStart = 6, gapEnd = 16;
        const auto value = static_cast<int>(ClassValue(name));
        // Closes the gap between the two ranges: mech turns from 16 into 6, and dusk from 18 into
        // 8.
        return static_cast<CharacterClass>(value < gapEnd ? value : value - gapEnd + gapStart);
    };
    // The creature's own class comes first, followed by those of its six parts, so the decoder
    // gets seven classes.
    std::vector classes{getClass(creature.at("class").as_string())};
    for (const Part& part : ReadParts(creature)) classes.push_back(getClass(part.kind));
    const auto [hp, speed, skill, morale] = GenesDecoder::GetBaseStats(classes);
    return {hp, speed, skill, morale};
}

// Credits one victory and returns the GXP that was really gained, which is 0 for an unknown id or
// once the daily limit is reached. At 500 each, 25 victories fill a day.
std::int64_t Creatures::GainExp(World& world, std::int64_t id) {
    json::array& all = world["creatures"].at("creatures").as_array();
    const auto found =
        std::ranges::find(all, id, [](const json::value& one) { return one.at("id").as_int64(); });
    if (found == all.end()) return 0;
    json::object& creature = found->as_object();
    const std::int64_t before = LearnedToday(creature);
    // Near the limit, only the rest is granted: after 12,400 it would be 100.
    const std::int64_t learned = std::min(victoryExp, dailyExp - before);
    creature["today"] = {{"day", Dates::Today()}, {"exp", before + learned}};
    std::int64_t exp = creature.at("exp").as_int64() + learned;
    // The need must be subtracted before the level rises, since `NeededExp` depends on the level.
    // At level 2 with 1800, a victory makes 2300, which leaves level 3 with 300.
    while (exp >= NeededExp(creature)) {
        exp -= NeededExp(creature);
        creature["level"] = creature.at("level").as_int64() + 1;
    }
    creature["exp"] = exp;
    return learned;
}

// The handlers keep a reference to `world`, so it must outlive the routes.
void AddCreatures(Routes& routes, World& world) {
    routes.On("POST", "/v1/vexos",
              [&](const Request& request) { return Roster(world, request.ParseBody()); });

    routes.On("POST", "/graphql-server/graphql", [&](const Request& request) {
        return AnswerQuery(world, std::string(request.ParseBody().at("query").as_string()));
    });

    routes.On("GET", "/v1/gxp/get/get_gxp_by_game", [&](const Request& request) {
        json::array list;
        // Only the values of the query's parameters matter, not their names. Unknown ids are left
        // out of the list, unlike in `AnswerQuery`, which returns null for them.
        for (const auto& [name, id] : request.query) {
            const json::object* creature = Creatures::Find(world, std::atoll(id.c_str()));
            if (!creature) continue;
            list.push_back({{"vexo_id", creature->at("id")},
                            {"level", creature->at("level")},
                            {"xp", creature->at("exp")},
                            {"xp_to_level_up", NeededExp(*creature)},
                            {"is_next_level_ascend", false},
                            {"remain_xp_vexo_game_cap", dailyExp - LearnedToday(*creature)},
                            {"remain_xp_vexo_cap", dailyExp}});
        }
        return Json({{"vexo_xp_list", list}});
    });
}
