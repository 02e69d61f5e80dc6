/*
 * Keeps one icon per buff id as a child of the row's object, and shows or hides it as buffs come
 * and go. Add and Remove find an icon by the name of its object, which Create sets to the id, and
 * Arrange then spaces out the children that are active. Removal is animated, so an icon keeps its
 * place in the row until its animation has ended.
 */
#include "battle/presentation/hp/BuffRow.h"

#include "app/kit/Locator.h"
#include "config/ViewNames.h"
#include "content/sprites/ISpriteSheetCache.h"
#include "engine/animation/Tween.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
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
        Hide(*icon); // finishes its animations, perhaps that of its removal
    } else {
        icon = &Create(id);
    }
    SceneObject* object = icon->GetObject();
    object->SetActive(true);
    object->SetAsLastSibling();
    // Has to follow the two calls above, because Arrange places the active children in sibling
    // order.
    Arrange();
    icon->GetStackLevel()->SetText(count > 1 ? std::to_string(count) : "");
    // A removal scales the icon towards 2, so a reused one is set back before it's punched.
    object->GetTransform()->SetLocalScale({1, 1});
    constexpr float seconds = 0.5f;
    constexpr int vibrations = 1;
    constexpr float elasticity = 0;
    Tween::PunchScale(icon, {0.5f, 0.5f}, seconds, vibrations, elasticity);
}

void BuffRow::Remove(const std::string& id) {
    BuffDecorateSprite* icon = Find(id);
    if (!icon || !icon->GetObject()->IsActive()) return;
    // Ends a running punch or an earlier removal, which would otherwise change the scale at the
    // same time.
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

BuffDecorateSprite& BuffRow::Create(const std::string& id) {
    auto* icon = UIHelper::New<BuffDecorateSprite>(ViewNames::Components::BuffDecorateSprite, GetObject());
    icon->GetObject()->name = id;
    // The tooltip of "attack-up-stroke" is looked up as "attack-up".
    icon->SetToolTipInfo("effect", Letters::Replace(id, "-stroke", ""));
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
    constexpr float maxWidth = 2;
    constexpr float maxSpacing = 0.5f;
    auto activeIcons = GetObject()->GetChildren() | std::views::filter(&SceneObject::IsActive);
    const auto count = static_cast<float>(std::ranges::distance(activeIcons));
    // Up to five icons are 0.5 apart. More have to share the width: nine get 2 / 8 = 0.25. A
    // single icon would divide by 0.
    const float spacing = count > 1 ? std::min(maxWidth / (count - 1), maxSpacing) : maxSpacing;
    // Centres the row: three icons at a spacing of 0.5 start at 0.5 * -2 / 2 = -0.5 and end at
    // 0.5.
    float x = spacing * (1 - count) / 2;
    for (const SceneObject* icon : activeIcons) {
        icon->GetTransform()->SetLocalPosition({x, 0});
        x += spacing;
    }
}
