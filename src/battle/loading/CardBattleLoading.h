#pragma once

#include "ui/loading/LoadingController.h"

#include <memory>
#include <vector>

class CardBattleStage;
class Job;

/// Loads what the player's battle needs. The battle's clock is already running, so this never fails and never
/// asks the player: anything that can't be loaded in time is left out.
class CardBattleLoading : public BaseBattleLoadingAsync {
public:
    /// Completes at once if there is no battle.
    void Show(const PreloadMyTeamData& team) override;
    void Retry() override;

protected:
    void OnCreated() override;

private:
    using Jobs = std::vector<std::shared_ptr<Job>>;

    static Jobs MakeJobs(const CardBattleStage& stage);
    Routine Load(std::shared_ptr<CardBattleStage> stage);
};
