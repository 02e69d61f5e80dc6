#pragma once

class Renderer;

/// When a pass runs within a camera's frame. Numbers in between are allowed. Passes with equal numbers
/// keep their order.
enum class PassEvent : int {
    BeforeOpaque = 250,
    AfterOpaque = 300, ///< above the background, below everything else
    AfterEverything = 1000,
};

/// An effect on everything that a camera draws, such as outlines around some figures. Run may use the
/// renderer's functions for passes.
class RenderPass {
public:
    explicit RenderPass(PassEvent event)
        : event(event) {}
    virtual ~RenderPass() = default;

    virtual void Run(Renderer& renderer) = 0;
    /// Called after the camera's last pass, to release borrowed textures.
    virtual void Finish() {}

    PassEvent event;
};
