/*
 * Opens an SDL window with an OpenGL ES context, or a texture to draw into where no window is
 * possible, and runs input and frame timing for it. The device owns SDL's objects, and a set
 * `surface` marks off-screen mode, which many methods check first. Events pass from SDL through
 * the translator into `waiting`, where injected ones go too, and TakeEvents hands them out. The
 * drawing area, refreshed whenever the size changes, is what event translation, screenshots, black
 * bars and text input all rely on.
 */
#include "engine/graphics/Window.h"

#include "engine/core/Log.h"
#include "engine/graphics/GraphicsContext.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/RenderTexture.h"
#include "engine/graphics/SdlEventTranslator.h"

#include <GLES3/gl3.h>
#include <SDL.h>

#include <chrono>
#include <thread>

namespace {

constexpr float NarrowestShape = 4.f / 3;
constexpr float WidestShape = 20.f / 9;

using Time = std::chrono::steady_clock;

constexpr Time::duration Seconds(double seconds) {
    return std::chrono::duration_cast<Time::duration>(std::chrono::duration<double>(seconds));
}

/// Returns the largest drawing area with an allowed aspect ratio, centred on a surface.
Rect FitPicture(Vec2 surface) {
    // At most one side shrinks. A surface of 3000 x 900 is too wide and gives 2000 x 900 at x =
    // 500; one of 1000 x 1000 is too tall and gives 1000 x 750 at y = 125. Whole numbers keep the
    // later casts to int exact.
    const float width = std::round(std::min(surface.x, surface.y * WidestShape));
    const float height = std::round(std::min(surface.y, surface.x / NarrowestShape));
    return {std::floor((surface.x - width) / 2), std::floor((surface.y - height) / 2), width, height};
}

/// Returns a surface that shares the picture's pixels.
SDL_Surface* ToSurface(const Picture& picture) {
    // SDL neither copies nor frees these pixels, so the picture must outlive the surface. The
    // callers free the surface before they return.
    return SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint8_t*>(picture.pixels.data()), picture.width,
                                              picture.height, 32, picture.width * 4, SDL_PIXELFORMAT_RGBA32);
}

} // namespace

struct Window::Device {
    Device() = default;
    Device(const Device&) = delete;
    // The surface and everything else that needs OpenGL must go before the context, and the
    // context before its window. Open can fail halfway, hence the checks for null.
    ~Device() {
        surface.reset();
        GraphicsContext::End();
        if (cursor) SDL_FreeCursor(cursor);
        if (context) SDL_GL_DeleteContext(context);
        if (window) SDL_DestroyWindow(window);
    }

    bool Open(const Options& options, const char* driver);
    void SyncToDisplay(int refreshRate);
    void UpdateArea();
    void ClearBars() const;

    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    SDL_Cursor* cursor = nullptr;
    std::shared_ptr<RenderTexture> surface;
    Rect area;
    float density = 1; ///< pixels per window coordinate

    // Two lists, so that an event injected while the caller still loops over `taken` goes to
    // `waiting` and doesn't invalidate the loop.
    std::vector<InputEvent> waiting, taken;
    SdlEventTranslator events;

    // Stays at 1/60 second off screen, or if the display's refresh rate is unknown.
    Time::duration frameTime = Seconds(1.0 / 60);
    Time::time_point frameBegin = Time::now();
};

bool Window::Device::Open(const Options& options, const char* driver) {
    // SDL reads this hint when the video subsystem starts. The override priority makes it win over
    // a driver set in the environment.
    if (driver) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, driver, SDL_HINT_OVERRIDE);
    // The last argument, 0, keeps a value that the environment already has.
    SDL_setenv("SDL_VIDEO_X11_WMCLASS", options.title.c_str(), 0); // name in task bars, also on Wayland
    SDL_SetHint(SDL_HINT_APP_NAME, options.title.c_str());         // name in volume mixers
    SDL_SetHint(SDL_HINT_OPENGL_ES_DRIVER, "1");
    // Without these two hints, SDL would also report a touch as a mouse click and a click as a
    // touch, so one action would arrive twice.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    // Long compositions then arrive in one event instead of being cut to a short fixed buffer.
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;

    // These attributes only affect windows and contexts that are created afterwards.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    window =
        SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, options.width,
                         options.height, SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (window) context = SDL_GL_CreateContext(window);
    if (!context) return false;
    // Keeps the driver loaded until the program ends: loading it takes long, and unloading it leaks memory.
    SDL_GL_LoadLibrary(nullptr);
    // Creating the context has also made it current, so OpenGL can be used from here on.
    GraphicsContext::Begin();
    SDL_StopTextInput(); // a new window starts it

    // Asks for the driver in use, not the one requested, since the environment can select this one
    // as well.
    if (std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen") {
        // The texture has an allowed shape from the start, so off screen there are never any bars.
        const Rect picture = FitPicture({float(options.width), float(options.height)});
        surface = RenderTexture::Borrow(int(picture.width), int(picture.height));
    } else {
        // If SDL can't tell the mode, the rate stays 0, which SyncToDisplay accepts.
        SDL_DisplayMode mode = {};
        SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(window), &mode);
        SyncToDisplay(mode.refresh_rate);
    }
    UpdateArea();
    return true;
}

