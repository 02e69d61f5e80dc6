#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// A program of the graphics card, compiled when it is first drawn with. Game code names shaders through
/// Material; this is for the renderer.
class Shader {
public:
    /// The shader in assets/shaders under this path without ending, or none.
    static std::shared_ptr<const Shader> Find(std::string_view name);

    explicit Shader(std::string name);

    const std::string& GetName() const { return name; }

    struct DefaultValue {
        std::string property;
        std::array<float, 4> value;
    };
    /// Those that the file gives its properties.
    const std::vector<DefaultValue>& GetDefaultValues() const { return defaultValues; }

    struct Property {
        std::string name;
        int location;
        int components; ///< how many numbers it has; none for a texture
        int unit;       ///< where its texture is expected
        bool IsTexture() const { return !components; }
    };
    struct Program {
        unsigned id = 0; ///< 0 when it didn't compile
        int view = -1;   ///< where the three columns of the transform go
        std::vector<Property> properties = {};
        int context = 0;
    };
    /// The program itself, or the one that leaves out transparent pixels, for masks.
    const Program& Prepare(bool cutsOut) const;

private:
    Program Compile(bool cutsOut) const;

    std::string name;
    std::string text;
    std::vector<DefaultValue> defaultValues;
    mutable std::array<Program, 2> programs;
};
