/*
 * Shows the guild's messages in a recycling list whose row 0 is the latest one, and keeps the
 * scroll position steady while pages arrive. GuildChat holds the messages and raises events;
 * OnAdded and OnCleared turn these into row counts, and GetCell builds the rows. OnFrame polls
 * what depends on scrolling: older pages, the button to go down and the notices. OnEnabled sets
 * openedAtIndex and OnAdded returns to it, until the chat is up to date or scrolls to the bottom.
 */
#include "social/chat/GuildChatView.h"

#include "app/util/CommonExtensions.h"
#include "app/util/CommonUtil.h"
#include "engine/animation/Tween.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "localization/LocText.h"
#include "models/LoginData.h"
#include "models/PlayerStatData.h"
#include "social/chat/ChatComposer.h"
#include "social/chat/ChatLinks.h"
#include "social/chat/ChatMessageView.h"
#include "social/chat/GuildChat.h"
#include "social/chat/StickerSelector.h"
#include "social/guild/GuildService.h"
#include "store/ErrorText.h"
#include "store/GameServerAPI.h"
#include "store/actions/GuildActions.h"
#include "store/config/AccountMode.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ToastHelper.h"
#include "ui/loading/ListNotice.h"
#include "ui/widgets/choices/RowMenu.h"
#include "ui/widgets/motion/LoadingCircle.h"

#include <algorithm>

using CommonExtensions::SetActive;

REFLECT(GuildChatView, Component) {
    FIELDS(window, list, ownRow, otherRow, buttonGoDown, olderCircle, loadingCircle, notice, composer, closed,
           closedText, stickers, menu);
    METHODS(Reload, OnClickGoDown);
}

static const ChatConfig& Config() {
    return RemoteConfigRoot::Current().chat;
}

static AllGuildMembersData::Members GetMembers() {
    return GameServerAPI::Store()->GetAllGuildMembers()->Get(GuildService::MyGuild().guildID);
}

void GuildChatView::OnCreated() {
    const auto chat = GuildChat::Instance();
    chat->onAdded.Add(this, &GuildChatView::OnAdded);
    chat->onCleared.Add(this, &GuildChatView::OnCleared);
    chat->onSent.Add(this, &GuildChatView::ScrollToBottom);
    chat->onFailed.Add(this, [this](const ApiError& error) {
        if (list->GetCount() > 0) ToastHelper::Show(ErrorText(error)); // empty lists have a notice
    });
    Follow<LoginData, PlayerStatData, AllUserGuildData, AllGuildMembersData>(this,
                                                                             &GuildChatView::UpdateComposer);
}

void GuildChatView::OnEnabled() {
    const auto chat = GuildChat::Instance();
    // If nothing has been read, the index is 0 and openedAtIndex stays empty. It is taken before
    // Open, so it describes the state before this visit.
    openedAtIndex.reset();
    if (chat->GetLastReadIndex() > 0) openedAtIndex = chat->GetLastReadIndex();
    list->Show(this, std::ssize(chat->GetMessages()));
    JumpToLastRead();
    GuildService::CheckMyGuild();
    chat->Open();
}

void GuildChatView::OnDisabled() {
    if (GuildChat::InstanceExists()) GuildChat::Instance()->Close();
    menu->Close();
}

void GuildChatView::Reload() {
    GuildService::ReloadMyGuild();
    GuildChat::Instance()->Open();
    // A hidden sticker panel is skipped, since it looks for outdated stickers itself when it is
    // next enabled.
    if (stickers->IsActiveAndEnabled()) stickers->Reload();
}

/// Returns why the player can't write; empty if they can.
static std::string GetClosedReason() {
    static constexpr LocText::Text noGuild{"locid.chat.closed.guild",
                                           "You're in no guild yet. Join one to chat with its members."},
        noGuilds{"locid.chat.closed.noguilds",
                 "In Rodozuvo Dera mode you can join a guild and chat with its members."},
        role{"locid.chat.closed.role",
             "Your role here is {N}: you can read along. A leader can give you another role."},
        muted{"locid.chat.closed.muted", "A leader has muted you. You can still read along."};
    // The first reason that applies wins: no guild, then a role that may not write, then a mute of
    // this player.
    const UserGuild mine = GuildService::MyGuild();
    if (!mine.HasGuild())
        return AccountMode::IsWeb2Mode() ? noGuilds() + "\n" + LocText::GoToSettings() : noGuild();
    const auto& silentRoles = Config().muteRoles;
    if (std::ranges::find(silentRoles, mine.role) != silentRoles.end())
        return role({GuildRole::GetName(mine.role)});
    // Until the members are loaded, `me` is null and the player counts as not muted.
    // UpdateComposer checks again when the members change.
    const auto members = GetMembers();
    const GuildMember* me = members->Get(GameServerAPI::Store()->GetLoginData()->userId);
    return me && me->IsMuted() ? muted() : "";
}

