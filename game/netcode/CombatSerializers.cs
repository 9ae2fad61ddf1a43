using Borvane.Animation;
using Borvane.Game.Abilities;
using Borvane.Game.Combat;

namespace Borvane.Game.Netcode;

/// <summary>Serializes shots, and the damage, kills, healing and noise that they cause.</summary>
internal static class CombatSerializers
{
    public static void Register()
    {
        Codec<ProjectileId>.Set(WriteProjectileId, from => new(from.ReadInt32(), from.ReadInt32(), from.ReadInt32(), from.ReadUInt32()));
        Codec<ProjectileSpawn>.Set(WriteSpawn, ReadSpawn);
        Codec<ProjectileEnd>.Set(WriteEnd, ReadEnd);
        Codec<DamageReport>.Set(WriteDamageEventContext, ReadDamageEventContext);
        Codec<NoiseEventContext>.Set(WriteNoiseEventContext, ReadNoiseEventContext);
        Codec<HealEventContext>.Set(
            (to, heal) =>
            {
                to.WriteComponent(heal.Target);
                to.WriteSingle(heal.HealValue);
            },
            from => new(from.ReadComponent<AbilitySystemCharacter>(), from.ReadSingle()));
        Codec<KillEventContext>.Set(
            (to, kill) =>
            {
                to.WriteComponent(kill.Caster);
                to.WriteComponent(kill.Target);
            },
            from => new(from.ReadComponent<AbilitySystemCharacter>(), from.ReadComponent<AbilitySystemCharacter>()));
        Codec<ArmourBreakEventContext>.Set(
            (to, armour) =>
            {
                to.WriteObject(armour.Target);
                to.WriteBool(armour.IsBreak);
            },
            from => new(from.ReadObject(), from.ReadBool()));
        SetList<NoiseEventContext>();
        SetList<HealEventContext>();
        SetList<KillEventContext>();
        SetList<ArmourBreakEventContext>();
    }

    private static void WriteProjectileId(ByteWriter to, ProjectileId id)
    {
        to.WriteSigned(id.Index);
        to.WriteSigned(id.OwnerId);
        to.WriteSigned(id.PrefabId);
        to.WriteUnsigned(id.Tick);
    }

    private static void WriteSpawn(ByteWriter to, ProjectileSpawn shot)
    {
        to.WriteObject(shot.Owner);
        to.WriteVector3(shot.CasterPosition);
        to.WriteVector3(shot.StartPosition);
        to.WriteVector3(shot.OrientationEuler);
        WriteProjectileId(to, shot.ProjectileId);
        to.WriteSigned(shot.TeamId);
        Codec<ProjectileData?>.Write(to, shot.ProjectileData);
        to.WriteVector3(shot.TargetPosition);
        to.WriteSingle(shot.ParabolicDistance);
    }

    private static ProjectileSpawn ReadSpawn(ByteReader from)
    {
        var shot = new ProjectileSpawn(
            from.ReadObject(),
            from.ReadVector3(),
            from.ReadVector3(),
            from.ReadVector3(),
            Codec<ProjectileId>.Read(from),
            from.ReadInt32(),
            Codec<ProjectileData?>.Read(from)!,
            from.ReadVector3(),
            from.ReadSingle());
        if (shot.ProjectileData is null)
            from.Fail("a shot without a projectile");

        return shot;
    }

    private static void WriteEnd(ByteWriter to, ProjectileEnd end)
    {
        WriteProjectileId(to, end.ProjectileId);
        to.WriteSigned((int)end.DespawnReason);
        to.WriteVector3(end.DespawnPosition);
    }

    private static ProjectileEnd ReadEnd(ByteReader from) =>
        new(Codec<ProjectileId>.Read(from), (DespawnReason)from.ReadInt32(), from.ReadVector3());

    private static void WriteDamageEventContext(ByteWriter to, DamageReport report)
    {
        var hit = report.Context;
        to.WriteSingle(hit.Damage);
        to.WriteSingle(hit.CriticalMultiplier);
        to.WriteComponent(hit.Target);
        to.WriteComponent(hit.Source);
        Codec<AbstractNetworkedScriptableObject?>.Write(to, hit.Data);
        to.WriteText(hit.AbilityId);
        to.WriteSingle(hit.ArmourDamage);
        to.WriteSingle(hit.HealthDamage);
        to.WriteSigned((int)hit.SourceAction);
        to.WriteSigned(report.Count);
    }

    private static DamageReport ReadDamageEventContext(ByteReader from) => new(
        new()
        {
            Damage = from.ReadSingle(),
            CriticalMultiplier = from.ReadSingle(),
            Target = from.ReadComponent<AbilitySystemCharacter>(),
            Source = from.ReadComponent<AbilitySystemCharacter>(),
            Data = Codec<AbstractNetworkedScriptableObject?>.Read(from),
            AbilityId = from.ReadText() ?? "",
            ArmourDamage = from.ReadSingle(),
            HealthDamage = from.ReadSingle(),
            SourceAction = (CharacterFullBodyInMatchAction)from.ReadInt32(),
        },
        from.ReadInt32());

    private static void WriteNoiseEventContext(ByteWriter to, NoiseEventContext noise)
    {
        to.WriteSingle(noise.NoiseDurationModifier);
        to.WriteSingle(noise.NoiseRange);
        to.WriteVector3(noise.SourcePosition);
        to.WriteSigned(noise.SourceId);
        Codec<AbstractNetworkedScriptableObject?>.Write(to, noise.NoiseProfile);
    }

    private static NoiseEventContext ReadNoiseEventContext(ByteReader from) => new()
    {
        NoiseDurationModifier = from.ReadSingle(),
        NoiseRange = from.ReadSingle(),
        SourcePosition = from.ReadVector3(),
        SourceId = from.ReadInt32(),
        NoiseProfile = Codec<AbstractNetworkedScriptableObject?>.Read(from) as NoiseProfile,
    };

    private static void SetList<T>() => Codec<List<T>>.Set(
        (to, list) =>
        {
            to.WriteUnsigned((uint)list.Count);
            foreach (var element in list)
                Codec<T>.Write(to, element);
        },
        from =>
        {
            var count = Math.Max(0, from.ReadCount());
            var list = new List<T>(count);
            while (list.Count < count && !from.HasFailed)
                list.Add(Codec<T>.Read(from));

            return list;
        });
}
