/*
 * Paints meshes and keeps them as items in the buffer of its canvas. Changes don't reach the
 * buffer at once: they queue the graphic with the canvas, and Update later writes everything
 * together. `needsPainting` separates changes that need Paint from those of colour or place, which
 * reuse the meshes. Items and the place in the queue belong to one canvas, so LeaveCanvas gives
 * both back before JoinCanvas turns to another.
 */
#include "engine/ui/Graphic.h"

#include "engine/core/Frame.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/MeshBuffer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Mask.h"

/// In layouts, a material is written as the name of its shader.
static const TextForm<std::shared_ptr<const Material>> materialText(
    [](void* value, std::string_view shader) {
        auto& material = *static_cast<std::shared_ptr<const Material>*>(value);
        material = shader.empty() ? nullptr : Material::Create(shader);
        // An empty name is valid and means no material. Any other name fails if no material could
        // be created for it.
        return shader.empty() || material;
    },
    [](const void* value) {
        const auto& material = *static_cast<const std::shared_ptr<const Material>*>(value);
        return material ? material->GetShaderName() : std::string();
    });

REFLECT(Graphic, Component) {
    PROPERTY(color, GetColor, SetColor).Open();
    PROPERTY(material, GetMaterial, SetMaterial);
    FIELDS(isPointerTarget, isMaskable);
}

MeshData& Painter::Add(std::shared_ptr<Texture> texture, std::shared_ptr<const Material> material,
                       BlendMode blend) {
    // Pieces are reused from one painting to the next, together with their buffer items. If three
    // were used before and two now, the third stays in the list and Update hides it.
    if (used == pieces.size()) pieces.emplace_back();
    Piece& piece = pieces[used];
    ++used;
    piece.mesh.Clear();
    piece.state.texture = std::move(texture);
    piece.state.material = std::move(material);
    piece.state.blend = blend;
    return piece.mesh;
}

void Graphic::SetColor(const Color& value) {
    if (color == value) return;
    color = value;
    // The colour is applied as a tint in Update, so the meshes can stay.
    QueueUpdate();
}

void Graphic::SetShade(const Color& value) {
    if (shade == value) return;
    shade = value;
    QueueUpdate();
}

void Graphic::SetMaterial(std::shared_ptr<const Material> value) {
    material = std::move(value);
    // Painting again is needed because Update fills in this material only where a piece has none.
    // Without it, the pieces would keep the previous one.
    MarkChanged();
}

void Graphic::OnEnabled() {
    if (!GetRectTransform())
        Log::Error("Can't show the {} of {}: the object has no rectangle", GetType().name,
                   GetObject()->GetPath());
    JoinCanvas();
}
void Graphic::OnDisabled() {
    LeaveCanvas();
}
void Graphic::OnMoved() {
    QueueUpdate();
}

void Graphic::OnParentChanged() {
    // A disabled graphic has no canvas to change; it joins one when it is enabled.
    if (IsActiveAndEnabled()) JoinCanvas();
}

void Graphic::JoinCanvas() {
    Canvas* found = GetRectTransform() ? Canvas::Of(GetObject()) : nullptr;
    // The items remain valid in the same canvas, but their order may have changed with the parent.
    if (found && found == canvas) return canvas->MarkStructure();
    LeaveCanvas();
    canvas = found;
    if (!canvas) return;
    canvas->MarkStructure();
    // Comes after `canvas` is set, as QueueUpdate does nothing without one.
    MarkChanged();
}

void Graphic::LeaveCanvas() {
    if (!canvas) return;
    for (Painter::Piece& piece : painter.pieces) {
        if (piece.item >= 0) canvas->buffer->Remove(piece.item);
        if (piece.maskEnd >= 0) canvas->buffer->Remove(piece.maskEnd);
        // -1 stands for no item and makes Update create one in the next canvas's buffer.
        piece.item = -1;
        piece.maskEnd = -1;
        piece.state = {}; // releases its texture
    }
    // The flag is set exactly while the graphic is in the queue, so the search succeeds. An entry
    // left behind would keep the canvas pointing to a graphic that is no longer its own.
    if (isQueued) {
        auto& queue = canvas->changedGraphics; // the order doesn't matter
        *std::find(queue.begin(), queue.end(), this) = queue.back();
        queue.pop_back();
        isQueued = false;
    }
    canvas->MarkStructure();
    canvas = nullptr;
}

