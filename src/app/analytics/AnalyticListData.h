#pragma once

#include <memory>
#include <string>
#include <vector>

/// An event, already converted to JSON.
struct AnalyticEvent {
    std::string json;
    /// Whether it belongs to a batch that is being sent.
    bool isSending = false;
};

/// A batch of events that are sent together.
using AnalyticRequest = std::vector<std::shared_ptr<AnalyticEvent>>;

/// The events that the tracking service hasn't accepted yet, oldest first. They are also saved to a file: if
/// the client quits before they are sent, the next run sends them.
class AnalyticListData {
public:
    /// Adds the events that the last run hasn't sent, if their file can be read.
    void LoadFromDevice();
    /// Writes the file if the list has changed since the last call.
    void SaveToDevice();

    bool IsEmpty() const { return events.empty(); }
    void Add(std::string eventJson);
    /// Takes the oldest events that aren't being sent yet, and marks them as being sent.
    AnalyticRequest NewRequest();
    /// Removes a batch's events after the service has accepted them or all attempts have failed.
    void Finish(const AnalyticRequest& request);

    /// Returns the events as a JSON list.
    static std::string ToText(const AnalyticRequest& events);

private:
    AnalyticRequest events;
    bool isChanged = false;
};
