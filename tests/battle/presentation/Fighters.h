/*
 * Assembles fighters by hand and lets them act on a simulated clock. AddFighter builds a skeleton
 * from animation JSON, puts it on a child object, adds the other components around it and
 * constructs the fighter in a slot with data from MakeInfo. Tests then advance time with Run and
 * read the animation on track 0 with Playing. The clock, resources and layouts are shared static
 * state, so SetUp prepares them for each test and TearDown puts the clock back.
 */
#pragma once

#include "../../engine/animation/SkeletonFixture.h"

#include "battle/presentation/CommonFighterFigure.h"
#include "battle/presentation/FighterEffect.h"
#include "battle/presentation/FighterFigureMovement.h"
#include "battle/presentation/SpineFigureController.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Layout.h"
#include "engine/core/Resources.h"
#include "engine/core/SceneObject.h"
#include "engine/stage/SkeletonRenderer.h"

#include <gtest/gtest.h>

/// Fighters with a simple skeleton and everything that they need to fight. There are no effects, so tests
/// raise the events of effects themselves.
class FightersTest : public testing::Test {
protected:
    void SetUp() override {
        Clock::UseTestTime();
        Resources::ClearFolders();
        Layout::ClearCache();
    }
    void TearDown() override {
        Frame::Shutdown();
        Clock::SetScale(1);
        Clock::UseDeviceTime();
    }

    // Takes the members of the JSON object "animations" without its braces, several of them joined
    // by commas; the braces are added here.
    static std::shared_ptr<SkeletonAsset> MakeAsset(std::string_view animations) {
        const auto asset = std::make_shared<SkeletonAsset>();
        asset->data = BuildSkeleton(R"({
            "bones": [{"name": "root"}, {"name": "@horn", "parent": "root", "x": 1, "y": 2}],
            "slots": [{"name": "eyes", "bone": "root", "attachment": "a"},
                      {"name": "body", "bone": "root", "attachment": "a"}],
            "skins": [{"name": "default", "attachments": {"eyes": {"a": {}}, "body": {"a": {}}}}],
            "animations": {)" + std::string(animations) +
                                    "}}");
        asset->pages = {{}, {}};
        return asset;
    }
    /// Returns the JSON of an animation that lasts this many seconds.
    static std::string Animation(const std::string& name, double seconds) {
        // The second key sets the duration: for 0.6 seconds the bone has keys at 0 and 0.600000,
        // and the animation ends with the last one.
        return "\"" + name + R"(": {"bones": {"root": {"translate": [{}, {"time": )" +
               std::to_string(seconds) + "}]}}}";
    }
    static std::string AllAnimations() {
        return Animation("action/idle/normal", 3) + "," + Animation("action/move-forward", 0.6) + "," +
               Animation("action/move-back", 0.6) + "," + Animation("attack/melee/normal-attack", 0.6) + "," +
               Animation("attack/ranged/cast-low", 0.6) + "," + Animation("defense/hit-by-normal", 0.4) +
               "," + Animation("defense/hit-hard", 0.4) + "," + Animation("defense/evade", 0.8) + "," +
               Animation("defense/hit-die", 1) + "," + Animation("action/victory", 1);
    }

    static CommonFighterFigure* AddFighter(const std::string& id, Vec2 place,
                                           const std::string& animations = AllAnimations()) {
        SceneObject* root = SceneObject::Create(id);
        auto* figure = SceneObject::Create("figure", root)->AddComponent<SkeletonRenderer>();
        // The asset has to be there before Initialize, which gets nothing else to build a skeleton
        // from.
        figure->asset = MakeAsset(animations);
        figure->Initialize();
        figure->GetObject()->AddComponent<SpineFigureController>();
        SceneObject::Create("LastStandBoneFollower", root);
        root->AddComponent<FighterFigureMovement>();
        auto* fighter = root->AddComponent<CommonFighterFigure>();
        root->AddComponent<FighterEffect>();
        SceneObject* slot = SceneObject::Create("slot");
        slot->GetTransform()->SetPosition(place);
        // Fighters at a negative x are mirrored: a place of -3 gives a scale of -1, while 0 and 3
        // give 1.
        root->GetTransform()->SetLocalScale({place.x < 0 ? -1.f : 1.f, 1});
        fighter->ConstructFighter(*slot, MakeInfo(id, 100));
        return fighter;
    }
    static FighterInfo MakeInfo(const std::string& id, int hp, int lastStandTurns = 0) {
        FighterInfo info;
        info.id = id;
        info.hp = hp;
        info.lastStandTurns = lastStandTurns;
        return info;
    }

    /// Returns the name of the fighter's current animation.
    static std::string Playing(const CommonFighterFigure& fighter) {
        const TrackEntry* entry =
            fighter.GetComponentInChildren<SkeletonRenderer>()->GetState().GetCurrent(0);
        // With nothing on track 0 the name is empty, so a comparison fails instead of reading a
        // null entry.
        return entry ? entry->animation->name : "";
    }
    static void Run(double seconds) {
        // The margin of 0.001 keeps rounding errors from adding a frame: 0.1 seconds are five
        // frames of 0.02. Other durations are rounded up, so 0.05 seconds take three.
        for (double time = 0; time < seconds - 0.001; time += 0.02) Frame::Run(0.02);
    }
};
