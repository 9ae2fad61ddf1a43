namespace Borvane.Network;

/// <summary>Tells a client to load a scene in place of others.</summary>
internal readonly record struct SceneOrder(string Scene, string[] Replaced, int Index)
{
    public static void Write(ByteWriter to, SceneOrder order)
    {
        to.WriteText(order.Scene);
        to.WriteSigned(order.Index);
        to.WriteUnsigned((ulong)order.Replaced.Length);
        foreach (var replaced in order.Replaced)
            to.WriteText(replaced);
    }

    public static SceneOrder Read(ByteReader from)
    {
        var (scene, index, count) = (from.ReadText() ?? "", from.ReadInt32(), from.ReadCount());
        if ((uint)index >= 31)
            from.Fail($"scene place {index}");

        var replaced = new string[Math.Max(0, count)];
        for (var i = 0; i < replaced.Length; i++)
            replaced[i] = from.ReadText() ?? "";

        return new(scene, replaced, index);
    }
}
