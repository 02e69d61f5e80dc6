/*
 * Checks how a window limits its size, turns SDL events into InputEvents and paces its frames. The
 * window tests push raw events into SDL's queue or call the window directly, then read the outcome
 * with TakeEvents, which also empties the list. The shortcut test goes past the window and hands
 * events to SdlEventTranslator, which appends to a vector. The window is expected to measure 640
 * by 360 between tests, since the pointer positions are worked out from that size.
 */
#include "OffScreen.h"

#include "engine/graphics/SdlEventTranslator.h"

#include <SDL.h>

#include <algorithm>
#include <chrono>

namespace {

using Windows = OffScreen;
using Type = InputEvent::Type;

// An unsupported shape loses its surplus in one direction. 800 by 800 is too tall and shrinks to
// 800 by 600, which is 4:3. 3000 by 900 is too wide and shrinks to 2000 by 900, which is 20:9.
// 1280 by 720 lies between and stays.
TEST_F(Windows, KeepASupportedAspectRatio) {
    const struct {
        int width, height;
        Vec2 picture;
    } cases[] = {{1280, 720, {1280, 720}}, {800, 800, {800, 600}}, {3000, 900, {2000, 900}}};
    for (const auto& [width, height, picture] : cases) {
        window->SetSize(width, height);
        EXPECT_EQ(window->GetSize(), picture);
        const auto& events = window->TakeEvents(); // a change of focus may follow
        // Searching from the back finds the newest Resized event, which has to carry the corrected
        // size instead of the requested one.
        const auto last = std::ranges::find(events.rbegin(), events.rend(), Type::Resized, &InputEvent::type);
        ASSERT_NE(last, events.rend());
        EXPECT_EQ(last->position, picture);
    }
    // Puts back the size that the positions in ReportInputEvents rely on, and the next line
    // discards the events this causes.
    window->SetSize(640, 360);
    window->TakeEvents();
}

TEST_F(Windows, ReportInputEvents) {
    // Leftover events would spoil the exact count of five below.
    SDL_FlushEvents(SDL_FIRSTEVENT, SDL_LASTEVENT);
    // SDL gives finger positions as fractions of the window from 0 to 1. SDL_PushEvent copies the
    // event, so a local one will do.
    const auto finger = [](Uint32 type, SDL_FingerID id, float x, float y) {
        SDL_Event event = {.type = type};
        event.tfinger.fingerId = id;
        event.tfinger.x = x;
        event.tfinger.y = y;
        SDL_PushEvent(&event);
    };
    finger(SDL_FINGERDOWN, 901, 0.25f, 0.25f);
    finger(SDL_FINGERDOWN, 902, 0.5f, 0.5f);
    finger(SDL_FINGERUP, 901, 0, 0);
    finger(SDL_FINGERDOWN, 903, 0, 0);
    SDL_Event key = {.type = SDL_KEYDOWN};
    key.key.keysym.sym = SDLK_c;
    key.key.keysym.mod = KMOD_LCTRL;
    SDL_PushEvent(&key);

    const auto& events = window->TakeEvents();
    ASSERT_EQ(events.size(), 5u);
    EXPECT_EQ(events[0].finger, 1);
    // Positions count upwards from the bottom edge: x is 0.25 * 640 = 160 and y is 360 - 0.25 *
    // 360 = 270.
    EXPECT_EQ(events[0].position, Vec2(160, 270));
    EXPECT_EQ(events[1].finger, 2);
    EXPECT_EQ(events[2].type, Type::PointerUp);
    EXPECT_EQ(events[2].finger, 1);
    EXPECT_EQ(events[3].finger, 1) << "the number of a lifted finger is reused";
    EXPECT_EQ(events[4].key, Key::C);
    EXPECT_TRUE(events[4].control);

    // An injected event doesn't pass through SDL, but is handed over by TakeEvents in the same
    // way, and just once.
    window->Inject({.type = Type::Text, .text = "ü"});
    EXPECT_EQ(window->TakeEvents().at(0).text, "ü");
    EXPECT_TRUE(window->TakeEvents().empty());
}

/// Calls the translator directly, because newer versions of SDL crash if a program pushes text events.
TEST(SdlEvents, ShortcutsFollowTheLayout) {
    SdlEventTranslator translator;
    std::vector<InputEvent> events;
    const auto handleKey = [&](Uint32 type, const SDL_Keysym& key) {
        SDL_Event event = {.type = type};
        event.key.keysym = key;
        translator.Translate(event, {}, events);
    };
    const auto handleText = [&](const char* text) {
        SDL_Event event = {.type = SDL_TEXTINPUT};
        // The text field is an array of fixed size, so the copy is cut to fit and keeps its final
        // zero.
        SDL_strlcpy(event.text.text, text, sizeof event.text.text);
        translator.Translate(event, {}, events);
    };
    // The scancode names the place on the keyboard, the second value the character that the layout
    // puts there. This one is the Cyrillic letter, so Key::C can be found only by the place.
    constexpr SDL_Keysym russianC = {SDL_SCANCODE_C, U'с', KMOD_LCTRL, 0};
    // A shortcut swallows the text that follows it. AltGr may arrive as right Alt alone or
    // together with Ctrl. Both are typing, so the text has to come through and control stays
    // false.
    const struct {
        SDL_Keysym pressed;
        const char* text;
        Key key;
        bool isShortcut;
    } cases[] = {
        {russianC, "с", Key::C, true},
        {{SDL_SCANCODE_C, U'с', KMOD_NONE, 0}, "с", Key::C, false},
        {{SDL_SCANCODE_I, SDLK_c, KMOD_LCTRL, 0}, "", Key::C, true},   // Dvorak
        {{SDL_SCANCODE_X, U'à', KMOD_LCTRL, 0}, "à", Key::None, true}, // French, whose X is elsewhere
        {{SDL_SCANCODE_MINUS, SDLK_MINUS, KMOD_LCTRL, 0}, "-", Key::Minus, true},
        {{SDL_SCANCODE_Q, SDLK_q, KMOD_RALT, 0}, "@", Key::Q, false}, // German
        {{SDL_SCANCODE_A, SDLK_a, KMOD_LCTRL | KMOD_RALT, 0},
         "ą",
         Key::A,
         false}, // Polish, by remote control
    };
    for (const auto& [pressed, text, key, isShortcut] : cases) {
        SCOPED_TRACE(text);
        events.clear();
        handleKey(SDL_KEYDOWN, pressed);
        handleText(text);
        // A shortcut leaves just its key event, while typing leaves the key event and then the
        // text.
        ASSERT_EQ(events.size(), isShortcut ? 1u : 2u);
        EXPECT_EQ(events[0].key, key);
        EXPECT_EQ(events[0].control, isShortcut);
    }
    // Text from an input method has no key.
    events.clear();
    // Swallowing must end when the key is released, and pressing Ctrl on its own mustn't start it.
    // Otherwise one of the two texts would be lost.
    handleKey(SDL_KEYDOWN, russianC);
    handleKey(SDL_KEYUP, russianC);
    handleText("你好");
    handleKey(SDL_KEYDOWN, {SDL_SCANCODE_LCTRL, SDLK_LCTRL, KMOD_LCTRL, 0});
    handleText("你好");
    EXPECT_EQ(std::ranges::count(events, Type::Text, &InputEvent::type), 2);
}

TEST_F(Windows, AltReturnIsIgnored) {
    for (const SDL_Keycode code : {SDLK_RETURN, SDLK_KP_ENTER}) {
        // The press without a modifier shows that Alt makes the difference, not the key.
        for (const Uint16 modifier : {KMOD_LALT, KMOD_NONE}) {
            SDL_Event event = {.type = SDL_KEYDOWN};
            event.key.keysym.sym = code;
            event.key.keysym.mod = modifier;
            SDL_PushEvent(&event);
            EXPECT_EQ(window->TakeEvents().empty(), modifier == KMOD_LALT);
        }
    }
}

TEST_F(Windows, PaceFramesWithoutBusyWaiting) {
    // Starts the measurement at a frame boundary, so that the twelve waits below are whole frames.
    window->WaitForNextFrame();
    const auto begin = std::chrono::steady_clock::now();
    // Counts processor time, unlike the steady clock. Twelve frames at 60 per second last 0.2 s. A
    // loop that polls the clock would use about as much processor time and exceed the 0.05 s
    // allowed.
    const std::clock_t worked = std::clock();
    for (int i = 0; i < 12; ++i) window->WaitForNextFrame();
    const std::chrono::duration<double> passed = std::chrono::steady_clock::now() - begin;
    EXPECT_GT(passed.count(), 0.19);
    EXPECT_LT(double(std::clock() - worked) / CLOCKS_PER_SEC, 0.05);
}

} // namespace
