using System.Globalization;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;
using Borvane.Protocol.Crafting;

namespace Borvane.Client.Crafting;

/// <summary>
/// Shows the market for shells: the current price, earlier ones in a chart, how many shells the player wants, and what they cost.
/// </summary>
public sealed class BondingCurveView : Component
{
    private const string DAY1_DATE_TIME_FORMAT = "h:mmtt";
    private const string DAYS7_DATE_TIME_FORMAT = "dd/MM/yy";
    private const string DAYS30_DATE_TIME_FORMAT = "dd/MM/yy";
    private const string REMAINING_TIME_PARAM = "REMAINING_TIME";

    private static readonly int[] AXIS_DIVISION = [12, 7, 16];
    private static readonly int[] AXIS_INTERVAL = [2, 1, 2];

    private ShellCraftingModel shellCraftingModel = null!;

    public static Color PriceIncreaseColor { get; } = Color.Hex(0xFF9D86);

    public static Color PriceDecreaseColor { get; } = Color.Hex(0xA9F07C);

    public required Button AboutBondingCurve { get; init; }

    public required Picture CurrentPriceFragmentIcon { get; init; }

    public required Label CurrentPrice { get; init; }

    /// <summary>An arrow.</summary>
    public required Label PriceChangeIcon { get; init; }

    public required Label PriceChange { get; init; }

    public required Chart Chart { get; init; }

    public required IReadOnlyDictionary<BondingCurveIntervalType, Toggle> Tab { get; init; }

    public required Button IncreaseShells { get; init; }

    public required Button DecreaseShells { get; init; }

    public required Label CraftQuantityLabel { get; init; }

    public required Button ShellButton { get; init; }

    public required Picture FragmentIcon { get; init; }

    public required Button FragmentButton { get; init; }

    public required Label AvailableOverTotalCostLabel { get; init; }

    public required Label UnableToCraftLabel { get; init; }

    public required Widget LoadingIcon { get; init; }

    /// <summary>Shown while the first prices for the chart are loading.</summary>
    public required Widget ChartLoadingIcon { get; init; }

    /// <summary>Shown while nothing is loading.</summary>
    public required Widget RefreshIcon { get; init; }

    /// <summary>Says when the next price comes.</summary>
    public required Label RefreshText { get; init; }

    public required Widget InsufficientDataLabel { get; init; }

    /// <summary>Shows the market until the group is disposed.</summary>
    public void WhenActivated(ShellCraftingViewModel crafting, CompositeDisposable disposables)
    {
        shellCraftingModel = crafting.ShellCraftingModel;
        IncreaseShells.IsInteractable = DecreaseShells.IsInteractable = false;
        CraftQuantityLabel.Text = AvailableOverTotalCostLabel.Text = "-";
        crafting.BlueprintItem.WhereNotNull().Listen(this, disposables, blueprint =>
            FragmentIcon.Shown = CurrentPriceFragmentIcon.Shown = ItemPictures.Find(ShellCraftingViewModel.Read(blueprint).Fragments));
        AboutBondingCurve.Clicked.Select(_ => crafting.ShowAboutBondingCurvePopup()).SwitchFirst().Listen(this, disposables, static _ => { });
        crafting.ShowResultInventoryItemInfo.BindTo(ShellButton).AddTo(disposables);
        crafting.ShowRequiredInventoryItemInfo.BindTo(FragmentButton).AddTo(disposables);
        crafting.CanCraft.CombineLatest(shellCraftingModel.ShellPriceTimeRemainingToRefresh, static (canCraft, seconds) => !canCraft && seconds > 0)
            .Listen(this, disposables, isUnable => UnableToCraftLabel.Object.IsActive = isUnable);
        ShowPrice(disposables);
        ShowCost(crafting, disposables);
        ShowCurves(crafting, disposables);
    }

    /// <summary>Draws the chart for the selected period. That of the last day ends with the current price.</summary>
    public void UpdateBondingCurve(IReadOnlyList<BondingCurvePoint> curvePoints)
    {
        var interval = shellCraftingModel.SelectedDuration.Value;
        var now = World.Clock.LocalNow;
        var (start, format) = interval switch
        {
            BondingCurveIntervalType.Day1 => (now.Date.AddHours(now.Hour).AddDays(-1), DAY1_DATE_TIME_FORMAT),
            BondingCurveIntervalType.Days7 => (now.Date.AddDays(-7), DAYS7_DATE_TIME_FORMAT),
            BondingCurveIntervalType.Days30 => (now.Date.AddDays(-30), DAYS30_DATE_TIME_FORMAT),
            _ => throw new InvalidOperationException($"bondingCurveIntervalType {interval} not supported"),
        };
        var times = new List<DateTime>();
        var values = new List<float>();
        foreach (var point in curvePoints)
        {
            var time = World.Clock.ToLocal(point.Timestamp.ToDateTime());
            if (time < start)
                continue;

            times.Add(time);
            values.Add((float)point.AveragePrice);
        }

        if (interval == BondingCurveIntervalType.Day1 && curvePoints.Count > 0 && shellCraftingModel.CurrentFragmentPrice.Value > 0)
        {
            times.Add(now);
            values.Add(shellCraftingModel.CurrentFragmentPrice.Value);
        }

        Chart.Divisions = AXIS_DIVISION[(int)interval];
        Chart.Interval = AXIS_INTERVAL[(int)interval];
        Chart.LabelFormat = format;
        Chart.Series = [new(ScriptLocalization.ui_crafting_bonding_curve_price_label, times, values)];
        Chart.Redraw();
    }

