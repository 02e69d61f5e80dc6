uniform float _GrayScaleEffectAmount;
uniform float _BrightnessAmount; // = 1

vec4 Shade() {
    vec4 c = texture(_MainTex, uv) * Premultiply(color);
    float grey = dot(c.rgb, vec3(0.299, 0.587, 0.114));
    vec3 mixed = mix(c.rgb, vec3(grey), _GrayScaleEffectAmount) * _BrightnessAmount;
    return vec4(min(mixed, c.a), c.a);
}
