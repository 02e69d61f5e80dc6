#include "console/Console.h"

#include "app/Main.h"
#include "console/CommandRow.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/core/Scenes.h"
#include "engine/stage/Stage.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Label.h"
#include "ui/framework/UIHelper.h"

REFLECT(Console, Component) {
    FIELDS(window, list, line, commandRow);
    METHODS(OnClear, OnCollapse, Close);
}

void Console::Start() {
    if (SceneObject* console = UIHelper::New("Console", nullptr)) Scenes::Keep(console);
}

void Console::OnCreated() {
    outlet = Log::AddSink([this](Log::Level level, std::string_view message) { HandleLog(level, message); });
    Main::logMessageReceived.Add(
        this, [this](const std::string& message, const std::string& stackTrace, Log::Level level) {
            const bool isTraced = level == Log::Level::Error && !stackTrace.empty();
            HandleLog(level, isTraced ? message + "\n" + stackTrace : message);
        });
    commands = MakeConsoleCommands();
    UIHelper::ResizeListEntries(rows, static_cast<int>(commands.size()), commandRow.Get());
    for (std::size_t i = 0; i < commands.size(); ++i) {
        rows[i]->Setup(commands[i]);
        rows[i]->onDone.Set(this, &Console::OnCommandDone);
    }
    list->Show(this, 0);
}

void Console::OnDestroyed() {
    Log::RemoveSink(outlet);
    EventSystem::RemoveBackHandler({this, &Console::Close});
}

void Console::HandleLog(Log::Level level, std::string_view message) {
    const std::lock_guard lock(newsLock);
    news.push_back({level, std::string(message)});
}

void Console::OnFrame() {
    // The game may have used the key: then nobody else is told of it.
    for (const InputEvent& event : Stage::GetInput()) {
        if (event.type == InputEvent::Type::KeyDown && event.key == Key::Escape && !event.repeated)
            CountPress();
    }
    // Only a list that is seen knows whether it is at its end.
    if (list->IsActiveAndEnabled()) TakeNews();
}

void Console::CountPress() {
    constexpr double patience = 0.5;
    if (window->IsActive() || closedIn == Clock::Frame()) return;
    const double now = Clock::RealTime();
    numberTap = now - lastTimeTap < patience ? numberTap + 1 : 1;
    lastTimeTap = now;
    if (numberTap > 1) Open();
}

void Console::Open() {
    window->SetActive(true);
    for (const Ref<CommandRow>& row : rows) row->ReadStored();
    EventSystem::PushBackHandler({this, &Console::Close});
    EventSystem::Select(window); // keys press nothing in the game any more
    if (!shown.empty()) list->JumpTo(static_cast<int>(shown.size()) - 1, 1);
}

void Console::Close() {
    window->SetActive(false);
    EventSystem::RemoveBackHandler({this, &Console::Close});
    numberTap = 0;
    closedIn = Clock::Frame();
}

void Console::OnCommandDone(const ListedCommand& done) {
    if (done.closesConsole) Close();
}

void Console::TakeNews() {
    std::vector<LogEntry> taken;
    {
        const std::lock_guard lock(newsLock);
        taken.swap(news);
    }
    if (taken.empty()) return;
    const std::size_t first = logs.size();
    logs.insert(logs.end(), std::make_move_iterator(taken.begin()), std::make_move_iterator(taken.end()));
    AddShown(first);
}

void Console::AddShown(std::size_t first) {
    // Who reads the latest goes on with them.
    const bool isAtEnd = list->GetEnd() >= static_cast<int>(shown.size());
    for (std::size_t i = first; i < logs.size(); ++i) {
        if (!collapse || i == 0 || logs[i].message != logs[i - 1].message) shown.push_back(i);
    }
    list->SetCount(static_cast<int>(shown.size()));
    if (isAtEnd && !shown.empty()) list->JumpTo(static_cast<int>(shown.size()) - 1, 1);
}

SceneObject* Console::GetCell(RecyclingList& from, int index) {
    constexpr Color colors[] = {{1, 1, 1, 1}, {1, 0.92156863f, 0.015686275f, 1}, {1, 0, 0, 1}};
    const LogEntry& entry = logs[shown[static_cast<std::size_t>(index)]];
    auto* row = from.Take(line.Get());
    row->SetText(entry.message);
    row->SetColor(colors[static_cast<std::size_t>(entry.level)]);
    return row->GetObject();
}

void Console::OnClear() {
    logs.clear();
    shown.clear();
    list->Show(this, 0);
}

void Console::OnCollapse(bool value) {
    collapse = value;
    shown.clear();
    list->Show(this, 0);
    AddShown(0);
}
