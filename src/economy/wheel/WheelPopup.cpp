/*
 * Runs a spin of the lucky wheel from the tap until the prize has reached the balance. Loaded data
 * goes from WheelService through Setup into wheelView and the buttons. A tap goes through
 * OnClickSpin into Spin, which ends in SetupOrLoad, so that the popup shows the wheel as it is
 * after the spin. While isBusy is set, going back, refreshing and the reload at midnight do
 * nothing. During a spin, the wheel on screen stays older than the service's one, because
 * FindNewlyWonSlot compares the two to find a prize whose response was lost.
 */
#include "economy/wheel/WheelPopup.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/util/CommonExtensions.h"
#include "config/ViewNames.h"
#include "economy/wheel/WheelService.h"
#include "economy/wheel/WheelSlotView.h"
#include "economy/wheel/WheelView.h"
#include "engine/animation/Tween.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "localization/texts/WalletTexts.h"
#include "models/economy/CurrencyData.h"
#include "store/ErrorText.h"
#include "store/GameServerAPI.h"
#include "store/actions/RewardActions.h"
#include "store/actions/ShopActions.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/MyCurrencyView.h"
#include "ui/goods/PriceView.h"
#include "ui/goods/RewardPopupData.h"
#include "ui/widgets/texts/TimeLeft.h"

#include <algorithm>

REFLECT(WheelPopup, BaseUIView) {
    FIELDS(group, wheelView, textSpinLeft, textTimer, goUnavailable, textUnavailable, buttonFree, buttonCosts,
           currencyViews);
    METHODS(OnClickFree, OnClickColiseumChest);
}

using namespace CommonExtensions;

void WheelPopup::OnFirstFrame() {
    Follow<CurrencyData>(this, &WheelPopup::CheckBalances);
    textTimer->onEnded.Add(this, [this] {
        // A reload during a spin would call Setup, which enables the buttons and replaces the
        // wheel on screen. Spin loads the new day's wheel itself at its end, since GetWheelData
        // returns null after midnight.
        if (!isBusy) Load(OnError::Report);
    });
    // An unknown outcome belongs to the player who made the spin, so it isn't reported to the next
    // one.
    SignalHub::Bind<PlayerChangedSignal>(this, [this] { isUnsure = false; });
}

void WheelPopup::OnBeforeShow(const Any&) {
    if (isBusy) return; // a link has opened the popup again during a spin
    // If the popup was closed during a spin, OnHided has reset `isBusy`, but the buttons are still disabled.
    SetBusy(false);
    for (MyCurrencyView* view : currencyViews) SetActive(view, false);
    SetActive(group, false); // until the wheel is loaded
    SetupOrLoad(OnError::Report);
    // Null means that SetupOrLoad has already sent a request, so a second one isn't needed.
    const UserWheelData* wheel = WheelService::Instance()->GetWheelData();
    // The player may have won an extra spin since the wheel was loaded.
    if (wheel && !wheel->readyToSpin) Load(OnError::Ignore);
}

void WheelPopup::SetupOrLoad(OnError onError) {
    if (WheelService::Instance()->GetWheelData()) {
        Setup();
    } else {
        Load(onError);
    }
}

void WheelPopup::OnHided() {
    // SpinForever has no end of its own, so the turning must be stopped here.
    wheelView->Stop();
    isBusy = false;
}

bool WheelPopup::OnBack() {
    if (!isBusy) Hide();
    // The result is also true during a spin, when the popup stays open.
    return true;
}

void WheelPopup::OnRefresh() {
    if (!isBusy) Load(OnError::Ignore);
}

Task<> WheelPopup::Load(OnError onError) {
    const Task<bool> loading = WheelService::Instance()->LoadData(
        {.showsLoading = true, .reportsErrors = onError == OnError::Report});
    // The result isn't needed: after a failed request Setup shows the earlier wheel if it's still
    // valid, and otherwise hides the popup.
    co_await loading;
    if (IsOpen()) Setup();
}

