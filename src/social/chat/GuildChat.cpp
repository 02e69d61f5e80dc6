#include "social/chat/GuildChat.h"

#include "app/Main.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"
#include "engine/platform/Preferences.h"
#include "models/LoginData.h"
#include "social/chat/SSEServer.h"
#include "social/guild/GuildService.h"
#include "store/GameServerAPI.h"
#include "store/ServerEvents.h"
#include "store/actions/GuildActions.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/Follow.h"

#include <algorithm>

REFLECT(GuildChat, Component) {}

namespace {

const ChatConfig& Config() {
    return RemoteConfigRoot::Current().chat;
}

/// The fake server's messages aren't saved.
bool SavesFiles() {
    return Config().featureSave && !Config().fakeServer;
}

/// Sends the action to the server, or to the fake one, and returns it with the response.
Task<ActionPtr> SendToServer(ActionPtr action) {
    if (Config().fakeServer) {
        SSEServer::Instance()->Answer(*action);
        co_return action;
    }
    constexpr double noTimeout = -1;
    const Task<ActionPtr> sending = GameServerAPI::DispatchReducedAsync(action, noTimeout);
    co_return co_await sending;
}

// Directions in which pages are loaded
constexpr int toOlder = -1, toNewer = 1;

constexpr double secondsToRetry = 5;

} // namespace

void GuildChat::InitManager() {
    EventStream& stream = ServerEvents::Instance()->stream;
    stream.received.Add(this, &GuildChat::OnServerEvent);
    stream.connected.Add(this, &GuildChat::RequestUpdate);
    Follow<LoginData, AllUserGuildData>(this, &GuildChat::UpdateGuild);
    StartRoutine(SaveRegularly());
}

void GuildChat::OnDestroyed() {
    files.Save();
}

Routine GuildChat::SaveRegularly() {
    for (;;) {
        while (files.SaveOneFile()) co_await NextFrame();
        co_await UnscaledSeconds(5);
    }
}

void GuildChat::UpdateGuild() {
    const std::string me = GameServerAPI::Store()->GetLoginData()->userId;
    const std::string mine = GuildService::MyGuild().guildID;
    if (me == player && mine == guild) return;
    const bool hasLeftGuild = me == player && !guild.empty();
    if (hasLeftGuild) {
        files.Delete();
        Preferences::Delete(GetLastReadKey());
    }
    files.Save(); // saves the previous chat, unless it was deleted above
    player = me;
    guild = mine;
    files.Open(player, guild);
    lastReadIndex = Config().featureLastSeen ? Preferences::GetInt(GetLastReadKey()) : 0;
    sentMessage = nullptr;
    latestIndex = 0;
    Clear();
    if (isOpen) Open(); // loads the new guild's messages
}

void GuildChat::Clear() {
    ++generation;
    messages.clear();
    older = {};
    newer = {};
    completeTo = 0;
    oldestIndex = 0;
    isUpToDate = false;
    onCleared();
}

void GuildChat::RequestUpdate() {
    isUpToDate = false;
    mustReadAgain = newer.isLoading;
    newer.nextTry = 0;
}

void GuildChat::Open() {
    isOpen = true;
    if (messages.empty())
        completeTo = lastReadIndex < 1 ? 0 : std::max(lastReadIndex - Config().pageSize / 2, 1);
    newer.hasFailed = false;
    RequestUpdate();
}

void GuildChat::OnFrame() {
    if (isOpen && !isUpToDate && !guild.empty() && !newer.isLoading) LoadPage(newer, toNewer, completeTo);
}

bool GuildChat::HasOlder() const {
    return !messages.empty() && messages.front()->index > std::max(1, oldestIndex);
}

void GuildChat::ReadOlder() {
    if (HasOlder() && !older.isLoading) LoadPage(older, toOlder, messages.front()->index);
}

void GuildChat::OnPageFailed(LoadState& state, const ApiError& error) {
    state.nextTry = Clock::UnscaledTime() + secondsToRetry;
    const bool isReported = state.hasFailed;
    state.hasFailed = true;
    if (!isReported) onFailed(error);
}