/// Lets Present wait for the display. Not every driver does that, so WaitForNextFrame gets the same interval.
void Window::Device::SyncToDisplay(int refreshRate) {
    // Shows each frame for a whole number of refreshes: 60 Hz gives 90 / 60 = 1, and 144 Hz gives
    // 174 / 60 = 2, so 72 frames per second. An unknown rate of 0 gives 1. A display of 59.94 Hz
    // that is reported as 59 gets a frame time of 1/60 second, slightly less than its real one.
    const int interval = std::max(1, (refreshRate + 30) / 60); // for about 60 frames per second
    SDL_GL_SetSwapInterval(interval);
    // SDL rounds the rate down, so the real frame may be shorter. If Present already waits for the display,
    // WaitForNextFrame must have nothing left to wait for.
    if (refreshRate > 0) frameTime = Seconds(double(interval) / (refreshRate + 1));
}

void Window::Device::UpdateArea() {
    if (surface) {
        area = {0, 0, float(surface->GetWidth()), float(surface->GetHeight())};
        return;
    }
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(window, &width, &height);
    int widthInUnits = 1; // the desktop's units, which can be larger than pixels
    SDL_GetWindowSize(window, &widthInUnits, nullptr);
    // A window 1280 units wide with 2560 pixels has a density of 2.
    density = float(width) / float(std::max(1, widthInUnits));
    // Even a window that reports a size of 0 gets an area of 1 x 1, because the height of 0.75 is
    // rounded up. Nothing then has to handle an empty area.
    area = FitPicture({float(std::max(1, width)), float(std::max(1, height))});
}

std::unique_ptr<Window> Window::Open(const Options& options) {
    std::string reasons;
    const char* const usualDriver = nullptr; // SDL chooses it
    // The second attempt is the fallback for devices without a display, and the only attempt if
    // the options ask for off screen.
    for (const char* driver : {usualDriver, "offscreen"}) {
        if (options.offScreen && !driver) continue;
        auto device = std::make_unique<Device>();
        const bool isOpen = device->Open(options, driver);
        if (isOpen) return std::unique_ptr<Window>(new Window(std::move(device)));
        // Read the error before the device is destroyed, since its clean-up calls SDL too and
        // could replace the message.
        reasons += std::string(reasons.empty() ? "" : "; ") + SDL_GetError();
        // The window and context must be gone before the video subsystem shuts down.
        device.reset();
        // SDL can only switch to another driver after its video subsystem was shut down.
        if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
    Log::Error("Can't open a window or draw off screen: {}", reasons);
    return {};
}

Window::Window(std::unique_ptr<Device> device)
    : device(std::move(device)) {}
Window::~Window() = default;

Vec2 Window::GetSize() const {
    return device->area.Size();
}
const Rect& Window::GetArea() const {
    return device->area;
}
const RenderTexture* Window::GetSurface() const {
    return device->surface.get();
}
bool Window::IsOffScreen() const {
    return device->surface != nullptr;
}

void Window::SetSize(int width, int height) {
    const bool isOffScreen = device->surface != nullptr;
    if (!isOffScreen) { // SDL reports the new size later
        // SDL wants the desktop's units: at a density of 2, a width of 2560 pixels becomes 1280.
        // The area and the Resized event follow once TakeEvents sees SDL's own event.
        SDL_SetWindowSize(device->window, int(float(width) / device->density),
                          int(float(height) / device->density));
        return;
    }
    const Rect picture = FitPicture({float(width), float(height)});
    // This replaces the texture, so a pointer from an earlier GetSurface must not be kept.
    device->surface = RenderTexture::Borrow(int(picture.width), int(picture.height));
    device->UpdateArea();
    // SDL doesn't know about the new texture, so the event is made here. It carries the fitted
    // size: a request for 1000 x 1000 reports 1000 x 750.
    Inject({.type = InputEvent::Type::Resized, .position = GetSize()});
}

bool Window::IsMinimised() const {
    return (SDL_GetWindowFlags(device->window) & SDL_WINDOW_MINIMIZED) != 0;
}

void Window::Raise() {
    SDL_ShowWindow(device->window);
    SDL_RaiseWindow(device->window);
}

void Window::SetIcon(const Picture& picture) {
    SDL_Surface* image = ToSurface(picture);
    if (image) SDL_SetWindowIcon(device->window, image);
    SDL_FreeSurface(image);
}

const std::vector<InputEvent>& Window::TakeEvents() {
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        // SDL sends this event for changes by the player and by the program alike. The area must
        // be updated before the event is translated, so that this event and those after it are
        // placed on the new area.
        if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED)
            device->UpdateArea();
        const SdlEventTranslator::Place place = {
            .area = device->area, .density = device->density, .window = device->window};
        device->events.Translate(event, place, device->waiting);
    }
    // After the swap, `waiting` is the emptied list. Both lists keep their memory, so most frames
    // allocate nothing.
    device->taken.clear();
    std::swap(device->taken, device->waiting);
    return device->taken;
}

