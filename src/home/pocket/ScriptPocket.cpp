#include "home/pocket/ScriptPocket.h"

#include "app/Main.h"
#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "app/kit/Locator.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/util/CommonExtensions.h"
#include "app/util/CommonUtil.h"
#include "battle/replay/BattleReplayController.h"
#include "config/TrustedAddresses.h"
#include "config/ViewNames.h"
#include "content/RemoteFileLoader.h"
#include "content/cards/AbilityCardInfoDictionary.h"
#include "engine/core/Reflect.h"
#include "engine/data/NumberText.h"
#include "engine/platform/Browser.h"
#include "home/pocket/PocketWallet.h"
#include "localization/LocText.h"
#include "store/GameServerAPI.h"
#include "store/config/RemoteConfigState.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/texts/LinkOpener.h"

#include <cmath>

REFLECT(ScriptPocket, Component) {
    METHODS(SwitchCollapse, ShowWikiPage);
    METHOD(OrvoGetIdentity).Open();
    METHOD(OrvoGetCardName).Named("cardId").Open();
}

namespace {

constexpr const char* loadingTag = "script-pocket";

/// What follows the prefix; none for another id.
std::optional<std::string> CutPrefix(const std::string& id, std::string_view prefix) {
    if (!id.starts_with(prefix)) return std::nullopt;
    return id.substr(prefix.size());
}

std::vector<std::string> Split(std::string_view text) {
    std::vector<std::string> parts(1);
    for (const char letter : text) {
        if (letter == '-') {
            parts.emplace_back();
        } else {
            parts.back() += letter;
        }
    }
    return parts;
}

/// A whole balance is shortened, any other has three decimals.
std::string FormatBalanceValue(float value) {
    const float whole = std::trunc(value);
    return std::abs(value - whole) < 0.001f ? CommonExtensions::FormatShortNumber(whole)
                                            : NumberText::Group(double(value), 3);
}

} // namespace

void ScriptPocket::InitManager() {
    page.onButton.Add(this, &ScriptPocket::OnButtonClicked);
    page.onTab.Add(this, &ScriptPocket::OnTabGroupClicked);
    SignalHub::Bind<PlayerChangedSignal>(this, [this] {
        if (!isCollapsed) SetCollapsed(true);
    });
}

// The page

void ScriptPocket::SetCollapsed(bool collapsed) {
    isCollapsed = collapsed;
    page.Clear();
    isEntering = !collapsed;
    if (!collapsed) return SetUpPopup("showExpand", Json::Object());
    if (Main::IsInHome()) return HideRoom();
    SetUpPopup("showCollapse", Json::Object());
}

void ScriptPocket::CleanAll() {
    page.Clear();
    HideRoom();
}

void ScriptPocket::OnRoomGone() {
    page.Clear();
    isCollapsed = true;
}

void ScriptPocket::HideRoom() {
    if (UIManager::InstanceExists())
        UIManager::Instance()->Hide(ViewNames::ScriptPocketBlockingView, LayerType::Sytem);
}

void ScriptPocket::MakeRoom() {
    if (!Main::IsInHome()) return page.SetRoom(UIManager::Instance()->GetObject());
    if (const BaseUIView* view =
            UIManager::Instance()->Show(ViewNames::ScriptPocketBlockingView, {.layerType = LayerType::Sytem}))
        page.SetRoom(view->GetObject());
}

void ScriptPocket::SetUpPopup(const std::string& handle, const Json& data, Answered answered) {
    formValue = Json::Object();
    callback = std::move(answered);
    RunPopup(handle, data);
}

Task<> ScriptPocket::RunPopup(std::string handle, Json data) {
    if (layoutData.empty() && Main::IsInHome()) {
        const Task<bool> loading = LoadLayout();
        if (!co_await loading) co_return;
    }
    if (layoutData.empty()) co_return;
    if (!page.IsOpen()) MakeRoom();
    const std::string program = layoutData + "\n" + handle + "()";
    bool isDone = ExecuteCode(program, data);
    if (std::exchange(isEntering, false) && isDone) {
        isDone = ExecuteCode(layoutData + "\nshowExpand()", Json::Object());
        RefreshBalances();
    }
    if (isDone && page.IsOpen()) co_return;
    SetCollapsed(true);
    if (!isDone) TellFailure();
}

void ScriptPocket::TellFailure() const {
    static constexpr LocText::Text failed{"locid.pocket.failed", "This page can't be shown now."};
    ToastHelper::Show(failed());
}

