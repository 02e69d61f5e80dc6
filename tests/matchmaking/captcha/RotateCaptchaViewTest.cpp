/*
 * Tests the rotating picture captcha, from the image text it is given to the angle it hands to its
 * callback, and the record of pointer movements that goes with it. Show opens the view and
 * collects answers, Tap sends real pointer input to named objects, and Run advances the simulated
 * clock for animations and timeouts. The practice server supplies and checks a puzzle and also
 * receives the pointer record. The last test drives CaptchaBehavior directly, without a view.
 */
#include "matchmaking/captcha/RotateCaptchaView.h"

#include "../../engine/platform/FreshFolder.h"
#include "Hands.h"
#include "PracticeServer.h"
#include "app/Installation.h"
#include "config/EnvironmentConfig.h"
#include "config/ViewNames.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Layout.h"
#include "engine/core/MainThread.h"
#include "engine/core/Resources.h"
#include "engine/data/Base64.h"
#include "engine/data/Hash.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Texture.h"
#include "engine/ui/Label.h"
#include "engine/ui/RawImage.h"
#include "localization/LocalizationManager.h"
#include "ui/framework/UIManager.h"

#include <gmock/gmock.h>

namespace {

// Makes a plain red PNG of the given size as Base64 text, the form in which the view takes its
// puzzles.
std::string PuzzleOf(int width, int height) {
    return Base64::Encode(Picture(width, height, {1, 0, 0, 1}).EncodePng());
}

class RotateCaptchaViewTest : public FreshFolder {
protected:
    void SetUp() override {
        Clock::UseTestTime();
        Installation::Open();
        LocalizationManager::Init(&LocalizationManager::GetPackagedTables, "en");
        // The pointer record is sent below this address, so it has to point to the practice server
        // before a view is opened.
        EnvironmentConfig::DataTrackingPrefix = server.Address() + "/tracking";
    }
    void TearDown() override {
        Frame::Shutdown();
        Layout::ClearCache();
        Resources::ClearFolders();
        Clock::UseDeviceTime();
    }

    void Show(const Any& data) {
        // Answers of an earlier round would otherwise be mixed with those of this one.
        answers.clear();
        view = UIManager::Instance()->Show(ViewNames::RotateCaptcha,
                                           {.layerType = LayerType::Toast, .initData = data});
        Run(0.4);
    }
    void Show(const std::string& image, int remain = 999) {
        // The callback refers to this fixture, so it may only run while the test is alive.
        Show(CaptchaViewData{image, [this](int angle) { answers.push_back(angle); }, remain});
    }
    static void Run(double seconds) {
        for (double time = 0; time < seconds - 0.001; time += 0.05) Frame::Run(0.05);
    }

    // Returns the object with this name, or its component of type T. It also finds inactive
    // objects, which the check of a hidden "failedHolder" relies on. The result is null if there
    // is no such object or component, and the callers don't check for that.
    template <class T = SceneObject>
    T* Find(const char* id) {
        T* found = nullptr;
        view->GetObject()->Walk(true, [&](SceneObject& object) {
            if (object.name != id) return false;
            if constexpr (std::is_same_v<T, SceneObject>) {
                found = &object;
            } else {
                found = object.GetComponent<T>();
            }
            return true;
        });
        return found;
    }
    void Tap(const char* id, int times = 1) {
        // Taps at the object's place on the screen instead of calling Click, so the pointer
        // tracking sees them as well. With times = 0 nothing is tapped.
        for (; times > 0; --times) Hands::Tap(Hands::PlaceOf(*Find(id)));
    }

    /// Waits until the pointer's record has arrived at the server, and returns it.
    Json WaitForRecord() {
        for (int i = 0; i < 2000; ++i) {
            const Json log = Json::Parse(server.Ask("/practice/log").body);
            for (const Json& request : log.Items()) {
                if (request["path"].Text() == "/tracking/track") return request["body"]["events"][0u];
            }
            // The record travels in real time while the test's clock stands still between frames,
            // so each try waits briefly for posted work and then runs a frame to handle it.
            MainThread::WaitForPost(0.002);
            Frame::Run(0.05);
        }
        // An empty value after 2000 tries makes the caller's checks fail instead of letting the
        // test hang.
        return {};
    }