void GuildChatView::UpdateComposer() {
    const std::string reason = GetClosedReason();
    closedText->SetText(reason);
    closed->SetActive(!reason.empty());
    list->Refresh(); // rows show the members' roles
    SetActive(composer, reason.empty());
}

void GuildChatView::OnFrame() {
    const auto chat = GuildChat::Instance();
    // Row 0 is the latest message, and `end` is the row after the oldest visible one.
    const int count = list->GetCount();
    const int end = list->GetEnd();
    if (chat->IsUpToDate()) openedAtIndex.reset(); // no more pages arrive that would move the list
    if (window->IsDragged()) Tween::StopAll(list);
    UpdateNotice();
    // From here on there is at least one row and so a last message, which back() needs.
    if (count == 0) return;
    const bool isFar = end - 1 > Config().buttonGoDownNumber;
    const bool hasNews = list->GetFirst() > 0 && chat->GetMessages().back()->index > chat->GetLastReadIndex();
    buttonGoDown->SetActive(isFar || hasNews);
    // With 100 rows and a preloadBefore of 10, this asks from `end` 91 on. It can hold for many
    // frames, so ReadOlder is called repeatedly.
    if (end > count - Config().preloadBefore) chat->ReadOlder();
    SetActive(olderCircle, end == count && chat->HasOlder());
}

/// In an empty chat, shows that messages are loading, that there are none, or that they couldn't be loaded.
void GuildChatView::UpdateNotice() {
    static constexpr LocText::Text empty{"locid.chat.empty", "Nobody has said anything yet. Say hello!"},
        failed{"locid.chat.failed", "The messages can't be read right now."};
    const auto chat = GuildChat::Instance();
    // Without a guild, the closed panel explains the situation, so neither a notice nor the circle
    // is shown here.
    const bool isEmpty = list->GetCount() == 0 && GuildService::MyGuild().HasGuild();
    const LocText::Text* text = nullptr;
    if (isEmpty && chat->HasFailed()) {
        text = &failed;
    } else if (isEmpty && chat->IsUpToDate()) {
        text = &empty;
    }
    SetActive(loadingCircle, isEmpty && !text);
    // Comparing addresses is enough, as both texts are static. This keeps the notice from being
    // set up again in each frame.
    if (text == shownNotice) return;
    shownNotice = text;
    SetActive(notice, text != nullptr);
    if (!text) return;
    const Callback<> retry(this, &GuildChatView::Reload);
    notice->Show((*text)(), text == &failed ? retry : Callback<>());
}

void GuildChatView::OnCleared() {
    menu->Close();
    list->Show(this, 0);
    // OnFrame returns early while the list is empty, so it wouldn't hide the button and the
    // circle.
    buttonGoDown->SetActive(false);
    SetActive(olderCircle, false);
}

// Updates the rows and decides whether the list moves. A drag leaves it alone. Until the player
// scrolls, it returns to the last message read; failing that, it follows new messages if row 0 was
// in view.
void GuildChatView::OnAdded(int newer, int) {
    const int count = std::ssize(GuildChat::Instance()->GetMessages());
    // These values describe the list as it was, so they must be read before AddFirst and SetCount
    // change it.
    const bool isFirstPage = list->GetCount() == 0;
    const bool showsLatest = list->GetFirst() == 0;
    const bool hasScrolled = !isFirstPage && std::abs(list->GetPosition() - openedAtPosition) >= 1;
    // Newer messages shift the existing rows, while older ones only extend the end. With 30 rows,
    // 5 newer and 20 older messages, AddFirst gets 5 and SetCount gets 55.
    if (!isFirstPage && newer > 0) list->AddFirst(newer);
    list->SetCount(count);
    if (window->IsDragged()) return;
    if (openedAtIndex && !hasScrolled) {
        JumpToLastRead();
    } else if (newer > 0 && showsLatest && !isFirstPage) {
        ScrollToBottom();
    }
}

void GuildChatView::JumpToLastRead() {
    const auto& messages = GuildChat::Instance()->GetMessages();
    // Needs messages in ascending order of index. With indexes 1 to 100 and 90 as the last one
    // read, `read` points at 91, ten from the end, and row 10 is message 90.
    const auto read =
        std::ranges::upper_bound(messages, openedAtIndex.value_or(0), {}, &GuildChatMessage::index);
    // If all loaded messages are newer than the last one read, there is no row to jump to. If all
    // have been read, the result is row 0.
    constexpr float middle = 0.5f;
    // The latest message is row 0, so the last one read is in the row after all unread ones.
    if (read != messages.begin()) list->JumpTo(static_cast<int>(messages.end() - read), middle);
    openedAtPosition = list->GetPosition();
}

