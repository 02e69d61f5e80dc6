/*
 * Turns fragment shader files into GL programs and describes their uniforms, so that materials can
 * fill them in. Find reads a shader's text and its default values once and keeps the result in a
 * static map, without touching GL. Prepare compiles only on first use, separately for drawing with
 * and without cutting out, and again when the current graphics context is another one. Compiling
 * joins shared text with the shader's own, links it, and lists the uniforms with their texture
 * units.
 */
#include "engine/graphics/Shader.h"

#include "engine/core/Log.h"
#include "engine/core/Resources.h"
#include "engine/graphics/GraphicsContext.h"

#include <GLES3/gl3.h>

#include <map>
#include <sstream>

namespace {

std::string PathOf(std::string_view name) {
    return "shaders/" + std::string(name) + ".frag";
}

/// Returns a shader's source. A file that begins with `#same "Other/Shader"` is that other shader under
/// a second name.
std::string ReadText(const std::string& name) {
    // A missing file counts as empty text. Only one step is followed: if the other file also
    // starts with `#same`, that line stays in the text.
    std::string text = Resources::Read(PathOf(name)).value_or("");
    constexpr std::string_view Same = "#same \"";
    if (!text.starts_with(Same)) return text;
    const std::size_t end = text.find('"', Same.size());
    return Resources::Read(PathOf(text.substr(Same.size(), end - Same.size()))).value_or("");
}

// The renderer uses this count minus 1 as an index into its setters, so 0 must not reach them.
int CountComponents(GLenum type) {
    switch (type) {
    case GL_FLOAT:
        return 1;
    case GL_FLOAT_VEC2:
        return 2;
    case GL_FLOAT_VEC3:
        return 3;
    case GL_FLOAT_VEC4:
        return 4;
    default:
        return 0;
    }
}

// Returns the shader even if it didn't compile. Linking then fails, and Compile handles both cases
// there.
GLuint CompileStage(GLenum stage, const std::string& text, std::string_view name) {
    const GLuint shader = glCreateShader(stage);
    const char* source = text.c_str();
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    GLint compiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
    if (!compiled) {
        char message[1000] = {};
        glGetShaderInfoLog(shader, sizeof message, nullptr, message);
        Log::Error("Can't compile shader {}: {}", name, message);
    }
    return shader;
}

/// Lists the program's uniforms and assigns a texture unit to each texture.
void FindProperties(Shader::Program& program) {
    // glUniform1i below acts on the program in use.
    glUseProgram(program.id);
    int units = 0;
    GLint count = 0;
    glGetProgramiv(program.id, GL_ACTIVE_UNIFORMS, &count);
    for (GLint i = 0; i < count; ++i) {
        char name[100];
        GLint size = 0;
        GLenum type = 0;
        glGetActiveUniform(program.id, GLuint(i), sizeof name, nullptr, &size, &type, name);
        const GLint location = glGetUniformLocation(program.id, name);
        if (location == program.view) continue; // the renderer sets it, not the material
        program.properties.push_back(
            {.name = name, .location = location, .components = CountComponents(type), .unit = units});
        if (type == GL_SAMPLER_2D) {
            // The program remembers its units, so the renderer only has to bind textures to them
            // when drawing.
            glUniform1i(location, units);
            ++units;
        }
    }
}

} // namespace

// `text` is read from the member `name`, which must therefore be declared first in the class.
Shader::Shader(std::string shaderName)
    : name(std::move(shaderName))
    , text(ReadText(name)) {
    // Default values are comments, as in "uniform vec4 _Color; // = 1 1 1 1".
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);) {
        constexpr std::string_view Mark = "// = ";
        const std::size_t mark = line.find(Mark);
        if (mark == std::string::npos) continue;
        std::string uniform, type, property;
        std::istringstream words(line);
        // For the example above, this gives "uniform", "vec4" and "_Color;", so the semicolon must
        // directly follow the name.
        words >> uniform >> type >> property;
        if (!words) continue;
        property.pop_back(); // the semicolon
        DefaultValue& added = defaultValues.emplace_back(DefaultValue{.property = property, .value = {}});
        std::istringstream numbers(line.substr(mark + Mark.size()));
        // Numbers that are left out stay 0: "// = 0.5" gives 0.5 0 0 0.
        for (float& number : added.value) numbers >> number;
    }
}

std::shared_ptr<const Shader> Shader::Find(std::string_view name) {
    static std::map<std::string, std::shared_ptr<const Shader>, std::less<>> known;
    if (const auto found = known.find(name); found != known.end()) return found->second;
    // A missing shader isn't remembered, so the next call looks for it again.
    if (Resources::Locate(PathOf(name)).empty()) return {};
    auto shader = std::make_shared<const Shader>(std::string(name));
    known.emplace(name, shader);
    return shader;
}

const Shader::Program& Shader::Prepare(bool cutsOut) const {
    Program& program = programs[cutsOut];
    // A failed program also stores its context, so it isn't compiled again for each draw; the
    // renderer skips it because its id is 0.
    if (program.context != GraphicsContext::Current()) program = Compile(cutsOut);
    return program;
}

Shader::Program Shader::Compile(bool cutsOut) const {
    Program program;
    program.context = GraphicsContext::Current();
    const std::string version = "#version 300 es\n";
    const auto read = [](const char* file) { return Resources::Read(file).value_or(""); };
    // Goes after the version, which GLSL wants first, and before Common.frag, so that the shared
    // code sees it too.
    const std::string option = cutsOut ? "#define CUTS_OUT\n" : "";
    // "#line 1" makes error messages count from the start of the shader's own file.
    const std::string fragmentText = version + option + read("shaders/Common.frag") + "#line 1\n" + text;
    const GLuint stages[] = {
        CompileStage(GL_VERTEX_SHADER, version + read("shaders/Common.vert"), name),
        CompileStage(GL_FRAGMENT_SHADER, fragmentText, name),
    };
    const GLuint id = glCreateProgram();
    for (const GLuint stage : stages) {
        glAttachShader(id, stage);
        glDeleteShader(stage); // it still exists for as long as the program
    }
    glLinkProgram(id);
    GLint linked = 0;
    glGetProgramiv(id, GL_LINK_STATUS, &linked);
    if (!linked) {
        glDeleteProgram(id);
        return program; // whose id is still 0
    }

    program.id = id;
    // Must be set before FindProperties, which leaves this uniform out by its location.
    program.view = glGetUniformLocation(id, "view");
    FindProperties(program);
    return program;
}
