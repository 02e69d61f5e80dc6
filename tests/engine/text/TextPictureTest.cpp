/*
 * Lays out samples in many languages and styles, paints them from top to bottom onto one sheet and
 * saves it as a picture. A local function does the work for each sample and returns the height it
 * used, which the caller subtracts from the shared top edge; samples in the same row leave that
 * edge alone until the row is done. The only automatic check is that each sample paints more than
 * 300 pixels, and the rest is left to the eye. The font language is global, so it is set before
 * the samples it applies to.
 */
#include "TextPicture.h"

#include "ProjectFiles.h"
#include "engine/text/FontSet.h"

#include <gtest/gtest.h>

#include <cmath>

namespace {

/// Saves a sheet of everything that a text can do, for people to look at: text.png in the build folder.
TEST(TextSheet, ShowsAllLanguagesAndStyles) {
    TextPicture sheet(1100, 800, {0.13f, 0.16f, 0.24f});
    // The upper edge of the next sample. y points up, so it shrinks as the sheet fills.
    float top = 785;
    const auto show = [&](std::string_view text, TextStyle style, Vec2 box, float x = 20) {
        TextLayout layout;
        layout.Set(text, style);
        // A height of 0 asks for as much as the text needs, at the box's width if it wraps.
        if (box.y == 0) box.y = layout.PreferredSize(style.wrap ? box.x : 0).y;
        layout.Arrange(box);
        // A whole number of rows keeps the text and its background aligned.
        box.y = std::ceil(box.y);
        sheet.Fill({x, top - box.y, box.x, box.y}, {0.2f, 0.24f, 0.34f});
        EXPECT_GT(sheet.Draw(layout, {x, top - box.y}), 300) << text;
        for (const TextSprite& sprite : layout.Sprites()) {
            // The layout only reserves a place for a sprite, relative to the box's lower left
            // corner. An orange block marks it here.
            sheet.Fill(
                {x + sprite.place.x, top - box.y + sprite.place.y, sprite.place.width, sprite.place.height},
                {1, 0.7f, 0.1f});
        }
        // Includes a gap of 10 to the next sample.
        return box.y + 10;
    };

    TextStyle body;
    body.size = 24;
    FontSet::SetLanguage("en");
    top -= show("English: Win straight 5 battles without losing a single one! AVAST To. fi", body, {1060, 0});
    top -= show("Español: ¡Tu cofre está lleno! ¿Quieres añadir más compañeros al gremio?", body, {1060, 0});
    FontSet::SetLanguage("vi");
    top -= show("Tiếng Việt: Chuỗi chiến thắng của bạn đã kết thúc, hãy thử lại lần nữa nhé! ỡ ặ ễ", body,
                {1060, 0});
    // The same kind of Vietnamese letters as above, but built from base letters and combining
    // accents, to compare the two by eye.
    top -= show("Decomposed: Tie\u0302\u0301ng Vie\u0323\u0302t, chie\u0302\u0301n tha\u0306\u0301ng", body,
                {1060, 0});
    FontSet::SetLanguage("zh");
    // The characters 直骨角次 appear here and in the Japanese line below, because their usual shapes
    // differ between the two languages.
    top -= show("中文：连续赢得五场战斗，直骨角次 “胜利”就在眼前！Level 12 奖励", body, {1060, 0});
    FontSet::SetLanguage("ja");
    top -= show("日本語：五連勝を達成しよう！直骨角次 カードを選んでください。Level 12", body, {1060, 0});
    FontSet::SetLanguage("en");
    top -= show("Chat: gg 👍🏽 🎉 👨‍👩‍👧 🇻🇳 ❤️ ★ ☺ © Привет 안녕 "
                "สวัสดี "
                "مرحبا",
                body, {1060, 0});

    TextStyle title = body;
    title.size = 40;
    title.bold = true;
    title.outline = 3;
    title.align = TextAlign::Center;
    title.color = {1, 0.85f, 0.3f};
    top -= show("VICTORY! Chiến thắng 胜利", title, {1060, 0});

    top -= show(
        "Ends in: <color=#00FFE0>2d 4h</color>  <b>bold</b> <i>italic</i> <b><i>both</i></b> "
        "<u>underlined</u> "
        "<size=34>big</size> <size=70%>small</size> <alpha=#60>faint<alpha=#FF> <sprite name=\"coin\"> coin "
        "<link=\"Shop()\"><color=#5af>a link</color></link> 3 < 5 <unknown> <b>中文粗体 <i>斜体</i></b>",
        body, {1060, 0});

    const std::string_view story =
        "Ranking points decay daily at 00:00 UTC. Players above 2,000 points lose two "
        "percent each day until they fight again in the arena, and earn it all back.";
    TextStyle column = body;
    column.size = 18;
    float x = 20;
    float tallest = 0;
    for (const TextAlign align :
         {TextAlign::Left, TextAlign::Center, TextAlign::Right, TextAlign::Justified}) {
        column.align = align;
        // The four columns stand side by side, 255 wide and 268 apart, so the row is as high as
        // its tallest one.
        tallest = std::max(tallest, show(story, column, {255, 0}, x));
        x += 268;
    }
    top -= tallest;

    TextStyle cut = column;
    cut.align = TextAlign::Left;
    cut.overflow = TextOverflow::Ellipsis;
    // The returned height is ignored until the last of the four boxes, since all of them are 70
    // high and share a row.
    show(story, cut, {255, 70}, 20);
    cut.wrap = false;
    show(story, cut, {255, 70}, 288);
    TextStyle fit = column;
    fit.align = TextAlign::Center;
    fit.vertical = TextVerticalAlign::Middle;
    fit.bestFit = true;
    show("Best fit", fit, {255, 70}, 556);
    top -= show(story, fit, {255, 70}, 824);

    FontSet::SetLanguage("zh");
    cut.wrap = true;
    show("每天零点排名分数会下降，超过两千分的玩家每天会失去百分之二的分数，直到他们再次在竞技场战斗为止。",
         cut, {255, 70}, 20);
    FontSet::SetLanguage("ja");
    // Stands beside the Chinese text, and the small print below fills the space to the right of
    // both. Only the small print moves the top edge on.
    show("ランキングポイントは毎日０時に減少します。「２０００」ポイントを超えるプレイヤーはご注意ください。",
         column, {255, 0}, 288);
    FontSet::SetLanguage("en");
    column.align = TextAlign::Left;
    for (const float size : {10.f, 12.f, 14.f, 16.f}) {
        column.size = size;
        top -= show("Small print stays readable: Điều khoản 利用規約 0123456789 illi WAVE", column, {520, 0},
                    556);
    }
    sheet.Save(BuildFile("text.png"));
}

} // namespace
