/*
 * Shows one chat message as a bubble with a header and either a sticker or a text, the latter with
 * an optional quote and the Vexos it mentions. Setup fills the elements and switches them on or
 * off, and then UpdateSize stacks the visible ones from top to bottom and fits the bubble around
 * them. Views are reused, so each Setup must set everything that a previous message may have left
 * behind. OnFrame marks the message as read once it has been shown long enough.
 */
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
    // Views are reused for other messages.
    if (message != shown) shownSince = Clock::UnscaledTime();
    // The helpers below read this member instead of taking a parameter, so it has to be set before
    // they are called.
    message = shown;
    UpdateHeader(config, role);
    // OnFrame sets `mentionBlinked`, so the mark is left out the next time this message is set up.
    mentionRect->SetActive(message->mentionedMe && !message->mentionBlinked);

    const bool isSticker = !message->sticker.empty();
    SetActive(messageText, !isSticker);
    SetActive(sticker, isSticker);
    Inside<Image>(*bubble).SetEnabled(!isSticker); // stickers have no background
    SetActive(replyView, !isSticker && answered);
    if (answered) replyView->Setup(*answered, ChatTextHelper::GetName(*answered));
    if (isSticker) {
        const auto sprite = UIHelper::Assets().localSpriteSheet->GetSprite(message->sticker);
        // An unknown sticker gets the empty sprite, or a reused view would go on showing the
        // previous one.
        sticker->SetSprite(sprite ? sprite : UIHelper::Assets().emptySprite);
    } else {
        messageText->SetText(config.richText ? message->contentRichText : message->content);
        Inside<LinkOpener_Legacy>(*messageText).SetEnabled(config.linkClickable);
    }
    UpdateVexos();
    // Has to be last, since it measures the texts and checks which elements are active.
    UpdateSize();
}

void ChatMessageView::UpdateHeader(const ChatConfig& config, const std::string& role) {
    using namespace CommonExtensions;
    constexpr std::size_t longest = 24;
    std::string name = ChatTextHelper::GetName(*message);
    if (Letters::Utf16Length(name) > longest)
        name = std::string(Letters::Utf16Substring(name, 0, longest)) + "…";
    // The index is added after the name has been shortened, so it's never cut off itself.
    SetText(nameText, config.debugIndex ? fmt::format("{} -- {}", message->index, name) : name);
    if (config.hashNameColor) SetColor(nameText, ChatTextHelper::NameColor(message->sender));
    SetText(roleText, role);

    constexpr std::int64_t hour = 3600;
    // The message may seem to come from the future if the two times differ a little; its age is
    // then 0.
    const std::int64_t age =
        std::max<std::int64_t>(0, Main::ServerUnixTimeS() - message->createdAt.Seconds());
    // An age of 3599 seconds is shown as a time ago, one of 3600 as a date or time.
    timeText->SetText(age < hour ? FormatTimeAgo(age) : FormatMoment(message->createdAt, config.localTime));
}

void ChatMessageView::OnClickName() {
    ChatLinks::OpenProfile(message->sender);
}

void ChatMessageView::UpdateVexos() {
    // A sticker message never shows the panel, which UpdateSize relies on when it adds up the
    // heights.
    SetActive(vexoPanel, !message->allVexos.empty() && message->sticker.empty());
    const auto show = [](CommonVexoAvatar& view, int id) {
        view.SetInfo(std::to_string(id));
        view.SetActiveButton(true, [id] { ChatLinks::OpenVexo(id); });
    };
    CommonUtil::ShowCachedViews(vexoPrefab, message->allVexos, vexoViews, show);
}

/// Returns the width of these labels side by side.
static float MeasureLine(std::initializer_list<Label*> labels) {
    constexpr int horizontal = 0;
    constexpr float gap = 16;
    // Labels 100 and 50 wide give -16 + 116 + 66 = 166. The name and role may be missing from the
    // layout and are then skipped.
    float width = -gap; // there's no gap before the first label
    for (Label* label : labels) {
        if (label) width += std::ceil(label->GetPreferredSize(horizontal)) + gap;
    }
    return width;
}

