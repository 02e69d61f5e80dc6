/*
 * Runs a battle on a table of simple views, whether the player fights, watches or sees a replay.
 * MakeProcessor picks the source of the battle data, and the course steps over it frame by frame.
 * Events and phase changes only set hasChanged, after which ShowAll redraws the table from the
 * current state. Clicks on cards go to the processor instead of changing the views, so their
 * effect shows with the next redraw. Leave clears the last reward and goes home.
 */
#include "battle/table/BattleTable.h"

#include "app/Main.h"
#include "app/constants/GameConstants.h"
#include "app/kit/Locator.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/util/CommonExtensions.h"
#include "app/util/CommonUtil.h"
#include "battle/flow/BattleEventBus.h"
#include "battle/net/BattleConnectorV2.h"
#include "battle/net/BattleRequestFactory.h"
#include "battle/net/CardBattleStage.h"
#include "battle/net/LiveBattleDataProcessor.h"
#include "battle/net/ReplayBattleDataProcessor.h"
#include "battle/net/RustBattleState.h"
#include "battle/net/WatchingBattleDataProcessor.h"
#include "battle/net/state/BattleState.h"
#include "battle/table/TableCard.h"
#include "battle/table/TableFighter.h"
#include "battle/table/TableTurns.h"
#include "config/SceneNames.h"
#include "content/cards/CardRegistry.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/LocalPlayerProfile.h"
#include "models/LoginData.h"
#include "models/economy/RewardItem.h"
#include "store/GameServerAPI.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"

#include <algorithm>

REFLECT(BattleTable, Component) {
    FIELDS(firstTeam, secondTeam, title, turns, energy, countdown, card, reward, ready, surrender, leave);
    METHODS(Ready, Surrender, Leave);
}

using Phase = BattleCourse::Phase;

static std::shared_ptr<CardBattleStage> GetStage() {
    return LocalPlayerProfile::Instance()->GetCardBattleStage<CardBattleStage>();
}

// Besides choosing the processor, this sets team and isPlaying. Without a stage, or for a replay,
// both keep their initial values.
std::unique_ptr<BattleDataProcessor> BattleTable::MakeProcessor() {
    const auto stage = GetStage();
    if (!stage) return std::make_unique<ReplayBattleDataProcessor>();
    if (const auto replay = std::dynamic_pointer_cast<CardBattleReplayStage>(stage))
        return std::make_unique<ReplayBattleDataProcessor>(replay->replayData);

    const std::string me = GameServerAPI::Store()->GetLoginData()->userId;
    // A viewer, whose id matches neither client, gets team 0 and so sees the battle from the first
    // team's side.
    team = stage->battleGameInfo->secondClientId == me ? 1 : 0;
    isPlaying = team == 1 || stage->battleGameInfo->firstClientId == me;
    if (isPlaying && stage->GetStage() == GameStage::Stage::ChimeraBattle)
        return std::make_unique<LiveBattleDataProcessorWithNext>();
    if (isPlaying) return std::make_unique<TimedLiveBattleDataProcessor>();
    const auto& moderators = GameConstants::WhiteListModAddresses;
    if (std::ranges::find(moderators, me) != moderators.end())
        return std::make_unique<PvPVipViewBattleDataProcessor>();
    return std::make_unique<PvPViewBattleDataProcessor>();
}

void BattleTable::OnFirstFrame() {
    // Has to come first, because the course below takes the team that MakeProcessor finds out.
    battle = MakeProcessor();
    Locator<IBattleDataProcessor>::Set(Ref<IBattleDataProcessor>(battle.get()));
    course.emplace(*battle, team);
    course->onRound = {this, &BattleTable::OnRound};
    course->onPlayed = {this, &BattleTable::OnPlayed};

    BattleEvents& events = battle->events;
    // These handlers only raise a flag, so several events in a frame lead to a single redraw.
    events.onDrawCard = events.onDropCard = events.onPickCard = {this, &BattleTable::MarkChanged};
    events.onDisableCard = {this, &BattleTable::MarkChanged};
    events.onUpdateArmor = {this, &BattleTable::MarkChanged};
    events.onSyncEnergy = {this, &BattleTable::MarkChanged};
    events.onUpdateRound = {this, &BattleTable::MarkChanged};
    BattleEventBus::AddListener(BattleEventId::OnAbortBattle, this, &BattleTable::Leave);
    SignalHub::Bind<BattleResponseSignal>(this, [this](auto&) { MarkChanged(); }); // it may be the reward
}

