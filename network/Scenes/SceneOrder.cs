namespace Borvane.Network;

/// <summary>Tells a client to load a scene in place of others.</summary>
internal readonly record struct SceneOrder(string Scene, string[] Replaced, int Place)
{
    public static void Write(ByteWriter to, SceneOrder order)
    {
        to.WriteText(order.Scene);
        to.WriteSigned(order.Place);
        to.WriteUnsigned((ulong)order.Replaced.Length);
        foreach (var replaced in order.Replaced)
            to.WriteText(replaced);
    }

    public static SceneOrder Read(ByteReader from)
    {
        var scene = from.ReadText() ?? "";
        var place = from.ReadInt32();
        var count = from.ReadCount();
        if ((uint)place >= NetworkScenes.MostScenes)
            from.Fail($"invalid scene index {place}");

        var replaced = new string[Math.Max(0, count)];
        for (var i = 0; i < replaced.Length; i++)
            replaced[i] = from.ReadText() ?? "";

        return new(scene, replaced, place);
    }
}
