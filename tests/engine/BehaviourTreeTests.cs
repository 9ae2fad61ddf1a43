using System.Text;
using Borvane.Engine;

namespace Borvane.Tests.Engine;

public sealed class BehaviourTreeTests
{
    private const string Day = """
        {
          "type": "WorkerTree",
          "id": "day",
          "Root": {
            "type": "Together",
            "Children": [
              {
                "type": "Repeater",
                "Child": {
                  "type": "Selector",
                  "Children": [
                    { "type": "Chore", "Name": "eat", "Ticks": 2, "If": [{ "type": "Feels", "Need": "$IsHungry" }] },
                    { "type": "Chore", "Name": "nap", "Fails": true, "If": [{ "type": "Feels", "Need": "$IsTired" }] },
                    {
                      "type": "Sequence",
                      "Children": [{ "type": "Chore", "Name": "dig", "Ticks": 2 }, { "type": "Chore", "Name": "plant", "Ticks": 3 }]
                    }
                  ]
                }
              },
              { "type": "Chore", "Name": "hum", "Ticks": 1000 }
            ]
          }
        }
        """;

    [Fact]
    public void A_node_of_higher_priority_ends_the_running_one_before_it_starts()
    {
        using var world = World(Day);
        var (one, other) = (Begin(world), Begin(world));

        Tick(one, 3);
        one.IsHungry = true;
        Tick(one, 1);
        one.IsHungry = false;
        Tick(one, 1);
        world.Run(one.Tree.End);

        Assert.Equal(["dig", "hum", "dig.", "plant", "plant.", "eat", "eat.", "dig", "dig.", "hum."], one.Diary);
        Assert.Empty(other.Diary);
    }

    [Fact]
    public void A_failed_node_is_skipped_for_a_while_without_affecting_others()
    {
        using var world = World(Day);
        var worker = Begin(world);
        worker.IsTired = true;

        Tick(worker, 3);

        Assert.Equal(["nap", "nap.", "dig", "hum", "dig.", "plant"], worker.Diary);
    }

    [Theory]
    [InlineData("""{ "type": "Choer" }""", "t: Root.type can't be 'Choer': did you mean 'Chore'? (content/x.json:2)")]
    [InlineData("""{ "type": "Chore", "Tikcs": 3 }""", "t: Root.Tikcs is not a field of Chore: did you mean 'Ticks'? (content/x.json:2)")]
    [InlineData("""{ "type": "Chore", "Ticks": "many" }""", "t: Root.Ticks must be a whole number from -2147483648 to 2147483647, not 'many' (content/x.json:2)")]
    [InlineData("""{ "type": "Chore", "Ticks": "$IsHungyr" }""", "t: Root.Ticks reads '$IsHungyr', which no node saves and no Worker has: did you mean 'IsHungry'? (content/x.json:2)")]
    [InlineData("""{ "type": "Chore", "Ticks": "$IsHungry" }""", "t: Root.Ticks needs Int32, but '$IsHungry' is Boolean (content/x.json:2)")]
    [InlineData("""{ "type": "Feels" }""", "t: Root.Need is empty, but the program needs it: give it a value (content/x.json:2)")]
    public void An_invalid_tree_is_reported_with_its_line(string root, string fault)
    {
        var content = Content($"{{ \"type\": \"WorkerTree\", \"id\": \"t\", \"Root\":\n{root} }}");
        var faults = content.Check([]).ToList();
        if (faults.Count == 0)
        {
            using var world = new World(new WorldOptions { Content = content });
            var report = new ContentReport(content);
            report.Run(world, [new BehaviourTreeCheck(), new EmptyFieldCheck()]);
            faults.AddRange(report.Faults);
        }

        Assert.Equal(fault, string.Join('\n', faults));
    }

    private static AssetCatalogue Content(string text) =>
        new(new AssetTypes(typeof(DataAsset).Assembly, typeof(Worker).Assembly), new ContentFile("x.json", () => Encoding.UTF8.GetBytes(text)));

    private static World World(string text) => new(new WorldOptions { Content = Content(text) });

    private static Worker Begin(World world) => world.Run(() =>
    {
        var worker = world.Place(new SceneObject("worker")).Add(new Worker());
        worker.Tree = new TreeRunner(worker);
        worker.Tree.Begin(world.Assets.Get<WorkerTree>("day"));
        return worker;
    });

    private static void Tick(Worker worker, int times)
    {
        for (var i = 0; i < times; i++)
            worker.World.Run(worker.Tree.Tick);
    }
}

public sealed class WorkerTree : BehaviourTree
{
    public override Type AgentType => typeof(Worker);
}

public sealed class Worker : Component
{
    public TreeRunner Tree { get; set; } = null!;

    public List<string> Diary { get; } = [];

    public bool IsHungry { get; set; }

    public bool IsTired { get; set; }
}

public sealed class Feels : Condition
{
    public Parameter<bool> Need = null!;

    protected override bool Check() => Need.Value;
}

/// <summary>Logs its name when it begins and, with a full stop, when it ends.</summary>
public sealed class Chore : TreeNode
{
    public string Name = "";
    public Parameter<int> Ticks = 1;
    public bool Fails;
    private int left;

    protected override NodeStatus Start()
    {
        ((Worker)Agent).Diary.Add(Name);
        left = Ticks.Value;
        return Fails ? NodeStatus.Failure : NodeStatus.Running;
    }

    protected override NodeStatus Update() => --left > 0 ? NodeStatus.Running : NodeStatus.Success;

    protected override void Stop() => ((Worker)Agent).Diary.Add($"{Name}.");
}
