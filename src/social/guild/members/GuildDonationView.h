#pragma once

#include "engine/core/SceneObject.h"
#include "social/guild/GuildService.h"
#include "ui/framework/BaseUIView.h"

#include <vector>

class DonationListView;
class Label;

/// Donations among the members of the player's guild. There is one tab per currency, and daily limits, which
/// are reset at midnight UTC.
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
