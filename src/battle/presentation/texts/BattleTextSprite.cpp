#include "battle/presentation/texts/BattleTextSprite.h"

#include "battle/presentation/texts/IBattleFontManager.h"
#include "engine/animation/Tween.h"
#include "engine/core/Clock.h"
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
/// Over the fighter's health, but not as far as who stands behind.
static constexpr float NumberRise = 1.5f;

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
    place = GetTransform()->GetPosition();
    if (mode == BattleTextMode::PunchUp) delay = std::max(delay, FindWaitForWords());
    startTime = Clock::Time() + delay;
    // Numbers over words.
    mode == BattleTextMode::Jump ? GetObject()->SetAsLastSibling() : GetObject()->SetAsFirstSibling();
    SetAlpha(delay > 0 ? 0 : 1);
    if (delay > 0) {
        Later::Call(delay, {this, &BattleTextSprite::DoTransition});
    } else {
        DoTransition();
    }
}

std::vector<const BattleTextSprite*> BattleTextSprite::FindOthers() const {
    std::vector<const BattleTextSprite*> others;
    for (const SceneObject* sibling : GetObject()->GetParent()->GetChildren()) {
        const auto* other = sibling->GetComponent<BattleTextSprite>();
        const bool isSuch = other && other->pendingTransitionMode == pendingTransitionMode;
        if (isSuch && other != this && sibling->IsActive()) others.push_back(other);
    }
    return others;
}

float BattleTextSprite::FindWaitForWords() const {
    constexpr Vec2 room = {2.2f, 0.6f};
    constexpr double gap = 0.4; // until the one before is high enough
    double free = 0;
    for (const auto* other : FindOthers()) {
        const Vec2 way = other->place - place;
        if (std::abs(way.x) < room.x && std::abs(way.y) < room.y)
            free = std::max(free, other->startTime + gap);
    }
    return static_cast<float>(free - Clock::Time());
}

void BattleTextSprite::DoTransition() {
    SetAlpha(1);
    GetTransform()->SetLocalScale({1, 1});
    switch (pendingTransitionMode) {
    case BattleTextMode::Jump:
        return MakeJumpText(NumberRise);
    case BattleTextMode::Explode:
        return PunchExplode(Rise);
    default:
        return PunchUp(Rise);
    }
}

void BattleTextSprite::MakeJumpText(float height) {
    const Vec2 start = GetTransform()->GetPosition();
    SendReadOnesAway();
    place = {FindLandingPlace(), start.y};
    // The blow is to be seen first, and no face is to be covered in the end.
    GetTransform()->SetLocalScale({});
    Tween::ScaleTo(this, {1, 1}, 0.13f).Delay(0.06f).Ease(Ease::OutBack);
    Tween::ScaleTo(this, {}, 0.2f).Delay(0.75f).Ease(Ease::InQuad);
    Tween::JumpTo(this, place, height, 1).Ease(Ease::Linear).Then(this, &BattleTextSprite::Free);
}

bool BattleTextSprite::IsReadBefore(const BattleTextSprite& next) const {
    constexpr double readingTime = 0.45;
    return next.startTime - startTime > readingTime;
}

void BattleTextSprite::SendReadOnesAway() const {
    constexpr float nearby = 1.5f;
    for (const auto* other : FindOthers())
        if (other->IsReadBefore(*this) && (other->place - place).Length() < nearby)
            Tween::ScaleTo(other, {}, 0.1f);
}

/// Chance decides, but of a few places it takes the best: where other numbers leave room, near its own
/// fighter, and rather in the middle of the field than over a neighbour.
float BattleTextSprite::FindLandingPlace() const {
    constexpr float enoughRoom = 1.5f;
    const Vec2 start = GetTransform()->GetPosition();
    auto others = FindOthers();
    std::erase_if(others, [this](const auto* other) { return other->IsReadBefore(*this); });
    float best = start.x;
    float bestWorth = std::numeric_limits<float>::lowest();
    for (int i = 0; i < 20; ++i) {
        const float x = start.x + Random::Float(-2, 2);
        float room = enoughRoom;
        for (const auto* other : others) room = std::min(room, (other->place - Vec2{x, start.y}).Length());
        const float worth = room - 0.3f * std::abs(x - start.x) - 0.15f * std::abs(x);
        if (worth > bestWorth) {
            bestWorth = worth;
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
