/*
 * Checks how records declared with REFLECT become JSON and how JSON fills them again. Tour gathers
 * the kinds of fields that need their own treatment, such as inherited ones, optionals, maps,
 * shared records and a property. Some tests write a Tour, read the text and write it again, while
 * others feed it values that don't fit and look at which defaults survive. Refused values are
 * reported through the log, so a Log::Capture has to exist before the reading starts.
 */
#include "engine/data/JsonRecord.h"
#include "engine/core/Log.h"
#include "engine/core/Reflect.h"
#include "engine/data/Date.h"

#include <gtest/gtest.h>

namespace {

enum class Access { Public, Private, GuildOnly };

// The defaults are neither zero nor empty, so that a test can tell a field that JSON left alone
// from one that was cleared.
struct Prize {
    std::string id = "gold";
    float amount = 1000;
};

struct Member {
    std::string name = "nobody";
    int level = 1;
};

struct Tour : Member {
    Access access = Access::Public;
    std::optional<int> winner;
    std::optional<std::string> guild;
    Prize prize;
    std::vector<Member> members;
    OrderedMap<int, Prize> prizes;
    std::shared_ptr<const Prize> shared;
    std::vector<std::shared_ptr<Tour>> inner;
    Json extra;
    Date startAt = Date::Of(2020, 1, 1);
    std::uint64_t seed = 0;
    double ratio = 0;
    bool isOpen = true;
    int secret = 7;

    // The property fee is a second way to reach prize. The getter returns a copy, so a change made
    // to that copy takes effect only once SetFee stores it.
    Prize GetFee() const { return prize; }
    void SetFee(const Prize& fee) { prize = fee; }
};

} // namespace

REFLECT(Access) {
    VALUES(Public, Private, GuildOnly);
}
REFLECT(Prize) {
    FIELDS(id, amount);
}
REFLECT(Member) {
    FIELDS(name, level);
}
// The fields of Member come first in the written text, then those of Tour in the order listed
// here.
REFLECT(Tour, Member) {
    FIELDS(access, winner, guild, prize, members, prizes, shared, inner, extra, startAt, seed, ratio, isOpen);
    // JSON can set this field under its other key, but it isn't written, so "_secret" is absent
    // from all the texts expected below.
    FIELD(secret).Key("_secret").OnlyRead();
    PROPERTY(fee, GetFee, SetFee);
}

