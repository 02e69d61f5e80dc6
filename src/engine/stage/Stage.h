#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "engine/graphics/InputEvent.h"

#include <memory>
#include <span>

struct Picture;
class Renderer;
class Window;

/// What the player sees: the window, the cameras of the running scene and the canvases over them. It draws in
/// the frame's drawing step, and only when something changed.
class Stage {
public:
    /// Opens the window and takes part in frames from now on. False when nothing here can draw.
    static bool Open(const std::string& title, Vec2 size, bool offScreen);
    static void Close();
    static bool IsOpen();
    static Window& GetWindow();

    /// In pixels. Without a window 1920 x 1080.
    static Vec2 GetSize();
    /// For tests without a window, and for the window when there is one.
    static void SetSize(Vec2 pixels);

    /// What happened since the last frame, oldest first.
    static std::span<const InputEvent> GetInput();
    /// It was just read, in the frame's input step.
    static Event<> onInput;
    /// Adds an event as if the device had sent it, for the next frame; also without a window.
    static void Inject(InputEvent event);

    /// Runs frames until Frame::Quit, sixty a second at most.
    static void Run();

    /// The cameras are about to draw: the moment to fill the textures that they will show.
    static Event<Renderer&> onDrawing;
    /// There is a new picture on the screen. While nothing changes, none is drawn.
    static Event<> onDrawn;
    /// Draws what there is now and reads it.
    static Picture TakePicture();
    /// Draws it with another renderer, to measure that.
    static void DrawCameras(Renderer& renderer);

    /// The screen has another size. Canvases follow before anything else happens in the frame.
    static Event<> onResized;

private:
    static const bool isPartOfFrame;
    static void ReadInput();
    static void Draw();
};
