#include "engine/graphics/SdlEventTranslator.h"

#include <SDL.h>

#include <algorithm>

namespace {

using Type = InputEvent::Type;

struct KeyName {
    SDL_Keycode code;
    Key key;
};
constexpr KeyName KeyNames[] = {
    {SDLK_LEFT, Key::Left},      {SDLK_RIGHT, Key::Right},         {SDLK_UP, Key::Up},
    {SDLK_DOWN, Key::Down},      {SDLK_HOME, Key::Home},           {SDLK_END, Key::End},
    {SDLK_PAGEUP, Key::PageUp},  {SDLK_PAGEDOWN, Key::PageDown},   {SDLK_SPACE, Key::Space},
    {SDLK_TAB, Key::Tab},        {SDLK_RETURN, Key::Return},       {SDLK_KP_ENTER, Key::Return},
    {SDLK_ESCAPE, Key::Escape},  {SDLK_BACKSPACE, Key::Backspace}, {SDLK_DELETE, Key::Delete},
    {SDLK_INSERT, Key::Insert},  {SDLK_BACKQUOTE, Key::Backquote}, {SDLK_MINUS, Key::Minus},
    {SDLK_KP_MINUS, Key::Minus}, {SDLK_PLUS, Key::Plus},           {SDLK_KP_PLUS, Key::Plus},
    {SDLK_AC_BACK, Key::Back},
};

Key KeyOf(SDL_Keycode code) {
    const auto within = [&](SDL_Keycode first, SDL_Keycode last, Key key) {
        return code >= first && code <= last ? Key(int(key) + code - first) : Key::None;
    };
    // In these ranges, the keys have consecutive numbers in both enumerations.
    for (const Key key : {within(SDLK_a, SDLK_z, Key::A), within(SDLK_0, SDLK_9, Key::Digit0),
                          within(SDLK_F1, SDLK_F12, Key::F1)}) {
        if (key != Key::None) return key;
    }
    const auto* found = std::find_if(std::begin(KeyNames), std::end(KeyNames),
                                     [&](const KeyName& name) { return name.code == code; });
    return found == std::end(KeyNames) ? Key::None : found->key;
}

/// On layouts without Latin letters, such as the Russian one, a key is treated as the letter that an English
/// keyboard has in that place.
Key KeyOf(const SDL_Keysym& pressed) {
    constexpr SDL_Keycode lastLatin = 0x24f; // a layout with keys such as "é" has A to Z elsewhere
    const Key key = KeyOf(pressed.sym);
    const bool isLetter = pressed.scancode >= SDL_SCANCODE_A && pressed.scancode <= SDL_SCANCODE_Z;
    if (key != Key::None || !isLetter || pressed.sym <= lastLatin) return key;
    return Key(int(Key::A) + pressed.scancode - SDL_SCANCODE_A);
}

InputEvent KeyEvent(Type type, const SDL_KeyboardEvent& event) {
    const int modifiers = event.keysym.mod;
    const bool isAlt = (modifiers & (KMOD_ALT | KMOD_MODE)) != 0;
    return {.type = type,
            .key = KeyOf(event.keysym),
            .repeated = event.repeat != 0,
            .shift = (modifiers & KMOD_SHIFT) != 0,
            // AltGr, which types characters, is Ctrl+Alt on some systems. It mustn't trigger shortcuts.
            .control = (modifiers & (KMOD_CTRL | KMOD_GUI)) != 0 && !isAlt,
            .alt = isAlt};
}

/// Converts window coordinates, whose origin is the upper left corner, to pixels of the drawing area, whose
/// origin is its lower left corner.
Vec2 ToPicture(const SdlEventTranslator::Place& place, float x, float y) {
    int height = 0;
    SDL_GetWindowSize(place.window, nullptr, &height);
    return Vec2(x, float(height) - y) * place.density - place.area.Min();
}

} // namespace