/// Adds the page next to message `from`. Uses the saved files if they have it, or else asks the server.
Task<> GuildChat::LoadPage(LoadState& state, int direction, int from) {
    if (Clock::UnscaledTime() < state.nextTry) co_return;
    const bool isFromFiles = AddFromFiles(direction, from);
    if (isFromFiles) co_return;

    const int pageSize = Config().pageSize;
    const int askedIn = generation;
    state.isLoading = true;
    // Without a message to start from, "prev" returns the latest page.
    const char* side = direction == toNewer && from > 0 ? "next" : "prev";
    const Task<ActionPtr> sending = SendToServer(StoreActions::GuildChat_ListMessage(side, pageSize, from));
    const ActionPtr answer = co_await sending;
    // The chat has been cleared, or will be for the new player. That also resets `state`, which a newer
    // request may already use.
    if (askedIn != generation || answer->isOfEarlierPlayer) co_return;
    state.isLoading = false;
    if (answer->error) co_return OnPageFailed(state, *answer->error);
    state.hasFailed = false;
    const auto page = JsonRecord::Read<GuildChatPage>(answer->answer).value_or(GuildChatPage());
    const auto isOfOtherGuild = [this](const Message& one) { return one && !IsFromMyGuild(one); };
    if (std::ranges::any_of(page.items, isOfOtherGuild)) {
        // The player has changed guilds on another device.
        GuildService::ReloadMyGuild();
        state.nextTry = Clock::UnscaledTime() + secondsToRetry;
        co_return;
    }
    Add(page.items);
    if (direction == toNewer) {
        OnNewerPageAdded(page.items, from, pageSize);
        co_return;
    }
    // `from` was the first message in the chat. If it still is, the page had no older ones.
    const bool isOldest = messages.front()->index == from;
    if (isOldest) oldestIndex = from;
}

/// Returns false if the next message isn't in the files.
bool GuildChat::AddFromFiles(int direction, int from) {
    if (!SavesFiles() || from <= 0) return false;
    const ChatMessages saved = files.Read(from + direction, direction, Config().pageSize);
    if (saved.empty()) return false;
    Add(saved);
    return true;
}

void GuildChat::OnNewerPageAdded(const ChatMessages& page, int from, int pageSize) {
    // Numbers that are missing in a page belong to deleted messages, so everything up to its end is complete.
    for (const Message& message : page) {
        if (message) completeTo = std::max(completeTo, message->index);
    }
    UpdateCompleteTo();
    const bool isLatestPage = from == 0;
    const bool hasNothingNewer = completeTo == from;
    const bool isLast = isLatestPage || hasNothingNewer || std::ssize(page) < pageSize;
    if (isLast) OnLastPageAdded(from);
}

void GuildChat::OnLastPageAdded(int from) {
    if (messages.empty() && from > 0) {
        completeTo = 0; // the server has fewer messages than the player has read: load its latest page
        return;
    }
    const bool hasLatest = completeTo >= latestIndex;
    // If RequestUpdate was called while this page was loading, the page may lack the newest messages.
    const bool wasUpdateRequested = mustReadAgain;
    isUpToDate = hasLatest && !wasUpdateRequested;
    if (hasLatest) mustReadAgain = false;
    // The server's pages may not contain the latest message yet, so try again in a second.
    if (!isUpToDate) newer.nextTry = Clock::UnscaledTime() + 1;
}

GuildChat::Message GuildChat::Find(int index) const {
    const auto found = std::ranges::lower_bound(messages, index, {}, &GuildChatMessage::index);
    return found != messages.end() && (*found)->index == index ? *found : nullptr;
}

bool GuildChat::Insert(const Message& message) {
    if (!message || message->index < 1) return false;
    const auto place = std::ranges::lower_bound(messages, message->index, {}, &GuildChatMessage::index);
    if (place != messages.end() && (*place)->index == message->index) return false;
    message->Preprocess(player, Config());
    messages.insert(place, message);
    if (SavesFiles()) files.Add(message);
    return true;
}

bool GuildChat::IsSentMessage(const GuildChatMessage& message) const {
    return sentMessage && message.index > sentMessage->minIndex &&
           message.createdAt.Seconds() >= sentMessage->minTime && message.IsMine() &&
           message.contentOrigin == sentMessage->content;
}

