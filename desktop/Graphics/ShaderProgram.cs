using System.Reflection;
using System.Text;
using Raylib_cs;

namespace Borvane.Desktop.Graphics;

/// <summary>A vertex and a fragment shader from the folder Shaders. "#include" inserts another file of that folder.</summary>
internal sealed unsafe class ShaderProgram : IDisposable
{
    private readonly Dictionary<string, int> places = [];
    private readonly string name;
    private readonly uint id;

    public ShaderProgram(string vertex, string fragment, params ReadOnlySpan<string> defines)
    {
        name = $"{vertex}+{fragment}";
        var head = new StringBuilder("#version 330\n");
        foreach (var define in defines)
            head.Append("#define ").Append(define).Append('\n');

        fixed (byte* vertexCode = Code(head, vertex))
        fixed (byte* fragmentCode = Code(head, fragment))
            id = Rlgl.LoadShaderCode((sbyte*)vertexCode, (sbyte*)fragmentCode);

        // The library falls back to its own shader when one does not compile.
        if (id == 0 || id == Rlgl.GetShaderIdDefault())
            throw new WindowException($"The graphics driver can't compile the shader {name}. A newer driver may help; the game needs OpenGL 3.3.");
    }

    public void Use() => Rlgl.EnableShader(id);

    public void Set(string uniform, float value) => Rlgl.SetUniform(Place(uniform), &value, (int)ShaderUniformDataType.Float, 1);

    public void Set(string uniform, Vector2 value) => Rlgl.SetUniform(Place(uniform), &value, (int)ShaderUniformDataType.Vec2, 1);

    public void Set(string uniform, Vector3 value) => Rlgl.SetUniform(Place(uniform), &value, (int)ShaderUniformDataType.Vec3, 1);

    public void Set(string uniform, Vector4 value) => Rlgl.SetUniform(Place(uniform), &value, (int)ShaderUniformDataType.Vec4, 1);

    public void Set(string uniform, ReadOnlySpan<Vector4> values)
    {
        fixed (Vector4* first = values)
            Rlgl.SetUniform(Place(uniform), first, (int)ShaderUniformDataType.Vec4, values.Length);
    }

    /// <summary>Sets a matrix in the convention of the engine, which multiplies row vectors from the left.</summary>
    public void Set(string uniform, Matrix4x4 value) => Rlgl.SetUniformMatrix(Place(uniform), Matrix4x4.Transpose(value));

    public void SetTexture(string uniform, int slot, uint texture)
    {
        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture(texture);
        Rlgl.SetUniform(Place(uniform), &slot, (int)ShaderUniformDataType.Int, 1);
        Rlgl.ActiveTextureSlot(0);
    }

    public void Dispose() => Rlgl.UnloadShaderProgram(id);

    private static byte[] Code(StringBuilder head, string file)
    {
        var code = new StringBuilder(head.ToString());
        Append(code, file);
        return Encoding.ASCII.GetBytes(code.Append('\0').ToString());
    }

    private static void Append(StringBuilder code, string file)
    {
        using var stream = Assembly.GetExecutingAssembly().GetManifestResourceStream(file)
            ?? throw new InvalidOperationException($"There is no shader file '{file}' in the folder Shaders.");
        using var reader = new StreamReader(stream);
        while (reader.ReadLine() is { } line)
        {
            if (line.StartsWith("#include ", StringComparison.Ordinal))
                Append(code, line[9..].Trim());
            else
                code.Append(line).Append('\n');
        }
    }

    private int Place(string uniform)
    {
        if (places.TryGetValue(uniform, out var place))
            return place;

        fixed (byte* text = Encoding.ASCII.GetBytes(uniform + '\0'))
            return places[uniform] = Rlgl.GetLocationUniform(id, (sbyte*)text);
    }
}
