using Borvane.Game.Character;

namespace Borvane.Game.Match;

/// <summary>Kills every character that enters. It lies beyond the edges of the map.</summary>
public sealed class KillZone : NetworkComponent
{
    protected override void TriggerEntered(Shape other)
    {
        if (IsServer && other.TryGet(out PlayerEntity? character))
            character.ServerCmdKillSelf();
    }
}
