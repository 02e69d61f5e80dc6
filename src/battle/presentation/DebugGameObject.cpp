/*
 * Builds a root object whose child "figure" carries the name as text in the world, along with this
 * component. The component acts just once, on its first frame, when the root may have been placed
 * under a mirrored parent.
 */
#include "battle/presentation/DebugGameObject.h"

#include "engine/core/Log.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/stage/WorldText.h"

REFLECT(DebugGameObject, Component) {}

SceneObject* DebugGameObject::Create(const std::string& name) {
    Log::Warning("Can't show {}: it has no skeleton", name);
    SceneObject* root = SceneObject::CreateDetached(name, false);
    SceneObject* label = SceneObject::Create("figure", root);
    label->GetTransform()->SetLocalPosition({0, 0.5f});
    label->AddComponent<DebugGameObject>();
    auto* text = label->AddComponent<WorldText>();
    text->Set<&TextStyle::size>(0.4f);
    text->Set<&TextStyle::align>(TextAlign::Center);
    text->Set<&TextStyle::outline>(0.05f);
    text->SetSortingLayer("Object");
    text->SetText(name);
    return root;
}

void DebugGameObject::OnFirstFrame() {
    // The mirrored parent and this local scale of -1 cancel each other out.
    if (GetTransform()->GetScale().x < 0) GetTransform()->SetLocalScale({-1, 1});
}
