/*
 * Loads sprite sheets from JSON into the manager, bakes them with textures into caches and looks
 * sprites up by sheet and name. The manager keeps sheets under paths such as pack/ui until their
 * pack is released, while a baked cache keeps its sprites on its own. Two more caches are covered:
 * one that searches several caches, and a component that finds sprites by tag.
 */
#include "content/sprites/LocalSpriteSheetCache.h"
#include "content/sprites/SpriteSheetCache.h"
#include "content/sprites/SpriteSheetManager.h"
#include "engine/core/Frame.h"
#include "engine/core/Log.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Sprite.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

using namespace SpriteSheetManager;

namespace {

class SpritesTest : public testing::Test {
protected:
    void TearDown() override {
        // Sheets live in the manager, not in the fixture, so they would still be there in the next
        // test.
        ReleaseSheetWithTag("pack");
        Frame::Shutdown();
    }

    /// Loads a sheet with a texture of 1024 x 512 pixels.
    static void Load(const std::string& id, const std::string& frames, const std::string& more = "",
                     bool overrides = false) {
        // Double braces are plain braces for fmt. `more` follows the list of frames directly, so
        // it must begin with a comma.
        LoadSheet(
            fmt::format(R"({{"id": "{}", "textures": [{{"textureName": "t", "width": 1024, "height": 512}}],
                                   "spriteFrames": [{}] {}}})",
                        id, frames, more),
            "pack", overrides);
    }
    static std::string Frame(const char* name, int x = 0, int y = 0, int w = 64, int h = 32,
                             int texture = 0) {
        return fmt::format(R"({{"frameName": "{}", "texId": {}, "x": {}, "y": {}, "w": {}, "h": {}, "ox": 1,
                               "border": {{"x": 8, "y": 6, "z": 4, "w": 2}}}})",
                           name, texture, x, y, w, h);
    }
    static std::shared_ptr<SpriteSheetCache> Bake(const std::vector<std::string>& names, int width = 1024) {
        const auto cache = std::make_shared<SpriteSheetCache>();
        std::vector<std::shared_ptr<const SpriteSheetInfo>> infos;
        // An unknown name gives null, which goes into the list too: baking has to skip it.
        for (const std::string& name : names) infos.push_back(GetSheetInfo("pack/" + name));
        cache->BakeSprites(infos, {{"t", Texture::Create(width, width / 2, {})}, {"gone", nullptr}});
        return cache;
    }
};

TEST_F(SpritesTest, CutsSpritesFromTexturesOfAnySize) {
    Load("ui", Frame("a", 128, 32), R"(, "ppu": 128, "alias": ["u", "v"])");
    Load("plain", Frame("a"), R"(, "ppu": null)");
    // At width 512 the scale is 0.5 and the rect becomes 64, 16, 32, 16. The size in the world
    // stays 64 / 128 = 0.5, as the sheet's own pixels count. Without a ppu a unit takes 256
    // pixels: 64 / 256 = 0.25.
    for (const auto& [width, scale] : {std::pair(1024, 1.0f), {512, 0.5f}}) {
        const auto cache = Bake({"ui", "missing", "plain"}, width);
        const auto sprite = cache->GetSprite("ui", "a");
        ASSERT_TRUE(sprite);
        EXPECT_EQ(sprite->rect, (Rect{128 * scale, 32 * scale, 64 * scale, 32 * scale}));
        EXPECT_EQ(sprite->border, (Border{8, 6, 4, 2} * scale));
        EXPECT_EQ(sprite->GetWorldSize(), (Vec2{0.5f, 0.25f})) << "whatever the texture's size";
        EXPECT_EQ(sprite->GetSize(), (Vec2{50, 25})) << "a unit of the world is 100 on a canvas";
        EXPECT_EQ(cache->GetSprite("plain", "a")->GetWorldSize(), (Vec2{0.25f, 0.125f}));
        EXPECT_EQ(cache->GetSprite("v", "a"), sprite);
        // Both sheets have an `a`; the sheet baked first wins.
        EXPECT_EQ(cache->GetSprite("a"), sprite);
        EXPECT_EQ(cache->GetSprites("u").size(), 1u);
        EXPECT_FALSE(cache->GetSprite("ui", "b") || cache->GetSprite("b") || cache->GetSprite("x", "a"));
    }
}

TEST_F(SpritesTest, KeepsAndReleasesSheetsByPack) {
    Load("ui", Frame("old"));
    Load("ui", Frame("new"));
    EXPECT_EQ(GetSheetInfo("pack/ui")->spriteFrames[0].frameName, "old");
    Load("ui", Frame("new"), "", true);
    EXPECT_EQ(GetSheetInfo("pack/ui")->spriteFrames[0].frameName, "new");
    const auto cache = Bake({"ui"});
    EXPECT_EQ(GetAllSheetWithTag("pack").size(), 1u);
    ReleaseSheetWithTag("pack");
    EXPECT_TRUE(GetAllSheetWithTag("pack").empty());
    EXPECT_FALSE(GetSheetInfo("pack/ui"));
    EXPECT_TRUE(cache->GetSprite("new"));
}