void WheelPopup::Setup() {
    const UserWheelData* wheel = WheelService::Instance()->GetWheelData();
    // This must come before isUnsure is reset. If loading fails after a lost response, the flag
    // survives, and the outcome is reported as soon as a later load succeeds.
    if (!wheel) return Hide();
    const bool wasUnsure = std::exchange(isUnsure, false);
    if (wasUnsure) ReportLastSpin(); // needs the old wheel, which wheelView still shows
    SetActive(group, true);
    SetBusy(false);
    // AnimateResult shows the balances for a currency prize, so they are hidden again here.
    for (MyCurrencyView* view : currencyViews) SetActive(view, false);
    wheelView->Setup(*wheel);
    static constexpr LocText::Text spinsLeft{"wheel.spins_left",
                                             "Today Spin left: <color=accent-dark>{N}</color>"};
    static constexpr LocText::Text resetIn{"wheel.reset_in", "Reset in: <color=accent-dark>{d}</color>"};
    static constexpr LocText::Text waitUntilReset{"wheel.wait_until_reset", "Wait until reset"};
    static constexpr LocText::Text winToSpin{"wheel.win_to_spin", "Win the first match\nto spin"};
    textSpinLeft->SetText(spinsLeft({wheel->maxTodaySpins - wheel->todaySpins}));
    textTimer->Show(TimeLeft::NextMidnight(), resetIn());
    SetActive(goUnavailable, !wheel->readyToSpin);
    // If no spin is available, a player with 2 spins today is told to wait for the reset, and one
    // with 0 is told to win a match first.
    textUnavailable->SetText(wheel->todaySpins > 0 ? waitUntilReset() : winToSpin());
    // Empty costs mean a free spin. With two costs, there are two price buttons and no free one;
    // if the wheel isn't ready, there are none of either kind.
    SetActive(buttonFree, wheel->readyToSpin && wheel->costs.empty());
    SetupCosts(wheel->readyToSpin ? wheel->costs : std::vector<CurrencyAmount>());
    constexpr int turns = 3;
    wheelView->SpinForFun(turns);
}

void WheelPopup::SetupCosts(const std::vector<CurrencyAmount>& costs) {
    UIHelper::ResizeListEntries(buttonCosts, static_cast<int>(costs.size()));
    for (std::size_t i = 0; i < costs.size(); ++i) {
        buttonCosts[i]->Show(costs[i]);
        // The price is captured by value, because `costs` may be a temporary list, and the wheel's
        // own list is gone after Forget.
        Inside<Button>(*buttonCosts[i]).onClick.Set(this, [this, price = costs[i]] { OnClickSpin(price); });
    }
    CheckBalances();
}

// Runs when the balances change and after the price buttons have been set up. It changes single
// buttons, while SetBusy locks the whole group, so a new balance during a spin leaves that lock
// alone.
void WheelPopup::CheckBalances() {
    for (const Ref<PriceView>& price : buttonCosts)
        Inside<Button>(*price).SetInteractable(price->IsAffordable());
}

void WheelPopup::SetBusy(bool value) {
    isBusy = value;
    group->SetInteractable(!value);
}

void WheelPopup::OnClickSpin(const CurrencyAmount& price) {
    if (!isBusy) Spin(price);
}

// The result is empty after an error, and also if the slot is unreadable or has no item type. In
// all these cases Spin looks for the prize in the reloaded wheel.
static std::optional<WheelSlotData> ReadWonSlot(const StoreAction& answer) {
    if (answer.error) return std::nullopt;
    auto slot = JsonRecord::Read<WheelSlotData>(answer.answer["slot"]);
    return slot && !slot->itemType.empty() ? slot : std::nullopt;
}

