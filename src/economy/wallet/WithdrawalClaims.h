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

/// Claims withdrawals, which is their last step: the game has signed them, and the blockchain pays them out.
/// The signed amounts add up for each wallet and token, so only the blockchain knows how much is left. The
/// screen with the withdrawals has this component on its own object, where the rows find it.
class WithdrawalClaims : public Component {
public:
    /// Asks the blockchain again for all claimed totals. Until it responds, the old ones stay.
    void RefetchTotals();

    /// The part of the withdrawal that hasn't been claimed yet. The first call for an account requests it
    /// from the blockchain; until that responds, the result is empty.
    std::optional<CurrencyAmount> GetOrFetchUnclaimed(const WithdrawData& withdrawal);
    /// Whether the player can claim the withdrawal now. This requires a wallet, a valid signature and an
    /// unclaimed amount. If loading that amount has failed, the player may still try.
    bool CanClaim(const WithdrawData& withdrawal);
    /// True from the tap until the wallet has responded and, if the player has confirmed, until the
    /// blockchain has returned the new total.
    bool IsBusy(const WithdrawData& withdrawal) const;
    /// Asks the wallet to claim the withdrawal, or tells the player what is missing. Does nothing if there's
    /// nothing to claim.
    void Claim(const WithdrawData& withdrawal);

    /// The result of GetOrFetchUnclaimed or IsBusy may have changed.
    Event<> onChanged;

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    /// The addresses of a wallet and a token.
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
    std::string askedSignature; ///< the signature of the withdrawal that the wallet is asked about
};
