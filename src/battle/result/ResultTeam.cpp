/*
 * Fills the page with the result's texts and the player's fighters, then lets the figures act out
 * the mood. GetMood picks the texts and the list of animations, Show sets everything up at once,
 * and ActOut runs on over the following seconds as a routine.
 */
#include "battle/result/ResultTeam.h"

#include "content/creatures/GenesFetcher.h"
#include "engine/core/Reflect.h"
#include "engine/core/Routine.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/SpriteSheet.h"
#include "engine/stage/SkeletonFigure.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "models/battle/BattleGameInfo.h"
#include "ui/creatures/Vexo2dSkeletonGraphic.h"

REFLECT(ResultTeam, Component) {
    FIELDS(podium, banner, title, words, memberHolders);
}

namespace {

struct Mood {
    const char* title;
    const char* words;
    std::vector<const char*> animations;
};

// Each entry in animations is one round of ActOut, so a victory jumps three times, while a defeat
// mourns once and then takes heart.
Mood GetMood(BattleResultType result) {
    constexpr const char* jump = "action/victory";
    constexpr const char* takeHeart = "action/get-buff";
    if (result == BattleResultType::Win) return {"locid.victory", "locid.result.victory", {jump, jump, jump}};
    if (result == BattleResultType::Draw) return {"locid.draw", "locid.result.draw", {takeHeart}};
    return {"locid.defeat", "locid.result.defeat", {"action/defeat", takeHeart}};
}

} // namespace

void ResultTeam::Show(const BattleGameInfo& battle, int team, BattleResultType result) {
    const Mood mood = GetMood(result);
    podium->SetActive(result == BattleResultType::Win);
    if (result == BattleResultType::Lose) banner->SetSprite(SpriteCatalogue::Get("ui/banner-muted"));
    title->SetText(mood.title);
    words->SetText(mood.words);
    auto holder = memberHolders.begin();
    for (const FighterSnapShot& fighter : battle.fighters) {
        // Fighters of the other team are skipped, and so are those beyond the last holder.
        if (fighter.teamIndex != team || holder == memberHolders.end()) continue;
        Vexo2dSkeletonGraphic& member = **holder;
        // Moves on even if the genes turn out to be missing, so later members keep their places.
        ++holder;
        // Members whose genes aren't known would show a loading circle forever.
        const bool hasGenes =
            !fighter.customGenes.empty() || !GenesFetcher::GetKnownGenes(fighter.id).IsZero();
        constexpr bool isPlaying = true;
        if (hasGenes) member.SetData(fighter.id, fighter.customGenes, isPlaying);
    }
    StartRoutine(ActOut(mood.animations));
}

// Takes the list by value, because the mood in Show is gone before the first wait ends.
Routine ResultTeam::ActOut(std::vector<const char*> animations) {
    co_await Seconds(1.2); // until all figures are shown
    for (const char* animation : animations) {
        for (const auto& member : memberHolders) {
            if (auto* figure = member->GetComponentInChildren<SkeletonFigure>()) {
                // Plays it once, and then the usual animation in a loop.
                figure->GetState().Play(0, animation, false);
                figure->GetState().Queue(0, figure->animation, true);
            }
            // Staggers the members. With three holders, each round lasts 3 × 0.15 + 3 = 3.45
            // seconds.
            co_await Seconds(0.15);
        }
        co_await Seconds(3);
    }
}