namespace {

constexpr float sideMargin = 24, bottomMargin = 16;

/// Returns the length of a row or column of cells, with gaps between them.
float MeasureCells(int count, float cell, float gap) {
    // Three cells of 100 with gaps of 10 take 3 * 110 - 10 = 320.
    return static_cast<float>(count) * (cell + gap) - gap;
}

} // namespace

// Needs at least one Vexo, or it would divide by zero columns. UpdateSize calls it only while the
// panel is active, and UpdateVexos activates that only if there are Vexos.
Vec2 ChatMessageView::MeasureVexos() const {
    const int count = std::ssize(message->allVexos);
    const int columns = std::min(count, vexoPanel->count);
    // Rounds up: 5 Vexos in 3 columns need (5 + 2) / 3 = 2 rows.
    const int rows = (count + columns - 1) / columns;
    return {MeasureCells(columns, vexoPanel->cell.x, vexoPanel->spacing.x),
            MeasureCells(rows, vexoPanel->cell.y, vexoPanel->spacing.y)};
}

Vec2 ChatMessageView::PlaceText(float top, float maxWidth) {
    // The label may show `contentRichText` instead. That has the same size, since it only adds colours.
    std::string_view text = message->content;
    if (!text.empty()) text.remove_suffix(1); // the last line break
    const Vec2 size = messageText->Measure(text, maxWidth);
    RectTransform& place = *messageText->GetRectTransform();
    // Y points upwards, so a place further down has a negative position.
    place.SetAnchoredPosition({sideMargin, -top});
    constexpr float spare = 2;
    place.SetSize({std::ceil(size.x) + spare, std::ceil(size.y) + spare});
    // The width includes the spare, so that the bubble is wide enough for the label as placed.
    return {size.x + spare, size.y};
}

void ChatMessageView::UpdateSize() {
    constexpr float maxBubbleWidth = 900, minHeight = 75, headerHeight = 44, quoteHeight = 80,
                    minQuoteWidth = 360, stickerHeight = 300;
    // This is the width inside the margins: 852 for a wide list, or 552 if the view is only 600
    // wide.
    const float maxWidth = std::min(maxBubbleWidth, GetRectTransform()->GetSize().x) - 2 * sideMargin;
    float width = MeasureLine({nameText, roleText, timeText});
    float height = headerHeight;
    if (!message->sticker.empty()) {
        // Replaces the header's height instead of adding to it, so 300 is the height of the whole
        // sticker message.
        height = stickerHeight;
        width = std::max(width, sticker->GetRectTransform()->GetSize().x);
    } else {
        if (replyView->GetObject()->IsActive()) {
            height += quoteHeight;
            width = std::max(width, minQuoteWidth);
        }
        // `height` is also the top of the next element: the text starts at 44, or at 124 below a
        // quote.
        const Vec2 text = PlaceText(height, maxWidth);
        width = std::max(width, text.x);
        height += text.y + bottomMargin;
    }
    if (vexoPanel->GetObject()->IsActive()) {
        const Vec2 vexos = MeasureVexos();
        vexoPanel->GetRectTransform()->SetAnchoredPosition({sideMargin, -height});
        width = std::max(width, vexos.x);
        height += vexos.y + bottomMargin;
    }
    // A long header or a wide row of Vexos could exceed the limit that the text already keeps.
    width = std::min(width, maxWidth);
    // A text 10 high would give 44 + 10 + 16 = 70, which is raised to 75.
    height = std::max(height, minHeight);
    constexpr int horizontal = 0;
    constexpr int vertical = 1;
    // The quote gets its width only now, because it depends on the widest element and the limit
    // above.
    replyView->GetRectTransform()->SetSize(horizontal, width);
    bubble->SetSize({width + 2 * sideMargin, height});
    GetRectTransform()->SetSize(vertical, height);
}

// Runs its last part once per shown message. Setting `shownSince` to the largest double makes the
// difference hugely negative, so the check stops here until Setup brings a different message.
// Setting up the same one again doesn't restart the wait. A view that is reused before the time is
// up leaves its message unread.
void ChatMessageView::OnFrame() {
    if (!message || Clock::UnscaledTime() - shownSince < 1) return;
    shownSince = std::numeric_limits<double>::max();
    // Stored in the message and not in the view, so it still holds when another view shows the
    // message.
    message->mentionBlinked = true;
    GuildChat::Instance()->SetLastReadIndex(message->index);
}
