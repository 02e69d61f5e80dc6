/*
 * Tests the two jobs that talk to the captcha service: one asks whether the player may queue, the
 * other shows a puzzle during a battle and signals its result. SetResponse scripts the practice
 * server's answer, a job is started, and RunUntil runs until it has reported or completed. The
 * outcome is then read from the callback or the collected signals, the toast on screen and the
 * number of requests in the server's log.
 */
#include "../../store/PracticeStoreTest.h"

#include "app/Installation.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "config/ViewNames.h"
#include "engine/core/Layout.h"
#include "engine/core/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "localization/LocalizationManager.h"
#include "matchmaking/captcha/FetchCheckIngameJob.h"
#include "matchmaking/captcha/FetchIngameCaptchaJob.h"
#include "models/TrackingTokenData.h"
#include "store/actions/StoreActions.h"
#include "store/slices/TrackingStateReducer.h"
#include "ui/framework/UIManager.h"

#include <gmock/gmock.h>

#include <optional>

using testing::HasSubstr;

namespace {

class IngameCaptchaJobsTest : public PracticeStoreTest {
protected:
    IngameCaptchaJobsTest() {
        Installation::Open();
        LocalizationManager::Init(&LocalizationManager::GetPackagedTables, "en");
        Scenes::Add("Here", [] {});
        Scenes::Start("Here");
    }
    ~IngameCaptchaJobsTest() override {
        Frame::Shutdown();
        Layout::ClearCache();
    }

    // Call this before starting a job, since the reset also starts the count of CountRequests
    // afresh. The answer is repeated up to nine times, more than the three requests of the longest
    // case, so that retries get it too.
    void SetResponse(int status, const Json& body) const {
        server.Command("reset", "{}");
        const Json fault{
            {"path", "/captcha/"}, {"do", "status"}, {"status", status}, {"body", body}, {"times", 9}};
        server.Command("faults", fault.ToText());
    }
    long CountRequests() const {
        const Json log = Json::Parse(server.Ask("/practice/log").body);
        return std::ranges::count_if(log.Items(), [](const Json& one) {
            return one["path"].Text().starts_with("/tracking/captcha/");
        });
    }
    // Returns the text of the current view's first label, or an empty text if no view is open.
    static std::string Toast() {
        const BaseUIView* toast = UIManager::Instance()->GetCurrentView();
        return toast ? toast->GetComponentInChildren<Label>()->GetText() : "";
    }
    void Listen() {
        SignalHub::Bind<IngameCaptchaResultSignal>(
            &listener, [this](const IngameCaptchaResultSignal& signal) { results.push_back(signal.result); });
    }

    Object listener;
    std::vector<int> results;
};

// Server errors let the player queue, while a ban, a refused token or a 404 doesn't. The request
// counts show the retries: 503 is accepted after one request, whereas 550 and 404 are asked three
// times in all.
TEST_F(IngameCaptchaJobsTest, ReportsWhetherThePlayerMayQueue) {
    const struct {
        int status;
        Json body;
        bool mayQueue;
        long requests;
        const char* toast;
    } cases[] = {
        {200, {{"code", "yes"}}, true, 1, ""},
        {200, {{"code", "no"}}, true, 1, ""},
        {200, {{"code", "banned"}, {"ban_until", 5}}, false, 1, ""},
        {200, {{"code", "invalid_token"}}, false, 1, "solve the captcha once more"},
        {503, Json::Object(), true, 1, ""},
        {550, Json::Object(), true, 3, ""},
        {404, {{"error", "No tea"}}, false, 3, "No tea"},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.status);
        SetResponse(one.status, one.body);
        // Drops the tracking state of the case before, so that no case builds on another's answer.
        Finish(StoreActions::RemoveData(TrackingStateReducer::Name()));
        // A toast left over from the case before would otherwise be read by Toast().
        UIManager::Instance()->HideAll(true);
        // Stays empty until the callback runs, which tells "not answered yet" from "may not
        // queue".
        std::optional<bool> result;
        std::make_shared<FetchCheckIngameJob>("token", [&](bool mayQueue) { result = mayQueue; })->Start();
        ASSERT_TRUE(RunUntil([&] { return result.has_value(); }));
        EXPECT_EQ(*result, one.mayQueue);
        EXPECT_EQ(CountRequests(), one.requests);
        EXPECT_THAT(Toast(), HasSubstr(one.toast));
        // Every text contains an empty one, so the check above can't fail for cases without a
        // toast. This one makes sure that none is shown.
        EXPECT_EQ(Toast().empty(), !*one.toast);
    }
}

TEST_F(IngameCaptchaJobsTest, ReportsTheAngleOfASolvedPuzzle) {
    Listen();
    const auto job = std::make_shared<FetchIngameCaptchaJob>("battle");
    job->Start();
    const auto find = [](const char* id) { return Scenes::Find(id); };
    ASSERT_TRUE(RunUntil([&] { return find("turnLeft"); }));
    // Each tap turns the picture by 30 degrees, so three of them give the 90 expected below.
    for (int i = 0; i < 3; ++i) find("turnLeft")->GetComponent<Button>()->Click();
    find("submit")->GetComponent<Button>()->Click();
    // No frame has run since the tap on submit, so the signal has to be sent during the click
    // itself. The job may complete later.
    EXPECT_THAT(results, testing::ElementsAre(90));
    EXPECT_TRUE(RunUntil([&] { return job->GetState() == JobState::Complete; }));
}

// All three jobs write to the same results, so the list also proves that closing the puzzle and
// "no_battle" signalled nothing.
TEST_F(IngameCaptchaJobsTest, ClosingThePuzzleOrARefusalEndsTheJob) {
    Listen();
    auto job = std::make_shared<FetchIngameCaptchaJob>("battle");
    job->Start();
    // No response is scripted yet, so this puzzle is the practice server's own.
    ASSERT_TRUE(RunUntil([] { return Scenes::Find("submit"); }));
    UIManager::Instance()->Hide(ViewNames::RotateCaptcha, LayerType::Toast);
    EXPECT_TRUE(RunUntil([&] { return job->GetState() == JobState::Complete; }));

    SetResponse(200, {{"code", "no_battle"}});
    job = std::make_shared<FetchIngameCaptchaJob>("battle");
    job->Start();
    EXPECT_TRUE(RunUntil([&] { return job->GetState() == JobState::Complete; }));
    EXPECT_THAT(results, testing::IsEmpty());

    SetResponse(502, Json::Object());
    job = std::make_shared<FetchIngameCaptchaJob>("battle");
    job->Start();
    EXPECT_TRUE(RunUntil([&] { return job->GetState() == JobState::Complete; }));
    EXPECT_THAT(results, testing::ElementsAre(502))
        << "the battle server has to know that there is no puzzle";
    // Counts only the last job, because SetResponse has reset the log. A 502 is therefore not
    // retried.
    EXPECT_EQ(CountRequests(), 1);
}

} // namespace
