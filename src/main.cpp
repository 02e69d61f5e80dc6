/*
 * Starts the client, runs it and shuts it down. The command line is read first, since later steps
 * depend on its options. Then the process claims its data folder, or leaves if another one has it,
 * and only after that opens the installation and the window. Work that recurs is hung on the frame
 * loop before the first scene starts, and Stage::Run then keeps control until the client quits.
 */
#include "app/Main.h"
#include "app/Installation.h"
#include "app/kit/Deeplinks.h"
#include "config/AppFlags.h"
#include "config/SceneNames.h"
#include "console/Console.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Layout.h"
#include "engine/core/Log.h"
#include "engine/core/Resources.h"
#include "engine/core/Scenes.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/Window.h"
#include "engine/platform/DataFolder.h"
#include "engine/platform/DesktopEntry.h"
#include "engine/platform/Files.h"
#include "engine/platform/FirstInstance.h"
#include "engine/platform/Notifications.h"
#include "engine/platform/Preferences.h"
#include "engine/stage/Stage.h"
#include "startup/CommandLine.h"
#include "startup/PracticeGame.h"

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <future>
#include <optional>

namespace {

constexpr const char* gameName = "Vexo Arena";
constexpr const char* iconFile = "sheets/window.png";

/// Saves the latest frame to a file about once a second, for runs without a visible window.
void KeepPictures() {
    // Static, because both callbacks below run long after this function has returned.
    static bool isNew = false;
    static double nextTime = 0;
    Stage::onDrawn.Add([] { isNew = true; });
    Frame::Add(Frame::Step::End, [] {
        // Frames drawn too early only leave the flag set. After a picture at 3.0 s, the next is
        // taken at 4.0 s or later, and only if something has been drawn since.
        if (!isNew || Clock::RealTime() < nextTime) return;
        isNew = false;
        nextTime = Clock::RealTime() + 1;
        // Taking and encoding the picture happens within the frame, before WriteAsync is called.
        Files::WriteAsync("picture.png", Stage::TakePicture().EncodePng());
    });
}

/// Sets the window's icon, which task bars show.
void ShowIcon() {
    const auto icon = Picture::Decode(Resources::Read(iconFile).value_or(""), iconFile);
    // An icon that can't be read or decoded doesn't stop the start.
    if (icon) Stage::GetWindow().SetIcon(*icon);
}

/// Adds the game to the desktop's menus and has it open links such as "vexo://open?f=prf&q=0x12". The start
/// doesn't wait for the disk: another thread does.
std::future<void> InstallDesktopEntry() {
    // On Linux, /proc/self/exe links to the running program, so the entry gets its real path
    // whatever the working directory is. The scheme has to match the "vexo:" prefix that main
    // looks for in its arguments.
    const DesktopEntry::Application game = {.id = "vexo-arena",
                                            .name = gameName,
                                            .program = std::filesystem::read_symlink("/proc/self/exe"),
                                            .icon = Resources::Locate(iconFile),
                                            .scheme = "vexo"};
    // std::async copies `game`, so the task doesn't depend on this function's local variable.
    return std::async(&DesktopEntry::Install, game);
}

void TellFirstPicture() {
    // Stays registered for the whole run, but logs only while the frame number is 1.
    if (Clock::Frame() == 1) Log::Info("The first picture came after {:.2f} s", Clock::RealTime());
}

/// Called when the client is started a second time, perhaps by a link.
void OnOpenedAgain(const std::string& link) {
    Stage::GetWindow().Raise();
    // A second start without a link only brings the window to the front.
    if (!link.empty()) Deeplinks::onActivated(link);
}

/// Connects platform services to the frame loop: updates notifications, and saves the preferences when the
/// client is paused or quits.
void ServePlatform() {
    Frame::Add(Frame::Step::End, &Notifications::Update);
    Frame::onPause.Add([](bool isPaused) {
        if (isPaused) Preferences::Save();
    });
    Frame::onQuitting.Add(&Preferences::Save);
}

// A raw string, so spaces and line breaks are printed just as they stand here.
constexpr const char* usage = R"(client [OPTION...] [LINK]
  LINK              opens this link, such as vexo:...
  -token TOKEN      signs in with an account's token
  -env ENVIRONMENT  selects production, staging, esport or dev
  --console         enables the developer console: press Escape twice
  --log             logs more
  --captcha         shows a captcha now and then
  --off-screen      draws without a window
  --seconds NUMBER  quits after this time
)";

} // namespace

int main(int count, char** arguments) {
    CommandLine::Read(count, arguments);
    // Answered before anything is claimed or opened, so help also works while the game is running.
    if (CommandLine::Has("--help")) {
        std::fputs(usage, stdout);
        return EXIT_SUCCESS;
    }
    AppFlags::EnableCaptcha = CommandLine::Has("--captcha");
    // Relies on the channels being numbered from 0 with Count after the last one.
    for (int i = 0; i < static_cast<int>(LogChannel::Count); ++i)
        Main::SetLogging(static_cast<LogChannel>(i), CommandLine::Has("--log"));
    // Starts at 1 because the first argument is the program's name. If there are several links,
    // the last one counts.
    for (int i = 1; i < count; ++i) {
        if (std::string_view(arguments[i]).starts_with("vexo:")) Deeplinks::launchAddress = arguments[i];
    }

    // Has to come after the search for a link, which is passed on here, and before the data and
    // the window are opened. Leaving because the game runs already counts as success.
    if (!FirstInstance::Claim(DataFolder::File("running"), Deeplinks::launchAddress, &OnOpenedAgain)) {
        Log::Info("The game runs already; a second one needs a data folder of its own, $CLIENT_DATA");
        return EXIT_SUCCESS;
    }

    Texture::readsAhead = true;
    Installation::Open();
    // Lives until main returns, so it outlasts the stage. It is created before the window opens
    // but connected only afterwards.
    std::optional<PracticeGame> practice;
    if (PracticeGame::IsWanted()) practice.emplace();
    // Start loading the splash screen's pictures while the window opens.
    Layout::Fetch(std::string("scenes/") + SceneNames::Splash);
    if (!Stage::Open(gameName, {1280, 720}, CommandLine::Has("--off-screen"))) return EXIT_FAILURE;
    if (practice) practice->Connect();
    ShowIcon();
    // Declared outside the condition because a future from std::async waits for its task when
    // destroyed. A shorter life would hold up the start; this way, any waiting falls at the end of
    // main.
    std::future<void> installing;
    // Runs without a window leave the desktop's menus alone.
    if (!Stage::GetWindow().IsOffScreen()) installing = InstallDesktopEntry();

    ServePlatform();
    Frame::Add(Frame::Step::End, &TellFirstPicture);
    if (Stage::GetWindow().IsOffScreen()) {
        Log::Info("Drawing off screen; the latest picture is kept in picture.png");
        KeepPictures();
    }
    if (const auto seconds = CommandLine::GetValue("--seconds")) {
        // With "--seconds 90", the client quits at the end of the first frame at or after 90 s.
        // Text that isn't a number counts as 0, which ends the run after its first frame.
        Frame::Add(Frame::Step::End, [end = std::atof(seconds->c_str())] {
            if (Clock::RealTime() >= end) Frame::Quit();
        });
    }

    Scenes::Start(SceneNames::Splash);
    if (CommandLine::Has("--console")) Console::Start();
    Stage::Run();
    // Comes while the stage is still open; Close must stay last.
    Frame::Shutdown();
    Stage::Close();
    return EXIT_SUCCESS;
}
