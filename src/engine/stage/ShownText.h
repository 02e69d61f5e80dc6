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

/// The factor by which a transform enlarges things, regardless of direction.
inline float ScaleOf(const Affine& transform) {
    return std::sqrt(std::abs(transform.Determinant()));
}

/// The common part of texts on canvases (Label) and in the world (WorldText): their content and style, and
/// meshes whose glyphs are on whole pixels.
class ShownText {
public:
    virtual ~ShownText() = default;

    /// Returns the translation if `text` is a key such as "locid.ok", otherwise `text` itself. The
    /// localization sets this function. Texts call it only if their markup is on. They keep the key, so that
    /// they can be translated again if the player changes the language.
    static inline std::string_view (*translate)(std::string_view text) = nullptr;

    const std::string& GetText() const { return text; }
    /// Does nothing if the text is the same.
    void SetText(const std::string& value);
    /// Raised after the text has changed.
    Event<std::string> onTextChanged;

    /// Gets and sets one setting of the style, such as label->Set<&TextStyle::size>(40). The component has
    /// its own functions for the colour.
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

    /// The font family; see FontSet::Named.
    const std::string& GetFont() const { return font; }
    void SetFont(const std::string& family);

    /// The size that another text would have in this style, with lines of this width; 0 means unlimited.
    Vec2 Measure(std::string_view other, float width = 0) const;

protected:
    /// Called when the text or its style has changed: it must be painted again and may need another size.
    virtual void OnLookChanged() = 0;
    /// Called when the same text must be painted again.
    virtual void Repaint() = 0;

    /// The layout, updated to the current text and style.
    TextLayout& GetContent();

    /// Lays out the text in `area`, which is in the component's own space, and calls `handle` with a mesh for
    /// each texture, in drawing order. `usual` is the number of pixels per unit if nothing scales the text.
    /// Glyphs are stretched while the scale is changing and drawn again once it has settled.
    using MeshHandler = std::function<void(const std::shared_ptr<Texture>& texture, const MeshData& mesh)>;
    void Paint(const Rect& area, const Affine& toScreen, float usual, const MeshHandler& handle);

    TextStyle style;

private:
    void UpdateScale(float now, float usual);
    void OnScaleSettled();

    std::string text;
    std::string font;
    std::optional<TextLayout> content; ///< created when it is first needed, because that loads fonts

    // Pixels per unit: the current value, and the value when the wait for it to settle began.
    float scale = 0;
    float waitingScale = 0;
};