Task<bool> ScriptPocket::LoadLayout() {
    if (std::exchange(isLoading, true)) co_return false;
    UIManager::Instance()->ShowLoading(loadingTag);
    const std::string url = GameServerAPI::Store()->GetRemoteConfigState()->CustomLayoutsUrl();
    // Who can change the program on its way could write anything into it.
    if (TrustedAddresses::IsSafe(url)) {
        const auto loading = RemoteFileLoader::LoadBytes(url, RemoteFileLoader::Copy::None);
        const auto file = co_await loading;
        if (file.content) layoutData = *file.content;
    }
    isLoading = false;
    UIManager::Instance()->HideLoading(loadingTag);
    if (layoutData.empty()) {
        isCollapsed = true;
        isEntering = false;
        TellFailure();
    }
    co_return !layoutData.empty();
}

bool ScriptPocket::ExecuteCode(const std::string& source, const Json& initData) {
    if (!combos) combos.emplace();
    if (!interpreter) {
        interpreter.emplace();
        for (Object* object : std::initializer_list<Object*>{this, &page, &*combos, &market})
            interpreter->Offer(object, "orvo");
    }
    if (!interpreter->Load(source)) return false;
    interpreter->Set("initData", initData);
    return interpreter->Run() == ScriptHost::State::Done;
}

std::string ScriptPocket::OrvoGetIdentity() const {
    return PocketWallet::GetIdentity();
}

std::string ScriptPocket::OrvoGetCardName(const std::string& cardId) const {
    auto* cards = Locator<AbilityCardInfoDictionary>::Instance();
    const AbilityCardInfo* card = cards ? cards->GetCardInfo(cardId) : nullptr;
    return card ? card->cardName : "";
}

// What its buttons do

void ScriptPocket::OnButtonClicked(const std::string& id) {
    lastAction = id;
    if (const auto target = CutPrefix(id, "redirect-")) return FollowLink(*target);
    if (id.starts_with("play-relay-")) return PlayReplay(id);
    if (id.starts_with("btn-card-find-similar-")) return FindSimilar(id);
    if (const auto index = CutPrefix(id, "buy-vexo-")) return Buy(*index);
    if (const auto token = CutPrefix(id, "btn-ok-withdraw-token-")) return Withdraw(*token);
    if (const auto token = CutPrefix(id, "btn-balance-")) return OpenWithdrawal(*token);
    if (id == "btn-copy-address") return CopyIdentity();
    if (id == "btn-cancel-withdraw-token") {
        page.OrvoSetVisible("withdraw-token", false);
        page.OrvoSetVisible("id-body-bot-scroll-vt", true);
    }
    if (id == "id-close-listing-vexo") ShowList(false);
    if (id == "id-expand") SetCollapsed(false);
    if (id == "id-collapse") SetCollapsed(true);
    if (id == "btn-close") AnswerPage(false);
    if (id == "btn-ok") AnswerPage(true);
}

void ScriptPocket::AnswerPage(bool isOk) {
    const Answered asked = callback;
    const Json form = isOk ? formValue : Json(nullptr);
    CleanAll();
    asked(isOk, form);
}

void ScriptPocket::FollowLink(const std::string& target) {
    if (target.starts_with("http")) {
        Browser::Open(target);
    } else {
        LinkOpener::GotoPath(target);
        SetCollapsed(true);
    }
}

/// "play-relay-row-3-no-2-https://…/battle": only what stands before the link is split.
void ScriptPocket::PlayReplay(const std::string& id) {
    const std::size_t start = id.find("http");
    if (start == id.npos) return;
    const std::string link = id.substr(start);
    const std::vector<std::string> parts = Split(std::string_view(id).substr(0, start));
    const auto read = [&](std::size_t part) {
        return part < parts.size() ? NumberText::Parse<int>(parts[part]).value_or(0) : -1;
    };
    const int row = read(3);
    AnalyticManager::AddTrackEvent(AnalyticsEvents::DuviClickReplay(row, combos->GetComboString(row), read(5),
                                                                    link.substr(link.rfind('/') + 1)));
    BattleReplayController::RequestReplay(link, {this, [this](const std::string& problem) {
                                                     Log::Info("Request relay: {}", problem.empty());
                                                     if (!problem.empty()) return ToastHelper::Show(problem);
                                                     SetCollapsed(true);
                                                 }});
}

void ScriptPocket::FindSimilar(const std::string& id) {
    const std::vector<std::string> parts = Split(id);
    const auto fighter = NumberText::Parse<int>(parts[parts.size() - 2]),
               row = NumberText::Parse<int>(parts.back());
    const Json* combo = fighter && row ? combos->Find(*row) : nullptr;
    if (!combo) return;
    lastRow = *row;
    lastFighter = *fighter;
    Search(DuviCombos::GetCards(*combo, *fighter));
}

