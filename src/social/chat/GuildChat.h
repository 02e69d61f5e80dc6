#pragma once

#include "app/kit/SingletonComponent.h"
#include "engine/core/Task.h"
#include "social/chat/ChatFiles.h"
#include "store/ApiError.h"

#include <deque>
#include <memory>
#include <string>

class StoreAction;
struct ServerEvent;

/// What the player's guild has said: the latest messages, and as many older ones as somebody wanted to see.
/// The first chat that is shown makes it; from then on it hears what is said, shown or not.
///
///     GuildChat& chat = *GuildChat::Instance();
///     chat.onAdded.Add(this, &GuildChatView::OnAdded);
///     chat.Open();
class GuildChat : public SingletonComponent<GuildChat> {
public:
    using Message = std::shared_ptr<GuildChatMessage>;

    /// Reads what was said since, beginning where the player has stopped reading. While it is open, it goes
    /// on by itself until it has the latest message, whatever breaks meanwhile.
    void Open();
    void Close() { isOpen = false; }
    bool IsOpen() const { return isOpen; }
    /// For who comes near the oldest message, in every frame if he likes: brings one page at a time, and
    /// waits a little after an error.
    void ReadOlder();
    bool HasOlder() const;

    /// The oldest first. None is missing between them, but for a moment before the latest.
    const std::deque<Message>& GetMessages() const { return messages; }
    /// None while it isn't loaded.
    Message Find(int index) const;
    /// What an empty chat says: everything is there, or the last attempt has failed, or else it is being
    /// read.
    bool IsUpToDate() const { return isUpToDate; }
    bool HasFailed() const { return newer.hasFailed; }

    /// So many newer and older messages have come.
    Event<int, int> onAdded;
    /// The messages are gone: it is another guild, or so much was said meanwhile that only the latest are
    /// shown.
    Event<> onCleared;
    /// A page didn't come. Told once, until one comes again.
    Event<const ApiError&> onFailed;

    /// Says something, one message at a time: false while another one is on its way.
    bool Send(const std::string& content);
    bool IsSending() const { return sentMessage && sentMessage->isPending; }
    /// It is in the chat. When the answer got lost, that may turn out later than onRefused.
    Event<const std::string&> onSent;
    Event<const ApiError&> onRefused;

    /// The highest number that the player has read in this guild. It outlives the client.
    int GetLastReadIndex() const { return lastReadIndex; }
    void SetLastReadIndex(int index);

protected:
    void InitManager() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    /// One end of what is loaded.
    struct LoadState {
        bool isLoading = false;
        bool hasFailed = false;
        double nextTry = 0;
    };
    /// The player's last message, until it is heard.
    struct SentMessage {
        std::string content;
        int minIndex; ///< Its number will be higher.
        /// By the server's clock. He may have said the same before, in messages that aren't read yet.
        std::int64_t minTime;
        bool isPending = true;
    };

    void UpdateGuild();
    void Clear();
    /// There may be news.
    void RequestUpdate();

    Task<> LoadPage(LoadState& state, int direction, int from);
    bool AddFromFiles(int direction, int from);
    void OnNewerPageAdded(const ChatMessages& page, int from, int pageSize);
    Task<> Deliver(std::shared_ptr<SentMessage> message);
    void OnDelivered(const StoreAction& answer);
    Routine SaveRegularly();

    void OnServerEvent(const ServerEvent& event);
    bool IsFromMyGuild(const Message& message) const;
    void OnNewMessage(const Message& message);
    void Add(const ChatMessages& page);
    bool Insert(const Message& message);
    bool IsSentMessage(const GuildChatMessage& message) const;
    void UpdateCompleteTo();
    void FinishSending();
    std::string GetLastReadKey() const;

    std::string player;
    std::string guild;
    int lastReadIndex = 0;
    /// Another one after each Clear, so that answers to older questions are dropped.
    int generation = 0;
    bool isOpen = false;

    std::deque<Message> messages;
    LoadState older;
    LoadState newer;
    /// Nothing is missing up to this number; 0 when the latest page is wanted.
    int completeTo = 0;
    int oldestIndex = 0; ///< Of those that the server has, once that is known.
    int latestIndex = 0; ///< The highest that was ever told of.
    bool isUpToDate = false;
    /// Something may have been said after the question that is on its way.
    bool mustReadAgain = false;

    ChatFiles files;
    std::shared_ptr<SentMessage> sentMessage;
};
