#pragma once

#include "ProjectFiles.h"
#include "engine/core/Resources.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Window.h"

#include <GLES3/gl3.h>
#include <gtest/gtest.h>

/// Draws without a display and checks single pixels. The tests of a suite share one window.
class OffScreen : public testing::Test {
protected:
    static void SetUpTestSuite() {
        Resources::ClearFolders();
        Resources::AddFolder(ProjectFile("assets"));
        window = Window::Open({.width = 640, .height = 360, .offScreen = true});
        ASSERT_TRUE(window);
        renderer = std::make_unique<Renderer>(*window);
    }
    void TearDown() override { EXPECT_EQ(glGetError(), GLenum(GL_NO_ERROR)); }
    static void TearDownTestSuite() {
        renderer.reset();
        window.reset();
    }

    /// Draws one frame on a black background.
    template <class F>
    static Picture Show(F&& draw, Camera camera = {}) {
        if (!camera.clear) camera.clear = Color(0, 0, 0, 1);
        renderer->Begin(camera);
        draw();
        renderer->End();
        return window->Read();
    }

    /// Returns a pixel as 0xRRGGBB. The origin is the lower left corner.
    static int At(const Picture& picture, int x, int y) {
        const std::uint8_t* p = picture.At(x, picture.height - 1 - y);
        return p[0] << 16 | p[1] << 8 | p[2];
    }

    static MeshData Quad(const Rect& area, Color32 color = {}) {
        MeshData mesh;
        mesh.AddQuad(area, Rect(0, 0, 1, 1), color);
        return mesh;
    }

    static inline std::unique_ptr<Window> window;
    static inline std::unique_ptr<Renderer> renderer;
};

constexpr Color32 Red = {255, 0, 0}, Green = {0, 255, 0}, Blue = {0, 0, 255};
