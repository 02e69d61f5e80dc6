/*
 * Checks the descriptions of types at run time: fields set by name, operations called with
 * converted arguments, events bound to operations, and values converted on request. The test types
 * are described with REFLECT, and the tests reach them through ClassType::Find or TypeOf and go on
 * to the field, method or event they need. The last test asks for new types from four threads at
 * once and compares the addresses it gets.
 */
#include "engine/core/Reflect.h"

#include <gtest/gtest.h>

#include <future>
#include <latch>

namespace {

// Wild isn't 1, so its value can't be mistaken for its position among the names.
enum class Mood { Calm, Wild = 5 };

struct Pet {
    virtual ~Pet() = default;
    std::string name = "Bo";
    int age = 3;
};

struct Home {
    int rooms = 2;
};

// Two bases hold data, so at least one of them starts at an offset within the object. Access to a
// field by name has to add that offset, which is why the tests call In on the result of FindField.
class Dragon : public Home, public Pet, public Object {
public:
    int Feed(int meals, const std::string& food, float warmth) {
        eaten += food + std::to_string(meals);
        return static_cast<int>(static_cast<float>(meals) * warmth);
    }
    void Greet(Dragon* other) { eaten += other ? "hello " + other->name : "nobody"; }
    int GetTwice() const { return age * 2; }
    void SetTwice(int twice) { age = twice / 2; }

    Mood mood = Mood::Calm;
    std::vector<std::optional<int>> teeth;
    OrderedMap<int, std::string> friends;
    Event<int> onFed;
    std::string eaten;

private:
    friend Reflection;
    double secret = 1.5;
};

} // namespace

REFLECT(Mood) {
    VALUES(Calm, Wild);
}
REFLECT(Pet) {
    FIELDS(name, age);
}
REFLECT(Home) {
    FIELDS(rooms);
}
REFLECT(Dragon, Home, Pet, Object) {
    FIELDS(mood, teeth, friends, onFed, eaten, secret);
    PROPERTY(twice, GetTwice, SetTwice);
    // food and warmth have defaults, meals has none. The single argument "4" thus gives 4 * 0.5 =
    // 2, and a call without arguments throws.
    METHOD(Feed).Named("meals, food=fish, warmth=0.5");
    METHODS(Greet);
}

namespace {

TEST(Type, FindsFieldsOfAllBases) {
    Dragon dragon;
    const ClassType& type = *ClassType::Find("Dragon");
    EXPECT_EQ(ClassType::Of(dragon), &type);
    EXPECT_TRUE(type.Is(*ClassType::Find("Pet")));

    std::string names;
    type.ForEachField([&](const Field& field, std::ptrdiff_t) { names += field.name + " "; });
    EXPECT_EQ(names, "rooms name age mood teeth friends onFed eaten secret twice ");

    const auto set = [&](const char* name, const char* text) {
        const auto field = type.FindField(name);
        return field->type->FromText(field->In(field.In(&dragon)), text);
    };
    EXPECT_TRUE(set("name", "Ember") && set("rooms", "7") && set("mood", "wild") && set("secret", "2.25"));
    // A fraction, a number too large for int, an unknown name, and a number in place of a name.
    // The refused texts leave age at 3.
    EXPECT_FALSE(set("age", "3.5") || set("age", "99999999999") || set("mood", "sleepy") || set("mood", "1"));
    EXPECT_EQ(dragon.name, "Ember");
    EXPECT_EQ(dragon.rooms, 7);
    EXPECT_EQ(dragon.mood, Mood::Wild);
    EXPECT_EQ(dragon.age, 3);

    const auto twice = type.FindField("twice");
    const int ten = 10;
    twice->set(twice.In(&dragon), &ten);
    EXPECT_EQ(dragon.age, 5);
}

TEST(Type, ConvertsArgumentsOfOperations) {
    Dragon dragon;
    const auto feed = ClassType::Find("Dragon")->FindMethod("Feed");
    EXPECT_EQ(feed->Invoke(&dragon, std::vector<Any>{"4"}).Get<int>(), 2);
    EXPECT_EQ(feed->Invoke(&dragon, std::vector<Any>{2.0, 7, 3}).Get<int>(), 6);
    EXPECT_EQ(dragon.eaten, "fish472");
    EXPECT_THROW(feed->Invoke(&dragon, std::vector<Any>{"many"}), std::invalid_argument);
    EXPECT_THROW(feed->Invoke(&dragon, {}), std::invalid_argument);
}

TEST(Type, BindsEventsToOperations) {
    Dragon dragon;
    auto other = std::make_unique<Dragon>();
    const EventType& event = *TypeOf<Event<int>>().AsEvent();
    // Without stored arguments Feed gets the event's own 9. The next binding stores "1" and "pie",
    // which are passed instead.
    event.Bind(&dragon.onFed, {other.get(), "Feed", {}});
    event.Bind(&dragon.onFed, {other.get(), "Feed", {"1", "pie"}});
    event.Bind(&dragon.onFed, {&dragon, "Greet", {other.get()}});
    dragon.onFed(9);
    EXPECT_EQ(other->eaten, "fish9pie1");
    EXPECT_EQ(dragon.eaten, "hello Bo");
    EXPECT_EQ(event.GetBindings(&dragon.onFed).size(), 3u);
    EXPECT_THROW(event.Bind(&dragon.onFed, {&dragon, "Sing", {}}), std::invalid_argument);
}

TEST(Any, ConvertsOnlyOnRequest) {
    const Any any = 5;
    EXPECT_EQ(any.Get<int>(), 5);
    EXPECT_EQ(any.As<float>(), nullptr);
    double wide = 0;
    EXPECT_TRUE(any.ConvertTo(TypeOf<double>(), &wide));
    EXPECT_EQ(wide, 5);
}

/// Provides many types that nobody has used before.
template <std::size_t Number>
struct Stranger {
    enum class Kind { One };
};

template <std::size_t... Numbers>
std::vector<const Type*> MeetStrangers(std::index_sequence<Numbers...>) {
    return {&TypeOf<typename Stranger<Numbers>::Kind>()...};
}

TEST(Type, ThreadsGetTheSameDescriptions) {
    // Counts the same four threads that the loop starts; with a higher count they would wait
    // forever. Releasing them together makes them ask for the same unused types at about the same
    // time.
    std::latch start(4);
    std::vector<std::future<std::vector<const Type*>>> answers;
    for (int i = 0; i < 4; ++i) {
        answers.push_back(std::async(std::launch::async, [&] {
            start.arrive_and_wait();
            return MeetStrangers(std::make_index_sequence<400>());
        }));
    }
    const std::vector<const Type*> first = answers[0].get();
    for (std::size_t i = 1; i < answers.size(); ++i) EXPECT_EQ(answers[i].get(), first);
}

} // namespace
