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
#include "economy/wallet/TransactionHelper.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/data/NumberText.h"
#include "engine/platform/Browser.h"
#include "home/pocket/PocketWallet.h"
#include "localization/texts/WalletTexts.h"
#include "store/GameServerAPI.h"
#include "store/config/RemoteConfigState.h"
#include "ui/cards/CardFace.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/texts/LinkOpener.h"

#include <fmt/format.h>

#include <cmath>

REFLECT(ScriptPocket, Component) {
    METHODS(SwitchCollapse, ShowWikiPage);
    METHOD(OrvoGetIdentity).Open();
    METHOD(OrvoGetCardName).Named("cardId").Open();
}

namespace {

constexpr const char* loadingTag = "script-pocket";

/// Returns the part of the id after the prefix, or nothing if the id doesn't start with the prefix.
std::optional<std::string> CutPrefix(const std::string& id, std::string_view prefix) {
    if (!id.starts_with(prefix)) return std::nullopt;
    return id.substr(prefix.size());
}

/// Shortens whole balances, such as "12M", and shows others with three decimals.
std::string FormatBalanceValue(float value) {
    const float whole = std::trunc(value);
    return std::abs(value - whole) < 0.001f ? CommonExtensions::FormatShortNumber(whole)
                                            : NumberText::Group(double(value), 3);
}

} // namespace

void ScriptPocket::InitManager() {
    page.onButton.Add(this, &ScriptPocket::OnButtonClicked);
    page.onTab.Add(this, &ScriptPocket::OnTabGroupClicked);
    TransactionHelper::onTransacted.Add(this, [this] {
        if (page.IsOpen()) RefreshBalances();
        if (page.IsVisible("listing-vexo")) Search(market.GetWantedCards()); // an offer may have been sold
    });
    SignalHub::Bind<PlayerChangedSignal>(this, &ScriptPocket::CleanAll);
}

// The page

void ScriptPocket::SetCollapsed(bool collapsed) {
    if (collapsed) {
        CleanAll(); // also sets isCollapsed
        // The home has a button that opens the page again. Elsewhere, the program can show one.
        if (!Main::IsInHome()) SetUpPopup("showCollapse", Json::Object());
    } else {
        isCollapsed = false;
        needsSecondRun = true;
        page.Clear();
        SetUpPopup("showExpand", Json::Object());
    }
}

void ScriptPocket::CleanAll() {
    OnContainerClosed();
    HideContainer();
}

void ScriptPocket::OnContainerClosed() {
    page.Clear();
    market.StopSearch();
    isCollapsed = true;
    needsSecondRun = false;
    ++closeCount;
}

void ScriptPocket::HideContainer() {
    if (UIManager::InstanceExists())
        UIManager::Instance()->Hide(ViewNames::ScriptPocketBlockingView, LayerType::Sytem);
}

void ScriptPocket::ShowContainer() {
    if (!Main::IsInHome()) return page.SetContainer(UIManager::Instance()->GetObject());
    if (const BaseUIView* view =
            UIManager::Instance()->Show(ViewNames::ScriptPocketBlockingView, {.layerType = LayerType::Sytem}))
        page.SetContainer(view->GetObject());
}

void ScriptPocket::SetUpPopup(const std::string& handle, const Json& data, AnswerCallback answered) {
    formValue = Json::Object();
    onAnswered = std::move(answered);
    RunPopup(handle, data);
}

Task<> ScriptPocket::RunPopup(std::string handle, Json data) {
    if (layoutData.empty() && Main::IsInHome()) {
        const Task<bool> loading = LoadLayout();
        const bool isLoaded = co_await loading;
        if (!isLoaded) co_return;
    }
    if (layoutData.empty()) co_return;
    if (!page.IsOpen()) ShowContainer();
    const bool hasRun = ExecuteCode(layoutData, data, handle);
    if (hasRun && page.IsOpen()) co_return RunAgainIfJustOpened();
    CleanAll();                       // the program has failed or shows nothing
    if (!Main::IsInHome()) co_return; // outside the home, it's no error if the program shows nothing
    layoutData.clear();               // load it again next time, as the server may have fixed it
    ShowFailure();
}

void ScriptPocket::ShowFailure() const {
    static constexpr LocText::Text failed{"locid.pocket.failed", "This page can't be shown now."};
    ToastHelper::Show(failed());
}

/// Programs expect a second run when the page opens.
void ScriptPocket::RunAgainIfJustOpened() {
    if (!needsSecondRun) return;
    needsSecondRun = false;
    SetUpPopup("showExpand", Json::Object());
    constexpr bool hasJustOpened = true;
    RefreshBalances(hasJustOpened);
}

