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
/// found by their path there without ending:
///
///     UI/Default                                 sprites and text, also what draws without a material
///     UI/Flat                                    the sprite's shape filled with _Color
///     Custom/UI/Grayscale                        _GrayScaleEffectAmount, _BrightnessAmount
///     Custom/Texture Splatting Palette           creatures; see the file for what each texture holds
///     Custom/Texture Splatting Graphic Palette   the same on a canvas
///     Custom/BlitOutlineEffect                   turns a mask of silhouettes into lines around them
///
/// Things that share a material are drawn together, so share one wherever all values are the same.
class Material {
public:
    /// None when there is no such shader; nothing is logged.
    static std::shared_ptr<Material> Create(std::string_view shader);
    /// An independent material of the same shader and values.
    std::shared_ptr<Material> Copy() const { return std::make_shared<Material>(*this); }

    const std::string& GetShaderName() const;

    /// A name that the shader doesn't know is kept and has no effect.
    void SetFloat(std::string_view name, float value);
    void SetVector(std::string_view name, const std::array<float, 4>& value);
    void SetColor(std::string_view name, const Color& value);
    void SetTexture(std::string_view name, std::shared_ptr<Texture> texture);

    /// What was set, else the shader's first value, else zero or no texture.
    float GetFloat(std::string_view name) const;
    std::array<float, 4> GetVector(std::string_view name) const;
    Color GetColor(std::string_view name) const;
    std::shared_ptr<Texture> GetTexture(std::string_view name) const;

    /// A texture that every material reads that has none of its own under this name. None takes it away.
    static void SetGlobalTexture(std::string_view name, std::shared_ptr<Texture> texture);
    static std::shared_ptr<Texture> GetGlobalTexture(std::string_view name);

    /// Up to 2500: drawn before everything else, such as a battle's background. Among themselves things keep
    /// the order in which they were drawn.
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
