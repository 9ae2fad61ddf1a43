using System.Text;
using Borvane.Engine;
using WQZ.Utility.SerializableCollections;

namespace Borvane.Tests.Engine;

/// <summary>A few asset classes like those of a game, and content that exists only in memory.</summary>
public static class AssetSamples
{
    public static readonly AssetTypes Types = new(typeof(AssetSamples).Assembly);

    public static AssetCatalogue Catalogue(params (string Path, string Text)[] files) =>
        new(Types, [.. files.Select(file => new ContentFile(file.Path, () => Encoding.UTF8.GetBytes(file.Text)))]);

    public static World World(params (string Path, string Text)[] files) => new(new WorldOptions
    {
        Content = Catalogue(files),
        Templates = [new Template("bullet_view", _ => { })],
    });
}

public abstract class Tool : DataAsset
{
    public float Weight;
    public Tool? Spare;

    [Stored]
    private readonly int price = 3;

    public int Price => price;
}

public sealed class Drill : Tool
{
    public DrillSettings Settings = new() { Speed = 5 };
    public Grip Grip;
    public Surfaces Surfaces;
    public AnimationCurve Power = new();
    public Vector3 Muzzle;
    public Quaternion Turn;
    public Color Paint;
    public Template? View;
    public Mark[] Marks = [];
    public IJob? Job;
    public Dictionary<Mark, SerializableDictionary<Grip, float>> Wear = [];
    public List<Tool> Kit = [];

    public double Torque { get; init; }

    public uint? Serial { get; set; }
}

public sealed class Saw : Tool;

/// <summary>Declares fields whose names collide with those of every asset.</summary>
public sealed class Mark : DataAsset
{
    public string Name = "";

    [Stored]
    private string id = "";

    public string Id => id;

    public override bool Equals(object? other) => other is Mark mark && mark.Name == Name;

    public override int GetHashCode() => Name.GetHashCode();
}

public sealed class Robot : DataAsset
{
    public RobotArm[] Arms = [];
    public RobotArm? Third;
}

public sealed class RobotArm
{
    public Tool Tool = null!;
    public AssetReference? View;
}

public struct DrillSettings()
{
    public float Speed;
    public int Gears = 2;
    public string[] Notes = [];
}

public interface IJob;

public sealed class HoleJob : IJob
{
    public int Depth = 1;
}

public sealed class RowJob : IJob
{
    public IJob[] Jobs = [];
}

public enum Grip : byte
{
    OneHanded,
    TwoHanded,
}

[Flags]
public enum Surfaces
{
    None = 0,
    Wood = 1,
    Stone = 2,
    Steel = 4,
}
