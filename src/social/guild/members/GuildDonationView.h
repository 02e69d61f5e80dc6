#pragma once

#include "engine/core/SceneObject.h"
#include "social/guild/GuildService.h"
#include "ui/framework/BaseUIView.h"

#include <vector>

class DonationListView;
class Label;

/// Gifts among the members of the player's guild: a tab a currency, each with limits that begin anew at
/// midnight in UTC.
class GuildDonationView : public BaseUIView {
protected:
    void OnBeforeShow(const Any& data) override;
    void OnRefresh() override;

private:
    friend Reflection;

    void LoadDonations(FetchMode mode);
    void OnDonationsLoaded(const GuildService::Donations& gifts);

    Ref<Label> tmpTimer;
    Ref<SceneObject> failed;
    std::vector<Ref<DonationListView>> listViews;
};
