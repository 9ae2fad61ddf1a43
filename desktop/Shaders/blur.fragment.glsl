in vec2 at;
out vec4 result;
uniform sampler2D source;
uniform vec2 stride;
uniform float threshold;

void main()
{
    float weights[5] = float[](0.227, 0.1946, 0.1216, 0.054, 0.0162);
    vec3 sum = vec3(0);
    for (int i = -4; i <= 4; i++)
        sum += max(min(texture(source, at + stride * float(i)).rgb, vec3(6)) - threshold, 0.0) * weights[abs(i)];

    result = vec4(sum, 1);
}
