using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Borvane.Game.Match.Maps;

namespace Borvane.Game.Checks;

/// <summary>Checks that the assets exist that every program of the game loads by name.</summary>
public sealed class StartCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        report.Need<CharacterSettings>(assets, "character");
        report.Need<GameplayTag>(assets, "Evade");
        report.Need<MapData>(assets, MapScene.Village.Name);
        report.Need<ServerMatchConfig>(assets, "match");
        report.Need<ServerMatchConfig>(assets, "match_alone");
        ProfileLoader.Read(ProfileLoader.LookupProfile());
    }
}