Task<> ScriptPocket::Search(std::vector<std::string> cards) {
    page.OrvoSetVisible("id-loading", true);
    const Task<bool> searching = market.FindSimilar(cards);
    AnalyticManager::AddTrackEvent(
        AnalyticsEvents::DuviClickFind(lastRow, lastFighter, market.GetLastCombo()));
    const bool isLatest = co_await searching;
    if (!isLatest || !page.IsOpen()) co_return;
    page.OrvoSetVisible("id-loading", false);
    ShowList(true);
    SetUpPopup("showListingVexo", Json::Object());
    static constexpr LocText::Text none{"locid.pocket.noneforsale", "Nobody sells such a Vexo now."};
    if (market.OrvoGetListingVexoCount() == 0) ToastHelper::Show(none());
}

void ScriptPocket::ShowList(bool isOfVexos) {
    page.OrvoSetVisible("listing-vexo", isOfVexos);
    page.OrvoSetVisible("id-close-listing-vexo", isOfVexos);
    page.OrvoSetVisible("id-body-bot-scroll-vt", !isOfVexos);
}

void ScriptPocket::Buy(const std::string& id) {
    if (const auto index = NumberText::Parse<int>(id))
        market.BuyListing(*index, {this, &ScriptPocket::OnBought});
}

void ScriptPocket::OnBought(const std::string& state, const VexoBrief& vexo) const {
    AnalyticManager::AddTrackEvent(
        AnalyticsEvents::DuviClickBuy(state, vexo.vexoId, lastRow, market.GetLastCombo(),
                                      vexo.order->currentPrice, vexo.order->currentPriceUsd));
}

void ScriptPocket::OpenWithdrawal(const std::string& token) {
    SetUpPopup("showWithdrawToken", {{"withdrawTokenName", token}});
}

void ScriptPocket::Withdraw(const std::string& token) {
    const std::string amount = page.OrvoGetText("input-amount-withdraw-token"),
                      receiver = page.OrvoGetText("input-address-withdraw-token");
    PocketWallet::Withdraw(token, amount, receiver, [=](const std::string& state) {
        const float sum = NumberText::Parse<float>(amount).value_or(0);
        AnalyticManager::AddTrackEvent(AnalyticsEvents::DuviWithdrawToken(state, token, sum, receiver));
    });
}

Task<> ScriptPocket::RefreshBalances() {
    const auto reading = PocketWallet::ReadBalances();
    const AnalyticsEvents::WalletBalances balances = co_await reading;
    const std::string wallet = PocketWallet::GetIdentity();
    AnalyticManager::AddTrackEvent(
        AnalyticsEvents::DuviOpen(combos->GetSortingRule(), !wallet.empty(), wallet, balances));
    if (balances.vnt < 0) co_return;
    using CommonExtensions::FormatShortNumber;
    page.OrvoSetText("text-balance-vnt", FormatShortNumber(balances.vnt));
    page.OrvoSetText("text-balance-zlt", std::to_string(static_cast<std::int64_t>(balances.zlt)));
    page.OrvoSetText("text-balance-vkx", FormatShortNumber(balances.vkx));
    page.OrvoSetText("text-balance-usdc", FormatShortNumber(balances.usdc));
    page.OrvoSetText("text-balance-weth", FormatBalanceValue(balances.weth));
}

void ScriptPocket::CopyIdentity() const {
    CommonUtil::CopyToClipboard(PocketWallet::GetIdentity());
}

/// Of three rows of tabs, the program leaves it to the client which page each of them opens.
void ScriptPocket::OnTabGroupClicked(const std::string& group, const std::string& tab) {
    struct Tabs {
        std::string_view group;
        std::vector<std::string_view> pages;
    };
    static const Tabs rows[] = {{"tabgroup-id-layer2-header-mid", {"id-layer2-main-1", "id-layer2-main-2"}},
                                {"tabgroup-id-layer2-main-2-top",
                                 {"id-layer2-main-2-bot-1", "id-layer2-main-2-bot-2",
                                  "id-layer2-main-2-bot-3", "id-layer2-main-2-bot-4"}},
                                {"tabgroup-id-layer2-main-2-bot-2-1-1",
                                 {"id-layer2-main-2-bot-2-page-1", "id-layer2-main-2-bot-2-page-2",
                                  "id-layer2-main-2-bot-2-page-3"}}};
    const auto row = std::ranges::find(rows, std::string_view(group), &Tabs::group);
    const auto number = NumberText::Parse<std::size_t>(tab.substr(tab.rfind('-') + 1)).value_or(0);
    if (row == std::end(rows) || number < 1 || number > row->pages.size()) return;
    for (std::size_t i = 0; i < row->pages.size(); ++i)
        page.OrvoSetVisible(std::string(row->pages[i]), i + 1 == number);
}
