/*
 * Checks that callbacks, events and references notice when the objects behind them end, even in
 * the middle of a call. The listeners append to a string shared by the whole test, so its text
 * shows which of them were called and in what order.
 */
#include "engine/core/Callback.h"

#include <gtest/gtest.h>

namespace {

struct Listener : Object {
    explicit Listener(std::string& log, char name)
        : log(log)
        , name(name) {}
    void Hear(int value) { log += name + std::to_string(value); }
    // Takes no value, yet can be bound where an int is passed, which is then dropped.
    void HearPlain() { log += name; }

    std::string& log;
    char name;
};

TEST(Callback, ComparesOperationsAndEndsWithItsOwner) {
    std::string log;
    Listener a(log, 'a');
    auto b = std::make_unique<Listener>(log, 'b');
    const Callback<int> first(&a, &Listener::Hear);
    EXPECT_EQ(first, Callback<int>(&a, &Listener::Hear));
    EXPECT_NE(first, Callback<int>(&a, &Listener::HearPlain));
    EXPECT_NE(first, Callback<int>(b.get(), &Listener::Hear));

    const Callback<int> second(b.get(), [&](int value) { b->Hear(value); });
    EXPECT_EQ(second, Callback<int>(second));
    second(1);
    b.reset();
    EXPECT_FALSE(second);
    // Without the check of its owner, the lambda would run and use the null `b`.
    second(2);
    EXPECT_EQ(log, "b1");
}

TEST(Event, CallsTheListenersPresentWhenRaised) {
    std::string log;
    Listener a(log, 'a'), c(log, 'c');
    auto b = std::make_unique<Listener>(log, 'b');
    auto event = std::make_unique<Event<int>>();

    event->Add(&a, [&](int) {
        log += "[";
        event->Remove(&c, &Listener::Hear); // still called this time, since it was there at the start
        event->Add(&a, &Listener::HearPlain);
        b.reset();
    });
    event->Add(b.get(), &Listener::Hear);
    event->Add(&a, [](int) { throw std::runtime_error("on purpose"); });
    event->Add(&c, &Listener::Hear);
    event->Add(&a, [&](int) { event.reset(); }); // destroys the event that is being raised
    event->Add(&c, &Listener::HearPlain);

    const Log::Capture logged;
    (*event)(7);
    // "[" comes from the first lambda. `b` has ended and stays silent, the exception is logged
    // without stopping the rest, and "c7" is the removed listener. The last "c" is called although
    // the event is gone by then. The listener added during the call would have written an "a".
    EXPECT_EQ(log, "[c7c");
    EXPECT_TRUE(logged.Contains("on purpose"));
}

TEST(Event, SetAddsAListenerOnlyOnce) {
    std::string log;
    Listener a(log, 'a');
    Event<int> event;
    event.AddFromLayout({&a, &Listener::HearPlain}, std::make_shared<int>());
    event.Set(&a, &Listener::Hear);
    event.Set(&a, &Listener::Hear);
    event(1);
    // The first "a" is the layout's listener and "a1" the other. Adding that one twice would give
    // "aa1a1".
    EXPECT_EQ(log, "aa1");

    event.Clear();
    event(2);
    EXPECT_EQ(log, "aa1a") << "listeners bound by a layout stay";
}

TEST(Event, SetReplacesALambdaFromTheSameLine) {
    std::string log;
    Listener a(log, 'a'), b(log, 'b');
    Event<> event;
    // Each call makes a lambda of the same type with another number. For the same owner the later
    // one replaces the earlier, so 1 is never written.
    const auto show = [&](Listener& row, int number) {
        event.Set(&row, [&log, number] { log += fmt::format("{}", number); });
    };
    show(a, 1);
    show(a, 2);
    show(b, 3);
    event();
    EXPECT_EQ(log, "23") << "each owner has its own lambda";

    // Both have the same type, which here says nothing about their origin, so the second must not
    // replace the first.
    const std::function<void()> one = [&] { log += "one"; }, two = [&] { log += "two"; };
    event.Clear();
    event.Set(one);
    event.Set(two);
    event();
    EXPECT_EQ(log, "23onetwo") << "a std::function may come from anywhere";
}

TEST(Ref, IsNullAfterTheObjectsEnd) {
    struct Named {
        virtual ~Named() = default;
        virtual char Name() const = 0;
    };
    struct Person : Object, Named {
        char Name() const override { return 'p'; }
    };
    auto person = std::make_unique<Person>();
    const Ref<Person> byClass = person.get();
    // Named isn't derived from Object, yet the reference has to notice the end of the Person
    // behind it.
    const Ref<Named> byInterface = static_cast<Named*>(person.get());
    EXPECT_EQ(byInterface->Name(), 'p');

    person.reset();
    EXPECT_FALSE(byClass);
    EXPECT_EQ(byInterface, nullptr);
    // WasSet tells a reference whose object has ended from one that never had any, though both
    // compare equal to null.
    EXPECT_TRUE(byInterface.WasSet());
    EXPECT_THROW(byInterface->Name(), NullRefError);
}

} // namespace
