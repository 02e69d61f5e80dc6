#include "engine/stage/Collider.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/stage/DrawList.h"
#include "engine/stage/Drawable.h"
#include "engine/stage/SceneCamera.h"

#include <algorithm>

REFLECT(Collider::Shape) {
    VALUES(Box, Circle, Capsule);
}
REFLECT(Collider, Component) {
    FIELDS(shape, size, offset);
}

namespace {

std::vector<Collider*> colliders;

/// The position of the collider's picture in the drawing order; -1 if it has none.
std::ptrdiff_t GetDepth(const Collider& collider) {
    const Drawable* drawable = collider.GetPicture();
    const auto& all = DrawList::Get();
    return drawable ? std::find(all.begin(), all.end(), drawable) - all.begin() : -1;
}

bool Sees(const SceneCamera& camera, const SceneObject& object) {
    return camera.layers.empty() ||
           std::any_of(camera.layers.begin(), camera.layers.end(),
                       [&](const std::string& layer) { return LayerNumber(layer) == object.GetLayer(); });
}

} // namespace

void Collider::OnEnabled() {
    colliders.push_back(this);
}
void Collider::OnDisabled() {
    std::erase(colliders, this);
}

const Drawable* Collider::GetPicture() const {
    const Drawable* picture = GetComponentInChildren<Drawable>();
    if (!picture) picture = GetComponentInParents<Drawable>();
    return picture && !picture->IsOverlay() ? picture : nullptr;
}

bool Collider::Contains(Vec2 world) const {
    const Vec2 place = GetTransform()->ToLocal(world) - offset;
    const Vec2 half = {std::abs(size.x) / 2, std::abs(size.y) / 2};
    if (shape == Shape::Box) return std::abs(place.x) <= half.x && std::abs(place.y) <= half.y;
    const float radius = shape == Shape::Circle ? half.x : std::min(half.x, half.y);
    // The nearest point on the line between the centres of the capsule's round ends. A circle has
    // only one centre.
    const Vec2 end = shape == Shape::Circle ? Vec2() : half - Vec2{radius, radius};
    const Vec2 nearest = {std::clamp(place.x, -end.x, end.x), std::clamp(place.y, -end.y, end.y)};
    return (place - nearest).Length() <= radius;
}

std::vector<Collider*> Collider::HitAll(Vec2 pixel, const SceneCamera* camera) {
    if (!camera) camera = SceneCamera::GetMain();
    std::vector<std::pair<std::ptrdiff_t, Collider*>> hits;
    const Vec2 world = camera ? camera->ScreenToWorld(pixel) : pixel;
    for (Collider* collider : colliders) {
        if (camera && !Sees(*camera, *collider->GetObject())) continue;
        if (collider->Contains(world)) hits.emplace_back(GetDepth(*collider), collider);
    }
    // The topmost collider comes first.
    std::stable_sort(hits.begin(), hits.end(), [](auto& a, auto& b) { return a.first > b.first; });
    std::vector<Collider*> found;
    found.reserve(hits.size());
    for (const auto& [depth, collider] : hits) found.push_back(collider);
    return found;
}

Collider* Collider::Hit(Vec2 pixel, const SceneCamera* camera) {
    const auto found = HitAll(pixel, camera);
    return found.empty() ? nullptr : found.front();
}
