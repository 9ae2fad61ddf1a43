using Borvane.Game.Match.Maps;

namespace Borvane.Client.Av;

/// <summary>Muffles sounds from another house, and between indoors and outdoors.</summary>
public sealed class Walls : Component
{
    private readonly List<Roof> roofs = [];

    protected override void Started()
    {
        foreach (var piece in Object.Scene!.Objects)
            piece.CollectInChildren(roofs);

        World.Sound.IsWalledOff = (ear, place) => RoofOver(ear) != RoofOver(place);
    }

    protected override void Destroyed() => World.Sound.IsWalledOff = null;

    private Roof? RoofOver(Vector3 place)
    {
        foreach (var roof in roofs)
        {
            if (roof.Covers(place))
                return roof;
        }

        return null;
    }
}