void BattleTable::OnFrame() {
    const Phase before = course->GetPhase();
    // The reading time set by OnPlayed holds back only the course; redraws and the countdown go
    // on.
    if (Clock::Time() >= pauseEnd) course->Step();
    if (course->GetPhase() != before) MarkChanged();
    // Events come before the state says the same.
    if (std::exchange(hasChanged, false) && battle->CurrentBattleData()) ShowAll();
    ShowCountdown();
}

void BattleTable::OnRound() {
    const int round = battle->CurrentBattleData()->state->RoundIndex + 1;
    turns->Add("— " + LocText::Format("locid.battle.round", {round}) + " —");
}

void BattleTable::OnPlayed(const TurnList& played, const DamageList& damages) {
    // Three turns and two damages hold the course for 0.4 × 5 = 2 seconds.
    turns->Add(played, damages, *battle->CurrentBattleData());
    // Time to read them
    pauseEnd = Clock::Time() + 0.4 * static_cast<double>(played.size() + damages.size());
}

void BattleTable::ShowAll() {
    const RustBattleState& data = *battle->CurrentBattleData();
    const auto stage = GetStage();
    // Without a stage an empty header takes its place, so the code below needs no check.
    const BattleGameInfo header = stage && stage->battleGameInfo ? *stage->battleGameInfo : BattleGameInfo();
    for (const int side : {0, 1}) {
        const auto& shown = side == 0 ? firstTeam : secondTeam;
        std::size_t place = 0;
        // place counts only fighters that are present, so they fill the views without gaps; those
        // beyond the last view are left out.
        for (const auto& fighter : PresentIn(data.GetTeam(side).Fighters)) {
            if (place < shown.size()) shown[place++]->Show(*fighter, data, battle->GetCards(), header);
        }
    }
    energy->SetText(std::to_string(data.GetTeamEnergy(team)));

    const bool isOver = course->GetPhase() == Phase::Over;
    // Someone who is fighting gets the leave button only after the end, while a viewer has it
    // throughout. Ready stays visible between inputs but can't be pressed then.
    ready->SetActive(isPlaying && !isOver);
    surrender->SetActive(isPlaying && !isOver);
    leave->SetActive(!isPlaying || isOver);
    CommonExtensions::SetInteractable(ready->GetComponent<Button>(), course->GetPhase() == Phase::Inputing);
    title->SetText(isOver ? GetResult(header)
                          : LocText::Format("locid.battle.round", {std::max(battle->LastRoundIndex(), 1)}));
    ShowHand();
    ShowRewards();
}

std::string BattleTable::GetResult(const BattleGameInfo& header) const {
    // A status of 0 or 1 is the winning team's index, and any other means a draw. A viewer has no
    // side, so the winner's name is shown.
    const int winner = battle->GetResultStatus();
    if (winner != 0 && winner != 1) return LocText::Get("locid.draw");
    if (isPlaying) return LocText::Get(winner == team ? "locid.victory" : "locid.defeat");
    const std::string& name = winner == 0 ? header.firstTeamName : header.secondTeamName;
    return LocText::Get("locid.victory") + " " + name;
}

