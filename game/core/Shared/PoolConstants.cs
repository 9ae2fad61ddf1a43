namespace Borvane.Game.Core;

/// <summary>The pools that are filled together.</summary>
public static class PoolConstants
{
    public const PoolGroup IN_GAME_POOL = PoolGroup.Group1;
    public const PoolGroup MENU_POOL = PoolGroup.Group2;
}