Task<bool> WheelPopup::IsStillThePrice(CurrencyAmount agreed) {
    const Ref<WheelService> service = WheelService::Instance();
    service->Forget(); // or LoadData would also succeed with the old prices
    const Task<bool> reading = service->LoadData({.reportsErrors = true});
    const bool isRead = co_await reading;
    if (!isRead) co_return false;
    // LoadData only returns true if there is a wheel, so the pointer isn't null here.
    const std::vector<CurrencyAmount>& costs = service->GetWheelData()->costs;
    // If the player agreed to 50 and the server now asks for 60, the old price isn't found, and
    // the spin isn't sent.
    const bool isSame = std::ranges::find(costs, agreed) != costs.end();
    if (!isSame) ToastHelper::Show(LocText::Wallet::PriceChanged());
    co_return isSame;
}

// The price is a copy, because the button's handler that holds the original can be replaced while
// this coroutine waits.
Task<> WheelPopup::Spin(CurrencyAmount price) {
    // Must happen before the first co_await, or a second tap could start another spin in the
    // meantime.
    SetBusy(true);
    wheelView->SpinForever();
    // A free spin comes from OnClickFree with an empty amount, so there is no price to check.
    if (!price.id.empty()) {
        const Task<bool> checking = IsStillThePrice(price);
        const bool isSamePrice = co_await checking;
        if (!isSamePrice) co_return SetupOrLoad(OnError::Ignore); // IsStillThePrice has told the player why
    }
    const Ref<WheelService> service = WheelService::Instance();
    // If the old wheel stayed and the reload failed, Setup would search the old wheel for the
    // prize, find none and report a failure, although the server may have drawn one.
    service->Forget(); // the spin changes the wheel
    constexpr double noTimeout = -1;
    const auto asking = GameServerAPI::DispatchReducedAsync(StoreActions::SpinWheel(price.id), noTimeout);
    const ActionPtr answer = co_await asking;
    // A refusal is a definite answer: nothing was won. After other errors the server may still
    // have carried out the spin, so the outcome stays open until the new wheel is known.
    const bool isRefused = answer->error && answer->error->IsRefusal();
    if (isRefused) {
        wheelView->Stop();
        UIManager::Instance()->ShowMessagePopup(LocText::Error(), ErrorText(*answer->error));
    }

    const Task<bool> reading = service->LoadData({}); // runs while the wheel stops
    std::optional<WheelSlotData> won = ReadWonSlot(*answer);
    if (!won) { // the response may be lost, but the server's new wheel shows which slot was won
        co_await reading;
        if (!isRefused) won = FindNewlyWonSlot();
        if (won) GameServerAPI::Dispatch(StoreActions::Artifact_GetList());
    }
    if (won) {
        const Task<> stopping = wheelView->SpinToIndex(won->index);
        co_await stopping;
        // Without this, SetupOrLoad could find no wheel below and send a second request.
        co_await reading;
        const Task<> showing = AnimateResult(*won);
        co_await showing;
    } else {
        // The spin may have failed because the balance was outdated.
        GameServerAPI::Dispatch(StoreActions::GetCurrencies());
        isUnsure = !isRefused; // makes Setup report the outcome
    }
    // Every outcome ends here, because the buttons stay locked until Setup calls SetBusy(false).
    SetupOrLoad(OnError::Report);
}

// Since this skips AnimateResult, it has to request the new balance itself.
void WheelPopup::ReportLastSpin() {
    const std::optional<WheelSlotData> won = FindNewlyWonSlot();
    if (won) {
        GameServerAPI::Dispatch(StoreActions::GetCurrencies());
        GameServerAPI::Dispatch(StoreActions::Artifact_GetList());
        UIManager::Instance()->Show(ViewNames::RewardPopup, {.initData = RewardPopupData{.others = {*won}}});
    } else {
        UIManager::Instance()->ShowMessagePopup(LocText::Error(), LocText::Get("locid.change.failed"));
    }
}

