/*
 * Checks the parts of the engine that reach the system through other programs or system files. The
 * fixture points PATH at a folder inside the test's own root, so a program started by name is a
 * script that Install has put there. That script leaves its arguments in a file, which
 * TakeArguments waits for, reads and deletes, so tests alternate between causing a start and
 * taking its arguments. The camera and network tests instead place pictures and copies of system
 * files below the same root.
 */
#include "FreshFolder.h"

#include "ProjectFiles.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/MainThread.h"
#include "engine/platform/Browser.h"
#include "engine/platform/Camera.h"
#include "engine/platform/Connectivity.h"
#include "engine/platform/FileDialog.h"
#include "engine/platform/Files.h"
#include "engine/platform/Notifications.h"
#include "engine/platform/QrReader.h"

#include <algorithm>
#include <optional>

namespace {

/// Lets the services start scripts instead of programs. The scripts store their arguments, one per line.
class ServicesTest : public FreshFolder {
protected:
    // PATH holds this one folder, so a program that a test hasn't installed can't be found by
    // name. That is how tests get the case of a missing program on a machine that has it.
    ServicesTest() { setenv("PATH", (root + "/bin").c_str(), 1); }
    ~ServicesTest() override { setenv("PATH", usualPath.c_str(), 1); }

    // The script writes to .new and then renames it, so TakeArguments can't read a half-written
    // file. It needs the full path of mv because PATH no longer leads there. The commands in
    // afterwards run once the arguments are stored, and their output and exit code become those of
    // the program.
    void Install(const std::string& program, const std::string& afterwards = "") {
        const std::string path =
            Place("bin/" + program, "#!/bin/sh\nprintf '%s\\n' \"$@\" > " + root + "/.new\n/bin/mv " + root +
                                        "/.new " + root + "/arguments\n" + afterwards + "\n");
        std::filesystem::permissions(path, std::filesystem::perms::owner_all);
    }

