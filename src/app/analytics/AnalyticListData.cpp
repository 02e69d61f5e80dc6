/*
 * Keeps unsent events as finished JSON text in one list, from which batches are drawn. A batch
 * shares its events with the list, so they stay there, flagged, and are still written to the file
 * until Finish removes them. Add and Finish only mark the list as changed; SaveToDevice does the
 * writing.
 */
#include "app/analytics/AnalyticListData.h"

#include "engine/data/Json.h"
#include "engine/platform/DataFolder.h"
#include "engine/platform/Files.h"

#include <algorithm>

static constexpr const char* fileName = "analytic_data.json";
static constexpr std::size_t eventsPerRequest = 300;

void AnalyticListData::LoadFromDevice() {
    const Json file = Json::Parse(Files::Read(DataFolder::File(fileName)).value_or(""));
    for (const Json& event : file["listEventDatas"].Items()) {
        if (event.IsObject()) events.push_back(std::make_shared<AnalyticEvent>(event.ToText()));
    }
}

void AnalyticListData::SaveToDevice() {
    if (!isChanged) return;
    isChanged = false;
    // The isSending flags aren't written, so a batch cut short by the client's end is free to be
    // sent again by the next run.
    Files::WriteAsync(DataFolder::File(fileName), R"({"savePath":")" + std::string(fileName) +
                                                      R"(","listEventDatas":)" + ToText(events) + "}");
}

void AnalyticListData::Add(std::string eventJson) {
    events.push_back(std::make_shared<AnalyticEvent>(std::move(eventJson)));
    isChanged = true;
}

AnalyticRequest AnalyticListData::NewRequest() {
    AnalyticRequest request;
    for (const auto& event : events) {
        if (request.size() == eventsPerRequest) break;
        if (event->isSending) continue;
        event->isSending = true;
        request.push_back(event);
    }
    return request;
}

void AnalyticListData::Finish(const AnalyticRequest& request) {
    const auto isInRequest = [&](const auto& event) {
        // Compares pointers, not text, so that two events with equal JSON stay distinct.
        return std::ranges::find(request, event) != request.end();
    };
    std::erase_if(events, isInRequest);
    isChanged = true;
}

std::string AnalyticListData::ToText(const AnalyticRequest& events) {
    std::string text = "[";
    for (const auto& event : events) {
        // Text longer than the opening bracket means that an event precedes this one.
        if (text.size() > 1) text += ',';
        text += event->json;
    }
    return text + "]";
}