namespace {

TEST(JsonRecord, SurvivesWritingAndReading) {
    Tour tour;
    tour.name = "Cup";
    tour.access = Access::GuildOnly;
    tour.winner = 5;
    tour.members = {{"Bo", 3}, {}};
    // 30 goes in before 2 and has to stay first, since an OrderedMap keeps the order of insertion.
    // The amount 0.1f must be written as 0.1, not with the extra digits it would show as a double.
    tour.prizes[30] = {"gem", 0.1f};
    tour.prizes[2] = {};
    tour.shared = std::make_shared<Prize>(Prize{"dust", 5});
    tour.inner = {std::make_shared<Tour>(), nullptr};
    tour.extra = Json::List({1, {{"x", nullptr}}});
    // A double can't hold this number exactly, so a detour through one would change the text.
    tour.seed = UINT64_MAX;
    const std::string text = JsonRecord::ToText(tour);
    EXPECT_TRUE(text.starts_with(
        R"({"name":"Cup","level":1,"access":2,"winner":5,"guild":null,"prize":{"id":"gold","amount":1000},)"
        R"("members":[{"name":"Bo","level":3},{"name":"nobody","level":1}],)"
        R"("prizes":{"30":{"id":"gem","amount":0.1},"2":{"id":"gold","amount":1000}},)"
        R"("shared":{"id":"dust","amount":5},"inner":[{"name":"nobody")"))
        << text;
    EXPECT_TRUE(text.ends_with(R"("extra":[1,{"x":null}],"startAt":"2020-01-01T00:00:00Z",)"
                               R"("seed":18446744073709551615,"ratio":0,"isOpen":true,)"
                               R"("fee":{"id":"gold","amount":1000}})"))
        << text;

    const auto read = JsonRecord::Read<Tour>(text);
    ASSERT_TRUE(read);
    // The records have no operator==, so equal texts stand in for equal fields. This says nothing
    // about secret, which isn't part of the text.
    EXPECT_EQ(JsonRecord::ToText(*read), text);
    EXPECT_EQ(JsonRecord::ToJson(*read), Json::Parse(text));
    EXPECT_EQ(JsonRecord::ToText(*JsonRecord::Read<Tour>(Json::Parse(text))), text);
}

TEST(JsonRecord, MatchesKeysInAnyCaseAndKeepsOtherFields) {
    Tour tour;
    tour.winner = 5;
    tour.members = {{"old", 1}};
    const auto shared = std::make_shared<Prize>();
    tour.shared = shared;
    // "LEVEL" and "level" mean the same field, and the later one wins with 3. The unknown list
    // contains a "name" of its own, which has to be skipped along with the list and must not reach
    // tour.name.
    ASSERT_TRUE(JsonRecord::Fill(tour, R"({"NAME": "x", "unknown": [{"name": 1}, []], "LEVEL": 2, "level": 3,
        "_secret": 8, "access": "guildonly", "winner": null, "isOpen": null, "startAt": "", "guild": "g",
        "prize": {"amount": 5}, "members": [{"level": 9}], "shared": {"amount": 1}})"));
    EXPECT_EQ(tour.name, "x");
    EXPECT_EQ(tour.level, 3);
    EXPECT_EQ(tour.secret, 8);
    EXPECT_EQ(tour.access, Access::GuildOnly);
    // Null empties an optional, but leaves a plain field such as isOpen as it was. An empty text
    // likewise leaves the date unchanged.
    EXPECT_EQ(tour.winner, std::nullopt);
    EXPECT_TRUE(tour.isOpen);
    EXPECT_EQ(tour.startAt, Date::Of(2020, 1, 1));
    EXPECT_EQ(tour.guild, "g");
    // A nested record is filled in place and keeps the fields that JSON doesn't mention. The
    // elements of a list are made anew instead, so "old" gives way to the default name below.
    EXPECT_EQ(tour.prize.id, "gold");
    EXPECT_EQ(tour.prize.amount, 5);
    ASSERT_EQ(tour.members.size(), 1u);
    EXPECT_EQ(tour.members[0].name, "nobody");
    EXPECT_EQ(tour.shared->amount, 1);
    EXPECT_EQ(shared->amount, 1000) << "others may share the old record";

    // The JSON changes the value that the getter returns.
    ASSERT_TRUE(JsonRecord::Fill(tour, R"({"fee": {"id": "gem"}})"));
    EXPECT_EQ(tour.prize.id, "gem");
    EXPECT_EQ(tour.prize.amount, 5);
}

TEST(JsonRecord, SkipsValuesThatDontFit) {
    Log::Capture log;
    // The empty first record moves the other one to index 1, which shows that the logged paths
    // count list elements.
    const auto tours =
        JsonRecord::Read<std::vector<Tour>>(R"([{}, {"members": [{"level": "many"}, {"level": 2.5},
        {"level": 99999999999}, {"level": "12"}, {"level": 4.0}], "prizes": {"x": {}, "5": {"amount": []}},
        "winner": {}, "startAt": "soon", "seed": -1, "prize": 3, "access": 3, "ratio": "0.5", "name": 12}])");
    ASSERT_TRUE(tours);
    const Tour& tour = tours->at(1);
    std::vector<int> levels;
    for (const Member& member : tour.members) levels.push_back(member.level);
    // A member whose level is refused still joins the list with the default of 1. The text "12"
    // and the number 4.0 do fit an int, whereas 2.5 and 99999999999 don't.
    EXPECT_EQ(levels, (std::vector{1, 1, 1, 12, 4}));
    // The key "x" isn't an int, so its whole entry is dropped. The entry for 5 stays, although its
    // amount is refused.
    EXPECT_EQ(tour.prizes.Count(), 1u);
    EXPECT_EQ(tour.winner, std::nullopt);
    EXPECT_EQ(tour.seed, 0u);
    EXPECT_EQ(tour.access, Access::Public) << "there's no fourth value";
    EXPECT_EQ(tour.ratio, 0.5);
    EXPECT_EQ(tour.name, "12");
    for (const char* path :
         {"[1].members[0].level", "[1].members[1].level", "[1].members[2].level", "[1].prizes.x",
          "[1].prizes.5.amount", "[1].winner", "[1].startAt", "[1].seed", "[1].prize", "[1].access"}) {
        EXPECT_TRUE(log.Contains("Key [" + std::string(path) + "] : value [")) << path << log.Text();
    }
    // There is one line for each path above and no more: the converted values "12", 4.0, "0.5" and
    // the name 12 aren't reported.
    EXPECT_EQ(std::ranges::count(log.Text(), '\n'), 10) << log.Text();
}

