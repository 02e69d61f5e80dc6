/// Opens a scene, a view or a battle off screen, simulates a player's input and saves screenshots:
///
///     look scenes/Sample --size 1440x1080 --language ja --do "wait 0.5; click save; shot sample.png"
///     look views/NewUI/Shop --signed-in
///     look battle/pvp --do "wait 3; shot hand.png"
///
/// What to open:
///
///     scenes/NAME      a scene from assets/scenes
///     views/NAME       a view from assets/views, over an empty home scene
///     battle/pvp       a battle against the computer
///     battle/pve       the battles of a stage, which has three scenes
///     battle/replay    a finished battle
///     battle/watch     a live battle between two other players
///
/// Options:
///
///     --signed-in      starts a practice server and signs in first. Battles always do
///     --as E-MAIL      signs in as this player, such as careful@practice.test
///     --size 1440x1080, --language ja
///     --do COMMANDS    separated by semicolons; by default "wait 1; shot look.png"
///
/// Commands. A PLACE is an object's name or path, or a position such as 400,300, in pixels from the lower
/// left corner:
///
///     shot FILE.png           saves a screenshot
///     wait SECONDS            runs the game for this long
///     until OBJECT            runs the game until there's an active object with this name or path
///     click PLACE
///     press PLACE; move PLACE; release
///                             separate steps, to see what is pressed or dragged: "press card; shot held.png"
///     drag PLACE PLACE
///     type TEXT
///     key NAME                such as Return or Shift+Return
///     compose TEXT            the unfinished text of an input method: "compose nihao; key Return; type 你好"
///     size 1440x1080          resizes the window
///     show VIEW DATA          opens a view on top. DATA is a text, or two with a comma between them
///     rest SECONDS            runs the game in real time and prints how much CPU time it took
///     practice COMMAND JSON   sends the practice server a command, such as "practice fill {"battles": 30}".
///                             tools/practice-server/README.md lists them all
///
/// If the player is signed in, the game runs in real time, because the server has to answer. Otherwise it
/// runs as fast as it can.
///
/// Two instances can play against each other if $CLIENT_SERVER names the same practice server for both. For
/// example, "until buttonAccept; click buttonAccept" accepts the other player's challenge.

#include "BattleDoor.h"
#include "Hands.h"
#include "SignIn.h"
#include "app/Installation.h"
#include "app/kit/Locator.h"
#include "config/SceneNames.h"
#include "config/Services.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Random.h"
#include "engine/core/Reflect.h"
#include "engine/core/Scenes.h"
#include "engine/data/Date.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Window.h"
#include "engine/net/WebRequest.h"
#include "engine/stage/Stage.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Input.h"
#include "localization/LocalizationManager.h"
#include "models/battle/IPlayerStateClient.h"
#include "startup/PracticeGame.h"
#include "ui/framework/UIManager.h"

#include <cstdlib>
#include <ctime>
#include <fstream>
#include <functional>
#include <iostream>
#include <map>
#include <optional>
#include <sstream>

