/*
 * Turns what the player writes into messages for GuildChat, and removes a text from the field only
 * once it's reported as sent. OnClickSend hands the text over and records it in `sentContent`,
 * `sentText` and `sentReplyTo`; OnSent compares these with the reported content and with the
 * field, which may have changed meanwhile. GuildChat knows whether a message is on its way, and
 * the buttons take their state from there. The names offered for mentions are rebuilt from the
 * store when the followed data changes.
 */
#include "social/chat/ChatComposer.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/util/CommonExtensions.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/InputField.h"
#include "engine/ui/InputView.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/GameProfilesData.h"
#include "models/social/GuildDelegatedVexosData.h"
#include "social/chat/ChatQuoteView.h"
#include "social/chat/ChatTextHelper.h"
#include "social/chat/GuildChat.h"
#include "social/chat/StickerSelector.h"
#include "social/guild/GuildService.h"
#include "store/ErrorText.h"
#include "store/GameProfileStateCache.h"
#include "store/GameServerAPI.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ToastHelper.h"
#include "ui/widgets/motion/LoadingCircle.h"
#include "ui/widgets/texts/AutoSizeMultiLineInputField_Legacy.h"
#include "ui/widgets/texts/TaggingInputField.h"

#include <fmt/format.h>

REFLECT(ChatComposer, Component) {
    FIELDS(input, replyView, sendButton, stickerButton, stickers, sendingCircle);
    METHODS(OnClickSend, OnClickSticker, OnClickDiscardReply, ToggleStickers);
}

void ChatComposer::OnCreated() {
    const auto chat = GuildChat::Instance();
    chat->onSent.Add(this, &ChatComposer::OnSent);
    chat->onRefused.Add(this, &ChatComposer::OnRefused);
    chat->onCleared.Add(this, &ChatComposer::OnCleared);
    SignalHub::Bind<PlayerChangedSignal>(this, [this] { input->SetText(""); });
    Follow<AllUserGuildData, AllGuildMembersData>(this, &ChatComposer::FetchMemberNames);
    // Follows the profiles and Vexos as well, because FetchMemberNames only requests the names and
    // they may come later. FetchMemberNames itself doesn't follow the profiles, or each new one
    // would make it ask for all members again.
    Follow<AllUserGuildData, AllGuildMembersData, GameProfilesData, GuildVexosData, GuildDelegatedVexosData>(
        this, &ChatComposer::UpdateMentions);
}

void ChatComposer::OnEnabled() {
    const ChatConfig& config = RemoteConfigRoot::Current().chat;
    // The settings are applied each time the composer is enabled, so a changed config doesn't need
    // a new composer.
    auto& tagging = Inside<TaggingInputField>(*this);
    tagging.selectTagByKeys = config.selectTagByKeys;
    tagging.maxSuggestions = config.maxTagSuggestions;
    tagging.SetEnabled(config.featureTag);
    Inside<AutoSizeMultiLineInputField_Legacy>(*this).SetEnabled(true);
    input->view->label->Set<&TextStyle::markup>(config.inputRichText);
    input->SetCharacterLimit(config.messageLimit);
    ShowReply(nullptr);
    UpdateSendButtons();
    stickers->GetObject()->SetActive(false);
}

static std::shared_ptr<const GuildMembersData> GetMembers() {
    return GameServerAPI::Store()->GetAllGuildMembers()->Get(GuildService::MyGuild().guildID);
}

void ChatComposer::FetchMemberNames() {
    const auto members = GetMembers();
    for (const GuildMember& one : members->items)
        GameProfileStateCache::Instance()->GetProfileAsync(one.clientID);
}

void ChatComposer::UpdateMentions() {
    const auto store = GameServerAPI::Store();
    OrderedMap<std::string, std::string> names;
    const auto add = [&](const std::string& id, const std::string& name) {
        // The first entry for an id wins, so later duplicates change nothing.
        if (!names.Contains(id)) names[id] = name;
    };
    const auto members = GetMembers();
    for (const GuildMember& one : members->items) {
        std::string name = GameProfileStateCache::GetProfileNameSync(one.clientID);
        std::erase(name, '#');              // in a mention, it separates the name from the id
        constexpr std::size_t longest = 20; // unknown names are shown as ids, which are longer
        // A name of 19 UTF-16 units is offered, one of 20 isn't. Members without a usable name are
        // left out until a later update finds one.
        if (!name.empty() && Letters::Utf16Length(name) < longest)
            add(ChatTextHelper::ShortId(one.clientID), name);
    }
    const auto addVexo = [&](const auto& vexo) {
        // The id and the name are the same here, for example "Vexo#4521". A Vexo that is in both
        // lists below is added once.
        const std::string name = fmt::format("Vexo#{}", vexo.fighterID);
        add(name, name);
    };
    for (const GuildVexo& one : store->GetGuildVexos()->items) addVexo(one);
    for (const GuildDelegatedVexo& one : store->GetGuildDelegatedVexos()->items) addVexo(one);
    Inside<TaggingInputField>(*this).Setup({{"@", std::move(names)}});
}