Task<bool> ScriptPocket::LoadLayout() {
    if (isLoading) co_return false;
    isLoading = true;
    const int closeCountBefore = closeCount;
    UIManager::Instance()->ShowLoading(loadingTag);
    const std::string url = GameServerAPI::Store()->GetRemoteConfigState()->CustomLayoutsUrl();
    // On an unsafe connection, others could replace the program.
    if (TrustedAddresses::IsSafe(url)) {
        const auto loading = RemoteFileLoader::LoadBytes(url, RemoteFileLoader::Copy::None);
        const auto file = co_await loading;
        if (file.content) layoutData = *file.content;
    }
    isLoading = false;
    UIManager::Instance()->HideLoading(loadingTag);
    if (closeCountBefore != closeCount) co_return false; // the player has closed the page
    if (layoutData.empty()) {
        CleanAll();
        ShowFailure();
    }
    co_return !layoutData.empty();
}

bool ScriptPocket::ExecuteCode(const std::string& source, const Json& initData, const std::string& handle) {
    if (!combos) combos.emplace();
    if (!interpreter) {
        interpreter.emplace();
        for (Object* object : std::initializer_list<Object*>{this, &page, &*combos, &market})
            interpreter->Offer(object, "orvo");
    }
    // The function's name is passed as a variable. So the source is the same for all functions, and the
    // program is compiled only once.
    if (!interpreter->Load(handle.empty() ? source : source + "\n_ENV[initHandle]()")) return false;
    interpreter->Set("initData", initData);
    interpreter->Set("initHandle", handle);
    page.ResetCounts();
    return interpreter->Run() == ScriptHost::State::Done;
}

Json ScriptPocket::OrvoGetIdentity() const {
    const std::string wallet = PocketWallet::GetIdentity();
    return wallet.empty() ? Json(nullptr) : Json(wallet);
}

Json ScriptPocket::OrvoGetCardName(const std::string& cardId) const {
    auto* cards = Locator<AbilityCardInfoDictionary>::Instance();
    const AbilityCardInfo* card = cards ? cards->GetCardInfo(cardId) : nullptr;
    return card ? Json(LocText::Get(CardFace(*card).GetName())) : Json(nullptr);
}

// Actions of the page's buttons

void ScriptPocket::OnButtonClicked(const std::string& id) {
    Log::Warning("OnButtonClicked:{}", id);
    lastAction = id;
    if (const auto target = CutPrefix(id, "redirect-")) return FollowLink(*target);
    if (id.starts_with("play-relay-")) return PlayReplay(id);
    if (id.starts_with("btn-card-find-similar-")) return FindSimilar(id);
    if (const auto index = CutPrefix(id, "buy-vexo-")) return Buy(*index);
    if (const auto token = CutPrefix(id, "btn-ok-withdraw-token-")) return Withdraw(*token);
    if (const auto token = CutPrefix(id, "btn-balance-"); token && PocketWallet::IsSupported(*token))
        return OpenWithdrawal(*token);
    if (id == "btn-copy-address") return CopyIdentity();
    if (id == "btn-cancel-withdraw-token") {
        page.OrvoSetVisible("withdraw-token", false);
        page.OrvoSetVisible("id-body-bot-scroll-vt", true);
    }
    if (id == "id-close-listing-vexo") {
        StopSearch();
        SetOffersVisible(false);
    }
    if (id == "id-expand") SetCollapsed(false);
    if (id == "id-collapse") SetCollapsed(true);
    if (id == "btn-close") AnswerPage(false);
    if (id == "btn-ok") AnswerPage(true);
}

void ScriptPocket::AnswerPage(bool isOk) {
    // Copied, because the callback may open the next page, which replaces both.
    const AnswerCallback answered = onAnswered;
    const Json form = isOk ? formValue : Json(nullptr);
    CleanAll();
    answered(isOk, form);
}

void ScriptPocket::FollowLink(const std::string& target) {
    if (target.starts_with("http")) {
        Browser::Open(target);
    } else {
        LinkOpener::GotoPath(target);
        SetCollapsed(true);
    }
}

void ScriptPocket::PlayReplay(const std::string& id) {
    // An id looks like "play-relay-row-3-no-2-https://…/battle". Only the part before the link is split,
    // since links may contain hyphens, too.
    const std::size_t start = id.find("http");
    if (start == id.npos) return;
    const std::string link = id.substr(start);
    const auto parts = Letters::Split(std::string_view(id).substr(0, start - 1), '-');
    const auto read = [&](std::size_t part) {
        return part < parts.size() ? NumberText::Parse<int>(parts[part]).value_or(0) : -1;
    };
    const int row = read(3);
    const int replayNumber = read(5);
    const std::string battleId = link.substr(link.rfind('/') + 1);
    AnalyticManager::AddTrackEvent(
        AnalyticsEvents::DuviClickReplay(row, combos->GetComboString(row), replayNumber, battleId));
    const auto onLoaded = [this](const std::string& problem) {
        UIManager::Instance()->HideLoading(loadingTag);
        Log::Info("Request relay: {}", problem.empty());
        if (!problem.empty()) return ToastHelper::Show(problem);
        SetCollapsed(true);
    };
    UIManager::Instance()->ShowLoading(loadingTag);
    BattleReplayController::RequestReplay(link, {this, onLoaded});
}

