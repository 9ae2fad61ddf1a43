using System.Runtime.CompilerServices;
using Borvane.Game.Match;

namespace Borvane.Tests;

/// <summary>Loads the game before the first test: one that names only messages would find no way to write them.</summary>
internal static class GameCodecs
{
    [ModuleInitializer]
    internal static void Load() => RuntimeHelpers.RunModuleConstructor(typeof(MatchNetwork).Module.ModuleHandle);
}
