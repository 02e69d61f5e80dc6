#include "battle/presentation/background/MorvaleRuinParallax.h"

#include "app/kit/Locator.h"
#include "battle/presentation/GameViewMetrics.h"
#include "config/AssetGroups.h"
#include "content/sprites/ISpriteSheetCache.h"
#include "engine/animation/Tween.h"
#include "engine/core/Reflect.h"
#include "engine/stage/SpriteRenderer.h"
#include "engine/stage/Stage.h"

REFLECT(ParallaxType) {
    VALUES(Day, Night, BloodMoon);
}
REFLECT(MorvaleRuinParallax::Item) {
    FIELDS(address, render, speed);
}
REFLECT(MorvaleRuinParallax, Component) {
    FIELDS(items);
}

static constexpr float layerScale = 0.4f;

static const char* GetFolder(ParallaxType type) {
    if (type == ParallaxType::Night) return "morvale-ruin-night/";
    if (type == ParallaxType::BloodMoon) return "morvale-ruin-blood-moon/";
    return "morvale-ruin-day/";
}

void MorvaleRuinParallax::Init(ParallaxType type, int waves, float scale) {
    constexpr float padding = 10; // extra width beyond each edge of the screen
    parallaxType = type;
    GetTransform()->SetLocalScale({layerScale, layerScale});
    const float screenWidth = GameViewMetrics::Instance().GetViewWidth() / layerScale;
    stepWidth = screenWidth * scale;
    for (Item& item : items) {
        item.originSortingOrder = item.render->GetSortingOrder();
        if (item.speed <= 0) continue;
        const float way = item.speed * static_cast<float>(waves) * stepWidth;
        const float width = way + screenWidth + 2 * padding;
        const Vec2 position = item.render->GetTransform()->GetLocalPosition();
        item.render->SetSize({width, item.render->GetSize().y});
        // Sprites are placed by their centre, so tiled ones grow to both sides. They are shifted so that only
        // the padding is added on the left. Simple sprites ignore SetSize and stay where they are.
        const bool isTiled = item.render->GetDrawMode() == SpriteRenderer::DrawMode::Tiled;
        const float shiftToRight = isTiled ? (width - screenWidth) / 2 - padding : 0;
        item.originX = position.x + shiftToRight;
        item.render->GetTransform()->SetLocalPosition({item.originX, position.y});
    }
    AlignFrontLayer();
    Stage::onResized.Set(this, &MorvaleRuinParallax::AlignFrontLayer);
}

void MorvaleRuinParallax::AlignFrontLayer() {
    if (items.empty()) return;
    const SpriteRenderer& front = *items.back().render;
    Transform* transform = front.GetTransform();
    const float screenBottom = -GameViewMetrics::Instance().GetViewHeight() / layerScale / 2;
    const float height = front.GetSize().y * transform->GetLocalScale().y;
    transform->SetLocalPosition({transform->GetLocalPosition().x, screenBottom + height / 2});
}

void MorvaleRuinParallax::FillSprites(Callback<> onFilled) {
    // If sprites are missing, only the first call doesn't call back. Later calls do, or the background would
    // never change to this ruin.
    if (filledSprites) return onFilled();
    filledSprites = true;
    const std::string folder = GetFolder(parallaxType);
    const auto* sheets = Locator<ISpriteSheetCache>::Instance();
    std::size_t found = 0;
    for (const Item& item : items) {
        const auto sprite =
            sheets ? sheets->GetSprite(AssetGroups::BattleField, folder + item.address) : nullptr;
        if (!sprite) continue;
        item.render->SetSprite(sprite);
        ++found;
    }
    if (found > 0 && found == items.size()) onFilled();
}

void MorvaleRuinParallax::MoveTo(bool isShown, float wave, float duration, Ease ease, Callback<> onComplete) {
    for (const Item& item : items) {
        Transform* transform = item.render->GetTransform();
        Tween::StopAll(item.render.Get());
        Tween::StopAll(transform);
        // The old background fades out only after the new one has faded in.
        Tween::FadeTo(item.render, isShown ? 1.0f : 0.0f, duration).Delay(isShown ? 0 : 2 * duration);
        if (item.speed <= 0) continue;
        const float x = item.originX - item.speed * stepWidth * wave;
        // `onComplete` is called for each moving layer.
        Tween::MoveLocalTo(transform, {x, Tween::Keep}, duration).Ease(ease).Then(onComplete);
    }
}

void MorvaleRuinParallax::SetAlpha(float alpha) {
    for (const Item& item : items) {
        Tween::StopAll(item.render.Get());
        item.render->SetColor(Color{1, 1, 1, alpha});
    }
}

void MorvaleRuinParallax::SetSortingOrder(int order) {
    for (const Item& item : items) item.render->SetSortingOrder(order + item.originSortingOrder);
}
