#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "engine/graphics/InputEvent.h"

#include <memory>
#include <span>

struct Picture;
class Renderer;
class Window;

/// What the player sees: the window, the running scene's cameras, and the canvases on top. It draws in the
/// frame's drawing step, and only if something has changed.
class Stage {
public:
    /// Opens the window, which is then part of every frame. Returns false if this device can't draw anything.
    static bool Open(const std::string& title, Vec2 size, bool offScreen);
    static void Close();
    static bool IsOpen();
    static Window& GetWindow();

    /// In pixels; 1920 x 1080 without a window.
    static Vec2 GetSize();
    /// Resizes the window, or sets the size for tests without one.
    static void SetSize(Vec2 pixels);

    /// Returns what has happened since the last frame, oldest first.
    static std::span<const InputEvent> GetInput();
    /// Raised in the frame's input step, after the input was read.
    static Event<> onInput;
    /// Queues an event for the next frame as if the device had sent it. Works without a window.
    static void Inject(InputEvent event);

    /// Runs frames until Frame::Quit, about 60 per second.
    static void Run();

    /// Raised before the cameras draw. Listeners can draw into textures that the cameras will show.
    static Event<Renderer&> onDrawing;
    /// Raised after a new frame was shown. While nothing changes, no frames are drawn.
    static Event<> onDrawn;
    /// Draws the current state and returns a screenshot.
    static Picture TakePicture();
    /// Draws with another renderer, for measurements.
    static void DrawCameras(Renderer& renderer);

    /// Raised when the screen's size has changed. Canvases adapt to it before anything else happens
    /// in the frame.
    static Event<> onResized;

private:
    static const bool isPartOfFrame;
    static void ReadInput();
    static void Draw();
};
