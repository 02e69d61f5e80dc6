#pragma once

#include "engine/core/Component.h"
#include "engine/core/Task.h"
#include "models/economy/MarketOrder.h"

#include <optional>
#include <string>

class Button;
class Label;

/// The market panel beside the details of the selected Vexo. It shows the price, and lets the player buy
/// someone else's Vexo, sell their own, or withdraw their offer. Vexos in the hub's wallet can also be moved
/// to the main wallet.
class CurrentVexoPriceView : public Component {
public:
    /// Shows this Vexo, or nothing if the ID is 0.
    void SetData(int vexoId);

    // Called by the layout
    void TryBuyVexo();
    void TrySellVexo();
    void TryDelistVexo();
    void OnMoveIdentityVexoToSecondary();
    void OnRetry() { Look(); }

    /// The player has traded a Vexo, so it may be in another wallet now.
    Event<> onTraded;

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    friend Reflection;

    enum class State {
        Nothing, ///< the player can't do anything
        Looking,
        Silent,   ///< the market doesn't respond
        OnItsWay, ///< the player has just confirmed a transaction about it
        OnSale,   ///< by another player
        Mine,
        MyOffer
    };

    /// Loads the Vexo's market data, which may come from VexoMarket's cache.
    Task<> Look();
    State FindState() const;
    bool IsInHubWallet() const;
    void Refresh();

    Ref<SceneObject> pricePanel;
    Ref<Label> textOffer;
    Ref<Label> textPrice;
    // These share one position, and at most one is visible
    Ref<Button> buttonBuy;
    Ref<Button> buttonSell;
    Ref<Button> buttonDelist;
    Ref<SceneObject> looking;
    Ref<SceneObject> onItsWay;
    Ref<SceneObject> silent;

    Ref<Button> buttonMove;
    Ref<SceneObject> buttonSelect; ///< visible while the player picks a Vexo for another screen

    std::string currentVexoId;
    std::optional<VexoBrief> vexo;
    /// Number of the latest market request; responses to older ones are ignored.
    int latestLook = 0;
    bool isLooking = false;
    /// Whether to raise `onTraded` as soon as this component is active.
    bool hasTraded = false;
};
