namespace Borvane.Game.Abilities;

/// <summary>Serializes one application of an effect. It arrives active and without an instigator.</summary>
public static class GameEffectSpecSerializer
{
    public static void WriteGameEffectSpec(ByteWriter writer, GameplayEffectSpec value)
    {
        GameplayEffectSerializer.WriteGameplayEffect(writer, value.GameplayEffect);
        writer.WriteSingle(value.Level);
        writer.WriteSingle(value.TimeUntilPeriodTick);
        writer.WriteSingle(value.DurationRemaining);
        writer.WriteSingle(value.TotalDuration);
        writer.WriteComponent(value.Source);
        writer.WriteComponent(value.Target);
        writer.WriteUnsigned(value.Id.Id);
        writer.WriteUnsigned(value.Id.Index);
    }

    public static GameplayEffectSpec ReadGameEffectSpec(ByteReader reader)
    {
        var spec = new GameplayEffectSpec(
            GameplayEffectSerializer.ReadGameplayEffect(reader),
            reader.ReadSingle(),
            reader.ReadSingle(),
            reader.ReadSingle(),
            reader.ReadSingle());
        spec.SetSource(reader.ReadComponent() as AbilitySystemCharacter);
        spec.SetTarget(reader.ReadComponent() as AbilitySystemCharacter);
        spec.Id = new(reader.ReadUInt32(), reader.ReadUInt32());
        return spec;
    }
}
