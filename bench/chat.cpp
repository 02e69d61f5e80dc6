/*
 * Times frames in which the guild chat's list scrolls up and down, with a short and a long
 * history. FillChat first gives the player a guild and feeds messages into the stream of server
 * events, so they reach the chat without a server. The view is then opened, and after a second of
 * frames the list is moved by a fixed step per frame. The manual time is the client's own work,
 * without the driver's share.
 */
#include "FrameCost.h"
#include "app/Installation.h"
#include "config/ViewNames.h"
#include "engine/core/Resources.h"
#include "engine/core/SceneObject.h"
#include "engine/data/JsonRecord.h"
#include "engine/graphics/Window.h"
#include "engine/platform/DataFolder.h"
#include "engine/platform/Preferences.h"
#include "engine/ui/RecyclingList.h"
#include "localization/LocalizationManager.h"
#include "mixer/Mixer.h"
#include "social/chat/GuildChat.h"
#include "store/GameServerAPI.h"
#include "store/ServerEvents.h"
#include "store/actions/StoreActions.h"
#include "store/slices/AllUserGuildReducer.h"
#include "ui/framework/UIManager.h"

#include <benchmark/benchmark.h>

#include <cmath>
#include <filesystem>

namespace {

/// Puts the player into a guild and fills its chat.
void FillChat(int count) {
    constexpr const char* texts[] = {
        "Tea?", "Always. https://example.com/tea",
        "@Otto#000b22 @Reply#1\nThe slimes look round today, which is a good sign.",
        "I have won three battles in a row. The fourth one was against a fence, and I don't want "
        "to talk about it, not even with @Greta#001001."};
    AllUserGuildData guilds;
    guilds.map[""] = {.guildID = "teapot", .role = GuildRole::member};
    // The guild is set before the chat is created, and a frame runs before the first message is
    // injected.
    GameServerAPI::DispatchNoWait(
        StoreActions::RestoreData(AllUserGuildReducer::Name(), JsonRecord::ToText(guilds)));
    GuildChat::TouchInstance();
    Frame::Run(1.0 / 60);
    GuildChatMessage message;
    for (int index = 1; index <= count; ++index) {
        message.index = index;
        message.sender = index % 3 == 0 ? "" : "0xb22";
        message.name = "Otto Quill";
        // Goes through the four texts in turn, so that short, long and broken lines are mixed in
        // the list.
        message.contentOrigin = texts[index % std::size(texts)];
        ServerEvents::Instance()->stream.Inject({"chat", JsonRecord::ToText(message), ""});
    }
    for (int i = 0; i < 20; ++i) Frame::Run(1); // until the chat has been saved
}

/// A frame while the player flicks through the chat. A long chat mustn't cost more than a short one.
void FlickedChat(benchmark::State& state) {
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / "benchmark-chat";
    // Otherwise the messages of an earlier run, such as the one with 10,000, would be added to
    // those of a run with 30.
    std::filesystem::remove_all(folder); // The chat is saved between runs.
    DataFolder::Use(folder);
    Preferences::DeleteAll();
    Installation::Open();
    LocalizationManager::Init(&LocalizationManager::GetPackagedTables, "en");
    Mixer::Init();
    {
        const auto window =
            Window::Open({.title = "benchmark", .width = 1920, .height = 1080, .offScreen = true});
        if (!window) return state.SkipWithError("Can't open a window");
        Renderer renderer(*window);
        FillChat(static_cast<int>(state.range(0)));
        const BaseUIView* chat = UIManager::Instance()->Show(ViewNames::GuildChat);
        auto* list = chat->GetObject()->GetComponentInChildren<RecyclingList>();
        for (int i = 0; i < 60; ++i) FrameCost::Measure(renderer);
        FrameCost sum;
        float step = 60;
        for (auto _ : state) {
            // Asked anew for each frame instead of being kept, so the turning point follows the
            // list if its length changes.
            const float end = list->GetPositionOf(list->GetCount() - 1, 1);
            // Turns around one step before the end. With an end of 1000, the list goes from 900 to
            // 960, which is past 940, and then back to 900. Setting the sign with std::abs, rather
            // than flipping it, keeps the list from turning twice if it is still near the end in
            // the next frame.
            if (list->GetPosition() >= end - 60) step = -std::abs(step);
            if (list->GetPosition() <= 0) step = std::abs(step);
            const FrameCost frame =
                FrameCost::Measure(renderer, [&] { list->SetPosition(list->GetPosition() + step); });
            state.SetIterationTime(frame.own);
            sum.allocations += frame.allocations;
        }
        state.counters["allocations"] =
            benchmark::Counter(static_cast<double>(sum.allocations), benchmark::Counter::kAvgIterations);
        Frame::Shutdown();
    }
    Resources::ClearFolders();
    DataFolder::Use("");
}
// In 300 frames the list moves by 18,000 units at most, however long the chat is.
BENCHMARK(FlickedChat)->Arg(30)->Arg(10000)->Iterations(300)->UseManualTime()->Unit(benchmark::kMicrosecond);

} // namespace
