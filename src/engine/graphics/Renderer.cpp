#include "engine/graphics/Renderer.h"

#include "engine/core/Frame.h"
#include "engine/core/Log.h"
#include "engine/graphics/GpuMesh.h"
#include "engine/graphics/MeshBufferContent.h"
#include "engine/graphics/RenderPass.h"
#include "engine/graphics/Shader.h"
#include "engine/graphics/Window.h"

#include <GLES3/gl3.h>

#include <cmath>
#include <limits>
#include <stdexcept>
#include <utility>

namespace {

constexpr int LastOpaqueQueue = 2500;

/// Where draw calls go: a part of a framebuffer, and which of its rows comes first.
struct Target {
    GLuint framebuffer = 0;
    Rect area;
    bool topFirst = false; ///< textures start with their upper row, the screen with its lower one
};

struct Blend {
    GLenum source, target;
};
constexpr Blend Blends[] = {
    {GL_ONE, GL_ONE_MINUS_SRC_ALPHA},       // Normal
    {GL_ONE, GL_ONE},                       // Additive
    {GL_DST_COLOR, GL_ONE_MINUS_SRC_ALPHA}, // Multiply
    {GL_ONE, GL_ONE_MINUS_SRC_COLOR},       // Screen
};

/// Returns the axis-aligned rectangle around a transformed one, in whole pixels.
Rect ToPixels(const Affine& transform, const Rect& rect) {
    const Vec2 corners[] = {transform * rect.Min(), transform * Vec2(rect.x + rect.width, rect.y),
                            transform * rect.Max(), transform * Vec2(rect.x, rect.y + rect.height)};
    Vec2 low = corners[0], high = low;
    for (const Vec2 corner : corners) {
        low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
        high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
    }
    return Rect::FromCorners({std::round(low.x), std::round(low.y)},
                             {std::round(high.x), std::round(high.y)});
}

void ApplyMask(const DrawState& state) {
    // Opening a mask adds 1 to its pixels in the stencil buffer, and closing it subtracts 1. If a mesh covers
    // a pixel twice, the second time fails the stencil test, so the pixel is counted only once.
    const bool opens = state.mask == MaskStep::Open || state.mask == MaskStep::OpenHidden;
    const bool closes = state.mask == MaskStep::Close;
    if (!opens && !closes && !state.maskLevel) {
        glDisable(GL_STENCIL_TEST);
    } else {
        glEnable(GL_STENCIL_TEST);
        const int expected = closes ? state.maskLevel + 1 : state.maskLevel;
        glStencilFunc(GL_EQUAL, expected, 0xff);
        GLenum change = GL_KEEP;
        if (opens) change = GL_INCR;
        if (closes) change = GL_DECR;
        glStencilOp(GL_KEEP, GL_KEEP, change);
    }
    const GLboolean shows = state.mask == MaskStep::None || state.mask == MaskStep::Open;
    glColorMask(shows, shows, shows, shows);
}

/// Transforms pixels of the target to clip space, which goes from -1 to 1.
Affine ToClipSpace(const Target& target) {
    const float up = target.topFirst ? -1.f : 1.f;
    return {2 / target.area.width, 0, 0, up * 2 / target.area.height, -1, -up};
}

void SetUniform(const Shader::Property& property, const std::array<float, 4>& value) {
    using Set = void (*)(GLint, GLsizei, const GLfloat*);
    static constexpr Set Setters[] = {glUniform1fv, glUniform2fv, glUniform3fv, glUniform4fv};
    Setters[property.components - 1](property.location, 1, value.data());
}

} // namespace

struct Renderer::Device {
    /// A recorded draw: either some of the stream's batches or a whole buffer.
    struct Command {
        MeshBuffer::Content* buffer = nullptr;
        std::size_t firstBatch = 0;
        std::size_t batchCount = 0;
        Affine transform = {};
    };
    /// A command with all the data that it refers to.
    struct ResolvedCommand {
        GpuMesh& mesh;
        std::span<const DrawBatch> batches;
        Affine toPixels;
        std::span<const Vertex> vertices = {};
        std::span<const std::uint32_t> indices = {};
    };
    /// Selects what is drawn. `material` replaces the batches' own if it is set.
    struct Filter {
        std::uint32_t layers = ~0u; ///< layers to draw, if the camera sees them
        int lowestQueue = 0;
        int highestQueue = std::numeric_limits<int>::max();
        const Material* material = nullptr;
    };

