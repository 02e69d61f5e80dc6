// Draws lines around silhouettes. In _MainTex, the silhouettes are pure red, green or blue. Red ones get the first
// line colour, green ones the second, blue ones the third.

uniform float _LineThicknessX; // as a share of the picture's width, and below of its height
uniform float _LineThicknessY;
uniform float _LineIntensity; // = 1
uniform float _FillAmount;    // how strongly the silhouettes themselves are filled with their line colour
uniform vec4 _LineColor1;
uniform vec4 _LineColor2;
uniform vec4 _LineColor3;

// Leaves out everything that is less than half opaque, so that soft shadows get no outline.
vec4 Covered(vec2 place) {
    return clamp(texture(_MainTex, place) * 2.0 - 1.0, 0.0, 1.0);
}

vec3 Around(vec2 direction) {
    return Covered(uv + direction * vec2(_LineThicknessX, _LineThicknessY)).rgb;
}

vec4 Shade() {
    vec3 near = max(max(Around(vec2(1, 0)), Around(vec2(-1, 0))), max(Around(vec2(0, 1)), Around(vec2(0, -1))));
    vec3 diagonal = max(max(Around(vec2(0.7, 0.7)), Around(vec2(-0.7, 0.7))),
                        max(Around(vec2(0.7, -0.7)), Around(vec2(-0.7, -0.7))));
    vec4 here = Covered(uv);
    vec3 line = min(max(near, diagonal) * _LineIntensity, 1.0) * (1.0 - here.a) + here.rgb * _FillAmount;
    vec4 sum = line.r * Premultiply(_LineColor1) + line.g * Premultiply(_LineColor2) +
               line.b * Premultiply(_LineColor3);
    return sum / max(1.0, line.r + line.g + line.b);
}
