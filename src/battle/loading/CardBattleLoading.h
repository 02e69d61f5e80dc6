#pragma once

#include "ui/loading/LoadingController.h"

#include <memory>
#include <vector>

class CardBattleStage;
class Job;

/// Brings what the player's battle needs. That battle's clock runs meanwhile, so nothing here fails or asks:
/// what can't be had, or takes too long, is left out.
class CardBattleLoading : public BaseBattleLoadingAsync {
public:
    /// Without a battle it is done at once.
    void Show(const PreloadMyTeamData& team) override;
    void Retry() override;

protected:
    void OnCreated() override;

private:
    using Jobs = std::vector<std::shared_ptr<Job>>;

    static Jobs MakeJobs(const CardBattleStage& stage);
    Routine Load(std::shared_ptr<CardBattleStage> stage);
};
