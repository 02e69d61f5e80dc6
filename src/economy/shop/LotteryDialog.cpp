/*
 * Fills the dialog in two stages: prizes and placeholders before it's shown, and the player's
 * tickets when the server has answered. OnShown sends a new request each time and remembers it in
 * latestRequest, by which OnTicketsLoaded recognizes the answer it waits for. Both stages write
 * the ticket text through ShowTickets.
 */
#include "economy/shop/LotteryDialog.h"

#include "app/util/CommonUtil.h"
#include "economy/shop/LotteryVexoReward.h"
#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"
#include "engine/data/Letters.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/economy/ShopData.h"
#include "store/ErrorText.h"
#include "store/GameServerAPI.h"
#include "store/actions/RewardActions.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/texts/LinkOpener.h"

#include <fmt/ranges.h>

REFLECT(LotteryDialog, BaseUIView) {
    FIELDS(textTitle, textMessage, textMessage2, buttonDetail, vexoTemplate);
    METHODS(OnClickDetail);
}

void LotteryDialog::OnBeforeShow(const Any&) {
    const LotteryConfig& lottery = RemoteConfigRoot::Current().lottery;
    buttonDetail->SetActive(!lottery.url.empty());
    const auto showPrize = [](LotteryVexoReward& view, const auto& prize) {
        const auto& [vexoId, tag] = prize;
        view.Setup(vexoId, tag);
    };
    CommonUtil::ShowCachedViews(vexoTemplate, lottery.vexos, vexoViews, showPrize);
    textTitle->SetText(LocText::Get("lottery_title", "Lottery"));
    textMessage2->SetText(LocText::Get("lottery_message_2"));
    constexpr const char* loading = "…";
    // Also replaces the numbers from an earlier opening until the new answer arrives.
    ShowTickets(loading, loading, loading);
}

void LotteryDialog::OnClickDetail() {
    LinkOpener::GotoPath(RemoteConfigRoot::Current().lottery.url);
}

void LotteryDialog::OnShown() {
    // Stored before it's dispatched, so that the callback can compare it however soon it runs.
    latestRequest = StoreActions::GetMyLottery();
    GameServerAPI::Dispatch(latestRequest, {this, &LotteryDialog::OnTicketsLoaded});
}

void LotteryDialog::OnTicketsLoaded(const ActionPtr& action) {
    // Drops answers to a request from an earlier opening, answers for a previous player, and those
    // that arrive after closing. None of them may change the text or show an error.
    if (action != latestRequest || action->isOfEarlierPlayer || !IsOpen()) return;
    const Json& answer = action->answer;
    // Some servers don't send the total, and players without tickets may get an empty response.
    const bool hasTotal = !answer["totalTickets"].IsNone();
    const bool hasNumbers = !answer["numbers"].IsAbsent();
    const bool isEmpty = answer.IsAbsent();
    // One known field is enough, and an empty answer counts as having no tickets. Only an answer
    // with other content and neither field is treated as an error.
    const bool isReadable = hasTotal || hasNumbers || isEmpty;
    if (action->error || !isReadable) {
        const ApiError unreadable = ApiError::Create(ApiErrorKind::RequestNotValidFormat, "");
        UIManager::Instance()->ShowMessagePopup(LocText::Error(),
                                                ErrorText(action->error.value_or(unreadable)));
        return Hide();
    }
    // If reading fails, the default LotteryTickets is shown instead of an error.
    const auto tickets = JsonRecord::Read<LotteryTickets>(answer).value_or(LotteryTickets());
    // A missing total is shown as a dash, so that it isn't mistaken for a real count. With the
    // numbers 7 and 19 and no total, the dialog shows "–", "2" and "7, 19".
    const std::string total = hasTotal ? std::to_string(tickets.totalTickets) : "–";
    const std::string own = std::to_string(tickets.numbers.size());
    ShowTickets(total, own, fmt::format("{}", fmt::join(tickets.numbers, ", ")));
}

void LotteryDialog::ShowTickets(const std::string& total, const std::string& own,
                                const std::string& numbers) {
    static constexpr LocText::Text message{
        "lottery_message",
        "Total Participant Tickets: {total}\nYour Tickets: {your}\nNumbers: {numbers}\n\nGood luck!"};
    // Translations must keep the three names in braces exactly, since a value whose placeholder is
    // missing isn't shown.
    std::string text = Letters::Replace(message(), "{total}", total);
    text = Letters::Replace(std::move(text), "{your}", own);
    textMessage->SetText(Letters::Replace(std::move(text), "{numbers}", numbers));
}