    Device(Renderer& renderer, Window& window)
        : renderer(renderer)
        , window(window) {}

    void AddBatch(const DrawState& state, std::size_t firstIndex, std::size_t indexCount);
    void UseTarget(const RenderTexture* texture, const std::optional<Color>& clear);
    void UseCameraTarget(const std::optional<Color>& clear) { UseTarget(nullptr, clear); }
    bool SetScissor(const Rect& part) const;
    void RunPassesBefore(PassEvent end);
    ResolvedCommand Resolve(const Command& command);
    bool Sees(const DrawState& state, std::uint32_t layers) const {
        return camera->layers & layers & 1u << state.layer;
    }
    void DrawCommands(const Filter& filter);
    void Draw(const ResolvedCommand& piece, const Filter& filter);
    bool ApplyMaterial(const Material& material, const Shader::Program& program, Texture* texture) const;

    Renderer& renderer;
    Window& window;
    std::shared_ptr<const Material> defaultMaterial = Material::Create("UI/Default");
    std::shared_ptr<Texture> emptyTexture = Texture::Create(1, 1, {.format = Texture::Format::Data});

    const Camera* camera = nullptr;
    std::vector<Command> commands;
    std::vector<RenderPass*> passes; ///< still to be run; the next one is last

    GpuMesh stream;
    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> indices;
    std::vector<DrawBatch> batches;

    GpuMesh unitSquare;
    Target target;
    Statistics statistics;
};

Renderer::Renderer(Window& window)
    : device(std::make_unique<Device>(*this, window)) {
    if (!device->defaultMaterial) throw std::runtime_error("the shaders are missing from the packaged files");
    MeshData square;
    square.AddQuad(Rect(0, 0, 1, 1), Rect(0, 0, 1, 1), {});
    device->unitSquare.SetVertices(square.vertices);
    device->unitSquare.SetIndices(square.indices);
}

Renderer::~Renderer() = default;

void Renderer::Begin(const Camera& camera) {
    device->camera = &camera;
    device->commands.clear();
    device->vertices.clear();
    device->indices.clear();
    device->batches.clear();
}

void Renderer::Draw(const MeshRange& range, const DrawState& state, const Affine& transform, Color32 tint) {
    const auto source = FindVertices(range);
    if (source.empty()) return;
    auto& vertices = device->vertices;
    auto& indices = device->indices;
    const std::size_t firstVertex = vertices.size();
    vertices.resize(firstVertex + source.size());
    CopyVertices(source, transform, tint, &vertices[firstVertex]);

    const std::size_t firstIndex = indices.size();
    const auto firstInMesh = std::uint32_t(source.data() - range.mesh.vertices.data());
    const std::uint32_t offset = std::uint32_t(firstVertex) - firstInMesh; // may wrap; the sum wraps back
    for (std::size_t i = 0; i < range.indexCount; ++i) {
        indices.push_back(range.mesh.indices[range.firstIndex + i] + offset);
    }

    device->AddBatch(state, firstIndex, range.indexCount);
}

/// Records that these indices are drawn next. Meshes in a row share a command, and also a batch if their
/// states are equal.
void Renderer::Device::AddBatch(const DrawState& state, std::size_t firstIndex, std::size_t indexCount) {
    const bool followsMesh = !commands.empty() && !commands.back().buffer; // rather than a MeshBuffer
    if (followsMesh && batches.back().state == state) {
        batches.back().indexCount += std::uint32_t(indexCount);
        return;
    }
    if (!followsMesh) commands.push_back({.firstBatch = batches.size()});
    batches.push_back(
        {.state = state, .firstIndex = std::uint32_t(firstIndex), .indexCount = std::uint32_t(indexCount)});
    ++commands.back().batchCount;
}

void Renderer::Draw(MeshBuffer& buffer, const Affine& transform) {
    device->commands.push_back({.buffer = buffer.content.get(), .transform = transform});
}