// Position 0 is where row 0 is. Dropping openedAtIndex keeps the next page from pulling the list
// back, and clearing the velocity keeps a fling from working against the animation.
void GuildChatView::ScrollToBottom() {
    if (window->IsDragged()) return;
    openedAtIndex.reset();
    window->SetVelocity({});
    // Animates only the last part of a long way.
    const float start = std::min(list->GetPosition(), 2 * window->GetRectTransform()->GetSize().y);
    Tween::StopAll(list);
    // With a window 800 high and a position of 5000, the list jumps to 1600 and glides from there
    // to 0.
    Tween::Value(list.Get(), start, 0.0f, 0.25f, &RecyclingList::SetPosition);
}

void GuildChatView::OnClickGoDown() {
    ScrollToBottom();
}

/// Empty if the members aren't known.
static std::string FindRole(const std::string& player) {
    static constexpr LocText::Text gone{"locid.chat.gone", "OUT"};
    const auto members = GetMembers();
    const GuildMember* member = members->Get(player);
    if (member) return GuildRole::GetName(member->role);
    // An empty list means that the members aren't loaded yet. Only a filled one can show that a
    // player has left.
    return members->items.empty() ? "" : gone();
}

SceneObject* GuildChatView::GetCell(RecyclingList& of, int index) {
    const auto chat = GuildChat::Instance();
    // The list's count has to match these messages. With 100 of them, index 0 gives messages[99]
    // and index 99 gives messages[0]; a higher one would wrap around.
    const auto& messages = chat->GetMessages();
    // The latest message is row 0.
    const Message& message = messages[messages.size() - 1 - static_cast<std::size_t>(index)];
    const Ref<ChatMessageView>& rowTemplate = message->IsMine() ? ownRow : otherRow;
    if (!rowTemplate) return nullptr; // the remote configuration may have removed it
    auto* row = of.Take<ChatMessageView>(rowTemplate);
    if (!row) return nullptr;
    row->Setup(message, FindRole(message->sender), chat->Find(message->replyId));
    row->onClick.Set(this, &GuildChatView::OnClickMessage);
    return row->GetObject();
}

void GuildChatView::OnClickMessage(ChatMessageView* row) {
    // This copies the shared pointer, so the menu's callbacks keep their message even if the chat
    // is cleared before the tap.
    const Message message = row->GetMessage();
    if (!message->sticker.empty()) return;
    const std::string& sender = message->sender;
    static constexpr LocText::Text profile{"locid.chat.menu.profile", "Profile"},
        copy{"locid.chat.menu.copy", "Copy"}, reply{"locid.chat.menu.reply", "Reply"},
        pin{"locid.chat.menu.pin", "Pin"}, mute{"locid.chat.menu.mute", "Mute"},
        unmute{"locid.chat.menu.unmute", "Unmute"};
    std::vector<RowMenu::Entry> entries;
    const auto offer = [this, &entries](const LocText::Text& text, auto onClick) {
        entries.push_back({text(), {this, onClick}});
    };
    // `sender` is a reference, but the lambdas capture it by value and so own their string.
    offer(profile, [sender] { ChatLinks::OpenProfile(sender); });
    offer(copy, [this, message] { Copy(message); });
    if (Config().featureReply && composer->IsActiveAndEnabled())
        offer(reply, [this, message] { composer->ShowReply(message); });
    if (Config().featurePin) entries.push_back({.text = pin(), .onClick = {}}); // a tap on it does nothing
    const auto members = GetMembers();
    const GuildMember* member = members->Get(sender);
    const bool canMute = Config().featureMute && GuildService::MyGuild().CanMute() && !message->IsMine();
    if (member && canMute) {
        // The tap uses the state from when the menu was opened, so it does what its label says
        // even if the member has changed meanwhile.
        const bool isMuted = member->IsMuted();
        offer(isMuted ? unmute : mute, [this, sender, isMuted] { SetMuted(sender, !isMuted); });
    }
    menu->Open(row->GetBubble(), std::to_string(message->index), std::move(entries));
}

void GuildChatView::Copy(const Message& message) {
    CommonUtil::CopyToClipboard(message->contentOrigin);
    ToastHelper::Show(LocText::Get("locid.chat.copied", "Message Copied!"));
}

void GuildChatView::SetMuted(const std::string& member, bool isMuted) {
    static constexpr LocText::Text muted{"locid.chat.muted", "Mute Success!"},
        unmuted{"locid.chat.unmuted", "Unmute Success!"};
    const ActionPtr action = isMuted ? StoreActions::Guild_Mute(member) : StoreActions::Guild_Unmute(member);
    const auto reportSuccess = [isMuted] { ToastHelper::Show(isMuted ? muted() : unmuted()); };
    // The members are read again after the change. The view follows that data, so UpdateComposer
    // then refreshes the rows.
    change.Send({action}, {this, reportSuccess}, {.reread = &StoreActions::Guild_GetMembers_MyGuild});
}
