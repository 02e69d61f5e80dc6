/*
 * Tests the localization manager from reading tables to the text that labels show. A provider
 * function supplies tables, the manager merges them for one locale, and lookups, built-in English
 * fallbacks and LocalizedText components draw on the result. A language switch calls the provider
 * again and informs listeners, and active components refresh their labels. Manager and scene are
 * global, so the teardown empties both; tests that build labels load their tables first.
 */
#include "localization/LocalizationManager.h"
#include "localization/texts/ColiseumTexts.h"
#include "localization/texts/TournamentTexts.h"

#include "engine/core/Frame.h"
#include "engine/core/Log.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Date.h"
#include "engine/stage/ShownText.h"
#include "engine/ui/Label.h"
#include "localization/FormatTimeAgo.h"
#include "localization/LocText.h"
#include "localization/LocalizedText.h"

#include <gtest/gtest.h>

using namespace LocalizationManager;

namespace {

class LocalizationTest : public testing::Test {
protected:
    void TearDown() override {
        Load({});
        Frame::Shutdown();
    }

    static bool Load(const std::vector<std::string>& tables, const std::string& locale = "en") {
        // The lambda holds its own copy of the tables, because the manager calls it again on a
        // later language switch.
        return Init([tables] { return tables; }, locale);
    }
};

TEST_F(LocalizationTest, ReadsTables) {
    // Covers a blank first line, Windows line ends, rows with missing cells, a row without a key
    // and quoted text. A cell of [] stands for a text that is deliberately empty, while an empty
    // cell means that there is none.
    const std::string table = "\n"
                              "id,en,es,zh,ja,vi\r\n"
                              "play,Play,Jugar,,,\n"
                              "stop,Stop,Parar\n"
                              "empty,[],[]\n"
                              "none,,\n"
                              ",lost,perdido\n"
                              "lines,\"One\\n\"\"two\"\", three\",Uno\n"
                              "plain,a\\nb,b\n";
    // The columns are in another order, with blanks, other letter case and an unknown column.
    // Empty cells don't erase earlier texts: stop keeps its English Stop but gets the Spanish
    // Detener, and play keeps Jugar but becomes Start in English.
    const std::string update = "note, VI ,Es,id,en\n"
                               "x,x,Detener,stop,\n"
                               "x,x,,play,Start\n";
    const struct {
        const char* locale;
        const char* key;
        const char* text; // null if the language lacks it
    } cases[] = {
        {"en", "play", "Start"},  {"en", "stop", "Stop"},  {"en", "empty", ""},
        {"en", "none", nullptr},  {"en", "", nullptr},     {"en", "lines", "One\n\"two\", three"},
        {"en", "plain", "a\\nb"}, {"es", "play", "Jugar"}, {"es", "stop", "Detener"},
        {"vi", "stop", "x"},      {"zh", "play", nullptr}, {"fr", "play", "Start"},
    };
    // A language without a column, such as fr, gets the English text but keeps its own locale
    // name. A language whose column is there but has an empty cell, such as zh for play, lacks the
    // text.
    for (const auto& one : cases) {
        SCOPED_TRACE(fmt::format("{} in {}", one.key, one.locale));
        EXPECT_TRUE(Load({table, update}, one.locale));
        EXPECT_EQ(CurrentLocale(), one.locale);
        EXPECT_EQ(Has(one.key), one.text != nullptr);
        // A missing text comes back as its key, so only Has can tell a missing text from one that
        // equals its key.
        EXPECT_EQ(GetLocalization(one.key), one.text ? one.text : one.key);
    }
}

TEST_F(LocalizationTest, SkipsInvalidTables) {
    const char* good = "id,en\nplay,Play";
    // Each of these is loaded after a good table and must neither stop the load nor change what
    // the good one gave. Among them are a language given twice, an unclosed quote, a row that is
    // too short and very long runs of quotes and commas.
    for (const std::string& bad :
         {std::string(), std::string("\n\r\n,,,"), std::string("id,EN,en\nplay,a,b"),
          std::string("key,text\nplay,a"), std::string("id,en\n\"play"), std::string("id,en\nplay"),
          std::string("{\"json\": [1, 2]}"), std::string("\0\xff\xfe,\"\"\"\\", 7), std::string(100'000, '"'),
          std::string(100'000, ',')}) {
        const Log::Capture log;
        EXPECT_TRUE(Load({good, bad})) << bad.substr(0, 20);
        EXPECT_EQ(GetLocalization("play"), "Play") << bad.substr(0, 20);
    }
    const Log::Capture log;
    Load({"id,en,en\nplay,a,b"});
    // The log names the refused header, with its cells joined by a comma and a blank.
    EXPECT_TRUE(log.Contains("id, en, en"));
    EXPECT_FALSE(Has("play"));
}

TEST_F(LocalizationTest, InsertsArguments) {
    // Each {N} takes the next token, and numbered marks pick theirs by index from zero. Marks
    // without a token become empty once there is at least one token, but an empty token list
    // leaves the text as it is. With 3 and 5, {1} of {0} gives 5 of 3, and {2} gives nothing.
    // Inserted text isn't searched for marks again.
    const struct {
        const char* text;
        std::vector<Any> tokens;
        const char* result;
    } cases[] = {
        {"Win {N} of {N}", {3, 5}, "Win 3 of 5"},
        {"Win {N} of {N}", {3}, "Win 3 of "},
        {"{N}-{N}", {"a"}, "a-"},
        {"{N}-{N}", {Any(), "b"}, "-b"},
        {"{N}", {"{N}", "again"}, "{N}"},
        {"{n} {N", {1}, "{n} {N"},
        {"Win {N}", {}, "Win {N}"},
        {"None", {1, 2}, "None"},
        {"{1} of {0}; {1} of {2}{", {3, 5}, "5 of 3; 5 of {"},
        {"{N}{N}{N}", {1.5, true, "x"}, "1.5truex"},
    };
    for (const auto& one : cases) {
        // The text is passed as an argument, so fmt leaves its braces alone.
        Load({fmt::format("id,en\nkey,{}", one.text)});
        EXPECT_EQ(GetLocalization("key", one.tokens), one.result) << one.text;
    }
    EXPECT_EQ(GetLocalization("missing", {1}), "missing");
}

TEST_F(LocalizationTest, RecoversFromAFailedLanguageSwitch) {
    std::vector<std::string> tables = {"id,en,ja\nplay,Play,プレイ"};
    int reads = 0;
    std::string told;
    // The listener has a name because the same object is needed to remove it at the end.
    const Callback<std::string, bool> listen(
        [&](const std::string& locale, bool hasSucceeded) { told += locale + (hasSucceeded ? "+ " : "- "); });
    onSwitchedLanguage.Add(listen);
    const auto readTables = [&] {
        ++reads;
        return tables;
    };
    Init(readTables, "en");
    // Switching to the current language succeeds without another read; the second argument forces
    // one.
    EXPECT_TRUE(SwitchLanguage("en"));
    EXPECT_EQ(reads, 1);
    EXPECT_TRUE(SwitchLanguage("en", true));
    EXPECT_EQ(reads, 2);

    // Leaves the provider with no tables, so the next switch has nothing to load. The old texts
    // are gone after that, though the locale stays en.
    const auto kept = std::exchange(tables, {});
    EXPECT_FALSE(SwitchLanguage("ja"));
    EXPECT_EQ(CurrentLocale(), "en");
    EXPECT_FALSE(Has("play"));

    tables = kept;
    // The locale is already en, but the tables are read again because the failed switch left none.
    EXPECT_TRUE(SwitchLanguage("en"));
    EXPECT_EQ(GetLocalization("play"), "Play");
    // A failed switch is reported too, with the locale that was asked for and not the one that
    // stayed.
    EXPECT_EQ(told, "en+ en+ ja- en+ ");
    // The listener refers to local variables of this test, while the event outlives it.
    onSwitchedLanguage.Remove(listen);
}

TEST_F(LocalizationTest, FallsBackToEnglishWithoutATable) {
    Load({});
    EXPECT_EQ(LocText::Ok(), "OK");
    // This lookup passes no built-in English, so the key itself is returned.
    EXPECT_EQ(LocText::Get("achievement.7.name"), "achievement.7.name");
    EXPECT_EQ(LocText::Coliseum::ExtraRewardDescription(5), "Win 5 battles in a row.");
    const Date day = Date::Of(2023, 5, 1);
    EXPECT_EQ(LocText::Tournament::GpDateText(day),
              "GP from this session counts for <color=yellow>5/1/2023 UTC</color>.");

    // Texts of the table win over the built-in English, even an empty one written as []. A text
    // without a mark simply drops the number.
    Load({"id,en,ja\n"
          "locid.ok,Fine,\n"
          "locid.retry,[],\n"
          "coliseum.extra_reward_desc,Win!,"});
    EXPECT_EQ(LocText::Ok(), "Fine");
    EXPECT_EQ(LocText::Retry(), "");
    EXPECT_EQ(LocText::Coliseum::ExtraRewardDescription(5), "Win!");
    SwitchLanguage("ja");
    // The Japanese cell is empty, so the built-in OK is used and not Fine from the English column.
    EXPECT_EQ(LocText::Ok(), "OK");
}

TEST_F(LocalizationTest, FormatsTimeAgo) {
    Load(
        {"id,en\nlocid.time.ago.1s,now\nlocid.time.ago.s,{N}s\nlocid.time.ago.1m,a "
         "minute\nlocid.time.ago.m,{N}m\n"
         "locid.time.ago.1h,an hour\nlocid.time.ago.h,{N}h\nlocid.time.ago.1d,a day\nlocid.time.ago.d,{N}d"});
    // Ages are rounded down to whole units, and one unit has its own text. 7199 seconds are one
    // second short of two hours and give an hour; 172,800 are exactly two days and give 2d. A time
    // in the future counts as now.
    const std::pair<int, const char*> ages[] = {
        {-10, "now"},  {1, "now"},        {59, "59s"},     {60, "a minute"},   {119, "a minute"},
        {3599, "59m"}, {7199, "an hour"}, {86'399, "23h"}, {172'799, "a day"}, {172'800, "2d"}};
    for (const auto& [seconds, text] : ages) EXPECT_EQ(FormatTimeAgo(seconds), text) << seconds;
}

TEST_F(LocalizationTest, TextsOnScreenFollowTheLanguage) {
    const std::vector<std::string> tables = {"id,en,es\n"
                                             "locid.ok,OK,Aceptar\n"
                                             "wins,{N} wins in  a rOW,{N} victorias\n"
                                             "only,english,\n"};
    Load(tables);
    Label* fixed = SceneObject::CreateRect("fixed")->AddComponent<Label>();
    // A plain label given a key is measured by its translation, as the check of its preferred size
    // shows after the switch.
    fixed->SetText("locid.ok");
    Label* label = SceneObject::CreateRect("label")->AddComponent<Label>();
    auto* text = label->GetObject()->AddComponent<LocalizedText>();
    text->fallback = "hM";

    text->SetTokens({1});
    EXPECT_EQ(label->GetText(), "") << "it has no key yet";
    const std::pair<LocalizedText::TextType, const char*> styles[] = {
        {LocalizedText::TextType::Original, "éa wins in  a rOW"},
        {LocalizedText::TextType::Upper, "ÉA WINS IN  A ROW"},
        {LocalizedText::TextType::Lower, "éa wins in  a row"},
        {LocalizedText::TextType::Capitalized, "Éa Wins In  A Row"},
        {LocalizedText::TextType::Sentence, "Éa wins in  a row"},
    };
    // The style is set before the key, since setting the key writes the label. The last style,
    // Sentence, stays in force for the checks after the loop.
    for (const auto& [style, shown] : styles) {
        text->textType = style;
        text->SetLocalization("wins", {"éa"});
        EXPECT_EQ(label->GetText(), shown);
    }
    SwitchLanguage("es");
    // The component keeps its key and tokens, so the switch alone rebuilds the text.
    EXPECT_EQ(label->GetText(), "Éa victorias");
    EXPECT_EQ(fixed->GetPreferredSize(0), fixed->Measure("Aceptar").x);

    text->SetLocalization("only");
    EXPECT_EQ(label->GetText(), "hM") << "the text type doesn't apply to the fallback";
    // An inactive object ignores the switch and catches up when it becomes active again.
    label->GetObject()->SetActive(false);
    SwitchLanguage("en");
    EXPECT_EQ(label->GetText(), "hM");
    label->GetObject()->SetActive(true);
    EXPECT_EQ(label->GetText(), "English");
}

TEST_F(LocalizationTest, SavesATextStylePerLanguage) {
    Load({"id,en,vi\nkey,a,c"});
    Label* label = SceneObject::CreateRect("label")->AddComponent<Label>();
    auto* text = label->GetObject()->AddComponent<LocalizedText>();
    text->SetLocalization("key");
    const auto save = [&](const char* locale, float size) {
        label->Set<&TextStyle::size>(size);
        text->SaveConfig(locale);
    };
    save("vi", 26);
    save("en", 40);
    save("", 50);
    save("vi", 28);
    // Four saves leave two entries: an empty locale adds none, and the second vi adds no new one.
    // The entries are ordered by locale, not by the time of saving.
    ASSERT_EQ(text->fontConfigs.size(), 2u);
    EXPECT_EQ(text->fontConfigs[0].locale + text->fontConfigs[1].locale, "envi");
    SwitchLanguage("vi");
    // Applies the English style while vi is the language, which gives the label a size that
    // differs from the one saved for vi.
    text->ApplyConfig(text->fontConfigs[0]);
    EXPECT_EQ(label->GetStyle().size, 40);
    SwitchLanguage("en");
    SwitchLanguage("vi");
    EXPECT_EQ(label->GetStyle().size, 40) << "saved styles aren't applied by themselves";
}

} // namespace