int SdlEventTranslator::GetFingerNumber(std::int64_t finger) {
    auto found = std::find(fingers.begin(), fingers.end(), finger);
    if (found == fingers.end()) found = std::find(fingers.begin(), fingers.end(), -1);
    if (found == fingers.end()) found = fingers.insert(found, -1);
    *found = finger;
    return int(found - fingers.begin()) + 1;
}

void SdlEventTranslator::Translate(const SDL_Event& event, const Place& place, std::vector<InputEvent>& to) {
    const auto mouse = [&](Type type, int x, int y) {
        to.push_back({.type = type, .position = ToPicture(place, float(x), float(y))});
    };
    const auto touch = [&](Type type) {
        const SDL_TouchFingerEvent& finger = event.tfinger;
        int width = 0, height = 0;
        SDL_GetWindowSize(place.window, &width, &height);
        const int number = GetFingerNumber(finger.fingerId);
        // The next finger may get the number of a lifted one. Numbers start at 1.
        if (type == Type::PointerUp) fingers[std::size_t(number) - 1] = -1;
        to.push_back({.type = type,
                      .finger = number,
                      .position = ToPicture(place, finger.x * float(width), finger.y * float(height))});
    };

    switch (event.type) {
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        if (event.button.button == SDL_BUTTON_LEFT) {
            mouse(event.type == SDL_MOUSEBUTTONDOWN ? Type::PointerDown : Type::PointerUp, event.button.x,
                  event.button.y);
        }
        break;
    case SDL_MOUSEMOTION:
        mouse(Type::PointerMove, event.motion.x, event.motion.y);
        break;
    case SDL_FINGERDOWN:
        touch(Type::PointerDown);
        break;
    case SDL_FINGERMOTION:
        touch(Type::PointerMove);
        break;
    case SDL_FINGERUP:
        touch(Type::PointerUp);
        break;
    case SDL_MOUSEWHEEL:
        mouse(Type::Wheel, event.wheel.mouseX, event.wheel.mouseY);
        to.back().wheel = {event.wheel.preciseX, event.wheel.preciseY};
        break;
    case SDL_KEYDOWN: {
        const InputEvent pressed = KeyEvent(Type::KeyDown, event.key);
        const bool hasCharacter = (event.key.keysym.sym & SDLK_SCANCODE_MASK) == 0;
        isShortcut = pressed.control && hasCharacter;
        // Players press Alt+Return for full screen. It is dropped, so that Return doesn't confirm anything.
        if (pressed.key != Key::Return || !pressed.alt) to.push_back(pressed);
        break;
    }
    case SDL_KEYUP:
        isShortcut = false;
        to.push_back(KeyEvent(Type::KeyUp, event.key));
        break;
    case SDL_TEXTINPUT:
        // Some keyboard layouts also send text for shortcuts.
        if (!isShortcut) to.push_back({.type = Type::Text, .text = event.text.text});
        break;
    case SDL_TEXTEDITING:
        to.push_back({.type = Type::Composition,
                      .text = event.edit.text,
                      .cursor = event.edit.start,
                      .selected = event.edit.length});
        break;
    case SDL_TEXTEDITING_EXT:
        to.push_back({.type = Type::Composition,
                      .text = event.editExt.text,
                      .cursor = event.editExt.start,
                      .selected = event.editExt.length});
        SDL_free(event.editExt.text);
        break;
    case SDL_WINDOWEVENT:
        switch (event.window.event) {
        case SDL_WINDOWEVENT_SIZE_CHANGED:
        case SDL_WINDOWEVENT_EXPOSED: // the content was lost, so draw it as after a resize
            to.push_back({.type = Type::Resized, .position = place.area.Size()});
            break;
        case SDL_WINDOWEVENT_FOCUS_GAINED:
            to.push_back({.type = Type::FocusGained});
            break;
        case SDL_WINDOWEVENT_FOCUS_LOST:
            to.push_back({.type = Type::FocusLost});
            break;
        }
        break;
    case SDL_QUIT:
        to.push_back({.type = Type::Quit});
        break;
    }
}