namespace {

constexpr double frameTime = 1.0 / 60;
constexpr int mouse = 0;
constexpr std::string_view battlePrefix = "battle/";
constexpr std::string_view scenePrefix = "scenes/";

struct Options {
    std::string target;
    std::string steps = "wait 1; shot look.png";
    std::string language = "en";
    std::string size = "1920x1080";
    bool isSignedIn = false;
    std::string player; ///< e-mail address; if empty, the practice server's default player signs in
};
Options options;

void RunFrames(double seconds, bool inRealTime = options.isSignedIn) {
    for (double time = 0; time < seconds; time += frameTime) {
        Frame::Run(frameTime);
        if (inRealTime) Stage::GetWindow().WaitForNextFrame();
    }
}

Vec2 ParseSize(const std::string& text) {
    Vec2 size;
    const int numbers = std::sscanf(text.c_str(), "%fx%f", &size.x, &size.y);
    if (numbers != 2) throw std::runtime_error("a size must look like 1920x1080, not " + text);
    return size;
}

/// Runs in real time and prints the CPU time used.
void MeasureCpuTime(double seconds) {
    const std::clock_t start = std::clock();
    RunFrames(seconds, true);
    const std::clock_t used = std::clock() - start;
    std::cout << used * 1000 / CLOCKS_PER_SEC << " ms of processor time in " << seconds << " s\n";
}

/// Runs frames until the condition is true. Throws after a minute.
void WaitFor(const std::string& what, const std::function<bool()>& condition) {
    constexpr double patience = 60;
    for (double time = 0; !condition(); time += frameTime) {
        if (time > patience) throw std::runtime_error("timed out waiting for " + what);
        RunFrames(frameTime);
    }
}

/// Returns a position on the screen: `text` is the position itself, such as "400,300", or an object's name.
Vec2 FindPosition(const std::string& text) {
    Vec2 position;
    const bool isPosition = TypeOf<Vec2>().FromText(&position, text);
    if (isPosition) return position;
    const SceneObject* object = Scenes::Find(text);
    if (!object) throw std::runtime_error("can't find " + text);
    return Hands::PlaceOf(*object);
}

void Click(const std::string& text) {
    const Vec2 position = FindPosition(text);
    Hands::Move(position, mouse);
    Hands::Tap(position, mouse);
}

/// `text` has both places, such as "card 400,300".
void Drag(const std::string& text) {
    const auto blank = text.rfind(' ');
    if (blank == std::string::npos)
        throw std::runtime_error("drag needs a start and an end, not only " + text);
    const Vec2 from = FindPosition(text.substr(0, blank));
    const Vec2 to = FindPosition(text.substr(blank + 1));
    Hands::Drag(from, to, mouse);
}

void PressKey(const std::string& name) {
    constexpr std::string_view shift = "Shift+";
    const bool withShift = name.starts_with(shift);
    Key key = Key::None;
    const bool isKey = TypeOf<Key>().FromText(&key, name.substr(withShift ? shift.size() : 0));
    if (!isKey) throw std::runtime_error("unknown key " + name);
    Hands::Press(key, withShift);
}

/// `text` is the command's name, followed by its JSON.
void SendPracticeCommand(const std::string& text) {
    const auto blank = std::min(text.find(' '), text.size());
    const auto request =
        std::make_shared<WebRequest>("POST", Services::GetServer() + "/practice/" + text.substr(0, blank));
    request->body = text.substr(blank);
    request->Send();
    constexpr bool inRealTime = true;
    while (!request->IsDone()) RunFrames(frameTime, inRealTime);
    if (!request->HasSucceeded())
        throw std::runtime_error("the practice server rejected the command " + text);
}

/// Converts `text` to what a link would pass to a view: one string, or two if there's a comma.
Any ParseViewData(const std::string& text) {
    const auto comma = text.find(',');
    if (comma == text.npos) return text;
    return std::vector<std::string>{text.substr(0, comma), text.substr(comma + 1)};
}

void ShowOnTop(const std::string& text) {
    const auto blank = text.find(' ');
    const std::string name = text.substr(0, blank);
    const std::string data = blank == text.npos ? "" : text.substr(blank + 1);
    const BaseUIView* view = UIManager::Instance()->Show(name, {.initData = ParseViewData(data)});
    if (!view) throw std::runtime_error("can't show the view " + name);
}

void SaveScreenshot(const std::string& path) {
    std::ofstream(path, std::ios::binary) << Stage::TakePicture().EncodePng();
    std::cout << path << '\n';
}

using Argument = const std::string&;
const std::map<std::string, void (*)(Argument)> commands = {
    {"wait", [](Argument seconds) { RunFrames(std::atof(seconds.c_str())); }},
    {"until", [](Argument name) { WaitFor(name, [&] { return Scenes::Find(name) != nullptr; }); }},
    {"rest", [](Argument seconds) { MeasureCpuTime(std::atof(seconds.c_str())); }},
    {"size", [](Argument size) { Stage::SetSize(ParseSize(size)); }},
    {"click", &Click},
    {"press", [](Argument place) { Hands::Press(FindPosition(place), mouse); }},
    {"move", [](Argument place) { Hands::Move(FindPosition(place), mouse); }},
    {"release", [](Argument) { Hands::Release(Input::GetPointer(), mouse); }},
    {"drag", &Drag},
    {"type", [](Argument text) { Hands::Type(text); }},
    {"compose",
     [](Argument text) { Hands::Do({.type = InputEvent::Type::Composition, .text = text, .cursor = -1}); }},
    {"key", &PressKey},
    {"practice", &SendPracticeCommand},
    {"shot", &SaveScreenshot},
    {"show", &ShowOnTop},
};

void RunStep(const std::string& step) {
    std::istringstream words(step);
    std::string name, argument;
    words >> name >> std::ws;
    std::getline(words, argument);
    const auto command = commands.find(name);
    if (command != commands.end()) return command->second(argument);
    std::string known;
    for (const auto& [one, action] : commands) known += " " + one;
    throw std::runtime_error("unknown command " + name + ", expected one of" + known);
}

/// Shows a view over the default background, and waits until it accepts input.
void ShowView(const std::string& name) {
    const BaseUIView* view = UIManager::Instance()->Show(name, {.background = {"Plain"}});
    if (!view) throw std::runtime_error("can't show the view " + name);
    while (EventSystem::IsPaused()) Frame::Run(frameTime);
}

void ShowBattle(const std::string& kind) {
    const Task<> opening = BattleDoor::Open(kind);
    WaitFor("the battle", [&] {
        if (opening.IsDone()) opening.GetResult();
        return BattleDoor::IsBattleVisible();
    });
}

void Open(const std::string& target) {
    if (target.starts_with(battlePrefix)) return ShowBattle(target.substr(battlePrefix.size()));
    if (target.starts_with(scenePrefix)) {
        const std::string name = target.substr(scenePrefix.size());
        // Signing in has already opened the home scene.
        if (name != Scenes::GetActiveName()) Scenes::Start(name);
        return;
    }
    // Views need the home scene, because HomeEvents works only there. This one is empty.
    Scenes::Add(SceneNames::Home, [] {});
    Scenes::Start(SceneNames::Home);
    Locator<IPlayerStateClient>::Set(std::make_shared<IPlayerStateClient>());
    ShowView(target.substr(target.find('/') + 1));
}

bool ReadOptions(int count, char** arguments) {
    std::map<std::string_view, std::string*> texts = {{"--do", &options.steps},
                                                      {"--language", &options.language},
                                                      {"--size", &options.size},
                                                      {"--as", &options.player}};
    for (int i = 1; i < count; ++i) {
        const std::string_view word = arguments[i];
        if (word == "--signed-in") {
            options.isSignedIn = true;
        } else if (texts.contains(word) && i + 1 < count) {
            ++i; // the option's value is the next argument
            *texts[word] = arguments[i];
        } else if (options.target.empty() && !word.starts_with('-')) {
            options.target = word;
        } else {
            return false;
        }
    }
    options.isSignedIn |= !options.player.empty() || options.target.starts_with(battlePrefix);
    return !options.target.empty();
}

} // namespace

