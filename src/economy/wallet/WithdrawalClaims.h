#pragma once

#include "engine/core/Component.h"
#include "engine/core/Task.h"
#include "engine/data/WideInt.h"
#include "models/economy/CurrencyAmount.h"

#include <map>
#include <optional>
#include <string>
#include <utility>

struct WithdrawData;

/// The last step of a withdrawal: the game has signed it, and the chain pays it to whoever claims it there.
/// What is signed adds up for each wallet and token, so only the chain knows how much of it is left. The
/// screen with the withdrawals has this beside its own class, and their rows find it there.
class WithdrawalClaims : public Component {
public:
    /// Asks the chain once more about all that is known here. Until it has answered, the amounts stay.
    void RefetchTotals();

    /// Asks the chain the first time. None until it has answered, and when it doesn't.
    std::optional<CurrencyAmount> GetOrFetchUnclaimed(const WithdrawData& withdrawal);
    /// Whether it is signed, valid by now and not all paid yet, and the player has a wallet for it.
    bool CanClaim(const WithdrawData& withdrawal);
    /// From the tap until the wallet has answered; after a yes, until the chain says what is left.
    bool IsBusy(const WithdrawData& withdrawal) const;
    /// Goes straight to the player's wallet, which asks him, or tells him what is missing. Nothing happens
    /// when there is nothing to claim.
    void Claim(const WithdrawData& withdrawal);

    /// What is left of one, or whether it is busy, may be different now.
    Event<> onChanged;

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    /// A wallet and a token.
    using Account = std::pair<std::string, std::string>;
    struct ClaimedTotal {
        std::optional<WideInt> claimed;
        int latestRequest = 0;
        bool isLoading = false;
    };
    static Account GetAccount(const WithdrawData& withdrawal);

    Task<> FetchTotalClaimed(Account account);
    void ClaimReward(const WithdrawData& withdrawal);

    std::map<Account, ClaimedTotal> totals;
    std::string askedSignature; ///< The signature of what the wallet is askedSignature about.
};
