/*
 * Checks the order and lifetime of signal handlers by letting listeners append their one-letter
 * names to a shared string. Emit() clears the string, sends one signal and returns what was heard,
 * so "cba" shows who was called and in which order. Listeners bind themselves when constructed, so
 * the order of their declarations decides the expected text.
 */
#include "app/kit/SignalHub.h"

#include <gtest/gtest.h>

namespace {

struct Ping {
    int number = 0;
};

std::string heard;

class Listener : public Object {
public:
    explicit Listener(char name)
        : name(name) {
        SignalHub::Bind<Ping>(this, &Listener::OnPing);
    }
    void OnPing() {
        heard += name;
        // This runs after the name was added, so a handler that throws or unbinds itself still
        // shows up in the result.
        if (act) act();
    }
    void UnBind() { SignalHub::UnBind<Ping>(this, &Listener::OnPing); }

    std::function<void()> act;

private:
    char name;
};

std::string Emit() {
    heard.clear();
    SignalHub::Emit(Ping{1});
    return heard;
}

TEST(SignalHubTest, CallsTheLatestHandlerFirst) {
    Listener a('a'), b('b');
    auto c = std::make_unique<Listener>('c');
    EXPECT_EQ(Emit(), "cba");

    Log::Capture log;
    c->act = [] { throw std::runtime_error("no"); };
    EXPECT_EQ(Emit(), "cba");
    EXPECT_TRUE(log.Contains("no"));

    c.reset();
    EXPECT_EQ(Emit(), "ba") << "destroyed listeners aren't called";

    SignalHub::Bind<Ping>(&a, &Listener::OnPing);
    EXPECT_EQ(Emit(), "aba") << "bound twice, called twice";
    a.UnBind();
    a.UnBind();
    // Only two bindings existed, so this third call finds nothing to remove and must be harmless.
    a.UnBind();
    EXPECT_EQ(Emit(), "b");
}

TEST(SignalHubTest, CallsBindOnceHandlersOnce) {
    Listener a('a'), b('b');
    SignalHub::BindOnce<Ping>(&a, &Listener::OnPing);
    EXPECT_EQ(Emit(), "aba");
    EXPECT_EQ(Emit(), "ba");
    SignalHub::BindOnce<Ping>(&a, &Listener::OnPing);
    a.UnBind();
    EXPECT_EQ(Emit(), "b");
}

TEST(SignalHubTest, HandlersMayChangeDuringASignal) {
    Listener a('a'), b('b'), c('c'), d('d');
    std::unique_ptr<Listener> late;
    d.act = [&] { d.UnBind(); };
    c.act = [&] {
        b.UnBind();
        if (!late) late = std::make_unique<Listener>('e');
    };
    // c unbinds b before its turn, so b is skipped; e is bound during this signal and is first
    // heard in the next.
    EXPECT_EQ(Emit(), "dca");
    EXPECT_EQ(Emit(), "eca");
}

} // namespace
