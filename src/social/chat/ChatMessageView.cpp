#include "social/chat/ChatMessageView.h"

#include "app/Main.h"
#include "app/util/CommonExtensions.h"
#include "app/util/CommonUtil.h"
#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/core/Clock.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/GridGroup.h"
#include "engine/ui/Image.h"
#include "localization/FormatMoment.h"
#include "localization/FormatTimeAgo.h"
#include "social/chat/ChatLinks.h"
#include "social/chat/ChatQuoteView.h"
#include "social/chat/ChatTextHelper.h"
#include "social/chat/GuildChat.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/creatures/CommonVexoAvatar.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"
#include "ui/widgets/texts/LinkOpener_Legacy.h"
#include "ui/widgets/texts/Text.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <limits>

REFLECT(ChatMessageView, Component) {
    FIELDS(bubble, timeText, mentionRect, replyView, messageText, vexoPanel, vexoPrefab, sticker);
    OPTIONAL(nameText, roleText);
    METHODS(OnClick, OnClickName);
}

using CommonExtensions::SetActive;

void ChatMessageView::OnCreated() {
    auto& links = Inside<LinkOpener_Legacy>(*messageText);
    links.overrideHandler = true;
    links.handler = &ChatLinks::Open;
}

void ChatMessageView::Setup(const Message& shown, const std::string& role, const Message& answered) {
    const ChatConfig& config = RemoteConfigRoot::Current().chat;
    if (message != shown) shownSince = Clock::UnscaledTime();
    message = shown;
    ShowHead(config, role);
    mentionRect->SetActive(message->mentionedMe && !message->mentionBlinked);

    const bool isSticker = !message->sticker.empty();
    SetActive(messageText, !isSticker);
    SetActive(sticker, isSticker);
    Inside<Image>(*bubble).SetEnabled(!isSticker); // It is large enough without paper.
    SetActive(replyView, !isSticker && answered);
    if (answered) replyView->Setup(*answered, ChatTextHelper::GetName(*answered));
    if (isSticker) {
        const auto sprite = UIHelper::Assets().localSpriteSheet->GetSprite(message->sticker);
        sticker->SetSprite(sprite ? sprite : UIHelper::Assets().emptySprite);
    } else {
        messageText->SetText(config.richText ? message->contentRichText : message->content);
        Inside<LinkOpener_Legacy>(*messageText).SetEnabled(config.linkClickable);
    }
    ShowVexos();
    Fit();
}

void ChatMessageView::ShowHead(const ChatConfig& config, const std::string& role) {
    using namespace CommonExtensions;
    constexpr std::size_t longest = 24;
    std::string name = ChatTextHelper::GetName(*message);
    if (Letters::Utf16Length(name) > longest) name = std::string(Letters::Cut16(name, 0, longest)) + "…";
    SetText(nameText, config.debugIndex ? fmt::format("{} -- {}", message->index, name) : name);
    if (config.hashNameColor) SetColor(nameText, ChatTextHelper::NameColor(message->sender));
    SetText(roleText, role);

    constexpr std::int64_t hour = 3600;
    const std::int64_t age =
        std::max<std::int64_t>(0, Main::ServerUnixTimeS() - message->createdAt.Seconds());
    timeText->SetText(age < hour ? FormatTimeAgo(age) : FormatMoment(message->createdAt, config.localTime));
}

void ChatMessageView::OnClickName() {
    ChatLinks::OpenProfile(message->sender);
}

void ChatMessageView::ShowVexos() {
    SetActive(vexoPanel, !message->allVexos.empty() && message->sticker.empty());
    CommonUtil::ShowCachedViews(vexoPrefab, message->allVexos, vexoViews, [](CommonVexoAvatar& view, int id) {
        view.SetInfo(std::to_string(id));
        view.SetActiveButton(true, [id] { ChatLinks::OpenVexo(id); });
    });
}

/// The room that the labels of a line take side by side.
static float MeasureLine(std::initializer_list<Label*> labels) {
    constexpr float gap = 16;
    float width = -gap;
    for (Label* label : labels) {
        if (label) width += std::ceil(label->GetPreferredSize(0)) + gap;
    }
    return width;
}

void ChatMessageView::Fit() {
    constexpr float widest = 900, least = 75, side = 24, head = 44, quote = 80, foot = 16,
                    stickerHeight = 300;
    const float widestText = std::min(widest, GetRectTransform()->GetSize().x) - 2 * side;
    float width = MeasureLine({nameText, roleText, timeText});
    float height = head;
    if (!message->sticker.empty()) {
        height = stickerHeight;
        width = std::max(width, sticker->GetRectTransform()->GetSize().x);
    } else {
        if (replyView->GetObject()->IsActive()) {
            height += quote;
            width = std::max(width, 360.0f);
        }
        std::string_view text = message->content;
        if (!text.empty()) text.remove_suffix(1);
        const Vec2 size = messageText->Measure(text, widestText);
        RectTransform& place = *messageText->GetRectTransform();
        place.SetAnchoredPosition({side, -height});
        place.SetSize({std::ceil(size.x) + 2, std::ceil(size.y) + 2});
        width = std::max(width, size.x + 2);
        height += size.y + foot;
    }
    if (vexoPanel->GetObject()->IsActive()) {
        const int count = std::ssize(message->allVexos), columns = std::min(count, vexoPanel->count);
        const auto length = [&](int cells, float cell, float gap) {
            return static_cast<float>(cells) * (cell + gap) - gap;
        };
        const Vec2 grid = {length(columns, vexoPanel->cell.x, vexoPanel->spacing.x),
                           length((count + columns - 1) / columns, vexoPanel->cell.y, vexoPanel->spacing.y)};
        width = std::max(width, grid.x);
        vexoPanel->GetRectTransform()->SetAnchoredPosition({side, -height});
        height += grid.y + foot;
    }
    height = std::max(height, least);
    width = std::min(width, widestText);
    replyView->GetRectTransform()->SetSize(0, width);
    bubble->SetSize({width + 2 * side, height});
    GetRectTransform()->SetSize(1, height);
}

void ChatMessageView::OnFrame() {
    if (!message || Clock::UnscaledTime() - shownSince < 1) return;
    shownSince = std::numeric_limits<double>::max();
    message->mentionBlinked = true;
    GuildChat::Instance()->SetLastReadIndex(message->index);
}
