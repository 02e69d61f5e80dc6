#include "app/Installation.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Log.h"
#include "engine/core/Scenes.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Window.h"
#include "engine/stage/Stage.h"
#include "startup/kit/Deeplinks.h"

#include <cstdlib>
#include <fstream>
#include <string_view>

namespace {

struct Options {
    bool offScreen = false;
    /// How long to run; for ever with a negative number.
    double seconds = -1;
};

Options ReadOptions(int count, char** arguments) {
    Options options;
    for (int i = 1; i < count; ++i) {
        const std::string_view argument = arguments[i];
        if (argument.starts_with("vexo:")) Deeplinks::launchAddress = argument;
        if (argument == "--off-screen") options.offScreen = true;
        if (argument == "--seconds" && i + 1 < count) options.seconds = std::atof(arguments[++i]);
    }
    return options;
}

/// Where nobody can look at the window, the latest picture lies in a file.
void KeepPicture() {
    constexpr const char* path = "picture.png";
    static double nextTime = 0;
    if (Clock::RealTime() < nextTime) return;
    nextTime = Clock::RealTime() + 1;
    std::ofstream(path, std::ios::binary) << Stage::TakePicture().EncodePng();
}

} // namespace

int main(int count, char** arguments) {
    const Options options = ReadOptions(count, arguments);
    Installation::Open();
    if (!Stage::Open("Vexo Arena", {1280, 720}, options.offScreen)) return EXIT_FAILURE;
    if (Stage::GetWindow().IsOffScreen()) {
        Log::Info("Drawing off screen; the latest picture is kept in picture.png");
        Frame::Add(Frame::Step::End, &KeepPicture);
    }
    if (options.seconds >= 0) {
        Frame::Add(Frame::Step::End, [end = options.seconds] {
            if (Clock::RealTime() >= end) Frame::Quit();
        });
    }

    Scenes::Start("Sample");
    Stage::Run();
    Frame::Shutdown();
    Stage::Close();
    return EXIT_SUCCESS;
}
