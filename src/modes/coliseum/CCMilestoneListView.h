#pragma once

#include "engine/core/Component.h"

#include <string>
#include <vector>

class CCMilestoneView;
class CurrencyView;
class Label;

/// The coliseum's rewards: one for each number of wins, and an extra one for a session without a loss.
/// Describes the selected reward.
class CCMilestoneListView : public Component {
public:
    /// `currency` is the one in which the player pays for the session.
    void Setup(const std::string& currency);

protected:
    void OnCreated() override;

private:
    friend Reflection;

    void OnClickMilestone(int index);

    Ref<Label> textDetail;
    Ref<CurrencyView> detailView;
    Ref<CCMilestoneView> milestoneTemplate;
    Ref<CCMilestoneView> extraView;

    std::vector<Ref<CCMilestoneView>> normalViews;
    std::string currency;
    int selected = 0;
};
