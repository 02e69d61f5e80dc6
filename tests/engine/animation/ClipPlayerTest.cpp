/*
 * Plays clips written as short texts on a small scene and checks the attributes they set, the
 * methods they call and the end they report. The fixture runs on test time, so Frame::Run moves a
 * clip by an exact step and the expected values can be calculated. Lamp takes the animated
 * attributes and Fighter records the calls, and clips reach both by the names listed in the
 * REFLECT blocks. Power and Read build most of the clips, which last one second.
 */
#include "engine/animation/ClipPlayer.h"

#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {

/// Has attributes of all kinds.
class Lamp : public Component {
public:
    float power = 0;
    Color color;
    std::string shape = "round";
};

/// Records the operations that clips call.
class Fighter : public Component {
public:
    void OnStart() { heard += "start "; }
    void OnThrow(float seconds) { heard += fmt::format("throw {} ", seconds); }
    // The call is recorded before onHit runs. The callback may destroy this object, so no member
    // is used after it.
    void OnHit(const std::string& animation) {
        heard += "hit " + animation + " ";
        if (onHit) onHit();
    }
    std::string heard;
    std::function<void()> onHit;
};

} // namespace

// These lists supply the names that the clips below use for attributes and calls.
REFLECT(Lamp, Component) {
    FIELDS(power, color, shape);
}
REFLECT(Fighter, Component) {
    METHODS(OnStart, OnThrow, OnHit);
}

namespace {

class ClipPlayerTest : public testing::Test {
protected:
    void SetUp() override {
        // Set before the scene exists. TearDown shuts the scene down first and goes back to device
        // time afterwards.
        Clock::UseTestTime();
        root = SceneObject::Create("effect");
        lamp = SceneObject::Create("lamp", root)->AddComponent<Lamp>();
        fighter = root->AddComponent<Fighter>();
        player = root->AddComponent<ClipPlayer>();
    }
    void TearDown() override {
        Frame::Shutdown();
        Clock::UseDeviceTime();
    }

    static std::shared_ptr<const Clip> Read(const std::string& inside) {
        return Clip::Read("<clip length=\"1\">" + inside + "</clip>", "test");
    }
    // The value runs evenly over the clip's second, so from 0 to 10 it is 4 after 0.4 seconds.
    // With two equal values it is constant.
    static std::shared_ptr<const Clip> Power(const std::string& from, const std::string& to) {
        return Read("<object path=\"lamp\"><key at=\"0\" power=\"" + from + "\"/><key at=\"1\" power=\"" +
                    to + "\"/></object>");
    }

