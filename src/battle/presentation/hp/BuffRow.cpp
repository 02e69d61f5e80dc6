#include "battle/presentation/hp/BuffRow.h"

#include "app/kit/Locator.h"
#include "config/ViewNames.h"
#include "content/sprites/ISpriteSheetCache.h"
#include "engine/animation/Tween.h"
#include "engine/core/Reflect.h"
#include "engine/stage/SpriteRenderer.h"
#include "engine/stage/WorldText.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"
#include "ui/goods/BuffDecorateSprite.h"

#include <algorithm>
#include <ranges>

REFLECT(BuffRow, Component) {}

void BuffRow::Add(const std::string& id, int count) {
    BuffDecorateSprite* icon = Find(id);
    if (icon) {
        Hide(*icon);
    } else {
        icon = &Make(id);
    }
    SceneObject* object = icon->GetObject();
    object->SetActive(true);
    object->SetAsLastSibling();
    Arrange();
    icon->GetStackLevel()->SetText(count > 1 ? std::to_string(count) : "");
    object->GetTransform()->SetLocalScale({1, 1});
    Tween::PunchScale(icon, {0.5f, 0.5f}, 0.5f, 1, 0);
}

void BuffRow::Remove(const std::string& id) {
    BuffDecorateSprite* icon = Find(id);
    if (!icon || !icon->GetObject()->IsActive()) return;
    Tween::StopAll(icon);
    Tween::ScaleTo(icon, {2, 2}, 0.5f).Then(this, [this, icon] {
        icon->GetObject()->SetActive(false);
        Arrange();
    });
}

void BuffRow::Clear() {
    for (const auto& icon : buffIcons) Hide(*icon);
}

BuffDecorateSprite* BuffRow::Find(const std::string& id) const {
    const auto found =
        std::ranges::find_if(buffIcons, [&](const auto& icon) { return icon->GetObject()->name == id; });
    return found == buffIcons.end() ? nullptr : found->Get();
}

BuffDecorateSprite& BuffRow::Make(const std::string& id) {
    auto* icon = UIHelper::New<BuffDecorateSprite>(ViewNames::Components::BuffDecorateSprite, GetObject());
    icon->GetObject()->name = id;
    std::string effect = id;
    constexpr std::string_view ending = "-stroke";
    for (std::size_t at; (at = effect.find(ending)) != std::string::npos;) effect.erase(at, ending.size());
    icon->SetToolTipInfo("effect", effect);
    const auto* sheets = Locator<ISpriteSheetCache>::Instance();
    const auto picture = sheets ? sheets->GetSprite("ui", "effect-icon/" + id) : nullptr;
    icon->GetIconImage()->SetSprite(picture ? picture : UIHelper::Assets().emptySprite);
    buffIcons.emplace_back(icon);
    return *icon;
}

void BuffRow::Hide(const BuffDecorateSprite& icon) {
    Tween::FinishAll(&icon);
    icon.GetObject()->SetActive(false);
}

void BuffRow::Arrange() {
    constexpr float mostWidth = 2;
    constexpr float mostStep = 0.5f;
    auto shown = GetObject()->GetChildren() | std::views::filter(&SceneObject::IsActive);
    const auto count = static_cast<float>(std::ranges::distance(shown));
    const float step = count > 1 ? std::min(mostWidth / (count - 1), mostStep) : mostStep;
    float x = step * (1 - count) / 2;
    for (const SceneObject* icon : shown) {
        icon->GetTransform()->SetLocalPosition({x, 0});
        x += step;
    }
}