void ChatComposer::ShowReply(const Message& message) {
    // Must be set first, since the lines below read the member. With null, only the quote is
    // hidden and the field isn't activated.
    replyTo = message;
    CommonExtensions::SetActive(replyView, replyTo != nullptr);
    if (!replyTo) return;
    static constexpr LocText::Text title{"locid.chat.reply_to", "Reply to: {N}"};
    replyView->Setup(*replyTo, title({ChatTextHelper::GetName(*replyTo)}));
    input->Activate();
}

static std::string ComposeReply(const GuildChatMessage& message, const std::string& words) {
    // A reply to message 12 starts with the mention of its sender and "@Reply#12" on one line, and
    // the player's words follow on the next.
    return fmt::format("{} @Reply#{}\n{}", ChatTextHelper::Mention(message.name, message.sender),
                       message.index, words);
}

void ChatComposer::OnClickSend(const std::string& text) {
    const std::string words(Letters::Trim(text));
    if (words.empty()) return;
    const std::string content = replyTo ? ComposeReply(*replyTo, words) : words;
    const bool isSending = GuildChat::Instance()->Send(content);
    // If GuildChat doesn't take the message, the text and the reply stay as they are, and the
    // record of the previous message isn't overwritten.
    if (!isSending) return;
    sentContent = content;
    sentText = words;
    sentReplyTo = replyTo;
    // The field must begin with `sentText`, so that OnSent can remove it. Fast typists start the next message
    // before they release Return, so keep that text after the sent one.
    const std::string& typed = input->GetText();
    // For example, `text` is " hi " and the field already holds " hi yo". The next message is
    // "yo", the field becomes "hiyo", and OnSent later removes "hi" and leaves "yo". If the field
    // no longer begins with `text`, only the trimmed words are put back.
    const std::string nextMessage = typed.starts_with(text) ? typed.substr(text.size()) : "";
    const std::string remaining = words + nextMessage;
    input->SetText(remaining);
    // The caret counts UTF-16 units. The size in bytes would be too large for text that isn't
    // plain ASCII.
    input->SetCaretPosition(static_cast<int>(Letters::Utf16Length(remaining)));
    UpdateSendButtons();
}

void ChatComposer::ToggleStickers() {
    SceneObject& panel = *stickers->GetObject();
    panel.SetActive(!panel.IsActive());
}

void ChatComposer::OnClickSticker(const std::string& id) {
    // A sticker isn't recorded in `sentContent`, so a draft and a chosen reply outlast it.
    if (!id.empty()) GuildChat::Instance()->Send("@Sticker#" + id);
    UpdateSendButtons();
}

static std::string TrimStart(const std::string& text) {
    const std::string_view words = Letters::Trim(text);
    // Trim returns a view into `text`, so the distance between the two pointers is the number of
    // leading blanks: "  a b " gives 2 and the result "a b ", with its last blank. An all-blank
    // text is handled first, since its view needn't point to a useful place.
    return words.empty() ? "" : text.substr(static_cast<std::size_t>(words.data() - text.data()));
}

void ChatComposer::OnSent(const std::string& content) {
    // Comes before the checks, since the buttons must be unlocked after a sticker, too.
    UpdateSendButtons();
    if (content != sentContent) return;
    sentContent.clear();
    // The player may have chosen another message to reply to while this one was being sent. That
    // choice stays.
    if (replyTo == sentReplyTo) ShowReply(nullptr);
    const std::string& text = input->GetText();
    // The player has edited the sent words meanwhile, so what is in the field now counts as a new
    // draft.
    if (!text.starts_with(sentText)) return;
    // Keeps what was typed meanwhile. A blank at its end stays, too, since the player may type
    // the next word now.
    input->SetText(TrimStart(text.substr(sentText.size())));
    // Takes the focus back only for an empty field, and doesn't activate one that already has it.
    if (!input->IsFocused() && input->GetText().empty()) input->Activate();
}

void ChatComposer::OnRefused(const ApiError& error) {
    // The field and the reply aren't touched, so the player can send the same message again.
    UpdateSendButtons();
    constexpr int tooMany = 429, forbidden = 403, notFound = 404;
    static constexpr LocText::Text slowDown{"locid.chat.slow",
                                            "Slow Down! You've sent too many messages in a short time."};
    ToastHelper::Show(error.status == tooMany ? slowDown() : ErrorText(error));
    // A leader may have muted or removed the player.
    if (error.status == forbidden || error.status == notFound) GuildService::ReloadMyGuild();
}

void ChatComposer::OnCleared() {
    // A reply stays if the chat was cleared only because too many messages were missing.
    if (replyTo && replyTo->guildID != GuildService::MyGuild().guildID) ShowReply(nullptr);
    UpdateSendButtons();
}

// Keeps no state of its own, so it has to be called after every step that may start or end
// sending. The input field isn't locked, which lets the player go on typing.
void ChatComposer::UpdateSendButtons() {
    const bool isSending = GuildChat::Instance()->IsSending();
    sendButton->SetInteractable(!isSending);
    stickerButton->SetInteractable(!isSending);
    CommonExtensions::SetActive(sendingCircle, isSending);
}