void BattleTable::ShowHand() {
    struct Shown {
        std::shared_ptr<BattleCardInfo> card;
        bool isPicked;
        bool canBeUsed;
    };
    std::vector<Shown> hand;
    const BattleCards& all = battle->GetCards();
    const bool canInput = course->GetPhase() == Phase::Inputing;
    const auto add = [&](const std::shared_ptr<CardState>& one, bool isPicked) {
        const auto info = all.GetCardInfo(one, team);
        if (!info) return;
        // These limits hold for picking alone. A picked card stays usable during input even if its
        // energy has since run out, so that it can be taken back.
        const bool canBePicked =
            !one->Disabled && !all.IsOutOfEnergy(info->uniqueId) && !all.IsComboLimitReached(info->uniqueId);
        hand.push_back({info, isPicked, canInput && (isPicked || canBePicked)});
    };
    const auto& round = battle->CurrentBattleData()->state->Round;
    // After the end, hand stays empty. Until then, the cards picked this round come ahead of the
    // active deck.
    if (round && course->GetPhase() != Phase::Over) {
        for (const auto& one : PresentIn(team == 0 ? round->FirstPlayerCards : round->SecondPlayerCards))
            add(one, true);
        for (const auto& one : PresentIn(battle->CurrentBattleData()->GetTeam(team).ActiveCardDeck))
            add(one, false);
    }
    CommonUtil::ShowCachedViews<TableCard>(card, hand, cards, [&](TableCard& view, const Shown& one) {
        // isPicked is copied, as the list that one refers to is gone by the time of a click.
        const auto pick = [this, isPicked = one.isPicked](const std::string& id) {
            isPicked ? battle->UndoCards({id}) : battle->SubmitCard(id);
        };
        view.Show(*one.card, one.isPicked, one.canBeUsed, {this, pick});
    });
}

// items stays empty for viewers and until the battle is over. A reward that comes later still
// appears, since BattleResponseSignal marks the table as changed.
void BattleTable::ShowRewards() {
    const Json& won = LocalPlayerProfile::Instance()->jLastBattleReward["reward_item"];
    // The items may be listed by team or directly under reward_item; the list by team is
    // preferred.
    const Json& byTeam = won["eloAndItem"][static_cast<std::size_t>(team)]["items"];
    std::vector<BattleRewardItem> items;
    if (isPlaying && course->GetPhase() == Phase::Over)
        JsonRecord::Fill(items, byTeam.IsAbsent() ? won["items"] : byTeam);
    CommonUtil::ShowCachedViews<SceneObject>(
        reward, items, rewards, [](SceneObject& view, const BattleRewardItem& item) {
            const RewardItemInfo info = item.ToRewardInfo().itemInfo;
            view.Find("icon")->GetComponent<Image>()->SetSprite(UIHelper::Assets().GetRewardSprite(info.id));
            view.Find("amount")->GetComponent<Label>()->SetText(std::to_string(info.amount));
        });
}

void BattleTable::ShowCountdown() {
    const std::int64_t left = battle->ExpireInputTime() - Clock::UtcMilliseconds();
    // Milliseconds are cut to whole seconds: 12900 left shows "12", 999 shows "0", and a time that
    // has passed shows nothing.
    const bool isOpen = left >= 0 && course->GetPhase() != Phase::Over;
    countdown->SetText(isOpen ? std::to_string(left / 1000) : "");
}

void BattleTable::Ready() {
    battle->SubmitRoundReady();
}

void BattleTable::Surrender() {
    // Just dispatches the event once the player has confirmed; the table itself doesn't leave
    // here.
    const Callback<bool> answered(this, [](bool isSure) {
        if (isSure) BattleEventBus::Dispatch(BattleEventId::OnSurrenderBattle);
    });
    UIManager::Instance()->ShowConfirmPopup("", LocText::Get("locid.battle.confirm.surrender"), answered,
                                            {.confirmText = LocText::Get("locid.battle.surrender")});
}

void BattleTable::Leave() {
    const auto profile = LocalPlayerProfile::Instance();
    // Otherwise ShowRewards could show this reward at the end of the next battle.
    profile->jLastBattleReward = {};
    profile->PushHomeStage();
    const Ref<BattleConnectorV2> connector = BattleConnectorV2::Instance();
    // isPlaying can be false for a replay too, which needs no connection, so CancelView is only
    // sent over an authorized one.
    if (!isPlaying && connector->IsAuthorized()) connector->SendRequest(BattleRequestFactory::CancelView());
    Main::LoadScene(SceneNames::Home);
}
