#include "console/Console.h"
#include "SignedIn.h"

namespace {

class ConsoleTest : public SignedIn {
protected:
    ConsoleTest() { Console::Start(); }
    static bool IsOpen() { return Scenes::Find("Console/window"); }
};

TEST_F(ConsoleTest, TwoPressesOpenItAndOneClosesIt) {
    Press(Key::Escape);
    EXPECT_FALSE(IsOpen());
    Press(Key::Escape);
    EXPECT_TRUE(IsOpen());
    Press(Key::Escape);
    EXPECT_FALSE(IsOpen());
    Press(Key::Escape);
    EXPECT_FALSE(IsOpen()) << "the press that closed it doesn't count";
}

TEST_F(ConsoleTest, ShowsTheLogAndRunsCommands) {
    for (int i = 0; i < 3; ++i) Log::Warning("Again");
    auto* console = Scenes::FindComponent<Console>();
    console->Open();
    Frame::Run(0.01);
    auto* list = console->GetComponentInChildren<RecyclingList>();
    const int all = list->GetCount();
    console->OnCollapse(true);
    EXPECT_EQ(list->GetCount(), all - 2);
    console->OnClear();
    EXPECT_EQ(list->GetCount(), 0);
}

} // namespace
