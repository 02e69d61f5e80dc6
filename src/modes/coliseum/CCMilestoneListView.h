#pragma once

#include "engine/core/Component.h"

#include <string>
#include <vector>

class CCMilestoneView;
class CurrencyView;
class Label;

/// What the coliseum pays for each number of wins, what it adds for a session without a loss, and the chosen
/// one of these in words.
class CCMilestoneListView : public Component {
public:
    /// In the currency in which the session is paid.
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
