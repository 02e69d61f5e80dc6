#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// A GPU program, compiled when it is first used for drawing. This class is for the renderer; game code names
/// shaders through Material.
class Shader {
public:
    /// Returns the shader with this path in assets/shaders, given without the extension, or null.
    static std::shared_ptr<const Shader> Find(std::string_view name);

    explicit Shader(std::string name);

    const std::string& GetName() const { return name; }

    struct DefaultValue {
        std::string property;
        std::array<float, 4> value;
    };
    /// Default values, which the shader's file declares in comments: `uniform float _LineIntensity; // = 1`.
    const std::vector<DefaultValue>& GetDefaultValues() const { return defaultValues; }

    struct Property {
        std::string name;
        int location;
        int components; ///< how many numbers it has; 0 for a texture
        int unit;       ///< the texture unit from which it reads
        bool IsTexture() const { return !components; }
    };
    struct Program {
        unsigned id = 0; ///< 0 if it couldn't be compiled
        int view = -1;   ///< location of the transform, which has three columns
        std::vector<Property> properties = {};
        int context = 0;
    };
    /// Returns the compiled program. With `cutsOut`, it discards transparent pixels, as masks require.
    const Program& Prepare(bool cutsOut) const;

private:
    Program Compile(bool cutsOut) const;

    std::string name;
    std::string text;
    std::vector<DefaultValue> defaultValues;
    mutable std::array<Program, 2> programs;
};
