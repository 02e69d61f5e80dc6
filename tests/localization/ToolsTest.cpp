/*
 * Tests the helpers for editing localization: a sheet reader, a small text cache, fonts per
 * language and the extraction of texts from a screen. Each test stands alone. The last two go
 * through saved data, as JSON or as a CSV file, and read it back to show that nothing was lost on
 * the way.
 */
#include "ProjectFiles.h"
#include "engine/core/Frame.h"
#include "engine/core/Resources.h"
#include "engine/core/SceneObject.h"
#include "engine/data/JsonRecord.h"
#include "engine/platform/Files.h"
#include "engine/text/TextStyle.h"
#include "engine/ui/Label.h"
#include "localization/LocalizationManager.h"
#include "localization/LocalizedText.h"
#include "localization/tools/CSVSheet.h"
#include "localization/tools/ExtractLocalizedTexts.h"
#include "localization/tools/LocaleAsset.h"
#include "localization/tools/LocalizationCache.h"

#include <gtest/gtest.h>

#include <filesystem>

namespace {

TEST(LocalizationToolsTest, SheetsReturnCells) {
    CSVSheet sheet;
    sheet.LoadContent("id,count,share\na,12,0.5\nb,12x,");
    // The header counts as a row, so the data starts at row 1.
    EXPECT_EQ(sheet.NumberRow(), 3);
    EXPECT_EQ(sheet.GetValue(1, "count"), "12");
    EXPECT_EQ(sheet.GetValue(-1, 0) + sheet.GetValue(9, 0) + sheet.GetValue(0, -1) + sheet.GetValue(0, 9),
              "");
    EXPECT_EQ(sheet.GetValueInt(1, "count"), 12);
    // A cell has to be a number as a whole: 12x gives the default 7 and not 12. An empty cell
    // gives the default as well.
    EXPECT_EQ(sheet.GetValueInt(2, "count", 7), 7);
    EXPECT_EQ(sheet.GetValueFloat(1, "share"), 0.5f);
    EXPECT_EQ(sheet.GetValueFloat(2, "share", 2), 2);
}

TEST(LocalizationToolsTest, CacheKeepsTheFirstText) {
    LocalizationCache texts;
    // The first table that has a text wins, the reverse of the manager, where later tables replace
    // earlier ones. An empty cell doesn't count, so b comes from the second table.
    texts.Load({"id,en\na,One {N}\nb,", "id,en,es\na,Two\nb,Three"});
    EXPECT_EQ(texts.GetLocalization("a", {5}), "One 5");
    EXPECT_EQ(texts.GetLocalization("b") + texts.GetLocalization("c"), "Threec");
}

TEST(LocalizationToolsTest, FontsAreSavedPerLanguage) {
    Resources::AddFolder(ProjectFile("assets"));
    LocaleAsset asset;
    asset.Init();
    const auto codes = [](const std::vector<LanguageCode>& list) {
        std::string all;
        for (const LanguageCode& one : list) all += one.Code + " ";
        return all;
    };
    EXPECT_EQ(codes(asset.DefaultListLC()), "en ja zh es ");
    EXPECT_EQ(codes(asset.FilterCC("VI")), "vi vi ") << "by its code and by its name";
    // Nothing has been changed yet, so there is nothing to save.
    EXPECT_FALSE(asset.Save());

    const LocaleFontConfig large{.locale = "ja", .fontSize = 40}, small{.locale = "ja", .fontSize = 20};
    EXPECT_TRUE(asset.AddNewFont("ja", large));
    // AddNewFont only accepts a language that has no font; AddFont appends to the existing ones.
    EXPECT_FALSE(asset.AddNewFont("ja", small));
    asset.AddFont("ja", small);
    asset.AddFont("en", small);
    asset.Remove("en", small);
    // The list leaves out languages that have a font. Removing its only font brings en back.
    EXPECT_EQ(codes(asset.DefaultListLC()), "en zh es ");
    EXPECT_TRUE(asset.Save());

    auto read = JsonRecord::Read<LocaleAsset>(JsonRecord::ToText(asset));
    ASSERT_TRUE(read);
    read->Init();
    ASSERT_TRUE(read->GetFirstFont("ja"));
    EXPECT_EQ(read->GetFirstFont("ja")->fonts, (std::vector{large, small}));
    EXPECT_EQ(read->Fonts.size(), 1u);
    EXPECT_FALSE(read->GetFirstFont("en"));
    Resources::ClearFolders();
}

TEST(LocalizationToolsTest, TextsOfAScreenAreExtracted) {
    const auto before = std::filesystem::current_path();
    const auto folder = std::filesystem::temp_directory_path() / ("tools" + std::to_string(getpid()));
    std::filesystem::create_directories(folder);
    // The tool writes its table to the current folder, so the test moves to a temporary one and
    // returns before deleting it.
    std::filesystem::current_path(folder);

    SceneObject* screen = SceneObject::CreateRect("MyShop");
    for (const char* text : {"Say \"hi\", now", "Line\nbreak"}) {
        // Object names become keys: TitleText in MyShop turns into my_shop.title_text, and
        // noteText into my_shop.note_text.
        SceneObject* object = SceneObject::CreateRect(text[0] == 'S' ? "TitleText" : "noteText", screen);
        object->AddComponent<Label>()->SetText(text);
    }
    // Hidden objects have to be extracted too.
    screen->GetChildren()[1]->SetActive(false);
    auto* tool = screen->AddComponent<ExtractLocalizedTexts>();
    tool->AddLocalizedComponents();
    tool->ExtractKeys();

    const std::string table = Files::Read("MyShop.csv").value_or("");
    EXPECT_TRUE(table.starts_with("\"id\",\"en\",\"es\",\"zh\",\"ja\",\"vi\"\n")) << table;
    // Reading the table through the manager proves that quotes, commas and line breaks were
    // escaped in the form it expects.
    LocalizationManager::Init([table] { return std::vector{table}; }, "en");
    EXPECT_EQ(LocalizationManager::GetLocalization("my_shop.title_text"), "Say \"hi\", now");
    EXPECT_EQ(LocalizationManager::GetLocalization("my_shop.note_text"), "Line\nbreak");

    Frame::Shutdown();
    std::filesystem::current_path(before);
    std::filesystem::remove_all(folder);
}

} // namespace
