#pragma once

#include "app/kit/SingletonComponent.h"
#include "engine/graphics/Picture.h"

#include <map>
#include <string>

/// Named like their pictures in assets/art/cursors; pressed ones end in "_down".
enum class CursorType { arrow, hand };

/// Gives the mouse a pointer of our own: a hand over what can be clicked, else an arrow.
class CursorManager : public SingletonComponent<CursorManager> {
public:
    /// Until the pointer rests on something else.
    void SetCursor(CursorType type);
    void ResetCursor() { SetCursor(defaultCursor); }
    CursorType GetCursor() const { return currentCursor; }
    /// The name of its drawing, which also tells a press; the first one where that is missing.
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
    /// What the pointer rests on.
    Ref<SceneObject> hovered;
    CursorType lastFound = CursorType::arrow;
    bool mouseIsDown = false;
};
