#pragma once

#include "engine/core/Component.h"
#include "engine/core/Task.h"
#include "models/economy/MarketOrder.h"

#include <optional>
#include <string>

class Button;
class Label;

/// Beside the details of the Vexo that is chosen among the player's: what it costs on the market, and what he
/// can do there. He buys another's, sells his own or takes his offer back. One in the wallet that the hub
/// keeps he can also move to his main wallet.
class CurrentVexoPriceView : public Component {
public:
    /// Shows this Vexo; 0 for none.
    void SetData(int vexoId);

    // For the layout
    void TryBuyVexo();
    void TrySellVexo();
    void TryDelistVexo();
    void OnMoveIdentityVexoToSecondary();
    void OnRetry() { Look(); }

    /// What the player has traded may lie in another wallet now.
    Event<> onTraded;

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    friend Reflection;

    enum class State {
        Nothing, ///< for the player to do
        Looking,
        Silent,   ///< The market doesn't answer.
        OnItsWay, ///< The player has just signed something about it.
        OnSale,   ///< by somebody else
        Mine,
        MyOffer
    };

    /// Asks the market, unless it has told lately.
    Task<> Look();
    State FindState() const;
    bool IsInHubWallet() const;
    void Refresh();

    Ref<SceneObject> pricePanel;
    Ref<Label> textOffer;
    Ref<Label> textPrice;
    // In one place, in which at most one is seen
    Ref<Button> buttonBuy;
    Ref<Button> buttonSell;
    Ref<Button> buttonDelist;
    Ref<SceneObject> looking;
    Ref<SceneObject> onItsWay;
    Ref<SceneObject> silent;

    Ref<Button> buttonMove;
    Ref<SceneObject> buttonSelect; ///< Seen while the player picks one for another screen.

    std::string currentVexoId;
    std::optional<VexoBrief> vexo;
    /// Counts the questions to the market, of which the last one is answered.
    int latestLook = 0;
    bool isLooking = false;
    /// `onTraded` is raised as soon as this is active.
    bool hasTraded = false;
};
