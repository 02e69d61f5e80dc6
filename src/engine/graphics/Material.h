#pragma once

#include "engine/core/Math.h"
#include "engine/graphics/Texture.h"

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

class Shader;

/// How something is drawn: a shader and the values of its properties. Shaders are files in assets/shaders,
/// and are named by their path there without the extension:
///
///     UI/Default                                 sprites and text; the default without a material
///     UI/Flat                                    the sprite's shape filled with _Color
///     Custom/UI/Grayscale                        _GrayScaleEffectAmount, _BrightnessAmount
///     Custom/Texture Splatting Palette           creatures; the file explains what each texture holds
///     Custom/Texture Splatting Graphic Palette   the same on a canvas
///     Custom/BlitOutlineEffect                   turns a mask of silhouettes into lines around them
///
/// Things with the same material can be drawn in one call, so share a material if all values are equal.
class Material {
public:
    /// Returns null if there's no such shader; nothing is logged.
    static std::shared_ptr<Material> Create(std::string_view shader);
    /// Returns an independent material with the same shader and values.
    std::shared_ptr<Material> Copy() const { return std::make_shared<Material>(*this); }

    const std::string& GetShaderName() const;

    /// Names that the shader doesn't know are kept, but have no effect.
    void SetFloat(std::string_view name, float value);
    void SetVector(std::string_view name, const std::array<float, 4>& value);
    void SetColor(std::string_view name, const Color& value);
    void SetTexture(std::string_view name, std::shared_ptr<Texture> texture);

    /// Return the value that was set; otherwise the shader's default, or else zero or null.
    float GetFloat(std::string_view name) const;
    std::array<float, 4> GetVector(std::string_view name) const;
    Color GetColor(std::string_view name) const;
    std::shared_ptr<Texture> GetTexture(std::string_view name) const;

    /// Sets a texture for all materials that have none of their own under this name. Null removes it.
    static void SetGlobalTexture(std::string_view name, std::shared_ptr<Texture> texture);
    static std::shared_ptr<Texture> GetGlobalTexture(std::string_view name);

    /// Meshes whose material has a queue of at most 2500, such as a battle's background, are drawn before all
    /// others. Apart from that, the drawing order is kept.
    int queue = 3000;

private:
    friend class Renderer;
    using Value = std::variant<std::array<float, 4>, std::shared_ptr<Texture>>;
    struct Property {
        std::string name;
        Value value;
    };

    static Material& Globals();
    Texture* FindTexture(std::string_view name) const;
    const Value* Find(std::string_view name) const;
    void Set(std::string_view name, Value value);

    std::shared_ptr<const Shader> shader;
    std::vector<Property> properties;
};
