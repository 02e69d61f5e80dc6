#pragma once

#include "Hands.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/SceneObject.h"
#include "engine/stage/Stage.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Image.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

/// A screen of 1000 x 1000 pixels without a window, on which tests touch and type.
class TouchScreen : public testing::Test, protected Hands {
protected:
    void SetUp() override {
        Clock::UseTestTime();
        Stage::SetSize({1000, 1000});
        canvas = SceneObject::CreateRect("Canvas");
        canvas->AddComponent<Canvas>();
    }
    void TearDown() override { Frame::Shutdown(); }

    /// Adds a rectangle. `area` is in pixels from the parent's lower left corner.
    static SceneObject* AddRect(const char* name, const Rect& area, SceneObject* parent) {
        SceneObject* object = SceneObject::CreateRect(name, parent);
        RectTransform& rect = *object->GetRectTransform();
        rect.SetAnchors({0, 0}, {0, 0});
        rect.SetOffsets(area.Min(), area.Max());
        return object;
    }
    SceneObject* AddImage(const char* name, const Rect& area, SceneObject* parent = nullptr) const {
        SceneObject* object = AddRect(name, area, parent ? parent : canvas);
        object->AddComponent<Image>();
        return object;
    }

    SceneObject* canvas = nullptr;
};
