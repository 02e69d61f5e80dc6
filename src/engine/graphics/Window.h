#pragma once

#include "engine/core/Math.h"
#include "engine/graphics/InputEvent.h"

#include <memory>
#include <string>
#include <vector>

struct Picture;
class RenderTexture;

/// The window with its drawing surface, and everything the player does in it. Without a display it draws off
/// screen and is fed by Inject. One at a time; textures, shaders and renderers need it.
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
        bool offScreen = false; ///< even where there is a display
    };

    /// None, with an error in the log, when nothing here can draw.
    static std::unique_ptr<Window> Open(const Options& options);
    ~Window();
    Window(const Window&) = delete;

    /// The picture's size in pixels. Its shape stays between 4:3 and 20:9; a window of another shape gets
    /// black bars, which belong neither to the picture nor to pointer positions.
    Vec2 GetSize() const;
    /// In pixels of the picture; what comes of it is told by a Resized event.
    void SetSize(int width, int height);
    bool IsOffScreen() const;
    /// Nobody sees it until the player brings it back.
    bool IsMinimised() const;
    /// Brings it before the other programs' windows, also when it was minimised.
    void Raise();
    /// What task bars show of it beside its title.
    void SetIcon(const Picture& picture);

    /// What happened since the last call, oldest first. The list stays valid until the next call.
    const std::vector<InputEvent>& TakeEvents();
    /// Adds an event as if the device had sent it.
    void Inject(InputEvent event);

    /// Shows what was drawn. Not called in a frame that drew nothing, the last picture stays.
    void Present();
    /// Sleeps until the next frame begins: sixty a second, or as many as the display shows.
    void WaitForNextFrame();

    /// The picture as drawn so far; to be read before Present.
    Picture Read() const;

    /// Lets the player enter text and places the input method's list at the edited line, in pixels.
    void StartTextInput(const Rect& line);
    void StopTextInput();

    /// Replaces the pointer's image; `hotspot` is counted from the picture's upper left.
    void SetCursor(const Picture& picture, Vec2 hotspot);

private:
    friend class Renderer;
    struct Device;
    explicit Window(std::unique_ptr<Device> device);

    /// The picture's part of the screen's surface, in its pixels from the lower left.
    const Rect& GetArea() const;
    /// What takes the screen's place when drawing off screen, else none.
    const RenderTexture* GetSurface() const;

    std::unique_ptr<Device> device;
};