    PracticeServer server;
    Ref<BaseUIView> view;
    std::vector<int> answers;
};

TEST_F(RotateCaptchaViewTest, SolvesAPuzzleFromTheServer) {
    const Json puzzle = Json::Parse(server.Ask("/captcha-srv/check", R"({"context": "login"})").body);
    const std::string image = "data:image/png;base64," + puzzle["image"].Text();
    Show(image);
    EXPECT_EQ(Find<RawImage>("puzzleImage")->GetTexture()->GetSize(), (Vec2{256, 256}));

    // One tap is 30 degrees: a solution of 90 takes three taps.
    const int steps = static_cast<int>(puzzle["solution"].Integer()) / 30;
    Tap("turnLeft", steps);
    // Gives the turning animation time to finish before the rotation is compared.
    Run(0.3);
    EXPECT_NEAR(Find("puzzleImage")->GetTransform()->GetLocalRotation(), steps * 30, 0.01);
    Tap("submit");
    ASSERT_THAT(answers, testing::ElementsAre(puzzle["solution"].Integer()));
    EXPECT_FALSE(view->IsActive());
    // The server judges the answer itself, so the test doesn't rest only on the solution that it
    // read beforehand.
    const Json answer{{"id", puzzle["id"]}, {"result", answers[0]}};
    EXPECT_THAT(server.Ask("/captcha-srv/submit", answer.ToText()).body, testing::HasSubstr("right"));

    const Json event = WaitForRecord();
    EXPECT_EQ(event["type"].Text(), "ravodiv_mouse_tracking");
    const Json record = Json::Parse(event["data"].Text());
    // The id is the checksum of the whole image text as it was passed in, including the "data:"
    // prefix.
    EXPECT_EQ(record["puzzleId"].Text(), std::to_string(Hash::Crc32(image)));
    // The tap on submit isn't among the recorded clicks, only the turns are.
    ASSERT_EQ(std::ssize(record["mouseClicks"].Items()), steps);
    const Json& click = record["mouseClicks"][0u];
    // Positions are relative to the picture's centre, with negative nx to its left.
    EXPECT_LT(click["nx"].Number(), -0.5) << "the button is left of the picture";
    EXPECT_NEAR(click["ny"].Number(), 0, 0.1);
    // Ticks are Unix time in milliseconds, which has 13 digits.
    EXPECT_GE(click["tick"].Integer(), 1'700'000'000'000);
    EXPECT_FALSE(record["mouseMoves"].Items().empty());
}

TEST_F(RotateCaptchaViewTest, ReportsTheAngle) {
    const struct {
        // The angle is 30 times left minus right, brought into the range from 0 to 359. One left
        // and 14 right make -13 turns or -390 degrees, and adding 720 gives 330.
        int left, right, angle;
    } cases[] = {{0, 0, 0}, {3, 0, 90}, {0, 1, 330}, {12, 0, 0}, {1, 14, 330}};
    for (const auto& one : cases) {
        Show(PuzzleOf(8, 8));
        Tap("turnLeft", one.left);
        Tap("turnRight", one.right);
        Tap("submit");
        EXPECT_THAT(answers, testing::ElementsAre(one.angle)) << one.left << " " << one.right;
    }
}

TEST_F(RotateCaptchaViewTest, WarnsBeforeTheLastTries) {
    for (const int remain : {999, 3, 2, 1, 0}) {
        Show(PuzzleOf(8, 8), remain);
        EXPECT_EQ(Find("failedHolder")->IsActive(), remain < 3) << remain;
        // Both 1 and 0 remaining tries count as the last one.
        const std::string text = remain == 2 ? "2 tries left" : "Last try!";
        if (remain < 3) {
            EXPECT_THAT(Find<Label>("failedText")->GetText(), testing::HasSubstr(text)) << remain;
        }
    }
}

TEST_F(RotateCaptchaViewTest, SubmitsNothingWithoutAPuzzle) {
    Show(PuzzleOf(8, 8));
    // A weak pointer watches the texture without keeping it alive, so the loop can tell that the
    // next Show has released it.
    const std::weak_ptr<Texture> old = Find<RawImage>("puzzleImage")->GetTexture();
    EXPECT_FALSE(old.expired());

    // These fail at different stages: some can't be decoded, one decodes to something other than a
    // picture, one is an intact PNG of 2049 by 1 pixels. The last is cut after 60 characters,
    // which is still valid Base64 but yields only the first 45 bytes of a PNG.
    const std::string noPuzzles[] = {"", "no Base64!", Base64::Encode("no picture"), PuzzleOf(2049, 1),
                                     PuzzleOf(8, 8).substr(0, 60)};
    for (const std::string& image : noPuzzles) {
        const Log::Capture log;
        Show(image);
        EXPECT_TRUE(old.expired());
        Tap("turnLeft");
        Tap("submit");
        EXPECT_TRUE(view->IsActive());
        // The view stays open for a moment and then closes by itself, without calling back.
        Run(1);
        EXPECT_FALSE(view->IsActive()) << image;
        EXPECT_TRUE(answers.empty()) << image;
    }
    Show(Any());
    Run(1);
    EXPECT_FALSE(view->IsActive());
}

TEST_F(RotateCaptchaViewTest, CanBeShownAgainFromItsCallback) {
    int rounds = 0;
    // The third round is opened from no callback: again(0) opens the first, the first submit opens
    // the second, and the second submit only counts. The view must have finished closing before it
    // calls back, or it would hide the round that was just opened.
    std::function<void(int)> again = [&](int) {
        ++rounds;
        if (rounds < 3) Show(CaptchaViewData{PuzzleOf(8, 8), again});
    };
    again(0);
    Tap("submit");
    EXPECT_TRUE(view->IsActive());
    Tap("submit");
    EXPECT_FALSE(view->IsActive());
    EXPECT_EQ(rounds, 3);
}

TEST(CaptchaBehaviorTest, KeepsTheLatestMoves) {
    Clock::UseTestTime(0);
    CaptchaBehavior behavior("puzzle");
    const auto moves = [&] { return Json::Parse(behavior.ToText())["mouseMoves"].Items(); };

    behavior.OnFrame(0.19f, {});
    EXPECT_EQ(moves().size(), 0u);
    // These 0.61 s would be enough for several moves, but a frame adds at most one.
    behavior.OnFrame(0.61f, {});
    EXPECT_EQ(moves().size(), 1u) << "only one per frame";
    behavior.OnFrame(0.03f, {});
    EXPECT_EQ(moves().size(), 2u) << "the next one follows soon after a long frame";

    // This is 30 s of frames. The 100 moves that are kept reach back about 20 s, so they are some
    // 0.2 s apart, and the oldest has a tick near 10000.
    for (int i = 0; i < 300; ++i) {
        Clock::AddTestTime(0.1);
        behavior.OnFrame(0.1f, {0.25f, -0.5f});
    }
    ASSERT_EQ(moves().size(), 100u);
    EXPECT_EQ(moves()[99].ToText(), R"({"nx":0.25,"ny":-0.5,"tick":30000})");
    EXPECT_NEAR(moves()[0]["tick"].Number(), 10'000, 300);
    Clock::UseDeviceTime();
}

} // namespace
