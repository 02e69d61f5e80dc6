/*
 * Checks which font is chosen for a character and how glyphs are kept in the pages of an atlas.
 * FontSet takes the language and the requested style into account, falls back to other fonts and
 * replaces files it can't read. GlyphAtlas adds glyphs when they are looked up, counts versions so
 * that a caller can ask for the area changed since then, and starts over when RestartIfFull finds
 * it necessary.
 */
#include "engine/core/Log.h"
#include "engine/core/Resources.h"
#include "engine/text/FontSet.h"
#include "engine/text/GlyphAtlas.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

namespace {

TEST(FontSet, PicksTheFontForSharedCharactersByLanguage) {
    const FontSet& fonts = FontSet::Named("");
    // Chinese and Japanese share the code of this character but draw it differently. The language
    // is a setting for all font sets, so it is set back to "en" before the remaining checks and
    // later tests.
    FontSet::SetLanguage("zh");
    const Font* chinese = &fonts.GetFontFor(U"直");
    FontSet::SetLanguage("ja");
    const Font* japanese = &fonts.GetFontFor(U"直");
    FontSet::SetLanguage("en");
    EXPECT_NE(chinese, japanese);
    EXPECT_TRUE(chinese->Has(U'直') && japanese->Has(U'直'));
    for (const char32_t letter : std::u32string_view(U"aÑỡặĐ")) {
        EXPECT_EQ(&fonts.GetFontFor({&letter, 1}), &fonts.GetFont())
            << "the usual font has all these letters";
    }
}

TEST(FontSet, FindsFallbacksForMissingCharacters) {
    // None of these may be left without a font, neither in normal nor in bold style, even if the
    // fallback comes from another family.
    for (const char32_t letter : std::u32string_view(U"胜利カード語안П★👍")) {
        for (const bool bold : {false, true}) {
            EXPECT_TRUE(FontSet::Named("").GetFontFor({&letter, 1}, {.bold = bold}).Has(letter))
                << uint32_t(letter);
        }
    }
}

TEST(FontSet, ReplacesABrokenFont) {
    // The process id keeps test runs that happen at the same time apart.
    const auto folder = std::filesystem::temp_directory_path() / ("fonts" + std::to_string(getpid()));
    std::filesystem::create_directories(folder / "fonts");
    std::ofstream(folder / "fonts/Broken-Regular.ttf") << "no font";
    Resources::AddFolder(folder.string());

    const Log::Capture logged;
    const FontSet& fonts = FontSet::Named("Broken");
    EXPECT_TRUE(logged.Contains("Broken-Regular.ttf"));
    // Looking up more characters must not try the broken file again, so the log has to stay as it
    // is here.
    const std::string first = logged.Text();
    EXPECT_TRUE(fonts.GetFont().Has('a'));
    EXPECT_TRUE(fonts.GetFontFor(U"b").Has('b'));
    EXPECT_EQ(logged.Text(), first) << "reported once";
    // The folder is taken off the search list before it is deleted, so later tests don't look
    // there.
    Resources::ClearFolders();
    std::filesystem::remove_all(folder);
}

TEST(GlyphAtlas, ReportsChangedAreas) {
    GlyphAtlas atlas(128, 1);
    const Font& font = FontSet::Named("").GetFont();
    EXPECT_EQ(atlas.ChangedSince(0, 0).width, 128) << "all of a new page has changed";

    // Versions mark points in time: ChangedSince returns what was added to a page after the given
    // one.
    const uint64_t before = atlas.Version();
    const GlyphAtlas::Glyph first = atlas.Find(font, 40, {.size = 20});
    const GlyphAtlas::Area changed = atlas.ChangedSince(0, before);
    EXPECT_EQ(float(changed.width), first.size.x);
    EXPECT_FLOAT_EQ(float(changed.x), first.uvMin.x * 128);
    // Rows are counted in the opposite direction to v, so the area starts at uvMax.y and ends at
    // uvMin.y.
    EXPECT_FLOAT_EQ(float(changed.y), first.uvMax.y * 128);
    EXPECT_EQ(atlas.ChangedSince(0, atlas.Version()).width, 0);

    // However many glyphs are added, a late call of ChangedSince must cover all of them.
    for (uint32_t glyph = 41; atlas.PageCount() == 1; ++glyph) {
        const GlyphAtlas::Glyph next = atlas.Find(font, glyph, {.size = 12});
        const GlyphAtlas::Area all = atlas.ChangedSince(0, before);
        if (next.page == 0 && next.size.x > 0) {
            EXPECT_GE(float(all.x + all.width) + 0.01f, next.uvMax.x * 128);
            EXPECT_GE(float(all.y + all.height) + 0.01f, next.uvMin.y * 128);
        }
    }

    int told = 0;
    atlas.onRebuilt.Add([&] { ++told; });
    // The first call starts over with one page, and the second finds nothing to do, so listeners
    // are told once. Older versions are meaningless now, hence the whole page counts as changed.
    atlas.RestartIfFull();
    atlas.RestartIfFull();
    EXPECT_EQ(told, 1);
    EXPECT_EQ(atlas.PageCount(), 1);
    EXPECT_EQ(atlas.ChangedSince(0, before).width, 128);
}

TEST(GlyphAtlas, KeepsWhatOneFrameNeeds) {
    GlyphAtlas atlas(128, 1);
    const Font& font = FontSet::Named("").GetFont();
    // Looks up the same 60 glyphs in each frame and returns how often the atlas started over at
    // its end.
    const auto drawFrame = [&] {
        for (uint32_t glyph = 40; glyph < 100; ++glyph) atlas.Find(font, glyph, {.size = 24});
        const int generation = atlas.Generation();
        atlas.RestartIfFull();
        return atlas.Generation() - generation;
    };
    // The first frame needs more than one page. The atlas can't know yet whether all of it is in
    // use, so it starts over once. When the same glyphs fill it again, they are evidently needed,
    // and restarting in each frame would only repeat the work.
    EXPECT_EQ(drawFrame(), 1) << "it may be full of glyphs that are no longer shown";
    for (int i = 0; i < 5; ++i) EXPECT_EQ(drawFrame(), 0) << "all of its glyphs are shown";
    const int pages = atlas.PageCount();
    EXPECT_GT(pages, 1);
    // Another size makes new glyphs, which are added until one more page is needed. That is growth
    // again, so the atlas may start over.
    for (uint32_t glyph = 40; atlas.PageCount() == pages; ++glyph) atlas.Find(font, glyph, {.size = 25});
    atlas.RestartIfFull();
    EXPECT_EQ(atlas.PageCount(), 1) << "it doesn't grow for ever";
}

} // namespace
