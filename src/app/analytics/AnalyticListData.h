#pragma once

#include <memory>
#include <string>
#include <vector>

/// One event, written as JSON once and for all.
struct AnalyticEvent {
    std::string json;
    /// It is in a batch on its way.
    bool isSending = false;
};

/// Events that travel together.
using AnalyticRequest = std::vector<std::shared_ptr<AnalyticEvent>>;

/// The events that the tracking service hasn't accepted yet, oldest first. A file keeps them when the client
/// ends; the next run sends them.
class AnalyticListData {
public:
    /// What the last run left; nothing without a readable file.
    void LoadFromDevice();
    /// Writes the file when something has changed since the last time.
    void SaveToDevice();

    bool IsEmpty() const { return events.empty(); }
    void Add(std::string eventJson);
    /// The oldest events that aren't on their way yet, which they are from now on.
    AnalyticRequest NewRequest();
    /// Forgets the events of a batch, accepted or given up.
    void Finish(const AnalyticRequest& request);

    /// A JSON list.
    static std::string ToText(const AnalyticRequest& events);

private:
    AnalyticRequest events;
    bool isChanged = false;
};
