// Stands before every shader. A shader is a file with one function, Shade, which gives the pixel's colour,
// premultiplied. Its uniforms are the material's properties; "// = 1" behind one is its first value.

precision highp float;

in vec2 uv;    // (0, 0) is the upper left
in vec4 color; // the vertex colour, not premultiplied

uniform sampler2D _MainTex; // premultiplied

out vec4 pixel;

vec4 Shade();

vec4 Premultiply(vec4 c) { return vec4(c.rgb * c.a, c.a); }

void main() {
#ifdef CUTS_OUT
    // Masks follow the drawn shape, however faint it is tinted.
    if (texture(_MainTex, uv).a < 0.25) discard;
#endif
    pixel = Shade();
}
