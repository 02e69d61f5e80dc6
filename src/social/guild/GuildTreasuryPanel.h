#pragma once

#include "engine/core/Component.h"
#include "models/social/GuildTreasury.h"

#include <string>
#include <vector>

class CurrencyView;
class ListNotice;
class LoadingCircle;
class StoreAction;

/// The balances of the player's guild, reloaded whenever the panel appears. The owner can tap a currency to
/// share it out.
class GuildTreasuryPanel : public Component {
public:
    void Reload();

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    friend Reflection;

    void OnTreasuryLoaded(const StoreAction& action);
    void SetTreasury(const GuildTreasury& now);
    void UpdateViews();
    void ShareOut(const CurrencyAmount& currency);

    Ref<CurrencyView> prefabTreasury;
    std::vector<Ref<CurrencyView>> treasuryViews;
    Ref<LoadingCircle> waiting;
    Ref<ListNotice> failure;
    std::string guildId; ///< the guild that `treasury` belongs to
    GuildTreasury treasury;
};
