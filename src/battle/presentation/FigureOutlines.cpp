/*
 * Adds two passes to a camera, which together outline the figures on two layers. The first draws
 * flat silhouettes into a texture as large as the target and publishes it as "_OutlineSource"; the
 * second turns this into lines on the screen. The second also reads the covered area from the
 * first, so it depends on the first having run before it. If no outlined figure is in view,
 * neither draws anything.
 */
#include "battle/presentation/FigureOutlines.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/RenderPass.h"
#include "engine/graphics/Renderer.h"
#include "engine/stage/SceneCamera.h"

REFLECT(FigureOutlines, Component) {
    FIELDS(highlightColor, selectedColor);
}

namespace {

/// Draws the silhouettes of all outlined figures into a texture. Each OutlineMode has its own colour there.
class OutlineMaskPass : public RenderPass {
public:
    OutlineMaskPass()
        : RenderPass(PassEvent::BeforeOpaque) {
        // These colours only tell the modes apart in the texture. Those of the visible lines are
        // set in OutlineBlitPass.
        highlight->SetColor("_Color", {1, 0, 0, 1});
        selected->SetColor("_Color", {0, 1, 0, 1});
    }

    void Run(Renderer& renderer) override {
        // Updated even if nothing is outlined, because OutlineBlitPass checks it, too, and would
        // otherwise go by the figures of an earlier frame.
        covered = renderer.FindCoveredArea(HighlightLayer | SelectedLayer);
        if (!HasFigures()) return;
        const Vec2 size = renderer.GetTargetSize();
        shapes = RenderTexture::Borrow(static_cast<int>(size.x), static_cast<int>(size.y));
        renderer.SetTarget(shapes, Color(0, 0, 0, 0));
        renderer.DrawLayers(HighlightLayer, highlight);
        renderer.DrawLayers(SelectedLayer, selected);
        Material::SetGlobalTexture("_OutlineSource", shapes->GetTexture());
    }

    void Finish() override {
        // Clears the global name so that it doesn't outlast the texture. This mustn't happen
        // before OutlineBlitPass has fetched the texture by that name.
        Material::SetGlobalTexture("_OutlineSource", nullptr);
        shapes.reset();
    }

    bool HasFigures() const { return covered.width > 0 && covered.height > 0; }

    Rect covered; ///< the part of the screen that the figures cover, in pixels

private:
    const std::uint32_t HighlightLayer = 1u << LayerNumber("FighterHighlight");
    const std::uint32_t SelectedLayer = 1u << LayerNumber("FighterSelected");

    std::shared_ptr<Material> highlight = Material::Create("UI/Flat");
    std::shared_ptr<Material> selected = Material::Create("UI/Flat");
    std::shared_ptr<RenderTexture> shapes;
};

/// Draws the lines around the silhouettes.
class OutlineBlitPass : public RenderPass {
public:
    OutlineBlitPass(std::shared_ptr<OutlineMaskPass> mask, const FigureOutlines& colors)
        : RenderPass(PassEvent::AfterOpaque)
        , mask(std::move(mask)) {
        lines->SetFloat("_LineIntensity", 2);
        // The colours are read just once, when the component is enabled. Later changes to its
        // fields show after it has been disabled and enabled again.
        lines->SetColor("_LineColor1", colors.highlightColor);
        lines->SetColor("_LineColor2", colors.selectedColor);
    }

    void Run(Renderer& renderer) override {
        if (!mask->HasFigures()) return;
        const Vec2 size = renderer.GetTargetSize();
        // A target 1080 pixels high gets lines of 6 pixels, and one of 360 pixels gets 2. The
        // material receives this as a share of the width and height.
        const float thickness = size.y < 360 ? 1 : size.y / 180; // in pixels
        lines->SetFloat("_LineThicknessX", thickness / size.x);
        lines->SetFloat("_LineThicknessY", thickness / size.y);
        const Rect& figures = mask->covered;
        // The lines lie around the silhouettes, so the area grows by their thickness on each side:
        // with 6 pixels, a width of 100 becomes 112.
        const Rect area = {figures.x - thickness, figures.y - thickness, figures.width + 2 * thickness,
                           figures.height + 2 * thickness};
        renderer.Blit(Material::GetGlobalTexture("_OutlineSource"), lines, area);
    }

private:
    std::shared_ptr<OutlineMaskPass> mask;
    std::shared_ptr<Material> lines = Material::Create("Custom/BlitOutlineEffect");
};

} // namespace

void FigureOutlines::OnEnabled() {
    auto* camera = GetComponent<SceneCamera>();
    if (!camera) return;
    const auto mask = std::make_shared<OutlineMaskPass>();
    maskPass = mask;
    blitPass = std::make_shared<OutlineBlitPass>(mask, *this);
    camera->passes.insert(camera->passes.end(), {maskPass, blitPass});
}

// Takes out just the two passes of this component, so that others on the same camera remain.
void FigureOutlines::OnDisabled() {
    if (auto* camera = GetComponent<SceneCamera>())
        std::erase_if(camera->passes, [&](const auto& pass) { return pass == maskPass || pass == blitPass; });
}