void Renderer::End() {
    Device& d = *device;
    for (const Device::Command& command : d.commands) {
        if (command.buffer) command.buffer->Upload();
    }
    if (!d.batches.empty()) {
        d.stream.SetVertices(d.vertices);
        d.stream.SetIndices(d.indices);
    }

    // Sort the passes from last to first, since RunPassesBefore takes them from the end. A pass is inserted
    // before those with the same event, so that it runs after them.
    d.passes.clear();
    for (const auto& pass : d.camera->passes) {
        const auto runsEarlier = [&](const RenderPass* other) { return other->event <= pass->event; };
        const auto position = std::find_if(d.passes.begin(), d.passes.end(), runsEarlier);
        d.passes.insert(position, pass.get());
    }
    d.UseCameraTarget(d.camera->clear);
    d.RunPassesBefore(PassEvent::AfterOpaque);
    d.DrawCommands({.highestQueue = LastOpaqueQueue});
    d.RunPassesBefore(PassEvent::AfterEverything);
    d.DrawCommands({.lowestQueue = LastOpaqueQueue + 1});
    d.RunPassesBefore(PassEvent(std::numeric_limits<int>::max())); // all that are left
    for (const auto& pass : d.camera->passes) pass->Finish();
}

Vec2 Renderer::GetTargetSize() const {
    const auto& own = device->camera->target;
    return own ? own->GetTexture()->GetSize() : device->window.GetSize();
}

void Renderer::SetTarget(const std::shared_ptr<RenderTexture>& target, const std::optional<Color>& clear) {
    device->UseTarget(target.get(), clear);
}

void Renderer::DrawLayers(std::uint32_t layers, const std::shared_ptr<const Material>& material) {
    device->DrawCommands({.layers = layers, .material = material.get()});
}

Rect Renderer::FindCoveredArea(std::uint32_t layers) const {
    Vec2 low = GetTargetSize();
    Vec2 high;
    for (const Device::Command& command : device->commands) {
        const Device::ResolvedCommand piece = device->Resolve(command);
        for (const DrawBatch& batch : piece.batches) {
            if (!device->Sees(batch.state, layers)) continue;
            for (const std::uint32_t index : piece.indices.subspan(batch.firstIndex, batch.indexCount)) {
                const Vec2 at = piece.toPixels * piece.vertices[index].position;
                low = {std::min(low.x, at.x), std::min(low.y, at.y)};
                high = {std::max(high.x, at.x), std::max(high.y, at.y)};
            }
        }
    }
    // If nothing is drawn, `high` is still below `low`, and Intersect returns an empty area.
    return Rect::FromCorners(low, high).Intersect(Rect::FromCorners({}, GetTargetSize()));
}

void Renderer::Blit(const std::shared_ptr<Texture>& texture, const std::shared_ptr<const Material>& material,
                    const std::optional<Rect>& part) {
    const Vec2 size = device->target.area.Size();
    DrawBatch batch = {.state = {.texture = texture, .material = material}, .firstIndex = 0, .indexCount = 6};
    if (part) batch.state.clip = Rect::FromCorners(part->Min() / size, part->Max() / size);
    const Device::ResolvedCommand square = {
        .mesh = device->unitSquare, .batches = {&batch, 1}, .toPixels = {.a = size.x, .d = size.y}};
    const Device::Filter everything;
    device->Draw(square, everything);
}

Renderer::Statistics Renderer::TakeStatistics() {
    return std::exchange(device->statistics, {});
}

void Renderer::Device::UseTarget(const RenderTexture* texture, const std::optional<Color>& clear) {
    if (!texture) texture = camera->target ? camera->target.get() : window.GetSurface();
    if (texture) {
        target = {.framebuffer = texture->framebuffer,
                  .area = {0, 0, float(texture->GetWidth()), float(texture->GetHeight())},
                  .topFirst = true};
    } else { // the window itself
        target = {.framebuffer = 0, .area = window.GetArea(), .topFirst = false};
    }
    glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer);
    glViewport(GLint(target.area.x), GLint(target.area.y), GLsizei(target.area.width),
               GLsizei(target.area.height));
    glEnable(GL_SCISSOR_TEST);
    glEnable(GL_BLEND);
    if (!clear) return;
    const bool isVisible = SetScissor({0, 0, target.area.width, target.area.height});
    if (!isVisible) return;
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glClearColor(clear->r * clear->a, clear->g * clear->a, clear->b * clear->a, clear->a);
    glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

/// Limits drawing to a part of the target, in pixels from its lower left corner. Returns false if nothing of
/// it can be drawn.
bool Renderer::Device::SetScissor(const Rect& part) const {
    Rect visible = part.Intersect({0, 0, target.area.width, target.area.height});
    if (camera->viewport) visible = visible.Intersect(*camera->viewport);
    if (!(visible.width >= 1 && visible.height >= 1)) return false;
    const float lowest = target.topFirst ? target.area.height - visible.Max().y : visible.y;
    glScissor(GLint(target.area.x + visible.x), GLint(target.area.y + lowest), GLsizei(visible.width),
              GLsizei(visible.height));
    return true;
}

