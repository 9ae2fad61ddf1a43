using Borvane.Game.Items;

namespace Borvane.Game.Bots;

/// <summary>Saves the distance from a bot to a pick-up in metres, ignoring height.</summary>
public sealed class GetDistanceToCollectible : BotAction
{
    public Parameter<BotBehaviour> BotBehaviourA = null!;
    public Parameter<Collectible> CollectibleA = null!;
    public Output<float> SaveAs = null!;

    protected override NodeStatus Update()
    {
        SaveAs.Save(Vector3Extension.Distance(BotBehaviourA.Value.Position, CollectibleA.Value.Position));
        return NodeStatus.Success;
    }
}

/// <summary>Saves the share of health that a character has left.</summary>
public sealed class GetTargetHealthPercentage : TreeNode
{
    public Output<float> SaveAs = null!;
    public Parameter<BotBehaviour> Target = null!;

    protected override NodeStatus Update()
    {
        SaveAs.Save(Target.Value.GetHealthPercentage());
        return NodeStatus.Success;
    }
}

/// <summary>Saves the share of armour that a character has left.</summary>
public sealed class GetTargetArmourPercentage : TreeNode
{
    public Output<float> SaveAs = null!;
    public Parameter<BotBehaviour> Target = null!;

    protected override NodeStatus Update()
    {
        SaveAs.Save(Target.Value.GetArmourPercentage());
        return NodeStatus.Success;
    }
}
