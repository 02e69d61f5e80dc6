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

/// The messages of the player's guild: the latest ones, and as many older ones as the player has scrolled to.
/// The first chat on screen creates it; from then on it receives new messages even while no chat is visible.
///
///     GuildChat& chat = *GuildChat::Instance();
///     chat.onAdded.Add(this, &GuildChatView::OnAdded);
///     chat.Open();
class GuildChat : public SingletonComponent<GuildChat> {
public:
    using Message = std::shared_ptr<GuildChatMessage>;

    /// Loads the messages since the last one that the player has read, and some before it. For new readers,
    /// loads only the latest page. While the chat is open, it keeps loading until it has the latest message,
    /// and retries after errors.
    void Open();
    void Close() { isOpen = false; }
    bool IsOpen() const { return isOpen; }
    /// Loads another page of older messages. Can be called in every frame: it loads one page at a time and
    /// pauses after an error.
    void ReadOlder();
    bool HasOlder() const;

    /// Sorted by index. There are no gaps, except for a moment before the latest message.
    const std::deque<Message>& GetMessages() const { return messages; }
    /// Null if the message isn't loaded.
    Message Find(int index) const;
    /// Whether everything up to the latest message is loaded, and whether the last attempt to load newer
    /// messages has failed. If neither is true, the chat is loading.
    bool IsUpToDate() const { return isUpToDate; }
    bool HasFailed() const { return newer.hasFailed; }

    /// Gets the number of newer and of older messages that were added.
    Event<int, int> onAdded;
    /// All messages were removed, because the guild has changed, or because so many were missing that only
    /// the latest page will be loaded.
    Event<> onCleared;
    /// A page couldn't be loaded. Raised once, and again only after a page was loaded.
    Event<const ApiError&> onFailed;

    /// Sends a message. Returns false if another one is still being sent.
    bool Send(const std::string& content);
    bool IsSending() const { return sentMessage && sentMessage->isPending; }
    /// The message is in the chat. If the response was lost, this may be raised even after onRefused.
    Event<const std::string&> onSent;
    Event<const ApiError&> onRefused;

    /// The highest index that the player has read in this guild. It is saved on the device.
    int GetLastReadIndex() const { return lastReadIndex; }
    void SetLastReadIndex(int index);

protected:
    void InitManager() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    /// The state of loading at one end of `messages`.
    struct LoadState {
        bool isLoading = false;
        bool hasFailed = false;
        double nextTry = 0;
    };
    /// The player's latest message, until it arrives in the chat.
    struct SentMessage {
        std::string content;
        int minIndex; ///< the chat's latest index when it was sent; the message's own index must be higher
        /// The earliest time at which the server can have stored it. Older messages may
        /// have the same content.
        std::int64_t minTime;
        bool isPending = true;
    };

    void UpdateGuild();
    void Clear();
    /// Loads new messages in the next frame, if the chat is open.
    void RequestUpdate();

    Task<> LoadPage(LoadState& state, int direction, int from);
    bool AddFromFiles(int direction, int from);
    /// Reports the first failure in a row, and delays the next attempt.
    void OnPageFailed(LoadState& state, const ApiError& error);
    void OnNewerPageAdded(const ChatMessages& page, int from, int pageSize);
    /// The server has returned everything after message `from`. Decides whether that is up to date.
    void OnLastPageAdded(int from);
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
    /// Increased by Clear, so that responses to earlier requests are ignored.
    int generation = 0;
    bool isOpen = false;

    std::deque<Message> messages;
    LoadState older;
    LoadState newer;
    /// No message is missing up to this index. 0 means that the latest page has to be loaded.
    int completeTo = 0;
    int oldestIndex = 0; ///< the first message that the server still has; 0 if it isn't known
    int latestIndex = 0; ///< the highest index received so far
    bool isUpToDate = false;
    /// Whether to load again after the pending request, which may have been too early for new messages.
    bool mustReadAgain = false;

    ChatFiles files;
    std::shared_ptr<SentMessage> sentMessage;
};
