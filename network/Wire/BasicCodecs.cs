using System.Runtime.CompilerServices;

namespace Borvane.Network;

/// <summary>The codecs of basic types.</summary>
internal static class BasicCodecs
{
    [ModuleInitializer]
    internal static void Register()
    {
        Codec<byte>.Set((to, value) => to.WriteByte(value), from => from.ReadByte());
        Codec<bool>.Set((to, value) => to.WriteBool(value), from => from.ReadBool());
        Codec<short>.Set((to, value) => to.WriteInt16(value), from => from.ReadInt16());
        Codec<int>.Set((to, value) => to.WriteSigned(value), from => from.ReadInt32());
        Codec<uint>.Set((to, value) => to.WriteUnsigned(value), from => from.ReadUInt32());
        Codec<float>.Set((to, value) => to.WriteSingle(value), from => from.ReadSingle());
        Codec<double>.Set((to, value) => to.WriteDouble(value), from => from.ReadDouble());
        Codec<string?>.Set((to, value) => to.WriteText(value), from => from.ReadText());
        Codec<Vector2>.Set((to, value) => to.WriteVector2(value), from => from.ReadVector2());
        Codec<Vector3>.Set((to, value) => to.WriteVector3(value), from => from.ReadVector3());
        Codec<AnimatorOrder>.Set(AnimatorOrder.Write, AnimatorOrder.Read);
        Codec<SceneOrder>.Set(SceneOrder.Write, SceneOrder.Read);
        Codec<Quaternion>.Set((to, value) => to.WriteRotation(value), from => from.ReadRotation());
    }
}
