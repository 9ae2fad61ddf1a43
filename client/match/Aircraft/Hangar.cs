using Borvane.Client.Av;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using WQZ.Audio;

namespace Borvane.Client.Match.Aircraft;

/// <summary>Gives every aircraft that comes into the match what is only seen and heard of it.</summary>
public sealed class Hangar : Component
{
    protected override void Created() => ServiceLocator.Resolve<InstancesManager<AircraftEntity>>().Instances.Added.Listen(this, added =>
    {
        var aircraft = added.Value.Object;

        // One from the pool has kept its looks.
        if (aircraft.Get<AircraftView>() is not null)
            return;

        aircraft.Add(new AircraftView());
        aircraft.AddChild("light").Add(new AircraftLightView());

        // Several may be in the air at once, and none silences the others.
        var sounds = aircraft.World.Assets;
        aircraft.Add(new AircraftAudio
        {
            SpawnInSfx = sounds.Get<AudioPlayerScriptableObject>("aircraft_in").Copy(),
            IdleSfx = sounds.Get<AudioPlayerScriptableObject>("aircraft").Copy(),
            SpawnOutSfx = sounds.Get<AudioPlayerScriptableObject>("aircraft_out").Copy(),
        });
    });
}
