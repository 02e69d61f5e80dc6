#pragma once

class Renderer;

/// When in a camera's frame a pass runs. Other numbers between these are fine; equal ones keep their order.
enum class PassEvent : int {
    BeforeOpaque = 250,
    AfterOpaque = 300, ///< over the background, under everything else
    AfterEverything = 1000,
};

/// Something done to a camera's picture as a whole, such as outlines around some figures. Inside Run the
/// renderer's operations for passes may be used.
class RenderPass {
public:
    explicit RenderPass(PassEvent event)
        : event(event) {}
    virtual ~RenderPass() = default;

    virtual void Run(Renderer& renderer) = 0;
    /// After the camera's last pass: the place to let go of borrowed textures.
    virtual void Finish() {}

    PassEvent event;
};
