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

/// A screen of 200 x 100 pixels that is really drawn, so that tests can check single pixels.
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

    /// Adds a plain rectangle that fills its parent.
    static Image* AddImage(SceneObject* parent, const Color& color) {
        SceneObject* object = SceneObject::CreateRect("image", parent);
        object->GetRectTransform()->Read("fill");
        auto* image = object->AddComponent<Image>();
        image->SetColor(color);
        return image;
    }

    /// Runs a frame and returns a pixel as 0xRRGGBB. The origin is the lower left corner.
    static int Look(int x = 100, int y = 50) {
        Frame::Run(0.2);
        const Picture picture = Stage::TakePicture();
        const std::uint8_t* pixel = picture.At(x, picture.height - 1 - y);
        return pixel[0] << 16 | pixel[1] << 8 | pixel[2];
    }

    SceneObject* canvas = nullptr;
};

constexpr Color Red = {1, 0, 0}, Green = {0, 1, 0}, Blue = {0, 0, 1};
