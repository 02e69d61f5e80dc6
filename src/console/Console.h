#pragma once

#include "console/ConsoleCommand.h"
#include "engine/core/Component.h"
#include "engine/core/Log.h"
#include "engine/ui/RecyclingList.h"

#include <mutex>
#include <string>
#include <vector>

class CommandRow;
class Label;

/// A window for developers, with the log and a list of commands. Enabled by `client --console`. Pressing
/// Escape twice opens the window, and pressing it once closes it.
class Console : public Component, public IListSource {
public:
    static void Start();

    void Open();
    void Close();

    // Called by the layout
    void OnClear();
    void OnCollapse(bool value);

    SceneObject* GetCell(RecyclingList& from, int index) override;

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    friend Reflection;

    struct LogEntry {
        Log::Level level;
        std::string message;
    };

    void HandleLog(Log::Level level, std::string_view message);
    void TakeNewEntries();
    /// Shows the log entries that start at index `first`. Skips repeated ones if `collapse` is set.
    void ShowEntriesFrom(std::size_t first);
    void ScrollToEnd();
    void CountEscapePress();
    void OnCommandDone(const ListedCommand& done);

    Ref<SceneObject> window;
    Ref<RecyclingList> list;
    Ref<Label> line; ///< Template for the list's rows
    Ref<CommandRow> commandRow;

    int logSink = 0;
    std::mutex newEntriesLock;
    std::vector<LogEntry> newEntries; ///< Added by any thread
    std::vector<LogEntry> logs;
    std::vector<std::size_t> shownLogs; ///< Indices in `logs`
    bool collapse = false;

    std::vector<ListedCommand> commands;
    std::vector<Ref<CommandRow>> rows;

    int numberTap = 0;
    double lastTimeTap = 0;
    /// The Escape press that closes the console must not count towards opening it again.
    std::int64_t closedInFrame = -1;
};
