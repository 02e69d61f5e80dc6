#include "engine/stage/ShownText.h"

#include "engine/core/Later.h"
#include "engine/core/Reflect.h"
#include "engine/graphics/SpriteMesh.h"
#include "engine/graphics/SpriteSheet.h"
#include "engine/stage/GlyphPages.h"
#include "engine/text/FontSet.h"

REFLECT(TextAlign) {
    VALUES(Left, Center, Right, Justified);
}
REFLECT(TextVerticalAlign) {
    VALUES(Top, Middle, Bottom);
}
REFLECT(TextOverflow) {
    VALUES(Overflow, Truncate, Ellipsis);
}

#define SETTING(name)                                                                                        \
    type.AddProperty<&ShownText::Get<&TextStyle::name>, &ShownText::Set<&TextStyle::name>>(#name).Open()

REFLECT(ShownText) {
    PROPERTY(text, GetText, SetText).Open();
    PROPERTY(font, GetFont, SetFont).Open();
    REFLECT_EACH(SETTING, size, bold, italic, underline, outline, outlineColor);
    REFLECT_EACH(SETTING, align, vertical, alignByGeometry, lineSpacing, wrap, overflow, maxLines);
    REFLECT_EACH(SETTING, bestFit, minSize, maxSize, markup);
    FIELDS(onTextChanged);
}

namespace {

bool IsSameScale(float a, float b) {
    return std::abs(a - b) <= 1e-4f * b;
}

/// How far to move an upright text so that its corner is on a whole pixel.
Vec2 ToWholePixel(Vec2 corner, const Affine& toScreen) {
    const Vec2 pixel = toScreen * corner;
    return (Vec2{std::round(pixel.x), std::round(pixel.y)} - pixel) / Vec2{toScreen.a, toScreen.d};
}

/// For best fit without a maximum size: the text may get smaller than `size`, but not larger. Sizes are tried
/// in steps of a pixel from the smallest, which is adjusted so that `size` is one of them.
TextStyle FitBelow(TextStyle style) {
    const float pixel = style.pixelsPerUnit > 0 ? 1 / style.pixelsPerUnit : 1;
    const float steps = std::floor(std::max(0.0f, style.size - style.minSize) / pixel);
    style.minSize = style.size - steps * pixel;
    style.maxSize = style.size + pixel / 10; // so that rounding doesn't cost a step
    return style;
}

/// Finds a sprite for an image within a text. Texts may leave out the folder "items".
std::shared_ptr<const Sprite> FindSprite(std::string_view name) {
    const auto item = SpriteCatalogue::Find("items/" + std::string(name));
    return item ? item : SpriteCatalogue::Get(name);
}

} // namespace

void ShownText::SetText(const std::string& value) {
    if (text == value) return;
    text = value;
    OnLookChanged();
    onTextChanged(text);
}

void ShownText::SetFont(const std::string& family) {
    font = family;
    Set<&TextStyle::fonts>(&FontSet::Named(family));
}

Vec2 ShownText::Measure(std::string_view other, float width) const {
    static TextLayout layout;
    layout.Set(other, style);
    return layout.PreferredSize(width);
}

TextLayout& ShownText::GetContent() {
    if (!content) content.emplace();
    const bool mayBeKey = translate && style.markup; // without markup, the text is shown exactly as written
    content->Set(mayBeKey ? translate(text) : text, style.maxSize > 0 ? style : FitBelow(style));
    return *content;
}

void ShownText::UpdateScale(float now, float usual) {
    // Letters are drawn for the scale `style.pixelsPerUnit` and stretched to the current one. A text often
    // appears with an animation that enlarges it, so its letters are first drawn for its usual scale.
    const bool isAppearing = scale == 0;
    if (isAppearing) style.pixelsPerUnit = usual;
    scale = now;
    if (scale <= 0) return;
    const bool isAlreadyWaiting = waitingScale > 0;
    if (IsSameScale(scale, style.pixelsPerUnit) || isAlreadyWaiting) return;
    // The letters are only redrawn at the new scale if it stays the same for a moment.
    waitingScale = scale;
    Later::Call(UnscaledSeconds(0.1), Callback<>(dynamic_cast<Object*>(this), [this] { OnScaleSettled(); }));
}

void ShownText::OnScaleSettled() {
    if (IsSameScale(scale, waitingScale)) style.pixelsPerUnit = scale;
    waitingScale = 0;
    Repaint();
}

void ShownText::Paint(const Rect& area, const Affine& toScreen, float usual, const MeshHandler& handle) {
    UpdateScale(ScaleOf(toScreen), usual);
    GetContent().Arrange(area.Size());

    // Letters are crisp if they start at a whole pixel. Rotated or stretched ones can't be.
    Vec2 corner = area.Min();
    const bool isUpright = std::abs(toScreen.b) + std::abs(toScreen.c) < 1e-4f * scale;
    if (isUpright && IsSameScale(scale, style.pixelsPerUnit)) corner += ToWholePixel(corner, toScreen);
    const auto place = [corner](const Rect& part) {
        return Rect{part.x + corner.x, part.y + corner.y, part.width, part.height};
    };

    static MeshData mesh;
    for (const TextBatch& batch : content->Batches()) {
        if (batch.quads.empty()) continue;
        mesh.Clear();
        for (const TextQuad& quad : batch.quads) {
            const Rect uv = Rect::FromCorners({quad.uvMin.x, quad.uvMax.y}, {quad.uvMax.x, quad.uvMin.y});
            mesh.AddQuad(place(quad.place), uv, quad.color);
        }
        handle(GlyphPages::Get(batch.page), mesh);
    }
    for (const TextSprite& one : content->Sprites()) {
        const auto sprite = FindSprite(one.name);
        // Icons are white, so that they can be tinted like letters.
        const bool isIcon = one.name.starts_with("icons/");
        const Color color = isIcon ? style.color.WithAlpha(one.color.a) : one.color;
        const Rect shown = SpriteMesh::KeepAspect(*sprite, place(one.place));
        mesh.Clear();
        SpriteMesh::AddSimple(mesh, *sprite, shown, color);
        handle(sprite->texture, mesh);
    }
}
