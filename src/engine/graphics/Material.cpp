/*
 * Stores a material's properties as a short list of names, each with either four floats or a
 * texture. The setters all end in Set, which overwrites or appends, and the getters look a name up
 * through Find. Floats and colors are kept as vectors, so they can be read back as each other.
 * Global textures live in one more material, which has no shader.
 */
#include "engine/graphics/Material.h"

#include "engine/graphics/Shader.h"

#include <algorithm>

std::shared_ptr<Material> Material::Create(std::string_view shaderName) {
    auto shader = Shader::Find(shaderName);
    if (!shader) return {};
    auto material = std::make_shared<Material>();
    // The defaults become ordinary properties, so the getters find them without asking the shader.
    for (const auto& [property, value] : shader->GetDefaultValues()) material->SetVector(property, value);
    material->shader = std::move(shader);
    return material;
}

const std::string& Material::GetShaderName() const {
    // Needs a shader, which materials from Create and their copies have, but Globals() doesn't.
    return shader->GetName();
}

const Material::Value* Material::Find(std::string_view name) const {
    const auto found = std::find_if(properties.begin(), properties.end(),
                                    [&](const Property& property) { return property.name == name; });
    return found == properties.end() ? nullptr : &found->value;
}

void Material::Set(std::string_view name, Value value) {
    if (const Value* known = Find(name)) {
        // The cast is sound because Set itself isn't const. Assigning may also change the kind of
        // value, from numbers to a texture or back.
        const_cast<Value&>(*known) = std::move(value);
    } else {
        properties.push_back({std::string(name), std::move(value)});
    }
}

void Material::SetFloat(std::string_view name, float value) {
    // Clears the other three numbers: after 0.5, GetColor returns a red of 0.5 and an alpha of 0.
    SetVector(name, {value, 0, 0, 0});
}
void Material::SetVector(std::string_view name, const std::array<float, 4>& value) {
    Set(name, value);
}
void Material::SetColor(std::string_view name, const Color& value) {
    SetVector(name, {value.r, value.g, value.b, value.a});
}
void Material::SetTexture(std::string_view name, std::shared_ptr<Texture> texture) {
    Set(name, std::move(texture));
}

std::array<float, 4> Material::GetVector(std::string_view name) const {
    const Value* value = Find(name);
    // A name that holds a texture counts as missing here and gives zeros.
    const auto* numbers = value ? std::get_if<std::array<float, 4>>(value) : nullptr;
    return numbers ? *numbers : std::array<float, 4>{};
}

float Material::GetFloat(std::string_view name) const {
    return GetVector(name)[0];
}
Color Material::GetColor(std::string_view name) const {
    const auto [r, g, b, a] = GetVector(name);
    return {r, g, b, a};
}
std::shared_ptr<Texture> Material::GetTexture(std::string_view name) const {
    const Value* value = Find(name);
    const auto* texture = value ? std::get_if<std::shared_ptr<Texture>>(value) : nullptr;
    return texture ? *texture : nullptr;
}

// Unlike GetTexture, this doesn't share ownership, so the pointer is valid only while something
// else holds the texture.
Texture* Material::FindTexture(std::string_view name) const {
    const Value* value = Find(name);
    const auto* texture = value ? std::get_if<std::shared_ptr<Texture>>(value) : nullptr;
    return texture ? texture->get() : nullptr;
}

Material& Material::Globals() {
    static Material globals;
    return globals;
}

void Material::SetGlobalTexture(std::string_view name, std::shared_ptr<Texture> texture) {
    Globals().SetTexture(name, std::move(texture));
}

std::shared_ptr<Texture> Material::GetGlobalTexture(std::string_view name) {
    return Globals().GetTexture(name);
}
