/*
 * Simulates the chat server in memory. Answer seeds the history if needed, fills in the response
 * as JSON text and marks the action as done before it returns. A sent message goes out twice: in
 * the response and, after a random delay, as a server event. Indexes rise from 1 without gaps, so
 * message n is at position n - 1, and GetPage and AddMessage rely on that.
 */
#include "social/chat/SSEServer.h"

#include "engine/core/Later.h"
#include "engine/core/Random.h"
#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"
#include "models/GameProfilesData.h"
#include "models/LoginData.h"
#include "store/GameServerAPI.h"
#include "store/ServerEvents.h"
#include "store/actions/StoreActionType.h"

#include <fmt/format.h>

#include <algorithm>
#include <iterator>

REFLECT(SSEServer, Component) {}

namespace {

constexpr const char* listMessages[] = {
    R"(Has anybody seen my umbrella? It looks like <link="https://example.com/umbrella">https://example.com/umbrella</link>)",
    R"(<link="https://example.com/tea">https://example.com/tea</link> says that tea heals. My slime disagrees.)",
    R"(We won! Proof: <link="https://example.com/proof">https://example.com/proof</link>)",
    R"(Who left this here? <link="https://example.com/sock">https://example.com/sock</link>)",
    R"(Biscuits at five. The list: <link="https://example.com/biscuits">https://example.com/biscuits</link>)"};

GuildChatMessage MakeMessage(int index, std::string content) {
    GuildChatMessage message;
    message.index = index;
    message.id = std::to_string(index);
    message.createdAt = Date::Now();
    message.contentOrigin = std::move(content);
    return message;
}

void Sign(GuildChatMessage& message, const GameProfile& author) {
    message.sender = author.clientID;
    message.name = author.name;
}

/// Returns the player or, at random, another player whose profile is known.
GameProfilesData::Profile FindSender() {
    const auto state = GameServerAPI::Store();
    const auto& known = state->GetGameProfiles()->entries;
    // With no known profiles there is nothing to pick from, so the player's own is used.
    if (known.IsEmpty() || Random::Int(0, 5) % 2 == 0) return state->GetMyProfile();
    return std::next(known.begin(), Random::Int(0, static_cast<int>(known.Count())))->second;
}

} // namespace

void SSEServer::EnsureSeeded() {
    constexpr int count = 500;
    // Starts after the messages that exist: the first call adds 500, later ones none.
    for (int index = std::ssize(messages) + 1; index <= count; ++index) {
        const char* text = listMessages[Random::Int(0, std::ssize(listMessages))];
        auto message = MakeMessage(index, fmt::format("{}: {}", index, text));
        // Message 1 is dated 500 seconds back and message 500 one second back.
        message.createdAt.milliseconds -= 1000 * (count - index + 1); // one message per second until now
        // Without a profile, the message stays unsigned.
        if (const auto sender = FindSender()) Sign(message, *sender);
        messages.push_back(std::make_shared<GuildChatMessage>(std::move(message)));
    }
}

void SSEServer::Answer(StoreAction& action) {
    EnsureSeeded();
    action.ClearOutcome();
    if (action.Is(StoreActionType::GuildChat_Send)) {
        const auto message = AddMessage(action);
        action.TakeResponse(JsonRecord::ToText(*message));
    } else {
        action.TakeResponse(JsonRecord::ToText(GuildChatPage{GetPage(action)}));
    }
    action.isDone = true;
}

ChatMessages SSEServer::GetPage(const StoreAction& action) const {
    const int count = std::ssize(messages);
    const int limit = std::max(0, action.Get<int>("limit"));
    // For index 0 the page runs backwards: with 500 messages and a limit of 50, from 500 to 451.
    // The other pages ascend.
    const int last = action.Get<int>("lastIndex");
    // Without an index, return the latest messages.
    if (last == 0) return {messages.rbegin(), messages.rbegin() + std::min(limit, count)};
    if (last < 0 || last > count) return {};
    const bool isNext = action.Get<std::string>("direction") == "next";
    // Indexes start at 1, so messages[last - 1] is the message `last`, which isn't part of the page.
    const int from = isNext ? last : std::max(0, last - 1 - limit);
    // With 500 messages and a limit of 50, going back from 451 gives 401 to 450, and "next" after
    // 480 gives 481 to 500. Nothing precedes 1 or follows 500, so those pages are empty.
    const int to = isNext ? std::min(count, last + limit) : last - 1;
    return {messages.begin() + from, messages.begin() + to};
}

std::shared_ptr<GuildChatMessage> SSEServer::AddMessage(const StoreAction& action) {
    const auto message = std::make_shared<GuildChatMessage>(
        MakeMessage(std::ssize(messages) + 1, action.Get<std::string>("content")));
    message->name = "Echo";
    message->sender = GameServerAPI::Store()->GetLoginData()->userId;
    messages.push_back(message);
    // The event is a snapshot in text form, so the name and sender have to be set before it.
    const ServerEvent event{"chat", JsonRecord::ToText(*message), message->id};
    const auto sendEvent = [event] { ServerEvents::Instance()->stream.Inject(event); };
    const float delay = Random::Float(0, 0.5f);
    Later::Call(delay, Callback<>(this, sendEvent));
    return message;
}
