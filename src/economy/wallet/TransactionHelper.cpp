/*
 * Sends requests to the player's wallet through Keldrift and follows each one until its response.
 * A transaction goes through Send, which drops duplicates, to TrackTransactionResult, while
 * signatures go through OnSignTypeData. Both wait in WaitForZemboIdResponse, which keeps the list
 * of open requests, the timeout and the sign on the screen up to date. Confirmed subjects count as
 * pending until a refresh, FinishPending or a change of player removes them. If the player
 * changes, Forget empties the lists, and responses that still arrive are ignored.
 */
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

/// Seconds for the player to find the wallet and answer the request.
constexpr double answerTimeout = 60;
/// Seconds until the blockchain should have processed a transaction.
constexpr double confirmationTime = 5;

/// The wallets' error code if the player has refused the request.
constexpr int refusedByPlayer = 4001;

bool IsSuccess(const Json& answer) {
    return answer["type"].Text() == "success";
}

// The order of the checks decides the text: code 4900 always means that the hub is away, and 4001
// hides the wallet's message. Any other code shows the message if there is one.
std::string Explain(const Json& error) {
    // The wallet has neither confirmed nor refused the request, so a transaction may have been sent.
    if (error.IsNone()) return LocText::Wallet::Silent();
    const std::int64_t code = error["code"].Integer();
    // The message comes from another application, and its tags would otherwise format the toast.
    const std::string reason = RichText::StripTags(error["message"].Text());
    if (code == Keldrift::hubIsAway) return LocText::Wallet::Away();
    if (code == refusedByPlayer || reason.empty()) return LocText::Wallet::Refused();
    return LocText::Wallet::RefusedBecause({reason});
}

} // namespace

void TransactionHelper::InitManager() {
    SignalHub::Bind<PlayerChangedSignal>(this, &TransactionHelper::Forget);
}

// Requests that have timed out stay in the list for a late response, but don't count here.
bool TransactionHelper::IsAwaitingAnswer() {
    const auto isAwaited = [](const Request& open) { return !open.hasTimedOut; };
    return InstanceExists() && std::ranges::any_of(Instance()->openRequests, isAwaited);
}

bool TransactionHelper::HasPendingTransaction(const std::string& subjectId) {
    return InstanceExists() && std::ranges::count(Instance()->pendingSubjects, subjectId) > 0;
}

// Requests are only made for the wallet of the player who is signed in. Otherwise the callers
// return an empty ID without asking the wallet.
bool TransactionHelper::CanAsk(const std::string& wallet) {
    return !Main::IsApplicationQuitting() && !wallet.empty() &&
           Letters::EqualIgnoringCase(wallet, GameServerAPI::Store()->GetLoginData()->identityAddress);
}

std::string TransactionHelper::SendTransaction(const std::string& to, const std::string& value,
                                               const std::string& from) {
    if (!CanAsk(from)) return "";
    const auto ask = [&] { return Keldrift::SendNativeToken(to, value, from); };
    return Instance()->Send({.fingerprint = to + value}, to, ask);
}

std::string TransactionHelper::WriteContract(const std::string& contractAddress,
                                             const std::string& humanReadableABI,
                                             const Json& functionParameters, const std::string& value,
                                             const std::string& from, const std::string& subjectId) {
    if (!CanAsk(from)) return "";
    const auto ask = [&] {
        return Keldrift::WriteContract(contractAddress, humanReadableABI, functionParameters, value, from);
    };
    // The sender isn't part of the content. CanAsk has just matched it with the current player,
    // and Forget clears the list when the player changes, so the open requests share one wallet.
    const std::string content = contractAddress + humanReadableABI + functionParameters.ToText() + value;
    return Instance()->Send({.fingerprint = content, .subjectId = subjectId}, contractAddress, ask);
}

std::string TransactionHelper::Send(Request request, const std::string& to,
                                    const std::function<std::string()>& ask) {
    // Tapping twice returns the ID of the first request instead of asking the wallet again. After
    // a timeout, the same request may be sent once more.
    const auto same = std::ranges::find_if(openRequests, [&](const Request& open) {
        return open.fingerprint == request.fingerprint && !open.hasTimedOut;
    });
    if (same != openRequests.end()) return same->id;
    contractAddress = to;
    // If this throws, the request isn't in the list yet, so neither a sign nor a timeout is left
    // behind.
    responseId = ask(); // the wallet's response will have this ID
    request.id = responseId;
    TrackTransactionResult(std::move(request));
    return responseId;
}

// Returns the whole response, or an empty string if the wallet can't be asked or the player has
// changed. No refresh is scheduled after a signature, so the caller has to call FinishPending when
// it is done with the subject.
Task<std::string> TransactionHelper::OnSignTypeData(std::string typedData, std::string expectedAddress,
                                                    std::string subjectId) {
    if (!CanAsk(expectedAddress)) co_return "";
    const Ref<TransactionHelper> helper = Instance();
    helper->contractAddress.clear(); // signatures aren't for a contract
    helper->responseId = Keldrift::SignTypedData(typedData, expectedAddress);
    const Request request{.id = helper->responseId, .subjectId = subjectId};
    const Task<std::string> answering = helper->WaitForZemboIdResponse(request);
    co_return co_await answering;
}

