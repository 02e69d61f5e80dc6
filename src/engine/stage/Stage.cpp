/*
 * Owns the window and its renderer and hooks them into the frame. In the input step, ReadInput
 * collects the window's and the injected events, reacts to resizing, focus and quitting, and then
 * raises onInput. In the drawing step, Draw runs the cameras and presents the result if a drawing
 * was requested. All state is static, so there is one stage per process, and GetWindow and
 * TakePicture need a successful Open first.
 */
#include "engine/stage/Stage.h"

#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Scenes.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Window.h"
#include "engine/stage/CameraList.h"
#include "engine/stage/DrawList.h"
#include "engine/stage/Drawable.h"
#include "engine/stage/SceneCamera.h"
#include "engine/text/FontSet.h"
#include "engine/text/GlyphAtlas.h"

#include <algorithm>
#include <future>

Event<> Stage::onResized;
Event<> Stage::onInput;
Event<Renderer&> Stage::onDrawing;
Event<> Stage::onDrawn;

namespace {

std::unique_ptr<Window> window;
// Declared after the window from which it is made, so it is also destroyed first when the program
// ends.
std::unique_ptr<Renderer> renderer;
std::vector<InputEvent> input;
// Kept apart from `input`, so an event injected while listeners handle input waits for the next
// ReadInput.
std::vector<InputEvent> injected;
Vec2 size = {1920, 1080};

/// An off-screen window is drawn at most once in this many seconds, since nobody sees it. Screenshots are
/// drawn separately.
constexpr double offScreenPause = 0.1;
double nextDrawing = 0;

} // namespace

// Only the side effect of this initializer matters: it registers both steps at startup. They
// therefore also run without a window and have to check for one.
[[maybe_unused]] const bool Stage::isPartOfFrame = [] {
    Frame::Add(Frame::Step::Input, &Stage::ReadInput);
    Frame::Add(Frame::Step::Draw, &Stage::Draw);
    return true;
}();

bool Stage::Open(const std::string& title, Vec2 pixels, bool offScreen) {
    // Loads fonts while the window opens, which takes longer. Every screen has texts, and many have emoji.
    // The destructor of `fonts` waits until they are loaded.
    const auto loadFonts = [] {
        FontSet::Named("").GetFont({.bold = true});
        FontSet::Named("").GetFontFor(U"\U0001F600");
        GlyphAtlas::Main();
    };
    // The future needs a name: a discarded one would wait right here, and the window would open
    // only after the fonts.
    const auto fonts = std::async(std::launch::async, loadFonts);
    window = Window::Open({.title = title,
                           .width = static_cast<int>(pixels.x),
                           .height = static_cast<int>(pixels.y),
                           .offScreen = offScreen});
    if (!window) return false;
    renderer = std::make_unique<Renderer>(*window);
    size = window->GetSize();
    // A time left over from an earlier off-screen window would otherwise delay the first drawing.
    nextDrawing = 0;
    Frame::RequestDrawing();
    return true;
}

void Stage::Close() {
    // The renderer was built on the window, so it goes first.
    renderer.reset();
    window.reset();
}

bool Stage::IsOpen() {
    return window != nullptr;
}
Window& Stage::GetWindow() {
    return *window;
}
Vec2 Stage::GetSize() {
    return size;
}

void Stage::SetSize(Vec2 pixels) {
    if (window) window->SetSize(static_cast<int>(pixels.x), static_cast<int>(pixels.y));
    // Reads the size back from the window, so `size` holds what the window reports and not what
    // was asked for.
    size = window ? window->GetSize() : pixels;
    Frame::RequestDrawing();
    onResized();
}

// The span refers to the list that ReadInput refills, so don't keep it beyond the current frame.
std::span<const InputEvent> Stage::GetInput() {
    return input;
}

void Stage::ReadInput() {
    input.clear();
    if (window) {
        const auto& events = window->TakeEvents();
        input.assign(events.begin(), events.end());
    }
    // Injected events come after the device's, in the order in which they were injected.
    std::move(injected.begin(), injected.end(), std::back_inserter(input));
    injected.clear();
    // Listeners may call Inject during this loop, since that adds to the other list and leaves
    // these iterators valid.
    for (const InputEvent& event : input) {
        switch (event.type) {
        case InputEvent::Type::Resized:
            size = event.position;
            Frame::RequestDrawing();
            onResized();
            break;
        case InputEvent::Type::FocusLost:
            Frame::onPause(true);
            break;
        case InputEvent::Type::FocusGained:
            Frame::onPause(false);
            Frame::RequestDrawing();
            break;
        case InputEvent::Type::Quit:
            Frame::Quit();
            break;
        default:
            break;
        }
    }
    onInput();
}

void Stage::Inject(InputEvent event) {
    injected.push_back(std::move(event));
}

void Stage::DrawCameras(Renderer& to) {
    onDrawing(to);
    std::vector<SceneCamera*> cameras = CameraList();
    // Lower depths draw first, and a stable sort keeps cameras of equal depth in their listed
    // order, so they don't swap between frames.
    std::stable_sort(cameras.begin(), cameras.end(), [](auto* a, auto* b) { return a->depth < b->depth; });
    // The first camera without a background fills the screen with black.
    bool isCleared = false;
    for (const SceneCamera* one : cameras) {
        Camera camera = one->ToCamera();
        if (!camera.target && !camera.clear && !isCleared) {
            camera.clear = Color{0, 0, 0, 1};
            isCleared = true;
        }
        to.Begin(camera);
        // Each camera goes through the whole list, so a drawable's Draw runs once per camera in a
        // frame. Overlays wait for the pass below, which runs once.
        for (Drawable* drawable : DrawList::Get()) {
            if (!drawable->IsOverlay()) drawable->Draw(to);
        }
        to.End();
    }

    Camera overlay;
    // Without cameras, nothing has filled the screen yet, so the overlay pass has to.
    if (cameras.empty()) overlay.clear = Color{0, 0, 0, 1};
    to.Begin(overlay);
    for (Drawable* drawable : DrawList::Get()) {
        if (drawable->IsOverlay()) drawable->Draw(to);
    }
    to.End();
}

void Stage::Draw() {
    // These tests come before the request is taken, so a request made meanwhile stays pending. If
    // an off-screen window was drawn at 5.0, a request at 5.03 is served from 5.1 on.
    if (!window || window->IsMinimised() || Clock::UnscaledTime() < nextDrawing) return;
    const bool isRequested = Frame::TakeDrawingRequest();
    if (!isRequested) return;
    if (window->IsOffScreen()) nextDrawing = Clock::UnscaledTime() + offScreenPause;
    DrawCameras(*renderer);
    window->Present();
    onDrawn();
}

// Draws whether or not a drawing was requested, and neither presents the frame nor raises onDrawn.
Picture Stage::TakePicture() {
    DrawCameras(*renderer);
    return window->Read();
}

void Stage::Run() {
    while (!Frame::IsQuitting()) {
        Frame::Run();
        if (window) window->WaitForNextFrame();
    }
}
