/// Shows a scene or a view as a player would see it:
///
///     look scenes/Sample --size 1440x1080 --language ja --do "wait 0.5; click pay; type hello; key Return;
///     shot shop.png"
///
/// Objects are named by id or by path; a place on the screen is written as 400,300. Without --do it waits a
/// second and writes look.png. "press card; move 400,300; shot held.png; release" shows what is pressed or
/// dragged; "compose nihao; key Return; type 你好" is an input method; "key Shift+Return" holds two keys;
/// "rest 10" lets ten real seconds pass and tells what they cost the processor; "size 1440x1080" is a player
/// who pulls at the window.
///
/// With --signed-in there is a practice game behind it, in which the player has just signed in. A second then
/// lasts as long as it does for players, since the servers have to answer. "practice fill {"battles": 30}"
/// gives the server one of its commands, so that lists are full or requests fail. "show
/// NewUI/ChallengeFriendPopup 0x…" opens a view over the others, here with a text; "0x…,false" are two, as in
/// a link. "--as careful@practice.test" signs in another player. Two that are started with the same
/// $CLIENT_SERVER meet each other: "until buttonAccept; click buttonAccept" waits for the other one.
///
///     look battle/pvp --do "wait 3; shot hand.png"
///
/// signs in and starts a battle against the computer; battle/pve is a stage of three scenes, battle/replay a
/// battle that is over, and battle/watch a friend's that goes on. The steps begin when it is seen.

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
    std::string player; ///< By e-mail; without one it's the hub's own.
};
Options options;

void RunFrames(double seconds, bool inRealTime = options.isSignedIn) {
    for (double time = 0; time < seconds; time += frameTime) {
        Frame::Run(frameTime);
        if (inRealTime) Stage::GetWindow().WaitForNextFrame();
    }
}

/// "1920x1080".
Vec2 ParseSize(const std::string& text) {
    Vec2 size;
    const int numbers = std::sscanf(text.c_str(), "%fx%f", &size.x, &size.y);
    if (numbers != 2) throw std::runtime_error("a size must look like 1920x1080, not " + text);
    return size;
}

/// As many frames as the player would see, and what they cost.
void MeasureCpuTime(double seconds) {
    const std::clock_t start = std::clock();
    RunFrames(seconds, true);
    const std::clock_t used = std::clock() - start;
    std::cout << used * 1000 / CLOCKS_PER_SEC << " ms of processor time in " << seconds << " s\n";
}

/// In the player's time, as long as he would have patience.
void WaitFor(const std::string& what, const std::function<bool()>& condition) {
    constexpr double patience = 60;
    for (double time = 0; !condition(); time += frameTime) {
        if (time > patience) throw std::runtime_error("timed out waiting for " + what);
        RunFrames(frameTime);
    }
}

/// A place on the screen, from "400,300" or from an object's name.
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

/// "card 400,300": the last word is where it ends.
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

/// A command's name and what it takes.
void SendPracticeCommand(const std::string& text) {
    const auto blank = std::min(text.find(' '), text.size());
    const auto request =
        std::make_shared<WebRequest>("POST", Services::GetServer() + "/practice/" + text.substr(0, blank));
    request->body = text.substr(blank);
    request->Send();
    while (!request->IsDone()) RunFrames(frameTime, true);
    if (!request->HasSucceeded())
        throw std::runtime_error("the practice server rejected the command " + text);
}

/// What a link would pass to a view: one text, or two with a comma between them.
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

/// Shows a view as the game does, over the usual background.
void ShowView(const std::string& name) {
    const BaseUIView* view = UIManager::Instance()->Show(name, {.background = {"Plain"}});
    if (!view) throw std::runtime_error("can't show the view " + name);
    while (EventSystem::IsPaused()) Frame::Run(frameTime);
}

void ShowBattle(const std::string& kind) {
    const Task<> opening = BattleDoor::Open(kind);
    WaitFor("the battle", [&] {
        if (opening.IsDone()) opening.GetResult();
        return BattleDoor::IsBattleSeen();
    });
}

void Open(const std::string& target) {
    if (target.starts_with(battlePrefix)) return ShowBattle(target.substr(battlePrefix.size()));
    if (target.starts_with(scenePrefix)) {
        const std::string name = target.substr(scenePrefix.size());
        if (name != Scenes::GetActiveName()) Scenes::Start(name); // who signed in is home already
        return;
    }
    // A home without anything in it, since only there screens hear one another.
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
            *texts[word] = arguments[++i];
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
    Clock::UseTestTime(Date::Now().milliseconds); // the practice server lives today
    Random::Seed(1);                              // the same steps give the same pictures
    int result = EXIT_SUCCESS;
    std::optional<PassingFolder> folder; // outlives the server, which writes to it
    std::optional<PracticeGame> game;
    try {
        if (options.isSignedIn) {
            folder.emplace();
            if (PracticeGame::IsWanted()) game.emplace().Connect();
        }
        const bool hasStage = Stage::Open("look", ParseSize(options.size), true);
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