void TransactionHelper::FinishPending(const std::string& subjectId) {
    // Comes before onTransacted, so that listeners which ask HasPendingTransaction already get the
    // new state.
    if (InstanceExists()) std::erase(Instance()->pendingSubjects, subjectId);
    onTransacted();
}

Task<std::string> TransactionHelper::WaitForZemboIdResponse(Request request) {
    const std::string id = request.id;
    openRequests.push_back(request);
    UpdateSign();
    // The timeout doesn't end the wait. It only marks the request, and the code below still
    // handles a response that comes after two minutes, for example.
    const int timeout = Later::Call(UnscaledSeconds(answerTimeout), {this, [this, id] { OnTimeout(id); }});
    const Task<std::string> answering = Keldrift::WaitForZemboIdResponse(id);
    const std::string data = co_await answering;
    Later::Cancel(timeout);
    const auto removed = std::erase_if(openRequests, [&](const Request& open) { return open.id == id; });
    if (removed == 0) co_return ""; // the player has changed meanwhile
    UpdateSign();
    const Json answer = Json::Parse(data);
    if (IsSuccess(answer)) {
        // Comes before onSent, so that listeners already find the subject pending.
        if (!request.subjectId.empty()) pendingSubjects.push_back(request.subjectId);
        onSent();
    } else {
        ToastHelper::Show(Explain(answer["error"]));
    }
    co_return data;
}

Task<> TransactionHelper::TrackTransactionResult(Request request) {
    const Task<std::string> answering = WaitForZemboIdResponse(request);
    const std::string data = co_await answering;
    // Empty if the player has changed, so the new player gets neither the event nor the toast.
    if (data.empty()) co_return;
    Log::Info("Wallet response: {}", data);
    const Json answer = Json::Parse(data);
    if (answer.IsObject()) TrackOutcome(request.id, answer);
    if (!IsSuccess(answer)) co_return;
    ToastHelper::Show(LocText::Wallet::OnItsWay());
    // Several transactions in a row share one refresh, which waits for the last of them. With
    // confirmations at 0 and 3 seconds, it runs at 8 seconds.
    Later::Cancel(pendingRefresh);
    pendingRefresh =
        Later::Call(UnscaledSeconds(confirmationTime), {this, &TransactionHelper::RefreshAfterTransaction});
}

void TransactionHelper::TrackOutcome(const std::string& id, const Json& answer) const {
    if (IsSuccess(answer))
        return AnalyticManager::AddTrackEvent(
            AnalyticsEvents::MpcTx(id, contractAddress, answer["data"].Text()));
    // Code and message can only be read from an object, so an error of another type is logged
    // instead of tracked.
    const Json& error = answer["error"];
    if (!error.IsNone() && !error.IsObject())
        return Log::Error("The wallet's error isn't a JSON object: {}", error.ToText());
    AnalyticManager::AddTrackEvent(AnalyticsEvents::MpcFailTx(
        id, contractAddress, static_cast<int>(error["code"].Integer()), error["message"].Text()));
}

void TransactionHelper::OnTimeout(const std::string& id) {
    const auto late = std::ranges::find(openRequests, id, &Request::id);
    // Forget doesn't cancel the timeouts, so the request may be gone by now.
    if (late == openRequests.end()) return;
    late->hasTimedOut = true;
    UpdateSign();
    ToastHelper::Show(LocText::Wallet::Silent());
}

// The coroutines of the open requests keep waiting. When a response arrives,
// WaitForZemboIdResponse finds nothing to remove and returns an empty string.
void TransactionHelper::Forget() {
    openRequests.clear();
    pendingSubjects.clear();
    UpdateSign();
    Later::Cancel(pendingRefresh);
}

void TransactionHelper::RefreshAfterTransaction() {
    GameServerAPI::Dispatch(StoreActions::GetCurrencies());
    // Remembered before the list is cleared. Without a subject, as after an approval, the Vexos
    // needn't be loaded again.
    const bool hasPendingSubjects = !pendingSubjects.empty();
    pendingSubjects.clear();
    if (hasPendingSubjects) MyVexosLoader::Instance()->Fetch();
    onTransacted();
}

// Has to be called after each change to the open requests. One sign serves them all: it appears
// with the first and goes once none is awaited.
void TransactionHelper::UpdateSign() {
    if (IsAwaitingAnswer() && !sign) {
        sign = UIManager::Instance()->Show(ViewNames::WalletSign,
                                           {.layerType = LayerType::Toast, .faderAlpha = 0});
    } else if (!IsAwaitingAnswer() && sign) {
        sign->HideAndDestroy();
    }
}
