using System.Runtime.InteropServices;
using Borvane.Game.Abilities;

namespace Borvane.Game.Match;

/// <summary>
/// Moves the safe zone from round to round on the server, and damages characters that are outside for too long.
/// </summary>
public sealed class ShrinkingRingModel(
    IShrinkingRing shrinkingRingSystem,
    Vector3 ringShaderPosition,
    AbilitySystemCharacter abilitySystemCharacter,
    ShrinkingSafeZoneConfigList shrinkingSafeZoneConfigList)
{
    private readonly Dictionary<SceneObject, TrackedPlayerData> characterDictionary = [];
    private bool shouldSetupNextRound;
    private ShrinkingSafeZoneConfig? currentConfig;
    private float serverUpTime;
    private float shrinkStartTime;
    private float shrinkCompleteTime;
    private float damageInterval;
    private float previousRadius;
    private float currentRadius;
    private float nextRadius;
    private Vector2 previousCenter;
    private Vector2 currentCenter;
    private Vector2 nextCenter;

    /// <summary>Starts before the first round, with the largest circle.</summary>
    public void ServerInitialization()
    {
        previousRadius = currentRadius = nextRadius = shrinkingRingSystem.RingBeginningRadius;
        previousCenter = currentCenter = nextCenter = new(ringShaderPosition.X, ringShaderPosition.Z);
        serverUpTime = 0;
        shouldSetupNextRound = true;
        shrinkingRingSystem.Round.Value = 0;
        UpdateCurrentRingData();
        UpdateNextRingData();
    }

    public void ServerUpdate(float deltaTime, NetworkComponent zone)
    {
        serverUpTime += deltaTime;
        if (shouldSetupNextRound)
            RoundSetup(serverUpTime);

        shrinkingRingSystem.TimeTillShrink.Value = shrinkStartTime - serverUpTime;
        shrinkingRingSystem.IsShrinking = serverUpTime > shrinkStartTime;
        if (shrinkingRingSystem.IsShrinking)
            UpdateShrinkingRing(serverUpTime);

        UpdateDamage(deltaTime, zone);
    }

    /// <summary>After the last round the circle stays as it is.</summary>
    private void RoundSetup(float serverUpTime)
    {
        shouldSetupNextRound = false;
        var rounds = shrinkingSafeZoneConfigList.ShrinkingSafeZoneConfigs;
        if (shrinkingRingSystem.Round.Value >= rounds.Count)
            return;

        var config = rounds[shrinkingRingSystem.Round.Value++];
        shrinkingRingSystem.RandomizeSafeZone(config, previousRadius, previousCenter, out nextRadius, out nextCenter);
        currentConfig = config;
        damageInterval = config.damageInterval;
        shrinkStartTime = serverUpTime + config.pauseDuration;
        shrinkCompleteTime = shrinkStartTime + config.shrinkDuration;
        UpdateCurrentRingData();
        UpdateNextRingData();
    }

    private void UpdateShrinkingRing(float serverUpTime)
    {
        var progress = shrinkCompleteTime <= shrinkStartTime
            ? 1
            : Math.Clamp((serverUpTime - shrinkStartTime) / (shrinkCompleteTime - shrinkStartTime), 0, 1);
        currentRadius = float.Lerp(previousRadius, nextRadius, progress);
        currentCenter = Vector2.Lerp(previousCenter, nextCenter, progress);
        if (progress >= 1)
        {
            previousRadius = currentRadius;
            previousCenter = currentCenter;
            shouldSetupNextRound = true;
        }

        UpdateCurrentRingData();
    }

    private void UpdateDamage(float deltaTime, NetworkComponent zone)
    {
        // A character that dies is removed from the list at the end of the frame, not during the loop.
        var characters = AbilitySystemCharacter.Instances;
        for (var i = 0; i < characters.Count; i++)
        {
            var character = characters[i];
            if (character == abilitySystemCharacter)
                continue;

            ref var tracked = ref GetTrackedPlayerDataFromDictionary(character.Object);
            if (shrinkingRingSystem.IsPositionInSafeZone(tracked.PlayerTransform.Position))
            {
                tracked.TimeInCircle = 0;
                continue;
            }

            tracked.TimeInCircle += deltaTime;
            if (tracked.TimeInCircle < damageInterval)
                continue;

            tracked.TimeInCircle -= damageInterval;
            if (currentConfig is { } config)
                character.ApplyGameplayEffectSpecToSelf(abilitySystemCharacter.MakeOutgoingSpec(config.damageEffect, 1).SetTarget(character).SetInstigator(zone));
        }
    }

    private ref TrackedPlayerData GetTrackedPlayerDataFromDictionary(SceneObject character)
    {
        ref var tracked = ref CollectionsMarshal.GetValueRefOrAddDefault(characterDictionary, character, out _);
        tracked.PlayerTransform = character;
        return ref tracked;
    }

    private void UpdateCurrentRingData() => shrinkingRingSystem.UpdateCurrentRingData(currentCenter, currentRadius);

    private void UpdateNextRingData() => shrinkingRingSystem.UpdateNextRingData(nextCenter, nextRadius);

    /// <param name="TimeInCircle">Seconds outside of the safe zone since the last damage.</param>
    private record struct TrackedPlayerData(SceneObject PlayerTransform, float TimeInCircle);
}