void GuildChat::Add(const ChatMessages& page) {
    const int firstIndex = messages.empty() ? 0 : messages.front()->index;
    int olderCount = 0, newerCount = 0;
    bool hasSentMessage = false;
    for (const Message& message : page) {
        const bool isNew = Insert(message);
        if (!isNew) continue;
        if (message->index < firstIndex) {
            ++olderCount;
        } else {
            ++newerCount;
        }
        if (IsSentMessage(*message)) hasSentMessage = true;
    }
    if (olderCount + newerCount == 0) return;
    // Nothing before the first page counts as missing: it's loaded when the player scrolls up.
    if (completeTo == 0) completeTo = messages.front()->index - 1;
    UpdateCompleteTo();
    latestIndex = std::max(latestIndex, messages.back()->index);
    onAdded(newerCount, olderCount);
    if (hasSentMessage) FinishSending();
}

void GuildChat::UpdateCompleteTo() {
    while (Find(completeTo + 1)) ++completeTo;
}

void GuildChat::OnServerEvent(const ServerEvent& event) {
    if (event.name != "chat") return;
    const auto message = JsonRecord::Read<Message>(event.data).value_or(nullptr);
    // A message of the previous guild may arrive late.
    if (message && IsFromMyGuild(message)) OnNewMessage(message);
}

bool GuildChat::IsFromMyGuild(const Message& message) const {
    return message->guildID.empty() || message->guildID == guild;
}

void GuildChat::OnNewMessage(const Message& message) {
    latestIndex = std::max(latestIndex, message->index);
    const int missing = message->index - completeTo - 1;
    if (missing > 0) isUpToDate = false; // OnFrame then loads them
    if (missing < Config().pageSize) {
        Add({message});
    } else if (!newer.isLoading) {
        Clear(); // too many messages are missing, so start again with the latest page
    }
}

bool GuildChat::Send(const std::string& content) {
    if (IsSending()) return false;
    constexpr std::int64_t secondsOfTolerance = 30; // for differences between the clocks
    sentMessage =
        std::make_shared<SentMessage>(SentMessage{.content = content,
                                                  .minIndex = latestIndex,
                                                  .minTime = Main::ServerUnixTimeS() - secondsOfTolerance});
    Deliver(sentMessage);
    return true;
}

/// Treats the message as sent once the server confirms it or once it arrives in the chat, whichever is first.
Task<> GuildChat::Deliver(std::shared_ptr<SentMessage> message) {
    const Task<ActionPtr> sending = SendToServer(StoreActions::GuildChat_Send(message->content));
    const ActionPtr answer = co_await sending;
    if (sentMessage != message) co_return;
    if (!answer->error) {
        OnDelivered(*answer); // also calls FinishSending if the response contains the message
        if (sentMessage == message) FinishSending();
        co_return;
    }
    const bool isRefused = answer->error->status >= 400 && answer->error->status < 500;
    if (!isRefused && isOpen) {
        // The server may have stored the message all the same, so look for it among the new ones.
        newer.hasFailed = false;
        RequestUpdate();
        co_await Until([this] { return isUpToDate || newer.hasFailed || !isOpen; });
        if (sentMessage != message) co_return;
    }
    // The server has refused the message, or it wasn't found in the chat. In the second case it may still
    // arrive later, so `sentMessage` is kept, but the player can already send another one.
    message->isPending = false;
    onRefused(*answer->error);
}

void GuildChat::OnDelivered(const StoreAction& answer) {
    const auto stored = JsonRecord::Read<Message>(answer.answer).value_or(nullptr);
    if (!stored || stored->index < 1) {
        RequestUpdate();
    } else if (IsFromMyGuild(stored)) {
        OnNewMessage(stored);
    } else {
        GuildService::ReloadMyGuild(); // the player has changed guilds on another device
    }
}

void GuildChat::FinishSending() {
    const std::string content = sentMessage->content;
    sentMessage = nullptr;
    onSent(content);
}

std::string GuildChat::GetLastReadKey() const {
    return player + "_" + guild + "_chat_read_index";
}

void GuildChat::SetLastReadIndex(int index) {
    if (index <= lastReadIndex) return;
    lastReadIndex = index;
    if (Config().featureLastSeen) Preferences::SetInt(GetLastReadKey(), index);
}
