/*
 * Orders a practice server to misbehave or to change its data, and checks what a client gets then
 * and afterwards. In the table, a fault hits one request, and the next gets the usual answer
 * again. Hanging, held and repeated faults are checked separately, because they need a short
 * timeout, a second thread or a reset.
 */
#include "PracticeServer.h"

#include <gtest/gtest.h>

#include <chrono>
#include <future>
#include <utility>

namespace {

struct Case {
    const char* name;
    const char* fault;
    // 0 means that no response arrived.
    int status;
    const char* body; // its beginning; null if there is no response
};

TEST(Faults, HappenAsOftenAsAskedAndThenEnd) {
    PracticeServer server;
    const std::string path = "/content/maintenance.json", good = server.Ask(path).body;
    // The last case points into `good`, which must therefore stay unchanged while the table is in
    // use.
    const Case cases[] = {
        {"status",
         R"({"path": "/maintenance", "do": "status", "status": 503, "body": {"error": "Tea time"}})", 503,
         R"({"error":"Tea time"})"},
        {"nonsense", R"({"path": "/maintenance", "do": "nonsense"})", 200, "<<<"},
        {"page", R"({"path": "/maintenance", "do": "page"})", 200, "<html>"},
        {"behead", R"({"path": "/maintenance", "do": "behead"})", 200, ""},
        {"cut", R"({"path": "/maintenance", "do": "cut"})", 200, "{"},
        {"close", R"({"path": "/maintenance", "do": "close"})", 0, nullptr},
        {"delay", R"({"path": "/maintenance", "do": "delay", "seconds": 0.4})", 200, good.c_str()},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        server.Command("faults", c.fault);
        // Asked while the fault is still waiting, so this also shows that a request for another
        // path doesn't use it up.
        EXPECT_EQ(server.Ask("/content/texts.csv").status, 200) << "other paths aren't affected";
        const auto start = std::chrono::steady_clock::now();
        const PracticeServer::Answer answer = server.Ask(path);
        const std::chrono::duration<double> took = std::chrono::steady_clock::now() - start;

        EXPECT_EQ(answer.status, c.status);
        // An empty or null beginning matches whatever came, so for such cases the status decides.
        EXPECT_TRUE(answer.body.starts_with(c.body ? c.body : ""));
        if (c.name == std::string("cut")) {
            // The header still announces the full length, though the body ends early.
            EXPECT_LT(answer.body.size(), std::stoul(answer.headers.at("Content-Length")));
        }
        if (c.name == std::string("delay")) {
            EXPECT_GE(took.count(), 0.4);
        }
        EXPECT_EQ(server.Ask(path).body, good);
    }

    // Only this request gets a short timeout, since others may be slow on a busy machine.
    const int usual = std::exchange(server.timeoutSeconds, 1);
    server.Command("faults", R"({"path": "/maintenance", "do": "hang"})");
    EXPECT_EQ(server.Ask(path).status, 0);
    server.timeoutSeconds = usual;
    EXPECT_EQ(server.Ask(path).body, good);

    server.Command("faults", R"({"path": "/maintenance", "do": "hold"})");
    // Ask blocks until the release, so it needs its own thread. Still waiting after 200 ms shows
    // that the reply is being held.
    auto held = std::async(std::launch::async, [&] { return server.Ask(path); });
    EXPECT_EQ(held.wait_for(std::chrono::milliseconds(200)), std::future_status::timeout);
    server.Command("release", "{}");
    EXPECT_EQ(held.get().body, good);

    // Without a "status" field the fault answers 500. The first request uses one of the two times,
    // and the reset drops the other, so the second request succeeds.
    server.Command("faults", R"({"path": "/maintenance", "times": 2, "do": "status"})");
    EXPECT_EQ(server.Ask(path).status, 500);
    server.Command("reset", "{}");
    EXPECT_EQ(server.Ask(path).status, 200);
}

TEST(Config, OverridesTheDataUntilTheReset) {
    const PracticeServer server;
    const std::string path = "/content/vexo-app-config-base-dev.json?v=1";
    EXPECT_NE(server.Ask(path).body.find(R"("profileName":"dev")"), std::string::npos);
    server.Command("config", R"({"configuration": {"appVersion": {"linux": {"sver": 77}}},
                                 "maintenance": {"sm": {"from": "0", "to": "1", "message": "Sweeping"}}})");
    // The command doesn't mention `latestVersion`, so finding it right after the new number shows
    // that the change was merged into the existing data.
    EXPECT_NE(server.Ask(path).body.find(R"("sver":77,"latestVersion")"), std::string::npos);
    EXPECT_NE(server.Ask("/content/maintenance.json?r=20260101").body.find("Sweeping"), std::string::npos);
    server.Command("reset", "{}");
    EXPECT_EQ(server.Ask(path).body.find("77,"), std::string::npos);
}

} // namespace
