#include focus

in vec2 at;
out vec4 result;
uniform sampler2D source;

void main()
{
    result = vec4(focused(texture(source, at).rgb, at), 1);
}