void ScriptPocket::FindSimilar(const std::string& id) {
    const auto parts = Letters::Split(id, '-'); // the last two are the fighter's number and the row
    const auto fighter = NumberText::Parse<int>(parts[parts.size() - 2]);
    const auto row = NumberText::Parse<int>(parts.back());
    const Json* combo = fighter && row ? combos->Find(*row) : nullptr;
    if (!combo) return;
    lastComboRow = *row;
    lastFighter = *fighter;
    Search(DuviCombos::GetCards(*combo, *fighter));
    AnalyticManager::AddTrackEvent(
        AnalyticsEvents::DuviClickFind(lastComboRow, lastFighter, market.GetLastCombo()));
}

Task<> ScriptPocket::Search(std::vector<std::string> cards) {
    page.OrvoSetVisible("id-loading", true);
    const Task<PocketMarket::Outcome> searching = market.FindSimilar(cards);
    const PocketMarket::Outcome outcome = co_await searching;
    if (outcome == PocketMarket::Outcome::Stopped) co_return;
    page.OrvoSetVisible("id-loading", false);
    if (outcome == PocketMarket::Outcome::Failed)
        co_return ToastHelper::Show(LocText::Get("locid.trouble.noanswer"));
    SetOffersVisible(true);
    SetUpPopup("showListingVexo", Json::Object());
    static constexpr LocText::Text none{"locid.pocket.noneforsale", "Nobody sells such a Vexo now."};
    if (market.OrvoGetListingVexoCount() == 0) ToastHelper::Show(none());
}

/// Called when the player closes the offers or opens something else, which late results would cover.
void ScriptPocket::StopSearch() {
    market.StopSearch();
    page.OrvoSetVisible("id-loading", false);
}

void ScriptPocket::SetOffersVisible(bool isVisible) {
    page.OrvoSetVisible("listing-vexo", isVisible);
    page.OrvoSetVisible("id-close-listing-vexo", isVisible);
    page.OrvoSetVisible("id-body-bot-scroll-vt", !isVisible);
}

void ScriptPocket::Buy(const std::string& id) {
    if (const auto index = NumberText::Parse<int>(id))
        market.BuyListing(*index, {this, &ScriptPocket::OnBought});
}

void ScriptPocket::OnBought(const std::string& state, const VexoBrief& vexo) const {
    AnalyticManager::AddTrackEvent(
        AnalyticsEvents::DuviClickBuy(state, vexo.vexoId, lastComboRow, market.GetLastCombo(),
                                      vexo.order->currentPrice, vexo.order->currentPriceUsd));
}

void ScriptPocket::OpenWithdrawal(const std::string& token) {
    StopSearch();
    SetUpPopup("showWithdrawToken", {{"withdrawTokenName", token}});
}

void ScriptPocket::Withdraw(const std::string& token) {
    const std::string amount = page.OrvoGetText("input-amount-withdraw-token");
    const std::string receiver = page.OrvoGetText("input-address-withdraw-token");
    Log::Info("Withdraw: {} {} to {}", amount, token, receiver);
    const auto onAsked = [=](const std::string& state) {
        const float sum = NumberText::Parse<float>(amount).value_or(0);
        AnalyticManager::AddTrackEvent(AnalyticsEvents::DuviWithdrawToken(state, token, sum, receiver));
    };
    PocketWallet::Withdraw(token, amount, receiver, onAsked);
}

Task<> ScriptPocket::RefreshBalances(bool hasJustOpened) {
    const int closeCountBefore = closeCount;
    const std::string wallet = PocketWallet::GetIdentity();
    const auto reading = PocketWallet::ReadBalances();
    const AnalyticsEvents::WalletBalances balances = co_await reading;
    if (hasJustOpened)
        AnalyticManager::AddTrackEvent(
            AnalyticsEvents::DuviOpen(combos->GetSortingRule(), !wallet.empty(), wallet, balances));
    if (closeCountBefore != closeCount) co_return;
    const auto show = [&](const char* token, float balance, const std::string& text) {
        const bool isKnown = balance >= 0;
        page.OrvoSetText(fmt::format("text-balance-{}", token), isKnown ? text : "?");
    };
    using CommonExtensions::FormatShortNumber;
    show("vnt", balances.vnt, FormatShortNumber(balances.vnt));
    show("zlt", balances.zlt, std::to_string(static_cast<std::int64_t>(balances.zlt)));
    show("vkx", balances.vkx, FormatShortNumber(balances.vkx));
    show("usdc", balances.usdc, FormatShortNumber(balances.usdc));
    show("weth", balances.weth, FormatBalanceValue(balances.weth));
}

void ScriptPocket::CopyIdentity() const {
    const std::string wallet = PocketWallet::GetIdentity();
    if (wallet.empty()) return ToastHelper::Show(LocText::Wallet::LoginRequired());
    CommonUtil::CopyToClipboard(wallet);
    ToastHelper::Show(LocText::Get("locid.friends.copied"));
}

/// Shows the part of the page that belongs to the tab. Only the rows of tabs in `rows` are handled here, not
/// by the program.
void ScriptPocket::OnTabGroupClicked(const std::string& group, const std::string& tab) {
    Log::Info("OnTabGroupClicked: [{}] / [{}]", group, tab);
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