TEST(JsonRecord, RejectsAnotherKindOfValue) {
    Log::Capture log;
    // If the outermost value is of the wrong kind, there is no result at all, unlike an unfit
    // value deeper inside, which only costs its own field.
    EXPECT_FALSE(JsonRecord::Read<Tour>("[]"));
    EXPECT_FALSE(JsonRecord::Read<Tour>("null"));
    EXPECT_FALSE(JsonRecord::Read<Tour>("{\"name\":"));
    EXPECT_FALSE(JsonRecord::Read<Tour>("5"));
    EXPECT_FALSE(JsonRecord::Read<std::vector<Tour>>("{}"));
    EXPECT_FALSE(JsonRecord::Read<std::vector<Tour>>(Json()));
    EXPECT_FALSE(JsonRecord::Read<std::vector<std::string>>("{}"));
    EXPECT_TRUE(log.Contains("[an object] is not list of text"));
}

TEST(JsonRecord, LogsRecordsWithoutReflect) {
    // Without REFLECT there are no fields to go through. The records are still written as empty
    // objects, so only the log tells that the level is lost.
    struct Forgotten {
        int level = 3;
    };
    Log::Capture log;
    EXPECT_EQ(JsonRecord::ToText(std::vector<Forgotten>(2)), "[{},{}]");
    EXPECT_TRUE(log.Contains("Forgotten has no REFLECT"));
}

TEST(JsonRecord, LenientRulesReadNumbersFromText) {
    Log::Capture log;
    const Json json{{"level", " 12"}, {"ratio", "1e2"}, {"isOpen", 1}, {"_secret", "twelve"}, {"winner", 3}};
    const auto tour = JsonRecord::Read<Tour>(json, {.lenient = true});
    ASSERT_TRUE(tour);
    EXPECT_EQ(tour->level, 12);
    EXPECT_EQ(tour->ratio, 100);
    // Under lenient rules, a value that can't be read resets its field: isOpen becomes false and
    // secret becomes 0, not their defaults of true and 7. The ordinary rules keep the default.
    EXPECT_FALSE(tour->isOpen);
    EXPECT_EQ(tour->secret, 0);
    EXPECT_EQ(tour->winner, 3);
    EXPECT_TRUE(log.Contains("Key [isOpen] : value [1] is not bool"));
    EXPECT_TRUE(log.Contains("Key [_secret] : value [twelve] is not int"));
}

TEST(JsonRecord, UsesConverters) {
    // A converter replaces the usual treatment of one type wherever it occurs, here in prize,
    // prizes and fee. The functions get untyped pointers, so their casts must name the same type
    // as TypeOf. The reader's return value tells whether the JSON fitted.
    const JsonRecord::Converter converters[] = {
        {TypeOf<Prize>(),
         [](void* value, const Json& from) {
             static_cast<Prize*>(value)->id = from.Text();
             return from.IsText();
         },
         [](const void* value) { return Json(static_cast<const Prize*>(value)->id); }}};
    // winner, guild and shared hold nothing, so skipNull leaves their keys out of the text below.
    const JsonRecord::WriteRules rules{.enumNames = true, .skipNull = true, .converters = converters};
    Tour tour;
    tour.prizes[1] = {"gem", 1};
    const std::string text = JsonRecord::ToText(tour, rules);
    EXPECT_EQ(text, R"({"name":"nobody","level":1,"access":"Public","prize":"gold","members":[],)"
                    R"("prizes":{"1":"gem"},"inner":[],"startAt":"2020-01-01T00:00:00Z","seed":0,"ratio":0,)"
                    R"("isOpen":true,"fee":"gold"})");
    // Reading needs the converters again, because a bare "gem" isn't the object that a Prize is
    // otherwise read from. Only the id makes the trip, since the text contains no amounts.
    const auto read = JsonRecord::Read<Tour>(text, {.converters = converters});
    ASSERT_TRUE(read);
    EXPECT_EQ(read->prizes.At(1).id, "gem");
}

} // namespace