/// Runs the remaining passes whose events come before `end`.
void Renderer::Device::RunPassesBefore(PassEvent end) {
    while (!passes.empty() && passes.back()->event < end) {
        RenderPass* pass = passes.back();
        passes.pop_back();
        try {
            pass->Run(renderer);
        } catch (...) {
            Log::Exception("A render pass failed");
        }
        UseCameraTarget({}); // since the pass may have drawn elsewhere; nothing is cleared
    }
}

Renderer::Device::ResolvedCommand Renderer::Device::Resolve(const Command& command) {
    const Affine toPixels = camera->view * command.transform;
    if (MeshBuffer::Content* buffer = command.buffer) {
        return {.mesh = buffer->gpu,
                .batches = buffer->batches,
                .toPixels = toPixels,
                .vertices = buffer->vertices,
                .indices = buffer->indices};
    }
    return {.mesh = stream,
            .batches = std::span(batches).subspan(command.firstBatch, command.batchCount),
            .toPixels = toPixels,
            .vertices = vertices,
            .indices = indices};
}

void Renderer::Device::DrawCommands(const Filter& filter) {
    for (const Command& command : commands) Draw(Resolve(command), filter);
}

void Renderer::Device::Draw(const ResolvedCommand& piece, const Filter& filter) {
    const Affine view = ToClipSpace(target) * piece.toPixels;
    const float columns[] = {view.a, view.b, view.c, view.d, view.tx, view.ty};
    const Rect whole = {0, 0, target.area.width, target.area.height};
    piece.mesh.Bind();
    for (const DrawBatch& batch : piece.batches) {
        const DrawState& state = batch.state;
        const Material& own = state.material ? *state.material : *defaultMaterial;
        if (!Sees(state, filter.layers)) continue;
        if (own.queue < filter.lowestQueue || own.queue > filter.highestQueue) continue;
        const bool isVisible = SetScissor(state.clip ? ToPixels(piece.toPixels, *state.clip) : whole);
        if (!isVisible) continue;
        const Material& material = filter.material ? *filter.material : own;
        const bool cutsOut = state.mask != MaskStep::None;
        const Shader::Program& program = material.shader->Prepare(cutsOut);
        if (!program.id) continue;

        glUseProgram(program.id);
        glUniform2fv(program.view, 3, columns);
        // A replacement material also gets the original texture, so that it draws the same shape.
        Texture* const texture = state.texture ? state.texture.get() : own.FindTexture("_MainTex");
        const bool isReady = ApplyMaterial(material, program, texture);
        if (!isReady) continue;
        const Blend blend = Blends[std::size_t(state.blend)];
        glBlendFunc(blend.source, blend.target);
        ApplyMask(state);
        glDrawElements(
            GL_TRIANGLES, GLsizei(batch.indexCount), GL_UNSIGNED_INT,
            reinterpret_cast<const void*>(std::uintptr_t(batch.firstIndex) * sizeof(std::uint32_t)));
        ++statistics.calls;
        statistics.vertices += int(batch.indexCount);
    }
}

/// Sets the shader's uniforms and textures. Returns false while one of the textures is still being loaded;
/// the batch is then skipped until a later frame. Cameras that draw into a texture wait for the loading
/// instead, because their result may be kept.
bool Renderer::Device::ApplyMaterial(const Material& material, const Shader::Program& program,
                                     Texture* texture) const {
    bool isReady = true;
    const bool waits = camera->target != nullptr;
    for (const Shader::Property& property : program.properties) {
        const bool isMain = property.name == "_MainTex";
        if (!property.IsTexture()) {
            SetUniform(property, material.GetVector(property.name));
            continue;
        }
        Texture* bound = isMain ? texture : nullptr;
        if (!bound) bound = material.FindTexture(property.name);
        if (!bound) bound = Material::Globals().FindTexture(property.name);
        if (!bound) bound = isMain ? Texture::White().get() : emptyTexture.get();
        glActiveTexture(GLenum(GL_TEXTURE0 + property.unit)); // before Prepare, which may bind the texture
        const unsigned id = bound->Prepare(waits);
        glBindTexture(GL_TEXTURE_2D, id);
        if (id == 0) isReady = false;
    }
    if (!isReady) Frame::RequestDrawing();
    return isReady;
}
