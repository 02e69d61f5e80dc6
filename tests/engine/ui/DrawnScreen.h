#pragma once

#include "ProjectFiles.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Resources.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Picture.h"
#include "engine/stage/Stage.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

/// A screen of 200 by 100 pixels that is really drawn, for a look at single pixels.
class DrawnScreen : public testing::Test {
protected:
    void SetUp() override {
        Resources::ClearFolders();
        Resources::AddFolder(ProjectFile("assets"));
        ASSERT_TRUE(Stage::Open("test", {200, 100}, true));
        Clock::UseTestTime();
        canvas = SceneObject::CreateRect("canvas");
        canvas->AddComponent<Canvas>();
    }
    void TearDown() override {
        Frame::Shutdown();
        Stage::Close();
        Clock::UseDeviceTime();
    }

    /// A plain picture that fills its parent.
    static Image* AddImage(SceneObject* parent, const Color& color) {
        SceneObject* object = SceneObject::CreateRect("image", parent);
        object->GetRectTransform()->Read("fill");
        auto* image = object->AddComponent<Image>();
        image->SetColor(color);
        return image;
    }

    /// The pixel at a place counted from the lower left, as 0xRRGGBB, once a frame has been drawn.
    static int Look(int x = 100, int y = 50) {
        Frame::Run(0.2);
        const Picture picture = Stage::TakePicture();
        const std::uint8_t* pixel = picture.At(x, picture.height - 1 - y);
        return pixel[0] << 16 | pixel[1] << 8 | pixel[2];
    }

    SceneObject* canvas = nullptr;
};

/// Colours that a test can name.
constexpr Color Red = {1, 0, 0}, Green = {0, 1, 0}, Blue = {0, 0, 1};
