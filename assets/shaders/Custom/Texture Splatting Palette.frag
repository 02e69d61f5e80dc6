// Draws creatures, whose drawings are the same for all colours. The vertex colour's red is the row in the palette, its
// green the shift, both in steps of 1/255.
//
// _SwapTex is the palette. Each row has these colours: first light, first shade, second light, second shade, line,
// first belly, second belly. A shift of 2 swaps the first light and shade with the second ones.
//
// The other textures say how much of each colour a pixel has. The rest of the pixel keeps the colour of _MainTex.

uniform sampler2D _LineTex;   // red: line
uniform sampler2D _Splat0Tex; // red: first light; green: first shade; blue: first belly
uniform sampler2D _Splat1Tex; // the same for the second colours
uniform sampler2D _SwapTex;

vec3 Swap(int column) {
    ivec2 last = textureSize(_SwapTex, 0) - 1;
    int variant = int(color.r * 255.0 + 0.5);
    return texelFetch(_SwapTex, min(ivec2(column, variant), last), 0).rgb;
}

vec4 Shade() {
    int shift = int(color.g * 255.0 + 0.5);
    vec4 own = texture(_MainTex, uv);
    vec3 first = texture(_Splat0Tex, uv).rgb;
    vec3 second = texture(_Splat1Tex, uv).rgb;
    float claimed = min(dot(first + second, vec3(1)), 1.0);

    vec3 swapped = first.r * Swap(shift % 4) + first.g * Swap((shift + 1) % 4) + first.b * Swap(5) +
                   second.r * Swap((shift + 2) % 4) + second.g * Swap((shift + 3) % 4) + second.b * Swap(6);
    vec3 filled = own.rgb * (1.0 - claimed) + swapped * own.a;
    vec3 lined = mix(filled, Swap(4) * own.a, texture(_LineTex, uv).r);
    return vec4(min(lined, own.a), own.a) * color.a;
}
