/*
 * Draws a battle text in two layers, one with a wider outline that forms a rim, beside an optional
 * icon, and moves it along a planned BattleTextMotion. SetMsgText has to come before SetIcon,
 * which measures the text to centre both, and GetSize relies on the results of the two. Play
 * stores the motion; from then on, OnFrame takes position, scale and alpha from it by the game
 * clock, and deactivates the object at the end.
 */
#include "battle/presentation/texts/BattleTextSprite.h"

#include "battle/presentation/texts/IBattleFontManager.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Sprite.h"
#include "engine/stage/SpriteRenderer.h"
#include "engine/stage/WorldText.h"
#include "engine/text/Markup.h"

#include <algorithm>

REFLECT(BattleTextSprite, Component) {
    FIELDS(iconImage, msgText, rimText);
}

/// Returns the colour from the text's markup, if any, because the outline needs the same one.
static Color FindColor(const std::string& text, const Color& defaultColor) {
    Markup markup;
    markup.Parse(text, true);
    // Only the first run counts, so a colour that starts later in the text is ignored.
    return markup.Runs().front().color.value_or(defaultColor);
}

/// Measures the translated text, because `text` may contain a key.
static Vec2 Measure(const WorldText& text) {
    const std::string& key = text.GetText();
    const std::string_view shownText = ShownText::translate ? ShownText::translate(key) : key;
    return text.Measure(shownText);
}

void BattleTextSprite::SetMsgText(const std::string& text, const Color& defaultColor,
                                  const BattleFontMaterialContain* font) {
    const Color color = FindColor(text, defaultColor);
    const auto showLayer = [&](WorldText& layer, const Color& layerColor, float outline) {
        layer.SetText(text);
        layer.SetColor(layerColor);
        layer.Set<&TextStyle::outlineColor>(layerColor.WithAlpha(1));
        if (!font) return;
        layer.SetFont(font->font);
        // The font gives its outlines as shares of the text size.
        layer.Set<&TextStyle::outline>(outline * layer.Get<&TextStyle::size>());
    };
    showLayer(*msgText, color, font ? font->stroke : 0);
    // Clears the rim, which may still show an earlier text that had a font.
    if (!font) return rimText->SetText("");
    // Weighted by how bright each colour appears to the eye.
    const float brightness = color.r * 0.3f + color.g * 0.59f + color.b * 0.11f;
    // Pure yellow has a brightness of 0.89 and gets the rim for light colours; pure red has 0.3
    // and gets the other.
    const Color& rimColor = brightness > 0.55f ? font->rimColorOfLight : font->rimColor;
    // The rim's outline includes the stroke, since only what extends beyond the stroke can be seen
    // around it.
    showLayer(*rimText, rimColor, font->stroke + font->rim);
}

void BattleTextSprite::SetIcon(const std::shared_ptr<const Sprite>& icon) {
    iconImage->GetObject()->SetActive(icon != nullptr);
    float textX = 0;
    if (icon) {
        iconImage->SetSprite(icon);
        // The icon and the text are centred together.
        const float iconWidth = icon->GetWorldSize().x * iconImage->GetTransform()->GetLocalScale().x;
        const float textWidth = Measure(*msgText).x;
        const float gap = iconWidth * 0.1f;
        iconImage->GetTransform()->SetLocalPosition({-textWidth / 2 - gap, 0});
        // With an icon 0.4 wide and a text 1 wide, the icon's centre is at -0.54 and the text's at
        // 0.2. Together they reach from -0.74 to 0.7, with a gap of 0.04 between them.
        textX = iconWidth / 2;
    }
    for (WorldText* layer : {msgText.Get(), rimText.Get()})
        layer->GetTransform()->SetLocalPosition({textX, 0});
}

void BattleTextSprite::SetAlpha(float alpha) {
    iconImage->SetColor(iconImage->GetColor().WithAlpha(alpha));
    for (WorldText* layer : {msgText.Get(), rimText.Get()})
        layer->SetColor(layer->GetColor().WithAlpha(alpha));
}

Vec2 BattleTextSprite::GetSize() const {
    const Vec2 size = Measure(*msgText);
    // A hidden icon can still hold the sprite of an earlier text, which must not add to the size.
    if (!iconImage->GetObject()->IsActive()) return size;
    const Vec2 icon = iconImage->GetSprite()->GetWorldSize() * iconImage->GetTransform()->GetLocalScale();
    return {size.x + icon.x, std::max(size.y, icon.y)};
}

void BattleTextSprite::Play(const BattleTextMotion& planned) {
    motion = planned;
    // Numbers are drawn in front of words.
    if (motion.mode == BattleTextMode::Jump) {
        GetObject()->SetAsLastSibling();
    } else {
        GetObject()->SetAsFirstSibling();
    }
    // Applies the motion at once, so that the text isn't left with the position and scale of an
    // earlier one until the next frame.
    OnFrame();
}

void BattleTextSprite::OnFrame() {
    const auto [position, scale, alpha] = motion.GetLook(Clock::Time());
    GetTransform()->SetPosition(position);
    GetTransform()->SetLocalScale({scale, scale});
    SetAlpha(alpha);
    // Play doesn't activate the object, so it has to be active again before another motion can
    // run.
    if (motion.IsOver(Clock::Time())) GetObject()->SetActive(false);
}
