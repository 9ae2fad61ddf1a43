using Borvane.Client.Av;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using WQZ.Audio;

namespace Borvane.Client.Match.Aircraft;

/// <summary>Adds the view, the searchlight and the sounds to every aircraft that is spawned in the match.</summary>
public sealed class Hangar : Component
{
    protected override void Created() => ServiceLocator.Resolve<InstancesManager<AircraftEntity>>().Instances.Added.Listen(this, added =>
    {
        var aircraft = added.Value.Object;

        // An aircraft from the pool has them already.
        if (aircraft.Get<AircraftView>() is not null)
            return;

        aircraft.Add(new AircraftView());
        aircraft.AddChild("light").Add(new AircraftLightView());

        // Several may be in the air at once. Each has its own copies, so that none stops the sounds of the others.
        var sounds = aircraft.World.Assets;
        aircraft.Add(new AircraftAudio
        {
            SpawnInSfx = sounds.Get<AudioPlayerScriptableObject>("aircraft_in").Copy(),
            IdleSfx = sounds.Get<AudioPlayerScriptableObject>("aircraft").Copy(),
            SpawnOutSfx = sounds.Get<AudioPlayerScriptableObject>("aircraft_out").Copy(),
        });
    });
}