void Window::Inject(InputEvent event) {
    device->waiting.push_back(std::move(event));
}

void Window::Device::ClearBars() const {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(window, &width, &height);
    if (area.width >= float(width) && area.height >= float(height)) return;
    const int x = int(area.x), y = int(area.y), right = int(area.Max().x), top = int(area.Max().y);
    // Left, right, bottom and top, counted from the lower left corner. In a window of 3000 x 900
    // with an area from x = 500 to 2500, the first two are 500 wide and the others have no height.
    const std::array<int, 4> bars[] = {{0, 0, x, height},
                                       {right, 0, width - right, height},
                                       {0, 0, width, y},
                                       {0, top, width, height - top}};
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    // glClear ignores the viewport but obeys the scissor rectangle and the colour mask, so both
    // are set here. They aren't restored afterwards.
    glEnable(GL_SCISSOR_TEST);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glClearColor(0, 0, 0, 1);
    for (const auto& [left, bottom, barWidth, barHeight] : bars) {
        // OpenGL rejects negative sizes.
        glScissor(left, bottom, std::max(0, barWidth), std::max(0, barHeight));
        glClear(GL_COLOR_BUFFER_BIT);
    }
}

void Window::Present() {
    if (device->surface) {
        glFlush(); // otherwise, the driver keeps memory that has been freed
        return;
    }
    // Needed for every frame, since the buffer's content is undefined after a swap.
    device->ClearBars();
    SDL_GL_SwapWindow(device->window);
}

void Window::WaitForNextFrame() {
    // Counts from the planned time, so small errors in sleeping don't add up. With a frame time of
    // 16 ms and a frame begun at 100, calling at 110 sleeps until 116. Calling at 130 returns at
    // once and counts on from 130, so a slow frame isn't followed by a rush of short ones.
    device->frameBegin = std::max(Time::now(), device->frameBegin + device->frameTime);
    std::this_thread::sleep_until(device->frameBegin);
}

Picture Window::Read() const {
    Picture picture;
    if (device->surface) {
        picture = device->surface->Read();
    } else {
        const Rect& area = device->area;
        picture = Picture(int(area.width), int(area.height));
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        const int rowBytes = picture.width * 4;
        std::vector<std::uint8_t> lowestFirst(picture.pixels.size());
        // Four bytes per pixel fit OpenGL's default row alignment of 4, so the rows have no gaps.
        glReadPixels(int(area.x), int(area.y), picture.width, picture.height, GL_RGBA, GL_UNSIGNED_BYTE,
                     lowestFirst.data());
        // OpenGL returns the lowest row first, but a picture starts with its top row. At a height
        // of 720, row 0 comes from row 719.
        for (int y = 0; y < picture.height; ++y) {
            std::copy_n(&lowestFirst[std::size_t(picture.height - 1 - y) * std::size_t(rowBytes)], rowBytes,
                        picture.At(0, y));
        }
    }
    // The window is opaque, whatever alpha was drawn.
    for (std::size_t i = 3; i < picture.pixels.size(); i += 4) picture.pixels[i] = 255;
    return picture;
}

void Window::StartTextInput(const Rect& line) {
    const Rect& area = device->area;
    int height = 0;
    SDL_GetWindowSize(device->window, nullptr, &height);
    const float density = device->density;
    // SDL counts from the top of the window, in the desktop's units.
    const int left = int((line.x + area.x) / density);
    // The line's upper edge, counted from the bottom, becomes a distance from the top. In a window
    // 720 units high with a density of 2, an edge at 200 pixels gives 720 - 100 = 620.
    const int top = height - int((line.Max().y + area.y) / density);
    const SDL_Rect place = {left, top, int(line.width / density), int(line.height / density)};
    SDL_SetTextInputRect(&place);
    SDL_StartTextInput();
}

void Window::StopTextInput() {
    SDL_StopTextInput();
}

void Window::SetCursor(const Picture& picture, Vec2 hotspot) {
    if (device->surface) return;
    SDL_Surface* image = ToSurface(picture);
    SDL_Cursor* cursor = image ? SDL_CreateColorCursor(image, int(hotspot.x), int(hotspot.y)) : nullptr;
    SDL_FreeSurface(image);
    // If the image can't be used, the previous cursor stays.
    if (!cursor) return;
    // Set the new cursor before freeing the old one: SDL falls back to its default cursor when the
    // active one is freed.
    SDL_SetCursor(cursor);
    if (device->cursor) SDL_FreeCursor(device->cursor);
    device->cursor = cursor;
}
