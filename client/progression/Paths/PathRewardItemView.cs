using Borvane.Client.Inventory;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Game.Core;

namespace Borvane.Client.Progression;

/// <summary>Shows a reward on a path, and whether the player can claim it.</summary>
public sealed class PathRewardItemView : InventoryItemView
{
    private const float Breath = 0.9f;
    private const float Growth = 0.05f;

    private static readonly Color Dim = Color.Hex(0x8C8C8C);

    private IDisposable? claimableAnimation;

    /// <summary>The light behind a reward that can be claimed.</summary>
    public required Widget ClaimableObject { get; init; }

    public required Label AlertText { get; init; }

    /// <summary>The flag behind the alert's text.</summary>
    public required Widget AlertFlag { get; init; }

    public override void UpdateView(InventoryItemViewModel cell)
    {
        base.UpdateView(cell);
        if (cell is not PathRewardItemViewModel reward)
            return;

        var status = reward.Status.Value;
        var isClaimable = status == PathRewardEntryStatus.Claimable;
        Cell.Badge = status switch
        {
            PathRewardEntryStatus.Locked => CellBadge.Locked,
            PathRewardEntryStatus.Claimed => CellBadge.Done,
            _ => CellBadge.None,
        };
        Cell.Tint = status == PathRewardEntryStatus.Claimed ? Dim : Color.White;
        Cell.AmountColor = Cell.IsBare && cell.Background > Rarity.Common ? RarityColors.Of(cell.Background).Letters : Color.White;
        ClaimableObject.Object.IsActive = isClaimable;
        AlertText.Term = isClaimable ? ScriptTerms.player_progression_reward_available : ScriptTerms.player_progression_reward_next;
        AlertFlag.Skin = isClaimable ? PathRewardParts.ClaimFlag : PathRewardParts.NextFlag;
        AlertFlag.Object.IsActive = isClaimable || reward.IsNextReward.Value;
        Breathe(isClaimable && reward.IsFirstClaimable.Value);
    }

    protected override void Destroyed()
    {
        Breathe(false);
        base.Destroyed();
    }

    /// <summary>Starts or stops the pulsing of the cell. Only the first reward to claim pulses.</summary>
    private void Breathe(bool isBreathing)
    {
        claimableAnimation?.Dispose();
        claimableAnimation = null;
        Cell.Button.Scale = 1;
        if (isBreathing)
        {
            claimableAnimation = World.Animations.Listen(this, _ =>
                Cell.Button.Scale = 1 + Growth * (float)(1 - Math.Cos(World.Clock.Time / Breath * Math.Tau)) / 2);
        }
    }
}

/// <summary>Adds rewards of a path.</summary>
public static class PathRewardParts
{
    /// <summary>The height that a flag needs above the reward.</summary>
    public const float FlagHeight = 36;

    internal static readonly Plate ClaimFlag = Flag(Paint.Leaf);
    internal static readonly Plate NextFlag = Flag(Paint.Slate);

    /// <param name="isBare">Whether to show the reward without a cell around it.</param>
    public static PathRewardItemView AddPathReward(this Widget into, float size, bool isBare = false)
    {
        var place = into.Add(new Stack { Width = size, Height = size + FlagHeight }, "reward");
        var light = place.Add(new Light { Width = size, Height = size, Anchor = At.Bottom });
        var cell = place.AddCell(size);
        cell.Button.Anchor = At.Bottom;
        cell.IsBare = isBare;
        var flag = place.Add(new Stack { Height = FlagHeight - 2, Padding = new(14, 0), Anchor = At.Top }, "flag");
        var text = flag.AddLabel(TextStyle.Row with { Size = 20 });
        return cell.Button.Object.Add(new PathRewardItemView { Cell = cell, ClaimableObject = light, AlertFlag = flag, AlertText = text });
    }

    private static Plate Flag(Paint paint) => new() { Color = paint.Light, LowColor = paint.Main, Rim = Palette.Ink, RimWidth = 3, Corner = 12, Shadow = 4 };

    private sealed class Light : Widget
    {
        private static readonly Color Warm = Color.Hex(0xFFD95A);

        protected override void Draw(ScreenText screen)
        {
            var size = Area.Size * 0.5f;
            screen.Add(new(ScreenItemKind.Box, Area.Middle, size)
            {
                Corner = size.Y / 2, Color = Warm.WithOpacity(0.55f), LowColor = Warm.WithOpacity(0.55f), Soft = size.Y * 0.9f,
            });
        }
    }
}
