using Borvane.Game.Character;

namespace Borvane.Client.Match.Readouts;

/// <summary>Tells the fallen who brought them down.</summary>
public sealed class FallReadout : Component
{
    private const float Seconds = 5;

    private static readonly Color Red = Color.Hex(0xFF8A7A);

    private string told = "";
    private float left;

    protected override void Started() =>
        ServiceLocator.Resolve<PlayerManager>().PlayerEntity.WhereNotNull().Select(player => player.KillerData).Switch().Listen(this, Tell);

    protected override void Update()
    {
        left -= World.Clock.Delta;
        if (left > 0)
            Banner.Show(World.View.Screen, World.View.Screen.Size.Y - 146, (told, 24, Red));
    }

    /// <param name="killer">None as a life begins.</param>
    private void Tell(KillerEntityData? killer)
    {
        left = killer is null ? 0 : Seconds;
        var name = killer?.KillerType == KillerType.ShrinkingRing ? World.Translations["shrinking_ring_name"] : killer?.PlayerName;
        told = $"{World.Translations["spectate_killed_by"]} {name}";
    }
}
