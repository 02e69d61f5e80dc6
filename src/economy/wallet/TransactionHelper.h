#pragma once

#include "app/kit/SingletonComponent.h"
#include "engine/core/Task.h"

#include <functional>
#include <string>
#include <vector>

class BaseUIView;
class Json;

/// The only way to send requests to the player's wallet. The player confirms them there while the game
/// continues, and toasts report the outcome, so callers don't have to wait:
///
///     const std::string id = TransactionHelper::WriteContract(
///         token, "function transfer(address _to, uint256 _value) returns (bool)",
///         {{"_to", receiver}, {"_value", "5"}}, "0x0",
///         GameServerAPI::Store()->GetLoginData()->identityAddress);
///
/// A few seconds after the player has confirmed, the balances are reloaded, and `onTransacted` tells screens
/// to refresh. `subjectId` says what a transaction is about, so that nobody starts another one for it
/// meanwhile: a Vexo's ID, the signature of a withdrawal, or the SKU of an article.
class TransactionHelper : public SingletonComponent<TransactionHelper> {
public:
    static inline Event<> onTransacted;
    /// The player has confirmed a request, and its transaction is on the way.
    static inline Event<> onSent;

    // These return the request's ID. If the game is quitting, or `from` isn't the wallet of the player who is
    // signed in, they return an empty string and send nothing. While a request is open, the same one isn't
    // sent again. Amounts are hex strings with "0x". If something can't be encoded for the blockchain, these
    // functions throw std::invalid_argument.

    /// Sends the blockchain's own coin.
    static std::string SendTransaction(const std::string& to, const std::string& value,
                                       const std::string& from);
    /// See ABI for the format of the function and its parameters.
    static std::string WriteContract(const std::string& contractAddress, const std::string& humanReadableABI,
                                     const Json& functionParameters, const std::string& value,
                                     const std::string& from, const std::string& subjectId = "");

    /// Returns the wallet's response as JSON. If the player has signed, "type" is "success" and "data" is the
    /// signature. Otherwise the player has already been told why. The result is empty if nothing was sent, or
    /// if another player has signed in meanwhile. After a signature, the subject counts as pending until
    /// FinishPending is called.
    static Task<std::string> OnSignTypeData(std::string typedData, std::string expectedAddress,
                                            std::string subjectId = "");
    /// Call this when the signature has been used, or can no longer be used.
    static void FinishPending(const std::string& subjectId);

    /// Whether a request waits for the player's answer and hasn't timed out.
    static bool IsAwaitingAnswer();
    /// Whether the player has confirmed a transaction about this subject that isn't visible in the game yet.
    static bool HasPendingTransaction(const std::string& subjectId);

protected:
    void InitManager() override;

private:
    struct Request {
        std::string id = {};
        std::string fingerprint = {}; ///< identifies a transaction; empty for signatures
        std::string subjectId = {};
        bool hasTimedOut = false;
    };

    static bool CanAsk(const std::string& wallet);
    std::string Send(Request request, const std::string& to, const std::function<std::string()>& ask);
    /// Returns an empty string if another player has signed in meanwhile.
    Task<std::string> WaitForZemboIdResponse(Request request);
    Task<> TrackTransactionResult(Request request);
    void TrackOutcome(const std::string& id, const Json& answer) const;

    /// Stops waiting for the player's answer. A late response is still processed.
    void OnTimeout(const std::string& id);
    /// Drops all requests, since another player has signed in.
    void Forget();
    void RefreshAfterTransaction();
    void UpdateSign();

    std::string contractAddress; ///< for the latest request, like `responseId`
    std::string responseId;
    std::vector<Request> openRequests; ///< those without a response
    std::vector<std::string> pendingSubjects;
    Ref<BaseUIView> sign;   ///< a small notice while IsAwaitingAnswer() is true
    int pendingRefresh = 0; ///< ID of the delayed call
};