int main(int count, char** arguments) {
    if (!ReadOptions(count, arguments)) {
        std::cerr << "usage: look scenes/NAME | views/NAME | battle/KIND [--size 1920x1080] [--language en]\n"
                     "            [--signed-in] [--as E-MAIL] [--do \"wait 1; shot look.png\"]\n"
                     "The comment at the top of tools/look/main.cpp explains the commands of --do.\n";
        return EXIT_FAILURE;
    }
    Installation::Open();
    LocalizationManager::Init(&LocalizationManager::GetPackagedTables, options.language);
    Clock::UseTestTime(Date::Now().milliseconds); // the real date, since the practice server uses it, too
    Random::Seed(1);                              // so that the same commands give the same screenshots
    int result = EXIT_SUCCESS;
    std::optional<TemporaryDataFolder> folder; // must outlive the server, which writes to it
    std::optional<PracticeGame> game;
    try {
        if (options.isSignedIn) {
            folder.emplace();
            if (PracticeGame::IsWanted()) game.emplace().Connect();
        }
        constexpr bool offScreen = true;
        const bool hasStage = Stage::Open("look", ParseSize(options.size), offScreen);
        if (!hasStage) return EXIT_FAILURE;
        if (!options.player.empty())
            SendPracticeCommand(R"(config {"hub": {"account": ")" + options.player + "\"}}");
        if (options.isSignedIn) SignIn(options.language);
        Open(options.target);
        std::istringstream steps(options.steps);
        for (std::string step; std::getline(steps, step, ';');) RunStep(step);
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        result = EXIT_FAILURE;
    }
    Frame::Shutdown();
    Stage::Close();
    return result;
}
