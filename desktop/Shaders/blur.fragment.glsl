in vec2 at;
out vec4 result;
uniform sampler2D source;
uniform vec2 stride;
uniform float threshold;

void main()
{
    float weights[5] = float[](0.227, 0.1946, 0.1216, 0.054, 0.0162);
    vec4 sum = vec4(0);
    for (int i = -4; i <= 4; i++)
    {
        vec4 found = min(texture(source, at + stride * float(i)), vec4(6));
        sum += vec4(max(found.rgb - threshold, 0.0), found.a) * weights[abs(i)];
    }
    result = sum;
}
