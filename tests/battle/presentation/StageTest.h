/*
 * Sets fixed conditions for tests of the stage: simulated time, a constant random seed, a known
 * screen size and sprites made on request. SetUp puts them in place and registers the sheets in
 * the Locator, where code under test can find them; TearDown takes the sheets out again before it
 * shuts down the frames and clears the folders. Tests advance time with Run.
 */
#pragma once

#include "app/Installation.h"
#include "app/kit/Locator.h"
#include "content/sprites/ISpriteSheetCache.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Random.h"
#include "engine/core/Resources.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Sprite.h"
#include "engine/stage/Stage.h"

#include <gmock/gmock.h>

/// A screen of 1920 by 1080 pixels for what battles show in the world, with the client's own layouts. Every
/// sprite of the content packs exists, with a size of 960 by 300 pixels, except for `missing`.
class StageTest : public testing::Test {
protected:
    struct Sheets : ISpriteSheetCache {
        // Each call makes a new sprite, so pointers to the same sprite differ between calls.
        SpritePtr GetSprite(std::string_view atlas, std::string_view name) const override {
            if (name == missing) return nullptr;
            return std::make_shared<Sprite>(Sprite{.name = std::string(atlas) + "/" + std::string(name),
                                                   .texture = Texture::White(),
                                                   .rect = {0, 0, 960, 300}});
        }
        SpritePtr GetSprite(std::string_view) const override { return nullptr; }
        std::vector<SpritePtr> GetSprites(std::string_view) const override { return {}; }

        std::string missing;
    };

    void SetUp() override {
        Clock::UseTestTime();
        Random::Seed(1);
        Stage::SetSize({1920, 1080});
        Installation::Open();
        Locator<ISpriteSheetCache>::Set(std::shared_ptr<ISpriteSheetCache>(sheets));
    }
    void TearDown() override {
        Locator<ISpriteSheetCache>::Set(nullptr);
        Frame::Shutdown();
        Resources::ClearFolders();
    }
    static void Run(double seconds) {
        // The margin absorbs rounding errors, so 0.25 seconds are five frames of 0.05.
        for (double time = 0; time < seconds - 0.001; time += 0.05) Frame::Run(0.05);
    }

    std::shared_ptr<Sheets> sheets = std::make_shared<Sheets>();
};
