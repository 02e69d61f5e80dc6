#pragma once

#include "engine/core/Math.h"
#include "engine/graphics/InputEvent.h"

#include <memory>
#include <string>
#include <vector>

struct Picture;
class RenderTexture;

/// The window with its drawing surface, and the player's input. Without a display, it draws off screen and
/// gets its input from Inject. There can only be one; textures, shaders and renderers need it.
///
///     while (running) {
///         for (const InputEvent& event : window->TakeEvents()) Handle(event);
///         if (DrawFrame()) window->Present();
///         window->WaitForNextFrame();
///     }
class Window {
public:
    struct Options {
        std::string title;
        int width = 1280;
        int height = 720;
        bool offScreen = false; ///< even if there's a display
    };

    /// Logs an error and returns null if this device can't draw anything.
    static std::unique_ptr<Window> Open(const Options& options);
    ~Window();
    Window(const Window&) = delete;

    /// The size of the drawing area, in pixels. Its aspect ratio stays between 4:3 and 20:9. Windows
    /// of other shapes get black bars outside the drawing area. Pointer positions are relative to
    /// the drawing area, too.
    Vec2 GetSize() const;
    /// Asks for a drawing area of this size in pixels. A Resized event reports the actual size.
    void SetSize(int width, int height);
    bool IsOffScreen() const;
    /// Whether the window is hidden until the player restores it.
    bool IsMinimised() const;
    /// Brings the window to the front, and restores it if it was minimised.
    void Raise();
    /// Sets the icon that task bars show beside the title.
    void SetIcon(const Picture& picture);

    /// Returns what has happened since the last call, oldest first. The list is valid until the next call.
    const std::vector<InputEvent>& TakeEvents();
    /// Adds an event as if the device had sent it.
    void Inject(InputEvent event);

    /// Shows what was drawn. Don't call this if nothing was drawn: the last frame then stays visible.
    void Present();
    /// Sleeps until the next frame is due. There are about 60 per second, in step with the display.
    void WaitForNextFrame();

    /// Returns a screenshot of what was drawn so far. Call this before Present.
    Picture Read() const;

    /// Lets the player enter text. The input method's list of suggestions appears at `line`, the area of the
    /// edited line in pixels.
    void StartTextInput(const Rect& line);
    void StopTextInput();

    /// Replaces the pointer's image. `hotspot` is the pixel that marks the pointer's position, relative to
    /// the image's upper left corner.
    void SetCursor(const Picture& picture, Vec2 hotspot);

private:
    friend class Renderer;
    struct Device;
    explicit Window(std::unique_ptr<Device> device);

    /// The drawing area, in pixels from the window's lower left corner.
    const Rect& GetArea() const;
    /// The texture that replaces the screen if the window is off screen, or null.
    const RenderTexture* GetSurface() const;

    std::unique_ptr<Device> device;
};
