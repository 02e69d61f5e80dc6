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

/// What a stand-in says isn't kept.
bool KeepsFiles() {
    return Config().featureSave && !Config().fakeServer;
}

/// The server, or what stands in for it.
Task<ActionPtr> Ask(ActionPtr question) {
    if (Config().fakeServer) {
        SSEServer::Instance()->Answer(*question);
        co_return question;
    }
    const Task<ActionPtr> asking = GameServerAPI::DispatchReducedAsync(question, -1);
    co_return co_await asking;
}

} // namespace

void GuildChat::InitManager() {
    EventStream& stream = ServerEvents::Instance()->stream;
    stream.received.Add(this, &GuildChat::OnEvent);
    stream.connected.Add(this, &GuildChat::Hurry);
    Follow<LoginData, AllUserGuildData>(this, &GuildChat::FollowGuild);
    StartRoutine(SaveNowAndThen());
}

void GuildChat::OnDestroyed() {
    files.Save();
}

Routine GuildChat::SaveNowAndThen() {
    for (;;) {
        while (files.SaveOne()) co_await NextFrame();
        co_await UnscaledSeconds(5);
    }
}

void GuildChat::FollowGuild() {
    const std::string me = GameServerAPI::Store()->GetLoginData()->userId;
    const std::string mine = GuildService::MyGuild().guildID;
    if (me == player && mine == guild) return;
    if (me == player && !guild.empty()) {
        files.Delete();
        Preferences::Delete(GetReadKey());
    }
    files.Save();
    player = me;
    guild = mine;
    files.Open(player, guild);
    lastReadIndex = Config().featureLastSeen ? Preferences::GetInt(GetReadKey()) : 0;
    sent = nullptr;
    latest = 0;
    Clear();
    if (isOpen) Open();
}

void GuildChat::Clear() {
    ++visit;
    messages.clear();
    older = newer = {};
    completeTo = oldest = 0;
    isUpToDate = false;
    onCleared();
}

void GuildChat::Hurry() {
    isUpToDate = false;
    isAskedTooEarly = newer.isReading;
    newer.nextTry = 0;
}

void GuildChat::Open() {
    isOpen = true;
    if (messages.empty())
        completeTo = lastReadIndex < 1 ? 0 : std::max(lastReadIndex - Config().pageSize / 2, 1);
    newer.hasFailed = false;
    Hurry();
}

void GuildChat::OnFrame() {
    if (isOpen && !isUpToDate && !guild.empty() && !newer.isReading) Read(newer, 1, completeTo);
}

bool GuildChat::HasOlder() const {
    return !messages.empty() && messages.front()->index > std::max(1, oldest);
}

void GuildChat::ReadOlder() {
    if (HasOlder() && !older.isReading) Read(older, -1, messages.front()->index);
}

/// A page from the files or, where they end, from the server, which knows whether it is the last.
Task<> GuildChat::Read(End& end, int direction, int from) {
    if (Clock::UnscaledTime() < end.nextTry) co_return;
    const int limit = Config().pageSize;
    if (KeepsFiles() && from > 0) {
        const ChatMessages kept = files.Read(from + direction, direction, limit);
        if (!kept.empty()) Add(kept);
        if (!kept.empty()) co_return;
    }
    end.isReading = true;
    const int asked = visit;
    const Task<ActionPtr> asking =
        Ask(StoreActions::GuildChat_ListMessage(direction > 0 && from > 0 ? "next" : "prev", limit, from));
    const ActionPtr answer = co_await asking;
    if (asked != visit || answer->isOfEarlierPlayer) co_return;
    end.isReading = false;
    constexpr double pause = 5;
    if (answer->error) {
        end.nextTry = Clock::UnscaledTime() + pause;
        if (!std::exchange(end.hasFailed, true)) onFailed(*answer->error);
        co_return;
    }
    end.hasFailed = false;
    const auto page = JsonRecord::Read<GuildChatPage>(answer->answer).value_or(GuildChatPage());
    if (!CheckGuild(page.items)) {
        end.nextTry = Clock::UnscaledTime() + pause;
        co_return;
    }
    Add(page.items);
    if (direction < 0) {
        if (messages.front()->index == from) oldest = from; // The server keeps none before it.
        co_return;
    }
    // Numbers that are missing in a page will never come.
    for (const Message& message : page.items) {
        if (message) completeTo = std::max(completeTo, message->index);
    }
    CountComplete();
    const bool isLast = from == 0 || std::ssize(page.items) < limit || completeTo == from;
    if (isLast && messages.empty() && from > 0) {
        completeTo = 0; // There is less than the player has read once.
    } else if (isLast) {
        isUpToDate = completeTo >= latest && !std::exchange(isAskedTooEarly, false);
        if (!isUpToDate) end.nextTry = Clock::UnscaledTime() + 1; // The server will know it in a moment.
    }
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
    if (KeepsFiles()) files.Keep(message);
    return true;
}

