in vec2 at;
out vec4 result;
uniform sampler2D source;

void main()
{
    result = vec4(texture(source, at).rgb, 1);
}