    /// Waits until the next program has been started, and returns its arguments.
    std::string TakeArguments() const {
        // Waits 3000 times 10 ms, so about 30 seconds at most, and then returns "(not started)",
        // which makes the comparison fail instead of hanging. Deleting the file afterwards makes
        // the next call wait for the next program.
        for (int i = 0; i < 3000 && !Files::Exists(root + "/arguments"); ++i) usleep(10'000);
        const std::string arguments = Files::Read(root + "/arguments").value_or("(not started)");
        Files::Delete(root + "/arguments");
        return arguments;
    }

    // Show returns before there is a result, so this loop runs the posted functions until the
    // callback has set it. The callback writes to a local variable, so the function must not
    // return earlier. An empty path also ends the loop, since it still fills the optional.
    static std::string Choose(FileDialog::Kind kind, const std::string& start) {
        std::optional<std::string> result;
        FileDialog::Show(kind, "Load; $(title)", start, [&](std::string path) { result = path; });
        EXPECT_FALSE(result) << "the result comes later";
        while (!result) {
            MainThread::WaitForPost(10);
            MainThread::RunPosted();
        }
        return *result;
    }

    // Initialized before the constructor's body replaces PATH, so it holds the value to restore.
    std::string usualPath = getenv("PATH");
};

TEST_F(ServicesTest, TheBrowserOpensOnlyWebAddresses) {
    Install("xdg-open");
    // The address is full of characters that a shell would interpret. It must arrive unchanged and
    // as one argument, hence the single line.
    EXPECT_TRUE(Browser::Open("https://host/a?b=$(c)&d='e';f"));
    EXPECT_EQ(TakeArguments(), "https://host/a?b=$(c)&d='e';f\n");

    const Log::Capture log;
    for (const char* refused : {"", "https://", "file:///etc/passwd", "javascript:alert(1)", "--help",
                                "http://a b", "http://a\nb", "httpss://a"}) {
        EXPECT_FALSE(Browser::Open(refused)) << refused;
    }
    // The arguments of the accepted address were taken above, so a file found here would come from
    // a refused one.
    EXPECT_FALSE(Files::Exists(root + "/arguments"));
}

TEST_F(ServicesTest, FileDialogsReturnAPathOrNothing) {
    const Log::Capture log;
    // No dialog program is installed yet, so the callback gets an empty path and the log tells
    // why.
    EXPECT_EQ(Choose(FileDialog::Kind::Open, root), "");
    EXPECT_TRUE(log.Contains("Can't show a file dialog"));

    // The script prints the path with a line break, which the result must not contain, while the
    // space inside the path stays.
    Install("kdialog", "echo '/home/a file'");
    EXPECT_EQ(Choose(FileDialog::Kind::Save, "/home/x"), "/home/a file");
    EXPECT_EQ(TakeArguments(), "--title\nLoad; $(title)\n--getsavefilename\n/home/x\n");

    // kdialog is still installed, so the arguments taken below also show that zenity is preferred
    // when both exist. Its exit code 1 counts more than the path it printed. The start folder is
    // passed with a slash at its end.
    Install("zenity", "echo '/home/a file'; exit 1"); // the player cancels
    EXPECT_EQ(Choose(FileDialog::Kind::Folder, root), "");
    EXPECT_EQ(TakeArguments(),
              "--file-selection\n--title=Load; $(title)\n--filename=" + root + "/\n--directory\n");
}

TEST_F(ServicesTest, NotificationsAppearWhenTheyAreDue) {
    Clock::UseTestTime(1'000'000);
    Install("notify-send");
    Notifications::Schedule(1, "Early", "", 1'000'000 + 60'000);
    // The same id replaces the earlier entry, both text and time. Schedule takes milliseconds and
    // AddTestTime seconds, so this one is due after 30 seconds: not after 29, but after the one
    // added below.
    Notifications::Schedule(1, "Energy", "<full> & ready", 1'000'000 + 30'000);
    Notifications::Schedule(2, "Cancelled", "", 1'000'000);
    Notifications::Cancel(2);
    Clock::AddTestTime(29);
    Notifications::Update();
    // Gives a program that was started too early the time to store its arguments.
    usleep(50'000);
    EXPECT_FALSE(Files::Exists(root + "/arguments"));

    Clock::AddTestTime(1);
    Notifications::Update();
    // The "--" ends the options, so a title that begins with a dash would still be text. The body
    // is escaped because it is shown as markup.
    EXPECT_EQ(TakeArguments(), "--icon=\n--\nEnergy\n&lt;full&gt; &amp; ready\n");

    std::filesystem::remove_all(root + "/bin");
    const Log::Capture log;
    // All three are due at once and none can be shown, yet only one line may reach the log.
    for (int id = 0; id < 3; ++id) Notifications::Schedule(id, "Lost", "", 0);
    Notifications::Update();
    EXPECT_EQ(std::ranges::count(log.Text(), '\n'), 1) << log.Text();
    Clock::UseDeviceTime();
}

TEST_F(ServicesTest, ReadsTheQrCodeThatTheCameraSees) {
    EXPECT_EQ(Camera::Open(), nullptr);
    const std::string seen = root + "/seen.png";
    // Names the picture that stands for the camera's view. Open reads the variable, so it can be
    // unset right afterwards, while each Look reads the picture anew.
    setenv("CLIENT_CAMERA", seen.c_str(), 1);
    const std::unique_ptr<Camera> camera = Camera::Open();
    unsetenv("CLIENT_CAMERA");

    EXPECT_EQ(QrReader::Read(camera->Look()), "");
    const std::string picture = Files::Read(ProjectFile("tests/engine/platform/qr-code.png")).value();
    Files::Write(seen, picture);
    EXPECT_EQ(QrReader::Read(camera->Look()), "token-42 ✓");
    // Half of the bytes are no complete picture. Like the missing picture above, that reads as no
    // code.
    Files::Write(seen, picture.substr(0, picture.size() / 2));
    EXPECT_EQ(QrReader::Read(camera->Look()), "");
}

TEST_F(ServicesTest, FindsTheKindOfNetworkByItsDefaultRoute) {
    using enum Connectivity::Network;
    const std::string head = "Iface Destination Gateway Flags RefCnt Use Metric Mask MTU Window IRTT\n";
    const std::string local = "eth0 0000A8C0 00000000 0001 0 0 100 00FFFFFF 0 0 0\n";
    EXPECT_EQ(Connectivity::Read(root), None);
    // The route of eth0 has a destination of its own. A default route has zeros as both
    // destination and mask.
    Place("proc/net/route", head + local);
    // The destination is all zeros here, but the route belongs to lo and so leads nowhere.
    Place("proc/net/ipv6_route", "00000000000000000000000000000000 00 0 00 0 ffffffff 1 0 00200200 lo\n");
    EXPECT_EQ(Connectivity::Read(root), None) << "there's no default route";

    // Both devices have a default route now. The one of eth0 has the lower metric, 100 against
    // 700, so the result is Local until eth0 is reported as down and wwan0 is left.
    Place("proc/net/route", head + "eth0 00000000 0100A8C0 0003 0 0 100 00000000 0 0 0\n" + local +
                                "wwan0 00000000 0100000A 0003 0 0 700 00000000 0 0 0\n");
    Place("sys/class/net/wwan0/uevent", "DEVTYPE=wwan\nINTERFACE=wwan0\n");
    EXPECT_EQ(Connectivity::Read(root), Local);
    Place("sys/class/net/eth0/operstate", "down\n");
    EXPECT_EQ(Connectivity::Read(root), Mobile);
}

} // namespace
