/*
 * Gathers log output and runs developer commands in one window. HandleLog only appends to
 * `newEntries` under a lock, and OnFrame later moves the entries to `logs`, which needs no lock.
 * The list shows `shownLogs`, whose items are indices in `logs`, so clearing `logs` means clearing
 * `shownLogs` too. Each command is tied to a row that reports back through OnCommandDone.
 */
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
    logSink = Log::AddSink([this](Log::Level level, std::string_view message) { HandleLog(level, message); });
    const auto handleMessage = [this](const std::string& message, const std::string& stackTrace,
                                      Log::Level level) {
        const bool isTraced = level == Log::Level::Error && !stackTrace.empty();
        HandleLog(level, isTraced ? message + "\n" + stackTrace : message);
    };
    Main::logMessageReceived.Add(this, handleMessage);
    commands = MakeConsoleCommands();
    UIHelper::ResizeListEntries(rows, static_cast<int>(commands.size()), commandRow.Get());
    // Each row keeps a pointer to its element of `commands`, so the vector must not grow or be
    // reordered after this.
    for (std::size_t i = 0; i < commands.size(); ++i) {
        rows[i]->Setup(commands[i]);
        rows[i]->onDone.Set(this, &Console::OnCommandDone);
    }
    list->Show(this, 0); // TakeNewEntries adds the entries
}

void Console::OnDestroyed() {
    // The sink and the back handler refer to this object, so they must not outlive it.
    Log::RemoveSink(logSink);
    EventSystem::RemoveBackHandler({this, &Console::Close});
}

void Console::HandleLog(Log::Level level, std::string_view message) {
    const std::lock_guard lock(newEntriesLock);
    newEntries.push_back({.level = level, .message = std::string(message)});
}

void Console::OnFrame() {
    // Reads the raw input, since the game may already have handled the key and hidden it from others.
    for (const InputEvent& event : Stage::GetInput()) {
        if (event.type == InputEvent::Type::KeyDown && event.key == Key::Escape && !event.repeated)
            CountEscapePress();
    }
    // A hidden list can't tell whether it is scrolled to the end, so new entries wait until it is visible.
    if (list->IsActiveAndEnabled()) TakeNewEntries();
}

void Console::CountEscapePress() {
    constexpr double doublePressTime = 0.5;
    if (window->IsActive() || closedInFrame == Clock::Frame()) return;
    const double now = Clock::RealTime();
    // Presses at 10.0 and 10.3 seconds count as 1 and 2, which opens the window. With the second
    // at 10.6, the count starts again at 1.
    numberTap = now - lastTimeTap < doublePressTime ? numberTap + 1 : 1;
    lastTimeTap = now;
    if (numberTap > 1) Open();
}

void Console::Open() {
    window->SetActive(true);
    for (const Ref<CommandRow>& row : rows) row->LoadStoredValues();
    EventSystem::PushBackHandler({this, &Console::Close});
    EventSystem::Select(window); // so that keys no longer reach the game
    ScrollToEnd();
}

void Console::Close() {
    window->SetActive(false);
    EventSystem::RemoveBackHandler({this, &Console::Close});
    // Without this, a press soon after closing would continue the old count and open the window
    // again.
    numberTap = 0;
    closedInFrame = Clock::Frame();
}

void Console::OnCommandDone(const ListedCommand& done) {
    if (done.closesConsole) Close();
}

void Console::TakeNewEntries() {
    std::vector<LogEntry> taken;
    {
        const std::lock_guard lock(newEntriesLock);
        // Swapping keeps the lock short: threads that log don't wait while the list is updated.
        taken.swap(newEntries);
    }
    if (taken.empty()) return;
    const std::size_t first = logs.size();
    logs.insert(logs.end(), std::make_move_iterator(taken.begin()), std::make_move_iterator(taken.end()));
    ShowEntriesFrom(first);
}

void Console::ShowEntriesFrom(std::size_t first) {
    // If the player has scrolled to the end, the list follows new entries.
    const bool isAtEnd = list->GetEnd() >= static_cast<int>(shownLogs.size());
    for (std::size_t i = first; i < logs.size(); ++i) {
        // Compares with the previous entry in `logs`, even if that one is hidden or came in an
        // earlier batch. When collapsed, the messages A, A, B, A show the indices 0, 2 and 3.
        const bool isRepeated = i > 0 && logs[i].message == logs[i - 1].message;
        if (!collapse || !isRepeated) shownLogs.push_back(i);
    }
    list->SetCount(static_cast<int>(shownLogs.size()));
    if (isAtEnd) ScrollToEnd();
}

void Console::ScrollToEnd() {
    if (!shownLogs.empty()) list->JumpTo(static_cast<int>(shownLogs.size()) - 1, 1);
}

SceneObject* Console::GetCell(RecyclingList& from, int index) {
    // White, yellow and red, for the values of Log::Level.
    constexpr Color levelColors[] = {{1, 1, 1, 1}, {1, 0.92156863f, 0.015686275f, 1}, {1, 0, 0, 1}};
    const LogEntry& entry = logs[shownLogs[static_cast<std::size_t>(index)]];
    auto* row = from.Take(line.Get());
    row->SetText(entry.message);
    // A new log level needs a color in the array above, since the level is used as the index.
    row->SetColor(levelColors[static_cast<std::size_t>(entry.level)]);
    return row->GetObject();
}

// Entries still waiting in `newEntries` are kept and appear with the next update.
void Console::OnClear() {
    logs.clear();
    shownLogs.clear();
    list->Show(this, 0);
}

// Nothing is lost by collapsing: `logs` stays complete, and the indices are built again from its
// start.
void Console::OnCollapse(bool value) {
    collapse = value;
    shownLogs.clear();
    list->Show(this, 0);
    ShowEntriesFrom(0);
}
