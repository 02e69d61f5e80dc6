#pragma once

#include "SignedIn.h"
#include "app/chain/ChainContracts.h"
#include "economy/wallet/Keldrift.h"
#include "economy/wallet/TransactionHelper.h"
#include "models/economy/CurrencyData.h"
#include "store/actions/GatewayConfig.h"

/// Mila is also signed in at the hub, which holds her wallet.
class WalletTest : public SignedIn {
protected:
    WalletTest() {
        Keldrift::SetUp({server.Port(), "practice"});
        AppFlags::IsZemboIdEnabled = true;
    }
    ~WalletTest() override {
        AppFlags::IsZemboIdEnabled = false;
        Keldrift::CleanUp();
    }

    /// Sets how the player answers the wallet's requests: "yes", "no" or "silent".
    void LetWallet(const std::string& mood) const { Change(Json{{"hub", {{"wallet", mood}}}}); }
    void Change(const Json& world) const { server.Command("config", world.ToText()); }

    static double Balance(const char* token) {
        return RpcItemsResult::Parse(Finish(GatewayConfig::GetAccountContracts(mila))->answer)
            .GetBalance(token, "");
    }
    /// Returns how many transactions Mila's wallet has sent during the test.
    static std::int64_t CountSent() {
        constexpr int before = 17;
        return ReadNumber(GatewayConfig::GetTransactionCount(mila)) - before;
    }
    static std::int64_t ReadNumber(const ActionPtr& question) {
        return static_cast<std::int64_t>(
            ChainContracts::ParseHexBigInteger(Finish(question)->answer["result"].Text()).Low());
    }
    /// Waits until the blockchain has processed this many of the wallet's transactions.
    static bool HasSent(int count) {
        return RunUntil([&] { return CountSent() >= count; });
    }

    /// The latest toast. The notice from TransactionHelper is on the same layer.
    static std::string Toast() {
        std::string text;
        SceneObject* layer = Scenes::Find("Toast");
        if (layer)
            layer->Walk(false, [&](SceneObject& one) {
                if (one.name == "messageText") text = one.GetComponent<Label>()->GetText();
                return false;
            });
        return text;
    }
    static bool IsTold(const std::string& toast) {
        const bool isTold = RunUntil([&] { return Toast() == toast; });
        if (!isTold) ADD_FAILURE() << "The toast says " << Toast();
        return isTold;
    }
    static std::string Question() { return Sees(ViewNames::CommonConfirmPopup) ? TextOf("messageText") : ""; }
    /// Whether the notice about a waiting wallet is visible.
    static bool SeesSign() { return Scenes::Find("askingText"); }
    static void Pass(double seconds) {
        for (double time = 0; time < seconds; time += 0.1) Frame::Run(0.1);
    }

    static std::string Approve(const std::string& spender, const std::string& value) {
        return TransactionHelper::WriteContract(
            ChainContracts::GetTokenAddress(ChainToken::WETH),
            "function approve(address _spender, uint256 _value) returns (bool)",
            {{"_spender", spender}, {"_value", value}}, "0x0", mila);
    }

    static inline const std::string unlimited = "0x0" + std::string(63, 'f');
};