void GuildChat::Add(const ChatMessages& page) {
    const int first = messages.empty() ? 0 : messages.front()->index;
    int before = 0, after = 0;
    bool isSent = false;
    for (const Message& message : page) {
        if (!Insert(message)) continue;
        ++(message->index < first ? before : after);
        isSent |= sent && message->index > sent->after && message->createdAt.Seconds() >= sent->since &&
                  message->IsMine() && message->contentOrigin == sent->content;
    }
    if (before + after == 0) return;
    if (completeTo == 0) completeTo = messages.front()->index - 1;
    CountComplete();
    latest = std::max(latest, messages.back()->index);
    onAdded(after, before);
    if (isSent) FinishSending();
}

void GuildChat::CountComplete() {
    while (Find(completeTo + 1)) ++completeTo;
}

void GuildChat::OnEvent(const ServerEvent& event) {
    if (event.name != "chat") return;
    const auto message = JsonRecord::Read<Message>(event.data).value_or(nullptr);
    // One of the old guild may still be on its way.
    if (message && IsFromHere(message)) Hear(message);
}

bool GuildChat::IsFromHere(const Message& message) const {
    return message->guildID.empty() || message->guildID == guild;
}

bool GuildChat::CheckGuild(const ChatMessages& answer) const {
    const auto isFromHere = [this](const Message& message) { return !message || IsFromHere(message); };
    if (std::ranges::all_of(answer, isFromHere)) return true;
    GuildService::CheckMyGuild({}, true);
    return false;
}

void GuildChat::Hear(const Message& message) {
    latest = std::max(latest, message->index);
    const int missing = message->index - completeTo - 1;
    if (missing > 0) isUpToDate = false;
    if (missing < Config().pageSize) return Add({message});
    // Whoever reads on comes to it anyway.
    if (!newer.isReading) Clear();
}

bool GuildChat::Send(const std::string& content) {
    if (IsSending()) return false;
    constexpr std::int64_t tolerance = 30;
    sent = std::make_shared<Sent>(Sent{content, latest, Main::ServerUnixTimeS() - tolerance});
    Deliver(sent);
    return true;
}

/// Whatever is heard first counts: the answer, or the message itself.
Task<> GuildChat::Deliver(std::shared_ptr<Sent> message) {
    const Task<ActionPtr> asking = Ask(StoreActions::GuildChat_Send(message->content));
    const ActionPtr answer = co_await asking;
    if (sent != message) co_return;
    if (!answer->error) {
        const auto stored = JsonRecord::Read<Message>(answer->answer).value_or(nullptr);
        if (!stored || stored->index < 1) {
            Hurry();
        } else if (CheckGuild({stored})) {
            Hear(stored);
        }
        if (sent == message) FinishSending();
        co_return;
    }
    const bool isRefused = answer->error->status >= 400 && answer->error->status < 500;
    if (!isRefused && isOpen) {
        // It may be stored all the same.
        newer.hasFailed = false;
        Hurry();
        co_await Until([this] { return isUpToDate || newer.hasFailed || !isOpen; });
        if (sent != message) co_return;
    }
    message->isOnItsWay = false;
    onRefused(*answer->error);
}

void GuildChat::FinishSending() {
    const std::string content = sent->content;
    sent = nullptr;
    onSent(content);
}

std::string GuildChat::GetReadKey() const {
    return player + "_" + guild + "_chat_read_index";
}

void GuildChat::SetLastReadIndex(int index) {
    if (index <= lastReadIndex) return;
    lastReadIndex = index;
    if (Config().featureLastSeen) Preferences::SetInt(GetReadKey(), index);
}
