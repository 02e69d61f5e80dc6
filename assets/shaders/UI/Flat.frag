uniform vec4 _Color; // = 1 1 1 1

vec4 Shade() { return Premultiply(_Color) * texture(_MainTex, uv).a * color.a; }
