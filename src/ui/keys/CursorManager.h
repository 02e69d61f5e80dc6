#pragma once

#include "app/kit/SingletonComponent.h"
#include "engine/graphics/Picture.h"

#include <map>
#include <string>

/// Named like the drawings in assets/art/cursors. Those for a pressed button end in "_down".
enum class CursorType { arrow, hand };

/// Replaces the system's mouse cursor: a hand over anything that can be clicked, an arrow elsewhere.
class CursorManager : public SingletonComponent<CursorManager> {
public:
    /// Shows this cursor until the mouse moves to an object with a different one.
    void SetCursor(CursorType type);
    void ResetCursor() { SetCursor(defaultCursor); }
    CursorType GetCursor() const { return currentCursor; }
    /// Returns the name of the current drawing, which depends on whether the mouse button is pressed. If that
    /// drawing is missing, returns the first one.
    std::string GetPictureName() const;

protected:
    void InitManager() override;
    void OnFrame() override;

private:
    struct Cursor {
        Picture picture;
        Vec2 hotspot;
    };

    CursorType FindCursor() const;
    void UpdateWindowCursor() const;

    std::map<std::string, Cursor> cursors;
    CursorType defaultCursor = CursorType::arrow;
    CursorType currentCursor = CursorType::arrow;
    /// The object under the mouse.
    Ref<SceneObject> hovered;
    CursorType lastFound = CursorType::arrow;
    bool mouseIsDown = false;
};