std::optional<WheelSlotData> WheelPopup::FindNewlyWonSlot() const {
    const UserWheelData* wheel = WheelService::Instance()->GetWheelData();
    // Without a new wheel nothing can be compared. Spin then leaves isUnsure set, and the search
    // is repeated after the next successful load.
    if (!wheel) return std::nullopt;
    // The wheel on screen is from before the spin. It has no slots that were claimed even earlier.
    const auto won = std::ranges::find_if(wheel->wheel, [&](const WheelSlotData& slot) {
        // If slots 0, 2 and 5 are on screen and the server has marked 1 and 2 as claimed, the
        // result is 2: slot 1 was claimed before this wheel was shown.
        return slot.claimed && wheelView->FindSlot(slot.index);
    });
    return won == wheel->wheel.end() ? std::nullopt : std::optional(*won);
}

Task<> WheelPopup::ShowPrize(WheelSlotData won) {
    const TaskSource<> closed;
    RewardPopupData rewards;
    rewards.others = {won};
    rewards.onHidden = [closed] { closed.Finish(); };
    const Ref popup = UIManager::Instance()->Show(ViewNames::RewardPopup, {.initData = rewards});
    // If the player changes, a popup that still waits for its turn is dropped without a call of onHidden.
    while (popup && popup->IsOpen() && !closed.IsDone()) {
        // If a link has put the wheel in front of the reward popup, close the popup. The wheel itself can't
        // be closed before that.
        if (UIManager::Instance()->GetFront() == this) popup->Hide();
        co_await NextFrame();
    }
}

// The order matters: the prize flies only after the reward popup has closed, and the new balance
// is requested after the flight, so that the number grows when the prize arrives.
Task<> WheelPopup::AnimateResult(WheelSlotData won) {
    const bool isCurrency = won.itemType == RewardItemType::currency;
    for (MyCurrencyView* view : currencyViews) SetActive(view, isCurrency);
    const Task<> closing = ShowPrize(won);
    co_await closing;
    const Task<> flying = FlyToBalance(won);
    co_await flying;
    // Wait for the new balance, so that the player sees it grow before it's hidden.
    constexpr double timeout = 3;
    // The timeout keeps a slow response from blocking the wheel for longer than 3 seconds; the
    // prize itself is already won.
    const auto counting = GameServerAPI::DispatchReducedAsync(StoreActions::GetCurrencies(), timeout);
    co_await counting;
    if (isCurrency) co_await Seconds(0.8);
}

// The reference stays valid during the flight, because AnimateResult waits for this task and owns
// the slot data.
Task<> WheelPopup::FlyToBalance(const WheelSlotData& won) {
    const WheelSlotView* slot = wheelView->FindSlot(won.index);
    const auto balance = std::ranges::find_if(currencyViews, [&](const Ref<MyCurrencyView>& view) {
        return won.itemInfo.id.find(view->currency) != std::string::npos; // the ID may be "zlt_in"
    });
    // A prize without a matching balance doesn't fly, and AnimateResult continues at once.
    if (!slot || balance == currencyViews.end()) co_return;
    const Ref<SceneObject> prize = slot->iconImage->GetObject()->Copy(GetObject());
    // The copy has another parent than the icon, so it takes over the world matrix to start at the
    // same place, size and angle.
    prize->GetTransform()->SetWorldMatrix(slot->iconImage->GetTransform()->GetWorldMatrix());
    constexpr float seconds = 0.5f;
    const Vec2 size = prize->GetTransform()->GetLocalScale();
    Tween::ScaleTo(prize, size * 0.2f, seconds).Ease(Ease::InOutSine);
    Tween::FadeTo(prize->GetComponent<Image>(), 0, seconds).Ease(Ease::InOutSine);
    const Tween flight =
        Tween::MoveTo(prize, (*balance)->GetTransform()->GetPosition(), seconds).Ease(Ease::InOutSine);
    // All three tweens last equally long, so the copy has also shrunk and faded when the flight
    // ends, and can be destroyed.
    co_await flight.AsWait();
    prize->Destroy();
}

void WheelPopup::OnClickColiseumChest() {
    UIManager::Instance()->Show(ViewNames::ChestInfoColiseum);
}
