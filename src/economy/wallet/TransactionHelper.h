#pragma once

#include "app/kit/SingletonComponent.h"
#include "engine/core/Task.h"

#include <functional>
#include <string>
#include <vector>

class BaseUIView;
class Json;

/// The only way to the player's wallet. He is asked there while the game goes on, and toasts tell him what
/// becomes of it, so callers wait for nothing:
///
///     const std::string id = TransactionHelper::WriteContract(
///         token, "function transfer(address _to, uint256 _value) returns (bool)",
///         {{"_to", receiver}, {"_value", "5"}}, "0x0",
///         GameServerAPI::Store()->GetLoginData()->identityAddress);
///
/// Some seconds after his yes, when the chain should know of it, the balances are read anew and onTransacted
/// calls whoever shows what may be different now. What is about a Vexo names it, so that nobody offers it
/// once more meanwhile; a withdrawal is named by its signature in the same way, an article by its sku.
class TransactionHelper : public SingletonComponent<TransactionHelper> {
public:
    static inline Event<> onTransacted;
    /// The player has said yes, and what he has said it to is on its way.
    static inline Event<> onSent;

    // The request's id. It is empty, and nobody is asked, while the client ends and when `from` isn't the
    // wallet of the player of this moment. The same once more is no new request while the first is open.
    // Amounts are hexadecimal texts after "0x". What can't be written for the chain throws
    // std::invalid_argument.

    /// The chain's own coin.
    static std::string SendTransaction(const std::string& to, const std::string& value,
                                       const std::string& from);
    /// See ABI for the function and its parameters.
    static std::string WriteContract(const std::string& contractAddress, const std::string& humanReadableABI,
                                     const Json& functionParameters, const std::string& value,
                                     const std::string& from, const std::string& subjectId = "");

    /// The wallet's answer as JSON: after a yes, "type" is "success" and "data" the signature. Of anything
    /// else the player knows already. Empty when another player has signed in meanwhile. What was signed
    /// about a Vexo is on its way until FinishPending.
    static Task<std::string> OnSignTypeData(std::string typedData, std::string expectedAddress,
                                            std::string subjectId = "");
    /// The signature is where it was wanted, or will never be.
    static void FinishPending(const std::string& subjectId);

    /// The player hasn't answered there yet, and may still be expected to.
    static bool IsAwaitingAnswer();
    /// The player has said yes to something about this Vexo, which isn't seen yet.
    static bool HasPendingTransaction(const std::string& subjectId);

protected:
    void InitManager() override;

private:
    struct Request {
        std::string id = {};
        std::string content = {}; ///< What is to be sent; nothing for a signature.
        std::string subjectId = {};
        bool hasTimedOut = false;
    };

    static bool CanAsk(const std::string& wallet);
    std::string Send(Request request, const std::string& to, const std::function<std::string()>& ask);
    /// Empty for a request that was forgotten meanwhile.
    Task<std::string> WaitForZemboIdResponse(Request request);
    Task<> TrackTransactionResult(Request request);
    void TrackOutcome(const std::string& id, const Json& answer) const;

    /// The wallet may still answer, but the player waits no longer.
    void OnTimeout(const std::string& id);
    /// Another player has signed in.
    void Forget();
    void RefreshAfterTransaction();
    void UpdateSign();

    std::string contractAddress; ///< Of the latest request, like its id.
    std::string responseId;
    std::vector<Request> openRequests; ///< The open ones.
    std::vector<std::string> pendingSubjects;
    Ref<BaseUIView> sign;   ///< Small, while one of them isn't late.
    int pendingRefresh = 0; ///< Its number for Later.
};
