#pragma once

#include "engine/ui/RecyclingList.h"
#include "localization/LocText.h"
#include "ui/framework/ServerChange.h"

#include <memory>
#include <optional>
#include <string>

class ChatComposer;
class ChatMessageView;
class Label;
class ListNotice;
class LoadingCircle;
class RowMenu;
class ScrollView;
class StickerSelector;
struct GuildChatMessage;

/// The guild chat, for any screen that uses `views/Components/GuildChat`. It opens at the last message that
/// the player has read, and scrolls to new messages while the player is at the end.
class GuildChatView : public Component, public IListSource {
public:
    void Reload();
    void OnClickGoDown();

    SceneObject* GetCell(RecyclingList& of, int index) override;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    friend Reflection;
    using Message = std::shared_ptr<GuildChatMessage>;

    void UpdateComposer();
    void UpdateNotice();
    void OnAdded(int newer, int older);
    void OnCleared();
    void JumpToLastRead();
    void ScrollToBottom();

    void OnClickMessage(ChatMessageView* row);
    void Copy(const Message& message);
    void SetMuted(const std::string& member, bool isMuted);

    Ref<ScrollView> window;
    Ref<RecyclingList> list;
    Ref<ChatMessageView> ownRow;
    Ref<ChatMessageView> otherRow;
    Ref<SceneObject> buttonGoDown;
    Ref<LoadingCircle> olderCircle;
    Ref<LoadingCircle> loadingCircle;
    Ref<ListNotice> notice;
    Ref<ChatComposer> composer;
    Ref<SceneObject> closed; ///< replaces the composer and says why the player can't write
    Ref<Label> closedText;
    Ref<StickerSelector> stickers;
    Ref<RowMenu> menu;

    /// The last message read before the chat was opened, and the scroll position at which it is visible.
    /// While older and newer messages are loading, the list returns there until the player scrolls.
    std::optional<int> openedAtIndex;
    float openedAtPosition = 0;
    const LocText::Text* shownNotice = nullptr;
    ServerChange change;
};
