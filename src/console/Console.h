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

/// For developers: a window over the game with all that the log says, and with their commands. It is there
/// after `client --console`. Escape pressed twice opens it, once closes it.
class Console : public Component, public IListSource {
public:
    static void Start();

    void Open();
    void Close();

    // For the layout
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
    /// Brings the list up to date with what there is to show.
    void ShowEntriesFrom(std::size_t first);
    void ScrollToEnd();
    void CountEscapePress();
    void OnCommandDone(const ListedCommand& done);

    Ref<SceneObject> window;
    Ref<RecyclingList> list;
    Ref<Label> line; ///< The pattern of all.
    Ref<CommandRow> commandRow;

    int logSink = 0;
    std::mutex newEntriesLock;
    std::vector<LogEntry> newEntries; ///< From any thread.
    std::vector<LogEntry> logs;
    std::vector<std::size_t> shownLogs; ///< Their numbers.
    bool collapse = false;

    std::vector<ListedCommand> commands;
    std::vector<Ref<CommandRow>> rows;

    int numberTap = 0;
    double lastTimeTap = 0;
    /// The press that closed it begins nothing.
    std::int64_t closedInFrame = -1;
};
