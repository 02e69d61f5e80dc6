// This text is prepended to every fragment shader. A shader's own file defines the function Shade, which returns
// the pixel's colour, premultiplied. Its uniforms are the material's properties, and a comment such as "// = 1"
// after a uniform sets the default value.

precision highp float;

in vec2 uv;    // (0, 0) is the upper left corner
in vec4 color; // the vertex colour, not premultiplied

uniform sampler2D _MainTex; // premultiplied

out vec4 pixel;

vec4 Shade();

vec4 Premultiply(vec4 c) { return vec4(c.rgb * c.a, c.a); }

void main() {
#ifdef CUTS_OUT
    // A mask has the shape of its texture, even if its vertex colour is almost transparent.
    if (texture(_MainTex, uv).a < 0.25) discard;
#endif
    pixel = Shade();
}
