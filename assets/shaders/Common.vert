precision highp float;

layout(location = 0) in vec2 vertexPosition;
layout(location = 1) in vec2 vertexUv;
layout(location = 2) in vec4 vertexColor;

uniform vec2 view[3]; // the columns of a 2D transform

out vec2 uv;
out vec4 color;

void main() {
    uv = vertexUv;
    color = vertexColor;
    gl_Position = vec4(view[0] * vertexPosition.x + view[1] * vertexPosition.y + view[2], 0, 1);
}
