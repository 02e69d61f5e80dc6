/*
 * Takes the client from an empty data folder to the home scene. The folder class directs
 * DataFolder to a fresh directory and deletes it at the end, while SignIn stores the language,
 * starts the splash scene and taps the login button. Both waits run frames on the calling thread,
 * so the game advances only as long as WaitFor loops.
 */
#include "SignIn.h"

#include "Hands.h"
#include "config/PrefKeys.h"
#include "config/SceneNames.h"
#include "engine/core/Frame.h"
#include "engine/core/MainThread.h"
#include "engine/core/Scenes.h"
#include "engine/platform/DataFolder.h"
#include "engine/platform/Files.h"
#include "engine/platform/Preferences.h"
#include "engine/ui/EventSystem.h"

#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <functional>
#include <stdexcept>

namespace {

/// Runs frames, faster than in real time, until the condition is true. Throws after two minutes.
void WaitFor(const std::string& what, const std::function<bool()>& condition) {
    // The limit counts real time, while each frame advances the game by 1/60 s however briefly it
    // ran.
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(2);
    while (!condition()) {
        if (std::chrono::steady_clock::now() > end) throw std::runtime_error("timed out waiting for " + what);
        Frame::Run(1.0 / 60);
        MainThread::WaitForPost(0.002);
    }
}

} // namespace

TemporaryDataFolder::TemporaryDataFolder()
    : path((std::filesystem::temp_directory_path() / "game-XXXXXX").string()) {
    // mkdtemp replaces the X's in place, so path holds the real name only from here on.
    if (!mkdtemp(path.data())) throw std::runtime_error("can't create the folder " + path);
    DataFolder::Use(path);
}

TemporaryDataFolder::~TemporaryDataFolder() {
    Files::List(path); // waits until pending files are written
    std::filesystem::remove_all(path);
}

void SignIn(const std::string& language) {
    Preferences::SetText(PrefKeys::Language, language);
    Scenes::Start(SceneNames::Splash);
    const char* const button = "zemboIdBtn"; // signing in with the hub needs no password
    // The button can exist before the screen accepts input, hence the second condition.
    WaitFor("the login screen", [&] { return Scenes::Find(button) && !EventSystem::IsPaused(); });
    Hands::Tap(Hands::PlaceOf(*Scenes::Find(button)));
    WaitFor("the content", [] { return Scenes::GetActiveName() == SceneNames::Home; });
}
