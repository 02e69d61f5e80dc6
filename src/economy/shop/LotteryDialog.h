#pragma once

#include "store/StoreAction.h"
#include "ui/framework/BaseUIView.h"

#include <string>
#include <vector>

class Label;
class LotteryVexoReward;

/// The season's lottery, with its prizes and the player's tickets.
class LotteryDialog : public BaseUIView {
public:
    /// Opens the lottery's web page. Called by the layout.
    void OnClickDetail();

protected:
    void OnBeforeShow(const Any& data) override;
    void OnShown() override;

private:
    friend Reflection;

    void OnTicketsLoaded(const ActionPtr& action);
    void ShowTickets(const std::string& total, const std::string& own, const std::string& numbers);

    Ref<Label> textTitle;
    Ref<Label> textMessage;
    Ref<Label> textMessage2; ///< describes the prizes
    Ref<SceneObject> buttonDetail;
    Ref<LotteryVexoReward> vexoTemplate;
    std::vector<Ref<LotteryVexoReward>> vexoViews;
    ActionPtr latestRequest; ///< responses to older requests are ignored
};
