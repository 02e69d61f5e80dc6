#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "engine/graphics/MeshData.h"
#include "engine/text/TextLayout.h"

#include <cmath>
#include <functional>
#include <memory>
#include <optional>
#include <string>

class Texture;

/// How much larger a transform makes things, whatever their direction.
inline float ScaleOf(const Affine& transform) {
    return std::sqrt(std::abs(transform.Determinant()));
}

/// What texts on canvases (Label) and in the world (WorldText) have in common: the words, their style, and
/// meshes whose glyphs lie on whole pixels.
class ShownText {
public:
    virtual ~ShownText() = default;

    /// What a text with markup stands for, when it is a key such as "locid.ok". Whoever has the client's
    /// texts sets this; the rest only knows the keys, and so every text can follow the player's language.
    static inline std::string_view (*translate)(std::string_view text) = nullptr;

    const std::string& GetText() const { return text; }
    /// Setting the same again does nothing.
    void SetText(const std::string& value);
    /// The text is another one.
    Event<std::string> onTextChanged;

    /// One setting of the style, such as label->Set<&TextStyle::size>(40). The colour is the component's own.
    template <auto Setting>
    auto Get() const {
        return style.*Setting;
    }
    template <auto Setting>
    void Set(const std::remove_cvref_t<decltype(std::declval<TextStyle>().*Setting)>& value) {
        if (style.*Setting == value) return;
        style.*Setting = value;
        OnLookChanged();
    }
    const TextStyle& GetStyle() const { return style; }

    /// The family in which it is written; see FontSet::Named.
    const std::string& GetFont() const { return font; }
    void SetFont(const std::string& family);

    /// The room that another text would take in this style, in lines of that width; 0 means without limit.
    Vec2 Measure(std::string_view other, float width = 0) const;

protected:
    /// Text or style changed: it needs another picture and perhaps another size.
    virtual void OnLookChanged() = 0;
    /// The same text needs to be painted anew.
    virtual void Repaint() = 0;

    /// The layout, brought up to date with text and style.
    TextLayout& GetContent();

    /// Lays the text out in an area of the component's own space and hands over a mesh for each texture, in
    /// the order in which they are to be drawn. `usual` is how many pixels a unit has where nothing scales
    /// the text. While its scale changes, the glyphs are stretched; once it rests they are drawn anew.
    using MeshHandler = std::function<void(const std::shared_ptr<Texture>& texture, const MeshData& mesh)>;
    void Paint(const Rect& area, const Affine& toScreen, float usual, const MeshHandler& handle);

    TextStyle style;

private:
    void UpdateScale(float now, float usual);
    void OnScaleSettled();

    std::string text;
    std::string font;
    std::optional<TextLayout> content; ///< made when it is first asked for, since that needs fonts

    // Pixels in a unit: as last seen, and as seen when the wait for rest began.
    float scale = 0;
    float waitingScale = 0;
};