TEST_F(SpritesTest, IgnoresInvalidSheetsAndFrames) {
    const Log::Capture log;
    for (const char* text : {"", "[1]", "{\"id\": \"\"}", "{\"textures\": 5}"}) LoadSheet(text, "pack");
    // The sheet has one texture, with index 0, so these indexes are out of range and the whole
    // sheet is refused.
    for (const int texture : {-1, 1, 1'000'000}) Load("bad", Frame("a", 0, 0, 64, 32, texture));
    EXPECT_TRUE(GetAllSheetWithTag("pack").empty());
    EXPECT_TRUE(log.Contains("pack/bad"));

    // Just `good` fits: 1000 + 64 exceeds the width of 1024, -1 lies before the edge, and a width
    // of 0 is empty.
    Load("odd", Frame("good") + "," + Frame("outside", 1000) + "," + Frame("before", -1) + "," +
                    Frame("flat", 0, 0, 0, 5));
    // This texture has no size and its frame no height, and the next sheet's texture is null when
    // baked: neither gives a sprite.
    LoadSheet(
        R"({"id": "flat", "textures": [{"textureName": "t"}], "spriteFrames": [{"frameName": "b", "w": 1}]})",
        "pack");
    LoadSheet(R"({"id": "far", "textures": [{"textureName": "gone"}], "spriteFrames": [{"frameName": "b"}]})",
              "pack");
    const auto cache = Bake({"odd", "flat", "far"});
    EXPECT_EQ(cache->GetSprites("odd").size(), 1u);
    EXPECT_FALSE(cache->GetSprite("b"));
}

TEST_F(SpritesTest, SearchesTheLastCacheFirst) {
    Load("a", Frame("x") + "," + Frame("only-a"));
    Load("b", Frame("x"), R"(, "alias": ["a"])");
    MultiSpriteSheetCache all;
    EXPECT_FALSE(all.GetSprite("x") || all.GetSprite("a", "x"));
    const auto first = Bake({"a"});
    const auto second = Bake({"b"});
    // The last child is asked first. `second` answers to the sheet name a by its alias but has no
    // only-a, so the search goes on to `first`. A list of sprites comes from one cache and isn't
    // merged.
    all.childs = {first, second};
    EXPECT_EQ(all.GetSprite("x"), second->GetSprite("x"));
    EXPECT_EQ(all.GetSprite("a", "only-a"), first->GetSprite("only-a"));
    EXPECT_EQ(all.GetSprites("a"), second->GetSprites("a"));
    EXPECT_TRUE(all.GetSprites("c").empty());
}

TEST_F(SpritesTest, FindsPackagedSpritesByTagAndIndex) {
    const auto make = [](const char* name) { return std::make_shared<const Sprite>(Sprite{.name = name}); };
    const auto a = make("a"), b = make("b"), c = make("c"), d = make("d");
    auto* cache = SceneObject::Create("icons")->AddComponent<LocalSpriteSheetCache>();
    cache->sprites = {{{"one", "uno"}, a}, {{"two"}, b}, {{"uno"}, b}};
    cache->atlases = {"sticker"};
    EXPECT_EQ(cache->GetSprite("uno"), a);
    EXPECT_EQ(cache->GetSprite("a"), a) << "its own name works too";
    // An entry without a sprite is passed over, though it comes first.
    cache->sprites.insert(cache->sprites.begin(), {{"uno"}, nullptr});
    EXPECT_EQ(cache->Find("uno"), a);
    cache->sprites.erase(cache->sprites.begin());
    // A remote sprite comes before the packaged one with the same tag, and the first one for a tag
    // stays: two gives c, not b or d. In the list remote sprites follow the three packaged
    // entries, so c has index 3, and d appears once in spite of two calls.
    cache->AddRemoteSprite(c, "two");
    cache->AddRemoteSprite(d, "two");
    cache->AddRemoteSprite(d, "three");
    EXPECT_EQ(cache->GetSprite("two"), c);
    EXPECT_EQ(cache->GetSprite("sticker", "three"), d);
    EXPECT_FALSE(cache->GetSprite("ui", "three") || cache->GetSprite("") || cache->GetSprite("four"));
    EXPECT_EQ(cache->GetSprites("sticker"), (std::vector<ISpriteSheetCache::SpritePtr>{a, b, b, c, d}));
    EXPECT_TRUE(cache->GetSprites("ui").empty());
    EXPECT_EQ(cache->GetByIndex(3), c);
    EXPECT_FALSE(cache->GetByIndex(5) || cache->GetByIndex(-1));
}

} // namespace