    private void ShowPrice(CompositeDisposable disposables)
    {
        shellCraftingModel.CurrentFragmentPrice.Listen(this, disposables, price =>
        {
            CurrentPrice.Text = price > 0 ? $"{price}" : "-";
            PriceChangeIcon.Object.IsActive = PriceChange.Object.IsActive = price > 0;
        });
        shellCraftingModel.FragmentPriceChange.Listen(this, disposables, change =>
        {
            PriceChangeIcon.Text = change > 0 ? Icons.ArrowDropUp : Icons.ArrowDropDown;
            PriceChange.Text = string.Create(CultureInfo.InvariantCulture, $"{MathF.Abs(change):0.00}%");
            PriceChangeIcon.Color = PriceChange.Color = change > 0 ? PriceIncreaseColor : PriceDecreaseColor;
        });
        shellCraftingModel.ShellPriceTimeRemainingToRefresh.Listen(this, disposables, seconds =>
        {
            RefreshText.Term = seconds > 0 ? ScriptTerms.ui_crafting_shell_price_refresh : ScriptTerms.bonding_curve_price_refreshing;
            RefreshText.Set(REMAINING_TIME_PARAM, $"{seconds}");
        });
    }

    private void ShowCost(ShellCraftingViewModel crafting, CompositeDisposable disposables)
    {
        var quantity = shellCraftingModel.CraftQuantity;
        IncreaseShells.Clicked.Listen(this, disposables, _ => quantity.Value = Math.Min(quantity.Value + 1, ShellCraftingModel.MAX_QUANTITY));
        DecreaseShells.Clicked.Listen(this, disposables, _ => quantity.Value = Math.Max(quantity.Value - 1, ShellCraftingModel.MIN_QUANTITY));
        quantity
            .CombineLatest(shellCraftingModel.CurrentFragmentPrice, crafting.IsRefreshing, static (count, price, isRefreshing) => (count, price, isRefreshing))
            .Where(static latest => latest.price > 0)
            .Listen(this, disposables, latest =>
            {
                IncreaseShells.IsInteractable = latest.count < ShellCraftingModel.MAX_QUANTITY && !latest.isRefreshing;
                DecreaseShells.IsInteractable = latest.count > ShellCraftingModel.MIN_QUANTITY && !latest.isRefreshing;
                CraftQuantityLabel.Text = $"x{latest.count}";
            });
        crafting.TotalFragmentCost.CombineLatest(shellCraftingModel.RequiredInventoryItem, static (cost, fragments) => (cost, fragments))
            .Listen(this, disposables, latest =>
            {
                if (latest.cost == 0 || latest.fragments is not { } fragments)
                    return;

                AvailableOverTotalCostLabel.Text = $"{latest.cost:N0} / {fragments.Quantity:N0}";
                AvailableOverTotalCostLabel.Color = fragments.Quantity >= latest.cost ? PriceDecreaseColor : PriceIncreaseColor;
            });
    }

    private void ShowCurves(ShellCraftingViewModel crafting, CompositeDisposable disposables)
    {
        var curves = shellCraftingModel.BondingCurves;
        Tab[shellCraftingModel.SelectedDuration.Value].IsOn = true;
        foreach (var (interval, tab) in Tab)
            tab.Values.WhereTrue().Listen(this, disposables, _ => shellCraftingModel.SelectedDuration.Value = interval);

        var areRefreshed = curves.Values.Select(static curve => curve.Refreshed).CombineLatest(static all => all.All(static isRefreshed => isRefreshed));
        shellCraftingModel.SelectedDuration
            .CombineLatest(areRefreshed, crafting.IsRefreshing, static (interval, areRefreshed, isRefreshing) =>
                (interval, isReady: areRefreshed && !isRefreshing))
            .Listen(this, disposables, latest =>
            {
                UpdateBondingCurve(curves[latest.interval].BondingCurvePoints);
                foreach (var tab in Tab.Values)
                    tab.IsInteractable = latest.isReady;

                LoadingIcon.Object.IsActive = !latest.isReady;
                RefreshIcon.Object.IsActive = latest.isReady;
                var isEmpty = Chart.Series[0].Values.Count == 0;
                ChartLoadingIcon.Object.IsActive = isEmpty && !latest.isReady;
                InsufficientDataLabel.Object.IsActive = isEmpty && latest.isReady;
            });
    }
}
