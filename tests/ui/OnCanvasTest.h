#pragma once

#include "engine/stage/Stage.h"
#include "engine/ui/Canvas.h"
#include "framework/UITest.h"

/// For tests of widgets on a canvas of 1000 x 1000 pixels, without a view.
class OnCanvasTest : public UITest {
protected:
    void SetUp() override {
        UITest::SetUp();
        Stage::SetSize({1000, 1000});
        canvas = SceneObject::CreateRect("Canvas");
        canvas->AddComponent<Canvas>();
    }

    SceneObject* canvas = nullptr;
};
