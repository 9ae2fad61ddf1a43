layout(location = 0) in vec3 vertexPlace;
layout(location = 1) in vec2 vertexAt;
layout(location = 2) in vec4 vertexColor;
layout(location = 3) in vec4 vertexRim;
layout(location = 4) in vec4 vertexShape;

uniform mat4 toScreen;
out vec2 at;
out vec4 color;
out vec4 rim;
out vec4 shape;

void main()
{
    at = vertexAt;
    color = vertexColor;
    rim = vertexRim;
    shape = vertexShape;
    gl_Position = toScreen * vec4(vertexPlace, 1);
}
