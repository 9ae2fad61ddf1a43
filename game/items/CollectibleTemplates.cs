using Borvane.Game.Character;
using Borvane.Game.Core;

namespace Borvane.Game.Items;

/// <summary>
/// The templates of all pick-ups, the same on server and clients. Every look has its own template, because the template is all
/// that clients know about a pick-up.
/// </summary>
public static class CollectibleTemplates
{
    private static readonly string[] Weapons =
    [
        "assaultrifle_fullauto", "assaultrifle_semiauto", "machinegun_light", "machinegun_sub", "pistol_revolver",
        "pistol_semiautohandgun", "shotgun_sawedoff", "shotgun_semiauto", "sniperrifle_awp", "sniperrifle_marker",
    ];

    private static readonly string[] Rarities = ["normal", "powerful", "zarvik"];

    private static readonly string[] Supplies = ["bits", "small_health", "large_health", "small_armour", "large_armour"];

    private static readonly Color Unfilled = Color.White.WithOpacity(0.4f);

    /// <summary>The height of a thrown pick-up: up, and down again.</summary>
    private static readonly AnimationCurve Throw =
        new([new(0, 0.2f), new(0.15f, 0.62f), new(0.3f, 0.9f), new(0.45f, 1), new(0.6f, 0.9f), new(0.75f, 0.62f), new(0.9f, 0.22f), new(1, 0)]);

    public static IReadOnlyList<Template> All { get; } =
    [
        .. from weapon in Weapons from rarity in Rarities select MakeTemplate($"{weapon}_{rarity}"),
        .. Supplies.Select(MakeTemplate),
    ];

    /// <summary>The pooled template that shows a look.</summary>
    public static string VisualOf(string look) => $"lying_{look}";

    private static Template MakeTemplate(string look) => new($"pickup_{look}", thing =>
    {
        thing.Layer = Layer.Collectible;
        thing.Add(new NetworkObject());
        thing.Add(new NetworkPose());
        var ring = thing.AddChild("ring");
        ring.LocalPosition = new(0, 0.06f, 0);
        thing.Add(new Collectible
        {
            XrayObject = thing.Add(new XrayObject()),
            SphereCollider = thing.Add(new SphereShape { IsTrigger = true, IsEnabled = false }),
            ProgressView = thing.Add(new CircularProgressView
            {
                ProgressLineWidth = 0.16f,
                BaseLineRenderer = ring.Add(new LineView { IsClosed = true, StartColor = Unfilled, EndColor = Unfilled, IsEnabled = false }),
                ProgressLineRenderer = ring.Add(new LineView { IsEnabled = false }),
            }),
            SpawnInAnimation = new() { MovementCurve = Throw, MaxHeight = 1.6f, MaxSpeed = 2 },
            Asset = new(VisualOf(look)),
        });
    });
}
