#include "ui/framework/UIHelper.h"

#include "engine/core/Layout.h"
#include "engine/core/Scenes.h"

SceneObject* UIHelper::New(const std::string& layoutName, SceneObject* parent) {
    const auto layout = Layout::Get("views/" + layoutName);
    if (!layout) return nullptr;
    SceneObject* object = layout->Create(parent);
    if (!parent) Scenes::Adopt(object);
    object->name = layoutName.substr(layoutName.rfind('/') + 1);
    return object;
}
