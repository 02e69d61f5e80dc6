#include "battle/presentation/texts/BattleTextSprite.h"

#include "battle/presentation/texts/IBattleFontManager.h"
#include "engine/animation/Tween.h"
#include "engine/core/Later.h"
#include "engine/core/Random.h"
#include "engine/core/Reflect.h"
#include "engine/graphics/Sprite.h"
#include "engine/stage/SpriteRenderer.h"
#include "engine/stage/WorldText.h"
#include "engine/text/Markup.h"

#include <algorithm>
#include <limits>

REFLECT(BattleTextSprite, Component) {
    FIELDS(iconImage, msgText, rimText);
}

/// How high texts go, in units of the world.
static constexpr float Rise = 2;

/// The markup may have a colour of its own for the text, which its outline needs, too.
static Color FindColor(const std::string& text, const Color& otherwise) {
    Markup markup;
    markup.Parse(text, true);
    return markup.Runs().front().color.value_or(otherwise);
}

void BattleTextSprite::SetMsgText(const std::string& text, const Color& usual,
                                  const BattleFontMaterialContain* font) {
    const Color color = FindColor(text, usual);
    const auto show = [&](WorldText& layer, const Color& ink, float outline) {
        layer.SetText(text);
        layer.SetColor(ink);
        layer.Set<&TextStyle::outlineColor>(ink.WithAlpha(1));
        if (!font) return;
        layer.SetFont(font->font);
        layer.Set<&TextStyle::outline>(outline * layer.Get<&TextStyle::size>());
    };
    show(*msgText, color, font ? font->stroke : 0);
    if (!font) return rimText->SetText("");
    // As bright as the eye finds it.
    const bool isLight = color.r * 0.3f + color.g * 0.59f + color.b * 0.11f > 0.55f;
    show(*rimText, isLight ? font->rimColorOfLight : font->rimColor, font->stroke + font->rim);
}

void BattleTextSprite::SetIcon(const std::shared_ptr<const Sprite>& icon) {
    iconImage->GetObject()->SetActive(icon != nullptr);
    float shift = 0;
    if (icon) {
        iconImage->SetSprite(icon);
        // Text and icon stand in the middle together.
        const float width = icon->GetWorldSize().x * iconImage->GetTransform()->GetLocalScale().x;
        shift = width / 2;
        const float textWidth = msgText->Measure(msgText->GetText()).x;
        iconImage->GetTransform()->SetLocalPosition({-textWidth / 2 - width * 0.1f, 0});
    }
    for (WorldText* layer : {msgText.Get(), rimText.Get()})
        layer->GetTransform()->SetLocalPosition({shift, 0});
}

void BattleTextSprite::SetAlpha(float alpha) {
    iconImage->SetColor(iconImage->GetColor().WithAlpha(alpha));
    for (WorldText* layer : {msgText.Get(), rimText.Get()})
        layer->SetColor(layer->GetColor().WithAlpha(alpha));
}

void BattleTextSprite::SetTransitionMode(BattleTextMode mode, float delay) {
    pendingTransitionMode = mode;
    // Numbers over words.
    mode == BattleTextMode::Jump ? GetObject()->SetAsLastSibling() : GetObject()->SetAsFirstSibling();
    SetAlpha(delay > 0 ? 0 : 1);
    if (delay > 0) {
        Later::Call(delay, {this, &BattleTextSprite::DoTransition});
    } else {
        DoTransition();
    }
}

void BattleTextSprite::DoTransition() {
    SetAlpha(1);
    GetTransform()->SetLocalScale({1, 1});
    switch (pendingTransitionMode) {
    case BattleTextMode::Jump:
        return MakeJumpText(Rise);
    case BattleTextMode::Explode:
        return PunchExplode(Rise);
    default:
        return PunchUp(Rise);
    }
}

void BattleTextSprite::MakeJumpText(float height) {
    const Vec2 start = GetTransform()->GetPosition();
    landingPlace = {FindLandingPlace(), start.y};
    Tween::JumpTo(this, landingPlace, height, 1).Then(this, &BattleTextSprite::Free);
}

/// Chance decides, but of a few places it takes the one with the most room, so that the numbers of several
/// fighters don't cover one another.
float BattleTextSprite::FindLandingPlace() const {
    const Vec2 start = GetTransform()->GetPosition();
    float best = start.x;
    float mostRoom = -1;
    for (int i = 0; i < 6; ++i) {
        const float x = start.x + Random::Float(-2, 2);
        float room = std::numeric_limits<float>::max();
        for (const SceneObject* sibling : GetObject()->GetParent()->GetChildren()) {
            const auto* other = sibling->GetComponent<BattleTextSprite>();
            if (!other || other == this || !sibling->IsActive()) continue;
            room = std::min(room, (other->landingPlace - Vec2{x, start.y}).Length());
        }
        if (room > mostRoom) {
            mostRoom = room;
            best = x;
        }
    }
    return best;
}

void BattleTextSprite::PunchUp(float rise) {
    constexpr float wordScale = 0.75f; // words are longer than numbers, and matter less
    const Vec2 start = GetTransform()->GetPosition();
    const auto show = [this, start, rise](float t) {
        const float shown = t < 0.3f ? t / 0.3f : t < 0.5f ? 1 : 1 - (t - 0.5f) * 2;
        SetAlpha(shown);
        GetTransform()->SetLocalScale(Vec2{0.5f, 0.5f} * (1 + shown) * wordScale);
        GetTransform()->SetPosition(start + Vec2{0, t * rise});
    };
    show(0);
    Tween::Value(this, 0, 1, 2, show).Then(this, &BattleTextSprite::Free);
}

void BattleTextSprite::PunchExplode(float rise) {
    Tween::PunchScale(this, {1, 1}, 0.2f, 2, 0.5f);
    Tween::MoveTo(this, {Tween::Keep, GetTransform()->GetPosition().y + rise}, 1)
        .Ease(Ease::OutSine)
        .Then(this, &BattleTextSprite::Free);
}

void BattleTextSprite::Free() {
    GetObject()->SetActive(false);
}
