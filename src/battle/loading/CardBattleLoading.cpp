/*
 * Runs the loading jobs for the player's battle side by side and reports progress until they are
 * done or time runs out. Retry starts the coroutine Load, which waits for the server API, gets the
 * jobs from MakeJobs, starts them together and then polls their states once per frame. Waiting for
 * the API and waiting for the jobs share one limit of 20 seconds, after which onComplete is called
 * all the same.
 */
#include "battle/loading/CardBattleLoading.h"

#include "app/audio/AudioManager.h"
#include "battle/loading/BattleContent.h"
#include "battle/net/CardBattleStage.h"
#include "content/DataHub.h"
#include "content/creatures/FetchFightersJobs.h"
#include "engine/core/Clock.h"
#include "engine/core/Layout.h"
#include "engine/core/Reflect.h"
#include "engine/graphics/Texture.h"
#include "engine/stage/SkeletonAsset.h"
#include "models/LocalPlayerProfile.h"
#include "models/creatures/CreatureStatusRegistry.h"
#include "models/creatures/FighterIdUtil.h"
#include "store/GameServerAPI.h"
#include "ui/loading/LoadSpritesheetJob.h"
#include "ui/loading/SkeletonDataUrlLoader.h"

#include <algorithm>

REFLECT(CardBattleLoading, BaseBattleLoadingAsync) {}

namespace {

constexpr double timeout = 20; // in seconds

// Waits for one address to be loaded through DataHub. The result is neither kept nor checked here.
class DownloadJob : public CoroutineJob {
public:
    explicit DownloadJob(std::string address)
        : address(std::move(address)) {}

protected:
    Routine ExecuteCoroutine() override {
        const auto loading = DataHub::LoadDataAsync<DataHub::Text>(address, false);
        co_await loading;
    }

private:
    std::string address;
};

/// Loads the content that comes with the client, one item per frame.
class WarmUpJob : public CoroutineJob {
public:
    explicit WarmUpJob(BattleContent content)
        : content(std::move(content)) {}

protected:
    // The wait at the end keeps this job running while textures are still being read, so that Load
    // doesn't count it as done once the last item has been requested.
    Routine ExecuteCoroutine() override {
        for (const std::string& layout : content.layouts) {
            Layout::Fetch(layout);
            co_await NextFrame();
        }
        for (const std::string& sound : content.sounds) {
            AudioManager::Instance()->PrepareSfx(sound);
            co_await NextFrame();
        }
        while (Texture::IsReading()) co_await NextFrame();
    }

private:
    BattleContent content;
};

/// Returns the skeletons that still have to be loaded. Figures that are mixed from genes need none.
std::vector<std::string> ListSkeletons(const CardBattleStage& stage) {
    // These two are listed for every battle, and dropped below like the others if DataHub already
    // has them.
    std::vector<std::string> paths = {"generals/soul", "generals/last-stand"};
    for (const FighterInfo& fighter : stage.fighters) {
        if (!fighter.customGenes.empty() || !FighterIdUtil::IsNonPlayerId(fighter.id)) continue;
        const std::string path = FighterIdUtil::GetChimeraPath(FighterIdUtil::GetChimeraName(fighter.id));
        // Fighters can share a skeleton: three with the same chimera name add one path, and so one
        // job.
        if (std::ranges::find(paths, path) == paths.end()) paths.push_back(path);
    }
    const auto isLoaded = [](const std::string& path) {
        return DataHub::Get<const SkeletonAsset>(path) != nullptr;
    };
    std::erase_if(paths, isLoaded);
    return paths;
}

/// Returns the creatures in the player's battle; without a battle, those of the active team.
std::vector<std::string> ListCreatures() {
    const auto profile = LocalPlayerProfile::Instance();
    const auto stage = profile->GetCardBattleStage<CardBattleStage>();
    if (!stage) return profile->activeTeamData.members;
    std::vector<std::string> ids;
    for (const FighterInfo& fighter : stage->fighters) ids.push_back(fighter.id);
    return ids;
}

} // namespace

void CardBattleLoading::OnCreated() {
    using namespace CreatureStatusRegistry;
    ReplaceStatus(CreatureStatus::SecondChance, CreatureStatus::Normal);
    ReplaceStatus(CreatureStatus::Locked, CreatureStatus::SecondChance);
    SetStatuses(ListCreatures(), CreatureStatus::Locked);
    ClearStatuses();
}

void CardBattleLoading::Show(const PreloadMyTeamData&) {
    Retry();
}

void CardBattleLoading::Retry() {
    // Ends a Load that is still running, since two at once would both call onUpdate and
    // onComplete.
    StopRoutines();
    const auto stage = LocalPlayerProfile::Instance()->GetCardBattleStage<CardBattleStage>();
    if (stage) {
        // The coroutine shares ownership of the stage, so the stage outlives the waits even if the
        // profile lets go of it.
        StartRoutine(Load(stage));
    } else {
        onComplete();
    }
}

CardBattleLoading::Jobs CardBattleLoading::MakeJobs(const CardBattleStage& stage) {
    Jobs jobs;
    std::vector<std::string> ids;
    for (const FighterInfo& fighter : stage.fighters) ids.push_back(fighter.id);
    if (!ids.empty()) jobs.push_back(std::make_shared<FetchFightersGenesJob>(ids));
    jobs.push_back(std::make_shared<LoadBattleSpritesheetJob>());
    for (const std::string& path : ListSkeletons(stage))
        jobs.push_back(std::make_shared<SkeletonDataUrlLoader>(path));
    BattleContent content(stage);
    for (const std::string& address : content.addresses)
        jobs.push_back(std::make_shared<DownloadJob>(address));
    // Comes after the loop over the addresses, because the move takes the lists out of `content`.
    jobs.push_back(std::make_shared<WarmUpJob>(std::move(content)));
    return jobs;
}

Routine CardBattleLoading::Load(std::shared_ptr<CardBattleStage> stage) {
    // Set before the first wait. If the API uses up all 20 seconds, the jobs are still started,
    // but the loop below hardly waits for them.
    const double end = Clock::RealTime() + timeout;
    while (!GameServerAPI::Instance()->IsInitialized() && Clock::RealTime() < end)
        co_await UnscaledSeconds(0.1);

    // Each job runs by itself, so that one that fails or hangs doesn't delay the others.
    const Jobs jobs = MakeJobs(*stage);
    for (const auto& job : jobs) job->Start();
    const auto isRunning = [](const auto& job) { return job->GetState() == JobState::Running; };
    // Any state but Running counts as finished. With 9 jobs of which 2 are running, onUpdate is
    // told 7 of 9.
    while (const auto running = std::ranges::count_if(jobs, isRunning)) {
        if (Clock::RealTime() > end) {
            Log::Warning("Starting the battle while {} of {} loading jobs are still running", running,
                         jobs.size());
            break;
        }
        onUpdate(static_cast<int>(std::ssize(jobs) - running), static_cast<int>(jobs.size()));
        co_await NextFrame();
    }
    onComplete();
}
