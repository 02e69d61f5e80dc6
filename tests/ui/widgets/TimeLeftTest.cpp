/*
 * Checks that a countdown to a server time goes on from a single recorded time, and that each Show
 * reports its end once.
 */
#include "ui/widgets/texts/TimeLeft.h"

#include "../framework/UITest.h"
#include "app/Main.h"
#include "engine/ui/Label.h"

namespace {

class TimeLeftTest : public UITest {};

TEST_F(TimeLeftTest, CountsDownWithoutServerUpdates) {
    Main::TouchInstance();
    Run(0.1);
    Main::RecordServerTime(1000);
    auto* label = SceneObject::Create("time", Manager().GetObject())->AddComponent<Label>();
    auto* time = label->GetObject()->AddComponent<TimeLeft>();
    int ended = 0;
    time->onEnded.Add(Callback<>([&] { ++ended; }));

    // The recorded 1000 s are 1,000,000 ms, so 19.3 s are left, rounded up to 20. After 12 whole
    // seconds 7.3 are left, hence 8.
    time->Show({1'019'300}, "Ends in {d}");
    EXPECT_EQ(label->GetText(), "Ends in 20s");
    Run(12.5);
    EXPECT_EQ(label->GetText(), "Ends in 8s");
    Run(7);
    EXPECT_EQ(ended, 0) << "a part of a second is left";
    Run(20);
    EXPECT_EQ(ended, 1);

    time->Show({900'000});
    EXPECT_EQ(ended, 1) << "not before Show returns";
    Run(0.1);
    EXPECT_EQ(ended, 2);
}

} // namespace
