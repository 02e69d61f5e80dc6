#include "economy/wallet/TransactionHelper.h"

#include "app/Main.h"
#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/text/RichText.h"
#include "config/ViewNames.h"
#include "economy/wallet/Keldrift.h"
#include "engine/core/Later.h"
#include "engine/core/Reflect.h"
#include "engine/data/Json.h"
#include "engine/data/Letters.h"
#include "localization/texts/WalletTexts.h"
#include "models/LoginData.h"
#include "roster/MyVexosLoader.h"
#include "store/GameServerAPI.h"
#include "store/actions/ShopActions.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"

#include <algorithm>
#include <utility>

REFLECT(TransactionHelper, Component) {}

namespace {

/// In which the player finds his wallet and reads what it asks.
constexpr double patience = 60;
/// In which the chain takes up what was sent.
constexpr double chainTime = 5;

/// The error code of wallets when the player himself has said no.
constexpr int refusedByPlayer = 4001;

bool IsYes(const Json& answer) {
    return answer["type"].Text() == "success";
}

std::string Explain(const Json& error) {
    // Neither yes nor no: something may have been sent.
    if (error.IsNone()) return LocText::Wallet::Silent();
    const std::int64_t code = error["code"].Integer();
    const std::string reason = RichText::StripTags(error["message"].Text());
    if (code == Keldrift::hubIsAway) return LocText::Wallet::Away();
    if (code == refusedByPlayer || reason.empty()) return LocText::Wallet::Refused();
    return LocText::Wallet::RefusedBecause({reason});
}

} // namespace

void TransactionHelper::InitManager() {
    SignalHub::Bind<PlayerChangedSignal>(this, &TransactionHelper::Forget);
}

bool TransactionHelper::IsAsking() {
    return InstanceExists() && !std::ranges::all_of(Instance()->questions, &Question::hasTimedOut);
}

bool TransactionHelper::HasPendingTransaction(const std::string& vexoId) {
    return InstanceExists() && std::ranges::count(Instance()->vexosOnTheirWay, vexoId) > 0;
}

bool TransactionHelper::MayAsk(const std::string& wallet) {
    return !Main::IsApplicationQuitting() && !wallet.empty() &&
           Letters::EqualIgnoringCase(wallet, GameServerAPI::Store()->GetLoginData()->identityAddress);
}

std::string TransactionHelper::SendTransaction(const std::string& to, const std::string& value,
                                               const std::string& from) {
    if (!MayAsk(from)) return "";
    return Instance()->Send(to, to + value, "", [&] { return Keldrift::SendNativeToken(to, value, from); });
}

std::string TransactionHelper::WriteContract(const std::string& contractAddress,
                                             const std::string& humanReadableABI,
                                             const Json& functionParameters, const std::string& value,
                                             const std::string& from, const std::string& vexoId) {
    if (!MayAsk(from)) return "";
    return Instance()->Send(contractAddress,
                            contractAddress + humanReadableABI + functionParameters.ToText() + value, vexoId,
                            [&] {
                                return Keldrift::WriteContract(contractAddress, humanReadableABI,
                                                               functionParameters, value, from);
                            });
}

std::string TransactionHelper::Send(const std::string& to, const std::string& wish, const std::string& vexoId,
                                    const std::function<std::string()>& ask) {
    const auto same = std::ranges::find_if(
        questions, [&](const Question& open) { return open.wish == wish && !open.hasTimedOut; });
    if (same != questions.end()) return same->id;
    contractAddress = to;
    responseId = ask();
    TrackTransactionResult({responseId, wish, vexoId});
    return responseId;
}

Task<std::string> TransactionHelper::OnSignTypeData(std::string typedData, std::string expectedAddress,
                                                    std::string vexoId) {
    if (!MayAsk(expectedAddress)) co_return "";
    const Ref<TransactionHelper> helper = Instance();
    helper->contractAddress.clear();
    helper->responseId = Keldrift::SignTypedData(typedData, expectedAddress);
    const Question question{helper->responseId, "", vexoId};
    const Task<std::string> answering = helper->WaitForZemboIdResponse(question);
    co_return co_await answering;
}

void TransactionHelper::TellArrived(const std::string& vexoId) {
    if (InstanceExists()) std::erase(Instance()->vexosOnTheirWay, vexoId);
    onTransacted();
}

Task<std::string> TransactionHelper::WaitForZemboIdResponse(Question question) {
    const std::string id = question.id;
    questions.push_back(question);
    ShowSign();
    const int reminder = Later::Call(UnscaledSeconds(patience), {this, [this, id] { OnLate(id); }});
    const Task<std::string> answering = Keldrift::WaitForZemboIdResponse(id);
    const std::string data = co_await answering;
    Later::Cancel(reminder);
    if (std::erase_if(questions, [&](const Question& one) { return one.id == id; }) == 0) co_return "";
    ShowSign();
    const Json answer = Json::Parse(data);
    if (IsYes(answer)) {
        if (!question.vexoId.empty()) vexosOnTheirWay.push_back(question.vexoId);
        onSent();
    } else {
        ToastHelper::Show(Explain(answer["error"]));
    }
    co_return data;
}

Task<> TransactionHelper::TrackTransactionResult(Question question) {
    const Task<std::string> answering = WaitForZemboIdResponse(question);
    const std::string data = co_await answering;
    if (data.empty()) co_return;
    Log::Info("{}", data);
    const Json answer = Json::Parse(data);
    if (answer.IsObject()) Report(question.id, answer);
    if (!IsYes(answer)) co_return;
    ToastHelper::Show(LocText::Wallet::OnItsWay());
    Later::Cancel(nextLook);
    nextLook = Later::Call(UnscaledSeconds(chainTime), {this, &TransactionHelper::LookAgain});
}

void TransactionHelper::Report(const std::string& id, const Json& answer) const {
    if (IsYes(answer))
        return AnalyticManager::AddTrackEvent(
            AnalyticsEvents::MpcTx(id, contractAddress, answer["data"].Text()));
    const Json& error = answer["error"];
    if (!error.IsNone() && !error.IsObject())
        return Log::Error("The wallet's error is none: {}", error.ToText());
    AnalyticManager::AddTrackEvent(AnalyticsEvents::MpcFailTx(
        id, contractAddress, static_cast<int>(error["code"].Integer()), error["message"].Text()));
}

void TransactionHelper::OnLate(const std::string& id) {
    const auto late = std::ranges::find(questions, id, &Question::id);
    if (late == questions.end()) return;
    late->hasTimedOut = true;
    ShowSign();
    ToastHelper::Show(LocText::Wallet::Silent());
}

void TransactionHelper::Forget() {
    questions.clear();
    vexosOnTheirWay.clear();
    ShowSign();
    Later::Cancel(nextLook);
}

void TransactionHelper::LookAgain() {
    GameServerAPI::Dispatch(StoreActions::GetCurrencies());
    if (!std::exchange(vexosOnTheirWay, {}).empty()) MyVexosLoader::Instance()->Fetch();
    onTransacted();
}

void TransactionHelper::ShowSign() {
    if (IsAsking() && !sign) {
        sign = UIManager::Instance()->Show(ViewNames::WalletSign,
                                           {.layerType = LayerType::Toast, .faderAlpha = 0});
    } else if (!IsAsking() && sign) {
        sign->HideAndDestroy();
    }
}
