/// Shows a scene or a view as a player would see it:
///
///     look scenes/Sample --size 1440x1080 --language ja --do "wait 0.5; click pay; type hello; key Return;
///     shot shop.png"
///
/// Objects are named by id or by path; a place on the screen is written as 400,300. Without --do it waits a
/// second and writes look.png. "rest 10" lets ten real seconds pass and tells what they cost the processor;
/// "size 1440x1080" is a player who pulls at the window.

#include "app/Installation.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Random.h"
#include "engine/core/Reflect.h"
#include "engine/core/Scenes.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Window.h"
#include "engine/stage/Stage.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "localization/LocalizationManager.h"
#include "ui/framework/UIManager.h"

#include <cstdlib>
#include <ctime>
#include <fstream>
#include <iostream>
#include <sstream>

namespace {

constexpr double frameTime = 1.0 / 60;

void RunFrames(double seconds) {
    for (double time = 0; time < seconds; time += frameTime) Frame::Run(frameTime);
}

/// "1920x1080".
Vec2 ReadSize(const std::string& text) {
    Vec2 size;
    if (std::sscanf(text.c_str(), "%fx%f", &size.x, &size.y) != 2)
        throw std::runtime_error("a size is written like 1920x1080, not " + text);
    return size;
}

/// As many frames as the player would see, and what they cost.
void Rest(double seconds) {
    const std::clock_t start = std::clock();
    for (double time = 0; time < seconds; time += frameTime) {
        Frame::Run(frameTime);
        Stage::GetWindow().WaitForNextFrame();
    }
    std::cout << (std::clock() - start) * 1000 / CLOCKS_PER_SEC << " ms of processor time in " << seconds
              << " s\n";
}

void Inject(InputEvent event) {
    Stage::GetWindow().Inject(std::move(event));
    Frame::Run(frameTime);
}

/// A place on the screen, from "400,300" or from an object's name.
Vec2 FindPlace(const std::string& text) {
    Vec2 place;
    if (TypeOf<Vec2>().FromText(&place, text)) return place;
    const SceneObject* object = Scenes::Find(text);
    const RectTransform* rect = object ? object->GetRectTransform() : nullptr;
    if (!rect) throw std::runtime_error("there is no " + text + " to click on");
    const Canvas* canvas = Canvas::Of(object);
    const Affine toScreen =
        canvas ? canvas->GetToScreen() * canvas->GetTransform()->GetWorldMatrix().Inverse() : Affine();
    return toScreen * rect->GetWorldRect().Center();
}

void Point(InputEvent::Type type, Vec2 place) {
    Inject({.type = type, .position = place});
}

void Click(const std::string& text) {
    const Vec2 place = FindPlace(text);
    Point(InputEvent::Type::PointerMove, place);
    Point(InputEvent::Type::PointerDown, place);
    Point(InputEvent::Type::PointerUp, place);
}

void Drag(const std::string& from, const std::string& to) {
    const Vec2 start = FindPlace(from);
    const Vec2 end = FindPlace(to);
    Point(InputEvent::Type::PointerDown, start);
    for (int i = 1; i <= 10; ++i)
        Point(InputEvent::Type::PointerMove, Lerp(start, end, static_cast<float>(i) / 10));
    Point(InputEvent::Type::PointerUp, end);
}

void Shoot(const std::string& path) {
    std::ofstream(path, std::ios::binary) << Stage::TakePicture().EncodePng();
    std::cout << path << '\n';
}

void Do(const std::string& step) {
    std::istringstream words(step);
    std::string verb, first, second;
    words >> verb >> std::ws;
    std::getline(words, first);
    if (const auto blank = first.rfind(' '); verb == "drag" && blank != std::string::npos) {
        second = first.substr(blank + 1);
        first.resize(blank);
    }
    if (verb == "wait") return RunFrames(std::atof(first.c_str()));
    if (verb == "size") return Stage::SetSize(ReadSize(first));
    if (verb == "rest") return Rest(std::atof(first.c_str()));
    if (verb == "click") return Click(first);
    if (verb == "drag") return Drag(first, second);
    if (verb == "type") return Inject({.type = InputEvent::Type::Text, .text = first});
    if (verb == "shot") return Shoot(first);
    if (verb == "key") {
        Key key = Key::None;
        if (!TypeOf<Key>().FromText(&key, first)) throw std::runtime_error("there is no key " + first);
        Inject({.type = InputEvent::Type::KeyDown, .key = key});
        return Inject({.type = InputEvent::Type::KeyUp, .key = key});
    }
    throw std::runtime_error("a step is wait, rest, size, click, drag, type, key or shot, not " + verb);
}

/// Shows a view as the game does, over the usual background.
void ShowView(const std::string& name) {
    if (!UIManager::Instance()->Show(name, {.background = {"Plain"}}))
        throw std::runtime_error("there is no view " + name);
    while (EventSystem::IsPaused()) Frame::Run(frameTime);
}

} // namespace

int main(int count, char** arguments) {
    if (count < 2) {
        std::cerr << "look scenes/NAME or views/NAME [--size 1920x1080] [--language en] [--do \"wait 1; shot "
                     "look.png\"]\n";
        return EXIT_FAILURE;
    }
    const std::string what = arguments[1];
    std::string steps = "wait 1; shot look.png";
    std::string language = "en";
    std::string size = "1920x1080";
    for (int i = 2; i + 1 < count; i += 2) {
        if (std::string_view(arguments[i]) == "--do") steps = arguments[i + 1];
        if (std::string_view(arguments[i]) == "--language") language = arguments[i + 1];
        if (std::string_view(arguments[i]) == "--size") size = arguments[i + 1];
    }
    Installation::Open();
    LocalizationManager::Init(&LocalizationManager::GetPackagedTables, language);
    Clock::UseTestTime();
    Random::Seed(1); // the same steps give the same pictures
    int result = EXIT_SUCCESS;
    try {
        if (!Stage::Open("look", ReadSize(size), true)) return EXIT_FAILURE;
        if (what.starts_with("scenes/")) {
            Scenes::Start(what.substr(7));
        } else {
            Scenes::Start("");
            ShowView(what.substr(what.find('/') + 1));
        }
        std::istringstream list(steps);
        for (std::string step; std::getline(list, step, ';');) Do(step);
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        result = EXIT_FAILURE;
    }
    Frame::Shutdown();
    Stage::Close();
    return result;
}