void Graphic::MarkChanged() {
    needsPainting = true;
    QueueUpdate();
}

void Graphic::QueueUpdate() {
    // Queues the graphic at most once, however many changes there are. LeaveCanvas depends on
    // this, since it removes a single entry.
    if (!canvas || isQueued) return;
    isQueued = true;
    canvas->changedGraphics.push_back(this);
    Frame::RequestDrawing();
}

bool Graphic::Covers(Vec2 world) const {
    const RectTransform* rect = GetRectTransform();
    return rect && rect->Contains(world);
}

bool Graphic::IsHit(Vec2 world) const {
    if (!Covers(world)) return false;
    // The clip is in the canvas's space, so the point is converted first.
    if (clip && canvas && !clip->Contains(canvas->GetTransform()->ToLocal(world))) return false;
    return maskLevel == 0 || !IsMaskedOut(world);
}

bool Graphic::IsMaskedOut(Vec2 world) const {
    // Starts at the parent, because a mask limits what is below it and not its own graphic.
    for (const SceneObject* above = GetObject()->GetParent(); above; above = above->GetParent()) {
        const Mask* mask = above->GetComponent<Mask>();
        if (!mask || !mask->IsActiveAndEnabled()) continue;
        const Graphic* shape = above->GetComponent<Graphic>();
        // One shape that misses the point is enough, since nested masks all have to cover it.
        if (shape && !shape->Covers(world)) return true;
    }
    return false;
}

bool Graphic::Update(MeshBuffer& buffer, const Affine& toCanvas) {
    isQueued = false;
    if (needsPainting) {
        // Cleared before painting, so that a change marked by Paint itself isn't lost.
        needsPainting = false;
        painter.used = 0;
        Paint(painter);
    }
    const Affine place = toCanvas * GetTransform()->GetWorldMatrix();
    Color tint = GetTint();
    tint.a *= groupAlpha;
    const bool isMask = maskStep != MaskStep::None;
    // A mask is drawn even at alpha 0, because its shape still has to limit what is inside.
    const bool isInvisible = tint.a <= 0 && !isMask;
    bool hasNewItems = false;
    // Covers all pieces, not just the used ones, so that leftovers of an earlier painting get
    // hidden.
    for (std::size_t i = 0; i < painter.pieces.size(); ++i) {
        Painter::Piece& piece = painter.pieces[i];
        if (piece.item < 0) {
            piece.item = buffer.Create();
            // A new item isn't in the drawing order yet; the return value tells the caller.
            hasNewItems = true;
        }
        const bool hasMesh = i < painter.used && !piece.mesh.IsEmpty();
        if (!hasMesh || isInvisible) {
            buffer.Hide(piece.item);
            if (piece.maskEnd >= 0) buffer.Hide(piece.maskEnd);
            continue;
        }
        DrawState& state = piece.state;
        if (!state.material) state.material = material;
        state.clip = clip;
        state.layer = static_cast<std::uint8_t>(GetObject()->GetLayer());
        state.maskLevel = maskLevel;
        state.mask = maskStep;
        buffer.SetMesh(piece.item, piece.mesh, state, place, tint);
        if (!isMask) continue; // if it was a mask before, the canvas no longer draws its `maskEnd`
        if (piece.maskEnd < 0) {
            piece.maskEnd = buffer.Create();
            hasNewItems = true;
        }
        // The same shape is drawn a second time to close the mask. It has its own item because it
        // takes another place in the order, after the contents.
        DrawState end = state;
        end.mask = MaskStep::Close;
        buffer.SetMesh(piece.maskEnd, piece.mesh, end, place, tint);
    }
    return hasNewItems;
}

void Graphic::AddItems(std::vector<int>& order, bool isMaskEnd) const {
    for (const Painter::Piece& piece : painter.pieces) {
        const int item = isMaskEnd ? piece.maskEnd : piece.item;
        // Hidden items are listed, too, so showing them again needs no new order.
        if (item >= 0) order.push_back(item);
    }
}