    SceneObject* root = nullptr;
    Lamp* lamp = nullptr;
    Fighter* fighter = nullptr;
    ClipPlayer* player = nullptr;
    std::vector<bool> ends;
};

TEST_F(ClipPlayerTest, AnimatesAttributesAndCallsOperations) {
    player->Play(Read(R"(
        <object path="lamp">
          <key at="0.2" power="1" position="0,0" shape="flat" color="#F00" ease="InQuad"/>
          <key at="0.6" power="5" position="8,4" color="#00F" enabled="false"/>
          <key at="0.8" active="false" shape="broken"/>
        </object>
        <event at="0.5" call="OnHit" with="defense/normal"/>
        <event at="0" call="OnStart"/>
        <event at="0.3" call="OnThrow" with="0.25"/>
        <event at="0.4" call="OnlyATime"/>)"),
                 {});
    Frame::Run(0.1);
    EXPECT_EQ(fighter->heard, "start ");
    EXPECT_EQ(lamp->shape, "round");
    // At 0.4, half of the time between the keys at 0.2 and 0.6 has passed. InQuad turns 0.5 into
    // 0.25, so the power is 1 + 0.25 * 4 = 2, x is 0.25 * 8 = 2 and blue is 0.25. The text has no
    // values in between and changes at its key.
    Frame::Run(0.3);
    EXPECT_NEAR(lamp->power, 2, 1e-4);
    EXPECT_NEAR(lamp->GetTransform()->GetLocalPosition().x, 2, 1e-4);
    EXPECT_NEAR(lamp->color.b, 0.25, 1e-4);
    EXPECT_EQ(lamp->shape, "flat");
    Frame::Run(0.45);
    EXPECT_NEAR(lamp->power, 5, 1e-4);
    EXPECT_EQ(lamp->shape, "broken");
    EXPECT_FALSE(lamp->IsEnabled());
    EXPECT_FALSE(lamp->GetObject()->IsActive());
    // The events come by time, not in the order of the text. The call to a method that Fighter
    // doesn't have leaves no trace here.
    EXPECT_EQ(fighter->heard, "start throw 0.25 hit defense/normal ");
}

// The cases run in order on one player and depend on each other: "switched off" leaves the object
// inactive for the case after it, and the last case switches it on again. The reported value tells
// whether the clip was played out. An empty clip counts as played out, a missing one doesn't.
TEST_F(ClipPlayerTest, ReportsTheEndOnceAndNeverWithinTheCall) {
    const struct {
        const char* how;
        std::shared_ptr<const Clip> clip;
        std::function<void()> act;
        bool isPlayedOut = false;
    } cases[] = {
        {"played to its end", Power("0", "1"), [] { Frame::Run(1.1); }, true},
        {"empty", std::make_shared<Clip>(), [] {}, true},
        {"missing", nullptr, [] {}},
        {"replaced", Power("0", "1"), [this] { player->Play(Power("0", "1"), {}); }},
        {"stopped", Power("0", "1"), [this] { player->Stop(); }},
        {"switched off", Power("0", "1"), [this] { root->SetActive(false); }},
        {"on a player that is off", Power("0", "1"), [] {}},
        {"destroyed", Power("0", "1"),
         [this] {
             root->SetActive(true);
             player->Play(Power("0", "1"), {}, [this](bool isOut) { ends.push_back(isOut); });
             root->DestroyNow();
         }},
    };
    for (const auto& [how, clip, act, isPlayedOut] : cases) {
        ends.clear();
        const bool isLast = std::string_view(how) == "destroyed";
        // The last case starts its clip within its own action, because the object has to be active
        // again first.
        if (!isLast) player->Play(clip, {}, [this](bool isOut) { ends.push_back(isOut); });
        EXPECT_TRUE(ends.empty()) << how;
        act();
        // Only the first action runs a frame itself, so only there the end has been reported by
        // now. The others must report it later, not from within the call that caused it.
        EXPECT_EQ(ends.empty(), how != std::string_view("played to its end")) << how;
        Frame::Run(0.01);
        // A second frame would reveal an end that is reported twice.
        Frame::Run(0.01);
        EXPECT_THAT(ends, testing::ElementsAre(isPlayedOut)) << how;
    }
}

TEST_F(ClipPlayerTest, FadesInCoversLowerLayersAndLoops) {
    lamp->power = 10;
    player->Play(Power("0", "0"), {.fade = 0.4f});
    Frame::Run(0.1);
    // A quarter of the fade has passed, so the power has gone a quarter of the way from 10 to 0.
    EXPECT_NEAR(lamp->power, 7.5, 1e-4);
    player->Play(Power("3", "3"), {.layer = 2});
    Frame::Run(0.5);
    EXPECT_NEAR(lamp->power, 3, 1e-4);
    player->Stop(2);
    Frame::Run(0.1);
    EXPECT_NEAR(lamp->power, 0, 1e-4);

    // The loop covers the part from the start value to the end. After 0.4 seconds it is at 0.9.
    // Another 0.2 go 0.1 beyond the end, which leads to 0.5 + 0.1 = 0.6 and not to 0.1.
    player->Play(Power("0", "10"), {.loops = true, .start = 0.5f});
    Frame::Run(0.4);
    EXPECT_NEAR(lamp->power, 9, 1e-4);
    Frame::Run(0.2);
    EXPECT_NEAR(lamp->power, 6, 1e-4);
    EXPECT_NEAR(player->GetProgress(), 0.6, 1e-4);
    // The new position is applied at once, without a frame. The same holds for Trigger below.
    player->SetProgress(0.8f);
    EXPECT_NEAR(lamp->power, 8, 1e-4);

    player->SetClip("skill", Power("1", "1"));
    // A second clip with the same name replaces the first.
    player->SetClip("skill", Power("2", "2"));
    player->Trigger("skill");
    EXPECT_NEAR(lamp->power, 2, 1e-4);
}

TEST_F(ClipPlayerTest, EventsMayStopAndDestroyThePlayer) {
    const auto clip =
        Read(R"(<event at="0.1" call="OnHit" with="a"/><event at="0.1" call="OnHit" with="b"/>)");
    // Both events are at the same time. The first one stops the player, so the second must not be
    // called any more.
    fighter->onHit = [&] { player->Stop(); };
    player->Play(clip, {});
    Frame::Run(0.2);
    EXPECT_EQ(fighter->heard, "hit a ");
    // An object without a path is the one that has the player, so this clip switches off its own
    // player before the lamp's turn comes.
    player->Play(Read(R"(<object><key at="0.5" active="false"/></object>
                         <object path="lamp"><key at="0" power="3"/></object>)"),
                 {});
    player->SetProgress(0.6f);
    EXPECT_FALSE(root->IsActive()) << "the clip ended itself";
    root->SetActive(true);
    fighter->onHit = [&] { root->DestroyNow(); };
    player->Play(clip, {});
    // The first frame destroys the player from within its event, and the second shows that nothing
    // of it is still being run.
    Frame::Run(0.2);
    Frame::Run(0.2);
}

TEST(ClipTest, RejectsInvalidClipsAndNamesTheLine) {
    // Each text has its mistake in the second line. The last one starts with a line break and is
    // never finished.
    for (const std::string text :
         {"<clip>\n<event at=\"soon\"/></clip>", "<clip>\n<event at=\"-1\"/></clip>",
          "<clip>\n<object><key at=\"0\" ease=\"Odd\"/></object></clip>", "\n<clip"}) {
        Log::Capture log;
        EXPECT_EQ(Clip::Read(text, "odd"), nullptr) << text;
        EXPECT_THAT(log.Text(), testing::HasSubstr("line 2")) << text;
    }
}

} // namespace
