/*
 * Walks through the XML layouts in four resource folders and checks each one as it is loaded,
 * without building a scene from it. One test requires that loading writes nothing to the log, the
 * other looks for sprites that would be drawn wrongly. Both get their paths from ForEach, which
 * hands them over without the extension.
 */
#include "app/Installation.h"
#include "engine/core/Frame.h"
#include "engine/core/Layout.h"
#include "engine/core/Resources.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Sprite.h"
#include "engine/stage/ParticlePlayer.h"
#include "engine/stage/SpriteRenderer.h"
#include "engine/ui/Image.h"

#include <gtest/gtest.h>

namespace {

/// Loads every layout of the game, to find misspelt fields and buttons whose function is missing.
class LayoutsTest : public testing::Test {
protected:
    LayoutsTest() { Installation::Open(); }
    ~LayoutsTest() override {
        // The layout cache and the resource folders are static, so they would otherwise stay
        // filled for later tests in the same process.
        Frame::Shutdown();
        Layout::ClearCache();
        Resources::ClearFolders();
    }

    template <class F>
    static void ForEach(F visit) {
        // A layout in a folder that isn't listed here is checked by neither test.
        for (const char* folder : {"views", "scenes", "SkillEffects2", "BuffEffects"}) {
            for (const std::string& file : Resources::List(folder)) {
                if (!file.ends_with(".xml")) continue;
                // Adds the file name to failures reported inside the visitor, which don't mention
                // it themselves.
                SCOPED_TRACE(file);
                visit(file.substr(0, file.size() - 4));
            }
        }
    }
};

TEST_F(LayoutsTest, LoadWithoutErrors) {
    ForEach([](const std::string& path) {
        // Must exist before the layout is loaded, because the errors are read from the captured
        // log.
        const Log::Capture log;
        Layout::Get(path);
        EXPECT_EQ(log.Text(), "");
    });
}

/// All particles of an object are drawn with the texture of its first sprite. Sprites with borders look
/// distorted if they are stretched as a whole.
TEST_F(LayoutsTest, DontDistortSprites) {
    ForEach([](const std::string& path) {
        const SceneObject& pattern = Layout::Get(path)->GetTemplate();
        for (const auto* particles : pattern.GetComponentsInChildren<ParticlePlayer>(true)) {
            // With no sprites the loop body doesn't run, so front() isn't called on an empty list.
            for (const auto& sprite : particles->sprites)
                EXPECT_TRUE(sprite->texture == particles->sprites.front()->texture) << sprite->name;
        }
        for (const auto* image : pattern.GetComponentsInChildren<Image>(true)) {
            const auto& sprite = image->GetSprite();
            // Relies on the order of the enum: Radial90 and the fill methods after it count as
            // turning.
            const bool turns = image->GetType() == Image::Type::Filled &&
                               image->GetFillMethod() >= SpriteMesh::FillMethod::Radial90;
            const bool isWhole = turns || image->GetType() == Image::Type::Simple;
            // Fails if a sprite exists, has borders and is drawn whole; an image without a sprite
            // passes.
            EXPECT_FALSE(sprite && isWhole && !sprite->border.IsEmpty())
                << image->GetObject()->name << ": " << sprite->name;
        }
        for (const auto* inWorld : pattern.GetComponentsInChildren<SpriteRenderer>(true)) {
            const auto& sprite = inWorld->GetSprite();
            const bool isWhole = inWorld->GetDrawMode() == SpriteRenderer::DrawMode::Simple;
            EXPECT_FALSE(sprite && isWhole && !sprite->border.IsEmpty())
                << inWorld->GetObject()->name << ": " << sprite->name;
        }
    });
}

} // namespace
